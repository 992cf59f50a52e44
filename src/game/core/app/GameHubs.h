#pragma once

#include "framework/wiring/Hub.h"
#include "framework/wiring/Parts.h"

namespace fernhill {

class GameSession;
class MapScene;
class UIWindow;

// Every way to plug a room into the game. The places of the application's life cycle stand here, those of one subject
// in the folder hubs/ (`RewardHub::Instance`), which this object owns. A room fills its places in Install(GameHubs&):
//
//     hubs.startManagers.Fill("PetManager", Build<PetManager>);
//     hubs.save.Fill("PetManager", IfThere(&PetManager::SaveUserData));
struct GameHubs : Hub {
    GameHubs();
    ~GameHubs();

    std::vector<std::string> AllEmptyPlaces() const; // also those of hubs/

    // --- The player's save
    Slots<GameSession&> startManagers; // built when the profile is loaded
    Slots<GameSession&> mapManagers;   // built when the map is entered for the first time
    Slots<> save;                      // before the store is written
    Slots<int> newDay;                 // days since the last login day; map managers may not exist yet
    Slots<int> levelFull;              // the player's level, before it is counted up
    Slots<int> levelUp;                // the new level

    // --- Every frame
    Slots<> tick;
    Slots<> mapTick;   // on the map and on the boards above it; then one of the next two, then the third
    Slots<> boardTick; // while a board covers the map
    Slots<> townTick;  // while none does
    Slots<> lateMapTick;

    // --- The way onto the map
    Slots<> mapWindows;            // what the map's windows need before the map is shown
    Slots<> mapLoaded;             // all managers are there
    Slots<> mapReady;              // the map is seen: time for the heads-up display
    std::unique_ptr<MapScene> map; // what the map state shows

    // --- Pop-ups
    Slots<UIWindow&> popUpShowing, popUpHiding;
    Slots<const std::string&> tell; // a short line that the player should read

    // --- Questions
    Conditions<> busy;         // the game acts; the player has to wait
    Conditions<> boardPlaying; // a board covers the map
    Conditions<> boardTouched;
    Conditions<bool> offers; // opens its window, as a sub-pop-up when asked to, if the offer applies
    Conditions<UIWindow&> clickRefused, backKeyRefused;
    Conditions<> canOpen; // features whose windows need bundles of their own

private:
    template <class... Subjects>
    void CreateSubjects();

    Parts m_parts;
    std::vector<const Hub*> m_subjects;
};

// Fills a place of a managers' hub: the session gets a T.
template <class T>
void Build(GameSession& session);

// Fills a place with an operation of a manager that may not be there.
template <class T, class... Args>
auto IfThere(void (T::*work)(Args...))
{
    return [work](Args... args) {
        if (T::Instance)
            (*T::Instance.*work)(args...);
    };
}

} // namespace fernhill
