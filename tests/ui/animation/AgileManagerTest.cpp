/*
 * Plays flights through AgileManager and checks where carriers are, who is told, and what is left
 * in the scene afterwards. Mode1 flies a picture or an object on a carrier of the layer, Mode2
 * moves a target itself, Mode3 moves a copy while the target is hidden, and Mode4 sends off a
 * defined formation. The forms with an s play a group. A test sets up the returned object, calls
 * Play and lets Run advance the frames; the expected values fit frames of 0.1 s.
 */
#include "ui/animation/FlightTest.h"

#include "bundles/GameObjectPool.h"
#include "engine/base/calls/Lock.h"

namespace fernhill {
namespace {

class AgileManagerTest : public FlightTest {
protected:
    // The tables are handed over here, so these tests play the animations that FlightTest brings,
    // "Fly" and "Grow", each 0.4 s long.
    AgileManagerTest() { PrepareFlights(); }
};

TEST_F(AgileManagerTest, APictureFliesWhereItsPointsAreSeen)
{
    // The board stands far away and is shown half as large.
    Node& eye = world.AddRoot("BoardCamera");
    eye.SetPosition({10000, 0, 0});
    eye.Add<Camera>().SetHalfHeight(2400);
    eye.Add<AgileWorkingCamera>();

    // The start lies 200 to the right of the eye and is seen at half size, which makes 100 on the
    // layer. The end is seen at a height of 500, so half of the flight, two frames, gives 250.
    AgileManager::Mode1("Fly")->Image("Icon_Star").MoveFromTo({10200, 0}, {10200, 1000}).Play();
    ASSERT_EQ(Carriers().size(), 1u);
    const Ref<Node> carrier = Carriers()[0];
    EXPECT_EQ(carrier->WorldPosition(), (Vec3{100, 0}));
    EXPECT_EQ(carrier->Scale(), AgileManager::defaultScale);
    Run(2);
    EXPECT_NEAR(carrier->WorldPosition().y, 250, 1);
    Run(3);
    EXPECT_FALSE(carrier->IsActive());
}

TEST_F(AgileManagerTest, WhoIsToldOfAFlightCanFlyTheSameCarrier)
{
    std::vector<Ref<Node>> used;
    // Held by reference in its own callback so that it can start the next flight from there. The
    // third entry ends the chain.
    std::function<void()> fly = [&] {
        if (used.size() == 3)
            return;
        AgileManager::Mode1("Fly")->Image("Icon_Star").MoveFromTo({}, {100, 0}).OnAllComplete([&] { fly(); }).Play();
        used.push_back(Carriers().front());
    };
    fly();
    Run(15);
    // This holds only if a carrier is given back before the listener is told; otherwise the second
    // flight would have needed another one.
    EXPECT_EQ(used, std::vector(3, used[0]));
}

TEST_F(AgileManagerTest, StarsLeaveOneAfterTheOtherAndCoverThoseBefore)
{
    std::vector<int> orders;
    const auto note = [&](Ref<Node> star) { orders.push_back(int(star->Position().x)); };
    std::vector<std::shared_ptr<AgileManager::Mode1Agile>> stars;
    for (int i = 0; i < 3; ++i) {
        stars.push_back(AgileManager::Mode1("Fly"));
        // The delays are 0, 0.15 and 0.3 s. With 0.1 s gone before Play, the first star leaves at
        // once, the second within the next frame and the third within the two after it.
        stars.back()->Image("Icon_Star").MoveFromTo({}, {100, 0}).Delay(0.15f * float(i)).OnStart(note);
    }
    Run(); // the wait counts from when they were made
    for (const auto& star : stars)
        star->Play();
    EXPECT_EQ(orders.size(), 1u);
    Run();
    EXPECT_EQ(orders.size(), 2u);
    Run(2);
    ASSERT_EQ(orders.size(), 3u);
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(stars[size_t(i)]->GetTrans()->Get<SortingGroup>()->Order(), i);
    Run(15); // after a quiet second they begin anew
    EXPECT_EQ(AgileManager::GetDefaultAgileOrder(AgileManager::AgileOrder::Middle), 1000);
    // The stars took 0, 1 and 2. Asking for Middle has just ended the quiet, so Low goes on with
    // 3; the order of these two checks matters.
    EXPECT_EQ(AgileManager::GetDefaultAgileOrder(AgileManager::AgileOrder::Low), 3) << "the quiet was over";
}

TEST_F(AgileManagerTest, WhatWasCarriedIsGoneUnlessSomebodyKeepsItOrAPoolOwnsIt)
{
    GameObjectPool& pool = *GameObjectPool::Instance;
    Node& source = world.AddRoot("Source");
    source.SetLayer("Board");
    const Ref<Node> pooled = pool.CreateObject(source, GameObjectPool::CacheLevel::NoRelease);
    const Ref<Node> kept = world.AddRoot("Kept"), lost = world.AddRoot("Lost");
    // The three go the same way and differ only in the pool behind the first and the callback that
    // switches the second on again.
    for (const Ref<Node>& item : {pooled, kept, lost}) {
        const auto flight = AgileManager::Mode1("Fly");
        flight->Object(item).MoveFromTo({}, {100, 0}).Delay(0.05f).OnAllComplete([item] {
            if (item->Name() == "Kept")
                item->SetActive(true);
        });
        flight->Play();
        EXPECT_FALSE(item->IsActive()) << "it is seen when it sets off";
    }
    Run();
    EXPECT_TRUE(pooled->IsActiveInTree());
    EXPECT_EQ(pooled->Layer(), world.LayerIndex("Agile"));
    Run(6);
    EXPECT_TRUE(kept && kept->IsActive());
    // A Ref does not keep its node alive, so it turns false when the node is destroyed.
    EXPECT_FALSE(lost);
    // The pool hands out the very same node, with the layer of its source restored and no parent
    // left from the flight.
    EXPECT_EQ(pool.CreateObject(source, GameObjectPool::CacheLevel::NoRelease), pooled);
    EXPECT_EQ(pooled->Layer(), source.Layer());
    EXPECT_FALSE(pooled->Parent());
}

TEST_F(AgileManagerTest, ATargetIsHiddenWhileItsCopyPlays)
{
    Node& row = world.AddRoot("Row");
    Node& card = row.AddChild("Card");
    bool isHiddenWhenTold = false;
    AgileManager::Mode3("Fly", card)
        ->MoveFromTo({}, {0, 50})
        .OnAllComplete([&] { isHiddenWhenTold = !card.IsActive(); })
        .Play();
    EXPECT_FALSE(card.IsActive());
    EXPECT_TRUE(row.FindPath("Agile_Card"));
    Run(6);
    // The listener is told before the target is shown again, so it can still decide what comes
    // next without the target flashing up.
    EXPECT_TRUE(isHiddenWhenTold);
    EXPECT_TRUE(card.IsActive());
    EXPECT_EQ(card.Position(), Vec3());
    EXPECT_EQ(row.ChildCount(), 1u);
}

TEST_F(AgileManagerTest, ATargetMayGoWhileItsMotionWaits)
{
    Node& card = world.AddRoot("Card");
    bool isOver = false;
    AgileManager::Mode2("Fly", card)->Delay(0.15f).OnAllComplete([&] { isOver = true; }).Play();
    // The target goes during the wait. The end must be told all the same, and without an error in
    // the log.
    card.Destroy();
    Run(3);
    EXPECT_TRUE(isOver);
    EXPECT_TRUE(log.empty());
    AgileManager::Mode2("Fly", nullptr)->Play();
    EXPECT_EQ(log.size(), 1u) << "a motion without a target is a fault";
}

TEST_F(AgileManagerTest, ANewerPlayTakesOverAndTheLocksOfTheOldOneOpen)
{
    Node& card = world.AddRoot("Card");
    Lockable input;
    std::string told;
    const auto play = [&](std::string name, float delay = 0) {
        // The callback owns the lock, through a shared pointer because a std::function must be
        // copyable. Dropping the callback untold therefore opens the lock as well.
        AgileManager::Mode2("Fly", card)
            ->MoveFromTo({}, {100, 0})
            .Delay(delay)
            .OnAllComplete([&told, name, lock = std::make_shared<Lock>(input.Close())] { told += name; })
            .Play();
    };
    play("first ");
    Run();
    play("second ");
    Run(6);
    EXPECT_EQ(told, "second ");
    EXPECT_FALSE(input.IsClosed());

    play("late ", 0.1f);
    // The motion still waits here, so it is dropped without telling its listener.
    AgileManager::StopAll();
    Run(6);
    EXPECT_EQ(told, "second ");
    EXPECT_FALSE(input.IsClosed());
}

TEST_F(AgileManagerTest, ActionsComeAtTheirTimeAndWaitForTheirCondition)
{
    bool isOpen = false;
    std::string told;
    const auto flight = AgileManager::Mode1("Fly");
    // A larger scale is slower: 0.4 s times 2 is 0.8 s.
    EXPECT_FLOAT_EQ(flight->SetTimeScale(2).GetDuration(), 0.8f);
    flight->MoveFromTo({}, {100, 0})
        .TimeAction(0.1f, [&](Ref<Node> star) { told += star ? "half " : "nothing "; })
        .TimeAction(
            0, [&](Ref<Node>) { told += "open "; }, [&] { return isOpen; })
        .Play();
    Run();
    EXPECT_EQ(told, "");
    Run(2);
    EXPECT_EQ(told, "half ");
    isOpen = true;
    Run(2);
    EXPECT_EQ(told, "half open ");

    // An action at 0.5 s could not come within a flight of 0.4 s.
    EXPECT_THROW(AgileManager::Mode1("Fly")->TimeAction(0.5f, [](Ref<Node>) {}).Play(), GameError) << "it is too long";
}

// The first rides on the leader, with those of the leader's group; the next stage on the first of the stage before.
TEST_F(AgileManagerTest, FlightsCarryEachOther)
{
    AgileManager::Mode4Agile::Define(
        {"Kite",
         {{"Fly", 1, "Kite"}, {"Grow", 1, "Tail"}, {"Grow", 2, "Cat"}, {"Grow", 2, "Dog"}, {"Grow", 3, "Bell"}}});
    std::string told;
    AgileManager::Mode4("Kite")->MoveFromTo({}, {100, 0}).OnAllComplete([&] { told += "landed"; }).Play();

    std::vector<size_t> depths, riders;
    for (const Ref<Node>& carrier : Carriers()) {
        size_t depth = 0;
        // Counts the nodes from the carrier up to the layer. The leader is two levels below it,
        // and the one taken off makes that 1. Tail, Cat and Dog come out as 2, and Bell, which
        // rides on Cat, as 3.
        for (Ref<Node> node = carrier; node != &layer; node = node->Parent())
            ++depth;
        depths.push_back(depth - 1);
    }
    EXPECT_EQ(depths, (std::vector<size_t>{1, 2, 3, 2, 2}));
    Run(6);
    EXPECT_EQ(told, "landed");
    EXPECT_TRUE(Carriers().empty());
}

TEST_F(AgileManagerTest, AGroupTellsOfEachStartAndOfTheFirstEnd)
{
    std::string told;
    const auto note = [&](std::string what) {
        return [&told, what](const AgileManager::ModeGroup::GroupEventArgs& args) {
            told += what + std::to_string(args.index) + (args.IsOmega ? "! " : " ");
        };
    };
    std::vector<Ref<Node>> cards;
    for (int i = 0; i < 3; ++i)
        cards.push_back(world.AddRoot("Card"));
    // The cards start at 0, 0.2 and 0.4 s and the first ends at 0.4 s. IsOmega marks the last
    // start, and the ends at 0.6 and 0.8 s are not told.
    AgileManager::Mode2s("Fly", cards)
        ->MoveTo({100, 0})
        .DelySapce(0.2f)
        .OnStart(note("start"))
        .OnComplete(note("end"))
        .Play();
    Run(12);
    EXPECT_EQ(told, "start0 start1 end0 start2! ");
    told.clear();
    // An empty group has no first end, yet whoever waits for it must go on. It tells at once, with
    // index -1.
    AgileManager::Mode1s("Fly", 0)->OnComplete(note("end")).Play();
    EXPECT_EQ(told, "end-1! ");
}

// A card is turned over by a chain: what comes next is decided when the one before has ended.
TEST_F(AgileManagerTest, AHeldCopyGoesOnWithAnotherAnimation)
{
    Node& card = world.AddRoot("Card");
    const auto play = AgileManager::Mode3("Fly", card);
    int rounds = 0;
    play->MoveFromTo({}, {100, 0}).OnAllComplete([&, play] {
        ++rounds;
        // HangOn must be called inside the callback, before the copy would be given up and the
        // card shown. The second round does not call it, so it ends the chain and GoOn throws
        // afterwards.
        play->HangOn().GoOn("Fly").MoveFromTo({}, {50, 0}).OnAllComplete([&] { ++rounds; }).Play();
    });
    play->Play();
    Run(6);
    EXPECT_EQ(rounds, 1);
    EXPECT_FALSE(card.IsActive());
    Run(6);
    EXPECT_EQ(rounds, 2);
    EXPECT_TRUE(card.IsActive());
    EXPECT_THROW(play->GoOn("Fly"), GameError);
}

} // namespace
} // namespace fernhill
