#pragma once

#include "server/Users.h"
#include "server/WaitingRoom.h"

#include <atomic>
#include <functional>

namespace fernhill::server {

// The backend: answers every request of README.md from the files in one folder.
class Api final : public RequestHandler {
public:
    explicit Api(const std::filesystem::path& folder, HashCost cost = HashCost::Interactive,
                 int64_t room = Database::UsualRoom);

    Response Handle(const Request& request) override;
    bool MayUpload(const Request& request) override; // who has a valid token

    // Gets one line a request, with the route's pattern in place of its path: a path may hold an account's name.
    std::function<void(const std::string& line)> log;

    void TidyUp(); // once a minute: when nobody has asked for anything since, all goes into the database's own file

private:
    std::filesystem::path m_folder;
    Database m_database;
    Users m_users;
    WaitingRoom m_waiting; // for a password to be hashed
    std::mutex m_large;    // held by the request whose large body is being worked on
    std::atomic<bool> m_isBusy = false;
};

} // namespace fernhill::server
