/*
 * Turns YAML files into trees of Source nodes that carry their file and line, and those trees into
 * engine values. Read parses a file and lets Convert copy the nodes recursively, so that nothing
 * of yaml-cpp outlives the call. Callers then pick members with Find, Need or Allow, while the
 * type of a scalar stays open until ToValue, ToInt or ToNumbers is asked. Errors about the content
 * go through Fail, which puts the place before the message and throws a GameError.
 */
#include "content/Source.h"

#include "art/Colour.h"
#include "engine/base/values/Text.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <yaml-cpp/yaml.h>

#include <deque>

namespace fernhill::content {

namespace {

Source Convert(const YAML::Node& node, const std::string* file)
{
    Source source;
    source.file = file;
    // yaml-cpp counts lines from 0, editors from 1. A node without a value, as in "key:", stays of
    // kind None but keeps its place.
    source.line = node.Mark().line + 1;
    if (node.IsScalar()) {
        source.kind = Source::Kind::Scalar;
        source.text = node.Scalar();
        // yaml-cpp gives the tag "!" to quoted scalars and "?" to plain ones; ToValue needs the
        // difference to keep "12" in quotes a text.
        source.quoted = node.Tag() == "!";
    } else if (node.IsSequence()) {
        source.kind = Source::Kind::List;
        for (const YAML::Node& item : node)
            source.items.push_back(Convert(item, file));
    } else if (node.IsMap()) {
        source.kind = Source::Kind::Map;
        for (const auto& member : node) {
            const std::string name = member.first.Scalar();
            // YAML::LoadFile lets a repeated key through, and Find would see just the first. The
            // key is converted merely to get a node with the line of the repetition.
            if (source.Find(name))
                Convert(member.first, file).Fail("'" + name + "' stands here twice");
            source.members.push_back({name, Convert(member.second, file)});
        }
    }
    return source;
}

bool IsColourName(std::string_view member, const Source& value)
{
    // With "fontColor", the value fern dark is a palette name, while #FFFFFF, 0.5 and anything in
    // quotes go on to ToValue.
    return (member.ends_with("color") || member.ends_with("Color")) && value.kind == Source::Kind::Scalar &&
           !value.quoted && !value.text.empty() && value.text[0] != '#' && !engine::ParseDouble(value.text);
}

// Colours may be written by the names of the palette: "paper", "fern dark".
engine::Value ColourByName(const Source& source)
{
    art::Colour colour;
    try {
        colour = art::ParseColour(source.text);
    } catch (const std::exception& error) {
        source.Fail(error.what());
    }
    char text[10];
    // Channels run from 0 to 1 and are rounded, not cut: 0.5 * 255 = 127.5 becomes 128, written
    // 80.
    std::snprintf(text, sizeof text, "#%02X%02X%02X", unsigned(std::lround(colour.red * 255)),
                  unsigned(std::lround(colour.green * 255)), unsigned(std::lround(colour.blue * 255)));
    return text;
}

engine::Value MemberValue(std::string_view name, const Source& value)
{
    // Each item of "colors" is treated as if it were a member "color". The member's name decides,
    // so a palette name is replaced where ToValue walks a map, not when ToValue is called on the
    // scalar itself.
    if (name != "colors")
        return IsColourName(name, value) ? ColourByName(value) : value.ToValue();
    engine::Value colours = engine::Value::List();
    for (const Source& item : value.items)
        colours.Add(MemberValue("color", item));
    return colours;
}

} // namespace

// These are defined here because Source holds a vector of Member, which is still incomplete inside
// the struct; copying or destroying that vector needs the whole type.
Source::Source() = default;
Source::Source(const Source&) = default;
Source::Source(Source&&) noexcept = default;
Source& Source::operator=(const Source&) = default;
Source& Source::operator=(Source&&) noexcept = default;
Source::~Source() = default;

Source Source::Read(const std::filesystem::path& file)
{
    static std::deque<std::string> names; // parts point to their file's name for as long as the compiler runs
    // A deque leaves its elements where they are when it grows, so the pointers in earlier trees
    // stay valid; a vector of strings would move them. The name keeps one folder:
    // content/styles/popups.yaml becomes styles/popups.yaml.
    const std::string& name = names.emplace_back(file.parent_path().filename() / file.filename());
    try {
        return Convert(YAML::LoadFile(file), &name);
    } catch (const YAML::Exception& error) {
        // The tree doesn't exist yet, so a bare node carries the place, and a syntax error reads
        // like any other content error.
        Source place;
        place.file = &name;
        place.line = error.mark.line + 1;
        place.Fail(error.msg);
    }
}

const Source* Source::Find(std::string_view name) const
{
    for (const auto& [key, value] : members) {
        if (key == name)
            return &value;
    }
    return nullptr;
}

void Source::Remove(std::string_view name)
{
    std::erase_if(members, [&](const auto& member) { return member.name == name; });
}

const Source& Source::operator[](std::string_view name) const
{
    // One shared empty node lets lookups be chained, as in source["a"]["b"], without a check at
    // each step. It has no file, so a Fail on it gives no place; Need reports at the parent
    // instead.
    static const Source none;
    const Source* found = Find(name);
    return found ? *found : none;
}

const Source& Source::Need(std::string_view name) const
{
    const Source* found = Find(name);
    if (!found)
        Fail("'" + std::string(name) + "' is missing");
    return *found;
}

void Source::Allow(std::initializer_list<std::string_view> names) const
{
    for (const auto& [name, value] : members) {
        if (std::ranges::find(names, name) == names.end())
            value.Fail("'" + name + "' means nothing here");
    }
}

std::vector<Member> Source::Named() const
{
    if (kind != Kind::Scalar)
        return members;
    // A lone word such as "bell" becomes the member "bell" with a value of kind None, which still
    // has the line for later errors. A node of kind None or List has no members, so the result is
    // empty.
    Source none;
    none.file = file;
    none.line = line;
    return {{text, none}};
}

engine::Value Source::ToValue() const
{
    switch (kind) {
    case Kind::None: return {};
    case Kind::List: {
        engine::Value list = engine::Value::List();
        for (const Source& item : items)
            list.Add(item.ToValue());
        return list;
    }
    case Kind::Map: {
        engine::Value object = engine::Value::Object();
        for (const auto& [name, value] : members)
            object.Set(name, MemberValue(name, value));
        return object;
    }
    case Kind::Scalar: break;
    }
    if (!quoted) {
        if (text == "true" || text == "false")
            return text == "true";
        if (text == "null" || text == "~")
            return {};
        // Whole numbers are tried first, since ParseDouble would take 3 as well and the value
        // would no longer be an integer.
        if (const auto number = engine::ParseInt64(text))
            return *number;
        if (const auto number = engine::ParseDouble(text))
            return *number;
    }
    return text;
}

std::span<const Source> Source::Items() const
{
    // The span borrows from this node, so it must not outlive it or be held while items change. A
    // map gives an empty span, as its content is in members.
    return kind == Kind::Scalar ? std::span(this, 1) : std::span(items);
}

Source Source::WithText(std::string other) const
{
    // The new scalar counts as unquoted, so ToValue may read its text as a number, true or null.
    Source scalar;
    scalar.kind = Kind::Scalar;
    scalar.text = std::move(other);
    scalar.file = file;
    scalar.line = line;
    return scalar;
}

int Source::ToInt() const
{
    const auto number = engine::ParseInt(text);
    if (!number)
        Fail("'" + text + "' is no whole number");
    return *number;
}

std::vector<float> Source::ToNumbers(size_t count) const
{
    std::vector<float> numbers;
    for (const Source& item : items) {
        const auto number = engine::ParseFloat(item.text);
        if (!number)
            item.Fail("'" + item.text + "' is no number");
        numbers.push_back(*number);
    }
    // The count comes last, so that an item that is no number is reported at its own line first. A
    // scalar has no items and fails here unless count is 0.
    if (numbers.size() != count)
        Fail("expected a list of " + std::to_string(count) + " numbers");
    return numbers;
}

std::string Source::Place() const
{
    return file ? *file + ":" + std::to_string(line) + ": " : "";
}

void Source::Fail(const std::string& what) const
{
    throw engine::GameError(Place() + what);
}

std::set<std::filesystem::path> FilesIn(const std::filesystem::path& folder)
{
    // The set gives a fixed order, which directory_iterator doesn't promise. Subfolders are not
    // entered.
    std::set<std::filesystem::path> files;
    if (std::filesystem::exists(folder)) {
        for (const auto& entry : std::filesystem::directory_iterator(folder)) {
            if (const auto extension = entry.path().extension(); extension == ".yaml" || extension == ".txt")
                files.insert(entry.path());
        }
    }
    return files;
}

} // namespace fernhill::content
