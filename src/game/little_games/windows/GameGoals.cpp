/*
 * Translates the three kinds of little game into one list of goals and fills a window's places
 * with it. GoalsOf tries each kind in turn, and the GoalsIn for that kind reads which items there
 * are and what was reached. GoalSlots then shows the list without knowing the game; parts that a
 * layout lacks are skipped. The goals are a snapshot, so a window has to ask and fill again after
 * a change.
 */
#include "game/little_games/windows/GameGoals.h"

#include "framework/helpers/AppExtensions.h"
#include "game/board/items/MergeDataManager.h"
#include "game/little_games/kinds/LittleGameCtrl_Ball.h"
#include "game/little_games/kinds/LittleGameCtrl_CollectItem.h"
#include "game/little_games/kinds/LittleGameCtrl_MergeChain.h"

namespace fernhill {

namespace {

bool EndsRow(int index, int rowLength)
{
    // Indexes start at 0: in a row of 4, index 3 ends the row and gets no arrow.
    return (index + 1) % rowLength == 0;
}

std::vector<GameGoal> GoalsIn(const LittleGameCtrl_Ball& game)
{
    constexpr int RowLength = 4;
    std::vector<GameGoal> goals;
    const int group = game.GetConfig().collectGroupId;
    // The highest level is included, so a group with a highest level of 9 gives ten goals.
    for (int level = 0; level <= MergeDataManager::Instance->GetGroupMaxLevel(group); ++level) {
        const int itemId = MergeDataManager::GetMergeId(group, level);
        goals.push_back({itemId, game.IsCollected(itemId), !EndsRow(level, RowLength)});
    }
    return goals;
}

std::vector<GameGoal> GoalsIn(const LittleGameCtrl_MergeChain& game)
{
    constexpr int RowLength = 5;
    std::vector<GameGoal> goals;
    // The size of the list before the push is the index of the goal being added.
    for (const auto& target : game.GetConfig().collectItems)
        goals.push_back(
            {target.itemId, game.GetCollectState(target.itemId) > 0, !EndsRow(int(goals.size()), RowLength)});
    return goals;
}

std::vector<GameGoal> GoalsIn(const LittleGameCtrl_CollectItem& game)
{
    std::vector<GameGoal> goals;
    for (const auto& target : game.GetCollectConfigs()) {
        const auto* state = game.GetCollectState(target.itemId);
        // Until its first catch a target has no state, and it gets the ground of rarity 0 instead
        // of its own.
        goals.push_back({.itemId = target.itemId,
                         .isReached = state != nullptr,
                         .ground = game.Theme().GetRarityBg(state ? target.rarity : 0),
                         .stars = state ? state->star : 0});
    }
    return goals;
}

template <class Kind>
bool AddGoals(const LittleGameCtrl& game, std::vector<GameGoal>& goals)
{
    const auto* own = dynamic_cast<const Kind*>(&game);
    if (own)
        goals = GoalsIn(*own);
    // True when the game was of this kind, even if it has no goals; GoalsOf relies on this to
    // stop.
    return own;
}

} // namespace

std::string GameGoal::GetIcon() const
{
    return MergeDataManager::Instance->GetItemIcon(itemId) + (isReached ? "" : "_Grey");
}

std::vector<GameGoal> GoalsOf(const LittleGameCtrl& game)
{
    std::vector<GameGoal> goals;
    // The chain ends at the first kind that matches. A game of another kind leaves the list empty.
    AddGoals<LittleGameCtrl_Ball>(game, goals) || AddGoals<LittleGameCtrl_MergeChain>(game, goals) ||
        AddGoals<LittleGameCtrl_CollectItem>(game, goals);
    return goals;
}

// The other lists are built from m_slots, so it has to stay declared before them: members are
// initialized in the order of their declaration.
GoalSlots::GoalSlots(NamesChildren* owner)
    : m_slots(owner, "Item_", 1, Count),
      m_icons(m_slots, "m_imageIcon"),
      m_ids(m_slots, "m_textId"),
      m_arrows(m_slots, "m_imageArrow", NamesChildren::Optional),
      m_grounds(m_slots, "m_imageBg", NamesChildren::Optional),
      m_stars1(m_slots, "m_imageStar_1", NamesChildren::Optional),
      m_stars2(m_slots, "m_imageStar_2", NamesChildren::Optional),
      m_stars3(m_slots, "m_imageStar_3", NamesChildren::Optional)
{
}

void GoalSlots::Fill(const std::vector<GameGoal>& goals) const
{
    // Goes by the places, not the goals: places left over are hidden, and goals beyond the last
    // place are not shown.
    for (size_t i = 0; i < m_slots.size(); ++i) {
        m_slots[i]->SetActive(i < goals.size());
        if (i >= goals.size())
            continue;
        const GameGoal& goal = goals[i];
        SetSprite(m_icons[i], goal.GetIcon());
        // Numbered from 1 by position; this is not the item's id.
        m_ids[i]->SetText(ToText(i + 1));
        if (m_arrows[i])
            m_arrows[i]->SetActive(goal.hasArrow);
        if (m_grounds[i])
            SetSprite(m_grounds[i], goal.ground);
        // With 2 stars, the pictures 0 and 1 are switched on and the third is off. The count goes
        // on even where a layout has no such picture.
        for (int star = 0; const Children<Node>* stars : {&m_stars1, &m_stars2, &m_stars3}) {
            if ((*stars)[i])
                (*stars)[i]->SetActive(star < goal.stars);
            ++star;
        }
    }
}

} // namespace fernhill
