/*
 * Tracks checksum failures by short file name and raises at most two kinds of error. A failure
 * raises the name's count in one map; a later pass moves the entry to the other, so that a
 * recovered file still counts among the files that had trouble.
 */
#include "game/develop/MD5CheckErrors.h"

#include "game/core/debug/DeveloperAids.h"

namespace fernhill {

std::string MD5CheckErrors::GetName(std::string_view path)
{
    // Without a slash, rfind gives npos, and adding 1 wraps to 0, so the whole path is used.
    // "a/b/map.x.y" gives "map"; equal names in different folders share one count.
    const std::string_view file = path.substr(path.rfind('/') + 1);
    return std::string(file.substr(0, file.find('.')));
}

void MD5CheckErrors::CheckFailed(std::string_view path, int64_t fileLength, std::string_view fileMD5)
{
    constexpr int TooMany = 10;
    const std::string name = GetName(path);
    if (++failed[name] >= TooMany && !std::exchange(logErrorSignal1, true))
        Game_Debug::LogErrorFormat("md5 failed > 10,{0},{1},{2}", name, fileLength, fileMD5);

    // A file that passed and then failed again is in both maps, so it is left out here and counted
    // once. Seven failing and three recovered names make ten.
    const auto recovered =
        std::ranges::count_if(retrySuccess, [this](const auto& file) { return !failed.contains(file.first); });
    if (std::ssize(failed) + recovered >= TooMany && !std::exchange(logErrorSignal2, true))
        Game_Debug::LogErrorFormat("md5 failed retry,{0},{1},{2}", name, fileLength, fileMD5);
}

void MD5CheckErrors::CheckOK(std::string_view path)
{
    if (auto file = failed.extract(GetName(path)))
        retrySuccess.insert(std::move(file));
}

void MD5CheckErrors::LogResult()
{
    failed.clear();
    retrySuccess.clear();
}

} // namespace fernhill
