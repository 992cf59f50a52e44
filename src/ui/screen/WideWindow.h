#pragma once

#include "ui/screen/WidePlace.h"

namespace fernhill {

// How an upright window stands on a landscape screen. The band is the part of its height that holds something, from the
// ribbon or title to the last line: it is as large as the screen allows and stands in its middle. It is measured when
// the window opens, unless its layout names it:
//
//     +WideWindow: {band: [310, 2180]}   # from the upper edge
//
// What stands beside the board has `bench: true` instead: it fills the bench of WideScreen. With `whole: true` the
// window covers the screen in its own size.
class WideWindow final : public AdaptationBase {
public:
    void Fit(); // to what the window shows now
    static float RestScale(const Node& window);

private:
    COMPONENT(WideWindow, AdaptationBase, FIELD(m_band, "band"), FIELD(m_isBench, "bench"), FIELD(m_isWhole, "whole"))
    void WhenScreenChange() override;
    void FillBench();
    Vec2 Measure() const; // top and bottom
    void EnlargeSmallPrint();

    Vec2 m_band;
    float m_scale = 1;
    bool m_isBench = false, m_isWhole = false;
    std::optional<UprightPlace> m_upright;                    // while it is fitted
    std::vector<std::pair<Ref<Label>, TextStyle>> m_enlarged; // with the styles that they had
};

} // namespace fernhill
