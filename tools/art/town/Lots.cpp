#include "art/Dice.h"
#include "art/Kinds.h"
#include "art/town/Garden.h"
#include "art/town/Houses.h"
#include "art/town/Mountain.h"
#include "art/town/Snow.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {

namespace {

// The ground that belongs to a building. Its origin is the building's front step.
struct LotPlan {
    enum class Garden { Shop, Home, Terrace, Plot };

    Garden garden = Garden::Home;
    double half = 0;              // of its width
    double back = 92, front = 84; // how far it reaches behind and before the step
    double paving = 0;            // half the width of what is paved before the house
    Planting planting;
    unsigned seed = 0;       // that of its house
    bool mountain = false;   // with walls, rails and slates; deep in snow around a ruin
    bool isByTheSea = false; // sand, walls and ropes instead of turf, hedges and pickets

    Box All() const { return {-half, -back, 2 * half, back + front}; }
    bool IsHouse() const { return garden == Garden::Shop || garden == Garden::Home; }
};

constexpr double HedgeWidth = 28, Edge = 14;

void DrawSeasideLot(Canvas& canvas, const LotPlan& lot)
{
    constexpr double WallWidth = 18;
    if (lot.garden == LotPlan::Garden::Terrace)
        DrawDecking(canvas, lot.All().Inset(3));
    else
        DrawShingle(canvas, lot.All());
    if (!lot.IsHouse())
        return;
    DrawSeaWall(canvas, -lot.half, -lot.back + 14, 2 * lot.half);
    DrawDecking(canvas, {-lot.paving, -12, 2 * lot.paving, lot.front + 12});
    for (const double x : {-lot.half, lot.half - WallWidth})
        DrawSideSeaWall(canvas, x, -lot.back + 16, 10, WallWidth);
}

// Turf, paving and the hedge: on three sides of a house, behind everything else.
void DrawLot(Canvas& canvas, const LotPlan& lot)
{
    if (lot.isByTheSea)
        return DrawSeasideLot(canvas, lot);
    if (lot.garden == LotPlan::Garden::Terrace)
        (lot.mountain ? DrawSlabs : DrawCobbles)(canvas, lot.All().Inset(3), 18);
    else
        canvas.Rect(lot.All(), 18)
            .Fill(lot.mountain ? Down(-lot.back, lot.front, {Rgb(0xA3D296), Rgb(0x8FC487)})
                               : Down(-lot.back, lot.front, {Rgb(0x9BD06E), Rgb(0x86C15C)}));
    (lot.mountain ? DrawDryWall : DrawHedge)(canvas, -lot.half, -lot.back + 14, 2 * lot.half, lot.IsHouse() ? 37 : 30);
    if (!lot.IsHouse())
        return;
    (lot.mountain ? DrawSlabs : DrawCobbles)(canvas, {-lot.paving, -12, 2 * lot.paving, lot.front + 12}, 14);
    for (const double x : {-lot.half, lot.half - HedgeWidth})
        (lot.mountain ? DrawSideWall : DrawSideHedge)(canvas, x, -lot.back + 22, 10, HedgeWidth);
}

// A bed at either side, before a house with pickets.
void DrawLotFront(Canvas& canvas, const LotPlan& lot)
{
    constexpr double SmallBed = 42, RoomForBeds = 260;
    if (lot.IsHouse()) {
        const double inner = lot.paving + 8, width = lot.half - Edge - inner;
        for (const double x : {-lot.half + Edge, inner}) {
            if (width > 30)
                DrawBed(canvas, {x, 18, width, lot.front - 42}, lot.planting);
            const double left = x < 0 ? -lot.half + 2 : lot.paving + 5, foot = lot.front - 7;
            const double wide = lot.half - lot.paving - 7;
            if (lot.isByTheSea)
                DrawRopeFence(canvas, left, foot, wide);
            else
                (lot.mountain ? DrawRailFence : DrawPickets)(canvas, left, foot, wide, false);
        }
    } else if (2 * lot.half >= RoomForBeds) {
        for (const double x : {-lot.half + 10, lot.half - 10 - SmallBed})
            DrawBed(canvas, {x, -16, SmallBed, lot.front + 4}, lot.planting);
    }
}

constexpr Colour Earth = Rgb(0xCDB280), DarkEarth = Rgb(0xA98D60);

// High grass, and bare earth where people used to walk.
void DrawWildLot(Canvas& canvas, const LotPlan& lot)
{
    if (lot.mountain)
        return; // under snow, which belongs to the map's ground
    Dice dice(lot.seed);
    const double trodden = lot.IsHouse() ? lot.half * .3 : lot.half * .5;
    for (const auto& [colour, lower] : {std::pair(Rgb(0xB9A768), 3.), {Earth, 0.}}) {
        Dice same(lot.seed + 1);
        for (int i = 0; i < 9; ++i) {
            const double down = lot.IsHouse() ? -4 + i * (lot.front - 10) / 8 : same.Between(-16, 12);
            canvas.Oval(same.Between(-.5, .5) * trodden * (lot.IsHouse() ? 1 : 2.2), down + lower,
                        trodden * same.Between(.5, .9), same.Between(8, 14));
            canvas.Fill(colour);
        }
    }
    for (int i = 0; i < 7; ++i)
        canvas.Oval(dice.Between(-1.2, 1.2) * trodden, dice.Between(0, lot.front - 12), dice.Between(2, 5), 2.4)
            .Fill(i % 2 ? DarkEarth : Stone.main);
    if (lot.IsHouse() && lot.seed % 3 == 0) {
        const double x = lot.half * dice.Between(-.4, .4);
        canvas.Oval(x, 46, 42, 11).Fill(DarkEarth);
        canvas.Oval(x, 48, 35, 8).Fill(Rgb(0x9DB7B4));
        canvas.Oval(x - 9, 46, 14, 2.6).Fill(White.Fade(.5));
    }
    for (int i = 0; i < int(lot.half / 18); ++i) {
        const double x = dice.Between(-.92, .92) * lot.half, y = dice.Between(-lot.back * .7, lot.front - 8);
        if (std::abs(x) > trodden * 1.2)
            DrawDryGrass(canvas, x, y, dice.Between(.5, .8));
    }
}

void DrawRubble(Canvas& canvas, double x, double y, Dice& dice)
{
    constexpr Colour Bricks[] = {Rgb(0xA9715A), Rgb(0x98928B), Rgb(0xBB8468), Rgb(0x827C75)};
    canvas.Oval(x, y + 3, 46, 11).Fill(GroundShade.Fade(.25));
    for (int row = 0; row < 3; ++row) {
        for (int i = 0; i < 5 - row * 2; ++i) {
            Inside brick(canvas, x + (i - 2 + row) * 17 + dice.Between(-5, 5), y - row * 10 + dice.Between(-2, 2), 1,
                         dice.Between(-.6, .6));
            canvas.Rect({-11, -7, 22, 13}, 3).Fill(Bricks[(i + row * 2) % 4]);
            canvas.Rect({-9, -6, 18, 4}, 1).Fill(White.Fade(.22));
        }
    }
}

// Rubble at one side, what is left of the fence at the other, and tall grass; the way to the door stays clear.
void DrawWildLotFront(Canvas& canvas, const LotPlan& lot)
{
    Dice dice(lot.seed);
    const double side = lot.seed % 2 ? 1 : -1; // that of the broken roof
    if (lot.mountain) {
        if (!lot.IsHouse())
            return;
        DrawRailFence(canvas, side > 0 ? -lot.half + 8 : lot.half * .42, lot.front - 10, lot.half * .5, true);
        DrawDrift(canvas, -side * lot.half * .8, lot.front - 4, lot.half * .36, 16);
        return DrawDrift(canvas, side * lot.half * .62, lot.front - 8, lot.half * .5, 24);
    }
    if (lot.IsHouse()) {
        DrawRubble(canvas, side * lot.half * dice.Between(.58, .7), 34, dice);
        const double width = lot.half * .46;
        if (lot.isByTheSea) {
            DrawSandDrift(canvas, -side * lot.half * .66, lot.front - 16, lot.half * .62);
            DrawSandDrift(canvas, -side * lot.half * .3, lot.front - 36, lot.half * .4);
        } else {
            DrawPickets(canvas, side > 0 ? -lot.half + 10 : lot.half - 10 - width, lot.front - 12, width, true);
        }
    }
    const int clumps = int(lot.half / 13);
    for (int i = 0; i < clumps; ++i) {
        const double across = 2. * i / (clumps - 1) - 1;
        if (std::abs(across) > (lot.IsHouse() ? .34 : .5) && dice.Between(0, 1) > .35)
            DrawDryGrass(canvas, across * lot.half * .94, lot.front - dice.Between(2, 20), dice.Between(.6, 1.3));
    }
}

constexpr struct {
    std::string_view name;
    LotPlan::Garden garden;
} Gardens[] = {
    {"shop", LotPlan::Garden::Shop},
    {"home", LotPlan::Garden::Home},
    {"terrace", LotPlan::Garden::Terrace},
    {"plot", LotPlan::Garden::Plot},
};

LotPlan ReadLot(const Row& row)
{
    LotPlan lot{.garden = PickOne(row, Gardens, row.Text("garden")).garden,
                .planting = ReadPlanting(row, "flowers"),
                .seed = SeedOf(row.Name())};
    double width = 120;
    if (lot.IsHouse()) {
        const double house = ReadHouse(row.Other("House", row.Name())).width;
        width = house * 1.5;
        lot.paving = lot.garden == LotPlan::Garden::Shop ? house * .4 : 30;
    } else {
        lot.back = 62;
        lot.front = 40;
    }
    lot.mountain = row.Flag("mountain");
    lot.isByTheSea = row.Flag("seaside");
    lot.half = row.Number("width", width) / 2;
    lot.back = row.Number("back", lot.back);
    lot.front = row.Number("front", lot.front);
    return lot;
}

} // namespace

// Lot_NAME lies below the building NAME, and Lot_NAME_Front stands before it; their _Ruin forms belong to the ruin.
Pictures Lot(const Row& row)
{
    const LotPlan lot = ReadLot(row);
    const Box ground = lot.All().Inset(-LotMargin, -LotMargin - 20, -LotMargin, -LotMargin);
    const Box front{ground.x, -46, ground.width, ground.Bottom() + 46};
    const auto picture = [&](const std::string& suffix, const Box& box, void (*draw)(Canvas&, const LotPlan&)) {
        Picture one =
            StandingPicture("Lot_" + row.Name() + suffix, box, MapScale, [=](Canvas& canvas) { draw(canvas, lot); });
        one.isAlone = true;
        return one;
    };
    return {picture("", ground, DrawLot), picture("_Front", front, DrawLotFront), picture("_Ruin", ground, DrawWildLot),
            picture("_Ruin_Front", front, DrawWildLotFront)};
}

} // namespace fernhill::art
