#pragma once

#include "engine/base/records/Json.h"
#include "engine/base/time/DateTime.h"
#include "framework/Engine.h"

namespace fernhill {

// One condition of a query, in the backend's query language. Values are truth values, numbers and texts.
// Bad arguments throw a GameError.
class CloudClause {
public:
    static CloudClause Eq(std::string_view key, Value value);
    static CloudClause Eq(std::string_view key, DateTime utc);

    // A list of one gives that clause itself.
    static CloudClause And(const std::vector<CloudClause>& clauses);

    const Value& ToJson() const { return mJson; }

    // --- Nobody uses these yet: for searches among other players' records.
    static CloudClause Ne(std::string_view key, Value value);
    static CloudClause Gte(std::string_view key, Value value);
    static CloudClause Lte(std::string_view key, Value value);
    static CloudClause InInt(std::string_view key, const std::vector<int>& value);
    static CloudClause InLong(std::string_view key, const std::vector<int64_t>& value);
    static CloudClause InDouble(std::string_view key, const std::vector<double>& value);
    static CloudClause InString(std::string_view key, const std::vector<std::string>& value);
    static CloudClause StartsWith(std::string_view key, std::string_view value);
    static CloudClause Gt(std::string_view key, Value value);
    static CloudClause Lt(std::string_view key, Value value);
    static CloudClause Or(const std::vector<CloudClause>& clauses);

private:
    explicit CloudClause(std::string_view type);
    CloudClause(std::string_view type, std::string_view key);
    CloudClause With(std::string_view name, Value value) &&;
    static CloudClause In(std::string_view key, std::vector<Value> values);
    static CloudClause Combine(std::string_view type, const std::vector<CloudClause>& clauses);

    Value mJson;
};

} // namespace fernhill
