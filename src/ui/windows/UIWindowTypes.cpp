#include "ui/windows/UIWindowTypes.h"

#include "bundles/GameBundleManager.h"
#include "ui/windows/UIWindowAnimation.h"

namespace fernhill {

const UIWindowTypes::Type* UIWindowTypes::Find(std::string_view name)
{
    const auto found =
        std::find_if(s_types.begin(), s_types.end(), [&](const Type& type) { return type.name == name; });
    return found == s_types.end() ? nullptr : &*found;
}

void UIWindowTypes::Add(Type type)
{
    if (!Find(type.name))
        s_types.push_back(std::move(type));
}

std::vector<std::string> UIWindowTypes::Check()
{
    std::vector<std::string> faults;
    for (const Type& type : s_types) {
        const Ref<Node> layout = GameBundleManager::GetPrefab(type.name);
        if (!layout) {
            faults.push_back(type.name + " has no layout");
            continue;
        }
        if (!layout->Get<UIWindowAnimation>())
            faults.push_back(type.name + ": its root is no window");
        for (const std::string& child : type.make()->FindChildren(layout))
            faults.push_back(type.name + ": " + child);
    }
    return faults;
}

} // namespace fernhill
