#pragma once

#include "framework/Instance.h"
#include "framework/Parts.h"
#include "framework/Slots.h"

namespace fernhill {

// The hubs of one save. Features fill their places in their room's Install(GameHubs&), once at start;
// the session runs them. Places stand in the order in which the game needs them.
struct GameHubs {
    GameHubs();

    Slots<class GameSession&> startManagers; // built when the start state has loaded the profile
    Slots<class GameSession&> mapManagers;   // built when the map is entered for the first time
    Slots<> save;                            // every save, before the store is written
    Slots<int> newDay;                       // days since the last login day; managers may not exist yet
    Slots<int> levelUp;                      // the new level
    Slots<> tick;                            // every frame of the application
    Slots<> mapTick;                         // every frame of the map state
};

// Owns everything that belongs to one player's save, in the order it was built, and tears it down in reverse.
// Adopting another save ends the session, swaps the store and builds a new one, so no manager reloads itself.
class GameSession final : public Single<GameSession>, public engine::Object {
public:
    explicit GameSession(const GameHubs& hubs);
    ~GameSession() override; // gives up waiting completions and opens locks first

    const GameHubs& Hubs() const { return m_hubs; }

    // Builds a part that lives as long as the session.
    template <class T, class... Args>
    T& Create(Args&&... args)
    {
        return m_parts.Create<T>(std::forward<Args>(args)...);
    }

private:
    const GameHubs& m_hubs;
    Parts m_parts;
};

} // namespace fernhill
