/*
 * Carries out what a tile does over time: it follows the finger, slides, flies in from another
 * cell, and plays effects, clips and named animations. Drags and slides move the tile's own node,
 * while flights and leans move only the animated node inside it. The flags for carried, sliding
 * and flying make up IsMoving, which holds back idle clips and leans. Animations of the inner node
 * start through RestartAgile, which stops the last one and clears its pose; state that belongs to
 * the new animation is set after that call.
 */
#include "game/board_ui/view/BlockView.h"

#include "framework/states/StateObjectPool.h"
#include "game/board/play/MergeBoard.h"
#include "game/board_ui/view/Queued.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/items/GameUtils.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

constexpr float MoveHomeTime = 0.15f, UnlockShakeTime = 1, UnlockShakeWay = 0.1f, BasketChangeTime = 0.3f;

float FlightTimeScale()
{
    // The switch is read only in develop mode; elsewhere the scale is 1. An AutoMergeSpeed of 4
    // gives a time scale of 0.25.
    const bool isHurried = GameApp::DevelopMode() && DebugSwitch::Instance->AutoMergeOpen;
    return isHurried ? 1 / DebugSwitch::Instance->AutoMergeSpeed : 1;
}

// A clip player decides alone: if its default clip is not found, the effect counts as not looping,
// and its particles are not asked.
bool Loops(const Node& effect)
{
    if (const Ref<ClipPlayer> player = effect.Get<ClipPlayer>()) {
        const auto clip = player->Find(player->DefaultClip());
        return clip && clip->loops;
    }
    const Ref<Particles> particles = effect.GetInChildren<Particles>(Inactive::Include);
    return particles && particles->Loops();
}

void Tint(Particles& emitter, std::span<const Color> colors)
{
    // The plan is copied before its colors change, so whatever else holds the emitter's old plan
    // keeps the old colors.
    auto plan = std::make_shared<ParticlePlan>(*emitter.Plan());
    plan->colors.assign(colors.begin(), colors.end());
    emitter.SetPlan(std::move(plan));
}

void ResetPose(Node& node)
{
    node.SetPosition({});
    node.SetScale(1);
    node.SetAngles({});
}

} // namespace

// ---- Moves

void BlockView::MoveByTouch(Vec3 position)
{
    // A sliding tile does not count as carried, so a touch lifts it anew and thereby drops the
    // slide. Further touches only move it.
    if (!IsCarried())
        Lift();
    transform->SetPosition(position);
}

// Takes the tile out of any other motion. The flags change before Settle and RefreshBg, and the
// order and layer of a drag come last, so that they stand whatever Settle has chosen.
void BlockView::Lift()
{
    RestartAgile().Play("BlockLift");
    m_slide.Drop();
    m_isSliding = false;
    m_isCarried = true;
    StopEffect();
    StopAnimation();
    Settle();
    RefreshBg();
    SetSortingOrder(BlockOrder::High);
    SetLayer(BlockLayer::Drag);
}

void BlockView::SlideTo(Vec3 position, float seconds, Completion onFinish)
{
    // Only m_isSliding is cleared at the end of this slide, so the tile then counts as carried
    // again and waits there until MoveHome.
    Lift();
    SetLayer(BlockLayer::Game);
    Slide(position, seconds, Ease::InOutQuad, Queued(std::move(onFinish)));
}

void BlockView::MoveHome(Completion onFinish)
{
    const Vec3 home = MergeBoard::GetPos(m_cell);
    // A tile in flight also returns here if its own node is at home, since only the inner node
    // flies. The flight goes on and the completion is queued at once.
    if (!m_isCarried && !m_isSliding && GetPosition() == home)
        return Frame::Current().Queue(std::move(onFinish));

    // Ends the lifted pose. Clearing the flag first also lets Settle and RefreshBg see a tile that
    // is no longer carried.
    if (std::exchange(m_isCarried, false))
        RestartAgile();
    SetSortingOrder(BlockOrder::High);
    Slide(home, MoveHomeTime, Ease::OutBack, {this, [this, done = Queued(std::move(onFinish))]() mutable {
                                                  Settle();
                                                  RefreshBg();
                                                  done();
                                              }});
}

void BlockView::Slide(Vec3 position, float seconds, Ease ease, Completion atEnd)
{
    m_slide.Drop();
    m_isSliding = true;
    Settle();
    m_slide = Tween::MoveLocal(*transform, position, seconds).SetEase(ease);
    m_slide.OnComplete({this, [this, atEnd = std::move(atEnd)]() mutable {
                            // Cleared before atEnd runs, because MoveHome's callback settles and
                            // redraws the tile as one at rest.
                            m_isSliding = false;
                            atEnd();
                        }});
}

