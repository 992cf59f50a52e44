#pragma once

#include "engine/base/records/Record.h"
#include "game/core/items/ProductItem.h"

namespace fernhill {

// A reward, in the one form that tables, saves and all features use.
struct MergeReward {
    enum class RewardType : uint8_t {
        Star,
        Diamond,
        Heart, // energy
        Exp,
        MergeItem,   // mergeId
        CardPackage, // cardPackageId
        BP,
        RacePoint,
        MissionScore,
        Material, // mergeId
        LittleGameHeart,
        LittleGameItem, // mergeId
        Puzzle,
        PetPuzzle, // petPuzzleId
        Skin,      // skinId
        TileCoin,
        Gold,
        Silver,
        Copper,
        AccelerateCar,
        MapMaterialPhoto, // photoId
        HeadSkin,         // skinId
        HeadFrameSkin,    // skinId
        MaterialCarNum,
        Bingo,
    };
    friend ENUM_NAMES(RewardType, Star, Diamond, Heart, Exp, MergeItem, CardPackage, BP, RacePoint, MissionScore,
                      Material, LittleGameHeart, LittleGameItem, Puzzle, PetPuzzle, Skin, TileCoin, Gold, Silver,
                      Copper, AccelerateCar, MapMaterialPhoto, HeadSkin, HeadFrameSkin, MaterialCarNum, Bingo)

    MergeReward() = default;
    MergeReward(RewardType type, int count, int mergeId = 0) : type(type), count(count), mergeId(mergeId) {}

    RewardType type = RewardType::Exp;
    int count = 1;
    int mergeId = 0;
    bool fixedOrder = false;           // `products` are not shuffled
    std::vector<ProductItem> products; // what an item brings along, `value` of each
    int cardPackageId = 0;
    int petPuzzleId = 0;
    int skinId = 0;
    int photoId = 0;

    // The photo was new to the player; known once the reward is credited.
    void SetNewPhoto(bool bNewPhoto) { m_bNewPhoto = bNewPhoto; }
    bool IsNewPhoto() const { return m_bNewPhoto; }

    // Credits it. The sources say where it comes from: "DailyReward", "Ads:Shop".
    void Accept(const std::string& sources) const;

    std::string GetRewardIcon() const; // a sprite name; empty for hidden rewards
    std::string GetCountStr() const;   // "x3"

    bool IsSame(const MergeReward& other) const; // same type and item, any count

    // --- Nobody uses this yet: for tests for equal rewards, as before two are added up.
    bool IsEquals(const MergeReward& other) const; // also the same count and number of products

private:
    bool m_bNewPhoto = false;
};
RECORD(MergeReward, type, count, mergeId, fixedOrder, products, cardPackageId, petPuzzleId, skinId, photoId)

// Several rewards at once, in a gift box when there is an icon.
struct MergeRewards {
    std::vector<MergeReward> mergeRewards;
    int iconId = 0;

    std::string GetIconStr() const;  // the box, or the first reward
    std::string GetCountStr() const; // of the first reward; empty for a box
    void Accept(const std::string& sources) const;
};
RECORD(MergeRewards, mergeRewards, iconId)

} // namespace fernhill
