// Spare: parts of maps and models that put something right when they first run.
#pragma once
#include "engine/objects/component.h"
#include "engine/objects/geometry.h"

#include <string>
#include <vector>

namespace pelagor {

// Plays the sound with which its object opens, when other code asks for it.
class AudioPlay : public Component {
public:
    std::string AudioXmlName;  // a message, written as "99-09-000012"
    static const Fields fields;
    void AudioPlayOne(int value);  // 0: silence
};

// Lays a coloured picture over the scene's mask.
struct Data_AdjustColor {
    std::string DataName = "A7_AdjustColor", Type = "Mask", Scene = "FightMapContainer_scene_A6";
    Color _Color{1, 1, 1, 0};
    std::string _Sprite;
    static const Fields fields;
};
class AdjustColor : public Component {
public:
    std::vector<Data_AdjustColor> Data;  // the first one counts
    static const Fields fields;
    void started() override;
};

// Opens lanes of a battle map and fences off the others.
class PathColose : public Component {
public:
    struct Soldier {
        Ref<Object> SoldierSpawner, Fence;
        static const Fields fields;
    };
    bool True = false;  // off: all stays as it is
    bool PathBlue = false, PathRed = false, PathPurple = false;
    std::vector<Soldier> SoldierPath;  // in this order
    static const Fields fields;
    void started() override;
};

// Moves parts of a model, and lets its particles grow along.
struct SO_GetChildWorld {
    struct ChildSetting {
        std::string ID;
        std::vector<std::string> ChildHierarchy;  // names, the outermost first
        std::optional<Vec3> LP, LS;               // place and size
        std::optional<Quat> LR;
        static const Fields fields;
    };
    std::vector<ChildSetting> childName;
    static const Fields fields;
};
class GetChildWorld : public Component {
public:
    std::string SO;  // the asset's name
    static const Fields fields;
    void started() override { Initialization(); }
    void Initialization();
};

// Gives surfaces other colours, by the names of their materials.
class Mono_ChangeMaterialsColor : public Component {
public:
    struct CM {
        Color color;
        std::string Name;
        static const Fields fields;
    };
    std::vector<CM> Change;  // up to the first one without a name
    static const Fields fields;
    void started() override;
};

}  // namespace pelagor
