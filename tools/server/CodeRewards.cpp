/*
 * Checks a code's reward against the game data in a content folder and throws at the first thing
 * that doesn't fit. The type picks the check: points need only a count in range, types with an id
 * are looked up in the table that belongs to them, and items in the merge groups, together with
 * their products. Points are settled before the archive is opened, so they need no content.
 */
#include "server/CodeRewards.h"

#include "engine/base/values/Text.h"
#include "engine/device/Archive.h"
#include "game/core/items/CodeLimits.h"
#include "game/core/items/MergeData.h"
#include "game/core/items/MergeReward.h"

#include <algorithm>

namespace fernhill::server {

using namespace engine;

namespace {

using Type = MergeReward::RewardType;

// Rewards that are points, and have no id.
constexpr Type Points[] = {Type::Star,          Type::Diamond,        Type::Heart,
                           Type::Exp,           Type::TileCoin,       Type::Puzzle,
                           Type::AccelerateCar, Type::MaterialCarNum, Type::LittleGameHeart};

// Rewards whose id stands in a table.
struct Listed {
    Type type;
    // Which member of the reward holds the id. The three kinds of skins share one member, but each
    // has a list of its own.
    int MergeReward::* id;
    const char *table, *list, *idInList;
};
constexpr Listed Lists[] = {
    {Type::Skin, &MergeReward::skinId, "SkinConfig.json", "skins", "id"},
    {Type::HeadSkin, &MergeReward::skinId, "SkinConfig.json", "heads", "id"},
    {Type::HeadFrameSkin, &MergeReward::skinId, "SkinConfig.json", "frames", "id"},
    {Type::PetPuzzle, &MergeReward::petPuzzleId, "JigsawPuzzleSettingData.json", "petPuzzleConfigs", "id"},
    {Type::CardPackage, &MergeReward::cardPackageId, "CardSeasonConfig_1.json", "cardPackages", "packageId"},
};

void Demand(bool condition, const std::string& reason)
{
    if (!condition)
        throw std::runtime_error(reason);
}

class Tables {
public:
    explicit Tables(const std::filesystem::path& content) : m_archive(Archive::Open(content / "datas/gamedatas.bundle"))
    {
    }

    void DemandItem(int mergeId, int count) const
    {
        const auto items = FromRecordJson<MergeData>(m_archive->Read("MergeData.json"));
        // An id is the group times 100 plus the level: 1203 is level 3 of group 12, and is refused
        // when that group is missing or its maxLevel is below 3.
        const MergeData::MergeGroup* const group = items->groupConfig.Find(mergeId / 100);
        Demand(group && mergeId % 100 <= group->maxLevel, Format("The game has no item {0}", mergeId));
        // Zero can only come from a product, as the reward's own count is at least 1 by now.
        Demand(count >= 0 && count <= CodeLimits::Items, Format("A code gives at most {0} items", CodeLimits::Items));
    }

    void DemandListed(const Listed& listed, int id) const
    {
        const Value table = Value::Parse(m_archive->Read(listed.table));
        const bool isThere = std::ranges::any_of(
            table[listed.list].Items(), [&](const Value& entry) { return entry[listed.idInList].AsInt() == id; });
        Demand(isThere, Format("The game has no {0} {1}", EnumName(listed.type), id));
    }

private:
    std::shared_ptr<const Archive> m_archive;
};

} // namespace

void CheckCodeReward(const Value& json, const std::filesystem::path& content)
{
    // Asks for the member first, so JSON without it is refused whatever the conversion would make
    // of it.
    const auto reward = json.Has("type") ? FromObjectJson<MergeReward>(json.ToJson()) : std::nullopt;
    Demand(reward.has_value(), "A reward needs a \"type\"");
    Demand(reward->count >= 1 && reward->count <= CodeLimits::Points,
           Format("The count must be from 1 to {0}", CodeLimits::Points));
    if (std::ranges::find(Points, reward->type) != std::end(Points))
        return;

    const Tables tables(content);
    const auto listed = std::ranges::find(Lists, reward->type, &Listed::type);
    // The entry's member pointer is applied to the reward, so for Type::Skin this reads
    // reward->skinId.
    if (listed != std::end(Lists))
        return tables.DemandListed(*listed, *reward.*listed->id);
    // A type that no check covers is refused, so a new kind of reward needs an entry in one of the
    // arrays, or a check here, before codes can give it.
    Demand(reward->type == Type::MergeItem || reward->type == Type::LittleGameItem,
           Format("A code can't give a reward of the type {0}", json["type"].ToJson()));
    tables.DemandItem(reward->mergeId, reward->count);
    // A product's value is its count. The limit holds for each product by itself, not for their
    // sum.
    for (const MergeData::ProductItem& product : reward->products)
        tables.DemandItem(product.mergeId, product.value);
}

} // namespace fernhill::server
