#include "content/stories/Play.h"

#include "game/city/routing/IsoGrid.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace fernhill::content {

using engine::Value;

namespace {

// Seconds
constexpr float CameraTime = 0.9f, DebrisTime = 1.1f, NameTime = 1.1f, AttachTime = 1.2f, BannerTime = 1.8f,
                TrainTime = 6;

constexpr float BelowStep = 225;  // the camera looks this far below a place, so that it shows above the dialogue box
constexpr float AboveStep = 60;   // below a chapter's banner, what was mended stands in the middle
constexpr float AllAround = 1.3f; // of the usual view: the chapter's other places are seen, too
constexpr float BelowFeet = 140;  // and at least this far below those who stand there
constexpr float WideRise = 165;   // so much higher on a landscape screen, where the dialogue box is low
constexpr float InView = 260;     // what is this near to the middle of the screen needs no camera move

float Distance(const Place& a, const Place& b)
{
    return std::hypot(a.position[0].AsFloat() - b.position[0].AsFloat(),
                      a.position[1].AsFloat() - b.position[1].AsFloat());
}

} // namespace

Play::Play(Setting setting, const Source& at, const Source& beats, const Theatre& theatre)
    : m_setting(std::move(setting)),
      m_places(theatre.places),
      m_ways(theatre.ways),
      m_cast(theatre.cast),
      m_names(theatre.names)
{
    m_stage = m_shown = m_setting.change.Subject();
    Begin(at);
    for (const Source& line : beats.items)
        Beat(line);
    if (!m_hasChanged)
        Change(at);
    End(at);
}

std::vector<Value> Play::Templates() const
{
    const std::string name = "Story_" + m_setting.name;
    return {m_story.ToTemplate(name), m_skip.ToTemplate(name + "S"), m_end.ToTemplate(name + "E")};
}

void Play::Begin(const Source& at)
{
    if (m_setting.isMission)
        Show({Action(at, "WaitForFlag", {{"flag", "$storyStart"}})});
    Show({Action(at, "FsmStoryStart")});
    m_skip.Then({Action(at, "FsmStorySkip")});
    if (m_setting.opensChapter)
        Banner("NewChapter", m_setting.opensChapter, at);
}

void Play::End(const Source& at)
{
    ExpectWaysHome(at);
    if (m_setting.nextMap)
        Apply({Action(at, "FsmChangeMap", {{"id", m_setting.nextMap}})});
    if (m_setting.endsChapter) {
        const std::vector<const Place*>& gone = m_setting.change.clearJungle;
        const bool hasLeft = std::ranges::any_of(gone, [](const Place* one) { return one->train.has_value(); });
        if (const Place* place = m_setting.change.Subject(); place && !m_setting.nextMap && !hasLeft)
            Show({Action(at, "CameraTween",
                         {{"position", Value::List({place->position[0], place->position[1].AsFloat() + AboveStep})},
                          {"wide", Value::List({m_setting.chapterMiddle.x, m_setting.chapterMiddle.y + AboveStep})},
                          {"time", CameraTime}}),
                  Action(at, "FsmZoomCamera", {{"zoomTo", AllAround}, {"time", AllAround - 1}})});
        Banner("ChapterComplete", m_setting.endsChapter, at);
        Apply({Action(at, "FsmChapterEnd", {{"chapter", m_setting.endsChapter}})});
    }
    Actions last{Action(at, "FsmStoryFinish")};
    if (m_setting.endsChapter && !m_setting.nextMap) // from the view of all around
        last.insert(last.begin(), Action(at, "FsmZoomCamera"));
    Show(last);
    m_skip.Then({Action(at, "FsmStorySkipFinish")});
    m_end.Then({Action(at, "InitFsm"), Action(at, "DestroyObject")});
}

// A beat, a clip, or somebody who speaks. Other names are actions; those of one line run together.
void Play::Beat(const Source& line)
{
    static const std::map<std::string, void (Play::*)(const Source&)> beats{
        {"look", &Play::Look},   {"change", &Play::Change},       {"name", &Play::Name},
        {"pause", &Play::Pause}, {"variables", &Play::Variables}, {"at", &Play::At},
        {"here", &Play::Here},   {"walk", &Play::Walk},           {"run", &Play::Run},
        {"leave", &Play::Leave}, {"board", &Play::Board},         {"hold", &Play::Hold},
    };
    Actions together;
    for (const Member& part : line.Named()) {
        const std::vector<std::string> words = Words(part.name);
        if (const auto beat = beats.find(part.name); beat != beats.end())
            (this->*beat->second)(part.value);
        else if (m_names.Has("animation", part.name))
            Act(part.name, part.value);
        else if (!words.empty() && m_cast.Find(words.front()))
            Say(words, part.value);
        else if (!part.name.empty() && std::isupper(part.name.front()))
            FollowWrittenWalk(together.emplace_back(WrittenAction(part, m_names)), part.value);
        else
            part.value.Fail("there is no beat '" + part.name + "'");
    }
    const bool isForAll = line.Find("FsmAddCoin") || line.Find("FsmDestroyEffect"); // also when it is skipped
    isForAll ? Apply(std::move(together)) : Show(std::move(together));
}

// ---- Beats

void Play::Look(const Source& target)
{
    const Place* place = target.text.empty() ? m_setting.change.Subject() : &m_places.Any(target);
    if (!place)
        target.Fail("nothing changes in this scene: say what to look at");
    m_shown = place;
    ShowView(target);
}

