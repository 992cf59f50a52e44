#pragma once

#include "engine/canvas/Scrolling.h"
#include "game/core/states/MapState.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/shop/piggy/PiggyBankManager.h"
#include "play/board_ui/BoardGame.h"
#include "play/shop/ShopGame.h"
#include "support/Orders.h"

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

    // In long frames first: it may come minutes after another one.
    void WaitFor(std::string_view window)
    {
        for (int frame = 0; frame < 600 && Pop() != window; ++frame)
            GetProgram().Step(1. / 3);
        WaitUntilClickable(*this, window);
    }
    void WaitForControl()
    {
        RunUntil([] { return GameApp::Instance->CanControl(); });
    }

    static void ScrollTo(std::string_view row)
    {
        FindComponent<ScrollView>(Windows().CurrentPop()->transform)->ScrollTo(*Part(row));
    }

    void Collect(int mergeId)
    {
        BoardGame::Put({2, 6}, mergeId);
        Tap({2, 6});
        Tap({2, 6});
    }

    // Puts what the first order wants on the board and serves it.
    void ServeOrder() { GiveWantedAndServe(*this, UIMergeTop::Existing()->TaskItems().front()->TaskItem()); }
};

} // namespace fernhill::tests
