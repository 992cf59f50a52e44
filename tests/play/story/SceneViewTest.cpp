#include "game/city/people/RoleController3D.h"
#include "play/story/ScriptedGame.h"

namespace fernhill::tests {
namespace {

// How much of somebody on the map can be seen, from 0 to 1: of the pixels that change when they are hidden, those that
// also change behind all that stands or lies before them.
class View {
public:
    static float Of(RoleController3D& role)
    {
        constexpr int BeforeAll = 32000;
        const Ref<SpriteRenderer> body = role.GetNode().GetInChildren<SpriteRenderer>();
        const Ref<Camera> windows = World::Current().Find("UI/UICamera")->Get<Camera>();
        const std::vector<bool> seen = ChangesWithout(*body);
        const int order = body->SortingOrder();
        body->SetSortingOrder(BeforeAll);
        windows->SetEnabled(false);
        const std::vector<bool> whole = ChangesWithout(*body);
        windows->SetEnabled(true);
        body->SetSortingOrder(order);
        int all = 0, both = 0;
        for (size_t pixel = 0; pixel < whole.size(); ++pixel) {
            all += whole[pixel];
            both += whole[pixel] && seen[pixel];
        }
        return all ? float(both) / float(all) : 0;
    }

private:
    static std::vector<bool> ChangesWithout(SpriteRenderer& body)
    {
        constexpr int Least = 4, Channels = 4;
        const std::string with = Pixels();
        body.SetEnabled(false);
        const std::string without = Pixels();
        body.SetEnabled(true);
        std::vector<bool> changes(with.size() / Channels);
        for (size_t i = 0; i < with.size(); ++i) {
            if (std::abs(uint8_t(with[i]) - uint8_t(without[i])) >= Least)
                changes[i / Channels] = true;
        }
        return changes;
    }

    static std::string Pixels() { return Renderer::TryCurrent()->Capture()->Read(); }
};

// The size of all games in its life, unless who runs the tests names another.
class LandscapeScreen {
public:
    LandscapeScreen()
    {
        if (m_isMine)
            setenv("FERNHILL_SIZE", "1366x768", true);
    }
    ~LandscapeScreen()
    {
        if (m_isMine)
            unsetenv("FERNHILL_SIZE");
    }

private:
    const bool m_isMine = !std::getenv("FERNHILL_SIZE");
};

// Plays the scenes of a chapter on a landscape screen, where the dialogue box leaves less of the map than on an upright
// one, and leaves a picture of each moment.
class SceneView : public testing::Test {
protected:
    void PlayChapter(int chapter)
    {
        player.JumpTo(chapter, 1);
        while (!MissionManager::Instance->CurrentMissions().empty() && player.Next().chapter == chapter) {
            PlayNext();
            player.WaitUntilIdle();
        }
    }

    void PlayOne(const std::string& scene)
    {
        player.JumpTo(scene);
        PlayNext();
    }

private:
    void PlayNext()
    {
        const std::string scene = MissionManager::MissionKey(player.Next().chapter, player.Next().id);
        player.Afford(player.Next());
        player.StartNext();
        std::string last;
        for (int number = 11; StoryManager::Instance->IsStoryMode(); player.PlayMoment()) {
            const std::string moment = Moment();
            if (moment.empty() || moment == last)
                continue;
            game.Run(0.5);
            if (moment != Moment())
                continue;
            last = moment;
            game.Picture(Format("Scene_{0}_{1}", scene, number++));
            if (moment.starts_with(Line))
                ExpectSpeakerInSight(scene + ": " + moment.substr(Line.size()));
        }
    }

    // What there is to see: a line of the dialogue, a screen of the story or a window; empty between them.
    std::string Moment() const
    {
        for (const char* const screen : {"NewChapter", "Mended", "ChapterComplete"}) {
            if (World::Current().Find(screen))
                return screen;
        }
        if (MapUIDialog::Instance && !MapUIDialog::Instance->IsClosed())
            return std::string(Line) + MapUIDialog::Instance->GetNode().FindDeep("Text")->Get<Label>()->Text();
        return player.OpenWindow() == "UIMissionDetail" ? "" : player.OpenWindow();
    }

    void ExpectSpeakerInSight(const std::string& line)
    {
        constexpr float Least = 0.85f;
        const std::string speaker(EnumName(MapUIDialog::Instance->Speaker()));
        ASSERT_TRUE(MapGlobal::Roles.contains(speaker)) << line;
        float seen = View::Of(*MapGlobal::Roles.at(speaker));
        for (int looks = 0; seen < Least && looks < 5; ++looks) { // a bird may be flying past
            game.Run(2);
            seen = View::Of(*MapGlobal::Roles.at(speaker));
        }
        EXPECT_GE(seen, Least) << speaker << ", " << line;
    }

    static constexpr std::string_view Line = "Line ";

    const LandscapeScreen m_screen;
    Game game{Game::WithPictures};
    MissionPlayer player{game};
};

} // namespace

// With FERNHILL_SCENE=5-3-2 it plays that scene, with FERNHILL_SCENE=5 that chapter: see tools/scenes.
TEST_F(SceneView, SpeakersStandInFreeSightBetweenTwoRoofsAndARiver)
{
    const char* const wanted = std::getenv("FERNHILL_SCENE");
    const std::string scene = wanted ? wanted : "7-5-1";
    scene.find('-') != scene.npos ? PlayOne(scene) : PlayChapter(std::stoi(scene));
}

class WholeChapter : public SceneView, public testing::WithParamInterface<int> {};

TEST_P(WholeChapter, SpeakersStandInFreeSight)
{
    if (!std::getenv("FERNHILL_LONG_TESTS"))
        GTEST_SKIP();
    PlayChapter(GetParam());
}

INSTANTIATE_TEST_SUITE_P(Introduction, WholeChapter, testing::Values(40, 41));
INSTANTIATE_TEST_SUITE_P(Tale, WholeChapter, testing::Range(1, 26));

} // namespace fernhill::tests
