// Lines that enter from below, rise to the next free place of a column, stay a moment and shrink away.
// What doesn't fit waits.
#pragma once
#include "ui/dialogs/dialog_content.h"
#include "ui/parts/line_motion.h"

#include <deque>
#include <vector>

namespace pelagor {

class UI_DialogContent_BottomToTopLineMarquee : public IUI_DialogContent {
public:
    static constexpr auto Asset = "ui_DialogContent_BottomToTopLineMarquee";

    void Initial() override;
    void SetContent(const std::string& content) override;  // each line of the text becomes a rising one
    void AddContent(const std::string& content) override;  // one more line

private:
    using Line = Ref<MonoUI_LineMarquee>;

    void enabled() override;
    Line addLine(Object* line);
    Line unusedLine();
    bool fill(const std::string& content);
    void relayout();
    void relayoutLine(size_t index);
    void onLineRelease(Line line);

    std::vector<Line> activeLines_;    // from the top
    std::vector<Line> inactiveLines_;  // to be used again
    std::deque<std::string> tempMessageList_;
    float maxWidth_ = 0;               // of the widest line so far: the others are as wide
    Line defaultLine_;                 // further ones are copies of it
    static inline float delayTime_ = 0;  // each motion begins a little after the one before
};

}  // namespace pelagor
