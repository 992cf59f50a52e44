/*
 * Keeps a race's button in the orders panel. Refresh builds it the first time the race is shown,
 * and until then m_module is empty and there is no node to place or fly to. Once built, it stays,
 * and the module hides its own node when the race is over.
 */
#include "game/ranking/buttons/RankingEntry.h"

#include "framework/states/StateObjectPool.h"
#include "game/board_ui/orders/UIMergeTop.h"

namespace fernhill {

std::string RankingEntry::PlaceOf(EActivityType activityType)
{
    return std::string("LocalRanking") + RankingVariant::Of(activityType).code;
}

Ref<Node> RankingEntry::FindPoints(EActivityType activityType)
{
    const Ref<UIMergeTop> panel = UIMergeTop::Existing();
    // Looks the entry up by the same PlaceOf name it was installed under, so the two must agree.
    const RankingEntry* const entry = panel ? panel->GetEntry<RankingEntry>(PlaceOf(activityType)) : nullptr;
    return entry && entry->m_module && entry->m_module->IsVisible() ? entry->m_module->GetPointTrans() : nullptr;
}

void RankingEntry::Build()
{
    const Ref<Node> root = State::StateObjectPool::Current().CreatePrefab("ButtonLocalRanking", m_panel.Content());
    root->SetName(HudLocalRankingModule::NameOf(m_activityType));
    m_panel.AddClickEvent(root->Get<Button>(), {this, [this] { HudLocalRankingModule::Click(m_activityType); }});
    m_module.emplace(root, m_activityType);
}

void RankingEntry::Refresh()
{
    if (!m_module && HudLocalRankingModule::IsShown(m_activityType))
        Build();
    if (m_module)
        m_module->RefreshView(false);
}

void RankingEntry::Update()
{
    // A hidden button isn't ticked, so an ended race isn't asked for its time left.
    if (m_module && m_module->IsVisible())
        m_module->Update();
}

} // namespace fernhill
