#include "content/town/TownPlan.h"

#include "art/Dice.h"
#include "art/ForAll.h"
#include "art/Kinds.h"
#include "content/town/TownShore.h"
#include "engine/base/records/MathFields.h"
#include "engine/base/values/Text.h"

namespace fernhill::content {

namespace {

const Source& Need(const Source& row, std::string_view key)
{
    const Source* value = row.Find(key);
    if (!value)
        row.Fail("'" + std::string(key) + "' is missing");
    return *value;
}

int ReadInt(const Source& row, std::string_view key)
{
    const std::optional<int> number = engine::ParseInt(Need(row, key).text);
    if (!number)
        row.Fail("'" + std::string(key) + "' takes a whole number");
    return *number;
}

Vec2 ReadPoint(const Source& point)
{
    const std::vector<float> numbers = point.ToNumbers(2);
    return {numbers[0], numbers[1]};
}

// Around its middle: x, y, half the width, half the height.
Box ReadArea(const Source& area)
{
    const std::vector<float> numbers = area.ToNumbers(4);
    return Grown({numbers[0], numbers[1]}, numbers[2], numbers[3]);
}

// Along its longer side.
Line MiddleOf(const Box& box)
{
    const Vec2 half = box.width > box.height ? Vec2{box.width / 2, 0} : Vec2{0, box.height / 2};
    return {box.Center() - half, box.Center() + half};
}

Box ReadBounds(const Source& row)
{
    const std::vector<float> edges = Need(row, "bounds").ToNumbers(4);
    return {edges[0], edges[1], edges[2] - edges[0], edges[3] - edges[1]};
}

std::span<const Source> ItemsOf(const Source& row, std::string_view key)
{
    const Source* list = row.Find(key);
    return list ? list->Items() : std::span<const Source>();
}

std::span<const Member> MembersOf(const Source& row, std::string_view key)
{
    const Source* map = row.Find(key);
    return map ? std::span<const Member>(map->members) : std::span<const Member>();
}

// A Catmull-Rom curve through the points, as short straight pieces. A closed one ends at its first point.
Line Smooth(const Line& points, bool isClosed = false)
{
    constexpr float PieceLength = 24;
    const size_t last = points.size() - 1;
    const auto at = [&](size_t i) { return points[i <= last ? i : isClosed ? i - last : last]; };
    Line line{points.front()};
    for (size_t i = 0; i + 1 < points.size(); ++i) {
        const Vec2 from = at(i), to = at(i + 1), way = to - from;
        // Long neighbours would make a short piece overshoot.
        const auto tangent = [&](Vec2 chord) { return chord * std::min(0.5f, 1.2f * way.Length() / chord.Length()); };
        const Vec2 out = tangent(to - at(i ? i - 1 : isClosed ? last - 1 : 0)), in = tangent(at(i + 2) - from);
        const int pieces = std::clamp(int(way.Length() / PieceLength), 4, 24);
        for (int piece = 1; piece <= pieces; ++piece) {
            const float t = float(piece) / float(pieces);
            line.push_back(from + way * (t * t * (3 - 2 * t)) + out * (t * (1 - t) * (1 - t)) - in * (t * t * (1 - t)));
        }
    }
    return line;
}

Line ReadPoints(const Source& row)
{
    if (row.items.size() < 4 || row.items.size() % 2)
        row.Fail("a line is a list x, y, x, y and so on, with at least two points");
    const std::vector<float> numbers = row.ToNumbers(row.items.size());
    Line points;
    for (size_t i = 0; i < numbers.size(); i += 2)
        points.push_back({numbers[i], numbers[i + 1]});
    return points;
}

std::vector<Line> ReadLines(const Source& map, std::string_view key)
{
    std::vector<Line> lines;
    for (const Source& row : ItemsOf(map, key))
        lines.push_back(Smooth(ReadPoints(row)));
    return lines;
}

// Closed, and so ordered that what it surrounds lies to its left.
Line ReadOutline(const Source& row)
{
    Line points = ReadPoints(row);
    float area = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        const Vec2 from = points[i], to = points[(i + 1) % points.size()];
        area += from.x * to.y - to.x * from.y;
    }
    if (area < 0)
        std::ranges::reverse(points);
    points.push_back(points.front());
    return Smooth(points, true);
}

TownPlan::Spot ReadSpot(const Member& row)
{
    return {.name = row.name,
            .id = ReadInt(row.value, "id"),
            .chapter = ReadInt(row.value, "chapter"),
            .at = ReadPoint(Need(row.value, "at")),
            .row = row.value};
}

} // namespace

