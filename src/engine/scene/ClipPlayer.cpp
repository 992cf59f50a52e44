/*
 * Plays key-frame clips on a node's tree. Play sets the clip's clock to its start, joins the
 * tweens and poses at once; after that each Move advances the clock, writes the pose, raises the
 * events it passed and last completes a clip that ended. ClipTime knows nothing of nodes, and
 * ClipTarget ties a track to its property. Each clip is held with its own clock, speed and
 * bindings, which stay while another one plays.
 */
#include "engine/scene/ClipPlayer.h"

#include "engine/base/errors/Log.h"
#include "engine/base/time/Pace.h"
#include "engine/scene/MotionLibrary.h"

namespace fernhill::engine {

namespace {
constexpr float Tolerance = 1e-4f; // ends are met although the frames' sum is a little short
constexpr float Never = HUGE_VALF;
const std::string NoName;
} // namespace

// --- Clips

void Clip::OnAfterDeserialize()
{
    const auto earlier = [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; };
    // An insertion sort: each event is rotated to behind the last one that isn't later, so 2, 1, 3
    // becomes 1, 2, 3.
    for (auto event = events.begin(); event != events.end(); ++event) // equal times keep their order
        std::rotate(std::upper_bound(events.begin(), event, *event, earlier), event, event + 1);
    if (length > 0)
        return;
    for (const ClipTrack& track : tracks) {
        if (!track.keys.empty())
            length = std::max(length, track.keys.back().time);
    }
}

void ClipTime::Start(const Clip& clip, float speed, float share)
{
    // A looping clip splits the share: 2.25 gives 2 laps and 0.25. One that doesn't loop is
    // clamped, so 2.25 becomes its end.
    laps = clip.loops ? int(std::floor(share)) : 0;
    share = std::clamp(share - float(laps), 0.0f, 1.0f);
    time = clip.length * (speed < 0 ? 1 - share : share);
    // Never and -1 lie outside the clip, so that the first step also raises an event right where
    // the clip begins. A start further in skips an event at exactly that time.
    told = share > 0 ? time : speed < 0 ? Never : -1;
    events.clear();
}

bool ClipTime::Advance(const Clip& clip, float seconds)
{
    // At a negative speed a step of no seconds comes as -0. Taken as forward, it would find the
    // time at the clip's end and finish it at once.
    const bool back = std::signbit(seconds); // also a first step of -0
    // The time already told is left out and the new one included, so two steps that meet at an
    // event raise it once.
    const auto tell = [&](float to) {
        if (back) {
            for (size_t i = clip.events.size(); i-- > 0;) {
                if (clip.events[i].time < told && clip.events[i].time >= to)
                    events.push_back(&clip.events[i]);
            }
        } else {
            for (const ClipEvent& event : clip.events) {
                if (event.time > told && event.time <= to)
                    events.push_back(&event);
            }
        }
        told = to;
    };

    events.clear();
    time += seconds;
    const float end = back ? 0 : clip.length;
    if (back ? time > Tolerance : time < clip.length - Tolerance) {
        tell(time);
        return false;
    }
    if (!clip.loops || clip.length <= 0) {
        time = end;
        tell(end);
        return !clip.loops;
    }
    // The rest of the old lap is told before the new one begins. With length 2, a step from 1.9 to
    // 2.2 tells up to 2, adds a lap and tells up to 0.2; a step from 0.1 to -0.3 goes on at 1.7.
    tell(end);
    told = back ? Never : -1;
    const float full = std::floor((time + (back ? -Tolerance : Tolerance)) / clip.length);
    time = std::max(time - full * clip.length, 0.0f);
    laps += int(std::abs(full));
    tell(time);
    return false;
}

std::vector<ClipTarget> ClipTarget::Bind(const Clip& clip, Node& root)
{
    std::vector<ClipTarget> targets;
    targets.reserve(clip.tracks.size());
    for (const ClipTrack& track : clip.tracks) {
        ClipTarget target;
        target.node = track.path.empty() ? Ref<Node>(root) : root.FindPath(track.path);
        if (target.node)
            target.property = AnimatedProperties::Find(track.property);
        // The value is dropped; reading it only shows whether the node has the property. Tracks
        // with frames write strings, so they aren't asked for a number.
        float value;
        if (target.property && track.frames.empty() && !target.property->Read(*target.node, value))
            target.property = nullptr;
        if (!target.property)
            Log::Once(LogLevel::Warning, "Clip",
                      "'" + clip.name + "' moves " + track.property + " of '" + track.path + "', which '" +
                          root.Name() + "' doesn't have");
        // Targets without a property are kept too, because Pose pairs targets and tracks by index.
        targets.push_back(target);
    }
    return targets;
}

bool ClipTarget::Refresh(std::vector<ClipTarget>& targets)
{
    // No frame has this index, so the next Show writes even if the wanted frame is the same as
    // before.
    for (ClipTarget& target : targets)
        target.frame = -1;
    return !targets.empty() &&
           std::all_of(targets.begin(), targets.end(), [](const ClipTarget& t) { return t.property && t.node; });
}

void ClipTarget::Show(const ClipTrack& track, float time)
{
    const int count = int(track.frames.size());
    // The small addition lets 1.9995 count as frame 2. The clamp needs at least one frame, which
    // Pose makes sure of.
    const int wanted = std::clamp(int(std::floor(Evaluate(track.keys, time) + 0.001f)), 0, count - 1);
    if (wanted != std::exchange(frame, wanted))
        property->Write(*node, track.frames[size_t(wanted)]);
}

// --- What the player has

void ClipPlayer::Add(std::shared_ptr<const Clip> clip)
{
    if (!clip)
        return;
    if (std::find(m_names.begin(), m_names.end(), clip->name) == m_names.end())
        m_names.push_back(clip->name);
    // A new entry starts with its own clock, speed 1 and no bindings. An old one of this name that
    // is playing runs on through m_playing, while lookups by name find the new one.
    const auto held = std::make_shared<Held>(Held{clip});
    const auto same =
        std::find_if(m_clips.begin(), m_clips.end(), [&](const auto& h) { return h->clip->name == clip->name; });
    if (same == m_clips.end())
        m_clips.push_back(held);
    else
        *same = held;
}

std::shared_ptr<ClipPlayer::Held> ClipPlayer::Get(std::string_view name) const
{
    if (name.empty())
        name = DefaultClip();
    for (const auto& held : m_clips) {
        if (held->clip->name == name)
            return held;
    }
    return nullptr;
}

std::shared_ptr<const Clip> ClipPlayer::Find(std::string_view name) const
{
    const auto held = Get(name);
    return held ? held->clip : nullptr;
}

std::vector<std::string> ClipPlayer::Names() const
{
    std::vector<std::string> names;
    for (const auto& held : m_clips)
        names.push_back(held->clip->name);
    return names;
}

const std::string& ClipPlayer::DefaultClip() const
{
    return !m_default.empty() ? m_default : m_clips.empty() ? NoName : m_clips.front()->clip->name;
}

void ClipPlayer::OnFieldsRead()
{
    // Walks a copy, because Add appends to m_names when a clip's own name isn't in it yet.
    for (const std::string& name : std::vector(m_names)) {
        if (const auto clip = MotionLibrary::Clips().Find(name))
            Add(clip);
        else if (!Get(name))
            Log::Once(LogLevel::Error, "Clip",
                      "'" + name + "' doesn't exist, but '" + GetNode().Name() + "' is to have it");
    }
}

// --- Playing

void ClipPlayer::Play(std::string_view name, Completion done)
{
    const auto held = Get(name);
    if (!held) {
        Log::Once(LogLevel::Error, "Clip", "'" + GetNode().Name() + "' has no clip '" + std::string(name) + "'");
        return;
    }
    m_done = std::move(done);
    m_playing = held;
    held->at.Start(*held->clip, held->speed);
    // When the player is off, Move drops out again, but m_playing stays set and lets OnEnable join
    // anew.
    Tweens::Current().Join(*this, *this);
    if (!IsActiveAndEnabled())
        m_done = nullptr; // it may never go on, and nobody shall wait for that
    PoseAnew(*held, held->at.time);
}

void ClipPlayer::Stop()
{
    m_playing = nullptr;
    m_done = nullptr;
}

void ClipPlayer::Rewind(std::string_view name)
{
    // With no name and nothing playing, Get falls back to the default clip. This doesn't start it.
    const auto held = Get(name.empty() ? std::string_view(Playing()) : name);
    if (!held)
        return;
    held->at.Start(*held->clip, held->speed);
    PoseAnew(*held, held->at.time);
}

void ClipPlayer::Sample(std::string_view name, float time)
{
    if (const auto held = Get(name))
        PoseAnew(*held, std::clamp(time, 0.0f, held->clip->length));
}

bool ClipPlayer::Move(float seconds)
{
    const auto held = m_playing;
    if (!held || !IsActiveAndEnabled())
        return false;
    Pace::isFollowed |= !held->clip->loops;
    const bool over = held->at.Advance(*held->clip, seconds * held->speed);
    Completion done;
    // Cleared before any listener runs, so that a Play from one of them is neither undone here nor
    // mixed up with the old completion.
    if (over) {
        m_playing = nullptr;
        done = std::move(m_done);
    }
    Pose(*held, held->at.time);
    for (size_t i = 0; i < held->at.events.size(); ++i) // a listener may play it anew, which ends this list
        OnEvent(held->at.events[i]->message);
    done();
    // Asked anew, since a listener or the completion may have started another clip.
    return m_playing != nullptr;
}

// Binds the targets again first, because the tree may have changed since the last pose.
void ClipPlayer::PoseAnew(Held& held, float time)
{
    if (!ClipTarget::Refresh(held.targets))
        held.targets = ClipTarget::Bind(*held.clip, GetNode());
    Pose(held, time);
}

void ClipPlayer::Pose(Held& held, float time)
{
    const std::shared_ptr<const Clip> clip = held.clip;
    for (size_t i = 0; i < held.targets.size(); ++i) {
        const ClipTrack& track = clip->tracks[i];
        ClipTarget& target = held.targets[i];
        if (!target.property || !target.node || track.keys.empty())
            continue;
        if (track.frames.empty())
            target.property->Write(*target.node, Evaluate(track.keys, time));
        else
            target.Show(track, time);
    }
}

void ClipPlayer::OnEnable()
{
    if (m_playing)
        Tweens::Current().Join(*this, *this);
    else if (m_playsOnEnable && !m_clips.empty())
        Play();
}

void ClipPlayer::OnDisable()
{
    m_done = nullptr;
    if (IsEnabled()) // it is the node that went off
        m_playing = nullptr;
}

// --- State of single clips

bool ClipPlayer::IsPlaying(std::string_view name) const
{
    // Asks the node and not the player's own switch, so a clip that holds still counts as playing.
    return m_playing && GetNode().IsActiveInTree() && (name.empty() || m_playing->clip->name == name);
}

const std::string& ClipPlayer::Playing() const
{
    return m_playing ? m_playing->clip->name : NoName;
}

float ClipPlayer::Length(std::string_view name) const
{
    const auto held = Get(name);
    return held ? held->clip->length : 0;
}

float ClipPlayer::TimeOf(std::string_view name) const
{
    const auto held = Get(name);
    return held ? held->at.time : 0;
}

void ClipPlayer::SetTimeOf(std::string_view name, float time)
{
    const auto held = Get(name);
    if (!held)
        return;
    const Clip& clip = *held->clip;
    // In a looping clip of length 2, time 5 becomes 1 and -0.5 becomes 1.5. Moving told along
    // skips the events in between.
    const float laps = clip.loops && clip.length > 0 ? std::floor(time / clip.length) : 0;
    held->at.time = std::clamp(time - laps * clip.length, 0.0f, clip.length);
    held->at.told = held->at.time;
}

float ClipPlayer::Speed(std::string_view name) const
{
    const auto held = Get(name);
    return held ? held->speed : 0;
}

void ClipPlayer::SetSpeed(std::string_view name, float speed)
{
    if (const auto held = Get(name))
        held->speed = speed;
}

} // namespace fernhill::engine
