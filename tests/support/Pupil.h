/*
 * Plays a save forward by picking one action at a time from what the screen shows. PlayUntil
 * repeats Act until its condition holds or its time is up. Act lets the game run a while, then
 * hands over to FollowHand in a lesson, to PlayBoard on the main board, or to MissionPlayer for
 * most of the town. Nothing is planned ahead: the state is read anew for each action from the
 * game's singletons, and only the turn of the producers is remembered.
 */
#pragma once

#include "game/board/play/MergeLogic.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "game/core/player/GlobalVars.h"
#include "game/hud/messages/UIMessageBox.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/tutorial/overlay/UIFtue.h"
#include "support/MissionPlayer.h"
#include "tutorial/FtueManager.h"

namespace fernhill::tests {

// A new player, by real touches only: does what the tutorial's hand shows, and between lessons serves orders and
// starts missions.
class Pupil {
public:
    static constexpr double ThinkingTime = 1.5; // seconds before each action

    explicit Pupil(Game& game) : m_game(game), m_town(game) {}

    static double Now() { return Frame::Current().Time().Time(); }
    static UIFtue& Overlay() { return *Windows().Get<UIFtue>(); }
    static int Lesson() // 0 between lessons
    {
        return FtueManager::Instance && FtueManager::Instance->IsRunning() ? FtueManager::Instance->getCurrentFtue()->id
                                                                           : 0;
    }
    // Turns true once the next mission's major number is 3 or more, so mission 2 is no longer
    // ahead.
    static bool HasFirstBuilding() { return MissionManager::MajorOf(MissionPlayer::Next().id) > FirstBuildingMission; }

    void PlayUntil(const std::function<bool()>& holds, double mostSeconds)
    {
        // The condition is tested before the first action, so one that already holds costs no
        // time. The limit counts game seconds and is checked between actions; the last action may
        // run past it.
        for (const double end = Now() + mostSeconds; !holds(); Act(holds)) {
            if (Now() > end)
                throw GameError(Format("The pupil is stuck; lesson {0}, window {1}", Lesson(), m_town.OpenWindow()));
        }
    }

    // Does nothing when `isDone` comes true while the pupil thinks.
    void Act(const std::function<bool()>& isDone = {})
    {
        // Remembered before the wait, to notice a lesson that starts, ends or changes during it.
        // The pupil then does nothing, and the next call gives the new lesson a full wait of its
        // own.
        const int before = Lesson();
        m_game.Run(ThinkingTime);
        if (Lesson() != before)
            return; // it takes time to read
        // Asked again because the wait itself may have fulfilled it; one more action could lead
        // away from the state that the caller wants.
        if (isDone && isDone())
            return;
        // The first case that fits wins, so the order matters: a lesson goes before everything, a
        // message box before the window of a mission, and either board is handled only with no
        // pop-up open. What no case claims goes to the town's player.
        if (Lesson() != 0)
            FollowHand();
        else if (UIWindowManager::Instance->IsActive<UIMessageBox>())
            Click(IsTold() ? "UIMessageBox/ButtonCenter" : "UIMessageBox/ButtonRight");
        else if (MissionPlayer::OpenWindow() == "UIMissionDetail")
            MissionManager::Instance->GetCanDoMissionCount() > 0 ? Click("UIMissionDetail/BuildButton")
                                                                 : m_town.PressBack();
        else if (Board().IsPlaying() && !Windows().CurrentPop())
            PlayBoard();
        else if (MergeBoard::Playing() && !Board().IsPlaying() && !Windows().CurrentPop()) // a little game
            LittleGameManager::Instance->GameCtrl->ExitGame();
        else if (MissionPlayer::IsIdle())
            Click("UIHud/m_buttonMerge");
        else
            m_town.PlayMoment();
    }

