#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace fernhill::server {

// The program's arguments: plain words, and options with the values that follow them.
class CommandLine {
public:
    explicit CommandLine(const std::vector<std::string>& arguments); // throws for an unknown or incomplete option

    std::vector<std::string> words;
    std::vector<std::string> forced; // all words after "--force"

    std::optional<std::string> Option(const std::string& name) const;
    std::filesystem::path DataFolder() const;
    int64_t Room() const; // bytes

private:
    std::map<std::string, std::string> m_options;
};

extern const char* const Usage;

// Runs one of the operator's commands and returns what it did, in words. Throws with the reason when it can't.
std::string RunCommand(const CommandLine& line);

} // namespace fernhill::server
