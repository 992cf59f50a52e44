/*
 * Tests the town without its real maps: a PaperMap stands in for the scene and writes down what
 * MapState asks of it. Journeys, their curtain and the pop-ups that wait for it are judged by that
 * list and by GlobalVars::IsLoading. The last two tests cover countdowns and finger hints. The
 * lists of events are declared before the Game, so they outlive the map that writes into them.
 */
#include "framework/time/CountDownManager.h"
#include "game/core/app/MergeApp.h"
#include "game/core/attention/FingerManager.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/screens/UILoadingGame.h"
#include "game/core/states/MapScene.h"
#include "game/core/states/MapState.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/map/HudManager.h"
#include "support/Game.h"

namespace fernhill::tests {

namespace {

// Maps that only tell what is asked of them.
class PaperMap final : public MapScene {
public:
    explicit PaperMap(std::vector<std::string>& events) : m_events(events) {}

private:
    int CurrentMapIndex() const override { return m_map; }
    // The hundreds give the map: building 7 is on map 0, building 203 on map 2.
    int MapOfBuilding(int buildingGroup) const override { return buildingGroup / 100; }
    // Changes the current map within the same line, so a later question already gets the new one.
    void Load(int map) override { m_events.push_back("load " + std::to_string(m_map = map)); }
    void OnEntered() override { m_events.push_back("entered"); }
    // Ends at once, for the journey into town waits for this call.
    void PlayNewPlayerStory(Completion finished) override
    {
        m_events.push_back("story");
        finished();
    }
    void LookAtBuilding(int buildingGroup) override { m_events.push_back("look at " + std::to_string(buildingGroup)); }

    std::vector<std::string>& m_events;
    // Matches no building's map, so the first entry has to load one.
    int m_map = -1;
};

using Events = std::vector<std::string>;

} // namespace

TEST(Map, NewPlayersHearTheStoryOnceAndTravelToWhatTheyWantToSee)
{
    Events events;
    const auto enter = [&events] { MergeApp::RealInstance().Hubs().map = std::make_unique<PaperMap>(events); };
    Game game;
    enter();
    game.RunToMap();
    // Taking the list out empties it, and the next check sees just what came after.
    EXPECT_EQ(std::exchange(events, {}), (Events{"load 0", "entered", "story"}));
    EXPECT_TRUE(HudManager::Instance->IsActive());

    for (const int building : {7, 203}) {
        bool isThere = false;
        MapState::ChangeMapAndFindBuilding(building, [&] { isThere = true; });
        game.RunUntil([&] { return isThere; });
    }
    game.Run(1);
    // Building 7 is on the map that is already there, so nothing is loaded for it. For 203 the
    // camera is placed before the map counts as entered.
    EXPECT_EQ(std::exchange(events, {}), (Events{"look at 7", "load 2", "look at 203", "entered"}));
    EXPECT_FALSE(GlobalVars::IsLoading) << "the curtain is open again";

    // The second journey starts at once, after 0.8 or after 1.5 seconds, and so meets the first
    // one at different moments. Both callers must still hear of an arrival, or a waiting story
    // would hang.
    for (const double between : {0.0, 0.8, 1.5}) { // a story and the player want to see something else
        int arrivals = 0;
        for (const int building : {101, 301}) {
            MapState::ChangeMapAndFindBuilding(building, [&] { ++arrivals; });
            game.Run(between);
        }
        game.Run(5);
        EXPECT_EQ(arrivals, 2) << between;
        // Back to map 2, so each round starts from the same place.
        MapState::ChangeMapAndFindBuilding(201, {});
        game.Run(5);
    }
    EXPECT_FALSE(World::Current().Find("UILoadingGame")) << "a curtain never opened";
    EXPECT_EQ(std::exchange(events, {}).back(), "entered");

    game.Restart();
    enter();
    game.RunToMap();
    // The save remembers the story, and a new map starts with an empty index, hence the load.
    EXPECT_EQ(events, (Events{"load 0", "entered"}));
}

TEST(Map, NothingPopsUpWhileTheCurtainOfAJourneyIsClosed)
{
    Events events;
    Game game;
    MergeApp::RealInstance().Hubs().map = std::make_unique<PaperMap>(events);
    game.RunToMap();
    game.CloseOthers();
    MapState::ChangeMapAndFindBuilding(203, {});
    std::optional<bool> wasClosed;
    // The condition always holds, so nothing but the journey can delay this pop-up. The optional
    // tells "not yet" from "open".
    MapPopManager::Instance->Add("News").SetCondition([] { return true; }).SetPop([&] {
        wasClosed = GlobalVars::IsLoading;
    });
    game.RunUntil([&] { return wasClosed.has_value(); });
    EXPECT_EQ(wasClosed, false);
}

TEST(Map, TheCurtainOfAJourneyCoversTheCountersThatAWindowHasRaised)
{
    Events events;
    Game game;
    MergeApp::RealInstance().Hubs().map = std::make_unique<PaperMap>(events);
    game.RunToMap();
    game.CloseOthers();
    Windows().Get<UIResPanel>()->HightAll(true, true, true, true);
    game.Run(0.5);
    const auto curtain = UILoadingGame::Show();
    game.Run(0.5);
    // The counters were raised above other windows. If the curtain lay below them, this click
    // would open a window.
    game.Click("UIResPanel/ButtonDiamond");
    game.Run(0.5);
    EXPECT_FALSE(Windows().CurrentPop());
    curtain->Hide();
}

TEST(Map, CountdownsEndWhileThePlayerIsThere)
{
    Game game;
    game.RunToMap();
    int ended = 0;
    CountDownManager& countdowns = *CountDownManager::Instance;
    countdowns.OnComplete("Offer", CountDownManager::CountDownType::LocalUTC, [&] { ++ended; });
    countdowns.StartCountDown("Offer", 2, CountDownManager::CountDownType::LocalUTC);
    game.Run(1);
    EXPECT_EQ(ended, 0);
    // Three seconds in all, for a countdown of two; it must have ended exactly once.
    game.Run(2);
    EXPECT_EQ(ended, 1);
}

TEST(Map, ANewHintTakesThePlaceOfAnOlderOneOfItsKind)
{
    Game game;
    game.RunToMap();
    std::string over;
    const auto tell = [&over](char hint) { return [&over, hint] { over += hint; }; };
    FingerManager& fingers = *FingerManager::Instance;
    fingers.PlayClickFinger({}, tell('a'));
    fingers.PlayClickFinger({}, tell('b'));
    fingers.PlayFingerDrag({}, {100, 0}, tell('c'));
    game.Run(0.1);
    EXPECT_EQ(over, "");
    fingers.HideAllFinger();
    // The second click hint has replaced the first, whose callback is never called. The drag is of
    // another kind and lives beside it, so hiding ends both, the drag first.
    EXPECT_EQ(over, "cb");

    fingers.PlayDoubleClickFinger({}, tell('d'));
    game.Run(2);
    fingers.HideAllFinger();
    EXPECT_EQ(over, "cbd");
}

} // namespace fernhill::tests
