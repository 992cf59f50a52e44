/*
 * Reads an old preference as a number and, if that succeeds, deletes the entry and returns the
 * number; other text stays and gives an empty result.
 */
#include "services/OldPreferences.h"

#include "engine/base/values/Text.h"
#include "engine/device/Files.h"

namespace fernhill {

std::optional<double> TakeOldPreference(std::string_view key)
{
    const std::optional<double> number = engine::ParseDouble(engine::Preferences::Get(key));
    // Callers add the number to a total of their own, so leaving it here would count it again next
    // time.
    if (number)
        engine::Preferences::Delete(key);
    return number;
}

} // namespace fernhill
