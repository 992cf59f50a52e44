#include "game/hud/account/UISyncProgress.h"

#include "framework/helpers/AppExtensions.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

class SaveCard final : public NamesChildren {
public:
    using NamesChildren::NamesChildren;

    void Show(SaveProgress progress, bool isAhead) const
    {
        const int needed = MergeLevelManager::Instance->GetLevelExp(progress.level);
        const float share = needed > 0 ? std::min(float(progress.exp) / float(needed), 1.f) : 0;
        m_ahead->SetActive(isAhead);
        m_aheadTag->SetActive(isAhead);
        m_badgeText->SetText(ToText(progress.level));
        m_level->SetText(Format(Localization::Get("UISyncProgress_Level"), progress.level));
        m_expText->SetText(Format("{0} / {1}", progress.exp, needed));
        m_ring->SetFillAmount(share);
        m_fill->SetFillAmount(share);
    }

private:
    Child<Node> m_ahead{this, "Ahead"}, m_aheadTag{this, "AheadTag"}, m_badge{this, "Badge"}, m_exp{this, "Exp"};
    Child<Label> m_badgeText{m_badge, "Text"}, m_expText{m_exp, "Text"}, m_level{this, "Level"};
    Child<Image> m_ring{m_badge, "Ring"}, m_fill{m_exp, "Fill"};
};

} // namespace

void UISyncProgress::SetSaves(SaveProgress local, SaveProgress cloud, Callback<GameCloud::SyncCase> onChoice)
{
    SaveCard(m_local).Show(local, local > cloud);
    SaveCard(m_cloud).Show(cloud, cloud > local);
    m_onChoice = std::move(onChoice);
}

void UISyncProgress::OnCreate()
{
    m_buttonLocal->OnClick({*this, [this] { Choose(GameCloud::SyncCase::UseLocal); }});
    m_buttonCloud->OnClick({*this, [this] { Choose(GameCloud::SyncCase::UseServer); }});
}

void UISyncProgress::Choose(GameCloud::SyncCase choice)
{
    CloseThis();
    std::exchange(m_onChoice, {})(choice);
}

} // namespace fernhill
