// A building of the island, as high as the player has built it. While it is worked on, Tom stands on scaffolding
// around it. Once that is over, or when the player comes home after it, all of it falls, and the building shoots up.
//
//     "Saw": { "with": { "GrowingBuilding": { "model": "home_saw", "kind": 4 } } }
//
// Second n of the model's clip, which has its name, is level n. Its empty parts say where things go: "Sign", "Site" for
// the scaffolding, and "Top", up to which it can be pressed.
#pragma once
#include "engine/objects/component.h"

#include <string>

namespace pelagor {

class GrowingBuilding : public Component {
public:
    std::string model;
    int kind = 0;        // an ENUM_BuildingCategory, whose present state it follows; 0: it stays as it is
    int level = 1;
    bool works = false;
    static const Fields fields;

    void Show(int level);
    void Work(bool works);
    void Finish(int level);

private:
    void created() override;
    std::string seenKey() const { return "LevelSeen_" + std::to_string(kind); }
    void follow();
    float workBegan() const;
    void sendTom();
    void stand(float high);  // between two levels, too
    Routine grow(int level);
    void letPlay(std::string_view clip);

    Ref<Object> body_, scaffold_;
    Ref<Running> growing_;
};

}  // namespace pelagor
