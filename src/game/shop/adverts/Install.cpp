/*
 * Connects the adverts to the game by filling slots of the hubs with functions that are called
 * later. InstallAdverts registers the mock advert's window, then has the ad adapter and the
 * interstitials wired up, and adds the checks of the advert rules. The adapter is reached in two
 * ways: through Adapter() for levels, consent and the purchase tag, and through GameApp::Ads for
 * tracking and showing, where null means not started. The hubs must exist before.
 */
#include "game/shop/adverts/Install.h"

#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/BootHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/player/LocalUser.h"
#include "game/shop/adverts/ExemptAdsManager.h"
#include "game/shop/adverts/PosterNetwork.h"
#include "game/shop/adverts/UIMockADS.h"
#include "game/shop/store/StoreCheck.h"
#include "services/ads/AdsPlaySetting.h"
#include "services/ads/ApplovinAdapter.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

// It exists from the start of the program; GameApp::Ads is set only once it has started.
AdsAdapter& Adapter()
{
    return *GameSDKManager::Get<ApplovinAdapter>();
}

void TrackOnce(const std::string& point)
{
    // A point whose bits are set is already tracked and is not tracked a second time.
    if (GameApp::Ads && !GameApp::Ads->HasLogicalPointBits(point))
        GameApp::Ads->TrackLogicPoint(point);
}

void ShowAds(const std::string& point, Callback<> watched)
{
    TrackOnce(point); // after a skipped advert its button is still there, but no longer tracked
    // Before the adverts have started nothing happens, and watched is not called.
    if (GameApp::Ads)
        GameApp::Ads->ShowAds(point, std::move(watched));
}

void InstallAdapter(GameHubs& hubs)
{
    // The adapter takes ownership of the PosterNetwork. Adapter() uses the result of Get without a
    // test, so this has to run before the callbacks below.
    BootHub::Instance->adapters.Fill(
        "AdMediation", [](GameApp&) { GameSDKManager::Prepare<ApplovinAdapter>(std::make_unique<PosterNetwork>()); });
    // The level is taken from the player once at the start; later changes come through levelUp.
    hubs.startManagers.Fill("AdsAdapter",
                            [](GameSession&) { Adapter().LoadLevel(LocalUser::Current()->MergeLevel()); });
    hubs.newDay.Fill("AdsAdapter", [](int) { AdsPlaySetting::Instance->RefreshPerDay(); });
    hubs.levelUp.Fill("AdsAdapter", [](int level) { Adapter().SetLevel(level); });
    // A purchase of any kind sets the tag, not just the ad-free card. ExemptAdsManager::IsOpenAble
    // takes it back when 15 days have passed since the last one.
    hubs.mapWindows.Fill("AdsAdapter.TagPurchase", [] {
        GamePurchase::Instance->OnAfterBuySuccess.Add(
            {*GameSession::Instance, [](const GamePurchase::PurchaseOrder&) { Adapter().TagPurchase(); }});
    });

    ServicesHub& services = *ServicesHub::Instance;
    services.IsAdvertReady.Fill([](const std::string& point) { return GameApp::Ads && GameApp::Ads->IsActive(point); });
    // Callers get a regular result even before the adverts have started: AdsNotFill.
    services.AdvertResult.Fill([](const std::string& point) {
        return GameApp::Ads ? GameApp::Ads->GetResult(point) : ShowResult::AdsNotFill;
    });
    services.TrackLogicPoint.Fill(&TrackOnce);
    services.ShowAds.Fill(&ShowAds);
    services.SendAcceptGdpr.Fill([] { Adapter().SendAcceptGdpr(); });
}

void InstallInterstitials(GameHubs& hubs)
{
    hubs.startManagers.Fill("ExemptAdsManager", &Build<ExemptAdsManager>);
    hubs.newDay.Fill("ExemptAdsManager", IfThere(&ExemptAdsManager::PerDayLogic));
    BoardHub::Instance->HasInsertAds.Fill(&ExemptAdsManager::IsOpenAble);
    // The text must be a name from the enum, as value() relies on a match: "LevelUp" fits, while
    // the logic point "LevelUpgrade" does not.
    ServicesHub::Instance->TryShowInsert.Fill([](const std::string& point) {
        ExemptAdsManager::Instance->TryShowInsert(EnumFromName<ExemptAdsManager::InsertAdsPoint>(point).value());
    });
}

} // namespace

void InstallAdverts(GameHubs& hubs)
{
    RegisterWindow<UIMockADS>();
    // The key is refused while the mock advert is in a state other than Hide. When there is no
    // such window, nothing is refused.
    hubs.backKeyRefused.Fill("UIMockADS", [](UIWindow&) {
        const Ref<UIWindow> advert = UIWindowManager::Instance->TryGetWindow("UIMockADS");
        return advert && advert->State() != UIWindow::UIWindowState::Hide; // also while it hides for this very key
    });
    InstallAdapter(hubs);
    InstallInterstitials(hubs);
    ContentHub::Instance->CheckFields<AdsPlaySetting>();
    // The settings are dereferenced inside the lambda, so this check needs them when it runs and
    // not at installation.
    ContentHub::Instance->checks.push_back([] { return CheckAdvertRules(*AdsPlaySetting::Instance); });
}

} // namespace fernhill
