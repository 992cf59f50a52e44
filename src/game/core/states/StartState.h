#pragma once

#include "framework/states/State.h"

namespace fernhill {

// The first state: loads what every screen needs, then the player's profile and the managers of the whole game, and
// opens the login window. The loading screen of the program's start covers it until then.
// It runs again when another save is adopted.
class StartState final : public State, public State::IEnterState {
public:
    StartState() : State("StartState") {}

    static void ShowLoading(); // until this state is complete

private:
    void OnFirstLoadStart() override;
    void OnSecondLoadStart() override;
    void SubscribeBundles();
    void LogStart() const;
    Task<> OnLoadComplete() override;
    Task<> OnAfterComplete() override;
    Task<> OnUnLoad() override;
};

} // namespace fernhill
