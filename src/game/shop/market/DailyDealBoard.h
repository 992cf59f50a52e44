/*
 * Declares the board of the day's free gifts and the card class that it keeps for each of them.
 * The board owns what the cards share: which info panel is open, since when, and which day is
 * drawn. A card therefore asks the board to open or close a panel, and the board answers through
 * ShowInfo on its cards.
 */
#pragma once

#include "framework/time/Period.h"
#include "game/core/items/MergeReward.h"
#include "ui/windows/UIBase.h"

#include <deque>

namespace fernhill {

// The shop's board of the day's free gifts.
class DailyDealBoard final : public UIBase {
public:
    static constexpr int GiftCount = 2;

    explicit DailyDealBoard(Ref<Node> node);

    void Refresh();
    void OnUpdate() override;

private:
    class UIRewardItem final : public UIBase {
    public:
        UIRewardItem(Ref<Node> node, int index, DailyDealBoard& board);
        void Refresh();
        void ShowInfo(bool show) { m_panelInfo->SetActive(show); }

    private:
        void ListContent(const MergeReward& reward);
        void Claim(const std::string& source);

        // Index in the reward table, and also of the claimed flag in DailyRewardManager.
        int m_index;
        Child<Image> m_imageIcon{this, "m_imageIcon"};
        Child<Label> m_textCount{this, "m_textCount"};
        Child<Node> m_textCollect{this, "m_textCollect"}, m_halo{this, "Halo"};
        Child<Button> m_buttonFree{this, "m_buttonFree"}, m_buttonAds{this, "m_buttonAds"};
        Child<Button> m_buttonInfo{this, "m_buttonInfo"}, m_buttonInfoBoard{this, "m_buttonInfoBoard"};
        Child<Node> m_panelInfo{this, "m_panelInfo"}, m_transItemObj{this, "m_transItemObj"};
    };

    // Lies outside the card indexes, so that OpenInfo(NoInfo) matches no card.
    static constexpr int NoInfo = -1;
    void OpenInfo(int index); // closes the other one

    Children<Node> m_cards{this, "RewardItem_", 1, GiftCount};
    // A deque, because adding at its end does not move the items already there, and their click
    // callbacks hold their addresses.
    std::deque<UIRewardItem> m_rewardItems;
    Child<Label> m_textTime{this, "m_textTime"};
    int m_boardIndex = NoInfo; // of the open info panel
    double m_startTime = 0;    // real time at which it opened
    DayMark m_day;             // of the last refresh
};

} // namespace fernhill
