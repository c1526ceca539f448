/*
 * Holds the binary form of values and records against written-out bytes, reads records back and
 * feeds the reader with damaged input. The records name their fields in a Transfer function, which
 * serves for writing and for reading, so both directions keep the same order. Base64 is tested
 * here as well, with an error type of its own.
 */
#include "engine/bytes.h"

#include <gmock/gmock.h>

#include "engine/text.h"

namespace quintara::engine {
namespace {

enum class EKind : std::uint8_t { Hero = 3 };

struct Card {
    int id = 0;
    float power = 0;

    // The first parameter is a writer or a reader. The card is const when it is written, hence the
    // second auto.
    static void Transfer(auto& bytes, auto& card) { bytes(card.id, card.power); }
    friend bool operator==(const Card&, const Card&) = default;
};

struct Deck {
    EKind kind{};
    bool isShared = false;
    std::string owner;  // only sent if it is shared
    std::vector<Card> cards;
    std::int64_t version = 0;

    static void Transfer(auto& bytes, auto& deck) {
        bytes(deck.kind, deck.isShared);
        // The flag has to be transferred before the owner, because a reader decides by it whether
        // an owner follows.
        if (deck.isShared) bytes(deck.owner);
        bytes(deck.cards, deck.version);
    }
    friend bool operator==(const Deck&, const Deck&) = default;
};

// The name is looked up when reading.
struct Spell {
    int id = 0;
    std::string name;

    static void Transfer(ByteWriter& bytes, const Spell& spell) { bytes(spell.id); }
    static void Transfer(ByteReader& bytes, Spell& spell) {
        spell.id = bytes.Read<int>();
        spell.name = "spell " + std::to_string(spell.id);
    }
};

Bytes FromHex(std::string_view hex) {
    Bytes bytes;
    // Expects two digits and one space for each byte, so it moves on by three.
    for (std::size_t i = 0; i < hex.size(); i += 3) {
        bytes.push_back(static_cast<std::uint8_t>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16)));
    }
    return bytes;
}

TEST(Bytes, HaveTheirFixedForm) {
    EXPECT_EQ(ToBytes(Color{1, 0.5f, 0, 1}), FromHex("00 00 80 3F 00 00 00 3F 00 00 00 00 00 00 80 3F"));
    EXPECT_EQ(ToBytes(std::vector{1, -2}), FromHex("02 00 00 00 01 00 00 00 FE FF FF FF"));
    // A text starts with its length in groups of 7 bits, a list with a count of 4 bytes. So 3
    // takes one byte here, while 200 below takes two and makes 202 in all.
    EXPECT_EQ(ToBytes("abc", true, std::int64_t{258}), FromHex("03 61 62 63 01 02 01 00 00 00 00 00 00"));
    EXPECT_THAT(ToBytes(std::string(200, 'x')), testing::SizeIs(202));
    EXPECT_EQ(ToBytes(DateTime::FromParts(2020, 1, 1)), FromHex("00 00 7C 8B 4D 8E D7 08"));
}

TEST(Bytes, RecordsReadBackAsWritten) {
    const Deck deck{EKind::Hero, true, std::string(300, 'o'), {{1, 0.1f}, {-7, 1e30f}}, -5};
    EXPECT_EQ(FromBytes<Deck>(ToBytes(deck)), deck);
    EXPECT_EQ(FromBytes<Deck>(ToBytes(Deck{})), Deck{});
    const std::vector<Spell> spells{{4, ""}, {5, ""}};
    EXPECT_EQ(FromBytes<std::vector<Spell>>(ToBytes(spells))[1].name, "spell 5");
}

TEST(Bytes, BadRecordsAreRefused) {
    const Bytes whole = ToBytes(Deck{EKind::Hero, true, "owner", {{1, 2}, {3, 4}}, 5});
    // Nothing at the end of a deck is optional, so each shorter piece has to fail, the empty one
    // included.
    for (std::size_t length = 0; length < whole.size(); ++length) {
        EXPECT_THROW(FromBytes<Deck>(std::span(whole).first(length)), DataError) << length;
    }
    // The counts are far too large, negative, or 5 with only 4 bytes left. They have to be refused
    // as bad data, not by running out of memory.
    for (const auto* lying : {"FF FF FF 7F 01 02 03 04", "FF FF FF FF 01 02 03 04", "05 00 00 00 01 02 03 04"}) {
        EXPECT_THROW(FromBytes<std::vector<Card>>(FromHex(lying)), DataError) << lying;
        EXPECT_THROW(FromBytes<std::vector<std::uint8_t>>(FromHex(lying)), DataError) << lying;
    }
    for (const auto* lying :
         {"05 61 62 63", "FF FF FF FF 0F 61", "FF FF FF FF FF FF FF FF 01", "81 80 80 80 80 00 61"}) {
        EXPECT_THROW(FromBytes<std::string>(FromHex(lying)), DataError) << lying;
    }
    EXPECT_THROW(FromBytes<DateTime>(FromHex("00 00 00 00 00 00 00 80")), DataError);
}

TEST(Bytes, TextsFromOutsideBecomeValid) {
    EXPECT_EQ(FromBytes<std::string>(ToBytes("caf\xC3\xA9 \xF0\x9F\x98\x80")), "caf\xC3\xA9 \xF0\x9F\x98\x80");
    // A sequence that is cut off and a byte that UTF-8 does not know each become the replacement
    // character, and the letters beside them stay.
    EXPECT_EQ(FromBytes<std::string>(ToBytes("a\xC3")), "a\xEF\xBF\xBD");
    EXPECT_EQ(FromBytes<std::string>(ToBytes("\xFFz")), "\xEF\xBF\xBDz");
}

TEST(Base64, IsTheStandardOne) {
    for (const auto& [plain, text] :
         {std::pair("", ""), {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xFB\xFF", "+/8="}}) {
        const Bytes bytes(plain, plain + std::strlen(plain));
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    for (const auto* broken : {"Zg=", "Z===", "Zg==Zg==", "Zm9*", "Zm9vZ", "===="}) {
        EXPECT_THROW(FromBase64(broken), FormatError) << broken;
    }
}

}
}
