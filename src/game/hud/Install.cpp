/*
 * Connects the general windows, the map's counters and buttons and the reward displays to the
 * hubs, through which other code can reach them without including them. InstallHud registers
 * shared components and windows, then calls one function per group. Most of the work is put off:
 * the stored hooks run later, on a level-up, a tap or when the map is ready, and fetch their
 * windows then. Whatever they capture by reference must still exist at that time.
 */
#include "game/hud/Install.h"

#include "framework/states/StateUI.h"
#include "game/board/items/ItemManualManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/BootHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/attention/Glance.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/states/MapScene.h"
#include "game/core/states/MapState.h"
#include "game/core/text/Localization.h"
#include "game/hud/account/Install.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/dialogue/UILittleGameDialog.h"
#include "game/hud/energy/UIGetMoreHeart.h"
#include "game/hud/map/HudManager.h"
#include "game/hud/map/UIWorldMap.h"
#include "game/hud/messages/Prompts.h"
#include "game/hud/messages/UIGameNotice.h"
#include "game/hud/messages/UIGameTips.h"
#include "game/hud/messages/UIMask.h"
#include "game/hud/messages/UIMessageBox.h"
#include "game/hud/profile/UIChangeHead.h"
#include "game/hud/profile/UIUserInfo.h"
#include "game/hud/rewards/UILevelUp.h"
#include "game/hud/rewards/UIMergeLevel.h"
#include "game/hud/rewards/UINewItem.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "game/hud/settings/UIChangeLanguage.h"
#include "game/hud/settings/UISetting.h"
#include "game/hud/support/Install.h"
#include "game/hud/widgets/EffectModules.h"
#include "services/purchase/GamePurchase.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

// Counters that a pop-up has raised lie above everything else, too. What covers that pop-up is answered first: a
// message, a reward or the store's question.
bool IsRaisingPopUpCovered()
{
    // A window counts only if it is active, takes the back key and has the normal mode; the pop-up
    // alone does not make the answer true.
    const auto covers = [](const std::unique_ptr<UIWindow>& window) {
        return window->Activite() && window->TakesBackKey() && window->ShowMode() == UIWindow::WindowMode::Normal;
    };
    // Without a current pop-up nothing has raised the counters, so the answer is false even during
    // a purchase.
    return Windows().CurrentPop() &&
           (GamePurchase::IsBuying() || std::ranges::any_of(UIWindowManager::Instance->GetUIWindows(), covers));
}

void AskToSkipDownload(Callback<> confirmed)
{
    // The left button carries no callback, so the caller hears only of a confirmation.
    Windows()
        .Get<UIMessageBox>()
        ->SetTitle(Localization::Get("UI_Btn_SkipDownload"))
        .SetTips(Localization::Get("SkipDownload_Tip"))
        .SetLeftButton(nullptr, Localization::Get("UIBuild_Back"))
        .SetRightButton(std::move(confirmed), Localization::Get("UI_Btn_Confirm"))
        .ShowMessage();
}

void InstallMessages(GameHubs& hubs)
{
    RegisterWindow<UIMessageBox>();
    RegisterWindow<UIGameNotice>();
    RegisterWindow<UIGameTips>();
    RegisterWindow<UINewVersion>();
    RegisterWindow<UIPrivacyPolicy>();
    RegisterWindow<UIIOSGoToTracking>();

    hubs.popUpShowing.Fill("UIMask", &UIMask::OnPopUpShowing);
    hubs.popUpHiding.Fill("UIMask", &UIMask::OnPopUpHiding);
    hubs.tick.Fill("UIMask", &UIMask::Update);
    hubs.tell.Fill("UIGameTips", [](const std::string& text) {
        constexpr float ReadingTime = 2;
        Windows().Get<UIGameTips>()->ShowTextTips(text, ReadingTime);
    });
    hubs.backKeyRefused.Fill("UIMessageBox", [](UIWindow& window) { // until the box is answered or closed
        // While the box is active, every other window is refused the back key. The box itself is
        // let through, or that key could not close it.
        return UIWindowManager::Instance->IsActive<UIMessageBox>() && !dynamic_cast<UIMessageBox*>(&window);
    });

    HudHub::Instance->AskToSkipDownload.Fill(&AskToSkipDownload);
    BootHub::Instance->PopNewVersion.Fill([] { Windows().Pop<UINewVersion>(); });
    // This hook receives a text key and looks it up when the question is asked, whereas the tell
    // hook above gets finished text.
    BoardHub::Instance->AskMessageBox.Fill([](const std::string& textKey, Callback<> cancel, Callback<> confirm) {
        UIMessageBox& box = *Windows().Get<UIMessageBox>();
        box.SetTitle({})
            .SetTips(Localization::Get(textKey))
            .SetLeftButton(cancel)
            .SetRightButton(confirm)
            .ShowMessage();
        Glance::Instance->Begin(); // it comes in place of what the player has just done
    });
}

