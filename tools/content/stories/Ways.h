#pragma once

#include "content/stories/Places.h"
#include "content/town/TownWalks.h"

namespace fernhill::content {

// A step of the tale. The introduction's chapters, 40 and up, come before chapter 1.
struct Progress {
    static Progress Read(const std::string& written, const Source& at); // "3-2"

    Progress Next() const { return {chapter, step + 1}; }
    bool operator<(const Progress& other) const;

    int chapter = 0, step = 0;
};

// Where people stand at the places of the tale, and whether they can get there at a step of it. Points are grid points.
class Ways {
public:
    using WalksOf = std::function<const TownWalks&(int map)>;
    explicit Ways(WalksOf walks) : m_walks(std::move(walks)) {}

    void Note(const MapChange& change, Progress step); // what it clears or restores is open after that step

    Vec2 StandAt(const Place& place, int slot) const;     // even slots are on the left
    Vec2 StandBeside(const Place& place, int slot) const; // while it is mended, and after
    Vec2 Approach(const Place& place, int slot) const;    // a short walk away from there, on the slot's side

    // `done` is what the running mission has changed so far.
    void ExpectRoute(Vec2 from, const Place& place, Vec2 to, Progress now, const MapChange& done,
                     const Source& at) const;

private:
    WalksOf m_walks;
    std::map<std::string, Progress> m_openedIn;
};

} // namespace fernhill::content
