/*
 * Plays the board with random touches drawn from a seed and checks after each round that nothing
 * is left locked and that tiles and orders look as the rules say. A round runs an errand that
 * opens known windows, as long as there are errands left, then lets Play act for some seconds,
 * then Rest, then the comparison. Play and Rest both look at the window on top and at whether the
 * board is playing to choose the next press. The comparison is exact and holds only once motion
 * has ended, so it must come straight after Rest.
 */
#include "play/board_ui/BoardGame.h"

#include "framework/time/CountDownManager.h"
#include "framework/time/FlowManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/events/balloon/HotAirBalloonManager.h"
#include "game/hud/rewards/UINewItem.h"
#include "game/little_games/game/LittleGameManager.h"

namespace fernhill::tests {

namespace {

using Phase = Finger::Phase;
constexpr int FernPot = 300, Toolbox = 600, Scissors = 3100, Squirrel = 4200, MagicHat = 5300, Basket = 5400;
constexpr int Joker = 7800;
constexpr int UsualLevel = 12, LevelWithAll = 25;
constexpr int Presents[] = {200,  300,  600,  2200, 2300, 2403, 2500, 2603, 2703, 3100, 3202, 4100,
                            4200, 4300, 4400, 4700, 5003, 5101, 5300, 5600, 5900, 7204, 7700, 7800};

// Plays the board by real touches only, and interrupts everything at random moments. Every ten seconds the window has
// another size.
class RestlessPlayer {
public:
    RestlessPlayer(int seed, int level) : m_game(Game::NoPictures, level), m_random(uint64_t(seed))
    {
        Random::Shared().Seed(uint64_t(seed));
        BoardGame::Put({3, 4}, BoardGame::BakersBasket);
        BoardGame::Put({1, 6}, FernPot);
        if (level == LevelWithAll)
            MeetTheEvents();
        ContainerStoreManager::Instance->SetItemState(Toolbox / 100, ContainerStoreManager::ItemState::NewGrid);
        // Rows 0 and 1 start locked, row 0 a level deeper. The kinds go round by column, so two
        // neighbours in a row are never alike.
        for (int x = 0; x < Position::BlockCountX; ++x) {
            BoardGame::Put({x, 0}, BoardGame::Wheat + x % 3, [](MergeBoard::Item& item) { item.lockLevel = 2; });
            BoardGame::Put({x, 1}, BoardGame::Wheat + x % 2, [](MergeBoard::Item& item) { item.lockLevel = 1; });
        }
    }

    void Play(double seconds)
    {
        for (const double end = Now() + seconds; Now() < end;) {
            if (Now() - m_resizedAt > 10)
                Resize();
            Act();
            m_game.Run(m_random.Range(0.f, 0.4f));
        }
    }

    // Closes all windows, returns to the board and lets every motion end.
    void Rest()
    {
        // calmSince is the last moment at which a window, a flight or another screen was seen. The
        // loop ends only after three seconds without any of these, because a step that follows
        // late would slip past a single quiet look.
        for (double calmSince = Now(), start = Now(); Now() - calmSince < 3; m_game.Run(0.2)) {
            // A failed ASSERT only returns from this function. Callers therefore wrap Rest in
            // ASSERT_NO_FATAL_FAILURE, or they would go on with a board that is not at rest.
            ASSERT_LT(Now() - start, 90) << "stuck in " << Pop() << "; " << EventStateManager::Instance->GetEventLog()
                                         << (IsFlying() ? "; a flight is left over" : "");
            if (Pop().empty() && Board().IsPlaying()) {
                if (IsFlying())
                    calmSince = Now();
                continue;
            }
            Pop().empty() ? ReturnToBoard() : LeavePopUp();
            calmSince = Now();
        }
        Board().ResetHelpPos(); // a hint may lean on two tiles
    }

    void ExpectViewAndRulesAgree()
    {
        ExpectNothingLocked();
        ExpectTilesShowTheirItems();
        ExpectPanelShowsTheOrders();
    }

