/*
 * Shows the selected pet and a recycled list with one row per level, all read from PetManager each
 * time the window is about to show. A claim goes to the manager first, then the visible rows and
 * the red dot are read again. The challenge button leads into the pet's stage, and closing
 * refreshes the card.
 */
#include "game/tile_match/pets/UIPetInfo.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/core/text/Localization.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "game/tile_match/pets/UIPetHelp.h"
#include "game/tile_match/pets/UIPetList.h"
#include "game/tile_match/pets/UIPetTaskItem.h"
#include "game/tile_match/rules/TileMatchManager.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// A short-lived view over one cell of the list: it finds the cell's parts by name and keeps no
// state of its own between fills.
struct UIPetInfo::UILevelCell : UIBase {
    using UIBase::UIBase;

    void Refresh(int level) const
    {
        const PetManager& pets = *PetManager::Instance;
        // With the pet shown at level 4, rows 1 to 3 are passed and row 4 still displays its
        // level. A passed row offers its button until it is claimed.
        const bool isPassed = level < pets.GetPetLevel(), isClaimed = isPassed && pets.ClaimedLevelReward(level);
        SetActive(m_textLevel, !isPassed);
        m_textLevel->SetText(Localization::Get("UIPet_Level") + ToText(level));
        m_imageClaimed->SetActive(isClaimed);
        SetActive(m_buttonClaim, isPassed && !isClaimed);
        m_ready->SetActive(isPassed && !isClaimed);
        ShowRewards(m_rewards, pets.GetLevelRewards(level));
        for (const Child<UIRewardItemModule>& reward : m_rewards)
            SetSprite(reward->GetNode().Get<Image>(), isClaimed ? "Plate_Owned" : "Plate_Item");
    }

    Child<Label> m_textLevel{this, "m_textLevel"};
    Child<Node> m_imageClaimed{this, "m_imageClaimed"}, m_ready{this, "Ready"};
    Child<Button> m_buttonClaim{this, "m_buttonClaim"};
    Children<UIRewardItemModule> m_rewards{this, "RewardItem_", 1, PetManager::MostLevelRewards};
};

void UIPetInfo::OnCreate()
{
    m_buttonClose->OnClick([this] { OnBackKey(); });
    m_buttonMask->OnClick([this] { OnBackKey(); });
    m_buttonHead->OnClick([] { OnClickHead(); });
    m_buttonHelp->OnClick([] { Windows().PopSub(Windows().Get<UIPetHelp>()); });
    m_buttonChallenge->OnClick([this] { OnClickChallenge(); });
}

void UIPetInfo::OnPreShow()
{
    const PetManager& pets = *PetManager::Instance;
    const bool isGrown = pets.GetPetState() == PetManager::PetState::MaxLevel;
    m_frame.Show(pets.GetSittingPet(pets.GetPetLevel()), pets.GetPetInfo());
    SetActive(m_buttonChallenge, !isGrown);
    m_grown->SetActive(isGrown);
    // Lit only while the selected pet is new, whereas the reward dot counts the points of all
    // pets.
    m_imageTileRedDot->SetActive(pets.GetRedDotCount({"Pet", ToText(pets.GetPetSelected()), "New"}) > 0);
    RefreshRewardRedDot();
    m_rewardListView->SetCount(pets.GetPetLevelCount(), [this](int index, Node& cell) { OnScrollCell(index, cell); });
    m_rewardListView->ScrollToIndex(0);
}

void UIPetInfo::OnBackKey()
{
    CloseThis();
    UIPetTaskItem::RefreshPet();
}

void UIPetInfo::OnClickHead()
{
    Windows().PopSub(Windows().Get<UIPetList>());
}

void UIPetInfo::OnClickChallenge()
{
    CloseThis();
    // Clears the pet's new mark before the game is entered.
    PetManager::Instance->SetEnterGame();
    TileMatchManager::Instance->EnterGame();
}

void UIPetInfo::OnScrollCell(int index, Node& cell)
{
    const UILevelCell row(cell);
    row.Refresh(index + 1);
    // Set on each fill because a recycled cell may come to stand for another level. Rows count
    // from 0 and levels from 1.
    row.m_buttonClaim->SetListener({*this, [this, index] { OnClickClaim(index + 1); }});
}

void UIPetInfo::OnClickClaim(int level)
{
    PetManager::Instance->ClaimLevelReward(level);
    m_rewardListView->RefreshVisible();
    RefreshRewardRedDot();
}

void UIPetInfo::RefreshRewardRedDot()
{
    m_imagePetRedDot->SetActive(PetManager::Instance->GetRedDotCount({"Pet"}) > 0);
}

} // namespace fernhill
