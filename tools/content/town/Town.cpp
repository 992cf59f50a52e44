#include "content/town/Town.h"

#include "art/ForAll.h"
#include "content/town/TownLand.h"
#include "content/town/TownNodes.h"
#include "content/town/TownTraffic.h"
#include "content/town/TownWoods.h"
#include "engine/base/values/Text.h"

#include <optional>
#include <ranges>
#include <set>

namespace fernhill::content {

using engine::Format;
using engine::ToText;
using engine::Value;

namespace {

constexpr char SceneBundle[] = "map/buildres_static", TableBundle[] = "datas/gamedatas";
constexpr char GroundLayer[] = "MapBottom", MeadowColour[] = "#ABD77E";
constexpr float CellSize = 512;      // of the visibility tree
constexpr float SceneryChunk = 1024; // the woods are loaded and hidden in squares of this size
constexpr int GroundOrder = -32700;

void AddTemplate(Town::Entries& entries, const Value& tree)
{
    entries.emplace_back(tree["name"].AsText() + ".prefab", tree.ToJson());
}

// Writes one map: its scene, and the templates that the scene's marks name.
class Scene {
public:
    Scene(const TownPlan& plan, const TownWalks& walks, Town::Entries& entries)
        : m_plan(plan), m_walks(walks), m_entries(entries)
    {
    }

    void Write()
    {
        Value root = MapNode("MapRoot");
        root.Set("tag", "MapRoot");
        AddChild(root, Ground());
        AddChild(root, StaticObjects());
        AddChild(root, Buildings());
        AddChild(root, Debris());
        if (m_plan.opening.chapter > 0)
            AddChild(root, Masks());
        AddChild(root, MapNode("Role2DParent"));
        if (const Source* traffic = m_plan.source.Find("traffic")) {
            if (traffic->Find("light"))
                AddChild(root, TrafficLightOf(m_plan));
            AddTemplate(m_entries, PatrolScriptOf(m_plan));
        }
        AddChild(root, Tree()); // last: it lists the objects of the others

        Value scene = MapNode(m_plan.name);
        AddChild(scene, std::move(root));
        AddChild(scene, Global());
        AddChild(scene, BubbleCanvas());
        AddCameras(scene);
        AddTemplate(m_entries, scene);
    }

private:
    using Chunk = std::vector<TownPlan::Picture>;

    static Value BubbleCanvas()
    {
        constexpr int AboveTheMap = 32500;
        Value canvas = MapNode("MapUICanvas");
        AddComponent(canvas, "Canvas",
                     Fields({{"camera", "../CameraMap"}, {"match", 1}, {"order", AboveTheMap}, {"tapsOnly", true}}));
        AddComponent(canvas, "AdaptationCanvas", Fields({{"match", 1}})); // as large as the windows' print
        AddComponent(AddChild(canvas, MapNode("Markers")), "MissionMarkers");
        AddComponent(AddChild(canvas, MapNode("RootFollow")), "CanvasGroup", Fields({{"blocks", false}}));
        return canvas;
    }

    // Lets the template close its cells of the routing grid for as long as it is there.
    Value InTheWay(const TownPlan::Spot& spot, Value tree) const
    {
        Value cells = Value::List();
        for (const Vec2 cell : m_walks.CellsClosedBy(spot.name))
            cells.Add(Numbers({cell.x, cell.y}));
        if (cells.Size() > 0)
            AddComponent(tree, "RoutingChange", Fields({{"disableRouting", cells}, {"restoreChangeDestroy", true}}));
        return tree;
    }

    Value Ground() const
    {
        Value ground = MapNode("Ground", {}, GroundLayer);
        AddComponent(ground, "MapTerrain", TerrainOf(m_plan)).Set("camera", "../../CameraMapBottom");
        return ground;
    }

