#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"

#include <string_view>

namespace fernhill {

// Stores a feature's state as one record under one key of the save store.
//
//     m_archive = ArchiveLoader::Load<PetArchive>("PetArchive");
//     ArchiveLoader::Save("PetArchive", m_archive);
class ArchiveLoader {
public:
    // Returns a default record when there is none. A damaged one is copied to key + "_damaged" and logged, and the
    // feature starts with a default record.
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
