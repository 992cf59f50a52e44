/*
 * Holds one fixed table row for each little game and builds its asset names from that row. Find
 * looks a row up by the game's exact name; the other methods join its family, art or gift art with
 * a role, level or colour. What differs by kind is chosen by m_kind, and a few animations and
 * backgrounds by the name itself.
 */
#include "game/little_games/game/LittleGameTheme.h"

#include "engine/base/values/Text.h"

#include <algorithm>

namespace fernhill {

std::span<const LittleGameTheme> LittleGameTheme::All()
{
    using enum Kind;
    // The values follow the order of the private constructor. The table is static, so pointers
    // from Find and views from the getters stay valid for the whole run.
    static constexpr LittleGameTheme Themes[] = {
        {"Football", Ball, "Football", "icon_football", "football", 4010, "soccer"},
        {"Basketball", Ball, "Basketball", "icon_basketball", "basketball", 4020, "basketball"},
        {"Fishing", CollectItem, "Fishing", "icon_fishing", "fishing", 3010, "diaoyu"},
        {"Mining", CollectItem, "Mining", "icon_mining", "mining", 3020, "wakuang"},
        {"SnowFestival", MergeChain, "SnowFestival", "icon_snowfestival", "snow", 201, "soccer"},
        {"Forest", MergeChain, "Forest", "icon_forest", "forest", 202, "soccer"},
        {"Sandbeach", MergeChain, "Sandbeach", "icon_sandbeach", "sandbeach", 203, "soccer"},
        {"FarmApple", MergeChain, "Farm", "icon_farm", "farm", 204, "soccer"},
        {"FarmGrape", MergeChain, "Farm", "icon_farm", "farm", 205, "soccer"},
    };
    return Themes;
}

const LittleGameTheme* LittleGameTheme::Find(std::string_view gameName)
{
    const auto found = std::ranges::find(All(), gameName, &LittleGameTheme::m_name);
    return found != All().end() ? &*found : nullptr;
}

std::string LittleGameTheme::Window(std::string_view role) const
{
    // FarmApple and FarmGrape both get "UIFarm_Start", because the family is used and not the
    // name.
    return Format("UI{0}_{1}", m_family, role);
}

std::string LittleGameTheme::Variant() const
{
    // Needs a name that begins with its family: FarmApple in family Farm gives "_Apple", so its
    // menu is "UIFarm_Menu_Apple". Equal names give nothing.
    return m_name == m_family ? "" : "_" + std::string(m_name.substr(m_family.size()));
}

// ---- Bundle and board

std::string LittleGameTheme::GetBundleName() const
{
    return "ui/ui_" + ToLower(m_family);
}

std::string LittleGameTheme::GetAreaName() const
{
    // Uses the full name, so games that share a bundle still have their own areas.
    return "MergeArea_" + std::string(m_name);
}

Vec3 LittleGameTheme::GetAreaOffset() const
{
    // There is no default label, so that a compiler can warn when a new kind is not handled.
    switch (m_kind) {
    case Kind::Ball: return {65, -545, 0};
    case Kind::CollectItem: return {65, -505, 0};
    case Kind::MergeChain: break;
    }
    return {0, -170, 0};
}

std::string LittleGameTheme::GetUnlockGridEffect(int lockLevel) const
{
    return lockLevel < 2 ? "" : "Effect_Subisland_Boxleave";
}

std::string LittleGameTheme::GetUnlockGridSound(int lockLevel) const
{
    return lockLevel < 2 ? "" : "sound_clodbreak";
}

std::string LittleGameTheme::GetGridBgIcon(bool darkGrid) const
{
    // Only chain games have a second, light background: "farm_bg_2" beside the dark "farm_bg_1".
    // The other kinds use 1 for both.
    return Format("{0}_bg_{1}", m_art, m_kind == Kind::MergeChain && !darkGrid ? 2 : 1);
}

std::string LittleGameTheme::GetLockIcon(int lockLevel) const
{
    // Levels other than 1 and 2 share picture 3, so level 5 in a farm game gives
    // "grid_lock_3_farm".
    return Format("grid_lock_{0}_{1}", lockLevel == 1 || lockLevel == 2 ? lockLevel : 3, m_art);
}

// ---- Icons

std::string LittleGameTheme::GetLittleGameIconBg() const
{
    return m_kind == Kind::MergeChain ? "c_hud_unselect_fudao" : "c_hud_unselect_fudao_1";
}

std::string LittleGameTheme::GetGiftBg() const
{
    return "physicalgift-bg-" + std::string(m_giftArt);
}

// ---- Kinds

std::vector<std::string> LittleGameTheme::GetBallAnim() const
{
    // Football has two idle animations, right and left. Any other name gets the basketball one, so
    // a new ball game needs a case here and in GetGoalAnim.
    if (m_name == "Football")
        return {"Ani_Football_Idle_R", "Ani_Football_Idle_L"};
    return {"Ani_Basketball_Idle"};
}

std::string LittleGameTheme::GetGoalAnim() const
{
    return m_name == "Football" ? "Ani_Football_Goal" : "Ani_Basketball_Goal01";
}

std::string LittleGameTheme::GetRewardTipBg() const
{
    return std::string(m_giftArt) + "_item_bg";
}

std::string LittleGameTheme::GetRarityBg(int rarity) const
{
    // Names other than Fishing take the mining picture, such as "bg_mining_2" for rarity 2.
    return Format("{0}{1}", m_name == "Fishing" ? "bg_fish_" : "bg_mining_", rarity);
}

} // namespace fernhill
