#pragma once

#include "game/board_ui/FootEntries.h"
#include "game/board_ui/bar/BagTip.h"
#include "game/board_ui/bar/BalloonFlight.h"
#include "game/board_ui/bar/ItemBar.h"

namespace fernhill {

class BlockView;
class MergeLogic;

// The main board's item bar: also sells and refills, and carries the buttons for the town, the book and the bag.
// Positions are in the interface's world.
class UIMergeBottom final : public ItemBar {
public:
    void SetBoard(MergeLogic& board);

    // --- The bag
    Ref<Node> GetBagTransform() const { return m_buttonBag->GetNode(); }
    Vec3 GetBagPosition() const { return GetBagTransform()->WorldPosition(); }
    void OnAreaFull();                                                // the bag offers its room
    void BumpBag();                                                   // something has gone into it
    void OnCollectMaterial(Position position, Completion onComplete); // the cell's item flies into it

    void Glow();                                                      // what it says is new
    void ShowTranslatorTip(Ref<BlockView> blockView, int materialId); // none hides it
    BalloonFlight& Balloon() { return m_balloon; }
    FootEntries& Entries() { return m_entries; }

    std::string GetUIName() const override { return "UIMergeBottom"; }
    bool TakesBackKey() const override { return !Windows().CurrentPop(); }

    // --- Nobody uses these yet: for flights to the board's lower corners.
    Vec3 GetBagPositionMid() const { return m_bagIcon->GetNode().WorldPosition(); }
    Vec3 GetBackPosition() const { return m_buttonBack->GetNode().WorldPosition(); }

private:
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnUpdate() override;
    void OnBackKey() override;

    DateTime Now() const override;
    int GetGiftPrice(int64_t endTicks) const override;
    int GetContainerPrice(int64_t endTicks) const override;
    int GetBubblePrice(int mergeId) const override;
    std::string GetAdsPoint(Advert advert) const override;
    bool CanWatchForBubble(int mergeId, int price) const override;
    bool IsResting(const Item& producer) const override
    {
        return producer.autoContainerCd >= 1 && producer.autoProducts.empty();
    }
    bool CanRemove(const Item& item) const override;
    bool CanRefill(const Item& producer) const override;
    void OnShownItemIdCleared() override;
    void OnUnlockRefused() override { m_board->SetSelectPos(Position::UnAvailablePos, true); }

    MergeLogic& Logic() const;
    void RemoveSelectItem();
    void GetRemovedItemBack();
    void OnClickUseItem();
    void OnClickBag();
    void RefreshBook();
    void FollowTranslator();

    Child<Button> m_buttonBack{this, "m_buttonBack"}, m_buttonBook{this, "m_buttonBook"};
    Child<Node> m_bookDot{m_buttonBook, "Dot"};
    Subscription m_claimDataChange;
    Child<Button> m_buttonBag{this, "m_buttonBag"};
    Child<ClipPlayer> m_bagIcon{m_buttonBag, "ImageBagIcon"};
    Child<Node> m_glow{this, "Glow"};
    Child<Node> m_panelTranslatorTip{this, "m_panelTranslatorTip"};
    Child<Image> m_imageMaterialIcon{this, "m_imageMaterialIcon"};
    FootEntries m_entries{this, "Entries"};
    BagTip m_bagTip{this};
    BalloonFlight m_balloon{this};

    Ref<BlockView> m_transBlockView;
    float m_transTime = 0; // seconds that its tip has been shown
};

} // namespace fernhill
