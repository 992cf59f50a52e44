#pragma once

#include "game/board/play/TutorialGate.h"
#include "game/tutorial/steps/Summary.h"
#include "tutorial/FtueSettingData.h"

// When lessons may begin. They are asked every frame, and neither change nor allocate anything.
namespace fernhill::ftue {

// For the triggers of features, too.
bool IsMapReady();
bool IsBoardPlaying(); // the main one

// Holds only while the window's animation plays.
struct UITrigger final : IFtueTrigger {
    enum class TriggerMode { OnShow, OnHide };
    friend ENUM_NAMES(TriggerMode, OnShow, OnHide)

    std::string WindowName;
    TriggerMode Mode = TriggerMode::OnShow;

    bool Validate() override;
    std::string DumpLogic() const override { return Format("UITrigger: {0} {1}", WindowName, EnumName(Mode)); }
    DESCRIBED(UITrigger, void, WindowName, Mode)
};

// From this level on; on the board, or away from it.
struct LevelTrigger final : IFtueTrigger {
    int level = 0;
    bool inMerge = false;

    bool Validate() override;
    std::string DumpLogic() const override
    {
        return Format("LevelTrigger: {0} {1}", level, inMerge ? "True" : "False");
    }
    DESCRIBED(LevelTrigger, void, level, inMerge)
};

// The player has never done what the lesson teaches.
struct NewToTrigger final : IFtueTrigger {
    Skill skill = Skill::PutIntoBag;

    bool Validate() override;
    std::string DumpLogic() const override { return Format("NewToTrigger: {0}", EnumName(skill)); }
    DESCRIBED(NewToTrigger, void, skill)
};

// The player isn't merging or tapping just now.
struct HandsOffTrigger final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "HandsOffTrigger"; }
    DESCRIBED(HandsOffTrigger, void)
};

// Switches a lesson off.
struct CloseTrigger final : IFtueTrigger {
    bool Validate() override { return false; }
    std::string DumpLogic() const override { return "CloseTrigger"; }
    DESCRIBED(CloseTrigger, void)
};

// ---- The board

// The player has this item free on the board, and one of its kind lies on the cell.
struct ItemUnlockTrigger final : IFtueTrigger {
    int itemID = 0;
    Position position = Position::UnAvailablePos; // off the board, or in row or column 0: anywhere

    bool Validate() override;
    std::string DumpLogic() const override { return Format("ItemUnlockTrigger: {0} {1}", itemID, Summary(position)); }
    DESCRIBED(ItemUnlockTrigger, void, itemID, position)
};

struct UnlockBagTrigger final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "UnlockBagTrigger"; }
    DESCRIBED(UnlockBagTrigger, void)
};

// At most this many cells are empty.
struct CrowdedBoardTrigger final : IFtueTrigger {
    int empty = 0;

    bool Validate() override;
    std::string DumpLogic() const override { return Format("CrowdedBoardTrigger: {0}", empty); }
    DESCRIBED(CrowdedBoardTrigger, void, empty)
};

struct FilledBagTrigger final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "FilledBagTrigger"; }
    DESCRIBED(FilledBagTrigger, void)
};

// The bag's window is open.
struct EnterBagTrigger final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "EnterBagTrigger"; }
    DESCRIBED(EnterBagTrigger, void)
};

// And the energy window is open.
struct EnergyUseUp final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "EnergyUseUp"; }
    DESCRIBED(EnergyUseUp, void)
};

// The store is open, and the first chain's top producer is on the board.
struct ContainerStoreTrigger final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "ContainerStoreTrigger"; }
    DESCRIBED(ContainerStoreTrigger, void)
};

// ---- The orders panel

// The first order on the panel is open, and can or can't be served.
struct FirstOrderTrigger final : IFtueTrigger {
    bool isReady = false;

    bool Validate() override;
    std::string DumpLogic() const override { return Format("FirstOrderTrigger: {0}", isReady ? "True" : "False"); }
    DESCRIBED(FirstOrderTrigger, void, isReady)
};

struct FirstTimeCanBuildTrigger final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "FirstTimeCanBuildTrigger"; }
    DESCRIBED(FirstTimeCanBuildTrigger, void)
};

// The player has all that a mission needs.
struct CanPayMissionTrigger final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "CanPayMissionTrigger"; }
    DESCRIBED(CanPayMissionTrigger, void)
};

// A gift waits, and there is room for it.
struct FirstTimeCanRewardTrigger final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "FirstTimeCanRewardTrigger"; }
    DESCRIBED(FirstTimeCanRewardTrigger, void)
};

// The next gift is a basket, and there is room for it.
struct ContainerBagOnStackTrigger final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "ContainerBagOnStackTrigger"; }
    DESCRIBED(ContainerBagOnStackTrigger, void)
};

// From this chapter of the orders on, while the item is among the gifts.
struct GameChapterTrigger final : IFtueTrigger {
    int chapterId = 0, id = 0;

    bool Validate() override;
    std::string DumpLogic() const override { return Format("GameChapterTrigger: {0} {1}", chapterId, id); }
    DESCRIBED(GameChapterTrigger, void, chapterId, id)
};

// ---- The town

// This map is shown, with an idle HUD and no story.
struct EnterMapTrigger final : IFtueTrigger {
    int mapId = 0;

    bool Validate() override;
    std::string DumpLogic() const override { return Format("EnterMapTrigger: {0}", mapId); }
    DESCRIBED(EnterMapTrigger, void, mapId)
};

// This button over the map is shown, so its feature is on, open and has something for the player.
struct HudButtonTrigger final : IFtueTrigger {
    std::string hudButton;

    bool Validate() override;
    std::string DumpLogic() const override { return "HudButtonTrigger: " + hudButton; }
    DESCRIBED(HudButtonTrigger, void, hudButton)
};

// Never holds.
struct MapStroyBeginTrigger final : IFtueTrigger {
    int storyId = 0;

    bool Validate() override { return false; }
    std::string DumpLogic() const override { return Format("MapStroyBeginTrigger: {0}", storyId); }
    DESCRIBED(MapStroyBeginTrigger, void, storyId)
};

// The id of the last finished story is a substring of `storyId`.
struct MapStroyEndTrigger final : IFtueTrigger {
    std::string storyId;

    bool Validate() override;
    std::string DumpLogic() const override { return "MapStroyEndTrigger: " + storyId; }
    DESCRIBED(MapStroyEndTrigger, void, storyId)
};

// Ignores its fields.
struct UpgradeBuildingTrigger final : IFtueTrigger {
    int mapId = 0, buildingId = 0, buildingLevel = 0;

    bool Validate() override { return IsMapReady(); }
    std::string DumpLogic() const override
    {
        return Format("UpgradeBuildingTrigger: {0} {1} {2}", mapId, buildingId, buildingLevel);
    }
    DESCRIBED(UpgradeBuildingTrigger, void, mapId, buildingId, buildingLevel)
};

// Ignores its field.
struct FinishMapTrigger final : IFtueTrigger {
    int mapId = 0;

    bool Validate() override { return IsMapReady(); }
    std::string DumpLogic() const override { return Format("FinishMapTrigger: {0}", mapId); }
    DESCRIBED(FinishMapTrigger, void, mapId)
};

} // namespace fernhill::ftue
