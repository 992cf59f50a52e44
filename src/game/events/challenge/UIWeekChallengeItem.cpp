/*
 * Runs the challenge's entry beside the orders and the celebrations that start from it. Refresh,
 * called on each change, builds the view when first needed and picks the state to show. A finished
 * task joins a queue and is played alone: ShowBoards waits for a running order payment, PlayBoards
 * shows the note and the week's bar, and EndCelebration reports back and starts the next one. The
 * entry stays visible while a celebration is pending, even when the day has nothing left to do.
 */
#include "game/events/challenge/UIWeekChallengeItem.h"

#include "engine/base/calls/Share.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateObjectPool.h"
#include "framework/states/StateUI.h"
#include "framework/time/FlowManager.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "game/events/challenge/UIWeekChallenge.h"
#include "game/events/challenge/WeekChallengeManager.h"

namespace fernhill {

namespace {

WeekChallengeManager& Challenge()
{
    return *WeekChallengeManager::Instance;
}

// From an order's last item until its rewards have flown from its card.
bool IsPayingOrder(const UIMergeTop& panel)
{
    return GameApp::Instance->GlobalFlowManager().IsRunning() ||
           std::ranges::any_of(panel.TaskItems(), [](const UIMergeTop::Cell& cell) { return cell->awaitsItems; });
}

} // namespace

// Subscribes at once, but the view isn't built until a Refresh finds the challenge active, so
// other methods have to expect an empty m_view.
UIWeekChallengeItem::UIWeekChallengeItem(UIMergeTop& window)
    : m_window(window), m_changes(WeekChallengeManager::OnChange.Subscribe({this, &UIWeekChallengeItem::Refresh}))
{
}

void UIWeekChallengeItem::Build()
{
    const Ref<Node> root = State::StateObjectPool::Current().CreatePrefab("UIWeekChallengeItem", m_window.Content());
    root->SetName("UIWeekChallengeItem");
    root->SetActive(false);
    m_view.emplace(root);
    // Both boards are looked up through m_view, so it has to be set before them.
    taskBoard.emplace(TakeBoard("FinishTaskBoard"));
    weekBoard.emplace(TakeBoard("WeekTaskBoard"));

    Button& button = *root->Get<Button>();
    UIWindowManager::GuardClicks(button);
    button.SetListener({this, [] { Windows().Pop<UIWeekChallenge>(); }});
    m_view->collectBtn->SetListener({this, [] { Challenge().GetDailyChallengeRewrad(); }});
    m_view->buttonTest->SetListener({this, [] { Challenge().OnClickTest(); }});
}

// Moves a board out of the row, where the order cards would cover it.
Ref<Node> UIWeekChallengeItem::TakeBoard(std::string_view name) const
{
    const Ref<Node> board = m_view->Find(name);
    board->SetParent(m_window.WeekTipPoint(), Keep::Local);
    return board;
}

// ---- The four states

void UIWeekChallengeItem::Refresh()
{
    if (!WeekChallengeManager::IsActive())
        return;
    if (!m_view)
        Build();

    const std::vector<WeekChallengeManager::ChallengeItem> open = Challenge().GetPlayingTask();
    // An empty task list alone isn't enough for the final state: as long as the day's gift is
    // waiting, the first ladder stays on show with its collect button.
    const bool isPastGift = Challenge().dayData.collecedReward, isAllDone = isPastGift && open.empty();
    m_view->firstLadder->SetActive(!isPastGift);
    m_view->secondLadder->SetActive(isPastGift && !isAllDone);
    m_view->secondScoreIcon->SetActive(isPastGift && !isAllDone);
    m_view->finishLadder->SetActive(isAllDone);
    SetActive(m_view->collectBtn, Challenge().IsGiftReady());
    SetActive(m_view->buttonTest, GameApp::DevelopMode());
    ShowProgress(open);
    m_window.ShowEntry(*m_view->GetObject(), !isAllDone || IsCelebrating());
}

// The bar has three meanings: progress of the whole first ladder until the gift is taken, then
// progress of the first open task, and full without text when no task is left. In the second case
// the text shows the reward's count, not the steps.
void UIWeekChallengeItem::ShowProgress(const std::vector<WeekChallengeSettingData::ChallengeItem>& open)
{
    if (!Challenge().dayData.collecedReward) {
        const WeekChallengeManager::Steps steps = Challenge().GetFirstLadderSteps();
        m_view->progress->SetFillAmount(steps.Share());
        return m_view->progressText->SetText(steps.Text());
    }
    if (open.empty())
        return m_view->progressText->SetText(""), m_view->progress->SetFillAmount(1);

    const WeekChallengeManager::ChallengeItem& task = open.front();
    m_view->progress->SetFillAmount(Challenge().GetSteps(task).Share());
    SetSprite(m_view->secondReward, task.rewards.GetIconStr());
    m_view->progressText->SetText(task.rewards.GetCountStr());
    m_view->scoreCount->SetText(ToText(task.weekCoinCount));
}

void UIWeekChallengeItem::Update()
{
    if (!m_view || !m_view->IsVisible())
        return;
    // Update may run many times a second. The exchange stores the current second and lets the text
    // be written only when it differs from the last one shown.
    if (const int second = GameApp::ProtectLocalTime().Second(); std::exchange(m_shownSecond, second) != second)
        m_view->timeText->SetText(Challenge().GetDayTimeStr());
}

// ---- Celebrations

void UIWeekChallengeItem::OnFinishDayChallenge(const WeekChallengeSettingData::ChallengeItem& item,
                                               Completion onAllComplete)
{
    // The segment is worked out now, while this task is the one just finished. By the time a
    // queued celebration plays, later tasks may have earned more coins.
    m_celebrations.push_back({item, WeekSegment::After(item), std::move(onAllComplete)});
    Refresh();
    // Only the first in the queue starts here. A task that finishes during another's celebration
    // makes the size 2 and is started by EndCelebration.
    if (m_celebrations.size() == 1)
        BeginCelebration();
}

void UIWeekChallengeItem::BeginCelebration()
{
    m_waiting.Start(ShowBoards(), "UIWeekChallengeItem");
}

Task<> UIWeekChallengeItem::ShowBoards()
{
    // Waiting also ends when the panel is no longer active. PlayBoards then finds that out and
    // ends the celebration without showing it, so the queue doesn't get stuck.
    co_await Until([this] { return !m_window.Activite() || !IsPayingOrder(m_window); });
    m_window.VisitEntry(m_view ? m_view->GetObject()->Parent() : nullptr, {this, [this] { PlayBoards(); }});
}

void UIWeekChallengeItem::PlayBoards()
{
    if (!m_view || !m_window.Activite())
        return EndCelebration();
    // Both boards receive this completion, yet EndCelebration takes an entry off the queue and
    // must run just once for each celebration.
    const Share boardsGone({this, [this] { EndCelebration(); }});
    const Celebration& celebration = m_celebrations.front();
    Completion flyCoin;
    // The steps are chained from last to first: the note's reward leaves, its coin flies to the
    // bar, and its arrival makes the bar grow. Without a segment `flyCoin` stays empty and only
    // the note is shown.
    if (celebration.week) {
        weekBoard->ShowWeekBoard(*celebration.week);
        Completion grow(this, [this, boardsGone] { weekBoard->PlayEffect(boardsGone); });
        // The icon's position is read when the coin takes off, not now, so the flight aims at
        // where the bar is by then.
        flyCoin = {this, [this, grow = std::move(grow)]() mutable {
                       taskBoard->FlyCoin(weekBoard->GetScoreIconPos(), std::move(grow));
                   }};
    }
    taskBoard->Refresh(celebration.task, celebration.week.has_value());
    taskBoard->ShowTaskBoard(m_window.GetFlightEnd(*m_view->startPoint), m_window.WeekTipPoint()->WorldPosition(),
                             std::move(flyCoin), boardsGone);
}

// The completion may finish the next task. That joins the queue first, so the entry doesn't hide in between.
void UIWeekChallengeItem::EndCelebration()
{
    // The finished entry must stay at the front during this call. A task added by it then sees a
    // size of 2 and doesn't start itself, which leaves the start to the code below and keeps it
    // from starting twice.
    m_celebrations.front().onAllComplete();
    m_celebrations.pop_front();
    Refresh();
    // The visit ends only after the last celebration; between two of them the next one begins
    // without EndVisit.
    if (IsCelebrating())
        BeginCelebration();
    else
        m_window.EndVisit();
}

} // namespace fernhill
