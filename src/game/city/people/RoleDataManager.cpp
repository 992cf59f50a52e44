#include "game/city/people/RoleDataManager.h"

#include "game/core/debug/DeveloperAids.h"
#include "game/core/text/CapsConfig.h"
#include "game/core/text/Config.h"
#include "game/core/util/Util.h"

namespace fernhill {

namespace {

using Names = RoleDataManager::Names;

void ReportBadRow(const std::string& file, const Names& fields)
{
    Game_Debug::LogError("读取角色配置文件报错：" + file + "," + Join(fields, ",") + ",");
}

void ReadAnimations(const std::string& role, bool isOnce, RoleDataManager::RoleData& data)
{
    const std::string file = role + (isOnce ? ".once" : ".loop");
    // With ".json", or ".loop" would be taken for the file's ending.
    CapsConfig::LoadConfigFile("Role/Anim/" + file + ".json", [&](const Names& row) {
        if (row.size() < 2)
            return ReportBadRow(file, row);
        (isOnce ? data.onceAnimations : data.loopAnimations).push_back(row[1]);
        const float speed = row.size() > 2 ? Util::StringToFloat(row[2]) : 1;
        if (!data.animMap.emplace(row[1], RoleAnimData{row[1], isOnce, speed}).second)
            ReportBadRow(file, row);
    });
}

template <class T>
const T* Find(const RoleDataManager::ByName<T>& map, std::string_view name)
{
    const auto found = map.find(name);
    return found == map.end() ? nullptr : &found->second;
}

} // namespace

RoleDataManager::RoleDataManager() : Single("重复的单例:RoleDataManager")
{
    LoadConfig();
}

void RoleDataManager::LoadConfig()
{
    roleDatas.clear();
    roles = Config::LoadLines("Role/Role");
    for (const std::string& role : roles) {
        const auto [entry, isNew] = roleDatas.try_emplace(role);
        if (!isNew) {
            ReportBadRow("Role", {role});
            continue;
        }
        ReadAnimations(role, false, entry->second);
        ReadAnimations(role, true, entry->second);
        entry->second.items = Config::LoadLines("Role/Item/" + role);
    }

    ReadSharedFile("RoleAnimItem", 2, [](RoleData& data, const Names& row) {
        return data.animItemMap.emplace(row[1], Names(row.begin() + 2, row.end())).second;
    });
    ReadSharedFile("RoleItemChangePoint", 5, [](RoleData& data, const Names& row) {
        return data.itemChangePoint.emplace(row[1], ChangePoint{row[2], row[3], row[4]}).second;
    });
    ReadSharedFile("RoleAnimOverride", 3, [](RoleData& data, const Names& row) {
        return data.animOverride.emplace(row[1], Split(row[2], ',')).second;
    });
}

void RoleDataManager::ReadSharedFile(const std::string& file, size_t fields,
                                     const std::function<bool(RoleData&, const Names&)>& add)
{
    CapsConfig::LoadConfigFile("Role/" + file, [&](const Names& row) {
        const auto data = roleDatas.find(row[0]);
        if (row.size() < fields || data == roleDatas.end() || !add(data->second, row))
            ReportBadRow(file, row);
    });
}

const RoleDataManager::RoleData& RoleDataManager::DataOf(std::string_view roleName) const
{
    static const RoleData none;
    const RoleData* const data = Find(roleDatas, roleName);
    return data ? *data : none;
}

bool RoleDataManager::CheckAnimExist(std::string_view roleName, std::string_view animName) const
{
    const bool exists = GetRoleAnimData(roleName, animName);
    if (!exists && roleDatas.contains(roleName))
        Game_Debug::LogErrorFormat("角色{0}动画不存在:{1}", roleName, animName);
    return exists;
}

const RoleAnimData* RoleDataManager::GetRoleAnimData(std::string_view roleName, std::string_view animName) const
{
    return Find(DataOf(roleName).animMap, animName);
}

const Names* RoleDataManager::GetRoleAnimItem(std::string_view roleName, std::string_view animName) const
{
    return Find(DataOf(roleName).animItemMap, animName);
}

const RoleDataManager::ChangePoint* RoleDataManager::GetItemChangePoint(std::string_view roleName,
                                                                        std::string_view animName) const
{
    return Find(DataOf(roleName).itemChangePoint, animName);
}

const RoleDataManager::ByName<Names>& RoleDataManager::GetOverrideMap(std::string_view roleName) const
{
    return DataOf(roleName).animOverride;
}

} // namespace fernhill
