// A motion that is written down: how the parts of an object move in a certain time.
//
//   { "name": "wave", "length": 1.2, "wrap": "loop", "moves": ["Arm turn 0: 0 0 0  0.6: 0 0 60  1.2: 0 0 0"],
//     "calls": [{ "at": 0.6, "then": [{ "target": "Hero", "call": "Greet" }] }] }
//
// A move names a part, "." being the object itself and "Tom/ArmR" an arm of Tom's, and what changes: "place", "turn"
// and "scale" by X Y Z, from how the part stood at first, and "alpha". Each value stands behind its time; in between it
// runs smoothly.
#pragma once
#include "engine/motion/easing.h"
#include "engine/objects/operations.h"

#include <optional>
#include <vector>

namespace pelagor {

struct Move {
    enum What { Place, Turn, Scale, Alpha } what = Place;
    std::string part, text;
    std::vector<Key<Vec3>> keys;
    static bool parse(Move& move, std::string_view text);
};
template <> inline constexpr Type typeOf<Move>{
    .kind = Kind::Written, .size = sizeof(Move), .assign = assignAs<Move>,
    .parse = [](void* move, std::string_view text) { return Move::parse(*static_cast<Move*>(move), text); },
    .print = [](const void* move) { return static_cast<const Move*>(move)->text; }};

enum class Wrap { Default, Once, Loop, Hold = 8 };  // Default is what the clip says, and Once if it says nothing
inline constexpr std::string_view wrapNames[] = {"", "once", "loop", "", "", "", "", "", "hold"};
template <> inline constexpr std::span<const std::string_view> enumValues<Wrap> = wrapNames;

struct TimedCall {
    float at = 0;
    StoredEvent<> then;
    static const Fields fields;
};

struct Clip {
    std::string name;
    float length = 1;
    Wrap wrap = Wrap::Default;
    int count = 0;  // how often an Armature runs it unless told otherwise; 0 for without end
    std::vector<Move> moves;
    std::vector<TimedCall> calls;
    static const Fields fields;

    float phase(float time, Wrap wrap) const;            // where in the clip it is after so long
    void call(float from, float to, Wrap wrap) const;    // what is due after the first time, up to the second
    void callFirst() const { call(-1, 0, Wrap::Once); }  // what is due at the very beginning
};

// An object whose parts are moved by clips, maybe by several at once.
class Puppet {
public:
    explicit Puppet(Object& top) : top_(top) {}
    void pose(const Clip& clip, float phase, float weight = 1);
    void addPose(const Clip& clip, float phase);  // on top of what other clips do with the same parts
    void show();
    void rest();                                  // everything as it stood at first

private:
    struct Pose {
        Vec3 sum, added;               // of clips by their weights, and of those on top
        float weight = 0;
        Vec3 value(Move::What what) const;
    };
    struct Part {
        std::string name;
        Ref<Object> object;
        Vec3 position, scale;          // as it stood at first
        Quat rotation;
        std::optional<Pose> poses[4];  // in this frame, by Move::What
        void show(Object& object) const;
    };
    Part& part(const std::string& name);
    Pose& poseOf(const Move& move);

    Object& top_;
    std::vector<Part> parts_;
};

}  // namespace pelagor