    // Each click opens the window that stands beside it. The item lies selected on the board.
    void OpenWindows(int mergeId, std::initializer_list<std::pair<const char*, const char*>> clicks)
    {
        ASSERT_NO_FATAL_FAILURE(RestWithoutBalloon());
        const Position cell = Give(mergeId);
        // With the old selection gone, the check after the tap proves that this very tap selected
        // the item.
        Board().SetSelectPos(Position::UnAvailablePos, false);
        m_game.Tap(cell);
        ASSERT_EQ(Board().SelectPos(), cell) << mergeId;
        // The clicks build on each other: a later button may lie inside the window that an earlier
        // click opened, so their order matters. The pause before each gives the last window time
        // to settle.
        for (const auto& [button, window] : clicks) {
            m_game.Run(0.6);
            m_game.Click(button);
            EXPECT_EQ(Pop(), window) << button;
        }
    }

    void OpenWindowByDrop(int draggedId, int targetId, const std::string& window)
    {
        ASSERT_NO_FATAL_FAILURE(RestWithoutBalloon());
        Board().SetSelectPos(Position::UnAvailablePos, false); // its tip would lie over other cells
        // On a full board Give replaces an item at random. Telling the second call about the first
        // cell keeps it from putting the target over the item that is to be dragged.
        const Position from = Give(draggedId), to = Give(targetId, from);
        m_game.Drag(from, to);
        m_game.RunUntil([&] { return Pop() == window; });
    }

    int ordersServed = 0;

private:
    // They begin when the game starts, and greet the player one after the other.
    void MeetTheEvents()
    {
        m_game.Run(1);
        m_game.Restart();
        m_game.RunToMap();
        m_game.Run(3);
        for (m_game.OpenBoard(); Windows().CurrentPop(); m_game.Run(0.6))
            Windows().ClosePop();
    }

    static MergeLogic& Board() { return BoardGame::Board(); }
    static UIMergeTop& Panel() { return *UIMergeTop::Existing(); }
    static double Now() { return Frame::Current().Time().Time(); }
    static std::string Pop() { return TopWindow() ? TopWindow()->Name() : ""; }

    // Some windows lie above the pop-ups.
    static Ref<UIWindow> TopWindow()
    {
        // The order decides who gets the touch: with UIMockADS and UINewItem both active, the
        // first is the answer. A window that exists but is not active is passed over.
        for (const char* name : {"UIMockADS", "UIMessageBox", "UINewItem"}) {
            if (const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow(name);
                window && window->Activite())
                return window;
        }
        return Windows().CurrentPop();
    }

    // A balloon takes the touches meant for what lies under it. This one flies by, and the next one is held back for
    // as long as a few aimed touches take.
    void RestWithoutBalloon()
    {
        // Rest lets at least three seconds pass, so each turn brings the balloon nearer to its
        // end. It comes before the first look, so callers get a calm board even when no balloon is
        // about.
        const double start = Now();
        do {
            ASSERT_LT(Now() - start, 300) << "the balloon stays";
            ASSERT_NO_FATAL_FAILURE(Rest());
        } while (HotAirBalloonManager::Instance->IsPlaying());
        CountDownManager::Instance->StartCountDown("GenerateHotAirBloonTime", 10,
                                                   CountDownManager::CountDownType::Local);
    }

    template <class List>
    auto AnyOf(const List& list)
    {
        // Range leaves out its upper bound, so the index stays within the list. The list must not
        // be empty, which callers check beforehand where it can happen.
        return list[size_t(m_random.Range(0, int(std::size(list))))];
    }
    Position AnyCell() { return AnyOf(BoardCells); }
    Vec2 PointOf(Position cell) { return m_game->ScreenPointOf(cell); }

    // ---- Playing

    void Resize()
    {
        static constexpr Vec2 Sizes[] = {{1366, 768}, {456, 1015}, {1280, 1000}, {768, 1024}, {1920, 1080}, {922, 768}};
        // The sizes are taken in turn, not drawn, so that a run meets wide and tall windows alike.
        // After the sixth, 6 % 6 leads back to the first.
        const Vec2 size = Sizes[size_t(m_sizes++) % std::size(Sizes)];
        m_game.GetProgram().GetWindow().Resize(int(size.x), int(size.y));
        m_resizedAt = Now();
    }

