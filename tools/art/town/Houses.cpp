#include "art/town/Houses.h"

#include "art/Dice.h"
#include "art/Kinds.h"
#include "art/town/HouseParts.h"
#include "art/town/Snow.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace fernhill::art {
namespace {

constexpr struct {
    std::string_view name;
    Colour colour;
} RoofColours[] = {
    {"coral", Rgb(0xD9604F)}, {"slate", Rgb(0x5F7F9E)}, {"fern", Rgb(0x5C9A4B)},  {"honey", Rgb(0xE0A036)},
    {"plum", Rgb(0x8C66AE)},  {"teal", Rgb(0x3C93A0)},  {"brown", Rgb(0x9B6542)}, {"rose", Rgb(0xCF6C8C)},
};

// Roof colours also go by name.
Colour ParseRoof(const Row& row, const char* key, Colour otherwise)
{
    const std::string name = row.Text(key);
    for (const auto& roof : RoofColours)
        if (roof.name == name)
            return roof.colour;
    return row.Tint(key, otherwise);
}

constexpr struct {
    std::string_view name;
    HousePlan::Canopy canopy;
} Canopies[] = {
    {"none", HousePlan::Canopy::None}, {"scallop", HousePlan::Canopy::Scallop}, {"barrel", HousePlan::Canopy::Barrel},
    {"pent", HousePlan::Canopy::Pent}, {"pergola", HousePlan::Canopy::Pergola}, {"porch", HousePlan::Canopy::Porch},
};

constexpr struct {
    std::string_view name;
    HousePlan::Front front;
} Fronts[] = {
    {"plain", HousePlan::Front::Plain}, {"timber", HousePlan::Front::Timber},   {"boards", HousePlan::Front::Boards},
    {"brick", HousePlan::Front::Brick}, {"stripes", HousePlan::Front::Stripes},
};

// What a look may change besides the colours.
void ReadForm(const Row& row, HousePlan& plan)
{
    if (row.Has("shape")) {
        plan.shape = FindRoofShape(row.Text("shape"));
        if (!plan.shape)
            row.Fail("no roof has the shape '" + row.Text("shape") + "'");
    }
    if (row.Has("canopy"))
        plan.canopy = PickOne(row, Canopies, row.Text("canopy")).canopy;
    if (row.Has("front"))
        plan.front = PickOne(row, Fronts, row.Text("front")).front;
    if (row.Has("chimney"))
        plan.chimney = row.Flag("chimney");
    if (row.Has("arched"))
        plan.arched = row.Flag("arched");
    if (row.Has("climbers"))
        plan.climbers = row.Tint("climbers", White);
    if (row.Has("awning"))
        plan.cloth = ParseRoof(row, "awning", {});
    if (row.Has("shutters"))
        plan.shutters = ParseRoof(row, "shutters", {});
}

// Wide houses have higher roofs, with larger things on them.
double RoofScale(const HousePlan& plan)
{
    return std::clamp(plan.width / 270, 1., 1.2);
}

double ThingScale(const HousePlan& plan)
{
    return 1.05 * plan.shape->thingSize * RoofScale(plan);
}

// The middle of its foot.
Point PlaceOfThing(const HousePlan& plan)
{
    const double aside = plan.tower ? -.3 * plan.tower->x : 0;
    return {plan.width * (plan.shape->thing.x + aside), -plan.height - Rise(plan) * plan.shape->thing.y + 4};
}

// The same for all looks and the ruin, so that one can take the place of another.
Box Bounds(const std::vector<HousePlan>& looks)
{
    const double half = looks.front().width * .64 + 10;
    const double height =
        std::ranges::max(looks | std::views::transform([](const auto& look) { return Height(look); }));
    return {-half, -height, 2 * half, height + 30};
}

// The part of a house's picture that its thing touches, in whole pixels of that picture.
Box AroundThing(const HousePlan& plan, const Box& picture)
{
    constexpr double HalfWidth = 104, Below = 12, Above = 8;
    const auto pixel = [](double units) { return std::round(units * MapScale) / MapScale; };
    const Point foot = PlaceOfThing(plan);
    const double scale = ThingScale(plan);
    const double left = pixel(std::max(foot.x - HalfWidth * scale - picture.x, 0.));
    const double right = pixel(std::min(foot.x + HalfWidth * scale - picture.x, picture.width));
    const double top = pixel(std::max(foot.y - (plan.thing->height + Above) * scale - picture.y, 0.));
    const double bottom = pixel(foot.y + Below * scale - picture.y);
    return {picture.x + left, picture.y + top, right - left, bottom - top};
}

// So that it can drop on to its roof: House_NAME_1_Bare is that part of the house without its thing, House_NAME_1_Top
// the thing alone, and _Rail what stands before it.
void AddThing(Pictures& pictures, const HousePlan& plan, const Box& picture, std::string house)
{
    const Box box = AroundThing(plan, picture);
    HousePlan bare = plan;
    bare.thing = nullptr;
    pictures.push_back(
        StandingPicture(house + "_Bare", box, MapScale, [bare](Canvas& canvas) { DrawHouse(canvas, bare); }));
    const Point foot = PlaceOfThing(plan);
    pictures.push_back(StandingPicture(
        house + "_Top", box, MapScale,
        [plan, foot](Canvas& canvas) {
            Inside place(canvas, foot.x, foot.y, ThingScale(plan));
            plan.thing->draw(canvas);
        },
        foot));
    if (plan.shape->before) {
        pictures.push_back(StandingPicture(house + "_Rail", box, MapScale, [plan](Canvas& canvas) {
            Inside eaves(canvas, 0, -plan.height);
            plan.shape->before(canvas, plan, Rise(plan));
        }));
    }
}

} // namespace

