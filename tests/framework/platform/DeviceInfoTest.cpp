/*
 * Feeds hardware data to DeviceInfo and compares the performance level it works out. Many rows
 * differ from a neighbour in just one or two values, so a row that fails points to the rule behind
 * it: graphics chip, memory, cores, clock speed, brand or model.
 */
#include "framework/platform/DeviceInfo.h"

#include <gtest/gtest.h>

namespace fernhill::tests {

TEST(DeviceInfo, KnowsHowStrongADeviceIs)
{
    using enum DeviceInfo::PerformanceLevel;
    struct Case {
        const char* graphics;
        int memory, cores, megahertz;
        const char *brand, *model;
        DeviceInfo::PerformanceLevel level;
    };
    // For the Mali-G72 with 4000 MB, 8 cores at 2000 MHz give Medium, 1800 MHz give Low and 2
    // cores give VeryLow, while the brand Samsung lifts the first of these to High. The last row
    // is High even with 4 cores at 1200 MHz.
    const Case cases[] = {
        {"Adreno (TM) 640", 8000, 8, 2800, "", "", High},
        {"Adreno (TM) 640", 1400, 8, 2800, "", "", VeryLow}, // too little memory for anything
        {"Adreno (TM) 650", 8000, 8, 2800, "", "", High},
        {"Adreno (TM) 618", 4000, 8, 2200, "", "", Medium},
        {"Adreno (TM) 605", 4000, 8, 1800, "", "", Low},
        {"Adreno (TM) 506", 4000, 8, 2000, "", "", Low},
        {"Adreno (TM) 505", 4000, 8, 1400, "", "", VeryLow},
        {"Adreno (TM) 430", 4000, 8, 2000, "", "", Medium},
        {"Adreno (TM) 330", 4000, 4, 2200, "", "", Low},
        {"Mali-G72", 4000, 8, 2000, "other", "", Medium},
        {"Mali-G72", 4000, 8, 1800, "other", "", Low},
        {"Mali-G72", 4000, 2, 2000, "other", "", VeryLow},
        {"Mali-G72", 4000, 8, 2000, "Samsung", "", High},
        {"Mali-G71", 3000, 8, 1800, "HONOR", "STF-L09", High},
        {"Mali-G71", 4000, 8, 1800, "HONOR", "BKL-L09", Low},
        {"NVIDIA GeForce RTX", 16000, 16, 4000, "", "", High},
        {"NVIDIA T400", 16000, 16, 4000, "", "", High},
        {"Mesa Intel(R) UHD Graphics", 8000, 4, 1200, "", "", High},
    };
    for (const Case& c : cases) {
        // The screen height is the same for all rows, so it explains no difference between their
        // levels.
        const DeviceInfo info({.graphicsDeviceName = c.graphics,
                               .processorCount = c.cores,
                               .processorFrequency = c.megahertz,
                               .systemMemorySize = c.memory,
                               .screenHeight = 2340,
                               .model = c.model,
                               .brand = c.brand});
        EXPECT_EQ(info.Performance, c.level)
            << c.graphics << ", " << c.memory << " MB, " << c.megahertz << " MHz, " << c.brand;
    }
}

} // namespace fernhill::tests
