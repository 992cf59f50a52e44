#include "server/WaitingRoom.h"

#include "server/Http.h"

#include <algorithm>

namespace fernhill::server {

namespace {
constexpr size_t MostPlaces = 32;
constexpr int MostOfOneClient = 3; // several players may share an address
} // namespace

WaitingRoom::Place::Place(WaitingRoom& room, const std::string& client) : m_room(room), m_client(client)
{
    const std::lock_guard guard(room.m_mutex);
    const bool isCrowding = !client.empty() && std::ranges::count(room.m_clients, client) >= MostOfOneClient;
    Require(!isCrowding && room.m_clients.size() < MostPlaces, Status::Busy, "too many at once, try again later");
    room.m_clients.push_back(client);
}

WaitingRoom::Place::~Place()
{
    const std::lock_guard guard(m_room.m_mutex);
    m_room.m_clients.erase(std::ranges::find(m_room.m_clients, m_client));
}

} // namespace fernhill::server
