#pragma once

#include <stdexcept>
#include <string>
#include <typeinfo>

namespace fernhill::engine {

// An error in the program or its content, with a message for developers.
// Caught only at the borders that keep the frame going: see ErrorBorder.h.
class GameError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// A class's bare name, for messages to developers only: saves and content have names of their own.
std::string ReadableTypeName(const std::type_info& type);

} // namespace fernhill::engine
