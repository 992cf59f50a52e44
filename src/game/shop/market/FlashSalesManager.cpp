/*
 * Runs the flash sale: it fills the slots from what the current orders ask for, sells them for
 * diamonds and renews them by countdown, payment or advert. DetectActive decides whether the sale
 * is open and starts the first goods and countdown. RefreshFlashItems is the one place that builds
 * the stock, materials first and boosters after them. Sell checks an offer before it takes
 * diamonds, and OnStockChange follows each sale or later renewal to save and to update the marks
 * on the orders. The goods live in m_archive, so pointers into them hold until the next renewal.
 */
#include "game/shop/market/FlashSalesManager.h"

#include "framework/time/CountDownManager.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/board_ui/windows/ItemWidgets.h"
#include "game/core/app/MessageName.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/tables/ShopTables.h"
#include "game/core/text/Tip.h"
#include "game/core/util/GameRandom.h"
#include "game/hud/Places.h"
#include "game/shop/purchase/Rounding.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

using FlashItem = FlashSalesManager::FlashItem;

constexpr char KEY_ARCHIVE[] = "FlashSalesArchive";
constexpr char KEY_COUNTDOWN[] = "FlashSalesCountdown";
constexpr char KEY_TOTAL[] = "TotalFlashSales";
// Countdowns are addressed by key and clock together, so starting, asking and listening must all
// use this one.
constexpr auto Clock = CountDownManager::CountDownType::Local;

const FlashSalesSettingData& Setting()
{
    return *FlashSalesSettingData::Instance;
}

template <class T>
const T& AnyOf(const std::vector<T>& list)
{
    // The list must not be empty: callers test that first. The upper bound of the range is
    // exclusive, so the size itself is not drawn.
    return list[GameRandom::Range(0, int(list.size()))];
}

bool IsSameChain(int itemId, int otherId)
{
    return MergeDataManager::GetMergeGroupId(itemId) == MergeDataManager::GetMergeGroupId(otherId);
}

// The first wish of each order, the most valuable order first.
std::vector<int> FirstWishes()
{
    std::vector<TaskItemPtr> orders = MergeTaskManager::Instance->GetCurrentTasks();
    // Sorts a local list, from the highest task value down. This decides which wishes get a slot
    // first in RefreshFlashItems.
    std::ranges::sort(orders, std::greater(),
                      [](const TaskItemPtr& order) { return MergeTaskManager::GetTaskValue(*order); });
    std::vector<int> wishes;
    for (const TaskItemPtr& order : orders) {
        // An order that asks for nothing is passed over, as front() on an empty list is undefined.
        if (!order->collects.empty())
            wishes.push_back(order->collects.front().mergeId);
    }
    return wishes;
}

int MaterialPrice(int itemId)
{
    // Rounds up, so a fraction costs a whole diamond: a ratio of 0.5 and a sell value of 5 give
    // 2.5, and the price is 3.
    return RoundToWhole(double(Setting().flashRatio) * MergeDataManager::Instance->GetItemSellValue(itemId),
                        Rounding::Up);
}

bool Pay(int price, const std::string& source)
{
    // A free refresh comes through here as well, with a price of 0. The tip appears when the
    // diamonds are refused, so callers need not tell the player themselves.
    const bool isPaid = LocalUser::Current()->UseDiamond(price, source);
    if (!isPaid)
        Tip::Show("UIShopView_NoDiamondTip");
    return isPaid;
}

// Saves the new stock at the end of the frame and updates the sale marks on the orders.
void OnStockChange()
{
    GameRewardManager::Instance->SaveAtFrameEnd();
    if (const Ref<UIMergeTop> orders = UIMergeTop::Existing(); orders && IsMainBoardPlaying())
        orders->RefreshAllUsingTaskItem();
}

} // namespace

FlashSalesManager::FlashSalesManager()
    : Single("重复的单例：FlashSalesManager"), m_archive(ArchiveLoader::Load<FlashSalesArchive>(KEY_ARCHIVE))
{
    // Registered before DetectActive, which may start the countdown that this listens to.
    CountDownManager::Instance->OnComplete(KEY_COUNTDOWN, Clock, {this, &FlashSalesManager::OnCountDownComplete});
    DetectActive();
}

void FlashSalesManager::SaveUserData()
{
    ArchiveLoader::Save(KEY_ARCHIVE, m_archive);
}

bool FlashSalesManager::IsOpenAble()
{
    return ModuleSwitch::Instance->FlashSales.IsActive() && LocalUser::Current()->MergeLevel() >= Setting().openLevel;
}

