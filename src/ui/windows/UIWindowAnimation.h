#pragma once

#include "engine/base/OrderedMap.h"
#include "ui/animation/UIAgileObject.h"

namespace fernhill {

enum class UIWindowAnimationType : int32_t { Show, Hide, Idle, Click, Customer };

// On the root of every window: plays how it shows, hides and idles, on the root and on the animated objects inside, and
// tells once when all of that has ended.
class UIWindowAnimation final : public UIAgileObject {
public:
    static inline std::string DefaultAnimation; // the schema of windows that have none of their own

    bool IsTestMode() const { return m_isTestMode; } // the window stays switched on when it is hidden

    void BindWindow(); // gathers the animated objects; two with the same id are an error

    // Replaces what still plays, which tells nothing any more. Where there is nothing to play, it is over at once.
    void Play(UIWindowAnimationType type);
    using UIAgileObject::Play;
    void JumpTo(UIWindowAnimationType type); // how it looks when that has played; tells nothing
    Signal<> OnWindowPlayOver;

private:
    COMPONENT(UIWindowAnimation, UIAgileObject, FIELD(m_isTestMode, "IsTestMode"),
              FIELD(m_useDefaultAnimation, "UseDefaultAnimation"))

    int Start(UIWindowAnimationType type); // the number of this play
    void PlayRoot(const std::string& agile);
    void PlaySub(const UIWindowSchema::SubSchema& sub);
    void OnComplete() override;
    void OnPartOver(int play);

    bool m_isTestMode = false, m_useDefaultAnimation = false;
    OrderedMap<std::string, Ref<UIAgileObject>> m_agiles; // by id
    int m_windowPlay = 0; // counts the plays: what belongs to an older one tells nothing
    int m_waiting = 0;    // parts of the present one that aren't over
    bool m_waitsForRoot = false;
};

} // namespace fernhill
