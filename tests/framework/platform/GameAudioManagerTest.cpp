/*
 * Sends the static calls of GameAudioManager to a recording controller and compares what arrives
 * while music and sound are open or closed. Init connects the controller, and the switches kept by
 * GameApp decide which calls get through to it. The order of the steps matters, since the switches
 * carry over from one to the next.
 */
#include "framework/platform/GameAudioManager.h"
#include "framework/app/GameApp.h"
#include "support/StoreTest.h"

namespace fernhill::tests {

namespace {

// Writes down what reaches it, and keeps the switches as a player must.
struct Player final : GameAudioManager::IAudioController {
    void PlaySound(std::string_view sound) override { heard += "sound:" + std::string(sound) + " "; }
    void PlayMultipleSound(std::string_view, int, float, float) override { heard += "sounds "; }
    void StopSound(std::string_view, float) override { heard += "stopSound "; }
    void PlayMusic(std::string_view music) override { heard += "music:" + std::string(music) + " "; }
    void Pause(float) override { heard += "pause "; }
    void UnPause(float) override { heard += "unPause "; }
    void StopMusic(float) override { heard += "stopMusic "; }
    void AutoPlayMusic() override { heard += "auto "; }
    // The controller flips the switch, not the manager, so without a controller CloseMusic changes
    // nothing.
    void OpenMusic() override { GameApp::SetOpenMusic(true), heard += "openMusic "; }
    void CloseMusic() override { GameApp::SetOpenMusic(false), heard += "closeMusic "; }
    void OpenSound() override { GameApp::SetOpenSFX(true), heard += "openSound "; }
    void CloseSound() override { GameApp::SetOpenSFX(false), heard += "closeSound "; }
    void Update() override { heard += "update "; }
    std::string heard;
};

void AskForEverything()
{
    GameAudioManager::PlaySound("Tap");
    GameAudioManager::PlayMultipleSound("Coin", 3, 0.1f, 0);
    GameAudioManager::StopSound("Tap");
    GameAudioManager::PlayMusic("Town");
    GameAudioManager::Pause();
    GameAudioManager::UnPause();
    GameAudioManager::StopMusic();
    GameAudioManager::AutoPlayMusic();
    GameAudioManager::Update();
}

using GameAudioManagerTest = StoreTest;

} // namespace

TEST_F(GameAudioManagerTest, SwitchesLetThroughWhatTheyShould)
{
    GameApp::SetOpenMusic(true);
    GameApp::SetOpenSFX(true);
    GameAudioManager::CloseMusic();
    EXPECT_TRUE(GameAudioManager::IsMusicOpen()) << "nobody is there to do it";

    auto player = std::make_unique<Player>();
    GameAudioManager::Init(*player);
    // Both switches are open already, so neither call reaches the player and the recorded text
    // starts with the first sound.
    GameAudioManager::OpenMusic();
    GameAudioManager::OpenSound();
    AskForEverything();
    EXPECT_EQ(std::exchange(player->heard, ""),
              "sound:Tap sounds stopSound music:Town pause unPause stopMusic auto update ");

    GameAudioManager::CloseMusic();
    // The second call finds the music closed and isn't passed on. Closed music also holds back
    // PlayMusic, Pause, UnPause, StopMusic and AutoPlayMusic.
    GameAudioManager::CloseMusic();
    AskForEverything();
    EXPECT_EQ(std::exchange(player->heard, ""), "closeMusic sound:Tap sounds stopSound update ");

    GameAudioManager::CloseSound();
    GameAudioManager::CloseSound();
    AskForEverything();
    GameAudioManager::OpenMusic();
    GameAudioManager::OpenSound();
    EXPECT_EQ(player->heard, "closeSound update openMusic openSound ");

    player.reset();
    // Both switches are open again and would not hold these calls back, so the manager must have
    // let go of the player that was just destroyed.
    AskForEverything();
}

} // namespace fernhill::tests
