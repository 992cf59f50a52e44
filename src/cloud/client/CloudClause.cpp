/*
 * Builds the JSON conditions of a cloud query: a clause has a `type`, and one about a member also
 * a `field`. The makers start from a constructor and add their values through With, which works on
 * a temporary and hands it on, so that calls can be chained. Ne, And and Or nest the JSON of
 * finished clauses in a new one.
 */
#include "cloud/client/CloudClause.h"

namespace fernhill {

namespace {

// "2026-12-26T09:16:30.25Z"
std::string ToIso8601(DateTime utc)
{
    std::string fraction = Format(".{0:D7}", utc.ticks % TimeSpan::TicksPerSecond);
    // 2500000 ticks give ".2500000", cut to ".25". For a full second nothing but dots and zeros is
    // found, npos + 1 wraps to 0, and the whole fraction goes, dot included.
    fraction.erase(fraction.find_last_not_of(".0") + 1);
    return Replace(utc.ToString(), " ", "T") + fraction + "Z";
}

} // namespace

CloudClause::CloudClause(std::string_view type)
{
    mJson.Set("type", type);
}

CloudClause::CloudClause(std::string_view type, std::string_view key) : CloudClause(type)
{
    if (key.empty())
        throw GameError("key is null");
    mJson.Set("field", key);
}

CloudClause CloudClause::With(std::string_view name, Value value) &&
{
    mJson.Set(name, std::move(value));
    return std::move(*this);
}

CloudClause CloudClause::Eq(std::string_view key, Value value)
{
    return CloudClause("eq", key).With("value", std::move(value));
}

CloudClause CloudClause::Eq(std::string_view key, DateTime utc)
{
    return Eq(key, ToIso8601(utc));
}

CloudClause CloudClause::Ne(std::string_view key, Value value)
{
    // Built first, so that an empty key is reported before a bad value. It gets a copy, as the
    // checks below still read the value.
    const CloudClause equal = Eq(key, value);
    if (value.IsNone())
        throw GameError("value is null");
    if (value.IsList() || value.IsObject())
        throw GameError(std::string("Unsupported type: ") + (value.IsList() ? "List" : "Object"));
    // Ne("level", 3) becomes a `not` around the `eq` clause for level and 3.
    return CloudClause("not").With("clause", equal.mJson);
}

CloudClause CloudClause::Gt(std::string_view key, Value value)
{
    return CloudClause("range", key).With("lowerLimit", std::move(value)).With("lowerIncluded", false);
}

CloudClause CloudClause::Gte(std::string_view key, Value value)
{
    // Replaces the flag that Gt has set to false, so the limit itself matches as well; Lte does
    // the same at the upper end.
    return Gt(key, std::move(value)).With("lowerIncluded", true);
}

CloudClause CloudClause::Lt(std::string_view key, Value value)
{
    return CloudClause("range", key).With("upperLimit", std::move(value)).With("upperIncluded", false);
}

CloudClause CloudClause::Lte(std::string_view key, Value value)
{
    return Lt(key, std::move(value)).With("upperIncluded", true);
}

CloudClause CloudClause::In(std::string_view key, std::vector<Value> values)
{
    CloudClause clause("in", key);
    // An empty list throws here, also for the typed variants below, which all end in this method.
    if (values.empty())
        throw GameError("value is null");
    return std::move(clause).With("values", Value::List(std::move(values)));
}

CloudClause CloudClause::InInt(std::string_view key, const std::vector<int>& value)
{
    return In(key, {value.begin(), value.end()});
}

CloudClause CloudClause::InLong(std::string_view key, const std::vector<int64_t>& value)
{
    return In(key, {value.begin(), value.end()});
}

CloudClause CloudClause::InDouble(std::string_view key, const std::vector<double>& value)
{
    return In(key, {value.begin(), value.end()});
}

CloudClause CloudClause::InString(std::string_view key, const std::vector<std::string>& value)
{
    return In(key, {value.begin(), value.end()});
}

CloudClause CloudClause::StartsWith(std::string_view key, std::string_view value)
{
    return CloudClause("prefix", key).With("prefix", value);
}

CloudClause CloudClause::Combine(std::string_view type, const std::vector<CloudClause>& clauses)
{
    if (clauses.empty())
        throw GameError("No clause found");
    // A single clause needs no wrapper: And and Or of it give the same JSON as the clause itself.
    if (clauses.size() == 1)
        return clauses.front();
    Value members;
    for (const CloudClause& clause : clauses)
        members.Add(clause.mJson);
    return CloudClause(type).With("clauses", std::move(members));
}

CloudClause CloudClause::And(const std::vector<CloudClause>& clauses)
{
    return Combine("and", clauses);
}

CloudClause CloudClause::Or(const std::vector<CloudClause>& clauses)
{
    return Combine("or", clauses);
}

} // namespace fernhill
