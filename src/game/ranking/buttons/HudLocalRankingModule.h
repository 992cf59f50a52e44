#pragma once

#include "game/ranking/buttons/HudModule.h"
#include "game/ranking/race/RankingVariant.h"

namespace fernhill {

class LocalRankingManager;

// The button of a race, on the map and in the orders panel: place, points and the time left.
class HudLocalRankingModule : public HudModule {
public:
    HudLocalRankingModule(Ref<Node> node, EActivityType activityType) : HudModule(node), activityType(activityType) {}

    static std::string NameOf(EActivityType activityType); // of its node, "ButtonLocalRankingA1"
    static bool IsShown(EActivityType activityType);       // the race runs, and not all its levels are won
    static void Click(EActivityType activityType);

    Ref<Node> GetPointTrans() const { return m_icon->GetNode(); } // points fly there

    const EActivityType activityType;

    // --- Nobody uses this yet: for points that fly to the race's button.
    Ref<Node> GetRankingTxtTrans() const { return m_rankTxt->GetNode(); }

private:
    const LocalRankingManager& Race() const;
    void OnRefreshView(bool withAnim) override;
    void OnUpdatePerSec() override;
    void ShowProgress();

    Child<Image> m_icon{this, "Icon"}, m_iconSub{this, "IconSub"}, m_expProgress{this, "ExpProgress"};
    Child<Node> m_ring{this, "Ring"}, m_score{this, "Score"}, m_place{this, "Place"};
    Child<Label> m_name{this, "Name"}, m_expTxt{m_score, "ExpTxt"}, m_rankTxt{m_place, "Text"},
        m_textRefreshCd{this, "TextRefreshCd"};
};

template <EActivityType Type>
struct HudLocalRankingModuleOf : HudLocalRankingModule {
    static constexpr EActivityType ActivityType = Type;
    explicit HudLocalRankingModuleOf(Ref<Node> node) : HudLocalRankingModule(node, Type) {}
};
using HudLocalRankingModuleA1 = HudLocalRankingModuleOf<EActivityType::A1>;
using HudLocalRankingModuleA2 = HudLocalRankingModuleOf<EActivityType::A2>;
using HudLocalRankingModuleB1 = HudLocalRankingModuleOf<EActivityType::B1>;
using HudLocalRankingModuleB2 = HudLocalRankingModuleOf<EActivityType::B2>;
using HudLocalRankingModuleB3 = HudLocalRankingModuleOf<EActivityType::B3>;

} // namespace fernhill
