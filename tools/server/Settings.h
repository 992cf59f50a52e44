#pragma once

#include "server/Users.h"

#include <optional>

namespace fernhill::server {

// What the server's operator sets for one app, and the requests that read it.
class Settings {
public:
    Settings(Database& database, std::string app) : m_database(database), m_app(std::move(app)) {}

    void SetCode(std::string_view code, const Value& reward, std::optional<int> mostUses = {});
    // The same user gets the same answer again, since the first may have been lost; the game credits a code once.
    Value Redeem(const Caller& caller, std::string_view code);

    // `valueB` makes it an A/B test; the game takes an empty text as its default.
    void SetFlag(std::string_view key, const Value& valueA, const Value& valueB = {});
    Value RemoteConfig();

    void SetNewestBuild(int build);
    Value CheckVersion(const Value& body);

    // Rates are the same for all apps.
    void SetRate(std::string_view currency, double perDollar);
    Value Rates();

private:
    Database& m_database;
    std::string m_app;
};

} // namespace fernhill::server
