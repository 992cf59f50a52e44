#pragma once

#include "engine/base/calls/Lock.h"
#include "engine/base/calls/Signal.h"
#include "engine/base/tasks/Routine.h"
#include "game/board/play/BoardCells.h"
#include "game/board/play/CompletionQueue.h"
#include "game/board/play/MergeView.h"
#include "game/board/play/TutorialGate.h"
#include "game/core/items/GameUtils.h"
#include "game/core/items/ProductItem.h"

#include <algorithm>
#include <memory>
#include <optional>
#include <span>

namespace fernhill::engine {
struct Finger;
}

namespace fernhill {

struct CollectItem;
struct ContainerItem;
struct GiftItem;
enum class SpecialGameItem;

// The rules that all merge boards share. A board derives from it, hands over its cells and its view, and overrides the
// steps in which it differs. One .cpp a theme, named in the section titles.
class MergeBoard : public BoardSpace {
public:
    using Item = UserMergeData::MergeItem;
    using Cells = UserMergeData::ArrayMergeItem;
    using Discoveries = UserMergeData::DictMergedInfo;

    // An item as something remembers it that acts later: a flight, a dialogue, an advert.
    struct ItemMark {
        Position cell = Position::UnAvailablePos;
        uint64_t serial = 0;
    };

    // The first finger, as the rules need it.
    struct Touch {
        Position cell = Position::UnAvailablePos; // none beside the board and over the interface
        bool isOverBag = false;
        Vec2 screenPoint;
    };

    ~MergeBoard() override;

    static MergeBoard* Playing(); // the board on the screen; none in town

    MergeView& View() const { return *mergeView; }
    bool IsPlaying() const final { return m_isPlaying; } // shown and playable

    // Without a screen: what the null view has to complete. Each frame runs all of it.
    CompletionQueue& Waiting() { return m_waiting; }

    // --- Geometry (MergeBoard.cpp). Board units, from the board's centre.
    static constexpr int BlockCountX = Position::BlockCountX, BlockCountY = Position::BlockCountY;
    static constexpr Vec3 BLOCK_SCALE{100, 100, 1};
    static constexpr float BLOCK_SIZE = 1.3f, BLOCK_SPRITE_SIZE = 130, BLOCK_SPACE = 5;
    static constexpr float BLOCKWIDTH = 130, BLOCKHEIGHT = 130;
    static constexpr float BLOCKWIDTHHALF = BLOCKWIDTH / 2, BLOCKHEIGHTHALF = BLOCKHEIGHT / 2;
    static constexpr float gameAreaX = -(BLOCKWIDTH * BlockCountX + BLOCK_SPACE * (BlockCountX - 1)) / 2;
    static constexpr float gameAreaY = -(BLOCKHEIGHT * BlockCountY + BLOCK_SPACE * (BlockCountY - 1)) / 2;
    static constexpr Vec3 m_areaOffset{100000, 100000, 0}; // boards lie far from the town

    static Vec3 GetPos(Position cell); // its centre; y grows upwards
    float GetXPos(int x) const final { return GetPos({x, 0}).x; }
    float GetYPos(int y) const final { return -GetPos({0, y}).y; }
    static Position GetBlockAt(Vec2 local); // the hit test, in the space of GetPos
    Position GetBlockByTouch(Vec2 screenPoint) const;
    Vec3 GetGridPos(Position cell) const { return mergeView->GetGridPos(cell); } // in the world

    // --- Cells (MergeBoard.cpp). Each write keeps the item counts and redraws the cell.
    Item* GetMergeItem(Position cell) const; // none for an empty cell and off the board
    Item* GetMergeItem(int x, int y) const { return GetMergeItem({x, y}); }
    Item* GetFreeItem(Position cell) const;    // none also for a locked item and a bubble
    bool HasGridDatas(Position cell) const;    // false off the board and in its holes
    int GetGridLockLevel(Position cell) const; // 3 for a level lock
    bool SetGridLockLevel(Position cell, int lockLevel);

    void SetMergeItem(Position cell, int mergeId); // a new item; off the board it overflows
    void SetMergeItem(Position cell, Item item);   // one that keeps its state
    std::optional<Item> ClearCell(Position cell);  // deselects it, too, and gives what was there
    void ExchangeMergeItem(Position position1, Position position2);
    void SetItemProducts(Position cell, std::vector<int> products); // ready at once

