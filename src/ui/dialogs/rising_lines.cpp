/*
 * Moves texts through a small pool of line objects. fill puts a text on a free line, or queues it
 * when four are under way; relayoutLine then sends the line to the place that its index gives it.
 * When a line's time is up, onLineRelease frees it, lets one waiting text in and moves the rest
 * up. The content closes once no line is active and none waits.
 */
#include "ui/dialogs/rising_lines.h"

#include "base/text.h"
#include "engine/objects/stage.h"
#include "ui/rectangles.h"

namespace pelagor {

constexpr size_t maxLine = 4;
constexpr float keepTime = 2, delayInterval = 0.3f, titleMargins = -60, lineMargins = 30;

static Ref<Text> textOf(const Ref<MonoUI_LineMarquee>& line) {
    return findUi<Text>(line->object(), "txt_Content", Among::All);
}

auto UI_DialogContent_BottomToTopLineMarquee::addLine(Object* object) -> Line {
    auto line = object->getOrAdd<MonoUI_LineMarquee>();
    on(line->OnTimeUp, &UI_DialogContent_BottomToTopLineMarquee::onLineRelease, line);
    pelagor::SetAnchor(*object, AnchorPresets::TopCenter);
    SetPivot(*object, PivotPresets::TopCenter);
    object->setOn(false);
    object->scale = {1, 1, 1};  // the line that it copies may be shrinking
    return line;
}

void UI_DialogContent_BottomToTopLineMarquee::Initial() {
    Ref<Object> line = child("ui_ContentLine");
    // Without this child defaultLine_ stays empty, and fill then refuses every text instead of
    // copying from nothing.
    if (!line) return;
    defaultLine_ = addLine(line);
    inactiveLines_ = {defaultLine_};
}

// Lines that were on their way when the window was hidden take it up again.
void UI_DialogContent_BottomToTopLineMarquee::enabled() {
    delayTime_ = 0;
    relayout();
}

auto UI_DialogContent_BottomToTopLineMarquee::unusedLine() -> Line {
    // A copy is made only when all lines are in use, and fill stops at four active ones, so the
    // pattern and three copies are enough.
    if (inactiveLines_.empty()) {
        auto pattern = defaultLine_->object();
        return addLine(stage().instantiate(pattern, pattern->parent()));
    }

    auto line = inactiveLines_.back();
    inactiveLines_.pop_back();
    return line;
}

bool UI_DialogContent_BottomToTopLineMarquee::fill(const std::string& content) {
    if (!defaultLine_) return false;
    if (activeLines_.size() == maxLine) {
        tempMessageList_.push_back(content);
        return false;
    }

    auto line = unusedLine();
    activeLines_.push_back(line);
    textOf(line)->text = content;
    // Measured with no limit on the width, so that the text counts at its full length.
    float width = preferredSize(*line->object(), {INFINITY, INFINITY}).x;
    maxWidth_ = std::max(maxWidth_, width);
    return true;
}

void UI_DialogContent_BottomToTopLineMarquee::SetContent(const std::string& content) {
    for (auto& line : split(content, "\n")) fill(line);
    // Lines still on their way aren't cleared: the new ones queue up behind them, and all of them
    // get a fresh motion.
    relayout();
}

void UI_DialogContent_BottomToTopLineMarquee::AddContent(const std::string& content) {
    if (fill(content)) relayoutLine(activeLines_.size() - 1);
}

void UI_DialogContent_BottomToTopLineMarquee::relayout() {
    for (size_t i = 0; i < activeLines_.size(); ++i) relayoutLine(i);
}

void UI_DialogContent_BottomToTopLineMarquee::relayoutLine(size_t index) {
    auto& line = *activeLines_[index]->object();
    auto placement = line.get<Placement>();
    placement->least = {maxWidth_, placement->least->y};
    // The height may change with the new least width, so the rebuild must come before sizeDelta is
    // read.
    rebuildNow(&line);

    float step = line.rect.sizeDelta.y + lineMargins;
    // A line that is on goes on from where it is; one that is off enters from below. With a height
    // of 40 the step is 70: the start is at -280, the places at -60, -130, -200 and -270. This has
    // to be read before setOn below.
    Vec2 from = line.isOn() ? line.rect.position : Vec2{0, -step * maxLine};
    Vec2 to{0, titleMargins - step * float(index)};
    line.setOn(true);
    activeLines_[index]->ShowLineMarquee(from, to, keepTime, delayTime_);
    // Three lines after a reset start at 0, 0.3 and 0.6 seconds, and one added then at 0.9. The
    // sum is static, so all contents of this kind share it.
    delayTime_ += delayInterval;
}

void UI_DialogContent_BottomToTopLineMarquee::onLineRelease(Line line) {
    delayTime_ = 0;
    line->object()->setOn(false);
    std::erase_if(activeLines_, [&](auto& other) { return other.get() == line.get(); });
    // Put back before the queue is looked at, so the waiting text can take this very line. As a
    // place is free now, fill won't queue that text again.
    inactiveLines_.push_back(line);

    if (!tempMessageList_.empty()) {
        fill(tempMessageList_.front());
        tempMessageList_.pop_front();
    } else if (activeLines_.empty()) {
        OnClose(ENUM_DialogButtonType::Close);
    }
    relayout();
}

}  // namespace pelagor