TownPlan::TownPlan(const std::filesystem::path& file, const Source& buildingArt, const Atlases& atlases)
    : source(Source::Read(file)), name(file.stem()), m_atlases(atlases)
{
    index = ReadInt(source, "index");
    seed = unsigned(ReadInt(source, "seed"));
    start = ReadPoint(Need(source, "start"));
    if (source.Find("farthest"))
        farthest = float(ReadInt(source, "farthest"));
    const std::vector<float> chapters = Need(source, "chapters").ToNumbers(2);
    firstChapter = int(chapters[0]);
    lastChapter = int(chapters[1]);
    bounds = ReadBounds(source);

    paths = ReadLines(source, "paths");
    swept = ReadLines(source, "swept");
    paths.insert(paths.end(), swept.begin(), swept.end());
    if (const Source* opens = source.Find("opens")) {
        opening = {ReadInt(*opens, "chapter"), ReadBounds(*opens), paths.size()};
        std::ranges::move(ReadLines(*opens, "paths"), std::back_inserter(paths));
    }
    rivers = ReadLines(source, "rivers");
    rails = ReadLines(source, "rails");
    cliffs = ReadLines(source, "cliffs");
    if (const Source* share = source.Find("snow"))
        snow = share->ToValue().AsFloat();
    if (const Source* ends = source.Find("ends")) {
        const std::vector<float> heights = ends->ToNumbers(2);
        south = heights[0];
        north = heights[1];
    }
    for (const Source& row : ItemsOf(source, "plazas"))
        plazas.push_back(ReadArea(row));
    for (const auto& [key, patches, prefix] :
         {std::tuple("ponds", &ponds, ""), {"fields", &fields, "Field_"}, {"patches", &patches, ""}}) {
        for (const auto& [name, places] : MembersOf(source, key)) {
            if (!HasPicture("Ground_" + (prefix + name)))
                places.Fail("there is no picture 'Ground_" + (prefix + name) + "'");
            for (const Source& row : places.items)
                patches->push_back({prefix + name, ReadArea(row)});
        }
    }
    ReadWoods();
    ReadShore();
    for (const std::vector<Line>* lines : {&paths, &promenades, &trails})
        ways.insert(ways.end(), lines->begin(), lines->end());
    for (const Box& pier : piers)
        ways.push_back(MiddleOf(pier));
    for (const Member& row : MembersOf(source, "buildings"))
        buildings.push_back(ReadBuilding(row, buildingArt));
    for (const Member& row : MembersOf(source, "debris"))
        debris.push_back(ReadDebris(row));
    ReadPlants(source, false);
    if (const Source* opens = source.Find("opens"))
        ReadPlants(*opens, true);
    MeasureRuins();
    CheckLots();
    AddGardens();
    AddTrees();
    ReadMotions();
    LetGardensRunWild();
    AddWaysHome();
}

void TownPlan::ReadWoods()
{
    const Source& own = source["woods"];
    if (const Source* trees = own.Find("trees")) {
        woods.trees.clear();
        for (const Source& tree : trees->Items())
            woods.trees.push_back(tree.text);
        if (woods.trees.size() != 2)
            trees->Fail("a wood has two kinds of trees");
    }
    if (const Source* shade = own.Find("shade"))
        woods.shade = shade->ToValue().AsFloat();
    for (const auto& [key, shares] : {std::pair("edge", &woods.edge), {"meadow", &woods.meadow}}) {
        if (!own.Find(key))
            continue;
        shares->clear();
        for (const auto& [plant, share] : MembersOf(own, key))
            shares->emplace_back(plant, share.ToValue().AsFloat());
    }
}

void TownPlan::ReadPlants(const Source& row, bool areNew)
{
    for (const auto& [picture, places] : MembersOf(row, "plants")) {
        for (const Source& place : places.items) {
            const std::vector<float> numbers = place.ToNumbers(place.items.size() == 3 ? 3 : 2);
            plants.push_back(PictureAt(picture, {numbers[0], numbers[1]}, place));
            plants.back().scale = numbers.size() > 2 ? numbers[2] : 1;
            plants.back().isNew = areNew;
            const Vec2 foot = plants.back().at;
            const bool isRooted = picture.starts_with("Tree_") || picture.starts_with("Bush_");
            if (isRooted && (DistanceTo(rivers, foot) < RiverWidth / 2 || IsAtSea(*this, foot)))
                place.Fail("'" + picture + "' stands in the water");
        }
    }
}

