// A fixed caption: the text beside it shows a game message.
#pragma once
#include "engine/objects/component.h"

#include <cstdint>

namespace pelagor {

class MonoUI_txtTitle : public Component {
public:
    std::int64_t MarkedHashLong = 0;  // the message's code
    static const Fields fields;

private:
    void created() override;
};

}  // namespace pelagor
