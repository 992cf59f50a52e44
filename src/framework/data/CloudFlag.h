#pragma once

#include "engine/base/Ref.h"
#include "framework/Engine.h"

#include <string>
#include <string_view>

namespace fernhill {

// Who knows the values by which operators tune the game from afar.
class CloudFlagInterface : public Object {
public:
    virtual int GetIntFlag(std::string_view key, int defaultValue) = 0;
    virtual std::string GetStringFlag(std::string_view key) = 0;
    virtual void Update() {}
};

// Those values for everybody else. Without a provider there are none: numbers are the default, texts are empty.
class CloudFlag {
public:
    static void Load(Ref<CloudFlagInterface> provider); // instead of an earlier one

    static int GetInt(std::string_view key, int defaultValue = 0);
    static std::string GetString(std::string_view key);
    static void Update();
};

} // namespace fernhill
