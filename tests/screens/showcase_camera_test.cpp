// How the team's camera may be told to see a hero strike.
#include "engine/objects/container_file.h"
#include "engine/objects/object_files.h"
#include "engine/pictures/camera.h"
#include "screens/team/showcase/showcase_camera.h"
#include "tests/ui/screens.h"

using namespace pelagor;

namespace {

struct ShowcaseCamera : Screens {
    Ref<AnimationStateController> controller;
    Ref<Object> target = stage().create("Target");

    // The settings are pasted into the JSON object after a comma, so they must be a plain list of
    // members with no comma at the end.
    void begin(const std::string& settings) {
        REGISTER(AnimationStateController);
        auto data = R"({ "ModelFile": [{ "idleCameraWorld": [0, 2, -9], "ObjFile": "TeamCamera_Strike" }],
                         "IdelEasingTime": 0.5, )" + settings + "}";
        stage().assets.add(Container::open("toys", packFiles({{"data/Toy.json", data}})));
        // The controller finds its data and its objects by name: Toy is the file packed above, Eye
        // and Scene are objects in this tree.
        controller = stage().enter(makeTree(Json::parse(R"({ "Scene": {
            "with": { "AnimationStateController": { "Data": "Toy", "IdleCamera": "Eye", "IdleCameraParent": "Scene",
                                                    "ModelSize_ViewObject": "Scene" } },
            "Eye": { "with": { "Camera": {} } } } })").items.front(), "test"))->get<AnimationStateController>();
        target->position = {0, 1.89f, 0};
        controller->SetDataRole(0, target, true);
        play(1);
    }
    Object& eye() { return *controller->IdleCamera; }
    void strike() {
        auto playModel = [this] {
            told += "strikes ";
            return 0.5f;
        };
        controller->PlayAttack2(always([this] { told += "over "; }), always(playModel));
    }
};

}  // namespace

TEST_F(ShowcaseCamera, MayStandWhereTheDriveBegins) {
    begin(R"("IdleCamerIdenticalBool": true, "LookatSmooth": 0.5, "AllFieldOfView": true, "FieldOfView": 40)");
    EXPECT_EQ(eye().get<Camera>()->fieldOfView, 40);
    EXPECT_NEAR(worldPosition(eye()).z, -10.84f, 0.001f);
    target->position = {10.84f, 1.89f, 0};  // 45 degrees to the right
    controller->SetDataRole(0, target, true);
    play(1);
    // LookatSmooth of 0.5 turns the camera half of the 45 degrees to the target.
    EXPECT_NEAR(worldRotation(eye()).euler().y, 22.5f, 0.1f);
}

TEST_F(ShowcaseCamera, MayGlideToTheDriveBeforeTheStrike) {
    begin(R"("IdleCameraAnimationBool": true)");
    strike();
    // The glide takes IdelEasingTime, 0.5 seconds: after 0.4 nothing has been struck, after 0.6
    // the strike has begun but is not over.
    play(0.4f);
    EXPECT_EQ(told, "");
    play(0.2f);
    EXPECT_EQ(told, "strikes ");
    play(3);
    EXPECT_EQ(told, "strikes over ");

    strike();
    // Still within the glide of 0.5 seconds, so neither the strike nor its end may be told,
    // however long one waits.
    play(0.3f);
    controller->PlayIdel();
    play(3);
    EXPECT_EQ(told, "strikes over ") << "broken off on the way";
}
