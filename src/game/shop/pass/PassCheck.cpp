/*
 * Checks the tables of the season pass and the piggy bank, and the schedule of the seasons. Run
 * goes through them one after another, and the faults gather in the inherited list that it returns
 * at the end. Many of the conditions mirror what the pass's cards and windows can show, so a
 * change there may need one here.
 */
#include "game/shop/pass/PassCheck.h"

#include "bundles/GameBundleManager.h"
#include "framework/app/GameApp.h"
#include "framework/data/GameProject.h"
#include "framework/data/GameSerialization.h"
#include "game/board/items/MergeDataManager.h"
#include "game/core/schedule/ActivityManager.h"
#include "game/core/tables/RewardTables.h"
#include "game/core/tables/TableFaults.h"
#include "game/shop/pass/BattlePassData.h"
#include "game/shop/piggy/PiggyBankSettingData.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;

// Made anew for each check, so faults don't add up from one run to the next.
class PassCheck : TableFaults {
public:
    PassCheck() : TableFaults{.place = "Pass and piggy bank"} {}

    std::vector<std::string> Run()
    {
        const BattlePassSettingData& pass = *BattlePassSettingData::Instance;
        // The last argument is the number of reward slots on a card. It must match PassCard, which
        // makes one slot for a free card and two for a paid one.
        CheckTrack("free", pass.freeRewards, 1);
        CheckTrack("paid", pass.paidRewards, 2);
        // The test for an empty list must come first, because std::ranges::min needs at least one
        // element.
        Expect(!pass.expConfigs.empty() && std::ranges::min(pass.expConfigs) > 0, "every level must cost something");
        CheckTickets(pass);
        for (const auto* group : {&pass.freeUser, &pass.paidUser, &pass.paidSuperUser})
            CheckDrops(*group);
        CheckPigs(*PiggyBankSettingData::Instance);
        CheckSchedule();
        return found;
    }

private:
    // Only rewards of type MergeItem name an item to look up; the other types pass.
    void CheckItems(const std::vector<MergeReward>& rewards)
    {
        for (const MergeReward& reward : rewards) {
            Expect(reward.type != RewardType::MergeItem || MergeDataManager::Instance->IsAvailableItem(reward.mergeId),
                   Format("there is no item {0}", reward.mergeId));
        }
    }

    void CheckTrack(const std::string& name, const std::vector<MergeRewards>& track, size_t slots)
    {
        Expect(track.size() == BattlePassData::MaxLevel, Format("the {0} track needs 20 rows", name));
        for (int number = 1; const MergeRewards& row : track) {
            // Rows count from 1 here but from 0 in PassCard, which therefore tests lv + 1. With
            // five rows to a box, row 5 here is lv 4 there.
            const bool isBox = number % BattlePassData::RowsPerBox == 0;
            // Comparing the two flags catches both cases: a box without an icon, and an icon on an
            // ordinary row.
            Expect((row.iconId >= 1) == isBox,
                   Format("{0} row {1}: every fifth has an iconId, no other", name, number));
            // A box may hold more rewards than the card has slots, since the card shows a single
            // picture for it.
            Expect(!row.mergeRewards.empty() && (isBox || row.mergeRewards.size() <= slots),
                   Format("{0} row {1} has no reward, or more than its card shows", name, number));
            CheckItems(row.mergeRewards);
            ++number;
        }
    }

    void CheckTickets(const BattlePassSettingData& pass)
    {
        for (const auto* rewards : {&pass.vipRewards, &pass.superRewards, &pass.upgradeRewards}) {
            Expect(rewards->size() == 2, "a ticket needs two rewards");
            CheckItems(*rewards);
        }
        // GetEnergyWindowOffer takes its text from this reward, and without one the text would be
        // empty.
        Expect(std::ranges::count(pass.superRewards, RewardType::Heart, &MergeReward::type) > 0,
               "the energy window needs energy among superRewards");
    }

    void CheckDrops(const BattlePassSettingData::ConfigGroup& group)
    {
        for (const auto& config : group.configs) {
            for (const auto& band : config.typeProbability) {
                for (const auto& drop : band.probability) {
                    const auto* const collect =
                        MergeDataManager::Instance->GetCollectConfig(drop.itemId / 100, drop.itemId % 100);
                    Expect(collect && collect->type == MergeData::CollectType::BP,
                           Format("{0} is no pass item", drop.itemId));
                }
            }
        }
    }

    void CheckPigs(const PiggyBankSettingData& pigs)
    {
        // The two lists belong together by position, one factor for each pig.
        Expect(!pigs.levelConfig.empty() && pigs.starToDiamondTime.size() == pigs.levelConfig.size(),
               "each pig needs one factor");
        for (const PiggyBankSettingData::PiggyBankLevel& pig : pigs.levelConfig)
            Expect(pig.maxLimit > 0 && pig.CdHour > 0, "a pig needs a capacity and hours");
        for (const float factor : pigs.starToDiamondTime)
            Expect(factor > 0, "a pig's factor must be above 0");
    }

    void CheckSchedule()
    {
        using Row = GenData::ActivityConfig;
        JsonTemplate<Row> table;
        // The table's name ends in the project's code. If the asset is not found the table stays
        // empty, hours below becomes 0, and the schedule is reported as a fault.
        if (const auto file =
                GameBundleManager::GetTextAsset("ActivityConfig" + ToText(GameApp::Instance->Project()->code)))
            ReadJson(file->text, table);
        const auto season = std::ranges::find(table.values, ActivityIdentifier::BattlePass, &Row::identifier);
        const bool hasRuns = season != table.values.end() && Split(season->openDate, '.').size() == 3;
        // The days, corrected by the hours of opening and closing: 30 days from 10 to 8 o'clock
        // are 720 + 8 - 10 = 718 hours, which fits an interval of 30 days.
        const int hours = hasRuns ? 24 * season->duration + season->endTime - season->openTime : 0;
        // Hours above 0 imply that the row was found, so it must be tested before season is
        // dereferenced. An interval of 0 skips the comparison with the next start.
        Expect(hours > 0 && (season->interval == 0 || hours <= 24 * season->interval) && !season->byServerDate,
               "B001 needs seasons of which each ends before the next begins, in local time");
    }
};

} // namespace

std::vector<std::string> CheckPassAndPiggyTables()
{
    return PassCheck().Run();
}

} // namespace fernhill
