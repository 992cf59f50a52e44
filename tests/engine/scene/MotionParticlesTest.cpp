/*
 * Runs particle effects from plans written as text and checks how many particles live, where they
 * are and when the effect counts as over. An effect starts by itself once it has its plan, and is
 * over only when its last particle is gone, those of effects on child nodes included.
 */
#include "engine/scene/SceneTest.h"

#include "engine/scene/Particles.h"

namespace fernhill::engine {
namespace {

class MotionParticlesTest : public SceneTest {
protected:
    Particles& Emit(Node& node, std::string_view plan)
    {
        auto& particles = node.Add<Particles>();
        particles.SetPlan(std::make_shared<ParticlePlan>(FromRecordJson<ParticlePlan>(plan).value()));
        return particles;
    }

    Node& node = world.AddRoot("node");
};

TEST_F(MotionParticlesTest, EmitsAsItsPlanSays)
{
    Particles& puff = Emit(node, R"({"duration":1,"rate":20,"life":5,"speed":3,"spread":30,"gravity":[0,-1],
        "bursts":[{"time":0,"count":7},{"time":0.55,"count":[3,3],"times":2,"every":0.2}],
        "scale":[0.5,0.6],"scaleOverLife":[{"time":0,"value":1},{"time":1,"value":0}],"colors":["#ff0000"]})");
    // One frame at a rate of 20 gives 2 particles, and the burst at 0 gives 7.
    Step();
    EXPECT_EQ(puff.Living().size(), 9u);
    // After one second the rate has given 20 and the first burst 7; the second burst came twice,
    // at 0.55 and 0.75, with 3 each. The tolerance of 1 is for emission at the edge of a frame.
    Step(9);
    EXPECT_NEAR(double(puff.Living().size()), 20 + 7 + 6, 1);
    Step(5);
    EXPECT_NEAR(double(puff.Living().size()), 20 + 7 + 6, 1) << "its time is over";
    for (const Particles::Particle& particle : puff.Living()) {
        EXPECT_GT(particle.position.y, std::abs(particle.position.x)) << "upwards, within its spread";
        EXPECT_LT(particle.size, particle.firstSize);
        EXPECT_EQ(particle.color, Color(1, 0, 0, 1));
    }
    EXPECT_TRUE(puff.IsPlaying());
    // Particles born near the end of the first second live for 5 more, so all are gone by 6.5
    // seconds.
    Step(50);
    EXPECT_FALSE(puff.IsPlaying());
    EXPECT_EQ(world.Motion().Count(), 0u);
}

TEST_F(MotionParticlesTest, StaysBehindInWorldSpaceEvenFarOut)
{
    Node& far = world.AddRoot("far");
    far.SetPosition({100000, 100000});
    far.SetScale(100);
    const char* plan =
        R"({"rate":0,"bursts":[{"count":1}],"life":9,"speed":0.01,"world":true,"trail":0.5,"loops":true,"duration":99})";
    Particles& dust = Emit(far, plan);
    Step();
    // The particle is already out, so moving its node by 500 must not carry it along.
    far.SetPosition({100500, 100000});
    Step(10);
    const Vec3 place = dust.Space().Apply(dust.Living().at(0).position);
    EXPECT_NEAR(place.x, 100000, 0.01);
    EXPECT_NEAR(place.y, 100001, 0.15) << "small steps add up: a hundredth of a unit a second, at a scale of 100";
    EXPECT_EQ(dust.Trail(0).size(), size_t(Particles::TrailPoints));
    // The particle rises, so the higher front of the trail is its newest point.
    EXPECT_GT(dust.Trail(0).front().y, dust.Trail(0).back().y);
}

TEST_F(MotionParticlesTest, AWholeEffectIsStoppedAndWaitedFor)
{
    const char* plan = R"({"rate":30,"loops":true,"life":0.5})";
    Particles& main = Emit(node, plan);
    Particles& sparks = Emit(node.AddChild("sparks"), plan);
    bool over = false;
    main.WhenOver([&] { over = true; });
    Step(30);
    EXPECT_TRUE(main.IsPlaying() && sparks.IsPlaying() && !over);
    // This stops the child's effect too; as both loop, sparks would otherwise never let the wait
    // end. Living particles may still finish their 0.5 seconds.
    main.Stop();
    sparks.SetLife(0.1f);
    Step();
    EXPECT_TRUE(main.IsAlive());
    EXPECT_FALSE(over);
    Step(5);
    EXPECT_FALSE(main.IsAlive());
    EXPECT_TRUE(over);

    main.Simulate(1);
    // A rate of 30 and a life of 0.5 keep about 15 alive.
    const size_t count = main.Living().size();
    EXPECT_GT(count, 10u);
    Step(3);
    EXPECT_EQ(main.Living().size(), count) << "it holds";
    main.Play();
    main.Stop(true);
    EXPECT_TRUE(main.Living().empty() && sparks.Living().empty());
}

} // namespace
} // namespace fernhill::engine