Colours ReadLook(const Row& row)
{
    return {ParseRoof(row, "roof", {}), row.Tint("wall", White), row.Tint("awning", Berry.light)};
}

void AddVariant(Pictures& variants, const std::string& name, const Box& box, std::function<void(Canvas&)> draw,
                double scale)
{
    const std::string number = std::to_string(variants.size() + 1);
    Picture& picture =
        variants.emplace_back(StandingPicture("House_" + name + "_" + number, box, scale, std::move(draw)));
    picture.aliases = {name + number};
    if (variants.size() == 1)
        picture.aliases.push_back("House_" + name);
}

const RoofShape* FindRoofShape(std::string_view name)
{
    for (const std::span<const RoofShape> list : {Slopes(), Gables(), Oddities(), MountainRoofs(), SeasideRoofs()})
        if (const auto found = std::ranges::find(list, name, &RoofShape::name); found != list.end())
            return &*found;
    return nullptr;
}

double Rise(const HousePlan& plan)
{
    return plan.shape->rise * RoofScale(plan);
}

HousePlan ReadHouse(const Row& row)
{
    HousePlan plan;
    plan.shape = FindRoofShape("hip");
    if (const auto size = row.Numbers("size"); size.size() == 2) {
        plan.width = size[0];
        plan.height = size[1];
    }
    plan.floors = static_cast<int>(row.Number("floors", 1));
    plan.roof = ParseRoof(row, "roof", RoofColours[0].colour);
    plan.wall = row.Tint("wall", Rgb(0xFFF1D8));
    plan.door = ParseRoof(row, "door", Rgb(0x8C5A3C));
    plan.cloth = plan.roof;
    plan.goods = row.Texts("goods");
    plan.stock = row.Texts("stock");
    if (row.Has("top")) {
        plan.thing = FindRoofThing(row.Text("top"));
        if (!plan.thing)
            row.Fail("nobody draws '" + row.Text("top") + "' on a roof");
    }
    if (const auto tower = row.Numbers("tower"); tower.size() >= 2)
        plan.tower = Tower{tower[0], tower[1], tower.size() > 2 ? tower[2] : 0,
                           row.Flag("dome")    ? Tower::Kind::Dome
                           : row.Flag("hoses") ? Tower::Kind::Hoses
                                               : Tower::Kind::Spire};
    plan.flowers = !row.Flag("no flowers");
    plan.doors = static_cast<int>(row.Number("doors", 1));
    plan.gate = row.Flag("gate");
    plan.engine = row.Flag("engine");
    plan.clock = row.Flag("clock");
    plan.losesDoor = row.Flag("loses door");
    plan.snowy = row.Flag("snowy");
    plan.hasCard = row.Flag("card");
    plan.decay = SeedOf(row.Name());
    ReadForm(row, plan);
    return plan;
}