    void Act()
    {
        // An open window comes first, since it would take touches meant for the board. One time in
        // three the player tries to leave it, else the window is used.
        if (!Pop().empty())
            return m_random.Range(0, 3) == 0 ? LeavePopUp() : UsePopUp();
        if (!Board().IsPlaying())
            return ReturnToBoard();

        using Action = void (RestlessPlayer::*)();
        // The weights add up to 100, the range of the roll below. With a smaller sum some rolls
        // would do nothing, and with a larger one the last rows would come up too seldom or not at
        // all.
        static constexpr std::pair<int, Action> WeightedActions[] = {
            {22, &RestlessPlayer::Merge},         {20, &RestlessPlayer::Produce},
            {8, &RestlessPlayer::Serve},          {8, &RestlessPlayer::TapTwice},
            {8, &RestlessPlayer::DragAtRandom},   {10, &RestlessPlayer::UseItemBar},
            {5, &RestlessPlayer::UseOrdersPanel}, {5, &RestlessPlayer::InterruptDrag},
            {3, &RestlessPlayer::DragToBag},      {3, &RestlessPlayer::GoToTown},
            {4, &RestlessPlayer::TakePresent},    {4, &RestlessPlayer::MakeRoom},
        };
        // A roll of 45 goes to 23 after Merge and to 3 after Produce, then falls to -5 at Serve,
        // which is run.
        int roll = m_random.Range(0, 100);
        for (const auto& [weight, action] : WeightedActions) {
            if ((roll -= weight) < 0)
                return (this->*action)();
        }
    }

    void Merge()
    {
        if (const auto pairs = Board().GetMergeItemPos(m_random.Range(0, 8) == 0); !pairs.empty())
            std::apply([this](Position from, Position to) { m_game.Drag(from, to); }, AnyOf(pairs));
    }

    void Produce()
    {
        const std::vector<Position> producers = Board().GetContainerHelpPos(false);
        if (producers.empty())
            return;
        const Position cell = AnyOf(producers);
        for (int taps = m_random.Range(2, 5); taps > 0; --taps)
            m_game.Tap(cell);
    }

    // All complete orders, one right after the other. Now and then the missing items turn up.
    void Serve()
    {
        // A copy, because serving an order takes it out of the manager's list while the loop below
        // still goes through them.
        const std::vector<TaskItemPtr> orders = MergeTaskManager::Instance->GetCurrentTasks();
        if (!orders.empty() && m_random.Range(0, 3) == 0) {
            for (const MergeTask::CollectItem& wanted : AnyOf(orders)->collects)
                Give(wanted.mergeId);
            m_game.Run(0.6);
        }
        for (const TaskItemPtr& order : orders) {
            const UIMergeTop::Cell cell = Panel().GetTaskItem(order);
            if (!cell || !IsClickable(*cell->FinishButton()))
                continue;
            m_game->TapAt(*cell->FinishButton());
            // Only an order that has left the list counts as served: count gives 0 then, and the
            // negation adds 1. A tap without effect adds 0.
            ordersServed += !std::ranges::count(MergeTaskManager::Instance->GetCurrentTasks(), order);
            m_game.Run(m_random.Range(0.f, 0.7f));
        }
    }

    void TapTwice()
    {
        const Position cell = AnyCell();
        m_game.Tap(cell);
        m_game.Tap(cell);
    }

    void DragAtRandom() { m_game.Drag(AnyCell(), AnyCell()); }
    void DragToBag() { m_game->Drag(AnyCell(), Canvas::OnScreen(*BoardGame::Bar().GetBagTransform()).Center()); }
    void UseOrdersPanel() { ClickAnyButton(Panel()); }
    void GoToTown() { ClickIfThere(BoardGame::Bar(), "m_buttonBack"); }
    // Makes one attempt by whichever way fits the present screen. It need not succeed at once, as
    // Act and Rest call it again while the board is not playing.
    void ReturnToBoard()
    {
        if (MergeBoard::Playing() && !Board().IsPlaying()) // a little game
            LittleGameManager::Instance->GameCtrl->ExitGame();
        else if (GlobalVars::uiHudRenderNode->FindDeep("m_buttonMerge")->IsActiveInTree())
            ClickIfThere(*GlobalVars::uiHudRenderNode, "m_buttonMerge");
        else { // a tile match, whose back key only asks
            PressBackKey();
            m_game.Run(0.6);
            if (Pop() == "UIGiveUp")
                m_game.Click("UIGiveUp/GiveUpBtn");
        }
    }

