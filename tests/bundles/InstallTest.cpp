#include "bundles/Install.h"

#include "bundles/GameBundleManager.h"
#include "support/TestGame.h"

namespace fernhill::tests {
namespace {

class InstallTest : public StoreTest {};

// A broken installation must show what is missing, not an endless loading screen.
TEST_F(InstallTest, AStateThatMissesABundleEndsTheStartAndNamesIt)
{
    struct Start final : TestStart {
        void OnFirstLoadStart() override
        {
            for (const char* bundle : {"core", "none"})
                SubscribeBundle(bundle);
            LoadSubscribeBundles();
        }
    };
    const TemporaryFolder content;
    ArchiveWriter archive;
    archive.Add("Hello.json", "hello");
    archive.Write(content / "core.bundle");
    ::setenv("FERNHILL_CONTENT", content.Path().c_str(), 1);

    TestGame game;
    TestRun* program = nullptr;
    game.firstState = [&] {
        InstallBundles(*GameApp::Instance, (*program)->GetWorld(), (*program)->GetSound());
        return std::make_unique<Start>();
    };
    TestRun run(game);
    program = &run;
    run.RunUntil([&] { return !run->Failure().empty() && GameBundleManager::HasLoaded("core"); });
    EXPECT_TRUE(run->Failure().ends_with("(none.bundle)")) << run->Failure();
    EXPECT_EQ(GameBundleManager::GetTextAsset("hello")->text, "hello");
    ::unsetenv("FERNHILL_CONTENT");
}

} // namespace
} // namespace fernhill::tests
