#pragma once

#include "game/board/orders/ChainManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/bar/UIMergeBottom.h"
#include "game/board_ui/view/MergeViewNormal.h"
#include "game/core/states/MapState.h"
#include "game/hud/messages/UIGameTips.h"
#include "support/Game.h"

namespace fernhill::tests {

// The real game on an open, empty board, for a player who may sell and has the bag.
class BoardGame : public Game {
public:
    static constexpr int Wheat = 100, Dough = 101, Baguette = 104, BakersBasket = 200, Parcel = 2300;

    explicit BoardGame(Pictures pictures = NoPictures, int playerLevel = 5) : Game(pictures)
    {
        RunToMap();
        DB::SetInt("MergeLevel", playerLevel);
        MapState::TryLoadBundle(); // as a level-up does
        Board().ClearAreaData();
        OpenBoard();
    }

    static MergeLogic& Board() { return *MergeLogic::Instance; }
    static MergeViewNormal& View() { return static_cast<MergeViewNormal&>(Board().View()); }
    static UIMergeBottom& Bar() { return *Windows().Get<UIMergeBottom>(); }

    // All but a producer, since new orders need a chain in use.
    static void ClearBoard()
    {
        Board().ClearAreaData();
        Board().RefreshArea();
        Put({1, 1}, BakersBasket);
        ChainManager::Instance->CheckChainState(BakersBasket / 100);
    }

    // A new item, changed before it is drawn. It counts as known, so no window presents it.
    static void Put(Position cell, int mergeId, const std::function<void(MergeBoard::Item&)>& change = {})
    {
        Board().userMergeData.mergedInfos[mergeId] = UserMergeData::Claimed;
        Board().SetMergeItem(cell, mergeId);
        if (change)
            change(*Board().GetMergeItem(cell));
        Board().RefreshItemCount();
        View().RefreshItem(cell);
    }

    static void PutBubble(Position cell, int mergeId)
    {
        MergeBoard::Item bubble;
        bubble.rewardFromId = mergeId;
        bubble.rewardCd = In(50);
        Board().SetMergeItem(cell, bubble);
    }

    static int64_t In(double seconds) { return GameApp::ProtectUTCTime().AddSeconds(seconds).ticks; }

    static void Exhaust(MergeBoard::Item& producer)
    {
        producer.products.clear();
        producer.containerCdPart = {In(45), In(105), In(165)};
    }

    static std::string Toast()
    {
        const Ref<UIGameTips> tips = Windows().Get<UIGameTips>();
        return tips->Activite() ? tips->transform->GetInChildren<Label>()->Text() : "";
    }

    // Windows drop a second click that comes too soon.
    void Press(const std::string& button)
    {
        Run(0.35);
        Click("UIMergeBottom/" + button);
    }

    static void ExpectTilesAtRest()
    {
        for (const Position cell : BoardCells) {
            const BlockView* const tile = View().GetBlock(cell);
            ASSERT_EQ(tile != nullptr, Board().GetMergeItem(cell) != nullptr) << cell.x << ", " << cell.y;
            if (!tile)
                continue;
            EXPECT_FALSE(tile->IsMoving());
            EXPECT_EQ(tile->GetPosition(), MergeBoard::GetPos(cell));
            EXPECT_EQ(tile->GetSortingOrder(), BlockView::BlockOrder::Normal);
            EXPECT_EQ(tile->GetTransform()->Find("Ani")->Position(), Vec3());
            EXPECT_EQ(tile->GetTransform()->Find("Ani")->Scale(), Vec3::All(1));
        }
    }
};

} // namespace fernhill::tests
