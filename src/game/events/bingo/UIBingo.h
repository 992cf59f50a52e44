#pragma once

#include "game/core/items/MergeReward.h"
#include "game/events/bingo/BingoWindow.h"

#include <deque>

namespace fernhill {

// The bingo card: the round's two producers, its progress and 25 cells that ask for items. Everything is counted and
// credited before it is shown here.
class UIBingo final : public BingoWindow {
public:
    UIBingo();
    ~UIBingo() override;

    // Shows a hand-in that has been paid: its lines, its rewards on their way, and the end of the card.
    void TryPlaySendRewards(int gridId, const std::vector<MergeReward>& rewards, const std::vector<int>& bingoGrids);

private:
    // A producer of the round, with a button that fetches it while it isn't on the board.
    class UIContainer : public UIBase {
    public:
        explicit UIContainer(Ref<Node> node);
        void Refresh(int groupId);
        void SetActive(bool value) const { GetObject()->SetActive(value); }
        Vec3 GetPosition() const { return GetObject()->WorldPosition(); }

    private:
        void OnClickOut();

        Child<Image> m_imageIn{this, "m_imageIn"}, m_imageOut{this, "m_imageOut"};
        Child<Button> m_buttonOut{this, "m_imageOut"};
        int m_groupId = 0;
    };

    class UIGrid : public UIBase {
    public:
        explicit UIGrid(Ref<Node> node);
        void Refresh(int gridId, int itemId);
        void ShowInitView() const; // blank
        Node& GetIconTransform() const { return m_imageIcon->GetNode(); }
        int GetGroupId() const;

        void PlayInit(int index, Vec3 fromPoint, Completion onComplete);
        void TryPlayStateChange(int targetGridId, int gridId, int itemId, Completion onComplete);
        void PlayBingoAll(int targetGridId, Completion onComplete);
        void PlayFinish(int targetGridId, Completion onComplete);

    private:
        void OnClickGrid();

        Child<Image> m_imageIcon{this, "m_imageIcon"}, m_imageCanCommit{this, "m_imageCanCommit"};
        Child<Image> m_imageCanCommitFlag{this, "m_imageCanCommitFlag"}, m_imageCommit{this, "m_imageCommit"};
        Child<Image> m_imageBingo{this, "m_imageBingo"}, m_imageEffect{this, "m_imageEffect"};
        Child<ClipPlayer> m_commitFlagAnim{this, "m_imageCanCommitFlag"};
        Child<Button> m_buttonGrid{this, "m_buttonGrid"};
        Child<Label> m_textInfo{this, "TextInfo"};
        Ref<ClipPlayer> m_animation;
        int m_gridId = 0, m_itemId = 0;
    };

    struct Skin;

    std::string GetUIName() const override { return "UIBingo"; }
    void Bind(Ref<Node> skin) override;
    void OnPreShow() override;
    void OnBackKey() override;
    void OnClickStart();

    void Refresh(bool initGrid); // true: the cells stay blank, for the flights that fill them
    void RefreshProgress();
    void ShowCard(bool initGrid);
    void ShowEmptyCard();
    void FillCard();
    void RefreshGridState(int targetGridId, const std::vector<int>& bingoGrids);
    void FlyRewards(int gridId, const std::vector<MergeReward>& rewards);

    // --- Each locks the window until it is over.
    void PlayInitGrid();
    void PlayFlights();
    void PlayRefreshRound();
    void PlayBingoAllGrid(int targetGridId);
    void PlayFinishRound();
    void PlayFinishClip();

    std::unique_ptr<Skin> m_view;
};

} // namespace fernhill
