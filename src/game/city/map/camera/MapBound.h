#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

// A slanted edge of a bound: the line from its node to `point`. It keeps one corner of the view on its inner side.
class MapLinePrograming final : public Component {
public:
    // The nearest place for the camera at which that holds.
    Vec2 Confine(Vec2 camera, Vec2 halfView) const;

    Ref<Node> point;
    int checkPoint = 0; // top left, top right (both stay below), bottom left, bottom right (both stay above)

private:
    COMPONENT(MapLinePrograming, Component, point, checkPoint)
};

// What the camera may show in one chapter.
class MapBoundInfo final : public Component {
public:
    Vec2 center, size;
    std::vector<Ref<MapLinePrograming>> lineProgrammings;

private:
    COMPONENT(MapBoundInfo, Component, center, size, lineProgrammings)
};

// Keeps the view inside the bound of the current chapter.
class MapBound final : public Component {
public:
    void RefreshCurBoundInfo();
    Vec2 Confine(Vec2 camera, Vec2 halfView) const; // when the view is the larger, the right and bottom limits win

private:
    COMPONENT(MapBound, Component, boundByChapter)

    std::vector<Ref<MapBoundInfo>> boundByChapter; // by chapter - 1; the last one holds for all later chapters
    Ref<MapBoundInfo> curBoundInfo;
};

} // namespace fernhill
