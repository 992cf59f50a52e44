#include "content/town/TownNodes.h"

#include "art/Kinds.h"
#include "engine/base/values/StableSort.h"
#include "engine/base/values/Text.h"

namespace fernhill::content {

using engine::ToText;
using engine::Value;

namespace {

constexpr float SpriteScale = 100 / art::MapScale; // a sprite in the world measures its pixels / 100
constexpr float FarOut = 0.25f;                    // the size of a ship out at sea
constexpr int Restaurant = 83;
constexpr float DoorHeight = 50; // the middle of what hangs there

Value& ListIn(Value& node, std::string_view name)
{
    Value* const list = node.Find(name);
    return list ? *list : node.Set(name, Value::List());
}

// Something that never moves.
Value StillNode(const TownPlan::Picture& picture, Vec2 origin = {})
{
    const float size = SpriteScale * picture.scale;
    Value node = MapNode(picture.name, picture.at);
    node.Set("scale", Numbers({picture.mirrored ? -size : size, size, 1}));
    Value& sprite = AddComponent(node, "SpriteRenderer",
                                 Fields({{"sprite", picture.name}, {"order", -int(origin.y + picture.at.y)}}));
    if (picture.shade > 0) {
        static constexpr const char* Shades[] = {"#FFFFFF", "#EDF3EC", "#DBE8DC", "#C9DDCD"};
        sprite.Set("color", Shades[int(picture.shade * 3)]);
    }
    return node;
}

// What is below it moves around its place.
Value Motion(const std::string& clip)
{
    Value motion = MapNode("Motion");
    AddComponent(motion, "ClipPlayer", Fields({{"clips", Value::List({clip})}, {"playsOnEnable", true}}));
    return motion;
}

// Something that moves around its place.
Value MovingNode(const TownPlan::Picture& picture)
{
    Value place = MapNode(picture.name, picture.at), motion = Motion(picture.clip);
    TownPlan::Picture still = picture;
    still.at = {};
    AddChild(motion, StillNode(still, picture.at));
    AddChild(place, std::move(motion));
    return place;
}

Value SpriteNode(const std::string& name, const std::string& sprite, Vec2 at)
{
    Value node = MapNode(name, at);
    node.Set("scale", Numbers({SpriteScale, SpriteScale, 1}));
    AddComponent(node, "SpriteRenderer", sprite.empty() ? Value::Object() : Fields({{"sprite", sprite}}));
    return node;
}

// A sprite that grows, is cleared and bounces with its object.
Value LivelySprite(const std::string& name, const std::string& sprite, Vec2 at)
{
    Value node = SpriteNode(name, sprite, at);
    AddComponent(node, "GrowAnimSelector");
    AddComponent(node, "PressAnimSelector");
    return node;
}

// The components of an object that is sorted by its foot, animated, and has dust as wide as itself.
void MakeLively(Value& node, const char* type, float footY, float width, Value fields = Value::Object())
{
    fields.Set("depth", -footY);
    fields.Set("internalSortType", "FrontBack");
    AddComponent(node, type, std::move(fields));
    const float size = std::clamp(width / 170, 0.6f, 1.8f);
    AddComponent(node, "GrowAnimMaker", Fields({{"interval", 0.06f}, {"effectScale", Numbers({size, size})}}));
    AddComponent(node, "PressAnimMaker");
}

void AddCollider(Value& node, const Box& box)
{
    AddComponent(
        node, "BoxCollider",
        Fields({{"size", Numbers({box.width, box.height})}, {"offset", Numbers({box.Center().x, box.Center().y})}}));
}

// The pictures below a sprite follow its motions. They are placed in map units from its pivot.
void AddRider(Value& sprite, Value rider)
{
    Value frame = MapNode(rider["name"].AsText() + "Frame");
    frame.Set("scale", Numbers({1 / SpriteScale, 1 / SpriteScale, 1}));
    AddChild(frame, std::move(rider));
    AddChild(sprite, std::move(frame));
}

Value NameBoard()
{
    constexpr int Slots = 11;
    constexpr float Pitch = 16, Height = 121;
    Value board = MapNode("NameBoard", {0, Height});
    AddChild(board, SpriteNode("Board", "Thing_NameBoard", {}));
    for (int i = 0; i < Slots; ++i)
        AddChild(AddChild(board, MapNode("c" + ToText(i), {float(i - Slots / 2) * Pitch, 0})),
                 SpriteNode("Image", "", {}));
    return board;
}

Value TurningPart(const TownPlan& plan, const Source& moving)
{
    const Value row = moving.ToValue();
    const auto part =
        plan.PictureAt("House_" + row["turns"].AsText(), {row["at"][0].AsFloat(), row["at"][1].AsFloat()}, moving);
    Value node = SpriteNode("Turning", part.name, part.at);
    AddComponent(node, "ClipPlayer", Fields({{"clips", Value::List({"MapTurn"})}, {"playsOnEnable", true}}));
    return node;
}

std::string MainPicture(const TownPlan::Building& building, int number)
{
    if (number == 0)
        return "House_" + building.picture + "_Ruin";
    const Source* moving = building.row.Find("moving");
    return "House_" + (moving ? moving->ToValue()["still"].AsText() : building.picture) + "_" + ToText(number);
}

// The building itself; its main picture is set by the AssetBundleAtlasRef.
Value Body(const TownPlan& plan, const TownPlan::Building& building, int number)
{
    const bool isFlat = IsSet(building.row, "flat");
    Value body = MapNode("Body");
    MakeLively(body, "BuildingPart", isFlat ? 0 : building.at.y, building.box.width,
               Fields({{"depthLayer", isFlat ? "GroundTop" : "SceneObject"}}));
    Box touched = Grown(building.box, building.isHouse ? -30 : 0, -8);
    if (building.isHouse)
        touched.height *= 0.7f; // not what stands on its roof, which covers smaller things behind it
    AddCollider(body, touched);
    if (const Source* role = building.row.Find("feedback"))
        AddComponent(body, "BuildingFeedback", Fields({{"role", role->text}, {"fsmName", "Remark_" + role->text}}));

    Value& picture = AddChild(body, LivelySprite("Picture", "", {}));
    if (number == 0)
        return body;
    const std::string house = MainPicture(building, number);
    if (plan.HasPicture(house + "_Top"))
        AddComponent(picture, "RoofThing",
                     Fields({{"bareRoof", house + "_Bare"},
                             {"thing", house + "_Top"},
                             {"rail", plan.HasPicture(house + "_Rail") ? house + "_Rail" : ""}}));
    if (const Source* moving = building.row.Find("moving"))
        AddRider(picture, TurningPart(plan, *moving));
    if (building.id == Restaurant)
        AddRider(picture, NameBoard());
    if (building.hasCard)
        AddRider(picture, SpriteNode("DoorCard", "Thing_DoorCard", {0, DoorHeight}));
    return body;
}

// A clip takes it out to sea, nearer than all that lies there, or shows it far out in the haze.
Value SailingShip(const std::string& state, const std::string& picture, float size, const char* haze)
{
    constexpr int Order = 2000;
    Value way = MapNode(state);
    way.Set("active", false);
    AddComponent(way, "ClipPlayer", Fields({{"clips", Value::List({"Ferry" + state})}, {"playsOnEnable", true}}));
    Value& ship = AddChild(way, MapNode("Ship"));
    ship.Set("scale", Numbers({size, size, 1}));
    AddComponent(ship, "SpriteRenderer", Fields({{"sprite", picture}, {"order", Order}, {"color", haze}}));
    return way;
}

// What lies below the building, or stands before it. It comes and goes with it, and can't be tapped.
Value LotPart(const std::string& name, Value order)
{
    Value part = MapNode(name);
    AddComponent(part, "MapRenderUnit", std::move(order));
    AddChild(part, LivelySprite("Picture", "", {}));
    return part;
}

// One picture that its clips move along the rails. While it moves it smokes, and its wheels turn.
Value TrainTemplate(const TownPlan::Debris& debris, const Source& train)
{
    constexpr int SmokeOrder = 400; // before what stands beside the rails
    const TownPlan::Picture& picture = debris.pieces.front();
    const Vec2 chimney{picture.box.x / SpriteScale + .39f, .75f * picture.box.height / SpriteScale};

    Value root = MapNode(debris.name);
    AddComponent(root, "Jungle");
    AddComponent(root, "JungleCollider", Fields({{"depth", -debris.at.y}, {"internalSortType", "FrontBack"}}));
    AddComponent(root, "PressAnimMaker");
    AddCollider(root, picture.box);
    if (train.Find("show") || train.Find("clear")) // else it comes and goes at once
        AddComponent(root, "JungleAnimRef", Fields({{"show", train["show"].text}, {"clear", train["clear"].text}}));
    Value& body = AddChild(root, LivelySprite("Train", picture.name, {}));
    if (IsSet(train, "mirrored"))
        body.Set("scale", Numbers({-SpriteScale, SpriteScale, 1}));
    Value& wheels = AddChild(body, MapNode("Wheels"));
    wheels.Set("active", false);
    AddComponent(wheels, "SpriteRenderer", Fields({{"sprite", picture.name + "Wheels"}}));
    AddComponent(wheels, "ClipPlayer", Fields({{"clips", Value::List({"TrainWheels"})}, {"playsOnEnable", true}}));
    Value& smoke = AddChild(body, MapNode("Smoke"));
    smoke.Set("position", Value::List({chimney.x, chimney.y, 0}));
    smoke.Set("active", false);
    AddComponent(smoke, "Particles", Fields({{"plan", "TrainSmoke"}}));
    AddComponent(smoke, "SortingGroup", Fields({{"order", SmokeOrder - int(debris.at.y)}}));
    return root;
}

} // namespace

Value Fields(std::initializer_list<Value::Member> members)
{
    Value object = Value::Object();
    for (const auto& [name, value] : members)
        object.Set(name, value);
    return object;
}

Value Numbers(std::initializer_list<float> numbers)
{
    Value list = Value::List();
    for (const float number : numbers)
        list.Add(std::abs(number) < 1 ? number : std::round(number * 10) / 10);
    return list;
}

Value MapNode(const std::string& name, Vec2 at, const char* layer)
{
    return Fields({{"name", name}, {"layer", layer}, {"position", Numbers({at.x, at.y, 0})}});
}

Value& AddChild(Value& parent, Value child)
{
    return ListIn(parent, "children").Add(std::move(child));
}

Value& AddComponent(Value& node, const char* type, Value fields)
{
    fields.Set("type", type);
    return ListIn(node, "components").Add(std::move(fields));
}

Value BuildingTemplate(const TownPlan& plan, const TownPlan::Building& building, int number)
{
    Value root = MapNode(building.name + ToText(number)), atlases = Value::List(), sprites = Value::List();
    const auto load = [&](const std::string& picture, const std::string& node) {
        atlases.Add(plan.PictureAt(picture, {}, building.row).name);
        sprites.Add(Fields(
            {{"spriteRenderer", node + "/Picture"}, {"atlasIndex", int(atlases.Size()) - 1}, {"spriteName", picture}}));
    };
    AddChild(root, Body(plan, building, number));
    load(MainPicture(building, number), "Body");
    if (!building.lot.empty()) {
        const std::string lot = building.lot + (number == 0 ? "_Ruin" : "");
        const Box front = plan.PictureAt(lot + "_Front", {}, building.row).box;
        AddChild(root, LotPart("LotGround", Fields({{"depthLayer", "Ground"}})));
        AddChild(root, LotPart("LotFront", Fields({{"depth", -(building.at.y + front.y)}})));
        load(lot, "LotGround");
        load(lot + "_Front", "LotFront");
    }
    AddComponent(root, number == 0 ? "BuildingLocked" : "Building");
    if (number > 0 && building.hasCard)
        AddComponent(root, "BuildingStateHideObject",
                     Fields({{"hideObjects", Value::List({"Body/Picture/DoorCardFrame"})}}));
    if (number > 0 && IsSet(building.row, "sails")) {
        const std::string picture = MainPicture(building, number);
        AddChild(root, SailingShip("Sails", picture, SpriteScale, "#FFFFFF"));
        AddChild(root, SailingShip("AtSea", picture, SpriteScale * FarOut, "#DCEAF2"));
        AddComponent(root, "BuildingState", Fields({{"states", Value::List({"Body", "Sails", "AtSea"})}}));
    }
    AddComponent(root, "AssetBundleAtlasRef",
                 Fields({{"isDynamicLoad", true}, {"atlasPath", atlases}, {"spriteRefList", sprites}}));

    if (number == 0 && !building.wild.empty()) {
        Value& growth = AddChild(root, MapNode("Garden"));
        for (const TownPlan::Picture& thing : building.wild)
            AddChild(growth, StillNode(thing, building.at));
    }
    if (number > 0 && !building.garden.empty()) {
        Value& garden = AddChild(root, MapNode("Garden"));
        for (const TownPlan::Picture& thing : building.garden) {
            Value& place = AddChild(garden, MapNode(thing.name, thing.at));
            place.Set("scale", Numbers({thing.scale, thing.scale, 1}));
            AddComponent(place, "MapRenderUnit", Fields({{"depth", -(building.at.y + thing.at.y)}}));
            AddChild(thing.clip.empty() ? place : AddChild(place, Motion(thing.clip)),
                     LivelySprite("Picture", thing.name, {}));
        }
    }
    for (size_t i = 0; number > 0 && i < building.attachments.size(); ++i) {
        const TownPlan::Picture& thing = building.attachments[i];
        Value& attachment = AddChild(root, MapNode("Attach" + ToText(i + 1), thing.at));
        MakeLively(attachment, "BuildingAttach", building.at.y + thing.at.y, thing.box.width,
                   Fields({{"pressLinkPart", "../Body"}}));
        AddChild(attachment, LivelySprite("Picture", thing.name, {}));
    }
    return root;
}

Value DebrisTemplate(const TownPlan::Debris& debris)
{
    if (const Source* train = debris.row.Find("train"))
        return TrainTemplate(debris, *train);
    Value root = MapNode(debris.name);
    AddComponent(root, "Jungle");
    MakeLively(root, "JungleCollider", debris.at.y, debris.covered.width);
    AddCollider(root, {debris.covered.x - debris.at.x, debris.covered.y - debris.at.y, debris.covered.width,
                       debris.covered.height});

    std::vector<TownPlan::Picture> pieces = debris.pieces;
    engine::StableSort(pieces, std::greater(), [](const TownPlan::Picture& piece) { return piece.at.y; });
    for (const TownPlan::Picture& piece : pieces)
        AddChild(root, LivelySprite(piece.name, piece.name, piece.at));
    return root;
}

Value SceneryTemplate(const std::string& name, std::span<const TownPlan::Picture> plants)
{
    Value root = MapNode(name);
    for (const TownPlan::Picture& plant : plants)
        AddChild(root, plant.clip.empty() ? StillNode(plant) : MovingNode(plant));
    return root;
}

} // namespace fernhill::content
