/*
 * Compares the tables of the shop's offers with the windows, items and store products they depend
 * on, and gathers a line of text for each fault. CheckShopTables builds a ShopCheck and runs it;
 * Run goes through the groups of checks, which share helpers for purchase codes, items, rewards
 * and whole packs. Faults are noted through Expect, and Run returns the list at the end. The
 * tables, the items and the purchase settings have to be loaded before.
 */
#include "game/shop/ShopCheck.h"

#include "engine/base/values/Lists.h"
#include "game/board/items/MergeDataManager.h"
#include "game/core/tables/RewardTables.h"
#include "game/core/tables/TableFaults.h"
#include "game/shop/adverts/ExemptAdsConfig.h"
#include "game/shop/booster/BoosterWindows.h"
#include "game/shop/gifts/EnergyGiftSettingData.h"
#include "game/shop/gifts/GiftWindows.h"
#include "game/shop/market/UIShop.h"
#include "game/shop/piggy/PiggyBankSettingData.h"
#include "game/shop/visits/ReturnGiftConfig.h"
#include "game/shop/visits/UIReturnGift.h"
#include "services/purchase/PurchaseSetting.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;
using Rewards = std::vector<MergeReward>;

// The list of faults lives in the base class. The inheritance is private, so Run is the way to get
// at it.
class ShopCheck : TableFaults {
public:
    ShopCheck() : TableFaults{.place = "Shop"} {}

    std::vector<std::string> Run()
    {
        CheckDiamondPacks();
        CheckProductWords();
        CheckFlashSales();
        CheckDailyGiftsAndPackages();
        CheckGifts();
        // A sample group has to be among the normal groups and also pass IsAvailableItem with 1;
        // being listed is not enough.
        for (const int groupId : UIEnergyBooster::SampleGroups) {
            Expect(Contains(MergeDataManager::Instance->GetNormalGroups(), groupId) &&
                       MergeDataManager::Instance->IsAvailableItem(groupId, 1),
                   Format("the booster's sample group {0} is no chain", groupId));
        }
        return found;
    }

private:
    void CheckCode(const std::string& offer, int purchaseCode)
    {
        // An unknown code gives null, which is tested before the price is read. A price of 0 is a
        // fault too.
        const PurchaseSetting::PurchaseItem* const item = PurchaseSetting::GetPurchaseItem(purchaseCode);
        Expect(item && item->price > 0,
               Format("{0}: no store item with a price has the code {1}", offer, purchaseCode));
    }

    void CheckItem(const std::string& offer, int mergeId)
    {
        Expect(MergeDataManager::Instance->IsAvailableItem(mergeId), Format("{0}: no item {1}", offer, mergeId));
    }

    void CheckRewards(const std::string& offer, const Rewards& rewards, int slots)
    {
        // Fewer rewards than slots are fine. Rewards of all types take up a slot, but just the
        // merge items have an id to look up.
        Expect(std::ssize(rewards) <= slots, Format("{0} has more rewards than its {1} slots", offer, slots));
        for (const MergeReward& reward : rewards) {
            if (reward.type == RewardType::MergeItem)
                CheckItem(offer, reward.mergeId);
        }
    }

    // For windows that count diamonds and energy in places of their own.
    void CheckPack(const std::string& offer, int purchaseCode, Rewards rewards, int itemSlots)
    {
        CheckCode(offer, purchaseCode);
        // The parameter is a copy, so the table keeps its diamonds and energy. A pack of diamonds,
        // energy and three items leaves three rewards to hold against itemSlots.
        std::erase_if(rewards, [](const MergeReward& reward) {
            return reward.type == RewardType::Diamond || reward.type == RewardType::Heart;
        });
        // What is left must consist of items alone: two items and one reward of another type give
        // 2 against 3, which is a fault.
        Expect(std::ranges::count(rewards, RewardType::MergeItem, &MergeReward::type) == std::ssize(rewards),
               offer + " may hold only diamonds, energy and items");
        CheckRewards(offer, rewards, itemSlots);
    }

    void CheckDiamondPacks()
    {
        const std::vector<ShopSettingData::DiamondItem>& packs = ShopSettingData::Instance->DiamondItems;
        Expect(std::ssize(packs) <= DiamondPackView::MostPacks, "there are more diamond packs than cards");
        // The base code must be on the first pack, not just on some pack, and the ad-free card may
        // not use it as well. The test for an empty list comes before front(), so an empty table
        // is reported and not read.
        Expect(!packs.empty() && packs.front().purchaseCode == DiamondPackView::BasePurchaseCode &&
                   ExemptAdsConfig::Instance->purchaseCode != DiamondPackView::BasePurchaseCode,
               "purchase code 1 belongs to the first diamond pack");
        for (const ShopSettingData::DiamondItem& pack : packs)
            CheckCode("a diamond pack", pack.purchaseCode);
    }

