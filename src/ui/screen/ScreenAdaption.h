#pragma once

#include "engine/base/calls/Signal.h"
#include "framework/Engine.h"
#include "framework/wiring/SingletonClass.h"

namespace fernhill {

// The screen that the game is shown on, in pixels.
class PlatformScreen : public Object {
public:
    virtual int GetWidth() const = 0;
    virtual int GetHeight() const = 0;
    virtual void RefreshFringeSize() = 0;
    float GetFringeSize() const { return m_fringeSize; } // of the notch at the top, 0 without one

protected:
    float m_fringeSize = 0;
};

// The game's own window.
class DefaultScreen final : public PlatformScreen {
public:
    int GetWidth() const override;
    int GetHeight() const override;
    void RefreshFringeSize() override;
};

// Layouts use one design size. This class reports how the real screen differs from it and when that changes; the
// components of Adaptation.h fit their nodes to it.
class ScreenAdaption final : public SingletonClass<ScreenAdaption> {
public:
    // From now on every change of the window's size notifies the listeners.
    void Init(float width, float height, std::unique_ptr<PlatformScreen> screen = nullptr);
    bool HasInit() const { return m_screen != nullptr; }
    void RefreshScreen(); // measures again and notifies the listeners

    void AddListener(Callback<> action) { m_onScreenSizeChange.Add(std::move(action)); }
    void RemoveListener(const Callback<>& action) { m_onScreenSizeChange.Remove(action); }
    Signal<> BeforeResize; // a landscape window has a new size: what moves must arrive before all is placed anew

    float GameWidth = 1080, GameHeight = 2400; // the design size
    float DefaultAspect = 0.45f;

    // A landscape screen: WideScreen.h has its measures.
    bool IsWide() const;
    float Height() const;                     // of the screen, in units: GameHeight, or less on a landscape one
    float Aspect() const { return m_aspect; } // width / height; 0 before Init
    PlatformScreen& GameScreen() const { return *m_screen; }

private:
    friend SingletonClass<ScreenAdaption>;
    ScreenAdaption() = default;
    float MeasureAspect() const;

    std::unique_ptr<PlatformScreen> m_screen;
    float m_aspect = 0;
    Signal<> m_onScreenSizeChange;
    Subscription m_frame;
};

} // namespace fernhill