Line TownPlan::ReadLine(const Source& row)
{
    const Line points = ReadPoints(row);
    return Smooth(points, (points.front() - points.back()).Length() == 0);
}

// Neighbours of one kind take turns, so that they don't move alike.
void TownPlan::ReadMotions()
{
    for (const auto& [picture, clips] : MembersOf(source, "moves")) {
        size_t next = 0;
        const auto letMove = [&](std::vector<Picture>& things) {
            for (Picture& thing : things) {
                if (thing.name == picture)
                    thing.clip = clips.Items()[next++ % clips.Items().size()].text;
            }
        };
        letMove(plants);
        for (Building& building : buildings)
            letMove(building.garden);
    }
}

void TownPlan::ReadShore()
{
    constexpr float BelowBounds = 900;
    if (const Source* row = source.Find("shore")) {
        shore = Smooth(ReadPoints(*row));
        sea = shore;
        for (const float x : {shore.back().x, shore.front().x})
            sea.push_back({x, bounds.y - BelowBounds});
    }
    for (const Source& row : ItemsOf(source, "islands"))
        islands.push_back(ReadOutline(row));
    for (const Source& row : ItemsOf(source, "piers"))
        piers.push_back(ReadArea(row));
    promenades = ReadLines(source, "promenades");
    trails = ReadLines(source, "trails");
    for (const auto& [width, lines] : MembersOf(source, "beaches")) {
        for (const Source& row : lines.items)
            beaches.push_back({float(engine::ParseInt(width).value_or(0)), Smooth(ReadPoints(row))});
    }
}

TownPlan::Picture TownPlan::PictureAt(const std::string& picture, Vec2 at, const Source& where) const
{
    const art::Recipe* recipe = m_atlases.Find(picture);
    if (!recipe)
        where.Fail("there is no picture '" + picture + "'");
    const auto units = [](double pixels) { return float(pixels / art::MapScale); };
    return {
        picture,
        at,
        {units(-recipe->pivotX), units(recipe->pivotY - recipe->height), units(recipe->width), units(recipe->height)}};
}

Box TownPlan::Picture::Covered(Vec2 origin) const
{
    return {origin.x + at.x + box.x * scale, origin.y + at.y + box.y * scale, box.width * scale, box.height * scale};
}

// The pictures are drawn for it: their boxes leave room for smoke and for the things on other looks' roofs.
void TownPlan::MeasureRuins()
{
    art::ForAll(buildings.size(), [this](size_t i) {
        const art::Recipe& recipe = *m_atlases.Find("House_" + buildings[i].picture + "_Ruin");
        const art::Surface surface = recipe.draw();
        cairo_surface_flush(surface.get());
        const unsigned char* const pixels = cairo_image_surface_get_data(surface.get());
        const int stride = cairo_image_surface_get_stride(surface.get());
        constexpr int Alpha = 3, Solid = 128;
        int clear = Alpha;
        while (clear < recipe.height * stride && pixels[clear] < Solid)
            clear += 4;
        buildings[i].roof = float((recipe.pivotY - clear / stride) / art::MapScale);
    });
}

