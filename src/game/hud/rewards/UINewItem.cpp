#include "game/hud/rewards/UINewItem.h"

#include "bundles/GameBundleManager.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/attention/Glance.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/LocalUser.h"
#include "game/hud/Places.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/rewards/PrizeCard.h"
#include "game/hud/rewards/RewardFlights.h"
#include "game/hud/rewards/RewardGrid.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

using RewardType = MergeReward::RewardType;

// ---- Life

void UINewItem::OnCreate()
{
    GameBundleManager::LoadBundleAllSpriteAtlas("ui/ui_giftboxes");
    getBtn->OnClick({this, &UINewItem::PlayRewardsAnimation});
}

void UINewItem::SetRewards(const RewardShow& show, Completion onGetRewardComplete)
{
    m_show = show;
    m_show.rewards = RewardGrid::Merge(show.rewards);
    m_onGetRewardComplete = std::move(onGetRewardComplete);
    m_isWaiting = true;
    m_isFromBox = show.boxId > 0;
    m_isFresh = true;
    if (Activite())
        Refresh();
}

void UINewItem::OnPreShow()
{
    if (MapPopManager::Instance->HasLetGo()) // a chest has opened by itself
        MapPopManager::Instance->Surprise();
    Glance::Instance->Begin();
    Refresh();
}

// A window that was hidden without a tap must not leave the HUD waiting for its flow. One that is only covered by a
// sub-pop-up comes back with its rewards.
void UINewItem::OnHideOver()
{
    ClearGrid();
    const bool isCovered = std::ranges::count(Split(UIWindowManager::Instance->GetCurrentPopPath(), '_'), Name()) > 0;
    if (!m_isWaiting || m_isFresh || isCovered)
        return;
    m_isWaiting = false;
    AnnounceCounters();
    FinishFlow(std::move(m_onGetRewardComplete))();
}

std::span<const MergeReward> UINewItem::WaitingRewards() const
{
    if (m_isWaiting)
        return m_show.rewards;
    return {};
}

const MergeReward* UINewItem::FindReward(RewardType type) const
{
    const auto found = std::ranges::find(m_show.rewards, type, &MergeReward::type);
    return found == m_show.rewards.end() ? nullptr : &*found;
}

// ---- Collecting

void UINewItem::PlayRewardsAnimation()
{
    if (m_boxMoves.IsClosed())
        return;
    GameAudioManager::StopSound("sound_rewardjump");
    if (std::exchange(m_isFromBox, false))
        return OpenBox();

    m_isWaiting = false;
    SetActive(m_prompt, false);
    Completion finish = FinishFlow(CloseOrHandOver());
    if (m_show.needFlyEffect && (!m_items.empty() || HasNewHead()))
        return PlayFlyEffect(std::move(finish));
    if (m_show.refreshRes)
        AnnounceCounters();
    finish();
}

// Card packages open in a window of their own, which then runs the completion. Gives back the completion otherwise.
Completion UINewItem::CloseOrHandOver()
{
    Completion onComplete = std::move(m_onGetRewardComplete);
    const bool isPop = ShowMode() != WindowMode::Normal;
    if (FindReward(RewardType::CardPackage))
        HudHub::Instance->TryPopPackageWindow(isPop, onComplete);
    CloseThis();
    return onComplete;
}

Completion UINewItem::FinishFlow(Completion onComplete)
{
    return {*this, [this, onComplete = std::move(onComplete)]() mutable {
                // Otherwise the flow belongs to rewards that came during the flights.
                if (!m_isWaiting && RewardHub::Instance->IsPlaying())
                    GameRewardManager::Instance->Finished();
                onComplete();
            }};
}

// The flights go on after the window has closed; that of the last card ends the flow.
void UINewItem::PlayFlyEffect(Completion arrived)
{
    constexpr int MiddleRow = 4;
    AgileManager::Mode2("UINewItem_MaskAlpha", m_mask)->AutoOriginal().Play();
    RewardFlights::ShowTargets();

    std::vector<std::pair<MergeReward, Ref<Node>>> flights;
    if (HasNewHead())
        flights.emplace_back(*FindReward(RewardType::HeadSkin), m_imageHead->GetNode());
    for (const NewItemObj& item : m_items)
        flights.emplace_back(item.reward, PrizeCard(item.card).Icon());
    for (const auto& flight : flights) {
        const auto& [reward, icon] = flight;
        RewardFlights::Fly(reward, *icon, MiddleRow, &flight == &flights.back() ? std::move(arrived) : Completion());
    }
    Windows().Get<UIResPanel>()->RefreshAll();
}

void UINewItem::AnnounceCounters() const
{
    LocalUser::Current()->RefreshAddDiamond(0);
    LocalUser::Current()->RefreshAddStar(0);
    HeartManager::Instance->RefreshHeart();
    MessageCenter::SendMessage(MessageName::ON_EXP_CHANGE);
    if (IsMainBoardPlaying())
        HudHub::Instance->RefreshGiftBtn(false);
}

} // namespace fernhill
