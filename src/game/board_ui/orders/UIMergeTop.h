#pragma once

#include "game/board/play/MergePanels.h"
#include "game/board_ui/FootEntries.h"
#include "game/board_ui/orders/OrdersRow.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The orders panel above the board: one scrolling row with the side buttons, the features' entries and a cell for each
// order. Positions are in the world. One .cpp a theme, named in the section titles.
class UIMergeTop final : public UIWindow, public MergePanels {
public:
    class UITaskItem; // UITaskItem.h
    class UICollectItem;
    class UIRewardItem;
    class UIRankingReward;
    using Cell = std::shared_ptr<UITaskItem>;

    static Ref<UIMergeTop> Existing(); // none until somebody has asked Windows() for it

    // --- Orders (UIMergeTop.cpp). A cell is pending, then shown, queued for removal, vanishing and released.
    void OnTaskAdd(const TaskItemPtr& item);
    void OnTaskRemove(const TaskItemPtr& item);
    void OnTaskRemoveRefreshTask() override; // the queued cells vanish
    void RefreshNewTaskItem();               // the pending cells appear
    void RefreshAllUsingTaskItem();

    const std::vector<Cell>& TaskItems() const { return taskItems; } // as they are shown
    Cell GetTaskItem(const TaskItemPtr& taskItem) const;             // none without a cell
    Vec3 GetCollectPosition(const TaskItemPtr& taskItem, int collectIndex) const;

    // --- The row (UIMergeTop_Row.cpp, OrdersRow). It is sorted at most once a frame, the most complete order first.
    // While the mouse is over it, only orders that come or go move others.
    void TrySortItem() override { m_needSortItem = true; }
    bool IsSorting() const { return m_row.IsSliding(); }
    bool IsAtRest() const;             // a new button stands in its column
    void SetNotUpdate(bool suspended); // for the tutorial: no sorting and no scrolling

    // They wait for a requested sort. The completion also runs when a newer scroll takes over.
    void MoveScroll(int index, bool withAnim, Completion onComplete = {});
    void MoveScroll(Ref<Node> cell, bool withAnim, Completion onComplete = {});
    bool IsInView(const Node& part) const { return m_row.IsInView(part); }
    // To the last complete order, or to the row's beginning when there is none.
    void MoveScrollToOrders(bool withAnim, Completion onComplete = {});

    // For what happens at a feature's entry: the row scrolls there and, in the end, back to the orders. It stays where
    // it is while the mouse is over it or a "Serve" is in view, which the player may be aiming at.
    void VisitEntry(Ref<Node> entry, Completion onComplete);
    void EndVisit();
    Vec3 GetFlightEnd(const Node& part) const { return m_row.NearestInView(part); } // perhaps at the row's edge

    // --- The features' entries, by their place's name in BoardScreenHub (UIMergeTop_Row.cpp)
    Ref<Node> Content() const { return m_row.Content(); }
    Ref<Node> WeekTipPoint() const { return m_weekTipPoint; }
    void RefreshEntry(std::string_view name);
    void ShowEntry(Node& entry, bool shown); // the row makes room for it, or closes up
    void OnEntryReplaced();                  // the one that takes its place doesn't wait for the mouse to leave
    using UIWindow::AddClickEvent;           // guards an entry's button like the panel's own
    template <class T>
    T* GetEntry(std::string_view name) const // null while the place is empty
    {
        return dynamic_cast<T*>(FindEntry(name));
    }

    // --- Side buttons (UIMergeTop_Buttons.cpp)
    void RefreshItems();
    void RefreshActiveButtons();
    void RefreshEnergyBooster();
    void RefreshSkin();
    bool BuildBtnShowed() const { return buildBtnShowed; }
    Ref<Node> GetSkinTrans() const { return buttonSkin->GetNode(); }

    // --- The button of the gift area (UIMergeTop_Buttons.cpp)
    void RefreshGiftBtn(bool hideImg);
    bool RewardBtnShowed() const { return rewardBtnShowed; } // false also while an item flies into it
    Vec3 GetGiftBtnPos() const { return giftImg->GetNode().WorldPosition(); }
    void AddRewardToArea();
    // An item flies from the button to a cell of the board, or into the button.
    void OnAddRewardToMergeArea(const std::string& spriteName, Vec3 toPos, Completion flyCallBack);
    void OnAddReward(const std::string& spriteName, Vec3 fromPos, Completion callBack = {});

    // --- Handing in (UIMergeTop_HandIn.cpp). The board has paid already; this is the show.
    bool OnClickCollect(const std::vector<TaskItemPtr>& orders) override;
    void PlayCollect(int collectIndex, const TaskItemPtr& order, Position collectPos, bool fromBag,
                     bool isLast) override;
    void PlayCarCollect(int slot, int mergeId, Position from, Completion onComplete) override;
    void OnCollectFlyEnd(const TaskItemPtr& taskItem);

