#include "engine/secrets.h"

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
    std::vector<unsigned char> bytes(digits / 2 + 1);
    if (RAND_bytes(bytes.data(), static_cast<int>(bytes.size())) != 1) throw Error("The device has no random numbers");
    return ToHex(bytes).substr(0, digits);
}

std::string Sha256Hex(std::string_view bytes) {
    unsigned char hash[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), hash);
    return ToHex(hash);
}

}
