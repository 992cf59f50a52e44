/*
 * Encodes sounds as Ogg Vorbis in memory, decodes them again and writes WAV files, all through
 * libsndfile. For the first two, libsndfile gets the callbacks in Access, which work on a Memory
 * instead of a file on disk. ToVorbis finally rewrites the stream numbers, so that equal sounds
 * give equal bytes. Samples alternate between left and right on libsndfile's side, while Stereo
 * keeps an array for each ear.
 */
#include "content/sound/Vorbis.h"

#include "engine/base/errors/GameError.h"

#include <ogg/ogg.h>
#include <sndfile.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <numeric>

namespace fernhill::content {

namespace {

// A file in memory, as libsndfile reads and writes one.
struct Memory {
    std::string bytes;
    size_t place = 0;
};

Memory& Of(void* memory)
{
    return *static_cast<Memory*>(memory);
}

sf_count_t Seek(sf_count_t offset, int whence, void* memory)
{
    Memory& m = Of(memory);
    const size_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? m.place : m.bytes.size();
    m.place = size_t(sf_count_t(from) + offset);
    return sf_count_t(m.place);
}

sf_count_t Read(void* to, sf_count_t count, void* memory)
{
    Memory& m = Of(memory);
    // A seek may have gone past the end, where copy would throw; with the place held back it reads
    // 0 bytes.
    const size_t read = m.bytes.copy(static_cast<char*>(to), size_t(count), std::min(m.place, m.bytes.size()));
    m.place += read;
    return sf_count_t(read);
}

sf_count_t Write(const void* from, sf_count_t count, void* memory)
{
    Memory& m = Of(memory);
    // Grows only when needed, so writing at an earlier place replaces bytes and keeps those behind
    // them. A gap left by a seek is filled with zeros.
    m.bytes.resize(std::max(m.bytes.size(), m.place + size_t(count)));
    std::memcpy(m.bytes.data() + m.place, from, size_t(count));
    m.place += size_t(count);
    return count;
}

SF_VIRTUAL_IO Access{.get_filelen = [](void* memory) { return sf_count_t(Of(memory).bytes.size()); },
                     .seek = Seek,
                     .read = Read,
                     .write = Write,
                     .tell = [](void* memory) { return sf_count_t(Of(memory).place); }};

struct Close {
    void operator()(SNDFILE* file) const { sf_close(file); }
};
using File = std::unique_ptr<SNDFILE, Close>;

void Need(const File& file, const std::string& what)
{
    // As there is no file to ask, sf_strerror gets null and tells why the last opening failed.
    if (!file)
        throw engine::GameError(what + ": " + sf_strerror(nullptr));
}

// In blocks: libsndfile keeps a whole one on the stack when it encodes.
void Write(SNDFILE* file, const Stereo& sound)
{
    constexpr size_t Block = 4096;
    std::vector<float> both;
    // The last block may be shorter: 10000 samples go out as 4096, 4096 and 1808.
    for (size_t start = 0; start < sound.Length(); start += Block) {
        both.clear();
        for (size_t i = start; i < std::min(start + Block, sound.Length()); ++i)
            both.insert(both.end(), {sound.ears[0][i], sound.ears[1][i]});
        sf_writef_float(file, both.data(), sf_count_t(both.size() / 2));
    }
}

// libsndfile numbers its streams at random, but the same content must give the same bundle.
void NumberStreamAlike(std::string& file)
{
    constexpr size_t Number = 14, Segments = 26, Header = 27;
    auto* const bytes = reinterpret_cast<unsigned char*>(file.data());
    for (size_t at = 0; at + Header <= file.size();) {
        // The sizes in the segment table follow the fixed header and add up to the body's length.
        // A page with segments of 255 and 40 bytes has a header of 29 and a body of 295, so the
        // next one begins 324 bytes on.
        const long header = long(Header) + bytes[at + Segments];
        ogg_page page{bytes + at, header, bytes + at + header,
                      std::accumulate(bytes + at + Header, bytes + at + header, 0L)};
        std::fill_n(page.header + Number, 4, uint8_t(1));
        // The checksum covers the stream's number as well, so it must be computed after the
        // change, or decoders would reject the page.
        ogg_page_checksum_set(&page);
        at += size_t(page.header_len + page.body_len);
    }
}

} // namespace

std::string ToVorbis(const Stereo& sound)
{
    Memory memory;
    SF_INFO info{.samplerate = Stereo::Rate, .channels = 2, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
    // Declared after memory, so that it is closed first if an exception ends the function: closing
    // still writes there.
    File file(sf_open_virtual(&Access, SFM_WRITE, &info, &memory));
    Need(file, "Can't write Vorbis");
    double quality = 0.3;
    sf_command(file.get(), SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    Write(file.get(), sound);
    // Closing writes out the last pages; the bytes are complete only after it.
    file.reset();
    NumberStreamAlike(memory.bytes);
    return std::move(memory.bytes);
}

Stereo FromVorbis(std::string_view bytes)
{
    Memory memory{std::string(bytes)};
    SF_INFO info{};
    const File file(sf_open_virtual(&Access, SFM_READ, &info, &memory));
    Need(file, "Can't read Vorbis");
    std::vector<float> both(size_t(info.frames) * 2);
    // Fewer frames may come than the header announced, and the sound is only as long as what was
    // read.
    both.resize(size_t(sf_readf_float(file.get(), both.data(), info.frames)) * 2);
    Stereo sound(both.size() / 2);
    for (size_t i = 0; i < both.size(); ++i)
        sound.ears[i % 2][i / 2] = both[i];
    return sound;
}

void WriteWav(const Stereo& sound, const std::string& name)
{
    SF_INFO info{.samplerate = Stereo::Rate, .channels = 2, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
    const File file(sf_open(name.c_str(), SFM_WRITE, &info));
    Need(file, "Can't write " + name);
    Write(file.get(), sound);
}

} // namespace fernhill::content
