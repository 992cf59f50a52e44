#pragma once

#include "tutorial/FtueManager.h"

namespace fernhill::ftue {

// Base of the steps. Public fields come from the table; private ones are set anew by every run.
class FtueStep : public IFtueBehaviour {
public:
    float timeOut = 0;

    void Execute(Callback<> goOn) final
    {
        m_goOn = std::move(goOn);
        Begin();
    }
    void OnTap(Vec2) override {}
    void Update() override {}
    float GetTimeOut() const final { return timeOut; }
    void OnTimeOut() override {}

    DESCRIBED(FtueStep, void, timeOut)

protected:
    static FtueRun& Run() { return FtueManager::Instance->Run(); }

    virtual void Begin() {}
    void Continue() { std::exchange(m_goOn, nullptr)(); }
    Callback<> Continuation()
    {
        return {Run(), [this] { Continue(); }};
    } // does nothing once the run is over
    bool IsWaiting() const { return bool(m_goOn); }

private:
    Callback<> m_goOn;
};

// Does one thing, or by itself nothing, and continues at once.
class InstantStep : public FtueStep {
public:
    bool Waits() const final { return false; }

    DESCRIBED(InstantStep, FtueStep)

protected:
    virtual void Act() {}

private:
    void Begin() final
    {
        Act();
        Continue();
    }
};

// Stands in while no step runs.
struct Sys_EmptyBehaviour final : FtueStep {
    static Sys_EmptyBehaviour& Empty()
    {
        static Sys_EmptyBehaviour empty;
        return empty;
    }

    void Begin() override { throw GameError("Sys_EmptyBehaviour can't be executed"); }

    DESCRIBED(Sys_EmptyBehaviour, FtueStep)
};

} // namespace fernhill::ftue
