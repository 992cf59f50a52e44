#pragma once

#include "game/board/play/MergeBoard.h"
#include "game/board_ui/bar/AutoPlayButtons.h"
#include "game/board_ui/bar/BlockTipBoard.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Base of the window below a merge board: describes the selected item and offers what can be done with it, in the bar
// and on a tip board over the cell. It keeps no game state: it follows the cell, and every action goes to the board.
class ItemBar : public UIWindow {
public:
    enum class BtnType {
        Empty,
        SkipCd,
        WatchAd,
        OpenNow,
        Unlock,
        Cell, // buys a bubble
        Remove,
        Sell,
        Undo,
        UnlockBag,
        CellAndWatchAD,
        SellAndSkipCd,
        SkipCdAndWatchAd,
        OpenNowAndWatchAd,
        UnlockBagAds,
        Tutorial, // the large help button
        SellAndTutorial,
    };

    enum class NormalBoardType {
        None,
        BagUnlock,
        Gift,
        UnlockGift,
        Bubble,
        SpecialItem,
        CollectItem,
        Normal,
        AutoContainerCD,
        ContainerCD,
        ContainerNormal,
    };

    void SetSelectPos(Position selectPos, bool hideBoard);
    void SetSelectItem(int mergeId); // an item that isn't on the board: one that an order wants

    NormalBoardType CurrentLayout() const { return m_shown.layout; }
    BtnType CurrentButtons() const { return m_curType; }

    bool IsHud() const override { return true; }
    bool TakesBackKey() const override; // while the tip board shows
    std::string GetPrefabRenderNodePath() const override { return "UI/Normal"; }

protected:
    using Item = MergeBoard::Item;

    void OnCreate() override; // call these when overriding them
    void OnPreShow() override;
    void OnPreHide() override;
    void OnUpdate() override;
    void OnBackKey() override { SetSelectPos(m_selectPos, true); }

    enum class Advert { Gift, Bubble, Skip };

    // --- Where boards differ
    virtual DateTime Now() const = 0; // the clock of the board's timers; bubbles always use UTC
    virtual int GetGiftPrice(int64_t endTicks) const = 0;
    virtual int GetContainerPrice(int64_t endTicks) const = 0;
    virtual int GetBubblePrice(int mergeId) const = 0;
    virtual std::string GetAdsPoint(Advert advert) const = 0;
    virtual bool CanWatchForBubble(int /*mergeId*/, int price) const
    {
        return price <= MergeBoard::GetCanWatchBubbleAdsCost();
    }
    virtual bool IsResting(const Item& producer) const = 0; // an automatic one, without a charge
    virtual bool CanRemove(const Item&) const { return false; }
    virtual bool CanRefill(const Item& /*producer*/) const { return false; }
    virtual void OnShownItemIdCleared() {}
    virtual void OnUnlockRefused() {} // another gift is being unlocked

    Item* SelectedItem() const;
    Item* SelectedProducer() const; // of a basket: the one it shows
    void ShowUndo(int soldMergeId);
    void Rebuild(); // from the cell, also when nothing seems to have changed
    void Bind(Ref<Button> button, std::function<void()> action); // for an action that ends with Rebuild

    Ref<MergeBoard> m_board;
    Position m_selectPos = Position::UnAvailablePos;
    BtnType m_curType = BtnType::Empty;

    // A board's layout may do without any of the buttons.
    Child<Button> m_buttonRemove{this, "ButtonRemove", Optional}, m_buttonSell{this, "ButtonSell", Optional};
    Child<Button> m_buttonUndo{this, "ButtonUndo", Optional};
    BlockTipBoard m_tipBoard{this};
    AutoPlayButtons m_autoPlay{this};

private:
    // All that the bar's content depends on. While it stays the same, nothing is written.
    struct Shown {
        Position cell = Position::UnAvailablePos;
        uint64_t serial = 0;
        int mergeId = -1; // of a bubble: what is in it
        NormalBoardType layout = NormalBoardType::None;
        int64_t timeTick = 0; // the end of the wait; 0 without one
        bool isFree = true;

        bool operator==(const Shown&) const = default;
    };

    // ItemBar.cpp
    Shown Read(Position cell) const;
    std::pair<NormalBoardType, int64_t> ChooseLayout(const Item& item) const;
    void ShowEmpty();
    void ShowItem(const Item& item);
    std::string Describe(const Item& item) const;
    void OfferUntimed(const Item& item);
    void SetMidText(int mergeId, std::string_view levelText, std::string_view content);
    void ShowBlockTipBoard();
    void ShowCollectTip(const Item& item);

    // ItemBar_Buttons.cpp
    void BindButtons();
    void SetButton(BtnType type, std::string_view btnContent = {}, std::string_view subBtnContent = {});
    void FitWords();
    void RefreshTime();
    TimeSpan TimeLeft() const;
    int CurrentPrice() const;
    Advert CurrentAdvert() const; // for the wait that is shown
    bool IsAdvertReady() const;
    void OfferTimed(const Item& item);
    void OfferBubble();
    void OfferWithAdvert(BtnType type, std::string_view advertText);
    std::string AdvertText() const;
    void UnlockGift();
    void OnClickCell();
    void OnClickWatchAd();
    void OpenItemInfo();
    void OnClickInfoBig();

    Child<Node> m_words{this, "Words"}, m_levelTag{this, "LevelTag"}, m_timeTransform{this, "TimeTransform"};
    Child<Label> m_textName{this, "TextItemName"}, m_textInfo{this, "TextItemInfo"};
    Child<Label> m_textLevel{this, "TextItemInfoLevel"}, m_textTime{this, "TwoRowTextTime"};
    Child<Button> m_frontButton{this, "FrontImageBg"}, m_buttonInfo{this, "ButtonInfo", Optional};
    Child<Image> m_frontImage{this, "FrontImage"}, m_bubbleImage{this, "ImageBubbleItem"};
    Child<LineLayout> m_buttonGroup{this, "ButtonGroup"};
    Child<Button> m_buttonCell{this, "ButtonCell", Optional}, m_buttonBreak{this, "ButtonBreakBubble", Optional};
    Child<Button> m_buttonUnlock{this, "ButtonUnlock", Optional}, m_buttonOpenNow{this, "ButtonOpenNow", Optional};
    Child<Button> m_buttonSkipCd{this, "ButtonSkipCd", Optional}, m_buttonWatchAd{this, "ButtonWatchAD", Optional};
    Child<Button> m_buttonInfoBig{this, "ButtonInfoBig", Optional};
    Child<Label> m_textSellPrice{this, "TextSellPrice", Optional}, m_textCellPrice{this, "TextCellPrice", Optional};
    Child<Label> m_textUnlockTime{this, "TextUnlockTime", Optional}, m_textOpenPrice{this, "TextOpenPrice", Optional};
    Child<Label> m_textSkipPrice{this, "TextSkipPrice", Optional}, m_textWatchAd{this, "TextWatchAd", Optional};

    Shown m_shown;
    bool m_isStale = true, m_hidesTipBoard = false;
    int m_itemId = -1;
    int m_pictureId = -1;     // the item in the picture, also one that was sold
    int m_price = -1;         // in diamonds; -1 until it is known
    bool m_hadAdvert = false; // one was ready when the buttons were chosen
    double m_nextTimeRefresh = 0;
};

} // namespace fernhill