TownPlan::Building TownPlan::ReadBuilding(const Member& row, const Source& buildingArt) const
{
    Building building{ReadSpot(row)};
    if ((building.id < 1 || building.id > 599) && (building.id < 2000 || building.id > 2099))
        row.value.Fail("a building's id is 1 to 599 or 2000 to 2099; the selections of others aren't saved");
    building.picture = row.value.Find("picture") ? Need(row.value, "picture").text : row.name;
    const Picture main =
        PictureAt("House_" + building.picture + "_" + engine::ToText(Variants), building.at, row.value);
    building.box = main.box;
    building.covered = main.Covered();

    const Source* house = Need(buildingArt, "House").Find(building.picture);
    building.isHouse = house != nullptr;
    building.hasCard = house && IsSet(*house, "card");
    building.isBridge = building.picture == "Bridge" || IsSet(row.value, "bridge");
    building.width = house ? Need(*house, "size").ToNumbers(2)[0] : main.box.width;
    if (house)
        building.looks.push_back("Classic"); // its own colours
    for (const Source& look : ItemsOf(house ? *house : Need(Need(buildingArt, "Landmark"), building.picture), "looks"))
        building.looks.push_back(house ? Need(look, "look").text : look.text);

    if (const Source* lots = buildingArt.Find("Lot"); lots && lots->Find(building.picture)) {
        constexpr auto Margin = float(art::LotMargin);
        building.lot = "Lot_" + building.picture;
        const Picture lot = PictureAt(building.lot, building.at, row.value);
        building.ground = Grown(lot.Covered(), -Margin, -Margin);
        building.covered = Union(building.covered, lot.Covered());
    }
    for (const Source& entry : ItemsOf(row.value, "attachments")) {
        for (const auto& [picture, place] : entry.members) {
            building.attachments.push_back(PictureAt(picture, ReadPoint(place), place));
            building.covered = Union(building.covered, building.attachments.back().Covered(building.at));
        }
    }
    if (building.attachments.size() > 9)
        row.value.Fail("a building has at most 9 attachments");
    return building;
}

// The pieces lie side by side and overlap a little, every second one further back.
TownPlan::Debris TownPlan::ReadDebris(const Member& row) const
{
    constexpr float Closeness = 0.72f, RowDistance = 22;
    Debris heap{ReadSpot(row)};
    float width = 0;
    for (const Source& piece : Need(row.value, "pieces").Items()) {
        Picture picture = PictureAt("Debris_" + piece.text, {}, piece);
        picture.at = {width + picture.box.width * Closeness / 2, heap.pieces.size() % 2 ? RowDistance : 0};
        width += picture.box.width * Closeness;
        heap.pieces.push_back(picture);
    }
    heap.covered = {heap.at.x, heap.at.y};
    for (Picture& piece : heap.pieces) {
        piece.at.x -= width / 2;
        heap.covered = Union(heap.covered, piece.Covered(heap.at));
    }
    return heap;
}

void TownPlan::CheckLots() const
{
    constexpr float Kerb = 40; // from the middle of a road
    for (const Building& building : buildings) {
        if (building.lot.empty())
            continue;
        const auto isOnIt = [room = Grown(building.ground, Kerb, Kerb)](Vec2 point) { return room.Contains(point); };
        if (std::ranges::any_of(ways, [&](const Line& path) { return std::ranges::any_of(path, isOnIt); }))
            building.row.Fail("the lot of '" + building.name + "' lies on a road: see `Lot` in art/buildings.yaml");
        for (const Building& other : buildings) {
            if (&other != &building && !other.lot.empty() && Overlap(other.ground, building.ground))
                building.row.Fail("the lots of '" + building.name + "' and '" + other.name + "' overlap");
        }
    }
}

TownPlan::Building& TownPlan::NearestTo(Vec2 point)
{
    return *std::ranges::min_element(buildings, {}, [point](const Building& one) { return (one.at - point).Length(); });
}

// Each piece belongs to the nearest building.
void TownPlan::AddGardens()
{
    for (const auto& [picture, places] : MembersOf(source, "gardens")) {
        for (const Source& place : places.items) {
            const Vec2 at = ReadPoint(place);
            Building& nearest = NearestTo(at);
            nearest.garden.push_back(PictureAt(picture, at - nearest.at, place));
        }
    }
}

// The trees of the town wither with its houses: those near one belong to it. Firs stay green.
void TownPlan::AddTrees()
{
    constexpr float Reach = 330;
    std::erase_if(plants, [&](const Picture& plant) {
        Building& nearest = NearestTo(plant.at);
        if (!RuinOf(plant.name) || (nearest.at - plant.at).Length() > Reach)
            return false;
        nearest.garden.push_back(plant);
        nearest.garden.back().at -= nearest.at;
        return true;
    });
}

// NAME_Ruin, or what all of its kind have in common: Bed_Ruin for Bed_Red.
const art::Recipe* TownPlan::RuinOf(const std::string& picture) const
{
    const art::Recipe* own = m_atlases.Find(picture + "_Ruin");
    return own ? own : m_atlases.Find(picture.substr(0, picture.find('_')) + "_Ruin");
}

