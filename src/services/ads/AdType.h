#pragma once

#include "engine/base/records/Record.h"

namespace fernhill {

// Insert is an interstitial, Video a rewarded video.
enum class AdType { Insert, Banner, Video, Native };
ENUM_NAMES(AdType, Insert, Banner, Video, Native)

} // namespace fernhill
