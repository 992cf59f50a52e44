#include "game/ranking/windows/RankingHelp.h"

#include "game/core/text/Localization.h"

namespace fernhill {

void RankingHelp::OnCreate()
{
    ButtonMask->OnClick([this] { OnBackKey(); });
}

void RankingHelp::ShowRace()
{
    for (size_t i = 0; i < m_icons.size(); ++i) {
        const std::string name = "help" + ToText(i + 1);
        SetSkinImage(*m_icons[i], name);
        m_captions[i]->SetText(Binder().GetSkinStr("UI_" + name));
    }
    if (!Desc1)
        return;
    const std::string key = Format("{0}_UI_Help_Desc1_{1}", Race().Variant().code, ScoreType());
    Desc1->SetText(Localization::Get(key));
}

} // namespace fernhill
