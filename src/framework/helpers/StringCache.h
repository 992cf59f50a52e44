/*
 * Composes a text from a name and a second part on the first request and returns the stored one
 * afterwards.
 */
#pragma once

#include "engine/base/records/Record.h"
#include "engine/base/values/Text.h"
#include "framework/Engine.h"

#include <map>

namespace fernhill {

// Caches composed keys such as "HeartCountdown_Local", so per-frame lookups allocate nothing.
class StringCache {
public:
    template <class T>
    static const std::string& Get(std::string_view par1, const T& par2)
    {
        // Each type T has its own table. A map's nodes don't move, so returned references stay
        // valid while entries are added.
        static std::map<std::string, std::map<T, std::string>, std::less<>> caches;
        auto cache = caches.find(par1);
        if (cache == caches.end())
            cache = caches.emplace(par1, std::map<T, std::string>()).first;
        std::string& text = cache->second[par2];
        // Empty means new: a composed text has at least the underscore.
        if (text.empty())
            text = std::string(par1) + "_" + TextOf(par2);
        return text;
    }

private:
    template <class T>
    static std::string TextOf(const T& part)
    {
        if constexpr (NamedEnum<T>)
            return std::string(EnumName(part));
        else
            return TextArg(part).Text();
    }
};

} // namespace fernhill
