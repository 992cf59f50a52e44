#pragma once

#include "engine/base/calls/Ref.h"
#include "framework/Engine.h"

#include <string>
#include <string_view>

namespace fernhill {

// A provider of remote flags: values by which operators tune the game from a server.
class CloudFlagInterface : public Object {
public:
    virtual int GetIntFlag(std::string_view key, int defaultValue) = 0;
    virtual std::string GetStringFlag(std::string_view key) = 0;
    virtual void Update() {}
};

// Reads the remote flags. Without a provider, numbers are the default and texts are empty.
class CloudFlag {
public:
    static void Load(Ref<CloudFlagInterface> provider); // replaces the previous provider

    static int GetInt(std::string_view key, int defaultValue = 0);
    static std::string GetString(std::string_view key);
    static void Update();
};

} // namespace fernhill
