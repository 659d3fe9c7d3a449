/*
 * Plays a score in two passes: sampled voices through FluidSynth, then noise voices on top, before
 * the whole is brightened and its end is looped or faded. A Concert first turns notes into events
 * with a frame each, then sorts them and renders the sound between one and the next. The
 * synthesizer belongs to the thread and serves one piece after another, so each Concert resets it.
 * Two concerts must not overlap on a thread. Chance comes from hashed numbers, so the same score
 * gives the same performance.
 */
#include "tools/sounds/orchestra.h"

#include "tools/sounds/finish.h"
#include "tools/sounds/noise.h"

#include <fluidsynth.h>
#include <omp.h>

#include <algorithm>
#include <cmath>
#include <functional>

namespace pelagor {

namespace {

constexpr float ringsFor = 5;  // seconds, at most

// One for each thread: it takes a fifth of a second to come together.
struct Orchestra {
    fluid_settings_t* settings = new_fluid_settings();
    fluid_synth_t* synth = nullptr;

    Orchestra() {
        omp_set_num_threads(1);  // each piece has a thread already; further ones would only wait for each other, busily
        fluid_set_log_function(FLUID_WARN, nullptr, nullptr);  // it complains about the sound font, and plays it anyway

        // These must be set before the synthesizer is made, which takes its number of channels and
        // its rate from them. With dynamic loading, the samples of an instrument are read when a
        // channel selects it.
        fluid_settings_setint(settings, "synth.dynamic-sample-loading", 1);
        fluid_settings_setint(settings, "synth.midi-channels", 256);
        fluid_settings_setint(settings, "synth.polyphony", 512);
        fluid_settings_setnum(settings, "synth.sample-rate", rate);
        fluid_settings_setnum(settings, "synth.gain", 0.4);
        fluid_settings_setint(settings, "synth.chorus.active", 0);

        synth = new_fluid_synth(settings);
        if (fluid_synth_sfload(synth, SOUND_FONT, 1) < 0) throw DataError(SOUND_FONT " can't be read");
        fluid_synth_set_interp_method(synth, -1, FLUID_INTERP_7THORDER);
        fluid_synth_set_reverb_group_damp(synth, -1, 0.35);
        fluid_synth_set_reverb_group_width(synth, -1, 0.8);
        fluid_synth_set_reverb_group_level(synth, -1, 0.7);
    }
    ~Orchestra() {
        delete_fluid_synth(synth);
        delete_fluid_settings(settings);
    }
};

// MIDI controllers hold seven bits, so whatever is beyond 0 to 127 is cut to the nearest end.
int control(float value) { return std::clamp(int(value), 0, 127); }

// The same each time, from -1 to 1.
float chanceOf(size_t number) { return float((number * 2654435761u >> 8) % 1000) / 500 - 1; }

class Concert {
public:
    Concert(const Score& score, float length) : score_(score), length_(length) {
        static thread_local Orchestra orchestra;
        synth_ = orchestra.synth;
        // Ends the notes and clears the controllers that the last piece on this thread left
        // behind.
        fluid_synth_system_reset(synth_);
        fluid_synth_set_reverb_group_roomsize(synth_, -1, score.room);
    }

    // A bend changes all notes of a channel, so notes that glide take turns among several channels.
    void add(const Voice& voice) {
        auto& tone = voice.instrument;
        bool bends = std::ranges::any_of(voice.notes, [&](auto& note) {
            return note.to != note.pitch || (tone.key && note.pitch != 60);
        });
        // With eight channels, the ninth note is the first to share one, and by then the first
        // note has mostly rung out. Voices don't share channels, and all of them together must fit
        // into the 256 that the synthesizer has.
        int first = channels_, count = bends ? 8 : 1;
        channels_ += count;
        for (int channel = first; channel < channels_; ++channel) prepare(channel, tone);
        for (int i = 0; auto& note : voice.notes) {
            add(tone, note, first + i % count, bends, chanceOf(size_t(i * 13 + first)));
            ++i;
        }
    }

