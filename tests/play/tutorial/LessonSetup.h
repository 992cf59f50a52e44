#pragma once

#include <string>

namespace fernhill::tests {

class Game;

// How a test makes the triggers of one lesson hold. Every lesson has a row in LessonSetup.cpp.
struct LessonSetup {
    enum Place { InTown, OnBoard };

    int id;
    Place place;                           // where a new player stands before `prepare`
    void (*prepare)(Game& game) = nullptr; // all lessons count as finished meanwhile
    std::string (*goods)() = nullptr;      // what the lesson moves besides items, orders, energy, stars and diamonds

    static const LessonSetup& Of(int id);
    void Arrange(Game& game) const;
};

} // namespace fernhill::tests
