#include "game/core/items/GameUtils.h"

#include "engine/base/values/Text.h"
#include "framework/helpers/AppExtensions.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/items/ItemIds.h"

namespace fernhill {

namespace {

struct SpecialItem {
    int groupId, mergeLevel; // or any level
    std::string_view prefab, clickAgile;
};
constexpr int AnyLevel = -1;
constexpr SpecialItem SpecialItems[] = {
    {ItemGroups::InfiniteHeart, 3, "InfiniteEnergyPrefab", "InfiniteEnergy_Click"},
    {ItemGroups::Scissors, AnyLevel, "ScissorsPrefab", "Scissors_Click"},
};

SpecialItem FindSpecial(int groupId, int mergeLevel)
{
    for (const SpecialItem& item : SpecialItems) {
        if (item.groupId == groupId && (item.mergeLevel == AnyLevel || item.mergeLevel == mergeLevel))
            return item;
    }
    return {};
}

} // namespace

const BoardSpace* GameUtils::PlayingBoard()
{
    for (const auto& space : BoardHub::Instance->space) {
        if (const BoardSpace* board = space(); board && board->IsPlaying())
            return board;
    }
    return nullptr;
}

float GameUtils::GetXPos(int x)
{
    const BoardSpace* board = PlayingBoard();
    return board ? board->GetXPos(x) : 0;
}

float GameUtils::GetYPos(int y)
{
    const BoardSpace* board = PlayingBoard();
    return board ? board->GetYPos(y) : 0;
}

Vec3 GameUtils::GetAreaPos(int x, int y)
{
    return {GetXPos(x), -GetYPos(y)};
}

Vec3 GameUtils::AreaOffset()
{
    const BoardSpace* board = PlayingBoard();
    return board ? board->GameAreaOffset() : Vec3();
}

int GameUtils::GetDirFromPos(Position from, Position to)
{
    const int dx = to.x - from.x, dy = to.y - from.y;
    if (dx == 0 && dy != 0)
        return dy < 0 ? 0 : 2;
    if (dy == 0 && dx != 0)
        return dx > 0 ? 1 : 3;
    if (dx > 0)
        return dy < 0 ? 4 : 5;
    return dy > 0 ? 6 : 7;
}

std::string_view GameUtils::GetExplodeSound(int groupId)
{
    switch (groupId) {
    case 13: return "sound_textilebreak";
    case 18: return "sound_seedbreak";
    case 19: return "sound_treebreak";
    case 21:
    case 33:
    case 34:
    case 35:
    case 36: return "sound_chestbreak";
    case 22:
    case 23: return "sound_levelrewardbreak";
    case 25: return "sound_energypackbreak";
    case 37: return "sound_dailychestbreak";
    case 41: return "sound_wastepaperbreak";
    case 44: return "sound_crystalbreak";
    case 47: return "sound_materialsbreak";
    case 56: return "sound_pinatabreak";
    default: return {};
    }
}

std::string_view GameUtils::GetBlockPrefabString(int groupId, int mergeLevel)
{
    return FindSpecial(groupId, mergeLevel).prefab;
}

std::string_view GameUtils::GetSpecialItemClickAgile(int groupId, int mergeLevel)
{
    return FindSpecial(groupId, mergeLevel).clickAgile;
}

bool GameUtils::IsForceAddMergeItem(int mergeId)
{
    return mergeId == ItemIds::MagicHat || mergeId == ItemIds::LuckyJar;
}

bool GameUtils::IsBaseContainerMainItem(int groupId)
{
    return groupId == 1 || groupId == 4 || groupId == 7 || groupId == 10;
}

std::string GameUtils::GetTimeSpanStr(TimeSpan timeSpan)
{
    return Replace(GetCountdownStr(timeSpan), " ", ""); // it stands in narrow places
}

} // namespace fernhill
