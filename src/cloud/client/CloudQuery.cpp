#include "cloud/client/CloudQuery.h"

namespace fernhill {

namespace {

void AddSortKey(Value& record, std::string_view fields, Value type)
{
    if (!record.Has("orderBy"))
        record.Set("orderBy", Value::List());
    Value& key = record.Find("orderBy")->Add(Value::Object());
    key.Set("fields", fields);
    key.Set("type", std::move(type));
}

} // namespace

CloudQuery& CloudQuery::Where(std::optional<CloudClause> clause)
{
    m_clause = std::move(clause);
    mJson = Value::Object();
    if (m_clause)
        mJson.Set("clause", m_clause->ToJson());
    else
        mJson.Set("clause", Value::Object()).Set("type", "all");
    return *this;
}

CloudQuery& CloudQuery::Page(int size)
{
    if (size <= 0)
        throw GameError("size");
    mJson.Set("Page", size);
    return *this;
}

CloudQuery& CloudQuery::PageNext(Value pageNext)
{
    if (!pageNext.IsObject())
        throw GameError("pageNext");
    mJson.Set("PageNext", std::move(pageNext));
    return *this;
}

CloudQuery& CloudQuery::SortBy(std::string_view key, int direction)
{
    if (key.empty())
        throw GameError("Empty key is not acceptable.");
    AddSortKey(mJson, key, direction);
    return *this;
}

CloudQuery& CloudQuery::AddFields(std::string_view list, const std::vector<std::string>& fields)
{
    if (mJson.Has(list))
        throw GameError("Invalid arugment.");
    mJson.Set(list, Value::List({fields.begin(), fields.end()}));
    return *this;
}

Value CloudQuery::toJson() const
{
    Value body;
    body.Set("bucketQuery", mJson);
    return body;
}

CloudPage& CloudPage::SortBy(std::string_view fields, std::string_view direction)
{
    if (IsBlank(fields))
        throw GameError("fields");
    AddSortKey(mJson, fields, direction);
    return *this;
}

} // namespace fernhill
