/*
 * Turns the written cast into templates for the game: portraits, idle scripts, remarks and the
 * set-up scripts of the maps. The constructor handles one person at a time, and reads the rounds
 * before it builds the idle scripts from them. The set-up scripts follow when all people are
 * known, since they start everybody who has a round on the map. Scripts are lists of named states,
 * and the names tie them together: AddChoiceByProgress leads to "Since N" and "Never", which its
 * callers must add.
 */
#include "content/stories/Cast.h"

#include "content/town/TownNodes.h"
#include "engine/base/values/Text.h"

#include <algorithm>

namespace fernhill::content {

using engine::Format;
using engine::ToText;
using engine::Value;

namespace {

constexpr float StrollSpeed = 1.5f;
constexpr float WorkTime = 6, ShortestRest = 2, LongestRest = 7, RemarkTime = 3.5f; // seconds
constexpr float PortraitWidth = 510, PortraitHeight = 740;

// States that lead to "Since N" for the latest of the steps that the player has reached, else to "Never".
void AddChoiceByProgress(StateList& script, const std::vector<Progress>& steps, const Source& at)
{
    // Asks from the last step down, so the steps must be written in ascending order. With three
    // steps, "Ask 2" leads to "Since 2" or on to "Ask 1", and "Ask 0" ends in "Never". Without
    // steps no state is added.
    for (size_t i = steps.size(); i-- > 0;) {
        const Value compare = Action(at, "FsmChapterProgressCompare",
                                     {{"chapter", steps[i].chapter},
                                      {"majorProgress", steps[i].step},
                                      {"equal", "reached"},
                                      {"greaterThan", "reached"}});
        script.Add("Ask " + ToText(i), {compare},
                   {{"reached", "Since " + ToText(i)}, {"finished", i ? "Ask " + ToText(i - 1) : "Never"}});
    }
}

} // namespace

Value PointValue(Vec2 point)
{
    return Value::List({point.x, point.y});
}

std::vector<std::string> Words(std::string_view text)
{
    std::vector<std::string> words = engine::Split(text, ' ');
    // Several spaces in a row leave empty words, which would upset the word count of a stop.
    std::erase(words, "");
    return words;
}

// ---- One person

const Cast::Round* Cast::Person::RoundAt(int map, Progress now) const
{
    // The last match wins, so the rounds must be in order of progress. Null means that the person
    // has no round on this map yet.
    const Round* latest = nullptr;
    for (const Round& round : rounds) {
        if (round.map == map && !(now < round.from))
            latest = &round;
    }
    return latest;
}

Value Cast::Person::Do(const Source& at, std::string_view action, std::initializer_list<Value::Member> fields) const
{
    Value done = Action(at, action, fields);
    done.Set("role", role);
    return done;
}

Value Cast::Person::Walk(const Source& at, Vec2 to, float speed, std::string_view clip) const
{
    return Do(at, "RoleMove", {{"target", PointValue(to)}, {"speed", speed}, {"moveAnim", clip}, {"isRouting", true}});
}

Value Cast::Person::TurnInwards(const Source& at, int slot) const
{
    // Even and odd slots look in opposite directions, so the first two visitors of a place don't
    // face the same way.
    return Do(at, "RoleLookAt", {{"dir", PointValue(slot % 2 ? Vec2{-1, 1} : Vec2{1, -1})}});
}

Value Cast::Person::PutAway(const Source& at) const
{
    // Doesn't go through Do, which would set the role without the "$" that is passed here.
    return Action(at, "RoleDestroyItem", {{"role", "$" + role}});
}

// ---- All of them

Cast::Cast(const Source& written, const Places& places, const Ways& ways, Names& names, Source& texts)
    : m_places(places), m_ways(ways), m_names(names)
{
    // The order of the people matters: whoever is read first gets the lower slot at a shared
    // place.
    for (const auto& [name, row] : written.members) {
        row.Allow({"role", "rounds", "remarks"});
        names.Expect("role", row.Need("role"));
        Person& person = m_people.emplace_back(Person{.name = name, .role = row["role"].text, .source = row});
        for (const Member& round : row["rounds"].members)
            ReadRounds(round, person);

        texts.members.push_back({person.role + "_Simple", row["role"].WithText(name)});
        AddPortraits(person);
        AddRemarks(person, texts);
        for (const Places::Map& map : places.Maps())
            AddIdleScript(person, map.index);
    }
    for (const Places::Map& map : places.Maps())
        AddSetUpScripts(map, written);
}

const Cast::Person* Cast::Find(std::string_view name) const
{
    const auto found = std::ranges::find(m_people, name, &Person::name);
    return found == m_people.end() ? nullptr : &*found;
}

void Cast::AddPortraits(const Person& person)
{
    // The template is named after the role and the mood, while its sprite goes by the person's
    // name.
    for (const std::string_view mood : Cast::Moods) {
        const std::string sprite = Format("Folk_{0}_{1}", person.name, mood);
        m_names.Expect("picture", person.source["role"].WithText(sprite));
        Value& tree = m_templates.emplace_back(Fields({{"name", person.role + std::string(mood)}, {"layer", "UI"}}));
        AddComponent(tree, "RectTransform", Fields({{"size", Numbers({PortraitWidth, PortraitHeight})}}));
        AddComponent(tree, "Image", Fields({{"sprite", sprite}, {"touches", false}}));
    }
}

// ---- Idle rounds

// Stops are written "Place clip" or "Place clip thing". Those of one map make a round, and "Place away" ends it.
void Cast::ReadRounds(const Member& written, Person& person)
{
    // One entry may name places on several maps. Its stops are sorted into a round for each map,
    // all starting at the same progress.
    const Progress from = Progress::Read(written.name, written.value);
    std::map<int, Round> rounds;
    for (const Source& line : written.value.Items()) {
        const std::vector<std::string> words = Words(line.text);
        if (words.size() < 2 || words.size() > 3)
            line.Fail("a stop is a place, a clip and perhaps a thing");
        const Place& place = m_places.Any(line.WithText(words[0]));
        // try_emplace keeps a round that is already there, so stops on one map join up even when
        // stops on another stand between them.
        Round& round = rounds.try_emplace(place.map, Round{.from = from, .stops = {}, .map = place.map}).first->second;
        // The round exists by now. If "away" is all that is written for a map, its round stays
        // without stops, and AddRound hides the person there.
        if (words[1] == "away")
            continue;
        // The slot is the person's place in the list of visitors, which lasts for the whole cast:
        // the first to be read gets 0, the next 1, and a person who returns in a later round keeps
        // the same slot.
        std::vector<std::string>& visitors = m_visitors[&place];
        if (!std::ranges::count(visitors, person.name))
            visitors.push_back(person.name);
        const int slot = int(std::ranges::find(visitors, person.name) - visitors.begin());
        const Stop& stop = round.stops.emplace_back(
            Stop{&place, m_ways.StandAt(place, slot), slot, words[1], words.size() == 3 ? words[2] : "", line});
        m_names.Expect("animation", line.WithText(stop.clip));
        m_names.Expect("held thing", line.WithText(stop.thing));
        // Every stop is checked against the round's first one, not against the stop before it.
        m_ways.ExpectRoute(round.stops.front().spot, place, stop.spot, from, {}, line);
    }
    if (rounds.empty())
        written.value.Fail("a round needs stops");
    for (auto& [map, round] : rounds)
        person.rounds.push_back(std::move(round));
}

void Cast::AddIdleScript(const Person& person, int map)
{
    // The two lists stay parallel, since "Since N" must lead to the round whose start is step N.
    std::vector<const Round*> rounds;
    std::vector<Progress> steps;
    for (const Round& round : person.rounds) {
        if (round.map == map) {
            rounds.push_back(&round);
            steps.push_back(round.from);
        }
    }
    if (rounds.empty())
        return;
    StateList script;
    AddChoiceByProgress(script, steps, person.source);
    for (size_t i = 0; i < rounds.size(); ++i)
        AddRound(script, person, *rounds[i], "Since " + ToText(i));
    script.Add("Never", {person.Do(person.source, "RoleActive", {{"active", false}})});
    // The map with index 0 gets no suffix, index 1 gets "2".
    m_templates.push_back(script.ToTemplate("Idle_" + person.role + (map ? ToText(map + 1) : "")));
}

// Somebody whom a scene has left standing rests a moment, and then walks to the round's first stop.
void Cast::AddRound(StateList& script, const Person& person, const Round& round, const std::string& state) const
{
    if (round.stops.empty())
        return script.Add(state, {person.Do(person.source, "RoleActive", {{"active", false}})});
    const Stop& home = round.stops.front();
    const auto rest = [](const Source& at) {
        return Action(at, "RandomWait", {{"min", ShortestRest}, {"max", LongestRest}});
    };
    // Placing the person is step 0 and is left out of the repetition below.
    LinearScript::Steps steps{
        {person.Do(home.at, "RoleSetPosition", {{"pos", PointValue(home.spot)}, {"onlyIfHidden", true}})}};
    for (const auto& [place, spot, slot, clip, thing, at] : round.stops) {
        steps.push_back({rest(at)});
        steps.push_back({person.Walk(at, spot, StrollSpeed)});
        steps.push_back({person.TurnInwards(at, slot)});
        // The thing is taken up in the same state as the turn, before the clip starts, and put
        // away after the return to idle.
        if (!thing.empty())
            steps.back().push_back(person.Do(at, "RoleLoadItem", {{"item", thing}}));
        // A once-animation gets no duration; any other clip is given WorkTime, which is 6 seconds.
        steps.push_back({m_names.Has("once-animation", clip)
                             ? person.Do(at, "RoleAnimationOnce", {{"anim", clip}})
                             : person.Do(at, "RoleAnimation", {{"anim", clip}, {"waitTime", WorkTime}})});
        steps.push_back({person.Do(at, "RoleAnimationIdle")});
        if (!thing.empty())
            steps.push_back({person.PutAway(at)});
    }
    const auto name = [&](size_t i) { return i ? Format("{0}.{1}", state, i) : state; };
    // After the last step the script goes back to step 1. A single stop without a thing makes six
    // steps, from "Since 0" to "Since 0.5", and the last leads to "Since 0.1".
    for (size_t i = 0; i < steps.size(); ++i)
        script.Add(name(i), steps[i], {{"finished", name(i + 1 < steps.size() ? i + 1 : 1)}});
}

// ---- Reactions and set-up

void Cast::AddRemarks(const Person& person, Source& texts)
{
    // As with the rounds, the phases must be written in order of progress.
    const std::vector<Member>& phases = person.source["remarks"].members;
    std::vector<Progress> steps;
    for (const auto& [from, lines] : phases)
        steps.push_back(Progress::Read(from, lines));

    StateList script;
    AddChoiceByProgress(script, steps, person.source);
    // Runs on through all phases, so that no two lines of a person share a key: after two lines in
    // the first phase, the next phase starts with 3.
    int count = 0;
    for (size_t i = 0; i < phases.size(); ++i) {
        // A key serves as text key, event and state name at once. RandomEvent picks one of the
        // events, and the choice of that name leads to the state that says the line.
        Value events = Value::List(), choices = Value::Object();
        for (const Source& line : phases[i].value.Items()) {
            const std::string key = Format("Remark_{0}_{1}", person.role, ++count);
            texts.members.push_back({key, line});
            events.Add(key);
            choices.Set(key, key);
            script.Add(key,
                       {person.Do(line, "RoleDialog", {{"dialog", key}, {"showTime", RemarkTime}}),
                        Action(line, "Wait", {{"time", RemarkTime}})},
                       {{"finished", "Never"}});
        }
        script.Add("Since " + ToText(i), {Action(phases[i].value, "RandomEvent", {{"events", events}})},
                   choices.Members());
    }
    // Reached before the first phase and also after a spoken line, so the object is removed either
    // way.
    script.Add("Never", {Action(person.source, "DestroyObject")});
    m_templates.push_back(script.ToTemplate("Remark_" + person.role));
}

// Every chapter of a map gets both scripts. The idle scripts know who is where at which step.
void Cast::AddSetUpScripts(const Places::Map& map, const Source& at)
{
    StateList script;
    if (!map.states.empty()) {
        // A single step, so the choice is between "Since 0" and "Never": the states are shown from
        // step 1 of chapter statesFrom on.
        AddChoiceByProgress(script, {{map.statesFrom, 1}}, at);
        const auto show = [&](bool isVisible) {
            return Action(at, "SceneItemVisible", {{"name", map.states}, {"visible", isVisible}});
        };
        // Loaded anew, since a skipped scene may have left other states.
        script.Add("Since 0", {show(false), show(true)}, {{"finished", "Never"}});
        // Both branches meet here, so the people are started whether or not the map's states are
        // shown.
        script.Add("Never", {}, {{"finished", "Idle 0"}});
    }
    int count = 0; // one a state, and so one a frame
    for (const Person& person : m_people) {
        // The same condition by which AddIdleScript makes a script, so nobody is started on a map
        // without one.
        if (!std::ranges::count(person.rounds, map.index, &Round::map))
            continue;
        script.Add("Idle " + ToText(count), {person.Do(person.source, "RoleStartIdle")},
                   {{"finished", "Idle " + ToText(count + 1)}});
        ++count;
    }
    // The last person leads to this name. With nobody on the map it is "Idle 0", so "Never" still
    // has a state to go to.
    script.Add("Idle " + ToText(count), {Action(at, "DestroyObject")});
    // The same script is stored under both names for each chapter, the last one included.
    for (int chapter = map.firstChapter; chapter <= map.lastChapter; ++chapter) {
        for (const char* name : {"FSMLoginChapter", "FSMRetFromGameChapter"})
            m_templates.push_back(script.ToTemplate(name + ToText(chapter)));
    }
}

// Lists the lines as plain text by person, each with the progress from which it can be heard.
std::string Cast::Remarks() const
{
    std::string text;
    for (const Person& person : m_people) {
        text += "\n" + person.name + "\n";
        for (const auto& [from, lines] : person.source["remarks"].members) {
            for (const Source& line : lines.Items())
                text += Format("    from {0}: {1}\n", from, line.text);
        }
    }
    return text;
}

} // namespace fernhill::content
