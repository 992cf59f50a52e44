#include "game/ranking/windows/RankingBinders.h"

#include "framework/states/StateUI.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/ranking/race/LocalRankingManager.h"
#include "game/ranking/windows/RankingHelp.h"
#include "game/ranking/windows/SoloRankingWindow.h"
#include "game/ranking/windows/UILocalRankingA2.h"
#include "game/ranking/windows/UILocalRankingB1.h"
#include "game/ranking/windows/UILocalRankingB2.h"
#include "game/ranking/windows/UILocalRankingB3.h"

namespace fernhill {

namespace {
constexpr char ClothKey[] = "LocalRankingClothData";
}

// ---- A1

Ref<RaceWindow> LocalRankingUI_A1::MainWindow() const
{
    return Windows().Get<UILocalRankingA1>();
}

Ref<RaceWindow> LocalRankingUI_A1::HelpWindow() const
{
    return Windows().Get<UILocalRankingHelpA1>();
}

// ---- A2

LocalRankingUI_A2::LocalRankingUI_A2(LocalRankingManager& manager, std::string skinId)
    : SoloBinder(manager, std::move(skinId)), ClothData(ArchiveLoader::Load<LocalRankingClothData>(ClothKey))
{
    // Left by a race that was dropped, or by a claim that was cut off.
    std::erase_if(ClothData.clothes, [&](const auto& entry) { return entry.level >= manager.GetCurrentLevel(); });
}

Ref<RaceWindow> LocalRankingUI_A2::MainWindow() const
{
    return Windows().Get<UILocalRankingA2>();
}

Ref<RaceWindow> LocalRankingUI_A2::HelpWindow() const
{
    return Windows().Get<UILocalRankingHelpA2>();
}

// The outfits of one race don't carry over into the next.
void LocalRankingUI_A2::Clear()
{
    if (const Ref<UILocalRankingA2> window = Window(Manager.Variant().window).As<UILocalRankingA2>())
        window->FinishClaim();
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

// ---- B1

Ref<RaceWindow> LocalRankingUI_B1::MainWindow() const
{
    return Windows().Get<UILocalRankingB1>();
}

Ref<RaceWindow> LocalRankingUI_B1::HelpWindow() const
{
    return Windows().Get<UILocalRankingHelpB1>();
}

Ref<RankingNotice> LocalRankingUI_B1::NoticeWindow() const
{
    return Windows().Get<UILocalRankingB1_Notice>();
}

// ---- B2

Ref<RaceWindow> LocalRankingUI_B2::MainWindow() const
{
    return Windows().Get<UILocalRankingB2>();
}

Ref<RaceWindow> LocalRankingUI_B2::HelpWindow() const
{
    return Windows().Get<UILocalRankingHelpB2>();
}

Ref<RankingNotice> LocalRankingUI_B2::NoticeWindow() const
{
    return Windows().Get<UILocalRankingB2_Notice>();
}

// ---- B3

Ref<RaceWindow> LocalRankingUI_B3::MainWindow() const
{
    return Windows().Get<UILocalRankingB3>();
}

Ref<RaceWindow> LocalRankingUI_B3::HelpWindow() const
{
    return Windows().Get<UILocalRankingHelpB3>();
}

Ref<RankingNotice> LocalRankingUI_B3::NoticeWindow() const
{
    return Windows().Get<UILocalRankingB3_Notice>();
}

void LocalRankingUI_B3::ShowNotice(ENoticeType type, Callback<> onFinish)
{
    const Ref<UILocalRankingB3_Notice> notice = Windows().Get<UILocalRankingB3_Notice>();
    notice->SetType(int(type));
    notice->SetOnConfirm(std::move(onFinish));
    Pop(notice);
}

} // namespace fernhill
