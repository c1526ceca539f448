/*
 * Keeps the mapping between types and their wire codes one-to-one, so that a code identifies a
 * single type.
 */
#include "sdk/rooms/custom_value.h"

#include <algorithm>

namespace quintara::sdk {

bool CustomTypes::Register(std::type_index type, std::uint8_t code) {
    const bool isCodeTaken = std::ranges::any_of(codes, [&](const auto& entry) { return entry.second == code; });
    // `emplace` keeps an existing entry, so registering a type again returns false and leaves its
    // first code.
    return !isCodeTaken && codes.emplace(type, code).second;
}

std::uint8_t CustomTypes::CodeOf(std::type_index type) const {
    const auto entry = codes.find(type);
    if (entry == codes.end()) throw engine::Error(std::string("The type is not registered: ") + type.name());
    return entry->second;
}

}
