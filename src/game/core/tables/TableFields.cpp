/*
 * Compares parsed JSON with the description of a record and gathers a readable fault for each
 * mismatch. The walk goes down both trees together: records lead to their fields, lists to their
 * elements, and each step extends the place that a fault names. Nothing stops at the first fault,
 * so one run reports them together. A table of the content is loaded and parsed first, then takes
 * the same way.
 */
#include "game/core/tables/TableFields.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/records/Json.h"
#include "engine/base/records/MathFields.h"

namespace fernhill {

namespace {

// Holds the faults of one walk. Check and CheckFields call each other for nested records, and both
// append to the same list.
class Reader {
public:
    void Check(const Value& json, const Kind& kind, const std::string& place)
    {
        using Form = Kind::Form;
        switch (kind.form) {
        case Form::Bool: return Expect(json.GetKind() == Value::Kind::Bool, place, "true or false");
        case Form::Int:
        case Form::UInt:
            // A field with names may be written as a name or as a whole number. Only the name is
            // looked up; a number passes whatever its value.
            return Expect(json.GetKind() == Value::Kind::Int ||
                              (kind.names && json.IsText() && FindName(kind.names(), json.AsText())),
                          place, kind.names ? "one of its names" : "a whole number");
        case Form::Float:
        case Form::Double: return Expect(json.IsNumber(), place, "a number");
        case Form::String: return Expect(json.IsText(), place, "a text");
        case Form::Maybe: return Check(json, *kind.element, place);
        case Form::Record: return CheckFields(json, kind.record(), place);
        case Form::List:
            Expect(json.IsList(), place, "a list");
            // The index becomes part of the place, so a fault in the third entry of "heads" reads
            // like "heads[2].id should be a whole number".
            for (size_t i = 0; i < json.Items().size(); ++i)
                Check(json.Items()[i], *kind.element, place + "[" + ToText(i) + "]");
            return;
        case Form::OneOf:
            // The text's own "$type" decides which description its fields are held against, so an
            // unknown one ends the check of this value.
            if (const auto* entry = kind.oneOf->registry().Find(json["$type"].AsText()))
                return CheckFields(json, *entry->description, place);
            return Expect(false, place, "a known $type");
        case Form::Custom:
            // Custom kinds are told apart by the address of their kind object. Colours are the one
            // custom kind accepted here; others fall through and are reported.
            if (Color color; kind.custom == &CustomKindOf<Color>::kind)
                return Expect(json.IsText() && ParseColor(json.AsText(), color), place, "a colour");
            [[fallthrough]];
        default: return Expect(false, place, "something that a table can hold");
        }
    }

    std::vector<std::string> faults;

private:
    void CheckFields(const Value& json, const Description& record, const std::string& place)
    {
        Expect(json.IsObject(), place, "a record");
        // Walks the members of the text, not those of the record, so a field that the text omits
        // is no fault.
        for (const auto& [name, value] : json.Members()) {
            const Field* field = record.Find(name);
            if (field)
                Check(value, *field->kind, place + "." + name);
            else if (name != "$type")
                faults.push_back(place + " has no field " + name);
        }
    }

    void Expect(bool fits, const std::string& place, const char* what)
    {
        if (!fits)
            faults.push_back(place + " should be " + what);
    }
};

} // namespace

std::vector<std::string> UnreadFields(const Value& json, const Kind& record, const std::string& place)
{
    Reader reader;
    reader.Check(json, record, place);
    return reader.faults;
}

std::vector<std::string> UnreadFields(const std::string& table, const Kind& record)
{
    const Asset<TextAsset> text = GameBundleManager::GetTextAsset(table);
    // A missing table yields a fault of its own, since an empty result would mean that all fields
    // fit.
    return text ? UnreadFields(Value::Parse(text->text), record, table) : std::vector{table + " is missing"};
}

} // namespace fernhill
