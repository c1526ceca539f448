/*
 * Round-trips bytes and text through the raw deflate helpers and feeds them handmade, cut and
 * oversized input, where broken data must end in a DataError.
 */
#include "core/common/compression.h"

#include <gtest/gtest.h>

#include "engine/json.h"

namespace quintara::core::CompressionUtility {
namespace {

using engine::Bytes;
using engine::DataError;

TEST(Compression, ReadsWhatItWroteAndWhatOthersWrote) {
    Bytes mixed;
    for (int i = 0; i < 100'000; ++i) mixed.push_back(static_cast<std::uint8_t>(i % 7 ? i * 31 >> 5 : 0));
    for (const Bytes& data : {Bytes(), Bytes{0}, mixed}) EXPECT_EQ(Decompress(Compress(data)), data);

    // A final block of type 0: length 2 in little-endian order, then its complement 0xFFFD, then
    // the two bytes.
    const Bytes stored{1, 2, 0, 0xFD, 0xFF, 'H', 'i'};  // one block without compression
    EXPECT_EQ(Decompress(stored), (Bytes{'H', 'i'}));
}

TEST(Compression, WritesTextsWithAByteOrderMarkThatReadersMayMiss) {
    for (const std::string text : {"", "Zauberstäbe"}) EXPECT_EQ(DecompressString(CompressString(text)), text);
    EXPECT_EQ(Decompress(CompressString("")), (Bytes{0xEF, 0xBB, 0xBF}));
    EXPECT_EQ(DecompressString(Compress(Bytes{'H', 'i'})), "Hi");
}

TEST(Compression, RefusesBrokenCutAndEndlessData) {
    // An input that grows more than five-hundredfold shows that the limit counts output: exactly
    // 1,000,000 bytes pass, 999,999 throw.
    const Bytes zeros = Compress(Bytes(1'000'000));
    EXPECT_LT(zeros.size(), 2'000u);
    EXPECT_EQ(Decompress(zeros, 1'000'000).size(), 1'000'000u);
    EXPECT_THROW(Decompress(zeros, 999'999), DataError);
    EXPECT_THROW(Decompress(std::span(zeros).first(zeros.size() - 1)), DataError);
    // Empty input is no stream at all; even empty data compresses to something that can be read
    // back.
    EXPECT_THROW(Decompress({}), DataError);
    EXPECT_THROW(Decompress(Bytes{0x78, 0x9C, 0x4B, 0x04, 0x00}), DataError);  // with a zlib header
}

}
}
