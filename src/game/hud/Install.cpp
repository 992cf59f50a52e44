#include "game/hud/Install.h"

#include "game/core/app/GameHubs.h"
#include "game/hud/messages/UIGameNotice.h"
#include "game/hud/messages/UIGameTips.h"
#include "game/hud/messages/UIMask.h"
#include "game/hud/messages/UIMessageBox.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

void InstallHud(GameHubs& hubs)
{
    RegisterComponent<UIRewardItemModule>("UIRewardItemModule");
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
    hubs.backKeyRefused.Fill("UIMessageBox",
                             [](UIWindow&) { return UIWindowManager::Instance->IsActive<UIMessageBox>(); });
}

} // namespace fernhill
