/*
 * Tries out small parts of a scene or canvas, one component at a time, on a stage with a single
 * canvas. A test builds a few objects, adds the component and then steps the stage, taps a point
 * or calls the component directly. Where presses matter, listeners write the name of the object
 * and the kind of event into one string, so one comparison tells who was met, in which order, and
 * that no other listener was.
 */
#include "engine/motion/state_animator.h"
#include "engine/objects/collider.h"
#include "engine/pictures/camera_picture.h"
#include "engine/screens/scene_painter.h"
#include "tests/engine/screen_fixture.h"
#include "ui/canvas_order.h"
#include "ui/parts/hit_shapes.h"
#include "ui/parts/strength_chart.h"
#include "ui/parts/text_edit.h"
#include "ui/repeated_text.h"
#include "ui/tints.h"
#include "ui/world/named_objects.h"
#include "ui/world/scene_texture.h"
#include "ui/world/scene_widgets.h"
#include "ui/world/settle_once.h"

using namespace pelagor;

namespace {

// Boxes are placed by their centre and taps use the same coordinates: a box at {100, 0} of size
// {200, 200} reaches from 0 to 200 across.
struct SceneWidgets : Screen {
    Ref<Object> screen = canvas("canvas", 0);
    // Keeps the pointer to the name and not a copy, so the text must live as long as the object;
    // the tests pass literals.
    void listen(Object* thing, const char* name) {
        auto trigger = thing->add<EventTrigger>();
        for (auto [kind, what] : {std::pair(PointerKind::Down, " down "), {PointerKind::Up, " up "},
                                  {PointerKind::Click, " click "}})
            (*trigger)[kind] += always([this, name, what](PointerData&) { (told += name) += what; });
    }
};

}  // namespace

TEST_F(SceneWidgets, AShakenThingComesToRestWhereItWas) {
    auto thing = stage().create("thing");
    thing->position = {1, 2, 3};
    auto shake = thing->add<ObjectShake>();
    shake->Shake();
    for (int i = 0; i < 10; ++i) theStage.step(0.02f);
    EXPECT_NE(thing->position, Vec3(1, 2, 3));
    shake->Shake();  // once more in the middle
    // These 49 steps are 0.98 seconds, enough for the second shake to end. The exact match shows
    // that it went back to the first resting place and did not take the shaken position for a new
    // one.
    for (int i = 0; i < 49; ++i) theStage.step(0.02f);
    EXPECT_EQ(thing->position, Vec3(1, 2, 3));
    EXPECT_EQ(thing->rotation, Quat());
    shake->Shake();
    theStage.step(0.02f);
    // Switched off in mid-shake, the thing must not stay where the last step had moved it.
    shake->setOn(false);
    theStage.step(0.02f);
    EXPECT_EQ(thing->position, Vec3(1, 2, 3));
}

TEST_F(SceneWidgets, AHoleLetsPressesThrough) {
    listen(box("behind", screen, {}, {400, 400}), "behind");
    auto hole = box("hole", screen, {}, {100, 100});
    // The shade is a child of the hole and far larger. The hole ends 50 from the middle, so the
    // tap at {0, 0} passes through to what is behind, while the one at {100, 0} meets the shade.
    listen(box("shade", hole, {}, {1000, 1000}), "shade");
    hole->add<Hole>();
    tap({0, 0});
    tap({100, 0});
    EXPECT_EQ(heard(), "behind down behind up behind click shade down shade up shade click ");
    hole->get<Hole>()->setOn(false);
    tap({0, 0});
    EXPECT_EQ(heard(), "shade down shade up shade click ");
}

TEST_F(SceneWidgets, AButtonOfAnyShapeIsMetWhereItIsSeen) {
    auto slope = box("slope", screen, {100, 0}, {200, 200});
    listen(slope, "slope");
    // The corners count from the middle of the box, and the long side runs where x + y = 0. The
    // tap at {150, 50} is {50, 50} from the middle, inside the box but beyond that side; {50, -50}
    // is {-50, -50} and lies within.
    slope->add<Collider>()->points = {{-100, -100}, {100, -100}, {-100, 100}};
    slope->add<UI_PolygonBtn>();
    tap({150, 50});
    EXPECT_EQ(heard(), "");
    tap({50, -50});
    EXPECT_EQ(heard(), "slope down slope up slope click ");
}

TEST_F(SceneWidgets, AFieldReadsAsANumber) {
    auto form = box("form", screen, {}, {200, 200});
    // Without a field below it the answer is -1, which tells a missing field from a text that is
    // no number, read as 0.
    EXPECT_EQ(form->add<UI_TextEdit>()->GetInputTextValueWithInt(), -1);
    box("field", form, {}, {100, 20})->add<InputField>();
    auto edit = form->add<UI_TextEdit>();
    edit->SetInputTextValueWithInt(12);
    EXPECT_EQ(edit->GetInputTextValueWithInt(), 12);
    // A text must be a number as a whole: 12a gives 0 and not 12.
    edit->SetInputTextValue("12a");
    EXPECT_EQ(edit->GetInputTextValueWithInt(), 0);
}

