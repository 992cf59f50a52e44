/*
 * Runs the windows that announce the cards, open a season and close it. Their buttons lead to
 * OnBackKey, apart from the two of the start window that open the album. The first two windows
 * record through MapPopManager that they were seen, and the unlock window also hands out the
 * tutorial's package. Closing the end window settles the season.
 */
#include "game/events/cards/windows/SeasonEdges.h"

#include "framework/states/StateUI.h"
#include "game/core/attention/MapPopManager.h"
#include "game/events/cards/windows/CardView.h"
#include "game/events/cards/windows/UICardSeason.h"

namespace fernhill {

void UICardSeasonUnlock::OnCreate()
{
    m_buttonMask->OnClick([this] { OnBackKey(); });
    m_buttonOK->OnClick([this] { OnBackKey(); });
}

void UICardSeasonUnlock::OnPreShow()
{
    UI::OnPreShow();
    MapPopManager::Instance->WhenSeen([] { CardSeasonManager::Instance->SetPopUnlock(true); });
    // Runs at each showing; TryAddFtuePackage keeps its own flag in the archive, so the package is
    // still sent once.
    CardSeasonManager::Instance->TryAddFtuePackage();
}

void UICardSeasonStart::OnCreate()
{
    m_buttonMask->OnClick([this] { OnBackKey(); });
    m_buttonClose->OnClick([this] { OnBackKey(); });
    m_buttonHelp->OnClick(&UICardSeasonStart::OpenSeason);
    m_buttonOpen->OnClick(&UICardSeasonStart::OpenSeason);
}

void UICardSeasonStart::OnPreShow()
{
    UI::OnPreShow();
    MapPopManager::Instance->WhenSeen([] { CardSeasonManager::Instance->SetPopOpen(true); });
    m_textTitle->SetText(CardSeasonManager::Instance->GetSeasonName());
    ShowGroups(m_pictures);
}

// Static because it needs nothing of the window, so both buttons can take it as a plain function.
// The start window isn't closed here.
void UICardSeasonStart::OpenSeason()
{
    Windows().Pop<UICardSeason>();
}

void UICardSeasonStart::OnUpdate()
{
    m_textTime->SetText(CardSeasonManager::Instance->GetSeasonCountdownStr());
}

void UICardSeasonEnd::OnCreate()
{
    m_buttonMask->OnClick([this] { OnBackKey(); });
    m_buttonClose->OnClick([this] { OnBackKey(); });
}

void UICardSeasonEnd::OnPreShow()
{
    UI::OnPreShow();
    ShowGroups(m_pictures);
}

// Only this window can end the album, so it is queued again when another one replaces it.
void UICardSeasonEnd::OnPreHide()
{
    UI::OnPreHide();
    CardSeasonManager::Instance->DetectActive();
}

// Both buttons come through here as well, so there is no way to close the window by hand that
// leaves the season unsettled.
void UICardSeasonEnd::OnBackKey()
{
    CloseThis();
    CardSeasonManager::Instance->Settlement();
}

} // namespace fernhill