    // A re-delivery finds its offer by a word in the product id.
    void CheckProductWords()
    {
        const BattlePassSettingData& pass = *BattlePassSettingData::Instance;
        std::vector<int> pigs;
        for (const PiggyBankSettingData::PiggyBankLevel& pig : PiggyBankSettingData::Instance->levelConfig)
            pigs.push_back(pig.purchaseCode);

        CheckWord("freeads", {ExemptAdsConfig::Instance->purchaseCode});
        CheckWord("piggy", pigs);
        // The words overlap: an id with "superbattlepass" also contains "battlepass". The short
        // word therefore needs all three codes of the pass, while the longer ones single out one
        // each.
        CheckWord("battlepass", {pass.vipBuyCode, pass.superBuyCode, pass.upgradeBuyCode});
        CheckWord("superbattlepass", {pass.superBuyCode});
        CheckWord("upgradebattlepass", {pass.upgradeBuyCode});
    }

    void CheckWord(const std::string& word, const std::vector<int>& codes)
    {
        // The loop below goes through the store's products, so it can't notice a code that has
        // none; this one does.
        for (const int code : codes)
            CheckCode(word, code);
        // The word is checked both ways over all products: for "piggy", a piggy bank's id without
        // the word is a fault, and so is a diamond pack's id with it.
        for (const PurchaseSetting::PurchaseItem& item : PurchaseSetting::GetPurchaseItems()) {
            const bool isNeeded = Contains(codes, item.code), hasWord = item.purchaseId.find(word) != std::string::npos;
            Expect(hasWord == isNeeded,
                   Format("the product id {0} must{1} contain \"{2}\"", item.purchaseId, isNeeded ? "" : " not", word));
        }
    }

    void CheckFlashSales()
    {
        const FlashSalesSettingData& sale = *FlashSalesSettingData::Instance;
        // Both kinds of slots count together: four material and two booster slots make six, and so
        // do five and one.
        Expect(sale.materialGrids.size() + sale.boosterGrids.size() == FlashSalesBoard::SlotCount,
               "the flash sale needs six slots");
        Expect(sale.duration > 0, "the flash sale needs a duration");
        // Equal offsets pass and leave a single value to choose; a minimum of 3 with a maximum of
        // 2 is a fault.
        for (const FlashSalesSettingData::MaterialGrid& grid : sale.materialGrids)
            Expect(grid.minOffset <= grid.maxOffset, "a material slot of the flash sale has no steps");
        for (const FlashSalesSettingData::BoosterGrid& grid : sale.boosterGrids) {
            Expect(!grid.items.empty(), "a booster slot of the flash sale has no items");
            for (const FlashSalesSettingData::BoosterItem& booster : grid.items)
                CheckItem("the flash sale", booster.itemId);
        }
    }

    void CheckDailyGiftsAndPackages()
    {
        const ShopSettingData& shop = *ShopSettingData::Instance;
        // The number must match exactly, so one gift is a fault as well as three. CheckRewards
        // then looks up the items; with three gifts it adds a line of its own about the slots.
        Expect(shop.dailyReward.rewards.size() == DailyDealBoard::GiftCount, "there must be two daily gifts");
        CheckRewards("the daily gift", shop.dailyReward.rewards, DailyDealBoard::GiftCount);
        // The localization key stands for the package in the fault's text, so that one of several
        // can be told from the others.
        for (const ShopSettingData::PackageItem& package : shop.PackageItems)
            CheckPack(package.localizationKey, package.purchaseCode, package.contents.mergeRewards,
                      PackageView::ItemSlots);
        CheckPack("the novice gift", shop.noviceGiftItem.purchaseCode, shop.noviceGiftItem.contents.mergeRewards,
                  UINoviceGift::ItemSlots);
    }

    void CheckGifts()
    {
        const StartGiftSettingData& starter = *StartGiftSettingData::Instance;
        CheckPack("the starter gift", starter.purchaseId, starter.rewards.mergeRewards, UIStarterGift::ItemSlots);
        // The energy gift doesn't go through CheckPack: its diamonds and energy take up slots like
        // other rewards, and reward types besides items are allowed.
        CheckCode("the energy gift", EnergyGiftSettingData::Instance->purchaseId);
        CheckRewards("the energy gift", EnergyGiftSettingData::Instance->rewards, UIEnergyGift::Slots);
        // Return gifts are held against their slots and items alone; no purchase code is looked up
        // for them.
        for (const ReturnGiftConfig::ReturnGift& gift : ReturnGiftConfig::Instance->returnGifts)
            CheckRewards("a return gift", gift.rewards, UIReturnGift::Slots);

        // Collects the open days of all weekly gifts. Two gifts may share a day; what counts is
        // that no day from 0 to 6 is left out. Gifts on {1, 3} and {5} would bring faults for 0,
        // 2, 4 and 6.
        std::vector<int> weekdays;
        for (const WeeklyGiftSettingData::WeeklyGiftItem& gift : WeeklyGiftSettingData::Instance->configs) {
            CheckCode("a weekly gift", gift.purchaseId);
            CheckRewards("a weekly gift", gift.rewards.mergeRewards, WeeklyGiftWindow::Slots);
            weekdays.insert(weekdays.end(), gift.openDay.begin(), gift.openDay.end());
        }
        for (int day = 0; day < 7; ++day)
            Expect(Contains(weekdays, day), Format("weekday {0} has no weekly gift", day));
    }
};

} // namespace

std::vector<std::string> CheckShopTables()
{
    // A new object for each call keeps the faults of an earlier run out of the result.
    return ShopCheck().Run();
}

} // namespace fernhill
