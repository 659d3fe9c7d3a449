#include "engine/motion/clip.h"

#include "base/text.h"
#include "engine/objects/space.h"
#include "engine/screens/controls.h"

#include <algorithm>

namespace pelagor {

const Fields TimedCall::fields{FIELDS(TimedCall, at, then)};
const Fields Clip::fields{FIELDS(Clip, name, length, wrap, count, moves, calls)};

bool Move::parse(Move& move, std::string_view text) {
    constexpr std::string_view kinds[] = {"place", "turn", "scale", "alpha"};
    move = {};
    move.text = text;
    std::vector<std::string> words;
    for (auto& word : split(text, " "))
        if (!word.empty()) words.push_back(word);
    auto kind = words.size() < 2 ? std::end(kinds) : std::ranges::find(kinds, words[1]);
    if (kind == std::end(kinds)) return false;
    move.part = words[0];
    move.what = What(kind - kinds);
    std::vector<float> values;
    auto finish = [&] {
        if (move.keys.empty()) return values.empty();
        if (values.size() == 1) values = {values[0], values[0], values[0]};
        if (values.size() != 3) return false;
        move.keys.back().value = {values[0], values[1], values[2]};
        values.clear();
        return true;
    };
    for (size_t i = 2; i < words.size(); ++i) {
        bool time = words[i].back() == ':';
        auto number = parseNumber<float>(std::string_view(words[i]).substr(0, words[i].size() - time));
        if (!number || (time && !finish())) return false;
        if (time) move.keys.push_back({*number, {}});
        else values.push_back(*number);
    }
    return !move.keys.empty() && finish();
}

float Clip::phase(float time, Wrap wrap) const {
    if (wrap != Wrap::Loop || length <= 0) return std::clamp(time, 0.0f, length);
    float phase = std::fmod(time, length);
    return phase < 0 ? phase + length : phase;
}

void Clip::call(float from, float to, Wrap wrap) const {
    if (calls.empty()) return;
    bool loops = wrap == Wrap::Loop && length > 0;
    float run = loops ? length : INFINITY;
    float start = loops ? std::floor(from / length) * length : 0;
    for (; start <= to; start += run)
        for (auto& timed : calls) {
            float at = start + timed.at;
            if (timed.at <= length && at > from && at <= to) timed.then();
        }
}

static Ref<Object> partOf(Object& top, const std::string& way) {
    Ref<Object> part = &top;
    if (way == ".") return part;
    for (auto& name : split(way, "/")) part = findChild(part, name, Among::All);
    return part;
}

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
        pose.sum += valueAt(move.keys, phase) * weight;
        pose.weight += weight;
    }
}

void Puppet::addPose(const Clip& clip, float phase) {
    for (auto& move : clip.moves) {
        Vec3 value = valueAt(move.keys, phase), &added = poseOf(move).added;
        added = multiplies(move.what) ? added * value : added + value;
    }
}

void Puppet::rest() {
    for (auto& part : parts_)
        for (auto what : {Move::Place, Move::Turn, Move::Scale}) part.poses[what] = Pose{{}, restOf(what)};
    show();
}

Puppet::Pose& Puppet::poseOf(const Move& move) {
    auto& pose = part(move.part).poses[move.what];
    if (!pose) pose = Pose{{}, restOf(move.what)};
    return *pose;
}

// Clips that only begin or end leave a part half at rest.
void Puppet::show() {
    for (auto& part : parts_) {
        Object* o = part.object;
        auto take = [&](Move::What what, const auto& use) {
            auto pose = std::exchange(part.poses[what], {});
            if (!o || !pose) return;
            Vec3 value = pose->weight >= 1 ? pose->sum / pose->weight : pose->sum + restOf(what) * (1 - pose->weight);
            use(multiplies(what) ? value * pose->added : value + pose->added);
        };
        take(Move::Place, [&](Vec3 v) {
            if (o->rect.placed) o->rect.position = (part.position + v).xy();
            else o->position = part.position + v;
        });
        take(Move::Turn, [&](Vec3 v) { o->rotation = part.rotation * Quat::euler(v); });
        take(Move::Scale, [&](Vec3 v) { o->scale = part.scale * v; });
        take(Move::Alpha, [&](Vec3 v) {
            if (auto group = o->get<CanvasGroup>()) group->alpha = v.x;
            else for (auto& graphic : allBelow<Graphic>(o)) graphic->color = graphic->color->with(v.x);
        });
    }
}

}  // namespace pelagor
