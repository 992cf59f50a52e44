/*
 * Takes the running game through several window sizes and checks where its buttons, labels and
 * counters end up. Resize changes the window and lets the game run on before anything is measured.
 * Buttons collects boxes from the live node tree for Outside and Covering to judge, while
 * Illegible and Astray look up labels themselves. These four return the offenders in one string,
 * so a failed expectation also tells which nodes are at fault. The last test compares snapshots of
 * the whole interface, taken by Places before and after a change of size.
 */
#include "game/AllBundles.h"
#include "game/ShowWindow.h"
#include "game/hud/counters/UIResPanel.h"
#include "support/Game.h"
#include "ui/screen/ScreenAdaption.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill::tests {
namespace {

constexpr Vec2 Upright{540, 1200}, Laptop{1366, 768};
// The shapes run from 1.2 (922 x 768) to 2.4 (1843 x 768) times as wide as high. Illegible
// compares the size with Laptop by value, so small print is judged only at that entry.
constexpr Vec2 LandscapeSizes[] = {Laptop, {1920, 1080}, {1280, 1000}, {1843, 768}, {922, 768}};
constexpr float Slack = 2; // pixels

template <class AnyGame>
void Resize(AnyGame& game, Vec2 size)
{
    game.GetProgram().GetWindow().Resize(int(size.x), int(size.y));
    // Callers measure as soon as this returns, so the frames in which the layout follows the new
    // size have to pass here.
    game.Run(0.3);
}

bool IsSeen(const Node& node)
{
    // Starts at the node itself and climbs to the root, as one fully transparent group on the way
    // hides everything below it. Only an alpha of exactly 0 counts: a part that is still fading in
    // is seen.
    for (const Node* at = &node; at; at = at->Parent().Get()) {
        if (const Ref<CanvasGroup> group = at->Get<CanvasGroup>(); group && group->Alpha() == 0)
            return false;
    }
    return true;
}

struct Place {
    std::string name;
    Box box; // on the screen
};

// What can be pressed below these nodes: not what lies inside another button, is scrolled or covers the whole screen.
std::vector<Place> Buttons(std::initializer_list<std::string_view> roots, Vec2 screen)
{
    std::vector<Place> found;
    for (const std::string_view name : roots) {
        const Ref<Node> root = World::Current().Find(name);
        // A root that isn't found adds no buttons and raises no failure here. The first test
        // notices that by its demand for at least six.
        for (const Ref<Button>& button : root ? root->GetAllInChildren<Button>() : std::vector<Ref<Button>>()) {
            const Node& node = button->GetNode();
            const Box box = Canvas::OnScreen(node);
            // Both sides must fill the screen: at 1366 x 768 a box of 1365 x 767 is ground, but a
            // bar of 1366 x 60 is still checked as a button.
            const bool isGround = box.width + Slack >= screen.x && box.height + Slack >= screen.y;
            // The search for an outer button starts at the parent, so that the node's own button
            // can't rule it out.
            if (!isGround && IsSeen(node) && !node.Parent()->GetInParents<Button>() && !node.GetInParents<ScrollView>())
                found.emplace_back(node.Name(), box);
        }
    }
    return found;
}

std::string Outside(const std::vector<Place>& places, Vec2 screen)
{
    std::string faults;
    for (const auto& [name, box] : places) {
        // At a width of 1366 a right edge at 1368 still passes, and one at 1369 is reported.
        if (box.x < -Slack || box.y < -Slack || box.Right() > screen.x + Slack || box.Top() > screen.y + Slack)
            faults += name + " ";
    }
    return faults;
}

std::string Covering(const std::vector<Place>& places, Vec2 screen)
{
    // Boxes may overlap by this much before they count as covering each other. At a height of 768
    // it is about 8.4 pixels: a box that ends at 100 may meet one that begins at 95, but not one
    // that begins at 90 if they also overlap vertically.
    const float edge = screen.y * 0.011f; // entries have an empty one
    std::string faults;
    for (size_t i = 0; i < places.size(); ++i) {
        // Starting after i reports each pair once and keeps a box from being compared with itself.
        for (size_t j = i + 1; j < places.size(); ++j) {
            const Box &a = places[i].box, &b = places[j].box;
            if (a.Right() > b.x + edge && b.Right() > a.x + edge && a.Top() > b.y + edge && b.Top() > a.y + edge)
                faults += places[i].name + "+" + places[j].name + " ";
        }
    }
    return faults;
}

// Texts that overflow their boxes, and on a laptop those in small print, perhaps also in parts that aren't shown yet.
std::string Illegible(std::initializer_list<std::string_view> roots, Vec2 screen, Inactive inactive = Inactive::Skip)
{
    std::string faults;
    for (const std::string_view name : roots) {
        const Ref<Node> root = World::Current().Find(name);
        if (!root)
            continue;
        faults += OverflowingTexts(root->GetAllInChildren<Label>());
        // Only this check follows the inactive argument. Overflow is judged on what the default
        // search finds, whatever the caller passes.
        if (screen == Laptop)
            faults += SmallPrint(root->GetAllInChildren<Label>(inactive));
    }
    return faults;
}

// Texts that don't stand in the middle of their column, such as names beside their plates.
std::string Astray(std::initializer_list<std::string_view> roots)
{
    std::string faults;
    for (const std::string_view name : roots) {
        // Each root must exist here, unlike in Illegible, which skips those that are missing.
        for (const Ref<Label>& label : World::Current().Find(name)->GetAllInChildren<Label>()) {
            const Node& column = *label->GetNode().Parent();
            // Only labels directly below a vertical layout are judged; in a row or without a
            // layout there is no column to be centred in.
            if (const Ref<LineLayout> layout = column.Get<LineLayout>(); !layout || !layout->IsVertical())
                continue;
            if (std::abs(Canvas::OnScreen(label->GetNode()).Center().x - Canvas::OnScreen(column).Center().x) > Slack)
                faults += "'" + label->Text() + "' ";
        }
    }
    return faults;
}

TEST(WideScreen, EveryButtonOfTownAndBoardStandsAloneAndIsLegible)
{
    Game game;
    game.RunToMap();
    for (const int level : {1, 20, 30}) {
        // The level is written before the restart, so that the town starts up with it.
        DB::SetInt("MergeLevel", level);
        game.Restart();
        game.RunToMap();
        game.CloseOthers();
        const auto expectAllFine = [&](std::initializer_list<std::string_view> parts) {
            for (const Vec2 size : LandscapeSizes) {
                SCOPED_TRACE(Format("{0}, level {1}, {2} x {3}", *parts.begin(), level, size.x, size.y));
                Resize(game, size);
                const std::vector<Place> buttons = Buttons(parts, size);
                EXPECT_GE(buttons.size(), 6u);
                EXPECT_EQ(Outside(buttons, size), "");
                EXPECT_EQ(Covering(buttons, size), "");
                EXPECT_EQ(Illegible(parts, size), "");
                EXPECT_EQ(Astray(parts), "");
            }
        };
        expectAllFine({"UIHud", "UIResPanel"});
        game.OpenBoard();
        game.CloseOthers(); // what greets the player there
        expectAllFine({"UIMergeTop", "UIMergeBottom", "UIResPanel"});
    }
}

TEST(WideScreen, EveryButtonOfAWindowStandsOnTheScreenAndEveryTextIsLegible)
{
    HeadlessGame game({.size = Laptop});
    game.RunToMap();
    ShowWindow::ForEach(game, 0.5, [&](const std::string& window) {
        for (const Vec2 size : LandscapeSizes) {
            Resize(game, size);
            EXPECT_EQ(Outside(Buttons({window}, size), size), "") << window << " at " << size.x << " x " << size.y;
            EXPECT_EQ(Illegible({window}, size, Inactive::Include), "")
                << window << " at " << size.x << " x " << size.y;
        }
    });
}

TEST(WideScreen, CountersKeepTheirPlacesWhileAWindowPaysThem)
{
    using enum MergeReward::RewardType;
    HeadlessGame game({.size = Laptop});
    game.RunToMap();
    LoadAllBundles(game);
    UIWindowManager::Instance->Pop(UIWindowTypes::Find("UILocalRankingA1")->create());
    game.Run(1);
    const auto counters = [] {
        std::vector<Box> places;
        for (const char* const name : {"ButtonLevel", "ButtonHeart", "ButtonDiamond"}) {
            EXPECT_TRUE(IsSeen(*World::Current().Find(name))) << name;
            places.push_back(Canvas::OnScreen(*World::Current().Find(name)));
        }
        return places;
    };
    // Taken once the window is up but before anything is paid, so the effects are the only thing
    // that may move the counters afterwards.
    const std::vector<Box> inRow = counters();
    for (const auto type : {Exp, Heart, Diamond})
        Windows().Get<UIResPanel>()->PlayCollectEffect(World::Current().Find("UILocalRankingA1"), type, 5);
    // Looks at 0, 0.5 and so on up to 3.5 seconds, while the three effects play. The boxes must be
    // exactly equal, without any slack.
    for (int look = 0; look < 8; ++look, game.Run(0.5))
        EXPECT_TRUE(counters() == inRow) << look;
}

// Where each part of the interface stands.
std::map<std::string, Box> Places()
{
    std::map<std::string, Box> places;
    const std::function<void(const std::string&, const Node&)> add = [&](const std::string& path, const Node& node) {
        if (!node.IsActive())
            return;
        // The sibling index keeps nodes of the same name apart: two children called Item become
        // Item.0 and Item.1, where otherwise the second would overwrite the first.
        const std::string own = path + "/" + node.Name() + "." + ToText(int(node.SiblingIndex()));
        if (node.Rect())
            places[own] = node.Rect()->WorldBox();
        for (const Node* const child : node.Children())
            add(own, *child);
    };
    for (const char* const canvas : {"UI/UIHud", "UI/Normal", "UI/PopUp"})
        add("", *World::Current().FindFromRoots(canvas));
    return places;
}

TEST(WideScreen, AnUprightScreenIsTheSameAfterALandscapeOne)
{
    Game game;
    game.RunToMap();
    DB::SetInt("MergeLevel", 20);
    game.Restart();
    Resize(game, Upright);
    game.RunToMap();
    game.CloseOthers();
    // Goes from size to other and back, and expects each box exactly where it was. The window must
    // already have the given size on entry, since the first snapshot is taken before any resizing.
    const auto expectBack = [&](const char* what, Vec2 size = Upright, Vec2 other = Laptop) {
        game.Run(5); // the board's button calls the player
        const auto before = Places();
        Resize(game, other);
        Resize(game, size);
        game.Run(2);
        const auto after = Places();
        EXPECT_EQ(before.size(), after.size()) << what;
        for (const auto& [path, box] : before) {
            const auto now = after.find(path);
            if (now != after.end())
                EXPECT_TRUE(now->second == box) << what << path;
        }
    };
    expectBack("the town: ");
    game.Click("UIResPanel/ButtonHeart"); // raises counters
    expectBack("a window: ");
    game.CloseOthers();
    game.Click("UIResPanel/ButtonLevel");
    expectBack("a window of two columns: ");
    game.CloseOthers();
    game.OpenBoard();
    expectBack("the board: ");
    // Brings the window to the size that the next call takes as its starting point.
    Resize(game, Laptop);
    expectBack("the landscape board: ", Laptop, {1280, 720});
}

} // namespace
} // namespace fernhill::tests
