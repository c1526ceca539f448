/*
 * Gives the readable name of a run-time type without its namespaces, or the raw name if demangling
 * fails.
 */
#include "engine/type_key.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace quintara::engine {

std::string SimpleName(const std::type_info& type) {
    const std::unique_ptr<char, decltype(&std::free)> full(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                           &std::free);
    const std::string name = full ? full.get() : type.name();
    // Searching only before the '<' turns a::B<c::D> into B<c::D>.
    const auto colon = name.substr(0, name.find('<')).rfind("::");
    return colon == name.npos ? name : name.substr(colon + 2);
}

}
