/*
 * Fills the help window once, when its skin is bound: both buttons close it, and three reward
 * slots take the first line, diagonal and full card reward from the config.
 */
#include "game/events/bingo/UIBingoHelp.h"

#include "game/events/bingo/BingoConfig.h"
#include "game/hud/rewards/UIRewardItemModule.h"

namespace fernhill {

void UIBingoHelp::Bind(Ref<Node> skin)
{
    struct Parts : UIBase {
        using UIBase::UIBase;
        Child<Button> m_buttonStart{this, "m_buttonStart"}, m_buttonClose{this, "m_buttonClose"};
        Children<UIRewardItemModule> m_rewards{this, "Reward_", 1, 3};
    };
    // Lives only for this call, since nothing here is refreshed later.
    const Parts parts(skin);
    parts.m_buttonStart->OnClick({this, &UIBingoHelp::OnBackKey});
    parts.m_buttonClose->OnClick({this, &UIBingoHelp::OnBackKey});

    const BingoConfig& config = *BingoConfig::Instance;
    // An empty reward list makes at(0) throw.
    parts.m_rewards[0]->Refresh(config.lineRewards.at(0));
    parts.m_rewards[1]->Refresh(config.diagonalRewards.at(0));
    parts.m_rewards[2]->Refresh(config.completeRewards.at(0));
}

} // namespace fernhill
