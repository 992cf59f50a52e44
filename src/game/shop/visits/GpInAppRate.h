#pragma once

#include "engine/base/calls/Callback.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// A store's own review dialogue. A platform that has one creates its subclass at the start; a desktop has none.
class StoreReview : public Single<StoreReview> {
public:
    virtual ~StoreReview() = default;
    virtual void LaunchReviewFlow(Callback<bool> onResult) = 0; // calls back once, with whether it succeeded
};

struct GpInAppRate {
    // Without a store review, or when it fails to start, this is logged and `onResult` never runs.
    static void LaunchReview(Callback<bool> onResult);
};

} // namespace fernhill
