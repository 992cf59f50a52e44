#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/base/time/DateTime.h"
#include "framework/wiring/Instance.h"
#include "game/core/tables/TileMatchTables.h"

#include <span>

namespace fernhill {

// The player's stock of boosters and backgrounds. Changes of what is saved send ON_USER_ITEM_CHANGE.
class GameUserItemManager final : public Single<GameUserItemManager> {
public:
    enum class UserItemType { Normal, Time, FreeBox }; // lasts until used, expires, is never saved

    struct GameUserItem {
        GameItem Item = GameItem::None;
        int Count = 0; // an emptied entry stays in its list
        UserItemType Type = UserItemType::Normal;
        DateTime EndTime; // trusted UTC; the default means none

        TimeSpan LeftTime() const;

        DESCRIBED(GameUserItem, void, Item, Count, Type, EndTime)
    };

    struct UserItemData {
        std::vector<GameUserItem> m_normalItems, m_timerItems;
        std::vector<int> m_backGroundIds;

        DESCRIBED(UserItemData, void, m_normalItems, m_timerItems, m_backGroundIds)
    };

    GameUserItemManager();

    void ReloadItemData();
    void Save();
    void Update(); // removes expired entries, once a minute
    Signal<const std::vector<GameUserItem>&> OnItemTimeOut;

    // The entry that the next use draws from: a temporary one, the one that expires first, a lasting one; or none.
    GameUserItem* GetItem(GameItem item);
    int GetItemCount(GameItem item) const; // temporary ones count only during a stage
    static int GetItemCount(GameItem item, std::span<const GameUserItem> list);

    void AddItem(GameItem item, int count, int timeLimit, std::string_view source); // minutes; below 1 it lasts
    bool UseItem(GameItem item, int count, std::string_view source);                // entries are not combined

    // --- Nobody uses these yet: for a shop for backgrounds and boosters, and saves that travel in short form.
    int GetNormalItemCount() const; // of Remove3, Match3 and Resort
    int GetTotalItemCount() const;  // of all lasting entries
    void AddTemporaryItem(GameItem item, int count);
    void ClearTemporaryItem() { m_temporaryItem.clear(); }
    void AddBackGround(int id, std::string_view source);
    const std::vector<int>& GetBackGroundList() const { return userItemDatas.m_backGroundIds; }
    void ClearUserItem() { userItemDatas = {}; }
    // Between the saved text and its compact form; empty for an empty text.
    static std::string ConvertToCloudData(std::string_view text);
    static std::string ConverToClientData(std::string_view text);

private:
    UserItemData userItemDatas;
    std::vector<GameUserItem> m_temporaryItem;
    double lastUpdateTime = 0;
};

} // namespace fernhill
