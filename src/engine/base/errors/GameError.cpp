/*
 * Turns a type's mangled name into its last part, or falls back to the raw name when demangling
 * fails.
 */
#include "engine/base/errors/GameError.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>

namespace fernhill::engine {

std::string ReadableTypeName(const std::type_info& type)
{
    int status = 0;
    // The demangler allocates with malloc, hence free as the deleter.
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                           &std::free);
    const std::string full = status == 0 ? name.get() : type.name();
    // "fernhill::engine::GameError" becomes "GameError".
    const size_t colon = full.rfind("::");
    return colon == std::string::npos ? full : full.substr(colon + 2);
}

} // namespace fernhill::engine
