#include "content/stories/Stories.h"

#include "engine/base/values/Text.h"

#include <algorithm>

namespace fernhill::content {

using engine::Format;
using engine::Value;

namespace {

constexpr std::string_view TableBundle = "datas/gamedatas", ScriptBundle = "map/mapstory";

} // namespace

std::string Stories::Mission::Key() const
{
    return Format("{0}-{1}-{2}", chapter, major, minor);
}

Stories::Stories(const std::filesystem::path& contentFolder, Ways::WalksOf walks, Names& names)
    : m_names(names), m_places(contentFolder / "town"), m_ways(std::move(walks))
{
    std::vector<Source> files;
    for (const std::filesystem::path& file : FilesIn(contentFolder / "stories"))
        files.push_back(Source::Read(file));

    std::map<Progress, std::pair<const Source*, std::vector<Mission>>> chapters;
    for (const Source& file : files) {
        file.Allow({"chapter", "title", "reward", "npcs", "missions", "things", "scenes", "scripts"});
        std::ranges::copy(file["things"].members, std::back_inserter(m_things.members));
        if (const Source* number = file.Find("chapter")) {
            std::vector<Mission> missions = ReadMissions(number->ToInt(), file.Need("missions"));
            for (const Mission& mission : missions)
                m_ways.Note(mission.change, mission.Step());
            if (!chapters.try_emplace({number->ToInt()}, &file, std::move(missions)).second)
                number->Fail("this chapter is there already");
        }
    }
    ReadTale(contentFolder / "stories/tale");

    for (const Source& file : files) {
        AddScenes(file["scenes"]);
        for (const auto& [name, script] : file["scripts"].members)
            AddTemplate(StateMachineTemplate(name, script, names), script);
    }
    for (const auto& [start, chapter] : chapters)
        AddChapter(*chapter.first, chapter.second);
    for (const auto& [key, scene] : m_scenes)
        scene.Fail("there is no mission " + key);
    m_tale += "\n\nREMARKS\n" + m_cast->Remarks();
}

void Stories::ReadTale(const std::filesystem::path& folder)
{
    Source cast;
    for (const std::filesystem::path& file : FilesIn(folder)) {
        const Source source = Source::Read(file);
        if (file.stem() == "cast") {
            cast = source;
            continue;
        }
        for (const auto& [key, scene] : source.members) {
            if (!m_scenes.emplace(key, scene).second)
                scene.Fail("the mission " + key + " has a scene already");
        }
    }
    for (const Value& tree : m_cast.emplace(cast, m_places, m_ways, m_names, m_texts).Templates())
        AddTemplate(tree, cast);
}

// Those that belong to no mission. They have to work on the map as a new player finds it.
void Stories::AddScenes(const Source& scenes)
{
    constexpr Progress Beginning{40, 1};
    for (const auto& [name, beats] : scenes.members) {
        m_tale += "\n" + name + "\n";
        AddPlay({.name = name, .progress = Beginning}, beats, beats);
    }
}

std::vector<std::pair<std::string, std::string>> Stories::EntriesOf(std::string_view bundle) const
{
    std::vector<std::pair<std::string, std::string>> entries;
    if (bundle == TableBundle) {
        for (const auto& [name, rows] : m_rows) {
            Value table = Value::Object();
            table.Set("values", rows);
            entries.emplace_back(name + ".json", table.ToJson());
        }
    } else if (bundle == ScriptBundle) {
        for (const Value& tree : m_templates)
            entries.emplace_back(tree["name"].AsText() + ".prefab", tree.ToJson());
    }
    return entries;
}

// ---- Chapters

void Stories::AddChapter(const Source& chapter, const std::vector<Mission>& missions)
{
    const int number = chapter["chapter"].ToInt();
    AddText("ChapterTitile_" + std::to_string(number), chapter.Need("title"));
    m_tale += "\n\n==== " + chapter["title"].text + "\n";

    std::vector<std::string> npcs;
    for (const Source& npc : chapter["npcs"].Items())
        npcs.push_back(std::to_string(npc.ToInt()));
    Value& reward = AddRow("Map_ChapterReward");
    reward.Set("m_chapter", number);
    reward.Set("m_icon", Icon(missions.back()));
    reward.Set("m_reward", Things(chapter["reward"]));
    reward.Set("npc", engine::Join(npcs, ","));

    AddStepRows(missions);
    const Vec2 middle = MiddleOf(missions);
    for (const Mission& mission : missions) {
        AddMissionRows(mission, missions);
        const Source* nextMap = mission.source.Find("nextMap");
        const auto written = m_scenes.extract(mission.Key());
        const Source beats = written ? written.mapped() : Source();
        m_tale += Format("\n{0}  {1}\n", mission.Key(), mission.source["title"].text);
        AddPlay({.name = mission.Key(),
                 .isMission = true,
                 .progress = mission.Step(),
                 .change = mission.change,
                 .opensChapter = &mission == &missions.front() ? number : 0,
                 .endsChapter = &mission == &missions.back() ? number : 0,
                 .chapterMiddle = middle,
                 .nextMap = nextMap ? nextMap->ToInt() : 0},
                written ? beats : mission.source, beats);
    }
}

Vec2 Stories::MiddleOf(const std::vector<Mission>& chapter)
{
    constexpr Vec2 View{2800, 1300}; // what of them a landscape screen shows at the chapter's end
    const Place* const last = chapter.back().change.Subject();
    std::vector<Vec2> points;
    for (const Mission& mission : chapter) {
        for (const Place* const place : mission.change.building) {
            if (last && place->map == last->map)
                points.emplace_back(place->position[0].AsFloat(), place->position[1].AsFloat());
        }
    }
    while (!points.empty()) {
        Vec2 low = points.front(), high = low, sum;
        for (const Vec2 point : points) {
            low = {std::min(low.x, point.x), std::min(low.y, point.y)};
            high = {std::max(high.x, point.x), std::max(high.y, point.y)};
            sum += point;
        }
        if (high.x - low.x <= View.x && high.y - low.y <= View.y)
            return (low + high) / 2;
        const Vec2 centre = sum / float(points.size()); // what lies apart from the others is left out
        points.erase(std::ranges::max_element(points, {}, [&](Vec2 point) { return (point - centre).Length(); }));
    }
    return {};
}

// The first and the last step have one mission each: their stories open and end the chapter.
std::vector<Stories::Mission> Stories::ReadMissions(int chapter, const Source& written) const
{
    std::vector<Mission> missions;
    for (const auto& [id, source] : written.members) {
        source.Allow({"title", "hint", "icon", "after", "stars", "needs", "rewards", "clear", "drop", "show", "restore",
                      "attach", "nextMap"});
        const std::vector<std::string> numbers = engine::Split(id, '-');
        const int major = engine::ParseInt(numbers.front()).value_or(0);
        const int minor = numbers.size() == 2 ? engine::ParseInt(numbers.back()).value_or(0) : 0;
        if (major < 1 || major > 99 || minor < 1 || minor > 99)
            source.Fail("'" + id + "' is no mission id such as 3-2");
        if (missions.empty() ? major != 1 : major < missions.back().major)
            source.Fail("steps begin with 1 and stand in their order");
        missions.push_back({chapter, major, minor, source, MapChange::Read(source, m_places)});
    }
    if (missions.empty())
        written.Fail("a chapter needs missions");
    for (const Mission* end : {&missions.front(), &missions.back()}) {
        if (std::ranges::count(missions, end->major, &Mission::major) > 1)
            end->source.Fail("the first and the last step of a chapter have one mission each");
    }
    return missions;
}

void Stories::AddMissionRows(const Mission& mission, const std::vector<Mission>& all)
{
    const Source& source = mission.source;
    AddText("MissionDesc" + mission.Key(), source.Need("title"));
    AddText("MissionHint" + mission.Key(), source.Need("hint"));

    std::vector<std::string> before;
    for (const Source& id : source["after"].Items()) {
        const auto isNamed = [&](const Mission& other) {
            return other.Key() == Format("{0}-{1}", other.chapter, id.text);
        };
        if (!std::any_of(all.data(), &mission, isNamed))
            id.Fail("there is no mission '" + id.text + "' before this one");
        before.push_back(engine::Replace(id.text, "-", ","));
    }

    Value& row = AddRow("Map_Mission");
    row.Set("m_chapter", mission.chapter);
    row.Set("m_icon", Icon(mission));
    row.Set("m_id", Format("{0},{1}", mission.major, mission.minor));
    row.Set("m_prev", engine::Join(before, "|"));
    row.Set("m_needStar", source.Need("stars").ToInt());
    row.Set("m_needItem", Things(source["needs"]));
    row.Set("m_sort", &mission - all.data());
    row.Set("m_reward", Things(source["rewards"]));

    Value& change = AddRow("MissionMinorTest");
    change.Set("chapter", mission.chapter);
    change.Set("majorProgress", mission.major);
    change.Set("subProgress", mission.minor);
    mission.change.WriteTo(change);
}

// Once a step is finished only its row counts, so that holds the changes of all its missions.
void Stories::AddStepRows(const std::vector<Mission>& missions)
{
    std::map<int, MapChange> steps;
    for (const Mission& mission : missions)
        steps[mission.major].Add(mission.change);
    for (const auto& [major, change] : steps) {
        Value& row = AddRow("MissionTest");
        row.Set("chapter", missions.front().chapter);
        row.Set("majorProgress", major);
        change.WriteTo(row);
    }
}

std::string Stories::Icon(const Mission& mission)
{
    Source icon = mission.source;
    if (const Place* subject = mission.change.Subject(); subject && !mission.source.Find("icon")) {
        icon.kind = Source::Kind::Scalar;
        icon.text = subject->picture;
    } else {
        icon = mission.source.Need("icon");
    }
    m_names.Expect("picture", icon);
    return icon.text;
}

std::string Stories::Things(const Source& counts) const
{
    std::vector<std::string> items;
    for (const auto& [name, count] : counts.members) {
        const Source* thing = m_things.Find(name);
        if (!thing)
            count.Fail("'" + name + "' is not among the `things`");
        const int id = thing->Find("id") ? (*thing)["id"].ToInt() : 0;
        items.push_back(Format("{0},{1},{2}", thing->Need("type").ToInt(), id, count.ToInt()));
    }
    return engine::Join(items, ";");
}

// ---- Results

void Stories::AddPlay(Play::Setting setting, const Source& at, const Source& beats)
{
    const Play play(std::move(setting), at, beats, {m_places, m_ways, *m_cast, m_names});
    for (Value& tree : play.Templates())
        AddTemplate(std::move(tree), at);
    std::ranges::copy(play.Texts().members, std::back_inserter(m_texts.members));
    m_tale += play.Printed();
}

void Stories::AddTemplate(Value tree, const Source& at)
{
    if (!m_names.Add("template", tree["name"].AsText()))
        at.Fail("there is a script '" + tree["name"].AsText() + "' already");
    m_templates.push_back(std::move(tree));
}

void Stories::AddText(const std::string& key, const Source& text)
{
    m_texts.members.push_back({key, text});
}

Value& Stories::AddRow(const std::string& table)
{
    return m_rows[table].Add(Value::Object());
}

} // namespace fernhill::content
