/*
 * Stands between the game and its audio controller: each static method hands its request to Pass,
 * which calls the controller if the gate is open. The gates read GameApp's switches anew each
 * time, so a changed setting counts from the next request on. A request that meets a closed gate
 * is dropped, not kept for later.
 */
#include "framework/platform/GameAudioManager.h"

#include "framework/app/GameApp.h"

namespace fernhill {

// The argument types are deduced from the method pointer alone; type_identity_t keeps the passed
// values out of it, so they may convert.
template <class... Args>
void GameAudioManager::Pass(bool gate, void (IAudioController::*request)(Args...), std::type_identity_t<Args>... args)
{
    if (gate && m_audio)
        (m_audio.Get()->*request)(args...);
}

void GameAudioManager::Init(Ref<IAudioController> audio)
{
    m_audio = audio;
}

bool GameAudioManager::IsSoundOpen()
{
    return GameApp::OpenSFX();
}

bool GameAudioManager::IsMusicOpen()
{
    return GameApp::OpenMusic();
}

// Every request passes a gate: the switch of its kind.

void GameAudioManager::PlaySound(std::string_view sound)
{
    Pass(IsSoundOpen(), &IAudioController::PlaySound, sound);
}
void GameAudioManager::PlayMultipleSound(std::string_view sound, int times, float interval, float delay)
{
    Pass(IsSoundOpen(), &IAudioController::PlayMultipleSound, sound, times, interval, delay);
}
void GameAudioManager::StopSound(std::string_view soundName, float fadeOut)
{
    // With sounds off, stopping is dropped as well.
    Pass(IsSoundOpen(), &IAudioController::StopSound, soundName, fadeOut);
}
void GameAudioManager::CloseSound()
{
    Pass(IsSoundOpen(), &IAudioController::CloseSound);
}
void GameAudioManager::OpenSound()
{
    // The gate is turned round: opening makes sense only while sounds are off, as closing does
    // only while they are on.
    Pass(!IsSoundOpen(), &IAudioController::OpenSound);
}

void GameAudioManager::PlayMusic(std::string_view music)
{
    Pass(IsMusicOpen(), &IAudioController::PlayMusic, music);
}
void GameAudioManager::Pause(float fadeOut)
{
    Pass(IsMusicOpen(), &IAudioController::Pause, fadeOut);
}
void GameAudioManager::UnPause(float fadeOut)
{
    Pass(IsMusicOpen(), &IAudioController::UnPause, fadeOut);
}
void GameAudioManager::StopMusic(float fadeOut)
{
    Pass(IsMusicOpen(), &IAudioController::StopMusic, fadeOut);
}
void GameAudioManager::AutoPlayMusic()
{
    Pass(IsMusicOpen(), &IAudioController::AutoPlayMusic);
}
void GameAudioManager::CloseMusic()
{
    Pass(IsMusicOpen(), &IAudioController::CloseMusic);
}
void GameAudioManager::OpenMusic()
{
    Pass(!IsMusicOpen(), &IAudioController::OpenMusic);
}

void GameAudioManager::Update()
{
    // Bound to no switch, so the controller gets its frames even while sounds and music are both
    // off.
    Pass(true, &IAudioController::Update);
}

} // namespace fernhill
