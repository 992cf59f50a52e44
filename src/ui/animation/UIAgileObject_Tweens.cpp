/*
 * Turns the records of one step into running tweens. StartTweens clears the step before and calls
 * the starter for each kind that the step has and the caller doesn't ignore; the starter puts the
 * node at its first value, builds the tween and gives it to Keep. Keep counts the tweens that end
 * and ties them to OnTweenOver, so a starter that returns without calling it adds nothing to wait
 * for. The step's clip is looked up before the tweens are made, because it starts, like the
 * particle effect, when a tween begins.
 */
#include "engine/base/values/Text.h"
#include "engine/scene/Camera.h"
#include "engine/scene/MotionLibrary.h"
#include "engine/scene/World.h"
#include "framework/helpers/GameDebug.h"
#include "ui/animation/BezierUtils.h"
#include "ui/animation/UIAgileObject.h"
#include "ui/effects/EffectManager.h"
#include "ui/screen/WideWindow.h"

// What each kind of tween record does.

namespace fernhill {

void UIAgileObject::StartTweens()
{
    m_playingTweenCount = m_playedTweenCount = 0;
    // Endless tweens of the step before may still be running; they are let go here.
    for (Tween& tween : m_tweens)
        tween.Drop();
    // Has to come before the starters, which read the node's current place.
    if (fixOriginal)
        ResetPlace();

    const AgileData& step = *agileData;
    // If each kind is ignored, no finite tween is counted, so PlayStep treats the step as looping
    // and the queue moves on.
    const auto plays = [&](UITweenType type, bool can) { return can && !m_ignored[size_t(type)]; };
    FindClip();
    if (plays(UITweenType::Pos, step.CanPlayPos()))
        StartPos(*step.posData);
    if (plays(UITweenType::Scale, step.CanPlayScale()))
        StartScale(*step.scaleData);
    if (plays(UITweenType::Alpha, step.CanPlayAlpha()))
        StartAlpha(*step.alphaData);
    if (plays(UITweenType::Rotate, step.CanPlayRotate()))
        StartRotate(*step.rotateData);
    if (plays(UITweenType::Color, step.CanPlayColor()))
        StartColor(*step.colorData);
}

// Sets what the kinds have in common and files the tween under its kind, one per slot. Endless
// tweens aren't counted, so a step with a finite move and a looping scale is over when the move
// ends. The slot is returned for the caller to add easing.
Tween& UIAgileObject::Keep(UITweenType type, Tween tween, const TweenerData& data)
{
    const bool isEndless = data.type == TweenerData::Style::Loop;
    // The callback may refer to the record, because m_tables holds the tables it lies in.
    tween.SetDelay(data.dely).SetLoops(isEndless ? -1 : 1).OnStart({this, [this, &data] {
                                                                        PlayClip();
                                                                        PlayParticle(data.effect);
                                                                    }});
    if (!isEndless) {
        ++m_playingTweenCount;
        tween.OnComplete({this, [this, type, step = m_step] { OnTweenOver(step, type); }});
    }
    return m_tweens[size_t(type)] = tween;
}

// --- Place

void UIAgileObject::StartPos(const TweenerData_Pos& data)
{
    Node& node = GetNode();
    const Vec3 here = node.Position();
    const float seconds = data.duration * m_timeScale;
    const Curve curve(data.curve);
    const auto moved = [&](Vec3 offset) {
        return data.mode == PosMode::AutoScreen ? GetToLocalPos(here, offset) : here + offset;
    };
    // Reads the node's position when called, so in a relative move the curve begins at the start
    // point set just before.
    const auto moveTo = [&](Vec3 end) {
        return data.useCurve
                   ? Tween::PathLocal(
                         node, BezierUtils::GetBeizerList(node.Position(), moved(data.curveMoves), end, 10), seconds)
                   : Tween::MoveLocal(node, end, seconds);
    };
    // Each axis has a curve of its own, so no easing is set on the sequence as a whole.
    const auto moveAxes = [&](Vec3 end) {
        return Sequence(node)
            .Append(Tween::MoveLocalX(node, end.x, seconds).SetEase(curve))
            .Join(Tween::MoveLocalY(node, end.y, seconds).SetEase(Curve(data.curve1)))
            .Play();
    };

    std::vector<Vec3> targets;
    if (data.posType == MoveType::MoveToTarget || data.posType == MoveType::MoveToXYZTarget) {
        for (const Vec3 target : m_orders.to)
            targets.push_back(ToParent(target));
        if (targets.empty()) {
            GameDebug::LogError(DebugTag, m_agileName + ":" + agileData->name + " 没有设置 to 目标!");
            return;
        }
    }

    switch (data.posType) {
    case MoveType::MoveToRelativePos: {
        const Vec3 end = moved(data.to);
        // With the node at (100, 50), `from` (-20, 0) and `to` (30, 0), it jumps to (80, 50) at
        // once, even if the tween has a delay, and ends at (130, 50). AutoScreen may mirror either
        // offset.
        node.SetPosition(moved(data.from));
        Keep(UITweenType::Pos, moveTo(end), data).SetEase(curve);
        break;
    }
    case MoveType::MoveToTarget:
        if (!data.useCurve && targets.size() > 1) {
            // MoveFromTo(A, B) and ThenMoveTo(C) give the path A, B, C. A single target is
            // approached from wherever the node is.
            targets.insert(targets.begin(), ToParent(m_from));
            Keep(UITweenType::Pos, Tween::PathLocal(node, targets, seconds), data).SetEase(curve);
        } else {
            Keep(UITweenType::Pos, moveTo(targets.front()), data).SetEase(curve);
        }
        // The targets are used up, so a later step needs new ones. With a curve they stay, and
        // only the first of them counts.
        if (!data.useCurve)
            m_orders.to.clear();
        break;
    case MoveType::MoveToShake:
        // Here `from` is no place: its x, cut to a whole number, and its y are passed on as
        // settings of the shake. The punch below does the same.
        Keep(UITweenType::Pos, Tween::ShakePosition(node, seconds, data.to, int(data.from.x), data.from.y), data)
            .SetEase(curve);
        break;
    case MoveType::MoveToPunch:
        Keep(UITweenType::Pos, Tween::PunchPosition(node, data.to, seconds, int(data.from.x), data.from.y), data)
            .SetEase(curve);
        break;
    case MoveType::MoveToXYZ: Keep(UITweenType::Pos, moveAxes(data.to), data); break;
    case MoveType::MoveToXYZTarget: Keep(UITweenType::Pos, moveAxes(targets.front()), data); break;
    case MoveType::MoveToCircle: {
        // Filled in by GetCirclePoint along with the points, then copied into the callback that
        // turns the node as it moves.
        Vec3 centre;
        std::vector<Vec3> points =
            BezierUtils::GetCirclePoint(here, data.from.y, data.from.z, data.from.x, int(data.to.x), centre);
        Keep(UITweenType::Pos, Tween::PathLocal(node, std::move(points), data.duration), data)
            .SetEase(curve)
            .OnUpdate({this, [this, centre, from = data.from] { TurnOnCircle(centre, from); }});
        break;
    }
    }
}

Vec3 UIAgileObject::ToParent(Vec3 world) const
{
    const Ref<Node> parent = GetNode().Parent();
    return parent ? parent->ToLocal(world) : world;
}

// An offset that would lead off the screen is mirrored, each axis by itself.
Vec3 UIAgileObject::GetToLocalPos(Vec3 from, Vec3 moveOffset) const
{
    constexpr float Margin = 5; // pixels
    const Node& node = GetNode();
    const Vec3 end = from + moveOffset;

    const Ref<Canvas> canvas = Canvas::Of(node);
    Ref<Camera> camera = canvas ? canvas->GetCamera() : nullptr;
    // The canvas's own camera goes first, then the first one that sees the node's layer. Without a
    // camera nothing is mirrored.
    for (const Ref<Camera>& other : Camera::All(GetWorld())) {
        if (!camera && other->Sees(node.Layer()))
            camera = other;
    }
    if (!camera)
        return end;

    const Ref<Node> parent = node.Parent();
    const Vec2 screen = camera->WorldToScreen(parent ? parent->ToWorld(end) : end), size = camera->TargetSize();
    // On a width of 1000, places 3 and 997 count as outside, 6 and 994 don't. If x 900 with an
    // offset of 120 leads outside, the end becomes 780 instead of 1020; it isn't checked a second
    // time.
    const auto isOutside = [](float place, float width) { return place <= Margin || width - place <= Margin; };
    return {isOutside(screen.x, size.x) ? from.x - moveOffset.x : end.x,
            isOutside(screen.y, size.y) ? from.y - moveOffset.y : end.y, end.z};
}

// What moves on a circle looks along its way.
void UIAgileObject::TurnOnCircle(Vec3 centre, Vec3 from)
{
    const Vec3 d = GetNode().Position() - centre;
    // The arc tangent covers only half a circle, so points left of the centre need another 180
    // degrees. With from.y 0, d (-1, 1) gives -45 + 360 + 180 = 495, the same direction as 135.
    float angle = std::atan(d.y / d.x) * 57.29578f + from.y + 360;
    if (d.x <= 0 || d.y <= 0)
        angle += d.x < 0 && d.y != 0 ? 180 : 360;
    if (from.z == -1)
        angle -= 180;
    GetNode().SetAngles({0, 0, angle});
}

// --- Scale

void UIAgileObject::StartScale(const TweenerData_Scale& data)
{
    Node& node = GetNode();
    const float seconds = data.duration * m_timeScale;
    const Curve curve(data.curve);
    const auto scaleTo = [&](Vec3 from, Vec3 to) {
        node.SetScale(from);
        Keep(UITweenType::Scale, Tween::Scale(node, to, seconds), data).SetEase(curve);
    };
    const auto scaleAxes = [&](Vec3 to) {
        Keep(UITweenType::Scale,
             Sequence(node)
                 .Append(Tween::ScaleX(node, to.x, seconds).SetEase(curve))
                 .Join(Tween::ScaleY(node, to.y, seconds).SetEase(Curve(data.curve1)))
                 .Play(),
             data);
    };

    switch (data.scaleType) {
    case ScaleType::ScaleToRelativeValue: {
        // Taken before the node is set to its first value. At scale 2, `from` 0.5 and `to` 1.5
        // lead from 1 to 3. After a step that shrank the node to 0, its current scale would keep
        // it at 0, hence the original one.
        const Vec3 base =
            data.from == Vec3() ? originalScale : node.Scale(); // what grows from nothing finds its size again
        scaleTo(base * data.from, base * data.to);
        break;
    }
    // The target serves one step and then falls back to 1, while m_scaleFrom stays for the next.
    case ScaleType::ScaleToTarget: scaleTo(m_scaleFrom, std::exchange(m_scaleTo, Vec3::All(1))); break;
    case ScaleType::ScaleToShake:
        Keep(UITweenType::Scale, Tween::ShakeScale(node, seconds, data.to, int(data.from.x), data.from.y), data)
            .SetEase(curve);
        break;
    case ScaleType::ScaleToPunch:
        Keep(UITweenType::Scale, Tween::PunchScale(node, data.to, seconds, int(data.from.x), data.from.y), data)
            .SetEase(curve);
        break;
    case ScaleType::ScaleToEdge: break;
    case ScaleType::ScaleToAbsoluteValue: {
        const float rest = WideWindow::RestScale(node);
        scaleTo(data.from * rest, data.to * rest);
        break;
    }
    case ScaleType::ScaleToXYZ: scaleAxes(originalScale * data.to); break;
    case ScaleType::ScaleToXYZTarget:
        if (!m_orders.to.empty())
            scaleAxes(m_orders.to.front());
        break;
    }
}

// --- Turn

void UIAgileObject::StartRotate(const TweenerData_Rotation& data)
{
    Node& node = GetNode();
    const float seconds = data.duration * m_timeScale;
    // Without the shortest way, a full turn survives: at 30 degrees, `from` -10 and `to` 350 lead
    // from 20 to 380.
    const auto rotate = [&](Vec3 from, Vec3 to, bool shortest) {
        node.SetAngles(from);
        return Tween::Rotate(node, to, seconds, shortest);
    };

    Tween tween;
    switch (data.rotateType) {
    case RotateType::RotateToRelativeValue: {
        const Vec3 now = node.Angles();
        tween = rotate(now + data.from, now + data.to, false);
        break;
    }
    case RotateType::RotateToTarget: tween = rotate(m_rotateFrom, m_rotateTo, false); break;
    case RotateType::RotateToShake:
        tween = Tween::ShakeRotation(node, seconds, data.to, int(data.from.x), data.from.y);
        break;
    case RotateType::RotateToPunch:
        tween = Tween::PunchRotation(node, data.to, seconds, int(data.from.x), data.from.y);
        break;
    case RotateType::RotateToAbsoluteValue: tween = rotate(data.from, data.to, false); break;
    case RotateType::RotateToTargetNear: tween = rotate(m_rotateFrom, m_rotateTo, true); break;
    case RotateType::RotateToTargetPosition: {
        // The record's own offset wins; the one given to RotateToPos counts only if `from` is
        // zero, and only its z. The target point is used up by this step.
        const float offset = data.from == Vec3() ? m_rotateOffset.z : data.from.z;
        tween = rotate(node.Angles(), {0, 0, offset + AngleTo(std::exchange(m_rotateToPos, Vec3()))}, true);
        break;
    }
    }
    Keep(UITweenType::Rotate, tween, data).SetEase(Curve(data.curve));
}

// In degrees, counter-clockwise from up.
float UIAgileObject::AngleTo(Vec3 world) const
{
    const Vec2 way = Vec2(world) - Vec2(GetNode().WorldPosition());
    // Up gives 0, left 90 and right -90. A target at the node's own place has no direction and
    // gives 0.
    return way == Vec2() ? 0 : std::atan2(-way.x, way.y) * 57.29578f;
}

// --- Opacity and colour

void UIAgileObject::StartAlpha(const TweenerData_Alpha& data)
{
    // With nothing to fade there is no tween, and the step doesn't wait for one.
    if (!m_canvasGroup && m_renders.empty() && m_graphics.empty())
        return;
    // Has to come before the tween, which reads its start from m_alphaValue.
    SetAlphaValue(data.from);
    Keep(UITweenType::Alpha,
         Tween::Value(
             *this, [this] { return m_alphaValue; }, [this](float alpha) { SetAlphaValue(alpha); }, data.to,
             data.duration * m_timeScale),
         data)
        .SetEase(Curve(data.curve));
}

void UIAgileObject::StartColor(const TweenerData_Color& data)
{
    // A canvas group has no colour to tween, so it doesn't count here.
    if (m_renders.empty() && m_graphics.empty())
        return;
    SetColorValue(data.from);
    Keep(UITweenType::Color,
         Tween::Value(
             *this, [this] { return m_colorValue; }, [this](Color color) { SetColorValue(color); }, data.to,
             data.duration * m_timeScale),
         data)
        .SetEase(Curve(data.curve));
}

// --- The clip of a step: every tween that begins starts it anew.

void UIAgileObject::FindClip()
{
    const std::string& clip = agileData->clipName;
    if (clip.empty())
        return;
    // The player is kept for later steps until EndClip. m_addAnimation remembers whether it was
    // added here, because only then may EndClip destroy it.
    if (!m_animation) {
        m_animation = GetNode().GetInChildren<ClipPlayer>();
        m_addAnimation = !m_animation;
        if (m_addAnimation)
            m_animation = GetNode().Add<ClipPlayer>();
    }
    if (!m_animation->Find(clip))
        m_animation->Add(MotionLibrary::Clips().Find(clip));
    if (!m_animation->Find(clip))
        GameDebug::LogError(DebugTag, "找不 Animation 动画文件:" + clip);
    m_animation->SetDefaultClip(clip);
    // Stays off until a tween begins, so a delayed step doesn't show its clip too early.
    m_animation->SetEnabled(false);
}

void UIAgileObject::PlayClip()
{
    const std::string& clip = agileData->clipName;
    if (clip.empty() || !m_animation || !m_animation->Find(clip))
        return;
    // Set before enabling, so that the player doesn't start its default clip by itself; Play below
    // does that at the right speed.
    m_animation->SetPlaysOnEnable(false);
    // Durations grow with the time scale, so the clip slows down to match: 2 gives half speed. The
    // scale must not be 0.
    m_animation->SetSpeed(clip, 1 / m_timeScale);
    m_animation->SetEnabled(true);
    m_animation->Play(clip);
}

void UIAgileObject::EndClip()
{
    if (m_animation) {
        m_animation->Stop();
        m_animation->SetEnabled(false);
        if (m_addAnimation)
            m_animation->Destroy();
    }
    m_animation = nullptr;
    m_addAnimation = false;
}

void UIAgileObject::PlayParticle(const TweenerEffectData& data)
{
    if (IsBlank(data.effect))
        return;
    const auto effect = EffectManager::CreateEffect<ParticleEffect>(data.effect);
    if (!effect->EffectObj())
        return;
    // With a depth of 10, an effect in front gets order 11 and one behind gets 9. None leaves the
    // effect's own sorting alone.
    if (data.sort != TweenEffectSorting::None)
        effect->EffectObj()->GetOrAdd<SortingGroup>().SetOrder(m_sortingOrder +
                                                               (data.sort == TweenEffectSorting::Front ? 1 : -1));
    effect->SetOffset(data.offset).SetDelay(data.delay).SetTarget(GetNode(), data.asChild).SetScale(data.scale).Play();
}

} // namespace fernhill
