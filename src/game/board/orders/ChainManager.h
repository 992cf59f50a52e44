#pragma once

#include "framework/wiring/Instance.h"
#include "game/core/items/MergeData.h"

namespace fernhill {

// Which producer chains the player uses, and when they retire. Chains are named by their producer's group.
class ChainManager final : public Single<ChainManager> {
public:
    enum class UserChainState : uint8_t { None, Using, Freeze, WaitDisuse, Disused };
    friend ENUM_NAMES(UserChainState, None, Using, Freeze, WaitDisuse, Disused)

    struct UserChain {
        int groupId = 0;
        UserChainState state = UserChainState::None;
        float difficulty = 1; // falls as the producer gets better

        DESCRIBED(UserChain, void, groupId, state, difficulty)
    };
    struct UserChainData {
        std::vector<UserChain> userChains;

        DESCRIBED(UserChainData, void, userChains)
    };

    ChainManager();
    void SaveUserData();

    // --- States
    void RefreshChainState(int level);
    void OnLevelUp();                  // before the player's level rises
    void TryDisuse();                  // retires at most one chain
    void CheckChainState(int groupId); // an item of this group was obtained
    const UserChain* GetChain(int groupId) const;
    std::vector<int> GetCurrentChains() const; // in use; without any, those not yet begun
    int GetUnlockChainCount() const;
    bool IsDisusedItem(int groupId) const;  // belongs to a retired chain
    static int GetContainerId(int groupId); // the chain of an item group, or -1

    // --- Difficulty
    void OnContainerLevelUp(int groupId); // before the new level counts as obtained
    float GetDifficultScore(int groupId) const;
    float GetAverangeDifficult() const;
    static float GetContainerHard(const MergeData::ContainerItem& container); // main product for each tap, in level 0

private:
    UserChain* FindChain(int groupId);

    UserChainData m_userData;
};

} // namespace fernhill
