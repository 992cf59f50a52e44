/*
 * Carries one trip from its preview to its rewards. Choosing a map builds the preview, Start fixes
 * the time from the destination, and what is left is worked out from the clock on demand, so the
 * trip goes on while the game is closed. Speed-ups shorten the needed time and leave the start
 * alone. When the time is over, the owner of the record calls DoFinish, which draws tickets and
 * perhaps an event: a fixed one from the table or a random one. The owner also saves; nothing here
 * does.
 */
#include "game/car/rules/MapMaterialManager.h"

#include "engine/base/values/Lists.h"
#include "framework/app/GameApp.h"
#include "game/core/debug/DeveloperAids.h"
#include "game/core/items/GameUtils.h"
#include "game/core/text/Localization.h"
#include "game/core/util/GameRandom.h"

namespace fernhill {

namespace {

using Order = MapMaterialManager::MapMaterialOrderData;
using RewardType = MergeReward::RewardType;

constexpr int64_t Milliseconds = 1000; // a second
constexpr int Percent = 100;

const MapMaterialSettingData& Tuning()
{
    return *MapMaterialSettingData::Instance;
}

int StepsIn(TimeSpan time, int secondsEach)
{
    // With 1500 seconds left and 600 per step, this is 2 + 1 = 3 steps. An overdue trip still
    // gives 1, the smallest number that the speed-ups accept.
    return int(std::max(time.TotalSeconds(), 0.0) / std::max(secondsEach, 1)) + 1;
}

// The map's next fixed event, if the table has one for the trip that has just ended. Marks it as used.
const MapMaterialSettingData::FixedEventMapID* TakeFixedEvent(MapMaterialManager::MapMaterialData& data, int mapID)
{
    // The row that this trip's order was made from. If no trip was counted yet, -1 becomes a huge
    // index and there is no fixed event.
    const auto trip = size_t(data.m_nAllSendCarNum - 1);
    if (trip >= Tuning().m_listNeedItems.size() || !Tuning().m_listNeedItems[trip].m_bEvent)
        return nullptr;
    for (const MapMaterialSettingData::FixedEventMapID& fixed : Tuning().m_listFixedEventMapIDs) {
        const int key = mapID * MapMaterialManager::EventsPerMap + fixed.m_nEventID;
        if (fixed.m_nMapID == mapID && !Contains(data.m_listFixedEventMapID, key)) {
            data.m_listFixedEventMapID.push_back(key);
            // An entry without an event id is used up too, but leaves the event to the random
            // draw.
            return fixed.m_nEventID > 0 ? &fixed : nullptr;
        }
    }
    return nullptr;
}

// Draws a trip's event; 0 for none.
int DrawEvent(const MapMaterialSettingData::MapInfo& map)
{
    // Two separate rolls: with 60 percent for an event and 50 for a photo, about 30 percent of
    // trips bring a photo, 30 another event and 40 nothing.
    if (GameRandom::Range(0, Percent) >= Tuning().m_nProbabilityRandom)
        return 0;
    if (GameRandom::Range(0, Percent) < Tuning().m_nProbabilityPhoto)
        return GameRandom::Range(1, map.m_nPhotoNum + 1);
    // Other events are numbered after the photos: with 8 photos and 4 events, photos are 1 to 8
    // and the others 9 to 12.
    return map.m_nPhotoNum + GameRandom::Range(1, map.m_nNormalEventNum + 1);
}

MergeReward DrawExtra(const std::vector<MapMaterialSettingData::RandomRewards>& extras)
{
    int left = GameRandom::Range(0, Percent);
    // The roll is reduced row by row until it falls below zero. With rows of 50, 30 and 20, a roll
    // of 65 becomes 15, then -15, and takes the second row. If the rows add up to less than 100, a
    // roll beyond them takes the first, so the list must not be empty.
    const auto found = std::ranges::find_if(extras, [&](const auto& row) { return (left -= row.m_nProbability) < 0; });
    const MapMaterialSettingData::RandomRewards& extra = found == extras.end() ? extras.front() : *found;
    return {extra.m_item.type, GameRandom::Range(extra.m_nMinNum, extra.m_nMaxNum + 1), extra.m_item.mergeId};
}

} // namespace

const MapMaterialSettingData::MapInfo& Order::Destination() const
{
    return Tuning().m_listMapInfos.at(size_t(m_nMapID));
}

void Order::ChangeMap(int mapID)
{
    // Set before the preview is built, which reads the destination through this id.
    m_nMapID = mapID;
    CreateShowRewards();
}

void Order::CreateShowRewards()
{
    // The ticket and the photo stand for what may come; the real amounts are drawn on return.
    m_listRewardShowItems = {Destination().m_item, {RewardType::AccelerateCar, 1}, {RewardType::MapMaterialPhoto, 1}};
    for (const MapMaterialSettingData::RandomRewards& extra : Tuning().m_listRandomRewards) {
        if (extra.m_bShowInUI)
            m_listRewardShowItems.push_back(extra.m_item);
    }
}

// ---- The road

void Order::Start()
{
    m_state = CarState::Running;
    m_nOrderStartTimeTick = GameApp::ProtectLocalTime().ticks;
    m_nCoolTimeNum = 0;
    // Stored with the order, so a later change of the table doesn't alter a trip under way. A
    // destination of 600 seconds gives 600000.
    m_nNeedTimeTick = std::max(Destination().m_time, 1) * Milliseconds;
}

bool Order::BeginAgainIfClockWasSetBack()
{
    const int64_t now = GameApp::ProtectLocalTime().ticks;
    // The exchange returns the old start. A start of 1000 with the clock at 400 becomes 400 and
    // gives true; a start in the past stays and gives false.
    return std::exchange(m_nOrderStartTimeTick, std::min(m_nOrderStartTimeTick, now)) > now;
}

void Order::CoolTime(int64_t second)
{
    // Stops at 0, so more speed-up than needed doesn't move the end before the start. Since the
    // start isn't touched, a reset clock doesn't undo speed-ups.
    m_nNeedTimeTick = std::max<int64_t>(m_nNeedTimeTick - second * Milliseconds, 0);
}

TimeSpan Order::GetTimeSpan() const
{
    // The result turns negative once the trip is overdue.
    const DateTime end = DateTime{m_nOrderStartTimeTick}.AddSeconds(double(m_nNeedTimeTick) / Milliseconds);
    return end - GameApp::ProtectLocalTime();
}

std::string Order::GetEndTime() const
{
    const TimeSpan left = GetTimeSpan();
    return left > TimeSpan{} ? GameUtils::GetTimeSpanStr(left) : Localization::Get("UI_Key_Finished");
}

int Order::TicketsToFinish() const
{
    return StepsIn(GetTimeSpan(), Tuning().m_nAccelerateAddTime);
}

int Order::DiamondsToFinish() const
{
    return StepsIn(GetTimeSpan(), Tuning().m_nDiamondAddTime);
}

// ---- Coming back

void Order::DoFinish(MapMaterialData& mainData)
{
    m_state = CarState::GetReward;
    CreateRealRewards(mainData);
}

void Order::CreateRealRewards(MapMaterialData& mainData)
{
    const MapMaterialSettingData::MapInfo& map = Destination();
    // Marks the event as used in the record, so this may run only once per trip.
    const MapMaterialSettingData::FixedEventMapID* const fixed = TakeFixedEvent(mainData, m_nMapID);
    const int tickets = fixed ? GameRandom::Range(fixed->m_nAcceleateTicketMin, fixed->m_nAcceleateTicketMax)
                              : GameRandom::Range(Tuning().m_nAcceleateTicketMin, Tuning().m_nAcceleateTicketMax);
    m_nEventID = fixed ? fixed->m_nEventID : DrawEvent(map);
    m_listRewardItems = {map.m_item, {RewardType::AccelerateCar, tickets}};
    Game_Debug::LogFormat(">>> 【生成奖励】enventID : {0}   mapID : {1}", m_nEventID, m_nMapID);

    if (m_nEventID == 0)
        return;
    // The event number tells the kind. Event 7 on map 2, with 8 photos there, gives photo id 207;
    // event 9 would draw an extra. The photo may be one the player owns, which AddMapPhoto then
    // counts as a further copy.
    if (m_nEventID <= map.m_nPhotoNum)
        m_listRewardItems.emplace_back(RewardType::MapMaterialPhoto, 1).photoId = m_nMapID * EventsPerMap + m_nEventID;
    else if (!Tuning().m_listRandomRewards.empty())
        m_listRewardItems.push_back(DrawExtra(Tuning().m_listRandomRewards));
}

} // namespace fernhill
