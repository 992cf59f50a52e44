#pragma once

#include "engine/canvas/Scrolling.h"
#include "engine/scene/ClipPlayer.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "game/little_games/windows/UICommonMenu.h"

#include <deque>

namespace fernhill {

class LittleGameCtrl_CollectItem;

// The menu of a collect game: a card for each target, and the bar that their stars fill.
class UICollectItemMenu final : public UICommonMenu {
public:
    using CollectData = LittleGameCatch;

    void Refresh() override;
    void ShowCatch(Position producer, const CollectData& data); // it comes out of the scene and is presented
    void RefreshCollect(const CollectData& data, Vec3 from);    // then it flies to its card
    bool IsShowingCatch() const { return m_touch.has_value(); } // no button works, nor the board

private:
    struct UICollectCell : UIBase {
        explicit UICollectCell(Ref<Node> card) : UIBase(card), anim(card->Get<ClipPlayer>()) {}

        Ref<ClipPlayer> anim;
        Child<Image> ground{this, "m_imageBg"}, icon{this, "m_imageIcon"};
        Children<Node> stars{this, "m_imageStar_", 1, 3};
        Child<Node> panelProgress{this, "m_panelProgress"};
        Child<Image> progress{panelProgress, "m_imageProgress"};
        Child<Label> progressText{panelProgress, "m_textProgress"};
    };
    struct CollectParts : UIBase {
        explicit CollectParts(Ref<Node> content);

        Child<Node> bar{this, "Strip"};
        LevelStrip strip;
        Child<ScrollView> list{this, "CollectListView"};
        std::deque<UICollectCell> cells;
        Child<Image> flyingIcon{this, "m_imageCollectIcon"};
    };

    std::string GetUIName() const override { return "UICollectItemMenu"; }
    void OnTemplate(Ref<Node> content) override;
    void OnPreHide() override;
    Prize GetPrize() const override;

    static LittleGameCtrl_CollectItem& Catch();
    void RefreshCell(size_t index);

    // --- The flight of a catch, step by step
    void Fly(const CollectData& data, Vec3 from);
    void ChangeCell(const CollectData& data, Completion onComplete);
    void PlayAddStar(const CollectData& data);
    void ShowLevelRewards(const CollectData& data);
    void Finish(const CollectData& data);
    void Unlock();

    std::optional<CollectParts> m_parts;
    std::optional<Lock> m_touch; // while a catch flies, the board waits
};

} // namespace fernhill
