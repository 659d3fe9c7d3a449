#include "engine/screens/counting.h"

#include "base/numbers.h"
#include "engine/objects/routine.h"
#include "engine/objects/stage.h"

#include <cmath>

namespace pelagor {

// The number in a text such as "12,480". A text that holds more than digits and commas isn't counted.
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

    auto from = numberIn(text_->passing->empty() ? known_ : *text_->passing);
    auto to = numberIn(text_->text);
    known_ = text_->text;
    stopRoutines();
    text_->passing = "";

    constexpr double glance = 0.3;  // seconds: until then nobody has read the old number
    bool isRead = stage().realTime() - since_ > glance;
    if (from && to && isRead) start(count(*from, *to));
}

Routine Counting::count(std::int64_t from, std::int64_t to) {
    constexpr float seconds = 0.5f;
    bool hasCommas = known_.find(',') != std::string::npos;
    double way = double(to) - double(from);

    for (float past = 0; past < seconds; past += stage().unscaledFrameTime()) {
        auto now = from + std::llround(way * past / seconds);
        text_->passing = hasCommas ? groupedText(now) : numberText(now);
        co_await nextFrame();
    }
    text_->passing = "";
}

}  // namespace pelagor
