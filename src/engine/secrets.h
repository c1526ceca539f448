#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace quintara::engine {

std::string RandomHex(std::size_t digits);  // from the cryptographic generator
std::string Sha256Hex(std::string_view bytes);

}
