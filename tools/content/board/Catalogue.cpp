/*
 * Gives every item of the boards its id and finds items by name, id or chain; it also holds the
 * small helpers that read and check a Source. The constructor reads the chains, then the specials,
 * then the little games, and sends each row through ReadGroup, which claims the group's id and the
 * names of its steps. The lookups work on what the constructor has filled and change nothing.
 * Groups keep pointers to their source rows, and the lookups return pointers and references into
 * the catalogue's own lists.
 */
#include "content/board/Catalogue.h"

#include "engine/base/values/Text.h"

#include <algorithm>

namespace fernhill::content {

using engine::Value;

namespace {

// Rewards that are no items, with their reward types.
const std::map<std::string, std::string> Currencies = {{"Star", "Star"},         {"Diamond", "Diamond"},
                                                       {"Energy", "Heart"},      {"Exp", "Exp"},
                                                       {"TileCoin", "TileCoin"}, {"Jigsaw", "Puzzle"}};

// Looks through the art's sections in turn and takes the first row of that name. The row is handed
// over as a member so that a failure can point to it.
const Source& ArtOf(const Source& art, const Member& row)
{
    for (const auto& [kind, rows] : art.members) {
        if (const Source* found = rows.Find(row.name))
            return *found;
    }
    row.value.Fail("no picture in content/art has the name '" + row.name + "'");
}

// "🧺 Market basket **" gives "Market basket".
std::string NameOf(const Source& step)
{
    std::string_view name = step.text;
    // Anything that doesn't begin with an ASCII letter loses its first word, so "3 eggs" would
    // become "eggs". The cast is needed because the bytes of an emoji can be negative as char,
    // which isalpha doesn't accept. Without a space nothing is left, and the check below fails.
    if (!name.empty() && !std::isalpha(static_cast<unsigned char>(name.front())))
        name.remove_prefix(std::min(name.find(' '), name.size()));
    name = engine::Trim(name.substr(0, name.find('*')));
    if (name.empty())
        step.Fail("'" + step.text + "' needs a name");
    return std::string(name);
}

} // namespace

Value Object(std::initializer_list<Value::Member> members)
{
    Value object = Value::Object();
    object.EditMembers() = members;
    return object;
}

// The reference points into the holder and lives no longer than it does.
const Source& Required(const Source& holder, std::string_view name)
{
    const Source* member = holder.Find(name);
    if (!member)
        holder.Fail("'" + std::string(name) + "' is missing");
    return *member;
}

double Number(const Source& scalar)
{
    const auto number = engine::ParseDouble(scalar.text);
    if (!number)
        scalar.Fail("'" + scalar.text + "' is no number");
    return *number;
}

// Cuts towards zero without complaint: 2.9 gives 2 and -0.5 gives 0.
int Whole(const Source& holder, std::string_view name)
{
    return int(Number(Required(holder, name)));
}

// The fallback is for a missing member only; one that is there but is no number still fails.
int Whole(const Source& holder, std::string_view name, int otherwise)
{
    return holder.Find(name) ? Whole(holder, name) : otherwise;
}

void AllowOnly(const Source& holder, std::initializer_list<std::string_view> names)
{
    for (const auto& [name, value] : holder.members) {
        if (std::ranges::find(names, name) == names.end())
            value.Fail("'" + name + "' means nothing here");
    }
}

Catalogue::Catalogue(const Source& art, const Source& chains, const Source& specials,
                     const std::map<std::string, Source>& games)
{
    for (const Member& member : Required(chains, "chains").members) {
        const auto& [name, row] = member;
        AllowOnly(row, {"id", "title", "arrives", "retires", "frozenBy", "also", "auto", "value", "colors"});
        const Source &pictures = ArtOf(art, member), &ids = Required(row, "id");
        // The result is dropped: the call is there to refuse a wrong "id" before its two entries
        // are read below, the producer's group first and the items' second.
        ids.ToNumbers(2);
        Chain& chain = m_chains.emplace_back(Chain{
            .name = name,
            .producer = ReadGroup("Producer", name, Required(pictures, "producer"), ids.items[0], row),
            .items = ReadGroup("Item", name, Required(pictures, "steps"), ids.items[1], row),
            .arrives = Whole(row, "arrives"),
            .retires = Whole(row, "retires", 0),
            .value = row.Find("value") ? Number(*row.Find("value")) : 1,
        });
        // The row's title belongs to the items, so the producer is called by its name at level 0
        // instead.
        chain.producer.title = chain.producer.names.front();
    }
    for (const Member& member : specials.members) {
        const auto& [name, row] = member;
        m_specials.push_back(ReadGroup("Item", name, Required(ArtOf(art, member), "steps"), Required(row, "id"), row));
    }
    // A game's file is the scope of its names, but the group ids share one set with the board, so
    // no two games can use the same number.
    for (const auto& [game, source] : games) {
        for (const Member& member : Required(source, "items").members) {
            const auto& [name, row] = member;
            m_specials.push_back(
                ReadGroup("Item", name, Required(ArtOf(art, member), "steps"), Required(row, "id"), row, *source.file));
            m_specials.back().ofLittleGame = true;
        }
    }
}

// Leaves a trace in m_groupIds and m_ids besides the group it returns, so the order of calls
// decides which of two rows is told that an id or a name is taken.
Catalogue::Group Catalogue::ReadGroup(const std::string& stem, const std::string& name, const Source& steps,
                                      const Source& id, const Source& row, const std::string& scope)
{
    Group group{.id = int(Number(id)), .key = stem + name, .picture = stem + "_" + name + "_", .source = &row};
    if (!m_groupIds.insert(group.id).second)
        id.Fail("group " + id.text + " is taken");
    for (const Source& step : steps.items) {
        // The name is added before its id is computed, so TopLevel() is already this step's level:
        // the third step of group 12 gets 1202.
        const std::string& itemName = group.names.emplace_back(NameOf(step));
        // The names of currencies are refused because Rewards looks there first and could never
        // pay an item of that name.
        if (Currencies.contains(itemName) ||
            !m_ids.emplace(std::pair(scope, itemName), group.ItemId(group.TopLevel())).second)
            step.Fail("the name '" + itemName + "' is taken");
    }
    if (group.names.empty())
        steps.Fail("a chain needs steps");
    // Without a title of its own, a group with a single step takes that step's name, and a longer
    // one the name of its row.
    group.title = row.Find("title") ? row.Find("title")->text : group.TopLevel() == 0 ? group.names.front() : name;
    return group;
}

// The list is built anew at each call, but its pointers lead into the catalogue and hold as long
// as that does.
std::vector<const Catalogue::Group*> Catalogue::Groups() const
{
    std::vector<const Group*> groups;
    for (const Chain& chain : m_chains)
        groups.insert(groups.end(), {&chain.producer, &chain.items});
    for (const Group& group : m_specials)
        groups.push_back(&group);
    return groups;
}

const Catalogue::Chain& Catalogue::ChainNamed(const Source& name) const
{
    const auto found = std::ranges::find(m_chains, name.text, &Chain::name);
    if (found == m_chains.end())
        name.Fail("there is no chain '" + name.text + "'");
    return *found;
}

// The level plays no part: 1200 and 1204 both lead to the chain that has group 12 as its items or
// as its producer.
const Catalogue::Chain* Catalogue::ChainOf(int mergeId) const
{
    const auto found = std::ranges::find_if(m_chains, [groupId = mergeId / 100](const Chain& chain) {
        return chain.items.id == groupId || chain.producer.id == groupId;
    });
    return found != m_chains.end() ? &*found : nullptr;
}

const Catalogue::Group* Catalogue::FindGroup(int groupId) const
{
    const std::vector<const Group*> groups = Groups();
    const auto found = std::ranges::find(groups, groupId, &Group::id);
    return found != groups.end() ? *found : nullptr;
}

int Catalogue::IdOf(const std::string& name, const Source& place) const
{
    // The file where the name is written goes first, so a little game's own item hides a board
    // item of the same name there. Elsewhere only the board's names are found.
    auto found = m_ids.find({place.file ? *place.file : "", name});
    if (found == m_ids.end())
        found = m_ids.find({"", name});
    if (found == m_ids.end())
        place.Fail("there is no item '" + name + "'");
    return found->second;
}

Value Catalogue::Products(const Source& counts) const
{
    Value products = Value::List();
    for (const auto& [name, count] : counts.members) {
        // The comparison comes before the cut to a whole number, so 0.5 fails and 1.9 counts as 1.
        if (Number(count) < 1)
            count.Fail("a count or weight is at least 1");
        products.Add(Object({{"mergeId", IdOf(name, count)}, {"value", int(Number(count))}}));
    }
    return products;
}

Value Catalogue::Rewards(const Source* counts) const
{
    Value rewards = Value::List();
    if (!counts)
        return rewards;
    for (const auto& [name, count] : counts->members) {
        // A currency is written with its reward type and no id: "Jigsaw: 2" gives type Puzzle and
        // count 2. Any other name has to be an item, or IdOf fails.
        const auto currency = Currencies.find(name);
        const bool isItem = currency == Currencies.end();
        Value& reward =
            rewards.Add(Object({{"type", isItem ? "MergeItem" : currency->second}, {"count", int(Number(count))}}));
        if (isItem)
            reward.Set("mergeId", IdOf(name, count));
    }
    return rewards;
}

Source Catalogue::Texts() const
{
    Source texts;
    texts.kind = Source::Kind::Map;
    for (const Group* group : Groups()) {
        const auto add = [&](const std::string& ending, const std::string& text) {
            texts.members.emplace_back(Member{group->key + ending, group->source->WithText(text)});
        };
        add("", group->title);
        // The bare key holds the title, and the key with a level behind it the name of that level,
        // as in ItemBakery0.
        for (int level = 0; level <= group->TopLevel(); ++level)
            add(std::to_string(level), group->names[size_t(level)]);
    }
    return texts;
}

} // namespace fernhill::content
