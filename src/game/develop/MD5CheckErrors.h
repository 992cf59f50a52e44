#pragma once

#include "framework/wiring/SingletonClass.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace fernhill {

// Counts the files whose checksum was wrong. Logs one error a run when one file keeps failing, and one when many do.
class MD5CheckErrors final : public SingletonClass<MD5CheckErrors> {
public:
    static std::string GetName(std::string_view path); // without folders and extensions

    void CheckFailed(std::string_view path, int64_t fileLength, std::string_view fileMD5);
    void CheckOK(std::string_view path);
    void LogResult(); // forgets the counts

private:
    std::map<std::string, int> failed, retrySuccess; // failures by name; the second of files that have passed since
    bool logErrorSignal1 = false, logErrorSignal2 = false;
};

} // namespace fernhill
