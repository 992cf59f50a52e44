#pragma once

#include "framework/states/StateUI.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameManager.h"
#include "support/Game.h"
#include "tutorial/FtueSettingData.h"

namespace fernhill::tests {

// The little games on the real screen, played with a finger by somebody of level 8.
class LittleGamePlay : public testing::Test {
protected:
    // `week`: 0 for the first game of the rotation.
    explicit LittleGamePlay(int week = 0, Game::Pictures pictures = Game::WithPictures)
        : game(DateTime::Of(2026, 6, 2, 10) + TimeSpan::Days(7 * week), pictures)
    {
        game.RunToLogin();
        ReachLevel();
        game.RunToMap();
        CloseOffers();
    }

    // With the lesson of the game, which greets its player. All other lessons are finished.
    LittleGamePlay(DateTime start, Game::Lessons lessons) : game(start, Game::WithPictures, lessons)
    {
        game.RunToLogin();
        ReachLevel();
        std::vector<int> finished;
        for (const FtueSettingData::FtueSetting& group : FtueSettingData::Instance->ftueSettings) {
            for (const auto& lesson : group.Ftues) {
                if (lesson.id < FirstLesson || lesson.id >= FirstLesson + 3)
                    finished.push_back(lesson.id);
            }
        }
        DB::SetIntArray("FtueFinishedList", finished);
        game.RunToMap();
    }

    static LittleGameCtrl& Live() { return *LittleGameManager::Instance->GameCtrl; }
    static LittleMergeLogic& Board() { return *LittleMergeLogic::Instance; }

    static std::string Menu()
    {
        using enum LittleGameTheme::Kind;
        const LittleGameTheme::Kind kind = Live().Theme().GetKind();
        return kind == Ball ? "UIBallMenu" : kind == CollectItem ? "UICollectItemMenu" : "UIMergeChainMenu";
    }

    // Other features greet a player of this level too.
    void CloseOffers() { game.CloseOthers(); }

    void EnterFromTown()
    {
        game.Click("UIHud/m_buttonLittleGame");
        game.RunUntil([] { return LittleMergeLogic::Instance && Board().IsPlaying(); });
        game.Run(1);
    }

    void EnterFromOrders()
    {
        UIMergeTop::Existing()->MoveScroll(0, false);
        game.Run(0.1);
        game.Click("UIMergeTop/LittleItem");
        game.RunUntil([] { return Board().IsPlaying(); });
        game.Run(1);
    }

    // Taps through the reward window, if one is open.
    void CollectRewards()
    {
        for (int taps = 0; taps < 10 && Game::Pop() == "UINewItem"; ++taps) {
            game.Click("UINewItem/Board");
            game.Run(1);
        }
    }

    Game game;

private:
    static constexpr int FirstLesson = 40; // of the three kinds

    static void ReachLevel()
    {
        DB::SetInt("NewPlayerFinished", 1);
        DB::SetInt("MergeLevel", 8);
    }
};

} // namespace fernhill::tests
