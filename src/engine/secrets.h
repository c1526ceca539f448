#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace quintara::engine {

std::string RandomHex(std::size_t digits);  // from the cryptographic generator
std::string Sha256Hex(std::string_view bytes);
std::string HmacSha256Hex(std::string_view key, std::string_view bytes);
bool IsSameSecret(std::string_view a, std::string_view b);  // takes equally long wherever they differ

}
