#pragma once

#include "engine/base/errors/GameError.h"

namespace fernhill::engine {

// An error that the player can fix: a damaged install, a locked save, no display. Title and advice
// are shown as they are, in English; the details name the file or the system's reason.
class PlayerError : public GameError {
public:
    PlayerError(std::string title, std::string advice, std::string details)
        : GameError(title + ". " + advice + (details.empty() ? "" : " (" + details + ")")),
          title(std::move(title)),
          advice(std::move(advice)),
          details(std::move(details))
    {
    }

    std::string title, advice, details;
};

// A file of the game's content is missing or damaged.
class ContentError final : public PlayerError {
public:
    explicit ContentError(std::string file, std::string reason = {}) // in the content folder
        : PlayerError("A game file is missing or damaged", "Please install Fernhill again. Your saved game is safe.",
                      reason.empty() ? file : std::move(reason)),
          file(std::move(file))
    {
    }

    std::string file;
};

} // namespace fernhill::engine
