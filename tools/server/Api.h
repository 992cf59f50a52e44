#pragma once

#include "server/Users.h"

#include <functional>

namespace fernhill::server {

// The backend: answers every request of README.md from the files in one folder. Any thread may call it.
class Api {
public:
    explicit Api(const std::filesystem::path& folder, HashCost cost = HashCost::Interactive);

    Response Handle(const Request& request);

    // Gets one line a request, with the route's pattern in place of its path: a path may hold an account's name.
    std::function<void(const std::string& line)> log;

private:
    std::filesystem::path m_folder;
    Database m_database;
    Users m_users;
};

} // namespace fernhill::server
