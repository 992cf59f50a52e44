#include "ui/screen/ScreenAdaption.h"

#include "engine/base/Text.h"
#include "engine/scene/World.h"
#include "framework/helpers/GameDebug.h"
#include "ui/screen/WideScreen.h"

namespace fernhill {

int DefaultScreen::GetWidth() const
{
    return int(World::Current().ScreenSize().x);
}

int DefaultScreen::GetHeight() const
{
    return int(World::Current().ScreenSize().y);
}

void DefaultScreen::RefreshFringeSize()
{
    m_fringeSize = World::Current().SafeArea().top;
}

void ScreenAdaption::Init(float width, float height, std::unique_ptr<PlatformScreen> screen)
{
    GameWidth = width;
    GameHeight = height;
    DefaultAspect = width / height;
    m_screen = screen ? std::move(screen) : std::make_unique<DefaultScreen>();
    RefreshScreen();
    GameDebug::Log("Adaptation", Format("GameScreen.GetWidth():{0};GameScreen.GetHeight():{1}", m_screen->GetWidth(),
                                        m_screen->GetHeight()));

    // Before anything is updated, so that no frame is drawn with the old measures.
    m_frame = Frame::Current().On(Stage::Start, [this] {
        const float aspect = MeasureAspect();
        if (aspect == m_aspect)
            return;
        if (std::max(aspect, m_aspect) >= WideScreen::LeastAspect)
            BeforeResize();
        RefreshScreen();
    });
}

void ScreenAdaption::RefreshScreen()
{
    m_aspect = MeasureAspect();
    m_screen->RefreshFringeSize();
    m_onScreenSizeChange();
}

bool ScreenAdaption::IsWide() const
{
    return m_aspect >= WideScreen::LeastAspect;
}

float ScreenAdaption::Height() const
{
    return IsWide() ? WideScreen::Height : GameHeight;
}

float ScreenAdaption::MeasureAspect() const
{
    return float(m_screen->GetWidth()) / float(std::max(m_screen->GetHeight(), 1));
}

} // namespace fernhill
