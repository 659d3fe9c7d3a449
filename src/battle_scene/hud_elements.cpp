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

// Words over a tower at the picture's edge, or behind the controls above, couldn't be read.
Vec3 intoSight(Vec3 position, float width) {
    constexpr float highest = 0.72f, beyond = 0.1f;  // of the picture: the height, and how far outside a tower may stand
    auto camera = currentCamera();
    if (!camera) return position;
    Vec3 at = camera->toScreen(position);
    Box picture = camera->pixels();
    float half = width / 2 * camera->view().zoom / at.z, left = picture.corner.x, right = left + picture.size.x;
    float reach = beyond * picture.size.x;
    if (at.z <= 0 || at.x < left - reach || at.x > right + reach || 2 * half > picture.size.x) return position;
    at.x = std::clamp(at.x, left + half, right - half);
    at.y = std::min(at.y, picture.corner.y + highest * picture.size.y);
    return camera->toWorld(at);
}

// In a thick crowd signs would lie on each other, and on the faces behind: one of them speaks for all within its width.
template <class Sign> void standAt(Sign& sign, Vec3 position) {
    auto& own = *sign.object();
    sign.Place = position;
    face(own, position);
    Quat intoPicture = worldRotation(own).inverse();
    float reach = own.rect.sizeDelta.x * own.scale.x * (sign.IsVisible ? 1 : 1.2f);  // or it would flicker at the edge
    bool isCovered = std::ranges::any_of(own.parent()->children(), [&](auto& child) {
        auto other = child->template get<Sign>();
        return other && other->IsVisible && sign.GivesWayTo(*other) && length((intoPicture * (other->Place - position)).xy()) < reach;
    });
    if (isCovered) sign.Hide();
    else sign.Show();
}

bool isBehindControls(Vec3 position) {
    constexpr float lowest = 0.8f;  // of the picture's height
    auto camera = currentCamera();
    return camera && camera->toScreen(position).y > camera->pixels().corner.y + lowest * camera->pixels().size.y;
}

}  // namespace

void UI_LifeBar_PoolElm::UpdateLifebar(Vec3 position, float value) {
    slider_->set(value);
    standAt(*this, position);
}

bool UI_LifeBar_PoolElm::GivesWayTo(const UI_LifeBar_PoolElm& other) const {
    if (other.object()->name() != object()->name()) return false;  // of the other side
    float life = slider_->value(), otherLife = other.slider_->value();
    return otherLife < life || (otherLife == life && &other < this);
}

void UI_LifeBar_PoolElm::ChangeScale(float magnification) { object()->scale = Vec3(pixelScale * magnification); }

void UI3D_DamageText_Fadeout_PoolElm::ShowWith(Object* parent, Vec3 position, const std::string& message, const Look& look) {
    object()->setParent(parent);
    float rate = look.Scale * pixelScale;
    usualScale_ = {rate, rate, 1};
    object()->scale = usualScale_;
    if (!message.empty()) text_->text = message;
    constexpr float drifts = 1;  // to the side, with room to spare
    face(*object(), intoSight(position + Vec3(1, 0, 0), text_->preferred(INFINITY).x * rate * peak + 2 * drifts));
    text_->color = look.Tint.a > 0 ? look.Tint : usualColor_;
    isName_ = look.IsName;
    makeRoom();
    shakes_ = look.Shakes ? stepsOfAShake : 0;
    nextShake_ = 0;
    driftsUntil_ = PGTime::CalcNextSystemTime(isName_ ? 0.8f : 0.5f);
    float lasts = look.IsQuick ? 0.5f : 0.8f;
    if (isName_) lasts = 1;
    endsAt_ = PGTime::CalcNextSystemTime(lasts);
}

Box UI3D_DamageText_Fadeout_PoolElm::covered() const {
    Vec2 size = text_->preferred(INFINITY) * (usualScale_.x * peak);
    return {(worldRotation(*object()).inverse() * worldPosition(*object())).xy() - size / 2, size};
}

