// Bingo without screens, with the shipped tables.

#include "framework/app/GameApp.h"
#include "framework/save/DB.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "simulation/BingoPlayer.h"
#include "simulation/RulesGame.h"

#include <gtest/gtest.h>
#include <iostream>

namespace fernhill::simulation {
namespace {

// A cell of the card is one int, which holds either the id of the item it asks for or a state such
// as Done.
constexpr int Tulip = 404, Done = BingoGridState::COMMIT;
const DateTime FirstMonday = DateTime::Of(2026, 1, 12), FirstMorning = DateTime::Of(2026, 6, 1, 8); // of the players
// Any value turns the long run on, even 0, because only the variable's presence is tested.
const bool IsLong = std::getenv("FERNHILL_LONG_TESTS");

class Bingo : public testing::Test {
protected:
    // The player's game finds this archive, at this time.
    BingoManager& Start(const BingoArchive& archive = {}, DateTime now = FirstMonday.AddSeconds(3600))
    {
        // The old manager goes first, while the game that it worked with is still there.
        m_bingo.reset();
        game.StartNewPlayer(1);
        DB::SetInt("MergeLevel", 10);
        // The clock, the level and the archive are all in place before Open makes the manager,
        // which reads them as at a real start.
        Frame::Current().Time().SetVirtualUtc(now);
        ArchiveLoader::Save("BingoArchive", archive);
        return Open();
    }
    BingoManager& Restart()
    {
        // Without this save the new manager would not know of the hand-ins since the start. The
        // manager must then be gone before the game restarts, and callers go on with the one that
        // is returned.
        m_bingo->SaveUserData();
        m_bingo.reset();
        game.Restart();
        return Open();
    }

    // A card of the first week; 'x' is handed in, all others ask for a tulip.
    static BingoArchive Card(std::string_view cells)
    {
        // The text has one character for each of the 25 cells, row by row, so the centre is cell
        // 12.
        BingoArchive archive{.startTicks = FirstMonday.ticks, .skinId = 1, .groupIndex = 0, .initGrid = true};
        for (const char cell : cells)
            archive.grids.push_back(cell == 'x' ? Done : Tulip);
        return archive;
    }
    // Needs an empty place on the board.
    static void Give(int itemId) { Board().SetMergeItem(Board().GetEmptyAreaPos(), itemId); }

    RulesGame game;

private:
    BingoManager& Open()
    {
        m_bingo.emplace();
        // The week is not known at once, so the game runs for up to 100 frames, one second in all.
        // When no week is open, RunningWeek stays 0 and the loop simply runs out.
        for (int frame = 0; frame < 100 && m_bingo->RunningWeek() == 0; ++frame)
            game.Pass(0.01);
        return *m_bingo;
    }

