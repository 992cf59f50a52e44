#include "ui/screen/ScreenAdaption.h"

#include "engine/base/values/Text.h"
#include "engine/scene/World.h"
#include "framework/helpers/GameDebug.h"
#include "ui/screen/WideScreen.h"

namespace fernhill {

namespace {

Vec2 SizeOf(const PlatformScreen& screen)
{
    return {float(screen.GetWidth()), float(screen.GetHeight())};
}

} // namespace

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
    GameDebug::Log("TestFringe", "FringeSize = " + ToText(m_screen->GetFringeSize()));
    GameDebug::Log("Adaptation", Format("GameScreen.GetWidth():{0};GameScreen.GetHeight():{1}", m_screen->GetWidth(),
                                        m_screen->GetHeight()));

    // Before anything is updated, so that no frame is drawn with the old measures. Some of them depend on the size in
    // pixels, too: a window that keeps its shape must be measured again.
    m_frame = Frame::Current().On(Stage::Start, [this, known = SizeOf(*m_screen)]() mutable {
        const Vec2 size = SizeOf(*m_screen);
        if (std::exchange(known, size) == size)
            return;
        if (std::max(MeasureAspect(), m_aspect) >= WideScreen::LeastAspect)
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
    const Vec2 size = SizeOf(*m_screen);
    return size.x / std::max(size.y, 1.f);
}

} // namespace fernhill
