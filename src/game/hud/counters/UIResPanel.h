#pragma once

#include "engine/base/calls/Lock.h"
#include "engine/base/values/Random.h"
#include "game/core/items/MergeReward.h"
#include "game/hud/counters/HudHighlightPanel.h"
#include "game/hud/counters/LevelBar.h"
#include "ui/windows/UIWindow.h"

#include <deque>
#include <optional>

namespace fernhill {

// The counters at the top of the screen, over the map and over the boards, and the landing place of rewards:
//
//     Windows().Get<UIResPanel>()->PlayCollectEffect(icon, MergeReward::RewardType::Star, 3, std::move(done));
//
// Every flight runs its completion exactly once, at once when there is nothing to fly.
class UIResPanel final : public UIWindow {
public:
    using RewardType = MergeReward::RewardType;

    void ShowPanel(Ref<Node> parent, bool showHeart = true, bool showDiamond = true, bool showStar = true);

    // --- What it shows
    void RefreshAll(); // leaves out a counter that waits for its flight
    void RefreshHead();
    void RefreshPuzzleBlock() { RefreshThirdCounter(); } // these take the stars' place while their game is played
    void RefreshTileCoin() { RefreshThirdCounter(); }
    void RefreshInMaterialCarMain(bool bIn);

    static inline bool m_bNeedRefresh = true; // off: RefreshAll leaves all numbers, because flights are about to start

    // --- Raising counters above a window: HightAll(true, ...) when it opens, all false when it closes
    void HightAll(bool bHideByClinet, bool bEnergy, bool bDiamond, bool bStar);
    void HightLightExp(bool bLight) { HightLight(RewardType::Exp, bLight); }
    void HightLightEnergy(bool bLight) { HightLight(RewardType::Heart, bLight); }
    void HightLightDiamond(bool bLight) { HightLight(RewardType::Diamond, bLight); }
    void HightLightStar(bool bLight) { HightLight(RewardType::Star, bLight); }
    void HightLightCarAccelerate(bool bLight) { HightLight(RewardType::AccelerateCar, bLight); }

    // --- Flights: UIResPanel_Flights.cpp
    // Flies a credited reward from a node of any camera to its counter, which then counts up. `yPos` is the row of the
    // board's cell: a longer way takes longer. In the simple mode the icons don't scatter, but leave one after the
    // other.
    void PlayCollectEffect(Ref<Node> from, RewardType type, int count, Completion onComplete = {},
                           bool simpleMode = false, int yPos = -1);
    // Up to ten pictures from a screen point to a node of the interface.
    void PlayCollect(const std::string& icon, Vec2 from, Ref<Node> to, int count, Completion onComplete = {});
    void PlayUseTileCoin(int count);

    Ref<Node> GetRewardObj(RewardType type); // where it lands; none for a type without a counter

    static int FlyerCount(int count);            // icons that fly to a counter for so many
    static Vec2 ScreenPointOf(const Node& node); // by the camera that shows it

    // --- Nobody uses these yet: for stars that fly by themselves, and a panel that hides for a scene.
    void PlayCollectStarByScreen(Vec2 from, int count, Completion onComplete = {});
    void HidePanel();
    void SetLockEvent(bool lockEvent) { lockEvent ? LockEvent() : UnLockEvent(); }
    void PlayCollectStar(Ref<Node> from, int count, Completion onComplete = {});
    void PlayUseStar(Ref<Node> to, int count, Completion onLastStart, Completion onAllComplete);
    Vec3 GetRewardPos(RewardType type);

private:
    // A counter that rewards of one type fly to.
    struct Counter {
        RewardType type;
        Ref<Node> icon;
        std::string_view flyer, message; // flyer: a template's name without its number
        std::unique_ptr<HudHighlightPanel> highlight;
        Lockable awaitsFlight; // closed until the flight's first icon has landed
    };

