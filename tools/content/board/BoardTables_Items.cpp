/*
 * Derives the tables that say what the board's groups are, what producers and special items do,
 * what items are worth and which groups the settings list. AddItems goes through the catalogue and
 * hands chains to AddProducers and specials to AddBehaviour; their records end up in MergeData
 * through AddConfig. AddValues and AddGroupLists write to other tables of m_tables, some of them
 * begun by tuning.yaml. ListIn makes a list when it is first needed, so the same code serves begun
 * and new tables.
 */
#include "content/board/BoardTables.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace fernhill::content {

using engine::Value;

namespace {

// What a special item may do; each has a table "<kind>Config" in MergeData.
constexpr const char* Kinds[] = {"container", "collect",    "gift", "special",
                                 "factory",   "translator", "grow", "bingoBox"};

void AddWeights(Value& products, const Catalogue::Group& items, const Source& weights)
{
    // A weight's position is its item's level: 70, 25, 5 belong to levels 0, 1 and 2. A fraction
    // is cut off, so 2.5 counts as 2.
    int level = 0;
    for (const Source& weight : weights.items)
        products.Add(Object({{"mergeId", items.ItemId(level++)}, {"value", int(Number(weight))}}));
}

// `factors` go by the level of the root group; the last one stays.
Value DifficultyRow(int groupId, int rootGroup, double baseValue, const std::vector<double>& factors)
{
    constexpr size_t Columns = 10;
    Value row = Object({{"groupId", groupId}, {"starRate", 1}, {"rootGroup", rootGroup}, {"baseValue", baseValue}});
    // Results are rounded to two decimals. With baseValue 1.5 and factors 1 and 0.75, value0 is
    // 1.5, and value1 to value9 are 1.125 rounded to 1.13. There must be at least one factor, or
    // size() - 1 would wrap around.
    for (size_t i = 0; i < Columns; ++i)
        row.Set("value" + std::to_string(i),
                std::round(100 * baseValue * factors[std::min(i, factors.size() - 1)]) / 100);
    return row;
}

void AddPrices(Value& rows, const Catalogue::Group& group, double lowest)
{
    // The price doubles with each level: from a lowest price of 25 come 25, 50, 100.
    for (int level = 0; level <= group.TopLevel(); ++level)
        rows.Add(Object({{"itemId", group.ItemId(level)}, {"value", std::ldexp(lowest, level)}}));
}

Value& ListIn(Value& record, std::string_view name)
{
    Value* list = record.Find(name);
    return list ? *list : record.Set(name, Value::List());
}

} // namespace

void BoardTables::AddConfig(const std::string& config, int key, Value value)
{
    Value& data = m_tables["MergeData"];
    Value& table = data.Has(config) ? *data.Find(config) : data.Set(config, Value::Object());
    // The two lists belong together by position, so a key and its value must be added in the same
    // call.
    ListIn(table, "keys").Add(key);
    ListIn(table, "values").Add(std::move(value));
}

void BoardTables::AddItems()
{
    for (const Group* group : m_items->Groups()) {
        AddConfig("groupConfig", group->id,
                  Object({{"maxLevel", group->TopLevel()}, {"name", group->key}, {"resName", group->picture}}));
    }
    for (const Chain& chain : m_items->Chains())
        AddProducers(chain);
    for (const Group& group : m_items->Specials()) {
        // A copy, because the kinds are taken out of it one by one until AllowOnly sees just what
        // no kind has claimed. The group's own source stays whole, and AddGroupLists reads
        // "collect" from it later.
        Source row = *group.source;
        for (const char* kind : Kinds) {
            if (const Source* fields = row.Find(kind)) {
                // A list holds several parts, for instance with different ranges of levels. A map
                // is one part and needs the span made by hand, since Items() of a map is empty.
                for (const Source& part : fields->kind == Source::Kind::List ? fields->Items() : std::span(fields, 1))
                    AddBehaviour(group, kind, part);
            }
            // This comes after the parts are used, as `fields` points into the row.
            row.Remove(kind);
        }
        AllowOnly(row, {"id", "title", "book", "price", "box"});
    }
}

