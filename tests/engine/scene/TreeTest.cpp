/*
 * Checks how nodes are ordered, found, copied and built from JSON templates. Tree builds a node
 * from text through NodeTemplate, and Shape writes a tree back as text, so that order and parents
 * show in one string. Pointer is the component that the tests look for: its fields are filled from
 * a template or by a copy, and its references are then followed. The fixture registers it first,
 * because templates name components by their registered type.
 */
#include "engine/scene/SceneTest.h"

#include "engine/scene/RectTransform.h"
#include "engine/scene/Template.h"

namespace fernhill::engine {
namespace {

// A component that points at others.
class Pointer final : public Component {
public:
    Ref<Node> node;
    Ref<Pointer> other;
    std::vector<Ref<Node>> many;
    Vec3 place;
    Color color;
    // Not among the fields below, so a copy counts its own calls of OnFieldsRead instead of taking
    // over a number.
    int fills = 0;

private:
    COMPONENT(Pointer, Component, FIELD(node, "node"), FIELD(other, "other"), FIELD(many, "many"),
              FIELD(place, "place"), FIELD(color, "color"))
    void OnFieldsRead() override { ++fills; }
};

class TreeTest : public SceneTest {
protected:
    TreeTest() { RegisterComponent<Pointer>("Pointer"); }

    // "root(a(b) c)", with a star for what is off
    static std::string Shape(const Node& node)
    {
        std::string text = node.Name() + (node.IsActive() ? "" : "*");
        // The first child opens the bracket and later ones follow a space, so the sibling index
        // must match the order of Children.
        for (Node* child : node.Children())
            text += (child->SiblingIndex() ? " " : "(") + Shape(*child);
        return text + (node.ChildCount() ? ")" : "");
    }

    Node& Tree(const char* json) { return NodeTemplate::Build(Value::Parse(json), world); }
};

TEST_F(TreeTest, ChildrenKeepTheirOrder)
{
    Node& root = world.AddRoot("root");
    for (const char* name : {"a", "b", "c", "d"})
        root.AddChild(name);
    // From a b c d the steps give d a b c, then d b c a, then d c b a; the index -5 is held at 0
    // and changes nothing.
    root.Child(3)->SetAsFirstSibling();
    root.Child(1)->SetAsLastSibling();
    root.Child(1)->SetSiblingIndex(2);
    root.Child(0)->SetSiblingIndex(-5);
    EXPECT_EQ(Shape(root), "root(d c b a)");
    root.Child(1)->Destroy();
    root.FindDeep("b")->SetParent(root.FindDeep("a"));
    EXPECT_EQ(Shape(root), "root(d a(b))");
    // b is below root by now, so this would close a ring.
    EXPECT_THROW(root.SetParent(root.FindDeep("b")), GameError);
}

TEST_F(TreeTest, EachLookUpKeepsItsRule)
{
    Node& root = Tree(R"({"name": "UI", "children": [
        {"name": "Body", "children": [{"name": "Title", "tag": "deep", "components": [{"type": "Pointer"}]}]},
        {"name": "Off", "active": false, "components": [{"type": "Pointer"}], "children": [{"name": "Late", "tag": "deep"}]},
        {"name": "Title", "components": [{"type": "Pointer"}], "children": [{"name": "Body", "components": [{"type": "Pointer"}]}]}]})");
    const Ref<Node> body = root.Child(0), off = root.Child(1), title = root.Child(2);
    const Ref<Node> deepTitle = body->Child(0), late = off->Child(0), deepBody = title->Child(0);

    // FindDeep finishes one branch before the next and meets the Title in Body first; Find prefers
    // a direct child and searches deeper when there is none, as for Late.
    EXPECT_EQ(root.FindDeep("Title"), deepTitle);
    EXPECT_EQ(root.Find("Title"), title);
    EXPECT_EQ(root.Find("Late"), late);
    EXPECT_EQ(root.Find("Body/Title"), deepTitle);
    EXPECT_EQ(root.FindPath("Title/Body/../../Off/./Late"), late);
    EXPECT_FALSE(root.FindPath("Late"));

    // The world's Find may start below a root and passes over what is off, while a leading slash
    // ties the path to a root. FindFromRoots also enters what is off.
    EXPECT_EQ(world.Find("Body/Title"), deepTitle);
    EXPECT_EQ(world.Find("/UI/Title"), title);
    EXPECT_FALSE(world.Find("/Title"));
    EXPECT_FALSE(world.Find("Late"));
    EXPECT_FALSE(world.Find("UI/Off/Late"));
    EXPECT_EQ(world.FindFromRoots("UI/Off/Late"), late);
    EXPECT_EQ(world.FindAllWithTag("deep"), std::vector<Ref<Node>>{deepTitle});

