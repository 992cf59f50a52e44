#pragma once

#include "engine/base/values/Random.h"
#include "framework/Engine.h"
#include "framework/wiring/SingletonClass.h"

#include <string>
#include <string_view>

namespace fernhill {

// Chooses a loading screen's tip: the characters whom the player has met take turns.
class LoadingTextManager final : public SingletonClass<LoadingTextManager> {
public:
    std::string GetLoadingText(); // empty until the player has met one

private:
    std::string _GetLoadingText(); // the text's key

    Random random{Random::Shared().Bits()};
};

} // namespace fernhill
