/*
 * Plays sequences of steps one at a time, driven by Update. Begin, Charge and End build a sequence
 * aside and then put it on a stack when its priority is High, else in a queue; the newest on the
 * stack goes first. The manager's state tells Update whether to choose a sequence, play the
 * current step or do nothing. After End, update 1 chooses the first step and update 2 runs its
 * action; if that ends at once, update 3 runs its OnComplete and chooses the next step.
 */
#include "framework/time/FlowManager.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/time/FrameTime.h"
#include "engine/base/values/Text.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

constexpr std::string_view TAG = "FlowManager";

// A step has at most one kind of tag, which lets both kinds share m_groupCondition. A blank tag is
// refused because an empty one means "no group" in IsGroupedWith.
void CheckTag(const std::string& tag, const std::string& flow, const std::string& otherTag, const char* otherKind)
{
    if (IsBlank(tag))
        throw GameError("tag 不能为空!");
    if (!otherTag.empty())
        throw GameError(flow + " 已经被标记为 " + otherKind + " Flow!");
}

} // namespace

// --- Steps

FlowManager::Flow& FlowManager::Flow::Then(Callback<Completion> play)
{
    m_play = std::move(play);
    return *this;
}

FlowManager::Flow& FlowManager::Flow::Then(Callback<> callback)
{
    m_onThen = std::move(callback);
    return *this;
}

FlowManager::Flow& FlowManager::Flow::If(Condition condition)
{
    m_startCondition = std::move(condition);
    return *this;
}

FlowManager::Flow& FlowManager::Flow::OnComplete(Callback<> callback)
{
    m_onComplete = std::move(callback);
    return *this;
}

FlowManager::Flow& FlowManager::Flow::OnInterrupt(Callback<> callback)
{
    m_onInterrupt = std::move(callback);
    return *this;
}

FlowManager::Flow& FlowManager::Flow::TimeOut(float time, Callback<> onTimeOut)
{
    m_timeOut = time;
    m_onTimeOut = std::move(onTimeOut);
    return *this;
}

FlowManager::Flow& FlowManager::Flow::ParallelWhen(std::string tag, Condition parallelCondition)
{
    CheckTag(tag, m_flowName, m_switchTag, "Switch");
    m_parallelTag = std::move(tag);
    m_groupCondition = std::move(parallelCondition);
    return *this;
}

FlowManager::Flow& FlowManager::Flow::SwitchWhen(std::string tag, Condition switchConditiaon)
{
    CheckTag(tag, m_flowName, m_parallelTag, "Parallel");
    m_switchTag = std::move(tag);
    m_groupCondition = std::move(switchConditiaon);
    return *this;
}

bool FlowManager::Flow::IsGroupedWith(const Flow& first) const
{
    // Without the test for an empty tag, all untagged steps would form one group, as their empty
    // tags are equal.
    return first.m_parallelTag.empty() ? !first.m_switchTag.empty() && m_switchTag == first.m_switchTag
                                       : m_parallelTag == first.m_parallelTag;
}

bool FlowManager::Flow::Start()
{
    // Moved out, so that each condition is asked at most once and what it holds is released when
    // this returns.
    const Condition ownCondition = std::exchange(m_startCondition, nullptr);
    const Condition groupCondition = std::exchange(m_groupCondition, nullptr);
    bool isWanted = false; // also when a condition throws
    Guarded(m_flowName, [&] {
        isWanted = !IsOrphan() && (!ownCondition || (ownCondition() && (!groupCondition || groupCondition())));
    });
    if (!isWanted)
        return false;
    m_state = FlowState::Start;
    return true;
}

// --- Sequences

struct FlowManager::FlowContext {
    // Begin fills the first three fields by position, so their order must match its call.
    std::string name;
    ContextPriority priority;
    Callback<> onContextComplete;
    std::vector<std::shared_ptr<Flow>> list;         // not finished yet
    std::vector<std::shared_ptr<Flow>> currentFlows; // started together
    // Signals received for currentFlows. In a new sequence 0 of 0 counts as over, which makes
    // StartNextContext fetch the first step.
    size_t completeSignal = 0;
    bool isPause = false;

    bool HasBegunStep() const { return !currentFlows.empty() && currentFlows[0]->m_state != FlowState::Start; }
    bool IsStepOver() const { return completeSignal >= currentFlows.size(); }
    bool NextFlow();
    void CompleteFlow();
};

