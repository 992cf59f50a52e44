#include "art/Row.h"

#include <stdexcept>

namespace fernhill::art {

Row::Row(std::string kind, std::string name, YAML::Node node, std::string file, const Rows& all)
    : m_kind(std::move(kind)), m_name(std::move(name)), m_node(std::move(node)), m_file(std::move(file)), m_all(&all)
{
}

void Row::Fail(const std::string& what) const
{
    throw std::runtime_error(m_file + ":" + std::to_string(m_node.Mark().line + 1) + ": " + m_name + ": " + what);
}

YAML::Node Row::Find(const char* key) const
{
    m_read->insert(key);
    return m_node.IsMap() ? m_node[key] : YAML::Node(YAML::NodeType::Undefined);
}

template <class T>
T Row::Read(const YAML::Node& node) const
{
    try {
        return node.as<T>();
    } catch (const YAML::Exception&) {
        Fail("can't read '" + YAML::Dump(node) + "'");
    }
}

template <class T>
T Row::Parse(T (*parse)(std::string_view), const std::string& text) const
{
    try {
        return parse(text);
    } catch (const std::runtime_error& error) {
        Fail(error.what());
    }
}

bool Row::Has(const char* key) const
{
    return Find(key).IsDefined();
}

double Row::Number(const char* key, double otherwise) const
{
    const YAML::Node node = Find(key);
    return node ? Read<double>(node) : otherwise;
}

bool Row::Flag(const char* key) const
{
    const YAML::Node node = Find(key);
    return node && Read<bool>(node);
}

std::string Row::Text(const char* key, const std::string& otherwise) const
{
    const YAML::Node node = Find(key);
    return node ? Read<std::string>(node) : otherwise;
}

Colour Row::Tint(const char* key, Colour otherwise) const
{
    return Has(key) ? Parse(ParseColour, Text(key)) : otherwise;
}

Tone Row::Family(const char* key, const Tone& otherwise) const
{
    return Has(key) ? Parse(ParseTone, Text(key)) : otherwise;
}

Point Row::Pair(const char* key, std::optional<Point> otherwise) const
{
    const std::vector<double> numbers = Numbers(key);
    if (numbers.empty() && otherwise)
        return *otherwise;
    if (numbers.size() != 2)
        Fail("`" + std::string(key) + "` is a list of two numbers");
    return {numbers[0], numbers[1]};
}

std::vector<double> Row::Numbers(const char* key) const
{
    const YAML::Node node = Find(key);
    return node ? Read<std::vector<double>>(node) : std::vector<double>();
}

std::vector<std::string> Row::Texts(const char* key) const
{
    const YAML::Node node = Find(key);
    return node ? Read<std::vector<std::string>>(node) : std::vector<std::string>();
}

std::vector<Row> Row::List(const char* key) const
{
    std::vector<Row> rows;
    for (const YAML::Node& node : Find(key))
        rows.emplace_back(m_kind, m_name, node, m_file, *m_all).m_others = m_others;
    return rows;
}

std::vector<Colour> Row::Tints(const char* key, size_t least, size_t most) const
{
    std::vector<Colour> colours;
    for (const std::string& text : Texts(key))
        colours.push_back(Parse(ParseColour, text));
    if (colours.size() < least || colours.size() > most)
        Fail("`" + std::string(key) + "` has the wrong number of colours");
    return colours;
}

std::string Row::Value() const
{
    return Read<std::string>(m_node);
}

std::vector<std::string> Row::Values() const
{
    return Read<std::vector<std::string>>(m_node);
}

Row Row::Other(const std::string& kind, const std::string& name) const
{
    const Row* other = m_all->Find(kind, name);
    if (!other)
        Fail("there is no " + kind + " named '" + name + "'");
    (*m_others)[kind + name] = YAML::Dump(other->m_node);
    return *other;
}

std::string Row::Fingerprint() const
{
    std::string text = m_kind + YAML::Dump(m_node);
    for (const auto& [name, row] : *m_others)
        text += name + row;
    return text;
}

void Row::Done() const
{
    if (m_node.IsMap())
        for (const auto& entry : m_node)
            if (const auto key = entry.first.as<std::string>(); !m_read->contains(key))
                Fail("nobody knows '" + key + "' here");
}

void Rows::Add(const std::string& kind, const std::string& name, YAML::Node node, const std::string& file)
{
    m_rows.emplace(std::pair(kind, name), Row(kind, name, std::move(node), file, *this));
}

const Row* Rows::Find(const std::string& kind, const std::string& name) const
{
    const auto found = m_rows.find({kind, name});
    return found == m_rows.end() ? nullptr : &found->second;
}

} // namespace fernhill::art