void BlockView::FlyFrom(Position from, Completion onFinish, Completion onFirstFinish, std::string_view trailName)
{
    // The old animation stops before m_isFlying and m_onLanded are set, so that nothing it still
    // calls back can touch the new flight.
    UIAgileObject& agile = RestartAgile();
    m_isFlying = true;
    m_onLanded = std::move(onFirstFinish);
    Settle();
    RefreshBg();
    SetSortingOrder(BlockOrder::High);

    const std::string_view touchdown =
        trailName == "Effect_TailViolet" ? "Effect_TouchdownParViolet" : "Effect_TouchdownPar";
    // The tile's own node already stands at the target; the inner node covers the way in world
    // points. The captured touchdown name refers to a literal, so it outlives this call.
    agile.MoveFromTo(transform->Parent()->ToWorld(MergeBoard::GetPos(from)), transform->WorldPosition())
        .SetTimeScale(FlightTimeScale())
        .OnSubItemComplete({this, [this, touchdown](int) { Land(touchdown); }})
        .OnAllComplete(Queued(std::move(onFinish)))
        .Play("ContainerBlockFlyNew");
    if (!trailName.empty())
        m_trail = StartEffect(trailName, true, agile.GetNode());
}

void BlockView::Land(std::string_view touchdownName)
{
    m_isFlying = false;
    agileObj->GetNode().SetPosition({}); // world points are coarse this far from the origin
    if (const Effect trail = std::exchange(m_trail, nullptr))
        trail->Stop(false);
    Frame::Current().Queue(std::move(m_onLanded));
    // The item may have gone while its tile was in the air. The landing is still reported above,
    // but there is nothing left to draw.
    if (!GetItem())
        return;
    // Redrawn before the touchdown effect starts, because a redraw may end the current effect.
    Refresh();
    PlayEffect(touchdownName, true);
}

// Stops the tile's animation, resets its pose, and returns its player for the next animation.
UIAgileObject& BlockView::RestartAgile()
{
    // Both players stop before the pose is reset, or a running animation could move the node
    // again. The time scale goes back to 1 because a flight may have changed it.
    m_growth->Stop();
    agileObj->Stop();
    ResetPose(agileObj->GetNode());
    return agileObj->SetTimeScale(1);
}

// ---- Effects

BlockView::Effect BlockView::StartEffect(std::string_view effectName, bool isParticle, Ref<Node> parent)
{
    const Effect effect = isParticle ? Effect(EffectManager::CreateEffect<ParticleEffect>(effectName))
                                     : Effect(EffectManager::CreateEffect<AnimationEffect>(effectName));
    // An effect without an object is turned into null, so callers need to test only the pointer.
    if (!effect->EffectObj())
        return nullptr;
    effect->SetTarget(parent).Play();
    return effect;
}

// Brings an effect to the wanted state and may be called repeatedly: one that still runs is left
// alone. An unwanted one leaves its member before it is recovered, so a callback from the recovery
// finds the member empty.
void BlockView::KeepEffect(Effect& effect, std::string_view effectName, bool wanted)
{
    const bool isOver = !effect || !effect->EffectObj(); // the pool takes it back while the board is hidden
    if (wanted && isOver)
        effect = StartEffect(effectName, true, effectSortingGroup->GetNode());
    else if (!wanted && effect)
        std::exchange(effect, nullptr)->ForceRecovery();
}

void BlockView::PlayEffect(std::string_view effectName, bool isParticle, Completion onComplete)
{
    StopEffect();
    m_effect = StartEffect(effectName, isParticle, effectSortingGroup->GetNode());
    if (!m_effect)
        return;
    m_effectLoops = Loops(*m_effect->EffectObj());
    if (m_effectLoops)
        return onComplete.Drop();

    // The last particles live on after the effect's duration.
    m_effect->OnComplete({this, [this, played = m_effect, done = std::move(onComplete)]() mutable {
                              // A newer effect may have taken over by now. If A is replaced by B,
                              // A's late callback must not clear B.
                              if (m_effect == played)
                                  m_effect = nullptr;
                              done();
                          }});
}

void BlockView::PlayEffect(std::string_view effectName, bool isParticle, BlockOrder meanwhile, Completion onComplete)
{
    PlayEffect(effectName, isParticle, {this, [this, done = std::move(onComplete)]() mutable {
                                            // If another effect has started meanwhile, the draw
                                            // order is its concern and stays as it is.
                                            if (!m_effect)
                                                Settle();
                                            done();
                                        }});
    if (!IsMoving())
        SetSortingOrder(meanwhile);
}

