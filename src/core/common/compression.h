#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/bytes.h"

namespace quintara::core {

// Whole byte arrays and texts as raw DEFLATE streams (RFC 1951). Stored files and other devices hold such streams.
namespace CompressionUtility {

constexpr std::size_t DefaultOutputLimit = 64 << 20;

engine::Bytes Compress(std::span<const std::uint8_t> data);
// Throws a DataError for what is no complete stream, or holds more than the limit.
engine::Bytes Decompress(std::span<const std::uint8_t> data, std::size_t outputLimit = DefaultOutputLimit);

// A compressed text has a byte-order mark in front.
engine::Bytes CompressString(std::string_view text);
std::string DecompressString(std::span<const std::uint8_t> data, std::size_t outputLimit = DefaultOutputLimit);

}

}
