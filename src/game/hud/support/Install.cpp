/*
 * Plugs the support feature into the game's hubs: windows, tables, the reward code manager, the
 * support adapter and the functions by which other modules open the windows or ask for unread
 * messages. The hubs receive functions, so what those look up, such as the AIHelperSDK, is needed
 * when they are called and not yet during the installation.
 */
#include "game/hud/support/Install.h"

#include "framework/states/StateUI.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BootHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/hud/support/ContactCodeSetting.h"
#include "game/hud/support/RewardCodes.h"
#include "game/hud/support/UIContactUs.h"
#include "game/hud/support/UIHelpCenter.h"
#include "game/hud/support/UISupport.h"
#include "services/support/AIHelperSDK.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

// The support service of a desktop: the help centre's window. An entrance is the name of a topic. Nobody writes back,
// so there are no messages.
class LocalSupport final : public SupportService {
    // Reports success at once, as there is no account to check.
    void Login(const std::string&, const std::string&) override { OnLogin(); }
    void FetchUnreadMessageCount() override { OnMessageArrival(R"({"msgCount": 0})"); }
    void Show(const std::string& entranceId) override
    {
        const Ref<UIHelpCenter> center = Windows().Get<UIHelpCenter>();
        // Set before the window is shown, because its OnPreShow reads the topic. "Offers" opens
        // that topic; a name that is no topic falls back to Playing.
        center->SetTopic(EnumFromName<HelpAnswers::Topic>(entranceId).value_or(HelpAnswers::Topic::Playing));
        Windows().PopSub(center);
    }
};

} // namespace

void InstallSupport(GameHubs& hubs)
{
    RegisterWindow<UIContactUs>();
    RegisterWindow<UISupport>();
    RegisterWindow<UIHelpCenter>();
    ContentHub::Instance->AddTable<HelpAnswers>();
    ContentHub::Instance->AddTable<ContactCodeSetting>();

    hubs.startManagers.Fill("RewardCodes", Build<RewardCodes>);
    BootHub::Instance->adapters.Fill(
        "CustomerSupport", [](GameApp&) { GameSDKManager::Prepare<AIHelperSDK>(std::make_unique<LocalSupport>()); });
    ServicesHub::Instance->UnreadSupportCount.Fill(
        [] { return GameSDKManager::Get<AIHelperSDK>()->GetUnReadMessageCount(); });
    // The settings window looks up this very name, and hides its support button when the entry
    // isn't filled.
    HudHub::Instance->open.Fill("UIContactUs", [] { Windows().Pop<UIContactUs>(); });
    HudHub::Instance->open.Fill("UISupport", [] { Windows().Pop<UISupport>(); });
}

} // namespace fernhill
