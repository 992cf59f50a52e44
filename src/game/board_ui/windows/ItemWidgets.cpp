#include "game/board_ui/windows/ItemWidgets.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/windows/UIMergeItemInfo.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

constexpr Color ColorGrey{0.7f, 0.7f, 0.7f, 0.65f};

} // namespace

void ShowItem(Ref<Image> image, int mergeId, bool isOwned)
{
    SetSprite(image, MergeDataManager::Instance->GetItemIcon(mergeId));
    image->SetColor(isOwned ? Color() : ColorGrey);
}

std::string ItemName(int mergeId)
{
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    return Localization::Get(MergeDataManager::Instance->GetItemName(group, level));
}

std::string GroupName(int groupId)
{
    return Localization::Get(MergeDataManager::Instance->GetItemNickName(groupId));
}

int DiscoveryOf(int mergeId)
{
    return MergeLogic::Instance->GetUserMergedInfo(mergeId);
}

int TopItemOf(int groupId)
{
    return MergeDataManager::GetMergeId(groupId, MergeDataManager::Instance->GetGroupMaxLevel(groupId));
}

bool HasStepArrow(int level, int maxLevel, int stepsPerRow)
{
    return level % stepsPerRow != stepsPerRow - 1 && level != maxLevel;
}

void BindClick(Ref<Button> button, Callback<> action)
{
    UIWindowManager::GuardClicks(*button);
    button->SetListener(std::move(action));
}

void OpenItemInfoAbove(int mergeId, bool popFromGame)
{
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    const Ref<UIMergeItemInfo> info = Windows().Get<UIMergeItemInfo>();
    info->SetItem(group, level, true, popFromGame);
    Windows().PopSub(info);
}

} // namespace fernhill
