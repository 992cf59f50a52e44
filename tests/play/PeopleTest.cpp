/*
 * Plays the town without its tale and checks how its people and vans move, animate, speak and get
 * drawn. A test first enters a chapter, which reloads the map and sets everybody idle, and then
 * places the roles it needs on grid points. Walks start with a route search on worker threads and
 * report into one shared list, so a test waits on that list before it looks at positions. The
 * performance level is global to the process, so the fixture sets it at the start and puts it back
 * at the end.
 */
#include "engine/base/tasks/WorkerPool.h"
#include "engine/scene/MotionLibrary.h"
#include "framework/platform/DeviceInfo.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/buildings/debris/JungleObjectManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/map/effects/MapEffects.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/people/RoleController3D.h"
#include "game/city/people/RoleDataManager.h"
#include "game/city/people/RoleMover.h"
#include "game/city/people/bubbles/RoleDialog.h"
#include "game/city/people/vans/PatrolManager.h"
#include "game/city/routing/MapRoutingManager.h"
#include "game/city/routing/RoutingChange.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "support/Game.h"

#include <thread>

namespace fernhill::tests {

namespace {

// In map units.
constexpr Vec2 Square{-110, 1000}, HighStreet{-10, 700}, Green{0, 60}, Fairground{0, -1640}, Crossing{15, 440};

MapRoutingManager& Routing()
{
    return *MapRoutingManager::Instance;
}

// Placing, walking and checking all go through this conversion, so an expected position is one at
// which a role can really stand.
Vec2 GridPoint(Vec2 onMap)
{
    return Routing().TrimPosition(MapRoutingManager::GetGridPos(onMap));
}

class People : public testing::Test {
protected:
    explicit People(Game::Pictures pictures = Game::NoPictures) : game(pictures)
    {
        // The level is set after the start-up, so it replaces whatever the start chose and the
        // tests don't depend on the machine.
        game.RunToMap();
        DeviceInfo::Instance->Performance = DeviceInfo::PerformanceLevel::High;
    }

    // This body runs before `game` is destroyed. A freshly built DeviceInfo supplies the default,
    // so a Low or Medium set by a test doesn't reach the next one.
    ~People() override { DeviceInfo::Instance->Performance = DeviceInfo().Performance; }

    // The town at the start of a chapter, without the tale's own scripts and people.
    void Enter(int chapter, int map = 0)
    {
        // The chapter comes first so that the map loads in its state. Scripts and roles are
        // cleared only after loading has ended, or those that the load brings would stay.
        MissionManager::Instance->SetDataTest(chapter, 1);
        MultiMapManager::Instance->LoadMap(map, {}, true);
        game.RunUntil([] { return !MultiMapManager::Instance->IsLoadingMap(); });
        MapGlobal::DestoryAllFsm();
        PeopleHub::Instance->SetRoleIdle();
    }

    static RoleController3D& Place(const std::string& name, Vec2 onMap)
    {
        // A failed check is only recorded and the code goes on; at() then throws if the name is
        // not among the roles. Placing a role that is already there moves it.
        EXPECT_TRUE(PeopleHub::Instance->CheckRole(name, true));
        RoleController3D& role = *MapGlobal::Roles.at(name);
        role.SetActive(true);
        role.pos = GridPoint(onMap);
        role.UpdateTransform();
        return role;
    }

    // As a story action does it; the end is added to `ends`.
    void Walk(RoleController3D& role, Vec2 onMap, float speed = 12)
    {
        const Vec2 target = GridPoint(onMap);
        // The target is locked before the search begins, so it counts as taken while no route is
        // known yet.
        Routing().LockPosition(target);
        // The callback may run after Walk has returned, so target and speed are copied. The role
        // is held by reference and must still exist then.
        role.GetMover().FindPathAsync(target, [=, this, &role](bool found) {
            if (!found)
                return ends.push_back(false);
            // One walk adds one entry: false above if the search fails, otherwise the outcome of
            // this move.
            role.GetMover().FsmMoveRouting(target, [this](bool arrived) { ends.push_back(arrived); });
            role.GetMover().SPEED = speed;
            role.ChangeAnim("walk");
            role.SetAnimatorSpeed(speed);
        });
    }

    // The game's time is virtual; the search of routes needs real time.
    void RunUntil(const std::function<bool()>& holds)
    {
        // Waits in real time until the workers are idle before each look at the condition, so
        // virtual time doesn't run on while a search is under way.
        game.RunUntil([&] {
            while (WorkerPool::Current().IsBusy())
                std::this_thread::yield();
            return holds();
        });
    }

