#include "game/core/device/MergeAudioController.h"

#include "engine/base/TakeIf.h"
#include "framework/app/GameApp.h"
#include "framework/time/Timer.h"
#include "game/core/app/GameHubs.h"
#include "game/core/app/GameSession.h"
#include "game/core/player/GlobalVars.h"

namespace fernhill {

// ---- Sounds

// Copies that start together add up: four cells unlocked by one merge would be four times as loud, and thirty coins
// that land within a moment would rattle.
void MergeAudioController::PlaySound(std::string_view sound)
{
    constexpr double Together = 0.04; // seconds
    const double now = Frame::Current().Time().UnscaledTime();
    std::erase_if(m_justStarted,
                  [now](const MergeAudioObject& started) { return now - started.startTime >= Together; });
    if (std::ranges::find(m_justStarted, sound, &MergeAudioObject::name) != m_justStarted.end())
        return;
    m_justStarted.push_back({std::string(sound), now});
    m_sound.Play(sound);
}

void MergeAudioController::StopSound(std::string_view soundName, float fadeOut)
{
    std::erase_if(m_justStarted, [=](const MergeAudioObject& started) { return started.name == soundName; });
    m_sound.StopAll(soundName, fadeOut);
}

void MergeAudioController::OpenSound()
{
    GameApp::SetOpenSFX(true);
}
void MergeAudioController::CloseSound()
{
    GameApp::SetOpenSFX(false);
}

void MergeAudioController::PlayMultipleSound(std::string_view sound, int times, float interval, float delay)
{
    const double start = Timer::GetGameTimeSinceStartUp() + delay;
    for (int i = 0; i < times; ++i)
        m_audioObjects.push_back({std::string(sound), start + i * interval});
}

void MergeAudioController::Update()
{
    const double now = Timer::GetGameTimeSinceStartUp();
    const auto isDue = [now](const MergeAudioObject& object) { return object.startTime < now; };
    for (const MergeAudioObject& due : TakeIf(m_audioObjects, isDue))
        PlaySound(due.name);
}

// ---- Music

void MergeAudioController::PlayMusic(std::string_view music)
{
    if (!m_isPaused && GlobalVars::UseMusic && m_sound.Music() != music)
        m_sound.PlayMusic(music);
}

void MergeAudioController::StopMusic(float fadeOut)
{
    m_sound.StopMusic(fadeOut);
}

void MergeAudioController::AutoPlayMusic()
{
    const Ref<State> state = GameApp::Instance->CurentState();
    if (!state || !state->IsComplete())
        return;
    const bool isOnBoard = GameSession::Instance && GameSession::Instance->Hubs().boardPlaying.Any();
    PlayMusic(isOnBoard ? "BoardMusic" : "MapMusic");
}

void MergeAudioController::OpenMusic()
{
    GameApp::SetOpenMusic(true);
    AutoPlayMusic();
}

void MergeAudioController::CloseMusic()
{
    GameApp::SetOpenMusic(false);
    StopMusic(0);
}

void MergeAudioController::Pause(float fadeOut)
{
    m_isPaused = true;
    m_sound.PauseAll(true, fadeOut);
}

void MergeAudioController::UnPause(float fadeOut)
{
    m_isPaused = false;
    m_sound.PauseAll(false, fadeOut);
}

} // namespace fernhill