    Samples play(size_t frames) {
        // Events of the same frame must stay in the order they were added: a bend comes before its
        // note begins, and an earlier note ends before a later one strikes the same key.
        std::ranges::stable_sort(events_, {}, &Event::frame);
        Samples heard(frames * 2);
        size_t now = 0;
        auto playUntil = [&](size_t frame) {
            if (frame <= now) return;
            int left = int(now) * 2, right = left + 1;
            // Left and right are written into the same samples, each two places apart, beginning
            // where the last stretch ended.
            fluid_synth_write_float(synth_, int(frame - now), heard.data(), left, 2, heard.data(), right, 2);
            now = frame;
        };

        for (auto& event : events_) {
            // Events behind the end are not dropped but happen after the last frame, so their
            // notes are still released.
            playUntil(std::min(event.frame, frames));
            event.happens(synth_);
        }
        playUntil(frames);
        return heard;
    }

private:
    struct Event {
        size_t frame;
        std::function<void(fluid_synth_t*)> happens;
    };
    // The seconds must not be negative, as frames have no sign. The function runs long after the
    // caller has returned, so it has to hold copies of what it needs.
    void at(float seconds, std::function<void(fluid_synth_t*)> happens) {
        events_.push_back({framesIn(seconds), std::move(happens)});
    }

    void prepare(int channel, const Instrument& tone) {
        fluid_synth_set_channel_type(synth_, channel, tone.key ? CHANNEL_TYPE_DRUM : CHANNEL_TYPE_MELODIC);
        // The sound font was loaded first and so has the number 1. Drum kits are in bank 128.
        fluid_synth_program_select(synth_, channel, 1, tone.key ? 128 : tone.bank, tone.program);
        // The wheel reaches 48 half tones either way; bend counts on the same number.
        fluid_synth_pitch_wheel_sens(synth_, channel, 48);
        // The synthesizer squares this controller, and the root makes up for it: a volume of 0.25
        // gives 50, a volume of 1 gives 100.
        fluid_synth_cc(synth_, channel, 7, control(100 * std::sqrt(tone.volume)));
        fluid_synth_cc(synth_, channel, 10, control(64 + 63 * tone.pan));
        fluid_synth_cc(synth_, channel, 91, control(score_.room > 0 ? 127 * tone.room : 0));
        fluid_synth_cc(synth_, channel, 11, 127);
        // These are added to what the instrument has, in cents, where 1200 are a factor of two. A
        // dull of 1 halves the cutoff frequency, an attack of 2 doubles its time, and 1 leaves it
        // alone. Attack and release must be above 0 for the logarithm.
        fluid_synth_set_gen(synth_, channel, GEN_FILTERFC, -1200 * tone.dull);
        fluid_synth_set_gen(synth_, channel, GEN_VOLENVATTACK, 1200 * std::log2(tone.attack));
        fluid_synth_set_gen(synth_, channel, GEN_VOLENVRELEASE, 1200 * std::log2(tone.release));
        fluid_synth_set_gen(synth_, channel, GEN_VOLENVDECAY, 1200 * std::log2(tone.release));
    }

    void add(const Instrument& tone, const Note& note, int channel, bool bends, float chance) {
        float from = score_.secondsAt(note.from), to = score_.secondsAt(note.from + note.length * tone.length);
        // Up to 6 milliseconds early or late. The shift hangs on beat and channel, so a chord on a
        // single channel still begins together.
        if (score_.isMusic()) from += 0.006f * chanceOf(size_t(note.from * 48) * 31 + size_t(channel) * 7) - tone.early;
        // What would begin before a loop does is moved to its end: -0.02 seconds becomes 59.98 in
        // a loop of 60. The rest of the note then lies behind the end, where closeLoop finds it.
        if (from < 0 && score_.loops) {
            from += length_;
            to += length_;
        }
        from = std::max(0.0f, from);

        int key = tone.key ? tone.key : int(note.pitch);
        // At least 1, because MIDI takes a note of force 0 for a release.
        int force = std::clamp(int(note.strength * stress(note, chance) * 127), 1, 127);
        // Notes that don't glide need this too where others do, or they would keep the wheel of
        // the last note on their channel. A drum sounds as recorded at pitch 60.
        if (bends) bend(note, tone.key ? note.pitch - 60 : 0, channel, from, to);
        at(from, [=](auto* synth) { fluid_synth_noteon(synth, channel, key, force); });
        at(to, [=](auto* synth) { fluid_synth_noteoff(synth, channel, key); });
        if (tone.breath > 0 && to - from > 0.45f) breathe(tone.breath, channel, from, to);
    }

