#include "content/Motions.h"
#include "framework/data/GameSerialization.h"
#include "support/TemporaryFolder.h"
#include "ui/animation/AgileTest.h"

#include <fstream>

namespace fernhill::content {
namespace {

const std::filesystem::path Content = FERNHILL_ROOT "/content/motions";

class MotionsTest : public AgileTest {
protected:
    template <class T>
    static void Read(const Motions& motions, const char* table, std::vector<T>& rows)
    {
        rows = FromRecordJson<JsonTemplate<T>>(motions.Tables().at(table).ToJson())->values;
    }

    void Load(const std::filesystem::path& folder)
    {
        Names names;
        const Motions motions(folder, names);
        Read(motions, "TweenerPos", tables.pos);
        Read(motions, "TweenerScale", tables.scale);
        Read(motions, "TweenerRotate", tables.rotate);
        Read(motions, "TweenerAlpha", tables.alpha);
        Read(motions, "TweenerColor", tables.color);
        Read(motions, "WindowSchema", tables.windows);
        Read(motions, "Agile", tables.agiles);
    }
};

// A motion that can't be played, or never ends, would hold up whoever waits for it.
TEST_F(MotionsTest, EveryMotionOfTheGamePlaysToItsEnd)
{
    Load(Content);
    std::vector<std::string> names;
    for (const Agile& agile : tables.agiles)
        names.push_back(agile.Name);
    Publish();
    for (const std::string& name : names) {
        SCOPED_TRACE(name);
        Node& node = Build(R"({"name": "Object", "components": [{"type": "CanvasGroup"}, {"type": "UIAgileObject"}]})");
        bool over = false;
        node.Get<UIAgileObject>()->MoveFromTo({}, {300, 300}).OnAllComplete([&] { over = true; }).Play(name);
        for (int i = 0; i < 50 && !over; ++i)
            Step();
        EXPECT_TRUE(over);
        node.Destroy();
    }
    EXPECT_EQ(log, std::vector<std::string>());
}

TEST_F(MotionsTest, WindowsSpringOpenAndFadeAway)
{
    Load(Content);
    Publish();
    UIWindowAnimation::DefaultAnimation = "20211130022507960UIStage";
    Node& node = Build(
        R"({"name": "Window", "components": [{"type": "CanvasGroup"}, {"type": "UIWindowAnimation", "UseDefaultAnimation": true}]})");
    const auto window = node.Get<UIWindowAnimation>();
    const auto group = node.Get<CanvasGroup>();
    std::vector<double> overs;
    window->BindWindow();
    window->OnWindowPlayOver.Add([&] { overs.push_back(frame.Time().Time()); });

    window->Play(UIWindowAnimationType::Show);
    EXPECT_FLOAT_EQ(node.Scale().x, 0.85f);
    EXPECT_FLOAT_EQ(group->Alpha(), 0);
    float largest = 0;
    for (int i = 0; i < 100 && overs.empty(); ++i) {
        frame.Step(0.01);
        largest = std::max(largest, node.Scale().x);
    }
    ASSERT_EQ(overs.size(), 1u);
    EXPECT_NEAR(overs.back(), 0.24, 0.011);
    EXPECT_NEAR(largest, 1.015f, 0.001f);
    EXPECT_EQ(node.Scale().x, 1);
    EXPECT_EQ(group->Alpha(), 1);

    window->Play(UIWindowAnimationType::Hide);
    Step(3);
    EXPECT_EQ(overs.size(), 2u);
    EXPECT_EQ(group->Alpha(), 0);
}

TEST_F(MotionsTest, AMistakeIsShownWhereItStands)
{
    const std::pair<const char*, const char*> cases[] = {
        {"motions: {A: {time: 1, jump: 3}}", "a step knows no 'jump'"},
        {"motions: {A: {move: [1, 2]}}", "'move' needs a time"},
        {"motions: {A: {time: fast, move: [1, 2]}}", "'fast' is no number"},
        {"motions: {A: {time: 1, move: [1, 2], place: [1, 2]}}", "another part of this step changes already"},
        {"motions: {A: {time: 1, ease: OutBeck, scale: 2}}", "there is no ease 'OutBeck'"},
        {"motions: {A: {time: 1, scale: 2, end: {Sign: B}}}", "there is no motion 'B'"},
        {"motions: {A: [{time: 1, scale: 2, loop: true}, {time: 1, fade: 0}]}", "nothing can follow a step that loops"},
        {"windows: {UIShop: {show: B}}", "there is no motion 'B'"},
        {"windows: {UIShop: {parts: {Sign: {idle: B}}}}", "there is no motion 'B'"},
    };
    const tests::TemporaryFolder folder;
    for (const auto& [text, mistake] : cases) {
        SCOPED_TRACE(text);
        std::ofstream(folder.Path() / "some.yaml") << "# a line\n" << text;
        std::string what;
        try {
            Names names;
            const Motions motions(folder.Path(), names);
            names.Check();
        } catch (const GameError& error) {
            what = error.what();
        }
        EXPECT_NE(what.find("some.yaml:2: "), std::string::npos) << what;
        EXPECT_NE(what.find(mistake), std::string::npos) << what;
    }
}

} // namespace
} // namespace fernhill::content
