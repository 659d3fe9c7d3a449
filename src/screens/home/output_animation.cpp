/*
 * Runs one flight of pictures from the gains to the message about them. Play cuts the gains into
 * picture codes, place makes a hidden picture for each code with its grid place as the origin of
 * its motion, and fly moves them by jump and then by leave. Whichever way a flight ends, endFlight
 * removes the pictures, shows the gains and raises OnEnd. The pictures are for show: what is
 * reported comes from gains_, not from them.
 */
#include "screens/home/output_animation.h"

#include "base/numbers.h"
#include "base/random.h"
#include "core/audio_manager.h"
#include "core/code_text.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "engine/motion/armature.h"
#include "engine/motion/easing.h"
#include "engine/objects/stage.h"
#include "ui/items/goods_amount.h"
#include "ui/items/rewards.h"
#include "ui/rectangles.h"

namespace pelagor {

using Animation = MonoUI_Home_OutputAnimation;
const Fields Animation::fields{FIELDS(Animation, StartPos, Space, RowColumn)};

constexpr float pause = 0.05f;     // from one picture to the next; in seconds, as all times here
constexpr float jumpTime = 0.45f, jumpHeight = 240;
constexpr float rest = 0.4f;       // with all pictures together, before they leave
constexpr float flightTime = 0.5f;

std::vector<int> PicturesOf(const GainedThings& gains, int total) {
    // In 64 bits, as several large amounts together may not fit an int.
    std::int64_t sum = 0;
    for (auto& gain : gains) sum += std::max(gain.Qty, 0);

    std::vector<int> codes;
    for (auto& gain : gains) {
        if (gain.Qty <= 0) continue;
        // Shares are rounded down but never below 1, so their sum can miss the total: amounts of
        // 1, 1 and 98 with a total of 10 give 1, 1 and 9 pictures, 11 in all. The sum cannot be
        // zero here, as this gain is part of it.
        auto share = std::max<std::int64_t>(total * std::int64_t(gain.Qty) / sum, 1);
        codes.insert(codes.end(), std::size_t(share), CodeDataToInt(gain.Code));
    }

    chance().Shuffle(codes);
    return codes;
}

void Animation::Play(GainedThings gains, int total, const std::vector<Vec3>& from, Ref<Armature> maker) {
    // This comes before gains_ is overwritten, so the gains of a flight still under way are shown
    // and its OnEnd is raised.
    endFlight();
    stopRoutines();  // an earlier flight would land this one, too

    playing_ = true;
    gains_ = std::move(gains);
    // A grid of 4 by 3 caps the total at 12.
    int most = int(RowColumn.x * RowColumn.y);
    // The index counts the pictures placed so far, so a code that gets no picture does not use up
    // a turn. `from` must not be empty when there are pictures, as its size is the divisor.
    for (int code : PicturesOf(gains_, std::min(total, most))) place(code, from[outputs_.size() % from.size()]);
    // With nothing to fly, or if the routine does not start, the flight ends here, so the gains
    // are told of all the same.
    if (outputs_.empty() || !start(fly(maker))) endFlight();
}

void Animation::place(int code, Vec3 from) {
    auto item = DataUI_GoodsItemAmount_Generater::BuildItem({.Code = code});
    auto destination = GetDestination(code);
    // Such a code gets no picture, but its gain stays in gains_ and is still reported.
    if (!item || !destination) return;

    // With 4 columns, slot 5 is in column 1 of row 1, one Space from StartPos in both directions.
    int slot = int(outputs_.size()), columns = int(RowColumn.x);
    Vec2 place = StartPos + Space * Vec2(float(slot % columns), float(slot / columns));
    auto picture = stage().instantiate(img_Output, object());
    picture->get<Image>()->sprite = item->MainIcon;
    picture->rect.position = place;
    // It stays hidden until jump finds that its turn has come.
    picture->setOn(false);

    auto armature = picture->get<Armature>();
    // Takes over when the _0 animation that jump starts is complete.
    auto wait = [armature, code] { armature->play(numberText(code) + "_1"); };
    armature->OnComplete = bind(&*armature, wait);

    Vec2 origin = WorldToCanvasPosition(*object(), from);
    Vec2 goal = GetLocalRelativePosition(*destination, *object());
    // Both ends are stored relative to the grid place, so a shift of zero means that the picture
    // is in its place.
    outputs_.push_back({picture, code, origin - place, goal - place});
}

Routine Animation::fly(Ref<Armature> maker) {
    while (maker && maker->isPlaying()) co_await nextFrame();

    // Lasts until the last picture has landed and rested: 12 pictures take 0.05 * 11 + 0.45 + 0.4
    // = 1.4 seconds.
    float gathered = pause * float(outputs_.size() - 1) + jumpTime + rest;
    for (float time = 0; time < gathered; time += stage().frameTime()) {
        for (std::size_t i = 0; i < outputs_.size(); ++i) {
            // Picture 3 starts 0.15 seconds late, so at 0.375 seconds it is halfway through its
            // jump. The part is negative before its turn and above 1 after landing.
            float since = time - pause * float(i);
            jump(outputs_[i], since / jumpTime);
        }
        co_await nextFrame();
    }

    AudioManager::Instance()->PlayOneShot(PGGameMessage::GetMessage(Message::FlyHomeSound));
    for (float time = 0; time < flightTime; time += stage().frameTime()) {
        for (auto& output : outputs_) leave(output, time / flightTime);
        co_await nextFrame();
    }

    endFlight();
}

// Moves a picture in an arc from where it was made to its place in the grid.
void Animation::jump(const Output& output, float part) {
    auto& [picture, code, from, to] = output;
    // Jump runs in every frame, and this lets the picture appear and its _0 animation start just
    // once.
    bool isNew = part > 0 && !picture->isOn();
    if (isNew) {
        picture->setOn(true);
        picture->get<Armature>()->play(numberText(code) + "_0", 1);
    }

    Vec2 way = ease(Easing::Linear, from, Vec2(), part);
    float height = easeBack(Easing::QuadOut, 0.0f, jumpHeight, part);
    picture->rect.shift = way + Vec2(0, height);
    picture->rect.swell = ease(Easing::BackOut, 0.3f, 1.0f, part);
}

void Animation::leave(const Output& output, float part) {
    output.picture->rect.shift = ease(Easing::QuadIn, Vec2(), output.to, part);
    output.picture->rect.swell = ease(Easing::QuadIn, 1.0f, 0.5f, part);
}

void Animation::endFlight() {
    // The routine, disabled and Play all call this. The flag lets the first call through, so OnEnd
    // comes once for a flight.
    if (!playing_) return;
    playing_ = false;

    for (auto& output : outputs_) stage().destroy(output.picture);
    outputs_.clear();
    // The flag, the pictures and gains_ are cleared before OnEnd is raised, so a listener finds no
    // flight playing.
    UIWin_ReceiveReward::Instance()->ShowReceiveReward(std::exchange(gains_, {}));
    OnEnd();
}

}  // namespace pelagor
