#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"

#include <string>
#include <string_view>
#include <vector>

namespace fernhill {

enum class RemoteServerType { Local, Test, Release };

// The interface through which the application and its states load asset bundles; the bundles room installs the real
// one. This base class is the null version: every bundle counts as loaded.
class BundleService {
public:
    struct Request {
        std::string bundle;
        bool autoLoadAtlas = true;
        std::string group;                     // the requester's name
        Callback<const std::string&> onStart;  // gets the bundle's name; not called for a refused request
        Callback<const std::string&> onLoaded; // in a later frame
        Callback<const std::string&> onFailed; // instead of onLoaded, when it is missing or damaged
    };

    virtual ~BundleService() = default;

    virtual Task<> Init(RemoteServerType, std::string bestUrl, std::vector<std::string> backupUrls);

    virtual bool HasLoaded(std::string_view) const { return true; }
    virtual void Load(Request) {}
    virtual void UnLoad(std::string_view) {}
    virtual void StartPreDownload(std::string_view) {} // prefetches the group's bundles

    virtual bool NeedsForceUpgrade() const { return false; } // some bundles are too old for this program
    virtual Task<> ForceUpgrade();                           // ends when it is done or has failed

    // Raised for every requested bundle, before the request's own callback.
    Signal<const std::string&> OnBundleComplete;
};

} // namespace fernhill
