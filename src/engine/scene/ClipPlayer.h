#pragma once

#include "engine/base/Completion.h"
#include "engine/base/Record.h"
#include "engine/scene/Component.h"
#include "engine/scene/Tween.h"

#include <memory>

namespace fernhill::engine {

// Key-frame animation of a small tree: each track moves one property of the node at a path.
// Properties: "x", "y", "z", "angle", "angle.x", "angle.y", "scale", "scale.x", "scale.y", "alpha", "color.r"...,
// "active", "size.x", "size.y", "anchored.x", "anchored.y", "frame" (index into the sprites of `frames`).
struct ClipTrack {
    std::string path; // "" = the player's own node
    std::string property;
    std::vector<CurveKey> keys;
    std::vector<std::string> frames;
};

struct ClipEvent {
    float time = 0;
    std::string message; // handed to the player's OnEvent
};

struct Clip {
    std::string name;
    float length = 0;
    bool loops = false;
    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events;
};

// Plays named clips on its node. A missing clip completes at once and is logged once.
class ClipPlayer final : public Component {
public:
    void Add(std::shared_ptr<const Clip> clip);                 // also at run time; replaces one of the same name
    void Remove(std::string_view name);
    std::shared_ptr<const Clip> Find(std::string_view name) const;
    std::vector<std::string> Names() const;
    const std::string& DefaultClip() const;                     // the first one, unless set

    void Play(std::string_view name = {}, Completion done = {}); // from the start (the end for a negative speed)
    void Stop();                                                 // the pose stays; the completion runs
    void Rewind(std::string_view name = {});
    void Sample(std::string_view name, float time);              // poses without playing
    bool IsPlaying(std::string_view name = {}) const;
    const std::string& Playing() const;

    float Length(std::string_view name) const;                   // 0 when missing
    float TimeOf(std::string_view name) const;
    void SetTimeOf(std::string_view name, float time);
    float Speed(std::string_view name) const;
    void SetSpeed(std::string_view name, float speed);

    Signal<const std::string&> OnEvent;
};

} // namespace fernhill::engine
