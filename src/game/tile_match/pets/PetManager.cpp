/*
 * Keeps the pets' saved progress and applies their rules on top of the config table. Reaching a
 * player level unlocks a pet once those already held are grown; won stages then add experience,
 * which raises levels and opens their rewards. Most queries go through FindPet and CurrentLevel,
 * so a locked pet, or one the table lacks, ends up as null there and gets a default answer. Red
 * dots are derived from the archive and have to be rebuilt after each change that affects them.
 */
#include "game/tile_match/pets/PetManager.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/values/Lists.h"
#include "framework/states/StateUI.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/SkinManager.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/tables/Tiers.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"
#include "game/tile_match/pets/UINewPet.h"
#include "game/tile_match/stages/LoopStageManager.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

constexpr char ArchiveKey[] = "PetArchive";

NameFamily::Members PetNames()
{
    return NameFamily::Of(PetConfig::Instance->items, &PetItemConfig::name);
}

// The pet's name from the table replaces {0}: a pet named "cat" has the head "cat_head" and the
// youngest sitting picture "cat_1".
const NameFamily Heads{NameFamily::Picture, "{0}_head", &PetNames};
const NameFamily Icons{NameFamily::Picture, "{0}_icon", &PetNames};
const NameFamily Pups{NameFamily::Picture, "{0}_1", &PetNames};
const NameFamily HalfGrown{NameFamily::Picture, "{0}_5", &PetNames};
const NameFamily Grown{NameFamily::Picture, "{0}_10", &PetNames};
const NameFamily Names{NameFamily::Text, "PetName_{0}", &PetNames};

std::optional<StageArchive> LoadFreshStage(int petStage, int tileStage)
{
    std::optional<StageData> data = StageData::LoadStage(tileStage);
    if (!data)
        return std::nullopt;
    return StageArchive{.stageId = petStage, .stageData = std::move(data)};
}

} // namespace

PetManager::PetManager() : Single("PetManager already exists"), m_archive(ArchiveLoader::Load<PetArchive>(ArchiveKey))
{
    // Needed even if nothing unlocks below: pets loaded from the save may already be new or have
    // unclaimed rewards.
    RefreshRedDots();
    MessageCenter::AddListener(MessageName::ON_LEVEL_CHANGE, Callback<>(this, &PetManager::OnLevelChange));
    // The player may have reached the opening level before this listener existed, so the check
    // also runs once now.
    OnLevelChange();
}

void PetManager::SaveUserData()
{
    // While the pets are inactive the stored archive is left as it is.
    if (m_isActive)
        ArchiveLoader::Save(ArchiveKey, m_archive);
}

// ---- Unlocking

void PetManager::DetectActive()
{
    m_isActive =
        ModuleSwitch::Instance->Pet.IsActive() && LocalUser::Current()->MergeLevel() >= PetConfig::Instance->openLevel;
}

void PetManager::OnLevelChange()
{
    // Runs the detection only until it succeeds, so the tile coins are added to the tasks once, at
    // the moment of activation.
    if (!m_isActive) {
        DetectActive();
        if (m_isActive && MergeTaskManager::Instance)
            MergeTaskManager::Instance->AddTileCoins();
    }
    if (!m_isActive)
        return;
    TryUnlockPet();
    TryPopNewPet(); // also one that was unlocked just before the game was closed
}

void PetManager::TryUnlockPet()
{
    // Also true for an empty archive, which is how the first pet unlocks. A saved pet that the
    // table no longer lists counts as grown and so doesn't block the next one.
    if (!std::ranges::all_of(m_archive.items, [this](const PetItemArchive& pet) { return IsGrown(pet); }))
        return;
    const std::vector<PetItemConfig>& pets = PetConfig::Instance->items;
    // Takes the first match in table order, and one pet per call: the new one still has to grow
    // before another can follow.
    const auto next = std::ranges::find_if(pets, [this](const PetItemConfig& pet) {
        return pet.unlockLevel <= LocalUser::Current()->MergeLevel() && !FindPet(pet.id);
    });
    if (next == pets.end())
        return;
    m_archive.AddPetArchive(next->id);
    RefreshRedDots();
    TryPopNewPet();
}