    // Without a hand, a tap anywhere.
    void FollowHand()
    {
        const FtueFingers::Gesture gesture = Overlay().Fingers().Shown().value_or(FtueFingers::Gesture{});
        // The gesture is in the world of the UI camera, while touches take screen points.
        const Vec2 from = GlobalVars::cameraUI->WorldToScreen(gesture.from);
        const Vec2 to = GlobalVars::cameraUI->WorldToScreen(gesture.to);
        m_game->Touch(Finger::Phase::Began, from);
        // Equal points make a tap, just Began and Ended. Otherwise the finger passes the middle:
        // from (100, 200) to (300, 200) it moves to (200, 200) and then to the end.
        if (from != to) {
            m_game->Touch(Finger::Phase::Moved, Lerp(from, to, 0.5f));
            m_game->Touch(Finger::Phase::Moved, to);
        }
        m_game->Touch(Finger::Phase::Ended, to);
    }

private:
    static constexpr int FirstBuildingMission = 2;
    static constexpr double LookingTime = 1; // seconds, at a gift; its lesson waits for a pause

    static bool IsTold() // and not asked: the message has one button
    {
        return Windows().Get<UIMessageBox>()->transform->FindDeep("ButtonCenter")->IsActive();
    }

    static MergeLogic& Board() { return *MergeLogic::Instance; }

    void Click(std::string_view part) { m_game.Click(part); }

    void PlayBoard()
    {
        const UIMergeTop& panel = *UIMergeTop::Existing();
        // Giving up here is no loss: the next Act looks again after its wait.
        if (!panel.IsAtRest())
            return;
        if (panel.BuildBtnShowed())
            return Click("UIMergeTop/BuildItem");
        // Finished orders out of view are passed over; the pupil doesn't scroll to them.
        for (const UIMergeTop::Cell& order : panel.TaskItems()) {
            if (order->IsFinished() && panel.IsInView(*order->FinishButton()))
                return m_game->TapAt(*order->FinishButton());
        }
        // Gifts are left alone while the board has no empty cell.
        if (panel.RewardBtnShowed() && Board().HasEmptyPos()) {
            // A lesson may start during this pause. If one has, the click is left out and the next
            // Act follows the hand.
            m_game.Run(LookingTime);
            return Lesson() == 0 ? Click("UIMergeTop/GiftItems") : void();
        }
        // Merges that use up wished items are the last resort, tried only when no other merge is
        // found and no producer is ready.
        if (!Merge(true) && !Produce())
            Merge(false);
    }

    // Makes the first allowed merge in the order of the cells and returns true, or returns false
    // with the board untouched. One merge per call lets the game run before the next choice.
    bool Merge(bool sparesWishes)
    {
        for (const Position from : BoardCells) {
            for (const Position to : BoardCells) {
                if (!Board().WouldMerge(from, to))
                    continue;
                const int id = Board().GetMergeItem(from)->MergeId();
                // Items that can be collected merge only onto a free one. When wishes are spared,
                // there must also be four of the kind on the board: with three the pair is
                // skipped, with four it may merge.
                if (Board().CanCollect(id) &&
                    (!Board().GetFreeItem(to) || (sparesWishes && Board().GetAreaItemCount(id) < 4)))
                    continue;
                // The buttons of a selected item may lie over this one, until another is selected.
                Canvas::IsOver(World::Current(), m_game->ScreenPointOf(from)) ? m_game.Tap(to) : m_game.Drag(from, to);
                return true;
            }
        }
        return false;
    }

    // The producers take turns.
    bool Produce()
    {
        std::vector<Position> ready;
        std::ranges::copy_if(BoardCells, std::back_inserter(ready), [](Position at) { return Board().CanProduce(at); });
        if (ready.empty())
            return false;
        // The count goes on over calls while the list is made anew: with three ready, a count of 4
        // picks index 1. When the number ready changes, the turn may skip or repeat one.
        const Position cell = ready[m_taps++ % ready.size()];
        // Only a selected producer answers a tap by producing, so another cell needs one tap to
        // select it first.
        if (Board().SelectPos() != cell)
            m_game.Tap(cell);
        m_game.Tap(cell);
        return true;
    }

    // Held by reference, here and in the town's player, so the game must outlive the pupil.
    Game& m_game;
    MissionPlayer m_town;
    size_t m_taps = 0;
};

} // namespace fernhill::tests
