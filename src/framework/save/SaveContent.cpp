/*
 * Turns a map of keys and values into one block of bytes and back, and answers typed lookups on
 * it. ToRaw writes the entries behind a header of magic and checksum; FromRaw checks that header
 * before it takes the entries apart with Pieces. A lookup for a number goes through Converted, so
 * the kind asked for may differ from the kind stored, while records are parsed from a stored text
 * on every read.
 */
#include "framework/save/SaveContent.h"

#include <bit>
#include <cstring>
#include <limits>
#include <zlib.h>

namespace fernhill {

namespace {

// The raw form: magic with the version, checksum of the rest, then each key with its kind and value.
// The kind is the value's place in the variant, so new kinds come last there and raise the version.
constexpr std::string_view Magic = "FHSAVE01";
constexpr size_t ChecksumAt = Magic.size();
constexpr size_t EntriesAt = ChecksumAt + sizeof(uint32_t);
static_assert(std::endian::native == std::endian::little, "Saves travel between devices with the lowest byte first");

// Sums from byte 12 on, after 8 bytes of magic and 4 of checksum, because the checksum can't cover
// its own bytes.
uint32_t Checksum(std::string_view raw)
{
    const std::string_view entries = raw.substr(EntriesAt);
    return uint32_t(::crc32_z(0, reinterpret_cast<const Bytef*>(entries.data()), entries.size()));
}

template <class N>
void Append(std::string& raw, N number)
{
    raw.append(reinterpret_cast<const char*>(&number), sizeof number);
}

// Puts the length first, so "ab" becomes 02 00 00 00 61 62. For a string this overload wins over
// the template, which would copy the string object's own bytes, pointer included.
void Append(std::string& raw, const std::string& text)
{
    Append(raw, uint32_t(text.size()));
    raw += text;
}

// Takes a raw save apart from the front. A checksum shows chance, not intent: sizes are still not believed.
class Pieces {
public:
    explicit Pieces(std::string_view raw) : m_rest(raw) {}

    bool AtEnd() const { return m_rest.empty(); }

    // The piece points into the caller's bytes, which must outlive it. The size is compared first
    // because remove_prefix beyond the end is undefined.
    std::string_view Take(size_t size)
    {
        if (size > m_rest.size())
            throw GameError("The save is damaged or no save at all");
        const std::string_view piece = m_rest.substr(0, size);
        m_rest.remove_prefix(size);
        return piece;
    }

    template <class N>
    N Number()
    {
        N number;
        // Copied rather than cast: after a key of odd length, a number starts at an address that
        // needn't be aligned for its type.
        std::memcpy(&number, Take(sizeof number).data(), sizeof number);
        return number;
    }

    std::string Text() { return std::string(Take(Number<uint32_t>())); }

