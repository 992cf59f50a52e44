/*
 * Packs, hashes and encodes bytes held in strings, which may contain zeros: zlib does the gzip
 * work, GLib the checksums and Base64, libsodium the random bytes. Results of the C libraries are
 * copied into strings and released before returning. Failed packing or a missing random source
 * throws, while damaged input to Gunzip or FromBase64 gives none.
 */
#include "engine/base/errors/GameError.h"
#include "engine/device/Device.h"

#include <glib.h>
#include <sodium.h>
#include <zlib.h>

namespace fernhill::engine {

namespace {

constexpr int GzipWindow = 15 + 16; // the largest window, with gzip's own header instead of zlib's

// The const is cast away only to suit the libraries' parameter types; they just read from here.
Bytef* Input(std::string_view bytes)
{
    return reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
}
// Valid until the string is resized, so Gunzip asks for it anew in each round.
Bytef* Output(std::string& bytes, size_t at)
{
    return reinterpret_cast<Bytef*>(bytes.data() + at);
}

std::string Checksum(GChecksumType type, std::string_view bytes)
{
    char* const text = ::g_compute_checksum_for_data(type, Input(bytes), bytes.size());
    const std::string digest = text;
    ::g_free(text);
    return digest;
}

} // namespace

std::string Device::Gzip(std::string_view bytes)
{
    z_stream stream = {};
    if (::deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw GameError("Can't compress: no memory");
    // The bound is the worst case for these settings, so one call with Z_FINISH can complete the
    // stream.
    std::string packed(::deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = Input(bytes);
    stream.avail_in = uInt(bytes.size());
    stream.next_out = Output(packed, 0);
    stream.avail_out = uInt(packed.size());
    const int result = ::deflate(&stream, Z_FINISH);
    // Cuts the string to what was really written.
    packed.resize(stream.total_out);
    ::deflateEnd(&stream);
    if (result != Z_STREAM_END)
        throw GameError("Can't compress a text of this size");
    return packed;
}

std::optional<std::string> Device::Gunzip(std::string_view bytes, size_t limit)
{
    z_stream stream = {};
    if (::inflateInit2(&stream, GzipWindow) != Z_OK)
        return std::nullopt;
    stream.next_in = Input(bytes);
    stream.avail_in = uInt(bytes.size());
    std::string plain;
    size_t filled = 0;
    int result = Z_OK;
    // Ends on Z_STREAM_END, on an error or above the limit. Input that breaks off gives
    // Z_BUF_ERROR once nothing moves any more, and so counts as damaged.
    while (result == Z_OK && filled <= limit) {
        // 100 packed bytes get room for 464, then for 992, up to one above the limit.
        if (filled == plain.size())
            plain.resize(
                std::min(limit + 1, std::max(bytes.size() * 4, plain.size() * 2) + 64)); // one more tells "too large"
        stream.next_out = Output(plain, filled);
        stream.avail_out = uInt(plain.size() - filled);
        result = ::inflate(&stream, Z_NO_FLUSH);
        // Taken from the room left, because inflateReset sets zlib's own total back to 0.
        filled = plain.size() - stream.avail_out;
        // The reset keeps the place in the input and returns Z_OK, so the loop goes on with the
        // next part. Anything else behind the end fails there as damaged.
        if (result == Z_STREAM_END && stream.avail_in > 0)
            result = ::inflateReset(&stream); // a gzip file may have several parts
    }
    ::inflateEnd(&stream);
    if (result != Z_STREAM_END || filled > limit)
        return std::nullopt;
    plain.resize(filled);
    return plain;
}

std::string Device::Md5(std::string_view bytes)
{
    return Checksum(G_CHECKSUM_MD5, bytes);
}

std::string Device::Sha256(std::string_view bytes)
{
    return Checksum(G_CHECKSUM_SHA256, bytes);
}

std::string Device::RandomBytes(size_t count)
{
    // May be called repeatedly: it returns 1 when already started, and only a negative value is a
    // failure.
    if (::sodium_init() < 0)
        throw GameError("The system has no source of random numbers");
    std::string bytes(count, '\0');
    ::randombytes_buf(bytes.data(), count);
    return bytes;
}

std::string Device::Base64(std::string_view bytes)
{
    char* const text = ::g_base64_encode(Input(bytes), bytes.size());
    const std::string encoded = text;
    ::g_free(text);
    return encoded;
}

std::optional<std::string> Device::FromBase64(std::string_view text)
{
    // Encoded text is often broken into lines; without the spaces it can be compared below.
    std::string tight;
    std::ranges::copy_if(text, std::back_inserter(tight), [](char c) { return !g_ascii_isspace(c); });
    gsize size = 0;
    guchar* const decoded = ::g_base64_decode(tight.c_str(), &size);
    const std::string bytes(reinterpret_cast<const char*>(decoded), size);
    ::g_free(decoded);
    // Only the exact form passes: "QR==" decodes to "A", which encodes to "QQ==", so it is
    // refused.
    if (Base64(bytes) != tight) // the decoder skips what it doesn't know
        return std::nullopt;
    return bytes;
}

} // namespace fernhill::engine