    Value StaticObjects()
    {
        m_woods = WoodsOf(m_plan);
        std::vector<TownPlan::Picture> plants = m_woods.lasting;
        for (const TownPlan::Picture& plant : m_plan.plants)
            (plant.isNew ? m_woods.after : plants).push_back(plant);

        Value objects = MapNode("StaticObjects");
        AddComponent(objects, "StaticObjectRoot");
        constexpr size_t ChunksAMark = 8; // the map loads one mark a frame
        const std::vector<Chunk> chunks = InChunks(plants);
        for (size_t first = 0; first < chunks.size(); first += ChunksAMark) {
            const std::string name = m_plan.name + "_Scenery" + ToText(objects["children"].Size());
            Value scenery = MapNode(name);
            AddChunks(scenery, Format("StaticObjects/{0}/{0}", name),
                      std::span(chunks).subspan(first, std::min(ChunksAMark, chunks.size() - first)));
            AddTemplate(m_entries, scenery);
            AddComponent(AddChild(objects, MapNode(name)), "StaticObjectMark", Fields({{"path", name}}));
        }
        return objects;
    }

    void AddChunks(Value& parent, const std::string& path, std::span<const Chunk> chunks)
    {
        for (const Chunk& plants : chunks) {
            const std::string name = "Wood" + ToText(parent["children"].Size());
            AddChild(parent, SceneryTemplate(name, plants));
            m_objects.emplace_back(path + "/" + name, Covered(plants));
        }
    }

    static std::vector<Chunk> InChunks(std::span<const TownPlan::Picture> plants)
    {
        std::map<std::pair<float, float>, Chunk> chunks;
        for (const TownPlan::Picture& plant : plants)
            chunks[{std::floor(plant.at.x / SceneryChunk), std::floor(plant.at.y / SceneryChunk)}].push_back(plant);
        const auto members = chunks | std::views::values;
        return {members.begin(), members.end()};
    }

    static Box Covered(std::span<const TownPlan::Picture> plants)
    {
        Box covered = plants.front().Covered();
        for (const TownPlan::Picture& plant : plants)
            covered = Union(covered, plant.Covered());
        return covered;
    }

    // The wood that stands on new ground until its chapter, and what one sees there from then on.
    Value Masks()
    {
        Value masks = MapNode("Masks"), shown = Value::List(), hidden = Value::List({"After"});
        for (int chapter = 1; chapter < m_plan.opening.chapter; ++chapter)
            shown.Add("Before");
        for (const auto& [name, plants] : {std::pair("Before", &m_woods.before), {"After", &m_woods.after}}) {
            AddChunks(AddChild(masks, MapNode(name)), Format("Masks/{0}", name), InChunks(*plants));
        }
        std::set<std::string> groups;
        for (const TownPlan::Building& building : m_plan.buildings) {
            if (m_plan.IsNew(building))
                groups.insert("../BuildingManager/Chapter" + ToText(building.chapter));
        }
        for (const TownPlan::Debris& debris : m_plan.debris) {
            if (m_plan.IsNew(debris))
                groups.insert("../JungleManager/Chapter" + ToText(debris.chapter));
        }
        for (const std::string& group : groups)
            hidden.Add(group);
        AddComponent(masks, "MapMaskManager", Fields({{"masks", shown}, {"masked", hidden}}));
        return masks;
    }

    Value Manager(const char* name, const char* type) const
    {
        Value manager = MapNode(name);
        AddComponent(manager, type,
                     Fields({{"chapterLimitMin", m_plan.firstChapter}, {"chapterLimitMax", m_plan.lastChapter}}));
        return manager;
    }

