/*
 * Shows the day's free gifts as cards, lets the player collect them directly or after an advert,
 * and lists what is inside a gift box. The board makes one UIRewardItem for each reward in the
 * table, up to GiftCount, and redraws them in Refresh. Both ways of collecting end in Claim, which
 * leaves crediting and the claimed flags to DailyRewardManager. OnUpdate drives the rest: the
 * change of day, the closing of an info panel and the countdown text.
 */
#include "game/shop/market/DailyDealBoard.h"

#include "engine/base/time/FrameTime.h"
#include "engine/base/values/Lists.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "framework/time/Period.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/rewards/RewardLoader.h"
#include "game/board_ui/windows/ItemWidgets.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/hud/rewards/RewardFlights.h"
#include "game/shop/market/DailyRewardManager.h"
#include "game/shop/market/UIShop.h"

namespace fernhill {

namespace {

// Counted in real time from OpenInfo; OnUpdate closes the panel after that.
constexpr double InfoSeconds = 3;

// The distinct items inside a gift; empty for any other reward.
std::vector<int> ContentOf(const MergeReward& reward)
{
    std::vector<int> ids;
    const auto [groupId, level] = MergeDataManager::ParseMergeId(reward.mergeId);
    const MergeData::GiftItem* const gift = MergeDataManager::Instance->GetGiftConfig(groupId, level);
    // A mergeId counts only in a reward of the MergeItem type; for other types the config found
    // above is ignored.
    if (reward.type != MergeReward::RewardType::MergeItem || !gift)
        return ids;
    for (const MergeData::ProductItem& product : gift->products) {
        // Keeps the order of first appearance: products 5, 7, 5 give 5, 7.
        if (!Contains(ids, product.mergeId))
            ids.push_back(product.mergeId);
    }
    return ids;
}

} // namespace

DailyDealBoard::DailyDealBoard(Ref<Node> node) : UIBase(node)
{
    for (int i = 0; i < GiftCount; ++i) {
        // A card without a reward in the table is hidden and gets no item. With one reward, card 0
        // is shown and card 1 is not.
        const bool hasGift = i < std::ssize(RewardLoader::GetDailyRewards());
        m_cards[i]->SetActive(hasGift);
        if (hasGift)
            m_rewardItems.emplace_back(m_cards[i], i, *this);
    }
}

void DailyDealBoard::Refresh()
{
    m_day = {GameApp::ProtectLocalTime()};
    // Renews the flags before the items read them through IsClaimed, or a new day would still show
    // yesterday's claims.
    DailyRewardManager::Instance->CheckRewardState();
    for (UIRewardItem& item : m_rewardItems)
        item.Refresh();
}

void DailyDealBoard::OnUpdate()
{
    // Refresh moves m_day to today, so this fires once for each change of day while the board is
    // updated.
    if (m_day.IsOver(GameApp::ProtectLocalTime()))
        Refresh();
    if (m_boardIndex != NoInfo && RealTime() - m_startTime > InfoSeconds)
        OpenInfo(NoInfo);
    m_textTime->SetText(GetCountdownStr(TimeLeftToday()));
}

void DailyDealBoard::OpenInfo(int index)
{
    m_boardIndex = index;
    m_startTime = RealTime();
    // Opening one panel closes the others, since just one index can match. NoInfo is -1 and
    // matches none, so it closes them all.
    for (int i = 0; i < std::ssize(m_rewardItems); ++i)
        m_rewardItems[i].ShowInfo(i == index);
}

// ---- One gift

DailyDealBoard::UIRewardItem::UIRewardItem(Ref<Node> node, int index, DailyDealBoard& board)
    : UIBase(node), m_index(index)
{
    // Safe to dereference: the board creates items just for indexes inside the reward table.
    const MergeReward& reward = *DailyRewardManager::GetReward(index);
    SetSprite(m_imageIcon, reward.GetRewardIcon());
    m_textCount->SetText(reward.GetCountStr());
    ListContent(reward);

    // Handed to the advert service, so the gift is claimed from its callback and not from the
    // click itself.
    const Callback<> watched(*this, [this] { Claim("Ads:"); });
    BindClick(m_buttonFree, {*this, [this] { Claim("Free:"); }});
    BindClick(m_buttonAds, [watched] { ServicesHub::Instance->ShowAds("DailyRewardPack", watched); });
    // These two go through the board, not the item, because the board knows which panel is open
    // and when it opened.
    BindClick(m_buttonInfo, {board, [&board, index] { board.OpenInfo(index); }});
    BindClick(m_buttonInfoBoard, {board, [&board] { board.OpenInfo(NoInfo); }});
}

void DailyDealBoard::UIRewardItem::ListContent(const MergeReward& reward)
{
    const std::vector<int> content = ContentOf(reward);
    SetActive(m_buttonInfo, !content.empty());
    for (const int mergeId : content) {
        // Copies the template entry under the same parent, once for each distinct item. The
        // constructor calls this once; a second call would add the entries again. The copy is
        // switched on by hand, so the template itself can stay hidden.
        const Ref<Node> entry = m_transItemObj->Copy(m_transItemObj->Parent());
        entry->SetActive(true);
        SetSprite(FindComponent<Image>(entry, "m_imageItemIcon"), MergeDataManager::Instance->GetItemIcon(mergeId));
    }
}

void DailyDealBoard::UIRewardItem::Refresh()
{
    const bool isClaimed = DailyRewardManager::Instance->IsClaimed(m_index);
    SetActive(m_textCollect, isClaimed);
    SetActive(m_buttonFree, !isClaimed);
    SetActive(m_halo, !isClaimed);
}

void DailyDealBoard::UIRewardItem::Claim(const std::string& source)
{
    // The free button and the advert callback both arrive here, perhaps one after the other. The
    // second finds the gift claimed and credits nothing, which matters because SendReward does not
    // check this itself.
    if (DailyRewardManager::Instance->IsClaimed(m_index))
        return;
    Windows().Get<UIShop>()->AllowNextClick(); // on the next gift
    DailyRewardManager::Instance->SendReward(m_index, source);
    // Follows SendReward, as it draws from the flag that was just set.
    Refresh();
    GameAudioManager::PlaySound("sound_buy");
    RewardFlights::FloatOff(m_imageIcon->GetNode());
}

} // namespace fernhill
