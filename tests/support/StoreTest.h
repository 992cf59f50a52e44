#pragma once

#include "engine/device/Files.h"
#include "framework/save/DB.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace fernhill::tests {

// Leaves flushing to the system: quick, and safe from all but a power cut.
class QuickDisk final : public FileSystem {
public:
    QuickDisk() { Files::SetDisk(this); }
    ~QuickDisk() override { Files::SetDisk(nullptr); }
    void Flush(const std::filesystem::path&) override {}
};

// An empty save store in a folder of its own.
class StoreTest : public testing::Test {
protected:
    StoreTest()
    {
        ::setenv("FERNHILL_USER", m_folder.Path().c_str(), 1);
        DB::Init();
    }
    ~StoreTest() override
    {
        DB::OnIOError = nullptr;
        DB::OnSecurityError = nullptr;
        ::unsetenv("FERNHILL_USER");
    }

    // What the next start of the program finds.
    static void Restart() { DB::Init(); }

    const TemporaryFolder m_folder;
    QuickDisk m_disk;
};

} // namespace fernhill::tests
