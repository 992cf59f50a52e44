#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/calls/Signal.h"
#include "engine/base/records/Record.h"
#include "engine/scene/AnimatedProperties.h"
#include "engine/scene/Component.h"
#include "engine/scene/Tweens.h"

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
RECORD(ClipTrack, path, property, keys, frames)

struct ClipEvent {
    float time = 0;
    std::string message; // handed to the player's OnEvent
};
RECORD(ClipEvent, time, message)

struct Clip {
    std::string name;
    float length = 0; // 0 in a text: up to the last key
    bool loops = false;
    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events;

    void OnAfterDeserialize();
};
RECORD(Clip, name, length, loops, tracks, events)

// The playback position in a clip.
struct ClipTime {
    float time = 0;
    int laps = 0;                         // of one that loops
    float told = -1;                      // events up to here have been raised
    std::vector<const ClipEvent*> events; // of the last step

    void Start(const Clip& clip, float speed, float share = 0); // from the other end when the speed is negative
    bool Advance(const Clip& clip, float seconds);              // true at the end of one that doesn't loop
};

// One track's binding to the property it animates.
struct ClipTarget {
    Ref<Node> node;
    const AnimatedProperty* property = nullptr; // none: there is nothing to move, which was logged
    int frame = -1;                             // the one that is shown

    static std::vector<ClipTarget> Bind(const Clip& clip, Node& root);
    static bool Refresh(std::vector<ClipTarget>& targets); // before a restart; false: they must be bound again
    void Show(const ClipTrack& track, float time);         // for tracks with frames
};

// Plays named clips on its node. A missing clip completes at once and is logged once. One that is cut short (stopped,
// replaced, switched off or destroyed) completes from the frame's queue. When the node goes off, the clip ends; one
// that is started there begins when the node goes on. While only the player is disabled, the clip holds still and goes
// on later.
class ClipPlayer final : public Component, private Mover {
public:
    void Add(std::shared_ptr<const Clip> clip); // also at run time; replaces one of the same name
    std::shared_ptr<const Clip> Find(std::string_view name) const;
    std::vector<std::string> Names() const;
    const std::string& DefaultClip() const; // the first one, unless set
    void SetDefaultClip(std::string name) { m_default = std::move(name); }
    void SetPlaysOnEnable(bool plays) { m_playsOnEnable = plays; } // the default clip, whenever it is switched on

    void Play(std::string_view name = {}, Completion done = {}); // from the start (the end for a negative speed)
    void Stop();                                                 // the pose stays
    void Rewind(std::string_view name = {});                     // poses its start
    void Sample(std::string_view name, float time);              // poses without playing
    bool IsPlaying(std::string_view name = {}) const;
    const std::string& Playing() const; // empty when nothing plays

    float Length(std::string_view name) const; // 0 when missing
    float TimeOf(std::string_view name) const;
    void SetTimeOf(std::string_view name, float time); // a looping one takes any time: equal times, equal poses
    float Speed(std::string_view name) const;
    void SetSpeed(std::string_view name, float speed);

    Signal<const std::string&> OnEvent;

private:
    COMPONENT(ClipPlayer, Component, FIELD(m_names, "clips"), FIELD(m_default, "default"),
              FIELD(m_playsOnEnable, "playsOnEnable"))

    struct Held {
        std::shared_ptr<const Clip> clip;
        ClipTime at;
        float speed = 1;
        std::vector<ClipTarget> targets;
    };

    bool Move(float seconds) override;
    void OnFieldsRead() override;
    void OnEnable() override;
    void OnDisable() override;
    std::shared_ptr<Held> Get(std::string_view name) const; // none when missing; empty = the default
    void Pose(Held& held, float time);
    void PoseAnew(Held& held, float time);

    std::vector<std::string> m_names; // what a layout or a copy is to have
    std::string m_default;
    bool m_playsOnEnable = false;

    std::vector<std::shared_ptr<Held>> m_clips;
    std::shared_ptr<Held> m_playing;
    Completion m_done;
};

} // namespace fernhill::engine
