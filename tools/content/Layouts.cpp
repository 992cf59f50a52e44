#include "content/Layouts.h"

#include "engine/base/values/Text.h"

#include <algorithm>
#include <array>

namespace fernhill::content {

using engine::Value;

namespace {

using Pair = std::array<float, 2>;

constexpr std::array PlaceNames{"box", "pin", "size", "at", "move", "fill", "pivot"};
constexpr std::array PlainNames{"active", "layer", "tag", "position", "angles", "scale"};
constexpr std::string_view WideName = "wide";

template <class Names>
bool IsOneOf(const Names& names, std::string_view name)
{
    return std::find(names.begin(), names.end(), name) != names.end();
}

// Children start with a capital or "m_"; any other name is a child when it is written "/name".
bool IsChild(std::string_view name)
{
    return (name[0] >= 'A' && name[0] <= 'Z') || name.starts_with("m_") || name[0] == '/';
}

// What any node may say; other names are arguments of its style.
bool IsProperty(std::string_view name)
{
    return IsChild(name) || name[0] == '+' || name == "repeat" || name == WideName || IsOneOf(PlaceNames, name) ||
           IsOneOf(PlainNames, name);
}

// Puts the arguments into every text that names them. A text that is nothing but "$name" becomes the argument as it is.
void Fill(Source& source, const std::vector<Member>& arguments)
{
    if (source.kind == Source::Kind::Scalar && source.text.find('$') != std::string::npos) {
        for (const auto& [name, argument] : arguments) {
            if (source.text == "$" + name) {
                source = argument;
                return;
            }
            if (source.text.find("$" + name) == std::string::npos)
                continue;
            source.text = engine::Replace(source.text, "$" + name, argument.text);
            source.file = argument.file; // who gave a part is who can mend the whole
            source.line = argument.line;
        }
    }
    for (Source& item : source.items)
        Fill(item, arguments);
    for (auto& [name, value] : source.members) {
        for (const auto& [key, argument] : arguments)
            name = engine::Replace(name, "$" + key, argument.text);
        Fill(value, arguments);
    }
}

// Lays what a node says over what its style says: maps member by member, everything else as a whole.
void LayOver(Source& under, const Source& over)
{
    if (under.kind != Source::Kind::Map || over.kind != Source::Kind::Map) {
        under = over;
        return;
    }
    for (const auto& [name, value] : over.members) {
        if (Source* there = under.Find(name))
            LayOver(*there, value);
        else
            under.members.push_back({name, value});
    }
    under.line = over.line;
    under.file = over.file;
}

// "TopLeft", "Center", "Bottom" or [0.5, 0.25]: shares of the parent from its left bottom corner.
Pair Corner(const Source& name)
{
    if (name.kind == Source::Kind::List) {
        const auto shares = name.ToNumbers(2);
        return {shares[0], shares[1]};
    }
    const std::string& text = name.text;
    const Pair corner{text.ends_with("Left")    ? 0.f
                      : text.ends_with("Right") ? 1.f
                                                : 0.5f,
                      text.starts_with("Top")      ? 1.f
                      : text.starts_with("Bottom") ? 0.f
                                                   : 0.5f};
    static constexpr std::array known{"TopLeft", "Top",        "TopRight", "Left",       "Center",
                                      "Right",   "BottomLeft", "Bottom",   "BottomRight"};
    if (!IsOneOf(known, text))
        name.Fail(
            "'" + text +
            "' is no place; there are TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight");
    return corner;
}

Value Numbers(std::initializer_list<float> numbers)
{
    Value list = Value::List();
    for (float number : numbers)
        list.Add(number);
    return list;
}

Pair PairOf(const Source* source, Pair usual)
{
    if (!source)
        return usual;
    const auto numbers = source->ToNumbers(2);
    return {numbers[0], numbers[1]};
}

// A rectangle as the game reads it.
Value Rect(Pair anchorMin, Pair anchorMax, Pair pivot, Pair at, Pair size)
{
    Value rect = Value::Object();
    rect.Set("anchors", Numbers({anchorMin[0], anchorMin[1], anchorMax[0], anchorMax[1]}));
    rect.Set("pivot", Numbers({pivot[0], pivot[1]}));
    rect.Set("at", Numbers({at[0], at[1]}));
    rect.Set("size", Numbers({size[0], size[1]}));
    return rect;
}

// The place on a landscape screen, from the parent's upper left corner: a box, [left, top, scale] for a part that keeps
// its size, or a scale alone.
Value WidePlace(const Source& wide)
{
    Value place = Value::Object();
    place.Set("type", "WidePlace");
    if (wide.kind != Source::Kind::List) {
        const auto scale = engine::ParseFloat(wide.text);
        if (!scale)
            wide.Fail("'wide' takes a box, [left, top, scale] or a scale");
        place.Set("scale", *scale);
        return place;
    }
    const bool isBox = wide.items.size() == 4;
    const auto numbers = wide.ToNumbers(isBox ? 4 : 3);
    place.Set("corner", Numbers({0, 1}));
    place.Set("pin", Numbers({0, 1}));
    place.Set("move", Numbers({numbers[0], -numbers[1]}));
    if (isBox)
        place.Set("size", Numbers({numbers[2], numbers[3]}));
    place.Set("scale", isBox ? 1 : numbers[2]);
    return place;
}

} // namespace

Layouts::Layouts(const std::filesystem::path& styleFolder, Names& names) : m_names(names)
{
    for (const auto& entry : std::filesystem::recursive_directory_iterator(styleFolder)) {
        if (entry.path().extension() != ".yaml")
            continue;
        const Source file = Source::Read(entry.path());
        for (const auto& [name, style] : file.members) {
            if (!m_styles.emplace(name, style).second)
                style.Fail("there are two styles named '" + name + "'");
        }
    }
}

Value Layouts::Compile(const std::filesystem::path& file) const
{
    return Compile(file.stem(), Source::Read(file));
}

Value Layouts::Compile(const std::string& name, const Source& layout) const
{
    return Node(name, layout, {1080, 2400}, false);
}

Source Layouts::WithStyles(Source node) const
{
    const Source* is = node.Find("is");
    if (!is)
        return node;

    Source result;
    result.kind = Source::Kind::Map;
    const Source named = *is;
    node.Remove("is");
    std::set<std::string> used; // arguments stay on the node until all its styles have seen them
    for (const Source& name : named.Items())
        LayOver(result, Style(name, node, used));
    for (const std::string& argument : used)
        node.Remove(argument);
    LayOver(result, node);
    return result;
}

// One style with the arguments that `node` gives it; their names are added to `used`.
Source Layouts::Style(const Source& name, Source node, std::set<std::string>& used) const
{
    const auto style = m_styles.find(name.text);
    if (style == m_styles.end())
        name.Fail("there is no style '" + name.text + "'");

    Source body = style->second;
    std::vector<Member> arguments;
    if (const Source* declared = body.Find("args")) {
        arguments = declared->members;
        for (auto& [argument, value] : arguments) {
            if (const Source* given = node.Find(argument)) {
                value = *given;
                node.Remove(argument);
                used.insert(argument);
            } else {
                Fill(value, arguments); // what is usual may depend on the arguments before it
            }
        }
        body.Remove("args");
    }
    Fill(body, arguments);
    if (!body.Find("is"))
        return body;

    // The style stands on another one, which may know the remaining arguments.
    std::erase_if(node.members, [](const Member& member) { return IsProperty(member.name); });
    for (const Member& member : node.members) {
        body.Remove(member.name);
        body.members.push_back(member);
    }
    body = WithStyles(std::move(body));
    for (const Member& member : node.members) {
        if (body.Find(member.name))
            body.Remove(member.name);
        else
            used.insert(member.name);
    }
    return body;
}

Value Layouts::Place(const Source& node, Size parent, Size& own) const
{
    const Pair pivot = PairOf(node.Find("pivot"), {0.5f, 0.5f});
    if (const Source* const box = node.Find("box"))
        return PlaceBox(*box, node.Find("pin"), pivot, parent, own);
    if (const Source* const size = node.Find("size"))
        return PlaceSize(*size, node, pivot, own);
    return Stretch(node.Find("fill"), pivot, parent, own);
}

// A box counts from the parent's upper left corner, and stays at the corner that `pin` names.
Value Layouts::PlaceBox(const Source& box, const Source* pin, Pair pivot, Size parent, Size& own)
{
    const auto numbers = box.ToNumbers(4);
    own = {numbers[2], numbers[3]};
    const Pair anchor = pin ? Corner(*pin) : Pair{0, 1};
    if (pin && !parent.Known())
        pin->Fail("the parent's size is not known here: place it with 'at' and 'size'");
    const float pivotX = numbers[0] + numbers[2] * pivot[0];
    const float pivotY = -(numbers[1] + numbers[3] * (1 - pivot[1]));
    const float anchorX = anchor[0] == 0 ? 0 : parent.width * anchor[0];
    const float anchorY = anchor[1] == 1 ? 0 : -parent.height * (1 - anchor[1]);
    return Rect(anchor, anchor, pivot, {pivotX - anchorX, pivotY - anchorY}, {numbers[2], numbers[3]});
}

Value Layouts::PlaceSize(const Source& size, const Source& node, Pair pivot, Size& own)
{
    const auto numbers = size.ToNumbers(2);
    own = {numbers[0], numbers[1]};
    const Source* const at = node.Find("at");
    const Pair anchor = at ? Corner(*at) : Pair{0.5f, 0.5f}, move = PairOf(node.Find("move"), {0, 0});
    const float x = (pivot[0] - anchor[0]) * numbers[0] + move[0];
    const float y = (pivot[1] - anchor[1]) * numbers[1] - move[1];
    return Rect(anchor, anchor, pivot, {x, y}, {numbers[0], numbers[1]});
}

// Fills the parent, less the insets.
Value Layouts::Stretch(const Source* fill, Pair pivot, Size parent, Size& own)
{
    std::vector<float> insets(4, 0.f); // left, top, right, bottom
    if (fill && fill->kind == Source::Kind::List)
        insets = fill->ToNumbers(4);
    else if (const auto all = fill ? engine::ParseFloat(fill->text) : std::nullopt)
        insets.assign(4, *all);
    else if (fill)
        fill->Fail("'fill' takes one number or four: left, top, right, bottom");
    const float width = insets[0] + insets[2], height = insets[1] + insets[3];
    if (parent.Known())
        own = {parent.width - width, parent.height - height};
    const float x = insets[0] * (1 - pivot[0]) - insets[2] * pivot[0];
    const float y = insets[3] * (1 - pivot[1]) - insets[1] * pivot[1];
    return Rect({0, 0}, {1, 1}, pivot, {x, y}, {-width, -height});
}

Value Layouts::Node(const std::string& name, Source written, Size parent, bool inInterface) const
{
    if (written.kind == Source::Kind::None)
        written.kind = Source::Kind::Map;
    if (written.kind != Source::Kind::Map)
        written.Fail("'" + name + "' is a child and needs its own lines, or {}");
    const Source node = WithStyles(std::move(written));

    Value result = Value::Object();
    result.Set("name", name[0] == '/' ? name.substr(1) : name);

    const bool placed =
        std::any_of(PlaceNames.begin(), PlaceNames.end(), [&](const char* part) { return node.Find(part); });
    inInterface = inInterface || placed;
    Size own;
    if (inInterface)
        result.Set("rect", Place(node, parent, own));

    Value components = Value::List(), children = Value::List();
    for (const auto& [key, value] : node.members) {
        if (key[0] == '+') {
            Value component = Value::Object();
            component.Set("type", key.substr(1));
            const Value fields = value.ToValue();
            for (const auto& [field, setting] : fields.Members())
                component.Set(field, setting);
            components.Add(std::move(component));
            m_names.ReadComponent(key.substr(1), value);
        } else if (key == WideName) {
            components.Add(WidePlace(value));
        } else if (IsChild(key)) {
            const Source* repeat = value.Find("repeat");
            const int count = repeat ? engine::ParseInt(repeat->text).value_or(0) : 1;
            if (repeat && count < 1)
                repeat->Fail("'repeat' takes a whole number from 1");
            for (int i = 1; i <= count; ++i) {
                Source child = value;
                std::string childName = key;
                if (repeat) {
                    Source number = *repeat;
                    number.text = std::to_string(i);
                    child.Remove("repeat");
                    Fill(child, {{"i", number}});
                    childName = engine::Replace(key, "$i", number.text);
                }
                children.Add(Node(childName, std::move(child), own, inInterface));
            }
        } else if (IsOneOf(PlainNames, key)) {
            result.Set(key, value.ToValue());
        } else if (!IsOneOf(PlaceNames, key)) {
            value.Fail("'" + key + "' means nothing here: it is neither a property nor an argument of the style");
        }
    }
    if (components.Size())
        result.Set("components", std::move(components));
    if (children.Size())
        result.Set("children", std::move(children));
    return result;
}

} // namespace fernhill::content
