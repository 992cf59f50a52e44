#pragma once

#include "engine/base/Signal.h"
#include "engine/base/Task.h"
#include "framework/Engine.h"

#include <string>
#include <string_view>
#include <vector>

namespace fernhill {

enum class RemoteServerType { Local, Test, Release };

// What the application and its states ask of the asset bundles; the bundles room puts its own in this one's place.
// Here there are none: everything counts as loaded.
class BundleService {
public:
    struct Request {
        std::string bundle;
        bool autoLoadAtlas = true;
        std::string group;                     // who asks
        Callback<const std::string&> onStart;  // with the bundle's name; not when it is refused
        Callback<const std::string&> onLoaded; // in a later frame
        Callback<const std::string&> onFailed; // instead of onLoaded, when it is missing or damaged
    };

    virtual ~BundleService() = default;

    virtual Task<> Init(RemoteServerType, std::string bestUrl, std::vector<std::string> backupUrls);

    virtual bool HasLoaded(std::string_view) const { return true; }
    virtual void Load(Request) {}
    virtual void UnLoad(std::string_view) {}
    virtual void StartPreDownload(std::string_view) {} // what this group may need later

    virtual bool NeedsForceUpgrade() const { return false; } // some bundles are too old for this program
    virtual Task<> ForceUpgrade();                           // ends when it is done or has failed

    // Every bundle that was asked for, by whomever, before its own callback.
    Signal<const std::string&> OnBundleComplete;
};

} // namespace fernhill
