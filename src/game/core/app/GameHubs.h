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
    Slots<> mapTick;   // every frame of the map state; then boardTick or townTick, then lateMapTick
    Slots<> boardTick; // while a board covers the map
    Slots<> townTick;  // while none does
    Slots<> lateMapTick;

    // --- The way onto the map
    Slots<> mapWindows;            // create the map's windows, before it is shown
    Slots<> mapLoaded;             // all managers exist
    Slots<> mapReady;              // the map is visible: show the HUD
    std::unique_ptr<MapScene> map; // what the map state shows

    // --- Pop-ups
    Slots<UIWindow&> popUpShowing, popUpHiding;
    Slots<const std::string&> tell; // shows a short tip to the player

    // --- Questions
    Conditions<> busy;         // true: the player may not act now
    Conditions<> boardPlaying; // a board covers the map
    Conditions<> boardTouched;
    Conditions<bool, bool (*)(int)> offers; // opens the offer if it applies and its purchase code passes the test;
                                            // the first argument asks for a sub-pop-up
    Conditions<UIWindow&> clickRefused, backKeyRefused;

private:
    template <class... Subjects>
    void CreateSubjects();

    Parts m_parts;
    std::vector<const Hub*> m_subjects;
};

// For startManagers and mapManagers: creates a T in the session.
template <class T>
void Build(GameSession& session);

// Wraps a manager's method; does nothing while the manager doesn't exist.
template <class T, class... Args>
auto IfThere(void (T::*work)(Args...))
{
    return [work](Args... args) {
        if (T::Instance)
            (*T::Instance.*work)(args...);
    };
}

} // namespace fernhill
