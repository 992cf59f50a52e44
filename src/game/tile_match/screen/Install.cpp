#include "game/tile_match/screen/Install.h"

#include "bundles/GameBundleManager.h"
#include "framework/states/StateUI.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/tile_match/screen/UIGameTop.h"
#include "game/tile_match/screen/windows/UIAddStep.h"
#include "game/tile_match/screen/windows/UIGiveUp.h"
#include "game/tile_match/screen/windows/UINoTileCoin.h"
#include "game/tile_match/screen/windows/UIStageFinish.h"
#include "game/tile_match/screen/windows/UITileMatchHelp.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

void InstallTileScreen()
{
    RegisterWindow<UIGameTop>();
    RegisterWindow<UIAddStep>();
    RegisterWindow<UIGiveUp>();
    RegisterWindow<UINoTileCoin>();
    RegisterWindow<UIStageFinish>();
    RegisterWindow<UITileMatchHelp>();

    // Other games may pay coins before the bundle of the pets is loaded, and the counter can be tapped while they fly.
    HudHub::Instance->open.Fill("UINoTileCoin", [] {
        if (GameBundleManager::HasLoaded("ui/ui_tilematch"))
            Windows().Pop<UINoTileCoin>();
    });
}

} // namespace fernhill
