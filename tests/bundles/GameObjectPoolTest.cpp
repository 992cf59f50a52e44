#include "bundles/GameObjectPool.h"

#include "engine/base/values/Random.h"
#include "engine/scene/World.h"

#include <cstdlib>
#include <gtest/gtest.h>

namespace fernhill {
namespace {

using Level = GameObjectPool::CacheLevel;
using Mode = GameObjectPool::BackPoolMode;

class GameObjectPoolTest : public testing::Test {
protected:
    void Run(double seconds)
    {
        for (; seconds > 0; seconds -= 0.1) {
            frame.Step(0.1);
            pool.PoolUpdate();
        }
    }

    Frame frame;
    World world{frame};
    GameObjectPool pool;
    Node& stage = world.AddRoot("Stage");
    Node& source = stage.AddChild("Leaf");
};

TEST_F(GameObjectPoolTest, HandsOutWhatCameBackAsItsSourceStandsNow)
{
    const Ref<Node> copy = pool.CreateObject(source, Level::Cache5min);
    copy->SetParent(nullptr);
    copy->SetPosition({7, 7, 7});
    pool.BackToPool(copy);
    EXPECT_FALSE(copy->IsActive());

    source.SetPosition({1, 2, 3});
    EXPECT_EQ(pool.CreateObject(source, Level::Cache5min), copy);
    EXPECT_TRUE(copy->IsActiveInTree());
    EXPECT_EQ(copy->Parent(), &stage);
    EXPECT_EQ(copy->Position(), (Vec3{1, 2, 3}));
}

TEST_F(GameObjectPoolTest, ACopyOfACopyBelongsToTheFirstSource)
{
    const Ref<Node> first = pool.CreateObject(source, Level::Cache5min);
    const Ref<Node> second = pool.CreateObject(first, Level::Cache5min);
    pool.BackToPool(second);
    EXPECT_EQ(pool.CreateObject(source, Level::Cache5min), second);
}

TEST_F(GameObjectPoolTest, ResetsWhatLiesBelow)
{
    Node& bud = source.AddChild("Bud");
    bud.SetPosition({5, 0, 0});
    for (const Mode mode : {Mode::HideReset, Mode::ActiveReset, Mode::Hide}) {
        const Ref<Node> copy = pool.CreateObject(source, Level::Cache5min);
        copy->Child(0)->SetPosition({9, 9, 9});
        copy->Child(0)->SetActive(false);
        pool.BackToPool(copy, mode);
        EXPECT_EQ(copy->Child(0)->IsActive(), mode == Mode::ActiveReset);
        EXPECT_EQ(pool.CreateObject(source, Level::Cache5min), copy);
        EXPECT_EQ(copy->Child(0)->IsActive(), mode != Mode::Hide);
        EXPECT_EQ(copy->Child(0)->Position() == bud.Position(), mode != Mode::Hide);
        pool.BackToPool(copy);
    }
}

TEST_F(GameObjectPoolTest, WhatWasSwitchedOffComesBackByItself)
{
    for (const auto& [level, comesBack] : {std::pair(Level::Cache5min, true), std::pair(Level::NoRelease, false)}) {
        const Ref<Node> copy = pool.CreateObject(source, level);
        copy->SetActive(false);
        Run(0.8); // whoever has just taken it may still be setting it up
        const Ref<Node> other = pool.CreateObject(source, level);
        EXPECT_NE(other, copy);
        Run(1);
        EXPECT_EQ(pool.CreateObject(source, level) == copy, comesBack);
        pool.DisposeAll();
    }
}

TEST_F(GameObjectPoolTest, DestroysWhatIsNotItsOwn)
{
    GameObjectPool other;
    for (const Ref<Node> stranger :
         {pool.CreateObject(source, Level::NoCache), other.CreateObject(source, Level::Cache5min)}) {
        pool.FreeToDispose(stranger);
        EXPECT_TRUE(stranger);
        pool.BackToPool(stranger);
        EXPECT_FALSE(stranger);
    }
}

// The user of a copy may do anything at any moment; the pool must neither hand out what is in use nor keep what died.
TEST_F(GameObjectPoolTest, KeepsItsBooksThroughARandomMix)
{
    const int steps = std::getenv("FERNHILL_LONG_TESTS") ? 1'000'000 : 50'000;
    Random random{5};
    std::vector<Ref<Node>> sources{source, stage.AddChild("Moss"), stage.AddChild("Fern")};
    std::vector<Ref<Node>> used, all;
    const auto draw = [&](std::vector<Ref<Node>>& from) -> Ref<Node>& {
        return from[size_t(random.Range(0, int(from.size())))];
    };

    for (int i = 0; i < steps; ++i) {
        const int action = used.empty() || used.size() < 3 ? 0 : random.Range(0, 100);
        if (action < 45) {
            const Ref<Node> from = random.Range(0, 4) ? draw(sources) : used.empty() ? sources[0] : draw(used);
            const Ref<Node> copy = pool.CreateObject(from, Level(random.Range(1, 6)));
            ASSERT_TRUE(copy->IsActiveInTree());
            ASSERT_EQ(std::ranges::find(used, copy), used.end()) << "handed out twice, step " << i;
            used.push_back(copy);
            if (std::ranges::find(all, copy) == all.end())
                all.push_back(copy);
            continue;
        }
        const Ref<Node> copy = action < 90 ? draw(used) : draw(all); // now and then one that is free already
        if (action < 75 || (action >= 90 && action < 94))
            pool.BackToPool(copy, Mode(random.Range(0, 5)));
        else if (action < 80)
            copy->SetActive(false); // it may come back by itself from now on
        else if (action < 84 || (action >= 94 && action < 97))
            pool.FreeToDispose(copy);
        else if (copy && (action < 88 || action >= 97))
            copy->Destroy();
        else if (action == 88 && random.Range(0, 20) == 0)
            std::exchange(draw(sources), stage.AddChild("Sprout"))->Destroy();
        std::erase_if(used, [&](const Ref<Node>& node) { return node == copy || !node; });

        if (i % 16 == 0) {
            Run(0.6);
            std::erase_if(all, [](const Ref<Node>& node) { return !node; });
            std::erase_if(used, [](const Ref<Node>& node) { return !node; });
            ASSERT_EQ(pool.Size(), all.size()) << "step " << i;
            for (const Ref<Node>& known : all)
                ASSERT_TRUE(pool.IsCacheObject(known));
        }
    }
}

} // namespace
} // namespace fernhill
