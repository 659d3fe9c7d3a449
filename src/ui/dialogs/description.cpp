/*
 * Explains a thing in a small panel beside it. ShowDescription makes or reuses the one panel,
 * fills and measures it, and passes the height to putBeside. That picks a side, works out how far
 * the panel has to shift to stay on the screen, and calls SetTop, SetDown, SetLeft or SetRight,
 * which all end in stand. Positions are in units of the root canvas, counted from its middle.
 * ShowWhileHeld and Mono_SimpleDescription tie showing and hiding to a long press.
 */
#include "ui/dialogs/description.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/game_message.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"
#include "engine/screens/layout.h"
#include "ui/parts/blocker.h"
#include "ui/parts/presses.h"
#include "ui/rectangles.h"
#include "ui/root_canvas.h"

namespace pelagor {

constexpr float gap = 35;         // between the thing and the panel: the arrow's room
constexpr int panelOrder = 800;   // above all dialogs

const Fields UIToolbar_Description::fields{
    FIELDS(UIToolbar_Description, MarkDistance_Top, MarkDistance_Left, MarkDistance_Right, MarkDistance_Down)};

Ref<UIToolbar_Description> UIToolbar_Description::Create(Object* parent, const std::string& assetName) {
    return parent ? stage().instantiate(assetName, parent)->get<UIToolbar_Description>() : nullptr;
}

void UIToolbar_Description::DestroyMe() { stage().destroy(object()); }

float UIToolbar_Description::SetDescription(const std::string& name, const std::string& desc, const std::string& icon,
                                            std::optional<int> playercount, float rectWidth) {
    // Only the width is given. The height starts at 0 and is left to the layout, so rebuildNow has
    // to run before it is measured below.
    object()->getOrAdd<Placement>()->size = Vec2{rectWidth, 0};
    txt_Name->text = name;
    txt_Name->object()->setOn(!name.empty());
    txt_Description->text = desc;
    // A count of 0 is shown too; only a missing one hides this part.
    obj_PlayerCount->setOn(playercount.has_value());
    if (playercount) txt_PlayerCount->text = groupedText(*playercount);
    img_IconCount->sprite = icon;

    rebuildNow(object());
    // The arrow's room counts as height: a panel 120 high reports 155.
    float height = ownRect(*object()).size.y + gap;
    // Words of nothing but spaces count as none. ShowDescription calls Show before it comes here;
    // the other way round, this Hide would be undone.
    if (trim(name).empty() && trim(desc).empty()) Hide();
    return height;
}

// ---- beside a place ----

struct UIToolbar_Description::Side {
    Vec2 away;               // from the place to the panel
    // In degrees. 0 belongs to a panel above the place, with the arrow on its lower edge.
    float turn;              // of the arrow
    AnchorPresets markEdge;  // on which the arrow sits
    PivotPresets edge;       // of the panel, facing the place
};

// Moves the panel by offset and the arrow by as much the other way, so that the arrow stays at
// pos: with an offset of 40 to the right it sits 40 left of the middle of its edge. A distance of
// 10 puts the panel's edge 10 + 35 = 45 from pos.
void UIToolbar_Description::stand(const Side& side, Vec2 pos, Vec2 mark, Vec2 offset, float distance) {
    auto arrow = img_BGMark->object();
    arrow->rotation = Quat::euler({0, 0, side.turn});
    SetAnchor(*arrow, side.markEdge, mark.x - offset.x, mark.y - offset.y);
    // The pivot goes to the edge that faces the place, so that the position set next is the
    // position of that edge.
    SetPivot(*object(), side.edge);
    moveTo(*object(), pos + offset + side.away * (distance + gap));
}

void UIToolbar_Description::SetTop(Vec2 pos, float distance, float offsetX) {
    constexpr Side top{{0, 1}, 0, AnchorPresets::BottonCenter, PivotPresets::BottomCenter};
    stand(top, pos, {0, MarkDistance_Top}, {offsetX, 0}, distance);
}

void UIToolbar_Description::SetDown(Vec2 pos, float distance, float offsetX) {
    constexpr Side down{{0, -1}, 180, AnchorPresets::TopCenter, PivotPresets::TopCenter};
    stand(down, pos, {0, MarkDistance_Down}, {offsetX, 0}, distance);
}

void UIToolbar_Description::SetLeft(Vec2 pos, float distance, float offsetY) {
    constexpr Side left{{-1, 0}, 90, AnchorPresets::MiddleRight, PivotPresets::MiddleRight};
    stand(left, pos, {MarkDistance_Left, 0}, {0, offsetY}, distance);
}

void UIToolbar_Description::SetRight(Vec2 pos, float distance, float offsetY) {
    constexpr Side right{{1, 0}, -90, AnchorPresets::MiddleLeft, PivotPresets::MiddleLeft};
    stand(right, pos, {MarkDistance_Right, 0}, {0, offsetY}, distance);
}

void UIToolbar_Description::Offset(Vec2 by) { moveTo(*object(), object()->rect.position + by); }

// ---- beside a thing ----

using Win = UIWin_Description;

// HideDescription destroys the panel without clearing this, so the test in ShowDescription relies
// on a Ref being false once its object is gone.
static Ref<UIToolbar_Description> tool_Description;

struct Style {
    const char* asset;
    float width;  // kept free at the sides of the screen
};
// In the order of ENUM_Style.
constexpr Style styles[] = {{"uiToolbar_Description", 30}, {"uiToolbar_Teaching_Description", 50}};

// Tries above, then below, and else takes the half of the screen with more room. On a screen 1080
// high, with a thing 100 high and a height of 155: at y = 300 the panel would end at 505, under
// 540, so it goes on top; at y = 400 it would end at 605, so it goes below. Expects the full size
// of the thing, not the half.
static Win::ENUM_SideDirection sideWithRoom(Vec2 middle, Vec2 target, float height, Vec2 screen) {
    using enum Win::ENUM_SideDirection;
    if (middle.y + target.y / 2 + height < screen.y / 2) return Top;
    if (middle.y - target.y / 2 - height > -screen.y / 2) return Down;
    return middle.x >= 0 ? Left : Right;
}

// How far the panel has to shift so that it stays on the screen.
static float shiftInside(float middle, float half, float edge) {
    // With middle 800, half 200 and edge 930 the end lies at 1000, so the shift is -70. If both
    // ends stick out, this first case decides.
    if (middle + half > edge) return edge - middle - half;
    if (middle - half < -edge) return -edge - middle + half;
    return 0;
}

static Ref<UIToolbar_Description> makePanel(Win::ENUM_Style style) {
    auto panel = UIToolbar_Description::Create(RootCanvas(), styles[std::size_t(style)].asset);
    // Only the normal style gets a blocker; a teaching panel leaves the rest of the screen usable.
    if (panel && style == Win::ENUM_Style::Normal) MakeBlocker(*panel->object(), panelOrder);
    return panel;
}

// The thing reaches from middle - half to middle + half, in units of the canvas.
static void putBeside(UIToolbar_Description& panel, Vec2 middle, Vec2 half, float height, const Win::How& how) {
    using enum Win::ENUM_SideDirection;
    Vec2 screen = ownRect(*RootCanvas()).size;
    auto side = how.SideDirection == Auto ? sideWithRoom(middle, half * 2, height, screen) : how.SideDirection;

    float free = styles[std::size_t(how.Style)].width;
    // The shift runs along the chosen side: up or down for a panel at the left or right, sideways
    // for one above or below. On a canvas 1920 wide the normal style keeps 30 free, which makes
    // the edge 960 - 30 = 930.
    bool isBeside = side == Left || side == Right;
    float shift = isBeside ? shiftInside(middle.y, height / 2, screen.y / 2 - free)
                           : shiftInside(middle.x, how.RectWidth / 2, screen.x / 2 - free);

    // Each call gets the middle of the thing's edge on that side, since the distance is counted
    // from there.
    if (side == Top) panel.SetTop(middle + Vec2{0, half.y}, how.Distance, shift);
    if (side == Down) panel.SetDown(middle - Vec2{0, half.y}, how.Distance, shift);
    if (side == Left) panel.SetLeft(middle - Vec2{half.x, 0}, how.Distance, shift);
    if (side == Right) panel.SetRight(middle + Vec2{half.x, 0}, how.Distance, shift);
}

Ref<UIToolbar_Description> Win::ShowDescription(const std::string& name, const std::string& desc, const Object* target,
                                                const How& how) {
    // Without a target, or with one that is no element of a screen, nothing is shown and the
    // caller gets an empty Ref.
    auto seen = target ? elementOf(*target) : std::nullopt;
    if (!seen) return {};
    if (!tool_Description) tool_Description = makePanel(how.Style);
    auto panel = tool_Description;
    if (!panel) return {};

    panel->Show();
    float height = panel->SetDescription(name, desc, how.Icon, how.PlayerCount, how.RectWidth);

    auto canvas = RootCanvas();
    // Bounds are in pixels and the panel is placed in canvas units. A canvas 1920 wide on a screen
    // of 960 pixels gives 2 units a pixel, so a thing 100 pixels wide has a half width of 100
    // units.
    float unitsInPixel = ownRect(*canvas).size.x / stage().input.screen.x;
    Vec2 half = seen->bounds().size * (unitsInPixel / 2);
    putBeside(*panel, GetLocalRelativePosition(*target, *canvas), half, height, how);
    panel->object()->moveToFront();
    return panel;
}

Ref<ButtonStayLongPress> Win::ShowWhileHeld(Object* object, Delegate<void()> show) {
    auto press = object->getOrAdd<ButtonStayLongPress>();
    // Handlers are added and not replaced, so call this once for an object; a second call would
    // add a second show to the same press.
    press->onLongPress += std::move(show);
    press->onUp += [] { HideDescription(); };
    return press;
}

void Win::HideDescription() { if (tool_Description) tool_Description->DestroyMe(); }

// ---- things that explain themselves ----

const Fields Mono_SimpleDescription::fields{FIELDS(Mono_SimpleDescription, NameCode, DesCode)};

void Mono_SimpleDescription::created() {
    // Taken with get, not getOrAdd: the press component has to be on the object already. Both of
    // its events go to one handler, and the bound flag tells showing from hiding.
    auto press = object()->get<ButtonStayLongPress>();
    on(press->onLongPress, &Mono_SimpleDescription::OnLongClickEvent, true);
    on(press->onUp, &Mono_SimpleDescription::OnLongClickEvent, false);
}

void Mono_SimpleDescription::OnLongClickEvent(bool shows) {
    if (!shows) return Win::HideDescription();

    auto name = PGGameMessage::GetMessage(NameCode);
    auto words = PGGameMessage::GetMessage(DesCode);
    Win::ShowDescription(name, words, object().get(), {.Distance = 10});
}

}  // namespace pelagor
