// A number that counts to its new value. Code reads and writes the true one, and files say "counts": true.
#pragma once
#include "engine/screens/controls.h"

namespace pelagor {

class Counting : public Component {
public:
    void enabled() override;
    void lateUpdate() override;

private:
    Routine count(std::int64_t from, std::int64_t to);
    Ref<Text> text_ = object()->getOrAdd<Text>();
    std::string known_;
    double since_ = 0;  // it can be seen
};

}  // namespace pelagor
