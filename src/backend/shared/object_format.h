#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// The content of a room event, in the binary format MS-NRBF. The format could describe objects of any class, but the
// data comes from other players, so only texts and flat arrays of values are accepted.
namespace quintara::backend {

using PlainValue = std::variant<std::monostate, std::int32_t, float, std::string>;  // the first is null
using PlainObject = std::variant<std::string, std::vector<PlainValue>>;

std::string WriteObject(const PlainObject& object);
PlainObject ReadObject(std::string_view bytes);  // throws a DataError

}
