/*
 * Checks the encrypted envelope around JSON texts and the binary object format of ReadObject and
 * WriteObject. Fixed input must be read as expected, sealed or encrypted values must come back
 * unchanged, and damaged input must end in a DataError.
 */
#include "backend/shared/envelope.h"

#include <gmock/gmock.h>

#include "engine/bytes.h"

namespace quintara::backend {
namespace {

using namespace std::string_literals;

const std::string envelopeKey = "0123456789abcdef";

// The Ä takes two bytes in UTF-8, so the JSON is 14 bytes long and the test also fixes how a block
// that is not full is padded.
TEST(Envelope, OpensWhatAnotherImplementationSealed) {
    // The expected text was created with the openssl command and the IV 00 01 ... 0f.
    EXPECT_EQ(Base64Serializer(envelopeKey).Open("AAECAwQFBgcICQoLDA0OD27cLCulQ1KV6dU6cWEJFYs="), R"({"value":"Ä"})");
}

TEST(Envelope, SealsTheSameTextDifferentlyEachTime) {
    for (const std::size_t keyLength : {16, 24, 32}) {
        const Base64Serializer envelope(std::string(keyLength, 'k'));
        // Covers the edges of the 16-byte block: no text, exactly one block and many blocks.
        for (const std::string& json : {""s, std::string(16, 'x'), std::string(100'000, 'y')}) {
            const std::string body = envelope.Seal(json);
            // Each call needs a new IV, or equal texts could be recognized by their equal bodies.
            EXPECT_NE(body, envelope.Seal(json));
            EXPECT_EQ(envelope.Open(body), json);
        }
    }
    EXPECT_THROW(Base64Serializer("short"), engine::DataError);
}

TEST(Envelope, RefusesWhatCannotBeDecoded) {
    const auto zeros = [](std::size_t count) { return engine::ToBase64(engine::Bytes(count)); };
    // The first three are empty, not Base64 or cut off. Of the others, 15 bytes are less than an
    // IV, 16 are an IV without data, 33 end within a block, and 32 have a possible size but no
    // valid padding once decrypted.
    for (const std::string& body : {""s, "<html>"s, "AAA"s, zeros(15), zeros(16), zeros(33), zeros(32)}) {
        EXPECT_THROW(Base64Serializer(envelopeKey).Open(body), engine::DataError) << body;
    }
}

using Values = std::vector<PlainValue>;

std::string ObjectStream(const std::string& records) {
    // The s suffix keeps the zero bytes; read as a plain C string, this header would be empty.
    return "\0\1\0\0\0\xff\xff\xff\xff\1\0\0\0\0\0\0\0"s + records + "\x0b";
}

TEST(ObjectFormat, WritesAndReadsThePublishedRecords) {
    const struct {
        PlainObject object;
        std::string records;
        // False for forms that ReadObject accepts but WriteObject does not produce, such as the
        // array of the numbers 1 and 2.
        bool isWrittenSo;
    } cases[] = {
        {"hi"s, "\6\1\0\0\0\2hi"s, true},
        {Values{7, 1.0f, "x"s, {}}, "\x10\1\0\0\0\4\0\0\0\x08\x08\7\0\0\0\x08\x0b\0\0\x80\x3f\6\2\0\0\0\1x\x0a"s, true},
        {Values{1, 2}, "\x0f\1\0\0\0\2\0\0\0\x08\1\0\0\0\2\0\0\0"s, false},
        {Values{"x"s, "x"s, {}, {}}, "\x11\1\0\0\0\4\0\0\0\6\2\0\0\0\1x\x09\2\0\0\0\x0d\2"s, false},
    };
    const DefaultEncrypter encrypter(envelopeKey);
    for (const auto& [object, records, isWrittenSo] : cases) {
        EXPECT_EQ(ReadObject(ObjectStream(records)), object);
        EXPECT_EQ(WriteObject(object) == ObjectStream(records), isWrittenSo);
        // Holds in either case, since only the form differs and not the object that is read back.
        EXPECT_EQ(encrypter.DecryptToObject(encrypter.EncryptObject(object)), object);
    }
}

// The claims contradict what follows them: the last text announces 127 bytes, but only the end
// byte 0b comes after it.
TEST(ObjectFormat, RefusesClassesAndFalseClaims) {
    for (const std::string& records : {
             "\5\1\0\0\0\4Evil\0\0\0\0"s,              // an object of a class
             "\x10\1\0\0\0\1\0\0\0\5\2\0\0\0\4Evil"s,  // an object inside an array
             "\x10\1\0\0\0\xff\xff\xff\x7f"s,          // two billion items
             "\x10\1\0\0\0\1\0\0\0\x09\1\0\0\0"s,      // an array that contains itself
             "\x10\1\0\0\0\1\0\0\0\x0d\x09"s,          // more nulls than items
             "\6\1\0\0\0\x7f"s,                        // a truncated text
         }) {
        EXPECT_THROW(ReadObject(ObjectStream(records)), engine::DataError);
    }
}

}
}
