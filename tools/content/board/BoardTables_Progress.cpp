/*
 * Builds the tables that follow the player's progress: the main orders, the tree of item chains,
 * the level rewards and the first board. The Add methods read the content sources that the class
 * holds, turn item names into ids through m_items and put the result into m_tables. MainOrder and
 * ChainOrders both hand their ids to Order, so the two kinds of order are priced by one formula.
 * An item id is group * 100 + level, which is why / 100 and % 100 appear throughout. Bad content
 * ends in Fail on the entry at fault, and the code after such a call counts on it not returning.
 */
#include "content/board/BoardTables.h"

#include "engine/base/values/Text.h"

#include <cmath>

namespace fernhill::content {

using engine::Value;

namespace {

constexpr size_t Columns = 7, Rows = 9;

// "row" holds the 7 columns and "col" the 9 rows, since the cells come column by column: the one
// at column x and row y has the index x * 9 + y.
Value Grid(Value cells)
{
    return Object({{"row", Columns}, {"col", Rows}, {"values", std::move(cells)}});
}

// Both bounds are included, and a highest level below the lowest gives an empty list. The levels
// are not compared with the group's top level.
Value ItemsOf(const Catalogue::Group& group, int lowestLevel, int highestLevel)
{
    Value ids = Value::List();
    for (int level = lowestLevel; level <= highestLevel; ++level)
        ids.Add(group.ItemId(level));
    return ids;
}

} // namespace

// ---- Orders

// It pays the stars that a generated order would pay for the same items.
Value BoardTables::Order(const std::vector<int>& wanted, const Source* pays) const
{
    // Each wanted id has to belong to a chain, because the result of ChainOf is used unchecked:
    // MainOrder refuses other items first, and ChainOrders takes its ids from a chain.
    const double ratio = Number(Required(m_orderSettings, "defaultRatio")),
                 k = Number(Required(m_orderSettings, "m_k"));
    Value collects = Value::List();
    double stars = 0;
    for (const int mergeId : wanted) {
        const int level = mergeId % 100;
        // An item's worth doubles with each level, and the divisor grows with the level to dampen
        // that. With a value of 1, level 3, a k of 0.5 and a ratio of 2 it adds 8 / 2.5 * 2 = 6.4
        // stars.
        stars += std::ldexp(m_items->ChainOf(mergeId)->value, level) / (k * level + 1) * ratio;
        collects.Add(Object({{"mergeId", mergeId}, {"count", 1}}));
    }
    Value rewards = m_items->Rewards(pays);
    std::vector<Value>& list = rewards.EditItems();
    // The sum is rounded once, after all items, and an order pays at least one star. The stars
    // stand before whatever "pays" adds; without "pays" they are the only reward.
    list.insert(list.begin(), Object({{"type", "Star"}, {"count", std::max(std::lround(stars), 1L)}}));
    return Object({{"collects", collects}, {"rewards", rewards}});
}

Value BoardTables::MainOrder(const Source& order) const
{
    constexpr size_t MostWishes = 3;
    AllowOnly(order, {"wants", "pays"});
    std::vector<int> wanted;
    int level = 0;
    for (const Source& name : Required(order, "wants").Items()) {
        // IdOf refuses unknown names; ChainOf then gives null for special items, which no producer
        // makes.
        const Chain* chain = m_items->ChainOf(wanted.emplace_back(m_items->IdOf(name)));
        if (!chain)
            name.Fail("no producer gives '" + name.text + "'");
        // The order's level is that of the chain which arrives last, so with chains arriving at 3
        // and 8 it is 8.
        level = std::max(level, chain->arrives);
    }
    if (wanted.empty() || wanted.size() > MostWishes)
        order.Fail("an order wants one to three items");
    Value compiled = Order(wanted, order.Find("pays"));
    compiled.Set("level", level);
    return compiled;
}

// An order's id is chapter * 1000 + round * 10 + its place in the round, so that saves survive additions.
void BoardTables::AddMainOrders()
{
    // These limits keep the ids apart: at most 99 * 10 + 9 = 999 is added to a chapter's thousand,
    // so it can't run into the next chapter.
    constexpr int FirstGeneratedId = 20000, MostInRound = 9, MostRounds = 99;
    Value orders = Value::List(), chapters = Value::List();
    for (const Source& rounds : Required(m_orders, "chapters").items) {
        const int chapterId = int(chapters.Size()) + 1;
        Value groups = Value::List();
        for (const Source& round : rounds.items) {
            const int groupId = int(groups.Size()) + 1;
            if (round.items.empty() || round.items.size() > MostInRound || groupId > MostRounds)
                round.Fail("a chapter has up to 99 rounds of one to nine orders");
            Value ids = Value::List();
            for (const Source& order : round.items) {
                // The second order of round 3 in chapter 2 gets 2000 + 30 + 1 + 1 = 2032.
                // Inserting an order before others shifts their ids; appending one to its round
                // does not.
                const int id = chapterId * 1000 + groupId * 10 + int(ids.Size()) + 1;
                if (id >= FirstGeneratedId)
                    order.Fail("too many chapters: ids from 20000 on belong to generated orders");
                orders.Add(MainOrder(order)).Set("id", id);
                ids.Add(id);
            }
            // Each round but the first names the one before it, so the rounds of a chapter form a
            // single line.
            const Value before = groupId > 1 ? Value::List({groupId - 1}) : Value::List();
            groups.Add(Object({{"groupId", groupId}, {"preGroups", before}, {"tasks", ids}}));
        }
        chapters.Add(Object({{"chapterId", chapterId}, {"groups", groups}}));
    }
    m_tables["MergeTask"] = Object({{"taskItems", orders}, {"taskChapters", chapters}});
}

// The list under "orders" is written once, in levels instead of names, and is applied to every
// chain. A wanted level 4 becomes item 1204 for a chain whose items are group 12.
Value BoardTables::ChainOrders(const Chain& chain) const
{
    Value orders = Value::List();
    for (const Source& order : Required(m_chains, "orders").items) {
        AllowOnly(order, {"wants", "pays"});
        std::vector<int> wanted;
        for (const Source& level : Required(order, "wants").Items()) {
            // The list is shared, so the shortest chain limits the levels that it may ask for.
            if (Number(level) > chain.items.TopLevel())
                level.Fail(chain.name + " has no level " + level.text);
            wanted.push_back(chain.items.ItemId(int(Number(level))));
        }
        orders.Add(Order(wanted, order.Find("pays")));
    }
    return orders;
}

void BoardTables::AddChainTrees()
{
    // With a sideOrders of 4, subTaskId holds the item of level 4 and forceSubTaskId those of
    // levels 1 to 3.
    const int sideLevel = Whole(m_chains, "sideOrders");
    // The trees are added through this reference, straight into the stored table.
    Value& trees = m_tables["ChainSettingData"].Set("chainTree", Value::List());
    for (const Chain& chain : m_items->Chains()) {
        // The producer and the items of a chain point to the same source row, so either group's
        // source can read the chain's fields.
        const Source* const newer = chain.producer.source->Find("frozenBy");
        trees.Add(Object({{"containerGroupId", chain.producer.id},
                          {"coverGroupId", Value::List({chain.items.id})},
                          {"disuseLevel", chain.retires},
                          {"freezeGroupId", newer ? m_items->ChainNamed(*newer).producer.id : -1},
                          {"colors", Required(*chain.items.source, "colors").ToValue()},
                          {"subTaskId", ItemsOf(chain.items, sideLevel, sideLevel)},
                          {"forceSubTaskId", ItemsOf(chain.items, 1, sideLevel - 1)},
                          {"taskItem", ChainOrders(chain)}}));
    }
}

// ---- Levels

// A producer arrives as level 0; each later part equals the player's best, so that the two merge into the next level.
void BoardTables::AddLevels()
{
    const std::vector<Source>& ladder = Required(m_chains, "ladder").items;
    Value rows = Value::List();
    for (const Source& row : Required(m_levels, "levels").items) {
        // The first row is for reaching level 2, as nobody reaches level 1. What arrives at level
        // 1 is therefore not given here, and AddFirstBoard makes sure that it stands on the board.
        const int reached = int(rows.Size()) + 2;
        Value rewards = m_items->Rewards(row.Find("pays"));
        for (const Chain& chain : m_items->Chains()) {
            for (int level = 0; level < int(ladder.size()); ++level) {
                // A chain that arrives at 5 with an "after" of 4 on rung 2 gives its part on
                // reaching level 9. That part has level 1; rungs 0 and 1 both give level 0.
                if (chain.arrives + Whole(ladder[size_t(level)], "after") == reached)
                    rewards.Add(
                        Object({{"type", "MergeItem"}, {"mergeId", chain.producer.ItemId(std::max(level - 1, 0))}}));
            }
        }
        rows.Add(Object({{"exp", Whole(row, "exp")}, {"rewards", rewards}}));
    }
    m_tables["MergeLevel"] = Object({{"levelConfigs", rows}});
}

// ---- The first board

Value BoardTables::FirstCell(const Source& cell) const
{
    constexpr int Web = 1, Crate = 2;
    if (cell.text == ".")
        return Object({{"groupId", -1}});
    // The sign parts the opening level from the item: "12~Wheat" is Wheat under a web that opens
    // at level 12.
    const size_t mark = cell.text.find_first_of("~=");
    const bool isLocked = mark != std::string::npos;
    const int mergeId = m_items->IdOf(cell.text.substr(isLocked ? mark + 1 : 0), cell);
    const Chain* chain = m_items->ChainOf(mergeId);
    Value item = Object({{"groupId", mergeId / 100}, {"mergeLevel", mergeId % 100}});

    if (isLocked) {
        // Without a readable number before the sign the cell opens at level 0.
        const int openLevel = engine::ParseInt(cell.text.substr(0, mark)).value_or(0);
        // A locked cell needs a merge to come free, and an item of the top level has none.
        if (mergeId % 100 == m_items->FindGroup(mergeId / 100)->TopLevel())
            cell.Fail("nothing merges with '" + cell.text + "': its cell would never be free");
        // A chain that retires at 0 stays for good, so only a positive level is compared.
        if (chain && chain->retires > 0 && openLevel >= chain->retires)
            cell.Fail("'" + cell.text + "' opens when its chain has retired");
        item.Set("lockLevel", cell.text[mark] == '~' ? Web : Crate);
        item.Set("openLevel", openLevel);
    } else if (chain && chain->producer.id == mergeId / 100) {
        // Only a producer that stands free gets its first products; a locked one is written
        // without them.
        Value& products = item.Set("products", Value::List());
        for (const Source& name : Required(m_firstBoard, "firstProducts").items)
            products.Add(m_items->IdOf(name));
    }
    return item;
}

// Both tables go column by column. A locked cell is freed by merging its own item into it.
void BoardTables::AddFirstBoard()
{
    const Source& rows = Required(m_firstBoard, "rows");
    if (rows.items.size() != Rows)
        rows.Fail("the board has 9 rows");
    Value cells = Value::List(), locks = Value::List();
    std::set<int> freeIds;
    for (size_t x = 0; x < Columns; ++x) {
        for (const Source& row : rows.items) {
            if (row.items.size() != Columns)
                row.Fail("a row has 7 cells");
            // The reference points into the list and is used up before the next cell is added.
            const Value& cell = cells.Add(FirstCell(row.items[x]));
            const int mergeId = cell["groupId"].AsInt() * 100 + cell["mergeLevel"].AsInt();
            if (cell.Has("lockLevel")) {
                locks.Add(Object({{"lockLevel", cell["lockLevel"]}, {"unlockType", "ByItem"}, {"mergeId", mergeId}}));
            } else {
                // A free cell still gets an empty entry, so that both lists keep the same index
                // for the same cell.
                locks.Add(Value::Object());
                freeIds.insert(mergeId);
            }
        }
    }
    for (const Chain& chain : m_items->Chains()) {
        // Only free cells count here: a producer under a web or in a crate doesn't satisfy a chain
        // that arrives at level 1.
        if (chain.arrives <= 1 && !freeIds.contains(chain.producer.ItemId(0)))
            rows.Fail("'" + chain.producer.title + "' arrives at level 1, so it has to stand here, free");
    }
    m_tables["MergeAreaData"] = Object({{"mergeItems", Grid(cells)}});
    m_tables["MergeBagConfig"] = Object({{"lockItems", Grid(locks)}});
}

} // namespace fernhill::content
