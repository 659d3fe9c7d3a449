// Stands on a container's object and on each copy of it, and tells the container whether there are any.
#pragma once
#include "engine/objects/component.h"

#include <memory>

namespace pelagor {

class Original : public Component {
public:
    explicit Original(std::shared_ptr<bool> shared = std::make_shared<bool>()) : shared_(std::move(shared)) {}
    void markCopy(Object& copy) const { copy.add<Original>(shared_); }
    bool hasCopies() const { return shared_.use_count() > 1; }

private:
    std::shared_ptr<bool> shared_;  // by the container's object and all its copies
};

}  // namespace pelagor
