#include "game/core/device/MergeAudioController.h"
#include "game/core/player/GlobalVars.h"
#include "support/SessionTest.h"

namespace fernhill::tests {

namespace {

using Played = std::vector<std::string>;

class AudioTest : public SessionTest {
protected:
    AudioTest()
    {
        GameAudioManager::Init(controller);
        SetTables<SoundPlaces>();
    }
    ~AudioTest() override
    {
        GameApp::SetOpenMusic(true);
        GlobalVars::UseMusic = true;
    }

    std::unique_ptr<Sound> sound = Sound::Open(true);
    MergeAudioController controller{*sound};
};

TEST_F(AudioTest, RepeatsASoundOnTheGamesClock)
{
    GameAudioManager::PlayMultipleSound("coin", 3, 0.2f, 0.45f);
    GameAudioManager::PlayMultipleSound("never", 0, 0.2f, 0);
    std::string heard;
    for (int tenth = 1; tenth <= 12; ++tenth) {
        Step();
        if (!sound->TakePlayed().empty())
            heard += ToText(tenth) + " ";
    }
    EXPECT_EQ(heard, "5 7 9 ");
}

TEST_F(AudioTest, StartsASoundOnceAFrame)
{
    for (const char* name : {"coin", "bell", "coin"})
        GameAudioManager::PlaySound(name);
    Step();
    GameAudioManager::PlaySound("coin");
    EXPECT_EQ(sound->TakePlayed(), (Played{"coin", "bell", "coin"}));
    GameAudioManager::StopSound("coin");
    GameAudioManager::PlaySound("coin"); // nothing of the first is heard
    EXPECT_EQ(sound->TakePlayed(), Played{"coin"});
}

TEST_F(AudioTest, EachPlaceHasItsMusicAndTheTownTwoInTurn)
{
    SoundPlaces::Instance->places = {{.board = "MergeLogic", .music = {"BoardMusic"}},
                                     {.music = {"MapMusic", "MapMusic2"}, .air = "TownAir"}};
    bool isOnBoard = false;
    hubs.boardPlaying.Fill("MergeLogic", [&] { return isOnBoard; });
    std::string heard;
    for (int walk = 0; walk < 6; ++walk) {
        Step();
        heard += sound->Music() + " ";
        isOnBoard = !isOnBoard;
    }
    EXPECT_EQ(heard, "MapMusic BoardMusic MapMusic2 BoardMusic MapMusic BoardMusic ");
}

TEST_F(AudioTest, AGlanceKeepsTheMusic)
{
    SoundPlaces::Instance->places = {{.board = "MergeLogic", .music = {"RaceMusic"}, .after = 0.25f},
                                     {.music = {"MapMusic"}}};
    bool isThere = false;
    hubs.boardPlaying.Fill("MergeLogic", [&] { return isThere; });
    std::string heard;
    for (const bool there : {false, true, true, false, true, true, true, true}) {
        isThere = there;
        Step();
        heard += sound->Music() + " ";
    }
    EXPECT_EQ(heard, "MapMusic MapMusic MapMusic MapMusic MapMusic MapMusic MapMusic RaceMusic ");
}

TEST_F(AudioTest, MusicNeedsBothSwitches)
{
    SoundPlaces::Instance->places = {{.music = {"MapMusic"}}};
    GlobalVars::UseMusic = false;
    GameAudioManager::AutoPlayMusic();
    EXPECT_EQ(sound->TakePlayed(), Played());
    GlobalVars::UseMusic = true;
    GameAudioManager::AutoPlayMusic();
    GameAudioManager::PlayMusic("MapMusic"); // goes on
    EXPECT_EQ(sound->TakePlayed(), Played{"MapMusic"});

    GameAudioManager::CloseMusic();
    EXPECT_EQ(sound->Music(), "");
    GameAudioManager::PlayMusic("BoardMusic");
    EXPECT_EQ(sound->TakePlayed(), Played());
    GameAudioManager::OpenMusic();
    EXPECT_EQ(sound->TakePlayed(), Played{"MapMusic"});
}

} // namespace
} // namespace fernhill::tests
