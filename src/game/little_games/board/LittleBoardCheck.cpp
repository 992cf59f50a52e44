/*
 * Checks the settings and first board layouts of the little games and returns the faults as text.
 * CheckLittleGames tests the shared settings, then each game by itself and with CheckLittleBoard.
 * That one gathers the items reachable from the play items and the layout, and looks among them
 * for any that the board couldn't get rid of. A fault doesn't end the run, so one pass can report
 * many.
 */
#include "game/little_games/board/LittleBoardCheck.h"

#include "bundles/GameBundleManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/BoardCells.h"
#include "game/core/tables/LittleGameSettingData.h"
#include "game/core/tables/TableFaults.h"
#include "game/little_games/game/LittleGameArchive.h"
#include "game/little_games/game/LittleGameCheck.h"
#include "services/purchase/PurchaseSetting.h"

#include <set>

namespace fernhill {

namespace {

using OverType = MergeData::ContainerItem::OverType;

const MergeDataManager& Items()
{
    return *MergeDataManager::Instance;
}

const MergeData::ContainerItem* Producer(int mergeId)
{
    // A merge id has the group in front and the level in its last two digits: 1203 is group 12,
    // level 3. The result is null for an item that isn't a producer.
    return Items().GetContainerConfig(mergeId / 100, mergeId % 100);
}

// All items that can come onto a board: by merging, from producers and out of gifts.
class Reach {
public:
    void Add(int mergeId)
    {
        // The insert is also the mark for a visited item. It comes before the recursion, so items
        // that lead back to each other end here instead of recursing without end. An unavailable
        // id is dropped, and nothing is followed from it.
        if (!Items().IsAvailableItem(mergeId) || !m_ids.insert(mergeId).second)
            return;
        const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
        // Climbs the chain one level per call: with a top level of 5, 1203 leads to 1204 and that
        // to 1205, and each adds its own products too.
        if (level < Items().GetGroupMaxLevel(groupId))
            Add(mergeId + 1);
        if (const auto* producer = Producer(mergeId)) {
            Add(producer->Makes());
            Add(producer->overItem.mergeId);
        }
        if (const auto* gift = Items().GetGiftConfig(groupId, level))
            Add(gift->products);
    }

    const std::set<int>& Ids() const { return m_ids; }

private:
    void Add(const std::vector<MergeData::ProductItem>& products)
    {
        for (const MergeData::ProductItem& product : products)
            Add(product.mergeId);
    }