void BlockView::StopEffect()
{
    KeepEffect(m_effect, {}, false);
    // A looping effect has dropped its completion, so the tile is settled here instead.
    if (std::exchange(m_effectLoops, false))
        Settle();
}

void BlockView::PlayMergeSuccess(std::string_view effectName)
{
    RestartAgile().Play("MergeAnim");
    StopAnimation();
    PlayEffect(effectName, true);
}

void BlockView::PlayMerge(MergeStrength strength, std::span<const Color> colors)
{
    // These tables are indexed by MergeStrength. Last, for example, is 2: the part "Last", the
    // growth "MergeLast", the tile at High (100), its effect at Stage (80), and the Drag layer.
    // The empty growth for Low is not played, as Low returns earlier.
    constexpr std::string_view Parts[] = {"Low", "Middle", "Last"}, Growths[] = {"", "MergeMiddle", "MergeLast"};
    constexpr Orders Stages[] = {
        {}, {BlockOrder::Medium, BlockOrder::Normal}, {BlockOrder::High, BlockOrder::Stage, BlockLayer::Drag}};
    if (GetSortingOrder() == BlockOrder::FTUE) // a lesson's mask lies between the tile and the rest of the show
        strength = MergeStrength::Low;

    // Must come before m_orders is set: it stops m_growth, and the callback of an earlier merge
    // would put the new orders back to normal.
    PlayMergeSuccess("Effect_MergeBlock_Show");
    if (!m_effect)
        return;
    // Each part is switched on or off, so it doesn't matter which one the effect showed before.
    for (size_t part = 0; part < std::size(Parts); ++part)
        m_effect->EffectObj()->Find(Parts[part])->SetActive(part == size_t(strength));
    const float shade = ScreenAdaption::Instance->IsWide() ? 2.5f : 1; // up to the edges of the broadest screen
    m_effect->EffectObj()->Find("Last/Dusk")->SetScale(shade);
    if (strength == MergeStrength::Low)
        return;

    if (!colors.empty())
        Tint(*FindComponent<Particles>(m_effect->EffectObj(), "Bits"), colors);
    m_orders = Stages[size_t(strength)];
    Settle();
    RefreshBg();
    m_growth->OnAllComplete({this, [this] {
                                 m_orders = {};
                                 Settle();
                                 RefreshBg();
                             }});
    m_growth->Play(Growths[size_t(strength)]);
}

void BlockView::EndMerge()
{
    // At rest and in a Low merge the tile's order is Normal, so only a Middle or Last merge is cut
    // short. RestartAgile stops m_growth, and its callback puts m_orders back.
    if (m_orders.tile == BlockOrder::Normal)
        return;
    StopEffect();
    RestartAgile();
}

void BlockView::PlayContainerCdStart()
{
    // The redraw comes first, as the full, hidden dial is laid over what it draws. The Refresh
    // after the effect shows the true state again.
    RefreshItem();
    m_dial.Turn(1);
    SetActive(m_dial.bg, false); // the effect drops it into its place
    PlayEffect("Effect_ContainerCdStart", false, {this, [this] { Refresh(); }});
}

void BlockView::PlayContainerCdEnd()
{
    RingDialOut({this, [this] { PlayAnimation("ContainerToGenerate"); }});
}

void BlockView::PlayGiftOpenEnd()
{
    RingDialOut({this, [this] { PlayMergeSuccess("Effect_ContainerToGenerate"); }});
}

void BlockView::RingDialOut(Callback<> ready)
{
    SetActive(m_dial.bg, false);
    PlayEffect("Effect_ContainerCdEnd", false, {this, [this, ready = std::move(ready)] {
                                                    Refresh();
                                                    // While the effect ran, the item may have left the
                                                    // cell or been picked up; then the follow-up is
                                                    // skipped.
                                                    if (GetItem() && !IsMoving())
                                                        ready();
                                                }});
}

void BlockView::PlayIdleHint(const Item* producer)
{
    // Glints are optional in the template, so the chosen one may be null. An empty basket gets
    // only its clip.
    if (producer && !IsPlayingEffect()) {
        if (const Ref<Particles> glints = producer->refillProducts.empty() ? m_glints : m_refillGlints)
            glints->Play();
    }
    if (!IsPlayingAnimation())
        animation->Play(producer ? "ContainerIdle" : "Ani_Container_Tips");
}

// ---- Clips

void BlockView::PlayAnimation(std::string_view animName)
{
    if (animation->IsPlaying(animName))
        return;
    StopAnimation();
    animation->Play(animName, {this, [this] { PlayIdleAnimation(); }});
}

