/*
 * The fixture plays pets and tile match through the real screen: it saves a pet, walks from the
 * board into its stage and turns the rules' open tiles into screen points to tap. TapTile chooses
 * among those points, and FillTrayTo, PlayUntil and Win repeat it until the stage is where a test
 * wants it. ExpectViewsAgree then compares what is drawn with what the rules hold. The static
 * accessors read the running game, so those for the logic, view and top bar need a stage that has
 * been entered.
 */
#pragma once

#include "framework/states/StateUI.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/tile_match/pets/PetManager.h"
#include "game/tile_match/rules/TileMatchManager.h"
#include "game/tile_match/screen/CollectBoard.h"
#include "game/tile_match/screen/MireoView.h"
#include "game/tile_match/screen/PassBlockBoard.h"
#include "support/Game.h"

namespace fernhill::tests {

// Pets and tile match on the real screen, played with a finger.
class TouchedTiles : public testing::Test {
protected:
    struct OpenTile {
        Vec2 point; // on the screen
        int color;
    };

    explicit TouchedTiles(Game::Pictures pictures = Game::NoPictures) : game(pictures) {}

    static PetManager& Pets() { return *PetManager::Instance; }
    static LocalUser& User() { return *LocalUser::Current(); }
    static MireoLogic& Logic() { return *MireoLogic::Instance; }
    // Throws if the stage runs with views other than the real screen's.
    static MireoView& View() { return dynamic_cast<MireoView&>(Logic().View()); }
    static UIGameTop& Top() { return *Windows().Get<UIGameTop>(); }
    static bool IsInPlay() { return MireoLogic::Instance && Logic().IsPlaying(); }

    // ---- Setting up

    // On the merge board, with these pets saved.
    void StartAt(int level, const PetArchive& pets = {})
    {
        // The game has to be up before its saves can be written. The restart then makes it load
        // them.
        game.RunToMap();
        DB::SetInt("MergeLevel", level);
        ArchiveLoader::Save("PetArchive", pets);
        game.Restart();
        OpenBoard();
    }

    // A known first pet whose next stage is this one.
    static PetArchive PetAtStage(int stage) { return {.items = {{.id = 1, .waitPopUnlock = false, .stageId = stage}}}; }

    // Offers are closed twice because some wait on the map and others greet the player on the
    // board. UINewPet is left open.
    void OpenBoard()
    {
        game.RunToMap();
        CloseOffers();
        game.OpenBoard();
        CloseOffers();
    }

    // Other features greet a player of this level too.
    void CloseOffers() { game.CloseOthers("UINewPet"); }

    // ---- Touches

    void Tap(Vec2 point) { game->TapAt(point); }

    // Waits until what it starts has settled.
    void Click(std::string_view part)
    {
        game.Click(part);
        game.Run(0.5);
    }

    void OpenPetInfo()
    {
        game.Run(0.5);
        // The pet's item has to be scrolled into sight first, or the touch wouldn't reach its
        // button.
        UIMergeTop::Existing()->MoveScroll(UIMergeTop::Existing()->Content()->Find("UIPetTaskItem"), false);
        game.Run(0.1);
        Click("UIMergeTop/m_buttonPet");
        ASSERT_EQ(Game::Pop(), "UIPetInfo");
    }

    void EnterStage()
    {
        OpenPetInfo();
        Click("UIPetInfo/m_buttonChallenge");
        // The logic exists a little before the screen is ready for touches, hence the further half
        // second.
        game.RunUntil([] { return bool(MireoLogic::Instance); });
        game.Run(0.5);
    }

    void AwaitBoard()
    {
        // The stage being gone isn't enough: the board must be running again before offers can be
        // closed on it.
        game.RunUntil([] { return !MireoLogic::Instance && MergeLogic::Instance->IsPlaying(); });
        game.Run(1);
        CloseOffers();
    }

    // ---- Playing

    // Of heap, stacks and pass stacks.
    static std::vector<OpenTile> OpenTiles()
    {
        std::vector<RunningStage::Tile> open;
        Logic().Part().GetOpenTiles(open);
        std::vector<OpenTile> tiles;
        for (const auto& [pos, color] : open) {
            if (const TileBlockView* const view = View().GetBlockView(pos)) // an undone one may still fly back
                tiles.push_back({GlobalVars::cameraMatch->WorldToScreen(view->GetPosition()), color});
        }
        // The pass stacks belong to the interface and are seen by another camera than the heap, so
        // their points are converted separately. Only the last tile of each can be tapped.
        const PassStacks& piles = Logic().RunningData().PassBlocks();
        for (int stack = 0; stack < PassStacks::StackCount; ++stack) {
            const Vec3 top = Top().Piles().GetPosition({stack, int(piles[stack].size()) - 1});
            if (!piles[stack].empty())
                tiles.push_back({GlobalVars::cameraUI->WorldToScreen(top), piles[stack].back()});
        }
        return tiles;
    }

