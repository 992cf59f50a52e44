/*
 * Runs one state machine per layer of a plan and turns the clips of the current states into values
 * on nodes. Each step, Move advances the clips, follows open transitions, writes the pose and then
 * reports what happened, in this order. Play and CrossFade enter a state and pose at once but
 * leave the reports to the next Move. Layers point to states inside m_plan and refer to m_joints
 * by index, so all of these are replaced together. Whatever may set a resting animator going again
 * calls Wake.
 */
#include "engine/scene/Animator.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/errors/Log.h"
#include "engine/base/values/TakeIf.h"
#include "engine/scene/MotionLibrary.h"

namespace fernhill::engine {

namespace {
constexpr int ArrowsInOneStep = 8; // states that lead into each other without end must not stop the frame
} // namespace

// --- Plan and clips

void Animator::SetPlan(std::shared_ptr<const AnimatorPlan> plan)
{
    // Must come before the plan is replaced: layers and pending changes point to states that the
    // old plan owns.
    Reset();
    m_plan = std::move(plan);
    m_planName = m_plan ? m_plan->name : "";
    m_joints.clear();
    m_bound.clear();
    // Values set before a plan is assigned go with the old parameters, so set them after SetPlan.
    m_parameters.clear();
    m_layers.clear();
    if (!m_plan)
        return;

    for (const std::string& trigger : m_plan->triggers)
        Named(trigger).trigger = true;
    // Creates the parameters that conditions mention, so that they exist before anyone sets them.
    const auto collect = [this](const std::vector<AnimatorArrow>& arrows) {
        for (const AnimatorArrow& arrow : arrows) {
            for (const AnimatorCondition& condition : arrow.conditions)
                Named(condition.parameter);
        }
    };
    for (const AnimatorLayer& layer : m_plan->layers) {
        collect(layer.fromAny);
        for (const AnimatorState& state : layer.states)
            collect(state.arrows);
    }
    // What Set adds later under a name the plan doesn't use stays unplanned, and HasParameter
    // denies it.
    for (Parameter& parameter : m_parameters)
        parameter.planned = true;
    m_layers.resize(m_plan->layers.size());
    // An animator that is already running enters its start states here; for another one this waits
    // for OnEnable.
    if (IsActiveAndEnabled())
        OnEnable();
}

void Animator::OnFieldsRead()
{
    // A plan that already runs under this name is left alone, so reading the fields again doesn't
    // restart it.
    if (m_planName.empty() || (m_plan && m_plan->name == m_planName))
        return;
    if (const auto plan = MotionLibrary::Plans().Find(m_planName))
        SetPlan(plan);
    else
        Log::Once(LogLevel::Error, "Animator",
                  "'" + m_planName + "' doesn't exist, but '" + GetNode().Name() + "' is to run it");
}

void Animator::AddClip(std::shared_ptr<const Clip> clip)
{
    if (!clip)
        return;
    // One clip per name: the newer replaces the older. A layer that plays the old one keeps it
    // until its state is bound again.
    std::erase_if(m_clips, [&](const auto& other) { return other->name == clip->name; });
    m_clips.push_back(std::move(clip));
}

void Animator::OverrideClip(std::string_view clip, std::shared_ptr<const Clip> instead)
{
    std::erase_if(m_overrides, [&](const auto& other) { return other.first == clip; });
    if (instead)
        m_overrides.emplace_back(clip, std::move(instead));
    // Rebinds the current states without entering them. The time in layer.at stays, so a state at
    // 0.4 s goes on at 0.4 s in the other clip, and no change is reported.
    for (Layer& layer : m_layers) {
        if (layer.state && layer.state->clip == clip)
            layer.bound = Bind(*layer.state);
    }
    Wake();
}

std::shared_ptr<const Clip> Animator::ClipNamed(std::string_view name) const
{
    // Overrides come first, then the animator's own clips, then the library. A replacement is
    // returned as it is, without a look at overrides for its own name, so overrides don't chain.
    for (const auto& [replaced, instead] : m_overrides) {
        if (replaced == name)
            return instead;
    }
    for (const auto& clip : m_clips) {
        if (clip->name == name)
            return clip;
    }
    return MotionLibrary::Clips().Find(name);
}

std::vector<std::shared_ptr<const Clip>> Animator::Clips() const
{
    std::vector<std::shared_ptr<const Clip>> clips;
    // m_layers is as long as the plan's layers and empty without a plan, so m_plan needs no check
    // inside the loop.
    for (size_t i = 0; i < m_layers.size(); ++i) {
        for (const AnimatorState& state : m_plan->layers[i].states) {
            const auto clip = ClipNamed(state.clip);
            if (clip && std::find(clips.begin(), clips.end(), clip) == clips.end())
                clips.push_back(clip);
        }
    }
    return clips;
}

// --- Parameters

Animator::Parameter& Animator::Named(std::string_view name)
{
    if (const Parameter* found = FindParameter(name))
        return const_cast<Parameter&>(*found);
    // Adding may move the other parameters, so a reference from Named holds only until the next
    // new name.
    return m_parameters.emplace_back(Parameter{std::string(name)});
}

const Animator::Parameter* Animator::FindParameter(std::string_view name) const
{
    for (const Parameter& parameter : m_parameters) {
        if (parameter.name == name)
            return &parameter;
    }
    return nullptr;
}

void Animator::Set(std::string_view name, float value)
{
    Named(name).value = value;
    Wake();
}

void Animator::SetTrigger(std::string_view name)
{
    // Marks the parameter even if the plan doesn't list it as a trigger, so a transition that
    // tests it sets it back to 0.
    Named(name).trigger = true;
    Set(name, 1);
}

void Animator::ResetTrigger(std::string_view name)
{
    Set(name, 0);
}

void Animator::ResetTriggers()
{
    for (Parameter& parameter : m_parameters) {
        if (parameter.trigger)
            parameter.value = 0;
    }
}

void Animator::SetBool(std::string_view name, bool value)
{
    Set(name, value);
}

void Animator::SetInt(std::string_view name, int value)
{
    Set(name, float(value));
}

void Animator::SetFloat(std::string_view name, float value)
{
    Set(name, value);
}

bool Animator::GetBool(std::string_view name) const
{
    return GetInt(name) != 0;
}

int Animator::GetInt(std::string_view name) const
{
    const Parameter* parameter = FindParameter(name);
    // All kinds are stored as float and rounded here: 2.6 reads as 3. GetBool goes through this as
    // well, so 0.4 reads as false. Unknown names read as 0.
    return parameter ? int(std::lround(parameter->value)) : 0;
}

bool Animator::HasParameter(std::string_view name) const
{
    const Parameter* parameter = FindParameter(name);
    return parameter && parameter->planned;
}

// --- States

const AnimatorState* Animator::FindState(std::string_view name, int layer) const
{
    if (layer < 0 || size_t(layer) >= m_layers.size())
        return nullptr;
    const AnimatorLayer& plan = m_plan->layers[size_t(layer)];
    for (const AnimatorState& state : plan.states) {
        if (state.name == name)
            return &state;
    }
    // "Base.Idle" in a layer "Base" is looked up again as "Idle". The full name was tried first,
    // so a state whose own name contains the dot wins.
    if (name.size() > plan.name.size() && name.starts_with(plan.name) && name[plan.name.size()] == '.')
        return FindState(name.substr(plan.name.size() + 1), layer);
    return nullptr;
}

bool Animator::HasState(std::string_view state, int layer) const
{
    return FindState(state, layer) != nullptr;
}

const AnimatorState* Animator::State(int layer) const
{
    return layer >= 0 && size_t(layer) < m_layers.size() ? m_layers[size_t(layer)].state : nullptr;
}

float Animator::NormalizedTime(int layer) const
{
    const AnimatorState* state = State(layer);
    if (!state)
        return 0;
    const Layer& now = m_layers[size_t(layer)];
    // Without a clip the state counts as played through: transitions that wait for its end open,
    // and WhenOver completes.
    if (!now.bound || now.bound->clip->length <= 0)
        return 1;
    const float share = now.at.time / now.bound->clip->length;
    // Backwards, the clip's time falls while the played share grows. With a length of 2 s, a time
    // of 0.5 s and one lap done, this gives 1.25 forwards and 1.75 backwards.
    return float(now.at.laps) + (state->speed < 0 ? 1 - share : share);
}

bool Animator::IsInTransition(int layer) const
{
    // State() also checks the index, so it has to come first. A fade of 0 is never a transition.
    return State(layer) && m_layers[size_t(layer)].faded < m_layers[size_t(layer)].fade;
}

void Animator::Play(std::string_view state, int layer, float normalizedTime)
{
    CrossFade(state, 0, layer, normalizedTime);
}

void Animator::CrossFade(std::string_view name, float seconds, int layer, float normalizedTime)
{
    const AnimatorState* state = FindState(name, layer);
    if (!state) {
        Log::Once(LogLevel::Error, "Animator", "'" + m_planName + "' has no state '" + std::string(name) + "'");
        return;
    }
    Layer& now = m_layers[size_t(layer)];
    // Only moves the time: no exit or entry is reported, and those waiting for the state go on
    // waiting. During a fade the state is entered anew instead.
    if (state == now.state && seconds <= 0 && !IsInTransition(layer) && now.bound)
        now.at.Start(*now.bound->clip, state->speed, normalizedTime); // the same state at another time
    else
        Enter(layer, *state, seconds, normalizedTime);
    Wake();
    Pose();
}

void Animator::Enter(int index, const AnimatorState& state, float fade, float normalizedTime)
{
    Layer& layer = m_layers[size_t(index)];
    // Has to come first, since it may add joints, and the lists below are sized by m_joints.
    const std::shared_ptr<Bound> bound = Bind(state);

    // A fade that is cut short keeps its marks, so its joints go on smoothly from what they show
    // now instead of jumping.
    if (!IsInTransition(index))
        layer.fades.clear();
    // The first state of a layer has nothing to fade from and shows at once.
    layer.fade = layer.state ? fade : 0;
    layer.faded = 0;
    layer.from.clear();
    layer.fades.resize(m_joints.size());
    for (const Joint& joint : m_joints)
        layer.from.push_back(joint.shown);
    // Marks the joints of both clips: those of the old one fade out even if the new one lacks
    // them. Unmarked joints keep what the layers below want.
    for (const auto& clip : {layer.bound, bound}) {
        for (size_t i = 0; clip && i < clip->joints.size(); ++i) {
            if (clip->joints[i] >= 0)
                layer.fades[size_t(clip->joints[i])] = true;
        }
    }

    if (layer.state) {
        m_changes.push_back({layer.state, index, false});
        // The awaited state is gone, so these complete in the next Tell, however long the new
        // state runs.
        for (Waiting& waiting : m_waiting) {
            if (waiting.layer == index)
                waiting.layer = Left;
        }
    }
    m_changes.push_back({&state, index, true});
    layer.state = &state;
    layer.bound = bound;
    layer.at = {};
    if (bound)
        layer.at.Start(*bound->clip, state.speed, normalizedTime);
}

bool Animator::IsOpen(const AnimatorArrow& arrow, int layer) const
{
    // At speed 0 such an arrow stays shut even if the time has been reached, so a held pose is not
    // left by it.
    if (arrow.atEnd && (m_speed == 0 || NormalizedTime(layer) < arrow.exitTime))
        return false;
    // No conditions means open, and a parameter nobody has set counts as 0. Any other word than
    // the five tested below compares for equality.
    return std::all_of(arrow.conditions.begin(), arrow.conditions.end(), [this](const AnimatorCondition& condition) {
        const Parameter* parameter = FindParameter(condition.parameter);
        const float value = parameter ? parameter->value : 0;
        const std::string& test = condition.test;
        return test == "if"          ? value != 0
               : test == "ifNot"     ? value == 0
               : test == "greater"   ? value > condition.value
               : test == "less"      ? value < condition.value
               : test == "notEquals" ? value != condition.value
                                     : value == condition.value;
    });
}

const AnimatorArrow* Animator::OpenArrow(int layer) const
{
    const AnimatorState* state = State(layer);
    const auto usesTrigger = [this](const AnimatorArrow& arrow) {
        return std::any_of(arrow.conditions.begin(), arrow.conditions.end(),
                           [this](const AnimatorCondition& condition) {
                               const Parameter* parameter = FindParameter(condition.parameter);
                               return parameter && parameter->trigger;
                           });
    };
    // Arrows from any state go before the state's own, and within a list the first open one wins.
    for (const AnimatorArrow& arrow : m_plan->layers[size_t(layer)].fromAny) {
        // Only a trigger leads back into the same state: a bool that stays true would restart it for ever.
        if (IsOpen(arrow, layer) && (FindState(arrow.to, layer) != state || usesTrigger(arrow)))
            return &arrow;
    }
    for (size_t i = 0; state && i < state->arrows.size(); ++i) {
        if (IsOpen(state->arrows[i], layer))
            return &state->arrows[i];
    }
    return nullptr;
}

// Several states may be passed in one step. Each of them is reported as entered and left, but only
// the last is posed, since Move calls Pose afterwards.
void Animator::FollowArrows(int layer)
{
    for (int i = 0; i < ArrowsInOneStep; ++i) {
        const AnimatorArrow* arrow = OpenArrow(layer);
        if (!arrow)
            return;
        // Spends the triggers before the next round; otherwise one trigger could open a second
        // arrow in the same step.
        for (const AnimatorCondition& condition : arrow->conditions) {
            Parameter& parameter = Named(condition.parameter);
            if (parameter.trigger)
                parameter.value = 0;
        }
        const AnimatorState* next = FindState(arrow->to, layer);
        if (!next) {
            Log::Once(LogLevel::Error, "Animator",
                      "'" + m_planName + "' has an arrow to '" + arrow->to + "', which it lacks");
            return;
        }
        Enter(layer, *next, arrow->fade, 0);
    }
}

// --- Each frame

bool Animator::Move(float seconds)
{
    if (!m_plan || !IsActiveAndEnabled())
        return false;
    seconds *= m_speed;
    m_events.clear();
    for (size_t i = 0; i < m_layers.size(); ++i) {
        Layer& layer = m_layers[i];
        // Fades run on the animator's own clock: at speed 0.5 a fade of 0.2 s takes 0.4 s. They go
        // forward even when a negative speed plays the clips backwards.
        layer.faded += std::abs(seconds);
        if (layer.bound) {
            layer.at.Advance(*layer.bound->clip, seconds * layer.state->speed);
            // Collected before the arrows are followed, because Enter clears layer.at and its
            // events with it.
            m_events.insert(m_events.end(), layer.at.events.begin(), layer.at.events.end());
        }
        FollowArrows(int(i));
    }
    // Pose before Tell, so listeners find the nodes as the new state shows them. Rests is asked
    // only after that, since a listener may have started something.
    Pose();
    Tell();
    for (size_t i = 0; i < m_layers.size(); ++i) {
        if (!Rests(int(i)))
            return true;
    }
    return false;
}

// True when the layer won't change by itself any more.
bool Animator::Rests(int index) const
{
    const Layer& layer = m_layers[size_t(index)];
    // Resting doesn't mean finished: arrows may still wait for a parameter, and Set wakes the
    // animator for them.
    if (m_speed == 0 || !layer.state)
        return true;
    const bool loops = layer.bound && layer.state->speed != 0 && layer.bound->clip->loops;
    return !IsInTransition(index) && !loops && IsOver(index);
}

bool Animator::IsOver(int layer) const
{
    const AnimatorState* state = State(layer);
    // A state with speed 0 would never reach its end, so it counts as over at once. A looping one
    // is over after its first lap.
    return !state || state->speed == 0 || NormalizedTime(layer) >= 1;
}

void Animator::Tell()
{
    // Takes one change at a time from the front. A listener may call Play, and the changes this
    // adds are told in the same loop, in order.
    while (!m_changes.empty()) {
        const auto plan = m_plan; // a listener may set another
        const Change change = m_changes.front();
        m_changes.erase(m_changes.begin());
        for (const auto& behaviour : change.state->behaviours) {
            if (behaviour && change.enters)
                behaviour->OnEnter(*this, *change.state, change.layer);
            else if (behaviour)
                behaviour->OnExit(*this, *change.state, change.layer);
        }
        (change.enters ? OnStateEnter : OnStateExit)(*change.state, change.layer);
    }
    // Goes by index because a listener may reset the animator, which empties m_events and ends the
    // loop.
    for (size_t i = 0; i < m_events.size(); ++i)
        OnEvent(std::string(m_events[i]->message));
    if (m_waiting.empty())
        return;
    // Completions come last, after the state changes and clip events of the same step.
    for (Waiting& waiting : TakeIf(m_waiting, [this](const Waiting& w) { return w.layer == Left || IsOver(w.layer); }))
        waiting.done();
}

void Animator::WhenOver(Completion done, int layer)
{
    if (IsActiveAndEnabled() && State(layer))
        m_waiting.push_back({layer, std::move(done)});
    // A layer at rest may have ended its clip already; the next Move then completes the wait.
    Wake();
}

void Animator::SetSpeed(float speed)
{
    m_speed = speed;
    Wake();
}

void Animator::Wake()
{
    if (m_plan && IsActiveAndEnabled())
        Tweens::Current().Join(*this, *this);
}

void Animator::Reset()
{
    // Joints stay, and with them the rest values, so a later start returns to the same authored
    // pose.
    for (Layer& layer : m_layers)
        layer = {};
    for (Parameter& parameter : m_parameters)
        parameter.value = 0;
    m_changes.clear();
    m_events.clear();
    // m_waiting is already empty when the completions are destroyed at the end of the function.
    const auto dropped = std::exchange(m_waiting, {}); // into the frame's queue
}

void Animator::OnEnable()
{
    for (size_t i = 0; i < m_layers.size(); ++i) {
        const AnimatorLayer& plan = m_plan->layers[i];
        // A layer that kept its state through a pause goes on where it was; only empty ones start.
        if (m_layers[i].state || plan.states.empty())
            continue;
        // An empty or unknown start name finds nothing, and the first state is taken. The pose
        // follows with the next Move.
        const AnimatorState* start = FindState(plan.start, int(i));
        Enter(int(i), start ? *start : plan.states.front(), 0, 0);
    }
    Wake();
}

void Animator::OnDisable()
{
    // If only the component was switched off, states and times are kept for OnEnable. Waits are
    // dropped in both cases.
    if (IsEnabled()) // it is the node that went off
        Reset();
    const auto dropped = std::exchange(m_waiting, {});
}

// --- The pose

std::shared_ptr<Animator::Bound> Animator::Bind(const AnimatorState& state)
{
    if (state.clip.empty())
        return nullptr;
    const auto clip = ClipNamed(state.clip);
    if (!clip) {
        Log::Once(LogLevel::Error, "Animator", "'" + m_planName + "' lacks the clip '" + state.clip + "'");
        return nullptr;
    }
    // One binding per clip, shared by all states and layers that play it. It is built anew when
    // Refresh reports that the targets no longer hold.
    const auto known =
        std::find_if(m_bound.begin(), m_bound.end(), [&](const auto& bound) { return bound->clip == clip; });
    if (known != m_bound.end() && ClipTarget::Refresh((*known)->targets))
        return *known;

    const auto bound = std::make_shared<Bound>(Bound{clip, ClipTarget::Bind(*clip, GetNode())});
    bound->joints.reserve(clip->tracks.size());
    for (size_t i = 0; i < clip->tracks.size(); ++i) {
        const ClipTarget& target = bound->targets[i];
        int place = -1;
        // Only tracks with number keys get a joint. Tracks with frames keep -1 and are shown by
        // Pose directly.
        if (target.property && clip->tracks[i].frames.empty() && !clip->tracks[i].keys.empty()) {
            // Clips that move the same property of the same node share one joint, which is how
            // later layers override earlier ones.
            const auto joint = std::find_if(m_joints.begin(), m_joints.end(), [&](const Joint& j) {
                return j.node == target.node && j.property == target.property;
            });
            place = int(joint - m_joints.begin());
            if (joint == m_joints.end()) {
                // The value found when a property is first met becomes its rest value, to which
                // Pose returns it when no clip drives it.
                float rest = 0;
                target.property->Read(*target.node, rest);
                m_joints.push_back({target.node, target.property, rest, rest, rest});
            }
        }
        bound->joints.push_back(place);
    }
    // Layers still holding the old binding keep it alive. Its indices stay valid, since joints are
    // only appended until the next plan.
    if (known != m_bound.end())
        *known = bound;
    else
        m_bound.push_back(bound);
    return bound;
}

void Animator::Pose()
{
    if (std::exchange(m_posing, true))
        return; // a node that a pose switched on or off plays here again: the next step shows it
    // Every joint starts from rest, so one that no layer drives any more falls back by itself.
    for (Joint& joint : m_joints) {
        joint.wanted = joint.rest;
        joint.driven = false;
    }
    for (const Layer& layer : m_layers) {
        for (size_t i = 0; layer.bound && i < layer.bound->joints.size(); ++i) {
            if (layer.bound->joints[i] < 0)
                continue;
            Joint& joint = m_joints[size_t(layer.bound->joints[i])];
            joint.wanted = Evaluate(layer.bound->clip->tracks[i].keys, layer.at.time);
            joint.driven = true;
        }
        // Blends from what was shown when the fade began: from 10 to 20, 0.1 s into a fade of 0.4
        // s, gives 12.5. Joints added since then lie beyond layer.from and don't blend.
        for (size_t i = 0; layer.faded < layer.fade && i < layer.from.size(); ++i) {
            if (layer.fades[i])
                m_joints[i].wanted = Lerp(layer.from[i], m_joints[i].wanted, layer.faded / layer.fade);
        }
    }

    Guarded("Animator", [this] {
        for (size_t i = 0; i < m_joints.size(); ++i) {
            Joint& joint = m_joints[i];
            // Driven joints are written in each pose, even with the same value; the others only
            // once, on their way back to rest.
            if (joint.node && (joint.driven || joint.wanted != joint.shown)) {
                // Noted before Write, which may switch nodes and so add joints here. That can move
                // the list, so the reference isn't used after the call.
                joint.shown = joint.wanted;
                joint.property->Write(*joint.node, joint.wanted);
            }
        }
        for (size_t i = 0; i < m_layers.size(); ++i) {
            // A copy, so the binding lives on if showing a frame makes this layer enter another
            // state.
            const std::shared_ptr<Bound> bound = m_layers[i].bound;
            for (size_t track = 0; bound && track < bound->targets.size(); ++track) {
                ClipTarget& target = bound->targets[track];
                if (target.node && target.property && !bound->clip->tracks[track].frames.empty())
                    target.Show(bound->clip->tracks[track], m_layers[i].at.time);
            }
        }
    });
    m_posing = false;
}

} // namespace fernhill::engine
