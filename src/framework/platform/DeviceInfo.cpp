/*
 * Rates the device by its graphics chip, processor, memory and screen. The constructor first
 * grades the memory, then reads the maker from the graphics name, and picks the level by Adreno
 * number or, without one, by the other measurements. Vendor rules may then raise the level, and
 * little memory finally overrules everything. The order matters, as each step reads fields that an
 * earlier one has set.
 */
#include "framework/platform/DeviceInfo.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"
#include "engine/device/Device.h"
#include "framework/Engine.h"

namespace fernhill {

namespace {

constexpr std::string_view LevelNames[] = {"High", "Medium", "Low", "VeryLow"};

bool HasOneOf(std::string_view text, std::initializer_list<std::string_view> parts)
{
    return std::ranges::any_of(parts, [&](std::string_view part) { return text.find(part) != text.npos; });
}

} // namespace

// Leaves model, brand and product empty, so no vendor rule applies to a device measured here.
DeviceInfo::DeviceInfo()
    : DeviceInfo(Hardware{
          .processorType = Device::ProcessorName(),
          .graphicsDeviceName = Device::GraphicsName(),
          .operatingSystem = Device::System(),
          .processorCount = Device::ProcessorCount(),
          .processorFrequency = Device::ProcessorMhz(),
          .systemMemorySize = Device::MemoryMb(),
          .screenHeight = Device::DisplayHeight(),
      })
{
}

DeviceInfo::DeviceInfo(const Hardware& hardware)
    : processorFrequency(hardware.processorFrequency),
      systemMemorySize(hardware.systemMemorySize),
      processorCount(hardware.processorCount),
      model(ToLower(hardware.model)),
      brand(ToLower(hardware.brand)),
      product(ToLower(hardware.product))
{
    const auto log = [](std::string_view text) { Log::Info("DeviceInfo", text); };
    log("processorType = " + hardware.processorType);
    log("processorCount  = " + ToText(processorCount));
    log("graphicsDeviceName  = " + hardware.graphicsDeviceName);
    log("processorFrequency = " + ToText(processorFrequency));
    log("operatingSystem  = " + hardware.operatingSystem);
    log("systemMemorySize  = " + ToText(systemMemorySize));
    log("screenHeight = " + ToText(hardware.screenHeight));

    // 1499 MB is Low, 1500 to 2099 is Medium, 2100 and more is High. OtherLevel reads this, so it
    // comes first.
    Memory = systemMemorySize < 1500   ? MemoryLevel::Low
             : systemMemorySize < 2100 ? MemoryLevel::Medium
                                       : MemoryLevel::High;
    ReadGraphicsName(hardware.graphicsDeviceName);
    Performance = adrenoGpu ? AdrenoLevel() : OtherLevel(hardware.screenHeight);

    if (brand == "huawei" || brand == "honor") {
        if (HasOneOf(model, {"vtr", "vky", "duk", "stf"}))
            Performance = PerformanceLevel::High;
        // Also true when the level was High already, as for the models above.
        expfHuawei = BecomesHigh();
    }
    if (brand == "samsung" && !adrenoGpu)
        expfSamsung = BecomesHigh();
    // Comes last, so that not even a strong chip or a vendor rule outweighs scarce memory.
    if (Memory == MemoryLevel::Low)
        Performance = PerformanceLevel::VeryLow;
    log("Performance  = " + std::string(LevelNames[size_t(Performance)]));
}

void DeviceInfo::ReadGraphicsName(const std::string& name)
{
    struct Maker {
        GPUCompany company;
        std::initializer_list<std::string_view> names;
    };
    static constexpr Maker makers[] = {
        {GPUCompany::Adreno, {"adreno"}},     {GPUCompany::Mali, {"mali"}},
        {GPUCompany::PowerVR, {"powervr"}},   {GPUCompany::Intel, {"intel"}},
        {GPUCompany::AMD, {"amd", "radeon"}}, {GPUCompany::Nvdia, {"nvidia", "geforce"}}};
    const std::string lower = ToLower(name);
    // The first maker with a matching name wins; a name that matches none gives Other.
    const auto maker = std::ranges::find_if(makers, [&](const Maker& m) { return HasOneOf(lower, m.names); });
    gpuCompany = maker == std::end(makers) ? GPUCompany::Other : maker->company;
    if (gpuCompany != GPUCompany::Adreno)
        return;

    // Searches from the word "adreno" on, so digits before it don't count: "Adreno (TM) 640" gives
    // 640.
    const size_t start = lower.find_first_of("0123456789", lower.find("adreno"));
    // Without a number adrenoGpu stays 0, and the constructor turns to OtherLevel. The name is
    // kept for a look at it.
    if (start == lower.npos)
        adrenoGpuNameError = name;
    else
        adrenoGpu = ParseInt(lower.substr(start, lower.find_first_not_of("0123456789", start) - start)).value_or(0);
}

DeviceInfo::PerformanceLevel DeviceInfo::AdrenoLevel() const
{
    using enum PerformanceLevel;
    if (adrenoGpu >= 600) {
        // Within these series the last two digits decide: 640 gives 40 and High, 618 gives 18 and
        // Medium, 605 gives 5 and Low.
        const int generation = adrenoGpu % 100;
        return generation >= 30 ? High : generation >= 10 ? Medium : Low;
    }
    // 530 is High, 512 is Medium, 506 is Low and 505 is VeryLow.
    if (adrenoGpu >= 500)
        return adrenoGpu > 529 ? High : adrenoGpu >= 510 ? Medium : adrenoGpu >= 506 ? Low : VeryLow;
    if (adrenoGpu >= 400)
        return adrenoGpu == 430 ? Medium : adrenoGpu >= 410 ? Low : VeryLow;
    return adrenoGpu == 330 ? Low : VeryLow;
}

DeviceInfo::PerformanceLevel DeviceInfo::OtherLevel(int screenHeight) const
{
    using enum PerformanceLevel;
    // These makers count as strong whatever the other numbers say.
    if (gpuCompany == GPUCompany::Intel || gpuCompany == GPUCompany::AMD || gpuCompany == GPUCompany::Nvdia)
        return High;
    if (processorCount < 4)
        return VeryLow;
    // All three must hold: 2000 MHz, 1080 pixels and 3000 MB give Medium, the best level this
    // method has for the remaining makers.
    if (processorFrequency >= 1951 && screenHeight > 1000 && Memory == MemoryLevel::High)
        return Medium;
    if (processorFrequency < 1451 || screenHeight < 701 || Memory == MemoryLevel::Low)
        return VeryLow;
    return Low;
}

// The graphics names of some makers say too little; their many-cored phones are strong.
bool DeviceInfo::BecomesHigh()
{
    // Raises the level or leaves it alone, never lowers it.
    if (systemMemorySize >= 3501 && processorFrequency >= 1951 && processorCount > 7)
        Performance = PerformanceLevel::High;
    return Performance == PerformanceLevel::High;
}

} // namespace fernhill
