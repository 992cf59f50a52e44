/*
 * Reads, writes and copies values in memory by walking a Kind, which tells how the bytes at an
 * untyped pointer are laid out. Reader fills a value from JSON, Writer sends one to a JsonWriter,
 * and CopyValue goes from value to value without JSON; all three switch on the form and call
 * themselves for nested kinds. Records go through their list of fields, between the hooks
 * beforeWrite and afterRead. Objects of varying type are found in a KindRegistry, by name when
 * reading and by type when writing or copying, so their kinds must be registered first. JSON that
 * doesn't fit mostly leaves the old value and gives false, while malformed text and unregistered
 * objects throw.
 */
#include "engine/base/records/Record.h"

#include "engine/base/errors/Log.h"
#include "engine/base/records/ParsedJson.h"
#include "engine/base/time/DateTime.h"
#include "engine/base/values/Text.h"

#include <algorithm>
#include <charconv>
#include <cstring>

namespace fernhill::engine {
namespace {

using Form = Kind::Form;
using simdjson::dom::element;

// ---- Two sources, one reader: a parsed text, and a document ----

class TextNode {
public:
    explicit TextNode(element json) : m_json(json) {}

    bool IsNone() const { return m_json.is_null(); }
    // simdjson returns an error code that is zero on success, hence the negation. A failed Get
    // leaves `value` as it was, so a caller can try one type after another.
    bool Get(bool& value) const { return !m_json.get(value); }
    bool Get(int64_t& value) const { return !m_json.get(value); }
    bool Get(uint64_t& value) const { return !m_json.get(value); }
    bool Get(double& value) const { return !m_json.get(value); }
    bool Get(std::string_view& value) const { return !m_json.get(value); }
    Value Document() const { return ToValue(m_json); }

    // False for anything but a list. Calls `size` first.
    template <class Size, class Visit>
    bool EachItem(Size size, Visit visit) const
    {
        simdjson::dom::array items;
        if (m_json.get(items))
            return false;
        // The size goes out before the first visit, because ReadList must make room for the items
        // before it can fill them in place.
        size(items.size());
        for (const element item : items)
            visit(TextNode(item));
        return true;
    }

    template <class Visit>
    bool EachMember(Visit visit) const
    {
        simdjson::dom::object members;
        if (m_json.get(members))
            return false;
        for (const auto [name, value] : members)
            visit(name, TextNode(value));
        return true;
    }

private:
    element m_json;
};

// Offers the same calls as TextNode, so that Reader can be compiled for either. It holds a
// reference, so the Value must outlive the node.
class ValueNode {
public:
    explicit ValueNode(const Value& json) : m_json(json) {}

    bool IsNone() const { return m_json.IsNone(); }
    bool Get(bool& value) const { return Give(m_json.GetKind() == Value::Kind::Bool, m_json.AsBool(), value); }
    bool Get(int64_t& value) const { return Give(m_json.GetKind() == Value::Kind::Int, m_json.AsInt64(), value); }
    bool Get(uint64_t&) const { return false; } // a document holds signed numbers
    bool Get(double& value) const { return Give(m_json.IsNumber(), m_json.AsDouble(), value); }
    bool Get(std::string_view& value) const
    {
        const std::string* text = m_json.TextOrNull();
        return text && Give(true, std::string_view(*text), value);
    }
    const Value& Document() const { return m_json; }

    template <class Size, class Visit>
    bool EachItem(Size size, Visit visit) const
    {
        if (!m_json.IsList())
            return false;
        // As in TextNode, the size comes before the first item; an empty list still calls `size`,
        // with 0, and that is what empties the target.
        size(m_json.Items().size());
        for (const Value& item : m_json.Items())
            visit(ValueNode(item));
        return true;
    }