    // The tile that comes nearest to a triple, or the one that is furthest from it.
    void TapTile(bool wisely)
    {
        const std::vector<OpenTile> open = OpenTiles();
        // Compares first how many of the colour are within reach, held or open, capped at three,
        // then how many are held. Two held and one open give (3, 2) and beat none held and four
        // open, which give (3, 0). Without the cap a plentiful colour would win over a triple that
        // is nearly done.
        const auto promise = [&open](const OpenTile& tile) {
            const int held = Logic().Tray().Count(tile.color);
            return std::pair(std::min<int>(held + int(std::ranges::count(open, tile.color, &OpenTile::color)), 3),
                             held);
        };
        // The fewest held wins here, which puts off a triple and fills the tray quickly.
        const auto held = [](const OpenTile& tile) { return Logic().Tray().Count(tile.color); };
        if (!open.empty())
            Tap(wisely ? std::ranges::max(open, {}, promise).point : std::ranges::min(open, {}, held).point);
    }

    // Stops early if play ends, as it does when the tray is full. A triple empties slots again, so
    // the number of taps isn't fixed, only limited.
    void FillTrayTo(int tiles)
    {
        for (int move = 0; IsInPlay() && Logic().Tray().Size() < tiles; ++move) {
            ASSERT_LT(move, 200);
            TapTile(false);
        }
    }

    // Plays well and pays for every continue.
    void PlayUntil(const std::function<bool()>& holds)
    {
        // The condition is checked before every move, so nothing is tapped if it holds already.
        // While neither a tile nor the offer can be touched, time simply passes.
        for (int move = 0; !holds(); ++move) {
            ASSERT_LT(move, 1000) << "the stage doesn't end";
            if (IsInPlay())
                TapTile(true);
            else if (Game::Pop() == "UIAddStep")
                game.Run(0.5), Click("UIAddStep/ContinueBtn");
            else
                game.Run(0.1);
        }
    }

    void Win()
    {
        PlayUntil([] { return Game::Pop() == "UIStageFinish"; });
        game.Run(1.4);
    }

    // ---- Checks

    static void ExpectViewsAgree()
    {
        const RunningStage& part = Logic().Part();
        EXPECT_EQ(View().GetBlockCount(), part.GetBlockCount());
        std::vector<RunningStage::Tile> faces = part.Tiles();
        // Of a stack only the current tile has a face to check, at the stack's own place.
        for (const BlindBlockGroup& stack : part.BlindBlockGroups())
            faces.push_back({stack.viewPos, stack.GetCurrentColor()});
        for (const auto& [pos, color] : faces) {
            const TileBlockView* const view = View().GetBlockView(pos);
            ASSERT_TRUE(view) << pos.ToString();
            // Heap tiles are measured against their own home, while those in the tray and the
            // piles are measured against their slot.
            ExpectTile(*view, color, view->GetHome(), part.IsClickAbleBlock(pos));
        }

        const std::vector<int> tray = Logic().Tray().VisibleOrder();
        // The tray is compared in the order it shows, which is why the slot number serves both
        // sides. Its tiles must not take touches.
        ASSERT_EQ(Top().Tray().GetCount(), std::ssize(tray));
        for (int slot = 0; slot < std::ssize(tray); ++slot)
            ExpectTile(Top().Tray().GetTile(slot), tray[size_t(slot)], Top().Tray().GetPosition(slot), false);

        for (int stack = 0; stack < PassStacks::StackCount; ++stack)
            ExpectPileAgrees(stack);
    }

    Game game;

private:
    static void ExpectPileAgrees(int stack)
    {
        const std::vector<int>& colors = Logic().RunningData().PassBlocks()[stack];
        const int count = int(colors.size());
        // Nothing may be left over just past the end, such as the view of a tile already taken.
        EXPECT_FALSE(Top().Piles().GetTile({stack, count}));
        for (int entry = 0; entry < count; ++entry) {
            const TileBlockView* const view = Top().Piles().GetTile({stack, entry});
            // A hole keeps its entry in the pile but has no view, so the entries above it stay
            // where they are.
            ASSERT_EQ(view == nullptr, colors[size_t(entry)] == PassStacks::Hole);
            if (view)
                ExpectTile(*view, colors[size_t(entry)], Top().Piles().GetPosition({stack, entry}), entry + 1 == count);
        }
    }

    static void ExpectTile(const TileBlockView& view, int color, Vec3 place, bool isOpen)
    {
        EXPECT_EQ(view.GetColor(), color);
        EXPECT_TRUE(view.GetObject()->IsActiveInTree());
        EXPECT_LT((view.GetPosition() - place).Length(), 1);
        // A covered tile must let touches pass, and an open one must take them.
        EXPECT_EQ(view.GetObject()->Get<Graphic>()->TakesTouches(), isOpen);
        EXPECT_NEAR(view.Find("Ani")->Scale().x, 1, 0.01);
    }
};

} // namespace fernhill::tests