TEST_F(SceneWidgets, AChartHasACornerForEachStrength) {
    struct Chart : CanvansPolygon { using CanvansPolygon::Rebuild; };
    auto chart = box("chart", screen, {}, {200, 200})->add<Chart>();
    MeshGraphic::Mesh mesh;
    chart->SetPolygon(4, 1);
    chart->Rebuild(mesh, {});
    // Vertex 0 is the middle and 1 to 4 are the corners, clockwise from the top. The last triangle
    // goes back to corner 1 and closes the ring.
    EXPECT_EQ(mesh.triangles, (std::vector{0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 1}));
    EXPECT_NEAR(mesh.vertices[2].x, 1, 1e-6);
    EXPECT_NEAR(mesh.vertices[3].y, -1, 1e-6);
    mesh = {};
    // Two corners enclose no area, so nothing at all is built.
    chart->SetPolygon(2, 1);
    chart->Rebuild(mesh, {});
    EXPECT_TRUE(mesh.vertices.empty());
}

TEST_F(SceneWidgets, AScenePicturedOnTheScreenCanBeTouched) {
    registerScene();
    auto eye = stage().create("eye");
    eye->position = {0, 0, -4};
    auto camera = eye->add<Camera>();
    auto image = box("image", screen, {300, 0}, {400, 400});
    // The camera draws into the same picture that the image shows, which is what ties a point on
    // the image to a point in the scene.
    camera->texture = image->add<RawImage>()->texture = std::make_shared<CameraPicture>(100, 100);
    image->add<UI3D_SceneTexture>()->baseRaycasters = {eye->add<SceneCaster>()};
    auto ball = stage().create("ball");
    ball->position = {0.5f, 0, 0};
    ball->add<Collider>()->radius = 0.3f;
    listen(ball, "ball");
    // The middle of the image shows the middle of the scene, and the ball only covers 0.2 to 0.8
    // to the right of it.
    tap({300, 0});
    EXPECT_EQ(heard(), "");
    Vec2 seen = camera->toScreen({0.5f, 0, 0}).xy();  // in its own picture
    // The picture is 100 wide and shown 400 wide, hence the 4: a point at {60, 50} in the picture
    // is 10 from its middle and lies at {340, 0} on the canvas.
    Vec2 onImage = Vec2{300, 0} + (seen - Vec2{50, 50}) * 4;
    tap(onImage);
    EXPECT_EQ(heard(), "ball down ball up ball click ");
    image->get<UI3D_SceneTexture>()->remove();
    // This way of passing a tap on delivers the click alone, without down and up.
    image->add<RT_Raycast>()->miniMapCam = camera;
    tap(onImage);
    EXPECT_EQ(heard(), "ball click ");
}

TEST_F(SceneWidgets, GatesShowTheEffectsOfTheirState) {
    auto gate = stage().create("gate");
    auto one = gate->addChild("MPortal_Thunder_01"), two = gate->addChild("MPortal_Thunder_02");
    one->setOn(false);
    two->setOn(false);
    auto control = gate->add<Animator_MonsterPortalCtrl>();
    auto shown = [&](const char* state) {
        // States are reported by their full path, with the layer in front.
        control->OnStateEnter(std::string("Base Layer.") + state);
        return std::string(one->isOn() ? "1" : "") + (two->isOn() ? "2" : "");
    };
    EXPECT_EQ(shown("Open"), "1");
    EXPECT_EQ(shown("OpenIdle"), "12");
    EXPECT_EQ(shown("Close"), "");
}

TEST_F(SceneWidgets, LanesOpenOrAreFencedOff) {
    auto lanes = stage().create("lanes");
    auto paths = lanes->add<PathColose>();
    for (int i = 0; i < 3; ++i) paths->SoldierPath.push_back({lanes->addChild("spawner"), lanes->addChild("fence")});
    // With both set, only the middle lane keeps its spawner and loses its fence. The lanes change
    // in the step that follows.
    paths->True = paths->PathRed = true;
    theStage.step(0.02f);

    std::string all;
    for (auto& [spawner, fence] : paths->SoldierPath) {
        all += spawner->isOn() ? "open" : "shut";
        all += fence->isOn() ? "+fence " : " ";
    }
    EXPECT_EQ(all, "shut+fence open shut+fence ");
}

TEST_F(SceneWidgets, Tools) {
    // Find must also see what is switched off, and it wants the full name, with the part after the
    // @.
    stage().create("AdjustColor_0@Mask")->setOn(false);
    EXPECT_TRUE(Tool_SceneObject::Find("AdjustColor_0@Mask"));
    EXPECT_FALSE(Tool_SceneObject::Find("AdjustColor_0"));
    EXPECT_EQ(Tool_String::RepeatedAdd("ab", 3, '-'), "ab-ab-ab-");
    // 51 of 255 is 0.2, given to all three colours, while the picture stays opaque.
    EXPECT_EQ(Tool_Texture::Color32Value({}, 51), (Color{0.2f, 0.2f, 0.2f, 1}));
    EXPECT_EQ(CanvasSort_Features::CanvasSort_CreateLoad("nobody knows"), 1000);
}
