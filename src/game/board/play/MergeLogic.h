#pragma once

#include "framework/wiring/Instance.h"
#include "game/board/play/CompletionQueue.h"
#include "game/board/play/MergeBoard.h"
#include "game/board/play/MergePanels.h"
#include "game/board/storage/ItemBagManager.h"

namespace fernhill {

struct FactoryItem;
struct TranslatorItem;

// The main merge board: a MergeBoard with orders, the bag, the gift area, baskets and special items. It owns the saved
// board and the view. One .cpp a theme, named in the section titles.
class MergeLogic final : public Single<MergeLogic>, public MergeBoard {
public:
    using BagGrid = ItemBagArchive::BagGrid;
    using RewardItem = UserMergeData::RewardItem;
    using CellPair = std::array<Position, 2>;

    enum class MergeLogicState { Begin, MapBuildingUseMergeItem, Running };

    MergeLogic(); // loads the board and creates the view; raises nothing
    ~MergeLogic() override;

    UserMergeData userMergeData;     // write cells through the operations: they keep the counts
    double m_lastUserActionTime = 0; // game time; for the hints

    static inline Signal<Position, int> OnUseEnergy; // the cell, and the energy that was spent there

    // --- Life cycle (MergeLogic.cpp)
    void InitGame(); // once the orders exist: listens to touches and builds the tiles
    void Update();

    void ShowMergeArea(bool bFroceEnter = false);                 // forced: also while the HUD animates
    void HideMergeArea(bool showHud, Completion onComplete = {}); // when it is refused, onComplete never runs
    bool IsPlayingAnim() const { return m_playingAnim; }          // it is being shown or hidden
    Vec3 GameAreaOffset() const override { return m_areaOffset + mergeView->GetAreaLocalPosition(); }

    void SaveUserData(); // not during a tutorial

    // --- Items reserved for a building or the material car (MergeLogic_Reserve.cpp)
    void CleanNeedItemsList() { m_listMapBuildingNeedItems.clear(); }
    int GetItemNumOnGrid(int itemID, int needCount); // picks up to so many cells, and says how many
    void UseMergeItemByMapBuilding(int num0);        // reserves the picked cells, unless they are fewer
    void UseMergeItemByMapMaterialCar();
    bool IsReserved(Position cell) const;
    // With an action, the reserved items fly to the car; it runs when the last has arrived.
    void SetState(MergeLogicState state, Completion action = {});

    // --- Orders (MergeLogic_Orders.cpp). The counts include the bag.
    void RefreshItemCount() override;
    void OnItemCountChange() override;
    using MergeBoard::GetAreaItemCount;
    int GetAreaItemCount(const MergeTask::CollectItem& entry) const { return GetAreaItemCount(entry.mergeId); }
    bool IsCovered(const MergeTask::TaskItem& order) const; // the player owns all that it wants
    bool CanCollect(int mergeId) const;                     // it is owned, and an open order wants it
    bool CanFinishTask(int mergeId) const;                  // a covered order wants it

    bool IsTaskGroupItem(int groupId, int level) const; // a higher level is wanted
    bool IsTaskNeedItem(int groupId, int level, bool containsLowLevel) const;

    // Take the items, board first, and pay. False, with nothing changed, unless the order is current, open and covered.
    bool FinishTask(TaskItemPtr order);
    bool FinishTaskByClick(int mergeId);     // the first covered order that wants it
    void ForceFinishTask(TaskItemPtr order); // takes nothing and pays nothing
    void SendTaskRewards(const MergeTask::TaskItem& order);

    // --- The gift area (MergeLogic_Rewards.cpp): baskets first, then the newest
    const std::vector<RewardItem>& GetRewardItems() const { return userMergeData.rewardItems; }
    int GetRewardItemCount() const { return int(GetRewardItems().size()); }
    bool HasRewardItem(int mergeId) const;
    void AddRewardItem(const MergeReward& reward, bool refresh, const std::string& source);
    void ForceAddRewardItem(const MergeReward& reward, const std::string& source); // straight onto the board
    bool AddRewardToArea();                                                        // false when the board is full

