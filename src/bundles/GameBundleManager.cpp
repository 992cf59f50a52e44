#include "bundles/GameBundleManager.h"

#include "bundles/AssetNames.h"
#include "bundles/BundleAsset.h"
#include "bundles/GameObjectPool.h"
#include "bundles/UIAtlasRef.h"
#include "engine/base/Text.h"
#include "engine/canvas/Graphic.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"

namespace fernhill {

namespace {

constexpr const char* Tag = "Bundles";
constexpr const char* BuiltIn = "resources";
constexpr int AtOnce = 5; // requests at work in one frame, so that the loading screen goes on moving

// Downloads are counted apart from what is loaded.
bool IsSameKind(BundleRequest::State a, BundleRequest::State b)
{
    using State = BundleRequest::State;
    const auto isLoad = [](State state) {
        return state == State::CacheLoad || state == State::Local || state == State::RemoteLoad;
    };
    return a == b || (isLoad(a) && isLoad(b));
}

class ContentTexts final : public AssetSource {
public:
    Task<Asset<TextAsset>> GetTextAssetAsync(std::string name) override
    {
        co_return GameBundleManager::GetTextAsset(name);
    }
};

int StoredNumber(std::string_view key)
{
    return ParseInt(Preferences::Get(key)).value_or(0);
}

} // namespace

struct GameBundleManager::Hidden {
    Hidden(World& world, std::unique_ptr<BundleSource> from)
        : source(std::move(from)), templates(world.AddRoot("Templates"))
    {
        templates->SetActive(false);
    }
    ~Hidden()
    {
        bundles.clear();
        if (templates)
            templates->Destroy();
    }

    BundleRequest& Add(std::string_view bundle, BundleRequest::State state, bool withAtlases);
    void PrepareTexture();
    void Send();
    Task<> Bring(std::shared_ptr<BundleRequest> request);
    void Complete(BundleRequest& request);
    void TellProgress(const BundleRequest& request);
    BundleAsset* Find(std::string_view bundle) const
    {
        const auto found = bundles.find(bundle);
        return found == bundles.end() ? nullptr : found->second.get();
    }

