// Plays sounds where its object is. They run in real time, whatever the game's own time does.
#pragma once
#include "engine/objects/component.h"
#include "engine/sound/sound.h"

namespace pelagor {

class SoundReader;

class AudioSource : public Component {
public:
    std::shared_ptr<Sound> clip;
    float volume = 1, pitch = 1;    // the pitch lies between -3 and 3; it is the speed too
    bool mute = false, loop = false;

    void play();                    // from where its time stands, or from the start when it was over
    void pause() { if (voice_) voice_->paused = true; }
    void resume() { if (voice_) voice_->paused = false; }
    void stop();
    bool isPlaying() const { return voice_ && !voice_->paused; }
    float time() const { return time_; }
    void setTime(float seconds);

    void animate() override;
    void paused(bool paused) override;
    void disabled() override { stop(); }

private:
    // The sound that is heard.
    struct Voice {
        Voice(std::shared_ptr<Sound> sound, float from);
        ~Voice();
        void tune(const AudioSource& source, bool silent);
        bool isOver(bool loops) const;

        std::shared_ptr<Sound> sound;
        float time;
        bool paused = false;

    private:
        void forgetHeard();
        void readAhead(bool loops);

        std::unique_ptr<SoundReader> reader_;
        unsigned speaker_ = 0;
    };

    std::unique_ptr<Voice> voice_;
    float time_ = 0;
};

}  // namespace pelagor
