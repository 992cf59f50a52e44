#include "game/story/dialogue/DialogActions.h"

#include "bundles/GameBundleManager.h"
#include "framework/data/LocalizationManager.h"
#include "game/city/people/bubbles/RoleDialog.h"
#include "game/core/debug/DeveloperAids.h"
#include "game/core/text/Localization.h"
#include "game/story/dialogue/Expressions.h"
#include "game/story/dialogue/MapUIDialog.h"
#include "game/story/people/RoleAction.h"
#include "ui/windows/UIManager.h"

namespace fernhill {

namespace {

using HeadPos = MapUIDialog::HeadPos;

bool SkipsDialogs()
{
    return TestEnviroment::Instance && TestEnviroment::Instance->SkipDialog;
}

// ---- For the content check

void CheckPortrait(Role role, const std::string& head)
{
    if (role != Role::None && !GameBundleManager::GetPrefab(Expressions::Portrait(role, head)))
        throw GameError(Format("there is no portrait '{0}{1}'", EnumName(role), head));
}

// The text with the longest names that a player can type.
std::string LongestText(const std::string& key)
{
    const std::string longName = "Wilhelmina Woods"; // 16 letters
    std::string text = LocalizationManager::GetLocalizationStr(key);
    if (text == key)
        throw GameError("there is no text '" + key + "'");
    for (const char* token : {"%user_name%", "%parrot_name%"})
        text = Replace(text, token, longName);
    return Localization::FillPlaceholders(text);
}

bool FitsBubble(const std::string& text)
{
    Node& bubble = GameBundleManager::GetPrefab("MapUI_RoleDialog")->Copy(UIManager::Instance->GetUGUIPopUp());
    bubble.SetActive(true);
    bubble.Get<RoleDialog>()->SetDialog(text);
    const Label& label = *bubble.GetInChildren<Label>();
    const bool fits = label.HeightFor(label.Size().x) <= label.Size().y;
    bubble.Destroy();
    return fits;
}

// ---- The box

// Base of the actions that wait until the dialogue box is ready.
class BoxAction : public ScriptAction {
    virtual bool MustWaitFor(const MapUIDialog& box) const = 0;
    virtual void Begin() = 0;

    void OnEnter() final { SkipsDialogs() ? Finish() : OnUpdate(0); }
    void OnUpdate(float) final
    {
        if (m_hasBegun && !MapUIDialog::Instance) // destroyed from outside
            return Finish();
        if (m_hasBegun || (MapUIDialog::Instance && MustWaitFor(*MapUIDialog::Instance)))
            return;
        m_hasBegun = true;
        Begin();
    }

    bool m_hasBegun = false;
};

// Opens the box with its portraits. It stays open until FsmDialogClose.
class FsmDialogList final : public BoxAction {
    Role roleL1 = Role::None, roleL2 = Role::None, roleR1 = Role::None, roleR2 = Role::None;
    std::string headL1Name, headL2Name, headR1Name, headR2Name, rightBGName;
    DESCRIBED(FsmDialogList, void, roleL1, roleL2, roleR1, roleR2, headL1Name, headL2Name, headR1Name, headR2Name,
              rightBGName)

    std::array<std::tuple<HeadPos, Role, std::string>, 4> Heads() const
    {
        return {{{HeadPos::Left1, roleL1, headL1Name},
                 {HeadPos::Left2, roleL2, headL2Name},
                 {HeadPos::Right1, roleR1, headR1Name},
                 {HeadPos::Right2, roleR2, headR2Name}}};
    }

    bool MustWaitFor(const MapUIDialog&) const override { return true; }

    void Begin() override
    {
        MapUIDialog& box = MapUIDialog::Open();
        for (const auto& [pos, role, head] : Heads())
            box.SetHead(pos, role, head);
        box.SetHeadPos();
        box.SetBG(rightBGName);
        Finish();
    }

    void Check() const override
    {
        for (const auto& [pos, role, head] : Heads())
            CheckPortrait(role, head);
        if (!rightBGName.empty() && !GameBundleManager::GetPrefab("DialogBG_" + rightBGName))
            throw GameError("there is no background '" + rightBGName + "'");
    }
};

// One line. In an open box it ends at the player's tap; otherwise it opens a box and ends when that has closed.
class FsmDialog final : public BoxAction {
    std::string dialogTxt, headName;
    HeadPos speekPos = HeadPos::Left1;
    Role role = Role::None;
    DESCRIBED(FsmDialog, void, dialogTxt, speekPos, role, headName)

    bool MustWaitFor(const MapUIDialog& box) const override { return box.IsClosed(); }

    void Begin() override
    {
        if (MapUIDialog::Instance) {
            MapUIDialog::Instance->nextCb = {*this, [this] { Finish(); }};
        } else {
            MapUIDialog::Open().SetHead(speekPos, role, headName);
            MapUIDialog::Instance->nextCb = {this, &FsmDialog::CloseOwnBox};
        }
        MapUIDialog::Instance->SetDialog(speekPos, dialogTxt, role, headName);
    }

    void CloseOwnBox()
    {
        MapUIDialog::Instance->nextCb = {*this, [this] { Finish(); }};
        MapUIDialog::Instance->Close();
    }

    void Check() const override
    {
        CheckPortrait(role, headName);
        if (!MapUIDialog::Fits(LongestText(dialogTxt)))
            throw GameError("the line is too long for the dialogue box");
    }
};

class FsmDialogClose final : public BoxAction {
    bool immediatelyDestroy = false;
    DESCRIBED(FsmDialogClose, void, immediatelyDestroy)

    bool MustWaitFor(const MapUIDialog&) const override { return false; }

    void Begin() override
    {
        const Ref<MapUIDialog> box = MapUIDialog::Instance;
        if (box && !immediatelyDestroy) {
            box->nextCb = {*this, [this] { Finish(); }};
            return box->Close();
        }
        if (box)
            box->Destroy();
        Finish();
    }
};

// ---- The speech bubble

class SpeakInBubble final : public InstantRoleAction {
    Var<bool> visible{true};
    Var<float> showTime{3};
    Var<std::string> dialog;
    DESCRIBED(SpeakInBubble, RoleAction, visible, showTime, dialog)

    void Apply(RoleController3D& actor) override
    {
        constexpr float UntilHidden = 9999;
        const bool isTimeUnset = !showTime.Name().empty() && !showTime.IsDeclared();
        if (visible.Get() && !actor.GetActive())
            return; // away from this map
        if (visible.Get())
            actor.ShowDialog(Localization::Get(dialog.Get()), isTimeUnset ? UntilHidden : showTime.Get());
        else
            actor.HideDialog();
    }

    void Check() const override
    {
        RoleAction::Check();
        if (!dialog.Get().empty() && !FitsBubble(LongestText(dialog.Get())))
            throw GameError("the line is too long for a speech bubble");
    }
};

} // namespace

void RegisterDialogActions()
{
    RegisterAction<FsmDialogList>("FsmDialogList");
    RegisterAction<FsmDialog>("FsmDialog");
    RegisterAction<FsmDialogClose>("FsmDialogClose");
    RegisterAction<SpeakInBubble>("RoleDialog");
}

} // namespace fernhill