    void UseItemBar()
    {
        m_game.Tap(AnyCell());
        ClickAnyButton(BoardGame::Bar());
    }

    void MakeRoom()
    {
        for (int tries = 0; tries < 5 && Board().GetEmptyAreaCount() < 12; ++tries) {
            m_game.Tap(AnyCell());
            m_game.Run(0.3);
            ClickIfThere(BoardGame::Bar(), "ButtonSell");
            ClickIfThere(BoardGame::Bar(), "ButtonRemove");
        }
    }

    void TakePresent()
    {
        if (HeartManager::Instance->HeartCount() < 5)
            HeartManager::Instance->AddHeart(50, "Test", true);
        if (Board().GetRewardItemCount() < 3)
            Board().AddRewardItem({MergeReward::RewardType::MergeItem, 1, AnyOf(Presents)}, true, "Test");
        m_game.Run(0.1);
        ClickIfThere(Panel(), "GiftItems");
    }

    // While an item is under the finger, time passes, a window opens or the board goes.
    void InterruptDrag()
    {
        // A fixed point on the screen, used again for the release. The interruption may move or
        // hide the board, and the finger does not follow it.
        const Vec2 over = PointOf(AnyCell());
        m_game->Carry(AnyCell(), over);
        switch (m_random.Range(0, 4)) {
        case 0: Frame::Current().Time().SetVirtualUtc(DateTime{BoardGame::In(70)}); break;
        case 1: PressWithOtherHand(Panel()); break;
        case 2: PressWithOtherHand(BoardGame::Bar()); break;
        default: PressBackKey(); break;
        }
        m_game.Run(m_random.Range(0.f, 1.2f));
        // The finger has to come up whatever happened meanwhile, or later touches would start with
        // one still down. One time in four the touch is cancelled instead of ended.
        m_game->Touch(m_random.Range(0, 4) == 0 ? Phase::Cancelled : Phase::Ended, over);
    }

    // The mission window would start the town's stories.
    void UsePopUp() { Pop().starts_with("UIMission") ? PressBackKey() : ClickAnyButton(*TopWindow()); }

    // Some windows ignore the back key.
    void LeavePopUp()
    {
        const std::string before = Pop();
        PressBackKey();
        if (Pop() == before)
            UsePopUp();
    }

    // Onto a free cell, if need be in place of an item.
    Position Give(int mergeId, Position notHere = Position::UnAvailablePos)
    {
        Position cell = Board().GetEmptyAreaPos();
        // Needed when the board is full or its free cell is the one to avoid. The drawn cell may
        // hold an item, which Put then replaces. Drawing from row 2 on spares the rows that began
        // locked.
        while (!cell.IsAvailable() || cell == notHere)
            cell = {m_random.Range(0, Position::BlockCountX), m_random.Range(2, Position::BlockCountY)};
        BoardGame::Put(cell, mergeId);
        Board().OnItemCountChange();
        return cell;
    }

    // ---- Fingers and keys

    static bool IsClickable(const Node& button)
    {
        if (!button.IsActiveInTree())
            return false;
        // Asks what a touch at the button's centre would hit and climbs from there to the nearest
        // button. An icon on the button therefore does no harm, while a window lying over it makes
        // the answer false.
        const Ref<Node> hit = Canvas::At(World::Current(), Canvas::OnScreen(button).Center());
        const Ref<Button> owner = hit ? hit->GetInParents<Button>() : nullptr;
        return owner && &owner->GetNode() == &button;
    }

    Ref<Button> AnyButton(const UIWindow& window)
    {
        std::vector<Ref<Button>> buttons = window.transform->GetAllInChildren<Button>();
        // Shuffling and then taking the first clickable one gives each clickable button the same
        // chance. The result is null when none can be reached.
        m_random.Shuffle(buttons);
        const auto found = std::ranges::find_if(buttons, [](const auto& one) { return IsClickable(one->GetNode()); });
        return found == buttons.end() ? nullptr : *found;
    }

