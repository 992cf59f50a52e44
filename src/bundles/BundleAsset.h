#pragma once

#include "bundles/Assets.h"
#include "engine/device/Archive.h"
#include "engine/scene/MotionLibrary.h"

#include <map>
#include <tuple>

namespace fernhill {

// The file extension of each asset type in a bundle.
template <class T>
inline constexpr const char* AssetEnding = nullptr;
template <>
inline constexpr const char* AssetEnding<TextAsset> = ".json";
template <>
inline constexpr const char* AssetEnding<Node> = ".prefab";
template <>
inline constexpr const char* AssetEnding<Clip> = ".anim";
template <>
inline constexpr const char* AssetEnding<AnimatorPlan> = ".controller";
template <>
inline constexpr const char* AssetEnding<ParticlePlan> = ".particles";
template <>
inline constexpr const char* AssetEnding<SpriteAtlas> = ".spriteatlas";

// The shared assets that a bundle has registered in the library; they are unregistered with it.
template <class T>
class Shelved {
public:
    explicit Shelved(Shelf<T>& shelf) : m_shelf(shelf) {}
    Shelved(const Shelved&) = delete;
    Shelved& operator=(const Shelved&) = delete;
    ~Shelved()
    {
        for (const auto& [entry, item] : m_items) {
            if (m_shelf.Find(item->name) == item)
                m_shelf.Remove(item->name);
        }
    }

    void Add(const std::string& entry, Asset<T> item)
    {
        m_shelf.Add(item);
        m_items.emplace(entry, std::move(item));
    }

    Asset<T> Get(const std::string& entry) const
    {
        const auto found = m_items.find(entry);
        return found == m_items.end() ? nullptr : found->second;
    }

private:
    Shelf<T>& m_shelf;
    std::map<std::string, Asset<T>> m_items;
};

// One loaded bundle: builds each asset of its archive once, on demand. Assets that are in use outlive it.
class BundleAsset {
public:
    // Templates are built below `shelter`, an inactive node.
    BundleAsset(std::shared_ptr<const Archive> archive, Ref<Node> shelter);
    ~BundleAsset();

    const Archive& Content() const { return *m_archive; }

    std::string Find(std::string_view name, std::string_view ending) const; // ignores case; empty when missing

    // These take the name of an existing entry.
    template <class T>
    Asset<T> Load(const std::string& entry)
    {
        if constexpr (std::is_same_v<T, TextAsset>)
            return Text(entry);
        else if constexpr (std::is_same_v<T, Node>)
            return Template(entry);
        else if constexpr (std::is_same_v<T, SpriteAtlas>)
            return Atlas(entry);
        else
            return std::get<Shelved<T>>(m_shelved).Get(entry);
    }

    // Atlases that stay as long as the bundle.
    void LoadAllSpriteAtlas();
    void LoadSpriteAtlas(const std::string& entry);

private:
    Asset<TextAsset> Text(const std::string& entry) const;
    Ref<Node> Template(const std::string& entry);
    Asset<SpriteAtlas> Atlas(const std::string& entry);
    template <class T>
    void Shelve(const std::string& entry);

    std::shared_ptr<const Archive> m_archive;
    Ref<Node> m_shelter;
    struct Built {
        Ref<Node> node;
        uint64_t atlases = 0; // SpriteLibrary::Changes() when its sprites were last bound
    };
    std::map<std::string, Built> m_templates; // by entry
    std::map<std::string, std::weak_ptr<const SpriteAtlas>> m_atlases;
    std::vector<Asset<SpriteAtlas>> m_ownAtlases;
    std::tuple<Shelved<Clip>, Shelved<AnimatorPlan>, Shelved<ParticlePlan>> m_shelved{
        MotionLibrary::Clips(), MotionLibrary::Plans(), MotionLibrary::Particles()};
};

} // namespace fernhill
