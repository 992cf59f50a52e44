/*
 * Checks how described structs become JSON and come back. A macro lists the fields of a type; from
 * that list the library writes, reads and copies, so the tests send an object down several of
 * these paths and compare the text at the end. Types that a plain field list can't express are
 * covered too: live maps that hooks turn into lists, lists of different kinds, and values with
 * their own reading code. Kinds have to be registered before a list of them is read.
 */
#include "engine/base/records/Record.h"

#include "engine/base/errors/Log.h"
#include "engine/base/time/DateTime.h"

#include <gtest/gtest.h>

using namespace fernhill::engine;

namespace {

enum class Mode : uint8_t { Local, Global };
ENUM_NAMES(Mode, Local, Global)

struct Size {
    float x = 0, y = 0;
};
RECORD(Size, x, y)

// Written where a cell is empty, and read as an empty one.
struct Item {
    int groupId = -1;
    std::vector<int64_t> times;

    // -1 is also the default, so an Item made without values counts as absent. The record form
    // writes a null cell as such an Item, and reading one gives nullptr again.
    bool IsAbsent() const { return groupId == -1; }
};
RECORD(Item, groupId, times)

struct Place {
    std::string name = "Town";
    Mode mode = Mode::Global;
};
RECORD(Place, name, mode)

struct Shop : Place {
    int64_t ticks = 0;
    uint64_t seed = 0;
    int8_t level = 0;
    float ratio = 0;
    double price = 2;
    bool open = true;
    DateTime since;
    Size size;
    std::vector<std::vector<int>> rows;
    std::vector<bool> days;
    float corners[2] = {};
    std::vector<std::unique_ptr<Item>> cells;
    std::optional<int> limit;
    OrderedMap<std::string, int> stock;
    OrderedMap<Mode, Size> sizes;
};
RECORD_OF(Shop, Place, FIELD(ticks, "time"), seed, level, ratio, price, open, since, size, rows, days, corners, cells,
          limit, stock, sizes)

Shop FullShop()
{
    Shop shop;
    shop.name = "Bäckerei \"Rose\"";
    // Has no name in ENUM_NAMES, so it is written as the number 9 and read back from it.
    shop.mode = Mode(9); // a newer version's
    // Above 2^53: a trip through double would lose the 1 at the end.
    shop.ticks = 638'000'000'000'000'001;
    shop.seed = UINT64_MAX;
    shop.level = -5;
    shop.ratio = 0.1f;
    shop.price = 3;
    shop.open = true;
    shop.since = DateTime::Of(2026, 12, 26, 9, 16, 30) + TimeSpan{5};
    shop.size = {1e-7f, 16777216};
    shop.rows = {{1, 2}, {}};
    shop.days = {true, false};
    shop.corners[1] = 0.5f;
    shop.cells.push_back(std::make_unique<Item>(Item{3, {1}}));
    shop.cells.push_back(nullptr);
    // Put in before "Apple" to show that the map keeps the order of insertion, not of the
    // alphabet.
    shop.stock["Bread"] = 2;
    shop.stock["Apple"] = 1;
    shop.sizes[Mode::Local] = {1, 2};
    return shop;
}

} // namespace

TEST(Record, IsWrittenInBothFormsAndReadBackExactly)
{
    const std::string start = R"({"name":"Bäckerei \"Rose\"","mode":9,"time":638000000000000001,)"
                              R"("seed":18446744073709551615,"level":-5,"ratio":0.1,"price":3.0,"open":true,)";
    const std::string middle = R"("size":{"x":0.0000001,"y":16777216.0},"rows":[[1,2],[]],"days":[true,false],)"
                               R"("corners":[0.0,0.5],"cells":[{"groupId":3,"times":[1]},)";
    const std::string end = R"(],"limit":null,"stock":{"Bread":2,"Apple":1},"sizes":{"Local":{"x":1.0,"y":2.0}}})";

    // The two forms differ in two places: the date is a tick count here and ISO text in the other,
    // and the null cell is an absent Item here and null there.
    const std::string record = start + R"("since":639338733900000005,)" + middle + R"({"groupId":-1,"times":[]})" + end;
    const std::string object = start + R"("since":"2026-12-26T09:16:30.0000005",)" + middle + "null" + end;

    const Shop shop = FullShop();
    EXPECT_EQ(ToRecordJson(shop), record);
    EXPECT_EQ(ToObjectJson(shop), object);

    for (const std::string& text : {record, object, ToRecordJson(shop, Indent::Pretty)}) {
        const std::optional<Shop> read = FromRecordJson<Shop>(text);
        ASSERT_TRUE(read);
        EXPECT_EQ(ToRecordJson(*read), record);
        ASSERT_EQ(read->cells.size(), 2u);
        EXPECT_EQ(read->cells[1], nullptr);

        Shop fromDocument, copy;
        EXPECT_TRUE(ReadValue(Value::Parse(text), fromDocument));
        fromDocument.seed = UINT64_MAX; // a document holds signed numbers
        // Item sits behind a unique_ptr, so a Shop can't be copied by assignment; CopyValue goes
        // by the description instead.
        CopyValue(KindOf<Shop>, &copy, &fromDocument);
        EXPECT_EQ(ToRecordJson(copy), record);
    }
}

