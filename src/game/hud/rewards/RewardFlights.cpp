/*
 * Moves pictures of rewards across the screen and reports when they land. Fly picks the target by
 * reward type: the material car, the merge item place, the little game or the counters. Claim
 * sends three types to the counters and lets the rest float off. Moving pictures made here are
 * copies, so the icon in the window stays where it is. The completion is moved from call to call
 * and must end up in exactly one place, or a caller would wait forever or be told twice.
 */
#include "game/hud/rewards/RewardFlights.h"

#include "engine/canvas/Layout.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/hud/Places.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/map/HudManager.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;

// Both must hold: the current rewards are marked for the car, and the item belongs to a material
// group. Other items go to the usual merge item place.
bool GoesToMaterialCar(const MergeReward& reward)
{
    return GameRewardManager::Instance->m_bMaterialCarReward &&
           MaterialItemManager::IsMaterialGroup(MergeDataManager::GetMergeGroupId(reward.mergeId));
}

Vec3 MaterialCarPos()
{
    return IsMainBoardPlaying() ? BoardScreenHub::Instance->GetMaterialCarPos()
                                : HudManager::Instance->GetMergeItemPos();
}

void FlyToLittleGame(const Node& icon, Completion arrived)
{
    const bool isPlayed = IsLittleBoardPlaying();
    const Vec3 to = isPlayed ? HudHub::Instance->GetLittleGameBubblePos() : HudManager::Instance->GetLittleGamePos();
    // isPlayed is kept from the start of the flight, so the landing reacts on the side the picture
    // flew to, even if the board has changed meanwhile.
    RewardFlights::FlyCopy(icon, to, {*HudManager::Instance, [isPlayed, arrived = std::move(arrived)]() mutable {
                                          if (isPlayed)
                                              HudHub::Instance->RefreshLittleGameRewardItem();
                                          else
                                              HudManager::PlayButtonHit(HudManager::Instance->GetLittleGameButton());
                                          arrived();
                                      }});
}

// Plays the sound first, then passes the call on. FlyCopy wraps its completion itself, so its
// callers hand theirs over bare; otherwise the sound would play twice.
Completion WithSound(Completion arrived)
{
    return [arrived = std::move(arrived)]() mutable {
        GameAudioManager::PlaySound("sound_collect");
        arrived();
    };
}

} // namespace

void RewardFlights::Fly(const MergeReward& reward, Node& icon, int yPos, Completion arrived)
{
    constexpr float PackageTime = 0.3f;
    switch (reward.type) {
    case RewardType::MergeItem:
    case RewardType::Material:
        if (GoesToMaterialCar(reward))
            return FlyCopy(icon, MaterialCarPos(), std::move(arrived));
        return HudManager::Instance->PlayMergeItemReward(icon, std::move(arrived));
    case RewardType::AccelerateCar:
    case RewardType::MaterialCarNum: return FlyCopy(icon, MaterialCarPos(), std::move(arrived));
    case RewardType::LittleGameItem: return FlyToLittleGame(icon, std::move(arrived));
    case RewardType::CardPackage: // its own window opens it
        // Nothing flies here, but the caller still hears back, after 0.3 seconds.
        Tween::Wait(*GameSession::Instance, PackageTime).OnComplete(std::move(arrived));
        return;
    default:
        return Windows().Get<UIResPanel>()->PlayCollectEffect(icon, reward.type, reward.count,
                                                              WithSound(std::move(arrived)), false, yPos);
    }
}

void RewardFlights::FlyCopy(const Node& icon, Vec3 to, Completion arrived)
{
    Node& copy = icon.Copy();
    copy.SetName("FlyMergeItem");
    // Anchors that meet in one point keep the copy from stretching with its parent. The size is
    // set after them, to match the icon.
    copy.Rect()->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    copy.Rect()->SetSize(icon.Rect()->Size());
    AgileManager::Mode1("ItemFly")
        ->Object(copy)
        .MoveFromTo(icon.WorldPosition(), to)
        .Sound("sound_getreward")
        .OnAllComplete(WithSound(std::move(arrived)))
        .Play();
}

void RewardFlights::Claim(const MergeReward& reward, Node& icon, Completion arrived)
{
    using enum MergeReward::RewardType;
    if (reward.type == Star || reward.type == Diamond || reward.type == Heart)
        Windows().Get<UIResPanel>()->PlayCollectEffect(icon, reward.type, reward.count, std::move(arrived));
    else
        FloatOff(icon, std::move(arrived));
}

void RewardFlights::FloatOff(const Node& icon, Completion arrived)
{
    const Ref<Node> copy = icon.Copy(icon.Parent());
    // The copy is a sibling of the icon, so without this a layout on the parent would make room
    // for it and push the others aside.
    copy->GetOrAdd<LayoutElement>().SetIgnored(true);
    AgileManager::Mode2("UIBattlePass_ClaimReward", copy)
        ->OnAllComplete([copy, arrived = std::move(arrived)]() mutable {
            // The copy may be gone already, for instance with its window; the completion runs
            // either way.
            if (copy)
                copy->Destroy();
            arrived();
        })
        .Play();
}

void RewardFlights::ShowTargets()
{
    // Away from the map or during a story the screen below is left as it is.
    if (!IsOnMap() || TownHub::Instance->IsStoryMode())
        return;
    // Lowered only while the panel is shown, so that showing it doesn't bring in the new numbers
    // early, and raised again right after.
    UIResPanel::m_bNeedRefresh = false;
    Guarded("RewardFlights", [] {
        Windows().Show<UIResPanel>();
        HudManager::Instance->Show();
    });
    UIResPanel::m_bNeedRefresh = true;
}

} // namespace fernhill