    const auto nodes = [](const std::vector<Ref<Pointer>>& all) {
        std::vector<Ref<Node>> nodes;
        for (const Ref<Pointer>& pointer : all)
            nodes.push_back(pointer->GetNode());
        return nodes;
    };
    using Nodes = std::vector<Ref<Node>>;
    EXPECT_EQ(nodes(root.GetAllInChildren<Pointer>()), (Nodes{deepTitle, title, deepBody}));
    EXPECT_EQ(nodes(root.GetAllInChildren<Pointer>(Inactive::Include)), (Nodes{deepTitle, off, title, deepBody}));
    // Children come before their parents here, so deepBody precedes title.
    EXPECT_EQ(nodes(root.GetAllChildrenFirst<Pointer>()), (Nodes{deepTitle, deepBody, title}));
    EXPECT_EQ(root.GetInChildren<Pointer>()->GetNode().Id(), deepTitle->Id());
    // Late has no Pointer of its own; the search upwards accepts the one on Off although that node
    // is inactive.
    EXPECT_EQ(late->GetInParents<Pointer>(), off->Get<Pointer>());
    EXPECT_FALSE(body->Get<Pointer>());
}

TEST_F(TreeTest, ACopyPointsIntoItself)
{
    Node& original =
        Tree(R"({"name": "Row", "layer": "UI", "tag": "row", "active": false, "position": [3, 4], "scale": 2,
        "rect": {"anchors": [0, 0, 1, 0], "size": [0, 80]},
        "children": [{"name": "A", "components": [{"type": "Pointer", "node": "..", "other": "../B", "many": [".", "../B"],
                                                   "place": [1, 2, 3], "color": "#ff0000", "enabled": false}]},
                     {"name": "B", "components": [{"type": "Pointer"}]}]})");
    Node& outside = world.AddRoot("outside");
    auto& list = outside.Add<RectTransform>();
    list.SetSize({500, 100});
    // Points out of the tree that is copied, so the copy must keep this reference as it is.
    original.FindDeep("B")->Get<Pointer>()->node = outside;

    Node& copy = original.Copy(outside);
    EXPECT_EQ(Shape(copy), "Row*(A B)");
    EXPECT_EQ(copy.Tag() + world.LayerName(copy.Layer()), "rowUI");
    EXPECT_EQ(copy.Scale(), Vec3::All(2));
    // Anchored from 0 to 1 across, the row takes the parent's width of 500 plus 0; its height is
    // the plain 80.
    EXPECT_EQ(copy.Rect()->Size(), Vec2(500, 80));
    const Ref<Node> a = copy.Child(0), b = copy.Child(1);
    const Ref<Pointer> pointer = a->Get<Pointer>();
    EXPECT_EQ(pointer->node, Ref<Node>(copy));
    EXPECT_EQ(pointer->other, b->Get<Pointer>());
    EXPECT_EQ(pointer->many, (std::vector<Ref<Node>>{a, b}));
    EXPECT_EQ(pointer->place, Vec3(1, 2, 3));
    EXPECT_EQ(pointer->color, (Color{1, 0, 0, 1}));
    EXPECT_FALSE(pointer->IsEnabled());
    EXPECT_EQ(pointer->fills, 1);
    EXPECT_EQ(b->Get<Pointer>()->node, Ref<Node>(outside));

    // With the original gone, a second copy shows that the first one holds references into itself.
    original.Destroy();
    Step();
    Node& second = copy.Copy();
    EXPECT_EQ(second.Child(0)->Get<Pointer>()->node, Ref<Node>(second));
    EXPECT_EQ(second.Parent(), Ref<Node>());
}

TEST_F(TreeTest, AMistakeInALayoutIsNamedWithItsPlace)
{
    const std::pair<const char*, const char*> cases[] = {
        {R"({"name": "W", "children": [{"name": "A", "components": [{"type": "Imagee"}]}]})",
         "Template W/A: there is no component \"Imagee\""},
        {R"({"name": "W", "components": [{"type": "Pointer", "colour": 1}]})", "Template W: Pointer has no \"colour\""},
        {R"({"name": "W", "children": [{"name": "A", "components": [{"type": "Pointer", "node": "../B"}]}]})",
         "Template W/A: Pointer's \"node\" can't be \"../B\""},
        {R"({"name": "W", "components": [{"type": "Pointer", "color": "red"}]})",
         "Template W: Pointer's \"color\" can't be \"red\""},
        {R"({"name": "W", "posittion": [1, 2]})", "Template W: a node has no \"posittion\""},
        {R"({"name": "W", "position": "left"})", "Template W: \"position\" can't be \"left\""},
        {R"({"name": "W", "rect": {"pos": [1, 2]}})", "Template W: a rectangle has no \"pos\""},
        {R"({"name": "W", "children": [{"tag": "x"}]})", "Template W/: a node needs a name"},
    };
    // The message gives the path down to the faulty node; a nameless one leaves the end empty, as
    // in "W/".
    for (const auto& [json, error] : cases) {
        try {
            Tree(json);
            ADD_FAILURE() << "Accepted " << json;
        } catch (const GameError& e) {
            EXPECT_STREQ(e.what(), error);
        }
    }
    // A build that fails half-way must take its nodes out of the scene again.
    EXPECT_TRUE(world.MainScene().Roots().empty());
}

} // namespace
} // namespace fernhill::engine
