/*
 * Shows the targets of a chain game and plays the show when one of them is made. OnTemplate binds
 * the nodes and sets the pictures, and Refresh sets what changes during play. PlaySendReward
 * queues a show that runs through Play, the rewards and OnRewardsShown, which ends it. Refresh and
 * Play read m_parts unchecked, so the template has to come first.
 */
#include "game/little_games/windows/UIMergeChainMenu.h"

#include "framework/helpers/AppExtensions.h"
#include "game/board/items/MergeDataManager.h"
#include "game/core/text/Localization.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "game/little_games/kinds/LittleGameCtrl_MergeChain.h"

namespace fernhill {

LittleGameCtrl_MergeChain& UIMergeChainMenu::Chain()
{
    // A cast to a reference throws when the live game is of another kind, so this menu may only be
    // opened for a chain game.
    return dynamic_cast<LittleGameCtrl_MergeChain&>(Game());
}

void UIMergeChainMenu::OnTemplate(Ref<Node> content)
{
    UICommonMenu::OnTemplate(content);
    m_parts.emplace(content);
    const auto& targets = Chain().GetConfig().collectItems;
    // Walks the ten nodes, not the targets: with 7 targets the last three nodes are switched off
    // and get no picture. Refresh walks the targets instead, so it relies on there being at most
    // ten.
    for (size_t i = 0; i < m_parts->goals.size(); ++i) {
        m_parts->goals[i]->SetActive(i < targets.size());
        if (i >= targets.size())
            continue;
        const std::string icon = MergeDataManager::Instance->GetItemIcon(targets[i].itemId);
        SetSprite(m_parts->icons[i], icon);
        SetSprite(m_parts->greys[i], icon + "_Grey");
    }
}

void UIMergeChainMenu::Refresh()
{
    UICommonMenu::Refresh();
    const LittleGameCtrl_MergeChain& chain = Chain();
    const auto& targets = chain.GetConfig().collectItems;
    for (size_t i = 0; i < targets.size(); ++i) {
        const bool isMade = chain.GetCollectState(targets[i].itemId) > 0;
        SetActive(m_parts->icons[i], isMade);
        SetActive(m_parts->greys[i], !isMade);
        m_parts->made[i]->SetActive(isMade);
        // At most one target gets this mark, and the isMade test keeps it off a target that the
        // index points at but that isn't made.
        m_parts->furthest[i]->SetActive(isMade && int(i) == chain.GetCollectIndex());
    }
    m_parts->progress->SetFillAmount(chain.GetCollectProgress());
    m_parts->prizeHint->SetText(
        Localization::Get(GetPrize().rewards.empty() ? "UILittleGame_AllWon" : "UILittleGame_StillToWin"));
}

// The box is open once the last target was made, whatever was left out.
UICommonMenu::Prize UIMergeChainMenu::GetPrize() const
{
    const bool isOpen = Chain().GetCollectProgress() >= 1;
    // Refresh chooses its hint by whether this list is empty.
    return {Game().Theme().GetRewardBoxId(), isOpen ? std::vector<MergeReward>() : Chain().GetCollectRewards()};
}

// ---- A target was made

void UIMergeChainMenu::PlaySendReward(Position cell)
{
    AddShow({*this, [this, cell] { Play(cell); }});
}

void UIMergeChainMenu::Play(Position cell)
{
    constexpr float BarTime = 0.5f;
    // Read once and captured, so that OnRewardsShown judges the target this show is about, even if
    // the index moves on meanwhile.
    const int index = Chain().GetCollectIndex();
    const auto showRewards = [this, index] {
        Refresh();
        ShowRewards(Game().Theme().GetRewardBoxId(), {*this, [this, index] { OnRewardsShown(index); }});
    };
    // No flight and no lock here, but this way also ends in OnRewardsShown, so EndShow is still
    // reached.
    if (!Activite()) // the player has left the board
        return showRewards();
    m_touch = LittleMergeLogic::Instance->HoldTouch();
    LittleMergeLogic::Instance->View().PlayCollect(cell, m_parts->goals[size_t(index)]->WorldPosition(),
                                                   {*this, showRewards});
    // The bar moves from its present fill while the picture flies; Refresh sets the share outright
    // once that has landed.
    Image& bar = *m_parts->progress;
    Tween::Value(
        bar, [&bar] { return bar.FillAmount(); }, [&bar](float share) { bar.SetFillAmount(share); },
        Chain().GetCollectProgress(), BarTime);
}

void UIMergeChainMenu::OnRewardsShown(int index)
{
    m_touch.Open();
    EndShow();
    // The index counts from 0: with ten targets, only index 9 brings up the finish window.
    if (index + 1 == int(Chain().GetConfig().collectItems.size()))
        LittleGameScreens::Current().Pop(LittleGameScreens::Window::Finish);
}

} // namespace fernhill
