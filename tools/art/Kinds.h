#pragma once

#include "art/Canvas.h"
#include "art/Row.h"

#include <algorithm>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace fernhill::art {

// A recipe's picture: a visible box with its top left corner at 0, 0, and a margin around it.
struct Picture {
    std::string name;
    double width, height;
    Border margin = {};
    Border stretch = {};             // counted from the visible box; all 0 = scaled as a whole
    std::optional<Point> pivot = {}; // in the visible box; else its middle
    bool isAlone = false;            // a texture of its own, for pictures of which few are seen at once
    std::function<void(Canvas&)> draw;
    std::vector<std::string> aliases = {};
    std::string atlas = {}; // none: that of its file
};
using Pictures = std::vector<Picture>;

// A picture drawn in units of its own, `scale` pixels each. `box` holds all of it; `pivot` is where it stands or turns.
Picture StandingPicture(std::string name, const Box& box, double scale, std::function<void(Canvas&)> draw,
                        Point pivot = {});

// PaperShapes.cpp: NAME_Shape, for albums in which the picture NAME is still missing: the things of its scene as shapes
// of brown paper.
Picture ShapePicture(const std::string& name, double width, double height, double scale,
                     std::vector<std::function<void(Canvas&)>> things);

// Lies over a scene or a scrolling list: hides its square corners in the colours of the panel around it, and draws its
// wooden rim.
Picture ViewFrame(std::string name, int side, int corner, Colour top, Colour bottom);

// Pixels a unit for whatever stands on the map.
inline constexpr double MapScale = 2;
inline constexpr double LotMargin = 10; // clear units around the ground in a Lot's picture; 20 more for its hedge

// What each kind of row in content/art draws. The row is read at once; only the drawing comes later, on any thread.

// Interface.cpp: parts that the game stretches
Pictures Button(const Row&);
Pictures RoundButton(const Row&);
Pictures Panel(const Row&);
Pictures Card(const Row&);
Pictures Plaque(const Row&);
Pictures Plate(const Row&);
Pictures Pill(const Row&);
Pictures Bar(const Row&);
Pictures Ribbon(const Row&);
Pictures Tabs(const Row&);
Pictures Toggle(const Row&);
Pictures Field(const Row&);
Pictures Speech(const Row&);
Pictures Badge(const Row&);
Pictures NamePlate(const Row&);
Pictures Dot(const Row&);

// Shapes.cpp: marks, glows and other single drawings
Pictures Mark(const Row&);
Pictures Shape(const Row&);

// Gifts.cpp
Pictures Gift(const Row&);

// Items.cpp
Pictures Icon(const Row&);
Pictures Sticker(const Row&);
Pictures Chain(const Row&);
Pictures Pile(const Row&);

// Folk.cpp
Pictures Person(const Row&);
Pictures Frame(const Row&);

// Street.cpp
Pictures Held(const Row&);
Pictures StreetPart(const Row&);

// Houses.cpp, Landmarks.cpp
Pictures Look(const Row&);
Pictures House(const Row&);
Pictures Landmark(const Row&);

// Nature.cpp, Ground.cpp
Pictures Tree(const Row&);
Pictures Bush(const Row&);
Pictures Fence(const Row&);
Pictures Debris(const Row&);
Pictures TownPart(const Row&);
Pictures Ground(const Row&);
Pictures PressRing(const Row&);
Pictures Letters(const Row&);
Pictures DrawnDebris(const Row&); // Clutter.cpp
Pictures Country(const Row&);     // Countryside.cpp
Pictures Shoreline(const Row&);   // Shoreline.cpp
Pictures GardenPart(const Row&);  // Garden.cpp
Pictures Lot(const Row&);         // Lots.cpp

// Board.cpp
Pictures Cell(const Row&);
Pictures Cushion(const Row&);
Pictures EnergyBadge(const Row&);
Pictures BoardPart(const Row&);
Pictures CrateLids(const Row&);
Pictures Tray(const Row&);
Pictures Cloth(const Row&);
Pictures Kitchen(const Row&); // Kitchen.cpp

// LittleGames.cpp, LittleBoards.cpp, LittleScenes.cpp
Pictures GamePart(const Row&);
Pictures LittleBoard(const Row&);
Pictures LittleScene(const Row&);
Pictures SceneProp(const Row&);

// TileMatch.cpp
Pictures TilePart(const Row&);
Pictures Lawn(const Row&);
Pictures PetGarden(const Row&);

// GrowingPets.cpp
Pictures Pet(const Row&);

// Daily.cpp
Pictures CalendarLeaf(const Row&);
Pictures PinnedNote(const Row&);
Pictures NotePin(const Row&);
Pictures DailyPart(const Row&);

// Posters.cpp
Pictures PosterScene(const Row&);
Pictures PosterPart(const Row&);

// Account.cpp
Pictures CloudView(const Row&);

// Pass.cpp
Pictures Pig(const Row&);
Pictures Ticket(const Row&);
Pictures LevelTag(const Row&);
Pictures PassPart(const Row&);

// Scenes.cpp
Pictures Vista(const Row&);
Pictures WorldMap(const Row&);
Pictures Logo(const Row&);

// Motifs.cpp
Pictures Motif(const Row&);
Pictures Photo(const Row&);
Pictures CardScene(const Row&);

// Cards.cpp
Pictures CardPackage(const Row&);
Pictures OpenedPackage(const Row&);
Pictures CardPlate(const Row&);
Pictures AlbumCloth(const Row&);
Pictures AlbumPage(const Row&);
Pictures Chest(const Row&);
Pictures CardPart(const Row&);

// Racers.cpp: who runs in a race
Pictures Horse(const Row&);
Pictures RaceCar(const Row&);
Pictures Cyclist(const Row&);

// RaceParts.cpp: prizes, places and tracks
Pictures PrizeChest(const Row&);
Pictures Medal(const Row&);
Pictures RaceLane(const Row&);
Pictures DuelTrack(const Row&);
Pictures LadderBar(const Row&);
Pictures RacePart(const Row&);

// Wardrobe.cpp
Pictures Wardrobe(const Row&);

// Jigsaw.cpp
Pictures Puzzle(const Row&);
Pictures JigsawPart(const Row&);

// Car.cpp
Pictures Lorry(const Row&);
Pictures Road(const Row&);
Pictures AlbumCover(const Row&);
Pictures CarPart(const Row&);

// Offers.cpp
Pictures OfferScene(const Row&);
Pictures OfferPart(const Row&);
Pictures ListFrame(const Row&);

// Bingo.cpp
Pictures BingoCloth(const Row&);
Pictures BingoBall(const Row&);
Pictures BingoCounter(const Row&);
Pictures BingoFrame(const Row&);
Pictures BingoSketch(const Row&);
Pictures BingoIcon(const Row&);
Pictures BingoPart(const Row&);

// The one of these that has the name; without one, it is the row's value.
template <class List>
const auto& PickOne(const Row& row, const List& list, const std::string& name)
{
    const auto found = std::ranges::find(list, name, [](const auto& entry) { return entry.name; });
    if (found == std::end(list))
        row.Fail("there is no '" + name + "'");
    return *found;
}
template <class List>
const auto& PickOne(const Row& row, const List& list)
{
    return PickOne(row, list, row.Value());
}

// A drawing that needs no data: its row only gives it a name, as in "Tick: tick".
struct Drawing {
    std::string_view name;
    double width, height;
    Border margin;
    void (*draw)(Canvas&);
};
Pictures PickDrawing(const Row& row, std::span<const Drawing> drawings);

} // namespace fernhill::art
