#pragma once

#include "ui/animation/UIAgileObject.h"
#include "ui/windows/Child.h"

namespace fernhill {

// The overlay's hands. Each repeats its gesture until it is hidden.
class FtueFingers final : public Object {
public:
    using Point = std::function<Vec3()>; // in the windows' world; asked again, so that hands follow a screen change

    explicit FtueFingers(NamesChildren* window);

    void Drag(Point from, Point to);
    void Tap(Point at, bool doubleClick);
    void Hide();
    void Update();

    // What a hand shows now; a tap begins and ends at the same point.
    struct Gesture {
        Vec2 from, to;
    };
    std::optional<Gesture> Shown() const;

private:
    enum class State { Off = -1, Running, Requested };
    struct Hand {
        Hand(NamesChildren* window, const char* name) : agile(window, name), picture(agile, "Hand") {}

        Child<UIAgileObject> agile;
        Child<Node> picture;
        State state = State::Off;
        Point from, to;
    };

    UIAgileObject& BeginRun(Hand& hand);
    static void SwitchOff(Hand& hand);
    static void KeepInView(Hand& hand);
    void UpdateDrag();
    void UpdateTap(Hand& hand);
    void PlaceTrail(Vec2 from, Vec2 to);

    Hand m_drag, m_click, m_doubleClick;
    Child<Node> m_trail, m_arrow;
    Children<Image> m_dots;
    double m_tapStart = 0; // game time
};

} // namespace fernhill
