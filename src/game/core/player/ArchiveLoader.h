#pragma once

#include "engine/base/Record.h"
#include "framework/Engine.h"

#include <string_view>

namespace fernhill {

// How features keep their state: one record as one text in the save store.
//
//     m_archive = ArchiveLoader::Load<PetArchive>("PetArchive");
//     ArchiveLoader::Save("PetArchive", m_archive);
class ArchiveLoader {
public:
    // A new record when there is none yet. A damaged one never stops the game: it is put aside as key + "_damaged",
    // logged, and the feature starts anew.
    template <class T>
    static T Load(std::string_view key)
    {
        T archive{};
        if (!Read(key, KindOf<T>, &archive))
            archive = T{};
        return archive;
    }

    template <class T>
    static void Save(std::string_view key, const T& data)
    {
        Write(key, ToRecordJson(data));
    }

    static void Clean(std::string_view key); // the next Load gives a new record

private:
    static bool Read(std::string_view key, const Kind& kind, void* archive); // false: it may be half filled
    static void Write(std::string_view key, std::string text);
};

} // namespace fernhill
