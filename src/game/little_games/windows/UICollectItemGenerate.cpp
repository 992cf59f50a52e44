/*
 * Presents one catch with its name, picture, rarity and weight, then passes it on to the menu.
 * SetData has to come before the window is shown, since OnPreShow reads the data. The collect
 * button and the back key both end in OnBackKey, and hiding the window hands the catch over
 * through RefreshCollect.
 */
#include "game/little_games/windows/UICollectItemGenerate.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/tables/LittleGameSettingData.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"
#include "game/little_games/game/LittleGameCtrl.h"
#include "game/little_games/windows/UICollectItemMenu.h"
#include "ui/animation/AnimationExtensions.h"

namespace fernhill {

namespace {

// Gives the theme names of the collect games, one for each weight text that can be asked for.
NameFamily::Members CollectGames()
{
    NameFamily::Members names;
    for (const LittleGameTheme& theme : LittleGameTheme::All()) {
        if (theme.GetKind() == LittleGameTheme::Kind::CollectItem)
            names.emplace_back(theme.GetName());
    }
    return names;
}

const NameFamily Rarities{NameFamily::Text, "UI_Rarity_{0}", NameFamily::Numbers(1, 4)};
const NameFamily Weights{NameFamily::Text, "UI_{0}_Weight", CollectGames};

} // namespace

void UICollectItemGenerate::OnTemplate(Ref<Node> content)
{
    m_parts.emplace(content);
    Bind({m_parts->collect}, {*this, [this] { OnBackKey(); }});
}

void UICollectItemGenerate::OnPreShow()
{
    ThemedWindow::OnPreShow();
    // The name is looked up by group and level, the picture by the whole id.
    const auto [groupId, level] = MergeDataManager::ParseMergeId(m_data.itemId);
    m_parts->name->SetText(Localization::Get(MergeDataManager::Instance->GetItemName(groupId, level)));
    SetSprite(m_parts->icon, MergeDataManager::Instance->GetItemIcon(m_data.itemId));
    m_parts->rarity->SetText(Localization::Get(Rarities(m_data.rarity)));
    // The weight is first written with one decimal, so 3.27 becomes 3.3, and then put into the
    // game's own sentence.
    m_parts->weight->SetText(Format(Localization::Get(Weights(Game().Name)), Format("{0:F1}", m_data.weight)));
    m_parts->fullStar->SetActive(m_data.isFullStar);
    AnimationExtensions::CustomPlay(m_parts->anim, "Ani_Fishing_Get").Start();
}

// A catch that already has all its stars pays energy, which is shown now.
void UICollectItemGenerate::OnBackKey()
{
    CloseThis();
    if (m_data.isFullStar && GameRewardManager::Instance->HasUnshown())
        GameRewardManager::Instance->Show(GameRewardManager::WindowMode::Pop);
}

// Also runs when another window replaces this one. Only `fernhill --show` opens it without a catch.
void UICollectItemGenerate::OnPreHide()
{
    // An id of 0 means that no catch was set. The icon's place is passed along as the start of the
    // flight to the card.
    if (m_data.itemId != 0)
        Windows().Get<UICollectItemMenu>()->RefreshCollect(m_data, m_parts->icon->GetNode().WorldPosition());
}

} // namespace fernhill
