// Plays sounds where its object is. They run in real time, whatever the game's own time does.
#pragma once
#include "engine/objects/component.h"
#include "engine/sound/sound.h"

#include <list>

namespace pelagor {

class SoundReader;

class AudioSource : public Component {
public:
    std::shared_ptr<Sound> clip;
    float volume = 1, pitch = 1;    // the pitch lies between -3 and 3; it is the speed too
    bool mute = false, loop = false;
    bool playsAtStart = false;
    int priority = 128;             // this and the next two are only kept: everything is heard equally well
    float spatialBlend = 0;
    enum class RollOff { Logarithmic, Linear } rollOff = RollOff::Logarithmic;

    void play();                    // from where its time stands, or from the start when it was over
    void pause() { if (own_) own_->paused = true; }
    void resume() { if (own_) own_->paused = false; }
    void stop();
    bool isPlaying() const { return own_ && !own_->paused; }
    float time() const { return time_; }
    void setTime(float seconds);
    void playOnce(std::shared_ptr<Sound> sound, float volume = 1);  // over what it plays already

    void started() override { if (playsAtStart) play(); }
    void animate() override;
    void paused(bool paused) override;
    void disabled() override;

private:
    // One sound that is heard.
    struct Voice {
        Voice(std::shared_ptr<Sound> sound, float volume, float from);
        ~Voice();
        void tune(const AudioSource& source, bool loops, bool silent);
        bool isOver(bool loops) const;

        std::shared_ptr<Sound> sound;
        float volume, time;
        bool paused = false;

    private:
        void forgetHeard();
        void readAhead(bool loops);

        std::unique_ptr<SoundReader> reader_;
        unsigned speaker_ = 0;
    };
    void playOn(Voice& voice, bool loops);

    std::unique_ptr<Voice> own_;
    std::list<Voice> others_;
    float time_ = 0;
};

}  // namespace pelagor
