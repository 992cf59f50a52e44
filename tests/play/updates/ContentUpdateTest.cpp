#include "bundles/GameBundleManager.h"
#include "bundles/network/BundleRecords.h"
#include "engine/base/errors/PlayerError.h"
#include "engine/canvas/Canvas.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/states/MapState.h"
#include "game/core/tables/TileMatchTables.h"
#include "game/core/text/Localization.h"
#include "game/hud/map/UIWorldMap.h"
#include "support/Game.h"
#include "support/TestPackage.h"
#include "support/TestServer.h"

namespace fernhill::tests {
namespace {

constexpr const char *Tables = "datas/gamedatas", *Pictures = "ui/ui_loading";

// The shipped content with one picture more, released on a real server, and the developer's copy that moves on.
class ContentUpdate : public testing::Test {
protected:
    ContentUpdate()
    {
        PutBanner(m_package, 1);
        PutBanner(m_built, 1);
        Publish();
    }

    static void PutBanner(TestPackage& package, int width)
    {
        const std::string size = Format(R"("width": {0}, "height": 1)", width);
        package.Put(Pictures, {{"Banners.spriteatlas", R"({"name": "Banners", "pages": [{)" + size +
                                                           R"(}], "sprites": [{"name": "Banner", )" + size + "}]}"},
                               {"Banners.0.pixels", std::string(4 * size_t(width), '\x7f')}});
    }
    void PutTable(const std::string& name, const std::string& text) { m_built.Put(Tables, {{name, text}}); }
    void SetPetLevel(int level)
    {
        Value table = Value::Parse(Archive::Open(m_built.FileOf(Tables))->Read("PetConfig.json"));
        table.Set("openLevel", level);
        PutTable("PetConfig.json", table.ToJson());
    }
    void Publish(std::vector<std::string> more = {})
    {
        more.insert(more.begin(), {"publish", "--content", m_built.Path()});
        m_server.Command(more);
    }

    // The game's clock nearly stands still meanwhile.
    static void Await(Game& game, const std::function<bool()>& holds)
    {
        AwaitNetwork(holds, [&game] { game.GetProgram().Step(1e-5); });
    }
    int LastPublished() const
    {
        const auto config = Files::Read(m_server.Folder() / "bundles/upgrade/android" / BundleUpgradeConfig::FileName);
        return FromRecordJson<BundleUpgradeConfig>(config.value()).value().upgradeVersion;
    }
    void AwaitUpdate(Game& game)
    {
        Await(game, [number = LastPublished()] {
            return GameBundleManager::Instance && GameBundleManager::LocalBundleVersionNum() == number &&
                   !GameBundleManager::IsHaveNeedDownloadingBundle();
        });
    }

    static int BannerWidth() { return GameBundleManager::GetSprite("Banner")->texture->Width(); }

