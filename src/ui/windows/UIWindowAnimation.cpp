/*
 * Plays a window's animation as one counted group: the schema for its id names an agile for the
 * root and others for the objects gathered by BindWindow. Each started part raises m_waiting and
 * lowers it when it completes; at zero OnWindowPlayOver is raised. A newer play changes
 * m_windowPlay, which makes completions of older ones count for nothing. BindWindow has to run
 * first, or the sub-objects aren't found.
 */
#include "ui/windows/UIWindowAnimation.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"
#include "ui/animation/AgileDB.h"

namespace fernhill {

namespace {

constexpr std::string_view Tag = "UIWindowAnimation";

// What a schema has for each type that plays something.
struct Part {
    std::string UIWindowSchema::* root;
    std::vector<UIWindowSchema::SubSchema> UIWindowSchema::* subs;
};
// Indexed by UIWindowAnimationType, so the order must stay Show, Hide, Idle; Click (3) and
// Customer (4) lie past the end and play nothing.
constexpr Part Parts[] = {
    {&UIWindowSchema::Show, &UIWindowSchema::ShowSubs},
    {&UIWindowSchema::Hide, &UIWindowSchema::HideSubs},
    {&UIWindowSchema::Idle, &UIWindowSchema::IdleSubs},
};

} // namespace

void UIWindowAnimation::BindWindow()
{
    if (!m_agiles.Empty())
        return;
    if (m_useDefaultAnimation)
        id = DefaultAnimation;
    for (const Ref<UIAgileObject>& object : GetNode().GetAllInChildren<UIAgileObject>(Inactive::Include)) {
        if (!IsBlank(object->id) && !m_agiles.Add(object->id, object))
            throw GameError(GetNode().Name() + " has two animated objects with the id " + object->id);
    }
}

void UIWindowAnimation::Play(UIWindowAnimationType type)
{
    // Gives back the 1 that Start holds. With a root and two subs the count goes from 4 to 3 here,
    // and the third completion brings it to 0.
    OnPartOver(Start(type));
}

void UIWindowAnimation::JumpTo(UIWindowAnimationType type)
{
    Start(type); // never over, since its own part stays open
    if (IsBusy())
        Stop();
    for (const auto& [id, object] : m_agiles) {
        if (object && object->IsBusy())
            object->Stop();
    }
}

int UIWindowAnimation::Start(UIWindowAnimationType type)
{
    const int play = ++m_windowPlay;
    m_waitsForRoot = false;
    m_waiting = 1; // until all have been started

    const UIWindowSchema* schema = AgileDB::Instance ? AgileDB::Instance->GetWindowSchema(id) : nullptr;
    if (!schema)
        Log::Once(LogLevel::Error, Tag, GetNode().Name() + " has no window schema '" + id + "'");
    if (schema && size_t(type) < std::size(Parts)) {
        const Part& part = Parts[size_t(type)];
        PlayRoot(schema->*part.root);
        for (const UIWindowSchema::SubSchema& sub : schema->*part.subs) {
            if (play == m_windowPlay) // a callback may have replaced it
                PlaySub(sub);
        }
    }
    return play;
}

void UIWindowAnimation::PlayRoot(const std::string& agile)
{
    const int play = m_windowPlay;
    if (IsBlank(agile))
        return;
    if (IsBusy())
        Stop();
    // Stop may have led to another play, whose count must not be touched.
    if (play != m_windowPlay)
        return;
    ++m_waiting;
    m_waitsForRoot = true;
    UIAgileObject::Play(agile);
}

void UIWindowAnimation::PlaySub(const UIWindowSchema::SubSchema& sub)
{
    const int play = m_windowPlay;
    const Ref<UIAgileObject>* found = m_agiles.Find(sub.objectId);
    if (!found)
        return Log::Once(LogLevel::Error, Tag,
                         GetNode().Name() + " lose agile " + sub.agile + " objectId:" + sub.objectId);
    const Ref<UIAgileObject> object = *found;
    // Left uncounted, so that the play doesn't wait for an inactive object.
    if (!object || !object->GetNode().IsActiveInTree())
        return;
    if (object->IsBusy())
        object->Stop();
    if (play != m_windowPlay)
        return;
    // Counted before Play, since the object may complete within that call.
    ++m_waiting;
    object->OnAllComplete({this, [this, play] { OnPartOver(play); }});
    object->Play(sub.agile);
}

void UIWindowAnimation::OnComplete()
{
    // The root can also play an agile outside a window play; its completion then counts for
    // nothing.
    if (std::exchange(m_waitsForRoot, false))
        OnPartOver(m_windowPlay);
}

void UIWindowAnimation::OnPartOver(int play)
{
    if (play == m_windowPlay && --m_waiting == 0)
        OnWindowPlayOver();
}

} // namespace fernhill
