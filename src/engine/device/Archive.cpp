#include "engine/device/Archive.h"

#include "engine/base/errors/GameError.h"
#include "engine/base/values/StableSort.h"
#include "engine/device/Files.h"

#include <cstring>
#include <fcntl.h>
#include <mutex>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>
#include <unordered_map>
#include <zlib.h>

namespace fernhill::engine {

namespace {

// The file: header, entries sorted by name, all names, then the contents, each at a multiple of 16. Small ones come
// first: they are read while a bundle is loaded, and the system maps at least 64 KB around each place that is read.
constexpr char Magic[8] = {'F', 'H', 'B', 'U', 'N', 'D', 'L', '2'};

struct Header {
    char magic[8];
    uint64_t count;
    uint64_t fileSize; // a cut-off copy is noticed when it is opened
    uint64_t checksum; // CRC-32 of all that follows the header
};

struct Entry {
    uint64_t nameAt, nameSize;
    uint64_t at, size;
};

constexpr uint64_t Aligned(uint64_t offset)
{
    return (offset + 15) & ~uint64_t(15);
}

uint64_t ChecksumOf(std::string_view file)
{
    file.remove_prefix(sizeof(Header));
    return crc32_z(0, reinterpret_cast<const Bytef*>(file.data()), file.size());
}

class MappedArchive final : public Archive {
public:
    explicit MappedArchive(const std::filesystem::path& file)
    {
        const int handle = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
        if (handle < 0)
            throw GameError("Can't open the bundle " + file.string() + ": " + std::strerror(errno));
        struct stat facts = {};
        if (::fstat(handle, &facts) == 0 && facts.st_size > 0) {
            void* start = ::mmap(nullptr, size_t(facts.st_size), PROT_READ, MAP_PRIVATE, handle, 0);
            if (start != MAP_FAILED)
                m_file = {static_cast<const char*>(start), size_t(facts.st_size)};
        }
        ::close(handle);
        if (!ReadIndex() || !PassesChecksum(facts)) {
            Unmap();
            throw GameError("The bundle " + file.string() + " is damaged or no bundle at all");
        }
        Forget(); // the checks may have read all of it
    }

    ~MappedArchive() override { Unmap(); }

    std::vector<std::string> Names() const override
    {
        std::vector<std::string> names;
        names.reserve(m_entries.size());
        for (const Entry& entry : m_entries)
            names.emplace_back(Name(entry));
        return names;
    }

    bool Has(std::string_view name) const override { return Find(name) != nullptr; }

    std::span<const std::byte> Bytes(std::string_view name) const override
    {
        const Entry* entry = Find(name);
        if (!entry)
            return {};
        return std::as_bytes(std::span(m_file.data() + entry->at, entry->size));
    }

    // The whole file, not one entry: the system may map 2 MB around each place that is read, also in the index.
    void Forget() const override { ::madvise(const_cast<char*>(m_file.data()), m_file.size(), MADV_DONTNEED); }

private:
    bool ReadIndex()
    {
        if (m_file.size() < sizeof(Header))
            return false;
        const auto& header = *reinterpret_cast<const Header*>(m_file.data());
        if (std::memcmp(header.magic, Magic, sizeof Magic) != 0 || header.fileSize != m_file.size() ||
            header.count > (m_file.size() - sizeof(Header)) / sizeof(Entry))
            return false;
        m_entries = {reinterpret_cast<const Entry*>(m_file.data() + sizeof(Header)), size_t(header.count)};
        return std::all_of(m_entries.begin(), m_entries.end(), [&](const Entry& entry) {
            return Inside(entry.nameAt, entry.nameSize) && Inside(entry.at, entry.size);
        });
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
            const std::lock_guard lock(s_mutex);
            if (s_passed.contains(facts))
                return true;
        }
        if (reinterpret_cast<const Header*>(m_file.data())->checksum != ChecksumOf(m_file))
            return false;
        // A second change within one step of the file system's clock would look the same.
        if (std::chrono::system_clock::now().time_since_epoch() - changed > std::chrono::milliseconds(100)) {
            const std::lock_guard lock(s_mutex);
            s_passed.insert(facts);
        }
        return true;
    }

    bool Inside(uint64_t at, uint64_t size) const { return at <= m_file.size() && size <= m_file.size() - at; }

    std::string_view Name(const Entry& entry) const { return m_file.substr(entry.nameAt, entry.nameSize); }

    const Entry* Find(std::string_view name) const
    {
        const auto found = std::lower_bound(m_entries.begin(), m_entries.end(), name,
                                            [&](const Entry& entry, std::string_view n) { return Name(entry) < n; });
        return found != m_entries.end() && Name(*found) == name ? &*found : nullptr;
    }

    void Unmap()
    {
        if (!m_file.empty())
            ::munmap(const_cast<char*>(m_file.data()), m_file.size());
    }

    std::string_view m_file;
    std::span<const Entry> m_entries;
};

template <class T>
void Append(std::string& out, const T& value)
{
    out.append(reinterpret_cast<const char*>(&value), sizeof value);
}

} // namespace

std::shared_ptr<const Archive> Archive::Open(const std::filesystem::path& file)
{
    return std::make_shared<MappedArchive>(file);
}

std::string_view Archive::Text(std::string_view name) const
{
    const std::span<const std::byte> bytes = Bytes(name);
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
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
    auto stored = sorted;
    StableSort(stored, {}, [](auto* entry) { return entry->second.size(); });

    std::string names;
    for (size_t i = 0; i < sorted.size(); ++i) {
        if (i > 0 && sorted[i - 1]->first == sorted[i]->first)
            throw GameError("The bundle " + file.string() + " has two entries named " + sorted[i]->first);
        names += sorted[i]->first;
    }

    uint64_t nameAt = sizeof(Header) + sorted.size() * sizeof(Entry);
    uint64_t at = Aligned(nameAt + names.size());
    std::unordered_map<std::string_view, uint64_t> places;
    std::erase_if(stored, [&](const auto* entry) { // equal contents are stored once
        if (!places.try_emplace(entry->second, at).second)
            return true;
        at = Aligned(at + entry->second.size());
        return false;
    });
    std::string index;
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
    out.resize(Aligned(out.size()));
    for (const auto* entry : stored) {
        out += entry->second;
        out.resize(Aligned(out.size()));
    }
    header.checksum = ChecksumOf(out);
    std::memcpy(out.data(), &header, sizeof header);
    Files::WriteSafely(file, out);
}

} // namespace fernhill::engine
