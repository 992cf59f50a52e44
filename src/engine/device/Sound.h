#pragma once

#include "engine/base/Completion.h"

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill::engine {

// One-shots and one piece of music. Without a sound card, or for a missing sound, everything completes silently.
class Sound : public Object {
public:
    // Finds a sound's encoded bytes by name; provided by the bundles room.
    using Source = std::function<std::span<const std::byte>(std::string_view name)>;

    static std::unique_ptr<Sound> Open(bool silent = false);

    virtual void SetSource(Source source) = 0;
    virtual int Play(std::string_view name, float volume = 1, bool loops = false,
                     Completion done = {}) = 0; // a handle; 0 = none
    virtual void Stop(int handle, float fadeSeconds = 0) = 0;
    virtual void StopAll(std::string_view name, float fadeSeconds = 0) = 0; // every copy of that sound
    virtual void PlayMusic(std::string_view name, float volume = 1, float fadeSeconds = 0.5f) = 0;
    virtual void StopMusic(float fadeSeconds = 0.5f) = 0;
    virtual void PauseMusic(bool paused) = 0;
    virtual const std::string& Music() const = 0;
    virtual void SetSoundVolume(float volume) = 0;
    virtual void PauseAll(bool paused, float fadeSeconds = 0) = 0;

    // What was asked to play since the last call, for tests.
    virtual std::vector<std::string> TakePlayed() = 0;
};

} // namespace fernhill::engine