    // Puts a mark into its chapter's group; returns the mark's component.
    Value& AddMark(Value& manager, const char* groupType, const char* markType, const TownPlan::Spot& spot,
                   const Box& seen)
    {
        const std::string chapter = "Chapter" + ToText(spot.chapter);
        const auto isGroup = [&](const Value& child) { return child["name"].AsText() == chapter; };
        if (std::ranges::none_of(manager["children"].Items(), isGroup))
            AddComponent(AddChild(manager, MapNode(chapter)), groupType, Fields({{"chapter", spot.chapter}}));
        Value& group = *std::ranges::find_if(manager.Find("children")->EditItems(), isGroup);

        m_objects.emplace_back(manager["name"].AsText() + "/" + chapter + "/" + spot.name, seen);
        return AddComponent(AddChild(group, MapNode(spot.name, spot.at)), markType,
                            Fields({{"specificMap", m_plan.index}, {"needShow", IsSet(spot.row, "needShow")}}));
    }

    Value Buildings()
    {
        constexpr int HouseYard = 95, PropYard = 40; // people stand beyond it
        constexpr float BridgeToBank = 130;
        constexpr Vec2 SeaWay{1100, 500}; // on which a ship is seen
        Value manager = Manager("BuildingManager", "BuildingObjectManager");
        for (const TownPlan::Building& building : m_plan.buildings) {
            Box seen = building.covered;
            for (const auto* growth : {&building.garden, &building.wild}) {
                for (const TownPlan::Picture& thing : *growth)
                    seen = Union(seen, thing.Covered(building.at));
            }
            if (IsSet(building.row, "sails"))
                seen = Grown(seen, SeaWay.x, SeaWay.y);
            Value& mark = AddMark(manager, "BuildingChapterGroup", "BuildingMark", building, seen);
            mark.Set("buildingGroup", building.id);
            mark.Set("buildingCount", TownPlan::Variants);
            // People watch from the near bank while a bridge is mended.
            const float bank = building.isBridge && m_plan.start.y > building.at.y ? BridgeToBank : 0;
            mark.Set("focus", Numbers({0, building.box.Center().y + bank}));
            mark.Set("halfWidth", building.width / 2);
            mark.Set("roof", building.roof);
            mark.Set("yard", building.HasYard() ? HouseYard : PropYard);
            for (const std::string& look : building.looks)
                (mark.Has("looks") ? *mark.Find("looks") : mark.Set("looks", Value::List())).Add("BuildingLook" + look);
            AddTemplate(m_entries, InTheWay(building, BuildingTemplate(m_plan, building, 0)));
            for (int number = 1; number <= TownPlan::Variants; ++number)
                AddTemplate(m_entries, BuildingTemplate(m_plan, building, number));
        }
        return manager;
    }

    Value Debris()
    {
        constexpr Vec2 TrainWay{2600, 300}; // on which it is seen
        Value manager = Manager("JungleManager", "JungleObjectManager");
        for (const TownPlan::Debris& debris : m_plan.debris) {
            const bool isTrain = debris.row.Find("train");
            const Box seen = isTrain ? Grown(debris.covered, TrainWay.x, TrainWay.y) : debris.covered;
            AddMark(manager, "JungleChapterGroup", "JungleMark", debris, seen).Set("id", debris.id);
            AddTemplate(m_entries, InTheWay(debris, DebrisTemplate(debris)));
        }
        return manager;
    }

    // The margin lets a picture load before it is seen, and leaves room for its animations.
    static Value CellsOf(const Box& covered)
    {
        constexpr float Margin = 80;
        const Box box = Grown(covered, Margin, Margin);
        const auto cell = [](float v) { return int(std::floor(v / CellSize)); };
        Value cells = Value::List();
        for (int y = cell(box.y); y <= cell(box.Top()); ++y) {
            for (int x = cell(box.x); x <= cell(box.Right()); ++x)
                cells.Add(Fields({{"x", x}, {"y", y}}));
        }
        return cells;
    }

