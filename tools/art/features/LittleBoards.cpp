#include "art/Kinds.h"
#include "art/features/Cells.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

// ---- The rim. It follows the cells, also around holes, and is laid out of pieces: each is a quarter of an empty place
// beside them, and shows what the rim looks like there.

struct Offset {
    int x, y; // in cells, from the empty place
};
using Cells = std::vector<Offset>;

struct RimLook {
    Tone tone;
    Colour floor; // between the cells

    // All cells grown by `by`. Neighbours are joined, so that the rim runs straight along them.
    static void Outline(Canvas& canvas, const Cells& cells, double by, double lower = 0)
    {
        const auto isCell = [&](int x, int y) {
            return std::ranges::any_of(cells, [&](Offset cell) { return cell.x == x && cell.y == y; });
        };
        for (const Offset cell : cells) {
            for (const Offset next : {Offset{0, 0}, {1, 0}, {0, 1}}) {
                if (!isCell(cell.x + next.x, cell.y + next.y))
                    continue;
                const double half = CellSize / 2;
                canvas.Rect({cell.x * CellPitch - half - by, cell.y * CellPitch - half - by + lower,
                             CellSize + next.x * CellPitch + 2 * by, CellSize + next.y * CellPitch + 2 * by},
                            22 + by);
            }
        }
    }

    // Rounds what is left of an empty place between a cell at its side, one above or below it, and their neighbour.
    static void RoundHole(Canvas& canvas, Offset corner, double by, double lower)
    {
        constexpr double Radius = 24, Widest = 30, Handle = .45;
        const double radius = Radius + Widest - by, edge = CellPitch - CellSize / 2 - by;
        Inside here(canvas, 0, lower);
        canvas.Scale(corner.x, corner.y);
        canvas.Move(edge + 1, edge + 1).Line(edge + 1, edge - radius).Line(edge, edge - radius);
        canvas.Curve(edge, edge - radius * Handle, edge - radius * Handle, edge, edge - radius, edge);
        canvas.Line(edge - radius, edge + 1).Close();
    }

    void Draw(Canvas& canvas, const Cells& cells) const
    {
        const Colour face = Mix(tone.light, tone.main, .5);
        const auto fill = [&](double by, double lower, Colour colour) {
            Outline(canvas, cells, by, lower);
            canvas.Fill(colour);
            if (cells.size() == 3) {
                RoundHole(canvas, cells.back(), by, lower);
                canvas.Fill(colour);
            }
        };
        fill(29, 10, tone.dark); // a little narrower, or it would show along the sides
        fill(30, 0, face);
        fill(26, 0, Mix(face, White, .35));
        fill(23, 0, face);
        fill(10, -1, Mix(floor, Night, .25));
        fill(8, 2, floor);

        // The cells have floors of their own.
        Outline(canvas, cells, 0);
        cairo_set_operator(canvas.Cairo(), CAIRO_OPERATOR_CLEAR);
        canvas.Fill(White);
        cairo_set_operator(canvas.Cairo(), CAIRO_OPERATOR_OVER);
    }
};

// By number, as the game lays them; x and y say to which corner of the empty place a piece belongs.
enum class Beside { Corner, Side, Row, Both };
struct Piece {
    int number, x, y;
    Beside cells;
};
constexpr Piece Pieces[] = {
    {1, 1, 1, Beside::Corner},  {2, -1, 1, Beside::Row},     {3, 1, 1, Beside::Row},      {4, -1, 1, Beside::Corner},
    {5, -1, -1, Beside::Side},  {6, -1, 1, Beside::Side},    {7, -1, -1, Beside::Corner}, {8, 1, -1, Beside::Row},
    {9, -1, -1, Beside::Row},   {10, 1, -1, Beside::Corner}, {11, 1, -1, Beside::Side},   {12, 1, 1, Beside::Side},
    {13, -1, -1, Beside::Both}, {14, 1, -1, Beside::Both},   {15, 1, 1, Beside::Both},    {16, -1, 1, Beside::Both},
};

Cells CellsBeside(const Piece& piece, bool edgeEnds)
{
    const Offset side{piece.x, 0}, row{0, piece.y}, corner{piece.x, piece.y};
    switch (piece.cells) {
    case Beside::Corner: return {corner};
    case Beside::Side: return edgeEnds ? Cells{side} : Cells{side, corner};
    case Beside::Row: return edgeEnds ? Cells{row} : Cells{row, corner};
    case Beside::Both: break;
    }
    return {side, row, corner};
}

