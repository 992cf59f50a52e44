/*
 * Keeps two sets of debris ids, shown and cleared, and moves an id from one to the other; names
 * are first turned into ids through the map's JungleObjectManager.
 */
#include "game/city/buildings/debris/JungleManager.h"

#include "game/city/buildings/debris/JungleObjectManager.h"

namespace fernhill {

namespace {

int IdOf(const std::string& name)
{
    return JungleObjectManager::Instance ? JungleObjectManager::Instance->GetIdByName(name) : 0;
}

} // namespace

void JungleManager::UpdateData(std::set<int> showJungle, std::set<int> clearJungle)
{
    m_show = std::move(showJungle);
    m_clear = std::move(clearJungle);
}

bool JungleManager::Show(int id)
{
    // Leaving the other set matters, because IsShow lets a cleared id win.
    m_clear.erase(id);
    return m_show.insert(id).second;
}

bool JungleManager::Clear(int id)
{
    m_show.erase(id);
    return m_clear.insert(id).second;
}

bool JungleManager::Show(const std::string& name)
{
    return Show(IdOf(name));
}

bool JungleManager::Clear(const std::string& name)
{
    return Clear(IdOf(name));
}

} // namespace fernhill