void Play::Change(const Source& at)
{
    if (std::exchange(m_hasChanged, true))
        at.Fail("the map has changed already");
    const MapChange& change = m_setting.change;
    std::vector<const Place*> heaps, trains; // these leave when all the rest is done
    for (const Place* place : change.clearJungle)
        (place->train ? trains : heaps).push_back(place);
    ChangeDebris(heaps, "FsmClearJungle", at);
    for (const Place* place : change.showBuilding)
        Apply({Action(at, "FsmShowBuilding", {{"groupId", place->id}})});
    for (const Place* place : change.building)
        Mend(*place, at);
    for (const auto& [place, number] : change.buildingAttach) {
        LookAt(*place, at);
        Apply({Action(at, "FsmUnlockBuildingAttach", {{"buildingGroup", place->id}, {"id", number}})});
        Wait(AttachTime, at);
    }
    ChangeDebris(trains, "FsmClearJungle", at);
    ChangeDebris(change.showJungle, "FsmShowJungle", at);
    if (change.Subject())
        Tell("the place changes");
}

// The ruin becomes a building, everybody cheers, and the player chooses its look. A skip leaves only the choice.
void Play::Mend(const Place& place, const Source& at)
{
    LookAt(place, at);
    Actions mending = MakeRoom(place, at);
    mending.push_back(Action(at, "FsmMendBuilding", {{"groupId", place.id}}));
    Show(std::move(mending));

    Value texts = Value::Object();
    texts.Set("Title", "BuildingMended" + std::to_string(place.id));
    Actions cheer{
        Action(at, "ShowScreen", {{"screen", "Mended"}, {"texts", texts}, {"time", NameTime}, {"tapEnds", true}})};
    for (const auto& [name, actor] : m_actors) {
        if (actor.place == &place)
            cheer.push_back(
                actor.person->Do(at, "RoleAnimationOnce",
                                 {{"anim", actor.slot % 2 ? "handclap" : "laugh"}, {"finishImmediately", true}}));
    }
    Show(std::move(cheer));
    Apply({Action(at, "FsmUnlockBuilding", {{"groupId", place.id}})});
    Show({Action(at, "FsmCameraBack"), CameraTo(place, at)});
}

void Play::Name(const Source& whom)
{
    constexpr std::array kinds{"Player", "Parrot", "Restaurant"};
    const auto kind = std::ranges::find(kinds, whom.text);
    if (kind == kinds.end())
        whom.Fail("the player names Player, Parrot or Restaurant");
    Apply({Action(whom, "FsmChangeName", {{"role", kind - kinds.begin()}})});
    Tell("name: " + whom.text);
}

void Play::Pause(const Source& seconds)
{
    Show({Action(seconds, "Wait", {{"time", seconds.ToValue()}})});
}

void Play::Variables(const Source& firstValues)
{
    for (const auto& [name, first] : firstValues.members)
        m_story.Declare(name, first.ToValue());
}

// ---- What beats are made of

void Play::Show(Actions together)
{
    if (!together.empty())
        CloseBox();
    m_story.Then(std::move(together));
}

void Play::Apply(Actions together)
{
    m_skip.Then(together);
    Show(std::move(together));
}

void Play::LookAt(const Place& place, const Source& at)
{
    if (!m_seen || Distance(*m_seen, place) >= InView)
        Show({CameraTo(place, at)});
}

void Play::ShowView(const Source& at)
{
    if (m_seen != m_shown)
        Show({CameraTo(*m_shown, at)});
}

Value Play::CameraTo(const Place& place, const Source& at)
{
    m_seen = &place;
    float y = place.position[1].AsFloat() - BelowStep;
    for (const auto& [name, actor] : m_actors) {
        if (actor.place == &place)
            y = std::min(y, IsoGrid::ToMap(actor.spot).y - BelowFeet);
    }
    return Action(at, "CameraTween",
                  {{"position", Value::List({place.position[0], y})},
                   {"wide", Value::List({place.position[0], y + WideRise})},
                   {"time", CameraTime}});
}

void Play::Tell(const std::string& direction)
{
    m_printed += "        (" + direction + ")\n";
}

void Play::ChangeDebris(const std::vector<const Place*>& debris, std::string_view action, const Source& at)
{
    for (const Place* place : debris) {
        const Value change = Action(at, action, {{"id", place->id}});
        if (place->train) {
            MoveTrain(*place, action == "FsmShowJungle", change, at);
            continue;
        }
        LookAt(*place, at);
        Apply({change});
        Wait(DebrisTime, at);
    }
}

// The camera waits for it, or goes a little way with it and then lets it go.
void Play::MoveTrain(const Place& place, bool isComing, const Value& change, const Source& at)
{
    const Place::Train& train = *place.train;
    if (!(isComing ? train.isSeenComing : train.isSeenLeaving))
        return Apply({change});
    const Vec2 foot{place.position[0].AsFloat(), place.position[1].AsFloat()};
    const auto cameraTo = [&](Vec2 point, float seconds) {
        return Action(at, "CameraTween", {{"position", Value::List({point.x, point.y})}, {"time", seconds}});
    };
    Show({cameraTo(foot, CameraTime)});
    Apply({change});
    Show({Action(at, "AudioPlaySound", {{"music", isComing ? "sound_TrainArrives" : "sound_TrainLeaves"}}),
          cameraTo(isComing ? foot : foot + train.camera, TrainTime)});
    m_seen = nullptr;
}

void Play::Wait(float seconds, const Source& at)
{
    Show({Action(at, "Wait", {{"time", seconds}})});
}

void Play::Banner(std::string_view screen, int chapter, const Source& at)
{
    Value texts = Value::Object();
    texts.Set("Title", "ChapterTitile_" + std::to_string(chapter));
    Show({Action(
        at, "ShowScreen",
        {{"screen", screen}, {"texts", texts}, {"sound", "sound_" + std::string(screen)}, {"time", BannerTime}})});
}

} // namespace fernhill::content
