/*
 * Fills the help window with numbered pictures and captions of the race's skin and, where the
 * layout has the label, a scoring text; each picture passes through ShowPicture, which A1
 * overrides to prefer a template.
 */
#include "game/ranking/windows/RankingHelp.h"

#include "bundles/GameObjectPool.h"
#include "framework/helpers/AppExtensions.h"
#include "game/core/text/Localization.h"

namespace fernhill {

void RankingHelp::OnCreate()
{
    ButtonMask->OnClick([this] { OnBackKey(); });
}

void RankingHelp::ShowRace()
{
    TitleTxt->SetText(Localization::Get("UI_HowItWorks"));
    for (size_t i = 0; i < m_icons.size(); ++i) {
        const std::string name = "help" + ToText(i + 1);
        ShowPicture(*m_icons[i], name);
        m_captions[i]->SetText(Binder().GetSkinStr("UI_" + name));
    }
    if (!Desc1)
        return;
    const std::string key = Format("{0}_UI_Help_Desc1_{1}", Race().Variant().code, ScoreType());
    Desc1->SetText(Localization::Get(key));
}

void RankingHelp::ShowPicture(Image& image, const std::string& name)
{
    SetSkinImage(image, name);
    image.SetNativeSize();
}

void UILocalRankingHelpA1::ShowPicture(Image& image, const std::string& name)
{
    // The same image may have served an earlier opening, so its template goes first, and the image
    // is enabled again when this skin has none.
    DestroyChildren(image.GetNode());
    const Ref<Node> moving = GameObjectPool::Instance->CreatePrefab(
        Binder().GetSkinImage(name) + "_prefab", image.GetNode(), GameObjectPool::CacheLevel::NoCache, false);
    image.SetEnabled(!moving);
    if (!moving)
        RankingHelp::ShowPicture(image, name);
}

} // namespace fernhill
