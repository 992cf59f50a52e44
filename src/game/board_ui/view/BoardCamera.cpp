#include "game/board_ui/view/BoardCamera.h"

#include "game/core/player/GlobalVars.h"
#include "ui/screen/ScreenAdaption.h"
#include "ui/screen/WideScreen.h"

namespace fernhill {

namespace {

float s_column = 0;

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

void AimAtTray(Vec2 middle, Vec2 size)
{
    constexpr float MainColumn = MainTray.x + 2; // less than what glows on the bench leaves
    const ScreenAdaption& screen = *ScreenAdaption::Instance;
    if (!screen.IsWide()) {
        s_column = 0;
        const bool isNarrow = screen.Aspect() < screen.DefaultAspect;
        return Aim({}, isNarrow ? screen.GameWidth / screen.Aspect() : screen.GameHeight);
    }
    const WideScreen wide = WideScreen::Current();
    const float zoom = std::min(MainTray.x / size.x, MainTray.y / size.y), scale = wide.trayScale * zoom;
    s_column = MainColumn / zoom;
    Aim(middle - wide.trayMiddle / scale, WideScreen::Height / scale);
}

float TrayColumn()
{
    return s_column;
}

} // namespace fernhill
