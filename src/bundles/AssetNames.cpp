/*
 * Maps lower-case names and paths to the bundle and entry that hold an asset. Add registers an
 * entry under up to two keys, and Find tries the matching keys from the most to the least
 * specific. RemoveBundle drops all keys of a bundle, which frees its short names for entries added
 * later.
 */
#include "bundles/AssetNames.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"
#include "framework/Engine.h"

namespace fernhill {

namespace {

bool HasFolder(std::string_view name)
{
    return name.find('/') != name.npos;
}

std::string_view WithoutFolder(std::string_view name)
{
    return name.substr(name.rfind('/') + 1);
}

std::string_view WithoutEnding(std::string_view name)
{
    return name.substr(0, name.rfind('.'));
}

} // namespace

std::string_view EndingOf(std::string_view entry)
{
    const size_t dot = entry.rfind('.');
    return dot == entry.npos ? std::string_view() : entry.substr(dot);
}

std::string_view StemOf(std::string_view entry)
{
    return WithoutEnding(WithoutFolder(entry));
}

// "Chapter1/Door1.prefab" takes the keys "chapter1/door1.prefab" and "door1". When
// "Chapter2/Door1.prefab" follows, "door1" is taken, so it gets "chapter2/door1.prefab" and
// "door1.prefab". A key that exists is never overwritten.
void AssetNames::Add(const std::string& bundle, const std::string& entry)
{
    if (HasFolder(entry))
        m_places.try_emplace(ToLower(entry), bundle, entry);
    const std::string name = ToLower(StemOf(entry));
    const auto [holder, isFirst] = m_places.try_emplace(name, bundle, entry);
    if (isFirst)
        return;
    // Two texts of one name would be two versions of a table or language: the first one counts.
    const std::string_view ending = EndingOf(entry);
    if (ending == ".json" && !HasFolder(entry) && EndingOf(holder->second.entry) == ending) {
        Log::Error("Assets", Format("资源: <color='red'>{0}/{1} </color>名称不唯一,已存在 {2}/{3}   tag : {4}", bundle,
                                    entry, holder->second.bundle, holder->second.entry, name));
        return;
    }
    m_places.try_emplace(name + std::string(ending), bundle, entry);
}

// A later entry doesn't move up to the freed short name, but Find still reaches it through its key
// with the extension.
void AssetNames::RemoveBundle(std::string_view bundle)
{
    std::erase_if(m_places, [&](const auto& known) { return known.second.bundle == bundle; });
}

// "Assets/Chapter2/Door1" with ".prefab" becomes "assets/chapter2/door1.prefab", which is then
// tried without "assets/", and so on while a folder is left.
const AssetNames::Place* AssetNames::Find(std::string_view name, std::string_view ending) const
{
    std::string full = ToLower(name);
    if (full.find('.') == full.npos)
        full += ending;
    // The bare name may belong to another type, such as a text called like the wanted prefab, so
    // the ending of the entry itself has to match.
    const auto ofKind = [&](std::string_view key) {
        const auto found = m_places.find(key);
        return found != m_places.end() && EndingOf(found->second.entry) == ending ? &found->second : nullptr;
    };
    // The caller's path may have more leading folders than the entry.
    for (std::string_view path = full; HasFolder(path); path.remove_prefix(path.find('/') + 1)) {
        if (const Place* const place = ofKind(path))
            return place;
    }
    const Place* const place = ofKind(WithoutFolder(full)) ? ofKind(WithoutFolder(full)) : ofKind(StemOf(full));
    // If both the request and the entry name a folder, the paths above have already differed: this
    // is another chapter's asset, not the wanted one. An entry without a folder is still accepted.
    const bool isInOtherFolder = place && HasFolder(full) && HasFolder(place->entry);
    return isInOtherFolder ? nullptr : place;
}

// Looks up one exact key apart from case: "door1" gives whichever type registered that name first.
const AssetNames::Place* AssetNames::FindAnyKind(std::string_view name) const
{
    const auto found = m_places.find(ToLower(name));
    return found == m_places.end() ? nullptr : &found->second;
}

} // namespace fernhill
