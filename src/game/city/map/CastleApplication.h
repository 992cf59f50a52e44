#pragma once

#include "engine/base/calls/Callback.h"
#include "engine/base/calls/Ref.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <vector>

namespace fernhill {

class GameSession;

// The town's context: its per-frame tick and the logical screen size.
class CastleApplication final : public Single<CastleApplication>, public Object {
public:
    void DoUpdate(); // every frame while no board covers the map

    // The screen, scaled to the design height.
    static int Height();

    bool LoadingFinished = false; // the first map has been entered

    // --- Nobody uses these yet: for code beside the town that is called once a frame, and sharp pixels.
    static int Width();
    void AddUpdateAction(Callback<> action) { m_updateActions.push_back(std::move(action)); }
    void RemoveUpdateAction(const Callback<>& action); // the first equal one
    // To whole screen pixels: x towards zero, y downwards.
    static float SnapX(float x);
    static float SnapY(float y);
    static const InstancePtr<CastleApplication>& Singleton() { return Instance; }

private:
    std::vector<Callback<>> m_updateActions;
};

// The town's start-up.
struct GameInit {
    static constexpr int Screen_DesignW = 1080, Screen_DesignH_Map = 2400, Screen_DesignH_Game = 2400;

    static void InitOnGameStart(GameSession& session); // builds the town's managers in their order
};

} // namespace fernhill
