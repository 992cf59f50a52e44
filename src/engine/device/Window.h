#pragma once

#include "engine/base/time/Frame.h"
#include "engine/base/values/Math.h"

#include <memory>
#include <string>

namespace fernhill::engine {

class Input;

// The program's window and its drawing context, on a display or offscreen.
//
//     while (running)
//         frame.Step(window->WaitForFrame());
class Window : public Object {
public:
    struct Options {
        std::string title = "Fernhill";
        int width = 0, height = 0; // 0 = as last time, or the largest portrait shape that fits
        bool offscreen = false;    // draws without a display, for tests and pictures
        bool drawing = true;       // false: no context at all (headless rules tests)
        Edges safeArea;            // for trying out notches on a desktop
    };
    // Throws PlayerError when there is no display or no drawing context.
    static std::unique_ptr<Window> Open(Frame& frame, const Options& options);

    // A dialogue of the system, for when the game can't draw. Waits for the player; does nothing without a display.
    static void ShowSystemMessage(const std::string& title, const std::string& text);

    // Sends this window's events to the input.
    virtual void Feed(Input& input) = 0;

    virtual Vec2 Size() const = 0;      // drawable pixels
    virtual Edges SafeArea() const = 0; // what notches and rounded corners take, in pixels
    virtual bool HasContext() const = 0;
    virtual bool IsOnDisplay() const = 0; // somebody can see it
    virtual void Present() = 0;           // shows what was drawn
    virtual double WaitForFrame() = 0;    // sleeps until the next frame is due; gives the seconds since the last one
    virtual void TakeEvents() = 0;        // Frame::Step does this itself; a paused program must call it
    virtual void Resize(int width, int height) = 0;
    virtual void RememberSize() = 0;                        // the next start opens the window like this
    virtual void Raise() = 0;                               // also when it is minimised
    virtual void Close() = 0;                               // asks the program to end
    virtual void SetIcon(int size, const void* pixels) = 0; // square, in Cairo's ARGB32 format

    Signal<> OnResize;    // also when the shown picture was lost and must be drawn again
    Signal<bool> OnPause; // true when minimised or hidden, false when back
    Signal<bool> OnFocus; // it got the keyboard, or lost it to another window
    Signal<> OnCloseAsked;
    Signal<> OnTerminate;   // SIGHUP, SIGINT or SIGTERM: end without a question
    Signal<> OnDisplayLost; // the process exits as soon as the listeners return
};

} // namespace fernhill::engine
