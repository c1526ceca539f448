/*
 * Chooses and holds the one transport of the current world. The Use functions put a server or a
 * flag into the shared ChosenServer, and GetTransport returns that choice or creates an embedded
 * server on first use.
 */
#include "backend/transport.h"

#include <fstream>
#include <iterator>

#include "backend/embedded_transport.h"
#include "backend/https_transport.h"
#include "backend/shared/envelope.h"
#include "engine/application.h"
#include "engine/secrets.h"
#include "engine/world.h"

namespace quintara::backend {

namespace {

struct ChosenServer {
    std::unique_ptr<Transport> transport;
    bool makesDevelopers = false;
};

ClientConfig ReadClientConfig(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    // On some platforms a directory opens as a stream without an error, hence the separate test.
    if (!stream || std::filesystem::is_directory(file)) throw engine::DataError("Cannot read " + file.string());
    ClientConfig config;
    engine::FromJson(config, std::string(std::istreambuf_iterator<char>(stream), {}), file.string());
    if (!config.address.starts_with("https://") || config.certificate.empty() || config.keys.api.empty()) {
        throw engine::DataError(file.string() + ": expected an https address, keys and a certificate");
    }
    DefaultEncrypter{config.keys.envelope};  // throws if the key has a wrong length
    return config;
}

}

Transport& GetTransport() {
    auto& chosen = engine::The<ChosenServer>();
    // makesDevelopers is read only here, so UseDeveloperAccounts has no effect once a transport
    // exists.
    if (!chosen.transport) {
        const std::string& folder = engine::The<engine::Application>().DataFolder();
        chosen.transport = std::make_unique<EmbeddedTransport>(folder, chosen.makesDevelopers);
    }
    return *chosen.transport;
}

const Keys& GetServerKeys() { return GetTransport().Config().keys; }

// Uses the store's key, because an embedded server that starts late takes the other keys from the game.
std::string KeyOfServer(std::string_view key) {
    // Sixteen hex digits are 64 bits of the hash, enough to tell servers apart.
    return std::string(key) + '_' + engine::Sha256Hex(GetServerKeys().store).substr(0, 16);
}

EmbeddedTransport& UseServer(std::shared_ptr<server::Server> server) {
    auto transport = std::make_unique<EmbeddedTransport>(std::move(server));
    // Taken before the move empties the pointer. The reference ends when another Use function
    // replaces the transport.
    EmbeddedTransport& embedded = *transport;
    engine::The<ChosenServer>().transport = std::move(transport);
    return embedded;
}

void UseRemoteServer(const std::filesystem::path& clientJson) {
    // An invalid file throws before the assignment, so the previous transport stays.
    engine::The<ChosenServer>().transport = MakeHttpsTransport(ReadClientConfig(clientJson));
}

void UseDeveloperAccounts() { engine::The<ChosenServer>().makesDevelopers = true; }

}
