/*
 * Hangs copies of things on the puppet's bone points and takes them off again. RegisterBones has
 * to run first, as it fills the table of points in which the loading methods look. Both forms of
 * LoadItem end in the virtual DoLoadItem, which enters the copy in _items under its attach key;
 * the methods that destroy or trigger things work from that map. Effects are attached in the same
 * way but not entered.
 */
#include "bundles/GameBundleManager.h"
#include "game/city/people/puppets/PuppetParts.h"
#include "game/city/people/puppets/Role3DRenderSpace.h"
#include "game/city/people/puppets/RoleItem.h"
#include "game/core/debug/DeveloperAids.h"

namespace fernhill {

namespace {

// Seconds; anything shorter counts as no fade.
constexpr float ShortestFade = 0.01f;

void SetBranchLayer(Node& node, int layer)
{
    node.SetLayer(layer);
    for (Node* child : node.Children())
        SetBranchLayer(*child, layer);
}

} // namespace

void Role3DRenderSpace::RegisterBones()
{
    const Ref<RoleBonesRef> bones = m_roleTransform->Get<RoleBonesRef>();
    if (!bones)
        return;
    if (bones->bonesRef.empty())
        bones->RefreshBonePoint();
    for (const Ref<Node>& point : bones->bonesRef) {
        const bool isPoint = point && point->Name().starts_with(PointPrefix);
        // The array's size counts the closing zero, hence the - 1: "Point_cup" gives "cup". When
        // two points share a key, the first stays and the second is reported, as are empty
        // references and names without the prefix.
        if (!isPoint || !roleBonesRef.emplace(point->Name().substr(std::size(PointPrefix) - 1), point).second)
            Game_Debug::LogError("骨骼配置错误" + GetNode().Name());
    }
    loadAtStaticItems.insert(bones->staticBones.begin(), bones->staticBones.end());
}

Ref<Node> Role3DRenderSpace::BonePoint(std::string_view key) const
{
    const auto found = roleBonesRef.find(key);
    return found == roleBonesRef.end() ? nullptr : found->second;
}

std::string Role3DRenderSpace::AttachKey(const std::string& item) const
{
    // If "cup" has a static point, its key is "cup_static", and it is loaded there.
    return loadAtStaticItems.contains(item) ? item + StaticSuffix : item;
}

void Role3DRenderSpace::ResetPlace(Node& node)
{
    node.SetPosition({});
    node.SetAngles({});
    node.SetScale(1);
}

Node& Role3DRenderSpace::Attach(const Node& original, Node& parent) const
{
    Node& copy = original.Copy(parent);
    // The original's own place is dropped, so the thing sits exactly on its point.
    ResetPlace(copy);
    SetBranchLayer(copy, m_roleTransform->Layer());
    return copy;
}

Ref<Node> Role3DRenderSpace::LoadItem(std::string_view item, float showTime, Completion finishCb)
{
    if (const Ref<Node> original = GameBundleManager::GetPrefab(item))
        return LoadItem(*original, showTime, std::move(finishCb));
    Game_Debug::LogError("道具不存在" + std::string(item));
    return nullptr;
}

Ref<Node> Role3DRenderSpace::LoadItem(const Node& item, float showTime, Completion finishCb)
{
    return DoLoadItem(item, AttachKey(item.Name()), showTime, std::move(finishCb));
}

Ref<Node> Role3DRenderSpace::DoLoadItem(const Node& item, const std::string& boneName, float showTime,
                                        Completion finishCb)
{
    if (Holds(boneName)) {
        Game_Debug::LogErrorFormat("道具重复加载{0},{1},{2}", loadItemFsmTest, GetNode().Name(), boneName);
        // The caller gets the thing that is already held; no second copy is made.
        return _items[boneName];
    }
    const Ref<Node> point = BonePoint(boneName);
    if (!point) {
        Game_Debug::LogFormat("道具骨骼配置错误{0},{1}", GetNode().Name(), boneName);
        return nullptr;
    }
    Node& held = Attach(item, *point);
    if (showTime > ShortestFade)
        RoleItemAlpha::Show(held, showTime, std::move(finishCb));
    return _items[boneName] = held;
}

void Role3DRenderSpace::DestroyItem(std::string_view key)
{
    if (const auto found = _items.find(key); found != _items.end())
        _items.extract(found).mapped()->Destroy();
}

void Role3DRenderSpace::DestroyAllItems()
{
    for (const auto& [key, item] : std::exchange(_items, {}))
        item->Destroy();
}

void Role3DRenderSpace::DelayDestroyItems(float time, const Callback<>& finishCb)
{
    // Without this case an empty map would never call back, as the loop below does so once an
    // item: three items give three calls.
    if (time < ShortestFade || _items.empty()) {
        DestroyAllItems();
        return finishCb();
    }
    // The map is empty at once, so the same key can be loaded again while the old thing still
    // fades.
    for (const auto& [key, item] : std::exchange(_items, {}))
        RoleItemAlpha::Hide(*item, time, finishCb);
}

void Role3DRenderSpace::ChangeItemParent(std::string_view from, std::string_view to)
{
    const Ref<Node> source = BonePoint(from), target = BonePoint(to);
    if (!source || !target)
        return Game_Debug::LogErrorFormat("切换骨骼失败,{0},{1}", from, to);
    // Each move shortens the list, so the first child is always the next one. With the same point
    // on both sides it would never end. Effects on the point move too, and the keys in _items
    // stay: a thing is still destroyed by the key it was loaded under.
    while (source != target && source->ChildCount() > 0) {
        Node& item = *source->Child(0);
        item.SetParent(target, Keep::Local);
        ResetPlace(item);
    }
}

void Role3DRenderSpace::TriggerItems(std::string_view trigger)
{
    for (const auto& [key, item] : _items) {
        if (const Ref<RoleItemAnimated> animated = item->Get<RoleItemAnimated>())
            animated->Trigger(trigger);
    }
}

Ref<Node> Role3DRenderSpace::LoadEffect(const Node& effect)
{
    constexpr std::string_view Prefix = "Effect_";
    const std::string& name = effect.Name();
    // The limit keeps substr from throwing on names shorter than the prefix.
    const Ref<Node> point = BonePoint(name.substr(std::min(Prefix.size(), name.size())));
    return Attach(effect, point ? *point : *m_roleTransform);
}

} // namespace fernhill