    const std::filesystem::path m_shipped = Files::ContentFolder();
    QuickDisk m_disk;
    TestServer m_server;
    TestPackage m_package{m_shipped}, m_built{m_shipped};
    const ScopedVariable m_url{"FERNHILL_SERVER", m_server.Url()};
    const ScopedVariable m_content{"FERNHILL_CONTENT", m_package.Path()};
};

TEST_F(ContentUpdate, SurvivesBadDownloadsAndAKillThenASecondAndAForcedOneFollow)
{
    SetPetLevel(21);
    PutBanner(m_built, 2);
    Publish();
    m_server.Inject(Fault::Damaged, 1, Tables);
    m_server.Inject(Fault::CutShort, 2, Tables);
    m_server.Inject(Fault::Late, 3, Tables);

    Game game;
    game.RunToLogin();
    Await(game, [&] { return m_server.FaultsMet() == 3; });
    EXPECT_NE(PetConfig::Instance->openLevel, 21);
    for (const std::filesystem::path& file : Files::Disk().List(Files::CacheFolder() / "bundles"))
        EXPECT_EQ(file.filename().string().substr(0, 32), m_built.HashOf(Pictures));

    game.Kill();
    m_server.Heal();
    AwaitUpdate(game);
    game.RunToLogin();
    game.Restart();
    game.RunToLogin();
    EXPECT_EQ(PetConfig::Instance->openLevel, 21);
    EXPECT_EQ(BannerWidth(), 2);
    EXPECT_EQ(GameBundleManager::LocalBundleVersionRealNum(), LastPublished());

    SetPetLevel(22);
    PutBanner(m_built, 3);
    Publish({"--force", Pictures});
    game.Restart();
    game.RunToLogin();
    Await(game, [number = LastPublished()] {
        return GameBundleManager::LocalBundleVersionNum() == number && GameBundleManager::IsRequestClear();
    });
    EXPECT_EQ(BannerWidth(), 2);

    m_server.Inject(Fault::Late, 1, Pictures);
    game.Restart();
    Await(game, [&] { return m_server.FaultsMet() == 4; });
    game.Run(5);
    EXPECT_FALSE(GameBundleManager::HasLoaded(Tables)) << "the game opens only after the forced update";
    const Ref<Node> status = World::Current().FindFromRoots("UI/UIMainLoading")->FindDeep("Status");
    EXPECT_EQ(status->Get<Label>()->Text(), Localization::Get("UIMainLoading_Upgrade"));
    m_server.Heal();
    game.RunToMap();
    EXPECT_EQ(PetConfig::Instance->openLevel, 22);
    EXPECT_EQ(BannerWidth(), 3);
}

TEST_F(ContentUpdate, BringsNewTextsOfTheSystemsLanguage)
{
    const ScopedVariable system{"LC_ALL", "es_ES.UTF-8"};
    const std::string bundle = "language/lang_spn", table = "Spanish.json";
    const std::string texts(Archive::Open(m_built.FileOf(bundle))->Read(table));
    m_built.Put(bundle, {{table, Replace(texts, "\"Jugar\"", "\"¡A jugar!\"")}});
    Publish();

    Game game;
    const auto playButton = [&game] {
        game.RunToLogin();
        const Ref<UIWindow> login = UIWindowManager::Instance->TryGetWindow("UILogin");
        return login->transform->FindDeep("BtnLogin")->GetInChildren<Label>()->Text();
    };
    AwaitUpdate(game);
    EXPECT_EQ(playButton(), "Jugar") << "a run keeps the texts that it began with";
    game.Restart();
    EXPECT_EQ(playButton(), "¡A jugar!");
}

TEST_F(ContentUpdate, AnUpdateThatStopsTheGameIsLeftAsideUntilTheMendedOneComes)
{
    int errors = 0, level = 20;
    Game game;
    Log::SetSink([&](LogLevel level, std::string_view, std::string_view) { errors += level == LogLevel::Error; });
    const std::string items(Archive::Open(m_built.FileOf(Tables))->Read("MergeData.json"));
    for (const char* const broken : {"{\"openLevel\": ", "{}"}) { // unreadable; readable, but it lacks everything
        SCOPED_TRACE(broken);
        PutTable("MergeData.json", broken);
        Publish();
        game.Restart();
        AwaitUpdate(game);
        errors = 0;
        game.Restart();
        EXPECT_THROW(game.RunToMap(), GameError);
        EXPECT_GT(errors, 0);

        errors = 0;
        game.Restart();
        game.RunToMap();
        EXPECT_EQ(errors, 0);

        PutTable("MergeData.json", items);
        SetPetLevel(++level);
        Publish();
        game.Restart();
        AwaitUpdate(game);
        game.Restart();
        game.RunToMap();
        EXPECT_EQ(PetConfig::Instance->openLevel, level);
        EXPECT_EQ(errors, 0);
    }
}

// While the system installs a new version, a start may find a file missing.
TEST_F(ContentUpdate, AGoodOneOutlastsAStartWithoutAFileOfTheInstallation)
{
    SetPetLevel(21);
    Publish();
    Game game;
    AwaitUpdate(game);
    game.Restart();
    game.RunToMap();
    m_server.Stop(); // it would send what is missing
    Log::SetSink(nullptr);
    for (const std::string file : {"resources.bundle", "BundleStructure.json", "Android", "ui/ui_loading.bundle"}) {
        SCOPED_TRACE(file);
        const std::filesystem::path place = m_package.Path() / file, away = place.string() + ".away";
        game.Kill();
        std::filesystem::rename(place, away);
        if (file == "Android") // only updates need it
            game.RunToMap();
        else
            EXPECT_THROW(game.RunToMap(), GameError);
        std::filesystem::rename(away, place);
        game.Restart();
        game.RunToMap();
        EXPECT_EQ(PetConfig::Instance->openLevel, 21);
    }
    GameApp::Instance->Fail(ContentError(Tables + std::string(BundleFileEnding))); // the update has brought that one
    game.Restart();
    game.RunToMap();
    EXPECT_NE(PetConfig::Instance->openLevel, 21);
}

TEST_F(ContentUpdate, AMapWhoseHousesAreMissingOpensOnceTheyHaveCome)
{
    const std::string houses = "map/buildres_17";
    std::filesystem::remove(m_package.FileOf(houses));
    m_server.Inject(Fault::Late, 1, houses);
    Game game;
    game.RunToMap();
    MissionManager::Instance->SetDataTest(15, 2);
    Windows().Pop<UIWorldMap>();
    game.Run(0.5);
    game.Click("UIWorldMap/DestPos_1");
    game.RunUntil([&] { return m_server.FaultsMet() == 1; });
    game.Run(5);
    const auto isThere = [] { return MultiMapManager::Instance->GetCurrentMapIndex() == 1 && MapGlobal::MapEnable; };
    EXPECT_FALSE(isThere());
    const auto orderOf = [](std::string_view screen) {
        return GlobalVars::uiNormalRenderNode->FindDeep(screen)->Get<Canvas>()->Order();
    };
    EXPECT_GT(orderOf("UILoading"), orderOf("UILoadingGame")); // the download's progress can be seen

    m_server.Heal();
    Await(game, [] { return GameBundleManager::IsRequestClear(); });
    game.RunUntil(isThere);
    EXPECT_TRUE(GameBundleManager::GetSprite("House_FishShop_Ruin"));
}

TEST_F(ContentUpdate, AMapThatWaitsForADownloadOffersBothWaysOutAndOpensWhenItComes)
{
    std::filesystem::remove(m_package.FileOf("ui/ui_hud"));
    m_server.Inject(Fault::Late, 1, "ui/ui_hud");
    Game game;
    const auto tap = [&](std::string_view name) {
        game->TapAt(*GlobalVars::uiNormalRenderNode->FindDeep(name));
        game.Run(1);
    };
    game.RunToLogin();
    game.Click("UILogin/BtnLogin");
    game.RunUntil([&] { return m_server.FaultsMet() == 1; });
    game.Run(17);

    tap("SkipDownloadBtn");
    game.Click("UIMessageBox/ButtonLeft");
    game.Run(1);
    tap("HelpBtn");
    game.Click("UIHelpCenter/ButtonClose");
    game.Run(1);
    EXPECT_FALSE(UIWindowManager::Instance->CurrentPop());
    tap("HelpBtn"); // still open when the download arrives

    m_server.Heal();
    game.RunToMap();
    EXPECT_FALSE(UIWindowManager::Instance->CurrentPop());
}

} // namespace
} // namespace fernhill::tests