    std::set<int> m_ids;
};

bool IsPaid(MergeData::CollectType type, const LittleGameConfig& game)
{
    using enum MergeData::CollectType;
    // Ball experience is paid only in a ball game, the other four in every game.
    return type == Diamond || type == Exp || type == Energy || type == Star ||
           (type == BallExp && dynamic_cast<const LittleGameConfig_Ball*>(&game));
}

// Nothing can be sold here: the last of each chain has to be collected or used up. Catches never lie on the board, and
// automatic producers are there from the start.
bool StaysForEver(int mergeId, const LittleGameConfig& game)
{
    const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    const auto* catching = dynamic_cast<const LittleGameConfig_CollectItem*>(&game);
    const auto itemId = &LittleGameConfig_CollectItem::CollectConfig::itemId;
    // Each of these is a way off the board: merging further, collecting, opening as a gift, or
    // being caught in a collecting game.
    if (level < Items().GetGroupMaxLevel(groupId) || Items().GetCollectConfig(groupId, level) ||
        Items().GetGiftConfig(groupId, level) ||
        (catching && std::ranges::count(catching->collectConfigs, mergeId, itemId) > 0))
        return false;
    const auto* producer = Producer(mergeId);
    // What is left is a top level without such a way. It stays if it produces nothing, or if it is
    // a producer of type CD that isn't automatic.
    return !producer || (producer->overType == OverType::CD && !producer->isAuto);
}

bool HasPlayItemsFor(const MergeData::ContainerItem& burst, int playItemGroup)
{
    // Compares levels only, not groups: a product 1507 needs play items up to level 7 at least. A
    // burst without products passes.
    return std::ranges::all_of(burst.products, [&](const MergeData::ProductItem& product) {
        return product.mergeId % 100 <= Items().GetGroupMaxLevel(playItemGroup);
    });
}

// What the balls leave behind until the last one has burst.
int YieldOfRun(const LittleGameConfig_Ball& game)
{
    int yield = 0;
    for (const int ball : game.balls) {
        const auto* producer = Producer(ball);
        if (!producer)
            continue;
        // A ball with 5 times that explodes into products of value 2 and 1 adds 5 + 3 = 8; with
        // another over type it adds just 5. A ball listed twice counts twice.
        yield += producer->times;
        if (producer->overType == OverType::Explode) {
            for (const MergeData::ProductItem& product : producer->products)
                yield += product.value;
        }
    }
    return yield;
}

} // namespace

std::vector<std::string> CheckLittleBoard(const LittleGameConfig& game, const LittleAreaArchive& layout)
{
    std::vector<std::string> faults;
    Reach reach;
    // Starting at level 0 lets Add climb through the play items' chain, even when no cell of the
    // layout holds one.
    reach.Add(MergeDataManager::GetMergeId(game.m_nItemGroupID, 0));
    int freeCells = 0;
    for (const Position position : BoardCells) {
        const UserMergeData::Cell& cell = layout.mergeItems(position.x, position.y);
        freeCells += !cell || cell->IsFree();
        if (!cell || !cell->HasGround())
            continue;
        if (cell->openLevel > 0)
            faults.push_back(Format("cell ({0}, {1}) has a level lock", position.x, position.y));
        if (!Items().IsAvailableItem(cell->MergeId()))
            faults.push_back(Format("cell ({0}, {1}) needs an item", position.x, position.y));
        reach.Add(cell->MergeId());
    }

    for (const int id : reach.Ids()) {
        const auto* resource = Items().GetCollectConfig(id / 100, id % 100);
        if (resource && !IsPaid(resource->type, game))
            faults.push_back(Format("item {0} is a resource that this board doesn't pay", id));
        if (StaysForEver(id, game))
            faults.push_back(Format("item {0} is the last of its chain and never leaves the board", id));
        const auto* producer = Producer(id);
        if (producer && producer->overType == OverType::Explode && !HasPlayItemsFor(*producer, game.m_nItemGroupID))
            faults.push_back(Format("item {0} bursts into a level that the play items lack", id));
    }
    if (const auto* balls = dynamic_cast<const LittleGameConfig_Ball*>(&game)) {
        // A yield equal to the free cells is already a fault: 20 items on 20 cells are reported,
        // 19 are not.
        if (const int yield = YieldOfRun(*balls); yield >= freeCells)
            faults.push_back(Format("its balls yield {0} items on a board of {1} free cells", yield, freeCells));
    }
    return faults;
}

std::vector<std::string> CheckLittleGames(const LittleGameSettingData& table)
{
    constexpr int Monday = 1;
    constexpr size_t EnergyGiftSlots = 2;
    TableFaults faults{.place = "LittleGameSettingData"};
    faults.Expect(DateTime::Of(table.startYear, table.startMonth, table.startDay).DayOfWeek() == Monday,
                  "the rotation begins on a Monday");
    faults.Expect(table.energyBuyRewards.size() >= EnergyGiftSlots && table.energyFreeRewards.size() >= EnergyGiftSlots,
                  "the energy gift needs two rewards in each part");
    faults.Expect(PurchaseSetting::GetPurchaseItem(table.energyGiftCode), "the energy gift is not in the store");

    for (const auto& game : table.configs) {
        for (const std::string& fault : FaultsOf(*game))
            faults.Expect(false, game->name + ": " + fault);
        const Asset<TextAsset> text = GameBundleManager::GetTextAsset("LittleGameArea_" + game->name);
        // A missing text gives an empty layout, which is reported below; the loop then goes on
        // with the next game.
        const auto layout = text ? FromRecordJson<LittleAreaArchive>(text->text) : std::nullopt;
        faults.Expect(layout.has_value(), game->name + ": its board has no first layout");
        if (!layout)
            continue;
        for (const std::string& fault : CheckLittleBoard(*game, *layout))
            faults.Expect(false, game->name + ": " + fault);
    }
    return faults.found;
}

} // namespace fernhill
