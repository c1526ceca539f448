#pragma once

#include <filesystem>
#include <string>

namespace quintara::server {

struct Certificate {
    std::string certificate, privateKey;  // PEM
};

// Reads the certificate from a data folder. The first start creates a self-signed one for the host, which is a name or
// an IP address. Throws if the stored one is damaged or belongs to another host. It is never replaced, because games
// trust it.
Certificate LoadCertificate(const std::filesystem::path& folder, const std::string& host);

}
