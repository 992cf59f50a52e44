#include "game/hud/counters/LevelBar.h"

#include "engine/base/time/Frame.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"

namespace fernhill {

LevelBar::LevelBar(Ref<Node> root) : UIBase(root)
{
    Refresh();
}

float LevelBar::PlayerProgress()
{
    const LocalUser& user = *LocalUser::Current();
    const int need = MergeLevelManager::Instance->GetLevelExp(user.MergeLevel());
    return need > 0 ? float(user.MergeExp()) / float(need) : 0;
}

void LevelBar::Refresh()
{
    if (!m_animQueue.empty())
        return OnExpChange();
    m_lastLevel = LocalUser::Current()->MergeLevel();
    Show(m_lastLevel, PlayerProgress());
}

void LevelBar::OnExpChange()
{
    const int level = LocalUser::Current()->MergeLevel();
    float fill = m_animQueue.empty() ? m_progress->FillAmount() : m_animQueue.back().endFill;
    for (; m_lastLevel < level; fill = 0)
        m_animQueue.push_back({fill, 1, ++m_lastLevel});
    m_lastLevel = level;
    m_animQueue.push_back({fill, PlayerProgress(), level});
}

void LevelBar::OnUpdate()
{
    if (m_animQueue.empty())
        return;
    const LevelChangeFillAnim anim = m_animQueue.front();
    m_elapsed += Frame::Current().Time().Delta();
    if (anim.startFill + m_elapsed < anim.endFill)
        return m_progress->SetFillAmount(anim.startFill + m_elapsed);

    Show(anim.endLevel, anim.endFill);
    m_animQueue.pop_front();
    m_elapsed = 0;
}

void LevelBar::Show(int level, float fill)
{
    m_textLevel->SetText(ToText(level));
    m_progress->SetFillAmount(fill);
}

} // namespace fernhill
