#pragma once

#include "engine/canvas/Controls.h"
#include "engine/device/Video.h"
#include "framework/Engine.h"

namespace fernhill {

// The film that plays before the very first game, with a button that skips it and the seconds that are left. Its parts
// are found by name in the layout "Intro".
class CGVideoLoader final : public Component {
public:
    CGVideoLoader() : Component(Updates) {}

    // Ends when the film has been seen or skipped; at once when that was done at an earlier start.
    static Task<> PlayOnce(Ref<Sound> sound);

    void Play(Ref<Sound> sound);
    bool IsOver() const { return m_isOver; }

private:
    COMPONENT(CGVideoLoader, Component, FIELD(m_film, "film"), FIELD(m_showSkipTime, "skipAfter"),
              FIELD(m_alphaDuration, "fade"))
    void OnUpdate() override;
    void OnPrepared();
    void OnError(const std::string& message);
    void End();
    void FadeAway();
    void ShowPicture();
    void ChangePicture(const std::string& picture);

    std::string m_film, m_shown;                   // a text asset, and the picture of now
    float m_showSkipTime = 5, m_alphaDuration = 1; // seconds
    Ref<Node> m_picture, m_pictureBefore;
    Ref<Label> m_textTime;
    Ref<CanvasGroup> m_skip;
    std::unique_ptr<Video> m_videoPlayer;
    bool m_comesNearer = false, m_isOver = false;
};

using VideoLoader = CGVideoLoader; // a layout may leave out the seconds

} // namespace fernhill
