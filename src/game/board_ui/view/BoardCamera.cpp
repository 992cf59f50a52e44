#include "game/board_ui/view/BoardCamera.h"

#include "game/core/player/GlobalVars.h"
#include "ui/screen/ScreenAdaption.h"
#include "ui/screen/WideScreen.h"

namespace fernhill {

namespace {

// The one of what lies on the board, and the one of what is dragged over the windows.
void Aim(Vec2 middle, float height)
{
    for (const Ref<Camera>& camera : GlobalVars::mergeRoot->GetAllInChildren<Camera>()) {
        if (camera->Target())
            continue;
        camera->SetHalfHeight(height / 2);
        camera->GetNode().SetPosition(middle);
    }
}

} // namespace

void AimAtTray(Vec2 trayMiddle)
{
    const ScreenAdaption& screen = *ScreenAdaption::Instance;
    if (!screen.IsWide())
        return AimAtScene();
    const WideScreen wide =
        WideScreen::Of({float(screen.GameScreen().GetWidth()), float(screen.GameScreen().GetHeight())});
    Aim(trayMiddle - wide.trayMiddle / wide.trayScale, WideScreen::Height / wide.trayScale);
}

void AimAtScene()
{
    const ScreenAdaption& screen = *ScreenAdaption::Instance;
    Aim({}, std::max(screen.GameHeight, screen.GameWidth / screen.Aspect()));
}

} // namespace fernhill