    ItemMark Mark(Position cell) const;
    Item* GetMarked(ItemMark mark) const;     // none unless that very item is still on that cell
    Position FindMarked(ItemMark mark) const; // where it is now; unavailable when it has left the board

    // --- Counts and discovery (MergeBoard.cpp)
    const OrderedMap<int, int>& ItemCounts() const { return dictItemCount; } // free items by merge id
    int GetAreaItemCount(int mergeId) const;
    bool HasMergeItem(int mergeId) const { return dictItemCount.Contains(mergeId); }
    void RemoveItemCount(int mergeId, int count);
    virtual void RefreshItemCount(); // counts anew and tells nobody
    virtual void OnItemCountChange() = 0;
    bool CanUnlockGrid(int mergeId) const; // it lies both under a weak lock and on a free cell

    int GetUserMergedInfo(int mergeId) const; // a UserMergeData::Discovery
    int GetUserMergedInfo(int groupId, int level) const;
    void SetUserMergedInfo(int groupId, int level, int state);
    static void CheckUnlocks(int mergeId);  // the analytics' lists of first finds
    int GetMaxInfoLevel(int groupId) const; // the highest level that was owned; 0 when none

    // --- Searches (MergeBoard_Search.cpp)
    Position GetNearestEmptyPos(Position target) const;
    Position GetEmptyAreaPos() const;
    bool HasEmptyPos() const { return GetEmptyAreaPos().IsAvailable(); }
    int GetEmptyAreaCount() const;
    int GetGameSpace() const;             // cells that are not locked
    Position GetAvalibleBlockPos() const; // the first item that is not locked
    Position FindItemPos(int mergeId) const;
    bool HasItem(int mergeId) const { return FindItemPos(mergeId).IsAvailable(); }
    std::vector<Position> FindAllItemPos(int mergeId) const;  // free
    std::vector<Position> GetMergeItemPos(int mergeId) const; // free or weakly locked
    std::vector<Position> GetMergeItemPos(int groupId, int level) const;
    std::vector<Position> GetItemPosByGroup(int groupId) const;          // whatever their lock
    std::vector<Position> GetMergeBlock(std::span<const int> ids) const; // whatever their lock, id by id
    BlockView* GetMergeBlockView(Position cell) const { return mergeView->GetMergeTransform(cell); }
    std::vector<BlockView*> GetMergeBlockView(std::span<const int> ids) const;

    // --- Touches and selection (MergeBoard_Touch.cpp)
    void OnTouchBegin(const Finger& finger);
    void OnTouchMove(const Finger& finger);
    void OnTouchEnd(const Finger& finger);
    // The same without a screen, and whole gestures made of them.
    void BeginTouch(const Touch& touch);
    void MoveTouch(const Touch& touch);
    void EndTouch(const Touch& touch);
    void Tap(Position cell);
    void Drag(Position from, Position to);
    void DragToBag(Position from);

    bool IsTouched() const { return m_bTouch; }
    bool IsDragging() const { return m_isDragging; }
    bool Draged() const { return m_draged; } // the last touch has moved
    [[nodiscard]] Lock HoldTouch() { return m_lockTouch.Close(); }
    bool IsTouchLocked() const { return m_lockTouch.IsClosed(); }

    Position SelectPos() const { return m_selectPos; }
    void SetSelectPos(Position cell, bool hideFrame);
    void ShowSelectFrame(Position cell) { mergeView->RefreshSelectFrame(cell, false); }

    // --- Merging (MergeBoard_Merge.cpp)
    bool CanMergeItem(const Item& item, Position target) const; // the preview while dragging
    bool WouldMerge(Position from, Position to) const;          // a drop would make the next level
    // Merges, refuses with feedback, or uses the dragged item on the other. False: the two may change places.
    bool NoExchange(Position beginPos, Position targetPos, bool checkTask);
    void MergeItem(Position selectPosition, Position targetPosition); // frees a weakly locked target
    // A merged item keeps the refills of both. With an extra load, producers up to level 4 also keep the larger stock,
    // and get the load on top. False: the caller loads a producer anew.
    static bool KeepStock(Item& merged, const Item& source, std::optional<int> extraLoad = {});

