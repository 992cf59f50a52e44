/*
 * Moves the player between the merge board and a tile stage, and settles what a stage leaves
 * behind when it is paused, failed or finished. A request to enter or leave is noted in
 * m_waitingSwitch and carried out at once, or by a later OnUpdate when animations are running. The
 * stage itself is stored through PetManager, while the count of failures and the background live
 * in the manager's own archive.
 */
#include "game/tile_match/rules/TileMatchManager.h"

#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/states/MapState.h"
#include "game/core/text/Tip.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/map/HudManager.h"
#include "game/tile_match/pets/PetManager.h"
#include "game/tile_match/rules/MireoViews.h"

namespace fernhill {

namespace {

constexpr std::string_view ArchiveKey = "TileMatchArchive";
constexpr int BackgroundCount = 8;

// A saved stage that is damaged is dropped and loaded afresh.
std::optional<StageArchive> LoadPetStage()
{
    PetManager& pets = *PetManager::Instance;
    std::optional<StageArchive> stage = pets.GetCurrentPetStage();
    if (!stage || (stage->stageData && stage->stageData->IsPlayable()))
        return stage;
    pets.SaveCurrentPetStage(std::nullopt);
    return pets.GetCurrentPetStage();
}

void RefreshTileCoin()
{
    Windows().Get<UIResPanel>()->RefreshTileCoin();
}

} // namespace

TileMatchManager::TileMatchManager(ViewFactory createViews)
    : Single("重复的单例：TileMatchManager"),
      m_createViews(std::move(createViews)),
      m_archive(ArchiveLoader::Load<TileMatchArchive>(ArchiveKey))
{
}

TileMatchManager::~TileMatchManager() = default;

void TileMatchManager::SetViewFactory(ViewFactory createViews)
{
    // Takes effect with the next Enter; a running game keeps the views it was created with.
    m_createViews = std::move(createViews);
}

void TileMatchManager::OnUpdate()
{
    // While a switch waits, the game is not processed, so its rules do not advance in between.
    if (m_waitingSwitch != Switch::None)
        SwitchWhenCalm();
    else if (m_game)
        m_game->ProcessState();
}

void TileMatchManager::SaveUserData()
{
    ArchiveLoader::Save(ArchiveKey, m_archive);
    // A settled stage is not written, as that would put back one which OnStageFailed or
    // ReturnCoins has dropped.
    if (m_game && !m_game->IsSettled())
        PetManager::Instance->SaveCurrentPetStage(m_game->CreateStageArchive());
}

// ---- Entering and leaving

void TileMatchManager::EnterGame()
{
    // There is a single waiting request, so the latest one replaces any before it.
    m_waitingSwitch = Switch::Enter;
    SwitchWhenCalm();
}

void TileMatchManager::ExitGame()
{
    // Without a game there is nothing to unload, and a waiting Enter is cancelled.
    m_waitingSwitch = m_game ? Switch::Exit : Switch::None;
    SwitchWhenCalm();
}

// The merge board refuses to show or hide during these animations.
void TileMatchManager::SwitchWhenCalm()
{
    if (MergeLogic::Instance->IsPlayingAnim() || HudManager::Instance->IsPlaying())
        return;
    // The request is cleared before it is carried out, because Enter may call ExitGame, whose new
    // request must not be wiped afterwards.
    switch (std::exchange(m_waitingSwitch, Switch::None)) {
    case Switch::Enter: return Enter();
    case Switch::Exit: return Exit();
    case Switch::None: return;
    }
}

void TileMatchManager::Enter()
{
    const std::optional<StageArchive> stage = LoadPetStage();
    if (!stage) {
        Tip::Show("TileMatch_NoStage");
        return ExitGame(); // from the finish window there is no other way back
    }
    // A running game means the next stage follows directly: the merge board is hidden already, and
    // the old game is destroyed before the new one is created.
    if (m_game) {
        UnloadGame();
    } else {
        MergeLogic::Instance->HideMergeArea(true);
        HudManager::Instance->Hide();
        MapState::HideMapView();
    }
    m_game = MireoLogic::Create(*stage, m_createViews());
    RefreshTileCoin();
}

void TileMatchManager::Exit()
{
    UnloadGame();
    MergeLogic::Instance->ShowMergeArea();
    RefreshTileCoin();
}

// IsPlaying is false while the views hide.
void TileMatchManager::UnloadGame()
{
    // Needs a game. m_game is empty from here on, while the local owner keeps the object alive
    // until its unloading has returned.
    const std::unique_ptr<MireoLogic> game = std::move(m_game);
    game->UnloadGame();
}

// ---- How a stage ends

void TileMatchManager::OnStagePause()
{
    if (!m_game)
        return;
    m_game->SetGameFlow(MireoLogic::TGameFlow::EGameState_WaittingUserAction); // no moves while leaving has to wait
    // Has to precede ExitGame, which may destroy the game at once and leave nothing to save.
    SaveUserData();
    ExitGame();
}

void TileMatchManager::OnStageFailed()
{
    ++m_archive.failedTimes;
    PetManager::Instance->SaveCurrentPetStage(std::nullopt);
    ExitGame();
}

void TileMatchManager::OnStageFinished()
{
    // Hands over the number of failures and resets it, which also brings the continue price back
    // to the first one.
    PetManager::Instance->OnStageFinished(std::exchange(m_archive.failedTimes, 0));
    const std::vector<MergeReward>& rewards = TileMatchConfig::Instance->rewards;
    for (const MergeReward& reward : rewards)
        reward.Accept("FinishTileStage");
    if (!rewards.empty())
        GameRewardManager::Instance->Finished();
}

int TileMatchManager::GetContinueCost() const
{
    const std::vector<int>& prices = TileMatchConfig::Instance->continueCost;
    // Past the end of the list the last price stays: with 10, 20, 30, no failure costs 10 and five
    // failures cost 30. The list needs at least one price, or at throws.
    return prices.at(std::min(size_t(m_archive.failedTimes), prices.size() - 1));
}

int TileMatchManager::GetReturnCoins() const
{
    // The cast drops the fraction: a share of 0.5 of 25 coins returns 12.
    return m_game ? int(TileMatchConfig::Instance->failedReturn * float(m_game->GetCostCoins())) : 0;
}

// Drops the saved stage too, so that no save holds both the stage and its refund.
void TileMatchManager::ReturnCoins()
{
    PetManager::Instance->SaveCurrentPetStage(std::nullopt);
    // Has to run while the game still exists, since GetReturnCoins gives 0 without one.
    if (const int coins = GetReturnCoins(); coins > 0)
        LocalUser::Current()->AddTileCoin(coins, "TileGiveUp");
}

int TileMatchManager::GetStageId()
{
    // Falls back to 1 as long as there is no PetManager.
    return PetManager::Instance ? PetManager::Instance->GetPetStageId() : 1;
}

void TileMatchManager::NextBackground()
{
    // Wraps around, so 7 is followed by 0.
    m_archive.background = (m_archive.background + 1) % BackgroundCount;
}

} // namespace fernhill
