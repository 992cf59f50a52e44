/*
 * Reads and writes bundle files of named byte strings. OpenArchive loads the index and the names
 * when it opens a file, checks them and the checksum, and later reads each content from the open
 * file on demand; its fields don't change after that, so threads can share it. ArchiveWriter
 * collects entries, and Write lays out the whole file in memory before saving it. Both rely on the
 * same struct layout, the machine's byte order and names sorted byte by byte.
 */
#include "engine/device/Archive.h"

#include "engine/base/errors/GameError.h"
#include "engine/base/values/StableSort.h"
#include "engine/device/Files.h"

#include <cstring>
#include <fcntl.h>
#include <mutex>
#include <span>
#include <sys/stat.h>
#include <unistd.h>
#include <unordered_map>
#include <zlib.h>

namespace fernhill::engine {

namespace {

// The file: header, entries sorted by name, all names, then the contents, each at a multiple of 16. Small ones come
// first, since they are read together while a bundle is loaded.
//
// It is read, not mapped: the system may keep 2 MB of a mapped file in the program's memory for each place that is
// read.
constexpr char Magic[8] = {'F', 'H', 'B', 'U', 'N', 'D', 'L', '2'};

struct Header {
    char magic[8];
    uint64_t count;
    uint64_t fileSize; // a cut-off copy is noticed when it is opened
    uint64_t checksum; // CRC-32 of all that follows the header
};

// Offsets count from the start of the file. Header and Entry take 32 bytes each, so with 2 entries
// the names start at 96.
struct Entry {
    uint64_t nameAt, nameSize;
    uint64_t at, size;
};

constexpr uint64_t Aligned(uint64_t offset)
{
    return (offset + 15) & ~uint64_t(15);
}

// `before` is the sum of the preceding bytes, so that a file can be summed in pieces. It starts at
// 0.
uint64_t ChecksumOf(std::string_view bytes, uint64_t before = 0)
{
    return crc32_z(before, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
}

struct OpenFile {
    explicit OpenFile(const std::filesystem::path& file) : handle(::open(file.c_str(), O_RDONLY | O_CLOEXEC))
    {
        if (handle < 0)
            throw GameError("Can't open the bundle " + file.string() + ": " + std::strerror(errno));
    }
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;
    ~OpenFile() { ::close(handle); }

    std::string Read(uint64_t at, uint64_t size) const
    {
        std::string bytes(size, '\0');
        Fill(std::span(bytes), at);
        return bytes;
    }

    // Fills all of `values` or throws. pread may give less than asked, so the loop goes on behind
    // it; it also leaves the file position alone, so that threads can read at the same time.
    template <class T>
    void Fill(std::span<T> values, uint64_t at) const
    {
        std::span<std::byte> bytes = std::as_writable_bytes(values);
        while (!bytes.empty()) {
            const ssize_t got = ::pread(handle, bytes.data(), bytes.size(), off_t(at));
            if (got < 0 && errno == EINTR)
                continue;
            if (got <= 0)
                throw GameError("A bundle can't be read any more");
            bytes = bytes.subspan(size_t(got));
            at += uint64_t(got);
        }
    }

    const int handle;
};

class OpenArchive final : public Archive {
public:
    explicit OpenArchive(const std::filesystem::path& file) : m_file(file)
    {
        struct stat facts = {};
        ::fstat(m_file.handle, &facts);
        // In this order: the checksum needs the header that ReadIndex fills and whose size it
        // compares with the file's.
        if (!ReadIndex(uint64_t(facts.st_size)) || !PassesChecksum(facts))
            throw GameError("The bundle " + file.string() + " is damaged or no bundle at all");
    }

    std::vector<std::string> Names() const override
    {
        std::vector<std::string> names;
        names.reserve(m_entries.size());
        for (const Entry& entry : m_entries)
            names.emplace_back(Name(entry));
        return names;
    }

    bool Has(std::string_view name) const override { return Find(name) != nullptr; }

    // An empty content looks like a missing one; Has tells them apart.
    std::string Read(std::string_view name) const override
    {
        const Entry* entry = Find(name);
        return entry ? m_file.Read(entry->at, entry->size) : std::string();
    }

private:
    bool ReadIndex(uint64_t fileSize)
    {
        if (fileSize < sizeof(Header))
            return false;
        m_file.Fill(std::span(&m_header, 1), 0);
        // Divides, because count * sizeof(Entry) could overflow. This also keeps the resize below
        // within the size of the file.
        if (std::memcmp(m_header.magic, Magic, sizeof Magic) != 0 || m_header.fileSize != fileSize ||
            m_header.count > (fileSize - sizeof(Header)) / sizeof(Entry))
            return false;

        m_entries.resize(m_header.count);
        m_file.Fill(std::span(m_entries), sizeof(Header));
        uint64_t namesEnd = NamesAt();
        for (const Entry& entry : m_entries) {
            // Subtracts, because at + size could overflow and seem to fit.
            const auto isInside = [&](uint64_t at, uint64_t size) { return at <= fileSize && size <= fileSize - at; };
            if (entry.nameAt < NamesAt() || !isInside(entry.nameAt, entry.nameSize) || !isInside(entry.at, entry.size))
                return false;
            // The file doesn't store where the names end, so the farthest one tells.
            namesEnd = std::max(namesEnd, entry.nameAt + entry.nameSize);
        }
        m_names = m_file.Read(NamesAt(), namesEnd - NamesAt());
        return true;
    }

    // A restarted game opens all its bundles again: one that has passed is read again only if it has changed.
    bool PassesChecksum(const struct stat& file) const
    {
        static std::mutex s_mutex;
        static std::set<std::tuple<dev_t, ino_t, off_t, std::chrono::nanoseconds>> s_passed;
        const std::chrono::nanoseconds changed =
            std::chrono::seconds(file.st_ctim.tv_sec) + std::chrono::nanoseconds(file.st_ctim.tv_nsec);
        const std::tuple facts(file.st_dev, file.st_ino, file.st_size, changed);
        {
            // Not held while the file is read: two threads may check the same bundle at once, with
            // the same result.
            const std::lock_guard lock(s_mutex);
            if (s_passed.contains(facts))
                return true;
        }
        std::string piece(256 << 10, '\0');
        uint64_t checksum = 0;
        for (uint64_t at = sizeof(Header); at < m_header.fileSize; at += piece.size()) {
            // Only the last piece is shorter: 600 KB are read as 256, 256 and 88.
            piece.resize(std::min(piece.size(), m_header.fileSize - at));
            m_file.Fill(std::span(piece), at);
            checksum = ChecksumOf(piece, checksum);
        }
        if (checksum != m_header.checksum)
            return false;
        // A second change within one step of the file system's clock would look the same.
        if (std::chrono::system_clock::now().time_since_epoch() - changed > std::chrono::milliseconds(100)) {
            const std::lock_guard lock(s_mutex);
            s_passed.insert(facts);
        }
        return true;
    }

    uint64_t NamesAt() const { return sizeof(Header) + m_entries.size() * sizeof(Entry); }

    std::string_view Name(const Entry& entry) const
    {
        return std::string_view(m_names).substr(entry.nameAt - NamesAt(), entry.nameSize);
    }

    // Binary search, so the entries have to lie in the order of their names as `<` sees it, which
    // is how Write sorts them.
    const Entry* Find(std::string_view name) const
    {
        const auto found = std::lower_bound(m_entries.begin(), m_entries.end(), name,
                                            [&](const Entry& entry, std::string_view n) { return Name(entry) < n; });
        return found != m_entries.end() && Name(*found) == name ? &*found : nullptr;
    }

    const OpenFile m_file;
    Header m_header = {};
    std::vector<Entry> m_entries;
    std::string m_names;
};

template <class T>
void Append(std::string& out, const T& value)
{
    out.append(reinterpret_cast<const char*>(&value), sizeof value);
}

} // namespace

std::shared_ptr<const Archive> Archive::Open(const std::filesystem::path& file)
{
    return std::make_shared<OpenArchive>(file);
}

void ArchiveWriter::Add(std::string name, std::string bytes)
{
    m_entries.emplace_back(std::move(name), std::move(bytes));
}

void ArchiveWriter::Write(const std::filesystem::path& file) const
{
    std::vector<const std::pair<std::string, std::string>*> sorted;
    for (const auto& entry : m_entries)
        sorted.push_back(&entry);
    std::sort(sorted.begin(), sorted.end(), [](auto* a, auto* b) { return a->first < b->first; });
    // `sorted` is the order of the index, `stored` that of the contents. Equal sizes stay sorted
    // by name, so the order of Add calls doesn't change the file.
    auto stored = sorted;
    StableSort(stored, {}, [](auto* entry) { return entry->second.size(); });

    std::string names;
    for (size_t i = 0; i < sorted.size(); ++i) {
        // Equal names are neighbours now. Nothing has been written yet, so an existing file stays
        // as it was.
        if (i > 0 && sorted[i - 1]->first == sorted[i]->first)
            throw GameError("The bundle " + file.string() + " has two entries named " + sorted[i]->first);
        names += sorted[i]->first;
    }

    uint64_t nameAt = sizeof(Header) + sorted.size() * sizeof(Entry);
    // Two names "a" and "bc" would fill bytes 96 to 98, so the first content goes to 112. If it
    // has 5 bytes, the next goes to Aligned(117) = 128.
    uint64_t at = Aligned(nameAt + names.size());
    std::unordered_map<std::string_view, uint64_t> places;
    std::erase_if(stored, [&](const auto* entry) { // equal contents are stored once
        if (!places.try_emplace(entry->second, at).second)
            return true;
        at = Aligned(at + entry->second.size());
        return false;
    });
    std::string index;
    // In the order in which the names were joined, since nameAt only adds up their sizes.
    for (const auto* entry : sorted) {
        Append(index, Entry{nameAt, entry->first.size(), places.at(entry->second), entry->second.size()});
        nameAt += entry->first.size();
    }

    Header header = {.count = sorted.size(), .fileSize = at};
    std::memcpy(header.magic, Magic, sizeof Magic);
    std::string out;
    out.reserve(at);
    Append(out, header);
    out += index;
    out += names;
    // Padded with zeros by the same rounding as above, so that each content lands at its offset
    // and `out` ends at fileSize.
    out.resize(Aligned(out.size()));
    for (const auto* entry : stored) {
        out += entry->second;
        out.resize(Aligned(out.size()));
    }
    // Sums the finished bytes behind the header, so the header can be filled in afterwards.
    header.checksum = ChecksumOf(std::string_view(out).substr(sizeof header));
    std::memcpy(out.data(), &header, sizeof header);
    Files::WriteSafely(file, out);
}

} // namespace fernhill::engine