void FlashSalesManager::DetectActive()
{
    // Set before the next call, because TryRefreshFlashItems does nothing while the sale is
    // inactive.
    m_isActive = IsOpenAble();
    TryRefreshFlashItems();
    // A sale needs one entry for each grid. With 4 material and 2 booster grids, fewer than 6
    // entries close it, for example when no order had a wish and the stock stayed empty.
    if (m_archive.items.size() < Setting().materialGrids.size() + Setting().boosterGrids.size())
        m_isActive = false;
}

// ---- The slots

const FlashItem* FlashSalesManager::GetFlashItem(int index) const
{
    return index >= 0 && index < std::ssize(m_archive.items) ? &m_archive.items[index] : nullptr;
}

const FlashItem* FlashSalesManager::GetFlashItemById(int itemId) const
{
    // Sold-out slots are skipped, so when two slots hold the same item, the first one with stock
    // left is found. An inactive sale gives null whatever the stock.
    const auto found = std::ranges::find_if(
        m_archive.items, [&](const FlashItem& item) { return item.count > 0 && item.itemId == itemId; });
    return m_isActive && found != m_archive.items.end() ? &*found : nullptr;
}

bool FlashSalesManager::HasGroupItem(int itemId) const
{
    return m_isActive && std::ranges::any_of(m_archive.items, [&](const FlashItem& item) {
               // Looks for an earlier item of the same chain, by lower id. The item itself does
               // not count here; GetFlashItemById finds that one.
               return item.count > 0 && IsSameChain(item.itemId, itemId) && item.itemId < itemId;
           });
}

bool FlashSalesManager::IsUseful(const FlashItem& item)
{
    const auto leadsTo = [&](const MergeTask::CollectItem& wish) {
        // Unlike HasGroupItem, this includes the wished item itself. An item above the wish is not
        // useful, since merging only leads upwards.
        return IsSameChain(item.itemId, wish.mergeId) && item.itemId <= wish.mergeId;
    };
    return std::ranges::any_of(MergeTaskManager::Instance->GetCurrentTasks(), [&](const TaskItemPtr& order) {
        // Orders of the Sub type are left out, and any wish of the others counts, not just the
        // first as in FirstWishes.
        return order->type != MergeTask::TaskType::Sub && std::ranges::any_of(order->collects, leadsTo);
    });
}

std::string FlashSalesManager::GetTipIcon() const
{
    constexpr int FallbackSlots = 2; // the last ones: the boosters
    std::vector<int> useful, fallback;
    for (int i = 0, slots = int(m_archive.items.size()); i < slots; ++i) {
        const FlashItem& item = m_archive.items[i];
        if (item.count > 0 && IsUseful(item))
            useful.push_back(item.itemId);
        // With 6 slots this takes indexes 4 and 5. It relies on RefreshFlashItems adding the
        // boosters last.
        if (item.count > 0 && i >= slots - FallbackSlots)
            fallback.push_back(item.itemId);
    }
    // Boosters are a second choice, used when nothing in stock helps an order. If both lists are
    // empty the icon name is empty too, which also keeps AnyOf away from an empty list.
    const std::vector<int>& choice = useful.empty() ? fallback : useful;
    return choice.empty() ? std::string() : MergeDataManager::Instance->GetItemIcon(AnyOf(choice));
}

// ---- Selling

bool FlashSalesManager::Sell(int itemId, int price)
{
    const FlashItem* const item = GetFlashItemById(itemId);
    // The pointer lies inside the stock vector, so its distance from the start is the slot's
    // index. The null test comes first, and the other overload then checks the price.
    return item && Sell(int(item - m_archive.items.data()), itemId, price);
}

bool FlashSalesManager::Sell(int index, int itemId, int price)
{
    const FlashItem* const item = GetFlashItem(index);
    // The id and price are those the caller last saw. Comparing both stops a sale of different
    // goods, or at a different price, after a renewal.
    const bool isOffered = m_isActive && item && item->count > 0 && item->itemId == itemId && item->price == price;
    // Pay stands last in the condition, so diamonds are taken just for an offer that passed the
    // checks.
    if (!isOffered || !Pay(price, "FlashSale"))
        return false;

    MergeReward(MergeReward::RewardType::MergeItem, 1, itemId).Accept("FlashSale");
    GameRewardManager::Instance->Finished();
    OnBuySuccess(m_archive.items[index]);
    // Comes after the count went down, so that the marks on the orders are drawn from the new
    // stock.
    OnStockChange();
    return true;
}

