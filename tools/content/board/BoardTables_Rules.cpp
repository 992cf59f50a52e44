/*
 * Checks the content against rules that single rows can't show: ids with a fixed meaning, the
 * order in which chains arrive and retire, and the number of entries in lists that belong
 * together. The checks change nothing and stop at the first breach, with Fail on the entry that
 * breaks the rule. Several of them come before an access that depends on them, so their order
 * inside a method matters.
 */
#include "content/board/BoardTables.h"
#include "game/core/items/ItemIds.h"

namespace fernhill::content {

namespace {

// An item that the board's rules know by its id.
struct FixedItem {
    // Holds group and level in one number: 2300 is level 0 of group 23.
    int mergeId;
    const char* meaning;
    const char* kind = nullptr;  // what it has to do,
    const char* field = nullptr; // and with which value of this field
    const char* value = nullptr;
};
// A row without a kind asks only that the item exists. A kind asks for that member in the item's
// row, and a field also for its value, so a row that names a field has to name a value too.
constexpr FixedItem FixedItems[] = {
    {ItemIds::UnlockingKey, "the item that unlocks its lower levels"},
    {ItemGroups::LevelGift * 100, "the gift that opens for free", "gift"},
    {2300, "the gift that keeps producers", "gift"},
    {ItemIds::BubbleEnergy, "the energy in bubbles", "collect", "type", "Energy"},
    {ItemGroups::Scissors * 100, "the scissors", "special", "item", "Scissor"},
    {ItemIds::BarRefill, "the refill on the item bar", "special", "item", "Refill"},
    {ItemIds::BubblePassItem, "the pass item in bubbles", "collect", "type", "BP"},
    {ItemGroups::SecondPassItem * 100, "the second pass item", "collect", "type", "BP"},
    {ItemGroups::InfiniteHeart * 100 + 3, "endless energy", "special", "item", "InfiniteHeart"},
    {ItemGroups::Camera * 100, "the copy camera", "special", "item", "CopyCam"},
    {ItemIds::CoinPile, "what bubbles and hats leave behind", "collect"},
    {ItemIds::MagicHat, "the magic hat", "special", "item", "MagicHat"},
    {ItemIds::Basket, "the basket"},
    {ItemIds::LuckyJar, "the producer that goes straight to the board", "container"},
    {ItemIds::Planks, "the material that the resource panel counts", "collect", "type", "Material"},
    {ItemIds::MaterialBox, "the smaller material box", "box"},
    {ItemIds::MaterialBox + 1, "the one that generated orders pay", "box"},
    {ItemGroups::UniversalCard * 100, "the universal card", "special", "item", "UniversalCard"},
    {ItemGroups::CardPackage * 100, "a card package", "special", "item", "CardPackage"},
};

// The group needs enough levels: an id that ends in 03 asks for at least four names. The field is
// looked up inside the member called kind, or in the row itself if there is no kind.
bool Fits(const FixedItem& item, const Catalogue::Group* group)
{
    if (!group || group->TopLevel() < item.mergeId % 100)
        return false;
    const Source* fields = item.kind ? group->source->Find(item.kind) : group->source;
    return fields && (!item.field || fields->ToValue()[item.field].AsText() == item.value);
}

// Fails on a missing member and on text that is no number as well as on zero and below.
void ExpectPositive(const Source& holder, std::string_view name)
{
    if (const Source& value = Required(holder, name); Number(value) <= 0)
        value.Fail("'" + std::string(name) + "' has to be above 0");
}

} // namespace

void BoardTables::CheckGroups() const
{
    for (const Group* group : m_items->Groups()) {
        // The smallest item of group 0 would have the id 0 * 100 + 0 = 0.
        if (group->id < 1)
            group->source->Fail("groups count from 1: item id 0 means none");
        if (group->id == 14 || group->id == 16)
            group->source->Fail("groups 14 and 16 are renamed when a save is loaded");
        if (group->source->ToValue()["collect"]["type"].AsText() == "Coin")
            group->source->Fail("nothing credits the type Coin");
    }
    for (const FixedItem& item : FixedItems) {
        // The failure is put on the specials as a whole, because the group may not exist and then
        // has no row to point to.
        if (!Fits(item, m_items->FindGroup(item.mergeId / 100)))
            m_specials.Fail("item " + std::to_string(item.mergeId) + " has to be " + item.meaning);
    }
}

void BoardTables::CheckChains() const
{
    constexpr int GroupOfBuildingOrders = 30; // 30 * 30000 is the first id of a building's order
    const std::vector<Source>& ladder = Required(m_chains, "ladder").items;
    for (const Source& rung : ladder) {
        AllowOnly(rung, {"after", "times", "cd", "cdPart", "own", "worth"});
        ExpectPositive(rung, "times");
        ExpectPositive(rung, "cdPart");
        ExpectPositive(rung, "worth");
    }
    for (const Chain& chain : m_items->Chains()) {
        const Source& row = *chain.items.source;
        if (chain.producer.id == GroupOfBuildingOrders)
            row.Fail("the orders of producer group 30 would have the ids of building orders");
        // The ladder has one rung for each producer level, so the counts have to match. As
        // ReadGroup refuses a group without names, a ladder that passes has at least one rung,
        // which ladder.back() below needs.
        if (chain.producer.names.size() != ladder.size())
            row.Fail("its producer needs one picture for each level of the ladder");

        // The last rung decides when the producer can be complete: a chain that arrives at 12 with
        // a last "after" of 20 needs a level table of at least 32 rows.
        const int topArrives = chain.arrives + Whole(ladder.back(), "after");
        if (topArrives > int(Required(m_levels, "levels").items.size()))
            row.Fail("its last producer part comes after the last level with rewards");
        // Retiring at the very level that brings the last part is refused too. A chain with 0
        // never retires and passes.
        if (chain.retires > 0 && chain.retires <= topArrives)
            row.Fail("it retires before its producer can reach the top level");

        if (const Source* also = row.Find("also")) {
            const Chain& second = m_items->ChainNamed(*also);
            // Comparing addresses is enough, since ChainNamed returns a reference into the same
            // list that this loop walks.
            if (&second == &chain)
                also->Fail("a producer's list names each item once");
            // The producer has to retire no later than the chain it also gives from: if that one
            // retires at 40, this one needs a level from 1 to 40, and 0 for never fails.
            if (second.retires > 0 && (chain.retires == 0 || chain.retires > second.retires))
                also->Fail("it would give " + second.name + " after that chain has retired");
        }
    }
}

void BoardTables::CheckBoosters() const
{
    // Pairs a group with the setting that has an entry for each of its levels.
    constexpr std::pair<int, const char*> ListsByLevel[] = {{32, "refillItemConfig"}, {51, "copyCamConfig"}};
    for (const auto& [groupId, name] : ListsByLevel) {
        const Group& group = *m_items->FindGroup(groupId);
        // Longer lists pass; only a level without an entry is an error.
        if (const Source& list = Required(m_appSettings, name); list.items.size() < group.names.size())
            list.Fail("needs an entry for each level of " + group.title);
    }
    ExpectPositive(m_appSettings, "magicHatDuration");
    ExpectPositive(m_appSettings, "infiniteEnergyDuration");
    ExpectPositive(Required(Required(m_tuning, "BubbleSettingData"), "config"), "bubbleExistTime");
}

void BoardTables::CheckOrderSlots() const
{
    constexpr size_t Slots = 4;
    constexpr int LastSlotOpens = 12, Never = 999999;
    // Order multiplies by this ratio, so at 0 or below every order would fall to the minimum of
    // one star.
    ExpectPositive(m_orderSettings, "defaultRatio");
    const Source& ranges = Required(m_orderSettings, "taskRanges");
    // This has to come first, as the checks below read the ranges at index 3 and 4 directly.
    if (ranges.items.size() != Slots + 1)
        ranges.Fail("there are four slots, and a fifth range for the material car");
    for (const Source& range : ranges.items) {
        ExpectPositive(range, "ratio");
        // Equal bounds are allowed and leave a range of one value.
        if (Whole(range, "minValue") > Whole(range, "maxValue"))
            range.Fail("minValue is above maxValue");
    }
    // Index 3 is the fourth and last slot; index 4, below, is the range of the material car.
    if (Whole(ranges.items[Slots - 1], "openLevel") < LastSlotOpens)
        ranges.items[Slots - 1].Fail("the last slot pays card packages: it opens at level 12 or later");
    if (Whole(ranges.items[Slots], "openLevel") < Never)
        ranges.items[Slots].Fail("the material car's range never opens: its level is 999999");
}

void BoardTables::CheckLevels() const
{
    constexpr size_t FallbackRow = 10;
    const Source& levels = Required(m_levels, "levels");
    // The tenth row has to exist because it also serves the levels beyond the table.
    if (levels.items.size() < FallbackRow)
        levels.Fail("at least 10 levels: those beyond the table pay what the tenth does");
    for (const Source& level : levels.items) {
        AllowOnly(level, {"exp", "pays"});
        // Whole cuts off fractions before the comparison, so 0.9 counts as 0 and fails.
        if (Whole(level, "exp") < 1)
            level.Fail("'exp' is at least 1");
    }
}

} // namespace fernhill::content
