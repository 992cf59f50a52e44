#pragma once

#include "bundles/GameBundleManager.h"

namespace fernhill {

// Shortcuts for getting assets and instantiating templates.
class GameBundleManagerExtensions {
public:
    template <class T>
    static Asset<T> GetAsset(std::string_view name)
    {
        return GameBundleManager::GetAsset<T>(name);
    }
    static Asset<SpriteAtlas> LoadAtlas(std::string_view name) { return GetAsset<SpriteAtlas>(name); }
    static Sprite GetTexture(std::string_view name) { return GetAsset<SpriteData>(name); }
    static Ref<Node> GetGameObject(std::string_view name) { return GetAsset<Node>(name); }
    static Asset<TextAsset> GetTxt(std::string_view name) { return GetAsset<TextAsset>(name); }

    // A new copy below the parent, at its origin and with scale 1. None without such a template.
    static Ref<Node> GetInstantiatePrefab(std::string_view name, Ref<Node> parent);
    // The same, with the template's own position.
    static Ref<Node> GetInstantiatePrefabUsePrefabPosition(std::string_view name, Ref<Node> parent);

    static bool HasUpgradeBundle() { return false; }

    // --- Nobody uses these yet: for code that names an asset's kind instead of its type.
    static void UnLoadAtlas(std::string_view) {} // an atlas is freed with its last reference
    static Ref<Node> GetItemObject(std::string_view name) { return GetAsset<Node>(name); }
    static Asset<Clip> GetAnimClip(std::string_view name) { return GetAsset<Clip>(name); }
};

} // namespace fernhill
