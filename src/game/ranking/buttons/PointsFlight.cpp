/*
 * Animates points from a board cell towards the race's button. FlyRankingPoints turns the cell
 * into a screen point, asks RankingEntry for the target and hands over to Fly or Pop. The
 * completion goes to just one of them and is called when its animation is done. The game camera
 * and MergeLogic must exist by then.
 */
#include "game/ranking/buttons/PointsFlight.h"

#include "engine/scene/World.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateObjectPool.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/util/GameRandom.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/ranking/buttons/RankingEntry.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

constexpr float DesignWidth = 1080;
constexpr Vec2 Size{65, 65}; // of a flying picture, in percent of its own

// Start and end are the same point, so the number stays in place while its animation plays.
void Pop(const std::string& icon, int points, Vec2 place, Completion landed)
{
    const Ref<Node> flyer = State::StateObjectPool::Current().CreatePrefab("UIEffect_RankPoint");
    SetSprite(FindComponent<Image>(flyer, "Icon"), icon);
    FindComponent<Label>(flyer, "TextCount")->SetText("+" + ToText(points));
    AgileManager::Mode1("UI_RankScore")
        ->Object(flyer)
        .MoveFromToByScreen(place, place)
        .OnAllComplete(std::move(landed))
        .Play();
}

void Fly(const std::string& icon, int points, Vec2 from, Ref<Node> target, float pixel, Completion landed)
{
    constexpr int MostIcons = 3;
    constexpr float Gap = 0.2f, Spread = 100;
    // Gives one to three icons, not in proportion to the points: 5 points give 5 % 3 + 1 = 3, and
    // 6 give 1. Points must not be negative: -1 would give no icon, and landed would never run.
    const int icons = points % MostIcons + 1;
    // Only the last icon carries landed, so it runs once; the earlier ones get an empty
    // completion. Three icons start at delays of 0, 0.2 and 0.4.
    for (int i = 0; i < icons; ++i) {
        const Vec2 offset{GameRandom::Next(-Spread, Spread), GameRandom::Next(-Spread, Spread)};
        AgileManager::Mode1("ItemFly")
            ->Image(icon, Size)
            .MoveFromToByScreen(from + offset * pixel, UIResPanel::ScreenPointOf(*target))
            .Delay(Gap * float(i))
            .OpenEndTrigger()
            .SetTriggers("ItemFly_Icon", target)
            .OnAllComplete(i == icons - 1 ? std::move(landed) : Completion())
            .Play();
    }
}

} // namespace

void FlyRankingPoints(EActivityType race, const std::string& icon, int points, Position from, Completion landed)
{
    constexpr float Lift = 65;
    const ScreenAdaption& screen = *ScreenAdaption::Instance;
    const auto [width, height] = World::Current().ScreenSize();
    // Screen pixels to one unit of the design, measured by height on a wide screen and by width
    // otherwise. At a width of 2160 that is 2, so a lift of 65 becomes 130 pixels.
    const float pixel = screen.IsWide() ? height / screen.Height() : width / DesignWidth;
    const Vec2 start = GlobalVars::cameraGame->WorldToScreen(MergeLogic::Instance->GetGridPos(from));
    const Ref<Node> target = RankingEntry::FindPoints(race);
    // -1 stands for a button that isn't shown, so it fails the same test as one scrolled off to
    // the side.
    const float x = target ? UIResPanel::ScreenPointOf(*target).x : -1;
    if (x < 0 || x > width)
        Pop(icon, points, start + Vec2{0, Lift * pixel}, std::move(landed));
    else
        Fly(icon, points, start, target, pixel, std::move(landed));
}

} // namespace fernhill