    // --- Taps on items (MergeBoard_Produce.cpp). True when the tap was used.
    virtual void DoDoubleClickLogic(Position cell) = 0; // a tap on the selected cell
    bool ContainerProduce(Position containerPos);
    bool CanProduce(Position containerPos) const; // there is stock, energy and room
    bool GiftProduce(Position giftPos);
    bool CollectItem(Position cell);
    virtual Item* GetProducer(Item& item) const { return &item; } // what works when it is tapped; may be none

    // --- Gifts, waits and bubbles (MergeBoard_Timers.cpp). Without a mark they act on the selected cell.
    static std::vector<int> GetGiftProducts(const GiftItem& gift);
    virtual bool HasUnlockingGift() const;
    bool StartUnlockGift();
    bool DoubleClickUnlockGift(Position cell);
    void UnlockGift(Position cell);
    void OpenGift(Position cell);
    void OpenGiftNow(int cost) { OpenGiftNow(cost, m_selectPos); }
    void SkipCd(int cost) { SkipCd(cost, m_selectPos); }

    // Rewards of an advert, for the item that was marked before it began: Mark(SelectPos()).
    void ReduceGiftTime(int minutes, ItemMark gift);
    void ReduceCd(int minutes, ItemMark producer);

    void KeepBubbleData(int mergeId); // before BuyBubble, and before an advert for it
    void BuyBubble(int cost);
    void BreakBubble(Position cell);
    static int GetCanWatchBubbleAdsCost();

    // --- Highlights while a special item is dragged (MergeBoard_Highlight.cpp)
    void OnDragBoosterStart(Position booster);
    void OnDragBoosterEnd();
    static bool CanRefill(const Item* producer); // false for none

    // --- Auto-play for developers (MergeBoard_Auto.cpp)
    bool GetAutoItems(Position& itemAPos, Position& itemBPos) const; // A can be merged into B
    void DoMergeOne();

    // --- Passed on to the view
    void RefreshArea() { mergeView->RefreshArea(); }
    void PlayContainerHelp(Position cell, bool loop) { mergeView->PlayContainerHelp(cell, loop); }

    // --- Nobody uses these yet: for lessons, auto-play and debugging on any board.
    void SetItemProducts(Position cell, const std::vector<ProductItem>& products, bool fixedOrder);
    void StopBlockAgile(Position cell) { mergeView->StopBlockAgile(cell); }
    Vec3 GetAreaMaskOffset() const { return mergeView->GetAreaMaskOffset(); }
    void AddMergeItem(Position cell, int groupId, int level); // a group of -1 empties the cell
    void AddItemCount(int mergeId, int count); // for items that come or go beside the cells, as in the bag
    std::vector<Position> GetSameMergeItemPos(Position cell) const;
    void LockTouch() { m_ownTouchLock = HoldTouch(); }
    void UnlockTouch() { m_ownTouchLock.Open(); }
    bool IsSelectPos(int x, int y) const { return m_selectPos == Position(x, y); }
    int GetBubbleCount() const;
    void DumpBlock() const;
    void SetFtueMaskActive(bool active) { mergeView->SetMergeMaskActive(active); }
    std::optional<Item> RemoveMergeItem(Position cell) { return ClearCell(cell); }
    void ResetHelpPos() { mergeView->ResetHelpPos(); }

protected:
    // One tap on a producer.
    struct ProducerTap {
        Position cell;
        Item& producer; // on the cell, or in the basket there; may be gone when the tap is paid
        int producerId;
        const ContainerItem& config;
        int cost = 0;
        bool isBoosted = false;
    };

    enum class Purchase { OpenGift, SkipPause, SkipAutoCd, SkipCd, Bubble };
    struct PurchaseSources {
        std::string diamonds, shop; // of the payment, and of the shop visit when it fails
    };

    enum class Highlight { None, Dimmed, Shown };

    MergeBoard();
    void Attach(Cells& cells, Discoveries& discoveries);                        // both outlive the board
    void SetView(std::unique_ptr<MergeView> view, Callback<> afterSwitch = {}); // none: a null view
    void DestroyView(); // first in each board's destructor, while the cells that it reads are there

