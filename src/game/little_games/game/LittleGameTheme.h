#pragma once

#include "engine/base/values/Math.h"
#include "framework/Engine.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill {

// How one little game looks: the names of its bundle, board area, sprites, animations and window templates.
class LittleGameTheme {
public:
    enum class Kind { Ball, CollectItem, MergeChain };

    static std::span<const LittleGameTheme> All();
    static const LittleGameTheme* Find(std::string_view gameName); // none for an unknown name

    std::string_view GetName() const { return m_name; }
    Kind GetKind() const { return m_kind; }

    // --- Bundle and board
    std::string GetBundleName() const; // the two farm games share one
    std::string GetAreaName() const;
    Vec3 GetAreaOffset() const;
    std::string GetUnlockGridEffect(int lockLevel) const; // empty below 2
    std::string GetUnlockGridSound(int lockLevel) const;
    std::string GetGridBgIcon(bool darkGrid) const;
    std::string GetLockIcon(int lockLevel) const;
    std::string_view GetHeartIcon() const { return "c_heart_1_fudao"; }

    // --- Window templates
    std::string GetMenuWindow() const { return Window("Menu") + Variant(); }
    std::string GetStartWindow() const { return Window("Start"); }
    std::string GetHelpWindow() const { return Window("Help") + Variant(); }
    std::string GetFinishWindow() const { return Window("Finish"); }
    std::string GetSettlementWindow() const { return Window("Settlement"); }
    std::string GetGenerateWindow() const { return Window("Generate"); } // collect games

    // --- Icons
    int GetRewardBoxId() const { return m_rewardBoxId; } // ball and collect games add a level's box id
    std::string_view GetLittleGameIcon() const { return m_icon; }
    std::string GetLittleGameIconBg() const;
    std::string GetGiftBg() const;

    // --- Ball games
    std::vector<std::string> GetBallAnim() const;
    std::string GetGoalAnim() const;
    std::string GetRewardTipBg() const;

    // --- Collect games
    std::string GetRarityBg(int rarity) const;
    std::string GetCollectIdleAnim() const { return "Ani_Fishing_Collect_Idle"; }
    std::string GetCollectItemAnim() const { return "Ani_Fishing_CollectItem"; }
    std::string GetCollectTargetAnim() const { return "Ani_Fishing_Collect_Bigfish"; }

private:
    constexpr LittleGameTheme(std::string_view name, Kind kind, std::string_view family, std::string_view icon,
                              std::string_view art, int rewardBoxId, std::string_view giftArt)
        : m_name(name),
          m_kind(kind),
          m_family(family),
          m_icon(icon),
          m_art(art),
          m_rewardBoxId(rewardBoxId),
          m_giftArt(giftArt)
    {
    }

    std::string Window(std::string_view role) const;
    std::string Variant() const; // of a game that shares its family

    std::string_view m_name;
    Kind m_kind;
    std::string_view m_family; // in the names of windows and bundle
    std::string_view m_icon;
    std::string_view m_art; // in the names of board sprites
    int m_rewardBoxId;
    std::string_view m_giftArt;
};

} // namespace fernhill
