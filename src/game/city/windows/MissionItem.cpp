#include "game/city/windows/MissionItem.h"

#include "framework/platform/GameAudioManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/play/TutorialGate.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/board_ui/orders/OrdersPanelEntry.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/windows/UIMission.h"
#include "game/city/windows/UINoStar.h"
#include "game/core/player/LocalUser.h"
#include "game/core/screens/UILoadingGame.h"
#include "game/core/states/MapState.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/story/StoryManager.h"

namespace fernhill {

namespace {

// Seconds
constexpr float AfterMapChange = 1.5f, AfterCosts = 0.2f, AfterRewards = 0.5f;

bool IsFree()
{
    return MissionManager::Instance->m_bDebugFinishMissionNotUserMaterial;
}

// The lorry fetches materials. On an upright screen, a waiting one may be out of view.
void ShowLorry()
{
    const Ref<UIMergeTop> panel = UIMergeTop::Existing();
    const auto* const lorry = panel ? panel->GetEntry<OrdersPanelEntry>("MaterialCar") : nullptr;
    if (lorry && lorry->GetTransform()->IsActive())
        panel->MoveScroll(lorry->GetTransform(), true);
}

// A lesson goes on at the board; it could not explain another window.
void ShowWhatIsShort(const MissionManager::Mission& mission)
{
    const bool hasStars = LocalUser::Current()->GetStar() >= mission.star;
    if (!hasStars && !TutorialGate::Current().IsRunning()) {
        Windows().Pop<UINoStar>();
        return;
    }
    Windows().ClosePop();
    MergeLogic::Instance->ShowMergeArea(false);
    if (hasStars)
        Timer::AddDelayFunc([] { return !MergeLogic::Instance->IsPlayingAnim(); }, {*MergeLogic::Instance, &ShowLorry});
}

void TakePrice(const MissionManager::Mission& mission)
{
    if (mission.star > 0)
        LocalUser::Current()->UseStar(mission.star, "MapMission");
    for (const MergeReward& need : mission.needs)
        MaterialItemManager::Instance->UseMaterial(need.mergeId, need.count);
}

} // namespace

void MissionItem::SelectItem()
{
    if (!m_uiMission.itemSelEnable || !CheckBundles())
        return;
    GameAudioManager::PlaySound("Button");
    if (!IsFree() && !MissionManager::CanPay(m_missionData))
        return ShowWhatIsShort(m_missionData);

    m_uiMission.itemSelEnable = false;
    if (MultiMapManager::Instance->IsNeedChangeMapBeforStory())
        ChangeMapFirst();
    else
        ExecuteMission();
}

// What is missing starts to download; the player taps again later.
bool MissionItem::CheckBundles() const
{
    const int chapter = m_missionData.chapter;
    if (chapter < MissionManager::FirstPreChapter)
        return MapState::Instance->CheckDownloadBundles1(MultiMapManager::GetMapIDByChapterID_JumpByDev(chapter));
    if (chapter > MissionManager::FirstPreChapter)
        MapState::Instance->CheckDownloadBundles0();
    return true;
}

// ---- The start

void MissionItem::ChangeMapFirst()
{
    const auto entered = [curtain = UILoadingGame::Show(), execute = Callback<>(this, &MissionItem::ExecuteMission)] {
        if (curtain)
            curtain->Hide();
        Timer::AddDelayFunc(AfterMapChange, execute);
    };
    MapState::Instance->ChangeMapToLoad(MultiMapManager::GetNeedLoadMapIndex(), entered);
}

void MissionItem::ExecuteMission()
{
    if (!Pay())
        return m_uiMission.CloseThis();
    StoryManager::Instance->StartStory(m_missionData.chapter, m_missionData.id);
    m_uiMission.notifyFsmStoryStartWhenClose = true;

    if (m_missionData.star == 0 && m_missionData.needs.empty())
        return FlyRewards();
    m_uiMission.LockEvent();
    m_uiMission.PlayFlyStarToDest({*this, [this] {
                                       m_uiMission.UnLockEvent();
                                       Timer::AddDelayFunc(AfterCosts, {this, &MissionItem::FlyRewards});
                                   }});
}

// Progress, price, rewards and the owed scene are one step and one save; all that follows is only shown. The map's
// state is not rebuilt here: the story unlocks the buildings, so that the player chooses their variants.
bool MissionItem::Pay() const
{
    MissionManager& missions = *MissionManager::Instance;
    if (!(IsFree() || MissionManager::CanPay(m_missionData)) || !missions.FinishMission(m_missionData))
        return false;
    if (!IsFree())
        TakePrice(m_missionData);

    for (const MergeReward& reward : m_missionData.rewards)
        reward.Accept("FromMapMission");
    GameRewardManager::Instance->Finished();

    missions.OweScene(m_missionData);
    missions.SaveData();
    GameApp::Instance->SaveGame();
    return true;
}

// The window closes a moment after the first arrival at a counter; without such a flight, after the last one.
void MissionItem::FlyRewards()
{
    const std::vector<MergeReward>& rewards = m_missionData.rewards;
    if (rewards.empty())
        return m_uiMission.CloseThis();

    const auto isItem = [](const MergeReward& reward) { return reward.type == MergeReward::RewardType::MergeItem; };
    const bool hasOnlyItems = std::ranges::all_of(rewards, isItem);
    const auto arrival = [this] {
        return Completion(*this, [this] { Timer::AddDelayFunc(AfterRewards, {&m_uiMission, &UIWindow::CloseThis}); });
    };
    for (size_t i = 0; i < rewards.size(); ++i) {
        if (!isItem(rewards[i]))
            m_uiMission.PlayFlyResToDest(i, rewards[i], arrival());
        else
            m_uiMission.PlayFlyMergeItemToMergeButton(i, hasOnlyItems && i + 1 == rewards.size() ? arrival() : nullptr);
    }
}

} // namespace fernhill
