/*
 * Builds prefabs, clips and role texts from the people sources and sorts them by bundle into
 * m_entries. The constructor does all the work: it declares the things held, compiles the clips,
 * then makes two prefabs and several lines of text for each role. Pictures and things held are
 * recorded in Names as expected, so whether they exist is decided when Names is checked. AddTo
 * afterwards only copies out the finished entries of one bundle.
 */
#include "content/People.h"

#include "art/people/Folk.h"
#include "content/PuppetClips.h"
#include "content/town/TownNodes.h"
#include "engine/base/values/Text.h"

namespace fernhill::content {

using engine::Format;
using engine::Value;

namespace {

constexpr char RoleBundle[] = "map/maprole", ItemBundle[] = "map/mapitem", TextBundle[] = "resources";
constexpr char Skeleton[] = "Puppet", StageLayer[] = "Stage";
constexpr int HeldOrder = 6, ShadowOrder = -32000;

constexpr float SizeOnMap = 0.85f; // beside the houses

// A sprite in the world measures its pixels / 100.
Value SpriteNode(const std::string& name, Value sprite, const char* layer, float unitsPerPixel = 1)
{
    Value node = MapNode(name, {}, layer);
    // The factor 100 cancels that division, so a pixel covers one unit unless the caller asks for
    // another size.
    node.Set("scale", 100 * unitsPerPixel);
    AddComponent(node, "SpriteRenderer", std::move(sprite));
    return node;
}

// What stands on the map and shows the filmed puppet.
Value MapRole(const std::string& name, float width)
{
    constexpr float OnMap = 1 / art::MapScale;
    Value shown = MapNode("RenderTargetParent");
    AddComponent(shown, "Animator", Fields({{"plan", "RoleFadeIn"}}));
    AddChild(shown, SpriteNode("RenderTarget", Value::Object(), "Map", OnMap)).Set("active", false);
    Value& shadow = AddChild(shown, MapNode("Shadow"));
    shadow.Set("active", false);
    AddComponent(shadow, "Role3DShadowPerformance");
    AddChild(shadow,
             SpriteNode("Blob", Fields({{"sprite", "Puppet_Shadow"}, {"order", ShadowOrder}}), "Map", OnMap * width));

    Value role = MapNode(name);
    // The paths start at this role node and repeat the node names given above, so a renamed node
    // needs its path changed here too.
    AddComponent(role, "RoleController3D",
                 Fields({{"RoleName", name},
                         {"idleFsmName", "Idle_" + name},
                         {"dialogInScreen", true},
                         {"roleRenderTexture", "RenderTargetParent/RenderTarget"},
                         {"shadow", "RenderTargetParent/Shadow"},
                         {"fadeinAnimator", "RenderTargetParent"}}));
    AddChild(role, std::move(shown));
    Value root = MapNode("MapRole_" + name);
    AddChild(root, std::move(role));
    return root;
}

// The stage on which one role is filmed. The camera stands at 400 / 2 - 30 = 170 and sees 200 up
// and down, so the picture reaches from 30 below the role's origin to 370 above it.
Value RenderSpace(const std::string& name, const std::string& type, Value model)
{
    constexpr float Width = 480, Height = 400, BelowFeet = 30;
    Value space = MapNode(name + "3DRenderSpace", {}, StageLayer);
    AddComponent(
        space, type.c_str(),
        Fields({{"skeleton", Skeleton}, {"renderTextureSize", Numbers({Width, Height})}, {"turnTime", 0.14f}}));
    AddComponent(AddChild(space, MapNode("Camera3D", {0, Height / 2 - BelowFeet}, StageLayer)), "Camera",
                 Fields({{"enabled", false},
                         {"halfHeight", Height / 2},
                         {"color", "#00000000"},
                         {"sees", Value::List({StageLayer})}}));
    Value& turned = AddChild(space, MapNode("Role", {}, StageLayer));
    AddComponent(turned, "RoleBonesRef");
    AddChild(turned, std::move(model));
    return space;
}

} // namespace

People::People(const std::filesystem::path& folder, Names& names) : m_names(names)
{
    // Without the folder there are no people: the sources stay empty and AddTo adds nothing.
    if (!std::filesystem::exists(folder))
        return;
    m_cast = Source::Read(folder / "cast.yaml");
    m_skeleton = Source::Read(folder / "skeleton.yaml");
    m_clips = Source::Read(folder / "clips.yaml");
    m_art = Source::Read(folder.parent_path() / "art/folk.yaml");

    for (const Source& thing : m_cast.Need("things").Items()) {
        m_names.Add("held thing", thing.text);
        Value item = MapNode(thing.text, {}, StageLayer);
        AddChild(item,
                 SpriteNode("Picture", Fields({{"sprite", Picture("Held_" + thing.text, thing)}, {"order", HeldOrder}}),
                            StageLayer));
        AddEntry(ItemBundle, item, ".prefab");
    }
    AddClips();
    for (const Member& role : m_cast.Need("roles").members) {
        AddRole(role);
        AddRoleTexts(role);
    }
    // The roles append their lines to the same files, so the texts become entries only after the
    // last role.
    for (const auto& [file, text] : m_texts)
        m_entries[TextBundle].emplace_back("Config/Role/" + file + ".json", text);
}

void People::AddTo(const std::string& bundle, Entries& entries) const
{
    if (const auto own = m_entries.find(bundle); own != m_entries.end())
        entries.insert(entries.end(), own->second.begin(), own->second.end());
}

void People::AddEntry(const char* bundle, const Value& named, const char* ending)
{
    m_entries[bundle].emplace_back(named["name"].AsText() + ending, named.ToJson());
}

// Returns the name unchanged, so that a reference can be recorded in the middle of building a
// sprite. The copy of the source keeps the place for the error message; it is made a scalar
// because the place may be a whole role with members.
std::string People::Picture(const std::string& name, const Source& where)
{
    Source named = where;
    named.kind = Source::Kind::Scalar;
    named.text = name;
    m_names.Expect("picture", named);
    return name;
}

// A clip without a dot in its name is shared and gets the skeleton's prefix, so "idle" becomes
// "Puppet.idle". One with a dot belongs to a single role and keeps its name. Content can refer to
// shared clips as an "animation", except for those of the kind "lead".
void People::AddClips()
{
    const PuppetClips compiler(m_skeleton, m_clips);
    const auto add = [&](const std::string& name, const Source& clip) {
        m_names.Add("clip", name);
        AddEntry(RoleBundle, compiler.Compile(name, clip), ".anim");
    };
    for (const auto& [name, clip] : m_clips.members) {
        const bool isOfOneRole = name.find('.') != name.npos;
        add(isOfOneRole ? name : Format("{0}.{1}", Skeleton, name), clip);
        m_names.Expect("held thing", clip["holds"]);
        const std::string& kind = clip["kind"].text;
        if (kind != "lead" && !isOfOneRole)
            m_names.Add("animation", name);
        if (kind == "once")
            m_names.Add("once-animation", name);
    }
    // These clips are copies of the idle one under fixed names, with its length and kind too,
    // whatever the placeholder is called.
    for (const char* placeholder : {"loop", "once", "idle_to", "to_idle", "idle_to2", "to_idle2", "walk"})
        add(Format("{0}.custom_{1}", Skeleton, placeholder), m_clips.Need("idle"));
}

// Builds the node of one bone with everything that hangs from it, calling itself for the bones
// whose "in" names this one. Called with the first bone, it yields the whole puppet.
Value People::Bone(const Member& written, const Source& role)
{
    const auto& [name, bone] = written;
    bone.Allow({"in", "at", "mirrored", "picture", "order", "face", "shoe", "holds"});
    // A bone without a position sits on its parent's origin.
    const std::vector<float> at = bone.Find("at") ? bone["at"].ToNumbers(2) : std::vector<float>(2);
    Value node = MapNode(name, {at[0], at[1]}, StageLayer);
    if (bone.Find("mirrored"))
        node.Set("scale", Numbers({-1, 1, 1}));

    const std::string art = "Puppet_" + role.Need("art").text + "_";
    if (const Source* part = bone.Find("picture")) {
        Value& picture = AddChild(node, SpriteNode("Picture",
                                                   Fields({{"sprite", Picture(art + part->text, role)},
                                                           {"order", bone.Need("order").ToInt()}}),
                                                   StageLayer));
        // AddRole scales the whole model by the build, and this divides it out again. With a width
        // of 1.25 the picture gets 100 / 1.25 = 80, which the model brings back to 100, the scale
        // that SpriteNode gives.
        if (name == "Head" || name == "Hair") { // only the body below is broad or tall
            const art::Build& build = BuildOf(role);
            picture.Set("scale", Value::List({100 / build.width, 100 / build.height, 1}));
        }
    }
    if (bone.Find("face"))
        AddComponent(node, "RoleFace", Fields({{"picture", "Picture"}, {"torso", "../Picture"}, {"prefix", art}}));
    // The shoe has to be a bone beside this one, as its path goes through the common parent. Both
    // heights are then measured from the same origin: a leg at 60 with its shoe at 10 has the
    // length 50.
    if (const Source* shoe = bone.Find("shoe")) {
        const float length = at[1] - m_skeleton.Need(shoe->text).Need("at").ToNumbers(2)[1];
        AddComponent(node, "RoleLeg", Fields({{"shoe", "../" + shoe->text}, {"length", length}}));
    }
    // Each thing gets its own empty node here, named after it. A bone that holds nothing loops
    // over an empty span.
    for (const Source& thing : bone.Find("holds") ? m_cast["things"].Items() : std::span<const Source>())
        AddChild(node, MapNode("Point_" + thing.text, {}, StageLayer));

    for (const Member& child : m_skeleton.members) {
        if (child.value["in"].text == name)
            AddChild(node, Bone(child, role));
    }
    return node;
}

// Goes from the role to its person in the art file and from there to the build. A person without
// one is "plain"; an unknown build is reported at the person, not at the role.
const art::Build& People::BuildOf(const Source& role) const
{
    const Source& person = m_art.Need("Person").Need(role.Need("art").text);
    const art::Build* const build = art::FindBuild(person.Find("build") ? person["build"].text : "plain");
    if (!build)
        person.Fail("nobody has this build");
    return *build;
}

void People::AddRole(const Member& written)
{
    const auto& [name, role] = written;
    role.Allow({"art", "size", "space"});
    m_names.Add("role", name);
    // A size in the cast multiplies the common one: 1.2 gives 0.85 * 1.2 = 1.02.
    const float size = SizeOnMap * (role.Find("size") ? role["size"].ToValue().AsFloat() : 1);

    Value model = MapNode(name, {}, StageLayer);
    const art::Build& build = BuildOf(role);
    model.Set("scale", Value::List({size * build.width, size * build.height, 1}));
    AddComponent(model, "Animator", Fields({{"plan", Skeleton}}));
    // The first bone in the skeleton file is the root. A bone that does not hang below it,
    // directly or through others, would not appear in the model.
    AddChild(model, Bone(m_skeleton.members.front(), role));
    // The shadow's blob grows with the role's size and width, but not with its height.
    AddEntry(RoleBundle, MapRole(name, size * float(build.width)), ".prefab");
    AddEntry(
        RoleBundle,
        RenderSpace(name, role.Find("space") ? role["space"].text : "Role3DRenderSpaceCustomAnim", std::move(model)),
        ".prefab");
}

// Writes the lines that list what this role can hold and play. AddLine appends, so files named
// after the role hold its lines alone, while the others collect those of all roles in the order of
// the cast.
void People::AddRoleTexts(const Member& written)
{
    const std::string& role = written.name;
    AddLine("Role", role);
    for (const Source& thing : m_cast["things"].Items())
        AddLine("Item/" + role, thing.text);

    // Loops and single plays share one count, which starts anew for each role. A loop, a state and
    // a once clip in this order get 1, no number and 2, so the order in the clips file decides the
    // numbers.
    int number = 0;
    for (const auto& [name, clip] : m_clips.members) {
        const std::string& kind = clip["kind"].text;
        // A state clip of this role replaces the shared one: for the role "baker", "baker.idle"
        // gives the line "baker idle idle".
        if (name.starts_with(role + ".") && kind == "state")
            AddLine("RoleAnimOverride", Format("{0} {1} {1}", role, name.substr(role.size() + 1)));
        if (name.find('.') != name.npos)
            continue;
        if (kind == "loop" || kind == "once")
            AddLine(Format("Anim/{0}.{1}", role, kind), Format("{0} {1}", ++number, name));
        if (const Source* thing = clip.Find("holds"))
            AddLine("RoleAnimItem", Format("{0} {1} {2}", role, name, thing->text));
    }
}

} // namespace fernhill::content
