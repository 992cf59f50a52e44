/*
 * Makes a building or a piece of debris appear or vanish part by part, with dust, sound and an
 * optional closing effect. GrowAnimMaker collects the selectors below its node, sorts them and
 * starts them one interval apart; each GrowAnimSelector hands its motion to AnimSelector::Run. The
 * last selector carries the completion, which refreshes the ground and then calls back.
 */
#include "game/city/buildings/motion/GrowAnimMaker.h"

#include "engine/base/values/StableSort.h"
#include "game/city/map/MapGlobal.h"
#include "game/core/tables/MapTables.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

namespace {

using AgileType = GrowAnimSelector::AgileType;

int OrderOf(const Ref<GrowAnimSelector>& selector)
{
    const Ref<SpriteRenderer> sprite = selector->GetNode().Get<SpriteRenderer>();
    return sprite ? sprite->SortingOrder() : 0;
}

} // namespace

void GrowAnimSelector::Play(AgileType type, float delay, Callback<> onStart, Completion callBack)
{
    Run(GetAgileName(type), 1 / GameNewBuildingSettingData::Instance->m_nAniSpeed, delay,
        type == AgileType::Grow ? End::Rest : End::Hidden, std::move(onStart), std::move(callBack));
}

void GrowAnimMaker::PlayGrowAgile(float delay, Callback<> onStart, Completion onComplete, bool needEndEffect)
{
    Play(AgileType::Grow, delay, std::move(onStart), std::move(onComplete), needEndEffect);
}

void GrowAnimMaker::PlayClearAgile(float delay, Callback<> onStart, Completion onComplete, bool needEndEffect)
{
    Play(AgileType::Clear, delay, std::move(onStart), std::move(onComplete), needEndEffect);
}

void GrowAnimMaker::Play(AgileType type, float delay, Callback<> onStart, Completion onComplete, bool needEndEffect)
{
    // Parts hidden by an earlier clear have to be found again, hence the inactive ones too.
    std::vector<Ref<GrowAnimSelector>> selectors = GetNode().GetAllInChildren<GrowAnimSelector>(Inactive::Include);
    // onComplete still runs, so a caller that destroys its node there isn't left waiting, but
    // onStart and the effects are skipped.
    if (selectors.empty() || !GetNode().IsActiveInTree()) // nobody would see it
        return onComplete();
    const bool grows = type == AgileType::Grow;
    // Sorting orders 3, 1, 2 grow as 1, 2, 3 and clear as 3, 2, 1. A part without a sprite counts
    // as 0.
    StableSort(selectors, {}, [grows](const auto& one) { return grows ? OrderOf(one) : -OrderOf(one); });

    Completion done(*this, [this, needEndEffect, onComplete = std::move(onComplete)]() mutable {
        if (needEndEffect)
            PlayEndEffect();
        MapGlobal::RefreshGround();
        onComplete(); // last: it may destroy this object
    });
    if (grows)
        PlayEffect("Effect_MapDust", "BuildingGrow");
    else
        PlayEffect("Effect_DebrisDust", "DebrisClear");
    for (size_t i = 0; i < selectors.size(); ++i) {
        if (grows)
            selectors[i]->GetNode().SetActive(false); // until its motion starts
        // Three parts start at delay, delay + interval and delay + 2 * interval. The move is
        // evaluated only in the last pass, so done stays whole until then.
        selectors[i]->Play(type, delay + interval * float(i), i == 0 ? onStart : Callback<>(),
                           i + 1 == selectors.size() ? std::move(done) : Completion());
    }
}

void GrowAnimMaker::PlayEndEffect()
{
    PlayEffect("Effect_GrowAnim", "BuildingDone");
    // A y of 250.7 gives -250 - 1 = -251: the greater the y, the lower the order.
    PlayEffect("Effect_MapRays", {}, -int(GetNode().WorldPosition().y) - 1);
}

// Effects hang below the map's root, so that they outlive debris that is cleared.
void GrowAnimMaker::PlayEffect(std::string_view name, std::string sound, std::optional<int> order)
{
    constexpr float UnitsPerEffectUnit = 100;
    // Checked here as well because the closing effect comes later, when the node may have been
    // hidden.
    if (!GetNode().IsActiveInTree() || !MapGlobal::mapRoot)
        return;
    const auto effect = EffectManager::CreateEffect<ParticleEffect>(name);
    if (order)
        effect->SetSortingOrder(*order);
    effect->SetTarget(MapGlobal::mapRoot)
        .SetPosition(GetNode().ToWorld(effectOffset))
        .SetScale(Vec3(effectScale * UnitsPerEffectUnit, 1))
        .SetLayer(GetNode().Layer())
        .SetAudio(std::move(sound))
        .Play();
}

} // namespace fernhill
