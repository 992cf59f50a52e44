#pragma once

#include "engine/base/values/OrderedMap.h"
#include "ui/animation/UIAgileObject.h"

namespace fernhill {

enum class UIWindowAnimationType : int32_t { Show, Hide, Idle, Click, Customer };

// On the root of every window: plays its show, hide and idle animations, on the root and on the animated objects
// inside, and raises OnWindowPlayOver once when all have ended.
class UIWindowAnimation final : public UIAgileObject {
public:
    static inline std::string DefaultAnimation; // the schema of windows that have none of their own

    bool IsTestMode() const { return m_isTestMode; } // the window stays switched on when it is hidden

    void BindWindow(); // gathers the animated objects; two with the same id are an error

    // Replaces a running play, which then raises nothing. With nothing to play, it completes at once.
    void Play(UIWindowAnimationType type);
    using UIAgileObject::Play;
    void JumpTo(UIWindowAnimationType type); // applies the end pose; raises nothing
    Signal<> OnWindowPlayOver;

private:
    COMPONENT(UIWindowAnimation, UIAgileObject, FIELD(m_isTestMode, "IsTestMode"),
              FIELD(m_useDefaultAnimation, "UseDefaultAnimation"))

    int Start(UIWindowAnimationType type); // returns the play's number
    void PlayRoot(const std::string& agile);
    void PlaySub(const UIWindowSchema::SubSchema& sub);
    void OnComplete() override;
    void OnPartOver(int play);

    bool m_isTestMode = false, m_useDefaultAnimation = false;
    OrderedMap<std::string, Ref<UIAgileObject>> m_agiles; // by id
    int m_windowPlay = 0;                                 // play counter: callbacks of older plays are ignored
    int m_waiting = 0;                                    // unfinished parts of the current play
    bool m_waitsForRoot = false;
};

} // namespace fernhill
