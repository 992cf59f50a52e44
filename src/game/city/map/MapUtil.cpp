/*
 * Copies nodes in place and decodes Base64 text for the map.
 */
#include "game/city/map/MapUtil.h"

namespace fernhill {

Node& MapUtil::CopyObject(const Node& copyObj, Node& parent)
{
    Node& copy = copyObj.Copy(parent);
    // The new parent may lie elsewhere, which would shift the copy.
    copy.SetWorldPosition(copyObj.WorldPosition());
    return copy;
}

std::vector<uint8_t> MapUtil::Base64ToByteArray(std::string_view str)
{
    constexpr std::string_view Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::vector<uint8_t> bytes;
    size_t group = 0, symbols = 0;
    for (const char symbol : str) {
        const size_t value = symbol == '=' ? 0 : Alphabet.find(symbol);
        if (value == Alphabet.npos)
            continue;
        group = group << 6 | value;
        // Four symbols of 6 bits make 3 bytes: "TWFu" gives 77, 97, 110. Bits of earlier groups
        // are cut off by the casts, so group needs no reset.
        if (++symbols % 4 == 0)
            bytes.insert(bytes.end(), {uint8_t(group >> 16), uint8_t(group >> 8), uint8_t(group)});
    }
    return bytes;
}

} // namespace fernhill
