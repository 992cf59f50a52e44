/*
 * Shows what the player can earn from orders, stars unless SetWish named something else, and
 * offers the way to the board. The play button hands its remaining steps to HideLittleBoard as a
 * completion: they clear the window stack, close this window and show the merge area.
 */
#include "game/city/windows/UINoStar.h"

#include "framework/helpers/AppExtensions.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/text/Localization.h"

namespace fernhill {

void UINoStar::OnCreate()
{
    m_underBtn->OnClick([this] { CloseThis(); });
    m_closeBtn->OnClick([this] { CloseThis(); });
    m_playBtn->OnClick([this] {
        TownHub::Instance->HideLittleBoard({*this, [this] {
                                                Windows().ClearWindowStack();
                                                CloseThis();
                                                MergeLogic::Instance->ShowMergeArea(false);
                                            }});
    });
}

void UINoStar::OnPreShow()
{
    // Taking the wish out leaves the member empty, so a wish serves one showing and the next one
    // without SetWish is about stars again.
    const Wish wish = std::exchange(m_wish, std::nullopt)
                          .value_or(Wish{Localization::Get("UINoStar_Title"), Localization::Get("UINoStar_Heading"),
                                         "Icon_Star", Localization::Get("UINoStar_Earn")});
    m_title->SetText(wish.title);
    m_heading->SetText(wish.heading);
    SetSprite(m_icon, wish.icon);
    m_name->SetText(wish.name);
}

} // namespace fernhill