// Older words move up, since they rise first. They go once they would get behind the controls above; but a number goes itself
// before it drives away a name.
void UI3D_DamageText_Fadeout_PoolElm::makeRoom() {
    struct Older { UI3D_DamageText_Fadeout_PoolElm* text; Box box; Vec3 place; };
    std::vector<Older> all, moved;
    for (auto& child : object()->parent()->children()) {
        auto text = child->get<UI3D_DamageText_Fadeout_PoolElm>();
        if (text && text.get() != this && text->IsVisible) all.push_back({text.get(), text->covered(), worldPosition(*child)});
    }
    std::ranges::sort(all, {}, [](auto& older) { return older.box.corner.y; });
    Box taken = covered();
    for (auto& [text, box, place] : all) {
        Vec2 end = taken.corner + taken.size, boxEnd = box.corner + box.size;
        bool isCovered = box.corner.x < end.x && box.corner.y < end.y && boxEnd.x > taken.corner.x && boxEnd.y > taken.corner.y;
        if (!isCovered) continue;
        moved.push_back({text, box, place + worldRotation(*object()) * Vec3(0, end.y - box.corner.y, 0)});
        taken.corner.x = std::min(taken.corner.x, box.corner.x);
        taken.size = Vec2{std::max(end.x, boxEnd.x), end.y + box.size.y} - taken.corner;
    }
    auto losesName = [](auto& older) { return older.text->isName_ && isBehindControls(older.place); };
    if (!isName_ && std::ranges::any_of(moved, losesName)) return Release();
    for (auto& [text, box, place] : moved) {
        setWorldPosition(*text->object(), place);
        if (isBehindControls(place)) text->Release();
    }
}

void UI3D_DamageText_Fadeout_PoolElm::update() {
    if (!IsVisible) return;
    float seconds = PGTime::SystemDeltaTime();
    if (shakes_ > 0) {
        shake();
    } else if (!PGTime::CheckOverTime(driftsUntil_)) {
        object()->scale = blend(object()->scale, usualScale_ * peak, seconds * 15);
        move(*object(), {seconds, 0, 0});
    } else {
        object()->scale = blend(object()->scale, usualScale_, seconds * 5);
        move(*object(), {0, 6 * seconds, 0});
    }
    if (!isName_) text_->color = text_->color->with(std::max(text_->color->a - 0.2f * seconds, 0.0f));
    if (PGTime::CheckOverTime(endsAt_)) Release();
}

void UI3D_DamageText_Fadeout_PoolElm::shake() {
    constexpr Vec3 steps[] = {{0.2f, 0, 0}, {-0.2f, -0.1f, 0}, {0.2f, 0, 0}, {-0.2f, 0.1f, 0}};
    if (!PGTime::CheckOverTime(nextShake_)) return;
    nextShake_ = PGTime::CalcNextSystemTime(0.03f);
    move(*object(), steps[(stepsOfAShake - shakes_--) % 4]);
}

void UI3D_Text_PoolElm::created() { object()->scale = Vec3(pixelScale); }

void UI3D_Text_PoolElm::UpdateText(Vec3 position, const std::string& text) {
    text_->text = text;
    constexpr float margins = 1;
    face(*object(), intoSight(position, text_->preferred(INFINITY).x * pixelScale + margins));
}

void MonoUI_SkillStatusEffectImage_PoolElm::ShowWith(Object* parent, const std::string& sprite, float scale) {
    object()->setParent(parent);
    object()->scale = Vec3(scale * 0.023f);
    if (!sprite.empty()) image_->sprite = sprite;
}

void MonoUI_SkillStatusEffectImage_PoolElm::UpdatePosition(Vec3 position) { standAt(*this, position); }

bool MonoUI_SkillStatusEffectImage_PoolElm::GivesWayTo(const MonoUI_SkillStatusEffectImage_PoolElm& other) const {
    return *other.image_->sprite == *image_->sprite && &other < this;
}

}  // namespace pelagor