TEST(Record, KeepsItsDefaultsWhereTheTextSaysNothingUseful)
{
    const std::string unchanged = ToRecordJson(Shop{});
    // What doesn't fit a field leaves its default: an unknown name, a wrong type, or a number out
    // of range, such as 200 for int8_t, 1e300 for float, -1 for uint64_t or 300 for an enum of 8
    // bits.
    for (const char* text : {
             "{}",
             R"({"unknown":{"name":"X"},"Name":"X"})",
             R"({"name":5,"mode":"Nowhere","time":"7","level":200,"ratio":1e300,"price":"1","open":1})",
             R"({"seed":-1,"level":1.5,"size":[1,2],"rows":{},"stock":[1],"corners":3,"since":"soon","days":{}})",
             R"({"mode":300,"size":null,"rows":null,"ratio":null,"stock":null,"cells":null,"limit":null})",
         }) {
        EXPECT_EQ(ToRecordJson(*FromRecordJson<Shop>(text)), unchanged) << text;
        Shop fromDocument;
        EXPECT_TRUE(ReadValue(Value::Parse(text), fromDocument));
        EXPECT_EQ(ToRecordJson(fromDocument), unchanged) << text;
    }

    // 3.0 is whole and so goes into an int8_t, null empties a string although a number leaves it
    // alone, and the third corner is dropped because the array holds two.
    const Shop shop = *FromRecordJson<Shop>(R"({"level":3.0,"name":null,"mode":"Local","corners":[1,2,3],"ratio":2})");
    EXPECT_EQ(shop.level, 3);
    EXPECT_EQ(shop.name, "");
    EXPECT_EQ(shop.mode, Mode::Local);
    EXPECT_EQ(shop.corners[1], 2);
    EXPECT_EQ(shop.ratio, 2);

    EXPECT_FALSE(FromRecordJson<Shop>(" \n"));
    EXPECT_FALSE(FromRecordJson<Shop>("null"));
    EXPECT_THROW(FromRecordJson<Shop>("[1]"), JsonError);
    EXPECT_THROW(FromRecordJson<Shop>("{\"name\":"), JsonError);
}

TEST(Record, TimesOfDamagedSavesCanStillBeSubtracted)
{
    const DateTime now = DateTime::Of(2026, 1, 1);
    const Shop late = *FromRecordJson<Shop>(R"({"time":9223372036854775807,"since":9223372036854775807})");
    const Shop early = *FromRecordJson<Shop>(R"({"time":-9223372036854775808,"since":-9223372036854775808})");
    for (const DateTime time : {late.since, DateTime{late.ticks}}) {
        EXPECT_GT(time + TimeSpan::Days(365), now);
        // From the lowest to the highest int64_t it is 2^64 - 1 ticks, which would wrap to -1 in
        // 64 bits; the difference has to stay positive.
        for (const DateTime other : {early.since, DateTime{early.ticks}})
            EXPECT_GT(time - other, TimeSpan());
    }
}

// ---- Hooks: live data that turns into lists to be written, as the grids and maps of saves do ----

namespace {

// A map that is written as two lists, keys and values side by side. When such maps are nested, the
// outer hook has to run first on writing, since it makes the copies whose own hooks fill the inner
// lists, and last on reading, since it copies inner maps that must be complete by then.
template <class T>
struct Keyed {
    std::map<int, T> live;

