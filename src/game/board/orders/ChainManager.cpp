/*
 * Tracks the state of each producer chain, from not begun through in use to frozen or retired, and
 * how hard its products are to make. The constructor and OnLevelUp work the states out anew from
 * the tables, the board and the player's level, while CheckChainState starts a single chain at
 * once and TryDisuse completes a retirement. Order generation reads the result through
 * GetCurrentChains, GetChain and IsDisusedItem. Difficulty is kept apart from the states and
 * changes when a producer levels up.
 */
#include "game/board/orders/ChainManager.h"

#include "framework/helpers/GameDebug.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/AutoTaskManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/Tiers.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

using ChainState = ChainManager::UserChainState;

constexpr char KEY_USER_DATA[] = "UserChainData";

// The order ranks the states: waiting to retire beats frozen, and frozen beats in use. A
// disuseLevel below 1 means that the chain never retires by level, and a negative freezeGroupId
// means that nothing freezes it. Seeing the freezing group is enough, but the chain's own producer
// must have been obtained.
ChainState StateAt(const ChainSettingData::ChainTree& tree, int level)
{
    const MergeLogic& board = *MergeLogic::Instance;
    if (tree.disuseLevel >= 1 && level >= tree.disuseLevel)
        return ChainState::WaitDisuse;
    if (tree.freezeGroupId >= 0 && board.GetUserMergedInfo(tree.freezeGroupId, 0) >= UserMergeData::Seen)
        return ChainState::Freeze;
    return board.GetUserMergedInfo(tree.containerGroupId, 0) >= UserMergeData::Obtained ? ChainState::Using
                                                                                        : ChainState::None;
}

std::vector<int> GroupsIn(const std::vector<ChainManager::UserChain>& chains, ChainState state)
{
    std::vector<int> groups;
    for (const ChainManager::UserChain& chain : chains) {
        if (chain.state == state)
            groups.push_back(chain.groupId);
    }
    return groups;
}

bool Covers(const ChainSettingData::ChainTree& tree, int groupId)
{
    return std::ranges::find(tree.coverGroupId, groupId) != tree.coverGroupId.end();
}

// The yield of the lowest level that produces, without the top level; 1 when none does.
float BaseHardness(int groupId)
{
    const MergeDataManager& items = *MergeDataManager::Instance;
    for (int level = 0; level < items.GetGroupMaxLevel(groupId); ++level) {
        // Levels with an empty product list are skipped, as their yield would be 0.
        if (const auto* producer = items.GetContainerConfig(groupId, level); producer && !producer->products.empty())
            return ChainManager::GetContainerHard(*producer);
    }
    return 1;
}

} // namespace

ChainManager::ChainManager()
    : Single("重复的单例：NewChainManager"), m_userData(ArchiveLoader::Load<UserChainData>(KEY_USER_DATA))
{
    // The states must be current before the next line tells the storage which chains have retired.
    RefreshChainState(LocalUser::Current()->MergeLevel());
    ContainerStoreManager::Instance->CheckDisuseItem(GroupsIn(m_userData.userChains, ChainState::Disused));
}

void ChainManager::SaveUserData()
{
    ArchiveLoader::Save(KEY_USER_DATA, m_userData);
}

const ChainManager::UserChain* ChainManager::GetChain(int groupId) const
{
    // The pointer leads into the saved vector. RefreshChainState may add entries and move them, so
    // don't keep the pointer across that call.
    return FindEntry(m_userData.userChains, &UserChain::groupId, groupId);
}

ChainManager::UserChain* ChainManager::FindChain(int groupId)
{
    // The cast is valid because this method isn't const, so the entry itself may be changed.
    return const_cast<UserChain*>(GetChain(groupId));
}

// ---- States

void ChainManager::RefreshChainState(int level)
{
    for (const ChainSettingData::ChainTree& tree : ChainSettingData::Instance->chainTree) {
        UserChain* chain = FindChain(tree.containerGroupId);
        // A chain that is new in the table gets its entry here, which is why older saved data
        // needs no conversion.
        if (!chain)
            chain = &m_userData.userChains.emplace_back(UserChain{tree.containerGroupId});
        const ChainState state = StateAt(tree, level);
        // Disused is final: working the state out again would turn it back into WaitDisuse. An
        // unchanged state also stops here, so the events below are sent once for each change.
        if (chain->state == ChainState::Disused || chain->state == state)
            continue;
        chain->state = state;
        if (state == ChainState::Freeze || state == ChainState::WaitDisuse) {
            AnalyticsManager::LogEvent<AnalyticsGA>(Format("StartDisuse:{0}:{1}", chain->groupId, EnumName(state)));
            ShuShuSDK::Track_disuse_tree(chain->groupId, "Start", std::string(EnumName(state)));
        }
    }
    DB::SetInt("UnlockChainCount", GetUnlockChainCount());
}

void ChainManager::OnLevelUp()
{
    // The states are worked out for the level after the one that MergeLevel() returns. This comes
    // before TryDisuse, so a chain that reaches its disuseLevel now can retire in the same call.
    RefreshChainState(LocalUser::Current()->MergeLevel() + 1);
    TryDisuse();
    ContainerStoreManager::Instance->TryUnlockStoreGrid();
}