    template <class Visit>
    bool EachMember(Visit visit) const
    {
        for (const auto& [name, value] : m_json.Members())
            visit(std::string_view(name), ValueNode(value));
        // An object without members still gives true, so an empty object counts as read.
        return m_json.IsObject();
    }

private:
    // Stores `from` only if the kind fits. The argument is worked out before the test, so AsBool,
    // AsInt64 and AsDouble are also called on values of another kind.
    template <class T>
    static bool Give(bool fits, T from, T& to)
    {
        if (fits)
            to = from;
        return fits;
    }

    const Value& m_json;
};

// ---- Whole numbers of any width ----

template <class Number>
int64_t Load(const void* value)
{
    Number number; // the field may be an enum, so its bytes are copied
    std::memcpy(&number, value, sizeof(number));
    return int64_t(number);
}

// An unsigned number of 64 bits comes as the signed one with the same bits.
int64_t LoadInt(const Kind& kind, const void* value)
{
    // The sign decides how a narrow number is widened: the byte 0xFF becomes -1 for Form::Int and
    // 255 for Form::UInt.
    const bool isSigned = kind.form == Form::Int;
    switch (kind.size) {
    case 1: return isSigned ? Load<int8_t>(value) : Load<uint8_t>(value);
    case 2: return isSigned ? Load<int16_t>(value) : Load<uint16_t>(value);
    case 4: return isSigned ? Load<int32_t>(value) : Load<uint32_t>(value);
    default: return Load<int64_t>(value);
    }
}

// Numbers of 64 bits are mostly ticks of time. Those of damaged saves and replies are limited to 12,000 years, so that
// two can be added or subtracted without an overflow.
int64_t LimitTicks(int64_t number)
{
    // Twice this limit is 8e18, still below the largest int64_t of about 9.22e18, so a sum or
    // difference of two limited numbers fits.
    constexpr int64_t Most = 4'000'000'000'000'000'000;
    return std::clamp(number, -Most, Most);
}

// False, and nothing stored, when the number doesn't fit.
bool StoreInt(const Kind& kind, int64_t number, void* value)
{
    // Signed numbers of 64 bits are limited instead of refused: 9e18 is stored as 4e18. Unsigned
    // and narrower ones skip this and must fit as they are.
    if (kind.form == Form::Int && kind.size == sizeof(number))
        number = LimitTicks(number);
    // Shifting the unused high bits out and back shows whether the number survives in its width.
    // For one byte `unused` is 56: 200 comes back as -56 when signed and is refused, but stays 200
    // when unsigned.
    const int unused = 64 - 8 * kind.size;
    const bool isSigned = kind.form == Form::Int;
    const int64_t kept =
        isSigned ? int64_t(uint64_t(number) << unused) >> unused : int64_t(uint64_t(number) << unused >> unused);
    // The test for a negative number is needed for unsigned fields of 64 bits, where nothing is
    // shifted out and -1 would come back unchanged.
    if (kept != number || (!isSigned && number < 0))
        return false;
    // Copies the first `size` bytes of the number, which are its low ones on a little-endian
    // machine.
    std::memcpy(value, &number, kind.size);
    return true;
}

// Fails for a kind without names and for a name that isn't among them. The entry's number still
// passes the range check of StoreInt.
bool StoreName(const Kind& kind, std::string_view name, void* value)
{
    const EnumEntry* entry = kind.names ? FindName(kind.names(), name) : nullptr;
    return entry && StoreInt(kind, entry->value, value);
}

// Takes the numbers above the largest int64_t, which StoreInt can't be given. Only an unsigned
// field of 64 bits has room for them.
bool StoreUInt64(const Kind& kind, uint64_t number, void* value)
{
    if (kind.form != Form::UInt || kind.size != 8)
        return false;
    std::memcpy(value, &number, sizeof(number));
    return true;
}

// The counterpart of KeyFromText. A number that has a name is written as the name, any other as
// digits, so a key survives even if its enum has no entry for it.
std::string KeyToText(const Kind& kind, const void* key)
{
    switch (kind.form) {
    case Form::String: return *static_cast<const std::string*>(key);
    case Form::Int:
    case Form::UInt: {
        const int64_t number = LoadInt(kind, key);
        if (const std::string_view name = kind.names ? NameOf(kind.names(), number) : std::string_view(); !name.empty())
            return std::string(name);
        // LoadInt gave the bits as a signed number. The cast back turns -1 into
        // 18446744073709551615 for an unsigned key of 64 bits.
        return kind.form == Form::Int ? std::to_string(number) : std::to_string(uint64_t(number));
    }
    default:
        if (kind.text)
            return kind.text->write(key);
        throw GameError("The keys of a map in a record have no form as text");
    }
}

// Tells whether a record can itself say that it stands for nothing. ReadMaybe and WriteMaybe must
// both ask this, or a missing record would not come back as missing.
bool CanBeAbsent(const Kind& kind)
{
    return kind.form == Form::Record && kind.record().Hooks().isAbsent;
}

// ---- Reading ----

template <class Node>
class Reader {
public:
    // The context may be null, as it is from ReadJson. Reader doesn't look into it and just hands
    // it to custom kinds.
    explicit Reader(RecordContext* context) : m_context(context) {}

