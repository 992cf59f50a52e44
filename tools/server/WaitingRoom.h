#pragma once

#include <mutex>
#include <string>
#include <vector>

namespace fernhill::server {

// Limits how many requests wait for something slow, and how many of one client.
class WaitingRoom {
public:
    // A request's place while this exists. Throws a Refusal when there is none left.
    class Place {
    public:
        Place(WaitingRoom& room, const std::string& client);
        ~Place();
        Place(const Place&) = delete;
        Place& operator=(const Place&) = delete;

    private:
        WaitingRoom& m_room;
        const std::string m_client;
    };

private:
    std::mutex m_mutex;
    std::vector<std::string> m_clients; // one entry a place
};

} // namespace fernhill::server
