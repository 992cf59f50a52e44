#pragma once

#include "game/board/play/MergeLogic.h"
#include "game/city/missions/MissionManager.h"

namespace fernhill::simulation {

class RulesGame;

// One thing that a player does, or that happens to the board.
struct Action {
    enum class Kind {
        Tap,  // selects `cell` and taps it at once
        Drag, // `cell` onto `target`
        Serve,
        PayMission,
        ClaimBook,
        TakeGift, // from the gift area
        Sell,
        UndoSale,
        ToBag,
        FromBag, // `number`: the slot
        ToStore, // `number` of these three: the producer's group
        FromStore,
        ClaimStore,
        PickInBasket, // `number` of these two: the place in the basket on `cell`
        OutOfBasket,
        BreakBubble,
        BuyBubble,
        BuySkip,
        BuyOpening, // of a locked gift
        BuyEnergy,
        BuyBagSlot,
        // --- Not the player's own doing
        Receive,        // `reward`
        TakeAway,       // a feature takes the item with the id `number`
        AskForBuilding, // an order for the item with the id `number`
        Dismiss,        // `order` ends unpaid
        Wait,           // `number` seconds
        Land,           // the flight `number` ends
        Restart,
    };
    friend ENUM_NAMES(Kind, Tap, Drag, Serve, PayMission, ClaimBook, TakeGift, Sell, UndoSale, ToBag, FromBag, ToStore,
                      FromStore, ClaimStore, PickInBasket, OutOfBasket, BreakBubble, BuyBubble, BuySkip, BuyOpening,
                      BuyEnergy, BuyBagSlot, Receive, TakeAway, AskForBuilding, Dismiss, Wait, Land, Restart)
    static constexpr int KindCount = int(Kind::Restart) + 1;

    Kind kind = Kind::Wait;
    Position cell = Position::UnAvailablePos, target = Position::UnAvailablePos;
    int number = 0;
    TaskItemPtr order;
    const MissionManager::Mission* mission = nullptr;
    MergeReward reward;

    int Price() const; // in diamonds, before it is performed

    // Does what the screens would do. False when it was refused; taps and drags are always true.
    bool Perform(RulesGame& game) const;
};

inline MergeLogic& Board()
{
    return *MergeLogic::Instance;
}

} // namespace fernhill::simulation
