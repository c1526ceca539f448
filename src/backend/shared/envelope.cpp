/*
 * Encrypts text with AES and wraps it in Base64 for message bodies, and undoes both in reverse
 * order. Seal and Open do the Base64 step and leave the rest to DefaultEncrypter, whose two
 * directions meet in RunCipher. RunCipher reports failure as a bool, so that Encrypt can throw an
 * Error and Decrypt a DataError. The IV travels in front of the cipher text, so the key is the
 * only state kept between calls.
 */
#include "backend/shared/envelope.h"

#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

#include "engine/bytes.h"
#include "engine/text.h"

namespace quintara::backend {

namespace {

constexpr std::size_t aesBlock = 16;  // also the length of the IV

// The numbers go to OpenSSL as its direction flag, 0 to decrypt and 1 to encrypt, so the order
// matters.
enum class ECipherDirection { Decrypt, Encrypt };

unsigned char* Raw(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }
const unsigned char* Raw(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }

const EVP_CIPHER* CipherFor(std::string_view key) {
    if (key.size() == 16) return EVP_aes_128_cbc();
    if (key.size() == 24) return EVP_aes_192_cbc();
    if (key.size() == 32) return EVP_aes_256_cbc();
    throw engine::DataError("An AES key has 16, 24 or 32 bytes");
}

// Appends the result to `output`. Returns false if the input has a wrong length or padding.
bool RunCipher(ECipherDirection direction, std::string_view key, std::string_view iv, std::string_view input,
               std::string& output) {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    const std::size_t start = output.size();
    // Padding adds 1 to 16 bytes, so 16 bytes of text need 32 bytes of room.
    output.resize(start + input.size() + aesBlock);
    // Taken after the resize, which may move the buffer.
    unsigned char* const to = Raw(output) + start;
    // Both stay 0 if the setup fails, and the later resize then cuts the output back to its old
    // length.
    int written = 0, last = 0;
    const bool isGood =
        context &&
        EVP_CipherInit_ex(context.get(), CipherFor(key), nullptr, Raw(key), Raw(iv), static_cast<int>(direction)) &&
        EVP_CipherUpdate(context.get(), to, &written, Raw(input), static_cast<int>(input.size())) &&
        EVP_CipherFinal_ex(context.get(), to + written, &last);
    output.resize(start + written + last);
    ERR_clear_error();  // otherwise OpenSSL would report the padding error at this thread's next TLS call
    return isGood;
}

}

// CipherFor is called for its exception alone: a key of wrong length fails here, not at first use.
// The parameter is already moved from, hence this->key.
DefaultEncrypter::DefaultEncrypter(std::string key) : key(std::move(key)) { CipherFor(this->key); }

std::string DefaultEncrypter::Encrypt(std::string_view bytes) const {
    std::string iv(aesBlock, '\0');
    if (RAND_bytes(Raw(iv), aesBlock) != 1) throw engine::Error("No random bytes.");
    // RunCipher appends, so the IV stays in front. A text of 5 bytes gives 16 + 16 = 32 bytes.
    std::string output = iv;
    if (!RunCipher(ECipherDirection::Encrypt, key, iv, bytes, output)) throw engine::Error("Encrypting failed");
    return output;
}

std::string DefaultEncrypter::Decrypt(std::string_view bytes) const {
    std::string output;
    // Two blocks are the least that Encrypt produces, as empty text still gets a block of padding.
    // Testing this first also keeps substr within range.
    if (bytes.size() < 2 * aesBlock ||
        !RunCipher(ECipherDirection::Decrypt, key, bytes.substr(0, aesBlock), bytes.substr(aesBlock), output)) {
        throw engine::DataError("The bytes cannot be decrypted");
    }
    return output;
}

std::string DefaultEncrypter::EncryptObject(const PlainObject& object) const { return Encrypt(WriteObject(object)); }

PlainObject DefaultEncrypter::DecryptToObject(std::string_view bytes) const { return ReadObject(Decrypt(bytes)); }

Base64Serializer::Base64Serializer(std::string key) : encrypter(std::move(key)) {}

std::string Base64Serializer::Seal(std::string_view json) const {
    std::string bytes = encrypter.Encrypt(json);
    return engine::ToBase64({Raw(bytes), bytes.size()});
}

std::string Base64Serializer::Open(std::string_view body) const {
    try {
        const engine::Bytes bytes = engine::FromBase64(body);
        return encrypter.Decrypt({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    } catch (const engine::FormatError& error) {
        // Callers then have one error type for bad Base64 and bad cipher text.
        throw engine::DataError(error.what());
    }
}

}
