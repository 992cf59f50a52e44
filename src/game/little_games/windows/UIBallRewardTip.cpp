/*
 * Fills the tip that lists the levels of the live ball game with their prizes each time it opens.
 * Title, background and bar come from the game's theme and level track, and both buttons close it
 * through OnBackKey. The cast by reference throws if the live game is of another kind.
 */
#include "game/little_games/windows/UIBallRewardTip.h"

#include "framework/helpers/AppExtensions.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/little_games/kinds/LittleGameCtrl_Ball.h"
#include "game/little_games/windows/LittleGameWindows.h"

namespace fernhill {

void UIBallRewardTip::OnCreate()
{
    m_buttonMask->OnClick({this, &UIBallRewardTip::OnBackKey});
    m_buttonClose->OnClick({this, &UIBallRewardTip::OnBackKey});
}

void UIBallRewardTip::OnPreShow()
{
    const auto& game = dynamic_cast<const LittleGameCtrl_Ball&>(LittleGameManager::Instance->Live());
    m_textTitle->SetText(TitleOf(game.Theme()));
    SetSprite(m_imageBg, game.Theme().GetRewardTipBg());
    m_imageProgress->SetFillAmount(game.Levels().GetRewardProgress());
    const std::vector<LittleGameLevel>& levels = game.Levels().Levels();
    for (size_t i = 0; i < m_levelItems.size(); ++i) {
        m_levelItems[i]->SetActive(i < levels.size());
        // Rows past the last level stay hidden and keep their old texts. With 6 levels, rows 0 to
        // 5 are filled and numbered 1 to 6.
        if (i >= levels.size())
            continue;
        m_textLevels[i]->SetText(ToText(i + 1));
        for (size_t k = 0; k < m_rewards.size(); ++k) {
            const Child<UIRewardItemModule>& slot = m_rewards[k][i];
            if (k < levels[i].rewards.size())
                slot->Refresh(levels[i].rewards[k]);
            else
                slot->SetActive(false);
        }
    }
}

} // namespace fernhill
