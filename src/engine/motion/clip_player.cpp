/*
 * Plays clips on an object, several at once if they fade into each other or lie on top. Each clip
 * has a ClipState with its time, weight and fade. play(), fadeTo() and playOnTop() set these up;
 * animate() then moves every playing state on, poses it on one shared Puppet and shows the sum
 * once at the end. When nothing plays any more, the next queued clip has its turn.
 */
#include "engine/motion/clip_player.h"

#include "base/log.h"
#include "engine/objects/stage.h"

#include <algorithm>

namespace pelagor {

const Fields ClipPlayer::fields{
    {"clips", &ClipPlayer::clips}, {"clip", &ClipPlayer::first}, {"playsAtStart", &ClipPlayer::playsAtStart},
    {"wrap", &ClipPlayer::wrap}, {"inPauses", &ClipPlayer::inPauses}};

// Ends and repeats go with the direction: a clip that runs backwards ends at 0.
void ClipState::advance(float dt) {
    if (since_ == stage().steps()) return;  // it shows its beginning first
    float before = time;
    time += dt * speed;
    clip.call(before, time, way());

    bool isOver = speed >= 0 ? time >= clip.length : time <= 0;
    // Only Once ends by itself. The others keep playing while their time runs on, and
    // Clip::phase() wraps or clamps it.
    if (!isOver || way() != Wrap::Once) return;
    time = speed >= 0 ? clip.length : 0;
    playing_ = false;
}

void ClipPlayer::created() {
    for (auto& clip : clips)
        if (!state(clip.name)) add(clip.name, clip);
    if (first.empty() && !clips.empty()) first = clips.front().name;
}

void ClipPlayer::started() { if (playsAtStart && !isPlaying()) play(); }

Ref<ClipState> ClipPlayer::state(std::string_view name) const {
    for (auto& state : states_)
        if (state->clip.name == name) return state.get();
    return {};
}

Ref<ClipState> ClipPlayer::add(const std::string& name, Clip clip) {
    auto old = std::ranges::find_if(states_, [&](auto& state) { return state->clip.name == name; });
    if (old != states_.end()) {
        (*old)->endLife();
        // Kept until the next animate(), as a call of this very clip may be what replaces it, and
        // advance() is then still at work in it.
        replaced_.push_back(std::move(*old));
        states_.erase(old);
    }

    clip.name = name;
    if (clip.wrap == Wrap::Default) clip.wrap = wrap;
    return states_.emplace_back(std::make_unique<ClipState>(std::move(clip))).get();
}

void ClipPlayer::begin(ClipState& state) {
    // A clip that already plays goes on where it is, and is not started again.
    if (state.playing_) return;
    bool runsBack = state.speed < 0;
    bool isOver = runsBack ? state.time <= 0 : state.time >= state.clip.length;
    // A clip that stands at its end starts from the other one: at speed -1, time 0 becomes the
    // full length.
    if (isOver) state.time = runsBack ? state.clip.length : 0;

    state.playing_ = true;
    state.since_ = stage().steps();
    // advance() leaves out the time it starts from, so calls at 0 have to be made here.
    if (state.time == 0) state.clip.callFirst();
}

bool ClipPlayer::play(std::string_view name) {
    auto chosen = state(name.empty() ? first : name);
    if (!chosen) return false;

    queued_.clear();
    for (auto& other : states_)
        if (other.get() != chosen && !other->isAdded_) stop(other->clip.name);

    chosen->weight_ = 1;
    chosen->fade_ = 0;
    begin(*chosen);
    // Shows the first pose at once, without waiting for animate().
    apply();
    return true;
}

void ClipPlayer::fadeTo(std::string_view name, float seconds) {
    auto chosen = state(name);
    if (!chosen) return;
    if (seconds <= 0 || !isPlaying()) {
        play(name);
        return;
    }

    queued_.clear();
    // Over 0.5 seconds the weights change by 2 a second, so a frame of 0.1 moves them by 0.2. The
    // chosen clip gets its own fade below, which replaces the one set here.
    for (auto& other : states_) other->fade_ = other->isAdded_ ? 0 : -1 / seconds;
    // One that still plays, perhaps fading out, keeps its weight and rises from there, so nothing
    // jumps.
    if (!chosen->playing_) chosen->weight_ = 0;
    chosen->fade_ = 1 / seconds;
    begin(*chosen);
}

void ClipPlayer::playOnTop(std::string_view name) {
    auto chosen = state(name);
    if (!chosen) return;

    chosen->isAdded_ = true;
    chosen->weight_ = 1;
    chosen->fade_ = 0;  // the clip may already play in the usual way, and fade
    chosen->time = 0;
    begin(*chosen);
}

void ClipPlayer::stop(std::string_view name) {
    for (auto& state : states_)
        if (name.empty() ? !state->isAdded_ : state->clip.name == name) end(*state);
    if (name.empty()) queued_.clear();
}

void ClipPlayer::end(ClipState& state) {
    state.playing_ = false;
    // The parts stay as last shown; only rest() puts them back.
    state.time = 0;
}

bool ClipPlayer::isPlaying(std::string_view name) const {
    return std::ranges::any_of(states_, [&](auto& state) {
        bool isMeant = name.empty() || state->clip.name == name;
        return isMeant && state->playing_;
    });
}

void ClipPlayer::setSpeed(float speed) {
    for (auto& state : states_) state->speed = speed;
}

void ClipPlayer::rest() {
    for (auto& state : states_) end(*state);
    queued_.clear();
    if (puppet_) puppet_->rest();
}

void ClipPlayer::pose(const ClipState& state) {
    if (!puppet_) puppet_ = std::make_unique<Puppet>(*object());
    float phase = state.clip.phase(state.time, state.way());
    if (state.isAdded_) puppet_->addPose(state.clip, phase);
    else puppet_->pose(state.clip, phase, state.weight_);
}

void ClipPlayer::apply() {
    for (auto& state : states_)
        if (state->playing_) pose(*state);
    if (puppet_) puppet_->show();
}

bool ClipPlayer::playQueued() {
    if (queued_.empty()) return false;
    // play() clears the queue, so it is taken out first and what remains is put back afterwards.
    // This also keeps the name alive while play() reads it.
    auto queued = std::exchange(queued_, {});
    play(queued.front());
    queued_.assign(queued.begin() + 1, queued.end());
    return true;
}

void ClipPlayer::animate() {
    replaced_.clear();
    if (!isPlaying() && !playQueued()) return;

    float dt = inPauses ? stage().unscaledFrameTime() : stage().frameTime();
    for (size_t i = 0; i < states_.size(); ++i) {  // a call may add further ones
        Ref<ClipState> state = states_[i].get();
        if (!state->playing_) continue;
        state->advance(dt);
        // Empty if a call of the clip has replaced its state.
        if (!state) continue;

        state->weight_ = std::clamp(state->weight_ + state->fade_ * dt, 0.0f, 1.0f);
        // Also posed when advance() has just ended it, so that the last pose is seen.
        pose(*state);
        if (state->weight_ <= 0) stop(state->clip.name);
    }

    if (puppet_) puppet_->show();  // none: no clip has been shown yet, as when only an unknown one was queued
}

const Clip* clipNamed(std::string_view name) {
    auto asset = stage().assets.load<Object>(name);
    auto player = asset ? asset->get<ClipPlayer>() : nullptr;
    if (player && !player->clips.empty()) return &player->clips.front();
    logError("no clip is called \"" + std::string(name) + '"');
    return nullptr;
}

void playClip(Object& body, std::string_view name, float from) {
    auto* clip = clipNamed(name);
    if (!clip) return;
    auto player = body.getOrAdd<ClipPlayer>();
    // add() copies the clip, so the asset stays as it is. The time must be set before play(): with
    // a length of 1.2, 0.4 begins there and skips the calls at 0, while 2 lies past the end and
    // begins at 0.
    player->add(std::string(name), *clip)->time = from;
    player->play(name);
}

}  // namespace pelagor
