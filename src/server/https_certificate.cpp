/*
 * Supplies the server's TLS certificate and private key as PEM text, from `certificate.pem` in the
 * data folder or newly made and stored there. `LoadCertificate` checks the host and chooses
 * between the two paths. Both produce an `SslIdentity`, which `ToPem` turns into strings. OpenSSL
 * objects are held in smart pointers, so a throw at any step frees them.
 */
#include "server/https_certificate.h"

#include <arpa/inet.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <ctime>
#include <memory>

#include "engine/secrets.h"
#include "server/key_files.h"

namespace quintara::server {

namespace {

template<auto free> struct SslFree {
    void operator()(auto* object) const { free(object); }
};
using SslStream = std::unique_ptr<BIO, SslFree<BIO_free>>;

struct SslIdentity {
    std::unique_ptr<EVP_PKEY, SslFree<EVP_PKEY_free>> key;
    std::unique_ptr<X509, SslFree<X509_free>> certificate;
};

void CheckSsl(bool hasSucceeded) {
    if (!hasSucceeded) throw engine::Error("OpenSSL cannot make the certificate.");
}

// `inet_pton` returns 1 only for a valid address. The IPv6 structure is large enough for the
// result of either call.
bool IsIpAddress(const std::string& host) {
    in6_addr address;
    return inet_pton(AF_INET, host.c_str(), &address) == 1 || inet_pton(AF_INET6, host.c_str(), &address) == 1;
}

// The host becomes part of an OpenSSL extension string, in which a comma would start another
// entry. An IPv6 address fails here because of its colons, so callers also try `IsIpAddress`.
bool IsHostName(std::string_view host) {
    return !host.empty() &&
           host.find_first_not_of("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789.-") == host.npos;
}

void AddExtension(X509* certificate, int kind, const std::string& value) {
    const std::unique_ptr<X509_EXTENSION, SslFree<X509_EXTENSION_free>> extension(
        X509V3_EXT_conf_nid(nullptr, nullptr, kind, value.c_str()));
    // `X509_add_ext` stores a copy, so the local extension is still freed here. The -1 appends it.
    CheckSsl(extension && X509_add_ext(certificate, extension.get(), -1));
}

SslIdentity MakeIdentity(const std::string& host) {
    SslIdentity identity;
    identity.key.reset(EVP_PKEY_Q_keygen(nullptr, nullptr, "EC", "P-256"));
    identity.certificate.reset(X509_new());
    X509* const certificate = identity.certificate.get();
    CheckSsl(identity.key && certificate);

    // Games trust exactly this certificate, so an expiry date would only lock out devices with a wrong clock.
    CheckSsl(X509_set_version(certificate, X509_VERSION_3) &&
             ASN1_INTEGER_set(X509_get_serialNumber(certificate), std::time(nullptr)) &&
             ASN1_TIME_set_string_X509(X509_getm_notBefore(certificate), "19700101000000Z") &&
             ASN1_TIME_set_string_X509(X509_getm_notAfter(certificate), "99991231235959Z"));
    const std::string title = "Quintara " + engine::RandomHex(16);
    X509_NAME* const name = X509_get_subject_name(certificate);
    // `name` points into the certificate, so the entry changes its subject directly. Using the
    // same name as issuer makes it self-signed.
    CheckSsl(X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(title.c_str()),
                                        -1, -1, 0) &&
             X509_set_issuer_name(certificate, name) && X509_set_pubkey(certificate, identity.key.get()));
    // Gives "DNS:localhost" for "localhost" and "IP:::1" for "::1". `ReadIdentity` later checks
    // the same kind of entry.
    AddExtension(certificate, NID_subject_alt_name, (IsIpAddress(host) ? "IP:" : "DNS:") + host);
    AddExtension(certificate, NID_basic_constraints, "critical,CA:FALSE");
    // The signature covers the fields and extensions, so this must come last. The result is the
    // signature's size, or 0 after a failure.
    CheckSsl(X509_sign(certificate, identity.key.get(), EVP_sha256()) > 0);
    return identity;
}

SslIdentity ReadIdentity(const std::filesystem::path& file, const std::string& host) {
    const SslStream stream(BIO_new_file(file.c_str(), "r"));
    if (!stream) throw engine::DataError("Cannot read " + file.string());
    SslIdentity identity;
    // Both reads continue along one stream, so the key must precede the certificate in the file,
    // as `LoadCertificate` writes them.
    identity.key.reset(PEM_read_bio_PrivateKey(stream.get(), nullptr, nullptr, nullptr));
    identity.certificate.reset(PEM_read_bio_X509(stream.get(), nullptr, nullptr, nullptr));
    X509* const certificate = identity.certificate.get();
    if (!identity.key || !certificate) throw engine::DataError(file.string() + " is damaged.");
    const int match = IsIpAddress(host) ? X509_check_ip_asc(certificate, host.c_str(), 0)
                                        : X509_check_host(certificate, host.c_str(), host.size(), 0, nullptr);
    // The checks return 0 for a mismatch and negative numbers for errors, so only 1 counts as a
    // match.
    if (match != 1) {
        throw engine::DataError(file.string() + " is for another host than " + host +
                                ". Delete it to get a new one; every game then needs the new client.json.");
    }
    return identity;
}

Certificate ToPem(const SslIdentity& identity) {
    const SslStream certificate(BIO_new(BIO_s_mem())), key(BIO_new(BIO_s_mem()));
    // Without a cipher, the key is written unencrypted.
    CheckSsl(certificate && key && PEM_write_bio_X509(certificate.get(), identity.certificate.get()) &&
             PEM_write_bio_PrivateKey(key.get(), identity.key.get(), nullptr, nullptr, 0, nullptr, nullptr));
    const auto textOf = [](const SslStream& stream) {
        char* text = nullptr;
        // The text belongs to the stream and has no terminating null, so it is copied by size.
        const long size = BIO_get_mem_data(stream.get(), &text);
        return std::string(text, size);
    };
    return {textOf(certificate), textOf(key)};
}

}

Certificate LoadCertificate(const std::filesystem::path& folder, const std::string& host) {
    if (!IsHostName(host) && !IsIpAddress(host)) throw engine::Error("'" + host + "' is no host name or IP address.");
    const auto file = folder / "certificate.pem";
    // A stored file that can't be used ends in an exception and doesn't lead on to making a new
    // one.
    if (exists(file)) return ToPem(ReadIdentity(file, host));
    const Certificate made = ToPem(MakeIdentity(host));
    WritePrivateFile(file, made.privateKey + made.certificate);
    return made;
}

}
