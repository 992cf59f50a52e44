#pragma once

#include "framework/wiring/SingletonClass.h"

namespace fernhill {

// Measures how long the map stands still, and logs it once after 5 and once after 20 minutes.
class MapStaticTimeTest final : public SingletonClass<MapStaticTimeTest> {
public:
    void Update(float deltaTime);
    void SetTimeToStatic(float time) { _timeToStatic = time; } // an animation runs for these seconds
    void Analyse(int time) const;

    // --- Nobody uses this yet: for measurements that leave out the frames of a drag.
    void SetMapDrag(bool isDragged) { _isMapDrag = isDragged; }

private:
    static constexpr int time5Min = 300, time20Min = 1200;

    double _totalTime = 0, _staticTime = 0;
    float _timeToStatic = 0; // seconds left
    bool _isMapDrag = false;
};

} // namespace fernhill
