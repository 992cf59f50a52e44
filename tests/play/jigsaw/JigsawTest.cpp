/*
 * Plays the jigsaw from the level that opens it to the second picture, and checks the hints, the
 * invitation, the gallery and the look of the laid pieces. The player class turns places in the
 * rules, a slot of the tray or a cell of the picture, into points on the screen and moves a finger
 * between them. The results are mostly read from the rules, which also have to survive a restart
 * and a killed game. A piece's id is the number of its own cell, which is how the tests know where
 * it belongs.
 */
#include "game/board/play/MergeLogic.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/MessageName.h"
#include "game/core/text/Localization.h"
#include "game/events/jigsaw/rules/JigsawPuzzleManager.h"
#include "game/events/jigsaw/windows/UIJigsawPuzzle.h"
#include "game/hud/Places.h"
#include "play/shop/ShopGame.h"

namespace fernhill::tests {
namespace {

using Place = JigsawPuzzleManager::Place;
using PuzzleState = JigsawPuzzleManager::PuzzleState;

// A player who draws and drags the pieces with a finger.
class JigsawGame : public ShopGame {
public:
    explicit JigsawGame(int level, Pictures pictures) : ShopGame(level, pictures)
    {
        HudManager::Instance->RefreshData(); // the jigsaws' pictures are there now
    }

    static JigsawPuzzleManager& Rules() { return *JigsawPuzzleManager::Instance; }
    static int Puzzle() { return Rules().GetCurrentPuzzleId(); }
    static const JigsawPuzzleManager::PuzzleConfig& Config() { return *JigsawPuzzleManager::GetPuzzleConfig(Puzzle()); }
    // The window and the part have to exist, as the result is used without a check.
    static Node& In(std::string_view name)
    {
        return *NamesChildren::Find(name, Windows().Get<UIJigsawPuzzle>()->transform);
    }
    static std::string TextIn(std::string_view name) { return In(name).Get<Label>()->Text(); }

    // A place is a slot of the tray or, if its slot is -1, a cell of the picture.
    static Vec2 PointOf(Place place)
    {
        if (place.slot != -1)
            return Canvas::OnScreen(In("BlockGrid_" + ToText(place.slot))).Center();
        const Box area = Canvas::OnScreen(In("m_imageArea"));
        // Cells are numbered down the columns. With 4 rows, cell 6 is in column 1 and row 2, both
        // counted from 0.
        const int column = place.grid / Config().row, row = place.grid % Config().row;
        return {area.x + area.width * (float(column) + 0.5f) / float(Config().col),
                area.y + area.height * (float(row) + 0.5f) / float(Config().row)};
    }

    // The piece is held above the finger, which so stays below its goal.
    void Carry(Place from, Place to, float steps = 8)
    {
        // The distance of 200 is in units of the canvas, and the scale turns it into pixels.
        // Heights grow upwards, so taking it away puts the finger below the goal.
        const Vec2 start = PointOf(from), below{0, 200 * Canvas::Of(In("m_imageArea"))->ScaleFactor()};
        const Vec2 end = PointOf(to) - below;
        (*this)->Touch(Finger::Phase::Began, start);
        // The last step reaches the end exactly. The finger stays down, so a caller can look at
        // the piece in the hand or leave the game with it.
        for (float step = 1; step <= steps; ++step)
            (*this)->Touch(Finger::Phase::Moved, Lerp(start, end, step / steps));
    }
    void Drag(Place from, Place to)
    {
        Carry(from, to);
        (*this)->Touch(Finger::Phase::Ended, PointOf(to) - Vec2{0, 200 * Canvas::Of(In("m_imageArea"))->ScaleFactor()});
        Run(0.5);
    }

    // Only for parts of the puzzle window itself, not for windows above it.
    void Tap(std::string_view part)
    {
        Click(Format("UIJigsawPuzzle/{0}", part));
        Run(0.6);
    }

    // In the first row of the gallery.
    void TapPicture(int column)
    {
        // Takes the first row in sight, so the gallery must not be scrolled.
        const Node& row = *In("m_puzzleListView").Get<RecyclingList>()->VisibleCell(0);
        (*this)->TapAt(*row.Child(size_t(column)));
        Run(0.6);
    }

    // Every piece from the tray to its own cell, and new ones until nothing is left.
    void FinishByHand()
    {
        // Keeps the id, because the current puzzle can change when this one is finished.
        for (const int puzzle = Puzzle(); Rules().GetPuzzleState(puzzle) == PuzzleState::Playing;) {
            // Looks for the first piece among the 14 slots, where -1 is an empty one. At 14 the
            // tray has nothing left and new pieces are drawn.
            int slot = 0;
            while (slot < 14 && Rules().GetPuzzleBlockId(puzzle, slot) == -1)
                ++slot;
            if (slot == 14)
                Tap("m_buttonCreate");
            else
                Drag({.slot = slot}, {.grid = Rules().GetPuzzleBlockId(puzzle, slot)});
        }
    }