    // --- Steps in which boards differ: items
    virtual DateTime Now() const = 0;       // the clock of its timers; bubbles always use UTC
    virtual void Overflow(int mergeId) = 0; // takes an item for which there is no cell
    virtual void InitItem(Item& item);      // the state that its configuration gives a new item
    virtual void InitMergedItem(Item& merged, Item& source) = 0;
    virtual void OnItemMade(Position, const Item&) {} // created or merged, before its discovery state rises
    virtual void OnItemCounted(int /*mergeId*/) { OnItemCountChange(); }
    virtual void OnDiscovery(int groupId, int level, int state); // the state has risen
    virtual void OnGridFreed(Position) {}

    // --- Touches
    virtual bool AcceptsTouches() const;
    virtual void Drop(Position from, Position to);
    virtual bool DropOnBag(Position) { return false; }                 // true when the item has gone
    virtual bool DropOnOtherItem(Position, Position) { return false; } // as NoExchange, for unequal items
    virtual bool AsksBeforeMerge(Position, Position) { return false; }
    virtual void OnMerged(Position cell) = 0;
    virtual void GenMergedRewards(Position cell) = 0;
    virtual Highlight GetHighlight(const Item& booster, SpecialGameItem kind, Item& target) const;
    virtual void OnDragStart() {} // of the selected item
    virtual void OnDragEnd() {}
    virtual bool CheckItemIsTaskNeed(const Item&) const { return false; } // auto-play leaves it alone

    // --- Producers and payments
    virtual bool HasStock(const Item& producer, const ContainerItem& config) const;
    virtual int FirstAutoWait(const ContainerItem& config) const; // starts empty
    virtual bool IsDrawnWhenOpened(const Item& gift) const { return gift.products.empty(); }
    virtual void PriceTap(ProducerTap&) const {}
    virtual bool CanUseEnergy(int energy) const = 0;
    virtual void OfferEnergy() = 0;
    virtual bool BurstWithoutRoom(const ProducerTap&) { return false; }
    virtual void OverflowBurst(Position /*cell*/, int mergeId) { Overflow(mergeId); } // no room for one of its products
    virtual void OnBurst(Position) {}                                                 // the producer is gone
    virtual void OnChargeUsed(Item& producer, const ContainerItem& config) = 0;       // by an automatic producer
    virtual int Produce(const ProducerTap& tap, int mergeId, Position target) = 0;    // gives the id it has placed
    virtual void PayTap(const ProducerTap& tap, int product) = 0;
    virtual void CreditResource(Position cell, int mergeId, const fernhill::CollectItem& resource) = 0;
    virtual PurchaseSources GetSources(Purchase purchase) const = 0;
    virtual int MinutesOpenedByAdvert() const; // a gift that has no longer to go opens at once
    virtual void OnGiftUnlocking(int /*mergeId*/) {}
    virtual void OnCdSkipped(int /*cost*/) {}
    virtual void OnBubbleBought(int /*mergeId*/, int /*cost*/) {}

    // --- Building blocks of those steps: cells
    std::optional<Item> TakeUncounted(Position cell); // for moves that leave the counts as they are
    void PutUncounted(Position cell, Item item);
    void ChangeCount(const Item& item, int change); // if it counts at all; tells nobody
    void RefreshUnlockGridIds();
    int GetMaxLevelIn(int groupId, int state) const; // the highest level that has at least this discovery state
    template <class Test>
    Position FindCell(Test&& test) const; // the first whose item passes
    template <class Test>
    std::vector<Position> FindCells(Test&& test) const;
    static bool IsUsable(const Item& item) { return item.IsFree() && !item.IsBubble(); }
    static bool IsUncovered(const Item& item)
    {
        return item.IsFree() || item.GetLockType() == UserMergeData::LockType::WeakLock;
    }
    static bool IsMaxLevel(const Item& item);
    static bool IsBasket(const Item& item) { return item.groupId == ItemGroups::Basket; }
    template <class T>
    static void Append(std::vector<T>& list, const std::vector<T>& more)
    {
        list.insert(list.end(), more.begin(), more.end());
    }