// Starts the first step that wants to, with its group. False when none is left.
bool FlowManager::FlowContext::NextFlow()
{
    currentFlows.clear();
    completeSignal = 0;
    while (currentFlows.empty() && !list.empty()) {
        const std::shared_ptr<Flow> first = list.front();
        auto group = list;
        // Members of a group need not be neighbours: with steps A, B, C and one parallel tag on A
        // and C, these two start together and B follows. The group is a copy, so the list may
        // shrink during the loop below.
        std::erase_if(group, [&](const auto& flow) { return flow != first && !flow->IsGroupedWith(*first); });
        for (const auto& flow : group) {
            if (!flow->Start()) {
                // A refused step leaves the list for good, so a round that starts nothing shortens
                // the list and the outer loop ends.
                std::erase(list, flow);
                continue;
            }
            currentFlows.push_back(flow);
            if (!flow->m_switchTag.empty()) {
                // The first step that starts wins; the later ones of its tag are dropped without
                // asking their conditions.
                std::erase_if(list, [&](const auto& other) { return other != flow && other->IsGroupedWith(*flow); });
                break;
            }
        }
    }
    return !currentFlows.empty();
}

// Steps that were started together end together, when each of them has signalled its end.
void FlowManager::FlowContext::CompleteFlow()
{
    // Surplus signals do nothing: in a group of two, the second signal ends both steps and a third
    // returns here.
    if (++completeSignal != currentFlows.size())
        return;
    for (const auto& flow : currentFlows) {
        flow->m_state = FlowState::Complete;
        std::erase(list, flow);
    }
}

// --- Describing

FlowManager::FlowManager(std::string managerName) : m_flowManagerName(std::move(managerName)) {}

FlowManager::~FlowManager() = default;

void FlowManager::Begin(std::string contextName, ContextPriority priority, Callback<> onComplete)
{
    if (m_newContext)
        throw GameError(m_newContext->name + " 尚未调用End()!");
    m_newContext = std::make_shared<FlowContext>(std::move(contextName), priority, std::move(onComplete));
}

FlowManager::Flow& FlowManager::Charge(std::string flowName)
{
    if (!m_newContext)
        throw GameError("调用Begin后才能Charge");
    m_newContext->list.push_back(std::make_shared<Flow>(std::move(flowName)));
    return *m_newContext->list.back();
}

void FlowManager::InterruptWhen(Condition condition)
{
    if (!m_newContext)
        throw GameError("调用流程应为Begin()--->Charge()---->End()");
    m_interruptCondition = std::move(condition);
}

void FlowManager::End()
{
    if (!m_newContext || m_newContext->list.empty())
        throw GameError("调用流程应为Begin()--->Charge()---->End()");

    const ContextPtr context = std::move(m_newContext);
    if (context->priority == ContextPriority::High) {
        m_contextStack.push_back(context);
        // A single step that has begun counts as over from here on, so the sequence later resumes
        // with the next one. A step still in Start has done nothing yet and is left to run then.
        if (m_playingContext && m_playingContext->HasBegunStep())
            m_playingContext->CompleteFlow();
        m_contextState = FlowContextState::Start;
    } else {
        m_contextQueue.push_back(context);
        // While another sequence is current, also an interrupted one, the new one just waits in
        // the queue.
        if (!m_playingContext)
            m_contextState = FlowContextState::Start;
    }
}

// --- Playing

void FlowManager::Update()
{
    if (m_contextState == FlowContextState::Start)
        return StartNextContext();
    if (m_contextState != FlowContextState::Playing)
        return;

    if (m_interruptCondition && m_interruptCondition()) {
        m_interruptCondition = nullptr;
        Interrupt();
    } else {
        PlayContext();
    }
}

void FlowManager::StartNextContext()
{
    m_playingContext = m_contextStack.empty() ? m_contextQueue.front() : m_contextStack.back();
    // A pause does not outlast a takeover: the sequence returns unpaused.
    m_playingContext->isPause = false;
    if (m_playingContext->IsStepOver())
        StartNextStep();
    else
        m_contextState = FlowContextState::Playing; // goes on where another took over
}

void FlowManager::StartNextStep()
{
    const ContextPtr context = m_playingContext;
    const bool isStarted = context->NextFlow();
    if (context != m_playingContext)
        return; // a condition has cleared everything
    if (isStarted)
        m_contextState = FlowContextState::Playing;
    else
        CompleteContext();
}

void FlowManager::CompleteContext()
{
    // The sequence is taken off and the new state set before the callback runs, so the callback
    // may begin another sequence or call Clear without its state being overwritten. The local
    // pointer keeps the context alive meanwhile.
    const ContextPtr context = std::exchange(m_playingContext, nullptr);
    std::erase(m_contextStack, context);
    std::erase(m_contextQueue, context);
    m_contextState =
        m_contextStack.empty() && m_contextQueue.empty() ? FlowContextState::Complete : FlowContextState::Start;
    Run(context->onContextComplete);
}

