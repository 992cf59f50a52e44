#include "game/core/debug/BuildVersion.h"

#include "engine/base/values/Text.h"

namespace fernhill {

std::string BuildVersion::androidVersion()
{
    return Format("{0}.{1}.{2}", Major, Minor, Patch);
}

std::string BuildVersion::gaVersionPrefix()
{
    return Format("{0}.{1}{2:00}.", Major, Minor, Patch);
}

} // namespace fernhill
