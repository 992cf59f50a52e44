/*
 * Plays the appearing, clearing and tap animations of a piece of debris, choosing by the
 * components its node carries. Showing prefers an animator to a GrowAnimMaker, while clearing
 * tries flying pieces first, then the maker, then the animator. The returned seconds tell the
 * caller how long to wait; the animations run on after the call.
 */
#include "game/city/buildings/debris/Jungle.h"

#include "framework/time/Timer.h"
#include "game/city/buildings/motion/AnimRefs.h"
#include "game/city/buildings/motion/GrowAnimMaker.h"
#include "game/city/buildings/motion/PressAnimMaker.h"
#include "game/city/map/MapGlobal.h"
#include "game/core/util/Util.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

namespace {

constexpr float FlightTime = 1, MakerTime = 0.5f;

} // namespace

bool Jungle::HasAnim() const
{
    const Node& node = GetNode();
    return node.Get<Animator>() || node.Get<JungleAnimRef>() || node.Get<GrowAnimMaker>() || node.Get<JungleAgile>();
}

float Jungle::PlayShowAnim()
{
    // The clip has to be swapped in before PlayState enters "show" and asks for its length.
    if (const Ref<JungleAnimRef> clips = GetNode().Get<JungleAnimRef>())
        clips->CheckShowAnim();
    const Ref<GrowAnimMaker> maker = GetNode().Get<GrowAnimMaker>();
    if (GetNode().Get<Animator>() || !maker)
        return PlayState("show");
    maker->PlayGrowAgile(0, {}, {}, false);
    return MakerTime;
}

float Jungle::PlayClearAnim(bool bActiveFalse)
{
    Node& node = GetNode();
    if (const Ref<JungleAgile> pieces = node.Get<JungleAgile>()) {
        pieces->FlyAway();
        return FlightTime;
    }
    if (const Ref<GrowAnimMaker> maker = node.Get<GrowAnimMaker>()) {
        // Destroying the node waits for the maker's completion, since the maker itself lives on
        // it. bActiveFalse plays no part here or on the path above.
        maker->PlayClearAgile(0, {}, {node, [&node] { node.Destroy(); }});
        return MakerTime;
    }
    if (const Ref<JungleAnimRef> clips = node.Get<JungleAnimRef>())
        clips->CheckClearAnim();
    node.SetActive(!bActiveFalse);
    return PlayState("clear");
}

float Jungle::PlayState(std::string_view state) const
{
    const Ref<Animator> animator = GetNode().Get<Animator>();
    if (!animator)
        return 0;
    animator->CrossFade(state, 0);
    return Util::GetClipLength(animator, state);
}

void JungleAgile::FlyAway() const
{
    for (const Ref<Node>& piece : gameObjects)
        AgileManager::Mode2("MapItemFly0", piece)->OnAllComplete({piece, [piece] { piece->SetActive(false); }}).Play();
}

void JungleCollider::PlayPressAnim()
{
    constexpr float AnimatorPause = 2; // it would fight with the bounce
    PressableObject::PlayPressAnim();
    MapGlobal::RefreshGround();
    const Ref<Animator> animator = GetNode().Get<Animator>();
    // A second tap within the two seconds finds the animator off and stops here, so the first
    // tap's timer alone turns it back on. An animator that was off already stays off.
    if (!animator || !animator->IsEnabled() || !GetNode().Get<PressAnimMaker>())
        return;
    animator->SetEnabled(false);
    Timer::AddDelayFunc(AnimatorPause, {animator, [animator] { animator->SetEnabled(true); }});
}

} // namespace fernhill
