#pragma once

#include <array>
#include <vector>

namespace fernhill {

// The tiles that the player has taken. Three of a colour leave it at once. A plain value.
class TileTray {
public:
    static constexpr int Slots = 7, SlotsWithExtra = 8;
    static constexpr int Triple = 3;

    const std::vector<int>& Colors() const { return m_colors; } // in order of entry
    int Size() const { return int(m_colors.size()); }
    int Count(int color) const;

    // As it is seen: tiles of a colour stand together, where the first of them came to lie.
    std::vector<int> VisibleOrder() const;
    int SlotFor(int color) const; // where the next tile of this colour goes

    bool Add(int color); // true when it completed a triple, which has left
    void RemoveLast() { m_colors.pop_back(); }
    std::vector<int> RemoveFirstVisible(int count); // gives their colours, from the left

    // The colour that the Match3 booster completes: the latest one that is there twice, else the first. Not when empty.
    int ColorToComplete() const;

private:
    std::vector<int> m_colors;
};

// The three piles on which tiles wait that were moved out of the tray. A plain value.
class PassStacks {
public:
    static constexpr int StackCount = 3;
    static constexpr int Hole = 0; // left by a tile taken from inside a stack; never on top

    struct Place {
        int stack = -1, entry = -1;
    };

    const std::vector<int>& operator[](int stack) const { return m_stacks.at(std::size_t(stack)); } // the top tile last
    void Restore(int stack, std::vector<int> entries);

    bool HasPassBlock() const { return GetPassBlockCount() > 0; }
    int GetPassBlockCount() const;          // with the holes
    int GetPassBlockColor(int stack) const; // of the top tile; -1 without one
    int FirstFilledStack() const;           // -1 when all are empty
    Place Find(int color) const;            // the first one, each stack from the bottom; -1, -1 when there is none

    void AddPassBlockData(const std::vector<int>& colors); // entry i goes on stack i
    void Push(int stack, int color);
    void Take(Place place);

private:
    void OnRemovePassBlockEnd(); // drops the holes on top

    std::array<std::vector<int>, StackCount> m_stacks;
};

} // namespace fernhill
