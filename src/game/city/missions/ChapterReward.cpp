/*
 * Settles owed chapter rewards and presents them in the reward window. Pay first lets
 * MissionManager strike the debt, credit the reward and save; only then does it set up the window,
 * whose completion ends the chapter performance and clears the window stack. PayAllOwed runs Pay
 * over each debt.
 */
#include "game/city/missions/ChapterReward.h"

#include "framework/states/StateUI.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/attention/PerformanceManager.h"

namespace fernhill {

void ChapterReward::Pay(int chapter)
{
    constexpr int GiftBox = 4;
    constexpr auto ChapterEnd = PerformanceManager::PerformanceType::MapStoryChapterEnd;

    GameRewardManager& rewards = *GameRewardManager::Instance;
    if (!MissionManager::Instance->PayChapterReward(chapter))
        return;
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
    // Loops over a copy, because Pay has PayChapterReward erase from the very vector that
    // OwedChapters returns by reference.
    for (const int chapter : std::vector(MissionManager::Instance->OwedChapters()))
        Pay(chapter);
}

} // namespace fernhill
