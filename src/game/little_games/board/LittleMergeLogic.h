#pragma once

#include "framework/wiring/Instance.h"
#include "game/board/play/MergeBoard.h"

namespace fernhill {

class LittleGameCtrl;

// The board of the live little game: a MergeBoard without orders, bag and gift area, on which nothing can be sold. Its
// cells are the game's record. Items won for the game wait in the game's queue and come in through the menu's bubble.
class LittleMergeLogic final : public Single<LittleMergeLogic>, public MergeBoard {
public:
    explicit LittleMergeLogic(LittleGameCtrl& ctrl); // which owns it
    ~LittleMergeLogic() override;

    LittleGameCtrl& GameCtrl;

    // --- Life cycle (LittleMergeLogic.cpp)
    void ShowMergeArea();                                         // when a hide still runs, after it
    void HideMergeArea(bool showHud, Completion onComplete = {}); // completes also when it isn't shown
    void Update();
    Vec3 GameAreaOffset() const override;

    // --- Waiting items (LittleMergeLogic_PlayItems.cpp)
    // A tap on the bubble: the next item, or all that were swept. False when one doesn't fit.
    bool AddBallBubbleToArea();
    // Moves all other items into the bubble. Touches are locked until the last one has arrived.
    void TryMoveItemToBallBubble(Position firstBall);

    // --- Taps and prices (LittleMergeLogic_Items.cpp)
    void DoDoubleClickLogic(Position cell) override;
    static int GetTimePrice(int64_t endTicks);
    static int GetAutoSkipPrice(const Item& producer); // by its missing charges
    static int GetBuyBubblePrice(int groupId, int level);

    // --- Nobody uses these yet: for games that start again, or whose balls come back to the board.
    bool AddBubbleToArea();                   // the last of the board's own list; false when it doesn't fit
    bool BallContainerProduce(Position cell); // from the producer that the game keeps beside the board
    void RestartGame(bool showView);          // with new tiles

private:
    void BeginWork(Item& item);
    DateTime Now() const override;
    void OnItemCountChange() override;

    // LittleMergeLogic_PlayItems.cpp
    void Overflow(int mergeId) override;
    void OverflowBurst(Position cell, int mergeId) override;
    void Place(Position cell, int mergeId);
    void FlyToBubble(Position from, int mergeId, Completion arrived);
    Routine Sweep(ItemMark firstBall, double delay, std::shared_ptr<Lock> untilAllArrived);
    bool BreakBubbles(); // false when there was none

    // LittleMergeLogic_Items.cpp
    void InitMergedItem(Item& merged, Item& source) override;
    void OnItemMade(Position cell, const Item& item) override;
    void OnDiscovery(int groupId, int level, int state) override;
    void OnMerged(Position) override {}
    void GenMergedRewards(Position cell) override;
    void GenBubble(Position mergedPos, int mergeId);

    int FirstAutoWait(const ContainerItem& config) const override;
    bool IsDrawnWhenOpened(const Item& gift) const override { return gift.mergeLevel > 0 || gift.products.empty(); }
    bool CanUseEnergy(int energy) const override;
    void OfferEnergy() override;
    int Produce(const ProducerTap& tap, int mergeId, Position target) override;
    void PayTap(const ProducerTap& tap, int product) override;
    void OnBurst(Position cell) override;
    void CreditResource(Position cell, int mergeId, const fernhill::CollectItem& resource) override;
    PurchaseSources GetSources(Purchase purchase) const override;
    int MinutesOpenedByAdvert() const override { return 30; }
    void OnGiftUnlocking(int mergeId) override;
    void OnBubbleBought(int mergeId, int cost) override;

    void TickItem(Position cell, Item& item);
    TimeSpan TickCharges(Position cell, Item& producer, const ContainerItem& config); // gives what is left
    void OnChargeUsed(Item& producer, const ContainerItem& config) override;

    void OnDragStart() override;
    void OnDragEnd() override;

    Lock m_mergePlaying; // held while the board is shown
    bool m_isHiding = false, m_showsNext = false;
    RoutineHandle m_sweep;
    std::vector<Position> m_glowing; // equal items, while one is dragged
};

} // namespace fernhill
