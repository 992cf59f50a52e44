#pragma once

#include "engine/device/Sound.h"
#include "framework/app/AppLoader.h"

namespace fernhill {

// Starts the game: with all its rooms, on this build's terms.
class MergeLoader final : public AppLoader {
public:
    explicit MergeLoader(Sound& sound, bool offersLessons = true); // without, they all count as finished

private:
    COMPONENT(MergeLoader, AppLoader)
    std::unique_ptr<GameApp> CreateApp() override;
    void OnFocus(bool focused) override;

    Sound& m_sound;
    bool m_offersLessons;
};

} // namespace fernhill
