/*
 * Draws an album's progress from a single GetAlbum result and wires its reward box. A tap tries to
 * claim first, and only if nothing was claimed does it list the rewards in a tip.
 */
#include "game/car/photos/AlbumBar.h"

#include "game/board/rewards/GameRewardManager.h"
#include "game/car/rules/MapMaterialManager.h"
#include "ui/windows/UI.h"

namespace fernhill {

namespace {

void OnClickBox(int mapID, Ref<Node> tip)
{
    if (MapMaterialManager::Instance->ClaimAlbum(mapID))
        return GameRewardManager::Instance->SetTitle(RewardTitle::Reward).Show(UIWindowManager::WindowMode::PopSub);

    std::vector<UI::TipReward> rewards;
    for (const MergeReward& reward : MapMaterialManager::GetAlbumRewards(mapID))
        rewards.push_back({reward.GetRewardIcon(), reward.GetCountStr()});
    UI::OpenRewardTip(rewards, tip);
}

} // namespace

void AlbumBar::Show(int mapID) const
{
    const MapMaterialManager::Album album = MapMaterialManager::Instance->GetAlbum(mapID);
    // The max keeps an album without slots from dividing by zero. With 3 of 12 collected, the bar
    // fills to 0.25.
    m_imageProcessMask->SetFillAmount(float(album.collected) / float(std::max(album.slots, 1)));
    m_textProcess->SetText(Format("{0}/{1}", album.collected, album.slots));
    SetActive(m_btBox, !album.isPaid);
    m_imageBoxOpen->SetActive(album.isPaid);
    m_dot->SetActive(album.CanClaim());
    // An AlbumBar may be a temporary, so the listener holds its own map id and tip reference
    // instead of this.
    m_btBox->SetListener([mapID, tip = Ref<Node>(m_tip)] { OnClickBox(mapID, tip); });
}

} // namespace fernhill