    void ClickAnyButton(const UIWindow& window)
    {
        if (const Ref<Button> button = AnyButton(window))
            m_game->TapAt(button->GetNode());
    }

    void ClickIfThere(const UIWindow& window, std::string_view name) { ClickIfThere(*window.transform, name); }
    void ClickIfThere(Node& root, std::string_view name)
    {
        if (const Ref<Node> button = root.FindDeep(name); button && IsClickable(*button))
            m_game->TapAt(*button);
    }

    void PressWithOtherHand(const UIWindow& window)
    {
        const Ref<Button> button = AnyButton(window);
        if (!button)
            return;
        const Vec2 place = Canvas::OnScreen(button->GetNode()).Center();
        for (const Phase phase : {Phase::Began, Phase::Ended}) {
            // Finger 1 is a second one beside the finger that carries the item, so the drag goes
            // on meanwhile.
            m_game.GetProgram().GetInput().PushFinger(1, phase, place);
            m_game.Run(0.05);
        }
    }

    void PressBackKey() { m_game.PressKey(Key::Back); }

    // ---- What must hold at rest

    static bool IsFlying() { return !World::Current().Find("Agile")->GetAllInChildren<Drawable>().empty(); }

    void ExpectNothingLocked()
    {
        const EventStateManager& events = *EventStateManager::Instance;
        EXPECT_FALSE(events.HasEvent(EventStateManager::EventType::FinishMergeTask));
        EXPECT_FALSE(events.HasState(EventStateManager::EventState::LockUIEvent)) << events.GetEventLog();
        EXPECT_FALSE(GameApp::Instance->GlobalFlowManager().IsRunning());
        EXPECT_FALSE(UIWindowManager::EventLock() || Board().IsPlayingAnim() || Board().IsDragging());
    }

    static void ExpectTilesShowTheirItems()
    {
        for (const Position cell : BoardCells) {
            SCOPED_TRACE(Format("cell {0}, {1}", cell.x, cell.y));
            MergeBoard::Item* const item = Board().GetMergeItem(cell);
            const BlockView* const tile = BoardGame::View().GetBlock(cell);
            // A tile without an item, or an item without a tile, ends the check here, because the
            // lines below read both.
            ASSERT_EQ(tile != nullptr, item != nullptr);
            if (!tile || tile->IsMoving()) // something that works by itself has just made it
                continue;
            SCOPED_TRACE(item->MergeId());
            EXPECT_TRUE(item->m_bCanWork);
            EXPECT_EQ(tile->GetPosition(), MergeBoard::GetPos(cell));
            EXPECT_EQ(tile->CurrentColor(), TileBackground::Of(*item, BoardGame::View()).color);

            // The face is worked out afresh from the item, and the children of the tile must match
            // it part by part. What the tile failed to update after a change shows up here.
            const TileFace face = TileFace::Of(*item, BoardGame::View(), false);
            const auto shown = [&](std::string_view child) { return tile->GetTransform()->Find(child); };
            EXPECT_EQ(shown("Fg")->IsActive(), !face.cover.empty());
            EXPECT_EQ(shown("Energy")->IsActive(), !face.energy.empty());
            EXPECT_EQ(shown("Bubble")->IsActive(), face.bubble);
            EXPECT_EQ(shown("LockIcon")->IsActive(), face.padlock);
            if (!face.icon.empty())
                EXPECT_EQ(shown("Icon")->Get<SpriteRenderer>()->GetSprite()->name,
                          SpriteLibrary::Find(face.icon)->name);
        }
    }

