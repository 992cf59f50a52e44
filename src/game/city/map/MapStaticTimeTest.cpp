/*
 * Adds up the frame times, in total and for a still map, and logs both when the total passes a
 * mark.
 */
#include "game/city/map/MapStaticTimeTest.h"

#include "game/core/debug/DeveloperAids.h"
#include "game/core/player/GlobalVars.h"

namespace fernhill {

void MapStaticTimeTest::Update(float deltaTime)
{
    // The frame that uses up the countdown still counts as moving; still time starts with the next
    // one.
    if (_timeToStatic > 0)
        _timeToStatic -= deltaTime;
    else if (GlobalVars::CurAppFlow() == GlobalVars::TAppFlow::Map && !_isMapDrag)
        _staticTime += deltaTime;

    const double before = std::exchange(_totalTime, _totalTime + deltaTime);
    for (const int time : {time5Min, time20Min}) {
        // True in one frame per mark: going from 299.9 to 300.1 logs, the next frame starts above
        // 300.
        if (before <= time && _totalTime > time)
            Analyse(time);
    }
}

void MapStaticTimeTest::Analyse(int time) const
{
    Game_Debug::LogFormat("地图场景静态时间统计,总时长(min):{0}", time / 60);
    Game_Debug::LogFormat("地图场景静态时间统计,静态时长(s):{0}", float(_staticTime));
}

} // namespace fernhill
