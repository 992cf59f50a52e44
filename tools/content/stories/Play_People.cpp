#include "content/stories/Play.h"

#include "engine/base/values/Text.h"

#include <algorithm>

namespace fernhill::content {

using engine::Format;
using engine::Value;

namespace {

constexpr float WalkSpeed = 2.4f, RunSpeed = 4.2f;
constexpr float LoopTime = 1.5f; // seconds of a clip that has no end of its own

// What the puppet does while its portrait shows the mood; in the order of Cast::Moods.
constexpr std::array<std::string_view, Cast::Moods.size()> Gestures{"talk",  "laugh", "surprise",
                                                                    "think", "sad",   "talk"};
constexpr std::array<std::string_view, 2> Sides{"Left1", "Right1"};

} // namespace

// ---- Coming and going

void Play::At(const Source& place)
{
    m_stage = m_shown = &m_places.Any(place);
}

void Play::Here(const Source& who)
{
    Actions together;
    for (const std::string& name : Words(who.text)) {
        Actor& actor = Enter(name, who);
        actor.spot = SpotOf(actor);
        together.push_back(actor.person->Do(who, "RoleSetPosition", {{"pos", PointValue(actor.spot)}}));
        together.push_back(actor.person->TurnInwards(who, actor.slot));
    }
    Show(std::move(together));
}

void Play::Walk(const Source& who)
{
    Go(who, WalkSpeed, "walk");
}

void Play::Run(const Source& who)
{
    Go(who, RunSpeed, "run_away");
}

// "Marlo Pia" or "Marlo Pia to Bakery". The camera goes along.
void Play::Go(const Source& who, float speed, std::string_view clip)
{
    std::vector<std::string> names = Words(who.text);
    if (names.size() > 2 && names[names.size() - 2] == "to") {
        At(who.WithText(names.back()));
        names.resize(names.size() - 2);
    }
    Actions entrances, walks, turns;
    for (const std::string& name : names) {
        const bool isNew = !m_actors.contains(name);
        Actor& actor = Enter(name, who);
        if (isNew) {
            actor.spot = m_ways.Approach(*m_stage, actor.slot);
            entrances.push_back(actor.person->Do(who, "RoleSetPosition", {{"pos", PointValue(actor.spot)}}));
        }
        walks.push_back(WalkTo(actor, SpotOf(actor), speed, clip, who));
        turns.push_back(actor.person->TurnInwards(who, actor.slot));
    }
    m_shown = m_stage;
    if (m_seen != m_stage)
        walks.push_back(CameraTo(*m_stage, who));
    for (Actions* together : {&entrances, &walks, &turns})
        Show(std::move(*together));
    Tell(Format("{0} {1}", clip == "walk" ? "walk:" : "run:", who.text));
}

void Play::Leave(const Source& who)
{
    Actions walks;
    for (const std::string& name : Words(who.text)) {
        Actor& actor = OnStage(name, who);
        walks.push_back(WalkTo(actor, m_ways.Approach(*actor.place, actor.slot), WalkSpeed, "walk", who));
    }
    Show(std::move(walks));
    Vanish(who);
    Tell("leave: " + who.text);
}

// They get into the train that leaves in this scene.
void Play::Board(const Source& who)
{
    const std::vector<const Place*>& gone = m_setting.change.clearJungle;
    const auto train = std::ranges::find_if(gone, [](const Place* place) { return place->train.has_value(); });
    if (train == gone.end())
        who.Fail("no train leaves in this scene");
    m_stage = *train;
    Walk(who);
    Vanish(who);
}

void Play::Vanish(const Source& who)
{
    Actions exits;
    for (const std::string& name : Words(who.text)) {
        exits.push_back(OnStage(name, who).person->Do(who, "RoleActive", {{"active", false}}));
        m_actors.erase(name);
    }
    Show(std::move(exits));
}

// Who stands before what is about to be mended steps aside, and looks on from there.
Play::Actions Play::MakeRoom(const Place& place, const Source& at)
{
    constexpr float Delay = 0.3f, Speed = 3.4f;
    m_mended.insert(&place);
    Actions steps;
    for (auto& [name, actor] : m_actors) {
        if (actor.place != &place)
            continue;
        const Vec2 spot = SpotOf(actor);
        m_ways.ExpectRoute(actor.spot, place, spot, m_setting.progress, Done(), at);
        if (std::exchange(actor.spot, spot) != spot)
            steps.push_back(actor.person->Do(
                at, "RoleStepAside",
                {{"target", PointValue(spot)}, {"speed", Speed}, {"isRouting", true}, {"delay", Delay}}));
    }
    return steps;
}

Vec2 Play::SpotOf(const Actor& actor) const
{
    return m_mended.contains(actor.place) ? m_ways.StandBeside(*actor.place, actor.slot)
                                          : m_ways.StandAt(*actor.place, actor.slot);
}

// Gives the person the first free slot at the present place.
Play::Actor& Play::Enter(const std::string& name, const Source& at)
{
    const Cast::Person* person = m_cast.Find(name);
    if (!person)
        at.Fail("'" + name + "' is not in the cast");
    if (!m_stage)
        at.Fail("nothing changes in this scene: say where it is `at`");
    Actor& actor = m_actors[name];
    if (actor.place && actor.place->map != m_stage->map)
        at.Fail("'" + m_stage->name + "' is on another map");
    const auto isTaken = [&](int slot) {
        return std::ranges::any_of(m_actors, [&](const auto& other) {
            return other.first != name && other.second.place == m_stage && other.second.slot == slot;
        });
    };
    actor.person = person;
    actor.place = m_stage;
    for (actor.slot = 0; isTaken(actor.slot);)
        ++actor.slot;
    return actor;
}

Play::Actor& Play::OnStage(const std::string& name, const Source& at)
{
    const auto actor = m_actors.find(name);
    if (actor == m_actors.end())
        at.Fail("'" + name + "' is not in this scene yet");
    return actor->second;
}

Value Play::WalkTo(Actor& actor, Vec2 spot, float speed, std::string_view clip, const Source& at)
{
    m_ways.ExpectRoute(actor.spot, *actor.place, spot, m_setting.progress, Done(), at);
    actor.spot = spot;
    return actor.person->Walk(at, spot, speed, clip);
}

// A walk that is written as an action needs a route too. Its start is known only for somebody in the scene.
void Play::FollowWrittenWalk(const Value& action, const Source& at)
{
    const std::optional<std::string> walker = WalkerOf(action);
    const Value& target = action["target"];
    for (auto& [name, actor] : m_actors) {
        if (actor.person->role != walker || target.Items().size() != 2)
            continue;
        const Vec2 from = std::exchange(actor.spot, {target[0].AsFloat(), target[1].AsFloat()});
        const Place goal{.name = target.ToJson(), .map = actor.place->map};
        if (action["isRouting"].AsBool())
            m_ways.ExpectRoute(from, goal, actor.spot, m_setting.progress, Done(), at);
    }
}

// After the scene everybody walks on to their round.
void Play::ExpectWaysHome(const Source& at) const
{
    for (const auto& [name, actor] : m_actors) {
        const Cast::Round* round = actor.person->RoundAt(actor.place->map, m_setting.progress.Next());
        if (round && !round->stops.empty()) {
            const Cast::Stop& home = round->stops.front();
            m_ways.ExpectRoute(actor.spot, *home.place, home.spot, m_setting.progress, Done(), at);
        }
    }
}

// ---- Acting

void Play::Act(const std::string& clip, const Source& who)
{
    Actions acts, rests;
    for (const std::string& name : Words(who.text)) {
        const Cast::Person& person = *OnStage(name, who).person;
        if (m_names.Has("once-animation", clip)) {
            acts.push_back(person.Do(who, "RoleAnimationOnce", {{"anim", clip}}));
        } else {
            acts.push_back(person.Do(who, "RoleAnimation", {{"anim", clip}, {"waitTime", LoopTime}}));
            rests.push_back(person.Do(who, "RoleAnimationIdle"));
        }
    }
    ShowView(who);
    Show(std::move(acts));
    Show(std::move(rests));
    Tell(clip + ": " + who.text);
}

// "Marlo letter"; "Marlo" alone puts away what Marlo holds.
void Play::Hold(const Source& what)
{
    const std::vector<std::string> words = Words(what.text);
    if (words.empty() || words.size() > 2)
        what.Fail("say who holds what");
    const Cast::Person& person = *OnStage(words[0], what).person;
    Actions together{person.PutAway(what)};
    if (words.size() == 2) {
        m_names.Expect("held thing", what.WithText(words[1]));
        together.push_back(person.Do(what, "RoleLoadItem", {{"item", words[1]}}));
    }
    m_story.Then(std::move(together)); // the dialogue box stays open
}

// ---- Speaking

// `how` is a name, perhaps followed by a mood and by a clip.
void Play::Say(const std::vector<std::string>& how, const Source& line)
{
    const Actor& actor = OnStage(how.front(), line);
    size_t mood = 0;
    std::string gesture;
    for (const std::string& word : std::span(how).subspan(1)) {
        const auto named = std::ranges::find(Cast::Moods, word, [](auto one) { return engine::ToLower(one); });
        if (named != Cast::Moods.end())
            mood = size_t(named - Cast::Moods.begin());
        else if (m_names.Has("animation", word))
            gesture = word;
        else
            line.Fail("'" + word + "' is neither a mood nor a clip");
    }

    ShowView(line);
    const std::string key = Format("Line_{0}_{1}", m_setting.name, m_texts.members.size() + 1);
    m_texts.members.push_back({key, line});
    m_printed += Format("    {0}: {1}\n", how.front(), line.text);

    Actions together = EndGesture(line);
    if (!std::exchange(m_isBoxOpen, true))
        together.push_back(OpenBox(actor, Cast::Moods[mood], line));
    together.push_back(BeginGesture(actor, gesture.empty() ? Gestures[mood] : gesture, line));
    together.push_back(actor.person->Do(
        line, "FsmDialog", {{"dialogTxt", key}, {"speekPos", Sides[SideOf(actor)]}, {"headName", Cast::Moods[mood]}}));
    m_story.Then(std::move(together));
}

// The first speaker appears on the side on which they stand.
Value Play::OpenBox(const Actor& speaker, std::string_view mood, const Source& at)
{
    m_portraits = {};
    m_lastSide = size_t(speaker.slot % 2);
    m_portraits[m_lastSide] = speaker.person;
    const std::string slot = m_lastSide ? "R1" : "L1";
    return Action(at, "FsmDialogList", {{"role" + slot, speaker.person->role}, {"head" + slot + "Name", mood}});
}

// A new speaker faces the last one.
size_t Play::SideOf(const Actor& speaker)
{
    if (m_portraits[m_lastSide] != speaker.person)
        m_lastSide = 1 - m_lastSide;
    m_portraits[m_lastSide] = speaker.person;
    return m_lastSide;
}

// It never holds the line up.
Value Play::BeginGesture(const Actor& actor, std::string_view clip, const Source& at)
{
    if (m_names.Has("once-animation", std::string(clip)))
        return actor.person->Do(at, "RoleAnimationOnce", {{"anim", clip}, {"finishImmediately", true}});
    m_gesturing = actor.person;
    return actor.person->Do(at, "RoleAnimation", {{"anim", clip}, {"waitTime", 0}});
}

Play::Actions Play::EndGesture(const Source& at)
{
    if (const Cast::Person* person = std::exchange(m_gesturing, nullptr))
        return {person->Do(at, "RoleAnimation", {{"anim", "idle"}, {"waitTime", 0}})};
    return {};
}

void Play::CloseBox()
{
    if (!std::exchange(m_isBoxOpen, false))
        return;
    const Source& lastLine = m_texts.members.back().value;
    Actions together = EndGesture(lastLine);
    together.push_back(Action(lastLine, "FsmDialogClose"));
    m_story.Then(std::move(together));
}

} // namespace fernhill::content
