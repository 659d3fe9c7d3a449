// Plays what is written in the books of music and sounds, and keeps it as recordings for the game.
//
//     sounds FOLDER BOOKS...            one recording for each sound
//     sounds --notes BOOKS...           what is played, a line a chord or note, for check.py
#include "tools/sounds/finish.h"
#include "tools/sounds/orchestra.h"
#include "tools/sounds/recording.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <functional>
#include <set>
#include <thread>
#include <utility>

using namespace pelagor;
namespace fs = std::filesystem;

// The ending also chooses the format in writeRecording, and removeOthers compares whole names, so
// both follow from this line.
static std::string fileOf(const Score& score) { return score.name + (score.isMusic() ? ".ogg" : ".wav"); }

static void record(const Book& book, const Score& score, const fs::path& folder) {
    auto heard = play(score, voicesOf(book, score));
    // Comes last, since closing the loop or fading changes how loud the sound is.
    level(heard, score);
    writeRecording(folder / fileOf(score), heard);
}

// Threads draw the next index from a shared counter until none is left, so no index is worked on
// twice and a slow one holds up a single thread. The work must catch its own exceptions: one that
// leaves a thread ends the program.
static void onAllCores(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    auto help = [&] {
        for (size_t i = next++; i < count; i = next++) work(i);
    };
    // Declared behind the counter and the function, so it is destroyed before them, and that is
    // where the threads are waited for.
    std::vector<std::jthread> hands;
    // The number of cores may be reported as 0 when it isn't known.
    auto cores = std::max(std::thread::hardware_concurrency(), 1u);
    while (hands.size() < cores) hands.emplace_back(help);
}

static bool recordAll(Book book, const fs::path& folder) {
    // A long piece begun last would keep one core busy while the others have nothing left to do.
    // The book is a copy, so its order may change.
    std::ranges::stable_partition(book.scores, &Score::isMusic);  // what takes long begins first
    std::atomic<bool> failed = false;

    onAllCores(book.scores.size(), [&](size_t i) {
        auto& score = book.scores[i];
        // An error is reported and remembered, and the other scores are still recorded.
        try {
            record(book, score, folder);
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s: %s: %s\n", score.file.c_str(), score.name.c_str(), error.what());
            failed = true;
        }
    });
    return !failed;
}

static bool isRecording(const fs::path& file) { return file.extension() == ".ogg" || file.extension() == ".wav"; }

static void removeOthers(const Book& book, const fs::path& folder) {
    std::set<std::string> names;
    // A score that turns from music into a sound changes its ending, so its old .ogg goes too.
    // Files with other endings stay.
    for (auto& score : book.scores) names.insert(fileOf(score));
    for (auto& file : fs::directory_iterator(folder))
        if (isRecording(file) && !names.contains(file.path().filename())) fs::remove(file);
}

static void printChord(const std::string& score, const Chord& chord) {
    std::printf("chord\t%s\t%s\t%g\t%g\t%d\t%d\t", score.c_str(), chord.name.c_str(), chord.from, chord.length,
                chord.root, chord.bass);
    // Tones count from the root: root 9 and tone 4 give 13, printed as 1.
    for (int tone : chord.tones) std::printf("%d ", (chord.root + tone) % 12);
    std::puts("");
}

static void printVoice(const std::string& score, int number, const Voice& voice) {
    // For drums and noise the pitch is only a tuning or the middle of a filter, so they are marked
    // with a 1.
    bool hasNoPitch = voice.instrument.key || voice.instrument.noise > 0;
    for (auto& note : voice.notes) {
        std::printf("note\t%s\t%d %s\t", score.c_str(), number, voice.name.c_str());
        std::printf("%g\t%g\t%g\t%g\t%d\n", note.from, note.length, note.pitch, note.strength, hasNoPitch);
    }
}

static void printNotes(const Book& book) {
    for (auto& score : book.scores) {
        for (auto& chord : chordsOf(score)) printChord(score.name, chord);
        float length = 0;
        // Tells voices apart that have the same instrument and thus the same name.
        int number = 0;
        for (auto& voice : voicesOf(book, score)) {
            printVoice(score.name, number++, voice);
            length = std::max(length, voice.length);
        }
        std::printf("score\t%s\t%g\t%g\t%g\n", score.name.c_str(), score.tempo, score.bar, length);
    }
}

int main(int count, char** words) try {
    if (count < 3) {
        std::puts("sounds FOLDER|--notes BOOKS...");
        return 2;
    }

    fs::path folder = words[1];
    // Read before the folder is touched, so an error here leaves the old recordings in place.
    auto book = readBooks({words + 2, words + count});
    if (folder == "--notes") {
        printNotes(book);
        return 0;
    }

    fs::create_directories(folder);
    removeOthers(book, folder);
    return recordAll(std::move(book), folder) ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