    // False when the JSON is of another kind; the value then keeps what it had.
    bool Read(Node json, const Kind& kind, void* value)
    {
        switch (kind.form) {
        case Form::Bool: return json.Get(*static_cast<bool*>(value));
        case Form::Int:
        case Form::UInt: return ReadWhole(json, kind, value);
        case Form::Float: {
            double number;
            // The check is made on the narrowed number: 1e39 is a fine double but has no finite
            // float, so it is refused and the field keeps its value.
            if (!json.Get(number) || !std::isfinite(float(number)))
                return false;
            *static_cast<float*>(value) = float(number);
            return true;
        }
        case Form::Double: return json.Get(*static_cast<double*>(value));
        case Form::String: return ReadString(json, *static_cast<std::string*>(value));
        case Form::DateTime: return ReadDate(json, *static_cast<DateTime*>(value));
        case Form::Record: return ReadRecord(json, kind, value);
        case Form::Text: return ReadText(json, kind, value);
        case Form::List: return ReadList(json, kind, value);
        case Form::BoolList: return ReadBools(json, *static_cast<std::vector<bool>*>(value));
        case Form::Map: return ReadMap(json, kind, value);
        case Form::Maybe: return ReadMaybe(json, kind, value);
        case Form::OneOf: return ReadOneOf(json, *kind.oneOf, value);
        case Form::Custom: return kind.custom->Read(json.Document(), value, m_context);
        }
        return false;
    }

private:
    // Tries the types from the strictest to the loosest: signed, unsigned, real, then the name of
    // an enum entry. The first type that the JSON has decides, so a number out of range is not
    // tried again as something else.
    bool ReadWhole(Node json, const Kind& kind, void* value)
    {
        int64_t number;
        if (json.Get(number))
            return StoreInt(kind, number, value);
        // Reached by a whole number only if it is too large for int64_t.
        uint64_t large;
        if (json.Get(large))
            return StoreUInt64(kind, large, value);
        double real;
        if (json.Get(real)) // some tools write 3.0 for 3
            return std::abs(real) < 9.2e18 && real == std::trunc(real) && StoreInt(kind, int64_t(real), value);
        std::string_view name;
        return json.Get(name) && StoreName(kind, name, value);
    }

    // A null reads as an empty string: Get fails, IsNone lets it pass, and `text` is still empty.
    bool ReadString(Node json, std::string& value)
    {
        std::string_view text;
        if (!json.Get(text) && !json.IsNone())
            return false;
        value = text;
        return true;
    }

    // Takes both forms that WriteDate can choose between, a number of ticks or a text. Ticks are
    // limited here because they don't pass through StoreInt.
    bool ReadDate(Node json, DateTime& value)
    {
        std::string_view text;
        if (json.Get(value.ticks))
            return value.ticks = LimitTicks(value.ticks), true;
        return json.Get(text) && DateTime::TryParse(text, value);
    }

    bool ReadText(Node json, const Kind& kind, void* value)
    {
        std::string_view text;
        return json.Get(text) && kind.text->read(text, value);
    }

