#include "content/Motions.h"

#include "ui/animation/Agile.h"

namespace fernhill::content {

using engine::Value;

namespace {

// What a step can do, and which record does it. Whatever isn't given is as at rest.
struct Way {
    std::string_view name;
    const char *table, *use, *kindField;
    int kind;
    const char *from, *to;
};
constexpr const char *Nothing = "0", *Same = "1", *White = "\"#ffffff\"";
constexpr const char *Shaken = "[10, 90]", *Sprung = "[10, 1]"; // how often in a second, and how loosely
constexpr Way Ways[] = {
    {"move", "TweenerPos", "usePos", "posType", int(MoveType::MoveToRelativePos), Nothing, Nothing},
    {"place", "TweenerPos", "usePos", "posType", int(MoveType::MoveToXYZ), Nothing, Nothing},
    {"fly", "TweenerPos", "usePos", "posType", int(MoveType::MoveToTarget), Nothing, Nothing},
    {"shake", "TweenerPos", "usePos", "posType", int(MoveType::MoveToShake), Shaken, Nothing},
    {"scale", "TweenerScale", "useScale", "scaleType", int(ScaleType::ScaleToAbsoluteValue), Same, Same},
    {"grow", "TweenerScale", "useScale", "scaleType", int(ScaleType::ScaleToRelativeValue), Same, Same},
    {"bump", "TweenerScale", "useScale", "scaleType", int(ScaleType::ScaleToPunch), Sprung, Nothing},
    {"angle", "TweenerRotate", "useRotation", "rotateType", int(RotateType::RotateToAbsoluteValue), Nothing, Nothing},
    {"turn", "TweenerRotate", "useRotation", "rotateType", int(RotateType::RotateToRelativeValue), Nothing, Nothing},
    {"wiggle", "TweenerRotate", "useRotation", "rotateType", int(RotateType::RotateToPunch), Sprung, Nothing},
    {"fade", "TweenerAlpha", "useAlpha", nullptr, 0, Same, Same},
    {"color", "TweenerColor", "useColor", nullptr, 0, White, White},
};

// The keys of a curve through enough places of the ease. "Wave" goes there and back.
Value CurveOf(const Source& source)
{
    if (source.text == "Wave")
        return Value::Parse(R"([{"time": 0}, {"time": 0.5, "value": 1}, {"time": 1}])");
    const auto ease = EnumFromName<Ease>(source.text);
    if (!ease)
        source.Fail("there is no ease '" + source.text + "'");

    constexpr float Near = 1e-3f, Tolerance = 2e-3f;
    std::vector<CurveKey> keys;
    float worst = 1;
    for (int pieces = 1; worst > Tolerance && pieces <= 32; pieces *= 2) {
        keys.clear();
        for (int i = 0; i <= pieces; ++i) {
            const float t = float(i) / float(pieces), here = Evaluate(*ease, t);
            keys.push_back(
                {t, here, (here - Evaluate(*ease, t - Near)) / Near, (Evaluate(*ease, t + Near) - here) / Near});
        }
        worst = 0;
        for (float t = 0; t <= 1; t += 1 / 256.0f)
            worst = std::max(worst, std::abs(Evaluate(keys, t) - Evaluate(*ease, t)));
    }
    return Value::Parse(ToRecordJson(keys));
}

Value NumberOf(const Source& source)
{
    Value number = source.ToValue();
    if (!number.IsNumber())
        source.Fail("'" + source.text + "' is no number");
    return number;
}

// A number, a list of them or a colour.
Value EndOf(const Source& source, const Way& way)
{
    if (way.use == std::string_view("useColor")) {
        Source holder; // colours are known by the name of their member
        holder.kind = Source::Kind::Map;
        holder.members = {{"color", source}};
        return holder.ToValue()["color"];
    }
    if (source.kind != Source::Kind::List) {
        const Value number = NumberOf(source);
        return way.use == std::string_view("useRotation") ? Value::List({0, 0, number}) : number;
    }
    source.ToNumbers(source.items.size());
    return source.ToValue();
}

} // namespace

Motions::Motions(const std::filesystem::path& folder, Names& names) : m_names(names)
{
    for (const char* table :
         {"TweenerPos", "TweenerScale", "TweenerRotate", "TweenerAlpha", "TweenerColor", "WindowSchema", "Agile"})
        (m_tables[table] = Value::Object()).Set("values", Value::List());

    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".yaml")
            files.push_back(entry.path());
    }
    std::sort(files.begin(), files.end());
    for (const auto& file : files) {
        for (const auto& [section, source] : Source::Read(file).members) {
            if (section != "motions" && section != "windows")
                source.Fail("'" + section + "' is neither motions nor windows");
            for (const auto& [name, value] : source.members)
                section == "motions" ? AddMotion(name, value) : AddWindow(name, value);
        }
    }
}