void InstallRewards(GameHubs& hubs)
{
    RegisterComponent<UIRewardItemModule>("UIRewardItemModule");
    RegisterWindow<UINewItem>();
    RegisterWindow<UILevelUp>();
    RegisterWindow<UIMergeLevel>();
    ContentHub::Instance->bundles.push_back(
        {.names = {"ui/ui_giftboxes"}, .withMap = Always(true), .autoLoadAtlas = false});

    // Both hooks lead to the same UINewItem: this one hands out the window, the next fills it with
    // rewards and moves the completion on into it.
    RewardHub::Instance->RewardWindow.Fill([] { return Windows().Get<UINewItem>(); });
    RewardHub::Instance->Show.Fill([](const RewardShow& show, Completion onComplete) {
        Windows().Get<UINewItem>()->SetRewards(show, std::move(onComplete));
    });
    hubs.levelUp.Fill("UILevelUp", [](int) { Windows().Get<UILevelUp>()->ShowLevelUp(); });
    // The hook above answers a level-up as it happens; this one lets the same window catch up once
    // the map is ready.
    hubs.mapReady.Fill("UILevelUp", [] { Windows().Get<UILevelUp>()->ShowOwed(); });
}

void InstallProfile()
{
    RegisterWindow<UIUserInfo>();
    RegisterWindow<UIChangeHead>();
    HudHub::Instance->open.Fill("UIUserInfo", [] { Windows().Pop<UIUserInfo>(); });
}

// The buttons that belong to no feature.
void InstallButtons(GameHubs& hubs)
{
    using N = MessageName;
    // A button's function returns its visibility, dot and progress as plain values, which go stale
    // when stars, diamonds or missions change. These lists name the messages after which the two
    // buttons need fresh ones.
    HudHub::Instance->refreshOn["m_buttonMission"] = {N::ON_STAR_ADD, N::ON_STAR_USE, N::ON_MISSION_CHANGE};
    HudHub::Instance->refreshOn["m_buttonBook"] = {N::ON_DIAMOND_ADD, N::ON_DIAMOND_USE, N::ON_STAR_ADD,
                                                   N::ON_STAR_USE};
    auto& buttons = HudHub::Instance->buttons;
    buttons["m_buttonMerge"] = [] {
        return HudButton{.visible = true, .tap = [] { MergeLogic::Instance->ShowMergeArea(); }};
    };
    buttons["m_buttonMission"] = [] {
        const TownHub& town = *TownHub::Instance;
        // The button is visible only when the hook has been filled, so that a tap finds something
        // to call.
        return HudButton{.visible = town.OpenMissions.IsFilled(),
                         .dot = town.CanDoMissionCount(),
                         .progress = town.ChapterProgress(),
                         .tap = [&town] { town.OpenMissions(); }};
    };
    buttons["m_buttonMap"] = [&hubs] {
        // With a single open map there is no other to choose, so the button appears from the
        // second on. The hubs object is captured by reference and must outlive the button.
        return HudButton{.visible = hubs.map->OpenMapCount() > 1, .tap = [] { Windows().Pop<UIWorldMap>(); }};
    };
    buttons["m_buttonBook"] = [] {
        // The tap calls through this reference later, so it must refer to the hub's own entry and
        // not to a local copy.
        const Hook<void()>& openBook = HudHub::Instance->open["UIItemBook"];
        return HudButton{.visible = ItemManualManager::IsOpen() && openBook.IsFilled(),
                         .dot = ItemManualManager::Instance->TotalCount(),
                         .tap = [&openBook] { openBook(); }};
    };
    buttons["m_buttonSetting"] = [] {
        return HudButton{.visible = true, .dot = ServicesHub::Instance->UnreadSupportCount(), .tap = [] {
                             Windows().Pop<UISetting>();
                         }};
    };
}

