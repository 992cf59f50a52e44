#include "game/city/missions/ChapterReward.h"

#include "game/board/rewards/GameRewardManager.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/attention/PerformanceManager.h"
#include "game/core/states/MapState.h"
#include "game/core/text/Localization.h"
#include "game/hud/messages/UIMessageBox.h"

namespace fernhill {

namespace {

constexpr char GoesOnKey[] = "TaleGoesOn"; // the player knows it

} // namespace

void ChapterReward::Pay(int chapter)
{
    constexpr int GiftBox = 4;
    constexpr auto ChapterEnd = PerformanceManager::PerformanceType::MapStoryChapterEnd;

    GameRewardManager& rewards = *GameRewardManager::Instance;
    if (!MissionManager::Instance->PayChapterReward(chapter))
        return;
    DB::SetInt(GoesOnKey, 1);
    if (rewards.HasReward()) {
        PerformanceManager::Instance->AddPerformance(ChapterEnd).SetAction([] {});
        Completion shown(*MissionManager::Instance, [] {
            PerformanceManager::Instance->FinishAll(ChapterEnd);
            Windows().ClearWindowStack();
        });
        rewards.BoxId(GiftBox).SetTitle(RewardTitle::MapChapter).OnAllComplete(std::move(shown));
        MapPopManager::Instance->Surprise(); // who taps through the talk before it goes on tapping
        rewards.Show(UIWindowManager::WindowMode::Pop);
    }
    rewards.Finished();
}

void ChapterReward::PayAllOwed()
{
    for (const int chapter : std::vector(MissionManager::Instance->OwedChapters()))
        Pay(chapter);
}

void ChapterReward::TellThatTheTaleGoesOn()
{
    constexpr int FirstNewChapter = 11;
    const MissionManager& missions = *MissionManager::Instance;
    if (missions.CurrentChapter() != FirstNewChapter || missions.ChapterProgress() > 0 || DB::HasKey(GoesOnKey))
        return;
    MapPopManager::Instance->Add("TaleGoesOn")
        .SetPriority(MapPopManager::PopPriority::High)
        .SetCondition(&MapState::IsMapRunning)
        .SetPop([] {
            Windows().Pop(UIMessageBox::Note(Localization::Get("UIMission_GoesOnTitle"),
                                             Localization::Get("UIMission_GoesOn"), "Icon_Missions"));
            DB::SetInt(GoesOnKey, 1);
        });
}

} // namespace fernhill
