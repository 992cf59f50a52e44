#pragma once

#include "content/board/Catalogue.h"

#include <optional>

namespace fernhill::content {

// Derives the merge board's tables and item names from content/board, and refuses what would break the board's rules.
// See content/board/README.md for how the files are written. The little games' items join the same tables.
class BoardTables {
public:
    static constexpr char Bundle[] = "datas/gamedatas";

    explicit BoardTables(const std::filesystem::path& content); // empty when there is no folder "board"

    const std::map<std::string, engine::Value>& Tables() const { return m_tables; } // by name
    const Catalogue& Items() const { return m_items.value(); }
    const std::map<std::string, Source>& Games() const { return m_games; } // the little games, by name
    const Source& Texts() const { return m_texts; }                        // English

private:
    using Chain = Catalogue::Chain;
    using Group = Catalogue::Group;

    // --- Items and values (BoardTables_Items.cpp)
    void AddItems();
    void AddProducers(const Chain& chain);
    engine::Value ProductsOf(const Chain& chain, const Source& rung) const;
    void AddBehaviour(const Group& group, const std::string& kind, const Source& fields);
    engine::Value FieldAt(const Group& group, int level, const Member& field) const;
    void AddConfig(const std::string& config, int key, engine::Value value);
    void AddValues();
    void AddGroupLists();

    // --- Orders, levels and the first board (BoardTables_Progress.cpp)
    engine::Value Order(const std::vector<int>& wanted, const Source* pays) const;
    void AddMainOrders();
    engine::Value MainOrder(const Source& order) const;
    void AddChainTrees();
    engine::Value ChainOrders(const Chain& chain) const;
    void AddLevels();
    void AddFirstBoard();
    engine::Value FirstCell(const Source& cell) const;

    // --- Checks (BoardTables_Rules.cpp)
    void CheckGroups() const;
    void CheckChains() const;
    void CheckBoosters() const;
    void CheckOrderSlots() const;
    void CheckLevels() const;

    Source m_art, m_chains, m_specials, m_orders, m_levels, m_firstBoard, m_tuning;
    Source m_appSettings, m_orderSettings; // plain tables that these depend on
    std::map<std::string, Source> m_games;
    std::optional<Catalogue> m_items;
    std::map<std::string, engine::Value> m_tables;
    Source m_texts;
};

} // namespace fernhill::content
