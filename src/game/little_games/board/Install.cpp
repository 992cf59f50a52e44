/*
 * Connects the little board to the rest of the game: it registers the item bar, supplies the
 * factory for the board's view, and describes the map button that leads to the live game. The
 * button's functions keep no pointer to the game but ask Live each time.
 */
#include "game/little_games/board/Install.h"

#include "engine/canvas/Controls.h"
#include "framework/helpers/AppExtensions.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/LittleGameHub.h"
#include "game/core/util/NameFamily.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/board/LittleMergeView.h"
#include "game/little_games/board/UIMergeItemBarLittleGame.h"
#include "game/little_games/game/LittleGameManager.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

// Also names the parts that lessons point at.
const NameFamily Menus{NameFamily::Template, "{0}",
                       [] { return NameFamily::Of(LittleGameTheme::All(), &LittleGameTheme::GetMenuWindow); }};
const NameFamily Areas{NameFamily::Template, "{0}",
                       [] { return NameFamily::Of(LittleGameTheme::All(), &LittleGameTheme::GetAreaName); }};
const NameFamily Grounds{NameFamily::Picture, "{0}",
                         [] { return NameFamily::Of(LittleGameTheme::All(), &LittleGameTheme::GetLittleGameIconBg); }};

// Null both without a manager and without a current game, so callers need only one test.
LittleGameCtrl* Live()
{
    return LittleGameManager::Instance ? LittleGameManager::Instance->GameCtrl.get() : nullptr;
}

// Its ground is the theme's; a game with its own energy shows how much is left.
void ShowGame(Node& button)
{
    // Needs a live game: MapButton hands this function out only when there is one.
    LittleGameCtrl& game = *Live();
    const bool hasOwnEnergy = game.Config.heartType == HeartType::Local;
    SetSprite(FindComponent<Image>(button, "Disc"), Grounds(game.Theme().GetLittleGameIconBg()));
    const Ref<Image> energy = FindComponent<Image>(button, "m_imageLittleGameEnergy");
    // Switching the parent takes everything under it along. Picture and number are filled in
    // either case.
    SetActive(energy->GetNode().Parent(), hasOwnEnergy);
    SetSprite(energy, game.Theme().GetHeartIcon());
    FindComponent<Label>(button, "m_textLittleGameEnergy")->SetText(ToText(game.Heart->HeartCount()));
}

TimeLeft MapTime()
{
    return Live() ? Live()->GetTimeLeft() : TimeLeft();
}

// It stays when the time is up: a tap shows the result and begins the next game.
HudButton MapButton()
{
    LittleGameCtrl* const game = Live();
    if (!game)
        return {};
    return {.visible = true,
            .icon = std::string(game->Theme().GetLittleGameIcon()),
            .countdown = &MapTime,
            .tap =
                [] {
                    // Looked up again at the tap: the game seen when the button was built may be
                    // gone by then, and a captured pointer would dangle.
                    if (Live())
                        Live()->EnterGame();
                },
            .refresh = &ShowGame};
}

} // namespace

void InstallLittleBoard()
{
    RegisterWindow<UIMergeItemBarLittleGame>();
    // The constructor of LittleMergeLogic calls this factory, so Instance has to be set before
    // that constructor has finished.
    LittleGameHub::Instance->CreateView.Fill(
        [] { return std::make_unique<LittleMergeView>(*LittleMergeLogic::Instance); });
    // Both tables use the same key, so a renamed button has to change in both.
    HudHub::Instance->buttons["m_buttonLittleGame"] = &MapButton;
    HudHub::Instance->refreshOn["m_buttonLittleGame"] = {MessageName::ON_LITTLE_CTRL_CHANGE,
                                                         MessageName::ON_LITTLE_GAME_HEART_CHANGE};
}

} // namespace fernhill
