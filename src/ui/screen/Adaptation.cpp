/*
 * Fits cameras, canvases, images and the notch margin to the screen's shape. The base class
 * registers each component with ScreenAdaption and calls WhenScreenChange at the start and on
 * every change, once the screen is initialised. Each override sets its result from the current
 * screen values and doesn't build on its previous result, so repeated calls don't add up.
 */
#include "ui/screen/Adaptation.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Camera.h"
#include "framework/helpers/GameDebug.h"
#include "ui/screen/WideWindow.h"

namespace fernhill {

namespace {

ScreenAdaption& Screen()
{
    return *ScreenAdaption::Instance;
}

bool IsNarrow()
{
    // Aspect is width divided by height, so a smaller value means a taller, slimmer screen than
    // the design.
    return Screen().Aspect() < Screen().DefaultAspect;
}

} // namespace

void AdaptationBase::OnCreate()
{
    // Has to come before the registration, since OnScreenChange below already uses what a derived
    // class prepares here.
    DoAwake();
    Screen().AddListener({this, &AdaptationBase::OnScreenChange});
    // A screen that is already initialised may not change again soon, so the first fit is made
    // here.
    OnScreenChange();
}

void AdaptationBase::OnDestroy()
{
    DoDestroy();
    Screen().RemoveListener({this, &AdaptationBase::OnScreenChange});
}

void AdaptationBase::OnScreenChange()
{
    if (!Screen().HasInit())
        return;
    GameDebug::Log("Adaptation", "Adaptation <color=pink>" + GetNode().Name() + "</color>");
    WhenScreenChange();
}

void AdaptationCamera::WhenScreenChange()
{
    const float wide = m_isUpright ? Screen().GameHeight : Screen().Height();
    // On a narrow screen the full game width must stay visible, so the height grows: a width of
    // 1080 at an aspect of 0.45 needs 2400, and half of that is set.
    const float height = IsNarrow() ? Screen().GameWidth / Screen().Aspect() : wide;
    GetNode().Get<Camera>()->SetHalfHeight(height / 2);
}

void AdaptationGameCamera::WhenScreenChange()
{
    constexpr float Width = 1040, Height = 2160; // of what must be seen
    const float height = Width / Screen().Aspect();
    // At an aspect of 0.4 the width needs a height of 2600, which is used. At 0.5 it needs only
    // 2080, so 2160 is taken unless the screen counts as narrow.
    GetNode().Get<Camera>()->SetHalfHeight((IsNarrow() ? height : std::max(height, Height)) / 2);
}

void AdaptationCanvas::WhenScreenChange()
{
    // A default match of -1 means that the aspect decides; other values are used as they stand.
    const float match = m_defaultMatch != -1 ? m_defaultMatch : IsNarrow() ? 0.0f : 1.0f;
    const float height = m_isUpright ? Screen().GameHeight : Screen().Height();
    GetNode().Get<Canvas>()->SetReferenceSize({Screen().GameWidth, height}, match);
}

void AdaptationFringe::WhenScreenChange()
{
    constexpr float Most = 200; // what is larger is no notch
    float notch = Screen().GameScreen().GetFringeSize();
    if (notch <= 0 || notch >= Most)
        return;
    if (notch > m_offset)
        notch -= m_offset;
    // The share of the height left below the notch: 100 less an offset of 20, on a height of 2000,
    // leaves 0.96. It becomes either the vertical scale or the upper anchor.
    const float rest = 1 - notch / float(Screen().GameScreen().GetHeight());
    if (m_bScale) {
        GetNode().SetScale({1, rest, 1});
        return;
    }
    RectTransform& rect = *GetNode().Rect();
    rect.SetAnchors({0, 0}, {1, rest});
    rect.SetAnchoredPosition({});
}

void AdaptationScale::SetDefaultScale(Vec3 scale)
{
    m_defaultScale = scale;
    OnScreenChange();
}

void AdaptationScale::WhenScreenChange()
{
    const float aspect = Screen().Aspect();
    // Only an aspect outside the limits enlarges: 0.6 with a maximum of 0.5 gives 1.2, and 0.32
    // with a minimum of 0.4 gives 1.25.
    const float factor = aspect > m_maxAspect ? aspect / m_maxAspect : aspect < m_minAspect ? m_minAspect / aspect : 1;
    GetNode().SetScale(m_defaultScale * factor);
}

void AdaptationScaleToFill::WhenScreenChange()
{
    const Ref<Canvas> canvas = m_canvas ? m_canvas : GetNode().GetInParents<Canvas>();
    if (!canvas)
        return;
    const Vec2 own = GetNode().Rect()->Size(), all = canvas->Size();
    float around = 1; // a window between them may be shown smaller
    for (Ref<Node> node = GetNode().Parent(); node && node != Ref(canvas->GetNode()); node = node->Parent())
        around *= WideWindow::RestScale(*node);
    // The larger ratio covers the canvas both ways. A 1000 by 1000 node on a 1080 by 2160 canvas
    // needs 2.16, or 2.4 if a window between them is shown at 0.9.
    GetNode().SetScale(std::max(all.x / own.x, all.y / own.y) / around);
}

void AdaptationSpriteBG::WhenScreenChange()
{
    const SpriteRenderer& renderer = *GetNode().Get<SpriteRenderer>();
    if (!renderer.GetSprite())
        return;
    constexpr float PixelsPerUnit = 100;
    const Vec2 size = renderer.Size() * PixelsPerUnit;
    const float own = size.x / size.y, design = Screen().DefaultAspect, aspect = Screen().Aspect();
    // An image wider in shape than the design is fitted by height, a slimmer one by width, so it
    // covers the design area with the surplus overhanging.
    const float toDesign = own > design ? Screen().GameHeight / size.y : Screen().GameWidth / size.x;
    const float low = std::min(own, design), high = std::max(own, design);
    // Between the two aspects the image already covers the screen. Outside them it grows: with 0.5
    // as the lower one, a screen of 0.4 gives 1.25.
    const float toScreen = aspect > high ? aspect / high : aspect < low ? low / aspect : 1;
    GetNode().SetScale(PixelsPerUnit * toDesign * toScreen);
}

void AdaptationFillImage::WhenScreenChange()
{
    GameDebug::Log("AdaptationFillImage", "<color=green>Adaptation " + GetNode().Name() + "</color>");
    const Ref<Image> image = GetNode().Get<Image>();
    if (!image->GetSprite())
        return;
    // Restores the sprite's own size first, as the scale below is worked out from it.
    image->SetNativeSize();
    const Vec2 size = image->Size();
    const float aspect = Screen().Aspect();
    // The visible area in game units: a wider screen keeps the height and gains width, any other
    // keeps the game width and gets its height from the aspect.
    const Vec2 seen = aspect > Screen().DefaultAspect ? Vec2(Screen().Height() * aspect, Screen().Height())
                                                      : Vec2(Screen().GameWidth, Screen().GameWidth / aspect);
    GetNode().SetScale(std::max(seen.x / size.x, seen.y / size.y));
}

} // namespace fernhill
