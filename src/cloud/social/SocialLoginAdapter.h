#pragma once

#include "engine/base/calls/Ref.h"
#include "framework/Engine.h"

#include <string>

namespace fernhill {

enum class SocialPlatform : int32_t { None = -1, Facebook, Apple, Google };

// One platform's way to sign in. It hands the player to SocialLoginManager and changes that one's state.
class SocialLoginAdapter : public Object {
public:
    virtual std::string Name() const = 0; // of its class; stored values are named after it
    virtual void Authorize(SocialPlatform loginType) = 0;
    virtual void CancelAuthorize() = 0;
    virtual bool IsAuthorizedValid() const = 0;
    virtual void RefreshHead() {}
    virtual std::string GetSocialLoginID() const = 0; // the backend account's name, a secret
    virtual void SaveAuthorizeState() = 0;
};

// While no platform is chosen.
class EmptyAdapter final : public SocialLoginAdapter {
public:
    std::string Name() const override { return "EmptyAdapter"; }
    void Authorize(SocialPlatform) override {}
    void CancelAuthorize() override {}
    bool IsAuthorizedValid() const override { return false; }
    std::string GetSocialLoginID() const override { return {}; }
    void SaveAuthorizeState() override {}
};

} // namespace fernhill
