#pragma once

#include "engine/base/calls/Ref.h"
#include "framework/wiring/Instance.h"
#include "framework/wiring/Parts.h"
#include "game/core/app/GameHubs.h"

namespace fernhill {

// Owns everything that belongs to one player's save, in the order it was built, and tears it down in reverse.
// Adopting another save ends the session, swaps the store and builds a new one, so no manager reloads itself.
class GameSession final : public Single<GameSession>, public Object {
public:
    explicit GameSession(const GameHubs& hubs) : m_hubs(hubs) {}
    ~GameSession() override; // first drops the session's pending completions

    const GameHubs& Hubs() const { return m_hubs; }

    // Builds a part that lives as long as the session.
    template <class T, class... Args>
    T& Create(Args&&... args)
    {
        return m_parts.Create<T>(std::forward<Args>(args)...);
    }

private:
    const GameHubs& m_hubs;
    Parts m_parts;
};

template <class T>
void Build(GameSession& session)
{
    session.Create<T>();
}

} // namespace fernhill