    std::unique_ptr<BundleSource> source;
    Ref<Node> templates;
    std::map<std::string, std::unique_ptr<BundleAsset>, std::less<>> bundles;
    AssetNames names;
    std::vector<std::shared_ptr<BundleRequest>> requests; // completed ones stay until all are, for the common progress
    std::vector<std::string> failed;
    bool allPrepared = false; // every texture is where it is drawn from
    std::vector<PreDownloadRule> rules;
    ContentTexts texts;
    UIAtlasRefCountManager atlasCounts;
    TaskScope tasks;
};

GameBundleManager::GameBundleManager(World& world, std::unique_ptr<BundleSource> source)
{
    if (!source)
        source = std::make_unique<LocalBundles>(Files::ContentFolder());
    m_hidden = std::make_unique<Hidden>(world, std::move(source));
    if (!ExistInLocal(BuiltIn))
        return;
    LoadBundle(BuiltIn);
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
    GameObjectPool::Instance->DisposeAll();
}

// --- Requests

BundleRequest& GameBundleManager::Hidden::Add(std::string_view bundle, BundleRequest::State state, bool withAtlases)
{
    requests.emplace_back(new BundleRequest(std::string(bundle), state, withAtlases, source->Size(bundle)));
    return *requests.back();
}

BundleRequest& GameBundleManager::LoadBundle(std::string_view bundle, bool autoLoadAtlas)
{
    return Instance->m_hidden->Add(bundle, BundleRequest::State::Local, autoLoadAtlas);
}

BundleRequest& GameBundleManager::DownloadBundle(std::string_view bundle)
{
    return Instance->m_hidden->Add(bundle, BundleRequest::State::Download, false);
}

void GameBundleManager::Update()
{
    if (!Instance)
        return;
    Hidden& hidden = *Instance->m_hidden;
    auto& requests = hidden.requests;
    if (requests.empty())
        return hidden.PrepareTexture();
    std::erase_if(requests, [](const auto& request) { return request->m_isGivenUp; });
    hidden.Send();
    for (size_t i = 0; i < requests.size(); ++i) { // callbacks may ask for more
        const std::shared_ptr<BundleRequest> request = requests[i];
        if (request->m_isOver && !request->m_isComplete)
            hidden.Complete(*request);
    }
    if (!IsRequestClear())
        return;
    requests.clear();
    if (const std::vector<std::string> failed = std::exchange(hidden.failed, {}); !failed.empty())
        OnErrorHappen(failed);
}

// One a frame, so that a screen that opens later doesn't wait for all its pictures at once.
void GameBundleManager::Hidden::PrepareTexture()
{
    if (!allPrepared)
        allPrepared = std::ranges::none_of(bundles, [](const auto& bundle) { return bundle.second->PrepareTexture(); });
}

void GameBundleManager::Hidden::Send()
{
    int atWork = 0;
    for (size_t i = 0; i < requests.size() && atWork < AtOnce; ++i) {
        const std::shared_ptr<BundleRequest> request = requests[i];
        if (request->m_isOver)
            continue;
        ++atWork;
        const bool isOnItsWay = std::ranges::any_of(requests, [&](const auto& other) {
            return other->m_isSent && !other->m_isOver && other->m_bundle == request->m_bundle;
        });
        if (isOnItsWay)
            continue; // this one, or another for the same bundle
        request->m_isSent = true;
        tasks.Start(Bring(request), Tag);
    }
}

Task<> GameBundleManager::Hidden::Bring(std::shared_ptr<BundleRequest> request)
{
    const std::string bundle = request->m_bundle;
    try {
        if (request->m_state == BundleRequest::State::Download) {
            if (!source->IsHere(bundle))
                throw GameError("there is no such bundle");
        } else {
            if (!Find(bundle)) {
                const std::shared_ptr<const Archive> archive = co_await source->Open(bundle);
                if (request->m_isOver)
                    co_return; // unloaded meanwhile
                bundles.emplace(bundle, std::make_unique<BundleAsset>(archive, templates));
                for (const std::string& entry : archive->Names())
                    names.Add(bundle, entry);
            }
            if (request->m_withAtlases)
                Find(bundle)->LoadAllSpriteAtlas();
            allPrepared = false;
        }
    } catch (const std::exception& error) {
        Log::Error(Tag, bundle + ": " + error.what());
        request->m_hasFailed = true;
    }
    request->m_isOver = true;
}

void GameBundleManager::Hidden::Complete(BundleRequest& request)
{
    request.m_isComplete = true;
    request.m_progress = 1;
    TellProgress(request);
    if (request.m_hasFailed) {
        failed.push_back(request.m_bundle);
        Guarded(Tag, [&] { OnBundleErrorHappen(request); });
    }
    OnBundleComplete.Each([&](const auto& listener) { Guarded(Tag, [&] { listener(request); }); });
    Guarded(Tag, [&] { SafeCall(request.m_onComplete, request); });
}

void GameBundleManager::Hidden::TellProgress(const BundleRequest& request)
{
    Guarded(Tag, [&] {
        request.m_onProgress(request);
        double all = 0, done = 0;
        for (const auto& other : requests) {
            if (!IsSameKind(other->m_state, request.m_state))
                continue;
            const double size = double(std::max<uint64_t>(other->m_size, 1));
            all += size;
            done += size * double(other->m_progress);
        }
        OnBundleProgressChange(request, float(done / all));
    });
}

void GameBundleManager::UnLoad(std::string_view bundle)
{
    if (!Instance)
        return;
    Hidden& hidden = *Instance->m_hidden;
    for (const auto& request : hidden.requests) {
        if (request->m_bundle == bundle && !request->m_isOver && request->m_state != BundleRequest::State::Download)
            request->m_isOver = request->m_hasFailed = true;
    }
    const auto found = hidden.bundles.find(bundle);
    if (found == hidden.bundles.end())
        return;
    hidden.names.RemoveBundle(bundle);
    hidden.bundles.erase(found);
    Log::Trace(Tag, std::string(bundle) + " is unloaded");
}

bool GameBundleManager::HasLoaded(std::string_view bundle)
{
    return Instance && Instance->m_hidden->Find(bundle);
}

bool GameBundleManager::ExistInLocal(std::string_view bundle)
{
    return Instance && Instance->m_hidden->source->IsHere(bundle);
}

bool GameBundleManager::IsRequestClear()
{
    return !Instance ||
           std::ranges::all_of(Instance->m_hidden->requests, [](const auto& request) { return request->m_isComplete; });
}

float GameBundleManager::GetProgress(BundleRequest::State state)
{
    float sum = 0;
    int count = 0;
    if (Instance) {
        for (const auto& request : Instance->m_hidden->requests) {
            if (IsSameKind(request->m_state, state)) {
                sum += request->m_progress;
                ++count;
            }
        }
    }
    return count ? sum / float(count) : 0;
}

// --- Assets

template <class T>
Asset<T> GameBundleManager::GetAsset(std::string_view name)
{
    if constexpr (std::is_same_v<T, SpriteData>) {
        return GetSprite(StemOf(name)); // pictures stand in atlases, not in the bundle itself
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
        Log::Error(Tag, std::string(bundle) + " isn't loaded, but was asked for " + std::string(name));
        return {};
    }
    const std::string entry = loaded->Find(name, AssetEnding<T>);
    return entry.empty() ? Asset<T>() : loaded->Load<T>(entry);
}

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

std::span<const std::byte> GameBundleManager::FindSound(std::string_view name)
{
    if (!Instance)
        return {};
    const Hidden& hidden = *Instance->m_hidden;
    const AssetNames::Place* const place = hidden.names.Find(name, ".wav");
    return place ? hidden.Find(place->bundle)->Content().Bytes(place->entry) : std::span<const std::byte>();
}

bool GameBundleManager::IsTemplate(const Node& node)
{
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
    if (entry.empty())
        throw GameError(std::string(bundle) + " has no atlas " + std::string(atlas));
    loaded->LoadSpriteAtlas(entry);
}

// --- New content

void GameBundleManager::RegisterPreDownloadRule(PreDownloadRule rule)
{
    Instance->m_hidden->rules.push_back(std::move(rule));
}

void GameBundleManager::StartPreDownload(std::string_view group)
{
    if (!Instance)
        return;
    for (size_t i = 0; i < Instance->m_hidden->rules.size(); ++i) {
        for (const std::string& bundle : Instance->m_hidden->rules[i]())
            DownloadBundle(bundle).SetGroup(std::string(group)).Start();
    }
}

int GameBundleManager::LocalBundleVersionNum()
{
    return StoredNumber("LocalBundleVersionNum");
}
int GameBundleManager::LocalBundleVersionRealNum()
{
    return StoredNumber("LocalBundleVersionRealNum");
}
void GameBundleManager::SetLocalBundleVersionRealNum(int version)
{
    Preferences::Set("LocalBundleVersionRealNum", ToText(version));
}
bool GameBundleManager::AgreeUpgrade()
{
    return StoredNumber("Bundle_AgreeUpgrade") == 1;
}
void GameBundleManager::SetAgreeUpgrade(bool agrees)
{
    Preferences::Set("Bundle_AgreeUpgrade", agrees ? "1" : "0");
}

} // namespace fernhill
