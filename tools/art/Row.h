#pragma once

#include "art/Canvas.h"

#include <yaml-cpp/yaml.h>

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace fernhill::art {

class Rows;

// One row of a file in content/art. Wrong values and unread keys are errors that name file and line.
class Row {
public:
    Row(std::string kind, std::string name, YAML::Node node, std::string file, const Rows& all);

    const std::string& Name() const { return m_name; }

    bool Has(const char* key) const;
    double Number(const char* key, double otherwise) const;
    bool Flag(const char* key) const;
    std::string Text(const char* key, const std::string& otherwise = "") const;
    Colour Tint(const char* key, Colour otherwise) const;
    Tone Family(const char* key, const Tone& otherwise) const;
    Point Pair(const char* key, std::optional<Point> otherwise = {}) const; // without `otherwise` it must be there

    // Lists are empty when the key is missing.
    std::vector<double> Numbers(const char* key) const;
    std::vector<std::string> Texts(const char* key) const;
    std::vector<Row> List(const char* key) const;
    std::vector<Colour> Tints(const char* key, size_t least, size_t most) const; // fails with fewer or more

    // The whole row as one text, for rows such as "Icon_Energy: ⚡".
    std::string Value() const;

    // An item of a list that is a list of texts itself.
    std::vector<std::string> Values() const;

    // Another row that this one refers to, by kind and name.
    Row Other(const std::string& kind, const std::string& name) const;

    // This row's text with all rows it refers to.
    std::string Fingerprint() const;

    // Ends the reading: a key that was not read is a typing error.
    void Done() const;

    [[noreturn]] void Fail(const std::string& what) const;

private:
    template <class T>
    T Read(const YAML::Node& node) const;
    template <class T>
    T Parse(T (*parse)(std::string_view), const std::string& text) const;
    YAML::Node Find(const char* key) const;

    std::string m_kind, m_name;
    YAML::Node m_node;
    std::string m_file;
    const Rows* m_all;

    // The keys that were read; shared by the copies of a row and by the items of its list.
    std::shared_ptr<std::set<std::string>> m_read = std::make_shared<std::set<std::string>>();
    using NamedTexts = std::map<std::string, std::string>;
    std::shared_ptr<NamedTexts> m_others = std::make_shared<NamedTexts>();
};

// All rows of all files, by kind and name.
class Rows {
public:
    void Add(const std::string& kind, const std::string& name, YAML::Node node, const std::string& file);
    const Row* Find(const std::string& kind, const std::string& name) const;

private:
    std::map<std::pair<std::string, std::string>, Row> m_rows;
};

} // namespace fernhill::art
