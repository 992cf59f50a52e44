/*
 * Connects the ladder to the rest of the game by filling the hubs with its window, table check,
 * bundle, manager, offer and HUD button. The offer and the button go through IsOpen, which asks
 * for the manager first, as they may be called before it is built.
 */
#include "game/events/ladder/Install.h"

#include "game/core/app/GameSession.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/app/hubs/ShopHub.h"
#include "game/core/tables/RewardTables.h"
#include "game/events/ladder/InfiniteRewardManager.h"
#include "game/events/ladder/LadderCheck.h"
#include "game/events/ladder/UIInfiniteReward.h"
#include "game/shop/purchase/OpenOffer.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

bool IsOpen()
{
    return InfiniteRewardManager::Instance && InfiniteRewardManager::IsOpenAble();
}

bool OfferLadder(bool popSub, bool (*canPay)(int))
{
    if (!IsOpen())
        return false;
    const InfiniteRewardManager::InfiniteRewardItem& front = InfiniteRewardManager::Instance->GetInfiniteRewardItem(0);
    // A free front pack can be offered to anyone, a paid one if canPay accepts its purchase code.
    // OpenOffer stands last because it is the step that opens the window.
    return (front.IsFreeItem || canPay(front.purchaseId)) && OpenOffer<UIInfiniteReward>(popSub);
}

HudButton LadderButton()
{
    if (!IsOpen())
        return {};
    return {.visible = true, .countdown = &InfiniteRewardManager::GetCountDown, .tap = [] {
                Windows().Pop<UIInfiniteReward>();
            }};
}

} // namespace

void InstallLadder(GameHubs& hubs)
{
    RegisterWindow<UIInfiniteReward>();
    const auto isNear = [] { return PlayerFacts::IsNear(InfiniteRewardSettingData::Instance->openLevel); };
    ContentHub& content = *ContentHub::Instance;
    content.checks.push_back([] { return CheckLadder(*InfiniteRewardSettingData::Instance); });
    content.bundles.push_back(
        {.names = {"ui/ui_infinitereward"}, .withMap = &InfiniteRewardManager::IsOpenAble, .soon = isNear});

    hubs.mapManagers.Fill("InfiniteRewardManager", Build<InfiniteRewardManager>);
    // The key has to match the source name that BuyPack gives to the shop. A purchase credited
    // this way climbs under the same rule as in the window: its period must still be running.
    ShopHub::Instance->supplementBySource["InfiniteReward"] = [](const std::string&, int64_t period) {
        InfiniteRewardManager::Instance->OnPackPaid(period);
    };
    hubs.newDay.Fill("InfiniteRewardManager", [](int) { IfThere (&InfiniteRewardManager::OnInit)(); });
    hubs.offers.Fill("EndLessGift", &OfferLadder);
    HudHub::Instance->buttons["InfiniteRewardBtn"] = &LadderButton;
    // The level is listed too, since IsOpenAble compares it with the opening level.
    HudHub::Instance->refreshOn["InfiniteRewardBtn"] = {MessageName::ON_INFINITEREWARD_CHANGE,
                                                        MessageName::ON_LEVEL_CHANGE};
}

} // namespace fernhill
