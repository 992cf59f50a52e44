/*
 * Keeps the player's items in three lists: lasting and timed ones, which are saved, and temporary
 * ones, which live outside userItemDatas and so never reach Save. Adding and using change the
 * lists in memory and announce it; nothing here writes them until Save is called. Update looks for
 * timed entries that have run out, reports them and then drops them. The two conversions work on
 * text alone and leave the stock as it is.
 */
#include "game/tile_match/rules/GameUserItemManager.h"

#include "framework/app/GameApp.h"
#include "framework/time/Timer.h"
#include "framework/wiring/MessageCenter.h"
#include "game/core/app/MessageName.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/tile_match/rules/TileMatchManager.h"

namespace fernhill {

namespace {

using GameUserItem = GameUserItemManager::GameUserItem;
using UserItemType = GameUserItemManager::UserItemType;

constexpr std::string_view SaveKey = "UserItemData";
constexpr double ScanInterval = 60; // seconds

// The compact form: an entry with its kind, type, count and end time in ticks, and the whole stock.
struct I {
    // Compact and Expand give these their meaning: t1 is the item, t2 its type, c the count. Both
    // enums are stored as numbers, so reordering their values would change what existing text
    // means.
    int t1 = 0, t2 = 0, c = 0;
    int64_t e = 0;

    DESCRIBED(I, void, t1, t2, c, e)
};
struct D {
    // The lasting entries, the timed ones and the background ids, in this order.
    std::vector<I> n, t;
    std::vector<int> b;

