/*
 * Builds a throwaway folder of bundles, either empty or mirrored from another folder through
 * symlinks, and lets a test rewrite single bundles in it. The structure and the manifest are read
 * once and then kept in memory. Put packs the archive, hashes the written file and saves both
 * records, so its order of steps matters.
 */
#pragma once

#include "bundles/network/BundleRecords.h"
#include "engine/device/Archive.h"
#include "engine/device/Files.h"
#include "engine/device/Hash.h"
#include "support/TemporaryFolder.h"

#include <map>

namespace fernhill::tests {

// A folder of compiled content whose bundles a test changes, with a structure and a manifest that follow.
class TestPackage {
public:
    TestPackage() = default;

    // It starts with links to the files of another one.
    explicit TestPackage(const std::filesystem::path& other)
    {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(other)) {
            const std::filesystem::path here = Path() / entry.path().lexically_relative(other);
            // The iterator names a folder before its contents, so the parent of each link exists
            // by then. The cast gives both branches the type void, as create_symlink returns
            // nothing.
            entry.is_directory() ? void(create_directory(here)) : create_symlink(entry.path(), here);
        }
        ReadJson(Files::Read(other / BundleStructure::FileName).value(), m_structure);
        ReadJson(Files::Read(other / BundleVersion::ManifestName).value(), m_manifest);
    }

    const std::filesystem::path& Path() const { return m_folder.Path(); }
    std::filesystem::path FileOf(const std::string& bundle) const { return m_folder / (bundle + BundleFileEnding); }
    // The bundle has to be in the manifest, since the result of Find is used unchecked.
    std::string HashOf(const std::string& bundle) const { return m_manifest.Find(bundle)->hash128; }

    // Adds or replaces entries of a bundle, which may be a new one.
    void Put(const std::string& bundle, std::map<std::string, std::string> entries)
    {
        if (m_manifest.Find(bundle)) {
            const auto old = Archive::Open(FileOf(bundle));
            // emplace leaves a name alone that is already there, so the caller's entries win: x
            // given anew over an old x and y ends as the new x and the old y.
            for (const std::string& name : old->Names())
                entries.emplace(name, old->Read(name));
        } else {
            // Only a new bundle gets a row here, with a fixed size instead of the archive's own.
            m_structure.Bunldes.push_back({.name = bundle, .fileSize = 100, .local = true});
        }
        ArchiveWriter archive;
        for (const auto& [name, bytes] : entries)
            archive.Add(name, bytes);
        std::filesystem::create_directories(FileOf(bundle).parent_path());
        archive.Write(FileOf(bundle));

        // The hash is taken from the file as it lies on disk, so this has to follow the write.
        m_manifest.Set({.bundle = bundle, .hash128 = Hash128(Files::Read(FileOf(bundle)).value())});
        Files::WriteSafely(m_folder / BundleStructure::FileName, ToRecordJson(m_structure));
        Files::WriteSafely(m_folder / BundleVersion::ManifestName, ToRecordJson(m_manifest));
    }

private:
    TemporaryFolder m_folder;
    BundleStructure m_structure;
    BundleVersion m_manifest;
};

// Sets an environment variable while it lives.
class ScopedVariable {
public:
    ScopedVariable(const char* name, const std::string& value) : m_name(name) { ::setenv(name, value.c_str(), 1); }
    ~ScopedVariable() { ::unsetenv(m_name); }
    ScopedVariable(const ScopedVariable&) = delete;
    ScopedVariable& operator=(const ScopedVariable&) = delete;

private:
    // Just the pointer is kept, so the name has to outlive this object, as a literal does.
    const char* m_name;
};

} // namespace fernhill::tests
