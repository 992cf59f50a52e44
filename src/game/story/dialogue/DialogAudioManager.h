#pragma once

#include "framework/data/LocalizationManager.h"

namespace fernhill {

// Where dialogues ask for spoken lines. The game has no recordings, so nothing plays.
struct DialogAudioManager {
    static void PlayDialogAudio(std::string_view /*audioName*/, GameLanguage) {}
    static void StopDialogAudio() {}

    // --- Nobody uses this yet: for spoken lines, once there are recordings.
    static std::string GetLanguageBundleName(GameLanguage curLanguage,
                                             int mapId); // empty for a language without voices
};

} // namespace fernhill
