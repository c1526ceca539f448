#pragma once

#include <string>
#include <string_view>

#include "backend/shared/object_format.h"

namespace quintara::backend {

// AES in CBC mode with PKCS#7 padding. The output is a fresh random IV of 16 bytes, followed by the cipher text.
class DefaultEncrypter {
public:
    explicit DefaultEncrypter(std::string key);  // throws unless the key has 16, 24 or 32 bytes

    std::string Encrypt(std::string_view bytes) const;
    std::string Decrypt(std::string_view bytes) const;  // throws a DataError

    // Encrypts the content of room events.
    std::string EncryptObject(const PlainObject& object) const;
    PlainObject DecryptToObject(std::string_view bytes) const;  // throws a DataError

private:
    std::string key;
};

// The envelope around the body of every request and answer: the JSON text is encrypted, then written as Base64.
class Base64Serializer {
public:
    explicit Base64Serializer(std::string key);

    std::string Seal(std::string_view json) const;
    std::string Open(std::string_view body) const;  // throws a DataError

private:
    DefaultEncrypter encrypter;
};

}
