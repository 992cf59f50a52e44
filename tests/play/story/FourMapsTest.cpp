#include "framework/data/GameSerialization.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/story/runtime/ScriptVariables.h"
#include "support/MissionPlayer.h"
#include "support/TestPackage.h"

namespace fernhill::tests {
namespace {

constexpr const char *Tables = "datas/gamedatas", *Scenes = "map/buildres_static", *Scripts = "map/mapstory";

constexpr char EmptyScript[] =
    R"({"name": "NAME", "components": [{"type": "Script", "plan": {"states": [{"name": "1"}]}}]})";

// The other new missions have no story; there the start of the next one changes the map.
constexpr char JourneyToMap3[] = R"({"name": "Story_21-1-1", "components": [{"type": "Script", "plan": {"states": [
    {"name": "1", "actions": [{"action": "WaitForFlag", "flag": "$storyStart"}], "on": {"finished": "2"}},
    {"name": "2", "actions": [{"action": "FsmStoryStart"}], "on": {"finished": "3"}},
    {"name": "3", "actions": [{"action": "FsmChangeMap", "id": 3}], "on": {"finished": "4"}},
    {"name": "4", "actions": [{"action": "FsmStoryFinish"}]}]}}]})";

// The tale ends on the second of the four maps. Here two copies of it are the others, and the chapters in which the
// player moves on have missions.
class FourMaps : public testing::Test {
protected:
    FourMaps()
    {
        AddMap(1, 16, 21);
        AddMap(2, 22, 39);
        AddScripts(42, 42);
        AddMissions({{14, 1}, {15, 1}, {15, 2}, {16, 1}, {21, 1}, {21, 2}, {22, 1}, {39, 1}});
        AddJourney();
    }

    std::string Shipped(const char* bundle, const std::string& entry) const
    {
        return std::string(Archive::Open(m_shipped / (std::string(bundle) + ".bundle"))->Text(entry));
    }

    void AddMap(int index, int firstChapter, int lastChapter)
    {
        const std::string number = ToText(index), name = MultiMapManager::m_mapScenes[size_t(index)];
        std::string scene = Replace(Shipped(Scenes, "Map.prefab"), R"({"name":"Map",)", R"({"name":")" + name + "\",");
        scene = Replace(scene, R"("specificMap":0)", R"("specificMap":)" + number);
        scene = Replace(scene, R"("chapterLimitMin":1,"chapterLimitMax":10)",
                        Format(R"("chapterLimitMin":{0},"chapterLimitMax":{1})", firstChapter, lastChapter));
        std::map<std::string, std::string> entries{{name + ".prefab", scene}};
        for (const std::string text : {"area", "area_detail", "area_routing"})
            entries["Map/Routing/" + text + number + ".json"] = Shipped(Scenes, "Map/Routing/" + text + "0.json");
        entries["PatrolManager" + number + ".prefab"] =
            Replace(Shipped(Scenes, "PatrolManager0.prefab"), "PatrolManager0", "PatrolManager" + number);
        m_package.Put(Scenes, entries);

        AddScripts(firstChapter, lastChapter);
    }

    // Set-up scripts that place nobody.
    void AddScripts(int firstChapter, int lastChapter)
    {
        std::map<std::string, std::string> scripts;
        for (int chapter = firstChapter; chapter <= lastChapter; ++chapter) {
            for (const std::string script : {"FSMLoginChapter", "FSMRetFromGameChapter"})
                scripts[script + ToText(chapter) + ".prefab"] = Replace(EmptyScript, "NAME", script + ToText(chapter));
        }
        m_package.Put(Scripts, scripts);
    }

    template <class Row>
    void AddRows(const std::vector<Row>& rows)
    {
        const std::string entry = std::string(RecordName<Row>()) + ".json";
        auto table = FromRecordJson<JsonTemplate<Row>>(Shipped(Tables, entry)).value();
        table.values.insert(table.values.end(), rows.begin(), rows.end());
        m_package.Put(Tables, {{entry, ToRecordJson(table)}});
    }

    void AddMissions(const std::vector<std::pair<int, int>>& steps)
    {
        std::vector<GenData::Map_Mission> missions;
        std::vector<GenData::MissionTest> changes;
        std::vector<GenData::MissionMinorTest> minorChanges;
        for (const auto& [chapter, step] : steps) {
            missions.push_back({.m_chapter = chapter,
                                .m_icon = "House_Station",
                                .m_id = ToText(step) + ",1",
                                .m_needStar = 1,
                                .m_reward = "3,0,1"});
            changes.push_back({chapter, step, "-1", "-1", "-1", "-1", "-1"});
            minorChanges.push_back({chapter, step, 1, "-1", "-1", "-1", "-1", "-1"});
        }
        AddRows(missions);
        AddRows(changes);
        AddRows(minorChanges);
    }

    void AddJourney()
    {
        m_package.Put(Scripts, {{"Story_21-1-1.prefab", JourneyToMap3},
                                {"Story_21-1-1E.prefab",
                                 Replace(Shipped(Scripts, "Story_1-1-1E.prefab"), "Story_1-1-1E", "Story_21-1-1E")}});
    }

    const std::filesystem::path m_shipped = Files::ContentFolder();
    TestPackage m_package{m_shipped};
    const ScopedVariable m_content{"FERNHILL_CONTENT", m_package.Path()};
};

struct Place {
    int chapter, step, map, openMaps;
    friend bool operator==(const Place&, const Place&) = default;
    friend void PrintTo(const Place& place, std::ostream* out)
    {
        *out << place.chapter << '-' << place.step << " on map " << place.map << " of " << place.openMaps;
    }
};

Place Here()
{
    const MissionManager& missions = *MissionManager::Instance;
    return {missions.CurrentChapter(), missions.MajorProgress(), MultiMapManager::Instance->GetCurrentMapIndex(),
            MultiMapManager::GetTotalOpenMapNum()};
}

TEST_F(FourMaps, MissionsLeadFromMapToMapAndThePlayerCanGoBackToEach)
{
    Game game;
    MissionPlayer player(game);
    std::vector<Place> places;
    for (const int chapter : {14, 21, 39}) {
        player.JumpTo(chapter, 1);
        player.WaitUntilIdle();
        places.push_back(Here());
        while (!MissionManager::Instance->CurrentMissions().empty()) {
            player.Afford(player.Next());
            player.StartNext();
            game.Run(6); // it may have to change the map first
            player.WaitUntilIdle();
            places.push_back(Here());
        }
    }
    EXPECT_EQ(places, (std::vector<Place>{{14, 1, 0, 2},
                                          {15, 1, 0, 2},
                                          {15, 2, 0, 3},
                                          {16, 1, 1, 3},
                                          {17, 1, 1, 3},
                                          {21, 1, 1, 3},
                                          {21, 2, 2, 4},
                                          {22, 1, 2, 4},
                                          {23, 1, 2, 4},
                                          {39, 1, 2, 4},
                                          {39, 2, 2, 4}}));

    for (const int map : {1, 0, 3, 2}) {
        player.Tap("UIHud/m_buttonMap");
        game.Click("UIWorldMap/DestPos_" + ToText(map));
        game.Run(6);
        player.WaitUntilIdle();
        EXPECT_EQ(MultiMapManager::Instance->GetCurrentMapIndex(), map);
        EXPECT_TRUE(MapGlobal::MapEnable);
        if (map == 3) // as it is after the introduction, not as on the first evening
            EXPECT_EQ(ScriptVariables::Global().Get<Ref<Node>>("LoginFsm")->Name(), "FSMLoginChapter42");
    }
}

} // namespace
} // namespace fernhill::tests
