/*
 * Plays animations that the animator has no parameter for, by laying their clips over placeholder
 * clips and firing the trigger of the matching placeholder state. ChangeAnim decides: what the
 * animator knows is fired directly, the rest goes through PlayCustom. Fill does the replacing and
 * notes each slot in m_overridden, from which UnloadUnusedAssets undoes it. Slots are filled
 * before the trigger fires, so that the state starts with the right clip.
 */
#include "game/city/people/puppets/Role3DRenderSpaceCustomAnim.h"

#include "engine/scene/MotionLibrary.h"
#include "game/city/people/RoleDataManager.h"
#include "game/core/debug/DeveloperAids.h"

namespace fernhill {

namespace {

// Set while a loop with a "_walk" clip plays: "walk" and "idle" then go between that clip and the loop.
constexpr char Carries[] = "Carries";

} // namespace

void Role3DRenderSpaceCustomAnim::LoadFBXFinish()
{
    // This has to come first: it finds the animator that the next line reads.
    Role3DRenderSpace::LoadFBXFinish();
    roleName = m_animator->GetNode().Name();
}

void Role3DRenderSpaceCustomAnim::ChangeAnim(const std::string& animName)
{
    // The request alone is not enough: the animator may not have reached that state yet, or may
    // have left it, and then the trigger has to fire again.
    const bool goesOn = std::exchange(curAnim, animName) == animName && StateName() == animName;
    if (animName != "walk" && StateName() != "custom_walk")
        m_animator->SetBool(Carries, false);
    LoadOverrideAnim(animName);
    if (animName != "idle" && !m_animator->HasParameter(animName))
        return PlayCustom(animName);

    // A custom animation may have left another speed behind.
    SetAnimatorSpeed(1);
    goesOn ? ResetTriggers() : Fire(animName); // a role that already sits doesn't sit down again
}

void Role3DRenderSpaceCustomAnim::LoadOverrideAnim(const std::string& animName)
{
    const auto& overrides = RoleDataManager::Instance->GetOverrideMap(roleName);
    const auto entry = overrides.find(animName);
    if (entry == overrides.end())
        return;
    for (const std::string& clip : entry->second) {
        // Fill notes the slot even when it finds no clip, so a missing one is reported once, not
        // at every request, until UnloadUnusedAssets empties the set.
        if (!m_overridden.contains(skeleton + "." + clip) && !Fill(clip, clip))
            Game_Debug::LogErrorFormat("There is no clip {0}.{1}", roleName, clip);
    }
}

void Role3DRenderSpaceCustomAnim::PlayCustom(const std::string& animName)
{
    const RoleDataManager& config = *RoleDataManager::Instance;
    // An unknown name still clears the signal, or a script that waits for the end of a
    // once-animation would wait forever.
    if (!config.CheckAnimExist(roleName, animName))
        return m_animator->SetBool(OnceSignal, false);
    const RoleAnimData& data = *config.GetRoleAnimData(roleName, animName);
    curCustomAnim = animName;

    const std::string state = data.isOnce ? "custom_once" : "custom_loop";
    Fill(state, animName);
    const bool hasLeads = FillLeads(animName, "");
    // Only a loop with both lead clips looks for a walk clip; otherwise the "custom_walk" slot is
    // left as it was.
    m_animator->SetBool(Carries, hasLeads && !data.isOnce && Fill("custom_walk", animName + "_walk"));
    SetAnimatorSpeed(data.speed);
    // A loop "sit" fires "custom_loop" without leads, "custom_loop3clip" with "idle_to_sit" and
    // "sit_to_idle", and "custom_loop5clip" when "idle_to_sit2" and "sit_to_idle2" exist too.
    Fire(state + (!hasLeads ? "" : FillLeads(animName, "2") ? "5clip" : "3clip"), data.isOnce);
}

bool Role3DRenderSpaceCustomAnim::FillLeads(const std::string& animName, const std::string& number)
{
    const std::string in = "idle_to_" + animName + number, out = animName + "_to_idle" + number;
    // Both clips are looked up before either slot is filled, so a lone one changes nothing.
    return _LoadClip(in) && _LoadClip(out) && Fill("custom_idle_to" + number, in) &&
           Fill("custom_to_idle" + number, out);
}

// Without such a clip the slot plays its placeholder.
bool Role3DRenderSpaceCustomAnim::Fill(const std::string& slot, const std::string& clipName)
{
    const std::shared_ptr<const Clip> clip = _LoadClip(clipName);
    m_animator->OverrideClip(*m_overridden.insert(skeleton + "." + slot).first, clip);
    return bool(clip);
}

std::shared_ptr<const Clip> Role3DRenderSpaceCustomAnim::_LoadClip(const std::string& name) const
{
    const std::shared_ptr<const Clip> own = MotionLibrary::Clips().Find(roleName + "." + name);
    return own ? own : MotionLibrary::Clips().Find(skeleton + "." + name);
}

void Role3DRenderSpaceCustomAnim::UnloadUnusedAssets()
{
    for (const std::string& clip : std::exchange(m_overridden, {}))
        m_animator->OverrideClip(clip, nullptr);
}

// ---- What the custom animation holds

void Role3DRenderSpaceCustomAnim::CustomAnimLoadItem(const std::string& item)
{
    // The key matters here: an item with a static point is held under "NAME_static", not under its
    // plain name.
    if (!Holds(AttachKey(item)) && LoadItem(item))
        _customAnimLoadItems.push_back(item);
}

void Role3DRenderSpaceCustomAnim::CustomAnimUnloadItem()
{
    for (const std::string& item : std::exchange(_customAnimLoadItems, {}))
        DestroyItem(item);
}

void Role3DRenderSpaceCustomAnim::AddCustomAnimNextChangePoint(const std::string& p1, const std::string& p2)
{
    _customAnimChangePoint.emplace_back(p1, p2);
}

void Role3DRenderSpaceCustomAnim::CustomAnimNextChangePoint()
{
    // The list is emptied as it is taken, so each move is carried out once, in the order in which
    // it was added.
    for (const auto& [from, to] : std::exchange(_customAnimChangePoint, {}))
        ChangeItemParent(from, to);
}

Ref<Node> Role3DRenderSpaceTolvan::DoLoadItem(const Node& item, const std::string& boneName, float showTime,
                                              Completion finishCb)
{
    const Ref<Node> held = Role3DRenderSpace::DoLoadItem(item, boneName, showTime, std::move(finishCb));
    // This node lies inside the thing itself; clearing its offset, angles and scale also moves
    // whatever hangs below it.
    if (const Ref<Node> grip = held ? held->FindDeep(PointPrefix + item.Name()) : nullptr)
        ResetPlace(*grip);
    return held;
}

} // namespace fernhill
