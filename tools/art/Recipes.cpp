#include "art/Recipes.h"

#include "art/Kinds.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <stdexcept>

namespace fernhill::art {
namespace {

constexpr struct {
    std::string_view name;
    Pictures (*draw)(const Row&);
} Kinds[] = {
    {"Button", Button},
    {"RoundButton", RoundButton},
    {"Panel", Panel},
    {"Card", Card},
    {"Plaque", Plaque},
    {"Plate", Plate},
    {"Pill", Pill},
    {"Bar", Bar},
    {"Ribbon", Ribbon},
    {"Tabs", Tabs},
    {"Toggle", Toggle},
    {"Field", Field},
    {"Speech", Speech},
    {"Badge", Badge},
    {"NamePlate", NamePlate},
    {"Dot", Dot},
    {"Mark", Mark},
    {"Gift", Gift},
    {"Shape", Shape},
    {"Icon", Icon},
    {"Sticker", Sticker},
    {"Chain", Chain},
    {"Pile", Pile},
    {"Person", Person},
    {"Held", Held},
    {"StreetPart", StreetPart},
    {"Frame", Frame},
    {"Look", Look},
    {"House", House},
    {"Landmark", Landmark},
    {"Tree", Tree},
    {"Bush", Bush},
    {"Fence", Fence},
    {"Debris", Debris},
    {"TownPart", TownPart},
    {"Ground", Ground},
    {"PressRing", PressRing},
    {"Letters", Letters},
    {"DrawnDebris", DrawnDebris},
    {"Country", Country},
    {"Shoreline", Shoreline},
    {"GardenPart", GardenPart},
    {"Lot", Lot},
    {"Cell", Cell},
    {"Cushion", Cushion},
    {"EnergyBadge", EnergyBadge},
    {"BoardPart", BoardPart},
    {"CrateLids", CrateLids},
    {"Kitchen", Kitchen},
    {"Pig", Pig},
    {"Ticket", Ticket},
    {"LevelTag", LevelTag},
    {"PassPart", PassPart},
    {"Tray", Tray},
    {"OfferScene", OfferScene},
    {"OfferPart", OfferPart},
    {"ListFrame", ListFrame},
    {"Cloth", Cloth},
    {"GamePart", GamePart},
    {"LittleBoard", LittleBoard},
    {"LittleScene", LittleScene},
    {"SceneProp", SceneProp},
    {"TilePart", TilePart},
    {"Pet", Pet},
    {"Lawn", Lawn},
    {"PetGarden", PetGarden},
    {"PosterScene", PosterScene},
    {"PosterPart", PosterPart},
    {"CloudView", CloudView},
    {"BingoCloth", BingoCloth},
    {"BingoBall", BingoBall},
    {"BingoCounter", BingoCounter},
    {"BingoFrame", BingoFrame},
    {"BingoSketch", BingoSketch},
    {"BingoIcon", BingoIcon},
    {"BingoPart", BingoPart},
    {"CalendarLeaf", CalendarLeaf},
    {"PinnedNote", PinnedNote},
    {"NotePin", NotePin},
    {"DailyPart", DailyPart},
    {"Vista", Vista},
    {"Motif", Motif},
    {"Photo", Photo},
    {"CardScene", CardScene},
    {"CardPackage", CardPackage},
    {"OpenedPackage", OpenedPackage},
    {"CardPlate", CardPlate},
    {"AlbumCloth", AlbumCloth},
    {"AlbumPage", AlbumPage},
    {"Chest", Chest},
    {"CardPart", CardPart},
    {"Horse", Horse},
    {"RaceCar", RaceCar},
    {"Cyclist", Cyclist},
    {"PrizeChest", PrizeChest},
    {"Medal", Medal},
    {"RaceLane", RaceLane},
    {"DuelTrack", DuelTrack},
    {"LadderBar", LadderBar},
    {"RacePart", RacePart},
    {"Wardrobe", Wardrobe},
    {"Puzzle", Puzzle},
    {"JigsawPart", JigsawPart},
    {"Lorry", Lorry},
    {"Road", Road},
    {"AlbumCover", AlbumCover},
    {"CarPart", CarPart},
    {"WorldMap", WorldMap},
    {"Logo", Logo},
};

struct Entry {
    std::string atlas, file, kind, name;
};

std::string Hash(const std::string& text)
{
    unsigned long long hash = 14695981039346656037ull;
    for (const unsigned char letter : text)
        hash = (hash ^ letter) * 1099511628211ull;
    return std::to_string(hash);
}

// Larger pictures are textures of their own, loaded when they are shown.
constexpr int LargestInAtlas = 512 * 512;

bool IsStretched(const Border& border)
{
    return border.left || border.top || border.right || border.bottom;
}

Recipe ToRecipe(const Picture& picture, const std::string& atlas, const std::string& fingerprint)
{
    const Border& margin = picture.margin;
    Recipe recipe{.name = picture.name, .aliases = picture.aliases, .fingerprint = fingerprint, .margin = margin};
    recipe.width = static_cast<int>(std::ceil(picture.width)) + margin.left + margin.right;
    recipe.height = static_cast<int>(std::ceil(picture.height)) + margin.top + margin.bottom;
    if (!picture.isAlone && recipe.width * recipe.height <= LargestInAtlas)
        recipe.atlas = picture.atlas.empty() ? atlas : picture.atlas;
    if (const Border& stretch = picture.stretch; IsStretched(stretch))
        recipe.border = {stretch.left + margin.left, stretch.top + margin.top, stretch.right + margin.right,
                         stretch.bottom + margin.bottom};
    const Point pivot = picture.pivot.value_or(Point{picture.width / 2, picture.height / 2});
    recipe.pivotX = margin.left + pivot.x;
    recipe.pivotY = margin.top + pivot.y;
    recipe.draw = [width = recipe.width, height = recipe.height, margin, draw = picture.draw] {
        Canvas canvas(width, height);
        canvas.Translate(margin.left, margin.top);
        draw(canvas);
        return canvas.Take();
    };
    return recipe;
}

// Every file names its atlas and lists its rows by kind: `atlas: Items`, then `Chain: {Bakery: ..., Flowers: ...}`.
void ReadFile(const std::filesystem::path& path, Rows& rows, std::vector<Entry>& entries)
{
    const std::string file = path.filename().string();
    YAML::Node content;
    try {
        content = YAML::LoadFile(path.string());
    } catch (const YAML::Exception& error) {
        throw std::runtime_error(file + ": " + error.what());
    }
    const std::string atlas = content["atlas"] ? content["atlas"].as<std::string>("") : "";
    for (const auto& kind : content) {
        const auto name = kind.first.as<std::string>();
        if (name == "atlas")
            continue;
        for (const auto& row : kind.second) {
            const auto rowName = row.first.as<std::string>();
            if (rows.Find(name, rowName))
                throw std::runtime_error(file + ": there are two rows '" + rowName + "' of kind " + name);
            rows.Add(name, rowName, row.second, file);
            entries.push_back({atlas, file, name, rowName});
        }
    }
}

// Further names that the game uses for a picture: `c_diamond_1: Icon_Diamond`.
void AddAliases(const std::filesystem::path& path, std::vector<Recipe>& recipes)
{
    if (!std::filesystem::exists(path))
        return;
    for (const auto& entry : YAML::LoadFile(path.string())) {
        const auto alias = entry.first.as<std::string>(), name = entry.second.as<std::string>();
        const auto recipe = std::ranges::find(recipes, name, &Recipe::name);
        if (recipe == recipes.end())
            throw std::runtime_error(path.filename().string() + ": " + alias + ": there is no picture '" + name + "'");
        recipe->aliases.push_back(alias);
    }
}

void RefuseTwins(const std::vector<Recipe>& recipes)
{
    std::set<std::string> names;
    const auto add = [&names](const std::string& name) {
        if (!names.insert(name).second)
            throw std::runtime_error("two pictures are named '" + name + "'");
    };
    for (const Recipe& recipe : recipes) {
        add(recipe.name);
        std::ranges::for_each(recipe.aliases, add);
    }
}

} // namespace

Picture StandingPicture(std::string name, const Box& box, double scale, std::function<void(Canvas&)> draw, Point pivot)
{
    return {.name = std::move(name),
            .width = box.width * scale,
            .height = box.height * scale,
            .pivot = Point{(pivot.x - box.x) * scale, (pivot.y - box.y) * scale},
            .draw = [=, draw = std::move(draw)](Canvas& canvas) {
                Inside here(canvas, -box.x * scale, -box.y * scale, scale);
                draw(canvas);
            }};
}

Pictures PickDrawing(const Row& row, std::span<const Drawing> drawings)
{
    const Drawing& drawing = PickOne(row, drawings);
    return {{.name = row.Name(),
             .width = drawing.width,
             .height = drawing.height,
             .margin = drawing.margin,
             .draw = drawing.draw}};
}

std::vector<Recipe> ReadRecipes(const std::filesystem::path& artFolder)
{
    const std::filesystem::path aliases = artFolder / "aliases.yaml";
    std::set<std::filesystem::path> files;
    for (const auto& file : std::filesystem::recursive_directory_iterator(artFolder))
        if (file.path().extension() == ".yaml" && file.path() != aliases)
            files.insert(file.path());

    Rows rows;
    std::vector<Entry> entries;
    for (const auto& file : files)
        ReadFile(file, rows, entries);

    std::vector<Recipe> recipes;
    for (const Entry& entry : entries) {
        const auto kind = std::ranges::find(Kinds, entry.kind, [](const auto& known) { return known.name; });
        if (kind == std::end(Kinds))
            throw std::runtime_error(entry.file + ": nobody draws a '" + entry.kind + "'");
        const Row row = *rows.Find(entry.kind, entry.name);
        const Pictures pictures = kind->draw(row);
        row.Done();
        for (const Picture& picture : pictures)
            recipes.push_back(ToRecipe(picture, entry.atlas, Hash(picture.name + row.Fingerprint())));
    }
    AddAliases(aliases, recipes);
    RefuseTwins(recipes);
    return recipes;
}

} // namespace fernhill::art
