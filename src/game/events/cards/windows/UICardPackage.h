#pragma once

#include "engine/scene/ClipPlayer.h"
#include "game/events/cards/windows/CardFlowWindow.h"
#include "game/events/cards/windows/CardView.h"

namespace fernhill {

// Opens the waiting packages one after another. A tap tears one open and its cards fly out, the next one collects them:
// doubles turn into stars. The cards are in the album before they are shown.
class UICardPackage final : public CardFlowWindow {
public:
    enum class State { Show, Open, Close };

    UICardPackage() : CardFlowWindow(CardSeasonManager::Screen::Package) {}

private:
    // A card on its way from the package to its place and on into the album.
    struct UICardItem : CardView {
        using CardView::CardView;
        void Refresh(int groupCardId);
        void PlayCard(Vec3 fromPos, Vec3 toPos, float delay, Completion onComplete);
        void PlayClaim(Ref<Node> toTrans, const Node& effectStar, bool hasOldCard, Completion onComplete);
        void PlayStarCount(const Node& effectStar) const;
    };

    std::string GetUIName() const override { return "UICardPackage"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override;

    bool RefreshView() override;
    void PlayOpenPackage();
    void PlayClaimCards();
    void Settle(); // shows the package, or its cards at their places
    void PlayClip(const char* clip, Completion onComplete);
    size_t ShownCards() const { return std::min(m_cards.size(), m_cardItems.size()); }

    Child<ClipPlayer> m_animation{this, "Stage"};
    Child<Button> m_buttonMask{this, "m_buttonMask"};
    Child<Node> m_textOpen{this, "m_textOpen"}, m_textContinue{this, "m_textContinue"}, m_title{this, "m_title"};
    Child<Node> m_panelPackage{this, "m_panelPackage"}, m_panelFlyPosition{this, "m_panelFlyPosition"};
    Children<Image> m_packageIcons{this, "m_imagePackage", 1, 3};
    Children<Node> m_cardNodes{this, "CardItem_", 1, 9}, m_cardPositions{this, "CardPosition_", 1, 9};
    Child<Node> m_effectStar{this, "EffectStar"}; // template of "+N"

    std::deque<UICardItem> m_cardItems;
    std::vector<int> m_cards; // group card ids; none when there is nothing left to collect
    State m_state = State::Show;
    bool m_isPlaying = false;
};

} // namespace fernhill
