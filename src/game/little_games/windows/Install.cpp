/*
 * Makes the little games' windows known to the window system and connects them to the hubs through
 * which other code reaches them. A single function registers the component and window types, gives
 * the little game hub a way to get the screens object, and sets the rule for refusing clicks
 * during a catch.
 */
#include "game/little_games/windows/Install.h"

#include "game/core/app/GameHubs.h"
#include "game/core/app/hubs/LittleGameHub.h"
#include "game/little_games/windows/CatchRow.h"
#include "game/little_games/windows/GiftWindows.h"
#include "game/little_games/windows/InfoWindows.h"
#include "game/little_games/windows/LittleGameWindows.h"
#include "game/little_games/windows/UIBallMenu.h"
#include "game/little_games/windows/UIBallRewardTip.h"
#include "game/little_games/windows/UICollectItemGenerate.h"
#include "game/little_games/windows/UICollectItemMenu.h"
#include "game/little_games/windows/UIGetMoreHeartLittleGame.h"
#include "game/little_games/windows/UIMergeChainMenu.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

void InstallLittleGameWindows(GameHubs& hubs)
{
    RegisterComponent<CatchRow>("CatchRow");
    RegisterWindow<UIBallStart>();
    RegisterWindow<UIBallMenu>();
    RegisterWindow<UIBallRewardTip>();
    RegisterWindow<UIBallHelp>();
    RegisterWindow<UIBallGift>();
    RegisterWindow<UIBallFinish>();
    RegisterWindow<UIBallSettlement>();
    RegisterWindow<UIMergeChainStart>();
    RegisterWindow<UIMergeChainMenu>();
    RegisterWindow<UIMergeChainHelp>();
    RegisterWindow<UIMergeChainGift>();
    RegisterWindow<UIMergeChainFinish>();
    RegisterWindow<UIMergeChainSettlement>();
    RegisterWindow<UICollectItemStart>();
    RegisterWindow<UICollectItemMenu>();
    RegisterWindow<UICollectItemGenerate>();
    RegisterWindow<UICollectItemHelp>();
    RegisterWindow<UICollectItemGift>();
    RegisterWindow<UICollectItemFinish>();
    RegisterWindow<UICollectItemSettlement>();
    RegisterWindow<UIGetMoreHeartLittleGame>();
    RegisterWindow<UILittleGameEnergyGift>();

    // The static is built on the first call and lives until the program ends, so the hub gets the
    // same object each time and must not delete it.
    LittleGameHub::Instance->Screens.Fill([]() -> LittleGameScreens* {
        static LittleGameWindows windows;
        return &windows;
    });
    // Clicks are refused while the menu shows a catch. If the lookup gives null, nothing is
    // refused.
    hubs.clickRefused.Fill("UICollectItemMenu", [](UIWindow&) {
        const Ref<UIWindow> menu = UIWindowManager::Instance->TryGetWindow("UICollectItemMenu");
        return menu && menu.As<UICollectItemMenu>()->IsShowingCatch();
    });
}

} // namespace fernhill