    // The camera takes the opposite sign: to look at {0, 60} it is given {0, -60}.
    static void LookAt(Vec2 onMap) { MapGlobal::MapDrag->SetCameraCenter(-onMap); }

    // Outcomes in the order in which walks end, not begin. Declared before `game` and so destroyed
    // after it: a walk cut off while the game closes can still write here.
    std::vector<bool> ends;
    Game game;
};

struct PeoplePictures : People {
    PeoplePictures() : People(Game::WithPictures) {}
};

} // namespace

TEST_F(People, OnlyTheLatestWalkArrivesAndNoTargetStaysLocked)
{
    Enter(4);
    RoleController3D& rosa = Place("Baker", Square);
    Walk(rosa, HighStreet);
    Walk(rosa, Green);
    EXPECT_TRUE(Routing().CheckRolesInDisableList({GridPoint(Green)}));
    RunUntil([&] { return ends.size() == 2; });
    // The second walk displaces the first, which therefore reports false before the second
    // arrives.
    EXPECT_EQ(ends, (std::vector{false, true}));
    EXPECT_LT((rosa.pos - GridPoint(Green)).Length(), 0.01f);

    Walk(rosa, Fairground); // beyond the broken bridge
    // A target without a route also ends with true, though the role doesn't take a step; see the
    // third entry in the list below. True alone is no proof of arrival, which is why the position
    // is checked too.
    RunUntil([&] { return ends.size() == 3; });
    EXPECT_TRUE(rosa.InPosition(GridPoint(Green)));

    Walk(rosa, Square);
    // Going idle must cancel the pending search as well: the walk reports false, the fourth entry,
    // and no late result may set the role in motion.
    rosa.SetIdleFast(); // while the search runs
    game.Run(0.5);
    EXPECT_EQ(ends, (std::vector{false, true, true, false}));
    EXPECT_TRUE(rosa.InPosition(GridPoint(Green)));

    RoleMover& mover = rosa.GetMover();
    // The first move leads to where the role already stands, so it has no way to go and its
    // callback starts the second. A mover that cleared its state after calling back would wipe out
    // that second move.
    mover.FsmMoveDirect(rosa.pos, [&](bool) { mover.FsmMoveDirect(GridPoint(Crossing), {}); });
    game.Run(1.5);
    EXPECT_TRUE(rosa.InPosition(GridPoint(Crossing))) << "a move that begins in the callback of another";
    // The four walks ended in different ways: displaced, arrived, without a route and cancelled.
    // Each of them has to release its target.
    EXPECT_TRUE(Routing().LockPositions().empty());
}

TEST_F(People, TheRiverCanBeCrossedOnceItsRuinIsGoneEvenOutOfSight)
{
    // The points are converted anew at each call, since the map may have been reloaded in between.
    const auto hasRoute = [] { return !Routing().FindPath(GridPoint(Square), GridPoint(Fairground)).list.empty(); };
    Enter(2);
    EXPECT_FALSE(hasRoute());
    BuildingObjectManager::Instance->DestroyBuildingLocked(63);
    game.Run(0.1);
    EXPECT_TRUE(hasRoute()) << "around all the debris";

    Enter(2);
    game.Run(0.1);
    EXPECT_FALSE(hasRoute()) << "what the old map closed is not opened on the new one";
}

// The search gives up on too many forks, so being connected doesn't prove that there is a route.
TEST_F(People, ThereIsARouteBetweenAnyTwoWalkablePoints)
{
    // Only the presence of the variable counts, so even 0 turns the long run on. With two maps
    // this makes 12 searches, or 2000.
    const int pairs = std::getenv("FERNHILL_LONG_TESTS") ? 1000 : 6;
    // The fixed seed brings a failing pair back on the next run. Both maps draw from the same
    // sequence, so the pairs on the second depend on how many were drawn on the first.
    Random random{5};
    const auto anywhere = [&] {
        const AreaData& area = Routing().GetMapAreaMain();
        const auto between = [&](int low, int high) { return random.Range(float(low), float(high)); };
        // Draws until a point lies in the walkable area, so a map without such an area would never
        // get out of this loop. The area is fetched at each call because entering a map changes
        // it.
        for (const AreaData::Rect bounds = area.Bounds();;) {
            const Vec2 point =
                Routing().TrimPosition({between(bounds.left, bounds.right), between(bounds.top, bounds.bottom)});
            if (area.PositionInArea(point))
                return point;
        }
    };
    for (const int map : {0, 3}) {
        Enter(11, map);
        for (int i = 0; i < pairs; ++i) {
            const Vec2 from = anywhere(), to = anywhere();
            const RoutingResult route = Routing().FindPath(from, to, true);
            // Two draws can give the same point, and then an empty route is no failure.
            EXPECT_TRUE(from == to || !route.list.empty()) << Format("map {0}: {1}, {2} to {3}, {4}: {5}", map, from.x,
                                                                     from.y, to.x, to.y, Join(route.reports, "; "));
        }
    }
}

TEST_F(People, AShoeThatIsDownStaysOnItsSpotInEveryDirection)
{
    Enter(4);
    LookAt(Green);
    for (const char* gait : {"walk", "run_away"}) {
        for (const Vec2 way : {Vec2{1, -1}, {-1, 1}, {1, 1}, {0, -1}}) {
            RoleController3D& pia = Place("Customer2", Green);
            pia.GetMover().FsmMoveDirect(pia.pos + way * 4, {});
            // Mover and animator get the same speed; if they differed, the shoe would slide over
            // the ground.
            pia.GetMover().SPEED = 1.5f;
            pia.ChangeAnim(gait);
            pia.SetAnimatorSpeed(1.5f);
            game.Run(0.3);

            const Node& stage = pia.role3DRenderSpace->GetNode();
            // The puppet is filmed on a stage of its own. Its shoe's place there, scaled to map
            // units, is added to the role's place on the map; without that sum a planted shoe
            // would seem to slide backwards.
            const auto shoeOnMap = [&] {
                const Vec3 filmed = stage.ToLocal(stage.FindDeep("ShoeR")->WorldPosition());
                return Vec2(pia.GetNode().Position() + filmed / Film::PixelsPerMapUnit);
            };
            int still = 0;
            // Sixty frames make one second. A frame counts as still if the shoe moved less than
            // 0.1 map units in it; walking needs 24 of them, or 40 percent, and running 14.
            for (int frame = 0; frame < 60; ++frame) {
                const Vec2 before = shoeOnMap();
                game.Run(1 / 60.);
                still += (shoeOnMap() - before).Length() < 0.1f;
            }
            EXPECT_GE(still, gait == std::string("walk") ? 24 : 14) << gait << " " << way.x << ", " << way.y;
        }
    }
}

TEST_F(People, WhoWalksAwayShowsTheBack)
{
    Enter(4);
    LookAt(Green);
    RoleController3D& rosa = Place("Baker", Green);
    const Ref<Node> face = rosa.role3DRenderSpace->GetNode().FindDeep("Head")->FindPath("Picture");
    for (const Vec2 way : {Vec2{1, -1}, {-1, -1}}) { // across the screen, and up
        rosa.GetMover().FsmMoveDirect(rosa.pos + way * 2, {});
        rosa.ChangeAnim("walk");
        game.Run(0.5);
        // Only {-1, -1} leads up the screen, so the back is expected for that way and not for {1,
        // -1}.
        EXPECT_EQ(face->Get<SpriteRenderer>()->GetSprite()->name == "Puppet_Rosa_Head_Back", way.x < 0);
    }
}

TEST_F(People, AnimationsEndAndLeaveNothingInTheHandAlsoOffScreen)
{
    Enter(4);
    // The camera looks at the fairground while the role stands on the square, so all that follows
    // happens out of sight.
    LookAt(Fairground);
    RoleController3D& bram = Place("Butler", Square);
    Role3DRenderSpace& space = *bram.role3DRenderSpace;
    for (const char* once : {"laugh", "greeting"}) {
        space.ResetAnimOnceSignal();
        bram.ChangeAnim(once);
        game.Run(1);
        EXPECT_TRUE(bram.IsAnimOnceSignal()) << "the interrupted one must not clear the signal of " << once;
    }
    // The greeting is still on after 1 s and must be over after 1.6 s, with the signal cleared and
    // the role idle again.
    game.Run(0.6);
    EXPECT_FALSE(bram.IsAnimOnceSignal());
    EXPECT_TRUE(space.IsIdleState());

    for (const char* next : {"idle", "walk", "talk"}) {
        bram.ChangeAnim("fishing");
        game.Run(1.2);
        EXPECT_TRUE(bram.IsAnimState("fishing", "custom_loop3clip"));
        EXPECT_EQ(space.ItemCount(), 1);
        bram.ChangeAnim(next);
        game.Run(1);
        EXPECT_EQ(space.ItemCount(), 0) << next;
    }

    int finished = 0;
    // Each wait of 0.3 s outlasts the 0.2 s passed to the call before it. The book is loaded
    // without a callback, so the count is 1 for the cup's loading plus 2 for removing both items.
    space.LoadItem("cup", 0.2f, [&] { ++finished; });
    space.LoadItem("book");
    game.Run(0.3);
    space.DelayDestroyItems(0.2f, [&] { ++finished; });
    game.Run(0.3);
    EXPECT_EQ(finished, 3) << "one fade in, and once an item";
    EXPECT_FALSE(space.GetNode().FindDeep("cup"));

    const uint64_t changes = World::Current().Changes();
    game.Run(0.2);
    EXPECT_EQ(World::Current().Changes(), changes) << "nothing is drawn for somebody out of sight";
}

TEST_F(People, TexturesGoWhenTheBoardOpensAndComeBackWithTheMap)
{
    Enter(4);
    // Held as Ref because one of the two roles is destroyed below, and a plain reference could not
    // tell.
    const Ref<RoleController3D> marlo = Place("MainRole", Square), rosa = Place("Baker", Square);
    // A weak pointer, so that the test itself doesn't keep the texture alive.
    const std::weak_ptr<Texture> texture = marlo->role3DRenderSpace->GetSprite()->texture;
    Walk(*rosa, Green);
    game.OpenBoard();
    EXPECT_TRUE(texture.expired());
    EXPECT_FALSE(rosa);
    // The walk was under way when its role went; it must still report, and just once.
    EXPECT_EQ(ends.size(), 1);

    game.CloseBoard();
    EXPECT_TRUE(marlo->role3DRenderSpace->GetSprite());
}

TEST_F(People, ABubbleFitsItsLineAndStaysBetweenTheButtonsNearItsRole)
{
    Enter(4);
    LookAt(Green);
    MapGlobal::MapDrag->ZoomTo(960, 0, {}); // in a new game, maps begin nearer
    // Lengths lie on both sides of each limit: 14 letters are still small, 15 and 18 medium, 19
    // large. The mirror turns x to -1 for a role far to the right and y to -1 for one far up.
    const struct {
        Vec2 at;
        size_t letters;
        const char* size;
        Vec2 mirror;
    } cases[] = {{{0, 0}, 14, "Small", {1, 1}},
                 {{400, 0}, 15, "Medium", {-1, 1}},
                 {{-430, 0}, 18, "Medium", {1, 1}},
                 {{380, 900}, 19, "Large", {-1, -1}}};
    for (const auto& [at, letters, size, mirror] : cases) {
        Place("Farmer", Green + at).ShowDialog(std::string(letters, 'a'), 1);
        game.Run(0.4);
        const Node& shown =
            *MapGlobal::m_MapUICanvas->FindPath("RootFollow")->GetInChildren<Label>()->GetNode().Parent();
        EXPECT_EQ(shown.Name(), size);
        EXPECT_EQ(Vec2(shown.FindPath("BG")->Scale()), mirror);
        // The box is parallel to the screen's edges, so two opposite corners inside mean that all
        // of it is inside.
        const Box box = Canvas::OnScreen(shown), screen{129, -1, 822, 2402};
        EXPECT_TRUE(screen.Contains({box.x, box.y}) && screen.Contains({box.Right(), box.Top()})) << size;
    }
    // With the 0.4 s before, 1.6 s have passed since the last line was given 1 s, so its bubble
    // must have closed.
    game.Run(1.2);
    EXPECT_EQ(MapGlobal::m_MapUICanvas->FindDeep("Bubble")->Scale().x, 0);

    Place("Farmer", Green - Vec2{0, 1500}).ShowDialog("Nobody sees me.", 1);
    game.Run(0.4);
    // The world scale also takes in a parent that is scaled to zero.
    EXPECT_EQ(MapGlobal::m_MapUICanvas->FindDeep("Bubble")->WorldScale().x, 0);
}

TEST_F(People, VansWaitForWhoeverIsOnTheCrossingAndDontDriveOnWeakDevices)
{
    Enter(11);
    PatrolManager& patrol = *PatrolManager::Instance;
    DeviceInfo::Instance->Performance = DeviceInfo::PerformanceLevel::Low;
    patrol.LoadPatrolManager();
    game.Run(0.1);
    EXPECT_TRUE(patrol.Cars().empty());

    DeviceInfo::Instance->Performance = DeviceInfo::PerformanceLevel::Medium;
    // A second load after the level has changed must bring the vans that the first one withheld.
    patrol.LoadPatrolManager();
    RoleController3D& wren = Place("Farmer", Crossing);
    game.Run(6);
    ASSERT_EQ(patrol.Cars().size(), 2);
    // Vans drive towards smaller x, so the value grows and turns positive behind the crossing.
    // With the crossing at x 15, -185 is a van waiting at x 200, and more than 100 is one beyond x
    // -85.
    const auto pastCrossing = [van = patrol.Cars()[1]] { return Crossing.x - van->Position().x; };
    EXPECT_NEAR(pastCrossing(), -185, 30);

    wren.SetActive(false);
    game.Run(10);
    EXPECT_GT(pastCrossing(), 100);
}

TEST_F(PeoplePictures, TheTownIsLivedIn)
{
    Enter(6);
    PatrolManager::Instance->LoadPatrolManager();
    LookAt({0, 620});
    const struct {
        const char *role, *anim;
        Vec2 at;
    } cast[] = {
        {"MainRole", "talk", {-60, 950}},    {"Baker", "listen", {60, 950}},      {"Tolvan", "build", {-420, 1085}},
        {"Farmer", "watering", {-370, -30}}, {"Researcher", "think", {330, 700}}, {"Customer1", "idle", {20, 1140}},
        {"Butler", "fishing", {0, 150}},     {"Customer2", "sit", {-110, 120}},   {"Parrot", "talk", {130, 150}}};
    for (const auto& [role, anim, at] : cast)
        Place(role, at).ChangeAnim(anim);
    MapGlobal::Roles.at("Baker")->LookAt({-1, 1});
    MapGlobal::Roles.at("Farmer")->ShowDialog("Let’s reopen the flower shop!", 5);
    game.Run(0.7);
    game.Picture("town_people");
}

// Leaves a picture of each clip on each puppet; a row shows it at nine moments.
TEST_F(PeoplePictures, EveryRolePlaysEveryClip)
{
    if (!std::getenv("FERNHILL_LONG_TESTS"))
        GTEST_SKIP();
    Enter(11);
    const std::vector<std::string>& roles = RoleDataManager::Instance->roles;
    // The first role's data supplies the names of clips and items for all the puppets, so there
    // must be at least one entry.
    const RoleDataManager::RoleData& data = RoleDataManager::Instance->roleDatas.begin()->second;
    std::vector<std::string> clips{"idle", "walk", "run_away", "slip", "sit"};
    std::ranges::copy(data.animMap | std::views::keys, std::back_inserter(clips));
    clips.insert(clips.end(), data.items.begin(), data.items.end());

    MapGlobal::MapDrag->ZoomTo(500, 0, {});
    LookAt(Green);
    const std::filesystem::path folder = Files::ContentFolder().parent_path() / "pictures/clips";
    std::filesystem::create_directories(folder);
    for (const std::string& clip : clips) {
        const bool isThing = std::ranges::count(data.items, clip);
        for (const std::string& name : roles) {
            // All the roles stand on the same spot; this does no harm, as each picture is taken
            // from the role's own texture.
            RoleController3D& role = Place(name, Green);
            role.SetIdleFast();
            role.LookAt({1, -1});
            // Both branches of the conditional must have the same type, hence the cast to void.
            isThing ? void(role.role3DRenderSpace->LoadItem(clip)) : role.ChangeAnim(clip);
        }
        game.Run(clip == "sit" || clip == "fishing" ? 0.25 : 0.12);
        for (const std::string& name : roles) {
            // Time goes on between the roles, so each one shows a later moment: for most clips the
            // first at 0.22 s and the ninth at 1.02 s.
            game.Run(isThing ? 0.02 : 0.1);
            const Texture& filmed = *MapGlobal::Roles.at(name)->role3DRenderSpace->GetSprite()->texture;
            // The cast is unchecked and relies on a role's sprite being filmed into a
            // RenderTexture.
            EXPECT_TRUE(static_cast<const RenderTexture&>(filmed).WritePng(folder / (clip + "-" + name + ".png")));
        }
    }
}

} // namespace fernhill::tests
