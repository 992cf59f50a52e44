/*
 * Plays a named animation as a queue of steps and tells the caller when it is over. Play fills the
 * queue from the database and PlayNextSteps starts steps until one has tweens that end; from there
 * the tweens' callbacks lead through OnTweenOver and OnStepOver to the next step or to EndAgile.
 * Callbacks and triggers may call back into the same object, so methods compare m_play or m_step
 * with a copy taken earlier before they go on. Settings gather in m_orders and have to be made
 * before Play, which starts the first step at once.
 */
#include "ui/animation/UIAgileObject.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/values/Text.h"
#include "engine/scene/World.h"
#include "framework/helpers/GameDebug.h"
#include "ui/animation/AgileDB.h"

namespace fernhill {

UIAgileObject::~UIAgileObject()
{
    std::erase(m_playingAgiles, this);
    if (m_tcs)
        m_tcs->SetResult(true);
}

// --- Playing

void UIAgileObject::Play(std::string_view agileName)
{
    if (IsBlank(agileName)) {
        if (!IsBusy())
            TellOver();
        return;
    }
    const std::string name(agileName); // the caller's may go with what is ended here
    if (IsBusy()) {
        // A running play gives way if EnableRepeat was called, or if the request comes from a
        // callback of its last step, when the queue is empty and nothing would be cut off. Between
        // two steps of a longer animation the request is refused with an error, and during a step
        // silently.
        const bool betweenSteps = m_state == AnimState::Played; // a callback asks
        if (!m_enableRepeatPlay && !(betweenSteps && m_playSequence.empty())) {
            if (betweenSteps)
                GameDebug::LogError(DebugTag, "AgileObject Error! " + m_agileName + " 不能在回调中改变动画播放序列!");
            return;
        }
        Interrupt();
    }

    const int play = ++m_play;
    m_agileName = name;
    m_isForNextPlay = false;
    m_openTriggers = nullptr;
    m_playSequence.clear();
    EndClip();

    const Agile* agile = AgileDB::Instance ? AgileDB::Instance->GetAgile(name) : nullptr;
    if (agile) {
        for (const AgileData& step : agile->datas) {
            // A step named like the first queued one is left out: the names in, out, in become in,
            // out. Only the first name is compared, so in, out, out stays whole.
            if (step.Valid() && (m_playSequence.empty() || step.name != m_playSequence.front()->name))
                m_playSequence.push_back(&step);
        }
    }
    if (m_playSequence.empty()) {
        Log::Once(LogLevel::Error, DebugTag,
                  "提示: 物件<color=green> " + GetNode().Name() + " </color>的" + name +
                      (!agile                 ? " is null!"
                       : agile->datas.empty() ? " has no datas!"
                                              : " has no valid datas!"));
        return TellOver();
    }

    m_tables = AgileDB::Instance->Tables();
    std::erase(m_playingAgiles, this);
    m_playingAgiles.push_back(this);
    // Needs the filled queue, because FindFaded searches it for the first step with alpha or
    // colour, and has to come before a step moves the node.
    SaveOriginalValue();
    PlayTriggers(&Orders::startTriggers);
    if (m_play != play)
        return;
    m_agileSubCode = 0;
    PlayNextSteps();
    // Cleared only after the first step has started its tweens, so Ignore doesn't touch the steps
    // that tween callbacks start later.
    if (m_play == play)
        m_ignored = {};
}

// Ends the running play for a newer one, which keeps what was set for it.
void UIAgileObject::Interrupt()
{
    // ResetToOriginalValue clears both flags when the old play ends, so a request made for the new
    // play is taken out first and put back as m_resetOriginal.
    const bool resets = std::exchange(m_resetNext, false);
    // A completion set during the old play means that m_orders belongs to the new one. It is moved
    // aside, so the jump to the end can neither tell it nor use it up, and then returned.
    if (m_isForNextPlay) {
        Orders next = std::exchange(m_orders, {});
        JumpToEnd();
        m_orders = std::move(next);
        if (!m_orders.to.empty())
            GetNode().SetWorldPosition(m_from);
    } else {
        JumpToEnd();
    }
    m_resetOriginal = resets;
}

// Steps without a tween that ends don't hold up the queue: the loop reports completion and starts
// the next step in the same call. With a looping step before a finite one, the completion
// therefore runs before the finite step starts. Once a step is Playing the method returns, and
// OnTweenOver carries on.
void UIAgileObject::PlayNextSteps()
{
    const int play = m_play;
    while (!m_playSequence.empty()) {
        const AgileData& step = *m_playSequence.front();
        m_playSequence.pop_front();
        PlayStep(step);
        if (m_play != play || m_state == AnimState::Playing)
            return;
        TellOver(); // nobody waits for what never ends
        if (m_play != play)
            return;
    }
    m_agileSubCode = 0;
}

void UIAgileObject::PlayStep(const AgileData& step)
{
    agileData = &step;
    ++m_agileSubCode;
    // Raised before StartTweens, because Keep stores this number in the callbacks of the new
    // tweens.
    ++m_step;
    StartTweens();
    // A step in which no tween ends, even one without tweens, counts as Looping, which IsBusy
    // treats as idle.
    m_state = m_playingTweenCount > 0 ? AnimState::Playing : AnimState::Looping;
    PlayTriggers(step.startTriggerObj, step.startTrigger, step.startTriggerCount);
}

void UIAgileObject::OnTweenOver(int step, UITweenType type)
{
    if (step != m_step)
        return;
    const bool isLast = ++m_playedTweenCount == m_playingTweenCount;
    if (isLast && type == UITweenType::Color)
        SetColorValue(agileData->colorData->to);
    else if (isLast && type == UITweenType::Alpha)
        SetAlphaValue(agileData->alphaData->to);
    Guarded(DebugTag, [&] { m_orders.tween(m_agileSubCode, m_playedTweenCount, type); });
    if (isLast && step == m_step)
        OnStepOver();
}

void UIAgileObject::OnStepOver()
{
    const int play = m_play;
    ++m_step;
    m_state = AnimState::Played;
    Guarded(DebugTag, [&] { SafeCall(m_orders.step, m_agileSubCode); });
    if (m_play != play || !IsBusy())
        return; // the callback has stopped it or played something else
    PlayTriggers(agileData->endTriggerObj, agileData->endTrigger, agileData->endTriggerCount);
    if (m_play == play && IsBusy())
        GoOn();
}

void UIAgileObject::GoOn()
{
    if (m_playSequence.empty())
        EndAgile();
    else
        PlayNextSteps();
}

void UIAgileObject::EndAgile()
{
    // Idle from here on, so a callback that plays something on this object is neither refused nor
    // treated as an interruption.
    m_agileSubCode = 0;
    PlayTriggers(&Orders::endTriggers);
    EndClip();
    m_orders.tween = nullptr;
    ResetToOriginalValue();
    TellOver();
}

// A callback may start the next play on this object, with callbacks of its own.
void UIAgileObject::TellOver()
{
    std::erase(m_playingAgiles, this);
    m_isForNextPlay = false;
    Completion finished = std::move(m_orders.finished);
    std::optional<TaskSource<bool>> waiting = std::exchange(m_tcs, std::nullopt);
    Guarded(DebugTag, [&] { OnComplete(); });
    Guarded(DebugTag, finished);
    if (waiting)
        waiting->SetResult(true);
}

// Finishes step after step through the ordinary callbacks, so triggers and completions run as in a
// full play. With three steps and the first one running, the first pass ends step 1 and starts
// step 2, and the third ends step 3, after which EndAgile has made IsBusy false. A play started by
// a callback changes m_play and ends the loop.
void UIAgileObject::JumpToEnd()
{
    const int play = m_play;
    while (m_play == play && IsBusy()) {
        const int step = m_step;
        for (Tween tween : std::array(m_tweens)) // the last one starts the next step
            tween.Kill(true);
        if (m_step != step)
            continue;
        if (m_state == AnimState::Playing) // tweens were cut short from elsewhere
            OnStepOver();
        else // a callback asks, between two steps
            GoOn();
    }
}

// An endless play isn't busy, so JumpToEnd does nothing for it; its tweens are dropped and its
// place is restored here instead. A second call returns at once.
void UIAgileObject::Stop()
{
    if (m_state == AnimState::Stoped)
        return;
    const int play = m_play;
    JumpToEnd();
    if (m_play != play)
        return; // a callback has started another one
    for (Tween& tween : m_tweens)
        tween.Drop();
    m_playSequence.clear();
    m_state = AnimState::Stoped;
    EndClip();
    ResetToOriginalValue();
}

void UIAgileObject::OnDisable()
{
    Stop();
}

Task<bool> UIAgileObject::WaitComplete()
{
    if (!m_tcs)
        m_tcs.emplace();
    return m_tcs->GetTask();
}

void UIAgileObject::StopAll()
{
    // A snapshot, because Stop takes objects off the list and its callbacks may destroy others. An
    // animation that has come down to its loops left the list with its completion, so it isn't
    // stopped here.
    const std::vector<Ref<UIAgileObject>> playing(m_playingAgiles.begin(), m_playingAgiles.end());
    for (const Ref<UIAgileObject>& object : playing) {
        if (object)
            object->Stop();
    }
}

void UIAgileObject::Print() const
{
    GameDebug::Log(DebugTag, GetNode().Name() + " Playing = " + std::to_string(m_playingTweenCount) +
                                 " Played = " + std::to_string(m_playedTweenCount));
}

// --- Settings

UIAgileObject& UIAgileObject::OnAllComplete(Completion finished)
{
    m_orders.finished.Drop();
    m_orders.finished = std::move(finished);
    // While busy, a new completion marks the whole of m_orders as meant for the next play, and
    // Interrupt keeps it for that. If no play follows, the running one tells it.
    m_isForNextPlay = IsBusy();
    return *this;
}

UIAgileObject& UIAgileObject::OnSubItemComplete(Callback<int> step)
{
    m_orders.step = std::move(step);
    return *this;
}

UIAgileObject& UIAgileObject::OnTweenComplete(Callback<int, int, UITweenType> tween)
{
    m_orders.tween = std::move(tween);
    return *this;
}

UIAgileObject& UIAgileObject::OnTriggerComplete(Callback<const std::string&> agile)
{
    m_onTriggerCallback = std::move(agile);
    return *this;
}

void UIAgileObject::Ignore(bool pos, bool scale, bool alpha, bool rotation, bool color)
{
    // The order has to match UITweenType, whose value is the index. Alpha comes before rotation,
    // and Ignore(false, true, false, false, false) leaves out Scale.
    m_ignored = {pos, scale, alpha, rotation, color};
}

UIAgileObject& UIAgileObject::SetTimeScale(float timeScale)
{
    m_timeScale = timeScale;
    return *this;
}

UIAgileObject& UIAgileObject::PlayingDepth(int depth)
{
    m_sortingOrder = depth;
    return *this;
}

// During a play the request is kept apart, so that Interrupt can hand it to the next play. If none
// follows, the end of the running play honours it.
UIAgileObject& UIAgileObject::ResetOriginal()
{
    (IsBusy() ? m_resetNext : m_resetOriginal) = true;
    return *this;
}

UIAgileObject& UIAgileObject::EnableRepeat()
{
    m_enableRepeatPlay = true;
    return *this;
}

UIAgileObject& UIAgileObject::MoveFromTo(Vec3 from, Vec3 to)
{
    m_from = from;
    m_orders.to = {to};
    GetNode().SetWorldPosition(from);
    return *this;
}

UIAgileObject& UIAgileObject::ThenMoveTo(Vec3 to)
{
    m_orders.to.push_back(to);
    return *this;
}

UIAgileObject& UIAgileObject::ScaleFromTo(Vec3 from, Vec3 to)
{
    m_scaleFrom = from;
    return ScaleTo(to);
}

UIAgileObject& UIAgileObject::ScaleTo(Vec3 targetScale)
{
    m_scaleTo = targetScale;
    return *this;
}

UIAgileObject& UIAgileObject::RotateFromTo(Vec3 from, Vec3 to)
{
    m_rotateFrom = from;
    return RotateTo(to);
}

UIAgileObject& UIAgileObject::RotateTo(Vec3 targetRotate)
{
    m_rotateTo = targetRotate;
    return *this;
}

UIAgileObject& UIAgileObject::RotateToPos(Vec3 targetPos, Vec3 startOffset)
{
    m_rotateToPos = targetPos;
    m_rotateOffset = startOffset;
    return *this;
}

// --- Triggers

UIAgileObject& UIAgileObject::OpenStartTrigger()
{
    m_orders.startTriggers.emplace_back();
    m_openTriggers = &m_orders.startTriggers;
    return *this;
}

UIAgileObject& UIAgileObject::OpenEndTrigger()
{
    m_orders.endTriggers.emplace_back();
    m_openTriggers = &m_orders.endTriggers;
    return *this;
}

UIAgileObject& UIAgileObject::SetTrigger(TriggerItem triggerItem)
{
    if (!m_openTriggers || m_openTriggers->empty())
        throw GameError("调用SetTrigger前,必须调用OpenStartTrigger() 或者 OpenEndTrigger()");
    m_openTriggers->back().push_back(std::move(triggerItem));
    return *this;
}

UIAgileObject& UIAgileObject::SetTrigger(std::string triggerAgile, Ref<Node> triggerTarget, bool isMain)
{
    return SetTrigger({std::move(triggerAgile), triggerTarget, isMain});
}

// Takes the first list and leaves the rest. With lists A, B and C, A plays now and its first
// active main target inherits B and C, so B runs when that target plays and C passes on to the
// next main one.
void UIAgileObject::PlayTriggers(TriggerQueue Orders::* when)
{
    TriggerQueue& queue = m_orders.*when;
    if (queue.empty())
        return;
    const std::vector<TriggerItem> items = std::move(queue.front());
    queue.pop_front();
    for (const TriggerItem& item : items) {
        UIAgileObject* object = PrepareTrigger(item.TriggerTarget, item.Agile);
        if (!object)
            continue;
        if (item.IsMain && !queue.empty())
            object->m_orders.*when = std::exchange(queue, {});
        object->Play(item.Agile);
    }
}

void UIAgileObject::PlayTriggers(const std::vector<std::string>& objects, const std::vector<std::string>& agiles,
                                 int count)
{
    // The shortest of the three decides, and a negative count means none: count 3 with 2 objects
    // and 4 names plays 2.
    for (size_t i = 0; i < std::min({size_t(std::max(count, 0)), objects.size(), agiles.size()}); ++i) {
        const Ref<Node> target = GetWorld().Find(objects[i]);
        if (!target)
            GameDebug::LogError(DebugTag, "<color=green>" + m_agileName +
                                              "</color> could no found trigger object:<color=red>" + objects[i] +
                                              "</color>");
        else if (UIAgileObject* object = PrepareTrigger(target, agiles[i]))
            object->Play(agiles[i]);
    }
}

// Returns null for an inactive target, which plays nothing.
UIAgileObject* UIAgileObject::PrepareTrigger(Ref<Node> target, const std::string& agile) const
{
    if (!target || !target->IsActiveInTree())
        return nullptr;
    UIAgileObject& object = target->GetOrAdd<UIAgileObject>();
    if (object.IsBusy())
        object.Stop(); // runs its callbacks before they are replaced below
    object.ResetOriginal().EnableRepeat().OnTriggerComplete(m_onTriggerCallback);
    object.OnAllComplete([told = m_onTriggerCallback, agile] { told(agile); });
    return &object;
}

// --- How it was before

void UIAgileObject::SaveOriginalValue()
{
    // StartTweens puts the node back before each step in this mode, so no reset is due at the end,
    // and the place recorded first is kept.
    if (fixOriginal)
        m_resetOriginal = m_resetNext = false;
    if (!fixOriginal || !m_hasOriginal) {
        const Node& node = GetNode();
        originalLocalPos = node.Position();
        m_originalAnchored = node.Rect() ? node.Rect()->AnchoredPosition() : Vec2();
        originalScale = node.Scale();
        originalRotate = node.Angles();
        m_hasOriginal = true;
    }
    m_colorChange = false;
    FindFaded();
}

// Collects what the first step that changes opacity or colour needs; later steps use the same parts.
void UIAgileObject::FindFaded()
{
    m_renders.clear();
    m_graphics.clear();
    m_canvasGroup.reset();
    const auto step = std::find_if(m_playSequence.begin(), m_playSequence.end(),
                                   [](const AgileData* data) { return data->useAlpha || data->useColor; });
    if (step == m_playSequence.end())
        return;

    const Node& node = GetNode();
    for (const Ref<SpriteRenderer>& renderer : node.GetAllInChildren<SpriteRenderer>())
        m_renders.push_back({renderer, renderer->GetColor().a});
    // With a group the graphics are left out, so a later colour step reaches only the sprite
    // renderers.
    if (const Ref<CanvasGroup> group = node.Get<CanvasGroup>(); group && (*step)->useAlpha) {
        m_canvasGroup = {group, group->Alpha()};
        return;
    }
    for (const Ref<Graphic>& graphic : node.GetAllInChildren<Graphic>())
        m_graphics.push_back({graphic, graphic->Alpha()});
}

void UIAgileObject::ResetPlace()
{
    Node& node = GetNode();
    node.SetPosition(originalLocalPos);
    if (node.Rect()) // its parent may have another size now
        node.Rect()->SetAnchoredPosition(m_originalAnchored);
    node.SetScale(originalScale);
    node.SetAngles(originalRotate);
}

void UIAgileObject::ResetToOriginalValue()
{
    const bool wanted = m_resetOriginal || m_resetNext;
    m_resetOriginal = m_resetNext = false;
    if (!wanted || !m_hasOriginal)
        return;
    ResetPlace();
    // Opacity is written back only if this play has changed it. After a colour change, only the
    // alpha returns.
    if (!std::exchange(m_colorChange, false))
        return;
    for (const auto& [renderer, alpha] : m_renders) {
        if (renderer)
            renderer->SetColor(renderer->GetColor().WithAlpha(alpha));
    }
    for (const auto& [graphic, alpha] : m_graphics) {
        if (graphic)
            graphic->SetAlpha(alpha);
    }
    if (m_canvasGroup && m_canvasGroup->what)
        m_canvasGroup->what->SetAlpha(m_canvasGroup->alpha);
}

// Parts lose their differences here: two at 1 and 0.5 both become 0.3, and only
// ResetToOriginalValue gives them back their own values.
void UIAgileObject::SetAlphaValue(float alpha)
{
    m_alphaValue = alpha;
    m_colorChange = true;
    for (const auto& [renderer, before] : m_renders) {
        if (renderer)
            renderer->SetColor(renderer->GetColor().WithAlpha(alpha));
    }
    for (const auto& [graphic, before] : m_graphics) {
        if (graphic)
            graphic->SetAlpha(alpha);
    }
    if (m_canvasGroup && m_canvasGroup->what)
        m_canvasGroup->what->SetAlpha(alpha);
}

void UIAgileObject::SetColorValue(Color color)
{
    m_colorValue = color;
    m_colorChange = true;
    const auto write = [&](const auto& all) {
        for (const auto& [picture, before] : all) {
            if (!picture)
                continue;
            // Reads the record of the current step, so this may run only during a step that has
            // colour data.
            if (agileData->colorData->hdr && picture->GetMaterial())
                picture->GetMaterial()->SetColor("color", color);
            else
                picture->SetColor(color);
        }
    };
    write(m_renders);
    write(m_graphics);
}

} // namespace fernhill