    // Declared after the game and so destroyed before it.
    std::optional<BingoManager> m_bingo;
};

TEST_F(Bingo, EveryWeekHasItsSkinFromMidnightOfTheOpenDay)
{
    // Durations are in hours, and None is the skin outside an open week.
    constexpr int None = -1, Week = 168, SixDays = 144;
    constexpr double Second = 1 / 86400.;
    // Skins 1 and 2 take turns by the week. After 5 * 365 = 1825 days, 260 whole weeks or 1820
    // days have passed, so the running week began five days earlier and has skin 1 again. The end
    // belongs to the week: after exactly six of six days it still runs, and a second later it does
    // not. An openWeek of 0 and one of 7 both mean Sunday, day 6 here.
    const struct {
        double days; // after the first Monday
        int openWeek, duration, skin;
        double start = 0;
    } cases[] = {
        {-Second, 1, Week, None}, {0, 1, Week, 1},
        {7 - Second, 1, Week, 1}, {7, 1, Week, 2, 7},
        {14, 1, Week, 1, 14},     {5 * 365, 1, Week, 1, 5 * 365 - 5}, // a Saturday in the 261st week
        {6, 1, SixDays, 1},       {6 + Second, 1, SixDays, None},
        {8, 0, Week, 2, 6},       {8, 7, Week, 2, 6},
    };
    for (const auto& [days, openWeek, duration, skin, start] : cases) {
        // Set before Start, because the manager chooses its week when it opens.
        BingoConfig::Instance->openWeek = openWeek;
        BingoConfig::Instance->duration = duration;
        BingoManager& bingo = Start({}, FirstMonday.AddDays(days));
        EXPECT_EQ(bingo.GetSkinId(), skin) << days << ", " << openWeek;
        // RunningWeek names a week by the ticks of its start, with 0 for none.
        EXPECT_EQ(bingo.RunningWeek(), skin == None ? 0 : FirstMonday.AddDays(start).ticks) << days;
    }
}

TEST_F(Bingo, AHandInPaysForTheLinesThatItCompletes)
{
    // Only lines that this hand-in completes pay. In the second card the first column is already
    // full, so cell 3 pays for the top row alone. In the fourth, cell 0 completes the top row and
    // the first column. The last cell of a full card also brings the progress reward.
    const struct {
        std::string_view cells;
        int gridId, lines, diagonals;
        bool isLast = false;
    } cases[] = {
        {".........................", 12, 0, 0}, {"xxx.xx....x....x....x....", 3, 1, 0},
        {"x.x.x.xxx.xx.xx.xxx.x.x.x", 12, 2, 2}, // the centre is on four lines
        {".xxxxx...xx..x.x.x..xx...", 0, 2, 0},  {"xxxxxxxxxxxxxxxxxxxxxxxx.", 24, 2, 1, true},
    };
    const BingoConfig& config = *BingoConfig::Instance;
    for (const auto& [cells, gridId, lines, diagonals, isLast] : cases) {
        BingoManager& bingo = Start(Card(cells));
        const auto [rewards, bingoGrids] = bingo.GetBingoRewards(gridId, Tulip);
        // Tells the rewards apart by their type alone, so line, diagonal and progress rewards must
        // differ in type in the table.
        const auto count = [&](MergeReward::RewardType type) {
            return std::ranges::count(rewards, type, &MergeReward::type);
        };
        EXPECT_EQ(count(config.lineRewards[0].type), lines) << cells;
        EXPECT_EQ(count(config.diagonalRewards[0].type), diagonals) << cells;
        EXPECT_EQ(count(config.progressRewards[0].type), isLast) << cells;
        // The other four cells of each line; the cell that is handed in is left out. The centre of
        // the third card gives 4 * 4 = 16.
        EXPECT_EQ(bingoGrids.size(), 4 * (lines + diagonals)) << cells;

        // CommitGrid takes the item from the board, so the player must have one.
        Give(Tulip);
        const int diamonds = LocalUser::Current()->Diamond();
        ASSERT_TRUE(bingo.CommitGrid(gridId, Tulip, rewards));
        EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds + diagonals * config.diagonalRewards[0].count);
        // Now the handed-in cell counts too, once for all its lines: 16 + 1 = 17 for the third
        // card. Without a completed line no cell changes to BINGO.
        EXPECT_EQ(std::ranges::count(bingo.GetRoundGrids(), BingoGridState::BINGO),
                  lines + diagonals > 0 ? 4 * (lines + diagonals) + 1 : 0)
            << cells;
    }
}

TEST_F(Bingo, ACellTakesOnlyWhatItAsksForAndOnlyOnce)
{
    BingoManager& bingo = Start(Card("x........................"));
    // A reward of 100 diamonds is offered with each try, so a refusal that paid all the same would
    // show in the balance.
    const auto refuses = [&](int gridId, int itemId) {
        return !bingo.CommitGrid(gridId, itemId, {{MergeReward::RewardType::Diamond, 100}});
    };
    const int diamonds = LocalUser::Current()->Diamond();
    EXPECT_TRUE(refuses(1, Tulip)) << "the player has none";
    // The item one below the tulip is there too, so its refusal is due to the cell and not to an
    // empty board.
    Give(Tulip), Give(Tulip), Give(Tulip - 1);
    EXPECT_TRUE(refuses(0, Tulip));
    // Cell 0 holds exactly this value, yet a state is not an item that could be handed in.
    EXPECT_TRUE(refuses(0, Done));
    EXPECT_TRUE(refuses(1, Tulip - 1));
    // One error for each of the four refusals so far.
    EXPECT_EQ(game.Errors().size(), 4);
    EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds);
    // The refusals have taken nothing from the board; the accepted hand-in below takes one tulip.
    EXPECT_EQ(Board().GetAreaItemCount(Tulip), 2);
    EXPECT_FALSE(refuses(1, Tulip));
    EXPECT_TRUE(refuses(1, Tulip));
    EXPECT_EQ(Board().GetAreaItemCount(Tulip), 1);
}

TEST_F(Bingo, AFinishedWeekStaysFinishedAndALostRoundBeginsAgain)
{
    BingoArchive archive = Card("xxxxxxxxxxxxxxxxxxxxxxxx.");
    // The last round of its group, so its last cell finishes the week.
    archive.roundIndex = 2;
    BingoManager& last = Start(archive);
    Give(Tulip);
    ASSERT_TRUE(last.CommitGrid(24, Tulip, {}));
    EXPECT_FALSE(last.IsActive());
    EXPECT_TRUE(Restart().IsCompleteAllRound());

    // The table has no such group or round, so the player starts over with the first round of the
    // first group.
    archive.groupIndex = archive.roundIndex = 7;
    BingoManager& lost = Start(archive);
    EXPECT_TRUE(lost.IsActive());
    EXPECT_EQ(lost.GetRoundContainers(), BingoConfig::Instance->skins[0].groups[0].rounds[0].containers);
}

// ---- Weeks of a daily player, from the first minute on

