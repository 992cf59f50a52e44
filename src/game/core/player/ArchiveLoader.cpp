/*
 * Moves records between the save store and typed structs as JSON text. Read takes blank text as a
 * fresh start and moves text it can't parse to a spare key, so that the feature's next save
 * doesn't overwrite it. Its false makes Load throw away the half-filled record.
 */
#include "game/core/player/ArchiveLoader.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"
#include "framework/save/DB.h"

namespace fernhill {

bool ArchiveLoader::Read(std::string_view key, const Kind& kind, void* archive)
{
    const std::string text = DB::GetString(key);
    if (IsBlank(text))
        return true;
    std::string reason = "it is no record";
    try {
        if (ReadJson(text, kind, archive))
            return true;
    } catch (const std::exception& error) {
        reason = error.what();
    }

    std::string aside = std::string(key) + "_damaged";
    // Earlier damaged copies are kept: when "PetArchive_damaged" is taken, the next is
    // "PetArchive_damaged2".
    for (int i = 2; DB::HasKey(aside); ++i)
        aside = std::string(key) + "_damaged" + ToText(i);
    DB::SetString(aside, text);
    // The original goes only once the copy is really there, so the text is never lost in between.
    if (DB::HasKey(aside)) // not while the store is locked
        DB::DeleteKey(key);
    Log::Error("ArchiveLoader",
               Format("{0} can't be read and starts anew, the old one is kept as {1}: {2}", key, aside, reason));
    return false;
}

void ArchiveLoader::Write(std::string_view key, std::string text)
{
    DB::SetString(key, std::move(text));
}

void ArchiveLoader::Clean(std::string_view key)
{
    DB::DeleteKey(key);
}

} // namespace fernhill
