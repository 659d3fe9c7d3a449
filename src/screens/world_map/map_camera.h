// Looks at one of the two maps: from far at all its islands, where the player drags and presses them,
// or from near at one of them, where a swipe leads to the next.
//
// The near island is remembered for each player and map.
#pragma once
#include "engine/motion/easing.h"
#include "screens/world_map/area_node.h"

namespace pelagor {

class Camera;

class Mono_MapCamera : public Component {
public:
    Event<Mono2D_MapStage::Stage> OnStageClick;
    Event<Ref<Mono2D_MapReward>> OnRewardClick;
    Event<bool, int> OnFocusID;            // whether from near, and the island: each time the view is about to change

    float FarSize = 10.8f;                 // half the height that is seen from far
    Vec2 MinPosition{1.7f, 1.9f}, MaxPosition{2.5f, 2.3f};        // from far, at rest
    Vec2 MinOutPosition{-1.9f, 0}, MaxOutPosition{6.1f, 4.2f};    // while it is dragged
    float PointerSensitivity = 0.02f;      // units of the map for one of the screen
    float InputSmoothTime = 0.2f, InputReturnSmoothTime = 0.3f;
    float FocusTime = 0.5f;
    Easing FocusEase = Easing::SineInOut;
    float NearInputChangeDistance = 160;   // of a swipe
    static const Fields fields;

    void Initial(ENUM_Difficulty difficulty, Ref<Object> obj_AreaNodeList);
    void UpdateData(bool onlyReward);

    void FocusNearArea(int id) { if (canVisit(id)) focus(id, true); }
    void FocusFarArea(int id) { if (Node(id)) focus(id, false); }
    void ShowLastPosition();               // at once: where the player was last, or else the newest island
    void ChangeLastAreaNode() { step(-1); }
    void ChangeNextAreaNode() { step(1); }
    void ReturnFar() { if (IsFocus()) FocusFarArea(FocusID()); }
    // In units of the screen; false until the way is long enough for something to happen.
    bool InputMove(Vec2 differInputPosition);

    // The island in view has just been cleaned; if that opens the next one, the camera goes there.
    Routine Play_PurifyArea();

    bool IsFocus() const { return isFocus_; }
    int FocusID() const { return focusID_; }
    bool IsMoving() const { return isMoving_; }
    Ref<Mono2D_MapAreaNode> Node(int id) const;  // none for a number that isn't on this map
    int GetFirstAreaID() const { return nodes_.empty() ? 0 : nodes_.front()->Index(); }
    int GetLastAreaID() const { return nodes_.empty() ? 0 : nodes_.back()->Index(); }
    const std::vector<Ref<Mono2D_MapAreaNode>>& Nodes() const { return nodes_; }

private:
    struct View {
        Vec2 position;
        float size = 0;
    };

    void lateUpdate() override;
    void disabled() override;
    bool canVisit(int id) const { return Node(id) && Node(id)->IsUnlocked(); }
    std::string saveKey() const;
    View viewOf(const Mono2D_MapAreaNode& node, bool isNear) const;
    ENUM_AreaFocus focusOf(const Mono2D_MapAreaNode& node) const;
    Ref<Mono2D_MapAreaNode> newlyOpened() const;
    void focus(int id, bool isNear);
    void step(int direction);
    void beginMove(const View& target);
    void move(float part);
    void endMove();
    void apply(const View& view);

    ENUM_Difficulty difficulty_{};
    std::vector<Ref<Mono2D_MapAreaNode>> nodes_;
    bool isFocus_ = false;
    bool isMoving_ = false;
    int focusID_ = 0;
    View current_, from_, target_;
    Vec2 velocity_;
    float time_ = 0;                       // of the present move, or since the player last dragged
    Ref<Mono2D_MapAreaNode> changing_;     // from far to near, or back
};

}  // namespace pelagor
