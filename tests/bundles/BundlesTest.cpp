#include "bundles/AssetBundleAsyncLoader.h"
#include "bundles/AssetBundleAtlasRef.h"
#include "bundles/GameBundleManager.h"
#include "bundles/GameBundleManagerExtensions.h"
#include "bundles/GameObjectPool.h"
#include "engine/canvas/Install.h"
#include "engine/draw/Install.h"
#include "engine/scene/Install.h"
#include "engine/scene/MotionLibrary.h"
#include "engine/scene/World.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace fernhill {
namespace {

// Opens a bundle only when the test says so, as a network would.
class SlowBundles final : public BundleSource {
public:
    explicit SlowBundles(std::filesystem::path folder) : m_local(std::move(folder)) {}
    bool IsHere(std::string_view bundle) const override { return m_local.IsHere(bundle); }
    uint64_t Size(std::string_view bundle) const override { return m_local.Size(bundle); }
    Task<std::shared_ptr<const Archive>> Open(std::string bundle, BundleTransfer& transfer) override
    {
        ++opened;
        co_await Until([this] { return isFast; });
        co_return co_await m_local.Open(bundle, transfer);
    }

    bool isFast = true;
    int opened = 0;

private:
    LocalBundles m_local;
};

class BundlesTest : public testing::Test {
protected:
    BundlesTest()
    {
        InstallScene();
        InstallDraw();
        InstallCanvas();
        Write("map/wood",
              {{"Sign.prefab", R"({"name": "Sign", "rect": {}, "components": [{"type": "Image", "sprite": "Board"}]})"},
               {"Icon.prefab", R"({"name": "First"})"},
               {"Config.json", R"({"trees": 3})"},
               {"Sway.anim", R"({"name": "Sway", "length": 2})"},
               {"Wood.spriteatlas", R"({"name": "Wood", "pages": [{"width": 1, "height": 1}],
                                                    "sprites": [{"name": "Board", "width": 1, "height": 1}]})"},
               {"Wood.0.pixels", "\1\2\3\4"}});
        Write("map/lake", {{"Icon.prefab", R"({"name": "Second"})"}, {"Icon.json", "{}"}, {"Config.json", "{}"}});
        Log::SetSink([](LogLevel, std::string_view, std::string_view) {});
    }
    ~BundlesTest() override { Log::SetSink(nullptr); }

    void Write(const std::string& bundle, std::vector<std::pair<std::string, std::string>> entries)
    {
        ArchiveWriter archive;
        for (auto& [name, bytes] : entries)
            archive.Add(name, bytes);
        std::filesystem::create_directories((folder / bundle).parent_path());
        archive.Write(folder / (bundle + ".bundle"));
    }

    void Load(std::string_view bundle)
    {
        GameBundleManager::LoadBundle(bundle).Start();
        Run();
        ASSERT_TRUE(GameBundleManager::HasLoaded(bundle));
    }

    void Run(int frames = 3)
    {
        for (int i = 0; i < frames; ++i) {
            frame.Step(0.1);
            GameBundleManager::Update();
        }
    }

    tests::TemporaryFolder folder;
    Frame frame;
    World world{frame};
    SlowBundles* source = new SlowBundles(folder.Path());
    GameBundleManager manager{world, std::unique_ptr<BundleSource>(source)};
};

TEST_F(BundlesTest, TemplatesOfOneNameAreToldApartByTheirPaths)
{
    for (const std::string chapter : {"2", "1", "3"}) {
        Write("map/part" + chapter,
              {{"BuildingAnimPrefab/Chapter" + chapter + "/Door1.prefab", R"({"name": ")" + chapter + "\"}"}});
        Load("map/part" + chapter);
    }
    for (const std::string chapter : {"1", "2", "3"})
        EXPECT_EQ(GameBundleManager::GetPrefab("Map/BuildingAnimPrefab/Chapter" + chapter + "/Door1")->Name(), chapter);
    EXPECT_FALSE(GameBundleManager::GetPrefab("Map/BuildingAnimPrefab/Chapter4/Door1"));

    Load("map/wood");
    EXPECT_TRUE(GameBundleManagerExtensions::GetTexture("bOARD"));
    EXPECT_EQ(GameBundleManager::GetResBundle("sign"), "map/wood");
}

TEST_F(BundlesTest, SingleFilesLoadAFewAtATimeAndAlwaysAnswer)
{
    AssetBundleAsyncLoader& loader = *AssetBundleAsyncLoader::Instance;
    std::multiset<std::string> atlases;
    for (const char* file : {"wood", "lake", "none", "wood", "wood", "wood"}) {
        loader.LoadBundleAsync(folder / Format("map/{0}.bundle", file),
                               [&](std::shared_ptr<const Archive>, Asset<SpriteAtlas> atlas) {
                                   atlases.insert(atlas ? atlas->Name() : "");
                               });
    }
    while (!loader.IsRequestClear()) {
        loader.Update();
        frame.Step(0.1);
    }
    EXPECT_EQ(atlases, (std::multiset<std::string>{"", "", "Wood", "Wood", "Wood", "Wood"}));
}

TEST_F(BundlesTest, EveryRequestCompletesOnce)
{
    std::vector<std::string> told;
    const auto ask = [&](std::string bundle) {
        GameBundleManager::LoadBundle(bundle)
            .OnComplete([&told](const BundleRequest& r) {
                told.push_back(r.GetBundleName() + (r.HasFailed() ? " failed" : ""));
            })
            .Start();
    };
    source->isFast = false;
    ask("map/wood");
    ask("map/wood"); // asked for already
    ask("map/lake");
    ask("map/none");
    Run();
    EXPECT_TRUE(told.empty());
    GameBundleManager::UnLoad("map/lake"); // not wanted any more
    Run();
    source->isFast = true;
    Run();
    ask("map/wood"); // loaded already
    Run();
    std::ranges::sort(told);
    EXPECT_EQ(told,
              (std::vector<std::string>{"map/lake failed", "map/none failed", "map/wood", "map/wood", "map/wood"}));
    EXPECT_FALSE(GameBundleManager::HasLoaded("map/lake"));
    EXPECT_EQ(source->opened, 3);
}

