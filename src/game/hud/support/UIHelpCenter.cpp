/*
 * Shows the questions of the help centre as a list that folds, filtered by the topic of the chosen
 * tab. OnCreate builds an entry for each table row once; after that, ShowTopic and Unfold just
 * switch nodes on and off. A shown window thus needs ShowTopic first, which OnPreShow calls, and
 * at most one answer is open at a time because Unfold sets the state of every entry.
 */
#include "game/hud/support/UIHelpCenter.h"

#include "engine/device/Device.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/device/MergeAudioController.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

NameFamily::Members RowIds()
{
    return NameFamily::Of(HelpAnswers::Instance->rows, &HelpAnswers::Row::id);
}

// The row's id fills {0}: an id "Energy" would need the texts "Help_Energy_Question" and
// "Help_Energy_Answer". RowIds lists the ids the family can take.
const NameFamily Questions{NameFamily::Text, "Help_{0}_Question", &RowIds};
const NameFamily Answers{NameFamily::Text, "Help_{0}_Answer", &RowIds};

} // namespace

void UIHelpCenter::OnCreate()
{
    m_buttonClose->OnClick({this, &UIHelpCenter::OnBackKey});
    m_buttonMask->OnClick({this, &UIHelpCenter::OnBackKey});
    m_buttonCopy->OnClick(&CopyDetails);
    for (size_t i = 0; i < m_tabs.size(); ++i)
        m_tabs[i]->OnChange.Add({*this, [this, i](bool) {
                                     GameAudioManager::PlaySound(MergeAudioController::DefaultClickSound);
                                     // The tab's index is cast to the topic, so the tabs must
                                     // stand in the order of the enum: 0 is Playing, 1 Offers, 2
                                     // Save.
                                     ShowTopic(HelpAnswers::Topic(i));
                                 }});
    for (const HelpAnswers::Row& row : HelpAnswers::Instance->rows)
        AddEntry(row);
}

void UIHelpCenter::AddEntry(const HelpAnswers::Row& row)
{
    // The click handler below keeps a reference to this entry. That holds because adding to the
    // end of a deque leaves references to its elements valid; a vector could move them.
    const Entry& entry = m_entries.emplace_back(m_pattern->Copy(m_list->Content()), row.topic);
    entry.head->GetNode().SetName(row.id);
    SetSprite(entry.icon, row.icon);
    entry.question->SetText(Localization::Get(Questions(row.id)));
    entry.answer->SetText(Localization::Get(Answers(row.id)));
    AddClickEvent(entry.head, {*this, [this, &entry] { OnQuestion(entry); }});
}

// The first answer stands open, to show how the list works.
void UIHelpCenter::ShowTopic(HelpAnswers::Topic topic)
{
    m_topic = topic;
    for (size_t i = 0; i < m_tabs.size(); ++i)
        m_tabs[i]->SetOn(HelpAnswers::Topic(i) == topic, false);
    for (const Entry& entry : m_entries)
        entry.card->SetActive(entry.topic == topic);
    const auto first = std::ranges::find(m_entries, topic, &Entry::topic);
    // A topic without rows gives null, which folds everything.
    Unfold(first != m_entries.end() ? &*first : nullptr);
    m_list->StopMoving();
    m_list->SetNormalizedPosition({0, 1});
}

void UIHelpCenter::Unfold(const Entry* chosen)
{
    for (const Entry& entry : m_entries) {
        // Entries are told apart by address, so the pointer has to come from m_entries; a copy of
        // an entry would match none.
        entry.body->SetActive(&entry == chosen);
        SetSprite(entry.arrow, &entry == chosen ? "Mark_Up" : "Mark_Down");
    }
    // Unfolding changes the heights, and both callers set the scroll position right afterwards, so
    // the layout can't wait for a later pass.
    LayoutGroup::RebuildNow(*m_list->Content());
}

void UIHelpCenter::OnQuestion(const Entry& entry)
{
    constexpr float ScrollTime = 0.25f;
    // A tap on the open question passes null and so folds it; a tap on another one opens that and
    // folds the former.
    Unfold(entry.body->IsActiveInTree() ? nullptr : &entry);
    m_list->ScrollTo(*entry.card, ScrollTime);
}

// What support needs to know. Without an account, the device id takes the place of the user id.
void UIHelpCenter::CopyDetails()
{
    const std::string userId = GameApp::Instance->Cloud().GetUserId();
    ClipboardHelper::Copy(Format("Fernhill {0} ({1})\n{2}\nUID:{3}", GameApp::Version(), GameApp::BuildVersionNum(),
                                 Device::System(), userId.empty() ? GlobalVars::GetDeviceId() : userId));
    Tip::Show("UIHelpCenter_Copied");
}

} // namespace fernhill
