/*
 * Keeps the loaded bundles and finds their assets by name, through static functions that reach the
 * one instance's Hidden state. A load goes into the request queue, which Update drives once a
 * frame; the queue calls Fetch, which opens the archive and files its entries in names. Look-ups
 * go the other way: names gives the bundle and the entry, and the bundle loads the asset. A name
 * may stand in names only while its bundle is in bundles, so loading and unloading change the two
 * in opposite order.
 */
#include "bundles/GameBundleManager_Hidden.h"
#include "bundles/GameObjectPool.h"
#include "engine/canvas/Graphic.h"
#include "engine/device/Files.h"
#include "engine/draw/Material.h"
#include "engine/scene/World.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

constexpr const char* Tag = "GameBundleManager";

} // namespace

GameBundleManager::Hidden::Hidden(World& world, std::unique_ptr<BundleSource> package)
    : source(std::move(package)), templates(world.AddRoot("Templates"))
{
    templates->SetActive(false);
}

GameBundleManager::Hidden::~Hidden()
{
    // The BundleAssets were built on the templates node, so they go before it; without this line
    // they would outlive it as members.
    bundles.clear();
    if (templates)
        templates->Destroy();
}

BundleAsset* GameBundleManager::Hidden::Find(std::string_view bundle) const
{
    const auto found = bundles.find(bundle);
    return found == bundles.end() ? nullptr : found->second.get();
}

GameBundleManager::GameBundleManager(World& world, std::unique_ptr<BundleSource> source)
{
    if (!source)
        source = std::make_unique<LocalBundles>(Files::ContentFolder());
    m_hidden = std::make_unique<Hidden>(world, std::move(source));
    if (!ExistInLocal(BuiltInBundle))
        return;
    LoadBundle(BuiltInBundle);
    // Runs the queue once by hand, since no frame has passed yet: GetTextAsset below finds only
    // what is already loaded.
    Update();
    if (const Asset<TextAsset> styles = GetTextAsset("TextStyles")) {
        const Value file = Value::Parse(styles->text);
        for (const Value& item : file["values"].Items()) {
            TextStyle style;
            ReadValue(item, style);
            Label::DefineStyle(item["name"].AsText(), style);
        }
    }
}

GameBundleManager::~GameBundleManager()
{
    // This body runs before m_hidden is destroyed, so the pooled copies go while their templates
    // and bundles still exist.
    GameObjectPool::Instance->DisposeAll();
}

// --- Requests

BundleRequest& GameBundleManager::LoadBundle(std::string_view bundle, bool autoLoadAtlas)
{
    return Instance->m_hidden->Request(bundle, BundleRequest::State::Local, autoLoadAtlas);
}

BundleRequest& GameBundleManager::DownloadBundle(std::string_view bundle)
{
    return Instance->m_hidden->Request(bundle, BundleRequest::State::Download);
}

BundleRequest& GameBundleManager::Hidden::Request(std::string_view bundle, BundleRequest::State state, bool withAtlases)
{
    return requests.Add(bundle, state, withAtlases, source.Size(bundle));
}

void GameBundleManager::Update()
{
    if (Instance)
        Instance->m_hidden->requests.Update();
}

Task<> GameBundleManager::Hidden::Fetch(BundleRequestQueue::Request request, BundleTransfer& transfer)
{
    const std::string& bundle = request->GetBundleName();
    if (!request->IsLoad())
        co_return co_await source.Download(bundle, transfer);
    // A bundle that is already loaded is not opened again, but a request with atlases still gets
    // them below.
    if (!Find(bundle)) {
        const std::shared_ptr<const Archive> archive = co_await source.Open(bundle, transfer);
        if (request->HasFailed())
            co_return; // unloaded meanwhile
        bundles.emplace(bundle, std::make_unique<BundleAsset>(archive, templates));
        for (const std::string& entry : archive->Names())
            names.Add(bundle, entry);
    }
    if (request->LoadsAtlases())
        Find(bundle)->LoadAllSpriteAtlas();
}

void GameBundleManager::UnLoad(std::string_view bundle)
{
    if (!Instance)
        return;
    Hidden& hidden = *Instance->m_hidden;
    // Goes first: a load that still waits in Fetch must find its request failed, or it would add
    // the bundle again after this call.
    hidden.requests.CancelLoads(bundle);
    const auto found = hidden.bundles.find(bundle);
    if (found == hidden.bundles.end())
        return GameDebug::Log(Tag, Format("<color=red>{0}</color> has been unloaded!", bundle));
    GameDebug::Log(Tag, Format("<color=green>{0}</color> has <color=red>unloaded</color>!", bundle));
    // The names go with the bundle, because GetAsset and FindSound use the bundle of a found name
    // without a null check.
    hidden.names.RemoveBundle(bundle);
    hidden.bundles.erase(found);
}

bool GameBundleManager::HasLoaded(std::string_view bundle)
{
    return Instance && Instance->m_hidden->Find(bundle);
}

bool GameBundleManager::ExistInLocal(std::string_view bundle)
{
    return Instance && Instance->m_hidden->source.IsHere(bundle);
}

