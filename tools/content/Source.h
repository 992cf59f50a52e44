#pragma once

#include "engine/base/records/Json.h"

#include <filesystem>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace fernhill::content {

struct Member;

// A parsed YAML file that keeps the line of every node, for error messages.
struct Source {
    enum class Kind { None, Scalar, List, Map };

    Kind kind = Kind::None;
    std::string text;    // of a scalar
    bool quoted = false; // then it is text whatever it looks like
    std::vector<Source> items;
    std::vector<Member> members; // in the order they are written
    const std::string* file = nullptr;
    int line = 0;

    static Source Read(const std::filesystem::path& file);

    Source();
    Source(const Source&);
    Source(Source&&) noexcept;
    Source& operator=(const Source&);
    Source& operator=(Source&&) noexcept;
    ~Source();

    const Source* Find(std::string_view name) const;
    Source* Find(std::string_view name) { return const_cast<Source*>(std::as_const(*this).Find(name)); }
    void Remove(std::string_view name);
    const Source& operator[](std::string_view name) const;           // of kind None when it is missing
    const Source& Need(std::string_view name) const;                 // fails when it is missing
    void Allow(std::initializer_list<std::string_view> names) const; // fails at a member of another name
    std::vector<Member> Named() const;                               // the members; a lone word is one without a value

    // Numbers, true, false and null as such, everything else as text.
    engine::Value ToValue() const;
    std::span<const Source> Items() const;    // of a list; a scalar counts as a list of one
    Source WithText(std::string other) const; // a scalar at the same line: one word of this, or a name made from it
    int ToInt() const;
    std::vector<float> ToNumbers(size_t count) const;

    std::string Place() const; // "styles/popups.yaml:12: "
    [[noreturn]] void Fail(const std::string& what) const;
};

struct Member {
    std::string name;
    Source value;
};

// The content files in a folder, sorted; none when there is no such folder.
std::set<std::filesystem::path> FilesIn(const std::filesystem::path& folder);

} // namespace fernhill::content
