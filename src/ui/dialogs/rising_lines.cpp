#include "ui/dialogs/rising_lines.h"

#include "base/text.h"
#include "engine/objects/stage.h"
#include "ui/rectangles.h"

namespace pelagor {

constexpr size_t maxLine = 4;
constexpr float keepTime = 2, delayInterval = 0.3f, titleMargins = -60, lineMargins = 30;

static Ref<Text> textOf(const Ref<MonoUI_LineMarquee>& line) { return findUi<Text>(line->object(), "txt_Content", Among::All); }

UI_DialogContent_BottomToTopLineMarquee::Line UI_DialogContent_BottomToTopLineMarquee::addLine(Object* object) {
    auto line = object->getOrAdd<MonoUI_LineMarquee>();
    on(line->OnTimeUp, &UI_DialogContent_BottomToTopLineMarquee::onLineRelease, line);
    pelagor::SetAnchor(*object, AnchorPresets::TopCenter);
    SetPivot(*object, PivotPresets::TopCenter);
    object->setOn(false);
    object->scale = {1, 1, 1};  // the one that it is a copy of may be shrinking
    return line;
}

void UI_DialogContent_BottomToTopLineMarquee::Initial() {
    if (Ref<Object> line = child("ui_ContentLine")) inactiveLines_ = {defaultLine_ = addLine(line)};
}

// Lines that were on their way when the window was hidden take it up again.
void UI_DialogContent_BottomToTopLineMarquee::enabled() {
    delayTime_ = 0;
    relayout();
}

bool UI_DialogContent_BottomToTopLineMarquee::fill(const std::string& content) {
    if (!defaultLine_) return false;
    if (activeLines_.size() == maxLine) {
        tempMessageList_.push_back(content);
        return false;
    }
    if (inactiveLines_.empty()) inactiveLines_ = {addLine(stage().instantiate(defaultLine_->object(), defaultLine_->object()->parent()))};
    activeLines_.push_back(inactiveLines_.back());
    inactiveLines_.pop_back();
    textOf(activeLines_.back())->text = content;
    maxWidth_ = std::max(maxWidth_, preferredSize(*activeLines_.back()->object(), {INFINITY, INFINITY}).x);
    return true;
}

void UI_DialogContent_BottomToTopLineMarquee::SetContent(const std::string& content) {
    for (auto& line : split(content, "\n")) fill(line);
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
    line.get<Placement>()->least = {maxWidth_, line.get<Placement>()->least->y};
    rebuildNow(&line);
    float step = line.rect.sizeDelta.y + lineMargins;
    Vec2 from = line.isOn() ? line.rect.position : Vec2{0, -step * maxLine};
    line.setOn(true);
    activeLines_[index]->ShowLineMarquee(from, {0, titleMargins - step * float(index)}, keepTime, delayTime_);
    delayTime_ += delayInterval;
}

void UI_DialogContent_BottomToTopLineMarquee::onLineRelease(Line line) {
    delayTime_ = 0;
    line->object()->setOn(false);
    std::erase_if(activeLines_, [&](auto& other) { return other.get() == line.get(); });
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