    Value Tree() const
    {
        const Box land = LandOf(m_plan);
        const auto cells = [](float low, float high) { return 2 * (int(std::max(-low, high) / CellSize) + 2); };
        const auto branch = [&](Value subNodes) {
            return Fields({{"gridSizeX", cells(land.x, land.Right())},
                           {"gridSizeY", cells(land.y, land.Top())},
                           {"subNodes", subNodes}});
        };

        Value grid = MapNode("Grid"), names = Value::List();
        for (const auto& [path, covered] : m_objects) {
            const std::string name = "Node" + ToText(names.Size());
            AddComponent(AddChild(grid, MapNode(name)), "MapGridManagedNode",
                         Fields({{"objectPaths", Value::List({path})}, {"gridList", CellsOf(covered)}}));
            names.Add(name);
        }
        AddComponent(grid, "MapTreeNodeGridManagedRoot", branch(names));

        Value tree = MapNode("MapTreeRoot");
        AddComponent(tree, "MapTreeRoot", branch(Value::List({"Grid"})));
        AddChild(tree, std::move(grid));
        return tree;
    }

    static Value BoundInfo(const Box& bounds)
    {
        return Fields({{"center", Numbers({bounds.Center().x, bounds.Center().y})},
                       {"size", Numbers({bounds.width, bounds.height})}});
    }

    Value Global() const
    {
        Value global = MapNode("MapGlobal"), byChapter = Value::List({"."});
        AddComponent(global, "MapBoundInfo", BoundInfo(m_plan.bounds));
        if (m_plan.opening.chapter > 0) {
            for (int chapter = 2; chapter < m_plan.opening.chapter; ++chapter)
                byChapter.Add(".");
            byChapter.Add("Opened");
            AddComponent(AddChild(global, MapNode("Opened")), "MapBoundInfo", BoundInfo(m_plan.opening.bounds));
        }
        AddComponent(global, "MapBound", Fields({{"boundByChapter", byChapter}}));
        AddComponent(global, "MapDrag", Fields({{"mapBound", "."}, {"farthest", m_plan.farthest}}));
        AddChild(global, MapNode("FSMParent"));
        Value& anchors = AddChild(global, MapNode("EffectTargets"));
        AddComponent(anchors, "MapEffectTargets");
        if (const Source* const effects = m_plan.source.Find("effects")) {
            for (const auto& [name, at] : effects->members) {
                const std::vector<float> point = at.ToNumbers(2);
                AddComponent(AddChild(anchors, MapNode("At" + name, {point[0], point[1]})), "MapEffectTarget",
                             Fields({{"effectName", name}}));
            }
        }
        return global;
    }

    void AddCameras(Value& scene) const
    {
        Value& camera = AddChild(scene, MapNode("CameraMap", m_plan.start));
        AddComponent(camera, "Camera", Fields({{"order", 5}, {"clear", "Nothing"}, {"sees", Value::List({"Map"})}}));
        AddComponent(camera, "ThriftyView");
        AddComponent(AddChild(scene, MapNode("MapBottom")), "SpriteRenderer", Fields({{"order", GroundOrder}}));

        Value& bottom = AddChild(scene, MapNode("CameraMapBottom"));
        AddComponent(bottom, "Camera",
                     Fields({{"enabled", false},
                             {"color", m_plan.Tint(TownPlan::Ground::Grass, MeadowColour)},
                             {"sees", Value::List({GroundLayer})}}));
        AddComponent(bottom, "ThriftyView");
        AddComponent(bottom, "MapBottomRTT",
                     Fields({{"bottomSprite", "../MapBottom"}, {"bottomCamera", "."}, {"hasAnimations", false}}));
    }