void FlashSalesManager::OnBuySuccess(FlashItem& item)
{
    --item.count;
    // The total is stored before it is reported, so analytics gets a number that includes this
    // purchase.
    const int total = DB::GetInt(KEY_TOTAL) + 1;
    DB::SetInt(KEY_TOTAL, total);
    ShuShuSDK::SetUser_bug_flash_sale_times(total);
    ShuShuSDK::Track_get_item_source("FlashSales", item.itemId,
                                     ItemValueManager::Instance->GetDifficultyValue(item.itemId));
}

// ---- New goods

std::string FlashSalesManager::GetCountDownStr()
{
    return CountDownManager::Instance->GetCountDownStandardStr(KEY_COUNTDOWN, Clock);
}

bool FlashSalesManager::CanRefresh()
{
    // Material goods are derived from wishes. Without one, RefreshFlashItems would leave the stock
    // empty, so no refresh is sold.
    return !FirstWishes().empty();
}

int FlashSalesManager::GetRefreshPrice() const
{
    // With a setting of 2, archive counts 0 and 1 give a free refresh and a count of 2 costs
    // refreshPrice.
    return m_archive.freeRefreshTimes < Setting().freeRefreshTimes ? 0 : Setting().refreshPrice;
}

bool FlashSalesManager::BuyRefresh()
{
    // Read once, before ReduceFreeTimes: the same price is paid and then decides whether a free
    // refresh was used.
    const int price = GetRefreshPrice();
    if (!CanRefresh() || !Pay(price, "RefreshFlashSale"))
        return false;
    if (price == 0)
        ReduceFreeTimes();
    RefreshFlashItems();
    OnStockChange();
    return true;
}

void FlashSalesManager::RefreshForAdvert()
{
    RefreshFlashItems();
    OnStockChange();
    // The advert ends outside the board's own click handling, so the change is announced. After
    // BuyRefresh the board redraws by itself.
    MessageCenter::SendMessage(MessageName::ON_FLASHSALE_REFRESH);
}

void FlashSalesManager::RefreshFlashItems()
{
    std::vector<FlashItem>& items = m_archive.items;
    items.clear();
    const std::vector<int> wishes = FirstWishes();
    if (wishes.empty())
        return;

    for (size_t slot = 0; const FlashSalesSettingData::MaterialGrid& grid : Setting().materialGrids) {
        // Wishes are dealt out in turn and start over when there are more grids: 3 wishes and 4
        // grids give wishes 0, 1, 2 and 0 again.
        const auto [groupId, level] = MergeDataManager::ParseMergeId(wishes[slot++ % wishes.size()]);
        // The upper bound is exclusive, so 1 is added to let maxOffset itself be drawn: offsets 1
        // to 3 need a range from 1 to 4.
        const int offset = GameRandom::Range(grid.minOffset, grid.maxOffset + 1);
        // Offers an item some levels below the wish, but not below level 0: level 2 with offset 3
        // gives -1, which becomes 0.
        const int itemId = MergeDataManager::GetMergeId(groupId, std::max(level - offset, 0));
        items.push_back({.itemId = itemId, .count = grid.count, .price = MaterialPrice(itemId)});
    }
    for (const FlashSalesSettingData::BoosterGrid& grid : Setting().boosterGrids) {
        if (grid.items.empty())
            continue;
        const FlashSalesSettingData::BoosterItem& booster = AnyOf(grid.items);
        // A booster brings its own price from the table, while a material's price is worked out
        // from its sell value.
        items.push_back({.itemId = booster.itemId, .count = grid.count, .price = booster.price});
    }
}

void FlashSalesManager::TryRefreshFlashItems()
{
    // While a countdown runs, the goods loaded from the archive stay, so neither a restart nor a
    // new level deals new ones early.
    if (!m_isActive || CountDownManager::Instance->HasCountDown(KEY_COUNTDOWN, Clock))
        return;
    RefreshFlashItems();
    // A duration of 240 starts a countdown of 14400.
    CountDownManager::Instance->StartCountDown(KEY_COUNTDOWN, Setting().duration * 60.0, Clock);
}

// The next countdown begins with the next start or level.
void FlashSalesManager::OnCountDownComplete()
{
    RefreshFlashItems();
    OnStockChange();
    MessageCenter::SendMessage(MessageName::ON_FLASHSALE_REFRESH);
}

} // namespace fernhill
