/*
 * Plays keyframed clips, first through a clip player and then through an animator that chooses
 * them by a plan of states and arrows. Both fixtures move one child, "Arm", and read its x back,
 * so a wrong time, phase or blend shows up as a wrong number. Step(n) passes n frames of a tenth
 * of a second, which on a slope of 10 is worth 1 a frame. What listeners hear gathers in one
 * string, so its order is checked as well.
 */
#include "engine/scene/SceneTest.h"

#include "engine/base/errors/Log.h"
#include "engine/scene/Animator.h"
#include "engine/scene/MotionLibrary.h"

namespace fernhill::engine {
namespace {

std::shared_ptr<const Clip> ReadClip(std::string_view text)
{
    return std::make_shared<const Clip>(FromRecordJson<Clip>(text).value());
}

// From x = `from` to `to` within a second, evenly.
std::shared_ptr<const Clip> Slide(std::string name, float from, float to, bool loops = false)
{
    // The keys lie one second apart, so the whole rise is also the slope per second, and the same
    // slope at both keys makes a straight line: from 100 to 110 it is 105 halfway.
    const float slope = to - from;
    return std::make_shared<const Clip>(
        Clip{std::move(name), 1, loops, {{"Arm", "x", {{0, from, slope, slope}, {1, to, slope, slope}}}}});
}

class MotionClipTest : public SceneTest {
protected:
    Node& node = world.AddRoot("node");
    Node& arm = node.AddChild("Arm");
    std::string seen;

    // Rounded to hundredths, so that frame times summed in floats still compare exactly: 3.9999998
    // reads as 4.
    float ArmX() const { return std::round(arm.Position().x * 100) / 100; }
    auto Listen()
    {
        return [this](const std::string& message) { seen += message + " "; };
    }
};

TEST_F(MotionClipTest, PlaysWhatATextDescribes)
{
    auto& player = node.Add<ClipPlayer>();
    player.OnEvent.Add(Listen());
    // The two keys at 0.5 make a step, on before it and off from it. The events are listed out of
    // order but expected in order of time.
    player.Add(ReadClip(R"({"name":"Wave","loops":true,
        "tracks":[{"path":"Arm","property":"x","keys":[{"time":0,"value":0,"outSlope":10},{"time":1,"value":10,"inSlope":10}]},
                  {"path":"Arm","property":"active","keys":[{"time":0,"value":1},{"time":0.5,"value":1},{"time":0.5,"value":0}]}],
        "events":[{"time":1,"message":"end"},{"time":0,"message":"begin"},{"time":0.5,"message":"half"}]})"));
    EXPECT_EQ(player.Length("Wave"), 1);

    player.Play();
    EXPECT_EQ(seen, "") << "events come with the frame";
    Step(4);
    EXPECT_EQ(ArmX(), 4);
    EXPECT_TRUE(arm.IsActive());
    Step();
    EXPECT_FALSE(arm.IsActive());
    EXPECT_EQ(seen, "begin half ");
    // Twelve frames are 1.2 seconds, so the loop stands at 0.2 with x at 2, and passing the end
    // has told "end" before the next round's "begin".
    Step(7);
    EXPECT_EQ(ArmX(), 2);
    EXPECT_TRUE(arm.IsActive());
    EXPECT_EQ(seen, "begin half end begin ");

    player.SetTimeOf("Wave", 12.7f); // loops that share a clock share their phase
    player.SetSpeed("Wave", 2);
    Step();
    EXPECT_EQ(ArmX(), 9);
    player.Stop();
    Step();
    EXPECT_EQ(ArmX(), 9);
    player.Sample("Wave", 1);
    EXPECT_EQ(ArmX(), 10) << "its very end, not its next beginning";
    player.Rewind("Wave");
    EXPECT_EQ(ArmX(), 0);
}

TEST_F(MotionClipTest, PlaysBackwardsAndFromItsOwnCompletion)
{
    auto& player = node.Add<ClipPlayer>();
    player.OnEvent.Add(Listen());
    Clip clip = *Slide("Slide", 0, 10);
    clip.events = {{0, "left"}, {0.5f, "middle"}, {1, "right"}};
    player.Add(std::make_shared<Clip>(clip));
    player.SetSpeed("Slide", -1);
    // Called in the frame that gets back to 0, this starts the same clip from inside its own
    // completion. The new run's "left" is not told in that frame, and five frames later x is 5.
    player.Play("Slide", [&] {
        player.SetSpeed("Slide", 1);
        player.Play("Slide");
    });
    EXPECT_EQ(ArmX(), 10);
    Step(3);
    EXPECT_EQ(ArmX(), 7);
    Step(7);
    EXPECT_EQ(seen, "right middle left ");
    Step(5);
    EXPECT_EQ(ArmX(), 5);
    EXPECT_TRUE(player.IsPlaying("Slide"));
}

TEST_F(MotionClipTest, HoldsWhileDisabledAndEndsWhenHidden)
{
    auto& player = node.Add<ClipPlayer>();
    player.Add(Slide("Slide", 0, 10));
    player.SetEnabled(false);
    player.Play("Slide");
    Step(3);
    EXPECT_EQ(ArmX(), 0);
    player.SetEnabled(true);
    Step(3);
    EXPECT_EQ(ArmX(), 3);
    node.SetActive(false);
    node.SetActive(true);
    Step(3);
    EXPECT_EQ(ArmX(), 3);
    EXPECT_FALSE(player.IsPlaying());

    node.SetActive(false);
    player.Play("Slide");
    EXPECT_FALSE(player.IsPlaying()) << "or who waits for its end would wait for ever";
    node.SetActive(true);
    // What was asked for while hidden begins on showing: the arm stood at 3, and only a fresh
    // start brings it to 2 in two frames.
    Step(2);
    EXPECT_EQ(ArmX(), 2);
}

TEST_F(MotionClipTest, CopiesFindTheirClipsAgain)
{
    MotionLibrary::Clips().Add(Slide("Library slide", 0, 10));
    node.Add<ClipPlayer>().Add(MotionLibrary::Clips().Find("Library slide"));
    Node& copy = node.Copy();
    copy.Get<ClipPlayer>()->Play();
    Step(5);
    EXPECT_FLOAT_EQ(copy.FindPath("Arm")->Position().x, 5);
    EXPECT_EQ(ArmX(), 0);
    MotionLibrary::Clips().Remove("Library slide");
}

// --- Animators

class MotionAnimatorTest : public MotionClipTest {
protected:
    struct Announce final : AnimatorBehaviour {
        void OnExit(Animator& animator, const AnimatorState&, int) const override { animator.SetBool("busy", false); }
    };