void PetManager::TryPopNewPet()
{
    constexpr int Order = -100;
    // Finds the longest-held pet that is still to be announced. Its flag is cleared when the
    // window shows, not here, so an announcement cut short by closing the game comes again.
    const auto waiting = std::ranges::find(m_archive.items, true, &PetItemArchive::waitPopUnlock);
    if (waiting == m_archive.items.end())
        return;
    MapPopManager::Instance->Add("UINewPet")
        .SetCondition([] { return GameBundleManager::HasLoaded(Bundle); })
        .SetOrder(Order)
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetPop({*this, [petId = waiting->id] {
                     // The id is captured by value because adding a pet may move the archive's
                     // items. It must be set before the window pops, as showing it marks that pet
                     // as announced.
                     Windows().Get<UINewPet>()->SetPetId(petId);
                     Windows().Pop<UINewPet>();
                 }});
}

void PetManager::SetNewPetClaimed(int petId)
{
    if (PetItemArchive* const pet = m_archive.GetPetArchive(petId))
        pet->waitPopUnlock = false;
}

// ---- All pets

int PetManager::GetPetCount() const
{
    return int(PetConfig::Instance->items.size());
}

std::vector<const PetItemConfig*> PetManager::GetPetConfigs() const
{
    std::vector<const PetItemConfig*> pets;
    for (const PetItemConfig& pet : PetConfig::Instance->items)
        pets.push_back(&pet);
    // Sorts from high to low by the order of PetState: grown pets, then growing ones by level and
    // experience, then new ones, then locked ones. The unlock level is negated so that the lower
    // one leads: of 10 and 20, -10 is greater and comes first.
    std::ranges::sort(pets, std::greater(), [this](const PetItemConfig* config) {
        const PetState state = GetPetState(config->id);
        const PetItemArchive* const growing = state == PetState::Normal ? FindPet(config->id) : nullptr;
        return std::tuple(state, growing ? growing->level : 0, growing ? growing->exp : 0, -config->unlockLevel);
    });
    return pets;
}

bool PetManager::HasActivePet() const
{
    return std::ranges::any_of(m_archive.items, [this](const PetItemArchive& pet) {
        // Comparing counts is enough, since ClaimLevelReward accepts only passed levels and none
        // of them twice.
        return pet.isNew || !IsGrown(pet) || std::ssize(pet.claimedLevels) < pet.level;
    });
}

// ---- One pet

const PetItemConfig* PetManager::FindConfig(int petId) const
{
    return FindEntry(PetConfig::Instance->items, &PetItemConfig::id, IdOf(petId));
}

const PetItemArchive* PetManager::FindPet(int petId) const
{
    return FindConfig(petId) ? m_archive.GetPetArchive(IdOf(petId)) : nullptr;
}

const PetLevelConfig* PetManager::CurrentLevel(int petId) const
{
    const PetItemArchive* const pet = FindPet(petId);
    if (!pet)
        return nullptr;
    const std::vector<PetLevelConfig>& levels = FindConfig(petId)->levels;
    // The saved level doubles as the index of the level being worked on. With nine levels, a pet
    // at 8 is on the last one; at 9 there is none left, and that is what IsGrown tests.
    return size_t(pet->level) < levels.size() ? &levels[size_t(pet->level)] : nullptr;
}

PetManager::PetState PetManager::GetPetState(int petId) const
{
    const PetItemArchive* const pet = FindPet(petId);
    if (!pet)
        return PetState::Locked;
    if (pet->isNew)
        return PetState::NewUnlocked;
    return IsGrown(*pet) ? PetState::MaxLevel : PetState::Normal;
}

int PetManager::GetPetLevel(int petId) const
{
    const PetItemArchive* const pet = FindPet(petId);
    // A saved level of 0 is shown as 1, the same as for a locked pet.
    return pet ? pet->level + 1 : 1;
}

float PetManager::GetPetProgress(int petId) const
{
    const PetItemArchive* const pet = FindPet(petId);
    if (!pet)
        return 0;
    // A pet that was found and isn't grown has a current level, so the pointer can't be null here.
    // 5 of 15 gives about 0.33.
    return IsGrown(*pet) ? 1 : float(pet->exp) / float(CurrentLevel(petId)->exp);
}

