#include "ui/dialogs/rising_lines.h"

#include "base/text.h"
#include "engine/objects/stage.h"
#include "ui/rectangles.h"

namespace pelagor {

constexpr size_t c_MaxLine = 4;
constexpr float c_KeepTime = 2, c_delayInterval = 0.3f, TitleMargins = -60, LineMargins = 30;

static Ref<Text> textOf(const Ref<MonoUI_LineMarquee>& line) { return findUi<Text>(line->object(), "txt_Content", Among::All); }

UI_DialogContent_BottomToTopLineMarquee::Line UI_DialogContent_BottomToTopLineMarquee::AddLine(Object* object) {
    auto line = object->getOrAdd<MonoUI_LineMarquee>();
    on(line->OnTimeUp, &UI_DialogContent_BottomToTopLineMarquee::OnLineRelease, line);
    pelagor::SetAnchor(*object, AnchorPresets::TopCenter);
    SetPivot(*object, PivotPresets::TopCenter);
    object->setOn(false);
    object->scale = {1, 1, 1};  // the one that it is a copy of may be shrinking
    return line;
}

void UI_DialogContent_BottomToTopLineMarquee::Initial() {
    if (Ref<Object> line = child("ui_ContentLine")) InactiveLines_ = {defaultLine_ = AddLine(line)};
}

// Lines that were on their way when the window was hidden take it up again.
void UI_DialogContent_BottomToTopLineMarquee::enabled() {
    s_delayTime = 0;
    Relayout();
}

bool UI_DialogContent_BottomToTopLineMarquee::Fill(const std::string& content) {
    if (!defaultLine_) return false;
    if (ActiveLines_.size() == c_MaxLine) {
        TempMessageList_.push_back(content);
        return false;
    }
    if (InactiveLines_.empty()) InactiveLines_ = {AddLine(stage().instantiate(defaultLine_->object(), defaultLine_->object()->parent()))};
    ActiveLines_.push_back(InactiveLines_.back());
    InactiveLines_.pop_back();
    textOf(ActiveLines_.back())->text = content;
    MaxWidth_ = std::max(MaxWidth_, preferredSize(*ActiveLines_.back()->object(), {INFINITY, INFINITY}).x);
    return true;
}

void UI_DialogContent_BottomToTopLineMarquee::SetContent(const std::string& content) {
    for (auto& line : split(content, "\n")) Fill(line);
    Relayout();
}

void UI_DialogContent_BottomToTopLineMarquee::AddContent(const std::string& content) {
    if (Fill(content)) RelayoutLine(ActiveLines_.size() - 1);
}

void UI_DialogContent_BottomToTopLineMarquee::Relayout() {
    for (size_t i = 0; i < ActiveLines_.size(); ++i) RelayoutLine(i);
}

void UI_DialogContent_BottomToTopLineMarquee::RelayoutLine(size_t index) {
    auto& line = *ActiveLines_[index]->object();
    line.get<Placement>()->least = {MaxWidth_, line.get<Placement>()->least->y};
    rebuildNow(&line);
    float step = line.rect.sizeDelta.y + LineMargins;
    Vec2 from = line.isOn() ? line.rect.position : Vec2{0, -step * c_MaxLine};
    line.setOn(true);
    ActiveLines_[index]->ShowLineMarquee(from, {0, TitleMargins - step * float(index)}, c_KeepTime, s_delayTime);
    s_delayTime += c_delayInterval;
}

void UI_DialogContent_BottomToTopLineMarquee::OnLineRelease(Line line) {
    s_delayTime = 0;
    line->object()->setOn(false);
    std::erase_if(ActiveLines_, [&](auto& other) { return other.get() == line.get(); });
    InactiveLines_.push_back(line);
    if (!TempMessageList_.empty()) {
        Fill(TempMessageList_.front());
        TempMessageList_.pop_front();
    } else if (ActiveLines_.empty()) {
        OnClose(ENUM_DialogButtonType::Close);
    }
    Relayout();
}

}  // namespace pelagor
