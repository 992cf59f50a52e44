#pragma once

#include "engine/base/time/DateTime.h"
#include "engine/scene/Camera.h"
#include "framework/Engine.h"

#include <string>

namespace fernhill {

// Global state of this run, and a few facts about the player that belong to no feature.
struct GlobalVars {
    // --- The fixed nodes of the game's scene, known when the first state has loaded
    static inline Ref<Node> matchRoot, mergeRoot;
    static inline Ref<Camera> cameraMatch, cameraGame, cameraUI;
    static inline Ref<Node> uiPopUpRenderNode, uiHudRenderNode, uiNormalRenderNode, uiMapViewRenderNode;

    // --- What is going on
    enum class TAppFlow { LoginScreen, Map, GameMode_Normal };
    static TAppFlow CurAppFlow() { return m_flow; }
    static void SetCurAppFlow(TAppFlow flow); // on the map, the interface is drawn over the map camera's picture
    static inline bool IsLoading = false;     // a curtain covers the screen

    // Where the purchase that runs was started, "HUD" or "PlayMerge", for analytics.
    static inline std::string PurchaseSource;

    // --- The player's second pair of switches, beside GameApp's: a sound needs both. Until they are read, they are on.
    static inline bool UseSFX = true, UseMusic = true;
    static void LoadLocalData();

    // --- Seconds in the foreground on this login day
    static int PlayTime();
    static void RefreshPlayTime();      // adds what passed since the last mark
    static void RefreshCheckPlayTime(); // marks where time in the foreground begins
    static void StopPlayTime();         // adds it; what follows doesn't count until the next mark

    // --- Whether offers treat the player as one who pays. Undecided players count so; the first decision holds.
    static bool IsPurchaseUser();
    static void SetIsPurchaseUser(bool pays);
    static void PurchaseCheck(); // clears the paying-player flag after some days without a purchase

    static bool ResetContainerBagPerDay(); // the board has done its daily reset of the producers' bag
    static void SetResetContainerBagPerDay(bool done);

    static std::string GetDeviceId();

    // --- Nobody uses these yet: for code that must not save while data is wiped, and play-time statistics.
    static DateTime TimeNow();         // the device's clock
    static bool IsClearingData();      // DataWipe has run: nothing is saved any more
    static void TryLogPlayTimeEvent(); // reports each milestone once a day

private:
    static inline TAppFlow m_flow = TAppFlow::LoginScreen;
};

} // namespace fernhill
