/*
 * Asks fontconfig for the system's fonts and stops with advice for the player when there are none.
 */
#include "engine/draw/Fonts.h"

#include "engine/base/errors/PlayerError.h"

#include <fontconfig/fontconfig.h>

namespace fernhill::engine {

void RequireFonts()
{
    // Null stands for fontconfig's current configuration, which is loaded if necessary.
    const FcFontSet* const fonts = FcConfigGetFonts(nullptr, FcSetSystem);
    if (!fonts || fonts->nfont == 0)
        throw PlayerError("No fonts were found",
                          "Please install the fonts Quicksand and Noto Sans, then start Fernhill again.",
                          "Debian: fonts-quicksand, fonts-noto-core");
}

} // namespace fernhill::engine
