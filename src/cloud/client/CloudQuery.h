#pragma once

#include "cloud/client/CloudClause.h"

#include <optional>

namespace fernhill {

// What to ask a bucket for. Calls chain; bad arguments throw a GameError.
//
//     bucket.Query(CloudQuery(CloudClause::Gt("score", 10)).SortByDesc("score").Page(20))
class CloudQuery {
public:
    CloudQuery() { Where(std::nullopt); } // all objects
    explicit CloudQuery(CloudClause clause) { Where(std::move(clause)); }

    // Starts the query afresh: page, cursor, order and field lists are gone.
    CloudQuery& Where(std::optional<CloudClause> clause);

    // Each at most once.
    CloudQuery& Include(const std::vector<std::string>& fields) { return AddFields("include", fields); }

    Value toJson() const; // the request's body
    std::string ToString() const { return toJson().ToJson(Indent::Pretty); }

    // --- Nobody uses these yet: for ranked lists of other players.
    const std::optional<CloudClause>& Clause() const { return m_clause; }
    CloudQuery& SortByAsc(std::string_view key) { return SortBy(key, 1); }
    CloudQuery& SortByDesc(std::string_view key) { return SortBy(key, -1); }
    CloudQuery& Exclude(const std::vector<std::string>& fields) { return AddFields("exclude", fields); }
    CloudQuery& Page(int size);
    CloudQuery& PageNext(Value pageNext); // the cursor of the answer before

private:
    CloudQuery& SortBy(std::string_view key, int direction);
    CloudQuery& AddFields(std::string_view list, const std::vector<std::string>& fields);

    Value mJson;
    std::optional<CloudClause> m_clause;
};

// A paging record to embed in another request. Unlike a query's, its directions are words.
class CloudPage {
public:
    explicit CloudPage(int size) { mJson.Set("size", size); }

    const Value& ToJson() const { return mJson; }

    // --- Nobody uses these yet: for long ranked lists, page by page.
    CloudPage& Asc(std::string_view fields) { return SortBy(fields, "asc"); }
    CloudPage& Desc(std::string_view fields) { return SortBy(fields, "desc"); }

private:
    CloudPage& SortBy(std::string_view fields, std::string_view direction);

    Value mJson;
};

} // namespace fernhill
