#include "game/events/ladder/Install.h"

#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/events/ladder/InfiniteRewardManager.h"
#include "game/events/ladder/UIInfiniteReward.h"
#include "game/shop/purchase/OpenOffer.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

bool IsOpen()
{
    return InfiniteRewardManager::Instance && InfiniteRewardManager::IsOpenAble();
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
    hubs.mapManagers.Fill("InfiniteRewardManager", Build<InfiniteRewardManager>);
    hubs.canOpen.Fill("InfiniteRewardManager", &InfiniteRewardManager::IsOpenAble);
    hubs.offers.Fill("EndLessGift", [](bool popSub) { return IsOpen() && OpenOffer<UIInfiniteReward>(popSub); });
    HudHub::Instance->buttons.Fill("InfiniteRewardBtn", &LadderButton);
}

} // namespace fernhill
