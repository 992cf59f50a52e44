/*
 * Keeps the player's owned and chosen board skins, heads and frames in one archive. The
 * constructor loads it and adds entries for table ids it lacks, since grants and ownership checks
 * work on those entries and not on the table. Heads and frames go through the same helpers with
 * different lists. Setters and grants change the archive in memory, and SaveUserData hands it to
 * the store.
 */
#include "game/core/player/SkinManager.h"

#include "game/core/player/ArchiveLoader.h"
#include "game/core/tables/SkinConfig.h"
#include "game/core/util/GameRandom.h"

namespace fernhill {

namespace {

constexpr char SaveKey[] = "SkinArchive";
constexpr int DefaultMergeSkins[] = {0, 1};
constexpr int FirstHeadOrFrame = 1;

// The helpers below take the table's heads or its frames.

template <class Config>
const Config* FindConfig(const std::vector<Config>& configs, int id)
{
    // The result points into the table's own vector and is valid only while that stays unchanged.
    const auto found = std::ranges::find(configs, id, &Config::id);
    return found == configs.end() ? nullptr : &*found;
}

template <class Config>
std::string IconOf(const std::vector<Config>& configs, int id, std::string Config::* icon)
{
    if (const Config* const config = FindConfig(configs, id))
        return config->*icon;
    return configs.empty() ? std::string() : configs.front().*icon;
}

template <class Config>
std::string FromKeyOf(const std::vector<Config>& configs, int id)
{
    const Config* const config = FindConfig(configs, id);
    return config ? config->m_sFrom : std::string();
}

// Each row takes a stretch as long as its weight. With weights 5, 3 and 2, a draw of 6 drops to 1
// after the first row and to -2 after the second, which is chosen.
template <class Config>
int DrawId(const std::vector<Config>& configs)
{
    int total = 0;
    for (const Config& config : configs)
        total += config.m_weight;
    int drawn = GameRandom::Range(0, total);
    for (const Config& config : configs) {
        if ((drawn -= config.m_weight) < 0)
            return config.id;
    }
    // Reached when no row brought the draw below zero, for example when all weights are 0.
    return configs.empty() ? FirstHeadOrFrame : configs.front().id;
}

// Also for ids that an update has added to the table.
template <class Config>
void AddMissingEntries(const std::vector<Config>& configs, std::vector<SkinData>& entries, int& chosen)
{
    // An empty list means that nothing was saved yet. Otherwise the player's choice is kept.
    if (entries.empty())
        chosen = FirstHeadOrFrame;
    // Relies on table ids running from 1 without gaps: an id above the number of rows gets no
    // entry, and Grant then ignores it.
    for (int id = FirstHeadOrFrame; id <= int(configs.size()); ++id) {
        if (std::ranges::find(entries, id, &SkinData::m_id) != entries.end())
            continue;
        const Config* const config = FindConfig(configs, id);
        // Only rows of type Gived start as owned. Saved entries were skipped above, so a later
        // change of type in the table doesn't affect them.
        entries.push_back({id, config && config->m_fromType == SkinConfig::SkinFromType::Gived});
    }
}

bool IsOwned(const std::vector<SkinData>& entries, int id)
{
    const auto entry = std::ranges::find(entries, id, &SkinData::m_id);
    return entry != entries.end() && entry->m_bGet;
}

void Grant(std::vector<SkinData>& entries, int id, int& grantedLast)
{
    const auto entry = std::ranges::find(entries, id, &SkinData::m_id);
    // Without an entry nothing is granted and grantedLast keeps its value. Granting an owned id
    // again does update it.
    if (entry == entries.end())
        return;
    entry->m_bGet = true;
    grantedLast = id;
}

} // namespace

SkinManager::SkinManager() : Single("SkinManager already exists"), m_archive(ArchiveLoader::Load<SkinArchive>(SaveKey))
{
    // Has to come before the defaults are added, because afterwards the list is never empty and a
    // new save couldn't be told apart.
    if (m_archive.mergeSkins.empty())
        m_archive.mergeSkinId = DefaultMergeSkins[0];
    // Runs on each start, so an older save also receives a default it lacks; AddMergeSkin ignores
    // those already owned.
    for (const int skin : DefaultMergeSkins)
        AddMergeSkin(skin);
    AddMissingEntries(SkinConfig::Instance->heads, m_archive.headSkins, m_archive.headSkinId);
    AddMissingEntries(SkinConfig::Instance->frames, m_archive.frameSkins, m_archive.frameSkinId);
}

void SkinManager::SaveUserData()
{
    ArchiveLoader::Save(SaveKey, m_archive);
}

void SkinManager::AddMergeSkin(int skinId)
{
    if (std::ranges::find(m_archive.mergeSkins, skinId) == m_archive.mergeSkins.end())
        m_archive.mergeSkins.push_back(skinId);
}

std::string SkinManager::GetMergeSkinIcon(int skinId) const
{
    return SkinConfig::Instance->GetSkinConfig(skinId).topBg;
}

void SkinManager::AddHeadSkin(int skinId)
{
    Grant(m_archive.headSkins, skinId, m_newHeadID);
}

bool SkinManager::IsHeadIconGet(int id) const
{
    return IsOwned(m_archive.headSkins, id);
}

std::string SkinManager::GetHeadIcon(int id) const
{
    return IconOf(SkinConfig::Instance->heads, id, &SkinConfig::HearConfig::head);
}

int SkinManager::GetRandomHeadId() const
{
    // Ownership plays no part here, so the id may be one the player hasn't got.
    return DrawId(SkinConfig::Instance->heads);
}

void SkinManager::AddHeadFrameSkin(int skinId)
{
    Grant(m_archive.frameSkins, skinId, m_newFrameID);
}

bool SkinManager::IsHeadFrameGet(int id) const
{
    return IsOwned(m_archive.frameSkins, id);
}

std::string SkinManager::GetFrameIcon(int id) const
{
    return IconOf(SkinConfig::Instance->frames, id, &SkinConfig::FrameConfig::frame);
}

int SkinManager::GetRandomFrameId() const
{
    return DrawId(SkinConfig::Instance->frames);
}

std::string SkinManager::GetFromKey(int type, int id) const
{
    // Unlike the icons, an unknown id gives an empty key and not the first row's.
    return type == 0 ? FromKeyOf(SkinConfig::Instance->heads, id) : FromKeyOf(SkinConfig::Instance->frames, id);
}

} // namespace fernhill
