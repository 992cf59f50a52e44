/*
 * Collects the orders for a named animation through chained calls, then plays it on a
 * UIAgileObject that the mode supplies. Play either parks the mode in m_list or goes to PlayAgile,
 * which fetches the object, runs the start callback, passes the orders on in Configure, lets the
 * mode finish the set-up in Prepare and starts the animation. The finish callback leads to OnOver,
 * where the mode cleans up and tells the caller through Tell. Mode1Agile flies a pooled carrier
 * holding an image, a node or further flights, Mode2Agile plays on the target itself, and
 * Mode3Agile on a copy of it.
 */
#include "ui/animation/AgileManager.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/time/FrameTime.h"
#include "engine/base/values/Text.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/World.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/helpers/GameDebug.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateObjectPool.h"
#include "ui/animation/AgileDB.h"

// What the modes of named animations have in common, and what each of them does.

namespace fernhill {

namespace {

constexpr char Tag[] = "Agile";

// `defaultPos` means that the caller has not set the value.
std::optional<Vec3> Given(Vec3 value)
{
    // Compares with a small tolerance, since the components are floats. Passing defaultPos to a
    // setter therefore clears the value again.
    return (value - AgileManager::defaultPos).Length() < 1e-5f ? std::nullopt : std::optional(value);
}

} // namespace

// ---- All modes

AgileManager::BaseMode::BaseMode(std::string agile) : m_agileName(std::move(agile)), m_startTime(FrameTime()) {}

AgileManager::BaseMode::~BaseMode()
{
    // The finish callback set in PlayAgile holds a shared pointer to the mode. Dying with
    // m_isPlaying still true means that this callback was let go without running, so the caller's
    // completion is dropped.
    if (m_isPlaying)
        m_orders.onAll.Drop();
}

// --- The way

void AgileManager::BaseMode::SetWay(std::optional<Vec3> from, Vec3 to, std::string_view operation)
{
    // A way has one start and one or more targets. MoveFromTo(A, B).ThenMoveTo(C) leaves from = A
    // and to = {B, C}; a second start throws, and so does a further target before there is a
    // start.
    if (from && m_orders.from)
        throw GameError(std::string(operation) + "只能调用一次！");
    if (from)
        m_orders.from = from;
    else if (!m_orders.from)
        throw GameError("调用MoveFromTo后才能调用" + std::string(operation));
    m_orders.to.push_back(to);
}

AgileManager::BaseMode& AgileManager::BaseMode::MoveFromTo(Vec3 from, Vec3 to)
{
    SetWay(ToLayer(from), ToLayer(to), "MoveFromTo");
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::ThenMoveTo(Vec3 to)
{
    SetWay({}, ToLayer(to), "ThenMoveTo");
    return *this;
}

// Bypasses SetWay and so needs no start. If none was given, Configure uses a default Vec3 as the
// start.
AgileManager::BaseMode& AgileManager::BaseMode::MoveTo(Vec2 to)
{
    m_orders.to.push_back(ToLayer(to));
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::MoveFromToByScreen(Vec2 from, Vec2 to)
{
    SetWay(agileCamera->ScreenToWorld(from), agileCamera->ScreenToWorld(to), "MoveFromToByScreen");
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::ThenMoveToByScreen(Vec2 to)
{
    SetWay({}, agileCamera->ScreenToWorld(to), "ThenMoveToByScreen");
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::ScaleTo(Vec3 scale)
{
    m_orders.scaleTo = Given(scale);
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::ScaleFromTo(Vec3 from, Vec3 to)
{
    // A start alone orders nothing: Configure looks at scaleFrom only when scaleTo is set. With
    // just the end set, it falls back to a plain ScaleTo. Rotation follows the same pattern.
    m_orders.scaleFrom = Given(from);
    return ScaleTo(to);
}

AgileManager::BaseMode& AgileManager::BaseMode::RotateTo(Vec3 angles)
{
    m_orders.rotateTo = Given(angles);
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::RotateFromTo(Vec3 from, Vec3 to)
{
    m_orders.rotateFrom = Given(from);
    return RotateTo(to);
}

// Takes effect only if no rotateTo is set, because Configure tries the explicit angles first.
AgileManager::BaseMode& AgileManager::BaseMode::RotateToPosition(Vec3 target, Vec3 startOffset)
{
    m_orders.rotateToPos = ToLayer(target);
    m_orders.rotateStartOffset = startOffset;
    return *this;
}

// --- How it plays

AgileManager::BaseMode& AgileManager::BaseMode::Delay(float seconds)
{
    m_delay = seconds;
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::Sound(std::string sound)
{
    m_orders.sound = std::move(sound);
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::SetTimeScale(float timeScale)
{
    m_orders.timeScale = timeScale;
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::Depth(int sortingOrder)
{
    m_orders.sortingOrder = sortingOrder;
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::Ignore(bool pos, bool scale, bool alpha, bool rotation, bool color)
{
    m_orders.ignore = {pos, scale, alpha, rotation, color};
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::AutoOriginal()
{
    // Open makes Configure call ResetOriginal for any mode, and Close prevents the call. If
    // neither is chosen, Mode1Agile still makes it at the end of its Prepare.
    m_orders.resetOriginal = OriginalType::Open;
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::BanOriginal()
{
    m_orders.resetOriginal = OriginalType::Close;
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::EnableRepeat()
{
    m_orders.enableRepeat = true;
    return *this;
}

// --- What it sets off

AgileManager::BaseMode& AgileManager::BaseMode::OpenTrigger(TriggerLists& lists, std::string_view operation)
{
    // Each call opens a new group that SetTriggers then fills. An empty last group means that two
    // opens came in a row, which would leave a group without triggers.
    if (!lists.empty() && lists.back().empty())
        throw GameError(Format("请检查逻辑代码,不要连续调用2次{0},请至少调用一次SetTriggers后再调用{0}", operation));
    lists.emplace_back();
    // Remembers which of the lists is open, so that SetTriggers can serve both start and end
    // triggers.
    m_orders.openTriggers = &lists;
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::SetTriggers(std::string agile, Ref<Node> target, bool isMain)
{
    if (!m_orders.openTriggers)
        throw GameError("调用SetTriggers前必须先调用OpenStartTrigger() 或 OpenEndTrigger()");
    m_orders.openTriggers->back().push_back({std::move(agile), target, isMain});
    return *this;
}

// --- Who is told

AgileManager::BaseMode& AgileManager::BaseMode::OnStart(Callback<Ref<Node>> callback)
{
    m_orders.onStart = std::move(callback);
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::OnAllComplete(Completion callback)
{
    // There is one completion: setting another drops the earlier one instead of chaining them.
    m_orders.onAll.Drop();
    m_orders.onAll = std::move(callback);
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::OnSubItemComplete(Callback<int> callback)
{
    m_orders.onSingle = std::move(callback);
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::OnSubItemComplete(Callback<int, Ref<Node>> callback)
{
    m_orders.onSingle1 = std::move(callback);
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::OnTriggerComplete(Callback<const std::string&> callback)
{
    m_orders.onTrigger = std::move(callback);
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::OnTweenComplete(Callback<int, int, UITweenType> callback)
{
    m_orders.onTween = std::move(callback);
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::TimeAction(float time, Callback<Ref<Node>> action,
                                                           std::function<bool()> execCondition)
{
    // The time is still relative to the start of the animation here. Configure turns it into a
    // point on the frame clock.
    m_orders.timeActions.push_back({time, std::move(action), std::move(execCondition), {}});
    return *this;
}

// --- Playing

void AgileManager::BaseMode::Play()
{
    if (m_delay == 0)
        return PlayAgile();
    // OnWait lets the mode hide what should not be seen during the delay. The list shares
    // ownership, so the caller may let go of the mode, which must itself be held by a shared_ptr.
    OnWait();
    m_list.push_back(shared_from_this());
}

Task<bool> AgileManager::BaseMode::WaitComplete()
{
    TaskSource<bool> over;
    // The task has to be taken before the source moves into the callback. The caller's own
    // completion is wrapped and told first, so OnAllComplete must come before this call;
    // afterwards it would drop the wrapper.
    Task<bool> task = over.GetTask();
    m_orders.onAll = [told = std::move(m_orders.onAll), over = std::move(over)]() mutable {
        told();
        over.SetResult(true);
    };
    Play();
    return task;
}

void AgileManager::BaseMode::PlayAgile()
{
    // A hung-on mode waits for its next animation, so playing it again without GoOn would repeat
    // the old one.
    if (m_hangOn && !m_goesOn)
        throw GameError("Agile:" + m_agileName + "已经被挂起!必须通过GoOn方法驱动调用!");
    // Checked before an object is fetched, so that a bad time throws with nothing to give back.
    CheckTimeActions();

    const auto self = shared_from_this(); // callbacks may let go of it
    // After GoOn the next animation continues on the same object, as long as that still exists.
    if (!m_goesOn || !m_agileObj)
        m_agileObj = GetAgile();
    if (m_agileObj) {
        if (!IsBlank(m_orders.sound))
            GameAudioManager::PlaySound(m_orders.sound);
        // Opens the only window in which Mode2Agile::ChangeTarget is allowed: the object is known,
        // but Configure has not touched it yet.
        m_isStarting = true;
        Guarded(Tag, [&] { SafeCall(m_orders.onStart, Ref<Node>(m_agileObj->GetNode())); });
        m_isStarting = false;
    }
    // Tested again because the start callback may have destroyed the node. OnOver still runs, so
    // the caller hears of the end even though nothing was played.
    if (!m_agileObj) {
        if (!m_hasWaited) // else the target was destroyed meanwhile
            GameDebug::LogError(Tag, m_agileName + " UIAgileObject not found!");
        return OnOver();
    }

    // Configure comes first, as Prepare may override what it has set: Mode1Agile settles the final
    // sorting order there.
    Configure(*m_agileObj);
    Prepare(*m_agileObj);
    // Set before Play, so that an animation finishing inside that call isn't marked as playing
    // afterwards.
    m_isPlaying = true;
    m_agileObj->OnAllComplete([self] {
        // The flags are cleared before OnOver, so a HangOn called during the play ends here. One
        // called from the completion callback stays set, and GoOn can follow it.
        self->m_isPlaying = self->m_hangOn = self->m_goesOn = false;
        self->OnOver();
    });
    m_agileObj->Play(m_agileName);
}

void AgileManager::BaseMode::PlayAfterDelay()
{
    // The delay is used up, and GetDuration must not count it again.
    m_delay = 0;
    m_hasWaited = true;
    Guarded(Tag, [this] { PlayAgile(); });
}

void AgileManager::BaseMode::Tell()
{
    // Moved out first, so that the callback is told once and may itself give the mode a new
    // completion, for example after GoOn.
    Completion over = std::move(m_orders.onAll);
    Guarded(Tag, over);
}

void AgileManager::BaseMode::Configure(UIAgileObject& object)
{
    Orders& orders = m_orders;
    // The first target carries the start and the others continue from there: from = A and to = {B,
    // C} become MoveFromTo(A, B) and ThenMoveTo(C).
    for (size_t i = 0; i < orders.to.size(); ++i) {
        if (i == 0)
            object.MoveFromTo(orders.from.value_or(Vec3()), orders.to[i]);
        else
            object.ThenMoveTo(orders.to[i]);
    }
    if (orders.scaleTo && orders.scaleFrom)
        object.ScaleFromTo(*orders.scaleFrom, *orders.scaleTo);
    else if (orders.scaleTo)
        object.ScaleTo(*orders.scaleTo);
    if (orders.rotateTo && orders.rotateFrom)
        object.RotateFromTo(*orders.rotateFrom, *orders.rotateTo);
    else if (orders.rotateTo)
        object.RotateTo(*orders.rotateTo);
    else if (orders.rotateToPos)
        object.RotateToPos(*orders.rotateToPos, orders.rotateStartOffset);

    // Start and end triggers differ only in how a group is opened, hence the member pointer. The
    // items are moved out, so the lists are cleared to keep a second play from passing on emptied
    // ones.
    const auto setTriggers = [&](TriggerLists& lists, UIAgileObject& (UIAgileObject::*open)()) {
        for (auto& list : lists) {
            (object.*open)();
            for (UIAgileObject::TriggerItem& item : list)
                object.SetTrigger(std::move(item));
        }
        lists.clear();
    };
    setTriggers(orders.startTriggers, &UIAgileObject::OpenStartTrigger);
    setTriggers(orders.endTriggers, &UIAgileObject::OpenEndTrigger);

    const Ref<Node> node = object.GetNode();
    object.OnTweenComplete(orders.onTween);
    object.OnTriggerComplete([told = orders.onTrigger](const std::string& agile) mutable { SafeCall(told, agile); });
    // The two kinds of step callbacks have separate slots, and setting one doesn't replace the
    // other.
    object.OnSubItemComplete([one = orders.onSingle, withNode = orders.onSingle1, node](int step) {
        one(step);
        withNode(step, node);
    });

    const auto [pos, scale, alpha, rotation, color] = orders.ignore;
    object.Ignore(pos, scale, alpha, rotation, color);
    object.SetTimeScale(orders.timeScale).PlayingDepth(m_orders.sortingOrder);
    if (orders.enableRepeat)
        object.EnableRepeat();
    if (m_orders.resetOriginal == OriginalType::Open)
        object.ResetOriginal();

    // From here execTime is absolute: at frame time 10 with a time scale of 2, an action at 0.5 is
    // due at 11. The exchange empties the list, so that a second play can't shift these times
    // again.
    for (AgileManager::TimeAction& action : std::exchange(orders.timeActions, {})) {
        action.execTime = FrameTime() + orders.timeScale * action.execTime;
        action.obj = node;
        AddTimeAction(std::move(action));
    }
}

void AgileManager::BaseMode::CheckTimeActions() const
{
    // An animation that isn't in the database has no steps and a duration equal to the delay.
    // Without a delay, any action time above 0 then throws.
    for (const AgileManager::TimeAction& action : m_orders.timeActions) {
        if (const float duration = GetDuration(); float(action.execTime) > duration)
            throw GameError(
                Format("TimeAction设置错误,总播放时长:{0}s, 设置时长:{1}s", duration, float(action.execTime)));
    }
}

float AgileManager::BaseMode::GetDuration() const
{
    // The time scale stretches the steps but not the delay: steps of 1 and 0.5 seconds, a scale of
    // 2 and a delay of 0.5 give 3.5 seconds.
    float seconds = 0;
    if (const Agile* agile = AgileDB::Instance ? AgileDB::Instance->GetAgile(m_agileName) : nullptr) {
        for (const AgileData& step : agile->datas)
            seconds += step.GetMaxTime(true);
    }
    return seconds * m_orders.timeScale + m_delay;
}

AgileManager::BaseMode& AgileManager::BaseMode::HangOn()
{
    m_hangOn = true;
    return *this;
}

AgileManager::BaseMode& AgileManager::BaseMode::GoOn(std::string nextAgile)
{
    if (!m_hangOn)
        throw GameError("调用过HangOn后才能调用GoOn!");
    // All orders go, callbacks included, so whatever the next animation needs must be set after
    // GoOn and before Play.
    m_orders = {};
    m_agileName = std::move(nextAgile);
    m_goesOn = true;
    m_startTime = FrameTime();
    m_delay = 0;
    return *this;
}

// ---- Mode1: something flies

Ref<UIAgileObject> AgileManager::BaseMode::Get(AgileMode1Type type)
{
    // Keeps a fresh carrier out of sight until an anchor or a start position places it.
    constexpr Vec3 offScreen{2000, 2000};
    const char* const name = type == AgileMode1Type::Object ? "AgileObject" : "AgileSprite";
    // Without the panel or its template the result is empty, which PlayAgile reports as an object
    // not found.
    const Ref<Node> source = m_agileGamePanel ? m_agileGamePanel->FindPath(name) : nullptr;
    if (!source)
        return {};
    GameObjectPool& pool = State::StateObjectPool::Current();
    const Ref<Node> carrier = pool.CreateObject(source, GameObjectPool::CacheLevel::NoRelease);
    carrier->SetPosition(offScreen);
    return carrier->GetOrAdd<UIAgileObject>();
}

AgileManager::Mode1Agile& AgileManager::Mode1Agile::Image(std::string sprite, Vec2 scale)
{
    // The choice decides which template Get copies. Repeating the same call is fine and replaces
    // the earlier image or node.
    if (m_mode1Type == AgileMode1Type::Object)
        throw GameError("调用错误!Object和Image为互斥方法!");
    m_mode1Type = AgileMode1Type::Image;
    m_image = std::move(sprite);
    m_scale = scale;
    return *this;
}

AgileManager::Mode1Agile& AgileManager::Mode1Agile::Object(Ref<Node> object)
{
    if (m_mode1Type == AgileMode1Type::Image)
        throw GameError("调用错误!Object和Image为互斥方法!");
    m_mode1Type = AgileMode1Type::Object;
    m_obj = object;
    return *this;
}

AgileManager::Mode1Agile& AgileManager::Mode1Agile::ChangeAgile(std::string agile)
{
    m_agileName = std::move(agile);
    return *this;
}

AgileManager::Mode1Agile& AgileManager::Mode1Agile::SetStartPos(Vec3 world)
{
    m_startWorldPos = ToLayer(world);
    return *this;
}

AgileManager::Mode1Agile& AgileManager::Mode1Agile::SetStartLocalPos(Vec3 offset)
{
    // An offset, not a position: Prepare adds it to where the carrier is by then.
    m_startLocalPos = Given(offset);
    return *this;
}

AgileManager::Mode1Agile& AgileManager::Mode1Agile::SetStartScale(Vec3 scale)
{
    m_startScale = Given(scale);
    return *this;
}

AgileManager::Mode1Agile& AgileManager::Mode1Agile::SetStartRotate(Vec3 angles)
{
    m_startRotate = Given(angles);
    return *this;
}

AgileManager::Mode1Agile& AgileManager::Mode1Agile::Order(AgileOrder band)
{
    // The band counts only while the sorting order is below 2; Depth with a higher number wins.
    m_order = band;
    return *this;
}

AgileManager::Mode1Agile& AgileManager::Mode1Agile::Depth(Ref<Node> parent, int sortingOrder)
{
    m_parent = parent;
    m_orders.sortingOrder = sortingOrder;
    return *this;
}

// Starts a new stage, while MergeBrother joins the last one. Merge(a).MergeBrother(b).Merge(c)
// gives the stages {a, b} and {c}: a and b ride on this carrier, and c rides on that of a.
AgileManager::Mode1Agile& AgileManager::Mode1Agile::Merge(std::shared_ptr<Mode1Agile> rider)
{
    m_mergeItems.push_back({std::move(rider)});
    return *this;
}

AgileManager::Mode1Agile& AgileManager::Mode1Agile::MergeBrother(std::shared_ptr<Mode1Agile> rider)
{
    if (m_mergeItems.empty())
        return Merge(std::move(rider));
    m_mergeItems.back().push_back(std::move(rider));
    return *this;
}

AgileManager::Mode1Agile& AgileManager::Mode1Agile::Merge(std::string agile, std::string sprite, Vec2 size)
{
    const auto rider = Mode1(std::move(agile));
    // Without a sprite the rider uses the object template with no node to carry, so only the
    // carrier itself is animated.
    sprite.empty() ? rider->Object() : rider->Image(std::move(sprite), size);
    return Merge(rider);
}

AgileManager::Mode1Agile& AgileManager::Mode1Agile::MergeBrother(std::string agile, std::string sprite, Vec2 size)
{
    const auto rider = Mode1(std::move(agile));
    sprite.empty() ? rider->Object() : rider->Image(std::move(sprite), size);
    return MergeBrother(rider);
}

Ref<Node> AgileManager::Mode1Agile::GetTrans() const
{
    return m_agileObj ? Ref<Node>(m_agileObj->GetNode()) : nullptr;
}

Ref<Camera> AgileManager::Mode1Agile::GetWorkingCamera(Vec3 world)
{
    const std::vector<Ref<Camera>>& all = Camera::All(World::Current());
    // Takes the first marked camera that has the point within its target. If there is none, the
    // first camera of the world serves, marked or not; without cameras the result is null.
    for (const Ref<Camera>& camera : all) {
        if (!camera->GetNode().Get<AgileWorkingCamera>())
            continue;
        if (const Vec2 size = camera->TargetSize(); Box{0, 0, size.x, size.y}.Contains(camera->WorldToScreen(world)))
            return camera;
    }
    return all.empty() ? nullptr : all.front();
}

Vec3 AgileManager::Mode1Agile::ToLayer(Vec3 world) const
{
    // The point is moved from the camera that sees it to the one that draws the animations, so
    // that it appears in the same place. If either is missing, the point stays as it is.
    const Ref<Camera> camera = GetWorkingCamera(world);
    return camera && agileCamera ? camera->ToOther(world, *agileCamera) : world;
}

void AgileManager::Mode1Agile::OnWait()
{
    // Carry makes the node visible again once the flight begins.
    SetActive(m_obj, false);
}

Ref<UIAgileObject> AgileManager::Mode1Agile::GetAgile()
{
    const Ref<UIAgileObject> carrier = Get(m_mode1Type);
    // A rider sits at the origin of its anchor; this also undoes the off-screen position from Get.
    if (carrier && m_anchor) {
        carrier->GetNode().SetParent(m_anchor, Keep::Local);
        carrier->GetNode().SetPosition({});
    }
    return carrier;
}

void AgileManager::Mode1Agile::Prepare(UIAgileObject& carrier)
{
    Node& node = carrier.GetNode();
    // The order is final only here, so it is passed to the carrier again after Configure.
    if (m_orders.sortingOrder < 2)
        m_orders.sortingOrder = GetDefaultAgileOrder(m_order);
    node.GetOrAdd<SortingGroup>().SetOrder(m_orders.sortingOrder);
    carrier.PlayingDepth(m_orders.sortingOrder);

    // A rider already inherits the scale of its anchor, so its own is 1. Show, Carry and the start
    // scale may each replace this value, in that order.
    node.SetScale(m_anchor ? Vec3::All(1) : defaultScale);
    if (m_mode1Type == AgileMode1Type::Image)
        Show(node);
    if (m_obj)
        Carry(node);
    PlayRiders(node);

    if (m_parent)
        node.SetParent(m_parent);
    // Set after the change of parent, which could otherwise shift the carrier.
    if (m_startWorldPos)
        node.SetWorldPosition(*m_startWorldPos);
    // Builds on the position above: for a rider at its anchor's origin, an offset of (0, 10, 0) is
    // also its local position.
    if (m_startLocalPos)
        node.SetPosition(node.Position() + *m_startLocalPos);
    if (m_startRotate)
        node.SetAngles(*m_startRotate);
    if (m_startScale)
        node.SetScale(*m_startScale);
    // Comes last, when the whole start pose is in place.
    if (m_orders.resetOriginal == OriginalType::None)
        carrier.ResetOriginal();
}

void AgileManager::Mode1Agile::Show(Node& carrier)
{
    const Ref<SpriteRenderer> picture = carrier.GetInChildren<SpriteRenderer>(Inactive::Include);
    if (!picture)
        return;
    SetSprite(picture, m_image);
    // The carrier is pooled, so its alpha is set rather than assumed.
    SetAlpha(picture, 1);
    if (m_scale != Vec2())
        carrier.SetScale({m_scale.x, m_scale.y, 1});
}

void AgileManager::Mode1Agile::Carry(Node& carrier)
{
    // Kept for Release, which gives the node its own layer back.
    m_objLayer = m_obj->Layer();
    SetLayer(m_obj, carrier.Layer());
    m_obj->SetParent(carrier, Keep::Local);
    // A node with a rect is shown at its own size, without the default scale that Prepare has set.
    if (m_obj->Rect())
        carrier.SetScale(1);
    m_obj->SetScale(1);
    m_obj->SetPosition({});
    m_obj->SetAngles({});
    m_obj->SetActive(true);
}

void AgileManager::Mode1Agile::PlayRiders(Node& carrier)
{
    Ref<Node> anchor = carrier;
    // The exchange keeps a second play from starting the same riders again.
    for (const auto& stage : std::exchange(m_mergeItems, {})) {
        for (const auto& rider : stage) {
            rider->m_anchor = anchor;
            // Skips Play, so the riders start together with this flight and a delay of their own
            // isn't waited for.
            rider->PlayAgile();
        }
        // A stage has at least one rider, since Merge creates it with one. Its first rider carries
        // the next stage.
        anchor = stage.front()->GetTrans();
    }
}

void AgileManager::Mode1Agile::OnOver()
{
    // Release clears m_obj, so the node is remembered for the check at the end.
    const Ref<Node> carried = m_obj;
    Release();
    Tell();
    // Release has hidden the node. A callback that wants to keep it has to activate it or give it
    // to the pool; otherwise it is destroyed here.
    if (carried && !carried->IsActive() && !State::StateObjectPool::Current().IsCacheObject(carried))
        carried->Destroy(); // nobody has found another use for it
}

// Runs before the callbacks, so that the next flight can reuse the carrier.
void AgileManager::Mode1Agile::Release()
{
    GameObjectPool& pool = State::StateObjectPool::Current();
    if (m_obj) {
        m_obj->SetActive(false);
        m_obj->SetParent(nullptr, Keep::Local);
        SetLayer(m_obj, m_objLayer);
        if (pool.IsCacheObject(m_obj))
            pool.BackToPool(m_obj, GameObjectPool::BackPoolMode::HideReset);
    }
    if (const Ref<Node> carrier = GetTrans()) {
        // The carrier may hang under m_parent or an anchor, and leaves them before it is pooled.
        if (m_agileGamePanel)
            carrier->SetParent(m_agileGamePanel, Keep::Local);
        pool.BackToPool(carrier);
    }
    // From here GetTrans returns null, also in the completion callback, and a play after GoOn
    // fetches a new carrier.
    m_obj = nullptr;
    m_agileObj = nullptr;
}

// ---- Mode2: on the target

AgileManager::Mode2Agile& AgileManager::Mode2Agile::ChangeTarget(Ref<Node> target)
{
    // PlayAgile configures m_agileObj right after the start callback, so a later change would miss
    // the orders.
    if (!m_isStarting)
        throw GameError("ChangeTarget只能在OnStart的 回调 中调用!");
    m_target = target;
    if (target)
        m_agileObj = target->GetOrAdd<UIAgileObject>();
    return *this;
}

Ref<UIAgileObject> AgileManager::Mode2Agile::GetAgile()
{
    return m_target ? Ref<UIAgileObject>(m_target->GetOrAdd<UIAgileObject>()) : nullptr;
}

void AgileManager::Mode2Agile::Prepare(UIAgileObject& object)
{
    // Runs after the start callback, so a target chosen there is activated too.
    object.GetNode().SetActive(true);
}

// ---- Mode3: on a copy of the target

Ref<UIAgileObject> AgileManager::Mode3Agile::GetAgile()
{
    if (!m_target)
        return {};
    // The target is hidden while the copy stands in for it under the same parent, and OnOver shows
    // it again.
    m_target->SetActive(false);
    m_cloneTarget = m_target->Copy(m_target->Parent());
    m_cloneTarget->SetName("Agile_" + m_target->Name());
    m_cloneTarget->SetActive(true);
    return m_cloneTarget->GetOrAdd<UIAgileObject>();
}

void AgileManager::Mode3Agile::OnOver()
{
    Tell(); // the copy still shows how it ended
    // A completion callback has called HangOn: the copy stays for the next animation, and the
    // target remains hidden.
    if (IsHangOn())
        return;
    SetActive(m_target, true);
    if (m_cloneTarget)
        m_cloneTarget->Destroy();
}

} // namespace fernhill
