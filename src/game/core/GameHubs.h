#pragma once

#include "framework/Slots.h"

namespace fernhill {

class GameSession;
class MapScene;
class UIWindow;

// Yes-or-no questions with named places, for the game's hubs. The answer of an empty place is no.
template <class... Args>
class Conditions {
public:
    Conditions(std::string hub, std::initializer_list<const char*> names) : m_hub(std::move(hub))
    {
        for (const char* name : names)
            m_places.emplace_back(name, nullptr);
    }

    void Fill(std::string_view name, std::function<bool(Args...)> answer)
    {
        m_places[IndexOf(name)].second = std::move(answer);
    }

    bool Holds(std::string_view name, Args... args) const
    {
        const auto& answer = m_places[IndexOf(name)].second;
        return answer && answer(args...);
    }
    bool Any(Args... args) const
    {
        return std::ranges::any_of(m_places, [&](const Place& place) { return place.second && place.second(args...); });
    }

private:
    using Place = std::pair<std::string, std::function<bool(Args...)>>;

    size_t IndexOf(std::string_view name) const
    {
        const auto found = std::ranges::find(m_places, name, &Place::first);
        if (found == m_places.end())
            throw GameError(m_hub + " has no place named " + std::string(name));
        return size_t(found - m_places.begin());
    }

    std::string m_hub;
    std::vector<Place> m_places;
};

// Where the game's rooms meet. Each hub names its places once, in the order in which the game needs them; a room fills
// its own in its Install(GameHubs&), and an empty one does nothing:
//
//     hubs.startManagers.Fill("PetManager", Build<PetManager>);
//     hubs.save.Fill("PetManager", IfThere(&PetManager::SaveUserData));
struct GameHubs {
    GameHubs();
    ~GameHubs();

    // --- The player's save
    Slots<GameSession&> startManagers; // built when the profile is loaded
    Slots<GameSession&> mapManagers;   // built when the map is entered for the first time
    Slots<> save;                      // before the store is written
    Slots<int> newDay;                 // days since the last login day; map managers may not exist yet
    Slots<int> levelFull;              // the player's level, before it is counted up
    Slots<int> levelUp;                // the new level

    // --- Every frame
    Slots<> tick;
    Slots<> mapTick;                   // on the map and on the boards above it

    // --- The way onto the map
    Slots<> mapWindows;                // what the map's windows need before the map is shown
    Slots<> mapLoaded;                 // all managers are there
    Slots<> mapReady;                  // the map is seen: time for the heads-up display
    std::unique_ptr<MapScene> map;     // what the map state shows

    // --- Pop-ups
    Slots<UIWindow&> popUpShowing, popUpHiding;
    Slots<const std::string&> tell;    // a short line that the player should read

    // --- Questions
    Conditions<> busy;                 // the game acts; the player has to wait
    Conditions<> boardPlaying;         // a board covers the map
    Conditions<> boardTouched;
    Conditions<bool> offers;           // opens its window, as a sub-pop-up when asked to, if the offer applies
    Conditions<UIWindow&> clickRefused, backKeyRefused;
    Conditions<> canOpen;              // features whose windows need bundles of their own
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