void FlowManager::PlayContext()
{
    const ContextPtr context = m_playingContext;
    const auto& flows = context->currentFlows;
    bool areAllOver = !flows.empty();
    for (size_t i = 0; i < flows.size() && context == m_playingContext; ++i) {
        const std::shared_ptr<Flow> flow = flows[i];
        // Reads the state before PlayFlow changes it, so a step whose action ends at once counts
        // as over in the next update, when PlayFlow also runs its OnComplete.
        areAllOver &= flow->m_state == FlowState::Complete || flow->m_state == FlowState::Interrupt;
        PlayFlow(context, flow);
        if (flow->m_state == FlowState::TimeOut)
            std::erase(context->list, flow);
    }
    // A callback may have begun a sequence that takes over; this one then goes on after it.
    if (areAllOver && context == m_playingContext && IsRunning())
        StartNextStep();
}

void FlowManager::PlayFlow(const ContextPtr& context, const std::shared_ptr<Flow>& flow)
{
    switch (flow->m_state) {
    case FlowState::Start: StartFlow(context, flow); break;
    case FlowState::Playing:
        // A limit of 0 means none. With a limit of 2 and a start at 10.0, the callback runs in the
        // first update after 12.0. The state TimeOut keeps it from running again, while the step's
        // completion is still accepted.
        if (flow->m_timeOut > 0 && FrameTime() - flow->m_flowStartPlayingTime > double(flow->m_timeOut)) {
            flow->m_state = FlowState::TimeOut;
            Run(flow->m_onTimeOut);
            GameDebug::Log(TAG, "<color=green>" + m_flowManagerName + "</color> Flow:<color=green>" + flow->m_flowName +
                                    "</color>   <color=red>time out</color>!");
        }
        break;
    case FlowState::Complete:
        flow->m_state = FlowState::None;
        Run(flow->m_onComplete);
        break;
    case FlowState::Interrupt: flow->m_state = FlowState::None; break;
    default: break;
    }
}

void FlowManager::StartFlow(const ContextPtr& context, const std::shared_ptr<Flow>& flow)
{
    flow->m_state = FlowState::Playing;
    flow->m_flowStartPlayingTime = FrameTime();
    Completion end(this, [context, flow] {
        // Ignored during a pause, because Resume gives the signal, and once the step was completed
        // or interrupted otherwise. The completion holds context and flow, so a call after Clear
        // touches just the dropped sequence.
        if (!context->isPause && (flow->m_state == FlowState::Playing || flow->m_state == FlowState::TimeOut))
            context->CompleteFlow();
    });
    // The owner was alive when Start chose the step, but may have gone by this update.
    if (flow->IsOrphan())
        end();
    else if (flow->m_play)
        Guarded(m_flowManagerName, [&] { std::exchange(flow->m_play, nullptr)(std::move(end)); });
    else if (Run(flow->m_onThen))
        end.Drop(); // GoToNextFlow() ends it
    else
        end();
}

// False when it failed.
bool FlowManager::Run(Callback<>& callback)
{
    // Empties the callback before the call, so that it runs once even if it leads back here.
    return Guarded(m_flowManagerName, std::exchange(callback, nullptr));
}

void FlowManager::GoToNextFlow()
{
    if (!IsRunning() || m_playingContext->isPause)
        return;
    // The list is empty when the last step has timed out and PlayContext removed it; the sequence
    // then ends at once.
    if (m_playingContext->list.empty())
        CompleteContext();
    else
        m_playingContext->CompleteFlow();
}

void FlowManager::Interrupt()
{
    if (!IsRunning())
        return;
    m_contextState = FlowContextState::Interrupt;
    const ContextPtr context = m_playingContext;
    // Marks all steps before a callback runs, so a callback that starts another sequence finds
    // them all broken off.
    for (const auto& flow : context->currentFlows) {
        flow->m_state = FlowState::Interrupt;
        std::erase(context->list, flow);
    }
    for (const auto& flow : context->currentFlows)
        Run(flow->m_onInterrupt);
}

void FlowManager::Pause(std::string_view name)
{
    if (m_playingContext && m_playingContext->name == name)
        m_playingContext->isPause = true;
}

bool FlowManager::Resume(std::string_view name)
{
    if (!m_playingContext || m_playingContext->name != name || !m_playingContext->isPause)
        return false;
    m_playingContext->isPause = false;
    // An end signalled during the pause was ignored, so the signal is given here, whether or not
    // the action is done.
    GoToNextFlow();
    return true;
}

void FlowManager::Clear()
{
    m_contextStack.clear();
    m_contextQueue.clear();
    m_newContext = nullptr;
    // PlayContext and StartNextStep compare this pointer with their own copy to notice that a
    // callback or condition has called Clear.
    m_playingContext = nullptr;
    m_interruptCondition = nullptr;
    m_contextState = FlowContextState::None;
}

} // namespace fernhill
