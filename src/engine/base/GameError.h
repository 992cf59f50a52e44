#pragma once

#include <stdexcept>
#include <string>

namespace fernhill::engine {

// A fault of the program or its content, with a text that tells a developer what to mend.
// Caught only at the borders that keep the frame going: see ErrorBorder.h.
class GameError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

} // namespace fernhill::engine
