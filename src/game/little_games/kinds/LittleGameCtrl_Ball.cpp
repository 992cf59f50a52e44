/*
 * Turns what is made on the board of a ball game into goals, collected items and level points. A
 * new item is either one of the collect group, which is noted once, or a ball, which sets the goal
 * step. The step stays above 0 until OnBurst clears it, and meanwhile CanTapBubble refuses. Goals
 * bring points through AddBallExp, which passes them to the level track.
 */
#include "game/little_games/kinds/LittleGameCtrl_Ball.h"

#include "engine/base/values/Lists.h"
#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameScreens.h"

namespace fernhill {

// The track keeps references to the levels in this configuration and to two fields of the archive,
// so the configuration must outlive the controller.
LittleGameCtrl_Ball::LittleGameCtrl_Ball(const LittleGameConfig_Ball& config)
    : LittleGameKind(config), m_levels(Name, Theme(), config.levelConfigs, m_archive.exp, m_archive.level)
{
}

// ---- Items

void LittleGameCtrl_Ball::OnAddItem(Position cell, const Item& item)
{
    if (item.groupId == m_config.collectGroupId) {
        OnCollected(item);
    } else if (const auto ball = std::ranges::find(m_config.balls, item.MergeId()); ball != m_config.balls.end()) {
        // The place in the list of balls is the ball's stage: the second ball has index 1 and sets
        // goal step 2.
        OnBallMade(cell, int(ball - m_config.balls.begin()));
    }
    LittleGameScreens::Current().RefreshMenuWindow();
}

void LittleGameCtrl_Ball::OnBallMade(Position cell, int index)
{
    // Reads the step before SetGoalStep changes it: only a first ball made while none is in play
    // starts a round and asks the board to clear items into the bubble.
    if (index == 0 && m_archive.goalStep == 0) {
        GameAudioManager::PlaySound("sound_begin");
        Board()->TryMoveItemToBallBubble(cell);
    }
    SetGoalStep(index + 1);
}

void LittleGameCtrl_Ball::OnCollected(const Item& item)
{
    // An item made again stops here, so the group's highest item asks for the finish window only
    // the first time.
    if (IsCollected(item.MergeId()))
        return;
    m_archive.collectItems.push_back(item.MergeId());
    if (item.mergeLevel == MergeDataManager::Instance->GetGroupMaxLevel(item.groupId))
        TryPopFinishWindow("UIBallFinish");
}

bool LittleGameCtrl_Ball::IsCollected(int itemId) const
{
    return Contains(m_archive.collectItems, itemId);
}

// ---- Goals

void LittleGameCtrl_Ball::SetGoalStep(int step)
{
    m_archive.goalStep = step;
    LittleGameScreens::Current().PlayBall();
}

void LittleGameCtrl_Ball::OnBurst(Position cell)
{
    GameAudioManager::PlaySound("sound_goal");
    ++m_archive.goalTimes;
    // Set directly, since SetGoalStep would also call PlayBall, and a goal has its own show.
    m_archive.goalStep = 0;
    LittleGameScreens::Current().PlayGoal(cell);
    AddBallExp(cell, m_config.goalExp);
}

void LittleGameCtrl_Ball::AddBallExp(Position cell, int count)
{
    if (m_levels.AddExp(count))
        LittleGameScreens::Current().PlayAddExp(cell, count);
}

LittleGameCtrl::Item* LittleGameCtrl_Ball::GetContainer()
{
    Item& container = m_archive.container;
    // Built on the first request and kept in the archive, so later calls return the same item with
    // its products. After a configuration error the group stays -1, and the next call tries again.
    if (container.groupId != -1)
        return &container;
    const auto [groupId, level] = MergeDataManager::ParseMergeId(m_config.containerId);
    const auto* config = MergeDataManager::Instance->GetContainerConfig(groupId, level);
    if (!config) {
        Log::Error("LittleGameCtrl_Ball", Format("球类容器配置错误，Id:{0}", m_config.containerId));
        return nullptr;
    }
    container = Item(groupId, level);
    container.products = MergeDataManager::Instance->GetContainerProducts(groupId, level, config->times);
    return &container;
}

} // namespace fernhill
