/*
 * Reads a row's typed texts as whole numbers, either leniently, with 0 for other text, or by
 * refusing the command.
 */
#include "game/core/app/hubs/DevelopHub.h"

#include "engine/base/values/Text.h"

namespace fernhill {

int DevInput::Number(size_t field) const
{
    // The fallback covers only the text: a field index beyond the row's texts makes at() throw.
    return ParseInt(texts.at(field)).value_or(0);
}

int DevInput::RequiredNumber(size_t field) const
{
    if (const std::optional<int> number = ParseInt(texts.at(field)))
        return *number;
    throw DevRefusal("Type a whole number into each field.");
}

} // namespace fernhill
