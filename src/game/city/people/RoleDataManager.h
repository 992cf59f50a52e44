#pragma once

#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <array>
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace fernhill {

struct RoleAnimData {
    std::string animName;
    bool isOnce = false;
    float speed = 1;
};

// What each role can play beyond its animator's own states, and what it holds meanwhile. Reads the texts below
// "Config/Role"; a bad row is logged and skipped.
class RoleDataManager final : public Single<RoleDataManager> {
public:
    template <class T>
    using ByName = std::map<std::string, T, std::less<>>;
    using Names = std::vector<std::string>;
    using ChangePoint = std::array<std::string, 3>; // bone points: before, during and after the animation

    struct RoleData {
        Names loopAnimations, onceAnimations, items;
        ByName<RoleAnimData> animMap;
        ByName<Names> animItemMap, animOverride;
        ByName<ChangePoint> itemChangePoint;
    };

    RoleDataManager();
    void LoadConfig();

    bool CheckAnimExist(std::string_view roleName, std::string_view animName) const; // logs what a known role lacks
    // None when it isn't configured.
    const RoleAnimData* GetRoleAnimData(std::string_view roleName, std::string_view animName) const;
    const Names* GetRoleAnimItem(std::string_view roleName, std::string_view animName) const;
    const ChangePoint* GetItemChangePoint(std::string_view roleName, std::string_view animName) const;
    const ByName<Names>& GetOverrideMap(std::string_view roleName) const;

    Names roles;
    ByName<RoleData> roleDatas;

private:
    const RoleData& DataOf(std::string_view roleName) const; // empty for an unknown role
    // Rows "role animation ..."; `add` answers false for a second row of the same animation.
    void ReadSharedFile(const std::string& file, size_t fields,
                        const std::function<bool(RoleData&, const Names&)>& add);
};

} // namespace fernhill