    MotionAnimatorTest()
    {
        // No clip here gives -1, so reading it means that the authored pose came through.
        arm.SetPosition({-1, -1});
        auto plan = FromRecordJson<AnimatorPlan>(R"({"name":"Folk","triggers":["wave","stop"],"layers":[
            {"name":"Base","states":[
                {"name":"Idle","arrows":[{"to":"Walk","conditions":[{"parameter":"speed","test":"greater","value":1}]}]},
                {"name":"Walk","tag":"moving","clip":"Walk","arrows":[{"to":"Idle","conditions":[{"parameter":"speed","test":"less","value":1}]}]},
                {"name":"Wave","clip":"Wave","arrows":[{"to":"Idle","atEnd":true,"fade":0.2}]}],
             "fromAny":[{"to":"Wave","conditions":[{"parameter":"wave"}]}]},
            {"name":"Head","states":[{"name":"Still"},{"name":"Nod","clip":"Nod"}]}]})");
        // Index 2 is Wave by its place in the text above; a state inserted before it would hand
        // the behaviour to another one.
        plan->layers[0].states[2].behaviours.push_back(std::make_shared<Announce>());
        animator.AddClip(Slide("Walk", 0, 10, true));
        animator.AddClip(Slide("Wave", 100, 110));
        Clip nod{"Nod", 1, false, {{"Arm", "y", {{0, 5}}}}};
        animator.AddClip(std::make_shared<Clip>(nod));
        animator.OnStateEnter.Add([this](const AnimatorState& state, int) { seen += "+" + state.name + " "; });
        animator.OnStateExit.Add([this](const AnimatorState& state, int) { seen += "-" + state.name + " "; });
        animator.SetPlan(std::make_shared<AnimatorPlan>(std::move(*plan)));
    }

    std::string State() const { return animator.State()->name; }

    // Initialised before the constructor's body, which already uses it, and after the base
    // fixture's node, which it is added to.
    Animator& animator = node.Add<Animator>();
};

