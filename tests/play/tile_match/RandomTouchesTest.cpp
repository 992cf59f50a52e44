#include "game/tile_match/rules/GameUserItemManager.h"
#include "play/tile_match/TouchedTiles.h"
#include "play/tile_match/Triples.h"
#include "support/Customer.h"

#include <set>

namespace fernhill::tests {
namespace {

// Six actions a second on the real screen: tiles, boosters, the back key, pauses, giving up and hard kills.
class RandomTouches : public TouchedTiles, public testing::WithParamInterface<int> {
protected:
    // What a stage and its booster stock must account for.
    struct Books {
        int coins, diamonds; // what the player has, plus what this visit to the stage has cost
        bool operator==(const Books&) const = default;
    };

    static Books CurrentBooks()
    {
        const TileMatchConfig& table = *TileMatchConfig::Instance;
        const auto paidFor = [&table](GameItem item, int used) {
            return table.GetBoosterPrice(item) * (used + GameUserItemManager::Instance->GetItemCount(item));
        };
        const MireoLogic::BoosterCounts& used = Logic().UsedBoosters();
        return {User().TileCoin() + Logic().GetCostCoins(),
                User().Diamond() + paidFor(GameItem::ItemInGame_UnDo, used.undo) +
                    paidFor(GameItem::ItemInGame_Match3, used.match) +
                    paidFor(GameItem::ItemInGame_Resort, used.resort) +
                    Logic().GetAddStepTime() * TileMatchManager::Instance->GetContinueCost()};
    }

    void Play()
    {
        const int roll = m_random.Range(0, 100);
        const std::vector<OpenTile> open = OpenTiles();
        if (roll < 68)
            TapTile(true);
        else if (roll < 78 && !open.empty())
            Tap(open[size_t(m_random.Range(0, int(open.size())))].point);
        else if (roll < 92)
            game.Click("UIGameTop/Booster" + ToText(m_random.Range(0, 3)));
        else if (roll < 94)
            game.PressKey(Key::Back);
        else if (roll < 95)
            game.Click("UIGameTop/m_buttonClose");
        else
            Rest();
    }

    void Rest()
    {
        game.Run(1.2);
        if (IsInPlay())
            ExpectViewsAgree();
    }

    void Answer(const std::string& window)
    {
        game.Run(0.5); // to read it
        const bool isRare = m_random.Range(0, 6) == 0;
        if (window == "UIAddStep" && !isRare)
            game.Click("UIAddStep/ContinueBtn");
        else if (window == "UIGiveUp" && isRare)
            GiveUp();
        else if (window == "UIStageFinish" && !isRare)
            game.Click("UIStageFinish/m_buttonContinue");
        else
            game.PressKey(Key::Back);
    }

    void GiveUp()
    {
        const int coins = User().TileCoin() + TileMatchManager::Instance->GetReturnCoins();
        game.Click("UIGiveUp/GiveUpBtn");
        m_coinsSeen.insert(coins);
    }

    // Whichever save the game restarts from, the stage in it and the coins belong together.
    void Kill()
    {
        game.Kill();
        OpenBoard();
        EnterStage();
        EXPECT_TRUE(m_coinsSeen.contains(CurrentBooks().coins));
        m_visited = {};
    }

    void Act()
    {
        if (m_random.Range(0, 250) == 0)
            return Kill();
        if (IsWindowUp("UIMockADS"))
            return SkipAdvert(game);
        if (!Game::Pop().empty())
            return Answer(Game::Pop());
        if (IsInPlay() && Top().Activite())
            return Play();
        if (!MireoLogic::Instance)
            AwaitBoard(), EnterStage();
    }

    void Audit()
    {
        if (MireoLogic::Instance && Logic().IsWon()) // a restart now finds the next stage, which has cost nothing
            m_coinsSeen.insert(User().TileCoin());
        if (!IsInPlay())
            return;
        ExpectWholeTriples(Logic());
        if (std::exchange(m_visited, Ref(&Logic())) != Ref(&Logic()))
            m_books = CurrentBooks();
        EXPECT_EQ(CurrentBooks(), m_books);
        m_coinsSeen.insert(m_books.coins);
    }

private:
    Random m_random{uint64_t(GetParam())};
    Ref<MireoLogic> m_visited;
    Books m_books{};
    std::set<int> m_coinsSeen;
};

TEST_P(RandomTouches, KeepTriplesViewsAndMoneyRight)
{
    constexpr int LongestWait = 100; // actions
    const int actions = std::getenv("FERNHILL_LONG_TESTS") ? 8000 : 400;
    // The last pet never gets grown here. Its stages come from the loop.
    StartAt(25, {.currentPetId = 12, .items = {{.id = 12, .waitPopUnlock = false, .stageId = GetParam()}}});
    User().AddDiamond(100'000, "Test");
    User().AddTileCoin(100'000, "Test");
    game.Restart();
    OpenBoard();
    EnterStage();

    for (int action = 0, waited = 0; action < actions && !HasFailure(); ++action) {
        SCOPED_TRACE(action);
        Audit();
        Act();
        game.Run(0.06); // a tap takes a tenth of a second
        waited = IsInPlay() ? 0 : waited + 1;
        ASSERT_LT(waited, LongestWait) << "stuck at " << Game::Pop();
    }
}

INSTANTIATE_TEST_SUITE_P(FromStage, RandomTouches, testing::Values(8, 40));

} // namespace
} // namespace fernhill::tests
