#include "game/core/items/MergeReward.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/tables/SkinConfig.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

const NameFamily Heads{NameFamily::Picture, "head_{0}",
                       [] { return NameFamily::Of(SkinConfig::Instance->heads, &SkinConfig::HearConfig::id); }};
const NameFamily Frames{NameFamily::Picture, "frame_{0}",
                        [] { return NameFamily::Of(SkinConfig::Instance->frames, &SkinConfig::FrameConfig::id); }};

} // namespace

void MergeReward::Accept(const std::string& sources) const
{
    if (!RewardHub::Instance->Append(*this, sources))
        Log::Error("MergeReward", Format("Nobody credits {0} {1} from {2}", count, EnumName(type), sources));
}

std::string MergeReward::GetRewardIcon() const
{
    switch (type) {
    case RewardType::Star: return "c_build_1";
    case RewardType::Diamond: return "s_showdiamond";
    case RewardType::Heart: return "s_showenergy";
    case RewardType::Exp: return "s_showexp";
    case RewardType::MergeItem:
    case RewardType::Material:
    case RewardType::LittleGameItem: return RewardHub::Instance->ItemIcon(mergeId);
    case RewardType::CardPackage: return RewardHub::Instance->CardPackageIcon(cardPackageId);
    case RewardType::RacePoint: return "c_racepoint";
    case RewardType::LittleGameHeart: return "c_heart_1_fudao";
    case RewardType::Puzzle: return "c_puzzle";
    case RewardType::PetPuzzle: return "c_pet_puzzle_1";
    case RewardType::Skin: return "c_skin_1";
    case RewardType::TileCoin: return "c_tile_coin";
    case RewardType::AccelerateCar: return "c_speedupticket_icon";
    case RewardType::MapMaterialPhoto: return "rm_mm_photo_icon";
    case RewardType::HeadSkin: return Heads(skinId);
    case RewardType::HeadFrameSkin: return Frames(skinId);
    case RewardType::MaterialCarNum: return "order_icon";
    case RewardType::BP:
    case RewardType::MissionScore:
    case RewardType::Gold:
    case RewardType::Silver:
    case RewardType::Copper:
    case RewardType::Bingo: break;
    }
    return {};
}

std::string MergeReward::GetCountStr() const
{
    return "x" + ToText(count);
}

bool MergeReward::IsSame(const MergeReward& other) const
{
    if (type != other.type)
        return false;
    switch (type) {
    case RewardType::MergeItem:
    case RewardType::LittleGameItem: return mergeId == other.mergeId;
    case RewardType::CardPackage: return cardPackageId == other.cardPackageId;
    case RewardType::PetPuzzle: return petPuzzleId == other.petPuzzleId;
    case RewardType::Skin: return skinId == other.skinId;
    default: return true;
    }
}

bool MergeReward::IsEquals(const MergeReward& other) const
{
    return count == other.count && products.size() == other.products.size() && fixedOrder == other.fixedOrder &&
           IsSame(other);
}

std::string MergeRewards::GetIconStr() const
{
    if (iconId >= 1)
        return "c_gift_" + ToText(iconId);
    return mergeRewards.empty() ? std::string() : mergeRewards.front().GetRewardIcon();
}

std::string MergeRewards::GetCountStr() const
{
    return iconId >= 1 || mergeRewards.empty() ? std::string() : mergeRewards.front().GetCountStr();
}

void MergeRewards::Accept(const std::string& sources) const
{
    for (const MergeReward& reward : mergeRewards)
        reward.Accept(sources);
    RewardHub::Instance->SetBoxId(iconId);
}

} // namespace fernhill
