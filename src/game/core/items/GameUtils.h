#pragma once

#include "engine/base/calls/Ref.h"
#include "engine/base/time/DateTime.h"
#include "engine/base/values/Math.h"
#include "framework/Engine.h"
#include "game/core/items/Position.h"

#include <string>
#include <string_view>

namespace fernhill {

// Where the cells of a merge board lie. Each board offers its own through BoardHub::space.
class BoardSpace : public Object {
public:
    virtual bool IsPlaying() const = 0;
    virtual float GetXPos(int x) const = 0;  // from the board's left edge
    virtual float GetYPos(int y) const = 0;  // from its top edge downwards
    virtual Vec3 GameAreaOffset() const = 0; // in the world
};

// What all merge boards have in common.
struct GameUtils {
    // --- Items with a look or sound of their own; empty for all others
    static std::string_view GetExplodeSound(int groupId);
    static std::string_view GetBlockPrefabString(int groupId, int mergeLevel);     // a template instead of the picture
    static std::string_view GetSpecialItemClickAgile(int groupId, int mergeLevel); // an animation when tapped
    static bool IsForceAddMergeItem(int mergeId); // goes to the board, never to the gifts
    static bool IsBaseContainerMainItem(int groupId);

    static std::string GetTimeSpanStr(TimeSpan timeSpan); // "1d2h", "1h5m", "59:05"

    // --- Nobody uses these yet: for arrows and effects on the cells of whichever board is played.
    static const BoardSpace* PlayingBoard(); // none in town; the four below are 0 then
    static float GetXPos(int x);
    static float GetYPos(int y);
    static Vec3 GetAreaPos(int x, int y); // the cell's centre on the board
    static Vec3 GetAreaPos(Position cell) { return GetAreaPos(cell.x, cell.y); }
    static Vec3 AreaOffset();
    // 0 to 7; down-left and up-left are not numbered as in TDirection. 7 for the same cell.
    static int GetDirFromPos(Position from, Position to);
};

} // namespace fernhill
