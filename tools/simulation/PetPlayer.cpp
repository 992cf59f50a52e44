/*
 * Turns the user's coins into won heaps and pet levels: each round pays for the next heap, takes
 * its rewards, finishes a stage and claims the levels that it brought.
 */
#include "simulation/PetPlayer.h"

#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/RewardLoader.h"
#include "game/core/player/LocalUser.h"

namespace fernhill::simulation {

namespace {

// Coins; content/README.md says how they were measured.
int PriceOf(int heap)
{
    return heap <= 9 ? 48 : heap <= 30 ? 92 : 107;
}

} // namespace

void PetPlayer::Play()
{
    const int coins = LocalUser::Current()->TileCoin();
    m_pets.DetectActive();
    // Heaps are priced by their number from 1: with m_heaps at 9 the tenth is due, at 92 instead
    // of 48.
    while (m_pets.IsActive() && LocalUser::Current()->UseTileCoin(PriceOf(m_heaps + 1), "TileMatch")) {
        ++m_heaps;
        for (const MergeReward& reward : TileMatchConfig::Instance->rewards)
            reward.Accept("TileMatch");
        const int level = m_pets.GetPetLevel();
        m_pets.OnStageFinished(0);
        // From level 2 to 4, levels 2 and 3 are claimed.
        for (int passed = level; passed < m_pets.GetPetLevel(); ++passed, ++m_levels)
            m_pets.ClaimLevelReward(passed);
        if (m_pets.GetPetState() == PetManager::PetState::MaxLevel)
            m_pets.SetPetSelected(m_pets.GetMaxPetCount());
    }
    m_coins += coins - LocalUser::Current()->TileCoin();
    GameRewardManager::Instance->Finished();
}

} // namespace fernhill::simulation
