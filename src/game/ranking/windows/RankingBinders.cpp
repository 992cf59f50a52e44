#include "game/ranking/windows/RankingBinders.h"

#include "game/core/attention/MapPopManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/ranking/race/LocalRankingManager.h"
#include "game/ranking/windows/RankingNotice.h"
#include "game/ranking/windows/UILocalRankingA2.h"

namespace fernhill {

namespace {
constexpr char ClothKey[] = "LocalRankingClothData";
}

LocalRankingUI_A2::LocalRankingUI_A2(LocalRankingManager& manager, std::string skinId)
    : SoloBinder(manager, std::move(skinId)), ClothData(ArchiveLoader::Load<LocalRankingClothData>(ClothKey))
{
    // Left by a race that was dropped, or by a claim that was cut off.
    std::erase_if(ClothData.clothes, [&](const auto& entry) { return entry.level >= manager.GetCurrentLevel(); });
}

// The outfits of one race don't carry over into the next.
void LocalRankingUI_A2::Clear()
{
    ClothData.clothes.clear();
    ArchiveLoader::Save(ClothKey, ClothData);
    SoloBinder::Clear();
}

void LocalRankingUI_A2::SetCloth(int level, int cloth)
{
    std::erase_if(ClothData.clothes, [level](const auto& entry) { return entry.level == level; });
    ClothData.clothes.push_back({level, cloth});
    ArchiveLoader::Save(ClothKey, ClothData);
}

int LocalRankingUI_A2::GetCloth(int level) const
{
    const auto entry = std::ranges::find(ClothData.clothes, level, &LocalRankingClothData::LevelCloth::level);
    return entry == ClothData.clothes.end() ? -1 : entry->cloth;
}

// Opens the notice of the start at once, as the player has asked for it.
void LocalRankingUI_B3::ClickHUD()
{
    if (Manager.HasConfirmStart())
        return ShowUI();
    Manager.CheckPopUpStart();
    MapPopManager::Instance->PopNow(Manager.Variant().notice);
}

void LocalRankingUI_B3::ShowNotice(ENoticeType type, Callback<> onFinish)
{
    const Ref<UILocalRankingB3_Notice> notice = NoticeWindow().As<UILocalRankingB3_Notice>();
    notice->SetType(int(type));
    notice->SetOnConfirm(std::move(onFinish));
    Pop(notice);
}

} // namespace fernhill
