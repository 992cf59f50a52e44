#include "content/stories/Stories.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>

namespace fernhill::content {
namespace {

using engine::Value;

class StoriesTest : public testing::Test {
protected:
    // A chapter whose second step has these missions.
    std::map<std::string, Value> Compile(const std::string& secondStep, const std::string& scenes = "")
    {
        Write("stories/tale/1.yaml", scenes);
        Write("town/Map.yaml",
              "index: 0\nchapters: [1, 1]\n"
              "buildings: {Inn: {id: 8, at: [0, 0], attachments: [Sign]}, Mill: {id: 9, at: [900, 0]}}\n"
              "debris: {Logs: {id: 5, at: [0, 9], pieces: Log}}");
        Write("stories/1.yaml", "things: {Exp: {type: 3}}\nchapter: 1\ntitle: One\nmissions:\n"
                                "  1-1: {title: A, hint: a, stars: 1, clear: Logs}\n" +
                                    secondStep + "\n  3-1: {title: Z, hint: z, stars: 1, drop: Logs}");
        Names names;
        const Stories stories(folder.Path(), {}, names);
        std::map<std::string, Value> entries;
        for (const char* bundle : {"datas/gamedatas", "map/mapstory"}) {
            for (const auto& [name, json] : stories.EntriesOf(bundle))
                entries[name] = Value::Parse(json);
        }
        return entries;
    }

    void Write(const std::string& file, std::string_view text)
    {
        std::filesystem::create_directories((folder / file).parent_path());
        std::ofstream(folder / file) << text;
    }

    static std::string ActionsOf(const Value& tree)
    {
        std::string names;
        for (const Value& state : tree["components"][0]["plan"]["states"].Items()) {
            for (const Value& action : state["actions"].Items())
                names += action["action"].AsText() + " ";
        }
        return names;
    }

    const tests::TemporaryFolder folder;
};

TEST_F(StoriesTest, AStepHoldsTheChangesOfItsMissionsAndASkipMakesThemWithoutTheShow)
{
    auto entries = Compile("  2-1: {title: B, hint: b, stars: 1, restore: Inn, attach: {Inn: 1}}\n"
                           "  2-2: {title: C, hint: c, stars: 1, restore: Mill}",
                           "1-2-1: [name: Parrot, FsmDestroyEffect: {effect: Rain}]");
    const Value& step = entries["MissionTest.json"]["values"][1];
    EXPECT_EQ(step["building"].AsText(), "8,9");
    EXPECT_EQ(step["buildingAttach"].AsText(), "8-1");
    EXPECT_EQ(ActionsOf(entries["Story_1-2-1.prefab"]),
              "WaitForFlag FsmStoryStart FsmChangeName FsmDestroyEffect CameraTween FsmMendBuilding ShowScreen "
              "FsmUnlockBuilding FsmCameraBack CameraTween "
              "FsmUnlockBuildingAttach Wait "
              "FsmStoryFinish ");
    EXPECT_EQ(ActionsOf(entries["Story_1-2-1S.prefab"]),
              "FsmStorySkip FsmChangeName FsmDestroyEffect FsmUnlockBuilding FsmUnlockBuildingAttach "
              "FsmStorySkipFinish ");
    EXPECT_EQ(ActionsOf(entries["Story_1-3-1S.prefab"]),
              "FsmStorySkip FsmShowJungle FsmChapterEnd FsmStorySkipFinish ");
}

TEST_F(StoriesTest, ALandscapeScreenLooksHigherAndSeesAWholeChapterAtItsEnd)
{
    auto entries = Compile("  2-1: {title: B, hint: b, stars: 1, restore: Inn}\n"
                           "  2-2: {title: C, hint: c, stars: 1, restore: Mill}");
    std::vector<Value> moves;
    for (const Value& state : entries["Story_1-3-1.prefab"]["components"][0]["plan"]["states"].Items()) {
        for (const Value& action : state["actions"].Items()) {
            if (action["action"].AsText() == "CameraTween")
                moves.push_back(action);
        }
    }
    ASSERT_EQ(moves.size(), 2u);
    EXPECT_GT(moves[0]["wide"][1].AsFloat(), moves[0]["position"][1].AsFloat());
    EXPECT_EQ(moves[1]["wide"][0].AsFloat(), 450) << "between the Inn and the Mill";
}

TEST_F(StoriesTest, MistakesAreToldWithTheirLine)
{
    const std::pair<std::string, std::string> cases[] = {
        {"restore: Pub", "there is no building 'Pub'"},
        {"attach: {Inn: 2}", "'Inn' has no attachment 2"},
        {"restore: Inn, after: 2-2", "there is no mission '2-2' before this one"},
        {"restore: Inn, rewards: {Gold: 1}", "'Gold' is not among the `things`"},
        {"restroe: Inn", "'restroe' means nothing here"},
    };
    for (const auto& [mistake, message] : cases) {
        try {
            Compile("  2-1: {title: B, hint: b, stars: 1, " + mistake + "}");
            ADD_FAILURE() << mistake;
        } catch (const engine::GameError& error) {
            EXPECT_EQ(error.what(), "stories/1.yaml:6: " + message);
        }
    }
}

} // namespace
} // namespace fernhill::content
