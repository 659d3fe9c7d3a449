// What a screen is made of. Plain values and events; layout and drawing read them, tests read them too.
#pragma once
#include "engine/objects/operations.h"
#include "engine/objects/pointer.h"

#include <memory>
#include <string>

namespace pelagor {

class Material;
struct TextCharacter;
struct TextLayout;

enum class Align { Left, Center, Right };
enum class VerticalAlign { Top, Middle, Bottom };
inline constexpr std::string_view alignNames[] = {"left", "center", "right"};
template <> inline constexpr std::span<const std::string_view> enumValues<Align> = alignNames;

// Free space around a text, inside its rectangle.
struct Margins {
    float left = 0, top = 0, right = 0, bottom = 0;
    friend bool operator==(const Margins&, const Margins&) = default;
};
template <> inline constexpr Type typeOf<Margins> = plain<Margins>(Kind::Floats);

// Something to be seen. It takes the pointer, or lets it through to what lies behind.
class Graphic : public Component {
public:
    Shown<Color> color{this};
    bool catchesPointers = true;
    std::shared_ptr<Material> material;  // none: as the theme paints it
};

class Text : public Graphic {
public:
    Shown<std::string> text{this};   // may hold tags, see text_layout.h
    Shown<float> fontSize{this, 32};
    Shown<bool> bold{this};
    Shown<Align> align{this, Align::Left};
    Shown<VerticalAlign> verticalAlign{this, VerticalAlign::Middle};
    Shown<bool> wraps{this, true};
    Shown<Margins> margins{this};
    Color outline{0, 0, 0, 0};
    float outlineWidth = 1.0f / 14;  // in parts of the letters' size
    Shown<std::string> passing{this};  // written in place of the text for a moment
    static const Fields fields;

    Vec2 preferred(float maxWidth) const;  // counts every change at once
    const TextLayout& laidOut(float width) const;  // kept until something changes, or another width is asked for
    Box inside(const Box& own) const;              // its rectangle less the margins
    float fit(Vec2 inside) const;                  // what has too little room is written smaller: from 0.5 to 1
    Vec2 penAt(const TextCharacter& character, const Box& inside) const;  // on the baseline

    int linkAt(Vec2 screenPixel) const;    // its index in laidOut().links; -1 for none
    Color tintOf(int character) const;
    void tint(int character, Color color); // until the text changes

private:
    struct Laid;
    const std::string& written() const { return passing->empty() ? *text : *passing; }
    bool isCurrent() const;
    mutable std::shared_ptr<Laid> laid_;
};

class Image : public Graphic {
public:
    Shown<std::string> sprite{this};  // a name of the sprite catalogue
    Shown<float> fill{this, 1};       // how much of it shows, from the left
    Shown<bool> rises{this};          // or from below
    static const Fields fields;
};

// What the player operates. It reacts while it runs, is interactable, and no canvas group above it is locked.
class Control : public Component, public IPointerEnter, public IPointerExit, public IPointerDown, public IPointerUp {
public:
    Shown<bool> interactable{this, true};
    bool reacts() const;
    bool isHovered() const { return hovered_; }
    bool pressed() const { return pressed_; }
    float sunk() const;              // how far its face has gone down: from 0 to 1, and back

    // Called at each click before anything comes of it, to give it its sound.
    static inline void (*onPress)(const Control&) = nullptr;

    void OnPointerEnter(PointerData&) override { hovered_ = true; }
    void OnPointerExit(PointerData&) override { hovered_ = false; }
    void OnPointerDown(PointerData&) override { setPressed(true); }
    void OnPointerUp(PointerData&) override { setPressed(false); }
    void disabled() override;

protected:
    bool takes(const PointerData& click) const;

private:
    void setPressed(bool pressed);
    bool hovered_ = false, pressed_ = false;
    float sunkBefore_ = 0;           // how far it was down when `pressed_` changed
    double changedAt_ = 0;
};

class Button : public Control, public IPointerClick {
public:
    StoredEvent<> OnClick;
    static const Fields fields;
    void OnPointerClick(PointerData& data) override { if (takes(data)) OnClick(); }
};

class ToggleGroup;

class Toggle : public Control, public IPointerClick {
public:
    Toggle();
    ~Toggle() override;
    Ref<ToggleGroup> group;
    StoredEvent<bool> OnChange;      // inside set(), and only for a real change
    static const Fields fields;

    bool isSet() const { return set_; }
    void set(bool on);
    void setAgain();                 // turns it on, and tells its listeners even if it was on before
    void setSilently(bool on) { set_ = on; }
    void OnPointerClick(PointerData& data) override { if (takes(data)) set(!set_); }

private:
    Shown<bool> set_{this};
};

// Of its toggles at most one is on. In a strict group, turning off the only one leaves it on, and it says so once more:
// "off, then on" tells its listeners "on" exactly once, whatever was before.
class ToggleGroup : public Component {
public:
    bool strict = true;
    bool isAnyOn() const;              // hidden and disabled ones don't count
    static const Fields fields;
};

// On an object with a picture it is a bar: the value says how much of the picture shows. Otherwise it is a knob on a
// track.
class Slider : public Control, public IDrag {
public:
    float least = 0, most = 1;
    bool whole = false;              // only whole numbers
    Event<float> OnChange;
    static const Fields fields;

    float value() const { return value_; }
    float part() const { return most > least ? (value_ - least) / (most - least) : 0; }  // of the way
    void set(float value);
    void OnPointerDown(PointerData& data) override;
    void OnDrag(PointerData& data) override { follow(data); }

private:
    void follow(const PointerData& data);
    Shown<float> value_{this};
};

// What is typed goes to the field that was clicked last. The text beside it shows it, or the hint while it is empty.
class InputField : public Control, public IPointerClick {
public:
    Shown<std::string> text{this};
    Shown<std::string> hint{this};
    int limit = 0;                   // in characters; 0 for none
    bool secret = false;             // shows dots
    Event<std::string> OnChange, OnEnd;  // of what the player does
    static const Fields fields;

    bool editing() const { return editing_; }
    void edit(bool on);
    void OnPointerClick(PointerData&) override { if (reacts()) edit(true); }
    void lateUpdate() override;
    void disabled() override;

private:
    void type(std::string_view typed);
    void show();
    std::string seen(const std::string& part) const;
    std::string atCursor() const;
    bool editing_ = false;
    double since_ = 0;
    std::string shown_;
};

// All that lies below a canvas is one picture, in front of those of lower order.
class Canvas : public Component {
public:
    // Overlay lies over everything, Camera behind that but as large as the screen, and World is a thing of the scene.
    enum class Mode { Overlay, Camera, World };
    Mode mode = Mode::Overlay;
    int sortingLayer = 0, order = 0; // higher ones are in front
    bool sortsItself = false;        // a nested one follows its parent otherwise
    bool catchesPointers = true;     // off: nothing that stands on it does
    static const Fields fields;
    void enabled() override;
    void disabled() override;
    void shape(Element& element) const override;
};

class CanvasGroup : public Component {
public:
    float alpha = 1;                 // of everything below, multiplied
    bool interactable = true;
    bool blocksPointers = true;      // off: nothing below is hit
    static const Fields fields;
    void shape(Element& element) const override;
};

// Shows only what lies inside its rectangle, and lets the pointer meet nothing else.
class Mask : public Component {
public:
    void shape(Element& element) const override;
};

void press(Object* control);         // as a finger would: nothing happens when it is hidden, off or locked
void registerControls();             // under the names that assets use

}  // namespace pelagor
