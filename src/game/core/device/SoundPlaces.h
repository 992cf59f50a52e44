#pragma once

#include "framework/data/DataSetting.h"

namespace fernhill {

// Which music and which air is heard where.
struct SoundPlaces : Table<SoundPlaces> {
    struct Place {
        std::vector<std::string> windows; // one of them is open
        std::string board;                // one of GameHubs::boardPlaying; empty for any
        int map = -1;                     // its index; -1 for any
        std::vector<std::string> music;   // the next one at each visit, and after each other
        float after = 0;                  // seconds there before it is heard: a glance changes nothing
        std::string air;                  // loops under the music
        std::vector<std::string> calls;   // birds and bells: one now and then

        bool IsHere() const;

        DESCRIBED(Place, void, windows, board, map, music, after, air, calls)
    };
    struct Fanfare {
        std::string sound;
        float seconds = 0;

        DESCRIBED(Fanfare, void, sound, seconds)
    };

    std::vector<Place> places;     // the first one that fits
    std::vector<std::string> once; // tunes that don't begin anew at their end
    std::vector<Fanfare> fanfares; // the music is quieter under them

    const Place* Here() const;
};
RECORD(SoundPlaces, places, once, fanfares)

} // namespace fernhill