class BingoWeeks : public testing::Test, public Object {
protected:
    BingoWeeks()
    {
        // Collects what the rewards of this type pay, so that HandIn can compare it with the
        // finished cards.
        RewardHub::Instance->credit.Fill(
            "Puzzle", this, [this](const MergeReward& reward, const std::string&) { pieces += reward.count; });
    }

    void Begin(uint64_t seed)
    {
        m_player.reset();
        game.StartNewPlayer(seed);
        m_midnight = GameApp::ProtectLocalTime().Midnight();
        Open();
    }
    void TravelTo(DateTime morning)
    {
        // The clock and m_midnight must move together, because PlayWeek passes the time between
        // them.
        Frame::Current().Time().SetVirtualUtc(morning);
        m_midnight = morning.Midnight();
    }

    // The game is closed after each sitting, and sometimes in the middle of one.
    void PlayWeek()
    {
        for (int day = 0; day < 7; ++day, m_midnight = m_midnight.AddDays(1)) {
            for (const int hour : {8, 13, 19}) {
                // Passes only what is left until the hour, so the time spent in one sitting does
                // not delay the next.
                game.Pass((m_midnight.AddSeconds(3600 * hour) - GameApp::ProtectLocalTime()).TotalSeconds());
                Restart();
                Sit();
            }
        }
    }

    // One sitting lasts until nothing can be done and no heart is left, or until ten glances in a
    // row, 10 seconds apart, have found nothing to do. An action sets the glances back to 0.
    void Sit()
    {
        constexpr int MostGlances = 10, ActionsPerTick = 4, ActionsPerRestart = 499;
        for (int actions = 1, glances = 0; glances < MostGlances; ++actions) {
            HandIn();
            if (const Player::Choice choice = m_player->Choose()) {
                choice->Perform(game);
                game.Flights().RunAll();
                glances = 0;
            } else if (HeartManager::Instance->CanUseHeart(1)) {
                ++glances;
                game.Pass(10);
            } else {
                return;
            }
            // Every fourth turn lets 5 seconds pass, so that timers run on while the player is
            // busy.
            if (actions % ActionsPerTick == 0)
                game.Pass(5);
            if (actions % ActionsPerRestart == 0)
                Restart();
        }
    }

    void HandIn()
    {
        // The first variable is set before the second one's call, so it holds the pieces from
        // before the cards were paid.
        const int piecesBefore = pieces, finished = m_player->HandIn();
        EXPECT_EQ(pieces - piecesBefore, finished * BingoConfig::Instance->progressRewards[0].count);
        cards += finished;
    }

    void Restart()
    {
        // Written down before the save, to be compared with the card that the restarted game
        // loads.
        const std::string card = ToRecordJson(m_player->Bingo().GetRoundGrids());
        m_player->Bingo().SaveUserData();
        m_player.reset();
        game.Restart();
        Open();
        // The card has to survive only within its week, since a new week brings a new one. m_week
        // is 0 until the first restart, so a running week is not compared then.
        if (m_week == m_player->Bingo().RunningWeek())
            EXPECT_EQ(ToRecordJson(m_player->Bingo().GetRoundGrids()), card);
        m_week = m_player->Bingo().RunningWeek();
    }

    RulesGame game;
    int cards = 0, pieces = 0;

private:
    void Open()
    {
        // Waits for the running week in the same way as the fixture above.
        m_player.emplace();
        for (int frame = 0; frame < 100 && m_player->Bingo().RunningWeek() == 0; ++frame)
            game.Pass(0.01);
    }

    std::optional<BingoPlayer> m_player;
    DateTime m_midnight;
    int64_t m_week = 0;
};

TEST_F(BingoWeeks, ADailyPlayerFillsTwoCardsAWeek)
{
    // The short run has 2 weeks and, as 2 / 3 is 0, no journey. The long one has 12 weeks and 4
    // more after it.
    const int players = IsLong ? 2 : 1, weeks = IsLong ? 12 : 2;
    std::vector<int> cardsAWeek;
    for (int seed = 1; seed <= players; ++seed) {
        Begin(uint64_t(seed));
        for (int week = 0; week < weeks + weeks / 3; ++week) {
            // 5 * 52 * 7 days are whole weeks, so the journey ends on a Monday again, at the hour
            // of the first sitting.
            if (week == weeks)
                TravelTo(FirstMorning.AddDays(5 * 52 * 7)); // five years on
            const int before = cards;
            PlayWeek();
            cardsAWeek.push_back(cards - before);
        }
        EXPECT_EQ(game.Errors(), std::vector<std::string>());
    }
    std::ranges::sort(cardsAWeek);
    // For an even number of weeks this is the upper of the two middle values; of the two weeks in
    // the short run it is the better one.
    const int median = cardsAWeek[cardsAWeek.size() / 2];
    std::cout << Format("| Full cards | {0} | {1} | {2} |\n", cardsAWeek.front(), median, cardsAWeek.back());
    EXPECT_GE(median, 2);
}

} // namespace
} // namespace fernhill::simulation
