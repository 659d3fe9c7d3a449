// Small motions of screen parts: one property from here to there, or a whole window in and out.
//
//     auto motion = object->getOrAdd<Mono_Animation>();
//     motion->Change_Scale({1.2f, 1.2f, 1}, 0.4f, Easing::BackOut, bind(this, &Card::OnGrown));
#pragma once
#include "base/delegate.h"
#include "engine/motion/easing.h"
#include "engine/objects/component.h"

#include <functional>
#include <optional>

namespace pelagor {

class Mono_Animation : public Component {
public:
    using Action = Delegate<void()>;  // called once when the motion is over, never when it was stopped

    template <class T> struct Property {
        T (*Read)(const Object&);
        std::function<void(T)> (*Writer)(Object&);  // none when the object has nothing to write to
    };

    // Starts from the present value, or from a given one. Nothing happens, and the answer is none, while the component
    // is off, its object inactive, or what should move is missing. Motions run side by side: stop the old one first.
    template <class T> class Change {
    public:
        Change(Mono_Animation* self, const Property<T>& property) : self_(self), property_(property) {}
        Ref<Running> operator()(T to, float spendTime, Easing ease, Action action = {}) const {
            return run({}, to, spendTime, ease, action);
        }
        Ref<Running> operator()(T from, T to, float spendTime, Easing ease, Action action = {}) const {
            return run(from, to, spendTime, ease, action);
        }

    private:
        Ref<Running> run(std::optional<T> from, T to, float spendTime, Easing ease, const Action& action) const;
        Mono_Animation* self_;
        const Property<T>& property_;
    };

private:
    static const Property<Vec3> position, angles, scale;
    static const Property<Vec2> uiPosition, uiSize;
    static const Property<Color> color;
    static const Property<float> alpha;

public:
    const Change<Vec3> Change_Position{this, position};
    const Change<Vec3> Change_Rotation{this, angles};
    const Change<Vec3> Change_Scale{this, scale};
    const Change<Vec2> Change_UIPosition{this, uiPosition};
    const Change<Vec2> Change_UISize{this, uiSize};
    const Change<Color> Change_Color_UIImage{this, color};
    const Change<float> Change_UIAlphaGroup{this, alpha};  // of all groups on the object and below

    Ref<Running> WaitTime(float waitTime, Action action);
    void StopAllAnimation() { stopRoutines(); }
    void StopAnimation(Ref<Running> handle) { handle->stop(); }
};

// Moves its object between a shown and a hidden pose.
class Mono_Animation_Window : public Mono_Animation {
public:
    enum Enum_Transform_An {
        None = 0, Position = 1, Rotation = 2, Scale = 4, UIPosition = 8, UIAlphaGroup = 16, UISize = 32
    };

    int An_Type = None;  // which of the poses below count
    Vec3 Show_Position, Hide_Position, Show_Rotation, Hide_Rotation, Show_Scale, Hide_Scale;
    Vec2 Show_UIPosition, Hide_UIPosition, Show_UISize, Hide_UISize;
    float Show_UIAlphaGroup = 0, Hide_UIAlphaGroup = 0;
    float SpendTime = 0;
    Easing Ease = Easing::Linear;
    static const Fields fields;

    void Add_PositionAn(Vec3 show, Vec3 hide) { add(Position, Show_Position, show, Hide_Position, hide); }
    void Add_RotationAn(Vec3 show, Vec3 hide) { add(Rotation, Show_Rotation, show, Hide_Rotation, hide); }
    void Add_ScaleAn(Vec3 show, Vec3 hide) { add(Scale, Show_Scale, show, Hide_Scale, hide); }
    void Add_UIPositionAn(Vec2 show, Vec2 hide) { add(UIPosition, Show_UIPosition, show, Hide_UIPosition, hide); }
    void Add_UIAlphaGroup(float show, float hide) {
        add(UIAlphaGroup, Show_UIAlphaGroup, show, Hide_UIAlphaGroup, hide);
    }

    // The object stays active at its hidden pose: to switch it off, do so in endAction.
    // When no pose is set, endAction isn't called.
    void ShowWindow(Action startAction = {}, Action endAction = {});
    void HideWindow(Action endAction = {});
    void ShowWindow_Immediately() { play(true, 0); }
    void HideWindow_Immediately() { play(false, 0); }

private:
    template <class T> void add(Enum_Transform_An type, T& shown, T show, T& hidden, T hide) {
        An_Type |= type;
        shown = show;
        hidden = hide;
    }
    void play(bool shows, float spendTime);
};

}  // namespace pelagor
