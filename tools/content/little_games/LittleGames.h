#pragma once

#include "content/Layouts.h"
#include "content/board/BoardTables.h"

namespace fernhill::content {

// Compiles content/little_games: the games' table, the first board of each, their texts, and the windows of each theme,
// which are styles with the theme's words and pictures. The item tables hold the games' items.
// Without that folder there are none.
class LittleGames {
public:
    using Entries = std::vector<std::pair<std::string, std::string>>; // names and contents

    LittleGames(const std::filesystem::path& content, const BoardTables& board, const Layouts& layouts, Names& names);

    void AddTo(const std::string& bundle, Entries& entries) const;
    const Source& Texts() const { return m_texts; } // English

private:
    // One game while it is compiled.
    struct Game {
        std::string name;
        const Source& source;

        const Source& operator[](std::string_view member) const { return source.Need(member); }
    };

    engine::Value Record(const Game& game);
    void AddBall(const Game& game, engine::Value& record) const;
    void AddChain(const Game& game, engine::Value& record);
    void AddCatch(const Game& game, engine::Value& record) const;
    engine::Value Levels(const Game& game) const;
    engine::Value Rewards(const Game& game, const Source& counts) const;

    engine::Value Board(const Game& game) const;
    engine::Value Cell(const Game& game, const Source& sign) const;

    void AddWindows(const Game& game, const Layouts& layouts, Names& names);

    const Catalogue::Group& GroupNamed(const Source& name) const;
    std::string PictureOf(const Source& item) const;
    std::string AddText(const std::string& key, const Source& text); // gives the key

    const Catalogue* m_items = nullptr;
    Source m_rotation;
    std::map<std::string, Entries> m_entries; // by bundle
    Source m_texts;
};

} // namespace fernhill::content
