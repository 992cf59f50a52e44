#include "game/city/map/StaticObjects.h"

#include "framework/platform/DeviceInfo.h"
#include "game/core/util/Util.h"

namespace fernhill {

void StaticObjectMark::Load()
{
    const auto level = size_t(DeviceInfo::Instance->Performance);
    Unload();
    if (!path.empty())
        Util::LoadPrefabAtParent(path, GetNode());
    else if (level < pathPerformance.size())
        Util::LoadPrefabAtParent(pathPerformance[level], GetNode());
}

void StaticObjectRoot::StartStepLoad()
{
    for (const Node* child : GetNode().Children()) {
        const Ref<StaticObjectMark> mark = child->Get<StaticObjectMark>();
        if (mark)
            staticObjectMarks.push_back(mark);
        if (mark && mark->isUnloadMatch3)
            unloadMatch3List.push_back(mark);
    }
    totalCount = staticObjectMarks.size();
}

void StaticObjectRoot::StepLoad()
{
    if (IsFinish())
        return;
    staticObjectMarks.front()->Load();
    staticObjectMarks.pop_front();
}

float StaticObjectRoot::GetProgress() const
{
    return totalCount == 0 ? 1 : 1 - float(staticObjectMarks.size()) / float(totalCount);
}

void StaticObjectRoot::UnloadMatch3()
{
    for (const Ref<StaticObjectMark>& mark : unloadMatch3List)
        mark->Unload();
}

void StaticObjectRoot::LoadBackMap()
{
    for (const Ref<StaticObjectMark>& mark : unloadMatch3List)
        mark->Load();
}

} // namespace fernhill