TEST_F(BundlesTest, ProgressGrowsToTheEnd)
{
    float last = 0;
    const Subscription progress =
        GameBundleManager::OnBundleProgressChange.Subscribe([&](const BundleRequest&, float share) {
            EXPECT_GT(share, last);
            last = share;
        });
    GameBundleManager::LoadBundle("map/wood").Start();
    GameBundleManager::LoadBundle("map/lake").Start();
    Run();
    EXPECT_EQ(last, 1);
}

TEST_F(BundlesTest, FindsAssetsByShortNames)
{
    Load("map/wood");
    Load("map/lake");
    for (const char* name : {"Config", "config", "Config/config.json", "tables/CONFIG", "config.txt"}) {
        const Asset<TextAsset> text = GameBundleManager::GetTextAsset(name);
        ASSERT_TRUE(text) << name;
        EXPECT_EQ(text->text, R"({"trees": 3})") << name; // the first who took the name keeps it
    }
    EXPECT_EQ(GameBundleManager::GetPrefab("Icon")->Name(), "Second"); // a later template goes by its full name
    EXPECT_TRUE(GameBundleManager::GetTextAsset("Icon"));
    EXPECT_EQ(GameBundleManager::GetAsset<Node>("map/wood", "icon")->Name(), "First");
    EXPECT_EQ(GameBundleManager::GetAnimationClip("sway")->length, 2);
    EXPECT_FALSE(GameBundleManager::GetTextAsset("Sway"));
    EXPECT_FALSE(GameBundleManager::GetPrefab("Nothing"));

    GameBundleManager::UnLoad("map/lake");
    EXPECT_EQ(GameBundleManager::GetPrefab("Icon")->Name(), "First");
}

TEST_F(BundlesTest, UnloadingTakesNothingFromThoseWhoUseIt)
{
    Load("map/wood");
    const Ref<Node> sign = GameObjectPool::Instance->CreatePrefab("Sign");
    const Asset<TextAsset> text = GameBundleManager::GetTextAsset("Config");
    const Asset<Clip> clip = GameBundleManager::GetAnimationClip("Sway");
    ASSERT_TRUE(sign->IsActiveInTree());

    GameBundleManager::UnLoad("map/wood");
    Run();
    const Sprite shown = sign->Get<Image>()->GetSprite();
    EXPECT_TRUE(shown->texture && !shown->texture->IsLost());
    EXPECT_EQ(text->text, R"({"trees": 3})");
    EXPECT_EQ(clip->length, 2);
    EXPECT_FALSE(GameBundleManager::GetSprite("Board"));
    EXPECT_FALSE(GameBundleManager::GetPrefab("Sign"));
    EXPECT_FALSE(MotionLibrary::Clips().Find("Sway"));

    Load("map/wood");
    EXPECT_TRUE(GameBundleManager::GetSprite("Board"));
}

TEST_F(BundlesTest, ATemplateFindsThePicturesThatCameAfterIt)
{
    GameBundleManager::LoadBundle("map/wood", false).Start();
    Run();
    const auto isVisible = [] {
        return GameBundleManager::GetPrefab("Sign")->Get<Image>()->GetSprite()->texture != nullptr;
    };
    EXPECT_FALSE(isVisible());
    GameBundleManager::LoadBundleAllSpriteAtlas("map/wood");
    EXPECT_TRUE(isVisible());
}

// What a building on the map does when the camera comes and goes.
TEST_F(BundlesTest, PicturesOnTheMapComeAndGoWithTheirAtlas)
{
    RegisterComponent<AssetBundleAtlasRef>("AssetBundleAtlasRef");
    Write("map/house", {{"House.prefab", R"({"name": "House", "components": [{"type": "SpriteRenderer"},
        {"type": "AssetBundleAtlasRef", "isDynamicLoad": true, "atlasPath": ["Wood"],
         "spriteRefList": [{"spriteRenderer": ".", "spriteName": "Board"}]}]})"}});
    GameBundleManager::LoadBundle("map/wood", false).Start();
    Load("map/house");
    const auto build = [] { return GameObjectPool::Instance->CreatePrefab("House"); };
    const Ref<Node> house = build(), neighbour = build();
    const Ref<AssetBundleAtlasRef> atlas = house->Get<AssetBundleAtlasRef>();
    const auto shown = [](const Ref<Node>& node) { return node->Get<SpriteRenderer>()->GetSprite(); };

    int completed = 0;
    const auto count = [&completed] { ++completed; };
    atlas->AsyncLoad(count);
    atlas->Unload(); // while it is on its way
    Run();
    EXPECT_EQ(completed, 1);
    EXPECT_FALSE(shown(house));
    EXPECT_FALSE(SpriteLibrary::HasAtlas("Wood"));

    atlas->AsyncLoad(count);
    neighbour->Get<AssetBundleAtlasRef>()->Load();
    Run();
    EXPECT_EQ(completed, 2);
    EXPECT_TRUE(shown(house));

    atlas->Unload();
    EXPECT_FALSE(shown(house));
    EXPECT_FALSE(shown(neighbour)->texture->IsLost());
    neighbour->Get<AssetBundleAtlasRef>()->Unload();
    EXPECT_FALSE(SpriteLibrary::HasAtlas("Wood")); // nobody needs it: its memory is free
}

} // namespace
} // namespace fernhill
