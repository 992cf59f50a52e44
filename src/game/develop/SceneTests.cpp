/*
 * Lets a test layout play role animations, load role items and enable the map. The role tests turn
 * a role name and an index into a name from RoleDataManager, and pass it to the render space on
 * their own node.
 */
#include "game/develop/SceneTests.h"

#include "game/city/map/MapGlobal.h"
#include "game/city/people/RoleDataManager.h"
#include "game/city/people/puppets/Role3DRenderSpace.h"

namespace fernhill {

namespace {

using RoleData = RoleDataManager::RoleData;

// None for an unknown role or an index outside its list.
const std::string* EntryOf(const std::string& role, RoleDataManager::Names RoleData::* list, int index)
{
    const auto& roles = RoleDataManager::Instance->roleDatas;
    const auto found = roles.find(role);
    if (found == roles.end() || index < 0 || index >= std::ssize(found->second.*list))
        return nullptr;
    return &(found->second.*list)[size_t(index)];
}

} // namespace

void RoleAnimTest::OnStart()
{
    // Playing and loading go through this reference, so the render space must be on the same node
    // and OnStart must have run.
    m_role3DRenderSpace = GetNode().Get<Role3DRenderSpace>();
}

void RoleAnimTest::Play()
{
    if (const std::string* anim =
            EntryOf(role, type == 0 ? &RoleData::loopAnimations : &RoleData::onceAnimations, animIndex))
        Play(*anim);
}

void RoleAnimTest::Play(const std::string& anim)
{
    DebugLog();
    m_role3DRenderSpace->ChangeAnim(anim);
}

void RoleAnimTest::DebugLog()
{
    // The exchange makes LoadFBXFinish run once, before the first animation, however often Play is
    // called.
    if (!std::exchange(m_isPrepared, true))
        m_role3DRenderSpace->LoadFBXFinish();
}

void RoleAnimTest::LoadItem()
{
    if (const std::string* item = EntryOf(role, &RoleData::items, itemIndex))
        m_role3DRenderSpace->LoadItem(*item);
}

void BuildingAnimTest::OnStart()
{
    MapGlobal::MapEnable = true;
}

} // namespace fernhill