// During a new player's first story both stay hidden; the story shows them when it ends.
void InstallMap(GameHubs& hubs)
{
    RegisterWindow<UIResPanel>();
    RegisterWindow<UIWorldMap>();

    hubs.mapWindows.Fill("UIResPanel", [] {
        Windows().Get<UIResPanel>();
        Windows().Get<UINewItem>(); // brings the pictures of the gift boxes, which other windows show too
    });
    hubs.clickRefused.Fill("UIResPanel", [](UIWindow& window) {
        // The counters refuse clicks in two cases: in a story scene without a pop-up, and while
        // something covers the pop-up that raised them. Other windows fail the cast and are not
        // refused here.
        const bool isInScene = TownHub::Instance->IsStoryMode() && !Windows().CurrentPop(); // they show what it pays
        return dynamic_cast<UIResPanel*>(&window) && (isInScene || IsRaisingPopUpCovered());
    });
    hubs.mapReady.Fill("HudManager", [] {
        // The manager is created in story mode too; only showing it is put off.
        HudManager& hud = GameSession::Instance->Create<HudManager>();
        if (!TownHub::Instance->IsStoryMode())
            hud.Show();
    });
    hubs.mapReady.Fill("UIResPanel", [] {
        if (!TownHub::Instance->IsStoryMode())
            Windows().Get<UIResPanel>()->ShowPanel(GlobalVars::uiPopUpRenderNode);
    });
    hubs.lateMapTick.Fill("HudManager", IfThere(&HudManager::Update));
    // The lambda is there to drop the day number, which RefreshData does not take.
    hubs.newDay.Fill("HudManager", [](int) { IfThere (&HudManager::RefreshData)(); });
    // Until the map has been ready for the first time there is no manager, and the answer is
    // false.
    HudHub::Instance->IsPlaying.Fill([] { return HudManager::Instance && HudManager::Instance->IsPlaying(); });
}

} // namespace

void InstallHud(GameHubs& hubs)
{
    RegisterComponent<BuildingEffectModule>("BuildingEffectModule");
    RegisterComponent<UIEffectModule>("UIEffectModule");
    RegisterComponent<UIHudDotModule>("UIHudDotModule");
    RegisterComponent<UISubMapModule>("UISubMapModule");
    RegisterWindow<UISetting>();
    RegisterWindow<UIChangeLanguage>();
    RegisterWindow<UIGetMoreHeart>();
    RegisterWindow<UILittleGameDialog>();
    BoardHub::Instance->OpenGetMoreHeart.Fill([] { Windows().Pop<UIGetMoreHeart>(); });
    HudHub::Instance->open.Fill("UIChangeLanguage", [] { Windows().Pop<UIChangeLanguage>(); });

    // The groups store hooks and registrations, so one may use a window that another registers:
    // InstallRewards registers UINewItem, and a hook from InstallMap fetches it when the map's
    // windows are made.
    InstallMessages(hubs);
    InstallRewards(hubs);
    InstallMap(hubs);
    InstallButtons(hubs);
    InstallProfile();
    InstallSupport(hubs);
    InstallAccount(hubs);
    AddHudDevRows();
}

} // namespace fernhill
