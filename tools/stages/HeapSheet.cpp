/*
 * Paints one picture with a grid of stages, ten in a row, and writes it as a PNG. DrawHeapSheet
 * moves the origin to each cell in turn, DrawStage scales down to the heap's own units and adds a
 * label, and DrawHeap colours each tile by whether it can be taken. All of them share one canvas,
 * so each cell's transformation must be undone before the next.
 */
#include "stages/HeapSheet.h"

#include "art/Canvas.h"
#include "content/stages/Heap.h"

namespace fernhill::content {

namespace {

constexpr int Columns = 10;
constexpr int CellWidth = 190, CellHeight = 230; // pixels of the sheet
constexpr double Zoom = 0.16;
constexpr art::Colour Grass = art::Rgb(0x86BE62), Edge = art::Rgb(0x2E5A28);
constexpr art::Colour OpenFace = art::Rgb(0xFFF6D8), CoveredFace = art::Rgb(0xA69F8C);

void DrawTile(art::Canvas& canvas, const TileArea& area, art::Colour face)
{
    canvas.Rect(art::Box{area.left, area.top, area.right - area.left, area.bottom - area.top}.Inset(2), 24);
    // The path is kept so that the stroke can outline the same shape.
    canvas.FillAndKeep(face);
    canvas.Stroke(Edge, 6);
}

void DrawHeap(art::Canvas& canvas, const RunningStage& heap)
{
    for (const RunningStage::Tile& tile : heap.Tiles())
        DrawTile(canvas, TileArea::Of(tile.pos, heap.Bounds()),
                 heap.IsClickAbleBlock(tile.pos) ? OpenFace : CoveredFace);
    // The stack's area comes first, as its open tile would otherwise be painted over.
    for (const BlindBlockGroup& stack : heap.BlindBlockGroups()) {
        DrawTile(canvas, TileArea::Of(stack, heap.Bounds()), CoveredFace);
        DrawTile(canvas, TileArea::Of(stack.viewPos, heap.Bounds()), OpenFace);
    }
}

void DrawStage(art::Canvas& canvas, const AuthoredStage& stage)
{
    // The last part is the stage's figure; the parts before it are warm-ups.
    const RunningStage heap(stage.parts.back());
    canvas.Scale(Zoom, Zoom);
    DrawHeap(canvas, heap);
    canvas.Move(Lawn.left, Lawn.bottom + 90).Fill(Edge); // sets the text's colour
    // Filling uses up the path and with it the current point, so the text needs its start again.
    canvas.Move(Lawn.left, Lawn.bottom + 90);
    cairo_set_font_size(canvas.Cairo(), 90);
    cairo_show_text(canvas.Cairo(), Format("{0} {1} ({2})", stage.number, stage.figure, heap.GetBlockCount()).c_str());
    // The text leaves a current point behind, and cairo_restore doesn't reset the path.
    cairo_new_path(canvas.Cairo());
}

} // namespace

void DrawHeapSheet(std::span<const AuthoredStage> stages, const std::filesystem::path& file)
{
    const int count = int(stages.size());
    // Rounds the rows up: 23 stages need (23 + 9) / 10 = 3 rows, a sheet of 1900 by 690 pixels.
    art::Canvas canvas(Columns * CellWidth, (count + Columns - 1) / Columns * CellHeight);
    canvas.Cover(Grass);
    for (int i = 0; i < count; ++i) {
        cairo_save(canvas.Cairo());
        // Stage index 12 lies in column 2 of row 1, so its origin is at 475, 337.
        canvas.Translate(i % Columns * CellWidth + CellWidth / 2, i / Columns * CellHeight + CellHeight / 2 - 8);
        DrawStage(canvas, stages[size_t(i)]);
        cairo_restore(canvas.Cairo());
    }
    if (cairo_surface_write_to_png(cairo_get_target(canvas.Cairo()), file.c_str()) != CAIRO_STATUS_SUCCESS)
        throw GameError("Can't write " + file.string());
}

} // namespace fernhill::content
