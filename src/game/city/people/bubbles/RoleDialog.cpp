#include "game/city/people/bubbles/RoleDialog.h"

#include "engine/base/values/Text.h"
#include "framework/data/LocalizationManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/camera/MapDrag.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

constexpr char ClipName[] = "RoleDialog";

// Where a bubble may stand, from the screen's middle: between the town's buttons.
Box Free(Vec2 half)
{
    constexpr Edges WideButtons{230, 150, 230, 240}, Buttons{130, 150, 130, 0};
    const Edges taken = ScreenAdaption::Instance->IsWide() ? WideButtons : Buttons;
    return {taken.left - half.x, taken.bottom - half.y, 2 * half.x - taken.left - taken.right,
            2 * half.y - taken.top - taken.bottom};
}

// The shortest move that brings the box inside another one.
Vec2 PushInside(Box box, Box free)
{
    const auto push = [](float low, float high, float least, float most) {
        return std::max(0.f, least - low) - std::max(0.f, high - most);
    };
    return {push(box.x, box.Right(), free.x, free.Right()), push(box.y, box.Top(), free.y, free.Top())};
}

Box Placed(Box box, Vec2 origin, float scale)
{
    return {origin.x + box.x * scale, origin.y + box.y * scale, box.width * scale, box.height * scale};
}

} // namespace

void SpeechBubble::ShowLine(std::string_view dialog, Limits chinese, Limits others)
{
    const GameLanguage language = LocalizationManager::CurLanguage();
    const bool isChinese = language == GameLanguage::ChineseSimplified || language == GameLanguage::ChineseTraditional;
    const Limits limits = isChinese ? chinese : others;
    const size_t length = Utf16Length(dialog);

    curDialogIndex = size_t(length >= limits.medium) + size_t(length >= limits.large);
    for (size_t size = 0; size < labelTypes.size(); ++size)
        labelTypes[size]->GetNode().Parent()->SetActive(size == curDialogIndex);
    labelTypes[curDialogIndex]->SetText(dialog);
}

Vec2 SpeechBubble::HalfScreen() const
{
    return MapGlobal::m_MapUICanvas->Get<Canvas>()->Size() / 2;
}

// From the camera, because the canvas follows that only after the late updates.
Vec2 SpeechBubble::RoleOnScreen() const
{
    return Vec2(roleTransform->WorldPosition() - MapGlobal::MapCamera->GetNode().WorldPosition()) * MapScale();
}

float SpeechBubble::MapScale() const
{
    return HalfScreen().y / MapGlobal::MapCamera->HalfHeight();
}

// ---- RoleDialog

void RoleDialog::SetDialog(std::string_view dialog)
{
    ShowLine(dialog, {8, 10}, {15, 19});
    Play(1);
    OnLateUpdate();
}

void RoleDialog::ShowDialog(float time)
{
    GetNode().SetActive(true);
    GetNode().SetAsLastSibling();
    isShow = true;
    _timer = {time, {*this, [this] { HideDialog(); }}};
}

void RoleDialog::HideDialog(Callback<> cb)
{
    constexpr float HideSpeed = -0.5f;
    if (!std::exchange(isShow, false))
        return;
    Play(HideSpeed);
    _timer = {GetNode().Get<ClipPlayer>()->Length(ClipName), std::move(cb)};
}

void RoleDialog::HideDialogFast()
{
    GetNode().SetActive(false);
    isShow = false;
}

void RoleDialog::Play(float speed)
{
    ClipPlayer& player = *GetNode().Get<ClipPlayer>();
    player.SetSpeed(ClipName, speed);
    player.Play(ClipName);
}

Box RoleDialog::Area(Vec2 dir) const
{
    const Vec2 size = Container().Rect()->Size();
    return {dir.x > 0 ? tail.x : -tail.x - size.x, dir.y > 0 ? tail.y : -tail.y - size.y, size.x, size.y};
}

// The text stays upright; only the background is mirrored. The bubble grows out of the tip of its tail.
void RoleDialog::UpdateDialogDir(Vec2 dir)
{
    Container().SetPosition(Area(dir).Center());
    Background().SetScale({dir, 1});
}

void RoleDialog::OnLateUpdate()
{
    _timer.Update();
    if (!roleTransform || (!isShow && !GetNode().Get<ClipPlayer>()->IsPlaying()))
        return;

    constexpr float Reach = 200; // farther from its role, a bubble would seem to be somebody else's
    constexpr float Head = 142;  // above the feet, on the map

    // Zoomed out it shrinks with the map; zoomed in it keeps its size on the screen, above the larger role.
    const float zoom = MapGlobal::MapDrag->GetZoomDelta(), scale = std::min(zoom, 1.f) / zoom;
    const Vec2 feet = RoleOnScreen();
    const Box free = Free(HalfScreen());
    const auto origin = [&](Vec2 dir) { return feet + Vec2{0, dir.y > 0 ? Head * MapScale() : 0}; };

    Vec2 dir{1, 1}, shift;
    if (inScreen) {
        const Box usual = Placed(Area(dir), origin(dir), scale);
        dir = {usual.Right() > free.Right() ? -1.f : 1.f, usual.Top() > free.Top() ? -1.f : 1.f};
        shift = PushInside(Placed(Area(dir), origin(dir), scale), free);
    }
    GetNode().SetScale(shift.Length() > Reach ? 0 : scale);
    GetNode().SetPosition(origin(dir) + shift);
    UpdateDialogDir(dir);
}

// ---- MainRoleDialog

void MainRoleDialog::SetDialog(std::string_view dialog)
{
    ShowLine(dialog, {6, 10}, {10, 19});
}

void MainRoleDialog::OnLateUpdate()
{
    if (!roleTransform)
        return;
    const Vec2 feet = RoleOnScreen(), size = Container().Rect()->Size();
    const Vec2 corner = feet + Vec2(Container().Position()) - size / 2;
    GetNode().SetPosition(feet + PushInside({corner.x, corner.y, size.x, size.y}, Free(HalfScreen())));
}

} // namespace fernhill
