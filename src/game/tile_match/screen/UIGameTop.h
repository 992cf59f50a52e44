#pragma once

#include "engine/canvas/Controls.h"
#include "game/core/tables/TileMatchTables.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

class AdsBorad;
class CollectProcessBorad;

// What lies around the heap while a stage is played: title, buttons, boosters, the tray and the pass stacks.
class UIGameTop final : public UIWindow {
public:
    class CollectBoard;   // CollectBoard.h
    class PassBlockBoard; // PassBlockBoard.h

    static constexpr float FLY_BLOCK_SCALE = 0.95f; // of tiles in the tray and on the pass stacks

    UIGameTop();
    ~UIGameTop() override;

    CollectBoard& Tray() const { return *collectBoard; }
    PassBlockBoard& Piles() const { return *passBlockBoard; }

    void Refresh();
    void RefreshPart();
    void RefreshUndoBtn(bool usable);
    void HighlightBlock(bool highlight); // raises the tiles above pop-ups, out of reach of taps

    // --- The eighth slot
    void UnlockAdsGrid(Completion onComplete = {}); // it appears, with its advert button
    void OpenAdsGrid(bool wasOffered);

    // --- Nobody uses this yet: for an advert that refills a booster step by step.
    AdsBorad& Ads() const { return *adsBorad; }

private:
    class BoosterObj;

    std::string GetUIName() const override { return "UIGameTop"; }
    std::string GetPrefabRenderNodePath() const override { return "UI/Normal"; }
    bool TakesBackKey() const override;
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnUpdate() override;
    void OnBackKey() override;

    void BindButtons();
    void BindDeveloperButtons();
    void AskToGiveUp();
    void OnClickClose();
    void OnClickBooster(BoosterObj& booster);
    void RefreshBooster();
    void RefreshAdsGrid(bool animated);
    void SetSettingBoard(bool active);

    Child<Label> m_levelText{this, "LevelText"};
    Child<Button> m_buttonClose{this, "m_buttonClose"}, m_buttonHelp{this, "m_buttonHelp"};
    Child<Button> m_buttonGift{this, "m_buttonGift"}, m_settingBtn{this, "SettingBtn"};
    Children<Button> m_boosterButtons{this, "Booster", 0, 3};

    Child<Node> m_tray{this, "CollectBoard"}, m_piles{this, "ItemBlockBoard"}, m_flyBlockBoard{this, "FlyBlockBoard"};
    Child<Node> m_adsGridRoot{this, "BlockSpace_7"}, m_adsGridFrame{this, "AdsGridFrame"};
    Child<Button> m_buttonAdsGrid{this, "ButtonAdsGrid"};
    Child<Node> m_effectAdsGrid{this, "EffectAdsGrid"};
    Child<Node> m_ads{this, "Ads"}, m_collect{this, "CollectProcess"}, m_ranking{this, "RankingProcess"};

    Child<Node> m_settingBoard{this, "SettingBoard"};
    Child<Button> m_maskBtn{this, "MaskBtn"}, m_giveUpBtn{this, "GiveUpBtn"}, m_buttonMoney{this, "ButtonMoney"};
    Child<Image> m_musicBtn{this, "MusicBtn"}, m_soundBtn{this, "SoundBtn"}, m_vibrationBtn{this, "VibrationBtn"};
    Child<Button> m_testBtn{this, "TestBtn"}, m_stageColor{this, "StageColor"};

    std::unique_ptr<CollectBoard> collectBoard;
    std::unique_ptr<PassBlockBoard> passBlockBoard;
    std::unique_ptr<AdsBorad> adsBorad;
    std::unique_ptr<CollectProcessBorad> processBorad, rankingBoard;
    std::vector<std::unique_ptr<BoosterObj>> m_booster; // undo first
    bool m_lockSetting = false;                         // the settings board opens or closes
};

} // namespace fernhill
