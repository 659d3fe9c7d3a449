#include "engine/screens/counting.h"

#include "base/numbers.h"
#include "engine/objects/routine.h"
#include "engine/objects/stage.h"

#include <cmath>

namespace pelagor {

// "12,480". Whatever holds more than digits and commas isn't counted.
static std::optional<std::int64_t> numberIn(std::string text) {
    std::erase(text, ',');
    return parseNumber<std::int64_t>(text);
}

void Counting::enabled() {
    known_ = text_->text;
    text_->passing = "";
    since_ = stage().realTime();
}

void Counting::lateUpdate() {
    if (known_ == *text_->text) return;
    constexpr double glance = 0.3;  // seconds: until then nobody has read the old number
    auto from = numberIn(text_->passing->empty() ? known_ : *text_->passing), to = numberIn(text_->text);
    known_ = text_->text;
    stopRoutines();
    text_->passing = "";
    if (from && to && stage().realTime() - since_ > glance) start(count(*from, *to));
}

Routine Counting::count(std::int64_t from, std::int64_t to) {
    constexpr float time = 0.5f;
    bool commas = known_.find(',') != std::string::npos;
    for (float past = 0; past < time; past += stage().unscaledFrameTime()) {
        auto now = from + std::llround((double(to) - double(from)) * past / time);
        text_->passing = commas ? groupedText(now) : numberText(now);
        co_await nextFrame();
    }
    text_->passing = "";
}

}  // namespace pelagor