    // Players lean on the beginning of a bar, and on the middle of each four bars; no two notes are quite the same.
    float stress(const Note& note, float chance) const {
        if (!score_.isMusic()) return 1;
        // The distance to the nearest bar line, before or behind.
        float beat = std::abs(std::remainder(note.from, score_.bar));
        bool between = std::abs(std::remainder(beat, 1.0f)) > 0.01f;
        float beats = between ? 0.92f : 1;
        if (beat < 0.01f) beats = 1.06f;
        if (note.stressed) beats = 1.25f;
        // Runs from 0 at the first of four bars to 1 after two and back. In bars of 4 and without
        // chance, beat 0 gets 1.06 * 0.94 = 0.996 and beat 8 gets 1.06 * 1.04 = 1.102.
        float phrase = std::sin(3.1416f * std::fmod(note.from / score_.bar, 4.0f) / 4);
        return beats * (0.94f + 0.04f * chance + 0.1f * phrase);
    }

    void bend(const Note& note, float tuning, int channel, float from, float to) {
        constexpr int steps = 24;
        for (int step = 0; step <= steps; ++step) {
            float part = float(step) / steps, halfTones = tuning + (note.to - note.pitch) * part;
            // 8192 is the middle. Two half tones up give 8192 + 341 = 8533; the full 48 would give
            // 16384, one more than the wheel can hold.
            int wheel = std::clamp(int(8192 + halfTones / 48 * 8192), 0, 16383);
            at(from + (to - from) * part, [=](auto* synth) { fluid_synth_pitch_bend(synth, channel, wheel); });
        }
    }

    // Long notes swell, then fade while they begin to tremble.
    void breathe(float breath, int channel, float from, float to) {
        constexpr int steps = 16;
        constexpr float top = 0.4f, trembles = 0.25f;  // parts of its length
        for (int step = 0; step < steps; ++step) {
            float part = float(step) / steps;
            // With a breath of 1, controller 11 starts at 99, reaches 127 at two fifths of the
            // note and sinks towards 88.
            float less = part < top ? 0.22f * (1 - part / top) : 0.3f * (part - top) / (1 - top);
            float tremble = part < trembles ? 0 : std::min(1.0f, (part - trembles) * 2.5f);
            at(from + (to - from) * part, [=](auto* synth) {
                fluid_synth_cc(synth, channel, 11, control(127 * (1 - breath * less)));
                fluid_synth_cc(synth, channel, 1, control(46 * breath * tremble));
            });
        }

        // Both controllers belong to the channel, so a short note that follows would otherwise be
        // played with what is left of this one.
        at(to, [=](auto* synth) {
            fluid_synth_cc(synth, channel, 11, 127);
            fluid_synth_cc(synth, channel, 1, 0);
        });
    }

    const Score& score_;
    float length_;  // in seconds
    fluid_synth_t* synth_;
    std::vector<Event> events_;
    int channels_ = 0;
};

}  // namespace

Samples play(const Score& score, const std::vector<Voice>& voices) {
    float beats = 0;
    for (auto& voice : voices) beats = std::max(beats, voice.length);
    float length = score.secondsAt(beats);

    Concert concert(score, length);
    for (auto& voice : voices)
        if (voice.instrument.noise == 0) concert.add(voice);
    constexpr size_t block = 64;  // the synthesizer's own: what follows a broken one would begin a little late
    // Five seconds more than the piece, rounded up: 15 seconds are 661500 frames and become 10336
    // blocks, or 661504.
    auto heard = concert.play((framesIn(length + ringsFor) / block + 1) * block);
    for (auto& voice : voices)
        if (voice.instrument.noise > 0) addNoise(heard, score, voice);

    if (score.isMusic()) brighten(heard);
    if (score.loops) closeLoop(heard, framesIn(length));
    else letFade(heard, score.longest);
    return heard;
}

}  // namespace pelagor
