#pragma once

#include "server/Http.h"

namespace fernhill::server {

// The "bucketQuery" of a request: selects, orders, pages and aggregates objects.
class Query {
public:
    explicit Query(const Value& body); // refuses a malformed one

    bool Matches(const Value& object) const;

    // The user whose objects alone can match; empty when the clause doesn't say so.
    std::string Owner() const;

    // Those that match, in order. `objects` come by creation.
    std::vector<Value> Select(std::vector<Value> objects) const;

    Value Answer(std::vector<Value> objects, const std::string& callerId) const;

private:
    Value Page(std::vector<Value> found) const;
    Value Count(std::vector<Value> found, std::string_view type, const std::string& callerId) const;
    Value WithWantedMembers(std::vector<Value> objects) const;

    Value m_query;
};

// Adds numbers and ignores other values. The result is a whole number while it can be.
class Sum {
public:
    void Add(const Value& value);
    Value Total() const;
    Value Average() const;

private:
    long double m_total = 0;
    int m_count = 0;
};

} // namespace fernhill::server
