#pragma once

namespace fernhill {

// Pays the reward of a finished chapter, once, and shows it in the reward window.
struct ChapterReward {
    static void Pay(int chapter); // does nothing unless it is owed
    static void PayAllOwed();     // what no story has paid: the game was closed before, or there was no script
};

} // namespace fernhill