    DESCRIBED(D, void, n, t, b)
};

std::vector<I> Compact(const std::vector<GameUserItem>& items, bool withEndTime)
{
    std::vector<I> entries;
    for (const GameUserItem& item : items)
        entries.push_back({int(item.Item), int(item.Type), item.Count, withEndTime ? item.EndTime.ticks : 0});
    return entries;
}

std::vector<GameUserItem> Expand(const std::vector<I>& entries, bool withEndTime)
{
    std::vector<GameUserItem> items;
    // Brace order follows the fields of GameUserItem: item, count, type, end time. Entries without
    // an end time get zero ticks.
    for (const I& entry : entries)
        items.push_back({GameItem(entry.t1), entry.c, UserItemType(entry.t2), {withEndTime ? entry.e : 0}});
    return items;
}

// The entry with this item that expires first; null when none is in stock.
GameUserItem* FindInStock(std::vector<GameUserItem>& list, GameItem item)
{
    GameUserItem* found = nullptr;
    for (GameUserItem& entry : list) {
        // The strict comparison keeps the first of equals. Lasting entries all report zero time
        // left, so among them the first filled one wins; of two timed ones with 10 and 3 minutes
        // left, the second is found.
        if (entry.Item == item && entry.Count > 0 && (!found || entry.LeftTime() < found->LeftTime()))
            found = &entry;
    }
    return found;
}

bool IsExpired(const GameUserItem& entry)
{
    // Zero time left is not enough, because entries that aren't timed report zero as well. The end
    // time tells them apart.
    return entry.EndTime != DateTime{} && entry.LeftTime() == TimeSpan{};
}

void AnnounceChange()
{
    MessageCenter::SendMessage(MessageName::ON_USER_ITEM_CHANGE);
}

} // namespace

TimeSpan GameUserItemManager::GameUserItem::LeftTime() const
{
    // Clamped at zero, so an end in the past never gives a negative span.
    return Type == UserItemType::Time ? std::max(EndTime - GameApp::ProtectUTCTime(), TimeSpan{}) : TimeSpan{};
}

GameUserItemManager::GameUserItemManager() : Single("重复的单例：GameUserItemManager")
{
    ReloadItemData();
}

void GameUserItemManager::ReloadItemData()
{
    // Replaces the whole saved stock, so changes made since the last Save are lost. Temporary
    // entries stay.
    userItemDatas = ArchiveLoader::Load<UserItemData>(SaveKey);
}

void GameUserItemManager::Save()
{
    ArchiveLoader::Save(SaveKey, userItemDatas);
}

void GameUserItemManager::Update()
{
    const double now = Timer::GetSysTimeSinceStartUp();
    if (now - lastUpdateTime <= ScanInterval)
        return;
    lastUpdateTime = now;
    std::vector<GameUserItem> expired;
    std::ranges::copy_if(userItemDatas.m_timerItems, std::back_inserter(expired), IsExpired);
    if (expired.empty())
        return;
    // Listeners get a copy while the entries are still in stock, so a listener that adds timed
    // items does not disturb the vector it is reading.
    OnItemTimeOut(expired);
    std::erase_if(userItemDatas.m_timerItems, IsExpired);
}

// ---- Counting

GameUserItem* GameUserItemManager::GetItem(GameItem item)
{
    // The order of the lists is the order of use. The result points into a list, so a later add to
    // that list can invalidate it.
    for (auto* list : {&m_temporaryItem, &userItemDatas.m_timerItems, &userItemDatas.m_normalItems}) {
        if (GameUserItem* entry = FindInStock(*list, item))
            return entry;
    }
    return nullptr;
}

int GameUserItemManager::GetItemCount(GameItem item) const
{
    const bool isInStage = TileMatchManager::Instance && TileMatchManager::Instance->IsPlaying();
    return GetItemCount(item, userItemDatas.m_normalItems) + GetItemCount(item, userItemDatas.m_timerItems) +
           (isInStage ? GetItemCount(item, m_temporaryItem) : 0);
}

int GameUserItemManager::GetItemCount(GameItem item, std::span<const GameUserItem> list)
{
    int count = 0;
    for (const GameUserItem& entry : list)
        count += entry.Item == item ? entry.Count : 0;
    return count;
}

int GameUserItemManager::GetNormalItemCount() const
{
    return GetItemCount(GameItem::ItemInGame_Remove3) + GetItemCount(GameItem::ItemInGame_Match3) +
           GetItemCount(GameItem::ItemInGame_Resort);
}

int GameUserItemManager::GetTotalItemCount() const
{
    int count = 0;
    for (const GameUserItem& entry : userItemDatas.m_normalItems)
        count += entry.Count;
    return count;
}

// ---- Adding and taking

void GameUserItemManager::AddItem(GameItem item, int count, int timeLimit, std::string_view)
{
    if (timeLimit >= 1) {
        // Minutes become seconds: a limit of 30 ends 1800 seconds from now. Each timed grant gets
        // an entry of its own, because each has its own end.
        const DateTime end = GameApp::ProtectUTCTime().AddSeconds(60.0 * timeLimit);
        userItemDatas.m_timerItems.push_back({item, count, UserItemType::Time, end});
    } else if (GameUserItem* entry = FindInStock(userItemDatas.m_normalItems, item)) {
        // Only a filled entry is topped up: 2 plus 3 gives 5. FindInStock skips emptied ones, so
        // after the last one is used the next grant appends a new entry.
        entry->Count += count;
    } else {
        userItemDatas.m_normalItems.push_back({item, count, UserItemType::Normal});
    }
    AnnounceChange();
}

bool GameUserItemManager::UseItem(GameItem item, int count, std::string_view)
{
    GameUserItem* entry = item == GameItem::None ? nullptr : GetItem(item);
    // Only the entry next in line is asked. With 1 in a timed entry and 5 in a lasting one, a
    // request for 2 is refused and nothing changes.
    if (!entry || entry->Count < count)
        return false;
    entry->Count -= count;
    // Temporary entries are not part of the saved stock, so using them is not announced.
    if (entry->Type != UserItemType::FreeBox)
        AnnounceChange();
    return true;
}

void GameUserItemManager::AddTemporaryItem(GameItem item, int count)
{
    // Found by item alone, so an emptied temporary entry is filled again instead of a second one
    // being added.
    const auto entry = std::ranges::find(m_temporaryItem, item, &GameUserItem::Item);
    if (entry != m_temporaryItem.end())
        entry->Count += count;
    else
        m_temporaryItem.push_back({item, count, UserItemType::FreeBox});
}

void GameUserItemManager::AddBackGround(int id, std::string_view)
{
    userItemDatas.m_backGroundIds.push_back(id);
    AnnounceChange();
}

// ---- The compact form

std::string GameUserItemManager::ConvertToCloudData(std::string_view text)
{
    const std::optional<UserItemData> data = FromRecordJson<UserItemData>(text);
    // Text that can't be read gives an empty result, here and in the opposite direction.
    if (!data)
        return {};
    return ToObjectJson(
        D{Compact(data->m_normalItems, false), Compact(data->m_timerItems, true), data->m_backGroundIds});
}

std::string GameUserItemManager::ConverToClientData(std::string_view text)
{
    const std::optional<D> data = FromObjectJson<D>(text);
    return data ? ToRecordJson(UserItemData{Expand(data->n, false), Expand(data->t, true), data->b}) : "";
}

} // namespace fernhill
