/*
 * Finishes a rendered sound in place: its colour, its end and its loudness. Samples of left and
 * right alternate throughout, so a frame is two floats and lengths in frames are doubled. level
 * measures the sound as it is when called, so changes made after it are not reckoned in.
 */
#include "tools/sounds/finish.h"

#include <ebur128.h>

#include <algorithm>
#include <cmath>

namespace pelagor {

void brighten(Samples& heard) {
    constexpr float upTo120Hertz = 0.017f, upTo2500Hertz = 0.3f;
    for (size_t side : {0, 1}) {
        float low = 0, middle = 0;
        for (size_t i = side; i < heard.size(); i += 2) {
            float sound = heard[i];
            low += (sound - low) * upTo120Hertz;
            middle += (sound - middle) * upTo2500Hertz;
            // The deepest sounds keep about 0.65 of their strength, the middle stays nearly as it
            // was, and the highest approach 1.55.
            heard[i] = sound - 0.35f * low + 0.55f * (sound - middle);
        }
    }
}

void closeLoop(Samples& heard, size_t frames) {
    // With a loop of 100 frames and 130 heard, frames 100 to 129 are added to 0 to 29. A sound
    // shorter than the loop is filled up with silence.
    for (size_t i = frames * 2; i < heard.size(); ++i) heard[i - frames * 2] += heard[i];
    heard.resize(frames * 2);
}

static float loudest(const Samples& heard) {
    float most = 0;
    for (float sample : heard) most = std::max(most, std::abs(sample));
    return most;
}

void letFade(Samples& heard, float longest) {
    // Measured against the loudest sample, so that quiet sounds don't lose more of their end. If
    // all is zero, nothing is cut.
    float silence = loudest(heard) * 0.004f;
    size_t end = heard.size();
    while (end > 2 && std::abs(heard[end - 1]) < silence) --end;
    // Rounded up to a whole frame, or the sides would no longer pair up.
    end += end % 2;
    if (longest > 0) end = std::min(end, framesIn(longest) * 2);
    heard.resize(end);
    for (size_t i = 0, fade = end / 3; i < fade; ++i) heard[end - 1 - i] *= float(i) / float(fade);
}

// ---- loudness ----

namespace {

struct Meter {
    ebur128_state* state = ebur128_init(2, rate, EBUR128_MODE_I | EBUR128_MODE_M | EBUR128_MODE_TRUE_PEAK);
    ~Meter() { ebur128_destroy(&state); }

    double wholeOf(const Samples& heard) {
        double loudness = 0;
        // Frames add up in the state, so a Meter serves one sound, and peak() has to be asked
        // after measuring.
        ebur128_add_frames_float(state, heard.data(), heard.size() / 2);
        ebur128_loudness_global(state, &loudness);
        return loudness;
    }
    double loudestMomentOf(Samples heard) {
        // For two sides these are half a second, so the incomplete tenth that the loop leaves out
        // is silence.
        heard.resize(heard.size() + rate);  // with silence behind it: a click is shorter than a moment
        double most = -99;
        for (size_t at = 0, tenth = rate / 10 * 2; at + tenth <= heard.size(); at += tenth) {
            double now = 0;
            ebur128_add_frames_float(state, heard.data() + at, tenth / 2);
            ebur128_loudness_momentary(state, &now);
            most = std::max(most, now);
        }
        return most;
    }
    double peak() const {
        double left = 0, right = 0;
        ebur128_true_peak(state, 0, &left);
        ebur128_true_peak(state, 1, &right);
        return std::max(left, right);
    }
};

float factor(double decibels) { return float(std::pow(10, decibels / 20)); }

}  // namespace

void level(Samples& heard, const Score& score) {
    constexpr float usualMusic = -18, usualEffect = -20;
    float wanted = score.loudness;
    if (wanted == 0) wanted = score.isMusic() ? usualMusic : usualEffect;

    Meter meter;
    double loudness = score.isMusic() ? meter.wholeOf(heard) : meter.loudestMomentOf(heard);
    // Silence also ends here before its peak of 0 could become a divisor below.
    if (loudness < -90) throw DataError("nothing is heard");

    float most = factor(score.peak), bends = most * 0.7f;  // what is higher is bent down softly, up to 6 dB of it
    float gain = std::min(factor(wanted - loudness), most * 2 / float(meter.peak()));
    for (float& sample : heard) {
        float value = std::abs(sample * gain);
        // The curve leaves the straight line at the same slope and stays within most. With a peak
        // of -1.5 dB, bending starts at about 0.59 and ends at about 0.84.
        if (value > bends) value = bends + (most - bends) * std::tanh((value - bends) / (most - bends));
        sample = std::copysign(value, sample);
    }
}

}  // namespace pelagor
