/*
 * Swaps hand-made clips into the placeholder slots of shared animator plans, for building pieces
 * and for debris. Init makes sure that there is an animator with a plan; after that a clip is
 * fetched by its path just before it is played. For buildings, Trigger swaps the clip and sets the
 * trigger in one go, while for debris the Check methods only swap and Jungle enters the state
 * itself.
 */
#include "game/city/buildings/motion/AnimRefs.h"

#include "bundles/GameBundleManager.h"

namespace fernhill {

namespace {

void ReplaceAnim(Animator& animator, const std::string& path, std::string_view clipName)
{
    if (!path.empty())
        animator.OverrideClip(clipName, GameBundleManager::GetAnimationClip(path));
}

// An animator that has a plan of its own keeps it.
Animator& AnimatorWith(Node& node, std::string_view plan, const std::string& idle, std::string_view idlePlaceholder)
{
    // Init can run again before each clip: once a plan is set, neither the idle clip nor the plan
    // is touched here.
    auto& animator = node.GetOrAdd<Animator>();
    if (!animator.Plan()) {
        ReplaceAnim(animator, idle, idlePlaceholder);
        animator.SetPlan(GameBundleManager::GetAsset<AnimatorPlan>(plan));
    }
    return animator;
}

} // namespace

const BuildingPartAnimRef::Kind BuildingPartAnimRef::Press{"press", "CommonBuildingPartEmptyPress",
                                                           &BuildingPartAnimRef::press};
const BuildingPartAnimRef::Kind BuildingPartAnimRef::Change{"change", "CommonBuildingPartEmptyChange",
                                                            &BuildingPartAnimRef::change};
const BuildingPartAnimRef::Kind BuildingPartAnimRef::Unlock{"build", "CommonBuildingPartEmptyBuild",
                                                            &BuildingPartAnimRef::unlock};
const BuildingPartAnimRef::Kind BuildingPartAnimRef::Disapear{"disapear", "CommonBuildingLockedPartEmptyDisapear",
                                                              &BuildingPartAnimRef::disapear};

Animator& BuildingPartAnimRef::Init()
{
    const std::string plan = isBuildingLocked ? "CommonBuildingLockedPart" : "CommonBuildingPart";
    // For a locked piece the idle slot is "CommonBuildingLockedPartEmptyIdle".
    return AnimatorWith(GetNode(), plan, idle, plan + "EmptyIdle");
}

Ref<Animator> BuildingPartAnimRef::Trigger(Node& piece, const Kind& kind)
{
    if (const Ref<BuildingPartAnimRef> clips = piece.Get<BuildingPartAnimRef>())
        ReplaceAnim(clips->Init(), *clips.*kind.path, kind.placeholder);
    // Looked up after Init, which adds an animator where one is missing.
    const Ref<Animator> animator = piece.Get<Animator>();
    if (animator)
        animator->SetTrigger(kind.trigger);
    return animator;
}

void BuildingPartAnimRef::UnloadDynamicAnimation()
{
    // The idle clip is not in this list and stays in place.
    for (const Kind& kind : {Press, Change, Unlock, Disapear})
        Init().OverrideClip(kind.placeholder, nullptr);
}

Animator& JungleAnimRef::Init()
{
    return AnimatorWith(GetNode(), "CommonJungle", idle, "CommonJungleIdle");
}

void JungleAnimRef::CheckShowAnim()
{
    ReplaceAnim(Init(), show, "CommonJungleShow");
}

void JungleAnimRef::CheckClearAnim()
{
    ReplaceAnim(Init(), clear, "CommonJungleClear");
}

} // namespace fernhill