void BoardTables::AddProducers(const Chain& chain)
{
    int level = 0;
    // Each rung of the ladder describes one level of the producer, from 0 up. A chain with "auto"
    // takes times and cd from the shared "auto" entry, the same at all levels, and just its
    // products from the rung.
    for (const Source& rung : Required(m_chains, "ladder").items) {
        Value producer = Object({{"energy", 1}});
        if (chain.items.source->Find("auto")) {
            const Source& automatic = Required(m_chains, "auto");
            producer.Set("isAuto", true);
            producer.Set("autoTimes", Whole(automatic, "times"));
            producer.Set("autoCd", Whole(automatic, "cd"));
            producer.Set("autoProducts", ProductsOf(chain, rung));
        } else {
            for (const char* field : {"times", "cd", "cdPart"})
                producer.Set(field, Whole(rung, field));
            producer.Set("products", ProductsOf(chain, rung));
        }
        AddConfig("containerConfig", chain.producer.ItemId(level++), std::move(producer));
    }
}

Value BoardTables::ProductsOf(const Chain& chain, const Source& rung) const
{
    Value products = Value::List();
    AddWeights(products, chain.items, Required(rung, "own"));
    if (const Source* also = chain.items.source->Find("also")) {
        const Chain& second = m_items->ChainNamed(*also);
        // The second chain's items join once the rung reaches far enough: with arrives 4 and after
        // 3 the sum is 7, so a chain arriving at 7 is included and one at 8 is not. The weights
        // are those shared by all chains under "also".
        if (chain.arrives + Whole(rung, "after") >= second.arrives)
            AddWeights(products, second.items, Required(m_chains, "also"));
    }
    return products;
}

void BoardTables::AddBehaviour(const Group& group, const std::string& kind, const Source& fields)
{
    // Both ends are included and default to the whole group: "from: 2" in a group with top level 4
    // gives records for 2, 3 and 4.
    for (int level = Whole(fields, "from", 0); level <= Whole(fields, "to", group.TopLevel()); ++level) {
        Value record = Value::Object();
        for (const Member& field : fields.members) {
            if (field.name != "from" && field.name != "to")
                record.Set(field.name, FieldAt(group, level, field));
        }
        // Checked for each level, since a list may give every level its own cdPart.
        if (record["cdPart"].AsInt(1) < 1)
            fields.Fail("cdPart is at least 1");
        AddConfig(kind + "Config", group.ItemId(level), std::move(record));
    }
}

// A list has one value for each level; item names become ids.
Value BoardTables::FieldAt(const Group& group, int level, const Member& field) const
{
    const Source* value = &field.value;
    if (value->kind == Source::Kind::List) {
        // The level is used as the index, so the list covers the whole group even when "from" and
        // "to" narrow the range. In a group of five levels with "from: 3", five values are needed,
        // and those at 3 and 4 are used.
        if (value->items.size() != group.names.size())
            value->Fail("'" + field.name + "' needs one value for each of " + std::to_string(group.names.size()) +
                        " levels");
        value = &value->items[size_t(level)];
    }
    if (field.name == "overItem" || field.name == "becomeItem" || field.name == "material")
        return Object({{"mergeId", m_items->IdOf(*value)}, {"value", 1}});
    return value->kind == Source::Kind::Map ? m_items->Products(*value) : value->ToValue();
}

