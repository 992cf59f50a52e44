#pragma once

#include "engine/base/calls/Completion.h"
#include "framework/Engine.h"

#include <deque>
#include <memory>
#include <string>
#include <vector>

namespace fernhill {

// Plays sequences of steps, each of which lasts until its completion runs: a flight, then a reward window, then an
// offer.
//
//     flows.Begin("Reward", FlowManager::ContextPriority::High);
//     flows.Charge("FlyStar").Then({this, [this](Completion next) { FlyStar(std::move(next)); }});
//     flows.Charge("ShowOffer").If([] { return Offer::IsReady(); }).Then({this, &UIMergeTop::ShowOffer});
//     flows.End();
//
// A completion ends its own step only: late, after another sequence took over, it does nothing. A step that drops it is
// over at once. Actions and callbacks run once. An exception in one is logged, and the sequence continues.
class FlowManager final : public Object {
public:
    enum class ContextPriority {
        Normal, // queued behind the others
        High,   // preempts at the next update; the preempted one resumes with its next step
    };
    enum class FlowContextState { None, Start, Playing, Complete, Interrupt, TimeOut };
    enum class FlowState { None, Start, Playing, Complete, Interrupt, TimeOut };
    using Condition = std::function<bool()>;

    // One step; described by chained calls.
    class Flow {
    public:
        // The step's action. When its owner is gone before the step's turn, the step is skipped.
        Flow& Then(Callback<Completion> play);
        Flow& Then(Callback<> callback); // a step that only GoToNextFlow() ends

        // The step is skipped when this is false at its turn, or throws.
        Flow& If(Condition condition);

        explicit Flow(std::string flowName) : m_flowName(std::move(flowName)) {}

        // --- Nobody uses these yet: for sequences with branches, with steps side by side, or with steps that may hang.
        Flow& OnInterrupt(Callback<> callback);
        // All steps of a sequence with the same tag play together and end when each has been signalled.
        // The condition is asked only when the step also has an If.
        Flow& ParallelWhen(std::string tag, Condition parallelCondition = nullptr);
        // Of all steps with the same tag only the first whose conditions hold is played.
        Flow& SwitchWhen(std::string tag, Condition switchConditiaon = nullptr);
        const std::string& FlowName() const { return m_flowName; }
        const std::string& ParallelTag() const { return m_parallelTag; }
        const std::string& SwitchCaseTag() const { return m_switchTag; }
        Flow& OnComplete(Callback<> callback);
        // Calls back when the step takes longer than this; the step is not aborted.
        Flow& TimeOut(float time, Callback<> onTimeOut);
        FlowState State() const { return m_state; }

    private:
        friend class FlowManager;

        bool Start();
        bool IsOrphan() const { return (m_onThen && !m_onThen.Alive()) || (m_play && !m_play.Alive()); }
        bool IsGroupedWith(const Flow& first) const;

        std::string m_flowName, m_parallelTag, m_switchTag;
        Callback<Completion> m_play;
        Callback<> m_onThen, m_onInterrupt, m_onComplete, m_onTimeOut;
        Condition m_startCondition, m_groupCondition;
        FlowState m_state = FlowState::None;
        float m_timeOut = 0;
        double m_flowStartPlayingTime = 0;
    };

    explicit FlowManager(std::string managerName); // for the log
    ~FlowManager() override;

    // --- Describing a sequence
    void Begin(std::string contextName, ContextPriority priority = ContextPriority::Normal, Callback<> onComplete = {});
    Flow& Charge(std::string flowName);
    void End(); // it plays from the next update on

    // --- Playing
    void Update();
    bool IsRunning() const { return m_contextState == FlowContextState::Playing; }

    void Clear(); // drops all sequences without running callbacks

    // --- Nobody uses these yet: for a screen that can hold or break off the sequence that plays.
    void GoToNextFlow();                     // finishes whichever step plays; a step's own completion is safer
    void Interrupt();                        // only a High sequence restarts the manager
    void Pause(std::string_view name);       // while paused, GoToNextFlow is ignored
    bool Resume(std::string_view name);      // and finishes its step; false when it wasn't paused
    void InterruptWhen(Condition condition); // interrupts whichever sequence plays when it holds

private:
    struct FlowContext;
    using ContextPtr = std::shared_ptr<FlowContext>;

    void StartNextContext();
    void StartNextStep();
    void PlayContext();
    void PlayFlow(const ContextPtr& context, const std::shared_ptr<Flow>& flow);
    void StartFlow(const ContextPtr& context, const std::shared_ptr<Flow>& flow);
    void CompleteContext();
    bool Run(Callback<>& callback);

    std::string m_flowManagerName;
    std::vector<ContextPtr> m_contextStack; // newest last
    std::deque<ContextPtr> m_contextQueue;
    FlowContextState m_contextState = FlowContextState::None;
    ContextPtr m_newContext, m_playingContext;
    Condition m_interruptCondition;
};

} // namespace fernhill
