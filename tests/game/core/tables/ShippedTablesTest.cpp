/*
 * Compares the JSON tables that ship with the game with the descriptions of the records they are
 * read into. Checker walks through a JSON value and its Kind side by side and collects faults as
 * text, each with the path to its place, instead of stopping at the first. The test looks up the
 * text of each table in the bundles, hands it to the checker and at the end expects no faults.
 */
#include "engine/base/Json.h"
#include "engine/base/Text.h"
#include "engine/device/Archive.h"
#include "engine/device/Files.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/tables/AllTables.h"
#include "support/Game.h"

#include <gtest/gtest.h>

namespace fernhill::tests {

namespace {

// Finds what a record would silently leave out: misspelt names and values of another kind.
class Checker {
public:
    void Check(const Value& json, const Kind& kind, const std::string& place)
    {
        using Form = Kind::Form;
        switch (kind.form) {
        case Form::Bool: return Expect(json.GetKind() == Value::Kind::Bool, place, "true or false");
        case Form::Int:
        case Form::UInt:
            // An enum has names and may be given as a number or as one of them; a plain number
            // kind has none and takes whole numbers only.
            return Expect(json.GetKind() == Value::Kind::Int ||
                              (kind.names && json.IsText() && FindName(kind.names(), json.AsText())),
                          place, kind.names ? "one of its names" : "a whole number");
        case Form::Float:
        case Form::Double: return Expect(json.IsNumber(), place, "a number");
        case Form::String: return Expect(json.IsText(), place, "a text");
        case Form::Maybe: return Check(json, *kind.element, place);
        case Form::Record: return CheckFields(json, kind.record(), place);
        case Form::List:
            // Expect only notes a fault and doesn't return, so the loop below is also reached with
            // a value that isn't a list.
            Expect(json.IsList(), place, "a list");
            for (size_t i = 0; i < json.Items().size(); ++i)
                Check(json.Items()[i], *kind.element, place + "[" + ToText(i) + "]");
            return;
        case Form::OneOf:
            // The $type chooses the description to compare with; without a known one the fields
            // can't be checked.
            if (const auto* entry = kind.oneOf->registry().Find(json["$type"].AsText()))
                return CheckFields(json, *entry->description, place);
            return Expect(false, place, "a known $type");
        // A form without a case is reported, so that a new one can't pass unchecked.
        default: return Expect(false, place, "something that this test knows");
        }
    }

    std::string faults;

private:
    void CheckFields(const Value& json, const Description& record, const std::string& place)
    {
        Expect(json.IsObject(), place, "a record");
        // Goes by the names in the JSON, not by the fields of the record: a field that is left out
        // is no fault, a name that the record lacks is one. $type is let through, as it belongs to
        // the choice of the record.
        for (const auto& [name, value] : json.Members()) {
            const Field* field = record.Find(name);
            if (field)
                Check(value, *field->kind, place + "." + name);
            else if (name != "$type")
                faults += "\n" + place + " has no field " + name;
        }
    }

    void Expect(bool fits, const std::string& place, const char* what)
    {
        if (!fits)
            faults += "\n" + place + " should be " + what;
    }
};

} // namespace

TEST(ShippedTables, SayOnlyWhatTheirRecordsUnderstand)
{
    const Game game; // its rooms register the kinds that the tables name
    const auto open = [](const char* bundle) { return Archive::Open(Files::ContentFolder() / bundle); };
    const std::shared_ptr<const Archive> bundles[] = {open("datas/gamedatas.bundle"), open("resources.bundle")};

    Checker checker;
    const auto check = [&]<class T>() {
        const std::string name = std::string(RecordName<T>());
        std::string_view text;
        // The first bundle with a text for the table wins, so gamedatas comes before resources.
        for (const auto& bundle : bundles)
            text = text.empty() ? bundle->Text(name + ".json") : text;
        EXPECT_FALSE(text.empty()) << name << " is missing";
        checker.Check(Value::Parse(text), KindOf<T>, name);
    };
    AllTables::ForEach(check);
    TableList<MergeLevel, MergeBagConfig, MergeTask>::ForEach(check);
    // Comparing with an empty text prints all faults of all tables in one failure.
    EXPECT_EQ(checker.faults, "");
}

} // namespace fernhill::tests
