/*
 * Shows a 3D model as a sprite on the map by filming it in a render space set apart. Load prepares
 * the car and its render space, both switched off. Once the car is active, its late updates start
 * the model after a short delay, match the wheels to the distance covered and stop the filming off
 * screen.
 */
#include "game/city/people/vans/CarController.h"

#include "game/city/map/MapGlobal.h"
#include "game/city/map/MapUtil.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/core/util/Util.h"

namespace fernhill {

Ref<Node> CarController::Load(const std::string& name, int index)
{
    const Ref<Node> car = Util::LoadPrefabAtParent("MapRole_" + name, MapGlobal::role2DParent);
    if (!car)
        return nullptr;
    car->Get<CarController>()->InitRenderSpace(index);
    car->SetActive(false);
    return car;
}

void CarController::InitRenderSpace(int index)
{
    constexpr float Spacing = 1000;
    Ref<Node>& shared = renderSpaceList[index];
    if (!shared) {
        shared = Util::LoadPrefabAtParent(model, MapGlobal::renderTargetParent);
        // Each index gets a place of its own, so that spaces don't overlap: index 2 stands at
        // (-2000, -1000).
        shared->SetPosition({-Spacing * float(index), -Spacing});
    }
    renderSpace = shared;
    renderSpace->SetActive(false);
    renderSpaceCamera = renderSpace->FindPath("Camera3D")->Get<Camera>();
    _animator3D = renderSpace->FindPath("Role")->Get<Animator>();
    _runAnimator = _animator3D->GetNode().Child(0)->Get<Animator>();
    activeRenderSpace = 1;
}

void CarController::DestroyRenderSpace()
{
    for (const auto& [index, space] : std::exchange(renderSpaceList, {})) {
        if (space)
            space->Destroy();
    }
}

void CarController::OnStart()
{
    // Inactive parts are included because the render space may still be switched off here.
    for (const Ref<SpriteRenderer>& part : renderSpace->GetAllInChildren<SpriteRenderer>(Inactive::Include)) {
        if (part->GetNode().Name() == "Paint")
            part->SetColor(paint);
    }
    _lastPosition = GetNode().Position();
}

void CarController::SetDir3D(int dir)
{
    _animator3D->SetInt("dir", dir);
}

// Off screen the model is switched off too, or its wheels would make the screen be drawn again.
void CarController::SetClipVisible(bool b)
{
    if (b && m_film.Fit(*renderSpaceCamera, renderTextureSize, "Car1"))
        sprite->SetSprite(m_film.GetSprite());
    renderSpaceCamera->SetEnabled(b);
    if (b)
        m_film.Shoot(false);
    _runAnimator->GetNode().SetActive(b);
}

void CarController::OnLateUpdate()
{
    constexpr int StartFrame = 3;
    constexpr float UnitsPerWheelClip = 400;
    if (!renderSpace)
        return;
    Node& car = GetNode();
    sprite->SetSortingOrder(MapUtil::GetDepthByTransform(car, float(depthOffset)));
    // Counts 1, 2, 3 and acts in the third late update; back at 0, the count rests.
    if (activeRenderSpace > 0 && activeRenderSpace++ == StartFrame) {
        activeRenderSpace = 0;
        car.Get<Animator>()->SetTrigger("start");
        renderSpace->SetActive(true);
    }

    const float moved = (Vec2(car.Position()) - std::exchange(_lastPosition, car.Position())).Length();
    // 400 map units a second give the wheels speed 1, and 100 give 0.25. When no time has passed
    // the old speed stays, which avoids dividing by zero.
    if (const float seconds = GetWorld().Time().Delta(); seconds > 0)
        _runAnimator->SetSpeed(moved / seconds / UnitsPerWheelClip);
    SetClipVisible(MapGlobal::MapDrag->IsNearScreen(car.WorldPosition()));
}

} // namespace fernhill
