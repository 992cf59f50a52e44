#pragma once

#include "framework/states/StateUI.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/rotation/LittleGameManager.h"
#include "support/Game.h"

namespace fernhill::tests {

// The little games on the real screen, played with a finger by somebody of level 8.
class LittleGamePlay : public testing::Test {
protected:
    // `week`: 0 for the first game of the rotation.
    explicit LittleGamePlay(int week = 0, Game::Pictures pictures = Game::WithPictures,
                            Game::Lessons lessons = Game::LessonsFinished)
        : game(DateTime::Of(2026, 6, 2, 10) + TimeSpan::Days(7 * week), pictures, lessons)
    {
        game.RunToMap();
        DB::SetInt("MergeLevel", 8);
        game.Restart();
        game.RunToMap();
        CloseOffers();
    }

    static LittleGameCtrl& Live() { return *LittleGameManager::Instance->GameCtrl; }
    static LittleMergeLogic& Board() { return *LittleMergeLogic::Instance; }
    static std::string PopUp() { return Windows().CurrentPop() ? Windows().CurrentPop()->Name() : ""; }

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

    Game game;
};

} // namespace fernhill::tests
