/*
 * Builds the board's tables in its constructor, in an order that matters: sources, catalogue, the
 * tables of tuning.yaml, checks, then the Add methods. The checks refuse bad content before any
 * table is derived from it, and the Add methods extend what tuning.yaml put into m_tables.
 */
#include "content/board/BoardTables.h"

#include <algorithm>
#include <iterator>

namespace fernhill::content {

BoardTables::BoardTables(const std::filesystem::path& content)
{
    // m_items stays empty then, so Items() would throw while the other getters return empty
    // results.
    if (!std::filesystem::exists(content / "board"))
        return;
    m_art = Source::Read(content / "art/items.yaml");
    for (const std::filesystem::path& file : FilesIn(content / "art/little_items"))
        std::ranges::move(Source::Read(file).members, std::back_inserter(m_art.members));
    for (const std::filesystem::path& file : FilesIn(content / "little_games/games"))
        m_games[file.stem()] = Source::Read(file);
    m_chains = Source::Read(content / "board/chains.yaml");
    m_specials = Source::Read(content / "board/specials.yaml");
    m_orders = Source::Read(content / "board/orders.yaml");
    m_levels = Source::Read(content / "board/levels.yaml");
    m_firstBoard = Source::Read(content / "board/first_board.yaml");
    m_tuning = Source::Read(content / "board/tuning.yaml");
    m_appSettings = Source::Read(content / "tables/gamedatas/MergeAppSettingData.yaml");
    m_orderSettings = Source::Read(content / "tables/gamedatas/AutoTaskSettingData.yaml");

    // The catalogue needs the little items already joined to m_art, and m_games filled.
    m_items.emplace(m_art, m_chains, m_specials, m_games);
    m_texts = m_items->Texts();
    for (const auto& [name, table] : m_tuning.members)
        m_tables[name] = table.ToValue();

    CheckGroups();
    CheckChains();
    CheckBoosters();
    CheckOrderSlots();
    CheckLevels();

    AddItems();
    AddValues();
    AddGroupLists();
    AddMainOrders();
    AddChainTrees();
    AddLevels();
    AddFirstBoard();
}

} // namespace fernhill::content
