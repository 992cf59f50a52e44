/*
 * Builds property maps from lists of pairs, and turns a value into text by the type its variant
 * holds.
 */
#include "services/analytics/AnalyticsData.h"

#include "engine/base/values/Text.h"

namespace fernhill {

AnalyticsData Properties(std::initializer_list<std::pair<const char*, AnalyticsValue>> properties)
{
    AnalyticsData data;
    // Assignment lets a later pair replace an earlier one of the same name.
    for (const auto& [name, value] : properties)
        data[name] = value;
    return data;
}

std::string AnalyticsText(const AnalyticsValue& value)
{
    return std::visit(
        []<class T>(const T& held) {
            if constexpr (std::is_same_v<T, std::vector<std::string>>)
                return Join(held, ",");
            else
                return TextArg(held).Text();
        },
        value);
}

} // namespace fernhill
