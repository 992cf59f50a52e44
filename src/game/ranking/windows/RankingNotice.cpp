/*
 * Picks the notice's text by variant code and notice type, and binds its buttons: in B3 only BtnOK
 * runs the stored callback, the others just close.
 */
#include "game/ranking/windows/RankingNotice.h"

#include "game/core/text/Localization.h"

namespace fernhill {

void RankingNotice::OnCreate()
{
    BtnOK->OnClick([this] { OnBackKey(); });
}

void RankingNotice::ShowRace()
{
    const std::string_view type = EnumName(NoticeBinder::ENoticeType(m_noticeType));
    const std::string key = Format("{0}_NoticeContent_{1}", Race().Variant().code, type);
    TextTip->SetText(Localization::Get(key));
}

void UILocalRankingB2_Notice::OnCreate()
{
    RankingNotice::OnCreate();
    ButtonMask->OnClick([this] { OnBackKey(); });
}

void UILocalRankingB3_Notice::OnCreate()
{
    // The base OnCreate isn't called, as it would bind BtnOK to closing without the callback.
    BtnOK->OnClick([this] { OnConfirm(); });
    ButtonClose->OnClick([this] { OnBackKey(); });
    ButtonMask->OnClick([this] { OnBackKey(); });
}

void UILocalRankingB3_Notice::OnConfirm()
{
    OnBackKey();
    SafeCall(m_OnConfirm);
}

} // namespace fernhill
