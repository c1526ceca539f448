#pragma once

#include <filesystem>
#include <string>

namespace quintara::server {

struct Certificate {
    std::string certificate, privateKey;  // PEM
};

// Reads the certificate of a data folder. The first start makes a self-signed one for the host, which is a name or an
// IP address. Throws when the stored one is damaged or for another host: games trust it, so it is never replaced.
Certificate LoadCertificate(const std::filesystem::path& folder, const std::string& host);

}
