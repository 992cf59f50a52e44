#include "game/core/player/GlobalVars.h"
#include "support/Game.h"
#include "ui/screen/ScreenAdaption.h"

#include <gtest/gtest.h>

namespace fernhill::tests {
namespace {

constexpr Vec2 Upright{540, 1200};

class WideScreens : public testing::Test {
protected:
    void Resize(Vec2 size)
    {
        game.GetProgram().GetWindow().Resize(int(size.x), int(size.y));
        game.Run(0.6);
    }

    void PlayAt(int level)
    {
        game.RunToMap();
        DB::SetInt("MergeLevel", level);
        game.Restart();
        game.RunToMap();
        game.CloseOthers();
    }

    // What the player can press there now; not what lies inside another button or is scrolled out of view.
    static std::vector<std::pair<std::string, Box>> Buttons(std::initializer_list<const char*> places)
    {
        std::vector<std::pair<std::string, Box>> found;
        for (const char* const place : places) {
            const Ref<Node> root = World::Current().Find(place);
            if (!root)
                continue;
            for (const Ref<Button>& button : root->GetAllInChildren<Button>()) {
                const Ref<Node> parent = button->GetNode().Parent();
                if (!parent->GetInParents<Button>() && !parent->GetInParents<ScrollView>())
                    found.emplace_back(button->GetNode().Name(), Canvas::OnScreen(button->GetNode()));
            }
        }
        return found;
    }

    static void ExpectApart(const std::vector<std::pair<std::string, Box>>& buttons, Vec2 screen)
    {
        constexpr float Slack = 2; // pixels
        EXPECT_GT(buttons.size(), 5u);
        for (size_t i = 0; i < buttons.size(); ++i) {
            const auto& [name, box] = buttons[i];
            EXPECT_TRUE(box.x >= -Slack && box.y >= -Slack && box.Right() <= screen.x + Slack &&
                        box.Top() <= screen.y + Slack)
                << name << " leaves the screen of " << screen.x << " x " << screen.y;
            for (size_t j = i + 1; j < buttons.size(); ++j) {
                const auto& [other, its] = buttons[j];
                const bool isApart = box.Right() <= its.x + Slack || its.Right() <= box.x + Slack ||
                                     box.Top() <= its.y + Slack || its.Top() <= box.y + Slack;
                EXPECT_TRUE(isApart) << name << " and " << other << " at " << screen.x << " x " << screen.y;
            }
        }
    }

    // Where each part of the interface stands.
    static std::map<std::string, Box> Places()
    {
        std::map<std::string, Box> places;
        const std::function<void(const std::string&, const Node&)> add = [&](const std::string& path,
                                                                             const Node& node) {
            if (!node.IsActive())
                return;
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

    const bool m_before = std::exchange(ScreenAdaption::HasWideLayouts, true);
    Game game;
    ~WideScreens() override { ScreenAdaption::HasWideLayouts = m_before; }
};

TEST_F(WideScreens, EveryButtonStandsOnTheScreenAndCoversNoOther)
{
    for (const int level : {1, 20, 30}) {
        PlayAt(level);
        for (const Vec2 size : {Vec2{1366, 768}, {1920, 1080}, {1280, 1000}, {1843, 768}, {922, 768}}) {
            SCOPED_TRACE(level);
            Resize(size);
            ExpectApart(Buttons({"UI/UIHud", "UIResPanel"}), size);
            game.OpenBoard();
            game.Run(1);
            ExpectApart(Buttons({"UIMergeTop", "UIMergeBottom", "UIResPanel"}), size);
            game.CloseBoard();
        }
    }
}

TEST_F(WideScreens, AnUprightScreenIsTheSameAfterALandscapeOne)
{
    Resize(Upright);
    PlayAt(20);
    const auto comesBack = [&](const char* what) {
        game.Run(2);
        const auto before = Places();
        Resize({1366, 768});
        Resize(Upright);
        game.Run(2);
        const auto after = Places();
        EXPECT_EQ(before.size(), after.size()) << what;
        for (const auto& [path, box] : before) {
            const auto now = after.find(path);
            if (now != after.end())
                EXPECT_TRUE(now->second.x == box.x && now->second.y == box.y && now->second.width == box.width &&
                            now->second.height == box.height)
                    << what << path;
        }
    };
    comesBack("the town: ");
    game.Click("UIHud/m_buttonSetting");
    comesBack("a window: ");
    game.CloseOthers();
    game.OpenBoard();
    comesBack("the board: ");
}

} // namespace
} // namespace fernhill::tests
