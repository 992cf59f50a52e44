#include "game/core/debug/DebugSwitch.h"

#include "framework/app/GameApp.h"

namespace fernhill {

namespace {
Ref<DebugSwitch> s_inScene;
}

DebugSwitch* DebugSwitch::Access::operator->() const
{
    static DebugSwitch& allOff = *new DebugSwitch;
    return s_inScene ? s_inScene.Get() : &allOff;
}

void DebugSwitch::OnStart()
{
    if (s_inScene)
        throw GameError("重复的单例：DebugSwitch");
    s_inScene = *this;
    GetNode().SetActive(GameApp::IsDevelopPackage());
}

} // namespace fernhill
