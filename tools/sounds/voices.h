// What each player of a piece plays.
#pragma once
#include "tools/sounds/book.h"
#include "tools/sounds/chords.h"

namespace pelagor {

struct Note {
    float from, length;      // in beats
    float pitch, to;         // as MIDI counts them; the second one is where it glides to
    float strength;          // from 0 to 1
    bool stressed = false;
};

struct Voice {
    std::string name;        // of its instrument
    Instrument instrument;
    std::vector<Note> notes;
    float length = 0;        // in beats, with its rests
};

// Throws a DataError that names the voice and the bar.
std::vector<Voice> voicesOf(const Book& book, const Score& score);

}  // namespace pelagor
