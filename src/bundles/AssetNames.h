#pragma once

#include <map>
#include <string>
#include <string_view>

namespace fernhill {

// The short names of everything in the loaded bundles: "UILogin.prefab" is found as "uilogin". The first entry keeps
// a name while its bundle is loaded; a later one is registered with its extension ("uilogin.prefab"). An entry in
// a folder is also found by its path, and that is tried first: several chapters have a "Door1".
class AssetNames {
public:
    struct Place {
        std::string bundle, entry;
    };

    void Add(const std::string& bundle, const std::string& entry);
    void RemoveBundle(std::string_view bundle);

    // Ignores case; folder and extension are optional. `ending` selects the asset type.
    const Place* Find(std::string_view name, std::string_view ending) const;
    const Place* FindAnyKind(std::string_view name) const;

private:
    std::map<std::string, Place, std::less<>> m_places;
};

// "Language/Local_English.json" has the ending ".json" and the stem "Local_English".
std::string_view EndingOf(std::string_view entry);
std::string_view StemOf(std::string_view entry);

} // namespace fernhill
