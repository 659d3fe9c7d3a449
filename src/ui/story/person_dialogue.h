// Persons who talk: whoever speaks stands in front and in full colour, the others are dim. A sign says who it is.
//
// The children of its object are the pictures that may take part.
#pragma once
#include "engine/screens/controls.h"

#include <algorithm>
#include <string>
#include <vector>

namespace pelagor {

enum class Reference { None, TopLeft, TopRight };

struct SO_PersonDialogueSetting {
    struct Person {
        std::string Name;                            // of the child
        std::string Picture;                         // empty: the child keeps its own
    };
    std::vector<Person> FramePerson;
    std::vector<int> HighlightPerson, JitterPerson;  // who speaks, who shakes, by place; one past the end is the last
    std::vector<float> JitterTimes{0};               // seconds
    Vec2 Decay_Intensity{0.05f, 0.015f};             // of a shake: its loss in a second, and how strong it is at first
    std::string SignName;
    Reference SignLocation = Reference::TopLeft;
};

class PersonDialogueHighlight : public Component {
public:
    std::string SignParentName;                    // an object of the scene; none: there is no sign
    static const Fields fields;

    void Show(SO_PersonDialogueSetting setting);   // in place of what it showed before

private:
    void enter();
    void jitter();
    void showSign();
    void destroyed() override;
    Ref<Image> personAt(int index) const { return debutPerson_[std::min(size_t(index), debutPerson_.size() - 1)]; }

    SO_PersonDialogueSetting dialogueSetting_;
    std::vector<Ref<Image>> debutPerson_;
    Ref<Object> sign_;
};

// Stands in a corner of its parent, whatever its size.
class ReferenceParentLocation : public Component {
public:
    Vec2 AddWorld;                                 // inwards and up
    static const Fields fields;
    void Place(Reference location);
};

// Spare: plays its object's clip once something else has come into sight.
class Event_AnimatoinPlay : public Component {
public:
    enum OnPlay { Image, SceneObject } aniPlayEvent = Image;
    Ref<pelagor::Image> targetImage;
    Ref<Object> targetObject;
    float delay = 0;
    static const Fields fields;

private:
    void started() override { start(play()); }
    bool isShown() const {
        if (aniPlayEvent == Image) return targetImage && targetImage->isOn();
        return targetObject && targetObject->isOn();
    }
    Routine play();
};

}  // namespace pelagor
