/*
 * Moves the balloon in a straight line at constant speed. Crossing, slowing and crashing all
 * restart the same flight with other points and times, and Update advances it. StartDownBalloon
 * has to come first, since the other two don't set the balloon playing.
 */
#include "game/board_ui/bar/BalloonFlight.h"

#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/tables/RewardTables.h"

namespace fernhill {

namespace {
constexpr float CrashTime = 0.3f; // seconds
}

void BalloonFlight::Fly(Vec3 from, Vec3 to, float seconds)
{
    fromPos = from;
    toPos = to;
    startTime = 0;
    duration = seconds;
}

void BalloonFlight::StartDownBalloon()
{
    Fly(m_start->WorldPosition(), m_end->WorldPosition(), float(HotAirBloonSettingData::Instance->duration));
    playingBalloon = true;
    pauseBalloon = needShowBalloonUI = false;
}

void BalloonFlight::SlowBalloon()
{
    // startTime holds the seconds flown so far. With 4 of 10 flown and a slowTime of 2, the
    // remaining 6 seconds become 12.
    const float timeLeft = duration - startTime;
    Fly(BoardScreenHub::Instance->GetBalloonPos(), toPos, timeLeft * HotAirBloonSettingData::Instance->slowTime);
}

void BalloonFlight::CrashBalloon(float delay)
{
    const Vec3 from = BoardScreenHub::Instance->GetBalloonPos();
    Fly(from, {from.x, m_ground->WorldPosition().y, from.z}, CrashTime);
    // A negative start is a wait: with a delay of 0.5 the balloon hangs still for 0.5 seconds,
    // then falls for 0.3.
    startTime = -delay;
    needShowBalloonUI = true;
}

void BalloonFlight::Update()
{
    if (!playingBalloon || pauseBalloon)
        return;
    const BoardScreenHub& balloon = *BoardScreenHub::Instance;
    startTime += Frame::Current().Time().Delta();
    if (startTime < duration)
        return balloon.SetBalloonPos(Lerp(fromPos, toPos, std::max(startTime, 0.0f) / duration));

    // Read before StopBalloon, which clears the flag.
    const bool hasCrashed = needShowBalloonUI;
    StopBalloon();
    balloon.BalloonVanish();
    if (hasCrashed)
        balloon.OnClickBalloon();
}

} // namespace fernhill
