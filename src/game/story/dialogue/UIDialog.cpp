/*
 * Shows lines from a table, an opening of pictures or a finishing sequence in one window.
 * ShowDialog and ShowBeginStory store their content and queue a performance; on its turn Open
 * shows the window, and OnShowOver makes the first step through GoToNext, which also serves taps
 * and the back key. When the window has hidden, the view is reset, the performance ends and the
 * callbacks run. The finishing sequence is a chain of flow steps, and m_onContinue keeps the
 * Completion of the step that waits for a tap.
 */
#include "game/story/dialogue/UIDialog.h"

#include "game/core/attention/EventStateManager.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/text/Config.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/map/HudManager.h"
#include "game/story/StoryManager.h"
#include "game/story/dialogue/DialogAudioManager.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

namespace {

// Collects the role of each line in the building and mission groups. A role is listed as often as
// it speaks.
NameFamily::Members Speakers()
{
    const DialogConfigData table = ConfigLoader::Load<DialogConfigData>("DialogConfigData").value();
    NameFamily::Members roles;
    for (const auto* const groups : {&table.buildingGroups, &table.missionGroups}) {
        for (const auto& [id, group] : *groups) {
            for (const DialogConfigData::DialogData& dialog : group.datas)
                std::ranges::transform(dialog.contents, std::back_inserter(roles), &DialogConfigData::DialogItem::role);
        }
    }
    return roles;
}

const NameFamily SpeakerNames{NameFamily::Text, "{0}_name", Speakers};
const NameFamily SpeakerPictures{NameFamily::Picture, "dialog_{0}", Speakers};

} // namespace

// ---- Opening and closing

void UIDialog::OnCreate()
{
    m_buttonMask->OnClick([this] { GoToNext(); });
    m_line.m_buttonSkip->OnClick([this] { Close(); });
    m_buttonContinue->OnClick([this] { m_onContinue(); });
    m_buttonBegin->OnClick([this] { OnClickBegin(); });
    ResetView();
}

// Actions add up and all run at the next completion. Add them before ShowDialog, which may
// complete at once; one added after that would wait for the next time.
UIDialog& UIDialog::SetOnComplete(Callback<> action)
{
    m_onComplete.push_back(std::move(action));
    return *this;
}

void UIDialog::ShowDialog(const DialogConfigData::DialogGroup& dialogGroup, int index, WindowMode mode, bool showAll)
{
    // With nothing to show, it still completes, so that a caller waiting for its callback goes on.
    if ((GameApp::DevelopMode() && DebugSwitch::Instance->skipDialog) || !dialogGroup.FindDataByIndex(index))
        return Complete();
    m_items.clear();
    m_dialogIndex = 0;
    // For index 2, showAll copies data 0, 1 and 2 into one run of lines; without it only data 2 is
    // copied.
    for (int i = showAll ? 0 : index; i <= index; ++i)
        std::ranges::copy(dialogGroup.FindDataByIndex(i)->contents, std::back_inserter(m_items));
    Queue(DialogType::Dialog, mode);
}

void UIDialog::ShowBeginStory(const DialogConfigData::DialogBeginData& beginData)
{
    m_beginData = beginData;
    Queue(DialogType::Story, WindowMode::Pop);
}

void UIDialog::Queue(DialogType type, WindowMode mode)
{
    m_type = type;
    m_openMode = mode;
    if (m_performance && !m_performance->IsFinished()) // the newer content takes over its turn
        return;
    // Held from the moment of queueing, not of opening, until Complete releases it.
    m_eventLock = EventStateManager::Instance->Hold(EventStateManager::EventType::ShowDialog);
    m_performance = PerformanceManager::Instance->AddPerformance(PerformanceManager::PerformanceType::UIDialog)
                        .SetAction({this, &UIDialog::Open});
}

void UIDialog::Open()
{
    if (m_openMode == WindowMode::Pop)
        Windows().Pop(Ref(this));
    else if (m_openMode == WindowMode::PopSub)
        Windows().PopSub(Ref(this));
    else
        Windows().Show(Ref(this));
}

void UIDialog::OnPreShow()
{
    // Both states must be read before HideUI, or they would be noted as hidden and OnHideOver
    // would not bring them back.
    m_needShowHud = HudManager::Instance && HudManager::Instance->IsActive();
    m_needShowRes = Windows().IsActive<UIResPanel>();
    StoryManager::HideUI();
}

void UIDialog::OnShowOver()
{
    // An index above 0 means that lines have already been shown, so a window shown again does not
    // skip ahead.
    if (m_performance && m_dialogIndex == 0)
        GoToNext();
}

void UIDialog::Close()
{
    DialogAudioManager::StopDialogAudio();
    CloseThis();
}

void UIDialog::OnHideOver()
{
    ResetView();
    Complete();
    if (std::exchange(m_needShowHud, false))
        HudManager::Instance->Show();
    if (std::exchange(m_needShowRes, false))
        Windows().Show<UIResPanel>();
}