    void OnBeforeSerialize()
    {
        // Without this a second writing would append the entries again.
        keys.clear(), values.clear();
        for (const auto& [key, value] : live)
            keys.push_back(key), values.push_back(value);
    }
    void OnAfterDeserialize()
    {
        live.clear();
        for (size_t i = 0; i < std::min(keys.size(), values.size()); ++i)
            live[keys[i]] = values[i];
    }

private:
    std::vector<int> keys;
    std::vector<T> values;
    // Stands inside the class, where the private lists can be reached. live isn't listed, so it
    // gets into the text only by way of the hook.
    DESCRIBED(Keyed, void, keys, FIELD(values, "data"))
};

// Keeps a record as text inside a record, so reading it reads another text meanwhile.
struct Letter {
    Keyed<Keyed<int>> pages;
    std::string inner;
    Size stamp;
    void OnAfterDeserialize() { ReadJson(inner, stamp); }
};
RECORD(Letter, inner, pages)

} // namespace

TEST(Record, RunsItsHooksAtEveryLevel)
{
    std::vector<Letter> letters(2);
    letters[0].pages.live[3].live[5] = 50;
    letters[0].inner = R"({"x":4})";
    letters[1].pages.live[1].live[2] = 20;

    const std::string text = ToRecordJson(letters);
    EXPECT_EQ(text, R"([{"inner":"{\"x\":4}","pages":{"keys":[3],"data":[{"keys":[5],"data":[50]}]}},)"
                    R"({"inner":"","pages":{"keys":[1],"data":[{"keys":[2],"data":[20]}]}}])");
    std::vector<Letter> read = *FromRecordJson<std::vector<Letter>>(text);
    std::vector<Letter> copy;
    CopyValue(KindOf<std::vector<Letter>>, &copy, &read);
    // live and stamp aren't described, so a copy made field by field has them only if the hooks
    // run for it too.
    for (std::vector<Letter>* list : {&read, &copy}) {
        ASSERT_EQ(list->size(), 2u);
        EXPECT_EQ((*list)[0].stamp.x, 4);
        EXPECT_EQ((*list)[0].pages.live[3].live[5], 50);
        EXPECT_EQ((*list)[1].pages.live[1].live[2], 20);
    }
}

// ---- Lists of different kinds ----

namespace {

struct Named {
    std::string label;
};
struct Step {
    virtual ~Step() = default;
    float timeOut = 0;
};
RECORD(Step, timeOut)
struct WaitStep : Named, Step { // the base isn't where the object begins
    int seconds = 0;
};
RECORD_OF(WaitStep, Step, seconds, label)
struct EndStep final : Step {};
RECORD_OF(EndStep, Step)
struct SecretStep : Step {};
// Described but left out of RegisterKinds, so it can neither be read nor written in a list of
// steps.
RECORD_OF(SecretStep, Step)

struct Lesson {
    PolyList<Step> steps;
};
RECORD(Lesson, steps)

} // namespace

TEST(Record, HoldsDifferentKindsFromAClosedList)
{
    RegisterKinds<Step, WaitStep, EndStep>();
    RegisterKinds<Step, EndStep>(); // twice does no harm

    std::vector<std::string> log;
    Log::SetSink([&](LogLevel, std::string_view, std::string_view text) { log.emplace_back(text); });
    // Five entries go in and three come out: SecretStep isn't registered and {"x":1} has no $type,
    // so both are left out with a line in the log, while null stays. EndStep shows that $type
    // needn't come first.
    const Lesson lesson = *FromRecordJson<Lesson>(
        R"({"steps":[{"$type":"WaitStep","seconds":3,"label":"a","timeOut":2},{"$type":"SecretStep"},null,{"x":1},)"
        R"({"timeOut":1,"$type":"EndStep"}]})");
    Log::SetSink(nullptr);

    EXPECT_EQ(log.size(), 2u);
    const std::string text = R"({"steps":[{"$type":"WaitStep","timeOut":2.0,"seconds":3,"label":"a"},null,)"
                             R"({"$type":"EndStep","timeOut":1.0}]})";
    EXPECT_EQ(ToRecordJson(lesson), text);
    Lesson copy;
    CopyValue(KindOf<Lesson>, &copy, &lesson);
    EXPECT_EQ(ToRecordJson(copy), text);

    copy.steps.push_back(std::make_unique<SecretStep>());
    EXPECT_THROW(ToRecordJson(copy), GameError);
}

