/*
 * Turns random bytes, SHA-256 hashes and HMAC codes from OpenSSL into lowercase hexadecimal text
 * through one shared helper, and compares secrets. A failure of the generator or of the signing is
 * thrown as an Error, so no half-filled buffer reaches a caller.
 */
#include "engine/secrets.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <openssl/sha.h>

#include <span>
#include <vector>

#include "engine/error.h"

namespace quintara::engine {

static std::string ToHex(std::span<const unsigned char> bytes) {
    std::string text;
    for (const unsigned char byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::string RandomHex(std::size_t digits) {
    // The extra byte covers an odd count: 5 digits take 3 bytes, whose 6 digits are cut back to 5.
    std::vector<unsigned char> bytes(digits / 2 + 1);
    if (RAND_bytes(bytes.data(), static_cast<int>(bytes.size())) != 1) throw Error("The device has no random numbers");
    return ToHex(bytes).substr(0, digits);
}

std::string Sha256Hex(std::string_view bytes) {
    unsigned char hash[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), hash);
    return ToHex(hash);
}

std::string HmacSha256Hex(std::string_view key, std::string_view bytes) {
    unsigned char code[SHA256_DIGEST_LENGTH];
    const auto* const begin = reinterpret_cast<const unsigned char*>(bytes.data());
    if (!HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), begin, bytes.size(), code, nullptr))
        throw Error("The message cannot be signed");
    return ToHex(code);
}

bool IsSameSecret(std::string_view a, std::string_view b) {
    // The sizes must match first, because CRYPTO_memcmp reads a.size() bytes from both.
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

}