Picture RimPiece(std::string name, const Piece& piece, bool edgeEnds, const RimLook& look)
{
    constexpr double Quarter = CellPitch / 2;
    constexpr int Overlap = 8; // into its neighbours, which look the same there, so that no seam shows
    const Point corner{piece.x < 0 ? -Quarter : 0, piece.y < 0 ? -Quarter : 0};
    return {.name = std::move(name),
            .width = Quarter,
            .height = Quarter,
            .margin = {Overlap, Overlap, Overlap, Overlap},
            .draw = [=, cells = CellsBeside(piece, edgeEnds)](Canvas& canvas) {
                canvas.Translate(-corner.x, -corner.y);
                look.Draw(canvas, cells);
            }};
}

// ---- Floors

Picture Floor(std::string name, Colour face, Colour ground)
{
    return {.name = std::move(name),
            .width = CellPitch,
            .height = CellPitch,
            .margin = {1, 1, 1, 1},
            .draw = [=](Canvas& canvas) {
                canvas.Cover(ground);
                canvas.Translate((CellPitch - CellSize) / 2, (CellPitch - CellSize) / 2);
                canvas.Rect({0, 0, CellSize, CellSize}, 24).Fill(Mix(ground, Night, .15));
                canvas.Rect(CellFace, 23).Fill(Down(0, CellSize, {Mix(face, ground, .08), face}));
            }};
}

// ---- Covers: a thick pad with something strewn on it

void DrawBlades(Canvas& canvas, int, Colour colour)
{
    for (const int side : {-1, 0, 1})
        canvas.Move(side * 6, 12).Line(side * 15, -14 + std::abs(side) * 7).Stroke(colour, 6);
}

void DrawLeaf(Canvas& canvas, int place, Colour colour)
{
    canvas.Turn((place * .16 - .7) * 2.1 + .5);
    canvas.Move(-24, 0).Curve(-10, -19, 12, -17, 25, 0).Curve(12, 17, -10, 19, -24, 0);
    canvas.Fill(place == 1 || place == 2 ? Rgb(0xF7C85C) : colour);
    canvas.Move(-29, 0).Line(14, 0).Stroke(Rgb(0x9A5226), 3);
}

void DrawLilyPad(Canvas& canvas, int, Colour)
{
    canvas.Scale(1, .6);
    for (const auto& [colour, lower] : {std::pair(Rgb(0x2F7A62), 7.), {Rgb(0x6DBB68), 0.}})
        canvas.Move(0, lower).Arc(0, lower, 25, .9, .45 + 2 * Pi).Fill(colour);
}

void DrawShell(Canvas& canvas, int place, Colour colour)
{
    if (place % 2) { // ripples
        for (const double y : {-7., 6.})
            canvas.Move(-24, y).Curve(-10, y - 9, 8, y + 9, 24, y).Stroke(colour, 5);
        return;
    }
    canvas.Turn(place * .4 - .3);
    canvas.Move(0, 16).Curve(-30, 8, -22, -18, 0, -18).Curve(22, -18, 30, 8, 0, 16).Fill(Rgb(0xFFF3DC));
    for (const double x : {-11., 0., 11.})
        canvas.Move(0, 13).Line(x, -13).Stroke(Rgb(0xE59A78), 3);
}

void DrawSnow(Canvas& canvas, int place, Colour)
{
    canvas.Oval(0, 6, 24, 13).Fill(Rgb(0x9DB9D2).Fade(.55));
    canvas.Oval(0, 1, 24, 13).Fill(White);
    if (place == 0)
        canvas.Star(0, -2, 9, 6, .45).Fill(Rgb(0xBFD6EA));
}

void DrawStraw(Canvas& canvas, int place, Colour colour)
{
    for (int blade = 0; blade < 4; ++blade) {
        const double turn = place * .9 + blade * 1.05, x = std::cos(turn) * 24, y = std::sin(turn) * 13;
        canvas.Move(-x, 4 - y).Line(x, y - 2).Stroke(blade % 2 ? colour : Rgb(0xB07F24), 5);
    }
}

void DrawChalk(Canvas& canvas, int place, Colour colour)
{
    if (place % 2)
        canvas.Move(-13, -13).Line(13, 13).Move(13, -13).Line(-13, 13);
    else
        canvas.Oval(0, 0, 15, 15);
    canvas.Stroke(Mix(colour, White, .5), 6);
}

void DrawRubble(Canvas& canvas, int place, Colour colour)
{
    canvas.Turn(place * .5 - .6);
    canvas.Lines({{-22, 9}, {-15, -11}, {3, -16}, {21, -5}, {18, 11}, {-3, 16}}).Close().Fill(Rgb(0x5E554D));
    canvas.Lines({{-20, 4}, {-14, -12}, {3, -17}, {20, -7}, {6, 3}, {-8, 0}}).Close().Fill(colour);
}

