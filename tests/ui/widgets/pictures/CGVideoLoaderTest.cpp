#include "ui/widgets/WidgetTest.h"

#include "bundles/GameBundleManager.h"
#include "engine/device/Archive.h"
#include "framework/data/LocalizationManager.h"
#include "framework/save/DB.h"
#include "support/TemporaryFolder.h"
#include "ui/widgets/pictures/CGVideoLoader.h"

namespace fernhill {
namespace {

class CGVideoLoaderTest : public WidgetTest {
protected:
    CGVideoLoaderTest() : WidgetTest({"One", "Two"})
    {
        ArchiveWriter archive;
        archive.Add(
            "Intro.prefab",
            R"({"name": "Intro", "rect": {"size": [100, 200]}, "components": [{"type": "CGVideoLoader", "film": "Film"}], "children": [
            {"name": "PictureBefore", "rect": {}, "components": [{"type": "Image"}]},
            {"name": "VideoPlayer", "rect": {}, "components": [{"type": "Image"}, {"type": "CanvasGroup"}]},
            {"name": "Logo"}, {"name": "TextTime", "rect": {}, "components": [{"type": "Label"}]},
            {"name": "SkipBtn", "rect": {}, "components": [{"type": "CanvasGroup"}, {"type": "Button"}]}]})");
        archive.Add("Film.json", R"({"shots": [{"picture": "One", "seconds": 6}, {"picture": "Two", "seconds": 4}]})");
        archive.Add("Language/Local_English.json",
                    R"({"LocalizationItems": [{"Key": "Intro_StartIn", "Value": "Start in {0}S"}]})");
        archive.Write(folder / "resources.bundle");
        setenv("FERNHILL_CONTENT", folder.Path().c_str(), 1);
        bundles.emplace(world);
        LocalizationManager::LoadLocal().Forget("CGVideoLoaderTest");
        DB::SetInt("IntroOwed", 1);
    }
    ~CGVideoLoaderTest() override
    {
        unsetenv("FERNHILL_CONTENT");
        DB::DeleteKey("IntroOwed");
    }

    tests::TemporaryFolder folder;
    std::optional<GameBundleManager> bundles;
};

TEST_F(CGVideoLoaderTest, TheFilmCountsDownAndItsButtonComesLate)
{
    const Task<> film = CGVideoLoader::PlayOnce({});
    Run(0.3);
    const Ref<Node> shown = world.Find("Intro");
    const auto part = [&](std::string_view name) { return shown->FindPath(name); };
    EXPECT_EQ(part("TextTime")->Get<Label>()->Text(), "Start in 9S");
    EXPECT_EQ(part("VideoPlayer")->Get<Image>()->GetSprite()->name, "One");
    EXPECT_EQ(part("SkipBtn")->Get<CanvasGroup>()->Alpha(), 0);
    Run(6.5);
    EXPECT_EQ(part("SkipBtn")->Get<CanvasGroup>()->Alpha(), 1);
    EXPECT_EQ(part("VideoPlayer")->Get<Image>()->GetSprite()->name, "Two");
    EXPECT_FALSE(film.IsDone());
    Run(3.4);
    EXPECT_TRUE(film.IsDone());
    EXPECT_TRUE(shown) << "it fades while the game loads";
    Run(1);
    EXPECT_FALSE(shown);
}

TEST_F(CGVideoLoaderTest, TheGameStartsWhateverBecomesOfTheFilm)
{
    const Task<> lost = CGVideoLoader::PlayOnce({});
    world.Find("Intro")->Destroy();
    Run(0.1);
    EXPECT_TRUE(lost.IsDone());

    DB::SetInt("IntroOwed", 1);
    ReadJson(R"({"film": "Nothing"})", *GameBundleManager::GetPrefab("Intro")->Get<CGVideoLoader>());
    const Task<> broken = CGVideoLoader::PlayOnce({});
    Run(0.2);
    EXPECT_TRUE(broken.IsDone());
}

TEST_F(CGVideoLoaderTest, AFilmThatWasCutShortComesAgainAndASkippedOneDoesNot)
{
    {
        const Task<> cut = CGVideoLoader::PlayOnce({});
        Run(0.1);
    }
    world.Find("Intro")->Destroy();
    Run(0.1);

    const Task<> again = CGVideoLoader::PlayOnce({});
    Run(0.1);
    world.Find("SkipBtn")->Get<Button>()->Click();
    Run(0.1);
    EXPECT_TRUE(again.IsDone());
    EXPECT_TRUE(CGVideoLoader::PlayOnce({}).IsDone());
}

} // namespace
} // namespace fernhill
