#pragma once

#include "ui/screen/WidePlace.h"

namespace fernhill {

class UIWindow;

// How an upright window stands on a landscape screen. The band is the part of its height that holds something, from the
// ribbon or title to the last line: it is as large as the screen allows and stands in its middle. It is measured when
// the window opens, unless its layout names it:
//
//     +WideWindow: {band: [310, 2180]}   # from the upper edge
//
// What stands beside the board has `bench: true` instead: it fills the bench of WideScreen. With `whole: true` the
// window covers the screen in its own size. One of two `columns` does so from an aspect of 1.5 on, and only there its
// WidePlaces count.
class WideWindow final : public AdaptationBase {
public:
    void Fit(); // to what the window shows now
    static float RestScale(const Node& window);
    static bool PlacesParts(const Node& part);   // whether the WidePlaces of its window count now
    static float LeastPrint(const Node& part);   // pixels of legible letters there; 0 on an upright screen
    static float PixelsOfUnit(const Node& part); // as it is shown now

    // Fills an open window again whenever the screen has another size, for what depends on its columns.
    static void OnChange(UIWindow& window, Callback<> fill);

private:
    COMPONENT(WideWindow, AdaptationBase, FIELD(m_band, "band"), FIELD(m_isBench, "bench"), FIELD(m_isWhole, "whole"),
              FIELD(m_hasColumns, "columns"))
    void WhenScreenChange() override;
    bool CoversScreen() const;
    void StandUpright();
    void FillBench();
    void ShowBand();
    void PlaceParts();
    Vec2 Measure() const; // top and bottom
    void EnlargeSmallPrint();
    void ShrinkSmallPrint();

    struct Enlarged {
        Ref<Label> label;
        TextStyle own, larger;
    };

    Vec2 m_band;
    float m_scale = 1;
    bool m_isBench = false, m_isWhole = false, m_hasColumns = false;
    std::optional<UprightPlace> m_upright; // while it is fitted
    std::vector<Enlarged> m_enlarged;
};

} // namespace fernhill
