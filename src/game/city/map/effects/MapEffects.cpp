#include "game/city/map/effects/MapEffects.h"

#include "engine/draw/Painter.h"
#include "game/city/map/MapGlobal.h"
#include "game/core/app/hubs/PeopleHub.h"

namespace fernhill {

void MapBlurEffect::OnUpdate()
{
    constexpr float FullBlur = 3, BlurPerSecond = 10, PixelsPerBlur = 3;
    const float step = GetWorld().Time().Delta() * BlurPerSecond;
    const float blur = std::clamp(curBlur + (isBlur ? step : -step), 0.f, FullBlur);
    if (std::exchange(curBlur, blur) == blur)
        return;
    if (!blurEffect)
        blurEffect = Material::Create("Blur");
    blurEffect->SetFloat("radius", blur * PixelsPerBlur);
    MapGlobal::MapCamera->SetFilter(blur > 0 ? blurEffect : nullptr);
    GetWorld().Touch();
}

void MapTrafficLight::OnStart()
{
    MapGlobal::trafficLight = *this;
    SetDirection(1);
}

void MapTrafficLight::OnUpdate()
{
    SetRoleStopTrafficLight(PeopleHub::Instance->IsVisibleRoleWithin(crossing));
    if (_roleStop)
        return;
    _time += GetWorld().Time().Delta();
    if (_time > lightTime)
        SetDirection(_dir == 1 ? 2 : 1);
}

void MapTrafficLight::SetDirection(int dir)
{
    _dir = dir;
    _time = 0;
    for (const Ref<Animator>& animator : animators)
        animator->SetInt("dir", dir);
    PeopleHub::Instance->RefreshTrafficLightState();
}

void MapTrafficLight::SetRoleStopTrafficLight(bool b)
{
    if (b && _dir == 1)
        SetDirection(2);
    _roleStop = b;
}

void FloorAnim::OnLateUpdate()
{
    const Ref<SpriteRenderer> floor = GetNode().Get<SpriteRenderer>();
    if (!floor || !floor->GetMaterial())
        return;
    floor->GetMaterial()->SetFloat("animPos", animPos);
    floor->GetMaterial()->SetFloat("animRange", animRange);
}

void MapObjectActiveChange::OnCreate()
{
    if (executeOnAwake)
        ExecuteSetActive(activeValue);
}

void MapObjectActiveChange::ExecuteSetActive(bool b) const
{
    if (const Ref<Node> object = MapGlobal::mapRoot ? MapGlobal::mapRoot->FindPath(path) : nullptr)
        object->SetActive(b);
}

} // namespace fernhill
