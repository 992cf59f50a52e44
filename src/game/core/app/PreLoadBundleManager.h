#pragma once

#include "engine/base/calls/Ref.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <string>
#include <vector>

namespace fernhill {

// Prefetches the bundles that the map's table lists, on Wi-Fi only: on request and at every level-up.
class PreLoadBundleManager final : public Single<PreLoadBundleManager>, public Object {
public:
    PreLoadBundleManager();

    void CheckPreLoadBundles();

private:
    std::vector<std::string> m_needPreLoadBundles;
};

} // namespace fernhill