void ChainManager::TryDisuse()
{
    for (UserChain& chain : m_userData.userChains) {
        const int groupId = chain.groupId;
        // A chain retires once it waits for that, has no disuse order open and its producer has
        // reached the group's top level.
        if (chain.state != ChainState::WaitDisuse || MergeTaskManager::Instance->HasDisuseTask(groupId) ||
            MergeLogic::Instance->GetMaxInfoLevel(groupId) < MergeDataManager::Instance->GetGroupMaxLevel(groupId))
            continue;
        chain.state = ChainState::Disused;
        ContainerStoreManager::Instance->SetItemState(groupId, ContainerStoreManager::ItemState::Disused);
        AnalyticsManager::LogEvent<AnalyticsGA>("FinishDisuse:" + ToText(groupId));
        ShuShuSDK::Track_disuse_tree(groupId, "Finish", "");
        // At most one chain retires in each call; another that is ready waits for the next one.
        return;
    }
}

void ChainManager::CheckChainState(int groupId)
{
    UserChain* chain = FindChain(groupId);
    // Just a chain that hasn't begun moves on. Frozen and retired ones keep their state, and a
    // second call does nothing, so the chain's first order isn't requested twice.
    if (!chain || chain->state != ChainState::None)
        return;
    chain->state = ChainState::Using;
    // The automatic orders belong to MergeTaskManager, so without it the state changes but no
    // order is made.
    if (MergeTaskManager::Instance)
        MergeTaskManager::Instance->AutoTask().TryCreateChainTask(ChainSettingData::Instance->GetTree(groupId));
}

std::vector<int> ChainManager::GetCurrentChains() const
{
    if (std::vector<int> inUse = GroupsIn(m_userData.userChains, ChainState::Using); !inUse.empty())
        return inUse;
    Log::Error("容错处理", "没有当前正活跃的链,检查等级或配置是否正确");
    // With no chain in use, the ones not yet begun stand in, so that order generation still has
    // groups to choose from. This list can be empty too.
    return GroupsIn(m_userData.userChains, ChainState::None);
}

int ChainManager::GetUnlockChainCount() const
{
    // Frozen, waiting and retired chains count as unlocked, since just None is taken off.
    return int(m_userData.userChains.size() - GroupsIn(m_userData.userChains, ChainState::None).size());
}

bool ChainManager::IsDisusedItem(int groupId) const
{
    return std::ranges::any_of(m_userData.userChains, [groupId](const UserChain& chain) {
        if (chain.state != ChainState::Disused)
            return false;
        const ChainSettingData::ChainTree* tree = ChainSettingData::Instance->GetTree(chain.groupId);
        // A retired chain takes its producer and the groups it covers with it, even a group that a
        // chain still in use covers as well.
        return chain.groupId == groupId || (tree && Covers(*tree, groupId));
    });
}

int ChainManager::GetContainerId(int groupId)
{
    for (const ChainSettingData::ChainTree& tree : ChainSettingData::Instance->chainTree) {
        // If several chains cover the group, the first in the table wins.
        if (Covers(tree, groupId))
            return tree.containerGroupId;
    }
    return -1;
}

// ---- Difficulty

float ChainManager::GetContainerHard(const MergeData::ContainerItem& container)
{
    // The most valuable product decides which group is measured. With no products this is the end
    // iterator, but the loop below then doesn't run and never reads it.
    const auto mainProduct = std::ranges::max_element(container.products, {}, &MergeData::ProductItem::value);
    float yield = 0, total = 0;
    for (const auto& [mergeId, weight] : container.products) {
        const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
        total += float(weight);
        if (groupId == MergeDataManager::GetMergeGroupId(mainProduct->mergeId))
            yield += std::ldexp(float(weight), level);
    }
    return total > 0 ? yield / total : 0;
}

void ChainManager::OnContainerLevelUp(int groupId)
{
    UserChain* chain = FindChain(groupId);
    if (!chain)
        return;
    // The new level is taken as one above the best recorded so far, so this must run before that
    // record is updated.
    const int level = MergeLogic::Instance->GetMaxInfoLevel(groupId) + 1;
    const MergeData::ContainerItem* producer = MergeDataManager::Instance->GetContainerConfig(groupId, level);
    // A better yield means a lower difficulty: a base of 1 and a new yield of 1.25 give 0.8.
    const float difficulty = producer ? BaseHardness(groupId) / GetContainerHard(*producer) : 0;
    // A yield of 0 makes the division infinite or not a number, and a level without a producer
    // gives 0. In each case the earlier difficulty stays.
    if (!std::isfinite(difficulty) || difficulty <= 0)
        return;
    GameDebug::Log("NewChainManager", Format("组ID:{0} 当前最高等级:{1} 难度更新:{2}=>{3}", groupId, level,
                                             chain->difficulty, difficulty));
    chain->difficulty = difficulty;
}

float ChainManager::GetDifficultScore(int groupId) const
{
    const UserChain* chain = GetChain(groupId);
    // A stored 0 means that no difficulty has been set yet and counts as the neutral 1.
    const float difficulty = chain && chain->difficulty != 0 ? chain->difficulty : 1;
    GameDebug::Log("NewChainManager", Format("组ID:{0} 当前难度:{1}", groupId, difficulty));
    return difficulty;
}

float ChainManager::GetAverangeDifficult() const
{
    const std::vector<int> chains = GetCurrentChains();
    float sum = 0;
    for (const int groupId : chains)
        sum += GetDifficultScore(groupId);
    // Without chains the neutral 1 is returned, which also avoids dividing by zero.
    return chains.empty() ? 1 : sum / float(chains.size());
}

} // namespace fernhill
