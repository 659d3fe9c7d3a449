/*
 * Shows the name board of a building, sized to its text, and fades it in and out. SetData comes
 * first: without data, or with a building that is closed or above the player's level, Show turns
 * the board off. Two factors make up what is seen: alpha_ follows Show and Hide, clear_ follows
 * the bars nearby, and setAllAlpha multiplies them, so neither undoes the other.
 */
#include "screens/home/signage.h"

#include "core/global_state.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"
#include "ui/user_interface.h"

namespace pelagor {

constexpr float fadeTime = 0.25f;
constexpr Vec2 border{0.5f, 0.16f};
constexpr float clearance = 20;  // units of the screen
constexpr float nearer = 0.02f;  // how far the mark lies in front of its board

bool DataUI_Home_Building::Unlocked() const { return PGGlobal.PlayerLevel >= LimitLevel; }

// A building that already has a board gets the same one again, moved to the new position. The
// result is empty if there is no board to be had.
Ref<Mono2D_Home_Signage> Mono2D_Home_Signage::Create(Object* building, Vec3 position) {
    auto board = FindOrAddUIObject(building, "mono2D_Home_Signage");
    if (!board) return {};
    board->position = position;
    return board->getOrAdd<Mono2D_Home_Signage>();
}

void Mono2D_Home_Signage::SetData(std::optional<DataUI_Home_Building> data, IsNew getIsNew) {
    data_ = std::move(data);
    getIsNew_ = std::move(getIsNew);
    if (data_) showName(data_->TitleName);
    // Show and RefreshIsNew both read data_, so they come after it is stored.
    Show(false);
    RefreshIsNew();
}

// The board is as wide as the name, and the mark hangs at its corner.
void Mono2D_Home_Signage::showName(const std::string& name) {
    txt_SignageName->text = name;
    // Unlimited width keeps the name from being wrapped. At 100 to a unit, a text of 200 by 40
    // makes a board of 2.5 by 0.56.
    Vec2 size = txt_SignageName->preferred(INFINITY) / pixelsPerUnit + border;
    spr_Main->size = size;

    Vec3 corner(size.x / 2, size.y / 2, -nearer);
    spr_IsNew->object()->position = spr_Main->object()->position + corner;
}

void Mono2D_Home_Signage::Show(bool animation) {
    stopRoutines();  // it may just be fading away
    object()->setOn(isUsable());
    if (!isUsable()) return;

    // The fade begins at the present alpha_, so a board caught halfway out comes back from there
    // without a jump.
    if (animation) start(changeAlpha(1));
    else setAllAlpha(1);
}

void Mono2D_Home_Signage::Hide(bool animation) {
    stopRoutines();
    // An object that is not active has nothing to fade, so it is just turned off.
    if (isUsable() && animation && object()->active()) start(changeAlpha(0));
    else object()->setOn(false);
}

void Mono2D_Home_Signage::RefreshIsNew() {
    // For a building that is open but locked, the mark goes off without asking. With no data, a
    // closed building or no delegate, the mark is left as it was.
    if (data_ && data_->IsOpen && getIsNew_) spr_IsNew->object()->setOn(isUsable() && getIsNew_());
}

Routine Mono2D_Home_Signage::changeAlpha(float to) {
    float from = alpha_;
    for (float t = 0; t < fadeTime; t += stage().frameTime()) {
        setAllAlpha(blend(from, to, t / fadeTime));
        co_await nextFrame();
    }
    setAllAlpha(to);
    // A board that has faded out is turned off, not left in the scene invisible.
    object()->setOn(to > 0);
}

void Mono2D_Home_Signage::setAllAlpha(float alpha) {
    alpha_ = alpha;
    // An alpha of 0.5 with a clear_ of 0.4 gives 0.2.
    for (auto& part : allBelow<Graphic>(object(), Among::All)) part->color = (*part->color).with(alpha * clear_);
}

void Mono2D_Home_Signage::KeepClear(std::span<const Box> bars) {
    auto middle = pixelOf(worldPosition(*spr_Main->object()));
    if (!middle || !object()->active()) return;

    float unit = unitOf(stage().input.screen);
    // Half of the board in pixels, to match the bars.
    Vec2 half = spr_Main->size * (pixelsPerUnit * unit / 2);
    // Starting from the full clearance, bars farther away have no effect, and without bars the
    // board is fully visible.
    float nearest = clearance;
    for (auto& bar : bars) {
        Vec2 apart = *middle - bar.center();
        float gapX = std::abs(apart.x) - half.x - bar.size.x / 2;
        float gapY = std::abs(apart.y) - half.y - bar.size.y / 2;
        // Two boxes are apart if a gap on either axis is positive, so the larger one counts. With
        // 2 pixels to a unit, gaps of 16 and -10 pixels give 8 units, and a clear_ of 8 / 20 =
        // 0.4.
        nearest = std::min(nearest, std::max(gapX, gapY) / unit);
    }

    // Overlapping gives a negative distance, which counts as 0 and hides the board completely.
    float clear = std::max(nearest, 0.0f) / clearance;
    // Recolours the parts only when the result has changed.
    if (clear == clear_) return;
    clear_ = clear;
    setAllAlpha(alpha_);
}

}  // namespace pelagor
