/*
 * Packs bytes into raw DEFLATE streams with zlib and unpacks them again, each in one call. The
 * string functions build on the byte functions: one puts the UTF-8 mark in front of the text, the
 * other drops it if it is there, so that a text without it is read as well.
 */
#include "core/common/compression.h"

#include <zlib.h>

#include <array>
#include <boost/nowide/utf/convert.hpp>
#include <memory>
#include <new>

#include "engine/json.h"

namespace quintara::core::CompressionUtility {

using engine::Bytes;
using engine::DataError;

constexpr int level = 6;
constexpr int rawWindowBits = -15;  // negative: without header and checksum
constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";

static z_stream StreamOver(std::span<const std::uint8_t> data) {
    z_stream stream{};
    stream.next_in = const_cast<Bytef*>(data.data());
    stream.avail_in = static_cast<uInt>(data.size());
    return stream;
}

Bytes Compress(std::span<const std::uint8_t> data) {
    z_stream stream = StreamOver(data);
    if (deflateInit2(&stream, level, Z_DEFLATED, rawWindowBits, 8, Z_DEFAULT_STRATEGY) != Z_OK) throw std::bad_alloc();
    const std::unique_ptr<z_stream, decltype(&deflateEnd)> closing(&stream, deflateEnd);
    // deflateBound gives the largest size these settings can produce, so one deflate call with
    // Z_FINISH has enough room. The resize then cuts off the unused rest.
    Bytes output(deflateBound(&stream, data.size()));
    stream.next_out = output.data();
    stream.avail_out = static_cast<uInt>(output.size());
    deflate(&stream, Z_FINISH);
    output.resize(stream.total_out);
    return output;
}

Bytes Decompress(std::span<const std::uint8_t> data, std::size_t outputLimit) {
    z_stream stream = StreamOver(data);
    if (inflateInit2(&stream, rawWindowBits) != Z_OK) throw std::bad_alloc();
    const std::unique_ptr<z_stream, decltype(&inflateEnd)> closing(&stream, inflateEnd);
    Bytes output;
    std::array<std::uint8_t, 32768> chunk;
    for (int result = Z_OK; result != Z_STREAM_END;) {
        stream.next_out = chunk.data();
        stream.avail_out = chunk.size();
        result = inflate(&stream, Z_NO_FLUSH);
        // Each round offers an empty chunk, so zlib can only be stuck for lack of input. Empty
        // data ends here, too.
        if (result == Z_BUF_ERROR) throw DataError("Compressed data ends too early");
        if (result != Z_OK && result != Z_STREAM_END) throw DataError("Compressed data is broken");
        // Checked before the chunk is appended, so the output never grows past the limit. With a
        // limit of 10, 10 bytes pass and 11 throw.
        if (stream.total_out > outputLimit) throw DataError("Compressed data holds more than is allowed");
        output.insert(output.end(), chunk.data(), stream.next_out);
    }
    return output;
}

Bytes CompressString(std::string_view text) {
    Bytes data(byteOrderMark.begin(), byteOrderMark.end());
    data.insert(data.end(), text.begin(), text.end());
    return Compress(data);
}

std::string DecompressString(std::span<const std::uint8_t> data, std::size_t outputLimit) {
    const Bytes output = Decompress(data, outputLimit);
    std::string_view text(reinterpret_cast<const char*>(output.data()), output.size());
    if (text.starts_with(byteOrderMark)) text.remove_prefix(byteOrderMark.size());
    // The conversion from UTF-8 to UTF-8 replaces invalid sequences, so the result is valid UTF-8
    // even if the stored bytes were not.
    return boost::nowide::utf::convert_string<char>(text.data(), text.data() + text.size());
}

}