    static void ExpectPanelShowsTheOrders()
    {
        std::vector<TaskItemPtr> shown;
        for (const UIMergeTop::Cell& cell : Panel().TaskItems()) {
            const MergeTask::TaskItem& order = *cell->TaskItem();
            shown.push_back(cell->TaskItem());
            // A cell may look finished only if the order is not locked and the board holds
            // everything it wants.
            EXPECT_EQ(cell->IsFinished(), !MergeTaskManager::IsLocked(order) && Board().IsCovered(order)) << order.id;
            EXPECT_EQ(cell->GetObject()->Scale(), Vec3::All(1));
        }
        // The panel may sort the orders as it likes, but none may be missing, doubled or left
        // over.
        EXPECT_TRUE(std::ranges::is_permutation(shown, MergeTaskManager::Instance->GetCurrentTasks()));
        EXPECT_EQ(Panel().RewardBtnShowed(), Board().GetRewardItemCount() > 0);
        if (Panel().RewardBtnShowed())
            EXPECT_TRUE(Panel().transform->FindDeep("GiftIcon")->IsActiveInTree());
    }

    BoardGame m_game;
    Random m_random;
    double m_resizedAt = 0;
    int m_sizes = 0;
};

class PlayedHour : public testing::TestWithParam<int> {};

} // namespace

TEST_P(PlayedHour, LeavesNothingLockedAndTheViewAgreesWithTheRules)
{
    RestlessPlayer player(GetParam(), GetParam() % 2 == 0 ? LevelWithAll : UsualLevel);
    const std::function<void()> errands[] = {
        [&] { player.OpenWindows(Scissors, {{"UIMergeBottom/ButtonInfoBig", "UITutorial"}}); },
        [&] { player.OpenWindows(MagicHat, {{"UIMergeBottom/ButtonInfoBig", "UIMagicHatInfo"}}); },
        [&] { player.OpenWindows(Joker, {{"UIMergeBottom/ButtonInfoBig", "UIUniversalCardTip"}}); },
        [&] { player.OpenWindows(BoardGame::Wheat, {{"UIMergeBottom/m_buttonBag", "UIItemBag"}}); },
        [&] { player.OpenWindows(BoardGame::Wheat, {{"UIMergeBottom/m_buttonBook", "UIItemBook"}}); },
        [&] { player.OpenWindows(BoardGame::Wheat, {{"UIMergeTop/ButtonSkin", "UIChangeSkin"}}); },
        [&] {
            player.OpenWindows(Squirrel, {{"UIMergeBottom/ButtonInfo", "UIMergeItemInfo"},
                                          {"UIMergeItemInfo/ButtonHelp", "UITranslatorHelp"}});
        },
        [&] {
            // The third click hits the mask of the info window and closes it. The bag is then on
            // top again, and its store button can be reached.
            player.OpenWindows(Basket, {{"UIMergeBottom/ButtonInfo", "UIContainerBag"},
                                        {"UIContainerBag/InfoBtn", "UIContainerBagInfo"},
                                        {"UIContainerBagInfo/UIContainerBagInfo_Mask", "UIContainerBag"},
                                        {"UIContainerBag/StoreBtn", "UIContainerStore"}});
        },
        [&] { player.OpenWindowByDrop(Joker, BoardGame::Baguette, "UIUniversalCard"); },
        [&] { player.OpenWindowByDrop(11901, 11901, "UINewContainer"); },
    };
    const bool isLong = std::getenv("FERNHILL_LONG_TESTS");
    // A short run has one round for each of the ten errands. A long one goes on to 120 rounds of
    // 30 seconds, which makes the hour of play.
    const int rounds = isLong ? 120 : int(std::size(errands));
    // A short run may serve nothing by chance. It then goes on for a while.
    const auto goesOn = [&](int round) { return round < rounds || (player.ordersServed == 0 && round < 30); };
    for (int round = 0; goesOn(round) && !HasFailure(); ++round) {
        SCOPED_TRACE(round);
        if (round < int(std::size(errands)))
            errands[round]();
        player.Play(isLong ? 30 : 8);
        ASSERT_NO_FATAL_FAILURE(player.Rest());
        player.ExpectViewAndRulesAgree();
    }
    EXPECT_GE(player.ordersServed, isLong ? 50 : 1);
    RecordProperty("ordersServed", player.ordersServed);
}

// The end of the range is left out: a short run has seed 1 alone, a long one seeds 1 to 3. Only
// even seeds play at the level with the events, so that level is left to the long run.
INSTANTIATE_TEST_SUITE_P(Seeds, PlayedHour, testing::Range(1, std::getenv("FERNHILL_LONG_TESTS") ? 4 : 2));

} // namespace fernhill::tests