    std::string GetUIName() const override { return "UIResPanel"; }
    bool IsHud() const override { return true; }
    std::string GetPrefabRenderNodePath() const override { return "UI/Normal"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;

    void CreateCounters();
    void BindButtons();
    void Listen();
    Counter* CounterOf(RewardType type);
    bool MayRewrite(RewardType type);
    static int Collected(RewardType type); // of the player's; rewards that wait in a window come later
    void HightLight(RewardType type, bool bLight);
    void ShowColumn(std::vector<Ref<Node>> raised);

    void UpdateEnergy();
    void OnHeartChange();
    void RefreshHeartDot();
    void RefreshThirdCounter();
    void UpdateShopTip();
    void HideShopTip();

    void FlyToCounter(Counter& counter, Vec2 from, int count, Completion onComplete, bool simpleMode, int yPos);
    void PlayBurst(Vec2 from);
    Ref<Node> MakeFlyer(const Counter& counter);
    Completion Landing(Counter& counter, Ref<Node> flyer, int index, int count, Completion onComplete);
    void FlyInTwoLegs(Ref<Node> flyer, Vec2 from, Ref<Node> to, int index, int count, float timeScale,
                      Completion landing);
    static void FlyToIcon(Ref<Node> flyer, Vec3 from, Ref<Node> to, float timeScale, float delay, Completion landing);
    static void Announce(const Counter& counter, int count);
    void FlyTileCoins(Vec2 from, int count, Completion onComplete, int yPos);
    void FlyPuzzle(const std::string& icon, Vec2 from, int count, Completion onComplete);
    void FlySkin(const std::string& icon, Vec2 from, int count, Completion onComplete);
    Vec2 GetRandomPos(int count);

    Child<Node> effectParent{this, "ResFlyParent"};

    Child<Button> m_buttonLevel{this, "ButtonLevel"};
    Child<Node> m_levelIcon{this, "ImageLevelIcon"};
    Child<Image> m_imageHead{this, "ImageHead"}, m_imageFrame{this, "ImageFrame"};

    Child<Button> m_buttonHeart{this, "ButtonHeart"};
    Child<Node> m_heartIcon{this, "ImageHeartIcon"}, m_addHeart{this, "ImageAddHeart"};
    Child<Label> m_textHeart{this, "TextHeartCount"};
    Child<Node> m_bgCountDown{this, "BgCountDown"};
    Child<Label> m_textHeartTime{this, "TextHeartTime"};
    Child<Node> m_infinite{this, "InfiniteImg"}; // with its icon, flash and time
    Child<Label> m_textInfiniteTime{this, "TextInfiniteTime"};
    Child<Node> m_heartDot{this, "HeartDot"};

    Child<Button> m_buttonDiamond{this, "ButtonDiamond"};
    Child<Node> m_diamondIcon{this, "ImageDiamondIcon"};
    Child<Label> m_textDiamond{this, "TextDiamondCount"};

    Child<Button> m_buttonStar{this, "ButtonStar"};
    Child<Node> m_starIcon{this, "ImageStarIcon"};
    Child<Label> m_textStar{this, "TextStarCount"};
    Child<Button> m_buttonMaterialCar{this, "ButtonMaterialCar"};
    Child<Node> m_materialCarIcon{this, "ImageMaterialCarIcon"};
    Child<Label> m_textMaterialCar{this, "TextMaterialCarCount"};
    Child<Button> m_buttonBlock{this, "ButtonBlock"};
    Child<Node> m_blockIcon{this, "ImageBlockIcon"};
    Child<Label> m_textBlock{this, "TextBlockCount"};
    Child<Button> m_buttonTileCoin{this, "ButtonTileCoin"};
    Child<Node> m_tileCoinIcon{this, "ImageTileCoinIcon"};
    Child<Label> m_textTileCoin{this, "TextTileCoinCount"};

    Child<Button> m_buttonShop{this, "ButtonShop"};
    Child<Node> m_shopDot{this, "m_imageShopDot"}, m_shopTip{this, "m_transShopTip"};
    Child<Image> m_shopTipIcon{this, "m_imageShopTipIcon"};

    std::deque<Counter> m_counters; // never moved
    std::optional<LevelBar> m_levelBar;
    std::vector<Ref<Node>> m_column; // on a landscape screen these stand beside the window that raised them
    Lockable m_forceShowPuzzleBlock; // closed while puzzle pieces fly
    Lockable m_forceShowTileCoin;    // closed while tile coins fly
    bool m_showsStars = true, m_inMaterialCar = false;
    int tmp_heartCount = 0;   // last shown
    double m_showTipTime = 0; // of the shop tip's last show, hide or attempt
    bool m_showingTips = false;
    Random random; // for looks only, so that the game's own draws don't depend on flights
};

} // namespace fernhill
