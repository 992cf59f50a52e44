#include "content/Lessons.h"

#include <algorithm>

namespace fernhill::content {

using engine::Value;

namespace {

constexpr int TimeOut = 45;        // seconds, of every step that names none
constexpr double SettleTime = 0.4; // seconds until a window that has just opened stands still

constexpr std::string_view ItemFields[] = {"id", "itemId", "itemID", "cardItemId", "itemMergeIdList"};
constexpr std::string_view CellFields[] = {"from", "to", "pos", "position", "itemPosList", "offset", "offSet"};

Value Cell(const Source& cell)
{
    const std::vector<float> numbers = cell.ToNumbers(2);
    return Object({{"x", int(numbers[0])}, {"y", int(numbers[1])}});
}

// One lesson's triggers and steps.
class Lesson {
public:
    Lesson(const Source& source, const Catalogue& items) : m_source(source), m_items(items) {}

    Value Compile()
    {
        m_source.Allow({"id", "name", "continues", "when", "first", "light", "says", "box", "shift", "merge", "produce",
                        "select", "press", "hand", "wait", "then"});
        Value triggers = Value::List();
        for (const Source& trigger : m_source.Need("when").Items())
            triggers.Add(Written(trigger));
        if (!m_source.Find("continues") && !WaitsForWindow()) {
            triggers.Add(Object({{"$type", "Sys_Rested"}}));
            triggers.Add(Object({{"$type", "HandsOffTrigger"}}));
        }

        Add("StartFtue");
        if (WaitsForWindow())
            Add("Sys_DelayTime", {{"delay", SettleTime}});
        AddWritten("first");
        AddLight();
        AddWords();
        AddGesture();
        Add("EndFtue");
        AddWritten("then");
        return Object({{"id", Whole(m_source, "id")},
                       {"editorName", m_source.Need("name").text},
                       {"Triggers", triggers},
                       {"Behaviours", m_steps}});
    }

private:
    bool WaitsForWindow() const
    {
        return std::ranges::any_of(m_source.Need("when").Items(),
                                   [](const Source& trigger) { return trigger.Named().at(0).name == "Sys_WhenUI"; });
    }

    void Add(const char* kind, std::initializer_list<Value::Member> fields = {})
    {
        Value step = Object({{"$type", kind}});
        for (const auto& [name, value] : fields)
            step.Set(name, value);
        Add(std::move(step));
    }

    void Add(Value step)
    {
        if (!step.Has("timeOut"))
            step.Set("timeOut", TimeOut);
        m_steps.Add(std::move(step));
    }

    void AddWritten(std::string_view part)
    {
        if (const Source* const steps = m_source.Find(part)) {
            for (const Source& step : steps->Items())
                Add(Written(step));
        }
    }

    // "Kind", or "Kind: {field: value}".
    Value Written(const Source& entry) const
    {
        const std::vector<Member> named = entry.Named();
        if (named.size() != 1)
            entry.Fail("expected the name of one step or trigger, with its fields");
        Value written = Object({{"$type", named[0].name}});
        for (const auto& [name, value] : named[0].value.members)
            written.Set(name, Field(name, value));
        return written;
    }

    Value Field(const std::string& name, const Source& value) const
    {
        const bool isCell = std::ranges::count(CellFields, name) > 0, isItem = std::ranges::count(ItemFields, name) > 0;
        if (!isCell && !isItem && name != "logics")
            return value.ToValue();
        const bool isList = !value.items.empty() && (!isCell || !value.items[0].items.empty());
        if (!isList)
            return isCell ? Cell(value) : isItem ? Value(m_items.IdOf(value)) : Written(value);
        Value list = Value::List();
        for (const Source& item : value.items)
            list.Add(Field(name, item));
        return list;
    }

    // What the gesture needs, unless `light` names something else; an empty `light` leaves that to `first`.
    void AddLight()
    {
        const auto onBoard = [this](const char* field, Value what) {
            Add("ShowMask", {{"mask", "GameArea"}, {field, std::move(what)}});
        };
        const Source* const light = m_source.Find("light");
        if (const Source* const control = light ? light : m_source.Find("press")) {
            Value paths = Value::List();
            for (const Source& path : control->Items())
                paths.Add(path.text);
            if (paths.Size() > 0)
                Add("ShowMask", {{"uiItemPahtList", paths}});
        } else if (const Source* const cells = m_source.Find("merge")) {
            onBoard("itemPosList", Field("itemPosList", *cells));
        } else if (const Source* const cell = m_source.Find("produce")) {
            onBoard("itemPosList", Value::List({Cell(*cell)}));
        } else if (const Source* const item = m_source.Find("select")) {
            onBoard("itemMergeIdList", Value::List({m_items.IdOf(*item)}));
        }
    }

    Value Offset(std::string_view name) const
    {
        const Source* const offset = m_source.Find(name);
        return offset ? Cell(*offset) : Value::Object();
    }

    void AddWords()
    {
        const Source* const box = m_source.Find("box");
        Add("ShowFtueDialog", {{"content", m_source.Need("says").text},
                               {"anchor", box ? box->text : "Bottom"},
                               {"offset", Offset("shift")}});
    }

    void AddGesture()
    {
        if (const Source* const cells = m_source.Find("merge")) {
            if (cells->items.size() != 2)
                cells->Fail("expected two cells");
            const Value from = Cell(cells->items[0]), to = Cell(cells->items[1]);
            Add("ShowDragFinger", {{"from", from}, {"to", to}});
            Add("WaitingMerge", {{"from", from}, {"to", to}});
        } else if (const Source* const cell = m_source.Find("produce")) {
            Add("ShowClickFinger", {{"forMergeArea", true}, {"pos", Cell(*cell)}, {"doubleClick", true}});
            Add("WaittingGenerate", {{"pos", Cell(*cell)}});
        } else if (const Source* const item = m_source.Find("select")) {
            Add("ShowClickFinger", {{"forMergeArea", true}, {"id", m_items.IdOf(*item)}});
            Add("WaitingSelectMergeItem", {{"id", m_items.IdOf(*item)}});
        } else if (const Source* const button = m_source.Find("press")) {
            Add("ShowClickFinger", {{"aimObjPath", button->text}, {"offSet", Offset("hand")}});
            Add("WaitingClick", {{"click", "ClickObject"}, {"objectPath", button->text}});
        } else {
            m_source.Need("wait");
            AddWritten("wait");
        }
    }

    const Source& m_source;
    const Catalogue& m_items;
    Value m_steps = Value::List();
};

} // namespace

Value CompileLessons(const std::filesystem::path& folder, const Catalogue& items)
{
    Value groups = Value::List();
    for (const std::filesystem::path& file : FilesIn(folder)) {
        const Source source = Source::Read(file);
        Value lessons = Value::List();
        for (const Source& lesson : source.Need("lessons").Items())
            lessons.Add(Lesson(lesson, items).Compile());
        groups.Add(Object({{"settingName", file.stem().string()}, {"Ftues", lessons}}));
    }
    return Object({{"FtueUILayer", Value::List({"UI"})}, {"ftueSettings", groups}});
}

} // namespace fernhill::content
