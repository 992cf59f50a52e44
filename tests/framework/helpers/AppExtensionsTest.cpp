/*
 * Checks the helpers that find, lend, layer and remove scene nodes, set pictures, and convert
 * dates, numbers and texts. The scene tests build small trees in the fixture's world, where the
 * order of children decides which node a search meets first. Lending goes in steps:
 * SetMemoryParent notes a node's place, and ResetMemoryParent brings it back once and then forgets
 * it. The conversions need no scene and run as a plain test.
 */
#include "framework/helpers/AppExtensions.h"
#include "engine/scene/SceneTest.h"

namespace fernhill::tests {

using AppExtensionsTest = SceneTest;

TEST_F(AppExtensionsTest, FindsNodesByTheRuleThatScreensRelyOn)
{
    Node& root = world.AddRoot("Window");
    Node& left = root.AddChild("Left");
    Node& right = root.AddChild("Right");
    const Ref<Node> deep = left.AddChild("Box").AddChild("Title"); // deeper, but in the earlier branch
    const Ref<Node> near = right.AddChild("Title");
    const Ref<Node> leftIcon = left.AddChild("Icon");
    right.AddChild("Icon");

    EXPECT_EQ(FindTransform(root, "Icon"), leftIcon);
    EXPECT_EQ(FindTransform(root, "Right/Title"), near);
    EXPECT_EQ(FindTransform(root, "Box/Title"), deep) << "a path starts at any level";
    // Neither child of root is called Title, so the search goes through the whole branch of Left
    // before it looks into Right. That is why the deeper node wins.
    EXPECT_EQ(FindTransform(root, "Title"), deep);
    // The search only goes down; Right is a sibling of Left.
    EXPECT_EQ(FindTransform(left, "Right"), nullptr);
    EXPECT_EQ(FindTransform(nullptr, "Title"), nullptr);

    const Ref<Node> own = left.AddChild("Title");
    EXPECT_EQ(FindTransform(root, "Title"), own) << "children come before grandchildren";
    own->Add<RectTransform>();
    // Switched off on purpose: the searches below still have to find it.
    own->SetActive(false);
    EXPECT_EQ(FindComponent<RectTransform>(root, "Title"), own->Rect());
    EXPECT_EQ(FindComponent<RectTransform>(root), own->Rect());
    EXPECT_EQ(FindComponent<RectTransform>(root, "Icon"), nullptr);
    std::vector<Ref<RectTransform>> all;
    FindComponents(root, "Title", all);
    // Three nodes are called Title by now, but only one of them has a RectTransform.
    EXPECT_EQ(all.size(), 1u);
}

TEST_F(AppExtensionsTest, ALentNodeComesBackAsItWas)
{
    const Ref<Node> home = world.AddRoot("Home");
    const Ref<Node> away = world.AddRoot("Away");
    home->SetScale(2);
    home->SetPosition({100, 0, 0});
    home->AddChild("First");
    Node& lent = home->AddChild("Lent");
    home->AddChild("Last");
    lent.SetPosition({10, 20, 0});
    lent.SetAngles({0, 0, 30});

    SetMemoryParent(lent, away);
    // The node keeps its place in the world. Home's offset and scale give 100 + 2 * 10 = 120 and 2
    // * 20 = 40.
    EXPECT_EQ(lent.WorldPosition(), Vec3(120, 40, 0));
    // A second move must not replace the remembered home, and the position set after it must be
    // overwritten by the reset.
    SetMemoryParent(lent, nullptr);
    lent.SetPosition({});
    ResetMemoryParent(lent);
    EXPECT_EQ(lent.Parent(), home);
    // It returns to its slot between First and Last and isn't added at the end.
    EXPECT_EQ(lent.SiblingIndex(), 1);
    EXPECT_EQ(lent.Position(), Vec3(10, 20, 0));
    EXPECT_EQ(lent.Angles(), Vec3(0, 0, 30));
    EXPECT_EQ(lent.Scale(), Vec3::All(1));
    lent.SetParent(away);
    ResetMemoryParent(lent);
    EXPECT_EQ(lent.Parent(), away) << "it has been forgotten";
}

TEST_F(AppExtensionsTest, LayersChildrenAndDeadThings)
{
    Node& root = world.AddRoot("Root");
    Node& done = root.AddChild("Done");
    Node& inside = done.AddChild("Inside");
    Node& open = root.AddChild("Open").AddChild("Inside");
    done.SetLayer(3);
    // The walk stops at a node that has the layer already. Done was given 3 by itself, so the node
    // below it keeps 0, while the one below Open gets 3.
    SetLayer(root, 3);
    EXPECT_EQ(open.Layer(), 3);
    EXPECT_EQ(inside.Layer(), 0) << "its parent had the layer already";

    // The names are the children to spare: Done goes and Open stays.
    DestroyChildren(root, {"Open"});
    ASSERT_EQ(root.ChildCount(), 1u);
    // This component dies with its node in the next call, so SetActive below is handed a dead
    // reference and must bear it.
    const Ref<RectTransform> gone = open.Add<RectTransform>();
    DestroyChildren(root);
    EXPECT_EQ(root.ChildCount(), 0u);
    SetActive(gone, false);
    DestroyChildren(nullptr);
}

TEST_F(AppExtensionsTest, APictureIsLookedUpUntilItIsThere)
{
    Image& image = world.AddRoot("Picture").Add<Image>();
    image.SetSprite(
        std::make_shared<SpriteData>(SpriteData{.name = "Bread"})); // as a layout leaves it before its bundle
    const std::string pixels(4, '\xff');
    const auto texture = Texture::FromPixels(1, 1, std::as_bytes(std::span(pixels)));
    const Sprite bread = std::make_shared<SpriteData>(SpriteData{.name = "Bread", .texture = texture});
    SpriteLibrary::Add("Items", {bread});
    // The image already has a sprite of this name, but one without a texture. The name alone must
    // therefore not end the lookup.
    SetSprite(image, "Bread");
    EXPECT_EQ(image.GetSprite(), bread);

    SpriteLibrary::Remove("Items");
    SetSprite(image, "Bread");
    EXPECT_EQ(image.GetSprite(), bread) << "it is still shown";
    // Unlike Bread, this name is neither in the library nor on the image, so the picture is
    // cleared.
    SetSprite(image, "Cake");
    EXPECT_EQ(image.GetSprite(), nullptr);
}

TEST(AppExtensions, TextsDatesAndNumbers)
{
    // Below an hour the text is minutes and seconds: 3545 is 59 * 60 + 5. From an hour on it is
    // the two largest units, and the rest is dropped: 86399 is one second short of a day and gives
    // 23h 59m.
    const std::pair<double, const char*> countdowns[] = {{-1, "00:00:00"}, {0, "00:00"},     {3545, "59:05"},
                                                         {3720, "1h 2m"},  {93600, "1d 2h"}, {86399, "23h 59m"}};
    for (const auto& [seconds, text] : countdowns)
        EXPECT_EQ(GetCountdownStr(TimeSpan::Seconds(seconds)), text);

    EXPECT_EQ(ToChallengeDay(DateTime::Of(2024, 3, 9)), "2024_03_09");
    // Weeks begin on Monday, and January 1 is in week 1 however short that is. In 2023 it was a
    // Sunday, so January 2 opens week 2, and December 31 ends week 53.
    const std::pair<DateTime, int> weeks[] = {{DateTime::Of(2024, 1, 1), 1}, {DateTime::Of(2024, 1, 7), 1},
                                              {DateTime::Of(2024, 1, 8), 2}, {DateTime::Of(2023, 1, 1), 1},
                                              {DateTime::Of(2023, 1, 2), 2}, {DateTime::Of(2023, 12, 31), 53}};
    for (const auto& [date, week] : weeks)
        EXPECT_EQ(WeekOfYear(date), week) << date.ToString();
    // The half second is cut off.
    EXPECT_EQ(ToMongoDate(ToDate("2024-03-09 10:11:12.5")), DateTime::Of(2024, 3, 9, 10, 11, 12));

    EXPECT_EQ(ToInt(""), 0);
    EXPECT_EQ(ToInt("-12"), -12);
    EXPECT_THROW(ToInt("12a"), GameError);
    EXPECT_THROW(ToDate("soon"), GameError);
    EXPECT_EQ(ToFirstUper("fern"), "Fern");
    EXPECT_EQ(ToFirstUper(""), "");
    EXPECT_TRUE(IsNullOrWhiteSpace("  "));
    // Only spaces count as blank here; a tab doesn't.
    EXPECT_FALSE(IsNullOrWhiteSpace(" \t"));

    const std::vector<int> list{1, 2, 3, 4, 5, 6, 7, 8};
    for (const bool fromTheGame : {false, true}) {
        // Sorting must bring back the list, which shows that no number was lost or doubled. The
        // shuffled order itself isn't checked.
        std::vector<int> shuffled = Shuffle(list, fromTheGame);
        std::ranges::sort(shuffled);
        EXPECT_EQ(shuffled, list);
    }
}

} // namespace fernhill::tests
