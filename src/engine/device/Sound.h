#pragma once

#include "engine/base/calls/Completion.h"

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill::engine {

// Effects and one piece of music. Without a sound card, or for a missing sound, everything completes silently.
class Sound : public Object {
public:
    // Reads a sound's encoded bytes by name; provided by the bundles room.
    using Source = std::function<std::string(std::string_view name)>;

    static std::unique_ptr<Sound> Open(bool silent = false);

    virtual void SetSource(Source source) = 0;
    virtual int Play(std::string_view name, float volume = 1, bool loops = false, Completion done = {},
                     float side = 0) = 0; // a handle; 0 = none. The side is from -1 (left) to 1
    virtual void Stop(int handle, float fadeSeconds = 0) = 0;
    virtual void StopAll(std::string_view name, float fadeSeconds = 0) = 0; // every copy of that sound

    // Music that loops goes on where it was left.
    virtual void PlayMusic(std::string_view name, float volume = 1, float fadeSeconds = 0.5f, bool loops = true) = 0;
    virtual void StopMusic(float fadeSeconds = 0.5f) = 0;
    virtual void PauseMusic(bool paused) = 0;
    virtual void Duck(float decibels, float seconds) = 0; // the music is quieter for a while
    virtual const std::string& Music() const = 0;         // empty also when it is over
    virtual double MusicLeft() const = 0;                 // seconds until it is over, or begins anew

    virtual void SetSoundVolume(float volume) = 0;
    virtual void PauseAll(bool paused, float fadeSeconds = 0) = 0;

    // What was asked to play since the last call, for tests.
    virtual std::vector<std::string> TakePlayed() = 0;
};

} // namespace fernhill::engine
