/*
 * Compares the table of skins with the sprites, templates and texts that can be found, and returns
 * one line for each lookup that fails. For a skin of a known variant, CheckRaceSkins collects
 * picture names from PicturesOf and from the marks in the layouts, then text keys from TextsOf,
 * and for A2 the role template. The lists repeat names that the windows put together themselves,
 * so a name changed there has to be changed here too.
 */
#include "game/ranking/windows/SkinCheck.h"

#include "bundles/GameBundleManager.h"
#include "engine/draw/Sprite.h"
#include "framework/data/LocalizationManager.h"
#include "game/ranking/race/LocalRankingSettingData.h"
#include "game/ranking/race/RankingVariant.h"
#include "game/ranking/windows/ChangeSkinMono.h"
#include "game/ranking/windows/UILocalRankingA2.h"

namespace fernhill {

namespace {

using Names = std::vector<std::string>;

// Counts from 1 and includes the last: help{0} with 3 gives help1, help2 and help3.
void AddNumbered(Names& names, std::string_view pattern, int count)
{
    for (int i = 1; i <= count; ++i)
        names.push_back(Format(pattern, i));
}

// The pictures that the code loads by name, without the skin's suffix.
Names PicturesOf(EActivityType variant)
{
    Names names{"icon", "pionts", "task_bg"};
    AddNumbered(names, "help{0}", 3);
    switch (variant) {
    case EActivityType::A1: break;
    case EActivityType::A2:
        for (const std::string position : {"top", "center", "bottom"}) {
            names.push_back("rewards_prigressbar_" + position);
            names.push_back("rewards_prigressbar_bg_" + position);
        }
        AddNumbered(names, "chest_{0}", 3);
        AddNumbered(names, "chest_{0}_open", 3);
        for (int cloth = 1; cloth <= 2; ++cloth) {
            // The cloth is joined on before formatting, so {0} is left for the level: cloth 2 in
            // level 1 gives dress_1_2.
            AddNumbered(names, "dress_{0}_" + ToText(cloth), UILocalRankingA2::Levels);
            AddNumbered(names, "icon_dress_{0}_" + ToText(cloth), UILocalRankingA2::Levels);
        }
        break;
    case EActivityType::B1: names.push_back("double_box"); break;
    case EActivityType::B2:
        names.insert(names.end(), {"ranking_name", "ranking_name2"});
        AddNumbered(names, "horse_{0}", 2);
        AddNumbered(names, "lane_{0}", 2);
        AddNumbered(names, "localranking_{0}", 3);
        AddNumbered(names, "chest_{0}", 3);
        break;
    case EActivityType::B3:
        names.insert(names.end(), {"ranking_bg1", "ranking_bg2", "ranking_bg1_2", "ranking_bg2_2"});
        AddNumbered(names, "ranking_{0}", 3);
        // Without an underscore, chest1, unlike chest_1 of A2 and B2.
        AddNumbered(names, "chest{0}", 3);
        break;
    }
    return names;
}

// What the variant's layouts mark for the swap of skins.
void AddMarked(Names& names, const RankingVariant& variant)
{
    for (const std::string_view window : {variant.window, variant.notice, variant.help}) {
        const Ref<Node> layout = window.empty() ? Ref<Node>() : GameBundleManager::GetPrefab(window);
        if (!layout)
            continue;
        // Inactive nodes count too. A mark may repeat a name from PicturesOf or another layout; if
        // that picture is missing, it is reported as often as it is listed.
        for (const Ref<ChangeSkinMono>& mark : layout->GetAllInChildren<ChangeSkinMono>(Inactive::Include))
            names.push_back(mark->ImageName());
    }
}

// The number of a picture's animation frames, which FramedImage counts from 1; 0 for a still one.
int MomentsOf(std::string_view picture)
{
    return picture.starts_with("car_") ? 4 : picture.starts_with("horse_") || picture == "rider" ? 6 : 0;
}

Names TextsOf(const LocalRankingSettingData::RankingSkinConfig& skin, const RankingVariant& variant)
{
    Names keys{skin.id + "_UI_Title"};
    AddNumbered(keys, skin.id + "_UI_help{0}", 3);
    const std::string code = variant.code;
    // Follows RankingHelp, which sets this text only where the layout has Desc1; code B1 with
    // score type 2 gives B1_UI_Help_Desc1_2.
    if (variant.type != EActivityType::A1)
        keys.push_back(Format("{0}_UI_Help_Desc1_{1}", code, skin.scoreType));
    if (variant.type == EActivityType::B2)
        keys.push_back(Format("B2_UI_Desc_{0}", skin.scoreType));
    else if (variant.type == EActivityType::A2 || variant.type == EActivityType::B1)
        keys.push_back(Format("{0}_Tips_{1}", code, skin.scoreType));
    // The types are spelled like ENoticeType, whose names RankingNotice puts into the key.
    if (*variant.notice)
        for (const char* type : {"Start", "LevelUp", "Failed"})
            keys.push_back(Format("{0}_NoticeContent_{1}", code, type));
    return keys;
}

} // namespace

std::vector<std::string> CheckRaceSkins(const LocalRankingSettingData& table)
{
    Names faults;
    const auto expect = [&](bool isThere, const char* kind, const std::string& name) {
        if (!isThere)
            faults.push_back(Format("Races: there is no {0} {1}", kind, name));
    };
    for (const auto& skin : table.rankingSkins) {
        const RankingVariant* const variant = RankingVariant::Find(skin.activityType);
        if (!variant)
            continue; // the table's own check names it
        Names pictures = PicturesOf(variant->type);
        AddMarked(pictures, *variant);
        for (const std::string& picture : pictures) {
            // Picture names end in the skin's id in lower case, while text keys and the role
            // template take it as written.
            const std::string name = picture + "_" + ToLower(skin.id);
            expect(SpriteLibrary::Find(name) != nullptr, "picture", name);
            // Frames come on top of the plain picture: for a skin abc, horse_1 needs horse_1_abc
            // and also horse_1_abc_1 to horse_1_abc_6.
            for (int i = 1; i <= MomentsOf(picture); ++i)
                expect(SpriteLibrary::Find(Format("{0}_{1}", name, i)) != nullptr, "picture",
                       Format("{0}_{1}", name, i));
        }
        // A lookup that gives back the key itself counts as a missing text.
        for (const std::string& key : TextsOf(skin, *variant))
            expect(LocalizationManager::GetLocalizationStr(key) != key, "text", key);
        if (variant->type == EActivityType::A2)
            expect(bool(GameBundleManager::GetPrefab(skin.id + "_Role")), "template", skin.id + "_Role");
    }
    return faults;
}

} // namespace fernhill
