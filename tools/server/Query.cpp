/*
 * Evaluates a JSON query over a list of objects in memory. The constructor checks the clause, sort
 * keys and aggregations once, and the later steps read them without checking again. Answer filters
 * and sorts through Select, then returns a page, a count or sums by group, depending on the first
 * aggregation. Sum does the adding, here and for other callers.
 */
#include "server/Query.h"

#include "engine/base/values/Lists.h"

#include <cmath>
#include <functional>
#include <limits>
#include <list>

namespace fernhill::server {

namespace {

constexpr int DeepestClause = 32;
constexpr ptrdiff_t Neighbours = 5; // on either side, for COUNT_NEAR
constexpr std::string_view Aggregations[] = {"COUNT", "COUNT_ME", "COUNT_NEAR", "SUM"};
constexpr std::string_view AlwaysSent[] = {"_id", "_owner", "_createTime", "_modified", "_version"};

void Expect(bool condition, const char* reason)
{
    Require(condition, Status::Malformed, reason);
}

// --- Comparing

// Holds every 64-bit integer exactly.
long double NumberOf(const Value& value)
{
    return value.GetKind() == Value::Kind::Int ? static_cast<long double>(value.AsInt64()) : value.AsDouble();
}

// Treats whole and fractional numbers as one kind, so that 1 and 1.0 are equal and sort together.
Value::Kind KindOf(const Value& value)
{
    return value.IsNumber() ? Value::Kind::Int : value.GetKind();
}

// Different kinds are unordered.
std::partial_ordering Compare(const Value& a, const Value& b)
{
    // Lists, objects and missing values are compared by their JSON text, so two lists are equal
    // only with the same items in the same order.
    if (KindOf(a) != KindOf(b))
        return std::partial_ordering::unordered;
    switch (KindOf(a)) {
    case Value::Kind::Int: return NumberOf(a) <=> NumberOf(b);
    case Value::Kind::Text: return *a.TextOrNull() <=> *b.TextOrNull();
    case Value::Kind::Bool: return a.AsBool() <=> b.AsBool();
    default: return a.ToJson() <=> b.ToJson();
    }
}

// For sorting, different kinds stand in the order of `Value::Kind`, missing members first.
bool IsBefore(const Value& a, const Value& b)
{
    // Unlike Compare, this orders any two kinds, as sorting and the map in SumByGroup need:
    // without it, a number and a text would both count as equal neighbours.
    return KindOf(a) != KindOf(b) ? KindOf(a) < KindOf(b) : Compare(a, b) < 0;
}

// std::stable_sort of this standard library warns of its own deprecated parts.
void SortKeepingTies(std::vector<Value>& values, const std::function<bool(const Value&, const Value&)>& isBefore)
{
    std::list<Value> list(std::move_iterator(values.begin()), std::move_iterator(values.end()));
    // std::list::sort is stable, so equal values keep the order they came in.
    list.sort(isBefore);
    std::ranges::move(list, values.begin());
}

// --- Clauses

void CheckClause(const Value& clause, int depth)
{
    // Also bounds the recursion of Holds and OwnerIn, which walk the same clause.
    Expect(depth <= DeepestClause, "the clause is nested too deeply");
    const std::string type = RequiredText(clause, "type");
    if (type == "not")
        return CheckClause(clause["clause"], depth + 1);
    if (type == "and" || type == "or") {
        // Something that is no list has no items, so it is refused together with an empty list.
        Expect(!clause["clauses"].Items().empty(), "\"clauses\" must be a list");
        for (const Value& member : clause["clauses"].Items())
            CheckClause(member, depth + 1);
    } else if (type != "all") {
        RequiredText(clause, "field");
        // An unknown type fits none of these and is refused here too. Only "all" needs no further
        // members.
        Expect((type == "eq" && clause.Has("value")) || (type == "in" && clause["values"].IsList()) ||
                   (type == "prefix" && clause["prefix"].IsText()) ||
                   (type == "range" && (clause.Has("lowerLimit") || clause.Has("upperLimit"))),
               "an unknown or incomplete clause");
    }
}

// With limits 10 and 20 and only "lowerIncluded" set, 10 is in and 20 is out. A value of another
// kind, such as the text "12", is unordered and fails both tests, and so does a missing one.
bool IsInRange(const Value& value, const Value& range)
{
    const auto lower = Compare(value, range["lowerLimit"]), upper = Compare(value, range["upperLimit"]);
    return (!range.Has("lowerLimit") || lower > 0 || (lower == 0 && range["lowerIncluded"].AsBool())) &&
           (!range.Has("upperLimit") || upper < 0 || (upper == 0 && range["upperIncluded"].AsBool()));
}

// Relies on CheckClause having accepted the clause. An object without the field fails "range" and
// "prefix", so a "not" around them holds for it.
bool Holds(const Value& clause, const Value& object)
{
    const std::string type = clause["type"].AsText();
    const Value& value = object[clause["field"].AsText()];
    const auto holds = [&](const Value& member) { return Holds(member, object); };
    const auto equals = [&](const Value& other) { return Compare(value, other) == 0; };
    if (type == "eq")
        return equals(clause["value"]);
    if (type == "in")
        return std::ranges::any_of(clause["values"].Items(), equals);
    if (type == "prefix")
        return value.IsText() && value.TextOrNull()->starts_with(clause["prefix"].AsText());
    if (type == "range")
        return IsInRange(value, clause);
    if (type == "not")
        return !holds(clause["clause"]);
    if (type == "and")
        return std::ranges::all_of(clause["clauses"].Items(), holds);
    if (type == "or")
        return std::ranges::any_of(clause["clauses"].Items(), holds);
    // Only "all" is left, since other types were refused when the query was made.
    return true;
}

// Looks only where a single owner is certain: an "eq" on "_owner", alone or inside an "and", whose
// members must all hold. Under "or" or "not" objects of other owners could match, so those give an
// empty text.
std::string OwnerIn(const Value& clause)
{
    if (clause["type"].AsText() == "eq" && clause["field"].AsText() == "_owner")
        return clause["value"].AsText();
    if (clause["type"].AsText() == "and")
        for (const Value& member : clause["clauses"].Items())
            if (std::string owner = OwnerIn(member); !owner.empty())
                return owner;
    return {};
}

// --- Sums

Value SumByGroup(const std::vector<Value>& objects, const Value& aggregation)
{
    const std::string field = RequiredText(aggregation, "field"), group = RequiredText(aggregation, "group");
    // The map compares keys with IsBefore, so 1 and 1.0 share a group, and objects without the
    // group member form one group together. A group without any numbers still appears, with the
    // sum 0.
    std::map<Value, Sum, decltype(&IsBefore)> sums(&IsBefore);
    for (const Value& object : objects)
        sums[object[group]].Add(object[field]);

    std::vector<Value> results;
    for (const auto& [key, sum] : sums) {
        results.emplace_back().Set("group", key);
        results.back().Set("sum", sum.Total());
    }
    const bool isFalling = aggregation["order"].AsInt() < 0;
    // Falling order swaps the arguments instead of reversing the list, so equal sums stay in
    // rising order of their group either way.
    SortKeepingTies(results, [&](const Value& a, const Value& b) {
        return isFalling ? IsBefore(b["sum"], a["sum"]) : IsBefore(a["sum"], b["sum"]);
    });
    Value answer;
    answer.Set("results", Value::List(std::move(results)));
    return answer;
}

} // namespace

Query::Query(const Value& body) : m_query(body["bucketQuery"])
{
    // A missing clause is refused for having no type; a query for everything has to say "all".
    CheckClause(m_query["clause"], 0);
    for (const char* list : {"orderBy", "include", "exclude", "aggregations"})
        Expect(!m_query.Has(list) || m_query[list].IsList(), "a member of the query must be a list");
    for (const Value& key : m_query["orderBy"].Items())
        Expect(key["fields"].IsText() && (key["type"] == Value(1) || key["type"] == Value(-1)), "a bad sort key");
    for (const Value& aggregation : m_query["aggregations"].Items())
        Expect(Contains(Aggregations, aggregation["type"].AsText()), "an unknown aggregation");
    Expect(!m_query.Has("Page") || m_query["Page"].AsInt() > 0, "\"Page\" must be above 0");
    // A cursor without an offset reads as -1 and is refused.
    Expect(!m_query.Has("PageNext") || m_query["PageNext"]["offset"].AsInt(-1) >= 0, "a bad cursor");
}

bool Query::Matches(const Value& object) const
{
    return Holds(m_query["clause"], object);
}

std::string Query::Owner() const
{
    return OwnerIn(m_query["clause"]);
}

std::vector<Value> Query::Select(std::vector<Value> objects) const
{
    std::erase_if(objects, [this](const Value& object) { return !Matches(object); });
    // The first key on which two objects differ decides. When none does, the result is false and
    // they keep their order of creation.
    SortKeepingTies(objects, [this](const Value& a, const Value& b) {
        for (const Value& key : m_query["orderBy"].Items()) {
            const std::string& field = *key["fields"].TextOrNull();
            const bool isLess = IsBefore(a[field], b[field]);
            if (isLess || IsBefore(b[field], a[field]))
                return isLess == (key["type"].AsInt() > 0);
        }
        return false;
    });
    return objects;
}

Value Query::Answer(std::vector<Value> objects, const std::string& callerId) const
{
    std::vector<Value> found = Select(std::move(objects));
    const Value& aggregation = m_query["aggregations"][0];
    const std::string type = aggregation["type"].AsText();
    // Each listed aggregation was checked to have a known type, so an empty one means there is
    // none.
    if (type.empty())
        return Page(std::move(found));
    return type == "SUM" ? SumByGroup(found, aggregation) : Count(std::move(found), type, callerId);
}

Value Query::Page(std::vector<Value> found) const
{
    const int64_t all = std::ssize(found);
    // An offset past the end is cut to the number found, which gives an empty page and no cursor.
    const int64_t first = std::min(m_query["PageNext"]["offset"].AsInt64(), all);
    // Of 25 found, offset 10 and "Page" 10 give the objects 10 to 19 and a next offset of 20.
    // Without "Page", the rest is returned.
    const int64_t end = std::min(first + m_query["Page"].AsInt64(all), all);
    // The tail goes first, because erasing the front would shift the position of `end`.
    found.erase(found.begin() + end, found.end());
    found.erase(found.begin(), found.begin() + first);
    Value answer;
    answer.Set("results", WithWantedMembers(std::move(found)));
    if (end < all)
        answer.Set("pageNext", Value::Object()).Set("offset", end);
    return answer;
}

Value Query::Count(std::vector<Value> found, std::string_view type, const std::string& callerId) const
{
    const auto isOwn = [&](const Value& object) { return object["_owner"].AsText() == callerId; };
    Value answer;
    // Taken before `found` is filtered or moved away, so it counts the matches of every owner.
    answer.Set("count", found.size());
    if (type == "COUNT_ME") {
        std::erase_if(found, std::not_fn(isOwn));
        answer.Set("me", WithWantedMembers(std::move(found)));
    } else if (type == "COUNT_NEAR") {
        const auto own = std::ranges::find_if(found, isOwn);
        std::vector<Value> near;
        // Takes up to five objects on each side of the caller's first one, in the query's order.
        // At index 2 of 20 the range is 0 to 7; at index 18 it is 13 to 19. A caller with no
        // object gets an empty list.
        if (own != found.end())
            near.assign(own - std::min(Neighbours, own - found.begin()),
                        own + std::min(Neighbours + 1, found.end() - own));
        answer.Set("near", WithWantedMembers(std::move(near)));
    }
    return answer;
}

Value Query::WithWantedMembers(std::vector<Value> objects) const
{
    const auto isUnwanted = [this](const Value::Member& member) {
        const Value name = member.first;
        const bool isIncluded = !m_query.Has("include") || Contains(m_query["include"].Items(), name);
        // The members in AlwaysSent stay whatever the query says; for the others, "exclude" wins
        // over "include". Without "include" all are wanted, while an empty one wants none.
        return !Contains(AlwaysSent, member.first) && (!isIncluded || Contains(m_query["exclude"].Items(), name));
    };
    for (Value& object : objects)
        std::erase_if(object.EditMembers(), isUnwanted);
    return Value::List(std::move(objects));
}

void Sum::Add(const Value& value)
{
    if (!value.IsNumber())
        return;
    m_total += NumberOf(value);
    // Only numbers are counted, so other values don't pull the average down.
    ++m_count;
}

Value Sum::Total() const
{
    constexpr long double Largest = std::numeric_limits<double>::max();
    // The bound lies just below the largest 64-bit integer, about 9.22e18, so the conversion can't
    // overflow. Fractions that add up to a whole number, such as 1.5 and 1.5, also give an
    // integer.
    if (m_total == std::trunc(m_total) && std::abs(m_total) < 9.2e18L)
        return int64_t(m_total);
    // A long double can exceed the range of a double, and JSON has no way to write infinity.
    return double(std::clamp(m_total, -Largest, Largest));
}

Value Sum::Average() const
{
    // With no numbers the average is 0 rather than a division by zero.
    return m_count ? double(m_total / m_count) : 0.0;
}

} // namespace fernhill::server