TEST_F(MotionAnimatorTest, FollowsItsArrows)
{
    EXPECT_EQ(seen, "") << "nobody is told inside the call";
    Step();
    EXPECT_EQ(seen, "+Idle +Still ");
    EXPECT_EQ(world.Motion().Count(), 0u) << "it rests while nothing can happen";
    EXPECT_EQ(ArmX(), -1);

    animator.SetInt("speed", 2);
    // The frame that takes an arrow shows the new state at its time 0. Fourteen more frames make
    // 1.4 rounds, so the looping Walk is at 0.4 and x at 4.
    Step();
    EXPECT_EQ(State(), "Walk");
    Step(14);
    EXPECT_EQ(ArmX(), 4);
    EXPECT_NEAR(animator.NormalizedTime(), 1.4f, 0.001f);

    seen.clear();
    animator.SetBool("busy", true);
    // Two arrows are open in the next frame, to Wave by this trigger and to Idle by the speed
    // below 1; the one from any state wins.
    animator.SetTrigger("wave");
    animator.SetInt("speed", 0);
    Step();
    EXPECT_EQ(ArmX(), 100);
    // The tenth frame ends Wave and begins the fade. The pose last shown was that of the ninth,
    // 109, and the fade has not moved from it yet.
    Step(10);
    EXPECT_EQ(State(), "Idle");
    EXPECT_TRUE(animator.IsInTransition());
    EXPECT_EQ(ArmX(), 109) << "the fade sets out from what was shown";
    EXPECT_FALSE(animator.GetBool("busy")) << "the state's behaviour ran";
    EXPECT_EQ(seen, "-Walk +Wave -Wave +Idle ");
}

TEST_F(MotionAnimatorTest, AListenerMaySetOffTheNextArrow)
{
    animator.OnStateEnter.Add([&](const AnimatorState& state, int) {
        if (state.name == "Idle")
            animator.SetTrigger("wave");
    });
    Step(2);
    EXPECT_EQ(State(), "Wave");
}

TEST_F(MotionAnimatorTest, ReturnsToWhatWasAuthored)
{
    animator.Play("Base.Wave");
    EXPECT_EQ(ArmX(), 100) << "posed at once";
    animator.CrossFade("Idle", 0.2f);
    // Half the fade is over, and Idle has no clip, so x is midway between 100 and the authored -1.
    Step();
    EXPECT_EQ(ArmX(), 49.5f);
    Step();
    EXPECT_EQ(ArmX(), -1);

    animator.Play("Nod", 1);
    animator.Play("Walk", 0, 0.5f);
    EXPECT_EQ(arm.Position(), Vec3(5, 5)) << "layers move together";
}

TEST_F(MotionAnimatorTest, HoldsPosesWhenItsSpeedIsNone)
{
    animator.SetSpeed(0);
    // At position 1 Wave's arrow to Idle, which waits for the end, must not be taken either: x
    // stays at 110.
    for (const float position : {0.2f, 0.9f, 0.0f, 1.0f}) {
        animator.Play("Wave", 0, position);
        Step(2);
        EXPECT_EQ(ArmX(), 100 + 10 * position);
    }
}

TEST_F(MotionAnimatorTest, BeginsAnewAfterItWasHidden)
{
    animator.SetTrigger("wave");
    Step();
    animator.SetBool("busy", true);
    // Still unused when the node is hidden, this trigger has to be dropped; if kept, it would lead
    // to Wave again after showing.
    animator.SetTrigger("wave");
    node.SetActive(false);
    EXPECT_FALSE(animator.GetBool("busy")) << "nobody would ever clear it";
    node.SetActive(true);
    Step(2);
    EXPECT_EQ(State(), "Idle");
}

TEST_F(MotionAnimatorTest, ClipsCanBeReplacedByName)
{
    animator.SetInt("speed", 2);
    animator.Play("Walk", 0, 0.5f);
    // Replaced under the name the plan uses, whatever the new clip is called, with the state's
    // time kept: 0.5 and one frame give 56. A null brings the first clip back, at 0.7.
    animator.OverrideClip("Walk", Slide("Sneak", 50, 60, true));
    Step();
    EXPECT_EQ(ArmX(), 56);
    animator.OverrideClip("Walk", nullptr);
    Step();
    EXPECT_EQ(ArmX(), 7);
}

} // namespace
} // namespace fernhill::engine