    const TownPlan& m_plan;
    const TownWalks& m_walks;
    Town::Entries& m_entries;
    Woods m_woods;
    std::vector<std::pair<std::string, Box>> m_objects; // for the visibility tree: paths below the map's root
};

Value GroupRow(const TownPlan& plan, const TownPlan::Building& building)
{
    const Source* const own = building.row.Find("price");
    const Value map = plan.source.ToValue(), price = own ? own->ToValue() : map["price"];
    const int stars = map["lookStars"][ToText(building.chapter)].AsInt();
    if (stars <= 0)
        building.row.Fail("the map's `lookStars` has no price for chapter " + ToText(building.chapter));
    std::vector<std::string> item;
    for (const Value& number : price["item"].Items())
        item.push_back(number.ToJson());
    return Fields({{"m_ID", building.id},
                   {"m_storyID", building.chapter},
                   {"m_num", TownPlan::Variants},
                   {"m_name", building.picture},
                   {"m_needStar", stars},
                   {"m_needDiamond", price["diamonds"].AsInt()},
                   {"m_needItem", engine::Join(item, ",")},
                   {"m_mapID", plan.index}});
}

} // namespace

Town::Town(const std::filesystem::path& contentFolder, const Atlases& atlases, Names& names)
{
    constexpr float FirstOfIntroduction = 40;
    std::map<std::pair<bool, float>, std::filesystem::path> files; // in the order of the tale
    for (const std::filesystem::path& file : FilesIn(contentFolder / "town")) {
        const float chapter = Source::Read(file).Need("chapters").ToNumbers(2).front();
        files[{chapter < FirstOfIntroduction, chapter}] = file;
    }
    if (files.empty())
        return;
    const Source buildingArt = Source::Read(contentFolder / "art/buildings.yaml");
    for (const auto& [order, file] : files)
        Check(m_maps.emplace_back(file, buildingArt, atlases), names);
    std::vector<std::optional<TownWalks>> walks(m_maps.size());
    art::ForAll(m_maps.size(), [&](size_t i) { walks[i].emplace(m_maps[i]); });
    for (size_t i = 0; i < m_maps.size(); ++i)
        m_walks.try_emplace(m_maps[i].index, std::move(*walks[i]));
}

void Town::Check(const TownPlan& plan, Names& names) const
{
    const auto claim = [&](const char* kind, const TownPlan::Spot& spot) {
        if (!names.Add(kind, ToText(spot.id)) || !names.Add("map object", spot.name))
            spot.row.Fail("the id or the name of '" + spot.name + "' is taken");
    };
    const auto expectText = [&](const std::string& key, Source where) {
        where.kind = Source::Kind::Scalar;
        where.members.clear();
        where.text = key;
        names.Expect("text", where);
    };
    for (const TownPlan::Building& building : plan.buildings) {
        claim("building group", building);
        expectText("BuildingName" + ToText(building.id), building.row);
        static_assert(TownPlan::Variants <= 4, "more looks don't fit the catalogue's row");
        if (building.looks.size() != size_t(TownPlan::Variants))
            building.row.Fail("every variant of '" + building.name + "' needs exactly one name in its `looks`");
        for (const std::string& look : building.looks)
            expectText("BuildingLook" + look, building.row);
    }
    for (const TownPlan::Debris& debris : plan.debris)
        claim("debris id", debris);
}

void Town::AddTo(const std::string& bundle, Entries& entries) const
{
    if (bundle == TableBundle && !m_maps.empty())
        AddTables(entries);
    if (bundle != SceneBundle)
        return;
    for (const TownPlan& plan : m_maps) {
        Scene(plan, Walks(plan.index), entries).Write();
        std::ranges::move(Walks(plan.index).Texts(), std::back_inserter(entries));
    }
}

void Town::AddTables(Entries& entries) const
{
    Value groups = Value::List();
    std::string extras = "// id, name, unlock-animation templates, unlocked externally, needs showing, attachments\n";
    for (const TownPlan& plan : m_maps) {
        for (const TownPlan::Building& building : plan.buildings) {
            groups.Add(GroupRow(plan, building));
            extras += engine::Format("{0} {1} 0 0 {2} {3}\n", building.id, building.name,
                                     int(IsSet(building.row, "needShow")), building.attachments.size());
        }
    }
    entries.emplace_back("Map_BuildingGroup.json", Fields({{"values", groups}}).ToJson());
    entries.emplace_back("Config/BuildingExConfig.json", extras);
}

} // namespace fernhill::content
