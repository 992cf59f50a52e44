#pragma once

#include "engine/device/Files.h"

#include <map>
#include <mutex>

namespace fernhill::tests {

// A disk in memory that loses what was not flushed when the power goes, and can cut the power before any step.
class ForgetfulDisk final : public engine::FileSystem {
public:
    struct PowerCut {};
    using Path = std::filesystem::path;

    ForgetfulDisk() { engine::Files::SetDisk(this); }
    ~ForgetfulDisk() override { engine::Files::SetDisk(nullptr); }

    // The power goes after this many more changing steps; from then on every step throws PowerCut.
    void CutAfter(int steps)
    {
        const std::lock_guard lock(m_mutex);
        m_stepsLeft = steps;
    }
    bool HasPower()
    {
        const std::lock_guard lock(m_mutex);
        return m_stepsLeft != 0;
    }

    // What a restarted machine finds. Names not flushed with their folder are back to the old ones;
    // contents not flushed are cut in half.
    void Restart()
    {
        const std::lock_guard lock(m_mutex);
        m_names = m_safeNames;
        for (auto& [name, content] : m_names) {
            if (!content->flushed)
                content->bytes.resize(content->bytes.size() / 2);
        }
        m_stepsLeft = -1;
    }

    std::optional<std::string> Read(const Path& file) override
    {
        const std::lock_guard lock(m_mutex);
        const auto found = m_names.find(file);
        return found == m_names.end() ? std::nullopt : std::optional(found->second->bytes);
    }

    void Write(const Path& file, std::string_view bytes) override
    {
        const std::lock_guard lock(m_mutex);
        Step();
        m_names[file] = std::make_shared<Content>(std::string(bytes));
    }

    void Flush(const Path& fileOrFolder) override
    {
        const std::lock_guard lock(m_mutex);
        Step();
        if (const auto found = m_names.find(fileOrFolder); found != m_names.end()) {
            found->second->flushed = true;
            return;
        }
        std::erase_if(m_safeNames, [&](const auto& entry) { return entry.first.parent_path() == fileOrFolder; });
        for (const auto& [name, content] : m_names) {
            if (name.parent_path() == fileOrFolder)
                m_safeNames[name] = content;
        }
    }

    void Rename(const Path& from, const Path& to) override
    {
        const std::lock_guard lock(m_mutex);
        Step();
        m_names[to] = m_names.at(from);
        m_names.erase(from);
        // Many file systems bring a rename to disk on their own, before the content it names.
        m_safeNames[to] = m_names[to];
    }

    void Remove(const Path& file) override
    {
        const std::lock_guard lock(m_mutex);
        Step();
        m_names.erase(file);
    }

    std::vector<Path> List(const Path& folder) override
    {
        const std::lock_guard lock(m_mutex);
        std::vector<Path> files;
        for (const auto& [name, content] : m_names) {
            if (name.parent_path() == folder)
                files.push_back(name);
        }
        return files;
    }

private:
    struct Content {
        std::string bytes;
        bool flushed = false;
    };

    void Step()
    {
        if (m_stepsLeft == 0)
            throw PowerCut();
        if (m_stepsLeft > 0)
            --m_stepsLeft;
    }

    std::mutex m_mutex;   // saves are written by other threads
    int m_stepsLeft = -1; // -1: the power stays
    std::map<Path, std::shared_ptr<Content>> m_names, m_safeNames;
};

} // namespace fernhill::tests