void Motions::AddMotion(const std::string& name, const Source& source)
{
    if (!m_names.Add("motion", name))
        source.Fail("the motion '" + name + "' is there already");
    Value steps = Value::List();
    if (source.kind == Source::Kind::Map)
        steps.Add(Step(name, source));
    for (const Source& step : source.items) {
        if (step.Find("loop") && &step != &source.items.back())
            step.Fail("nothing can follow a step that loops");
        steps.Add(Step(name + "/" + std::to_string(steps.Size() + 1), step));
    }

    Value agile = Value::Object();
    agile.Set("Name", name);
    agile.Set("Id", name);
    agile.Set("datas", std::move(steps));
    Add("Agile", std::move(agile));
}

Value Motions::Step(const std::string& name, const Source& source)
{
    Value step = Value::Object();
    step.Set("name", name);
    for (const auto& [key, value] : source.members) {
        if (key == "clip") {
            m_names.Expect("clip", value);
            step.Set("clipName", value.text);
        } else if (key == "start" || key == "end") {
            AddTriggers(step, key, value);
        } else if (key != "time" && key != "wait" && key != "ease" && key != "loop") {
            AddPart(step, key, value, source);
        }
    }
    return step;
}

void Motions::AddPart(Value& step, const std::string& name, Source part, const Source& source)
{
    const auto way = std::find_if(std::begin(Ways), std::end(Ways), [&](const Way& w) { return w.name == name; });
    if (way == std::end(Ways))
        part.Fail("a step knows no '" + name + "'");
    if (step.Has(way->use))
        part.Fail("'" + name + "' changes what another part of this step changes already");
    step.Set(way->use, true);

    if (part.kind != Source::Kind::Map) { // only what it ends with
        Source whole = part;
        whole.kind = Source::Kind::Map;
        if (part.kind != Source::Kind::None)
            whole.members = {{"to", std::move(part)}};
        part = std::move(whole);
    }
    const auto given = [&](std::string_view key) { return part.Find(key) ? part.Find(key) : source.Find(key); };
    const Source* time = given("time");
    if (!time)
        part.Fail("'" + name + "' needs a time");

    Value data = Value::Object();
    data.Set("id", step["name"]);
    data.Set("duration", NumberOf(*time));
    if (const Source* wait = given("wait"))
        data.Set("dely", NumberOf(*wait));
    if (const Source* loop = given("loop"); loop && loop->ToValue().AsBool())
        data.Set("type", int(TweenerData::Style::Loop));
    // Opacity that springs beyond its end would flash: it is even unless its own part says more.
    if (const Source* ease = way->kindField ? given("ease") : part.Find("ease"))
        data.Set("curve", CurveOf(*ease));
    if (way->kindField)
        data.Set(way->kindField, way->kind);
    data.Set("from", part.Find("from") ? EndOf(*part.Find("from"), *way) : Value::Parse(way->from));
    data.Set("to", part.Find("to") ? EndOf(*part.Find("to"), *way) : Value::Parse(way->to));
    if (const Source* bow = part.Find("bow")) {
        data.Set("useCurve", true);
        data.Set("curveMoves", EndOf(*bow, *way));
    }
    if (const Source* effect = part.Find("effect")) {
        m_names.Expect("template", *effect);
        data.Set("effect", Value::Object()).Set("effect", effect->text);
    }
    Add(way->table, std::move(data));
}

void Motions::AddTriggers(Value& step, const std::string& when, const Source& source)
{
    Value objects = Value::List(), agiles = Value::List();
    for (const auto& [object, motion] : source.members) {
        m_names.Expect("motion", motion);
        objects.Add(object);
        agiles.Add(motion.text);
    }
    step.Set(when + "TriggerCount", int(objects.Size()));
    step.Set(when + "TriggerObj", std::move(objects));
    step.Set(when + "Trigger", std::move(agiles));
}

void Motions::AddWindow(const std::string& name, const Source& source)
{
    Value schema = Value::Object();
    schema.Set("objectId", name);
    for (const auto& [key, field] : {std::pair("show", "Show"), {"hide", "Hide"}, {"idle", "Idle"}}) {
        if (const Source* motion = source.Find(key)) {
            m_names.Expect("motion", *motion);
            schema.Set(field, motion->text);
        }
        Value subs = Value::List();
        if (const Source* parts = source.Find("parts")) {
            for (const auto& [part, motions] : parts->members) {
                const Source* motion = motions.Find(key);
                if (!motion)
                    continue;
                m_names.Expect("motion", *motion);
                Value& sub = subs.Add(Value::Object());
                sub.Set("objectId", part);
                sub.Set("agile", motion->text);
            }
        }
        schema.Set(std::string(field) + "Subs", std::move(subs));
    }
    Add("WindowSchema", std::move(schema));
}

} // namespace fernhill::content
