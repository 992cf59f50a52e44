#pragma once

#include "game/city/people/puppets/Role3DRenderSpace.h"

namespace fernhill {

// A render space that plays any animation of RoleDataManager by putting its clips into the placeholder states of the
// animator. A clip is named "ROLE.animation"; a role without one of its own has that of its skeleton.
class Role3DRenderSpaceCustomAnim : public Role3DRenderSpace {
public:
    void LoadFBXFinish() override;
    void ChangeAnim(const std::string& animName) override;
    void UnloadUnusedAssets() override; // gives the animator its own clips back

    // --- What the custom animation holds; called by the animator's states
    void CustomAnimLoadItem(const std::string& item); // one that it holds already stays its own
    void CustomAnimUnloadItem();
    void AddCustomAnimNextChangePoint(const std::string& p1, const std::string& p2);
    void CustomAnimNextChangePoint();

    std::string curCustomAnim;

private:
    COMPONENT(Role3DRenderSpaceCustomAnim, Role3DRenderSpace, skeleton)

    void LoadOverrideAnim(const std::string& animName);
    void PlayCustom(const std::string& animName);
    bool FillLeads(const std::string& animName, const std::string& number); // false unless both clips exist
    bool Fill(const std::string& slot, const std::string& clipName);
    std::shared_ptr<const Clip> _LoadClip(const std::string& name) const;

    std::string skeleton;

    std::set<std::string> m_overridden; // the animator's clips that are replaced
    std::vector<std::string> _customAnimLoadItems;
    std::vector<std::pair<std::string, std::string>> _customAnimChangePoint;
};

// Holds its things by their own "Point_NAME" node, where they have one.
class Role3DRenderSpaceTolvan final : public Role3DRenderSpaceCustomAnim {
    COMPONENT(Role3DRenderSpaceTolvan, Role3DRenderSpaceCustomAnim)

    Ref<Node> DoLoadItem(const Node& item, const std::string& boneName, float showTime, Completion finishCb) override;
};

// Story actions name the main role's things by their enumeration's names, so it needs nothing of its own.
using Role3DRenderSpaceMainRole = Role3DRenderSpaceCustomAnim;

} // namespace fernhill
