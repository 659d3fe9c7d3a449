// Plays clips on its object: one, several fading into each other, or one after the other.
//
//     auto clips = hero->get<ClipPlayer>();
//     clips->fadeTo("attack");
//     clips->queue("idle");          // once nothing else plays
#pragma once
#include "engine/motion/clip.h"

#include <memory>
#include <vector>

namespace pelagor {

class ClipState : public Living {
public:
    using BlankWhenNone = void;
    explicit ClipState(Clip clip = {}) : clip(std::move(clip)) {}

    const Clip clip;
    float speed = 1;  // below 0 it runs backwards
    float time = 0;   // goes on growing when the clip repeats or holds its end
    Wrap wrap = Wrap::Default;
    bool playing() const { return playing_; }
    float length() const { return clip.length; }
    float normalizedTime() const { return clip.length > 0 ? time / clip.length : 0; }

private:
    friend class ClipPlayer;
    Wrap way() const {
        if (wrap != Wrap::Default) return wrap;
        return clip.wrap != Wrap::Default ? clip.wrap : Wrap::Once;
    }
    void advance(float dt);

    bool playing_ = false, isAdded_ = false;
    long since_ = 0;                      // the step in which it began
    float weight_ = 1;
    float fade_ = 0;                      // how much weight it gains in a second; below 0 it loses some
};

class ClipPlayer : public Component {
public:
    std::vector<Clip> clips;              // from the asset; others are added by code
    std::string first;                    // the clip that plays when none is named
    bool playsAtStart = true;
    Wrap wrap = Wrap::Default;            // of all clips that say nothing themselves
    bool inPauses = false;                // goes on while the game stands still
    static const Fields fields;

    Ref<ClipState> add(const std::string& name, Clip clip);  // instead of another one of that name
    Ref<ClipState> state(std::string_view name) const;       // none for a clip that was never added
    const std::vector<std::unique_ptr<ClipState>>& states() const { return states_; }

    bool play(std::string_view name = {});                   // in place of all others; false without such a clip
    void fadeTo(std::string_view name, float seconds = 0.3f);
    void playOnTop(std::string_view name);                   // from its start; the others go on below it
    void queue(std::string_view name) { queued_.emplace_back(name); }
    void stop(std::string_view name = {});                   // all, or one; it begins anew the next time
    bool isPlaying(std::string_view name = {}) const;        // any, or one
    void rest();                                             // stops, and everything is as it was at first
    void setSpeed(float speed);                              // of all
    void apply();                                            // poses the parts at once, not only in the next frame

    void created() override;
    void started() override;
    void animate() override;

private:
    void begin(ClipState& state);
    static void end(ClipState& state);
    void pose(const ClipState& state);
    bool playQueued();  // false when none waits

    std::vector<std::unique_ptr<ClipState>> states_;
    std::vector<std::unique_ptr<ClipState>> replaced_;  // until the next frame: a clip's own call may replace it
    std::vector<std::string> queued_;
    std::unique_ptr<Puppet> puppet_;
};

const Clip* clipNamed(std::string_view name);  // from content/models; none, with a line in the log, if it isn't there
void playClip(Object& body, std::string_view name, float from = 0);  // that one, from this second on

}  // namespace pelagor