void BoardTables::AddValues()
{
    constexpr int ProducerPrice = 25, SpecialPrice = 3;
    // These references stay valid while further tables are created, because std::map doesn't move
    // its entries.
    Value& difficulties = ListIn(m_tables["DifficultyConfig"], "values");
    Value& prices = ListIn(m_tables["TransactionConfig"], "values");
    Value& covers = ListIn(m_tables["CoverTaskConfig"], "values");
    const Source& cover = Required(m_chains, "cover");
    std::vector<double> factors;
    for (const Source& rung : Required(m_chains, "ladder").items)
        factors.push_back(Number(Required(rung, "worth")));

    for (const Chain& chain : m_items->Chains()) {
        // The chain's items are rooted in its producer, so the columns follow the producer's
        // level, and with it the "worth" of each rung. The producer is its own root, with 1 in all
        // columns.
        difficulties.Add(DifficultyRow(chain.items.id, chain.producer.id, chain.value, factors));
        difficulties.Add(DifficultyRow(chain.producer.id, chain.producer.id, 1, {1}));
        AddPrices(prices, chain.items, chain.value * Number(Required(m_chains, "price")));
        AddPrices(prices, chain.producer, ProducerPrice);

        const int top = chain.items.TopLevel();
        // The minimum makes sure that a short chain still gets its top item. With level 5 and top
        // 7, items 5 and 6 get "count" and 7 gets 1; with top 3 there is one row, for item 3, with
        // count 1.
        for (int level = std::min(Whole(cover, "level"), top); level <= top; ++level)
            covers.Add(
                Object({{"itemId", chain.items.ItemId(level)}, {"count", level == top ? 1 : Whole(cover, "count")}}));
    }
    for (const Group& group : m_items->Specials()) {
        difficulties.Add(DifficultyRow(group.id, group.id, 1, {1}));
        const Source* price = group.source->Find("price");
        AddPrices(prices, group, price ? Number(*price) : SpecialPrice);
    }
}

// Completes the tables of tuning.yaml.
void BoardTables::AddGroupLists()
{
    Value &coins = m_tables["MergeCoinSettingData"], &book = m_tables["MergeItemSortSettingData"];
    Value& materials = m_tables["MaterialItemConfig"];
    Value producers = Value::List(), items = Value::List();
    for (const Chain& chain : m_items->Chains()) {
        producers.Add(chain.producer.id);
        items.Add(chain.items.id);
        // "level" in tuning.yaml is a pattern copied into each entry, so it may be removed only
        // after the loop.
        ListIn(coins, "items").Add(Object({{"groupId", chain.items.id}, {"level", coins["level"]}}));
    }
    coins.Remove("level");
    // BubbleSettingData must already be in m_tables with "config" and "config_b"; nothing here
    // creates those two.
    m_tables["BubbleSettingData"].Find("config")->Set("canGenBubbleGroup", Object({{"groups", items}}));
    for (Value& throttle : ListIn(m_tables["ContainerCdSettingData"], "configs").EditItems())
        throttle.Set("groups", producers);
    book.Set("container", producers);
    book.Set("item", items);

    std::set<int> littleGroups; // listed by their numbers
    for (const Group& group : m_items->Specials()) {
        const Value row = group.source->ToValue();
        if (group.ofLittleGame) {
            littleGroups.insert(group.id);
        }
        // The value of "book" is itself the name of the list in the table that gets the group.
        if (row.Has("book"))
            ListIn(book, row["book"].AsText()).Add(group.id);
        if (row["collect"]["type"].AsText() == "Material")
            ListIn(materials, "materials").Add(group.id);
        for (int level = 0; row.Has("box") && level <= group.TopLevel(); ++level) {
            // FieldAt lets "box" be one value for all levels or a list with one for each.
            const Value times = FieldAt(group, level, {"box", *group.source->Find("box")});
            ListIn(materials, "materialBoxes").Add(Object({{"itemId", group.ItemId(level)}, {"productTimes", times}}));
        }
    }
    // This replaces what stood there. Without little games' groups the object stays empty, as
    // "groups" is made when the first one is added.
    Value& bubbles = m_tables["BubbleSettingData"].Find("config_b")->Set("canGenBubbleGroup", Value::Object());
    for (const int groupId : littleGroups) {
        ListIn(book, "littleGame").Add(groupId);
        ListIn(bubbles, "groups").Add(groupId);
    }
}

} // namespace fernhill::content
