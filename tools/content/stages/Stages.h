#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace fernhill::content {

struct AuthoredStage;
class StageBook;

// Compiles content/stages: a file for each tile-match stage, the colour table and the loop's two tables. It only
// replays the stored solutions; tools/stages searches them.
class Stages {
public:
    using Entries = std::vector<std::pair<std::string, std::string>>; // names and contents

    explicit Stages(const std::filesystem::path& content);

    void AddTo(const std::string& bundle, Entries& entries) const;
    const std::string& Solutions() const { return m_solutions; } // a JSON list of Solution

private:
    void CompileLoop(const StageBook& book);

    Entries m_files, m_tables;
    std::string m_solutions;
};

} // namespace fernhill::content