    // An object is read field by field. Anything else gets a second chance as text, if the record
    // has a text form.
    bool ReadRecord(Node json, const Kind& kind, void* value)
    {
        return ReadFields(json, kind.record(), value) || (kind.text && ReadText(json, kind, value));
    }

    // Whether a single member fits is not passed on: a field whose JSON is of another kind keeps
    // its value, and the record still counts as read. Unknown members are skipped, and fields
    // without a member stay untouched.
    bool ReadFields(Node json, const Description& record, void* value)
    {
        const std::span<const Field> fields = record.Fields();
        size_t next = 0; // members mostly come in the order of the fields
        const bool isObject = json.EachMember([&](std::string_view name, Node member) {
            // Tries the expected field before searching by name. With fields a, b, c and members
            // a, c, the first hits at 0, then c differs from b, Find gives index 2, and `next`
            // becomes 3, where the size check keeps the guess inside the span.
            const Field* field = next < fields.size() && fields[next].name == name ? &fields[next] : record.Find(name);
            if (!field)
                return;
            Read(member, *field->kind, field->In(value));
            next = size_t(field - fields.data()) + 1;
        });
        // Runs after the last member, so the hook sees the whole record. It is left out if the
        // JSON was no object.
        if (isObject && record.Hooks().afterRead)
            record.Hooks().afterRead(value);
        return isObject;
    }

    // Resizes the list to the size of the JSON, then reads each item into its place. JSON that is
    // neither a list nor null never calls `renew`, so the list keeps its items.
    bool ReadList(Node json, const Kind& kind, void* value)
    {
        const ListAccess& list = *kind.list;
        const bool dropsUnknown = list.drop && kind.element->form == Form::OneOf;
        size_t count = 0, read = 0;
        char* items = nullptr;
        const auto renew = [&](size_t size) {
            count = size;
            items = static_cast<char*>(list.renew(value, count));
        };
        const bool isList = json.EachItem(renew, [&](Node item) {
            // An item that doesn't fit normally still uses up its place, so later items keep their
            // positions. In a list that drops unknown objects `read` stays, and the next item
            // takes the same place.
            if (read < count && (Read(item, *kind.element, items + read * list.stride) || !dropsUnknown))
                ++read;
        });
        // Places left unfilled lie at the end. Of three items with an unknown one in the middle,
        // `read` ends at 2 and `count` is 3, so `drop` is called once.
        if (dropsUnknown) {
            for (; read < count; --count)
                list.drop(value);
        }
        if (!isList && json.IsNone())
            renew(0);
        return isList || json.IsNone();
    }

    // std::vector<bool> packs its flags into bits and has no address for each, so ReadList can't
    // fill it. An item that isn't a bool becomes false and keeps its position.
    bool ReadBools(Node json, std::vector<bool>& value)
    {
        const auto add = [&](Node item) {
            bool flag = false;
            item.Get(flag);
            value.push_back(flag);
        };
        const bool isList = json.EachItem([&](size_t) { value.clear(); }, add);
        if (!isList && json.IsNone())
            value.clear();
        return isList || json.IsNone();
    }

    bool ReadMap(Node json, const Kind& kind, void* value)
    {
        // The map is cleared at the first member, or afterwards for an empty object or a null.
        // JSON of another kind therefore leaves the entries alone, and the flag keeps later
        // members from wiping earlier ones.
        bool cleared = false;
        const auto clear = [&] {
            if (!std::exchange(cleared, true))
                kind.map->clear(value);
        };
        const bool isObject = json.EachMember([&](std::string_view name, Node member) {
            clear();
            // A null from `put` means there is no place for this key, and the member is skipped.
            // An entry whose value doesn't fit stays in the map as `put` made it.
            if (void* entry = kind.map->put(value, name))
                Read(member, *kind.element, entry);
        });
        if (isObject || json.IsNone())
            clear();
        return isObject || json.IsNone();
    }

