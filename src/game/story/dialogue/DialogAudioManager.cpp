#include "game/story/dialogue/DialogAudioManager.h"

namespace fernhill {

std::string DialogAudioManager::GetLanguageBundleName(GameLanguage curLanguage, int mapId)
{
    using enum GameLanguage;
    static const std::map<GameLanguage, std::string_view> codes{{English, "en"},
                                                                {ChineseSimplified, "cn"},
                                                                {ChineseTraditional, "cn"},
                                                                {Japanese, "jp"},
                                                                {French, "fr"},
                                                                {German, "de"},
                                                                {Korean, "ko"}};
    const auto code = codes.find(curLanguage);
    return code == codes.end() ? "" : Format("audio/map{0}_aidialog_{1}", mapId, code->second);
}

} // namespace fernhill
