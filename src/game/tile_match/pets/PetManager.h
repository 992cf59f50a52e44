#pragma once

#include "framework/wiring/Instance.h"
#include "game/core/attention/RedDotRemind.h"
#include "game/core/tables/TileMatchTables.h"
#include "game/tile_match/pets/PetArchive.h"

#include <span>

namespace fernhill {

// The player's pets. Won stages raise the selected one, its levels pay rewards, and the next pet unlocks once all
// others are grown. Locked and unknown pets give neutral answers.
class PetManager final : public Single<PetManager>, public Object {
public:
    enum class PetState { Locked, NewUnlocked, Normal, MaxLevel };

    // What a pet's frame shows.
    struct LastPetInfo {
        PetState state = PetState::Locked;
        int level = 1;
        float progress = 0;
        std::string progressStr;
    };

    static constexpr int Selected = -1; // in place of a pet's id
    static constexpr int MostLevelRewards = 4;
    static constexpr std::string_view Bundle = "ui/ui_pet"; // loaded shortly before pets open

    PetManager();
    void SaveUserData();

    bool IsActive() const { return m_isActive; }
    void DetectActive();

    // --- All pets
    int GetPetCount() const;
    int GetMaxPetCount() const { return int(m_archive.items.size()); } // the unlocked ones
    std::vector<const PetItemConfig*> GetPetConfigs() const;           // in display order
    int GetPetSelected() const { return m_archive.currentPetId; }
    void SetPetSelected(int petId) { m_archive.currentPetId = petId; }

    // --- One pet
    PetState GetPetState(int petId = Selected) const;
    int GetPetLevel(int petId = Selected) const; // as shown: from 1
    float GetPetProgress(int petId = Selected) const;
    std::string GetPetProgressText(int petId = Selected) const; // "5/15", "MAX"
    LastPetInfo GetPetInfo(int petId = Selected) const;
    std::string GetPetName(int petId = Selected) const; // in the player's language
    std::string GetPetHead(int petId = Selected) const; // sprite names
    std::string GetPetIcon(int petId = Selected) const;
    std::string GetSittingPet(int level, int petId = Selected) const; // it grows with its level

    // --- Level rewards. Those of level L, from 1, can be claimed once the pet has passed L.
    int GetPetLevelCount() const;
    std::span<const MergeReward> GetLevelRewards(int level, int petId = Selected) const;
    bool ClaimedLevelReward(int level, int petId = Selected) const;
    void ClaimLevelReward(int level);
    void GiveClaimedSkins() const; // a level may pay another one since the player has claimed it

    // --- The selected pet's stages
    int GetPetStageId() const;
    static int GetTileStageId(int petId, int petStage);
    std::optional<StageArchive> GetCurrentPetStage(); // the saved one or a fresh one; none when it has no file
    void SaveCurrentPetStage(std::optional<StageArchive> stage);
    void SetEnterGame();
    void OnStageFinished(int failedTimes);

    // The selected pet just before its last won stage.
    const LastPetInfo& GetLastPetInfo() const { return m_lastPetInfo; }
    int GetLastPetLevel() const { return m_lastPetInfo.level; }

    // --- Announcing new pets
    void TryPopNewPet();
    void SetNewPetClaimed(int petId);

    // --- Red dots: "Pet" / id / "New", and "Pet" / id / level for a reward that can be claimed
    void AddRedDotListener(RedDotRemind::Listener callback, const RedDotRemind::Path& paths);
    int GetRedDotCount(const RedDotRemind::Path& paths) const { return m_redDotRemind.GetCount(paths); }

    // --- Nobody uses these yet: for a window that compares the pet with how it was before a stage.
    bool HasActivePet() const; // one is new, still grows or has a reward to claim
    std::span<const MergeReward> GetPetLevelReward(int petId = Selected) const; // of its next level-up
    PetState GetLastPetState() const { return m_lastPetInfo.state; }
    float GetLastPetProgress() const { return m_lastPetInfo.progress; }
    const std::string& GetLastPetProgressText() const { return m_lastPetInfo.progressStr; }

private:
    int IdOf(int petId) const { return petId == Selected ? GetPetSelected() : petId; }
    const PetItemConfig* FindConfig(int petId) const;
    const PetItemArchive* FindPet(int petId) const; // also null when the table lacks it
    PetItemArchive* SelectedPet() { return m_archive.GetPetArchive(GetPetSelected()); }
    const PetLevelConfig* CurrentLevel(int petId) const; // null for a locked or a grown pet
    bool IsGrown(const PetItemArchive& pet) const { return !CurrentLevel(pet.id); }

    void OnLevelChange();
    void TryUnlockPet();
    void AddPetExp(int exp);
    void RefreshRedDots();
    void TrackStageFinish(const PetItemArchive& pet, int failedTimes) const;

    PetArchive m_archive;
    LastPetInfo m_lastPetInfo;
    RedDotRemind m_redDotRemind;
    bool m_isActive = false;
};

} // namespace fernhill
