/*
 * Films a building on a stage of its own: Building3D creates the render space from the PrefabRef
 * beside it, switches that space's camera by whether the building is near the screen, and destroys
 * the space together with itself. Without a PrefabRef or a loaded space, its other methods do
 * nothing.
 */
#include "game/city/buildings/Building3D.h"

#include "game/city/map/MapGlobal.h"
#include "game/city/map/camera/MapDrag.h"
#include "ui/widgets/scene/PrefabRef.h"

namespace fernhill {

void Building3DRenderSpace::OnCreate()
{
    if (const Ref<Node> camera = GetNode().FindDeep("Camera3D"))
        _camera = camera->Get<Camera>();
}

void Building3DRenderSpace::PlayAnim(std::string_view trigger)
{
    if (animator)
        animator->SetTrigger(trigger);
}

void Building3DRenderSpace::SetVisible(bool b)
{
    if (_camera)
        _camera->SetEnabled(b);
}

void Building3D::OnCreate()
{
    const Ref<PrefabRef> prefab = GetNode().Get<PrefabRef>();
    const Ref<Node> space = prefab ? prefab->LoadAtRenderTarget() : nullptr;
    if (!space)
        return;
    space->SetPosition(renderSpacePos);
    space->SetScale(1);
    // A prefab without this component gets one whose animator is unset, so triggers do nothing
    // there.
    _renderSpaceObject = space->GetOrAdd<Building3DRenderSpace>();
}

void Building3D::OnUpdate()
{
    if (_renderSpaceObject)
        _renderSpaceObject->SetVisible(MapGlobal::MapDrag->IsNearScreen(GetNode().WorldPosition()));
}

void Building3D::OnDisable()
{
    if (_renderSpaceObject)
        _renderSpaceObject->SetVisible(false);
}

void Building3D::OnDestroy()
{
    if (_renderSpaceObject)
        _renderSpaceObject->GetNode().Destroy();
}

void Building3D::PlayAnim(std::string_view trigger)
{
    if (_renderSpaceObject)
        _renderSpaceObject->PlayAnim(trigger);
}

} // namespace fernhill