bool GameBundleManager::IsRequestClear()
{
    return !Instance || Instance->m_hidden->requests.IsClear();
}

float GameBundleManager::GetProgress(BundleRequest::State state)
{
    return Instance ? Instance->m_hidden->requests.Progress(state) : 0;
}

// --- Assets

template <class T>
Asset<T> GameBundleManager::GetAsset(std::string_view name)
{
    if constexpr (std::is_same_v<T, SpriteData>) {
        return SpriteLibrary::FindInAnyCase(StemOf(name)); // pictures stand in atlases, not in the bundle itself
    } else {
        const AssetNames::Place* const place =
            Instance ? Instance->m_hidden->names.Find(name, AssetEnding<T>) : nullptr;
        return place ? Instance->m_hidden->Find(place->bundle)->Load<T>(place->entry) : Asset<T>();
    }
}

template <class T>
Asset<T> GameBundleManager::GetAsset(std::string_view bundle, std::string_view name)
{
    BundleAsset* const loaded = Instance ? Instance->m_hidden->Find(bundle) : nullptr;
    if (!loaded) {
        GameDebug::LogError(Tag, Format("Bundle {0} not loaded! Asset:{1}", bundle, name));
        return {};
    }
    const std::string entry = loaded->Find(name, AssetEnding<T>);
    // An asset that a loaded bundle lacks gives none without a log entry, unlike the unloaded
    // bundle above.
    return entry.empty() ? Asset<T>() : loaded->Load<T>(entry);
}

// The templates are defined in this source file, so a type can be used elsewhere only if it is
// instantiated here. SpriteData gets just the form without a bundle, as its pictures are looked up
// in SpriteLibrary.
#define ASSET(Type) \
    template Asset<Type> GameBundleManager::GetAsset<Type>(std::string_view); \
    template Asset<Type> GameBundleManager::GetAsset<Type>(std::string_view, std::string_view);
ASSET(TextAsset)
ASSET(Node)
ASSET(Clip)
ASSET(AnimatorPlan)
ASSET(ParticlePlan)
ASSET(SpriteAtlas)
#undef ASSET
template Sprite GameBundleManager::GetAsset<SpriteData>(std::string_view);

Sprite GameBundleManager::GetSprite(std::string_view name)
{
    return SpriteLibrary::Find(name);
}

std::shared_ptr<Material> GameBundleManager::GetMaterial(std::string_view materialName)
{
    return Material::IsDefined(materialName) ? Material::Create(std::string(materialName)) : nullptr;
}

std::string GameBundleManager::GetResBundle(std::string_view resName)
{
    const AssetNames::Place* const place = Instance ? Instance->m_hidden->names.FindAnyKind(resName) : nullptr;
    return place ? place->bundle : std::string();
}

std::string GameBundleManager::FindSound(std::string_view name)
{
    if (!Instance)
        return {};
    const Hidden& hidden = *Instance->m_hidden;
    const AssetNames::Place* const place = hidden.names.Find(name, ".ogg");
    return place ? hidden.Find(place->bundle)->Content().Read(place->entry) : std::string();
}

bool GameBundleManager::IsTemplate(const Node& node)
{
    // Without the middle test a root node would match once templates is none.
    return Instance && node.Parent() && node.Parent() == Instance->m_hidden->templates;
}

void GameBundleManager::LoadBundleAllSpriteAtlas(std::string_view bundle)
{
    if (BundleAsset* const loaded = Instance ? Instance->m_hidden->Find(bundle) : nullptr)
        loaded->LoadAllSpriteAtlas();
}

void GameBundleManager::LoadBundleSpriteAtlas(std::string_view bundle, std::string_view atlas)
{
    BundleAsset* const loaded = Instance ? Instance->m_hidden->Find(bundle) : nullptr;
    if (!loaded)
        return;
    const std::string entry = loaded->Find(atlas, AssetEnding<SpriteAtlas>);
    // The message says that the atlas does not exist and that BundleStructure.json should be
    // checked. A bundle that is not loaded returns quietly above; only a loaded one gets this far.
    if (entry.empty())
        throw GameError(Format("图集[{0}]不存在请检查 BundleStructure.json !", atlas));
    loaded->LoadSpriteAtlas(entry);
}

Task<> GameBundleManager::LoadBundleAllSpriteAtlasAsync(std::string bundle)
{
    co_await NextFrame();
    LoadBundleAllSpriteAtlas(bundle);
}

void GameBundleManager::LoadBundleSpriteAtlasAsync(std::string bundle, std::string atlas)
{
    // The strings are parameters and not captures: parameters are kept in the coroutine's own
    // frame, while captures would die with the lambda when this function returns, before the next
    // frame.
    const auto load = [](std::string bundle, std::string atlas) -> Task<> {
        co_await NextFrame();
        LoadBundleSpriteAtlas(bundle, atlas);
    };
    load(std::move(bundle), std::move(atlas)).Forget(Tag);
}

} // namespace fernhill
