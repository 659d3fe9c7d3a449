// How notes are written: words, one after the other, with their lengths in beats.
//
//   C5:2 D5    a note lasts two beats, and so do the notes and rests behind it until one says otherwise
//   C4+E4  .   notes that sound together; a rest
//   C4>C5      glides;  C4' is short,  C4! stressed
//   0.45       changes the strength of what follows;  ^12 shifts it by half tones
//   |          ends a bar, and is an error elsewhere
//   x4         plays what stands since the last | or x four times;  x until the end
//
// Below the chords of the piece, "i ii iii iv …" are the tones of the one that sounds now, from below, placed near
// "@A3" where they move least; "b" is its bass and "f" the other note that a bass plays. ":*" lasts until the chord
// changes.
#pragma once
#include "tools/sounds/chords.h"

namespace pelagor {

struct Word {
    std::string text;     // without its length
    float at, length;     // in beats
};

// All words of a line in their time, with repeats played out. `chords` is empty where the line itself gives them.
std::vector<Word> wordsOf(const std::string& line, float bar, const std::vector<Chord>& chords);
std::string barAt(float beat, float bar);  // "bar 12"

// Both throw a DataError where there is no note.
int pitchClassOf(std::string_view& text);  // takes "F#" or "Bb" off the front: 0 for C to 11 for B, with signs beyond
float pitchOf(std::string_view note);      // of "C4", "F#5", "Bb3", as MIDI counts them

}  // namespace pelagor
