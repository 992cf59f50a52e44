/*
 * Wires the missions into the rest of the game: it registers their windows, hooks the work due
 * when a map has loaded, and fills the TownHub and PlayerFacts slots through which other code asks
 * about missions. The slots are filled once at installation, but the answers are worked out at
 * each call. After a map load, rewards still owed are paid as soon as the map is ready and no
 * scene is owed.
 */
#include "game/city/missions/Install.h"

#include "game/city/buildings/BuildingManager.h"
#include "game/city/missions/ChapterReward.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/windows/MapUIMessageBox.h"
#include "game/city/windows/UIChangeName.h"
#include "game/city/windows/UIMaterialDetail.h"
#include "game/city/windows/UIMission.h"
#include "game/city/windows/UIMissionList.h"
#include "game/city/windows/UINoStar.h"
#include "game/city/windows/UIRestaurantChangeName.h"
#include "game/core/app/GameHubs.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/player/LocalUser.h"
#include "game/core/states/MapState.h"
#include "game/core/text/Tip.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

void OpenMissions()
{
    const size_t missions = MissionManager::Instance->CurrentMissions().size();
    if (missions > 1)
        Windows().Pop<UIMissionList>();
    else if (missions == 1)
        UIMission::PopFirst();
    else
        Tip::Show("UIMission_AllMended");
}

std::vector<int> ChapterNpcs()
{
    // The manager may not exist yet when this is asked. That gives an empty list, as do a player
    // without current missions and a chapter without a reward row.
    if (!MissionManager::Instance || MissionManager::Instance->CurrentMissions().empty())
        return {};
    const auto* chapter = MissionManager::Instance->GetChapterReward(MissionManager::Instance->CurrentChapter());
    return chapter ? chapter->m_listNpcs : std::vector<int>();
}

void OnMapLoaded()
{
    MissionManager::Instance->RefreshCurrentMissions();
    if (BuildingManager::Instance->IsBuildingGroupUnlock(BuildingManager::RestaurantGroup))
        LocalUser::Current()
            ->SetGiveRestaurantName(); // old saves, whose game ended in its story, have not asked for it
    // Waits for an owed scene too, since its mission may be the one that finished the chapter; the
    // reward window then comes after that scene.
    Timer::AddDelayFunc([] { return MapState::IsInitOver() && !MissionManager::Instance->OwedScene(); },
                        {*MissionManager::Instance, &ChapterReward::PayAllOwed});
}

void AnswerLowerRooms()
{
    // The lambdas that use this reference look at Instance itself on each call, not at its value
    // now. Without a manager they answer false or 0.
    const auto& missions = MissionManager::Instance;
    PlayerFacts::Instance->LastChapter.Fill(&MissionManager::GetPreChapterMaxID);
    PlayerFacts::Instance->IsFinishMission.Fill(
        [&](int chapter, int step) { return missions && missions->IsFinishMission(chapter, step); });

    TownHub& town = *TownHub::Instance;
    town.ChapterProgress.Fill([&] { return missions ? missions->ChapterProgress() : 0; });
    town.CanDoMissionCount.Fill([&] { return missions ? missions->GetCanDoMissionCount() : 0; });
    town.CountMissions.Fill([&](int progress, const std::string& finished) {
        return missions ? missions->CountFinished(progress, finished) : 0;
    });
    town.ChapterNpcs.Fill(&ChapterNpcs);
    town.OpenMissions.Fill(&OpenMissions);
    town.OpenFirstMission.Fill(&UIMission::PopFirst);
    town.OpenNoStar.Fill([] { Windows().Pop<UINoStar>(); });
    town.ChangeName.Fill([](int nameType, Callback<> onHide) {
        // The window gets its name type and callback before PopSub brings it up.
        const Ref<UIChangeName> window = Windows().Get<UIChangeName>();
        window->Set(UIChangeName::NameType(nameType), std::move(onHide), true);
        Windows().PopSub(window);
    });
}

} // namespace

void InstallMissions(GameHubs& hubs)
{
    RegisterWindow<UIMission>();
    RegisterWindow<UIMissionList>();
    RegisterWindow<UINoStar>();
    RegisterWindow<UIMaterialDetail>();
    RegisterWindow<MapUIMessageBox>();
    RegisterWindow<UIChangeName>();
    RegisterWindow<UIRestaurantChangeName>();

    hubs.mapLoaded.Fill("MissionManager", &OnMapLoaded);
    AnswerLowerRooms();
}

} // namespace fernhill