void BlockView::StopAnimation()
{
    animation->Stop();
    ResetPose(*m_body);
}

// Runs when another clip ends. A moving tile or one that already plays a clip is left alone.
void BlockView::PlayIdleAnimation()
{
    if (!m_background.idleAnimName.empty() && !IsMoving() && !IsPlayingAnimation())
        animation->Play(m_background.idleAnimName);
}

void BlockView::PlayClickAnimation()
{
    const Item* const item = GetItem();
    const std::string_view agile = item ? GameUtils::GetSpecialItemClickAgile(item->groupId, item->mergeLevel) : "";
    if (agile.empty())
        return PlayAnimation("Ani_ItemClick");

    // A second tap can come while the first copy still plays. That copy goes back to the pool
    // before SpecialIcon is overwritten.
    ReturnSpecialIcon();
    SpecialIcon = State::StateObjectPool::Current().CreatePrefab(
        GameUtils::GetBlockPrefabString(item->groupId, item->mergeLevel), icon->GetNode());
    if (!SpecialIcon)
        return;
    AppExtensions::SetLayer(SpecialIcon, transform->Layer());
    SpecialIcon->Get<SpriteRenderer>()->SetSprite(icon->GetSprite());
    // Only the renderer is switched off: the copy hangs below the icon's node and would vanish
    // with it. This waits until the copy exists, so a missing prefab leaves the icon visible.
    icon->SetEnabled(false);
    SpecialIcon->Get<UIAgileObject>()->OnAllComplete({this, [this] { ReturnSpecialIcon(); }}).Play(agile);
}

void BlockView::ReturnSpecialIcon()
{
    icon->SetEnabled(true);
    if (const Ref<Node> special = std::exchange(SpecialIcon, nullptr))
        State::StateObjectPool::Current().BackToPool(special);
}

// ---- Named animations

void BlockView::PlayLockAnimation(int lockLevel)
{
    // Level 1 shakes the picture and level 2 the cover. Other levels also bind the cover here, but
    // the test below keeps them still.
    Node& shaken = lockLevel == 1 ? icon->GetNode() : fg->GetNode();
    if ((lockLevel == 1 || lockLevel == 2) && shaken.IsActiveInTree())
        shaken.GetOrAdd<UIAgileObject>().ResetOriginal().Play("BoxLocked");
}

void BlockView::PlayUnlockGrid(Completion onComplete)
{
    m_shake.Kill(true);
    m_shake = Tween::ShakePosition(fg->GetNode(), UnlockShakeTime, {UnlockShakeWay, UnlockShakeWay});
    m_shake.OnComplete({this, [this, done = Queued(std::move(onComplete))]() mutable {
                            // This only queues the completion, so the redraw below comes before
                            // it.
                            done();
                            Refresh();
                        }});
}

void BlockView::PlayHelp(Vec3 towards, Completion onComplete)
{
    if (!IsMoving())
        Lean("Help", towards, std::move(onComplete));
}

void BlockView::PlayNudge(Vec3 way)
{
    // Unlike PlayHelp, a nudge gives way to whatever the tile is already playing.
    if (!IsMoving() && agileObj->State() != UIAgileObject::AnimState::Playing)
        Lean("MergeNudge", way, {});
}

void BlockView::Lean(std::string_view motion, Vec3 towards, Completion onComplete)
{
    UIAgileObject& agile = RestartAgile();
    // Set after RestartAgile, since the callback of an earlier lean clears this flag.
    m_isLeaning = true;
    agile.MoveFromTo(transform->WorldPosition(), transform->WorldPosition() + towards)
        .OnAllComplete({this,
                        [this, done = Queued(std::move(onComplete))]() mutable {
                            m_isLeaning = false;
                            ResetPose(agileObj->GetNode());
                            done();
                        }})
        .Play(motion);
}

void BlockView::StopHelp()
{
    // Without this test, stopping the help would also cut short a merge or a flight.
    if (m_isLeaning)
        RestartAgile();
}

void BlockView::PlayHelpContainer(bool loop)
{
    if (!IsMoving())
        RestartAgile().Play(loop ? "HelpContainerLoop" : "HelpContainer");
}

void BlockView::PlayChangeContainerBagItem()
{
    RestartAgile().Play("Container_gather");
    // The new content appears 0.3 seconds into the animation, not at its start.
    Tween::Wait(this, BasketChangeTime).OnComplete({this, [this] { Refresh(); }});
}

void BlockView::StopAgile()
{
    // A carried tile keeps its lifted pose until MoveHome ends it.
    if (!m_isCarried)
        RestartAgile();
}

} // namespace fernhill
