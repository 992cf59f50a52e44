/*
 * Runs the story dialogue box from its opening to its destruction. Open copies the prefab and
 * makes it the Instance; SetDialog then changes text and portraits for each line, and a tap runs
 * nextCb so that its owner can go on. m_slots records who stands where and nextHeadPos which slot
 * speaks; lighting, name plate and name follow from these two. Close only starts an animation, and
 * the animator's state behaviour later destroys the box and calls nextCb.
 */
#include "game/story/dialogue/MapUIDialog.h"

#include "bundles/GameBundleManager.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/save/DB.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/attention/Glance.h"
#include "game/core/device/MergeAudioController.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"
#include "game/core/util/Util.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/map/HudManager.h"
#include "game/hud/messages/UIMessageBox.h"
#include "game/story/StoryManager.h"
#include "game/story/dialogue/Expressions.h"
#include "ui/screen/ScreenAdaption.h"
#include "ui/windows/UIManager.h"

namespace fernhill {

namespace {

using HeadPos = MapUIDialog::HeadPos;

constexpr Vec2 DesignSize{1080, 2400};
constexpr Vec2 SkipPosition{-428, -872};
constexpr float TextX = -492, TextFadeTime = 0.15f;
constexpr float TextBelow = 84; // the panel is higher than its background by this much

// One layout of the box; it applies to texts higher than textAbove.
struct Height {
    float textAbove, background, textY, plateY;
};
// Sorted from the tallest down, because LayOutText takes the first row that the text exceeds. A
// text 350 high fails 400 but passes 300 and gets the 350 background; one of exactly 400 gets that
// row too. The -1 catches all the rest, even a height of 0, so the search always finds a row.
constexpr Height Heights[] = {{400, 400, -608, -538}, {300, 350, -658, -588}, {-1, 300, -708, -638}};

bool MaySkip()
{
    return StoryManager::Instance->CurrentStory() != "start" &&
           MissionManager::CompareMissionProgress(LocalUser::Current()->MissionProgress(),
                                                  MapUIDialog::SkipStoryOpenProgress) >= 0;
}

// The roles that the cast fills.
NameFamily::Members Speakers()
{
    NameFamily::Members roles = NameFamily::OfEnum<Role>();
    std::erase_if(roles, [](const std::string& role) { return !GameBundleManager::GetPrefab("MapRole_" + role); });
    return roles;
}

const NameFamily SpeakerNames{NameFamily::Text, "{0}_Simple", Speakers};

} // namespace

// ---- Life

MapUIDialog& MapUIDialog::Open()
{
    // An older box that is still closing is left alone: its own animator ends it, while Instance
    // already means the new one.
    Node& node = GameBundleManager::GetPrefab("MapUIDialog")->Copy(UIManager::Instance->GetUGUIPopUp());
    Instance = node.Get<MapUIDialog>();
    Instance->Init();
    return *Instance;
}

void MapUIDialog::Init()
{
    StoryManager::HideUI();
    Glance::Instance->Begin();
    GetNode().SetAsFirstSibling();
    FitToScreen();
    nextBtn->OnClick({this, &MapUIDialog::OnNextBtn});
    skipBtn->OnClick({this, &MapUIDialog::OnSkipBtn});
    skipBtn->GetNode().SetActive(MaySkip());
    skipBtn->GetNode().Rect()->SetAnchoredPosition(SkipPosition);
}

void MapUIDialog::InitMapUIDialogSize()
{
    if (!Instance)
        return;
    Instance->FitToScreen();
    MergeAudioController::Instance->DuckForSpeech();
}

// On a landscape screen the box has its full size at the lower edge, and the heads stand beside it.
void MapUIDialog::FitToScreen()
{
    constexpr float RestingAspect = 0.5625f, Travel = 890;
    constexpr float WideDrop = 120; // the box stands lower there
    const Vec2 screen = GetNode().Parent()->Rect()->Size();
    // The exchange stores the new size and compares the old one, so the call in each frame lays
    // the box out again only after a change.
    if (std::exchange(m_screen, screen) == screen)
        return;
    const bool isWide = ScreenAdaption::Instance->IsWide();
    // The box shrinks to fit but never grows. An upright 1080x1920 screen gives min(1, 1, 0.8) =
    // 0.8, and the node's size becomes 1350x2400 before scaling.
    const float ratio = isWide ? 1 : std::min({1.f, screen.x / DesignSize.x, screen.y / DesignSize.y});
    const float aspect = std::min(screen.x / screen.y, DesignSize.x / DesignSize.y);
    GetNode().SetScale(ratio);
    GetNode().Rect()->SetSize(screen / ratio);
    // The aspect is capped at 0.45, so the offset is never above 0. For 1080x1920 at ratio 0.8 it
    // is (0.45 - 0.5625) / 0.5625 * 890 * 0.8 = -142.4.
    GetNode().Rect()->SetAnchoredPosition({0, (aspect - RestingAspect) / RestingAspect * Travel * ratio});

    // Half of the height beyond the design: the upper parts move up by it and the lower parts
    // down. An upright 1080x2640 screen has ratio 1 and gives 120 each way.
    const float extra = (screen.y / ratio - DesignSize.y) / 2;
    const Vec2 corner = isWide ? Vec2{(screen.x - DesignSize.x) / 2 + 22, 20} : Vec2(); // the upper right one is wider
    GetNode().FindPath("HeadBG")->Rect()->SetAnchoredPosition({0, extra});
    GetNode().FindPath("Top/TopRoot")->Rect()->SetAnchoredPosition({corner.x, extra + corner.y});
    for (const char* lower : {"Heads", "HeadsFront", "Bottom", "NextBtn"})
        GetNode().FindPath(lower)->Rect()->SetAnchoredPosition({0, -extra - (isWide ? WideDrop : 0)});
    const float pivot = isWide ? headPivots.y : headPivots.x;
    HeadAt(HeadPos::Left1).GetNode().Rect()->SetPivot({pivot, 0});
    // The right head mirrors the left one, so both shrink symmetrically.
    HeadAt(HeadPos::Right1).GetNode().Rect()->SetPivot({1 - pivot, 0});
}

void MapUIDialog::Close()
{
    // Only the first call gets past this; later ones would trigger the animation again.
    if (std::exchange(_isClosed, true))
        return;
    if (m_isAsking) // the story goes on, perhaps with a window of its own
        Windows().Get<UIMessageBox>()->CloseMessage();
    animator->SetTrigger("move_out");
    skipBtn->GetNode().SetActive(false);
    // Init hid the interface. In story mode it stays hidden after this box, otherwise it comes
    // back now.
    if (!StoryManager::Instance->IsStoryMode() && HudManager::Instance) {
        HudManager::Instance->Show();
        Windows().Show<UIResPanel>();
    }
}

void MapUIDialog::Destroy()
{
    GetNode().Destroy();
}

void UIDialogStateMachineClose::OnEnter(Animator& animator, const AnimatorState&, int) const
{
    const Ref<MapUIDialog> box = animator.GetNode().Get<MapUIDialog>();
    // nextCb lives in the box, so it is copied before the box is destroyed and called from the
    // copy.
    const Callback<> closed = box->nextCb;
    box->Destroy();
    closed();
}

// ---- Portraits

DialogHead& MapUIDialog::HeadAt(HeadPos pos) const
{
    return *heads.at(size_t(pos));
}

std::string MapUIDialog::GetHeadName(Role role, int head)
{
    return std::string(Expressions::NameOf(role, head));
}

void MapUIDialog::SetHead(HeadPos pos, Role role, const std::string& head)
{
    if (role == Role::None)
        return;
    // Only a portrait that was found is recorded here.
    if (HeadAt(pos).Show(Expressions::Portrait(role, head)))
        SlotAt(pos) = {role, head};
    else
        Log::Error("MapUIDialog", Format("未找到角色头像{0}{1}", EnumName(role), head));
}

// Reads the slots as they are now, so it belongs after the SetHead calls that fill them. A lone
// portrait stands at 0; with a second one the first moves to 50.
void MapUIDialog::SetHeadPos()
{
    constexpr float FirstX = 50, SecondX = -20;
    for (const auto& [first, second] :
         {std::pair{HeadPos::Left1, HeadPos::Left2}, {HeadPos::Right1, HeadPos::Right2}}) {
        const bool hasSecond = SlotAt(second).role != Role::None;
        HeadAt(first).GetNode().Rect()->SetAnchoredPosition({hasSecond ? FirstX : 0, 0});
        HeadAt(second).GetNode().Rect()->SetAnchoredPosition({SecondX, 0});
    }
}

void MapUIDialog::SetBG(std::string_view name)
{
    if (!name.empty())
        Util::LoadPrefabAtParent(Format("DialogBG_{0}", name), GetNode().FindPath("HeadBG/Right"));
}

// Runs while the head is faded out. It reads the slot instead of the values of the line that began
// the exchange, so a head set in the meantime is kept.
void MapUIDialog::OnHeadChange(HeadPos headPos)
{
    const Slot slot = SlotAt(headPos);
    SetHead(headPos, slot.role, slot.head);
    ShowSpeaker();
}

void MapUIDialog::ShowSpeaker()
{
    DialogHead& speaker = HeadAt(nextHeadPos);
    for (const Ref<DialogHead>& head : heads)
        head->SetSpeaking(head.Get() == &speaker);
    speaker.GetNode().Parent()->SetAsLastSibling();

    RectTransform& plate = *namePlate->Rect();
    // The comparison relies on HeadPos listing both left slots before the right ones. The height
    // stays as LayOutText set it.
    plate.SetAnchoredPosition({nextHeadPos < HeadPos::Right1 ? plateX.x : plateX.y, plate.AnchoredPosition().y});
    RefreshName();
}

// Nobody beams beside somebody who is sad.
void MapUIDialog::LetOthersFeel(std::string_view mood)
{
    constexpr std::string_view Cheerful[] = {"Happy", "Laugh", "Wink"};
    if (mood != "Sad")
        return;
    for (const HeadPos pos : {HeadPos::Left1, HeadPos::Left2, HeadPos::Right1, HeadPos::Right2}) {
        // An empty slot has an empty head, which is no cheerful mood, so it is passed over. A
        // listener with "Smile1" counts as Happy and turns "Sad".
        const Slot slot = SlotAt(pos);
        if (pos != nextHeadPos && std::ranges::count(Cheerful, Expressions::MoodOf(slot.head)) > 0)
            SetHead(pos, slot.role, "Sad");
    }
}

void MapUIDialog::SetName(Role role)
{
    const LocalUser& user = *LocalUser::Current();
    // The parrot goes by the player's name for it only if one was given and the stored text is not
    // blank; otherwise it has its localized name like the others.
    const bool isTyped = role == Role::Parrot && user.GiveParrotName() && !IsBlank(DB::GetString("ParrotName"));
    showName->SetText(isTyped ? user.ParrotName() : Localization::Get(SpeakerNames(EnumName(role))));
}

// ---- Lines

void MapUIDialog::SetDialog(HeadPos headPos, std::string_view dialogKey, Role role, const std::string& sHead)
{
    dialogText->SetText(Localization::Get(dialogKey));
    // The height is measured from the label, so the new text must already be in it.
    LayOutText();
    m_textFade.Drop();
    dialogText->SetAlpha(0);
    m_textFade = Tween::Fade(dialogText->GetNode(), 1, TextFadeTime);

    // Set before LetOthersFeel, which spares the slot that speaks.
    nextHeadPos = headPos;
    LetOthersFeel(Expressions::MoodOf(sHead));
    Slot& slot = SlotAt(headPos);
    if (role != slot.role) {
        // The slot is filled first because OnHeadChange reads it when the head is hidden. Lighting
        // and name plate wait for that moment too, so they change together with the portrait.
        slot = {role, sHead};
        return HeadAt(headPos).Exchange({*this, [this, headPos] { OnHeadChange(headPos); }});
    }
    // The same role with another expression is swapped at once, without a fade.
    if (sHead != slot.head)
        SetHead(headPos, role, sHead);
    ShowSpeaker();
}

float MapUIDialog::TextHeight() const
{
    // LayOutText changes the label's height but keeps its width, so measuring again gives the same
    // result.
    return dialogText->HeightFor(dialogText->Size().x);
}

void MapUIDialog::LayOutText()
{
    const float needed = TextHeight();
    const Height& height = *std::ranges::find_if(Heights, [=](const Height& one) { return needed > one.textAbove; });
    textBackground->Rect()->SetSize({DesignSize.x, height.background});
    dialogText->Rect().SetAnchoredPosition({TextX, height.textY});
    dialogText->Rect().SetSize({dialogText->Size().x, height.background + TextBelow});
    namePlate->Rect()->SetAnchoredPosition({namePlate->Rect()->AnchoredPosition().x, height.plateY});
}

// Measures in a temporary copy of the prefab, so that width and font are those of the real box.
// Init is not called, which leaves Instance, the interface and the attention state untouched.
bool MapUIDialog::Fits(std::string_view text)
{
    Node& copy = GameBundleManager::GetPrefab("MapUIDialog")->Copy(UIManager::Instance->GetUGUIPopUp());
    MapUIDialog& box = *copy.Get<MapUIDialog>();
    box.dialogText->SetText(text);
    const bool fits = box.TextHeight() <= box.tallestText;
    box.Destroy();
    return fits;
}

// ---- Buttons

void MapUIDialog::OnNextBtn()
{
    if (_isClosed || m_isAsking)
        return;
    GameAudioManager::PlaySound("sound_DialogNext");
    const Callback<> next = nextCb; // it may put another one there
    next();
}

void MapUIDialog::OnSkipBtn()
{
    // On a closed box the exchange is not reached and m_isAsking keeps its value. Otherwise a
    // second tap finds it true and asks nothing.
    if (_isClosed || std::exchange(m_isAsking, true))
        return;
    StoryManager::Instance->isSkipExcuting = true;
    UIMessageBox& question = *Windows().Get<UIMessageBox>();
    question.SetTitle(Localization::Get("UIDialogSkipTitle"))
        .SetTips(Localization::Get("UIDialogSkipHint"))
        .SetLeftButton({this, &MapUIDialog::ConfirmSkip}, Localization::Get("UI_Btn_OK"))
        .SetRightButton(nullptr, Localization::Get("UI_Btn_Cancel"))
        .ShowMessage();
    question.SetStateCallBack(UIWindow::UIWindowState::Hide, {this, &MapUIDialog::CancleSkip}); // before the answer
}

void MapUIDialog::ConfirmSkip()
{
    CancleSkip();
    StoryManager::Instance->SkipCurrentStory();
}

// Both the OK button and the hiding of the question lead here. Whichever comes first resets the
// flags; the other finds m_isAsking false and changes nothing.
void MapUIDialog::CancleSkip()
{
    if (std::exchange(m_isAsking, false))
        StoryManager::Instance->isSkipExcuting = false;
}

} // namespace fernhill
