// The books of music and sounds in content/music: who plays, and what. notation.h tells how notes are written.
//
//   "instruments": { "clarinet": { "program": 71, "room": 0.4, "range": "D3 Bb6" } },
//   "sounds": { "tune": { "tempo": 84, "loops": true, "chords": "F:4 C/E Gm7:2 C7 F:4",
//                         "phrases": { "call": "C5:1 F5 A5:1.5 G5:0.5 |" },
//                         "voices": ["clarinet 0.6 $call .:12", "guitar 0.4 @A3 i:0.5 iii ii iii x"] } }
//
// A voice is an instrument, how strongly it is played, and its notes. One that begins with "+" goes on with the one
// before it. "$call" stands for a phrase. A sound with chords is music, all others are effects.
#pragma once
#include "base/json.h"

#include <map>
#include <string>
#include <vector>

namespace pelagor {

struct Instrument {
    int program = 0, bank = 0;        // in the sound font
    int key = 0;                      // of a drum: which one of its kit; its notes then tune it, C4 is as recorded
    float volume = 1, pan = 0;        // pan: -1 left, 1 right
    float room = 0.4f;                // how much of it the room gives back
    float length = 0.95f;             // which part of a note's length it sounds
    float breath = 0;                 // how much long notes swell and tremble
    float early = 0;                  // seconds that it needs to speak: it begins that much before the beat
    float dull = 0;                   // by how many octaves its sound is darkened
    float attack = 1, release = 1;    // how many times as slow as recorded
    float noise = 0;                  // not of the sound font: noise around the note's pitch, this many octaves wide
    std::string range;                // "D3 A6": what a player can reach; anything else is an error
    static const Fields fields;
};

struct Score {
    std::string name;
    std::string file;                 // where it is written, for errors
    float tempo = 100;                // beats in a minute
    float bar = 4;                    // beats
    float swing = 0;                  // how late the second half of a beat comes, in beats
    float room = 0.55f;               // how large it is; 0 for none
    float longest = 0;                // seconds; what rings on is faded out before
    float loudness = 0;               // LUFS; 0 for what is usual
    float peak = -1.5f;               // dB
    bool loops = false;               // what rings on at its end sounds into its beginning
    std::string chords;
    std::vector<std::string> voices;
    static const Fields fields;

    bool isMusic() const { return !chords.empty(); }
    float secondsAt(float beat) const;  // from the beginning, with the swing
};

struct Book {
    std::map<std::string, Instrument, std::less<>> instruments;
    std::vector<Score> scores;
};
Book readBooks(const std::vector<std::string>& files);  // throws a DataError

// Errors in notes say where they are: "content/music/music.json: music_home: clarinet: bar 12: no note is called H4".
template <class F> auto within(const std::string& place, F read) {
    try {
        return read();
    } catch (const DataError& error) {
        throw DataError(place + ": " + error.what());
    }
}

}  // namespace pelagor