    // --- Touches and feedback
    static bool IsPopUpOpen();
    void ListenToTouches();
    void StopListening();
    void CancelTouch(); // a dragged tile goes back
    void Select(Position cell) { SetSelectPos(cell, false); }
    void ClearSelection(bool hideFrame) { SetSelectPos(Position::UnAvailablePos, hideFrame); }
    void SendBack(Position from); // the dragged tile returns and is selected
    void ShowRefusal(std::string_view tip, Position cell, std::string_view sound = {});
    void PlayEffect(std::string_view name, Position cell) { mergeView->PlayEffect(name, cell, {1, 1, 1}, 0); }
    void DeselectForWindow();
    static void PlaySelectSound(const Item& item);
    void UpdateIdleEffects(); // every frame

    // --- Producers
    static const ContainerItem* ProducerConfig(const Item& item);
    Item* GetWorkingProducer(Position cell) const; // on this free cell, or in the basket there
    static bool HasProducts(const Item& item) { return !item.products.empty() || !item.refillProducts.empty(); }
    void StockProducer(Item& item, const ContainerItem& config) const;
    void AddSideBySideParts(Item& item, const ContainerItem& config) const; // of one that starts empty
    static void StockGift(Item& item, const GiftItem& config);
    static int DrawByWeight(const std::vector<ProductItem>& products); // 0 when nothing has weight
    static int TakeFirst(std::vector<int>& products);
    Position FindRoomBeside(Position cell); // the nearest empty cell; tells the player when there is none
    void Emit(Position from, Position to, int mergeId, Completion onFlyComplete = {});
    bool TryEmit(Position from, int mergeId); // onto the nearest empty cell; false when there is none
    void FlyIn(Position cell); // a new item that comes from outside; an automatic producer works when it has landed
    // Completes a tutorial step that waits for a tap on this cell; without a cell, on any.
    Completion ReportTapWhenLanded(Position tapped);
    Position NextFreeNeighbour(Position cell) const; // in the order of m_autoGenerateDir
    // An automatic producer fills the cells beside it; false when it has put nothing there.
    bool EmitCharges(Position cell, Item& producer, const ContainerItem& config);
    void Burst(Position cell, const ContainerItem& config);
    void Replace(Position cell, int mergeId); // a used-up item leaves with its effect; 0 leaves the cell empty
    // Diamonds, experience, energy and stars.
    void CreditCurrency(Position cell, const fernhill::CollectItem& resource, const std::string& sourceSuffix);
    void FlyResource(Position cell, MergeReward::RewardType type, int count);

    // --- Timers and bubbles
    TimeSpan TimeLeft(int64_t endTicks) const { return DateTime{endTicks} - Now(); }
    bool HasPassed(int64_t endTicks) const { return endTicks < Now().ticks; }
    int64_t TicksIn(double seconds) const { return Now().AddSeconds(seconds).ticks; }
    // A clock that was set back, as each autumn, must not make a wait longer than it can be.
    void LimitWait(int64_t& end, double longest) const { end = std::min(end, TicksIn(longest)); }
    TimeSpan TickCooldownParts(Position cell, Item& producer); // gives what is left of the first part
    void TickGift(Position cell, Item& gift);
    void TickBubble(Position cell, Item& bubble, double longest);
    bool IsUnlocking(const Item& gift) const { return gift.giftCd > 0 && !HasPassed(gift.giftCd); }
    void OpenGiftNow(int cost, Position cell);
    void SkipCd(int cost, Position cell);
    void AddBubble(Position from, Position cell, int mergeId, int seconds);
    void GenCoin(Position mergedPos, int groupId, int level);

    // --- Auto-play
    void InitAutoData();
    void UpdateAuto(); // every frame in develop mode
    void ToggleAutoProduct(Position cell);

