#include "game/core/device/SoundPlaces.h"

#include "game/core/app/GameHubs.h"
#include "game/core/app/GameSession.h"
#include "game/core/states/MapScene.h"
#include "ui/windows/UIWindow.h"
#include "ui/windows/UIWindowManager.h"

namespace fernhill {

bool SoundPlaces::Place::IsHere() const
{
    const auto isOpen = [](const std::string& name) {
        const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow(name);
        return window && window->Activite();
    };
    if (!windows.empty() && (!UIWindowManager::Instance || std::ranges::none_of(windows, isOpen)))
        return false;
    if (board.empty() && map < 0)
        return true;
    if (!GameSession::Instance)
        return false;
    const GameHubs& hubs = GameSession::Instance->Hubs();
    return (board.empty() || hubs.boardPlaying.Holds(board)) && (map < 0 || hubs.map->CurrentMapIndex() == map);
}

const SoundPlaces::Place* SoundPlaces::Here() const
{
    const auto place = std::ranges::find_if(places, &Place::IsHere);
    return place == places.end() ? nullptr : &*place;
}

} // namespace fernhill
