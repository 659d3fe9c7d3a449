/*
 * Reads moves from their written form, finds where a clip is at a given time, makes its timed
 * calls and moves the parts of an object. In a frame, pose() and addPose() only gather values,
 * from as many clips as there are; show() then writes the result to the objects and forgets it.
 * Values are relative to how a part stood when a clip first named it.
 */
#include "engine/motion/clip.h"

#include "base/text.h"
#include "engine/objects/space.h"
#include "engine/screens/controls.h"

#include <algorithm>

namespace pelagor {

const Fields TimedCall::fields{FIELDS(TimedCall, at, then)};
const Fields Clip::fields{FIELDS(Clip, name, length, wrap, count, moves, calls)};

static bool isTime(std::string_view word) { return word.ends_with(':'); }

// Takes "0.6: 0 0 60" off the front. A single value counts for x, y and z.
static bool takeKey(std::span<const std::string>& words, std::vector<Key<Vec3>>& keys) {
    // The words are taken off the caller's span, so that it stands at the next time afterwards.
    // "0.6: 2" gives (2, 2, 2) at 0.6; no values, two, or more than three make the whole move
    // fail.
    std::string_view first = words.front();
    if (!isTime(first)) return false;
    auto time = parseNumber<float>(first.substr(0, first.size() - 1));
    if (!time) return false;
    auto& key = keys.emplace_back(Key<Vec3>{*time, {}});

    std::vector<float> values;
    for (words = words.subspan(1); !words.empty() && !isTime(words.front()); words = words.subspan(1)) {
        auto value = parseNumber<float>(words.front());
        if (!value) return false;
        values.push_back(*value);
    }

    if (values.size() == 1) key.value = Vec3(values[0]);
    if (values.size() == 3) key.value = {values[0], values[1], values[2]};
    return values.size() == 1 || values.size() == 3;
}

bool Move::parse(Move& move, std::string_view text) {
    constexpr std::string_view kinds[] = {"place", "turn", "scale", "alpha"};
    move = {};
    move.text = text;
    std::vector<std::string> words;
    for (auto& word : split(text, " "))
        if (!word.empty()) words.push_back(word);

    // Too few words count as an unknown kind, which also keeps words[1] from being read where
    // there is none.
    auto kind = words.size() < 2 ? std::end(kinds) : std::ranges::find(kinds, words[1]);
    if (kind == std::end(kinds)) return false;
    move.part = words[0];
    // The order of kinds must match that of the enum What, as the index becomes the value.
    move.what = What(kind - kinds);

    std::span<const std::string> rest(words.begin() + 2, words.end());
    while (!rest.empty())
        if (!takeKey(rest, move.keys)) return false;
    return !move.keys.empty();
}

float Clip::phase(float time, Wrap wrap) const {
    if (wrap != Wrap::Loop || length <= 0) return std::clamp(time, 0.0f, length);
    float phase = std::fmod(time, length);
    // fmod keeps the sign, so time that runs backwards needs the length added: -0.3 in a clip of
    // 1.2 is 0.9.
    return phase < 0 ? phase + length : phase;
}

void Clip::call(float from, float to, Wrap wrap) const {
    if (calls.empty()) return;

    bool loops = wrap == Wrap::Loop && length > 0;
    float run = loops ? length : INFINITY;
    // Begins with the run that contains `from`, as a frame may reach into the next one. With
    // length 1.2 and a call at 0.6, going from 1.1 to 1.9 tries 0.6, which is past, and then 1.8,
    // which is due.
    float first = loops ? std::floor(from / length) * length : 0;
    // Without a loop the step is infinite, so there is one run.
    for (float start = first; start <= to; start += run)
        for (auto& timed : calls) {
            float at = start + timed.at;
            // `from` is left out and `to` counts, so that a call on the border of two frames is
            // made once.
            if (timed.at <= length && at > from && at <= to) timed.then();
        }
}

static Ref<Object> partOf(Object& top, const std::string& way) {
    Ref<Object> part = &top;
    if (way == ".") return part;
    for (auto& name : split(way, "/")) part = findChild(part, name, Among::All);
    return part;
}

// The reference points into parts_, and asking for a further part may move them all, so don't keep
// it across another call. A name that finds no object is remembered as well, and show() passes
// over it.
Puppet::Part& Puppet::part(const std::string& name) {
    auto known = std::ranges::find(parts_, name, &Part::name);
    if (known != parts_.end()) return *known;

    Part part{.name = name, .object = partOf(top_, name)};
    if (Object* o = part.object) {
        part.position = o->rect.placed ? Vec3(o->rect.position) : o->position;
        part.rotation = o->rotation;
        part.scale = o->scale;
    }
    return parts_.emplace_back(std::move(part));
}

// Places and turns add up, sizes multiply.
static bool multiplies(Move::What what) { return what == Move::Scale || what == Move::Alpha; }
static Vec3 restOf(Move::What what) { return multiplies(what) ? Vec3(1, 1, 1) : Vec3(); }

void Puppet::pose(const Clip& clip, float phase, float weight) {
    for (auto& move : clip.moves) {
        auto& pose = poseOf(move);
        // Weighted values add up even for scale and alpha; the mean is taken in Pose::value().
        pose.sum += valueAt(move.keys, phase) * weight;
        pose.weight += weight;
    }
}

void Puppet::addPose(const Clip& clip, float phase) {
    for (auto& move : clip.moves) {
        Vec3 value = valueAt(move.keys, phase);
        Vec3& added = poseOf(move).added;
        added = multiplies(move.what) ? added * value : added + value;
    }
}

void Puppet::rest() {
    // Poses without weight come out as the resting value, so show() writes back the recorded
    // place, turn and scale.
    for (auto& part : parts_)
        for (auto what : {Move::Place, Move::Turn, Move::Scale}) part.poses[what] = Pose{{}, restOf(what)};
    show();
}

Puppet::Pose& Puppet::poseOf(const Move& move) {
    auto& pose = part(move.part).poses[move.what];
    if (!pose) pose = Pose{{}, restOf(move.what)};
    return *pose;
}

// A scale of 2 at weight 0.25 gives 0.5 + 0.75 = 1.25. Weights above 1 are divided out, and with
// no weight at all, as when clips only play on top, `added` works on the resting value.
Vec3 Puppet::Pose::value(Move::What what) const {
    // While clips fade, their weights may add up to less than 1. How the part stood at first makes up the difference.
    Vec3 mean = weight >= 1 ? sum / weight : sum + restOf(what) * (1 - weight);
    return multiplies(what) ? mean * added : mean + added;
}

static void fade(Object& top, float alpha) {
    if (auto group = top.get<CanvasGroup>()) {
        group->alpha = alpha;
        return;
    }
    for (auto& graphic : allBelow<Graphic>(&top)) graphic->color = graphic->color->with(alpha);
}

void Puppet::Part::show(Object& o) const {
    // A pose that no clip has set in this frame leaves its property alone, so other code may move
    // it.
    if (auto& pose = poses[Move::Place]) {
        Vec3 place = position + pose->value(Move::Place);
        if (o.rect.placed) o.rect.position = place.xy();
        else o.position = place;
    }
    if (auto& pose = poses[Move::Turn]) o.rotation = rotation * Quat::euler(pose->value(Move::Turn));
    if (auto& pose = poses[Move::Scale]) o.scale = scale * pose->value(Move::Scale);
    if (auto& pose = poses[Move::Alpha]) fade(o, pose->value(Move::Alpha).x);
}

void Puppet::show() {
    for (auto& part : parts_) {
        if (Object* object = part.object) part.show(*object);
        // Otherwise the next frame would add its values to these.
        for (auto& pose : part.poses) pose.reset();
    }
}

}  // namespace pelagor
