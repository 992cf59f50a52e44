#include "ui/animation/FlightTest.h"

#include "bundles/GameObjectPool.h"

namespace fernhill {
namespace {

using EffectManagerTest = FlightTest;

TEST_F(EffectManagerTest, AnEffectStartsWhenItShouldAndComesBackWhenItIsOver)
{
    Node& tile = world.AddRoot("Tile");
    tile.SetLayer("Board");
    for (const bool isClip : {false, true}) {
        const auto create = [&]() -> std::shared_ptr<EffectBase> {
            if (isClip)
                return EffectManager::CreateEffect<AnimationEffect>("Wave");
            return EffectManager::CreateEffect<ParticleEffect>("Sparks");
        };
        std::string told;
        const auto effect = create();
        const Ref<Node> object = effect->EffectObj();
        effect->SetTarget(tile).SetDelay(0.2f).OnStart([&] { told += "start "; });
        effect->OnComplete([&] { told += "end"; }).Play();
        EXPECT_EQ(object->Parent(), &tile);
        EXPECT_EQ(object->Layer(), tile.Layer());
        Run(2);
        EXPECT_FALSE(object->IsActive());
        Run();
        EXPECT_TRUE(object->IsActive());
        EXPECT_EQ(told, "start ");
        Run(8);
        EXPECT_EQ(told, "start end");
        EXPECT_FALSE(effect->EffectObj()) << "a late Stop must not reach the next one's object";
        EXPECT_EQ(create()->EffectObj(), object);
        EXPECT_FALSE(object->Parent());
    }
}

TEST_F(EffectManagerTest, AnEffectFollowsTheTargetItStandsBeside)
{
    Node& board = world.AddRoot("Board");
    board.SetPosition({1000, 0});
    Node& tile = board.AddChild("Tile");
    const auto follower = EffectManager::CreateEffect<ParticleEffect>("Glow");
    const auto stays = EffectManager::CreateEffect<ParticleEffect>("Glow");
    follower->SetOffset({0, 5}).SetTarget(tile, false).Play();
    stays->SetSyncPosition(false).SetTarget(tile, false).Play();
    tile.SetPosition({70, 0});
    Run();
    EXPECT_EQ(follower->EffectObj()->WorldPosition(), (Vec3{1070, 5}));
    EXPECT_EQ(stays->EffectObj()->Position(), Vec3());
}

TEST_F(EffectManagerTest, AllCanBeTakenAwayWithoutAWord)
{
    GameObjectPool& pool = *GameObjectPool::Instance;
    Node& tile = world.AddRoot("Tile");
    std::string told;
    std::vector<Ref<Node>> objects;
    const auto play = [&](float delay) {
        const auto effect = EffectManager::CreateEffect<ParticleEffect>("Glow");
        objects.push_back(effect->EffectObj());
        effect->SetTarget(tile).SetDelay(delay).OnComplete([&] { told += "end "; }).Play();
    };
    play(0), play(0), play(0.3f);
    const size_t copies = pool.Size();
    Run();
    effects.RecoveryEffect();
    Run(20);
    EXPECT_EQ(told, "");
    for (const Ref<Node>& object : objects)
        EXPECT_FALSE(object->IsActive());
    play(0), play(0), play(0); // the same ones again
    EXPECT_EQ(pool.Size(), copies);
}

TEST_F(EffectManagerTest, OnlyThoseAreToldWhoseConditionHolds)
{
    std::string told;
    const auto effect = EffectManager::CreateEffect<ParticleEffect>("Sparks");
    effect->OnComplete([&] { told += "yes "; }, 0, [] { return true; });
    effect->OnComplete([&] { told += "no "; }, 0, [] { return false; });
    effect->OnComplete([&] { told += "later "; }, 0.3f);
    EXPECT_THROW(effect->OnComplete([&] { told += "impossible "; }, -1), GameError);
    Run(4);
    EXPECT_EQ(told, "impossible yes ");
    Run(4);
    EXPECT_EQ(told, "impossible yes later ");
}

} // namespace
} // namespace fernhill