    // --- Bag, selling and baskets (MergeLogic_Storage.cpp)
    bool PushToArea(BagGrid& grid);
    void PushToBag(Position cell, BagGrid& grid); // an empty one
    bool FitsIntoBagSlot(Position cell) const;    // a drop on the bag would put its item into one
    bool CanRemove(const Item& item) const;       // it may be sold
    static bool IsContainerGroup(int groupId);
    void RemoveSelectItem();   // sells it
    bool GetRemovedItemBack(); // false when the stars are spent, or nothing was sold

    Item* GetProducer(Item& item) const override; // of a basket: the one it shows
    void SelectBasketItem(int bagGroupId, int index);
    bool PopOutBasketItem(int bagGroupId, int index); // false when the board is full

    void ClearBattlePassItem();
    bool RemoveItemByBingo(int mergeId);

    // --- Locks, merges and prices (MergeLogic_Merge.cpp)
    void TryUnlockGrid(); // cells that wait for the player's level
    void TryUnlockCoffeeMachineGrid(int groupId, int level);
    static void ShowNewContainerUI(int groupId, int mergeLevel);

    // --- Taps (MergeLogic_Tap.cpp). True when the tap was used.
    void DoDoubleClickLogic(Position cell) override;
    bool MaterialBoxProduce(Position boxPos);
    bool FactoryProduce(Position factoryPos);
    bool BingoBoxProduce(Position boxPos);
    bool DoubleClickTranslator(Position translatorPos);
    bool TranslateItem(Position materialPos, Position translatorPos);
    bool DoubleClickGrow(Position cell);
    static float GetDifficultTime() { return 1; }
    static float GetProduceCountTime(); // remote factor on the size of a load

    // --- What happens by itself, and what it costs to skip (MergeLogic_Timers.cpp)
    void SecondUpdate();
    bool HasUnlockingGift() const override; // also in the bag
    int GetGiftTimePrice(int64_t endTicks) const;
    int GetContainerTimePrice(int64_t endTicks) const; // 0 while the player has free skips
    static int GetBuyBubblePrice(int groupId, int level);

    // --- Special items (MergeLogic_Special.cpp). True when the item was used.
    bool ProcessSpecialItem(Position itemPos, Position targetPos);
    bool ProcessRefill(Position itemPos, Position targetPos, int level);
    // Its two halves, for the item bar, which lets the refill item fly between them.
    bool Refill(Position itemPos, Position targetPos, int level);
    void PlayRefilled(Position cell);
    bool ProcessScissor(Position itemPos, Position targetPos);
    bool ProcessCopyCam(Position itemPos, Position targetPos, int itemLevel);
    bool ProcessInfiniteHeart(Position itemPos);
    bool ProcessUniversalCard(Position itemPos, Position targetPos); // asks first; true also when it is cancelled
    void ProcessMagicHat(int cost, int productId);

    // --- Where hints point (MergeLogic_Hints.cpp)
    using MergeBoard::GetMergeItemPos;
    std::vector<CellPair> GetMergeItemPos(bool onlyContainer) const; // the first of a pair goes onto the second
    std::vector<Position> GetContainerHelpPos(bool onlyTask) const;
    std::vector<Position> GetGiftHelpPos() const;
    std::vector<Position> GetMaxLevelResourcePos() const;
    std::vector<Position> GetTipPosition(int mergeId) const; // where the item can come from
    int GetFromContainer(int mergeId) const; // its producer's group, of several one that is on the board; or -1
    std::vector<Position> GetCanProductPos(int groupId, int mergeId) const;    // the group's producers that give it
    std::vector<Position> GetLockContainerPos(int groupId, int mergeId) const; // what would merge into one
    Position GetMinValueNoTaskPos() const; // the item that makes room for a forced reward

