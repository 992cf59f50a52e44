/*
 * Plays the steps of one tutorial in the order of the table and keeps what they take from the
 * game. Update either counts down the pause before the next step or checks the time-out of the
 * present one. A step reports back through the callback given to Execute, which leads to GoOn and
 * starts the next pause. Errors, time-outs and Abort only set m_end; from then on Try runs nothing
 * more, and the destructor gives back what is held, newest first.
 */
#include "tutorial/FtueRun.h"

#include "engine/base/time/FrameTime.h"
#include "engine/base/values/TakeIf.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/World.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

FtueRun::~FtueRun()
{
    while (!m_held.empty()) {
        // Taken off the list before its function is called, so that function may itself use Hold
        // or Release. Whatever it adds is given back by the same loop.
        const Held held = std::move(m_held.back());
        m_held.pop_back();
        // A run destroyed in the middle, with m_end still NotYet, counts as cut short.
        if (!held.onlyOnAbort || m_end != End::Finished)
            Guarded(Tag(), held.giveBack);
    }
}

std::string FtueRun::Tag() const
{
    return "Ftue" + ToText(m_ftue.id);
}

template <class Work>
void FtueRun::Try(Work&& work)
{
    try {
        // Asked before each piece of work, so a failure in one call also stops those that follow
        // in the same Update.
        if (!IsOver())
            work();
    } catch (const std::exception& error) {
        GameDebug::LogError(Tag(), Format("Step {0} failed: {1}", m_nextStep - 1, error.what()));
        m_end = End::Aborted;
    }
}

// ---- The steps

void FtueRun::Update()
{
    // Before the first step m_behaviour is null. The countdown is above 0 then, so CheckTimeOut
    // isn't reached.
    Try([this] { m_updatesToNextStep > 0 ? Advance() : CheckTimeOut(); });
    if (m_behaviour)
        Try([this] { m_behaviour->Update(); });
    // By index, because a step that continues during this loop makes the vector grow, which would
    // invalidate iterators.
    for (size_t i = 0; i < m_completeBehaviours.size(); ++i)
        Try([&] { m_completeBehaviours[i]->Update(); });
}

void FtueRun::OnTap(Vec2 screenPosition)
{
    if (m_behaviour)
        Try([&] { m_behaviour->OnTap(screenPosition); });
}

void FtueRun::Advance()
{
    // Empty entries are skipped. From 2 the countdown goes to 1 in one Update and to 0 in the
    // next, which starts the step; after the last step the next Update finishes the run.
    while (m_nextStep < m_ftue.Behaviours.size() && !m_ftue.Behaviours[m_nextStep])
        ++m_nextStep;
    if (m_nextStep == m_ftue.Behaviours.size())
        m_end = End::Finished;
    else if (--m_updatesToNextStep == 0)
        ExecuteNext();
}

void FtueRun::ExecuteNext()
{
    // Moved on before Execute, since a step may continue from inside it and GoOn compares its
    // number with m_nextStep.
    const size_t step = m_nextStep++;
    m_behaviour = m_ftue.Behaviours[step].get();
    m_stepStart = FrameTime();
    m_behaviour->Execute({*this, [this, step] { GoOn(step); }});
}

void FtueRun::GoOn(size_t step)
{
    // Step 2 can continue only while m_nextStep is 3 and no pause is running, so a second or late
    // call is ignored.
    if (step + 1 != m_nextStep || m_updatesToNextStep > 0)
        return;
    m_completeBehaviours.push_back(m_behaviour);
    m_updatesToNextStep = UpdatesBetweenSteps;
}

void FtueRun::CheckTimeOut()
{
    const float timeOut = m_behaviour->GetTimeOut();
    if (timeOut <= 0 || FrameTime() - m_stepStart <= timeOut)
        return;
    GameDebug::Log(Tag(), Format("行为{0}<color=red>超时了</color>", m_behaviour->StepName()));
    // Set first, so OnTimeOut already finds the run over and CurrentStep() null.
    m_end = End::Aborted;
    m_behaviour->OnTimeOut();
}

void FtueRun::Abort(std::string_view reason)
{
    if (!IsOver())
        Log::Warning(Tag(), Format("Step {0} is given up: {1}", m_nextStep - 1, reason));
    m_end = End::Aborted;
}

// ---- What they take

void FtueRun::Hold(std::string name, GiveBack giveBack)
{
    Take({std::move(name), std::move(giveBack), false});
}

void FtueRun::UndoOnAbort(std::string name, GiveBack giveBack)
{
    Take({std::move(name), std::move(giveBack), true});
}

void FtueRun::Take(Held held)
{
    if (!Holds(held.name))
        m_held.push_back(std::move(held));
}

bool FtueRun::Holds(std::string_view name) const
{
    return std::ranges::count(m_held, name, &Held::name) > 0;
}

void FtueRun::Release(std::string_view name)
{
    // This also calls a function given to UndoOnAbort, although the run goes on.
    for (const Held& held : TakeIf(m_held, [name](const Held& one) { return one.name == name; }))
        held.giveBack();
}

Ref<Node> FtueRun::Find(const std::string& path)
{
    for (const auto& [known, node] : m_found) {
        // With "A/B" known, "A/B/C" is sought as "C" below the remembered node, wherever that is
        // now. The added slash keeps "A/Bc" from matching.
        if (!node || (path != known && !path.starts_with(known + "/")))
            continue;
        const Ref<Node> found = path == known ? node : node->FindPath(path.substr(known.size() + 1));
        if (found && found->IsActiveInTree())
            return found;
    }
    // A failed search is stored too, but the loop skips empty entries, so the next call searches
    // again.
    return m_found[path] = World::Current().Find(path);
}

Ref<Node> FtueRun::FindAlsoInactive(std::string_view path)
{
    const World& world = World::Current();
    // An active node wins over an inactive one. Only when both searches by path fail is the path
    // tried below every RectTransform, and the first match is taken.
    if (const Ref<Node> active = world.Find(path))
        return active;
    if (const Ref<Node> fromRoot = world.FindFromRoots(path))
        return fromRoot;
    for (const Ref<RectTransform>& rect : world.FindComponents<RectTransform>(Inactive::Include)) {
        if (const Ref<Node> found = rect->GetNode().FindPath(path))
            return found;
    }
    return nullptr;
}

} // namespace fernhill