    // --- Nobody uses these yet: for flights and lessons that aim at an order, and taps that show who wants an item.
    Vec2 GetTaskScreenPoint(const TaskItemPtr& taskItem) const;
    TaskItemPtr GetBallTaskItem() const; // the order of the flying balloon, or none
    int GetBallTaskRole() const;         // its portrait, or 0
    Vec3 GetBuildBtnPos() const { return buildBtn->GetNode().WorldPosition(); }
    void PlayTrigger(int groupId, int level); // wanted items that this one leads to bounce

private:
    enum class EntryPlace { Side, BeforeOrders, AfterOrders, Overlay };
    struct Entry {
        std::string name;
        EntryPlace place;
        std::shared_ptr<OrdersPanelEntry> widget;
    };

    std::string GetUIName() const override { return "UIMergeTop"; }
    bool IsHud() const override { return true; }
    std::string GetPrefabRenderNodePath() const override { return "UI/Normal"; }
    bool TakesBackKey() const override; // to close an entry that lies over the orders, not to leave the board
    void OnBackKey() override;
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;

    // UIMergeTop.cpp
    void Listen();
    void RefreshNewItem();
    bool IsServing() const;
    void Vanish(const Cell& cell);
    void OnFinishTask(const MessageValue& cell); // it has become complete
    void OnLevelChange();
    void RefreshLittleGame();
    Cell FindBallCell() const;

    // UIMergeTop_Row.cpp
    void CreateEntries();
    void CreateEntries(const BoardScreenHub::PanelEntries& places, EntryPlace place);
    OrdersPanelEntry* FindEntry(std::string_view name) const;
    std::vector<Ref<Node>> EntryNodes(EntryPlace place) const;
    void SortItem();
    void SortLater();
    bool HasSorted() const; // unless it waits for the mouse
    bool KeepsPlaces() const;
    std::vector<Ref<Node>> SideButtons() const;
    void ArrangeRow();
    Task<> Scroll(Ref<Node> cell, bool withAnim, Completion onComplete);
    Task<> Visit(Ref<Node> entry, Completion onComplete);
    void ReturnToOrders();
    void ShowServe(); // scrolls to the last complete order or, without one, to "Build"
    bool ShowsServe() const;

    // UIMergeTop_Buttons.cpp
    void BindButtons();
    void RefreshLittleButton();
    void RefreshBuildButton();
    void RefreshPuzzleButton();

    // UIMergeTop_HandIn.cpp
    void ChargeRewardSteps(const TaskItemPtr& order);
    void FinishWithoutItems(const TaskItemPtr& order);

    OrdersRow m_row{this};
    Child<Node> defaultItem{this, "TaskItem(Clone)"}, m_weekTipPoint{this, "WeekTipPoint"};

    Child<Button> buildBtn{this, "BuildItem"}, puzzleBtn{this, "PuzzleItem"};
    Child<Label> buildCount{this, "BuildCount"}, puzzleCount{this, "PuzzleCount"};
    Child<Button> giftBtn{this, "GiftItems"};
    Child<Image> giftImg{this, "GiftIcon"};
    Child<Node> m_backCard1{giftBtn, "BackCard1"}, m_backCard2{giftBtn, "BackCard2"}, m_giftBadge{giftBtn, "Badge"};
    Child<Label> m_giftCount{this, "GiftCount"};
    Child<Button> littleBtn{this, "LittleItem"};
    Child<Image> m_imageLittleGameIcon{this, "ImageLittleGameIcon"}, m_imageLittleHeart{this, "ImageLittleHeart"};
    Child<Node> m_tfRedLittle{this, "LittleGameRedDot"};
    Child<Label> m_textLittleGameItemNum{littleBtn, "TextLittleGameItemNum"};
    Child<Label> m_textLittleGameTime{this, "TextLittleGameTime"}, littleHeart{this, "LittleHeart"};
    Child<Button> m_buttonEnergyBooster{this, "ButtonEnergyBooster"};
    Child<Image> m_imageEnergyBooster{m_buttonEnergyBooster, "Icon"};
    FootEntries m_extras{this, "Extras"};
    Child<Button> buttonSkin{this, "ButtonSkin"}, buttonGift{this, "ButtonGift"}, buttonAdsCard{this, "ButtonAdsCard"};

    std::vector<Cell> taskItems;     // shown
    std::vector<Cell> m_newItems;    // pending
    std::vector<Cell> m_removeItems; // queued for removal, and still among the shown
    std::vector<Entry> m_entries;
    std::vector<Subscription> m_orderEvents;

    bool m_needSortItem = false, m_bNotUpdate = false, m_isResized = false;
    bool buildBtnShowed = false, rewardBtnShowed = false;
    bool m_sortsLater = false, m_scrollsLater = false; // when the mouse has left the row
    bool m_isVisiting = false;                         // the row has scrolled to an entry, or for a lesson
};

} // namespace fernhill