    bool ReadMaybe(Node json, const Kind& kind, void* value)
    {
        if (json.IsNone()) {
            kind.maybe->reset(value);
            return true;
        }
        // An object that the constructor has created keeps the fields that the text lacks, like any nested record.
        void* held = const_cast<void*>(kind.maybe->get(value));
        // Remembered because a failed read must undo only what was made here; a value that was
        // already held stays.
        const bool isNew = !held;
        if (isNew)
            held = kind.maybe->make(value);
        const bool fits = Read(json, *kind.element, held);
        // Also empties the holder when the record that was read calls itself absent, which undoes
        // the default record that WriteMaybe writes for a missing one.
        if ((isNew && !fits) || (fits && CanBeAbsent(*kind.element) && kind.element->record().Hooks().isAbsent(held)))
            kind.maybe->reset(value);
        return fits;
    }

    bool ReadOneOf(Node json, const OneOfAccess& access, void* value)
    {
        if (json.IsNone()) {
            access.set(value, nullptr);
            return true;
        }
        std::string_view type;
        // "$type" may stand anywhere among the members, so a first pass looks for it before an
        // object can be created. ReadFields then goes through the members again.
        json.EachMember([&](std::string_view name, Node member) {
            if (name == "$type")
                member.Get(type);
        });
        const KindRegistry::Entry* entry = access.registry().Find(type);
        // The holder is not touched for an unknown kind. ReadList relies on the false to reuse the
        // place.
        if (!entry) {
            Log::Warning("Records", "Left out an entry of the unknown kind \"" + std::string(type) + "\"");
            return false;
        }
        void* object = entry->create();
        // The object is handed over before its fields are read, so `set` must leave it at the same
        // address. `whole` gives the pointer from which the fields' offsets count.
        access.set(value, object);
        return ReadFields(json, *entry->description, entry->whole(object));
    }

    RecordContext* m_context;
};

// ---- Writing ----

class Writer {
public:
    Writer(JsonWriter& out, JsonForm form) : m_out(out), m_form(form) {}

    // Must give each form a shape that Reader takes back for the same form, so a change here
    // usually needs one in Read.
    void Write(const Kind& kind, const void* value)
    {
        switch (kind.form) {
        case Form::Bool: return m_out.Bool(*static_cast<const bool*>(value));
        case Form::Int: return m_out.Int(LoadInt(kind, value));
        case Form::UInt: return m_out.UInt(uint64_t(LoadInt(kind, value)));
        case Form::Float: return m_out.Float(*static_cast<const float*>(value));
        case Form::Double: return m_out.Double(*static_cast<const double*>(value));
        case Form::String: return m_out.Text(*static_cast<const std::string*>(value));
        case Form::DateTime: return WriteDate(*static_cast<const DateTime*>(value));
        case Form::Record:
            m_out.BeginObject();
            WriteFields(kind.record(), value);
            return m_out.EndObject();
        case Form::Text: return m_out.Text(kind.text->write(value));
        case Form::List: return WriteList(kind, value);
        case Form::BoolList:
            m_out.BeginList();
            for (const bool flag : *static_cast<const std::vector<bool>*>(value))
                m_out.Bool(flag);
            return m_out.EndList();
        case Form::Map: return WriteMap(kind, value);
        case Form::Maybe: return WriteMaybe(kind, value);
        case Form::OneOf: return WriteOneOf(*kind.oneOf, value);
        case Form::Custom: return kind.custom->Write(m_out, value);
        }
    }

private:
    void WriteFields(const Description& record, const void* value)
    {
        // The hook fills fields that only the written form uses, so it needs a mutable record.
        if (record.Hooks().beforeWrite)
            record.Hooks().beforeWrite(const_cast<void*>(value));
        // Fields are written even if they hold defaults, and in the order of the description,
        // which is the order that ReadFields guesses first.
        for (const Field& field : record.Fields()) {
            m_out.Name(field.name);
            Write(*field.kind, field.In(value));
        }
    }