std::string PetManager::GetPetProgressText(int petId) const
{
    const PetItemArchive* const pet = FindPet(petId);
    if (!pet)
        return {};
    return IsGrown(*pet) ? "MAX" : Format("{0}/{1}", pet->exp, CurrentLevel(petId)->exp);
}

PetManager::LastPetInfo PetManager::GetPetInfo(int petId) const
{
    return {GetPetState(petId), GetPetLevel(petId), GetPetProgress(petId), GetPetProgressText(petId)};
}

std::string PetManager::GetPetName(int petId) const
{
    const PetItemConfig* const config = FindConfig(petId);
    return config ? Localization::Get(Names(config->name)) : std::string();
}

std::string PetManager::GetPetHead(int petId) const
{
    const PetItemConfig* const config = FindConfig(petId);
    return config ? Heads(config->name) : std::string();
}

std::string PetManager::GetPetIcon(int petId) const
{
    const PetItemConfig* const config = FindConfig(petId);
    return config ? Icons(config->name) : std::string();
}

std::string PetManager::GetSittingPet(int level, int petId) const
{
    const PetItemConfig* const config = FindConfig(petId);
    if (!config)
        return {};
    // Expects the level as shown: 1 to 4 give the pup, 5 to 9 the half-grown pet, and 10 or more
    // the grown one.
    return (level < 5 ? Pups : level < 10 ? HalfGrown : Grown)(config->name);
}

// ---- Level rewards

int PetManager::GetPetLevelCount() const
{
    const PetItemConfig* const config = FindConfig(Selected);
    return config ? int(config->levels.size()) : 0;
}

std::span<const MergeReward> PetManager::GetLevelRewards(int level, int petId) const
{
    const PetItemConfig* const config = FindConfig(petId);
    // Levels count from 1, so level 1 is entry 0. The span points into the config table and copies
    // nothing.
    if (!config || level < 1 || level > std::ssize(config->levels))
        return {};
    return config->levels[size_t(level - 1)].rewards;
}

std::span<const MergeReward> PetManager::GetPetLevelReward(int petId) const
{
    // The shown level is the one being worked on, so its rewards come next. For a grown pet it
    // lies one past the table and the result is empty.
    return GetLevelRewards(GetPetLevel(petId), petId);
}

bool PetManager::ClaimedLevelReward(int level, int petId) const
{
    const PetItemArchive* const pet = FindPet(petId);
    return pet && Contains(pet->claimedLevels, level);
}

void PetManager::ClaimLevelReward(int level)
{
    // A pet shown at level 4 can claim levels 1 to 3. A locked pet is shown at 1 and so fails here
    // for every level, which is why the selected pet can be dereferenced below.
    if (level < 1 || level >= GetPetLevel() || ClaimedLevelReward(level))
        return;
    for (const MergeReward& reward : GetLevelRewards(level))
        reward.Accept("PetLevelUp");
    SelectedPet()->claimedLevels.push_back(level);
    RefreshRedDots();
    GameRewardManager::Instance->Show(UIWindowManager::WindowMode::Normal);
}

void PetManager::GiveClaimedSkins() const
{
    for (const PetItemArchive& pet : m_archive.items) {
        for (const int level : pet.claimedLevels) {
            // Reads the rewards from today's table. Kinds other than skins are skipped, since they
            // were paid when the level was claimed.
            for (const MergeReward& reward : GetLevelRewards(level, pet.id)) {
                if (reward.type == MergeReward::RewardType::Skin)
                    SkinManager::Instance->AddMergeSkin(reward.skinId);
            }
        }
    }
}

// ---- Stages

int PetManager::GetPetStageId() const
{
    const PetItemArchive* const pet = FindPet(Selected);
    return pet ? pet->stageId : 1;
}

int PetManager::GetTileStageId(int petId, int petStage)
{
    // Gives each pet its own block of tile stages. With an interval of 50, stage 4 of pet 3 is 4 +
    // 50 * 2 = 104, while pet 1 uses the numbers unchanged.
    return petStage + LoopStageManager::Instance->LoopInterval() * (petId - 1);
}

