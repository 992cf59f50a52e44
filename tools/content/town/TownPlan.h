#pragma once

#include "content/Atlases.h"
#include "engine/base/values/Math.h"

namespace fernhill::content {

using engine::Box;
using engine::Vec2;
using Line = std::vector<Vec2>;

// One file of content/town, read and checked; its README explains the keys.
struct TownPlan {
    static constexpr float PathWidth = 66, PromenadeWidth = 128, RiverWidth = 172;
    static constexpr int Variants = 3;

    // A picture with its pivot at a point.
    struct Picture {
        std::string name;
        Vec2 at;
        Box box; // around the pivot
        float scale = 1;
        bool mirrored = false;
        float shade = 0;    // 1 deep in a wood
        bool isNew = false; // comes with the map's opening
        std::string clip;   // that it plays; it stands still without one

        Box Covered(Vec2 origin = {}) const;
    };

    // A picture `Ground_NAME` that lies flat and fills its box.
    struct Patch {
        std::string name;
        Box box;
    };

    struct Beach {
        float width = 0;
        Line line;
    };

    // What grows by itself. Plants have shares of all that stands at a wood's edge or alone on the meadow; trees take
    // the rest.
    using Shares = std::vector<std::pair<std::string, double>>;
    struct Woods {
        std::vector<std::string> trees{"Tree_Fir", "Tree_Oak"}; // two kinds, also as NAME_Wood
        Shares edge{{"Tree_Autumn", .16},
                    {"Bush_White", .14},
                    {"Tree_Birch", .2},
                    {"Tree_Oak_Ruin", .03},
                    {"Debris_Trunk", .02}};
        Shares meadow{{"Tree_Blossom", .3}};
        float shade = 1; // how dark it is inside
    };

    // What a map can have in other colours than Fernhill.
    enum class Ground { Grass, Path, Water };

    struct Spot {
        std::string name;
        int id = 0, chapter = 0;
        Vec2 at;
        Box covered; // on the map
        Source row;
    };

    struct Building : Spot {
        std::string picture; // its row in art/buildings.yaml
        std::vector<std::string> looks;
        std::vector<Picture> attachments;
        Box box;         // of the main picture, around `at`
        float roof = 0;  // the highest point of the ruin, from `at`
        float width = 0; // of its front wall
        bool isHouse = false;
        bool hasCard = false; // on its door, until its owner is home
        std::string lot;      // the picture of the ground that belongs to it; empty without a row in art/buildings.yaml
        Box ground;           // that ground on the map
        std::vector<Picture> garden; // comes when it is mended
        std::vector<Picture> wild;   // what grows in place of that around the ruin

        bool isBridge = false; // its ruin blocks the way over it

        bool HasYard() const { return isHouse && !lot.empty(); } // with hedges around and beds before it
    };

    struct Debris : Spot {
        std::vector<Picture> pieces;
    };

    // Ground that a chapter adds to the map. Until then it looks as if nothing of it were there.
    struct Opening {
        int chapter = 0; // 0 for a map that never grows
        Box bounds;
        size_t oldPaths = 0; // those before it come first in `paths`
    };

    TownPlan(const std::filesystem::path& file, const Source& buildingArt, const Atlases& atlases);

    bool IsNew(const Spot& spot) const { return opening.chapter > 0 && spot.chapter >= opening.chapter; }
    TownPlan BeforeOpening() const;
    Box AllBounds() const; // with those of the opening

    bool HasPicture(const std::string& picture) const { return m_atlases.Find(picture); }
    const art::Recipe& RecipeOf(const std::string& picture) const { return *m_atlases.Find(picture); }
    Picture PictureAt(const std::string& picture, Vec2 at, const Source& where) const;
    static Line ReadLine(const Source& row); // x, y, x, y ..., smoothed

    // A colour of Fernhill's ground, changed like its grass, path or water is by the map's `colours`.
    std::string Tint(Ground ground, const std::string& colour) const;

    Source source;
    std::string name;
    int index = 0, firstChapter = 0, lastChapter = 0;
    unsigned seed = 1;
    Box bounds;
    Opening opening;
    Vec2 start;
    float farthest = 0;                     // the camera's largest size; 0 takes the one of all maps
    std::vector<Line> paths, rivers, rails; // smoothed; the paths include the ways to front steps
    std::vector<Box> plazas;                // ellipses
    std::vector<Patch> ponds, fields;       // nobody walks there, and nothing else grows
    std::vector<Patch> patches;             // snow, sand: over all grass
    Line shore, sea;                        // from the left to the right edge of the land; the outline of the water
    std::vector<Line> islands;              // outlines, with the sea to their right
    std::vector<Beach> beaches;
    std::vector<Line> promenades, trails; // paved above the water; only footprints
    std::vector<Box> piers;               // planks, over water or sand
    std::vector<Line> ways;               // all that people walk along: paths, promenades, trails and piers
    Woods woods;
    std::vector<Line> swept;           // of the paths, those that are in order from the beginning
    std::vector<Line> cliffs;          // the feet of rock faces, from the left to the right
    float snow = 0;                    // the share of the meadows that lies under it
    float south = -1e9f, north = 1e9f; // where the land ends: above a valley, and at the foot of the peaks
    std::vector<Building> buildings;
    std::vector<Debris> debris;
    std::vector<Picture> plants;

private:
    void ReadWoods();
    void ReadPlants(const Source& row, bool areNew);
    void ReadMotions();
    void ReadShore();
    Building ReadBuilding(const Member& row, const Source& buildingArt) const;
    Debris ReadDebris(const Member& row) const;
    void MeasureRuins();
    void CheckLots() const;
    void AddGardens();
    void AddTrees();
    void LetGardensRunWild();
    void AddWaysHome();
    Building& NearestTo(Vec2 point);
    const art::Recipe* RuinOf(const std::string& picture) const; // none for what never withers

    const Atlases& m_atlases;
};

bool IsSet(const Source& row, std::string_view flag);
Vec2 NearestOn(std::span<const Line> lines, Vec2 point); // far away when there is no line
float DistanceTo(std::span<const Line> lines, Vec2 point);
bool Overlap(const Box& a, const Box& b);
Box Union(const Box& a, const Box& b);
Box Grown(const Box& box, float x, float y);

} // namespace fernhill::content