void UIDialog::Complete()
{
    // ShowDialog can get here too. While Activite() holds, the performance and the lock are kept
    // for OnHideOver; the callbacks run in either case.
    if (!Activite()) {
        // The member is emptied before Finish, so a Queue call made from inside it finds no old
        // performance.
        if (const auto performance = std::exchange(m_performance, nullptr))
            performance->Finish();
        m_eventLock = {};
    }
    // The list is taken out first. Each action runs once, and one that calls SetOnComplete adds to
    // the new list, not to the one being walked.
    for (const Callback<>& action : std::exchange(m_onComplete, {}))
        action();
}

void UIDialog::ResetView()
{
    m_dialogIndex = 0;
    // Closing may interrupt the finishing sequence, so its remaining steps and the waiting
    // Completion go as well.
    m_flowManager.Clear();
    m_onContinue.Drop();
    m_line.Reset();
    m_beginRoot->GetNode().SetActive(false);
    m_finishImageRoot->GetNode().SetActive(false);
    m_textFinishBg->SetActive(false);
    m_textButtonContinue->SetActive(false);
}

// ---- Lines and the opening

void UIDialog::GoToNext()
{
    // The finishing picture appears inside a window of either type, so it is checked before
    // m_type.
    if (m_finishImageRoot->GetNode().IsActive())
        return m_onContinue();
    if (m_type == DialogType::Story)
        return m_beginRoot->GetNode().IsActive() ? OnClickBegin() : ShowBeginPictures();
    // When this answers true, the tap is used up by the current line and the next one waits for
    // another tap.
    if (m_line.CompleteLine())
        return;
    // The index already points past the line on screen. With three lines it is 3 after the last,
    // and the next tap closes the window; an empty list closes at once.
    if (m_dialogIndex == m_items.size())
        return Close();
    const DialogConfigData::DialogItem& line = m_items[m_dialogIndex++];
    DialogAudioManager::PlayDialogAudio(line.content, LocalizationManager::CurLanguage());
    m_line.Show({.isRight = line.anchor == DialogConfigData::HeadAnchor::Right,
                 .name = Localization::Get(SpeakerNames(line.role)),
                 .picture = SpeakerPictures(line.role)},
                Localization::Get(line.content));
}

void UIDialog::ShowBeginPictures()
{
    const std::array sprites{m_beginData.image1, m_beginData.image2, m_beginData.image3};
    for (size_t i = 0; i < sprites.size(); ++i)
        m_images[i]->SetSprite(sprites[i]);
    m_beginRoot->GetNode().SetActive(true);
    m_textButtonBegin->SetActive(false);
    // The button's text appears when the animation ends, and OnClickBegin takes its visibility as
    // the sign that a tap may close the window.
    m_beginRoot->Play("AniUIDialog_ShowBegin", {*this, [this] { m_textButtonBegin->SetActive(true); }});
}

void UIDialog::OnClickBegin()
{
    if (m_textButtonBegin->IsActive())
        Close();
}

// ---- The finishing sequence

void UIDialog::ShowFinishImage(const DialogConfigData::DialogFinishData& finishData)
{
    m_finishImageRoot->GetNode().SetActive(true);
    m_finishImageRoot->Rewind("AniUIDialog_ShowFinishImg");
    m_finishImage->SetSprite(finishData.finishImg);
    // Drops what an earlier sequence left waiting, so a tap cannot continue it.
    m_onContinue.Drop();

    m_flowManager.Begin("UIDialogShowFinish");
    // Each step ends when its Completion is called. Two finishTexts make four steps: the picture,
    // two captions and the last tap.
    m_flowManager.Charge("ShowImage").Then({this, &UIDialog::ShowFinishPicture});
    for (const std::string& key : finishData.finishTexts)
        m_flowManager.Charge(key).Then({*this, [this, key](Completion next) { ShowFinishText(key, std::move(next)); }});
    // This step does not call its Completion: the tap closes the window, and ResetView then clears
    // the flow.
    m_flowManager.Charge("ShowContinue").Then({*this, [this](Completion) {
                                                   m_textFinishBg->SetActive(false);
                                                   AllowContinue({*this, [this] { Close(); }});
                                               }});
    m_flowManager.End();
}

void UIDialog::ShowFinishPicture(Completion next)
{
    // The step lasts through both the animation and the effect after it. The lambda is mutable
    // because it gives its Completion away.
    auto sparkle = [this, next = std::move(next)]() mutable {
        EffectManager::CreateEffect<ParticleEffect>("Effect_RoomComDialog")
            ->SetTarget(m_effectRoot)
            .OnComplete(std::move(next))
            .Play();
    };
    m_finishImageRoot->Play("AniUIDialog_ShowFinishImg", {*this, std::move(sparkle)});
}

void UIDialog::ShowFinishText(const std::string& key, Completion next)
{
    m_textFinishBg->SetActive(true);
    // Hidden again for each caption until its animation has ended; only then does AllowContinue
    // hand the step's Completion to the next tap.
    m_textButtonContinue->SetActive(false);
    m_textFinish->SetText(Localization::Get(key));
    m_textFinishRoot->Play("AniUIDialog_ShowFinishText",
                           {*this, [this, next = std::move(next)]() mutable { AllowContinue(std::move(next)); }});
}

void UIDialog::AllowContinue(Completion onContinue)
{
    m_onContinue = std::move(onContinue);
    m_textButtonContinue->SetActive(true);
}

} // namespace fernhill
