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

// One quiet patch of high grass, with bare earth where people used to walk.
void DrawWildLot(Canvas& canvas, const LotPlan& lot)
{
    constexpr Colour HighGrass = Rgb(0x93A95A), Earth = Rgb(0xB79C68);
    const double middle = (lot.front - lot.back) / 2 + 14, reach = (lot.front + lot.back) / 2 - 22;
    canvas.Oval(0, middle, lot.half * .96, reach).Fill(HighGrass.Fade(.6));
    if (!lot.IsHouse())
        return;
    canvas.Oval(0, 26, lot.half * .4, 30).Fill(Earth.Fade(.55));
    canvas.Oval(lot.half * .3, 40, 40, 11).Fill(Rgb(0x8E7A55).Fade(.6));
    canvas.Oval(lot.half * .3, 42, 32, 8).Fill(Rgb(0xA9C4C4).Fade(.7));
    canvas.Oval(lot.half * .3 - 8, 40, 14, 3).Fill(White.Fade(.5));
}

void DrawRubble(Canvas& canvas, double x, double y, Dice& dice)
{
    constexpr Colour Bricks[] = {Rgb(0xB98069), Rgb(0xA5A09A), Rgb(0xC9967C), Rgb(0x8E8A84)};
    canvas.Oval(x, y + 2, 34, 8).Fill(GroundShade.Fade(.22));
    for (int i = 0; i < 6; ++i) {
        const double aside = (i % 3 - 1) * 19 + dice.Between(-4, 4), up = i / 3 * 10;
        Inside brick(canvas, x + aside, y - up, 1, dice.Between(-.5, .5));
        canvas.Rect({-10, -6, 20, 11}, 3).Fill(Bricks[i % 4]);
        canvas.Rect({-8, -5, 16, 3}).Fill(White.Fade(.25));
    }
}

// Some rubble, what is left of the fence, and tall grass at the sides: the way to the door stays clear.
void DrawWildLotFront(Canvas& canvas, const LotPlan& lot)
{
    const auto grow = [&](double share, double y, double size) { DrawGrassClump(canvas, lot.half * share, y, size); };
    if (!lot.IsHouse()) {
        for (const double share : {-.72, .66})
            grow(share, lot.front - 18, .8);
        return;
    }
    Dice dice(unsigned(lot.half * 2));
    DrawRubble(canvas, lot.half * .66, 30, dice);
    DrawPickets(canvas, -lot.half + 12, lot.front - 14, lot.half * .42, true);
    for (const auto& [share, size] : {std::pair(-.86, 1.1), {-.62, .8}, {.84, 1.}})
        grow(share, lot.front - 12, size);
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
