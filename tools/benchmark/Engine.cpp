/*
 * Times the engine without the game: moving nodes, opening and closing a window, laying out and
 * drawing labels, and frames in which nothing changes. Nodes starts with a bare World and goes on
 * with a Screen, which the other two use from the start; AddLabel and AddWindow fill it. Work is
 * done once before it is measured, so that first-time costs stay out, and a frame is stepped
 * inside the timed code wherever a change has to take effect.
 */
#include "benchmark/Benchmark.h"

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Install.h"
#include "engine/draw/Install.h"
#include "engine/draw/Renderer.h"

namespace fernhill::benchmark {

using namespace engine;

namespace {

// A window with a camera and an interface, as the game has them.
struct Screen {
    // The members below are ready before this body runs; they are declared in the order in which
    // they need each other.
    Screen()
    {
        Node& eye = world.AddRoot("Camera");
        eye.Add<Camera>();
        root = world.AddRoot("Canvas");
        root->Add<Canvas>();
    }

    Frame frame;
    World world{frame};
    std::unique_ptr<Window> window = Window::Open(frame, {.width = 1080, .height = 2400, .offscreen = true});
    Renderer renderer{world, *window};
    Ref<Node> root;
};

Node& AddLabel(Node& parent, std::string_view text, float y)
{
    Node& node = parent.AddChild("Label");
    node.Add<RectTransform>().SetSizeDelta({500, 60});
    node.Get<RectTransform>()->SetAnchoredPosition({0, y});
    TextStyle style;
    style.heavy = true;
    style.edge = 2;
    Label& label = node.Add<Label>();
    label.SetStyle(style);
    label.SetText(text);
    return node;
}

// The nodes of a rather full window: 40 rows of a box, two pictures, a name and a value.
Node& AddWindow(Node& parent)
{
    Node& window = parent.AddChild("Window");
    window.Add<RectTransform>().SetSize({1080, 2400});
    // A row is five nodes: itself, two pictures and two labels. 40 rows make the 200 in the names
    // of the measurements.
    for (int i = 0; i < 40; ++i) {
        Node& row = window.AddChild("Row");
        row.Add<RectTransform>().SetSizeDelta({900, 50});
        // Row 20 sits at 0. Steps of 55 leave 5 between rows of 50.
        row.Get<RectTransform>()->SetAnchoredPosition({0, float(i - 20) * 55});
        for (const char* name : {"Box", "Icon"}) {
            Node& picture = row.AddChild(name);
            picture.Add<RectTransform>().SetSizeDelta({50, 50});
            picture.Add<ColorBox>();
        }
        AddLabel(row, "Name", 0);
        AddLabel(row, std::to_string(i), 0);
    }
    return window;
}

} // namespace

void Nodes()
{
    Frame frame;
    World world(frame);
    std::vector<Node*> leaves;
    // 50 groups with 99 leaves each are 5000 nodes, 4950 of them leaves.
    for (int i = 0; i < 50; ++i) {
        Node& group = world.AddRoot("Group");
        for (int j = 0; j < 99; ++j)
            leaves.push_back(&group.AddChild("Leaf"));
    }
    float step = 0;
    const auto move = [&](size_t every) {
        // Grows with each call, so a leaf never gets the position it already has.
        step += 1;
        // With 99 this moves the first leaf of each group, 50 in all; with 1 it moves every leaf.
        for (size_t i = 0; i < leaves.size(); i += every)
            leaves[i]->SetPosition({step, 0});
        frame.Step(1 / 60.0);
        // Asks all leaves, moved or not, so the price of finding unchanged ones is included.
        for (Node* leaf : leaves)
            leaf->ToWorld();
    };
    move(1);
    Row("nodes.moving50", Quickest([&] { move(99); }, 500) * 1e6, "us");
    Row("nodes.moving5000", Quickest([&] { move(1); }, 500) * 1e6, "us");

    InstallDraw();
    InstallCanvas();
    Screen screen;
    const Node& original = AddWindow(*screen.root);
    // Shows the original once, so the copy is measured and not the first window.
    screen.frame.Step(1 / 60.0);
    Ref<Node> copy;
    Row("nodes.open200",
        Quickest(
            [&] {
                copy = original.Copy(screen.root);
                screen.frame.Step(0);
            },
            1) *
            1000,
        "ms");
    Row("nodes.close200",
        Quickest(
            [&] {
                // Destroys the copy made by the measurement above, so the two have to stay in this
                // order.
                copy->Destroy();
                screen.frame.Step(0);
            },
            1) *
            1000,
        "ms");
}

void Labels()
{
    Screen screen;
    // Has all ten digits in it, so their first drawing is over before the clock runs.
    AddLabel(*screen.root, "0123456789 bread", 0);
    screen.frame.Step(1 / 60.0);
    int number = 0;
    // New texts each time, since known ones are kept.
    Row("labels.layout100",
        Quickest(
            [&] {
                for (int i = 0; i < 100; ++i) {
                    TextLayout layout;
                    layout.Set(std::to_string(++number) + " loaves of bread", TextStyle(), {400, 60});
                }
            },
            10) *
            1000,
        "ms");
    Row("labels.draw100",
        Quickest(
            [&] {
                // Takes away the labels of the last run, so that there are 100 each time.
                screen.root->DestroyChildren();
                for (int i = 0; i < 100; ++i)
                    AddLabel(*screen.root, std::to_string(++number) + " loaves", float(i * 20 - 1000));
                screen.frame.Step(1 / 60.0);
            },
            10) *
            1000,
        "ms");
}

void Idle()
{
    Screen screen;
    AddWindow(*screen.root);
    // Lets the new window settle before allocations are counted.
    for (int i = 0; i < 10; ++i)
        screen.frame.Step(1 / 60.0);
    const size_t before = Allocations();
    for (int i = 0; i < 100; ++i)
        screen.frame.Step(1 / 60.0);
    // The average over the 100 frames above.
    Row("idle.engine.allocations", double(Allocations() - before) / 100, "a frame");
    Row("idle.engine.frame", Quickest([&] { screen.frame.Step(1 / 60.0); }) * 1e6, "us");
}

} // namespace fernhill::benchmark