    void WriteDate(DateTime date)
    {
        if (m_form == JsonForm::Record)
            return m_out.Int(date.ticks);
        std::string text = date.ToString();
        std::replace(text.begin(), text.end(), ' ', 'T');
        // Adding a whole second keeps the leading zeros. If a second had 1000 ticks, a fraction of
        // 45 would give 1045, and without its first digit "045". A date on a full second gets no
        // fraction.
        if (const int64_t fraction = date.ticks % TimeSpan::TicksPerSecond)
            text += "." + std::to_string(TimeSpan::TicksPerSecond + fraction).substr(1);
        m_out.Text(text);
    }

    void WriteList(const Kind& kind, const void* value)
    {
        size_t count = 0;
        const char* item = static_cast<const char*>(kind.list->view(value, count));
        m_out.BeginList();
        for (; count > 0; --count, item += kind.list->stride)
            Write(*kind.element, item);
        m_out.EndList();
    }

    void WriteMap(const Kind& kind, const void* value)
    {
        // The callback captures nothing, so the writer and the kind travel through its context
        // pointer. `entries` lives on the stack, so `each` must be done with it when it returns.
        struct Entries {
            Writer* writer;
            const Kind* kind;
        } entries{this, &kind};
        m_out.BeginObject();
        kind.map->each(value, &entries, [](void* context, const void* key, const void* entry) {
            const Entries& entries = *static_cast<Entries*>(context);
            entries.writer->m_out.Name(KeyToText(*entries.kind->map->key, key));
            entries.writer->Write(*entries.kind->element, entry);
        });
        m_out.EndObject();
    }

    void WriteMaybe(const Kind& kind, const void* value)
    {
        if (const void* held = kind.maybe->get(value))
            return Write(*kind.element, held);

        // A missing value becomes null, except for a record that can call itself absent: outside
        // JsonForm::Object it is written as a default record, which ReadMaybe checks with
        // isAbsent.
        if (m_form == JsonForm::Object || !CanBeAbsent(*kind.element))
            return m_out.None();
        struct Default {
            Writer* writer;
            const Kind* kind;
        } context{this, kind.element};
        kind.maybe->withDefault(&context, [](void* context, void* record) {
            const Default& self = *static_cast<Default*>(context);
            self.writer->Write(*self.kind, record);
        });
    }

    void WriteOneOf(const OneOfAccess& access, const void* value)
    {
        const void* object = access.get(value);
        if (!object)
            return m_out.None();
        // Looked up before the object is begun, so an unregistered kind throws without leaving a
        // half-written object behind.
        const KindRegistry::Entry& entry = access.registry().Of(access.type(object));
        m_out.BeginObject();
        m_out.Name("$type");
        m_out.Text(entry.description->Name());
        WriteFields(*entry.description, entry.whole(const_cast<void*>(object)));
        m_out.EndObject();
    }