double Height(const HousePlan& plan)
{
    constexpr double Smoke = 102;
    double above = Rise(plan) + 12;
    if (plan.thing)
        above = std::max(above, Rise(plan) * plan.shape->thing.y + plan.thing->height * ThingScale(plan));
    if (plan.chimney)
        above = std::max(above, Rise(plan) * plan.shape->chimney + Smoke);
    if (plan.tower)
        above = std::max(above, Height(*plan.tower));
    return plan.height + above;
}

void DrawPlot(Canvas& canvas, double width, double depth, Colour shade)
{
    canvas.Oval(6, 4, width * .62, depth).Fill(shade.Fade(.26));
}

void DrawHouse(Canvas& canvas, const HousePlan& plan)
{
    const RoofShape& shape = *plan.shape;
    const double w = plan.width, h = plan.height, rise = Rise(plan);
    const double chimneyTop = -h - rise * shape.chimney;
    const auto drawAbove = [&](RoofShape::Part part) {
        Inside eaves(canvas, 0, -h);
        if (part)
            part(canvas, plan, rise);
    };
    const auto drawOpen = [&](const std::function<void(Canvas&)>& draw) { // to the sky
        plan.snowy ? DrawSnowed(canvas, draw, 8, 7) : draw(canvas);
    };
    DrawPlot(canvas, w, 22, plan.snowy ? SlateShade : GroundShade);
    if (plan.chimney && !plan.isRuin)
        DrawSmoke(canvas, w * .36, chimneyTop);
    drawOpen([&](Canvas&) {
        if (plan.chimney)
            DrawBrickChimney(canvas, w * .36, chimneyTop, rise * shape.chimney + 20);
        drawAbove(shape.behind);
        if (plan.tower)
            DrawTower(canvas, plan, *plan.tower);
    });
    DrawWall(canvas, plan);
    DrawFront(canvas, plan);
    drawOpen([&](Canvas&) { drawAbove(shape.draw); });
    if (plan.canopy == HousePlan::Canopy::Porch)
        drawOpen([&](Canvas&) { DrawPorch(canvas, plan); });
    if (plan.climbers && !plan.isRuin)
        DrawClimbers(canvas, plan, *plan.climbers);
    if (plan.thing && !plan.isRuin) {
        const Point place = PlaceOfThing(plan);
        Inside thing(canvas, place.x, place.y, ThingScale(plan));
        plan.thing->draw(canvas);
    }
    drawAbove(shape.before);
}

// Colours that any house can be painted in; a look has no picture of its own.
Pictures Look(const Row& row)
{
    ReadLook(row);
    return {};
}

// House_NAME_1 is the house as planned, _2 and so on its further looks, _Ruin the one that waits for the player.
Pictures House(const Row& row)
{
    std::vector<HousePlan> looks = {ReadHouse(row)};
    for (const Row& entry : row.List("looks")) {
        HousePlan look = looks.front();
        const Colours colours = ReadLook(row.Other("Look", entry.Text("look")));
        look.roof = colours.roof;
        look.wall = colours.wall;
        look.cloth = colours.awning;
        ReadForm(entry, look);
        entry.Done();
        looks.push_back(std::move(look));
    }
    const Box box = Bounds(looks);
    Pictures pictures;
    for (const HousePlan& look : looks)
        AddVariant(pictures, row.Name(), box, [look](Canvas& canvas) { DrawHouse(canvas, look); });
    pictures.push_back(StandingPicture("House_" + row.Name() + "_Ruin", box, MapScale,
                                       [plan = looks.front()](Canvas& canvas) { DrawRuinedHouse(canvas, plan); }));
    for (size_t i = 0; i < looks.size(); ++i) {
        if (looks[i].thing)
            AddThing(pictures, looks[i], box, pictures[i].name);
    }
    return pictures;
}

} // namespace fernhill::art
