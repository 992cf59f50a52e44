#pragma once

#include "content/sound/Score.h"
#include "content/sound/Stereo.h"

#include <memory>
#include <span>

namespace fernhill::content {

// Plays notes on the instruments of the soundfont.
class Orchestra {
public:
    static const char* SoundfontFile(); // throws when the package is missing

    static Orchestra& OfThread(); // it takes a moment to tune: each thread keeps one
    ~Orchestra();

    std::vector<std::string> Instruments() const;

    // One player alone. The sound is as long as asked for.
    Stereo Play(const Score::Player& player, double seconds);

private:
    Orchestra();
    Stereo PlayOnce(const Score::Player& player, double seconds); // may lack a sample

    struct Soundfont;
    std::unique_ptr<Soundfont> m_soundfont;
};

// The whole tune, with its players at their levels.
Stereo Perform(const Score& score);

} // namespace fernhill::content