    JsonWriter& m_out;
    JsonForm m_form;
};

// Runs the hooks as if the record were written and read again, so fields that beforeWrite fills
// are up to date when copied and afterRead can rebuild the rest. The source can therefore change,
// although it is passed as const. Nested records run their own hooks before afterRead runs here.
void CopyFields(const Description& record, void* to, const void* from, RecordContext* context)
{
    if (record.Hooks().beforeWrite)
        record.Hooks().beforeWrite(const_cast<void*>(from));
    for (const Field& field : record.Fields())
        CopyValue(*field.kind, field.In(to), field.In(from), context);
    if (record.Hooks().afterRead)
        record.Hooks().afterRead(to);
}

} // namespace

// ---- Copying ----

void CopyValue(const Kind& kind, void* to, const void* from, RecordContext* context)
{
    // The bytes of numbers are copied as they are, without the limit on ticks that reading
    // applies.
    switch (kind.form) {
    case Form::Bool: std::memcpy(to, from, sizeof(bool)); break;
    case Form::Int:
    case Form::UInt: std::memcpy(to, from, kind.size); break;
    case Form::Float: std::memcpy(to, from, sizeof(float)); break;
    case Form::Double: std::memcpy(to, from, sizeof(double)); break;
    case Form::String: *static_cast<std::string*>(to) = *static_cast<const std::string*>(from); break;
    case Form::DateTime: *static_cast<DateTime*>(to) = *static_cast<const DateTime*>(from); break;
    case Form::Record: CopyFields(kind.record(), to, from, context); break;
    case Form::Text: kind.text->copy(to, from); break;
    case Form::BoolList: *static_cast<std::vector<bool>*>(to) = *static_cast<const std::vector<bool>*>(from); break;
    case Form::List: {
        size_t count = 0;
        const char* source = static_cast<const char*>(kind.list->view(from, count));
        // `renew` gives the target as many items as the source, and each is then overwritten in
        // place. Both lists share one kind, so one stride serves for both.
        char* target = static_cast<char*>(kind.list->renew(to, count));
        for (size_t i = 0; i < count; ++i)
            CopyValue(*kind.element, target + i * kind.list->stride, source + i * kind.list->stride, context);
        break;
    }
    case Form::Map: {
        struct Entries {
            const Kind* kind;
            void* to;
            RecordContext* context;
        } entries{&kind, to, context};
        // The target is emptied before the source is walked, so the two must be different maps.
        kind.map->clear(to);
        kind.map->each(from, &entries, [](void* context, const void* key, const void* value) {
            const Entries& entries = *static_cast<Entries*>(context);
            // `put` takes its key as text, so even a copy in memory turns each key into text
            // first. Keys without a text form make KeyToText throw.
            if (void* copy = entries.kind->map->put(entries.to, KeyToText(*entries.kind->map->key, key)))
                CopyValue(*entries.kind->element, copy, value, entries.context);
        });
        break;
    }
    case Form::Maybe:
        if (const void* held = kind.maybe->get(from))
            CopyValue(*kind.element, kind.maybe->make(to), held, context);
        else
            kind.maybe->reset(to);
        break;
    case Form::OneOf: {
        const void* object = kind.oneOf->get(from);
        if (!object) {
            kind.oneOf->set(to, nullptr);
            break;
        }
        // The registry is asked with the type of the object itself, so the copy gets the same
        // registered kind as the source. An unregistered one throws before the target is changed.
        const KindRegistry::Entry& entry = kind.oneOf->registry().Of(kind.oneOf->type(object));
        void* copy = entry.create();
        kind.oneOf->set(to, copy);
        CopyFields(*entry.description, entry.whole(copy), entry.whole(const_cast<void*>(object)), context);
        break;
    }
    case Form::Custom: kind.custom->Copy(to, from, context); break;
    }
}

// ---- The front ----

void WriteValue(JsonWriter& out, const Kind& kind, const void* value, JsonForm form)
{
    Writer(out, form).Write(kind, value);
}

// Reads from a document already in memory. False means that the JSON as a whole was of another
// kind; members inside it that didn't fit are not reported.
bool ReadValue(const Value& json, const Kind& kind, void* value, RecordContext* context)
{
    return Reader<ValueNode>(context).Read(ValueNode(json), kind, value);
}

std::string WriteJson(const Kind& kind, const void* value, JsonForm form, Indent indent)
{
    JsonWriter out(indent);
    WriteValue(out, kind, value, form);
    return out.Take();
}

// Gives false, with the value untouched, for a blank text or a bare null. Malformed text, or a
// root that doesn't fit the kind, throws a JsonError.
bool ReadJson(std::string_view text, const Kind& kind, void* value)
{
    if (IsBlank(text))
        return false;
    // Must stay alive until the reading is done, because the nodes and the string views taken from
    // them point into it.
    const ParsedJson json(text);
    if (json.Root().is_null())
        return false;
    // There is no context here, so custom kinds read from text must cope with a null one.
    if (!Reader<TextNode>(nullptr).Read(TextNode(json.Root()), kind, value)) {
        const std::string expected = kind.form == Form::Record ? std::string(kind.record().Name()) : "list or map";
        throw JsonError("The JSON text holds no " + expected, 1, 1);
    }
    return true;
}

// Tries digits before names. A number that parses but doesn't fit fails at once: "300" for a key
// of one byte is not looked up as a name.
bool KeyFromText(const Kind& kind, std::string_view text, void* key)
{
    if (kind.form == Form::String) {
        *static_cast<std::string*>(key) = text;
        return true;
    }
    if (kind.form == Form::Int || kind.form == Form::UInt) {
        if (const std::optional<int64_t> number = ParseInt64(text))
            return StoreInt(kind, *number, key);
        uint64_t large;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), large);
        // The whole text must have been used up. "18446744073709551615" counts as a number, while
        // "12ab" stops after two digits and is looked up as a name.
        const bool isLarge = error == std::errc() && end == text.data() + text.size();
        return isLarge ? StoreUInt64(kind, large, key) : StoreName(kind, text, key);
    }
    return kind.text && kind.text->read(text, key);
}

