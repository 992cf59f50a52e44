#include "art/town/Scenery.h"

#include "art/Emoji.h"
#include "art/people/Folk.h"
#include "art/town/Houses.h"

#include <map>

namespace fernhill::art {

namespace {

struct Thing {
    Draw draw;
    double foot = 0; // below the drawing's own origin
};

Draw ReadHouseOfScene(const Row& house, const Row& entry)
{
    HousePlan plan = ReadHouse(house);
    if (entry.Flag("bare"))
        plan.thing = nullptr;
    return [plan, isRuin = entry.Flag("ruin")](Canvas& canvas) {
        Inside scene(canvas, 0, 0, HouseScaleInScenes);
        isRuin ? DrawRuinedHouse(canvas, plan) : DrawHouse(canvas, plan);
    };
}

Thing ReadPerson(const Row& person, const Row& entry, void (*draw)(Canvas&, const Townsperson&, Mood), double foot)
{
    return {[=, who = ReadTownsperson(person), mood = ReadMood(entry, entry.Text("mood", "Happy"))](Canvas& canvas) {
                draw(canvas, who, mood);
            },
            foot};
}

Thing ReadEmoji(const std::string& emoji, bool stands)
{
    return {[=](Canvas& canvas) {
                if (stands)
                    canvas.Oval(0, 42, 42, 9).Fill(GroundShade.Fade(.24));
                DrawEmoji(canvas, emoji, 0, 0, 100, stands ? .12 : .2);
            },
            44};
}

Thing ReadThing(const Row& row, const Row& entry, const char* key)
{
    const auto other = [&](const char* kind, const char* name) { return row.Other(kind, entry.Text(name)); };
    if (entry.Has("house"))
        return {ReadHouseOfScene(other("House", "house"), entry)};
    if (entry.Has("landmark"))
        return {ReadLandmark(other("Landmark", "landmark"), entry.Flag("ruin"))};
    if (entry.Has("tree"))
        return {ReadTree(other("Tree", "tree"))};
    if (entry.Has("bush"))
        return {ReadBush(other("Bush", "bush"))};
    if (entry.Has("debris"))
        return {ReadDebris(other("DrawnDebris", "debris"))};
    if (entry.Has("shoreline"))
        return {ReadShoreline(other("Shoreline", "shoreline"))};
    if (entry.Has("country"))
        return {ReadCountry(other("Country", "country"))};
    if (entry.Has("person"))
        return ReadPerson(other("Person", "person"), entry, DrawFigure, 350);
    if (entry.Has("bust"))
        return ReadPerson(other("Person", "bust"), entry, DrawBust, 236);
    if (entry.Has("emoji"))
        return ReadEmoji(entry.Text("emoji"), false);
    if (entry.Has("stand"))
        return ReadEmoji(entry.Text("stand"), true);
    if (entry.Has("piece"))
        return {ReadSetPiece(entry)};
    if (entry.Has("pet"))
        return {ReadPet(entry)};
    if (entry.Has("sketch"))
        return {ReadCostumeSketch(other("Wardrobe", "sketch"))};
    entry.Fail("an entry of '" + std::string(key) + "' names nothing to draw");
}

} // namespace

std::vector<Draw> ReadThings(const Row& row, const char* key)
{
    std::multimap<double, Draw> things; // by the height of their feet
    for (const Row& entry : row.List(key)) {
        const Thing thing = ReadThing(row, entry, key);
        const auto place = entry.Numbers("at");
        if (place.size() != 2)
            entry.Fail("an entry of '" + std::string(key) + "' needs its place: `at: [x, y]`");
        const double x = place[0], y = place[1], scale = entry.Number("scale", 1);
        const double lift = entry.Number("lift", 0), turned = entry.Number("turned", 0) * Pi / 180;
        const bool mirrored = entry.Flag("mirrored");
        entry.Done();
        things.emplace(y, [=](Canvas& canvas) {
            Inside here(canvas, x, y - lift, scale, turned);
            canvas.Scale(mirrored ? -1 : 1, 1);
            canvas.Translate(0, -thing.foot);
            thing.draw(canvas);
        });
    }
    std::vector<Draw> sorted;
    for (auto& [y, draw] : things)
        sorted.push_back(std::move(draw));
    return sorted;
}

} // namespace fernhill::art