// ---- What other rooms add: values of their own kind ----

namespace {

struct Color {
    int r = 0;
};
RECORD(Color, r)

struct Link {
    int target = 0; // written by name, found in a scene
};
struct Scene : RecordContext {
    std::vector<std::string> names;
};

struct Tree {
    std::string kind = "oak";
    std::unique_ptr<Tree> next;
};
RECORD(Tree, kind, next)

} // namespace

template <>
struct fernhill::engine::TextForm<Color> {
    static std::string Write(const Color& color) { return "#" + std::to_string(color.r); }
    static bool Read(std::string_view text, Color& color)
    {
        // Stores the length, so the result tells that the whole text arrived: "#123" gives 4.
        color.r = int(text.size());
        return text.starts_with('#');
    }
};

namespace {

struct LinkKind final : CustomKind {
    void Write(JsonWriter& out, const void* value) const override { out.Int(static_cast<const Link*>(value)->target); }
    // Turns a name into its place in the scene: "c" is 2 in a, b, c, and an unknown name gives
    // names.size(). The context must be a Scene; the dynamic_cast to a reference throws for
    // another type.
    bool Read(const Value& json, void* value, RecordContext* context) const override
    {
        const auto& names = dynamic_cast<Scene&>(*context).names;
        static_cast<Link*>(value)->target = int(std::find(names.begin(), names.end(), json.AsText()) - names.begin());
        return true;
    }
    void Copy(void* to, const void* from, RecordContext* context) const override
    {
        *static_cast<Link*>(to) = *static_cast<const Link*>(from);
        // The 100 shows that the context came through: target 2 becomes 102.
        if (context)
            static_cast<Link*>(to)->target += 100;
    }
};

} // namespace

template <>
struct fernhill::engine::CustomKindOf<Link> {
    static constexpr LinkKind kind;
};

namespace {

class Picture {
public:
    virtual ~Picture() = default;

protected:
    Color m_color;
    DESCRIBED(Picture, void, FIELD(m_color, "color"))
};
class Button final : public Picture {
public:
    const std::vector<Link>& Links() const { return m_links; }

private:
    std::vector<Link> m_links;
    DESCRIBED(Button, Picture, FIELD(m_links, "links"))
};

} // namespace

TEST(Record, TakesValuesThatOtherRoomsUnderstand)
{
    Scene scene;
    scene.names = {"a", "b", "c"};
    Button button, copy;
    EXPECT_TRUE(ReadValue(Value::Parse(R"({"color":"#123","links":["c","a"]})"), button, &scene));
    EXPECT_EQ(ToRecordJson(button), R"({"color":{"r":4},"links":[2,0]})");

    CopyValue(KindOf<Button>, &copy, &button, &scene);
    EXPECT_EQ(copy.Links().at(0).target, 102);

    // One field alone, as a layout sets it.
    const Field* field = Describe<Button>().Find("color");
    ASSERT_TRUE(field);
    EXPECT_TRUE(ReadValue(Value::Parse(R"({"r":9})"), *field->kind, field->In(&button)));
    EXPECT_EQ(ToObjectJson(button), R"({"color":{"r":9},"links":[2,0]})");
}

TEST(Record, ThatHoldsItselfTooDeepIsRefused)
{
    Tree tree;
    EXPECT_EQ(ToRecordJson(tree), R"({"kind":"oak","next":null})");
    Tree* last = &tree;
    // Makes a chain of MaxJsonDepth + 1 trees, one deeper than a text may go.
    for (int i = 0; i < MaxJsonDepth; ++i)
        last = (last->next = std::make_unique<Tree>()).get();
    EXPECT_THROW(ToObjectJson(tree), GameError);
}

TEST(Record, KnowsItsNamesAsText)
{
    EXPECT_EQ(RecordName<Shop>(), "Shop");
    EXPECT_EQ(EnumName(Mode::Global), "Global");
    EXPECT_EQ(EnumName(Mode(9)), "");
    EXPECT_EQ(EnumFromName<Mode>("Local"), Mode::Local);
    EXPECT_EQ(EnumFromName<Mode>("local"), std::nullopt);
}
