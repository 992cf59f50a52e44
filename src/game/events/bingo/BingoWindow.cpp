/*
 * Gives a bingo window its content from the template of the current skin and ties it to the
 * running week. Creation and showing both go through CreateSkin, which swaps the template and
 * calls Bind only when the skin id differs. Showing also records the week, which OnUpdate compares
 * with the running one.
 */
#include "game/events/bingo/BingoWindow.h"

#include "framework/states/StateObjectPool.h"
#include "game/core/util/NameFamily.h"
#include "game/events/bingo/BingoManager.h"

namespace fernhill {

namespace {

const NameFamily Templates{NameFamily::Template, "{0}", [] {
                               NameFamily::Members names;
                               for (const BingoConfig::BingoSkin& skin : BingoConfig::Instance->skins) {
                                   for (const char* window :
                                        {"UIBingo", "UIBingoStart", "UIBingoSelectGroup", "UIBingoHelp"})
                                       names.push_back(Format("{0}_Skin{1}", window, skin.skinId));
                               }
                               return names;
                           }};

} // namespace

void BingoWindow::OnPreShow()
{
    CreateSkin();
    if (!m_skin)
        throw GameError(GetUIName() + " is open before the first week"); // and closes in the next frame
    m_week = BingoManager::Instance->RunningWeek();
}

void BingoWindow::OnUpdate()
{
    if (m_week != BingoManager::Instance->RunningWeek())
        CloseThis();
}

void BingoWindow::CreateSkin()
{
    const int skinId = BingoManager::Instance->GetSkinId();
    // m_skinId starts at -1, so if the manager also answers -1 no template is made and m_skin
    // stays null, which OnPreShow turns into an error.
    if (skinId == m_skinId)
        return;
    GameObjectPool& pool = State::StateObjectPool::Current();
    if (m_skin)
        pool.FreeToDispose(m_skin);
    m_skinId = skinId;
    m_skin = pool.CreatePrefab(Templates(Format("{0}_Skin{1}", GetUIName(), skinId)), transform);
    Bind(m_skin);
}

} // namespace fernhill
