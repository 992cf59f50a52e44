#pragma once

#include "../board_ui/BoardGame.h"
#include "../shop/ShopGame.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "game/core/states/MapState.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/shop/piggy/PiggyBankManager.h"

namespace fernhill::tests {

// The real game at level 7, with a running season and an empty pig.
class PassGame : public ShopGame {
public:
    using Ticket = BattlePassManager::Ticket;
    static constexpr int Bow = 4900, FirstPrize = 4904;

    explicit PassGame(Pictures pictures = NoPictures) : ShopGame(7, pictures) { OpenFeatures(*this); }

    // For a player who has yet to reach them.
    struct BeforeOffers {
        int level;
    };
    explicit PassGame(BeforeOffers start) : ShopGame(start.level) {}

    // After the level was set without a level-up.
    static void OpenFeatures(Game& game)
    {
        MapState::TryLoadBundle();
        game.RunUntil([] { return BattlePassManager::IsActive() && PiggyBankManager::CanShow(); });
    }

    static BattlePassManager& Manager() { return *BattlePassManager::Instance; }
    static BattlePassData& Season() { return Manager().CurrentData.value(); }
    static PiggyBankManager& Bank() { return *PiggyBankManager::Instance; }

    static int CostUpTo(int level)
    {
        int cost = -Season().exp;
        for (int from = Season().level; from < level; ++from)
            cost += BattlePassData::GetNextLevelExp(from);
        return cost;
    }

    void WaitFor(std::string_view window) { WaitUntilClickable(*this, window); }
    void WaitForControl()
    {
        RunUntil([] { return GameApp::Instance->CanControl(); });
    }

    void Collect(int mergeId)
    {
        BoardGame::Put({2, 6}, mergeId);
        Tap({2, 6});
        Tap({2, 6});
    }

    // Puts what the first order wants on the board and serves it.
    void ServeOrder()
    {
        for (int column = 1; const MergeTask::CollectItem& wish : Panel().TaskItems().front()->TaskItem()->collects) {
            for (int i = 0; i < wish.count; ++i)
                BoardGame::Put({column++, 5}, wish.mergeId);
        }
        BoardGame::Board().OnItemCountChange();
        Run(1.5);
        const Ref<Node> serve = Panel().TaskItems().front()->GetObject()->FindDeep("ButtonCollect");
        for (const auto phase : {Finger::Phase::Began, Finger::Phase::Ended})
            (*this)->Touch(phase, Canvas::OnScreen(*serve).Center());
    }

private:
    static UIMergeTop& Panel() { return *UIMergeTop::Existing(); }
};

} // namespace fernhill::tests
