#pragma once

#include "game/board/items/UserMergeData.h"

#include <optional>
#include <string>

namespace fernhill {

class MergeBoard;

// What a tile asks about its item beyond the record. The answers here fit a board without orders and baskets.
class TileFacts {
public:
    virtual MergeBoard& Board() const = 0;

    virtual bool CanCollect(int /*mergeId*/) const { return false; }      // an order wants it
    virtual bool CanFinishTask(int /*mergeId*/) const { return false; }   // an order that can be served wants it
    virtual bool HasContainerBag(int /*groupId*/) const { return false; } // a basket for its group is on the board
    virtual bool IsBoosted(const UserMergeData::MergeItem& /*producer*/) const { return false; }
    virtual bool IsBingoItem(int /*groupId*/, int /*level*/) const { return false; }

protected:
    ~TileFacts() = default;
};

// The colour under an item, and what the tile does while nobody touches it.
struct TileBackground {
    enum class BgColor { None, Orange, Green, Pink, Blue };

    BgColor color = BgColor::None;
    bool isWanted = false;              // by an order: the check mark shows
    bool needPlayContainerIdle = false; // it gets the producers' idle hints
    bool isEmphasised = false;          // a gift or box that can be opened
    bool hasWeakLockEffect = false;     // a cobweb that one of the player's items would clear
    std::string_view idleAnimName;

    static TileBackground Of(UserMergeData::MergeItem& item, const TileFacts& facts);
};

// An item's picture and the marks on it. Names are sprites; empty ones aren't shown.
struct TileFace {
    struct Basket {
        std::string inside;      // the producer that it shows
        std::string placeholder; // what belongs into an empty one
        std::string_view tag;
    };

    std::string icon;
    float iconScale = 0.83f;
    bool isGrey = false;
    std::string_view seat; // the cushion under a producer

    std::string cover;
    float coverAlpha = 1;
    int openLevel = 0; // written on the cover

    std::string_view energy;
    std::string material; // that a translator needs
    bool bubble = false, countdown = false, dial = false, autoDial = false, padlock = false;
    bool maxMark = false, bingoMark = false;
    std::string_view collectTag;    // what a resource item pays, below its highest level
    std::optional<float> progress;  // share of its uses that a producer has left
    std::optional<int> hatProgress; // marks
    std::optional<Basket> basket;

    // `beforeBooster` shows the item one level lower.
    static TileFace Of(UserMergeData::MergeItem& item, const TileFacts& facts, bool beforeBooster);
};

} // namespace fernhill
