#include "engine/canvas/Install.h"
#include "engine/scene/SceneTest.h"
#include "ui/effects/NumberEffect.h"
#include "ui/effects/Typewriter.h"

namespace fernhill {
namespace {

class TextEffectsTest : public SceneTest {
protected:
    void Run(int frames)
    {
        for (int i = 0; i < frames; ++i) {
            Step();
            NumberEffect::OnUpdate();
        }
    }

    Node& node = world.AddRoot("Text");
    Label& label = node.Add<Label>();
};

TEST_F(TextEffectsTest, NumbersCountFromWhatIsShown)
{
    struct Case {
        const char* shown;
        double target, old;
        std::string halfway, end;
    };
    const Case cases[]{
        {"100", 200, 0, "150", "200"},
        {"10", -10, 0, "0", "-10"},
        {"Stars", 2.5, 0, "1", "2.5"},
        {"7", 20, 10, "15", "20"},
        {"0", 9007199254740991, 0, "", "9007199254740991"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.shown);
        label.SetText(c.shown);
        int told = 0;
        NumberEffect::DONumber(label, c.target, 0.4, [&] { ++told; }, c.old);
        Run(2);
        if (!c.halfway.empty())
            EXPECT_EQ(label.Text(), c.halfway);
        Run(4);
        EXPECT_EQ(label.Text(), c.end);
        EXPECT_EQ(told, 1);
    }
}

TEST_F(TextEffectsTest, TheNewestNumberOfATextCounts)
{
    Label& other = world.AddRoot("Other").Add<Label>();
    std::string told;
    label.SetText("0");
    other.SetText("0");
    NumberEffect::DONumber(label, 100, 0.4, [&] { told += "first "; });
    NumberEffect::DONumber(other, 50, 0.2, [&] {
        told += "other ";
        NumberEffect::DONumber(other, 0, 0.2, [&] { told += "back "; }); // from inside its own completion
    });
    Run(2);
    NumberEffect::DONumber(label, 0, 0.4, [&] { told += "second "; });
    Run(6);
    EXPECT_EQ(label.Text(), "0");
    EXPECT_EQ(other.Text(), "0");
    EXPECT_EQ(told, "other back second ");

    NumberEffect::DONumber(label, 100, 0.4, [&] { told += "never "; });
    NumberEffect::DONumber(label, 7, 0, [&] { told += "never "; });
    NumberEffect::DONumber(other, 100, 0.4, [&] { told += "gone"; });
    other.GetNode().Destroy();
    Run(6);
    EXPECT_EQ(label.Text(), "7");
    EXPECT_EQ(told, "other back second gone");
}

TEST_F(TextEffectsTest, WhoWaitsForALineIsToldOnceHowItEnded)
{
    using State = TypewriterState;
    const std::vector<std::tuple<std::string, std::function<void(Typewriter&)>, State>> fates{
        {"ends", [](Typewriter&) {}, State::Completed},
        {"completed by a tap", [](Typewriter& writer) { writer.CompleteOutput(); }, State::Completed},
        {"other pace", [](Typewriter& writer) { writer.SetOutputSpeed(5); }, State::Completed},
        {"next line", [](Typewriter& writer) { writer.OutputText("Next"); }, State::Interrupted},
        {"switched off", [](Typewriter& writer) { writer.GetNode().SetActive(false); }, State::Interrupted},
        {"destroyed", [](Typewriter& writer) { writer.GetNode().Destroy(); }, State::Interrupted},
    };
    for (const auto& [fate, bring, how] : fates) {
        for (const uint8_t fadeRange : {0, 4}) {
            SCOPED_TRACE(fate + ", fade " + std::to_string(fadeRange));
            Node& line = world.AddRoot("Line");
            line.Add<Label>();
            Typewriter& writer = line.Add<Typewriter>();
            writer.SetFadeRange(fadeRange);
            std::vector<State> told;
            writer.OutputText("Good morning, Fernhill", [&](State state) { told.push_back(state); });
            Run(1);
            EXPECT_EQ(writer.State(), State::Outputting);
            bring(writer);
            Run(40);
            EXPECT_EQ(told, std::vector{how});
            if (fate != "destroyed")
                line.Destroy();
        }
    }

    Typewriter& writer = node.Add<Typewriter>();
    std::vector<State> told;
    writer.OutputText("", [&](State state) { told.push_back(state); });
    Run(1);
    node.SetActive(false);
    writer.OutputText("Nobody sees it", [&](State state) { told.push_back(state); });
    EXPECT_EQ(told, (std::vector{State::Completed, State::Completed}));
}

TEST_F(TextEffectsTest, ALineThatAnInterruptionStartsIsWritten)
{
    std::string told;
    const auto tell = [&told](std::string line) {
        return [&told, line](TypewriterState state) {
            told += line + (state == TypewriterState::Completed ? ". " : "- ");
        };
    };
    Typewriter& writer = node.Add<Typewriter>();
    writer.OutputText("First", [&](TypewriterState) { writer.OutputText("Third", tell("third")); });
    writer.OutputText("Second", tell("second"));
    Run(40);
    EXPECT_EQ(told, "second- third. ");
    EXPECT_EQ(label.Text(), "Third");
}

TEST_F(TextEffectsTest, AWriterKeepsItsPace)
{
    label.SetText("<b>Ten</b> little letters"); // 18 and two spaces
    TextMeshWriterEffect& writer = node.Add<TextMeshWriterEffect>();
    int told = 0;
    writer.onFinished = [&] { ++told; };
    writer.StartEffect();
    Run(33);
    EXPECT_EQ(told, 0);
    Run(3);
    EXPECT_EQ(told, 1);
}

} // namespace
} // namespace fernhill
