/*
 * Runs a film by the frame clock alone: Step adds each frame's time to m_time, and Place turns
 * that time into a shot and its progress whenever a picture is asked for. Prepare reads the script
 * at once but leaves its outcome to the next Step. The sound runs beside the pictures and has no
 * say in when the film ends.
 */
#include "engine/device/Video.h"

#include "engine/base/time/Pace.h"

namespace fernhill::engine {

Video::Video(Frame& frame, Ref<Sound> sound)
    : m_frame(frame), m_sound(sound), m_step(frame.On(Stage::Motion, Callback<>(this, &Video::Step)))
{
}

void Video::Prepare(std::string_view script)
{
    Stop();
    m_preparing = true;
    m_script = {};
    m_error.clear();
    m_length = m_time = 0;
    try {
        ReadJson(script, m_script);
        for (const VideoShot& shot : m_script.shots)
            m_length += std::max(0.0f, shot.seconds);
        if (m_length <= 0)
            m_error = "The film has no pictures";
    } catch (const std::exception& error) {
        m_error = error.what();
    }
}

void Video::Play()
{
    Stop();
    m_time = 0;
    m_playing = true;
    if (m_sound && !m_script.sound.empty())
        m_soundHandle = m_sound->Play(m_script.sound);
}

void Video::Stop()
{
    constexpr float Fade = 0.6f; // its last notes still ring
    m_playing = false;
    if (m_sound)
        m_sound->Stop(std::exchange(m_soundHandle, 0), Fade);
}

const std::string& Video::Picture() const
{
    static const std::string none;
    return m_script.shots.empty() ? none : m_script.shots[Place().first].picture;
}

float Video::PictureProgress() const
{
    return m_script.shots.empty() ? 0 : Place().second;
}

std::pair<size_t, float> Video::Place() const
{
    double start = 0;
    for (size_t i = 0; i < m_script.shots.size(); ++i) {
        // For shots of 2 and 3 seconds, a time of 3.5 gives the second one and (3.5 - 2) / 3 =
        // 0.5. A shot of no seconds is passed over, so nothing is divided by 0.
        const double seconds = std::max(0.0f, m_script.shots[i].seconds);
        if (m_time < start + seconds)
            return {i, float((m_time - start) / seconds)};
        start += seconds;
    }
    return {m_script.shots.size() - 1, 1.0f};
}

// Each signal comes last: a listener may destroy this video.
void Video::Step()
{
    if (std::exchange(m_preparing, false)) {
        if (m_error.empty())
            return OnPrepared();
        // A copy, because a listener that calls Prepare again clears m_error.
        const std::string error = m_error;
        return OnError(error);
    }
    if (!m_playing)
        return;
    Pace::isFollowed = true;
    m_time += m_frame.Time().UnscaledDelta();
    if (m_time < m_length)
        return;
    m_time = m_length;
    // Stopped before the signal, so a listener may start the film again.
    Stop();
    OnEnd();
}

} // namespace fernhill::engine
