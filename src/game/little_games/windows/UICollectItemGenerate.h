/*
 * Declares a themed window that holds a copy of one catch from SetData until it hides. Its parts
 * exist from OnTemplate on, because they are looked up in the content which the theme supplies.
 */
#pragma once

#include "engine/scene/ClipPlayer.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "game/little_games/windows/ThemedWindow.h"

#include <optional>

namespace fernhill {

// Shows what was caught.
class UICollectItemGenerate final : public ThemedWindow {
public:
    UICollectItemGenerate() : ThemedWindow(&LittleGameTheme::GetGenerateWindow) {}
    void SetData(const LittleGameCatch& data) { m_data = data; } // before it is shown

private:
    struct Parts : UIBase {
        // The clip player sits on the content's root, so it is fetched from there and not by a
        // child's name.
        explicit Parts(Ref<Node> content) : UIBase(content), anim(content->Get<ClipPlayer>()) {}

        Ref<ClipPlayer> anim;
        Child<Button> collect{this, "m_buttonCollect"};
        Child<Label> name{this, "m_textName"}, rarity{this, "m_textRarity"}, weight{this, "m_textWeight"};
        Child<Image> icon{this, "m_imageIcon"};
        Child<Node> fullStar{this, "m_textFullStar"};
    };

    std::string GetUIName() const override { return "UICollectItemGenerate"; }
    void OnTemplate(Ref<Node> content) override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnBackKey() override;

    std::optional<Parts> m_parts;
    LittleGameCatch m_data;
};

} // namespace fernhill
