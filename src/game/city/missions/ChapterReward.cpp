#include "game/city/missions/ChapterReward.h"

#include "game/board/rewards/GameRewardManager.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/app/hubs/ServicesHub.h"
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
            ServicesHub::Instance->TryShowInsert("FinishRoom");
        });
        rewards.BoxId(GiftBox).SetTitle(RewardTitle::MapChapter).OnAllComplete(std::move(shown));
        rewards.Show(UIWindowManager::WindowMode::Pop);
    }
    rewards.Finished();
}

void ChapterReward::PayAllOwed()
{
    for (const int chapter : std::vector(MissionManager::Instance->OwedChapters()))
        Pay(chapter);
}

} // namespace fernhill
