#include "art/Dice.h"
#include "art/Kinds.h"
#include "art/town/Garden.h"
#include "art/town/Houses.h"

#include <algorithm>

namespace fernhill::art {

namespace {

// The ground that belongs to a building. Its origin is the building's front step.
struct LotPlan {
    enum class Garden { Shop, Home, Terrace, Plot, Bed };

    Garden garden = Garden::Home;
    double half = 0;              // of its width
    double back = 92, front = 84; // how far it reaches behind and before the step
    double paving = 0;            // half the width of what is paved before the house
    Planting planting;

    Box All() const { return {-half, -back, 2 * half, back + front}; }
    bool IsHouse() const { return garden == Garden::Shop || garden == Garden::Home; }
};

constexpr double HedgeWidth = 28, Edge = 14;

// Turf, paving and the hedge: on three sides of a house, behind everything else.
void DrawLot(Canvas& canvas, const LotPlan& lot)
{
    if (lot.garden == LotPlan::Garden::Bed)
        return DrawBed(canvas, lot.All().Inset(4), lot.planting);
    if (lot.garden == LotPlan::Garden::Terrace)
        DrawCobbles(canvas, lot.All().Inset(3), 18);
    else
        canvas.Rect(lot.All(), 18).Fill(Down(-lot.back, lot.front, {Rgb(0x9BD06E), Rgb(0x86C15C)}));
    DrawHedge(canvas, -lot.half, -lot.back + 14, 2 * lot.half, lot.IsHouse() ? 37 : 30);
    if (!lot.IsHouse())
        return;
    DrawCobbles(canvas, {-lot.paving, -12, 2 * lot.paving, lot.front + 12});
    for (const double x : {-lot.half, lot.half - HedgeWidth})
        DrawSideHedge(canvas, x, -lot.back + 22, 10, HedgeWidth);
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
            DrawPickets(canvas, x < 0 ? -lot.half + 2 : lot.paving + 5, lot.front - 7, lot.half - lot.paving - 7);
        }
    } else if (lot.garden != LotPlan::Garden::Bed && 2 * lot.half >= RoomForBeds) {
        for (const double x : {-lot.half + 10, lot.half - 10 - SmallBed})
            DrawBed(canvas, {x, -16, SmallBed, lot.front + 4}, lot.planting);
    }
}

void DrawWildLot(Canvas& canvas, const LotPlan& lot)
{
    Dice dice(unsigned(lot.half * 6));
    const auto blot = [&](Colour colour, double share, double top, double least, double most) {
        const double size = dice.Between(least, most) * std::min(1., lot.half / 150), reach = lot.half - size;
        canvas.Oval(dice.Between(-reach, reach) * share, dice.Between(top, lot.front - 24), size, size * .45)
            .Fill(colour);
    };
    for (int i = 0; i < 26; ++i)
        blot(Rgb(0x93A95A), 1, -lot.back + 30, 36, 64);
    for (int i = 0; i < 8; ++i)
        blot(Rgb(0xB79C68).Fade(.55), .7, 0, 20, 46);
    if (!lot.IsHouse())
        return;
    canvas.Oval(lot.half * .27, 40, 44, 13).Fill(Rgb(0x8E7A55).Fade(.6));
    canvas.Oval(lot.half * .27, 42, 34, 9).Fill(Rgb(0xA9C4C4).Fade(.7));
    canvas.Oval(lot.half * .27 - 8, 40, 14, 3).Fill(White.Fade(.5));
}

void DrawRubble(Canvas& canvas, double x, double y, Dice& dice)
{
    constexpr Colour Bricks[] = {Rgb(0xB98069), Rgb(0xA5A09A), Rgb(0xC9967C), Rgb(0x8E8A84)};
    canvas.Oval(x, y + 2, 42, 10).Fill(GroundShade.Fade(.22));
    for (int i = 0; i < 11; ++i) {
        const double aside = dice.Between(-32, 32), up = dice.Between(0, 16) + (i > 6 ? 4 : 0);
        Inside brick(canvas, x + aside, y - up, 1, dice.Between(-.5, .5));
        canvas.Rect({-10, -6, 20, 11}, 3).Fill(Bricks[i % 4]);
        canvas.Rect({-8, -5, 16, 3}).Fill(White.Fade(.25));
    }
    for (const auto& [turn, length] : {std::pair(-.25, 62.), {.35, 54}}) {
        Inside plank(canvas, x, y - 12, 1, turn);
        canvas.Rect({-length / 2, -5, length, 9}, 2).Fill(Down(-5, 5, {Rgb(0xA98560), Rgb(0x7E5F42)}));
    }
}

// Tall grass, rubble and what is left of the fence.
void DrawWildLotFront(Canvas& canvas, const LotPlan& lot)
{
    Dice dice(unsigned(lot.half * 2));
    const auto grow = [&](int count, double y, double pitch, double size) {
        for (int i = 0; i < count; ++i)
            DrawGrassClump(canvas, dice.Between(-lot.half + 14, lot.half - 14), y + i * pitch, size + i % 3 * .25,
                           i % 2);
    };
    if (!lot.IsHouse())
        return grow(int(lot.half / 20), lot.front - 24, 2, .7);
    grow(16, 16, (lot.front - 36) / 16, .8);
    DrawRubble(canvas, lot.half * .48, lot.front - 38, dice);
    DrawPickets(canvas, -lot.half + 8, lot.front - 12, lot.half * .4, true);
    DrawPickets(canvas, lot.half * .67, lot.front - 10, lot.half * .3, true);
    grow(7, lot.front - 8, 0, .6);
}

constexpr std::pair<std::string_view, LotPlan::Garden> Gardens[] = {{"shop", LotPlan::Garden::Shop},
                                                                    {"home", LotPlan::Garden::Home},
                                                                    {"terrace", LotPlan::Garden::Terrace},
                                                                    {"plot", LotPlan::Garden::Plot},
                                                                    {"bed", LotPlan::Garden::Bed}};

LotPlan ReadLot(const Row& row)
{
    const auto garden =
        std::ranges::find(Gardens, row.Text("garden"), &std::pair<std::string_view, LotPlan::Garden>::first);
    if (garden == std::end(Gardens))
        row.Fail("there is no garden like that");
    LotPlan lot{.garden = garden->second, .planting = ReadPlanting(row, "flowers")};
    double width = 120;
    if (lot.IsHouse()) {
        const double house = ReadHouse(row.Other("House", row.Name())).width;
        width = house * 1.5;
        lot.paving = lot.garden == LotPlan::Garden::Shop ? house * .4 : 30;
    } else {
        lot.back = 62;
        lot.front = 40;
    }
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
