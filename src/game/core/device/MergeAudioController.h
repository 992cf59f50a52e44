#pragma once

#include "engine/base/values/Random.h"
#include "engine/device/Sound.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/wiring/Instance.h"
#include "game/core/device/SoundPlaces.h"

namespace fernhill {

// GameAudioManager's controller: plays the content's sounds by name, and the music and the air of where the player is.
class MergeAudioController final : public GameAudioManager::IAudioController, public Single<MergeAudioController> {
public:
    static constexpr char DefaultClickSound[] = "sound_button1";
    static constexpr char DefaultOpenSound[] = "sound_uishow";
    static constexpr char DefaultCloseSound[] = "sound_uifold";
    static constexpr char EmptyClickSound[] = "empty";

    explicit MergeAudioController(Sound& sound) : m_sound(sound) {}

    void PlaySound(std::string_view sound) override;
    void StopSound(std::string_view soundName, float fadeOut) override;
    void OpenSound() override;
    void CloseSound() override;
    void PlayMultipleSound(std::string_view sound, int times, float interval, float delay) override;

    void PlayMusic(std::string_view music) override; // doesn't restart music that is playing
    void StopMusic(float fadeOut) override;
    void AutoPlayMusic() override; // the music of this place (see SoundPlaces), once it is shown
    void OpenMusic() override;
    void CloseMusic() override;

    void DuckForSpeech(); // every frame in which somebody speaks

    void PauseMusic(bool paused) { m_sound.PauseMusic(paused); } // sounds play on, and UnPause doesn't end it
    void Pause(float fadeOut) override;                          // sounds, too
    void UnPause(float fadeOut) override;

    void Update() override; // also follows the player to other places

private:
    struct MergeAudioObject {
        std::string name;
        double startTime;
    };

    bool FollowPlayer();
    static const SoundPlaces::Place* PlaceAt(int index); // null for Nowhere
    std::string_view TuneHere() const;                   // empty where there is none
    void ChangeMusic();
    void PlayAir();

    Sound& m_sound;
    std::vector<MergeAudioObject> m_audioObjects; // delayed sounds, in game time
    std::vector<MergeAudioObject> m_justStarted;
    bool m_isPaused = false;

    // Indices of SoundPlaces::places: the table is loaded anew while the game runs.
    static constexpr int Nowhere = -1;
    int m_place = Nowhere;   // whose music and air are heard
    int m_visited = Nowhere; // where the player is, perhaps only for a glance
    double m_visitedSince = 0;
    bool m_isInStory = false, m_playsOnce = false;
    std::map<int, size_t> m_turns; // how many tunes have begun there

    std::string m_air, m_lastCall;
    int m_airHandle = 0;
    double m_nextCall = 0;
    Random m_random; // of its own: what is heard changes no game
};

} // namespace fernhill