std::optional<StageArchive> PetManager::GetCurrentPetStage()
{
    const PetItemArchive* const pet = SelectedPet();
    // Without a pet there is no record to save to, so the very first stage is handed out unsaved.
    if (!pet)
        return LoadFreshStage(1, 1);
    if (pet->stage.stageId != -1 && pet->stage.stageData)
        return pet->stage;

    const std::optional<StageArchive> fresh = LoadFreshStage(pet->stageId, GetTileStageId(pet->id, pet->stageId));
    // Saved at once, so that the next call returns this same stage. If it couldn't be loaded, this
    // stores an empty one and the next call tries again.
    SaveCurrentPetStage(fresh);
    return fresh;
}

void PetManager::SaveCurrentPetStage(std::optional<StageArchive> stage)
{
    PetItemArchive* const pet = SelectedPet();
    if (!pet)
        return;
    // The pet's own stage number overrides whatever the stage carries.
    if (stage)
        stage->stageId = pet->stageId;
    // Passing no stage clears the saved one.
    pet->stage = std::move(stage).value_or(StageArchive());
}

void PetManager::SetEnterGame()
{
    // The exchange yields the old flag, so the dots are rebuilt only on the first entry.
    if (PetItemArchive* const pet = SelectedPet(); pet && std::exchange(pet->isNew, false))
        RefreshRedDots();
}

void PetManager::OnStageFinished(int failedTimes)
{
    // The order matters: the snapshot must precede the gain to show the pet as it was, and
    // tracking must precede the reset because it reads the stage's data. The tracked level and
    // experience already include the gain.
    m_lastPetInfo = GetPetInfo();
    AddPetExp(TileMatchConfig::Instance->petExp);
    if (const PetItemArchive* const pet = SelectedPet())
        TrackStageFinish(*pet, failedTimes);
    SaveCurrentPetStage(std::nullopt);
}

void PetManager::AddPetExp(int exp)
{
    if (!CurrentLevel(Selected))
        return;
    PetItemArchive& pet = *SelectedPet();
    pet.exp += exp;
    // One gain can pass several levels, and the rest carries over. With levels of 15 and 20, a pet
    // at 12 that gains 25 has 37, passes both and keeps 2. The level is fetched anew each round,
    // and the loop ends when none is left.
    for (const PetLevelConfig* level; (level = CurrentLevel(Selected)) && pet.exp >= level->exp; ++pet.level)
        pet.exp -= level->exp;
    RefreshRedDots();

    // A pet that has just grown may free the next one; otherwise it moves on to its next stage.
    if (IsGrown(pet))
        TryUnlockPet();
    else
        ++pet.stageId;
}

void PetManager::TrackStageFinish(const PetItemArchive& pet, int failedTimes) const
{
    const std::pair<const char*, int> facts[] = {
        {"pet_id", pet.id},
        {"pet_level", pet.level},
        {"pet_exp", pet.exp},
        {"pet_stage", pet.stageId},
        {"pet_real_stage", pet.stage.stageData ? pet.stage.stageData->RealStageNum : 0},
        {"current_coin", LocalUser::Current()->TileCoin()},
        {"failedTimes", failedTimes}};
    // The level goes out as saved, from 0, and a stage without data counts as 0.
    AnalyticsData properties;
    for (const auto& [name, value] : facts)
        properties[name] = ToText(value);
    ShuShuSDK::TrackPetStageFinish(std::move(properties));
}

// ---- Red dots

void PetManager::AddRedDotListener(RedDotRemind::Listener callback, const RedDotRemind::Path& paths)
{
    m_redDotRemind.AddListener(std::move(callback), paths);
}

void PetManager::RefreshRedDots()
{
    // Starts from nothing, so dots for claimed rewards or entered pets vanish without being
    // removed one by one.
    m_redDotRemind.Clear();
    for (const PetItemArchive& pet : m_archive.items) {
        if (pet.isNew)
            m_redDotRemind.AddPoint({"Pet", ToText(pet.id), "New"});
        // The saved level equals the number of passed levels: at 3, levels 1 to 3 are due unless
        // claimed.
        for (int level = 1; level <= pet.level; ++level) {
            if (!Contains(pet.claimedLevels, level))
                m_redDotRemind.AddPoint({"Pet", ToText(pet.id), ToText(level)});
        }
    }
}

} // namespace fernhill
