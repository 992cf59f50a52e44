/*
 * Starts the platform's review dialogue if there is one. A standard exception at the start is
 * logged and goes no further, so callers must not count on an answer.
 */
#include "game/shop/visits/GpInAppRate.h"

#include "engine/base/errors/Log.h"

namespace fernhill {

void GpInAppRate::LaunchReview(Callback<bool> onResult)
{
    constexpr char Tag[] = "GpInAppRate";
    if (!StoreReview::Instance)
        return Log::Warning(Tag, "In-App Review is only available on Android platform.");
    try {
        StoreReview::Instance->LaunchReviewFlow(std::move(onResult));
    } catch (const std::exception& error) {
        Log::Error(Tag, std::string("Failed to launch in-app review: ") + error.what());
    }
}

} // namespace fernhill
