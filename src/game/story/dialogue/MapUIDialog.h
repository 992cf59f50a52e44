#pragma once

#include "engine/canvas/Controls.h"
#include "engine/scene/Animator.h"
#include "engine/scene/Tween.h"
#include "game/city/people/Role.h"
#include "game/story/dialogue/DialogHead.h"

namespace fernhill {

// The dialogue box of the map's stories: up to two portraits a side, a name plate, the line and a skip button.
// A tap anywhere calls `nextCb`. There is one box at a time, and a closed one is never opened again.
class MapUIDialog final : public Component {
public:
    enum class HeadPos : int32_t { Left1, Left2, Right1, Right2 };
    enum class BG : int32_t { None, Contractor, Pilot, Doorbell, PhoneCall, OutDoor };
    friend ENUM_NAMES(HeadPos, Left1, Left2, Right1, Right2)
    friend ENUM_NAMES(BG, None, Contractor, Pilot, Doorbell, PhoneCall, OutDoor)

    static constexpr int SkipStoryOpenProgress = 41001;
    static inline Ref<MapUIDialog> Instance; // also while it closes

    // --- Life
    static MapUIDialog& Open();
    static void InitMapUIDialogSize(); // every frame: the open box fits the screen, and the music is quieter
    void Close();                      // calls `nextCb` when the closing animation has ended
    bool IsClosed() const { return _isClosed; }
    void Destroy(); // at once

    // --- Content
    void SetHead(HeadPos pos, Role role, const std::string& head);
    void SetHeadPos(); // makes room for the second portrait of a side
    void SetBG(BG bg) { SetBG(bg == BG::None ? "" : EnumName(bg)); }
    void SetBG(std::string_view name);
    void SetDialog(HeadPos headPos, std::string_view dialogKey, Role role, const std::string& sHead);
    Role Speaker() const { return m_slots.at(size_t(nextHeadPos)).role; }
    static bool Fits(std::string_view text); // into the tallest box

    Callback<> nextCb;

    // --- Nobody uses this yet: for scripts that name a portrait by its mood.
    static std::string GetHeadName(Role role, int head);

private:
    COMPONENT(MapUIDialog, Component, dialogText, showName, heads, animator, nextBtn, skipBtn, textBackground,
              namePlate, plateX, tallestText, headPivots)

    struct Slot {
        Role role = Role::None;
        std::string head;
    };

    void Init();
    void FitToScreen();
    void LayOutText();
    void OnHeadChange(HeadPos headPos);
    void ShowSpeaker();
    void LetOthersFeel(std::string_view mood);
    void RefreshName() { SetName(Speaker()); }
    void SetName(Role role);
    float TextHeight() const;
    Slot& SlotAt(HeadPos pos) { return m_slots.at(size_t(pos)); }
    DialogHead& HeadAt(HeadPos pos) const;

    void OnNextBtn();
    void OnSkipBtn();
    void ConfirmSkip();
    void CancleSkip();

    Ref<Label> dialogText, showName;
    std::vector<Ref<DialogHead>> heads; // by HeadPos
    Ref<Animator> animator;
    Ref<Button> nextBtn, skipBtn;
    Ref<Node> textBackground, namePlate;
    Vec2 plateX; // of the name plate for a speaker on the left, on the right
    float tallestText = 0;
    Vec2 headPivots; // across, of the left one: an upright listener shrinks outwards, a landscape one towards the box

    std::array<Slot, 4> m_slots;
    HeadPos nextHeadPos = HeadPos::Left1; // the slot of the last line
    Vec2 m_screen;                        // that it was fitted to
    Tween m_textFade;
    bool _isClosed = false;
    bool m_isAsking = false; // the skip question is open
};

// Ends the box when its animator reaches the state after the closing animation.
class UIDialogStateMachineClose final : public AnimatorBehaviour {
    DESCRIBED(UIDialogStateMachineClose, void)

    void OnEnter(Animator& animator, const AnimatorState&, int layer) const override;
};

} // namespace fernhill
