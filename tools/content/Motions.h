#pragma once

#include "content/Names.h"

namespace fernhill::content {

// Turns motions into the animation tables. See content/motions/README.md for how they are written.
class Motions {
public:
    Motions(const std::filesystem::path& folder, Names& names);

    // By name: {"values": [...]}
    const std::map<std::string, engine::Value>& Tables() const { return m_tables; }

private:
    void AddMotion(const std::string& name, const Source& source);
    engine::Value Step(const std::string& name, const Source& source);
    void AddPart(engine::Value& step, const std::string& name, Source part, const Source& source);
    void AddTriggers(engine::Value& step, const std::string& when, const Source& source);
    void AddWindow(const std::string& name, const Source& source);
    void Add(const std::string& table, engine::Value row) { m_tables.at(table).Find("values")->Add(std::move(row)); }

    Names& m_names;
    std::map<std::string, engine::Value> m_tables;
};

} // namespace fernhill::content
