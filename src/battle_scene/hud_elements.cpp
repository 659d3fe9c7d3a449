/*
 * Places life bars, damage words, texts and status signs in the world, turned like the camera.
 * Bars and signs go through standAt at each position update, where GivesWayTo decides whether one
 * hides for a close neighbour. Damage words instead push older words upwards once, in ShowWith,
 * and then move by themselves in update until their time is over. Both ways look for neighbours
 * among the children of one parent, so elements under different parents don't make room for each
 * other.
 */
#include "battle_scene/hud_elements.h"

#include "engine/objects/space.h"
#include "engine/pictures/camera.h"

#include <algorithm>

namespace pelagor {

namespace {

constexpr float pixelScale = 0.03f;  // how large pixels are in the world
constexpr float peak = 1.5f;
constexpr int stepsOfAShake = 12;

void face(Object& object, Vec3 position) {
    setWorldPosition(object, position);
    if (auto camera = currentCamera()) setWorldRotation(object, worldRotation(*camera->object()));
}

// Moves words into the picture: over a tower at its edge, or behind the controls above, they couldn't be read.
Vec3 intoSight(Vec3 position, float width) {
    constexpr float highest = 0.72f;  // of the picture's height
    constexpr float beyond = 0.1f;    // of its width: so far outside a tower may stand
    auto camera = currentCamera();
    if (!camera) return position;

    Vec3 at = camera->toScreen(position);
    bool isBehindCamera = at.z <= 0;
    // Depth must be positive from here on, since it divides below.
    if (isBehindCamera) return position;

    Box picture = camera->pixels();
    float left = picture.corner.x, right = left + picture.size.x;
    float reach = beyond * picture.size.x;
    bool isFarOutside = at.x < left - reach || at.x > right + reach;
    // Half the width in pixels: 4 units at depth 40 with a zoom of 1000 give 50.
    float half = width / 2 * camera->view().zoom / at.z;
    bool isTooWide = 2 * half > picture.size.x;
    // Words wider than the picture must not go on, because std::clamp needs a lower bound that
    // isn't above the upper one.
    if (isFarOutside || isTooWide) return position;

    at.x = std::clamp(at.x, left + half, right - half);
    at.y = std::min(at.y, picture.corner.y + highest * picture.size.y);
    return camera->toWorld(at);
}

// In a thick crowd signs would lie on each other, and on the faces behind: one of them speaks for all within its width.
template <class Sign> void standAt(Sign& sign, Vec3 position) {
    auto& own = *sign.object();
    sign.Place = position;
    face(own, position);

    // Turns distances into the camera's axes, so that only what is seen in the picture counts and
    // not the depth.
    Quat intoPicture = worldRotation(own).inverse();
    // With a width of 100 and a scale of 0.03 a visible sign needs 3 units of room, a hidden one
    // 3.6 before it returns.
    float reach = own.rect.sizeDelta.x * own.scale.x * (sign.IsVisible ? 1 : 1.2f);  // or it would flicker at the edge
    auto speaksForIt = [&](auto& child) {
        auto other = child->template get<Sign>();
        if (!other || !other->IsVisible || !sign.GivesWayTo(*other)) return false;

        Vec3 apart = intoPicture * (other->Place - position);
        return length(apart.xy()) < reach;
    };

    if (std::ranges::any_of(own.parent()->children(), speaksForIt)) sign.Hide();
    else sign.Show();
}

bool isBehindControls(Vec3 position) {
    constexpr float lowest = 0.8f;  // of the picture's height
    auto camera = currentCamera();
    if (!camera) return false;

    Box picture = camera->pixels();
    return camera->toScreen(position).y > picture.corner.y + lowest * picture.size.y;
}

}  // namespace

void UI_LifeBar_PoolElm::UpdateLifebar(Vec3 position, float value) {
    // The value is set first, because GivesWayTo compares it.
    slider_->set(value);
    standAt(*this, position);
}

// Of two bars with the same name exactly one gives way: at 0.3 and 0.7 the fuller one, and equal
// ones are settled by address. A bar never gives way to itself, which matters because standAt
// meets it among the children too.
bool UI_LifeBar_PoolElm::GivesWayTo(const UI_LifeBar_PoolElm& other) const {
    if (other.object()->name() != object()->name()) return false;  // of the other side
    float life = slider_->value(), otherLife = other.slider_->value();
    return otherLife < life || (otherLife == life && &other < this);
}

void UI_LifeBar_PoolElm::ChangeScale(float magnification) { object()->scale = Vec3(pixelScale * magnification); }

// Elements are reused from a pool, so whatever the last showing changed is set anew. Only an empty
// message keeps the text that is there.
void UI3D_DamageText_Fadeout_PoolElm::ShowWith(Object* parent, Vec3 position, const std::string& message,
                                               const Look& look) {
    float rate = look.Scale * pixelScale;
    usualScale_ = {rate, rate, 1};
    isName_ = look.IsName;
    object()->setParent(parent);
    object()->scale = usualScale_;
    text_->color = look.Tint.a > 0 ? look.Tint : usualColor_;
    if (!message.empty()) text_->text = message;

    constexpr float drifts = 1;  // to the side, with room to spare
    // A preferred width of 200 at scale 1 takes 200 * 0.03 * 1.5 + 2 = 11 units.
    float width = text_->preferred(INFINITY).x * rate * peak + 2 * drifts;
    face(*object(), intoSight(position + Vec3(drifts, 0, 0), width));
    makeRoom();

    shakes_ = look.Shakes ? stepsOfAShake : 0;
    nextShake_ = 0;
    driftsUntil_ = PGTime::CalcNextSystemTime(isName_ ? 0.8f : 0.5f);
    float lasts = look.IsQuick ? 0.5f : 0.8f;
    if (isName_) lasts = 1;
    endsAt_ = PGTime::CalcNextSystemTime(lasts);
}

// Measured at the peak size, so that the room still suffices once the word has swollen.
Box UI3D_DamageText_Fadeout_PoolElm::covered() const {
    Vec2 size = text_->preferred(INFINITY) * (usualScale_.x * peak);
    Vec3 middle = worldRotation(*object()).inverse() * worldPosition(*object());
    return {middle.xy() - size / 2, size};
}

auto UI3D_DamageText_Fadeout_PoolElm::findOlder() const -> std::vector<Older> {
    std::vector<Older> all;
    for (auto& child : object()->parent()->children()) {
        auto word = child->get<UI3D_DamageText_Fadeout_PoolElm>();
        bool isOther = word && word.get() != this;
        if (isOther && word->IsVisible) all.push_back({word.get(), word->covered(), worldPosition(*child)});
    }

    // planMoves needs this order: it pushes upwards only, so each word has to be settled before
    // those above it are tested.
    std::ranges::sort(all, {}, [](auto& word) { return word.Covered.corner.y; });
    return all;
}

auto UI3D_DamageText_Fadeout_PoolElm::planMoves() const -> std::vector<Older> {
    std::vector<Older> moved;
    Box taken = covered();
    for (auto& [word, box, place] : findOlder()) {
        if (!box.overlaps(taken)) continue;

        // The word moves on top of the room that is taken, and then takes room itself.
        Vec2 end = taken.corner + taken.size;
        // If 0 to 2 is taken, a word from 1 to 3 moves up by 1. Then 0 to 4 is taken, and one that
        // starts at 3.5 moves up by 0.5.
        Vec3 up(0, end.y - box.corner.y, 0);
        moved.push_back({word, box, place + worldRotation(*object()) * up});

        float right = std::max(end.x, box.corner.x + box.size.x);
        taken.corner.x = std::min(taken.corner.x, box.corner.x);
        // The corner is widened first, since the size is counted from it.
        taken.size = Vec2{right, end.y + box.size.y} - taken.corner;
    }
    return moved;
}

// Older words move up, since they rise first. They go once they would get behind the controls above;
// but a number goes itself before it drives away a name.
void UI3D_DamageText_Fadeout_PoolElm::makeRoom() {
    // Planned before anything moves, so a number that releases itself leaves the others where they
    // were.
    auto moved = planMoves();
    auto losesName = [](auto& word) { return word.Text->isName_ && isBehindControls(word.Place); };
    if (!isName_ && std::ranges::any_of(moved, losesName)) return Release();

    for (auto& [word, box, place] : moved) {
        setWorldPosition(*word->object(), place);
        if (isBehindControls(place)) word->Release();
    }
}

void UI3D_DamageText_Fadeout_PoolElm::update() {
    if (!IsVisible) return;

    float seconds = PGTime::SystemDeltaTime();
    if (shakes_ > 0) {
        shake();
    } else if (!PGTime::CheckOverTime(driftsUntil_)) {
        // At 60 frames a second each frame closes a quarter of the gap to the peak.
        object()->scale = blend(object()->scale, usualScale_ * peak, seconds * 15);
        move(*object(), {seconds, 0, 0});
    } else {
        object()->scale = blend(object()->scale, usualScale_, seconds * 5);
        move(*object(), {0, 6 * seconds, 0});
    }

    float paler = std::max(text_->color->a - 0.2f * seconds, 0.0f);
    if (!isName_) text_->color = text_->color->with(paler);
    if (PGTime::CheckOverTime(endsAt_)) Release();
}

void UI3D_DamageText_Fadeout_PoolElm::shake() {
    // The four steps add up to zero, so all twelve end where the shaking began.
    constexpr Vec3 steps[] = {{0.2f, 0, 0}, {-0.2f, -0.1f, 0}, {0.2f, 0, 0}, {-0.2f, 0.1f, 0}};
    if (!PGTime::CheckOverTime(nextShake_)) return;

    int step = stepsOfAShake - shakes_;
    move(*object(), steps[step % 4]);
    --shakes_;
    nextShake_ = PGTime::CalcNextSystemTime(0.03f);
}

void UI3D_Text_PoolElm::created() { object()->scale = Vec3(pixelScale); }

void UI3D_Text_PoolElm::UpdateText(Vec3 position, const std::string& text) {
    constexpr float margins = 1;
    text_->text = text;
    float width = text_->preferred(INFINITY).x * pixelScale + margins;
    face(*object(), intoSight(position, width));
}

void MonoUI_SkillStatusEffectImage_PoolElm::ShowWith(Object* parent, const std::string& sprite, float scale) {
    object()->setParent(parent);
    object()->scale = Vec3(scale * 0.023f);
    if (!sprite.empty()) image_->sprite = sprite;
}

void MonoUI_SkillStatusEffectImage_PoolElm::UpdatePosition(Vec3 position) { standAt(*this, position); }

// Signs with different sprites may overlap; of two alike the address picks the one that stays.
bool MonoUI_SkillStatusEffectImage_PoolElm::GivesWayTo(const MonoUI_SkillStatusEffectImage_PoolElm& other) const {
    return *other.image_->sprite == *image_->sprite && &other < this;
}

}  // namespace pelagor
