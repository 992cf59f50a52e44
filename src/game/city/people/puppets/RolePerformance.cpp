/*
 * Shows the one shadow that suits the device, passes visibility and texture on to the shadows, and
 * gives a sprite its other material on weaker devices.
 */
#include "game/city/people/puppets/RolePerformance.h"

namespace fernhill {

void Role3DShadowPerformance::Init()
{
    if (!shadows.empty())
        return;
    shadows = GetNode().GetAllChildrenFirst<SpriteRenderer>(Inactive::Include);
    // Levels beyond the last shadow share it: with 3 shadows, a level of 4 shows index 2. Without
    // shadows, size() - 1 wraps round, but the loop then has nothing to do.
    const size_t shown = std::min(size_t(DeviceInfo::Instance->Performance), shadows.size() - 1);
    for (size_t i = 0; i < shadows.size(); ++i)
        shadows[i]->GetNode().SetActive(i == shown);
}

void Role3DShadowPerformance::SetVisible(bool b)
{
    Init();
    for (const Ref<SpriteRenderer>& shadow : shadows)
        shadow->SetEnabled(b);
}

void Role3DShadowPerformance::SetRenderTexture(const std::shared_ptr<Texture>& rt)
{
    Init();
    for (const Ref<SpriteRenderer>& shadow : shadows | std::views::take(2)) {
        if (shadow->GetMaterial())
            shadow->GetMaterial()->SetTexture("_Texture", rt);
    }
}

void RoleRTPerformace::OnStart()
{
    if (DeviceInfo::Instance->Performance >= performance)
        GetNode().Get<SpriteRenderer>()->SetMaterial(material);
}

} // namespace fernhill
