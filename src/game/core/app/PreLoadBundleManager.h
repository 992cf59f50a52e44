#pragma once

#include "engine/base/Ref.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <string>
#include <vector>

namespace fernhill {

// Fetches bundles that the map's table lists before they are needed, on Wi-Fi only: when it is asked to look, and
// whenever the player rises a level.
class PreLoadBundleManager final : public Single<PreLoadBundleManager>, public Object {
public:
    PreLoadBundleManager();

    void CheckPreLoadBundles();

private:
    std::vector<std::string> m_needPreLoadBundles;
};

} // namespace fernhill