    // --- Nobody uses these yet: for a board that starts again, hints for bubbles, and statistics.
    void StartGame() { RefreshItemCount(); }
    void LoadAreaData();                         // goes back to the saved board
    int GetMinContainerLevel(int groupId) const; // the highest level that was at least seen
    int GetMinContainerLevel() const;            // the lowest of those among the first five producers
    void ClearAreaData();                        // an empty board
    bool FinishTaskNoAnim(TaskItemPtr order);
    void ResetContainerBasket();
    bool IsMaterialBoxEnough() const;
    void SetGridOpenLevel(Position cell, int level);
    int GetGridOpenLevel(Position cell) const;
    bool HasEnergyBubble() const;
    std::optional<CellPair> GetOpenBubbleTipPos() const;  // a weakly locked item, and a bubble that would free it
    std::optional<CellPair> GetMergeBubbleTipPos() const; // a free item, and a bubble that would raise it
    bool IsTaskItem(int groupId, int level) const { return IsTaskNeedItem(groupId, level, false); }
    void ClearGame();
    void RestartGame(bool showView);
    MergeLogicState GetState() const { return m_mlState; }

private:
    // One item that goes into an order.
    struct Piece {
        int entry = 0;
        Position cell; // unavailable when it comes from the bag
    };

    // MergeLogic.cpp
    void ReplaceBoard(UserMergeData data);
    void Adopt(UserMergeData data);
    MergePanels& Panels() const;
    void OnShown();
    DateTime Now() const override;
    bool AcceptsTouches() const override;

    // MergeLogic_Reserve.cpp
    void LoadReservation();
    void SaveReservation();
    void UpdateTakeAway();
    void TakeReservedItems();

    // MergeLogic_Orders.cpp
    static std::span<const TaskItemPtr> Orders();
    template <class Entries>
    bool OwnsAll(const Entries& entries) const;
    template <class Entries>
    void MatchOrder(const Entries& entries);
    bool CanHandIn(const TaskItemPtr& order) const;
    bool HandIn(const TaskItemPtr& order, bool isAnimated);
    std::vector<Piece> TakePieces(const MergeTask::TaskItem& order);
    void OnItemCounted(int mergeId) override;
    void MergeItemAnalytics(int mergeId);
    bool CheckItemIsTaskNeed(const Item& item) const override;

    // MergeLogic_Rewards.cpp
    void Overflow(int mergeId) override;
    void QueueReward(RewardItem entry);
    void SortRewardItems();
    Position MakeRoom(); // an empty cell, if need be by sending the cheapest item to the gift area
    void PlaceReward(RewardItem entry, Position cell);
    static void LogAddRewardEvent(int mergeId, const std::string& source);
    static void LogAddGiftEvent(int mergeId, const std::string& source);
    static void LogReward(const RewardItem& entry, const std::string& source);

    // MergeLogic_Storage.cpp
    bool DropOnBag(Position from) override;
    bool PutAway(Position from);
    static bool BelongsInStore(const Item& item);
    bool DropIntoBasket(Position from, Position basketPos);
    bool CanRemoveProducer(const Item& item) const;
    bool OwnsTopProducer(int groupId) const; // on the board, in the bag, a basket or the store
    void OnItemMoved();                      // between board and bag
    void RemoveFromBag(BagGrid& grid);
    UserMergeData::ContainerBag* GetBasket(int bagGroupId) const;
    Position FindBasket(int bagGroupId) const;
    void AssignBasket(Item& basket);

    // MergeLogic_Merge.cpp
    void Drop(Position from, Position to) override;
    bool DropOnOtherItem(Position from, Position to) override;
    bool AsksBeforeMerge(Position from, Position to) override;
    void InitItem(Item& item) override;
    void InitMergedItem(Item& merged, Item& source) override;
    void OnItemMade(Position cell, const Item& item) override;
    void AnnounceProducer(int groupId, int level); // when it is new to the player
    void OnMerged(Position cell) override;
    void OnDiscovery(int groupId, int level, int state) override;
    void OnGridFreed(Position cell) override;
    void GenMergedRewards(Position cell) override;
    void GenBubble(Position mergedPos, int groupId, int level);
    int ChooseBubbleCopy(int groupId, int level) const; // 0 when no order could use it
    void GenBP(Position mergedPos, int groupId, int level);

