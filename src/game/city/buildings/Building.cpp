/*
 * Runs one building object on the map: it gathers the parts and attachments among its direct
 * children, shows the attachments that BuildingManager reports as unlocked, writes the
 * restaurant's name over the door and starts the animations of its pieces. Init has to come first,
 * since the group, the variant and the two lists that it fills are what the other methods work
 * from. The placeholder adds an exit that either destroys it at once or lets an animator state do
 * so later. BuildingAnim reports the end of an external unlock clip through destroyCb.
 */
#include "game/city/buildings/Building.h"

#include "framework/time/Timer.h"
#include "game/city/buildings/Building3D.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingMark.h"
#include "game/city/buildings/BuildingPart.h"
#include "game/city/buildings/motion/GrowAnimMaker.h"
#include "game/city/buildings/motion/RoofThing.h"
#include "game/city/map/MapGlobal.h"
#include "game/core/player/LocalUser.h"

namespace fernhill {

namespace {

constexpr size_t LetterSlots = 11;
constexpr float TimeToSpringUp = 0.3f; // then follows what belongs to it

// Empty slots before a name, which bring it near the middle of the sign.
size_t LeadingSlots(size_t letters)
{
    // A name of 5 letters gets (11 - 5) / 2 = 3 blanks and stands in slots 3 to 7. The upper bound
    // also keeps the unsigned subtraction from wrapping for a name longer than the sign. Names
    // outside the range start at slot 0.
    return letters >= 4 && letters <= 9 ? (LetterSlots - letters) / 2 : 0;
}

} // namespace

void Building::Init(const BuildingMark& mark, int index)
{
    buildingGroup = mark.buildingGroup;
    variant = index;
    RefreshParts();
    const bool hasChoice = mark.buildingCount > 1 || buildingGroup == BuildingManager::RestaurantGroup;
    for (const Ref<BuildingPart>& part : buildingParts) {
        part->buildingComponent = *this;
        part->active = hasChoice && variant >= 0;
    }
    RefreshAttachs();
    RefreshRestaurantName();
}

void Building::RefreshParts()
{
    buildingParts.clear();
    buildingAttachs.clear();
    // The order of the children gives each attachment its number, which RefreshAttachs and
    // PlayUnlockAttachAnim count from 1, so moving a child changes which unlock it answers to.
    for (const Node* child : GetNode().Children()) {
        if (const Ref<BuildingPart> part = child->Get<BuildingPart>())
            buildingParts.push_back(part);
        if (const Ref<BuildingAttach> attach = child->Get<BuildingAttach>())
            buildingAttachs.push_back(attach);
    }
}

void Building::RefreshAttachs()
{
    int number = 0;
    for (const Ref<BuildingAttach>& attach : buildingAttachs)
        attach->GetNode().SetActive(BuildingManager::Instance->IsAttachUnlocked(buildingGroup, ++number) && _active);
}

void Building::RefreshRestaurantName()
{
    if (buildingGroup != BuildingManager::RestaurantGroup)
        return;
    // UTF-32 has one element for each code point, so neither the size nor the single-element
    // substr below cuts a letter that takes several bytes in UTF-8.
    const std::u32string name = ToUtf32(ToUpper(LocalUser::Current()->Restaurant5DoorName()));
    const std::u32string letters = std::u32string(LeadingSlots(name.size()), U' ') + name;
    for (size_t i = 0; i < LetterSlots; ++i) {
        const Ref<Node> slot = GetNode().FindDeep("c" + ToText(i));
        if (!slot)
            continue;
        const Sprite letter =
            i < letters.size() ? SpriteLibrary::Find("ImageGateName_" + ToUtf8(letters.substr(i, 1))) : nullptr;
        slot->SetActive(letter != nullptr);
        slot->FindPath("Image")->Get<SpriteRenderer>()->SetSprite(letter);
    }
}

Ref<Node> Building::GetBuildingPart(size_t i) const
{
    return i < buildingParts.size() ? Ref<Node>(buildingParts[i]->GetNode()) : nullptr;
}

template <class Work>
void Building::ForEachPiece(Work work) const
{
    for (const Ref<BuildingPart>& part : buildingParts)
        work(*part);
    for (const Ref<BuildingAttach>& attach : buildingAttachs)
        work(*attach);
}

void Building::SetActive(bool b)
{
    // RefreshAttachs reads _active, so it must be set before that call, or the attachments would
    // follow the former state.
    _active = b;
    GetNode().SetActive(b);
    RefreshAttachs();
    if (!b)
        ForEachPiece([](auto& piece) { piece.ResetTransform(); });
}

void Building::ResetDepth()
{
    RefreshParts();
    ForEachPiece([](auto& piece) { piece.ResetDepth(); });
}

void Building::PlayUnlockBeginAnim()
{
    for (const Ref<BuildingPart>& part : buildingParts)
        part->PlayUnlockAnim();
    for (const Ref<RoofThing>& thing : GetNode().GetAllInChildren<RoofThing>(Inactive::Include))
        thing->DropAfter(TimeToSpringUp);
    GrowGarden();
}

// What belongs to it but is no part of it, such as hedges and beds, pops up one after the other.
void Building::GrowGarden()
{
    constexpr float Pause = 0.06f;
    float delay = TimeToSpringUp;
    for (const Node* child : GetNode().Children()) {
        if (child->Get<BuildingPart>() || child->Get<BuildingAttach>())
            continue;
        for (const Ref<GrowAnimSelector>& thing : child->GetAllInChildren<GrowAnimSelector>(Inactive::Include)) {
            thing->GetNode().SetActive(false); // until its motion starts
            // The exchange hands over the old delay and stores the next: three things start at
            // 0.3, 0.36 and 0.42 seconds, delay ends at 0.48, and the ground is refreshed with
            // 1.48.
            thing->Play(GrowAnimSelector::AgileType::Grow, std::exchange(delay, delay + Pause), {}, {});
        }
    }
    if (delay > TimeToSpringUp)
        MapGlobal::RefreshGround(delay + 1); // a lawn lies in it
}

bool Building::PlayUnlockAttachAnim(int id)
{
    if (id < 1 || id > int(buildingAttachs.size()))
        return false;
    buildingAttachs[size_t(id - 1)]->PlayUnlockAnim();
    return true;
}

void Building::PlayChangeBuildingAnim()
{
    ForEachPiece([](auto& piece) { piece.PlayChangeBuildingAnim(); });
}

void Building::PlayPressAttachAnim(const BuildingPart& part)
{
    for (const Ref<BuildingAttach>& attach : buildingAttachs) {
        if (attach->pressLinkPart.Get() == &part)
            attach->PlayPressAnim();
    }
}

void Building::PlayPressAttachAnim()
{
    for (const Ref<BuildingPart>& part : buildingParts)
        part->PlayPressAnim();
}

void Building::PlayAnim(std::string_view trigger)
{
    if (const Ref<Building3D> filmed = GetNode().Get<Building3D>())
        filmed->PlayAnim(trigger);
}

void Building::UnloadDynamicAnimation()
{
    ForEachPiece([](auto& piece) {
        // The type of piece is a template parameter here, so Get needs the template keyword to
        // parse.
        if (const auto clips = piece.GetNode().template Get<BuildingPartAnimRef>())
            clips->UnloadDynamicAnimation();
    });
}

bool BuildingLocked::DestroyOrDisapear()
{
    if (!hasDisapearAnim) {
        Destroy();
        return false;
    }
    // A second call neither restarts the animation nor returns true, so just the first caller is
    // told to wait.
    if (std::exchange(_disapearAnimPlayed, true))
        return false;
    for (const Ref<BuildingPart>& part : buildingParts)
        part->PlayDisapearAnim();
    return true;
}

void BuildingLockedStateMachineDestory::OnEnter(Animator& animator, const AnimatorState&, int) const
{
    // The animator sits on a part, which is a direct child of the placeholder, so the parent is
    // what has to go.
    if (const Ref<Node> placeholder = animator.GetNode().Parent())
        placeholder->Destroy();
}

void BuildingAnim::OnCreate()
{
    if (const Ref<ClipPlayer> player = GetNode().Get<ClipPlayer>()) {
        m_events = player->OnEvent.Subscribe({*this, [this](const std::string& message) {
                                                  if (message == "DestroyAnim")
                                                      DestroyAnim();
                                              }});
    }
}

void BuildingAnim::DestroyAnim()
{
    constexpr float Overlap = 0.1f; // seconds in which the building stands below it
    // The callback puts up the building while this object still covers the spot; destroying the
    // object first would leave a gap.
    destroyCb();
    Timer::AddDelayFunc(Overlap, {*this, [this] { GetNode().Destroy(); }});
}

} // namespace fernhill
