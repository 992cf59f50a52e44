/*
 * Plays the press, change, unlock and exit animations of a building's pieces and turns a long
 * press into the variant window. Parts and attachments share two helpers for change and unlock, so
 * both pick between a maker and an animator in the same way. A long press needs two calls in
 * order: the start sets the upgrade object going, and the later call opens the window only if that
 * object is still active. Sub-colliders play nothing themselves and pass each touch on to their
 * part.
 */
#include "game/city/buildings/BuildingPart.h"

#include "game/city/buildings/Building.h"
#include "game/city/buildings/debris/JungleManager.h"
#include "game/city/buildings/motion/GrowAnimMaker.h"
#include "game/city/buildings/motion/PressAnimMaker.h"
#include "game/city/buildings/touch/BuildingUpgrade.h"
#include "game/city/buildings/touch/FeedbackManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MapStaticTimeTest.h"
#include "game/city/windows/UIChangeBuilding.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "game/core/tables/MapTables.h"
#include "game/core/util/Util.h"

namespace fernhill {

namespace {

constexpr float AnimationSeconds = 2; // the map doesn't count as still meanwhile

// A piece is animated by a maker when it has one, else by its animator.

void PlayChange(Node& piece)
{
    MapStaticTimeTest::Instance->SetTimeToStatic(AnimationSeconds);
    if (const Ref<PressAnimMaker> maker = piece.Get<PressAnimMaker>())
        maker->PlayPressAgile();
    else
        BuildingPartAnimRef::Trigger(piece, BuildingPartAnimRef::Change);
}

void PlayUnlock(Node& piece, float speed)
{
    // Only the animator takes the speed; a maker is started without it. Trigger's result is tested
    // too, so a piece with neither gets no speed set.
    if (const Ref<GrowAnimMaker> maker = piece.Get<GrowAnimMaker>())
        maker->PlayGrowAgile();
    else if (const Ref<Animator> animator = BuildingPartAnimRef::Trigger(piece, BuildingPartAnimRef::Unlock))
        animator->SetSpeed(speed);
}

} // namespace

void BuildingPart::PlayPressAnim()
{
    MapStaticTimeTest::Instance->SetTimeToStatic(AnimationSeconds);
    PressableObject::PlayPressAnim();
    // A part without a building still plays its own press; only the attachments' share is left
    // out.
    if (buildingComponent)
        buildingComponent->PlayPressAttachAnim(*this);
    if (const Ref<BuildingFeedback> feedback = GetNode().Get<BuildingFeedback>())
        feedback->OnFeedback();
    MapGlobal::RefreshGround();
}

void BuildingPart::OnLongTapStart(Vec2 pos)
{
    // Parts without variants don't start the upgrade object, so a long press on them shows
    // nothing.
    if (active && MapGlobal::BuildingUpgrade)
        MapGlobal::BuildingUpgrade->StartPlay(pos);
}

void BuildingPart::OnLongTap()
{
    // If the upgrade object was hidden since the long press began, the press counts as cancelled.
    // An active part must have its building set, because the window's group is read from it below.
    if (!active || !MapGlobal::BuildingUpgrade || !MapGlobal::BuildingUpgrade->GetNode().IsActive())
        return;
    MapGlobal::HideBuildingUpgrade();
    UIChangeBuilding::Pop(buildingComponent->buildingGroup);
}

void BuildingPart::PlayChangeBuildingAnim()
{
    PlayChange(GetNode());
}

void BuildingPart::PlayUnlockAnim()
{
    PlayUnlock(GetNode(), GameNewBuildingSettingData::Instance->m_nAniSpeed);
}

void BuildingPart::PlayDisapearAnim()
{
    BuildingPartAnimRef::Trigger(GetNode(), BuildingPartAnimRef::Disapear);
}

void BuildingPartEx::PlayPressAnim()
{
    if (IsDisablePressAnim())
        return;
    if (!combinePartsPressAnimation || !buildingComponent)
        return BuildingPart::PlayPressAnim();
    // The qualified call bypasses the override. A virtual call would enter this method again for
    // this very part and never end. It also skips what BuildingPart adds, such as feedback and
    // attachments.
    for (const Ref<BuildingPart>& part : buildingComponent->buildingParts)
        part->PressableObject::PlayPressAnim();
}

bool BuildingPartEx::IsDisablePressAnim() const
{
    // One shown debris id is enough to block the press, and then the people aren't asked. With an
    // empty list they alone decide.
    return std::ranges::any_of(disableJungle, [](int id) { return JungleManager::Instance->IsShow(id); }) ||
           PeopleHub::Instance->CheckRolesInDisableList(disablePos);
}

void BuildingPartSubCollider::PlayPressAnim()
{
    if (CheckConfig())
        buildingPart->PlayPressAnim();
}

void BuildingPartSubCollider::OnLongTapStart(Vec2 pos)
{
    if (CheckConfig())
        buildingPart->OnLongTapStart(pos);
}

void BuildingPartSubCollider::OnLongTap()
{
    if (CheckConfig())
        buildingPart->OnLongTap();
}

bool BuildingPartSubCollider::CheckConfig() const
{
    if (buildingPart)
        return true;
    // Climbs at most two parents to find a telling name for the log, and stops early at the root.
    // A collider under a part under a building logs the building's name.
    Ref<Node> building = GetNode();
    for (int level = 0; level < 2 && building->Parent(); ++level)
        building = building->Parent();
    Log::Error("BuildingPartSubCollider", "建筑碰撞器配置错误:" + building->Name());
    return false;
}

void BuildingAttach::PlayPressAnim()
{
    if (const Ref<PressAnimMaker> maker = GetNode().Get<PressAnimMaker>())
        maker->PlayPressAgile();
    else
        BuildingPartAnimRef::Trigger(GetNode(), BuildingPartAnimRef::Press);
}

void BuildingAttach::PlayChangeBuildingAnim()
{
    PlayChange(GetNode());
}

void BuildingAttach::PlayUnlockAnim()
{
    PlayUnlock(GetNode(), 1);
}

} // namespace fernhill
