#pragma once

#include "content/Names.h"

namespace fernhill::art {
struct Build;
}

namespace fernhill::content {

// Compiles content/people: the templates of roles, render spaces and things held, the clips, and the role texts.
class People {
public:
    using Entries = std::vector<std::pair<std::string, std::string>>; // names and contents

    People(const std::filesystem::path& folder, Names& names);

    void AddTo(const std::string& bundle, Entries& entries) const;

private:
    void AddClips();
    void AddRole(const Member& role);
    void AddRoleTexts(const Member& role);
    const art::Build& BuildOf(const Source& role) const;
    engine::Value Bone(const Member& bone, const Source& role);
    void AddEntry(const char* bundle, const engine::Value& named, const char* ending);
    void AddLine(const std::string& file, const std::string& line) { m_texts[file] += line + "\n"; }
    std::string Picture(const std::string& name, const Source& where);

    Names& m_names;
    Source m_cast, m_skeleton, m_clips;
    Source m_art;                               // art/folk.yaml
    std::map<std::string, Entries> m_entries;   // by bundle
    std::map<std::string, std::string> m_texts; // by their names below "Config/Role"
};

} // namespace fernhill::content