struct Strewn {
    std::string_view name;
    void (*draw)(Canvas&, int place, Colour colour);
};
constexpr Strewn StrewnThings[] = {{"turf", DrawBlades}, {"leaves", DrawLeaf},  {"lily pads", DrawLilyPad},
                                   {"sand", DrawShell},  {"snow", DrawSnow},    {"straw", DrawStraw},
                                   {"chalk", DrawChalk}, {"rubble", DrawRubble}};

Picture Cover(std::string name, Colour light, Colour dark, const Strewn& strewn)
{
    constexpr double S = CellSize;
    return {.name = std::move(name), .width = S, .height = S, .margin = {0, 0, 0, 6}, .draw = [=](Canvas& canvas) {
                canvas.Shadow({5, 5, S - 10, S - 10}, 22, {5, 10, .3});
                canvas.Rect({3, 4, S - 6, S - 6}, 24).Fill(Mix(dark, Night, .3));
                canvas.Rect({3, 4, S - 6, S - 15}, 24).Fill(Down(0, S, {light, dark}));
                canvas.Rect({7, 8, S - 14, S - 23}, 20).Stroke(White.Fade(.3), 3);
                const Point places[] = {{40, 36}, {88, 44}, {44, 80}, {90, 88}};
                for (int place = 0; place < int(std::size(places)); ++place) {
                    Inside here(canvas, places[place].x, places[place].y);
                    strewn.draw(canvas, place, Mix(light, White, .35));
                }
            }};
}

// Dust over the whole cell and a net hanging over its lower half; the item below stays readable.
void DrawNet(Canvas& canvas)
{
    constexpr double S = CellSize, Sag = 92, Top = 52;
    canvas.Rect(CellFace, 23).Clip();
    canvas.Cover(Rgb(0x8F9A88).Fade(.34));
    const auto rope = [&]() -> Canvas& { return canvas.Move(0, Top).Curve(40, Sag, 90, Sag, S, Top); };
    {
        Inside below(canvas);
        rope().Line(S, S).Line(0, S).Clip();
        struct Line {
            Colour colour;
            double y;
        };
        for (const auto& [colour, y] : {Line{Rgb(0x4A4030).Fade(.35), 2.5}, {White, 0}}) {
            for (int i = -4; i < 6; ++i)
                canvas.Move(i * 30, y).Line(i * 30 + S, y + S).Move(i * 30 + S, y).Line(i * 30, y + S);
            canvas.Stroke(colour, 3);
        }
    }
    rope().Stroke(White, 5);
}

} // namespace

// What a little game's board is made of: its rim (light, main, dark), and under the name of `sprites` its floors (on a
// chequered board the darker one first), the net over a half locked cell and the cover over a locked one. A game that
// uses those of another only has a rim.
Pictures LittleBoard(const Row& row)
{
    const auto rim = row.Tints("rim", 3, 3);
    const RimLook look{{rim[0], rim[1], rim[2]}, row.Tint("ground", rim[2])};
    Pictures pictures;
    for (const Piece& piece : Pieces) {
        const std::string name = "Rim_" + row.Name() + "_" + std::to_string(piece.number);
        pictures.push_back(RimPiece(name, piece, false, look));
        if (piece.cells == Beside::Both) // the game tells two apart, by the colour of the place on a chequered floor
            pictures.back().aliases = {"Rim_" + row.Name() + "_" + std::to_string(piece.number + 4)};
        if (piece.cells == Beside::Side || piece.cells == Beside::Row)
            pictures.push_back(RimPiece(name + "_End", piece, true, look));
    }
    if (!row.Has("sprites"))
        return pictures;

    const std::string sprites = row.Text("sprites");
    const Strewn& strewn = PickOne(row, StrewnThings, row.Text("strewn"));
    const auto floors = row.Tints("floor", 1, 2), cover = row.Tints("cover", 2, 2);
    for (size_t i = 0; i < floors.size(); ++i)
        pictures.push_back(Floor(sprites + "_bg_" + std::to_string(i + 1), floors[i], look.floor));
    pictures.push_back({.name = "grid_lock_1_" + sprites, .width = CellSize, .height = CellSize, .draw = DrawNet});
    pictures.push_back(Cover("grid_lock_2_" + sprites, cover[0], cover[1], strewn));
    pictures.back().aliases = {"grid_lock_3_" + sprites};
    return pictures;
}

} // namespace fernhill::art
