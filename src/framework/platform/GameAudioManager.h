#pragma once

#include "engine/base/calls/Ref.h"
#include "framework/Engine.h"

#include <string_view>

namespace fernhill {

// Forwards all sounds and music to the game's audio controller, unless they are switched off. Does nothing before Init.
class GameAudioManager {
public:
    // Times are in seconds. The four switches also keep GameApp's OpenMusic and OpenSFX.
    class IAudioController : public Object {
    public:
        virtual void PlaySound(std::string_view sound) = 0;
        virtual void PlayMusic(std::string_view music) = 0;
        virtual void OpenMusic() = 0;
        virtual void CloseMusic() = 0;
        virtual void Pause(float fadeOut) = 0;
        virtual void StopMusic(float fadeOut) = 0;
        virtual void StopSound(std::string_view soundName, float fadeOut) = 0;
        virtual void UnPause(float fadeOut) = 0;
        virtual void AutoPlayMusic() = 0;
        virtual void OpenSound() = 0;
        virtual void CloseSound() = 0;
        virtual void PlayMultipleSound(std::string_view sound, int times, float interval, float delay) = 0;
        virtual void Update() = 0;
    };

    static void Init(Ref<IAudioController> audio);

    static void PlaySound(std::string_view sound);
    static void StopSound(std::string_view soundName, float fadeOut = 0);
    static void CloseSound();
    static void OpenSound();
    static bool IsSoundOpen();

    static void PlayMusic(std::string_view music);
    static void Pause(float fadeOut = 0);
    static void UnPause(float fadeOut = 0);
    static void StopMusic(float fadeOut = 0);
    static void AutoPlayMusic(); // the music of the current screen
    static void CloseMusic();
    static void OpenMusic();
    static bool IsMusicOpen();

    static void Update(); // every frame

    // --- Nobody uses this yet: for sounds that repeat, as of coins that are counted.
    static void PlayMultipleSound(std::string_view sound, int times, float interval, float delay);

private:
    template <class... Args>
    static void Pass(bool gate, void (IAudioController::*request)(Args...), std::type_identity_t<Args>... args);

    static inline Ref<IAudioController> m_audio;
};

} // namespace fernhill
