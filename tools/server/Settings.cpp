#include "server/Settings.h"

#include "engine/base/values/Text.h"

namespace fernhill::server {

void Settings::SetCode(std::string_view code, const Value& reward, std::optional<int> mostUses)
{
    m_database.Run("REPLACE INTO codes VALUES (?, ?, ?, ?)",
                   {m_app, ToLower(code), reward.ToJson(), mostUses ? Value(*mostUses) : Value()});
}

Value Settings::Redeem(const Caller& caller, std::string_view code)
{
    const auto answerWith = [](const Value& reward) {
        Value answer;
        answer.Set("Data", reward);
        return answer;
    };
    const Value given = m_database.First("SELECT reward FROM code_answers WHERE app = ? AND code = ? AND user = ?",
                                         {m_app, code, caller.id});
    if (!given.IsNone())
        return answerWith(given[0]);

    const Value found =
        m_database.First("SELECT reward, most_uses FROM codes WHERE app = ? AND code = ?", {m_app, code});
    Require(!found.IsNone(), Status::NotFound, "no such code");
    const Value uses = m_database.First("SELECT count(*), total(user = ?) FROM redemptions WHERE app = ? AND code = ?",
                                        {caller.id, m_app, code});
    Require(uses[1].AsInt() == 0, Status::Gone, "you have used this code");
    Require(found[1].IsNone() || uses[0].AsInt() < found[1].AsInt(), Status::Gone, "the code is used up");
    m_database.Run("INSERT INTO redemptions VALUES (?, ?, ?)", {m_app, code, caller.id});
    m_database.Run("INSERT INTO code_answers VALUES (?, ?, ?, ?)", {m_app, code, caller.id, found[0]});
    return answerWith(found[0]);
}

void Settings::SetFlag(std::string_view key, const Value& valueA, const Value& valueB)
{
    m_database.Run("REPLACE INTO flags VALUES (?, ?, ?, ?)",
                   {m_app, key, valueA.ToJson(), valueB.IsNone() ? Value() : Value(valueB.ToJson())});
}

Value Settings::RemoteConfig()
{
    Value answer;
    Value& results = answer.Set("results", Value::List());
    for (const Value& row :
         m_database.Run("SELECT key, value_a, value_b FROM flags WHERE app = ? ORDER BY key", {m_app})) {
        Value& flag = results.Add(Value::Object());
        flag.Set("key", row[0]);
        flag.Set("valueA", Value::Parse(row[1].AsText()));
        if (row[2].IsNone())
            continue;
        flag.Set("abTest", true);
        flag.Set("valueB", Value::Parse(row[2].AsText()));
    }
    return answer;
}

void Settings::SetNewestBuild(int build)
{
    m_database.Run("REPLACE INTO versions VALUES (?, ?)", {m_app, build});
}

Value Settings::CheckVersion(const Value& body)
{
    Require(body["clientVersion"].IsNumber(), Status::Malformed, "\"clientVersion\" must be a number");
    const Value newest = m_database.First("SELECT build FROM versions WHERE app = ?", {m_app});
    Value answer;
    answer.Set("canUpdate", !newest.IsNone() && newest[0].AsDouble() > body["clientVersion"].AsDouble());
    return answer;
}

void Settings::SetRate(std::string_view currency, double perDollar)
{
    m_database.Run("REPLACE INTO rates VALUES (?, ?)", {ToUpper(currency), perDollar});
}

Value Settings::Rates()
{
    Value answer;
    Value& rates = answer.Set("rates", Value::Object());
    rates.Set("USD", 1);
    for (const Value& row : m_database.Run("SELECT currency, per_dollar FROM rates ORDER BY currency"))
        rates.Set(row[0].AsText(), row[1]);
    return answer;
}

} // namespace fernhill::server
