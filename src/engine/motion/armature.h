// Plays drawn animations by their names and says when they are over.
//
//     armature->play("Box_1", 1);
//     armature->OnComplete += bind(this, &Box::OnOpened);
//
// What a name looks like stands in its asset, or else in content/data/Armatures.json, where a star in a name stands for
// any letters. The image beside it shows the sprite of that name, if there is one.
#pragma once
#include "engine/motion/clip.h"

#include <memory>

namespace pelagor {

class Armature : public Component {
public:
    std::vector<Clip> clips;
    std::string first;          // plays when none is named
    bool playsAtStart = false;
    Event<> OnComplete;         // once, after the last run
    static const Fields fields;

    void play(std::string_view name = {}, int times = -1);  // -1: as often as the animation itself says; 0: without end
    void stop() { playing_ = false; }
    bool isPlaying() const { return playing_; }
    const std::string& animation() const { return clip_->name; }  // the one played last

    void started() override { if (playsAtStart && !playing_) play(); }
    void animate() override;

private:
    std::shared_ptr<Clip> clipCalled(const std::string& name) const;
    void pose(float phase);

    std::shared_ptr<const Clip> clip_ = std::make_shared<Clip>();
    int times_ = 0;
    float time_ = 0;
    long since_ = 0;
    bool playing_ = false;
    std::unique_ptr<Puppet> puppet_;
};

struct ArmatureTable {
    std::vector<Clip> clips;
    static const Fields fields;
};

}  // namespace pelagor