    // Rewards and their card package come first.
    void CollectUntilTheyTalk()
    {
        // The number of rounds is limited, so a talk that never comes fails below instead of
        // running forever.
        for (int taps = 0; taps < 30 && Pop() != "UILittleGameDialog"; ++taps) {
            Run(Pop() == "UICardPackage" ? 3.5 : 1);
            // Asks for the window again, as another one may have come during the wait.
            if (Pop() == "UINewItem" || Pop() == "UICardPackage")
                Touch(Pop() == "UINewItem" ? "Board" : "m_buttonMask");
            Run(0.7);
        }
        ASSERT_EQ(Pop(), "UILittleGameDialog");
    }

    void SkipTalk()
    {
        // The talk can come late, and the button is pressed only when it has been up for a second.
        RunUntil([] { return Pop() == "UILittleGameDialog"; });
        Run(1);
        Click("UILittleGameDialog/m_buttonSkip");
        Run(0.6);
    }
};

TEST(JigsawStory, FromTheLevelThatOpensItToTheSecondPictureAndARestart)
{
    JigsawGame game(14, Game::WithPictures);
    EXPECT_FALSE(game.HasHudButton("m_buttonPuzzle"));
    // Adds just what is missing, so the player reaches level 15 and no more.
    game.User().AddMergeExp(MergeLevelManager::Instance->GetLevelExp(14) - game.User().MergeExp(), "Test", true);
    game.RunUntil([&] { return game.HasHudButton("m_buttonPuzzle"); });
    // Closes the other windows that came with the new level but keeps the start window.
    game.CloseOthers("UIPuzzleStart");
    ASSERT_EQ(game.Pop(), "UIPuzzleStart");
    game.Run(1); // it may have opened just now
    game.Picture("Jigsaw_Start");
    game.Press("m_buttonPlay");
    game.CloseOthers();

    game.Tap("m_buttonCreate_1");
    game.Run(1.5);
    // Used only up to the restart. After it the rules are asked for anew.
    const auto& rules = game.Rules();
    const int first = game.Puzzle(), piece = rules.GetPuzzleBlockId(first, 0), other = rules.GetPuzzleBlockId(first, 1);
    EXPECT_EQ(rules.GetBlockCount(), 10);

    // A wrong drop costs nothing.
    game.Drag({.slot = 0}, {.grid = other});
    // The piece stays in the wrong cell, which the swap further down needs.
    EXPECT_EQ(rules.GetBlockAt(first, {.grid = other}), piece);
    // Carries the piece without letting go, for the picture and for the restart below.
    game.Carry({.slot = 2}, {.grid = rules.GetPuzzleBlockId(first, 2)});
    game.Picture("Jigsaw_InHand");

    // The game is closed while the finger holds a piece.
    const int held = rules.GetPuzzleBlockId(first, 2);
    game.Restart();
    game.Enter();
    game.CloseOthers();
    // The piece in the hand was never dropped, so it has to be back in its slot, while the dropped
    // one keeps its cell.
    EXPECT_EQ(game.Rules().GetPuzzleBlockId(first, 2), held);
    EXPECT_EQ(game.Rules().GetBlockAt(first, {.grid = other}), piece);
    game.PressHud("UIHud/m_buttonPuzzle");
    game.CloseOthers();
    EXPECT_FALSE(HudManager::Instance->IsActive());

    game.Drag({.slot = 1}, {.grid = other}); // its own cell: the piece there changes places with it
    EXPECT_EQ(game.Rules().GetFinishGrids(first), std::vector{other});
    // The piece that was in the way has moved to the slot the right one came from.
    EXPECT_EQ(game.Rules().GetPuzzleBlockId(first, 1), piece);
    // Slot 0 has been empty since the first drop, so this moves a piece within the tray.
    game.Drag({.slot = 3}, {.slot = 0});
    game.Tap("m_buttonTip");
    // One piece was laid by the swap and one by the hint.
    EXPECT_EQ(game.Rules().GetFinishGrids(first).size(), 2u);
    EXPECT_EQ(game.TextIn("m_textProgress"), "10%");
    game.Tap("m_buttonReward");
    game.Picture("Jigsaw_Board");

    game.FinishByHand();
    EXPECT_EQ(game.Rules().GetPuzzleState(first), PuzzleState::Finished);
    game.CollectUntilTheyTalk();
    game.Run(2);
    game.Picture("Jigsaw_Talk");
    game.SkipTalk();
    // The name is compared with that of the puzzle which is current at the moment, so this waits
    // until the window has caught up with the rules.
    game.RunUntil([&] { return game.TextIn("m_textPuzzleName") == Localization::Get(game.Config().name); });
    game.Run(2);
    EXPECT_NE(game.Puzzle(), first);
    game.Picture("Jigsaw_Second");

    game.Tap("m_buttonCreate_1"); // the pieces of the start are spent
    ASSERT_EQ(game.Pop(), "UIGetMorePuzzle");
    game.Picture("Jigsaw_MorePieces");
    game.Press("m_buttonMission");
    EXPECT_EQ(game.Pop(), "UIWeekChallenge");
    game.CloseOthers();

    game.Tap("m_buttonAtlas");
    game.Picture("Jigsaw_Gallery");
    game.TapPicture(1); // in progress: back to the table
    EXPECT_TRUE(game.In("m_panelPuzzle").IsActive());
    game.Tap("m_buttonAtlas");
    // The finished picture opens its story instead of the table.
    game.TapPicture(0);
    game.Picture("Jigsaw_Story");
    game.Tap("m_buttonStory");
    game.SkipTalk();
    game.Run(1);
    EXPECT_FALSE(game.In("m_buttonMask").IsActive());
    game.Tap("m_buttonPetAtlas");
    game.Picture("Jigsaw_NoPets");
    game.Tap("m_buttonPuzzle");
    // The pets' page has been seen empty, and the second visit shows it with one entry.
    game.Rules().AddPetPuzzle(101);
    game.Tap("m_buttonPetAtlas");
    game.Picture("Jigsaw_Pets");

    game.Tap("m_buttonClose");
    game.Run(1);
    EXPECT_TRUE(HudManager::Instance->IsActive());
    game.Kill();
    game.Enter();
    EXPECT_EQ(game.Rules().GetFinishedCount(), 1);
    // After the kill the first picture still counts as finished and the game goes on with another.
    EXPECT_NE(game.Puzzle(), first);
}

TEST(JigsawWindows, HintsAreSoldAndExplained)
{
    JigsawGame game(15, Game::WithPictures);
    game.CloseOthers();
    game.PressHud("UIHud/m_buttonPuzzle");
    game.Tap("m_buttonHelp");
    game.Picture("Jigsaw_Help");
    game.Press("m_buttonClose");
    game.Tap("m_buttonCreate_1");
    // Takes hints until the window that offers more comes up. It must start with no other window
    // open, or the loop ends at once.
    const auto useUp = [&] {
        while (game.Pop().empty())
            game.Tap("m_buttonTip");
        ASSERT_EQ(game.Pop(), "UIGetPuzzleHelp");
    };
    useUp();
    game.Picture("Jigsaw_Hints");
    game.Touch("m_buttonAds");
    WatchAdvert(game);
    game.Run(0.6);
    EXPECT_EQ(game.TextIn("m_textHelp"), "2");
    useUp();
    // Leaves 10 diamonds, which is exactly the price, so the purchase ends at 0.
    EXPECT_TRUE(game.User().UseDiamond(game.User().Diamond() - 10, "Test"));
    game.Press("m_buttonBuy");
    EXPECT_EQ(game.User().Diamond(), 0);
    EXPECT_EQ(game.TextIn("m_textHelp"), "3");
    // Takes back the 3 hints just bought. With no diamonds left, the next purchase has to lead to
    // the shop.
    game.Rules().AddHelpCount(-3);
    useUp();
    game.Press("m_buttonBuy");
    EXPECT_EQ(game.Pop(), "UIShop");
}

TEST(JigsawWindows, TheBoardsLeadToThemAndBack)
{
    JigsawGame game(15, Game::NoPictures);
    game.CloseOthers();
    game.OpenBoard();
    game.CloseOthers();
    HeartManager::Instance->SetHeartCount(10);
    // Sent after the energy is set, so that whoever listens finds the low count.
    MessageCenter::SendMessage(MessageName::ON_PUZZLE_BLOCK_CHANGE);
    game.Run(1);
    game.Click("UIMergeTop/PuzzleItem"); // for players who are low on energy and have pieces
    game.Run(2);
    ASSERT_TRUE(UIJigsawPuzzle::Shown());
    EXPECT_FALSE(HudManager::Instance->IsActive());

    game.Click("UIResPanel/ButtonBlock");
    game.Run(1);
    ASSERT_EQ(game.Pop(), "UIGetMorePuzzle");
    game.Press("m_buttonLittleGame");
    game.RunUntil(&IsLittleBoardPlaying);
    game.Run(2);
    EXPECT_FALSE(UIJigsawPuzzle::Shown());
    EXPECT_FALSE(HudManager::Instance->IsActive());
}

TEST(JigsawWindows, TheDailyInvitationWaitsForTheTown)
{
    JigsawGame game(15, Game::NoPictures);
    // Closes whatever else is open first, as another window could be in front of the invitation.
    const auto isInvited = [&] {
        game.CloseOthers("UIPuzzleStart");
        return game.Pop() == "UIPuzzleStart";
    };
    EXPECT_TRUE(isInvited());
    game.CloseOthers();
    game.OpenBoard();
    GameSession::Instance->Hubs().newDay.Run(1);
    EXPECT_FALSE(isInvited()) << "over the board";
    // Leaving the board is enough to bring the invitation that was held back.
    MergeLogic::Instance->HideMergeArea(true);
    EXPECT_TRUE(isInvited());
}

TEST(JigsawWindows, TheInvitationComesAgainWhenAPressLedPastIt)
{
    JigsawGame game(15, Game::NoPictures);
    // Runs until the invitation is up and sends other windows away with the back key, once they
    // have been open for more than 2 seconds.
    const auto awaitInvitation = [&] {
        game.RunUntil([&] {
            const Ref<UIWindow> window = Windows().CurrentPop();
            if (window && game.Pop() != "UIPuzzleStart" && window->ActiveDuration() > 2)
                window->TriggerBackKey();
            return game.Pop() == "UIPuzzleStart";
        });
    };
    for (const char* const button : {"UIResPanel/ButtonShop", "UIHud/m_buttonMerge"}) {
        awaitInvitation();
        // Pressed as soon as the invitation appears, so the player is led elsewhere before having
        // seen it. The next round expects it again.
        game.Click(button);
        game.Run(0.1);
        EXPECT_NE(game.Pop(), "UIPuzzleStart") << button;
    }
    game.OpenBoard();
    game.CloseBoard();
    awaitInvitation();
    // This time it stays in sight, and after that it no longer asks to be shown.
    game.Run(2);
    EXPECT_FALSE(game.Rules().NeedPopStart());
}

TEST(JigsawWindows, ATapOnAPieceInTheGalleryOpensItsPuzzle)
{
    JigsawGame game(15, Game::WithPictures);
    game.CloseOthers();
    game.PressHud("UIHud/m_buttonPuzzle");
    game.Tap("m_buttonCreate_1");
    const int puzzle = game.Puzzle();
    for (const int cell : {6, 11}) { // in the middle of the picture's card
        int slot = 0;
        // Skips empty slots and the piece that belongs in this cell, so a wrong piece lies there
        // and the puzzle stays unfinished.
        while (game.Rules().GetPuzzleBlockId(puzzle, slot) == -1 || game.Rules().GetPuzzleBlockId(puzzle, slot) == cell)
            ++slot;
        game.Rules().Drop(puzzle, {.slot = slot}, {.grid = cell});
    }
    game.Tap("m_buttonAtlas");
    game.TapPicture(0);
    EXPECT_TRUE(game.In("m_panelPuzzle").IsActive());
}

// A gap, an overlap or a shifted part would show as a difference.
TEST(JigsawWindows, TheLaidPiecesAreThePicture)
{
    JigsawGame game(15, Game::WithPictures);
    game.CloseOthers();
    game.Rules().FinishPuzzleByDev();
    game.PressHud("UIHud/m_buttonPuzzle");
    game.Run(1);
    const auto pixels = [&] { return game.GetProgram().GetRenderer().Capture(); };
    const auto pieces = pixels();
    // Without the pieces and their grid the plain picture is left, at the same place and size.
    game.In("m_imageArea").SetActive(false);
    game.In("m_imageGrid").SetActive(false);
    game.Run(0.1);
    const auto picture = pixels();

    const std::string one = pieces->Read(), other = picture->Read();
    const Box area = Canvas::OnScreen(game.In("m_imageArea"));
    // The width of one column, needed to leave out the strip at the right.
    const float cell = area.width / float(game.Config().col);
    double difference = 0;
    int count = 0;
    for (int y = int(area.y); y < int(area.Top()); ++y) {
        for (int x = int(area.x); x < int(area.Right() - cell * 1.3f); ++x, ++count) { // without the last piece
            // The rows are stored from the top while y counts from the bottom, so with a height of
            // 100 the lowest line is row 99. A pixel takes 4 bytes, and the first of them is
            // compared.
            const size_t at = (size_t(picture->Height() - 1 - y) * size_t(picture->Width()) + size_t(x)) * 4;
            // Goes through an unsigned byte, as a plain char may be signed and 200 would then
            // count as -56.
            difference += std::abs(int(uint8_t(one[at])) - int(uint8_t(other[at])));
        }
    }
    // An average over all the pixels looked at, so slight differences at the seams are allowed.
    EXPECT_LT(difference / count, 5) << "in steps of 255";
}

} // namespace
} // namespace fernhill::tests
