#pragma once

#include "engine/base/records/Record.h"
#include "engine/base/time/Frame.h"
#include "engine/device/Sound.h"

#include <string>
#include <vector>

namespace fernhill::engine {

// A film is a sequence of still pictures with one sound track.
struct VideoShot {
    std::string picture; // a sprite's name
    float seconds = 1;
};
RECORD(VideoShot, picture, seconds)

struct VideoScript {
    std::string sound;
    std::vector<VideoShot> shots;
};
RECORD(VideoScript, sound, shots)

// Plays a film: prepare it, wait for OnPrepared, play, wait for OnEnd; either may be OnError instead.
// The view polls Picture() each frame.
class Video final : public Object {
public:
    Video(Frame& frame, Ref<Sound> sound);

    void Prepare(std::string_view script); // the record as JSON; OnPrepared follows in the next frame
    void Play();                           // from the start
    void Stop();                           // without OnEnd

    bool IsPlaying() const { return m_playing; }
    double Length() const { return m_length; }
    double Time() const { return m_time; }
    const std::string& Picture() const; // the one to show now; empty before Prepare
    float PictureProgress() const;      // 0 to 1, for slow moves and cross-fades

    Signal<> OnPrepared, OnEnd;
    Signal<const std::string&> OnError;

private:
    void Step();
    std::pair<size_t, float> Place() const; // the current shot and its progress

    Frame& m_frame;
    Ref<Sound> m_sound;
    VideoScript m_script;
    std::string m_error;
    double m_length = 0, m_time = 0;
    bool m_preparing = false, m_playing = false;
    int m_soundHandle = 0;
    Subscription m_step;
};

} // namespace fernhill::engine
