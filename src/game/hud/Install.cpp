#include "game/hud/Install.h"

#include "game/core/GameHubs.h"
#include "game/hud/UIGameNotice.h"
#include "game/hud/UIGameTips.h"
#include "game/hud/UIMask.h"
#include "game/hud/UIMessageBox.h"
#include "ui/UIWindowTypes.h"

namespace fernhill {

void InstallHud(GameHubs& hubs)
{
    RegisterWindow<UIMessageBox>();
    RegisterWindow<UIGameNotice>();
    RegisterWindow<UIGameTips>();

    hubs.popUpShowing.Fill("UIMask", &UIMask::OnPopUpShowing);
    hubs.popUpHiding.Fill("UIMask", &UIMask::OnPopUpHiding);
    hubs.tick.Fill("UIMask", &UIMask::Update);
    hubs.tell.Fill("UIGameTips", [](const std::string& text) {
        constexpr float ReadingTime = 2.5f;
        UIWindowManager::Instance->Get<UIGameTips>()->ShowTextTips(text, ReadingTime);
    });
    hubs.backKeyRefused.Fill("UIMessageBox", [](UIWindow&) { return UIWindowManager::Instance->IsActive<UIMessageBox>(); });
}

} // namespace fernhill
