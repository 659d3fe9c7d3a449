// The machine that the player sits at.
#pragma once
#include "base/living.h"

#include <memory>
#include <string>

namespace pelagor {

class Device : public Living {
public:
    static inline Ref<Device> instance;
    Device() { instance = this; }

    // The same at every start, never empty: the player's files are tied to it.
    virtual std::string id() const = 0;
    // False when it can't be stored, such as on a full disk: the next start would have another one.
    virtual bool keepId() = 0;
    virtual bool copyText(const std::string& text) = 0;
};

std::unique_ptr<Device> desktopDevice(const std::string& persistentDataPath);

}  // namespace pelagor