// An empty view means that the number has no name, and KeyToText then writes digits. If several
// entries share a number, the first one gives the name.
std::string_view NameOf(std::span<const EnumEntry> names, int64_t value)
{
    const auto found = std::find_if(names.begin(), names.end(), [&](const EnumEntry& e) { return e.value == value; });
    return found == names.end() ? std::string_view() : found->name;
}

// The match is exact, including upper and lower case. The pointer leads into the table itself, so
// it lasts as long as the table does.
const EnumEntry* FindName(std::span<const EnumEntry> names, std::string_view name)
{
    const auto found = std::find_if(names.begin(), names.end(), [&](const EnumEntry& e) { return e.name == name; });
    return found == names.end() ? nullptr : &*found;
}

// ---- Descriptions ----

Description::Description(std::string_view name, std::span<const Field> fields, RecordHooks hooks,
                         const Description& base, size_t baseOffset)
    : m_name(name), m_hooks(hooks)
{
    // The base's fields come first, followed by the record's own. Their offsets count from the
    // start of the base, so the copies are shifted: a field at 8 in a base that lies at 16 ends up
    // at 24. The base's own description stays as it was.
    const size_t inherited = base.Fields().size();
    Field* all = new Field[inherited + fields.size()]; // lives as long as the type: to the program's end
    std::copy(fields.begin(), fields.end(), std::copy(base.Fields().begin(), base.Fields().end(), all));
    for (size_t i = 0; i < inherited; ++i)
        all[i].offset += baseOffset;
    m_fields = {all, inherited + fields.size()};
}

// Returns a pointer into m_fields and not to a copy; ReadFields subtracts the start of the span
// from it to get the index. If a base and its record share a field name, the base's field is
// found.
const Field* Description::Find(std::string_view name) const
{
    const auto found = std::find_if(m_fields.begin(), m_fields.end(), [&](const Field& f) { return f.name == name; });
    return found == m_fields.end() ? nullptr : &*found;
}

// Adding the same type under the same name again does nothing, so registering twice does no harm.
// Two types with one name throw, since "$type" could not tell them apart.
void KindRegistry::Add(const Entry& entry)
{
    const Entry* same = Find(entry.description->Name());
    if (same && same->type != entry.type)
        throw GameError("Two kinds are called \"" + std::string(entry.description->Name()) + "\"");
    if (!same)
        m_entries.push_back(entry);
}

const KindRegistry::Entry* KindRegistry::Find(std::string_view name) const
{
    const auto found =
        std::find_if(m_entries.begin(), m_entries.end(), [&](const Entry& e) { return e.description->Name() == name; });
    return found == m_entries.end() ? nullptr : &*found;
}

// Throws where Find gives null: an unknown name can come from the data and is skipped, but an
// unregistered object in memory could be neither written nor copied.
const KindRegistry::Entry& KindRegistry::Of(std::type_index type) const
{
    const auto found = std::find_if(m_entries.begin(), m_entries.end(), [&](const Entry& e) { return e.type == type; });
    if (found == m_entries.end())
        throw GameError("A record holds an object whose kind was not registered with RegisterKinds");
    return *found;
}

} // namespace fernhill::engine
