/*
 * Checks two data tables and returns the faults as lines of text, an empty list when there are
 * none. CheckStoreItems passes over the store items once and keeps the codes and product ids it
 * has met to find repeats. CheckAdvertRules first gathers the advert rules by logic point, then
 * holds them against the points that NamedPoints collects. Neither stops at the first fault, so
 * one run lists them all.
 */
#include "game/shop/store/StoreCheck.h"

#include "game/core/tables/LittleGameSettingData.h"
#include "game/shop/adverts/ExemptAdsManager.h"
#include "services/ads/AdsPlaySetting.h"
#include "services/purchase/PocketMoney.h"

#include <set>

namespace fernhill {

namespace {

// The logic points that the code names. A feature with a new one adds it here and gives it a rule.
constexpr const char* VideoPoints[] = {"AddHeart",
                                       "AddHeartDouble",
                                       "OpenGift",
                                       "OpenBubble",
                                       "SkipCD",
                                       "DailySign",
                                       "DailyRewardPack",
                                       "RefreshFlashSale",
                                       "GetHotAirBloon",
                                       "GetInfiniteReward",
                                       "PuzzleHelp",
                                       "LevelAddGrid",
                                       "MapMaterialAddCar",
                                       "LittleGameAddHeart",
                                       "LittleGameOpenGift",
                                       "LittleGameOpenBubble",
                                       "VideoTest"};

std::vector<std::pair<std::string, AdType>> NamedPoints()
{
    using InsertAdsPoint = ExemptAdsManager::InsertAdsPoint;
    std::vector<std::pair<std::string, AdType>> points{{"InsertTest", AdType::Insert}};
    // Walks the enum's own description, so a new value of InsertAdsPoint is checked without a
    // change here.
    for (const EnumEntry& point : DescribeEnum(TagOf<InsertAdsPoint>))
        points.emplace_back(ExemptAdsManager::LogicPointOf(InsertAdsPoint(point.value)), AdType::Insert);
    for (const char* point : VideoPoints)
        points.emplace_back(point, AdType::Video);
    // Each little game has a point built from its name: one named "Farm" would need a rule for
    // "FarmSkipCD".
    for (const auto& littleGame : LittleGameSettingData::Instance->configs)
        points.emplace_back(littleGame->name + "SkipCD", AdType::Video);
    return points;
}

// "$1,999.00" shows 1999; "$12.99" does not show 2.99.
bool ShowsPrice(std::string priceStr, float price)
{
    // Only digits and dots are kept, then the whole text must match the price with two decimals.
    // So "$5" fails for 5, since "5" is not "5.00", and a decimal comma fails too: "12,99" becomes
    // "1299".
    std::erase_if(priceStr, [](char letter) { return letter != '.' && (letter < '0' || letter > '9'); });
    return priceStr == Format("{0:F2}", price);
}

} // namespace

std::vector<std::string> CheckStoreItems(const PurchaseSetting& setting)
{
    std::vector<std::string> faults;
    std::set<int> codes;
    std::set<std::string> productIds;
    for (const PurchaseSetting::PurchaseItem& item : setting.GooglePlay) {
        const auto expect = [&](bool holds, const char* fault) {
            if (!holds)
                faults.push_back(Format("PurchaseSetting: code {0} {1}", item.code, fault));
        };
        // The insertion fails when the code is already in the set, so the first item with a code
        // passes and each later one is reported.
        expect(codes.insert(item.code).second, "is used twice");
        // A blank id is never inserted, so several blank ones are each reported for being blank
        // and not as repeats.
        expect(!IsBlank(item.purchaseId) && productIds.insert(item.purchaseId).second, "needs a product id of its own");
        expect(!IsBlank(item.name), "has no name");
        expect(item.price > 0, "has no price");
        // A price of exactly the limit still passes.
        expect(PocketMoney::StarsFor(item.price) <= PocketMoney::Limit, "costs more than the purse holds");
        expect(ShowsPrice(item.priceStr, item.price), "has a priceStr that doesn't show its price");
    }
    return faults;
}

std::vector<std::string> CheckAdvertRules(const AdsPlaySetting& setting)
{
    std::vector<std::string> faults;
    std::map<std::string, AdType> types;
    for (const AdLogicUnit& unit : setting.logicUnits) {
        // The first rule of a point is kept. A second one is reported, and its type plays no part
        // in the comparison below.
        if (!types.emplace(unit.logicPoint, unit.type).second)
            faults.push_back(Format("AdsPlaySetting: {0} has two rules", unit.logicPoint));
        if (unit.logicPoint.find('_') != std::string::npos)
            faults.push_back(Format("AdsPlaySetting: {0} names a countdown, so it may hold no \"_\"", unit.logicPoint));
    }
    for (const auto& [point, type] : NamedPoints()) {
        // A missing rule and one of the wrong type give the same line: "OpenGift" with an Insert
        // rule is told to need Video. Rules for points outside NamedPoints are not reported here.
        if (const auto rule = types.find(point); rule == types.end() || rule->second != type)
            faults.push_back(Format("AdsPlaySetting: {0} needs a rule of the type {1}", point, EnumName(type)));
    }
    return faults;
}

} // namespace fernhill