void TownPlan::LetGardensRunWild()
{
    art::Dice dice(seed);
    for (Building& building : buildings) {
        for (const Picture& thing : building.garden) {
            if (const art::Recipe* ruin = RuinOf(thing.name)) {
                Picture& wild = building.wild.emplace_back(PictureAt(ruin->name, thing.at, building.row));
                wild.scale = thing.scale * float(dice.Between(.85, 1.15));
                wild.mirrored = dice.Between(0, 1) < .5;
            }
        }
    }
}

void TownPlan::AddWaysHome()
{
    constexpr float Garden = 130;
    std::vector<Line> home, newHome;
    for (const Building& building : buildings) {
        const Vec2 gate = NearestOn(ways, building.at - Vec2{0, Garden}); // not the road behind the house
        if ((building.isHouse || IsSet(building.row, "path")) && gate != building.at)
            (IsNew(building) ? newHome : home).push_back({building.at, gate});
    }
    if (opening.chapter > 0) {
        paths.insert(paths.begin() + ptrdiff_t(opening.oldPaths), home.begin(), home.end());
        opening.oldPaths += home.size();
        ways.insert(ways.end(), home.begin(), home.end());
        home = std::move(newHome);
    }
    for (std::vector<Line>* lines : {&paths, &ways})
        lines->insert(lines->end(), home.begin(), home.end());
}

TownPlan TownPlan::BeforeOpening() const
{
    TownPlan before = *this;
    if (opening.chapter == 0)
        return before;
    const auto isNew = [this](const Spot& spot) { return IsNew(spot); };
    std::erase_if(before.buildings, isNew);
    std::erase_if(before.debris, isNew);
    std::erase_if(before.plants, [](const Picture& plant) { return plant.isNew; });
    before.paths.resize(opening.oldPaths);
    const auto laterPaths = std::span(paths).subspan(opening.oldPaths);
    std::erase_if(before.ways, [&](const Line& way) { return std::ranges::count(laterPaths, way) > 0; });
    return before;
}

Box TownPlan::AllBounds() const
{
    return opening.chapter > 0 ? Union(bounds, opening.bounds) : bounds;
}

std::string TownPlan::Tint(Ground ground, const std::string& colour) const
{
    struct Part {
        const char *name, *fernhills;
    };
    constexpr Part Parts[] = {{"grass", "#ABD77E"}, {"path", "#F0DAA8"}, {"water", "#74C6D6"}};
    const auto& [name, fernhills] = Parts[int(ground)];
    const Source& own = source["colours"][name];
    if (own.kind == Source::Kind::None)
        return colour;
    const auto read = [&own](const std::string& text) {
        engine::Color read;
        if (!engine::ParseColor(text, read))
            own.Fail("'" + text + "' is no colour like \"#ABD77E\"");
        return read;
    };
    const engine::Color from = read(fernhills), to = read(own.text), old = read(colour);
    const auto part = [](float old, float from, float to) {
        return int(std::lround(255 * std::min(1.f, old * to / from)));
    };
    char tinted[8];
    std::snprintf(tinted, sizeof tinted, "#%02X%02X%02X", part(old.r, from.r, to.r), part(old.g, from.g, to.g),
                  part(old.b, from.b, to.b));
    return tinted + colour.substr(std::size(tinted) - 1);
}

bool IsSet(const Source& row, std::string_view flag)
{
    const Source* value = row.Find(flag);
    return value && value->ToValue().AsBool();
}

Vec2 NearestOn(std::span<const Line> lines, Vec2 point)
{
    const auto dot = [](Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; };
    Vec2 nearest{1e9f, 1e9f};
    for (const Line& line : lines) {
        for (size_t i = 0; i + 1 < line.size(); ++i) {
            const Vec2 along = line[i + 1] - line[i];
            const Vec2 foot = line[i] + along * std::clamp(dot(point - line[i], along) / dot(along, along), 0.f, 1.f);
            if (dot(foot - point, foot - point) < dot(nearest - point, nearest - point))
                nearest = foot;
        }
    }
    return nearest;
}

float DistanceTo(std::span<const Line> lines, Vec2 point)
{
    return (NearestOn(lines, point) - point).Length();
}

bool Overlap(const Box& a, const Box& b)
{
    return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}

Box Union(const Box& a, const Box& b)
{
    const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.Right(), b.Right()) - x, std::max(a.Top(), b.Top()) - y};
}

Box Grown(const Box& box, float x, float y)
{
    return {box.x - x, box.y - y, box.width + 2 * x, box.height + 2 * y};
}

} // namespace fernhill::content