    SaveContent::Value Value()
    {
        // This byte is the value.index() that ToRaw wrote: an int 7 is stored as 00 07 00 00 00.
        switch (Number<uint8_t>()) {
        case 0: return Number<int>();
        case 1: return Number<int64_t>();
        case 2: return Number<float>();
        case 3: return Number<double>();
        case 4: return Text();
        }
        throw GameError("The save holds a kind of value that this game doesn't know");
    }

private:
    std::string_view m_rest;
};

template <class To, class From>
std::optional<To> Converted(From value)
{
    using Limits = std::numeric_limits<To>;
    if constexpr (std::is_same_v<To, From>) {
        return value;
    } else if constexpr (std::is_floating_point_v<To>) {
        // A double of 1e300 gives none as a float, while infinity and NaN pass, since a float can
        // hold both. Lost digits are accepted: the int 16777217 becomes 16777216.
        if (std::is_floating_point_v<From> && std::isfinite(value) && std::abs(double(value)) > double(Limits::max()))
            return std::nullopt;
        return To(value);
    } else if constexpr (std::is_floating_point_v<From>) {
        // The fraction is dropped before the range check, so 2147483647.9 still fits an int. NaN
        // fails both comparisons and gives none, which keeps it from a cast that would be
        // undefined.
        const double whole = std::trunc(double(value));
        const double end = -double(Limits::min()); // exact, unlike the largest number
        return whole >= -end && whole < end ? std::optional(To(whole)) : std::nullopt;
    } else {
        return std::in_range<To>(value) ? std::optional(To(value)) : std::nullopt;
    }
}

} // namespace

SaveContent SaveContent::FromRaw(std::string_view raw)
{
    Pieces pieces(raw);
    if (pieces.Take(Magic.size()) != Magic)
        throw GameError("This is no save, or one of a newer game");
    if (pieces.Number<uint32_t>() != Checksum(raw))
        throw GameError("The save is damaged");

    SaveContent content;
    while (!pieces.AtEnd()) {
        std::string key = pieces.Text();
        // ToRaw writes keys in the map's order, so the hint at the end spares a search; with keys
        // in another order it merely costs time. Of two equal keys, the later value stays.
        content.m_values.insert_or_assign(content.m_values.end(), std::move(key), pieces.Value());
    }
    return content;
}

// FromRaw rejects any other magic alike, so this is what tells a newer save from a foreign file:
// "FHSAVE02" gives 2 > 1.
bool SaveContent::IsOfNewerGame(std::string_view raw)
{
    constexpr size_t VersionAt = Magic.size() - 2;
    return raw.starts_with(Magic.substr(0, VersionAt)) &&
           ParseInt(raw.substr(VersionAt, 2)) > ParseInt(Magic.substr(VersionAt));
}

std::string SaveContent::ToRaw() const
{
    size_t size = EntriesAt;
    for (const auto& [key, value] : m_values) {
        const std::string* text = std::get_if<std::string>(&value);
        // An entry needs at most 13 bytes besides its texts: 4 for the key's length, 1 for the
        // kind and 8 for the largest number.
        size += key.size() + (text ? text->size() : 0) + 16;
    }
    std::string raw;
    raw.reserve(size); // growing would copy a large save several times
    // Leaves the header blank until the entries stand, as the checksum depends on them.
    raw.resize(EntriesAt);
    for (const auto& [key, value] : m_values) {
        Append(raw, key);
        raw += char(value.index());
        std::visit([&raw](const auto& one) { Append(raw, one); }, value);
    }
    const uint32_t checksum = Checksum(raw);
    std::memcpy(raw.data(), Magic.data(), Magic.size());
    std::memcpy(raw.data() + ChecksumAt, &checksum, sizeof checksum);
    return raw;
}

// The kind counts too: replacing an int 5 with an int64_t 5 is a change. So is storing NaN again,
// which doesn't equal itself.
bool SaveContent::Set(std::string_view key, Value value)
{
    const auto found = m_values.find(key);
    if (found == m_values.end())
        m_values.emplace(key, std::move(value));
    else if (found->second != value)
        found->second = std::move(value);
    else
        return false;
    return true;
}

bool SaveContent::Remove(std::string_view key)
{
    const auto found = m_values.find(key);
    if (found == m_values.end())
        return false;
    m_values.erase(found);
    return true;
}

bool SaveContent::RemoveContaining(std::string_view text)
{
    return std::erase_if(m_values, [text](const auto& entry) { return entry.first.find(text) != std::string::npos; }) >
           0;
}

template <class N>
std::optional<N> SaveContent::Number(std::string_view key) const
{
    const auto found = m_values.find(key);
    if (found == m_values.end())
        return std::nullopt;
    return std::visit(
        [](const auto& value) -> std::optional<N> {
            if constexpr (std::is_arithmetic_v<std::remove_cvref_t<decltype(value)>>)
                return Converted<N>(value);
            else
                return std::nullopt;
        },
        found->second);
}
// Get in the header relies on these, as the template's body is visible here alone. A further
// arithmetic type needs its own line or won't link.
template std::optional<int> SaveContent::Number(std::string_view key) const;
template std::optional<int64_t> SaveContent::Number(std::string_view key) const;
template std::optional<float> SaveContent::Number(std::string_view key) const;
template std::optional<double> SaveContent::Number(std::string_view key) const;

// Points into the map, so use it before the key is set or removed again.
const std::string* SaveContent::Text(std::string_view key) const
{
    const auto found = m_values.find(key);
    return found == m_values.end() ? nullptr : std::get_if<std::string>(&found->second);
}

// `kind` must describe the object behind `value`. On false, Get discards that object, whatever was
// already read into it.
bool SaveContent::ReadRecord(std::string_view key, const Kind& kind, void* value) const
{
    const std::string* text = Text(key);
    try {
        return text && ReadJson(*text, kind, value);
    } catch (const JsonError&) { // a plain text, written as something else
        return false;
    }
}

} // namespace fernhill
