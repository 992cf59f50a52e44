/*
 * Turns the entries of an archive into shared assets. Clips, animator plans and particle plans are
 * read and shelved in the constructor, while texts, node templates and atlases are made when Load
 * asks for them. Templates stay until the bundle goes and get their sprites bound again after
 * SpriteLibrary has changed. Atlases are only remembered weakly, unless LoadSpriteAtlas keeps them
 * for the bundle.
 */
#include "bundles/BundleAsset.h"

#include "bundles/AssetNames.h"
#include "bundles/VariantAtlasUtils.h"
#include "engine/base/values/Text.h"
#include "engine/scene/Template.h"
#include "framework/app/GameApp.h"

namespace fernhill {

namespace {
constexpr const char* Low = "_low"; // what the smaller variant of an atlas adds to its name
}

SpriteAtlas::SpriteAtlas(std::string name, std::vector<Sprite> sprites)
    : m_name(std::move(name)), m_sprites(std::move(sprites))
{
    SpriteLibrary::Add(m_name, m_sprites);
}

SpriteAtlas::~SpriteAtlas()
{
    // After its bundle was loaded anew, the name belongs to the new one.
    if (!m_sprites.empty() && SpriteLibrary::Find(m_name, m_sprites.front()->name) == m_sprites.front())
        SpriteLibrary::Remove(m_name);
}

Sprite SpriteAtlas::GetSprite(std::string_view name) const
{
    const auto found =
        std::ranges::find(m_sprites, name, [](const Sprite& sprite) -> const std::string& { return sprite->name; });
    return found == m_sprites.end() ? nullptr : *found;
}

BundleAsset::BundleAsset(std::shared_ptr<const Archive> archive, Ref<Node> shelter)
    : m_archive(std::move(archive)), m_shelter(shelter)
{
    // Components look these up by name, so they must be there before anybody asks.
    for (const std::string& entry : m_archive->Names()) {
        const std::string_view ending = EndingOf(entry);
        if (ending == AssetEnding<Clip>)
            Shelve<Clip>(entry);
        else if (ending == AssetEnding<AnimatorPlan>)
            Shelve<AnimatorPlan>(entry);
        else if (ending == AssetEnding<ParticlePlan>)
            Shelve<ParticlePlan>(entry);
    }
}

// A template can be empty here, because Template adds its map entry before it checks the shelter.
BundleAsset::~BundleAsset()
{
    for (const auto& [entry, built] : m_templates) {
        if (built.node)
            built.node->Destroy();
    }
}

// An entry that yields no record isn't shelved, and Load then returns null for it.
template <class T>
void BundleAsset::Shelve(const std::string& entry)
{
    Guarded("Bundles " + entry, [&] {
        if (auto item = FromRecordJson<T>(m_archive->Read(entry)))
            std::get<Shelved<T>>(m_shelved).Add(entry, std::make_shared<const T>(std::move(*item)));
    });
}

// Folders and case are ignored, but the ending must match exactly: "ui/LOGIN" with ".prefab" finds
// "Login.prefab". The first match in archive order wins.
std::string BundleAsset::Find(std::string_view name, std::string_view ending) const
{
    const std::string stem = ToLower(StemOf(name));
    for (std::string& entry : m_archive->Names()) {
        if (EndingOf(entry) == ending && ToLower(StemOf(entry)) == stem)
            return std::move(entry);
    }
    return {};
}

Asset<TextAsset> BundleAsset::Text(const std::string& entry) const
{
    const auto text = std::make_shared<const std::string>(m_archive->Read(entry));
    return std::make_shared<const TextAsset>(std::string(StemOf(entry)), *text, text);
}

// Returns the same node for an entry each time, so a change to it would show in all later copies.
Ref<Node> BundleAsset::Template(const std::string& entry)
{
    // Inserting into a std::map keeps references valid, so this one holds even if building the
    // node adds further templates.
    Built& built = m_templates[entry];
    if (!m_shelter)
        return {};
    if (!built.node)
        built.node = NodeTemplate::Build(Value::Parse(m_archive->Read(entry)), *m_shelter);
    else if (built.atlases != SpriteLibrary::Changes())
        VariantAtlasUtils::BindSprites(*built.node);
    // Read again after the work, so that atlases registered while building or binding don't cause
    // another round. If the count was 7 here and is 8 at the next call, the sprites are bound
    // again.
    built.atlases = SpriteLibrary::Changes();
    return built.node;
}

// The result is known under the requested entry, even when the smaller variant was loaded for it.
// It is shared while somebody holds it and loaded anew afterwards.
Asset<SpriteAtlas> BundleAsset::Atlas(const std::string& entry)
{
    std::weak_ptr<const SpriteAtlas>& known = m_atlases[entry];
    if (Asset<SpriteAtlas> atlas = known.lock())
        return atlas;
    std::string name(StemOf(entry));
    // Without high quality, "Map.spriteatlas" loads "Map_low" if the archive has it, else "Map".
    // Before there is a GameApp, the full version is taken.
    if (GameApp::Instance && !GameApp::Instance->OpenHighQuality() &&
        m_archive->Has(name + Low + AssetEnding<SpriteAtlas>))
        name += Low;
    const auto atlas = std::make_shared<const SpriteAtlas>(name, LoadAtlas(m_archive, name));
    known = atlas;
    return atlas;
}

void BundleAsset::LoadAllSpriteAtlas()
{
    for (const std::string& entry : m_archive->Names()) {
        // The smaller variants are skipped because Atlas chooses them itself through the normal
        // entry.
        if (EndingOf(entry) == AssetEnding<SpriteAtlas> && !StemOf(entry).ends_with(Low))
            LoadSpriteAtlas(entry);
    }
}

void BundleAsset::LoadSpriteAtlas(const std::string& entry)
{
    Asset<SpriteAtlas> atlas = Atlas(entry);
    // A kept atlas makes Atlas return the same pointer again, so comparing pointers is enough to
    // avoid holding it twice.
    if (std::ranges::find(m_ownAtlases, atlas) == m_ownAtlases.end())
        m_ownAtlases.push_back(std::move(atlas));
}

} // namespace fernhill
