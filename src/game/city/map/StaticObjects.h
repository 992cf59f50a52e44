#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

#include <deque>

namespace fernhill {

// The spot of a piece of decoration that never changes.
class StaticObjectMark final : public Component {
public:
    void Load();
    void Unload() { GetNode().DestroyChildren(); }

    bool isUnloadMatch3 = false; // gone while the board is played

private:
    COMPONENT(StaticObjectMark, Component, isUnloadMatch3, path, pathPerformance)

    std::string path;                         // of its template
    std::vector<std::string> pathPerformance; // instead: one for each performance level
};

// Loads the marks among its children, one a frame.
class StaticObjectRoot final : public Component {
public:
    void StartStepLoad();
    void StepLoad();
    bool IsFinish() const { return staticObjectMarks.empty(); }
    float GetProgress() const;

    void UnloadMatch3();
    void LoadBackMap();

private:
    COMPONENT(StaticObjectRoot, Component)

    size_t totalCount = 0;
    std::deque<Ref<StaticObjectMark>> staticObjectMarks;
    std::vector<Ref<StaticObjectMark>> unloadMatch3List;
};

} // namespace fernhill