    std::unique_ptr<MergeView> mergeView;
    bool m_isPlaying = false;
    Position m_selectPos = Position::UnAvailablePos;
    Position m_touchBeginPos = Position::UnAvailablePos; // of the touch that runs, unless it was refused
    bool m_inTimeDouleClick = false;                     // it began soon after the one before
    std::vector<int> CanUnlockGridID;

private:
    static constexpr TDirection m_autoGenerateDir[] = {
        TDirection::EDir_Down,      TDirection::EDir_Right,    TDirection::EDir_Left,    TDirection::EDir_Up,
        TDirection::EDir_RightDown, TDirection::EDir_LeftDown, TDirection::EDir_RightUp, TDirection::EDir_LeftUp};
    static constexpr double m_doubleClickInterval = 1, m_containerIdleSpace = 4.6; // seconds

    enum class Hold { None, Pressed, Repeating }; // a developer's finger on a producer

    void ChangeCount(int mergeId, int change);
    void NotifyCounted(Position cell);             // its item has come or was freed
    bool ChangeLock(Position cell, int lockLevel); // without matching the orders
    void Discover(Position cell, const Item& item);

    Touch ToTouch(const Finger& finger) const;
    bool StartDrag();
    Position StopTouch(); // gives the cell where it began
    TutorialGate::Release JudgeRelease(const Touch& touch);
    void Release(Position from, Position to);
    void TapCell(Position cell);
    void SelectByTap(Position cell);
    void TapLockedCell(Position cell);

    static bool CanActOn(const Item& dragged, const Item& target);
    void RaiseLevel(Item& merged, Item& source);
    void LoosenNeighbours(Position cell);

    bool IsReady(Position cell, const Item& producer, const ContainerItem& config); // or says why not
    void RefuseFullBoard(Position cell);
    int TakeProduct(Item& producer, const ContainerItem& config) const; // 0 when there is none
    void StartCooldownParts(Item& producer, const ContainerItem& config) const;
    void OnStockUsedUp(const ProducerTap& tap);

    bool Pay(int cost, Purchase purchase);
    static bool IsLockedGift(const Item* item) { return item && item->giftLock && item->giftCd == 0; }
    bool TryUnlockGift(Position cell);
    bool SkipRunningWait(Item& producer, int cost);
    void SkipFirstPart(Item& producer) const;
    void PopBubble(Position cell, int leavesId);

    void BeginHold(Position cell);
    void EndHold();
    void UpdateHold(float seconds);
    Routine ToDoAutoMove(ItemMark a, ItemMark b);
    void FinishAutoMove(ItemMark a, ItemMark b);

    static inline std::vector<MergeBoard*> s_boards;

    CompletionQueue m_waiting;
    Subscription m_frameCompletions;
    Cells* m_cells = nullptr;
    Discoveries* m_discoveries = nullptr;
    OrderedMap<int, int> dictItemCount;

    std::vector<Subscription> m_touchEvents;
    Lockable m_lockTouch;
    Lock m_ownTouchLock;
    bool m_bTouch = false, m_isDragging = false, m_draged = false;
    std::optional<double> m_lastClickTime, m_lastTouchTime; // of the last begin; of the last end in a tutorial
    double m_startContainerIdleTime = 0;

    int tmp_bubbleItemId = 0;
    ItemMark tmp_bubblePos;

    bool m_playingBoosterEffect = false;
    std::vector<Position> halfAlphaPos, boosterEffectPos;

    Hold m_nAutoPressed = Hold::None;
    Position m_autoProductPos = Position::UnAvailablePos;
    float m_fTickAutoPressed = 0, m_fTickAuto = 0, m_autoProductTime = 0;
    bool m_isAutoMoving = false;
    RoutineHandle m_ieAutoMove;
};

inline MergeBoard::Item* MergeBoard::GetMergeItem(Position cell) const
{
    if (!cell.IsAvailable())
        return nullptr;
    UserMergeData::Cell& held = (*m_cells)(cell.x, cell.y);
    return held ? &*held : nullptr;
}

template <class Test>
Position MergeBoard::FindCell(Test&& test) const
{
    for (const Position cell : BoardCells) {
        if (const Item* item = GetMergeItem(cell); item && test(*item))
            return cell;
    }
    return Position::UnAvailablePos;
}

template <class Test>
std::vector<Position> MergeBoard::FindCells(Test&& test) const
{
    std::vector<Position> found;
    for (const Position cell : BoardCells) {
        if (const Item* item = GetMergeItem(cell); item && test(*item))
            found.push_back(cell);
    }
    return found;
}

} // namespace fernhill
