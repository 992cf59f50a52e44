#pragma once

#include "game/core/attention/MapPopManager.h"
#include "support/Game.h"

namespace fernhill::tests {

// Orders are served, minutes apart, until this window comes by itself; those that come before it are closed.
inline void AwaitInvitation(Game& game, std::string_view name)
{
    constexpr int MinutesApart = 3, LongFrames = 60 * 3; // a minute in the longest frames that the clocks allow
    const auto isOpen = [name] { return Game::Pop() == name; };
    for (int order = 0; order < 8 && !isOpen(); ++order) {
        game.CloseOthers(name);
        if (isOpen())
            return;
        for (int frame = 0; frame < MinutesApart * LongFrames; ++frame)
            game.GetProgram().Step(1. / 3);
        MapPopManager::Instance->BeginPause();
        game.Run(0.6);
    }
}

} // namespace fernhill::tests
