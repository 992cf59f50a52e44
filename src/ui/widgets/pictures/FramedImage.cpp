#include "ui/widgets/pictures/FramedImage.h"

#include "engine/base/values/Text.h"
#include "engine/scene/Tweens.h"
#include "engine/scene/World.h"
#include "ui/widgets/pictures/ShowFrame.h"

namespace fernhill {

// Those that share their sprites don't all move in step.
void FramedImage::OnCreate()
{
    m_lastFrameTime = GetWorld().Time().Time();
    m_curFrame = GetWorld().Motion().Chance().Range(0, 8);
}

void FramedImage::OnUpdate()
{
    if (m_frameCount < 1 || m_frameRate <= 0)
        return;
    if (!m_bLoop && m_curFrame + 1 >= m_frameCount) {
        if (std::exchange(m_isPlaying, false) && !m_defaultSprite.empty())
            ShowFrame(GetNode(), m_defaultSprite);
        return;
    }
    const double now = GetWorld().Time().Time();
    if (now - m_lastFrameTime <= 1 / m_frameRate)
        return;
    m_lastFrameTime = now;
    ++m_curFrame;
    ShowFrame(GetNode(), m_prefix + ToText(m_curFrame % m_frameCount + 1));
}

void FramedImage::ResetToBeginningPos()
{
    m_curFrame = 0;
    m_isPlaying = true;
}

} // namespace fernhill
