// Short notices that need no answer: they rise in the middle of the screen, fade away one after the other, or run by.
#pragma once
#include "engine/motion/easing.h"
#include "engine/screens/controls.h"

#include <algorithm>
#include <array>
#include <deque>
#include <vector>

namespace pelagor {

// Each new notice pushes the earlier ones a step up; after four steps' time it goes.
class MonoUI_Dialog_Center : public Component {
public:
    static constexpr auto Asset = "monoUI_Dialog_Center";
    static void ShowDialog(const std::string& message);
    bool IsShowing() const;

    std::vector<Vec2> Position{{0, -90}, {0, 0}, {0, 90}, {0, 180}};  // a notice enters at the first
    float MoveTime = 0.5f;  // of one step
    Easing Ease = Easing::Linear;
    float SpaceTime = 0;    // after each new one
    static const Fields fields;

private:
    struct Slot {
        Ref<Object> object;
        Ref<Text> text;
        size_t positionID = 0;
        Ref<Running> hiding;
    };
    void created() override;
    Routine main();
    Routine insert(std::string message);
    void enter(const std::string& message);
    void rise(float part);
    size_t above(size_t position) const { return std::min(position + 1, Position.size() - 1); }
    Routine hideLater(Slot& slot);

    std::array<Slot, 3> slots_;
    std::deque<std::string> queue_;
};

// Shows one notice at a time, at full strength and then fading. The component ends when nothing is left to say.
class MonoUI_Dialog_System : public Component {
public:
    static constexpr auto Asset = "monoUI_Dialog_System";
    static void ShowDialog(const std::string& message);

    float WaitTime = 3, OutTime = 1;
    Easing OutEase = Easing::QuadOut;
    float SpaceTime = 0;
    static const Fields fields;

private:
    void created() override;
    Routine main();

    Ref<Text> txt_message = child("txt_message");
    Ref<CanvasGroup> canvasGroup_;
    static inline std::deque<std::string> queue_;
};

// A banner whose messages run from right to left, one after the other, again and again.
class MonoUI_Dialog_Marquee : public Component {
public:
    static constexpr auto Asset = "monoUI_Dialog_Marquee";
    static Ref<MonoUI_Dialog_Marquee> Create(Object* parent);

    Vec2 MoveSpeed{600, 0};
    float SpaceTime = 0;  // after each pass
    static const Fields fields;

    void ShowDialog(std::vector<std::string> messages);  // an empty list hides the banner
    void Show() { object()->setOn(true); }
    void Hide() { object()->setOn(false); }
    void DestroyMe();

private:
    Routine main();

    Ref<Object> obj_Mask = child("obj_Mask");
    Ref<Text> txt_message = child("txt_message");
    std::vector<std::string> datas_;
};

}  // namespace pelagor
