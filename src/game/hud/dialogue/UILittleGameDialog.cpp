/*
 * Queues conversations and plays them one at a time in a single window. ShowDialog appends one,
 * with its completions, an event lock and a performance whose action is Open. Once the window has
 * appeared, GoToNext steps through the lines tap by tap. Closing, by the last tap or by the skip
 * button, leads to OnHideOver, which removes the conversation and runs its completions.
 */
#include "game/hud/dialogue/UILittleGameDialog.h"

#include "framework/app/GameApp.h"
#include "framework/states/StateUI.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/text/Localization.h"
#include "game/hud/map/HudManager.h"

namespace fernhill {

void UILittleGameDialog::OnCreate()
{
    m_buttonMask->OnClick([this] { GoToNext(); });
    m_dialogItem.m_buttonSkip->OnClick([this] { CloseThis(); });
    m_dialogItem.Reset();
}

UILittleGameDialog& UILittleGameDialog::SetOnComplete(Completion onComplete)
{
    m_onComplete.push_back(std::move(onComplete));
    return *this;
}

void UILittleGameDialog::ShowDialog(DialogItems dialogItems, WindowMode mode)
{
    // Taking the list empties m_onComplete, so these completions belong to this conversation
    // alone.
    std::vector<Completion> onComplete = std::exchange(m_onComplete, {});
    if (GameApp::DevelopMode() && DebugSwitch::Instance->skipDialog) {
        for (Completion& complete : onComplete)
            complete();
        return;
    }
    m_conversations.push_back(
        {.lines = std::move(dialogItems),
         .mode = mode,
         .onComplete = std::move(onComplete),
         .eventLock = EventStateManager::Instance->Hold(EventStateManager::EventType::ShowDialog),
         .performance =
             &PerformanceManager::Instance->AddPerformance(PerformanceManager::PerformanceType::UILittleGameDialog)
                  .SetAction({this, &UILittleGameDialog::Open})});
}

void UILittleGameDialog::Open()
{
    switch (m_conversations.front().mode) {
    case WindowMode::Pop: Windows().Pop(Ref(this)); break;
    case WindowMode::PopSub: Windows().PopSub(Ref(this)); break;
    default: Windows().Show(Ref(this));
    }
}

void UILittleGameDialog::OnPreShow()
{
    m_dialogIndex = 0;
    m_needShowHud = HudManager::Instance && HudManager::Instance->IsActive();
    if (m_needShowHud)
        HudManager::Instance->Hide();
}

void UILittleGameDialog::OnShowOver()
{
    if (!m_conversations.empty())
        GoToNext();
}

void UILittleGameDialog::GoToNext()
{
    if (m_dialogItem.CompleteLine())
        return;
    if (m_conversations.empty() || m_dialogIndex == m_conversations.front().lines.size())
        return CloseThis();
    const DialogConfigData::DialogItem& line = m_conversations.front().lines[m_dialogIndex++];
    const bool isRight = line.anchor == DialogConfigData::HeadAnchor::Right;
    m_dialogItem.Show({.isRight = isRight,
                       .name = Localization::Get(isRight ? "Tolvan_Simple" : "MainRole_Simple"),
                       .picture = isRight ? "NPC_2" : "dialog_MainRole"},
                      Localization::Get(line.content));
}

void UILittleGameDialog::OnHideOver()
{
    m_dialogItem.Reset();
    if (std::exchange(m_needShowHud, false))
        HudManager::Instance->Show();
    if (m_conversations.empty())
        return;
    // Moved out and removed before Finish, because Open reads the front of the queue and must find
    // the next conversation there. The lock is let go before the completions run.
    Conversation over = std::move(m_conversations.front());
    m_conversations.pop_front();
    if (over.performance)
        over.performance->Finish();
    over.eventLock = {};
    for (Completion& complete : over.onComplete)
        complete();
}

} // namespace fernhill
