/*
 * Decides when a balloon comes and for which order, and passes calls on to the one on screen.
 * OnUpdate checks at intervals; if the conditions hold, an order is chosen and recorded, the
 * countdown starts and the balloon object sets off. Accepting the offer hands out the items and
 * sends the balloon away. The saved list of order ids limits balloons per order, and the countdown
 * spaces them out.
 */
#include "game/events/balloon/HotAirBalloonManager.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/time/FrameTime.h"
#include "framework/data/CloudFlag.h"
#include "framework/save/DB.h"
#include "framework/states/StateUI.h"
#include "framework/time/CountDownManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/TutorialGate.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/tables/RewardTables.h"
#include "game/events/balloon/BalloonObject.h"
#include "game/events/balloon/BalloonOffer.h"
#include "game/hud/Places.h"
#include "ui/windows/UI.h"

namespace fernhill {

namespace {

constexpr char AppearedKey[] = "HotAirBalloonAppearedTaskId"; // today's order ids, once for each balloon
constexpr char TakenKey[] = "TotalHotAirBalloon";
const std::string CountDownKey = "GenerateHotAirBloonTime"; // a string, so that asking for it allocates nothing
constexpr char Bundle[] = "ui/ui_balloon";
constexpr auto Local = CountDownManager::CountDownType::Local;
constexpr int BalloonsPerOrder = 2;
constexpr int CheckInterval = 5, DefaultInitCD = 120; // seconds

const HotAirBloonSettingData& Setting()
{
    return *HotAirBloonSettingData::Instance;
}

} // namespace

HotAirBalloonManager::HotAirBalloonManager()
    : Single("重复的单例：HotAirBalloonManager"),
      m_balloonCanvas(UI::OnBalloonCanvas.Subscribe({this, &HotAirBalloonManager::SetBalloonCanvas}))
{
    // A wait left under this key is dropped when the manager is made; the start delay in
    // CanGenerate applies instead.
    CountDownManager::Instance->RemoveCountDown(CountDownKey, Local);
}

// Defined here because the unique_ptr needs the complete BalloonObject, which the manager's header
// can't include: that type's header includes the manager's.
HotAirBalloonManager::~HotAirBalloonManager() = default;

bool HotAirBalloonManager::IsOpenAble()
{
    return LocalUser::Current()->MergeLevel() >= Setting().openLevel &&
           ModuleSwitch::Instance->HotAirBalloon.IsActive();
}

void HotAirBalloonManager::PerDayLogic()
{
    // Without the list, each order may have its full number of balloons again.
    DB::DeleteKey(AppearedKey);
}

// ---- Sending one

void HotAirBalloonManager::OnUpdate()
{
    // The time is stored only when a check runs. After a long stay away from the board, the first
    // update back checks at once.
    if (RealTime() - m_time <= CheckInterval || !IsMainBoardPlaying())
        return;
    m_time = RealTime();
    GenerateBalloon();
}

// The flag comes last: reading it allocates.
bool HotAirBalloonManager::CanGenerate() const
{
    return IsOpenAble() && !CountDownManager::Instance->HasCountDown(CountDownKey, Local) && !Windows().CurrentPop() &&
           !TutorialGate::Current().IsRunning() && GameBundleManager::HasLoaded(Bundle) &&
           RealTime() > CloudFlag::GetInt("HotAirBalloonInitCD", DefaultInitCD);
}

void HotAirBalloonManager::GenerateBalloon()
{
    if (!CanGenerate())
        return;
    std::vector<int> items = GetItemId();
    // Without an order no countdown starts, so the next check comes after a few seconds and not
    // after the whole interval.
    if (items.empty())
        return;
    StartCountDown(GetInterval());
    // The object is made for the first flight and again if its scene object has gone; otherwise it
    // is reused.
    if (!Balloon())
        balloon = std::make_unique<BalloonObject>();
    balloon->Start(std::move(items));
}

void HotAirBalloonManager::StartCountDown(int seconds)
{
    CountDownManager::Instance->StartCountDown(CountDownKey, seconds, Local);
}

int HotAirBalloonManager::GetInterval()
{
    constexpr int LessPerLevel = 30; // seconds
    const int levelsAbove = LocalUser::Current()->MergeLevel() - Setting().openLevel;
    // With an interval of 300 and a minimum of 120, four levels above the opening level give 300 -
    // 120 = 180 seconds. Eight would give 60, so the minimum applies.
    return std::max(Setting().minInterval, Setting().interval - LessPerLevel * levelsAbove);
}

std::vector<int> HotAirBalloonManager::GetItemId()
{
    const TaskItemPtr order = ChooseOrder();
    if (!order)
        return {};
    // Remembered so that ChooseOrder can pass over this order next time. The saved list gains the
    // id once per balloon, and the repeats are what is counted.
    m_taskItem = order;
    std::vector<int> appearedTaskId = DB::GetList<int>(AppearedKey);
    appearedTaskId.push_back(order->id);
    DB::SetList(AppearedKey, appearedTaskId);
    return BalloonOffer::ItemsFor(*order);
}

// The order whose missing items are worth the most; of equal ones, the earlier.
TaskItemPtr HotAirBalloonManager::ChooseOrder() const
{
    const std::vector<TaskItemPtr>& orders = MergeTaskManager::Instance->GetCurrentTasks();
    const std::vector<int> appearedTaskId = DB::GetList<int>(AppearedKey);
    TaskItemPtr best;
    // Starting from zero with a strict comparison leaves out orders that miss nothing of value, so
    // a chosen order has at least one missing item for ItemsFor.
    int bestValue = 0;
    for (const TaskItemPtr& order : orders) {
        // The order of the previous balloon is skipped in favour of others, but not when it is the
        // only current one.
        const bool hadTheLast = m_taskItem && m_taskItem->id == order->id && orders.size() > 1;
        if (order->type == MergeTask::TaskType::Sub || hadTheLast ||
            std::ranges::count(appearedTaskId, order->id) >= BalloonsPerOrder)
            continue;
        if (const int value = BalloonOffer::MissingValue(*order); value > bestValue) {
            best = order;
            bestValue = value;
        }
    }
    return best;
}

// Grants the items, raises the saved total and ends the flight. It charges nothing itself.
void HotAirBalloonManager::TakeOffer(std::span<const int> items)
{
    for (const int mergeId : items)
        MergeReward(MergeReward::RewardType::MergeItem, 1, mergeId).Accept("HotAirBalloon");
    DB::SetInt(TakenKey, DB::GetInt(TakenKey) + 1);
    BalloonVanish();
}

// ---- The balloon on the screen

HotAirBalloonManager::BalloonObject* HotAirBalloonManager::Balloon() const
{
    // The manager can still own a balloon whose scene object is gone. The methods below ask here
    // first, and do nothing in that case.
    return balloon && balloon->GetObject() ? balloon.get() : nullptr;
}

bool HotAirBalloonManager::IsPlaying() const
{
    return Balloon() && balloon->IsPlaying();
}

void HotAirBalloonManager::BalloonVanish()
{
    if (Balloon())
        balloon->Vanish();
}

void HotAirBalloonManager::OnClickBalloon()
{
    if (Balloon())
        balloon->OpenOffer();
}

void HotAirBalloonManager::SetBalloonPos(Vec3 pos)
{
    if (Balloon())
        balloon->SetPos(pos);
}

Vec3 HotAirBalloonManager::GetBalloonPos() const
{
    // Without a balloon the result is a default Vec3, which can't be told from a real position
    // there; IsPlaying tells the cases apart.
    return Balloon() ? balloon->GetPos() : Vec3();
}

void HotAirBalloonManager::SetBalloonCanvas(bool isOnTop)
{
    if (Balloon())
        balloon->SetCanvasOverrideSorting(isOnTop);
}

void HotAirBalloonManager::HideBalloon()
{
    if (Balloon())
        balloon->Hide();
}

void HotAirBalloonManager::RebackBalloon()
{
    // Resumes only on the main board, so a balloon hidden on leaving it stays paused elsewhere.
    if (Balloon() && IsMainBoardPlaying())
        balloon->Show();
}

} // namespace fernhill
