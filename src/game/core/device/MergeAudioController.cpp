#include "game/core/device/MergeAudioController.h"

#include "engine/base/values/TakeIf.h"
#include "framework/app/GameApp.h"
#include "framework/time/Timer.h"
#include "game/core/app/GameHubs.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/player/GlobalVars.h"

namespace fernhill {

namespace {
constexpr float FanfareDuck = 10, SpeechDuck = 4; // dB by which the music is quieter
constexpr float MusicFade = 0.8f;                 // seconds
}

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
    if (!SoundPlaces::Instance)
        return;
    for (const SoundPlaces::Fanfare& fanfare : SoundPlaces::Instance->fanfares) {
        if (fanfare.sound == sound)
            m_sound.Duck(FanfareDuck, fanfare.seconds);
    }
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
    ChangeMusic();
    PlayAir();
}

// ---- Music

void MergeAudioController::PlayMusic(std::string_view music)
{
    if (m_isPaused || !GlobalVars::UseMusic || m_sound.Music() == music)
        return;
    m_playsOnce = SoundPlaces::Instance && std::ranges::count(SoundPlaces::Instance->once, music) > 0;
    m_sound.PlayMusic(music, 1, MusicFade, !m_playsOnce);
}

void MergeAudioController::StopMusic(float fadeOut)
{
    m_playsOnce = false;
    m_sound.StopMusic(fadeOut);
}

void MergeAudioController::AutoPlayMusic()
{
    const Ref<State> state = GameApp::Instance->CurentState();
    FollowPlayer();
    if (const std::string_view tune = TuneHere(); !tune.empty() && state && state->IsComplete())
        PlayMusic(tune);
}

const SoundPlaces::Place* MergeAudioController::PlaceAt(int index)
{
    const bool exists = SoundPlaces::Instance && index >= 0 && size_t(index) < SoundPlaces::Instance->places.size();
    return exists ? &SoundPlaces::Instance->places[size_t(index)] : nullptr;
}

std::string_view MergeAudioController::TuneHere() const
{
    const SoundPlaces::Place* const place = PlaceAt(m_place);
    if (!place || place->music.empty())
        return {};
    return place->music[(m_turns.at(m_place) - 1) % place->music.size()];
}

// True when the player has come to another place and stayed for longer than a glance.
bool MergeAudioController::FollowPlayer()
{
    const SoundPlaces::Place* const here = SoundPlaces::Instance ? SoundPlaces::Instance->Here() : nullptr;
    const int place = here ? int(here - SoundPlaces::Instance->places.data()) : Nowhere;
    const double now = Frame::Current().Time().UnscaledTime();
    if (std::exchange(m_visited, place) != place)
        m_visitedSince = now;
    if (place == m_place || (here && now - m_visitedSince < double(here->after)))
        return false;

    const SoundPlaces::Place* const left = PlaceAt(std::exchange(m_place, place));
    const bool wasInWindow = left && !left->windows.empty();
    if (size_t& turns = m_turns[place]; turns == 0 || !wasInWindow) // behind a closed window, the same tune goes on
        ++turns;
    return true;
}

// At another place, when the music of a scene is over, and where there are several tunes also at the end of each.
void MergeAudioController::ChangeMusic()
{
    const bool hasMoved = FollowPlayer();
    const bool isInStory = TownHub::Instance && TownHub::Instance->IsStoryMode();
    const bool wasInStory = std::exchange(m_isInStory, isInStory);
    const bool isOver = m_playsOnce && m_sound.Music().empty();
    const bool beginsAnew = m_sound.MusicLeft() < double(MusicFade) && m_sound.Music() == TuneHere();
    if (beginsAnew)
        ++m_turns[m_place];
    if (isOver || (!isInStory && (hasMoved || beginsAnew || (wasInStory && !m_playsOnce))))
        GameAudioManager::AutoPlayMusic();
}

void MergeAudioController::PlayAir()
{
    constexpr float Fade = 2, SoonestCall = 4, LatestCall = 15; // seconds
    const SoundPlaces::Place* const place = PlaceAt(m_place);
    const bool isHeard = place && !m_isPaused && GameAudioManager::IsSoundOpen();
    const std::string air = isHeard ? place->air : std::string();
    if (air != m_air) {
        m_sound.Stop(m_airHandle, Fade);
        m_air = air;
        m_airHandle = air.empty() ? 0 : m_sound.Play(air, 1, true);
    }
    const double now = Frame::Current().Time().UnscaledTime();
    if (!isHeard || place->calls.size() < 2 || now < m_nextCall)
        return;
    if (m_nextCall > 0) {
        std::vector<std::string> calls = place->calls;
        std::erase(calls, m_lastCall);
        m_lastCall = calls[size_t(m_random.Range(0, int(calls.size())))];
        m_sound.Play(m_lastCall, m_random.Range(0.5f, 1.f), false, {}, m_random.Range(-0.9f, 0.9f));
    }
    m_nextCall = now + double(m_random.Range(SoonestCall, LatestCall));
}

void MergeAudioController::DuckForSpeech()
{
    m_sound.Duck(SpeechDuck, 0.3f);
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
