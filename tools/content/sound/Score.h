#pragma once

#include "content/Source.h"

#include <optional>

namespace fernhill::content {

// A tune as notes, before anything sounds. content/music/README.md explains how one is written.
struct Score {
    struct Note {
        double start = 0, end = 0; // seconds
        int key = 0;               // as in MIDI: 60 is C4
        int velocity = 0;          // 1 to 127
    };
    struct Player {
        std::string name;
        Source plays;                        // the instrument's name
        int drum = 0;                        // its key, when it is one
        double level = 0;                    // dB against the leading voice
        double side = 0, hall = 0;           // -1 (left) to 1; 0 to 1
        double length = 0.95, strum = 0.014; // of a note, as a share of its step; seconds between a chord's strings
        int octave = 4;
        std::vector<Note> notes;
    };
    struct Part {
        std::string name;
        double start = 0, end = 0; // seconds
    };

    // Mistakes are refused with file, tune, part, player and bar.
    static Score Read(const std::string& name, const Source& tune);

    // The soft tunes play where items are merged.
    bool IsForBoards() const { return loudness < -22; }

    double beat = 0, bar = 0, seconds = 0; // lengths; the last one is the whole tune's
    double loudness = -20;                 // LUFS
    bool loops = true;
    std::vector<Player> players;
    std::vector<Part> parts; // in the order in which they are played
};

// The MIDI key of "C5", "F#4" or "Bb3".
std::optional<int> KeyOf(std::string_view name);

// The MIDI key of a percussion instrument; 0 when it is none.
int DrumOf(std::string_view instrument);

} // namespace fernhill::content