    // MergeLogic_Produce.cpp
    bool HasStock(const Item& producer, const ContainerItem& config) const override;
    void PriceTap(ProducerTap& tap) const override;
    bool CanUseEnergy(int energy) const override;
    void OfferEnergy() override;
    bool BurstWithoutRoom(const ProducerTap& tap) override;
    int Produce(const ProducerTap& tap, int mergeId, Position target) override;
    void PayTap(const ProducerTap& tap, int product) override;
    Completion PraiseLuck(Position product, int luck); // by the levels that it has above the usual
    void SpendEnergy(Position cell, int energy, const std::string& reason);
    void Throttle(Item& producer, bool isExhausted) const;

    // MergeLogic_Tap.cpp
    bool TapAnyTime(Position cell, int mergeId);
    bool TapQuickly(Position cell);
    bool PullMaterial(Position translatorPos, int materialId);
    void CreditResource(Position cell, int mergeId, const fernhill::CollectItem& resource) override;

    // MergeLogic_Timers.cpp
    void TickItem(Position cell, Item& item);
    void TickBasket(Position cell, int bagGroupId);
    void TickProducer(Position cell, Item& producer, const ContainerItem& config, bool isShown);
    void TickMagicHat(Position cell, Item& hat);
    void EmitAutomatically(Position cell, Item& producer, const ContainerItem& config);
    void OnChargeUsed(Item& producer, const ContainerItem& config) override;
    void EmitProducts(Position cell, Item& item);
    void AfterEmission(Position cell);
    void ProcessFactoryItem(Position cell, Item& item, const FactoryItem& config);
    void ProcessTranslatorItem(Position cell, Item& item, const TranslatorItem& config);
    PurchaseSources GetSources(Purchase purchase) const override;
    void OnCdSkipped(int cost) override;
    void OnBubbleBought(int mergeId, int cost) override;
    static void LogBubbleBought(int mergeId, int cost);

    // MergeLogic_Special.cpp
    Highlight GetHighlight(const Item& booster, SpecialGameItem kind, Item& target) const override;
    std::optional<SpecialGameItem> GetSpecialKind(Position cell) const; // none below its unlock level
    void PlayCopied(Position cell);
    void UseUniversalCard(ItemMark card, ItemMark target);
    void AdvanceMagicHat(Position cell, int productId);

    // MergeLogic_Hints.cpp
    std::vector<int> GetWantedGroups() const;
    template <class Test>
    std::optional<CellPair> FindWithBubble(Test&& isCandidate) const; // the first whose like is in a bubble
    std::vector<Position> GetSourcePos(int mergeId, int producerGroup) const;

    std::unique_ptr<MergePanels> m_nullPanels;

    MergeLogicState m_mlState = MergeLogicState::Begin;
    bool m_playingAnim = false;
    Lock m_mergePlaying; // held while the board is shown
    double m_secondUpdateTime = 0;

    std::vector<Position> m_listMapBuildingNeedItems, m_listMapBuildingUseItems; // picked; reserved
    Completion m_actionPlayRemoveItem;
    std::optional<float> m_tickDisappearMergeItem; // seconds since the take-away was asked for, until it starts

    // Merge ids: owned and wanted by an open order, with each useful copy; wanted by a covered one. Then as the view
    // last heard of them.
    std::vector<int> CanCollectID, CanFinishID;
    std::vector<int> Tmp_canCollectID, Tmp_canFinishID, Tmp_canUnlockGridID;
    OrderedMap<int, int> m_mergeAnalytics; // by merge id: how many were made since the last event

    std::optional<Item> m_removedItem; // the last sale
    Position m_removedPos = Position::UnAvailablePos;

    std::vector<uint64_t> m_produceTranslators; // serials of those whose material flies to them
};

} // namespace fernhill
