#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"
#include "framework/wiring/SingletonClass.h"

#include <cstdint>
#include <string>

namespace fernhill {

// The device's performance level, measured once: weak devices get a lower resolution and fewer effects.
class DeviceInfo : public SingletonClass<DeviceInfo> {
public:
    enum class PerformanceLevel : int32_t { High, Medium, Low, VeryLow }; // a larger one is a weaker device
    enum class MemoryLevel : int32_t { High, Medium, Low };
    enum class GPUCompany : int32_t { Adreno, Mali, PowerVR, Intel, AMD, Nvdia, Other };

    struct Hardware {
        std::string processorType, graphicsDeviceName, operatingSystem;
        int processorCount = 0, processorFrequency = 0; // MHz
        int systemMemorySize = 0;                       // MB
        int screenHeight = 0;                           // pixels
        std::string model, brand, product;              // phones only
    };

    DeviceInfo(); // measures this device
    explicit DeviceInfo(const Hardware& hardware);

    PerformanceLevel Performance = PerformanceLevel::High;
    MemoryLevel Memory = MemoryLevel::High;
    GPUCompany gpuCompany = GPUCompany::Other;
    int adrenoGpu = 0; // 640 for an Adreno 640
    std::string adrenoGpuNameError;
    int processorFrequency = 0, systemMemorySize = 0, processorCount = 0;
    std::string model, brand, product;
    bool expfHuawei = false, expfSamsung = false; // a vendor rule set the level

    bool AffordsMapEffects() const { return systemMemorySize >= 4096; }

private:
    friend ENUM_NAMES(PerformanceLevel, High, Medium, Low, VeryLow)
    void ReadGraphicsName(const std::string& name);
    PerformanceLevel AdrenoLevel() const;
    PerformanceLevel OtherLevel(int screenHeight) const;
    bool BecomesHigh();
};

} // namespace fernhill
