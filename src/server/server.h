#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "backend/shared/http.h"
#include "backend/shared/keys.h"
#include "engine/time.h"
#include "sdk/rooms/link.h"

namespace quintara::server {

class Call;

// The backend: it turns requests into answers. It has no threads and never blocks. Each call enters the server's own
// World, which has its own clock and game database.
class Server {
public:
    static constexpr std::size_t maxHeaderBytes = 8 * 1024;
    static std::size_t MaxBodyBytes(std::string_view path);  // replays may be larger than other bodies
    bool HasApiKey(const backend::HttpRequest& request) const;

    // `CheckedFirst` reads all authored data before the database is opened, and throws a DataError that lists the
    // faults. Later changes of the files then have no effect. Otherwise some files are read when a request first needs
    // them. `Unchecked` also leaves out the search for damage in the database, which takes long in a large one. It is
    // for commands that change one player.
    enum class EData { WhenNeeded, CheckedFirst, Unchecked };

    // Stores backend.db and keys.json in the folder, or keeps everything in memory if the path is empty. Throws if only
    // keys.json exists, or if one of the two is damaged or comes from a newer program.
    explicit Server(const std::filesystem::path& folder = {}, EData data = EData::WhenNeeded);
    ~Server();

    backend::HttpAnswer Handle(const backend::HttpRequest& request);  // never throws
    const backend::Keys& Keys() const;
    // Sets the keys that encrypt requests. The other two keys don't change, because stored receipts depend on one of
    // them.
    void UseRequestKeys(const backend::Keys& keys);

    // Checks the request for a link like any other, and returns its status. Only calls `accept` if the status is 200.
    using LinkSource = std::function<std::unique_ptr<sdk::ILink>()>;
    int OpenLink(const backend::HttpRequest& request, const LinkSource& accept);  // never throws

    bool HasSeveralPlayers() const;  // whether more than one player is online

    // Reads the links, and closes rooms that have ended. Call it when a message arrives, and at least every 50 ms.
    void Update();  // never throws

    // The server's time doesn't advance until one of these is called.
    void SetTime(engine::DateTime utc);
    void FollowDeviceClock();
    void Seed(std::uint32_t seed);  // for random rewards; ids and secrets remain unpredictable

    // A checkpoint of the database waits for the disk, which can take longer than a frame. After this call, checkpoints
    // only happen when the server ends, or when the write-ahead log reaches 100 MB.
    void PostponeCheckpoints();

    // Administration of players. These also work while another process serves the same folder; that process then
    // disconnects players who have lost their access. They throw if there is no such player, level or purchase.
    void SetAccountLevel(std::string_view tag, std::string_view level);  // "DEFAULT", "TESTER" or "DEVELOPER"
    void SetBanned(std::string_view tag, bool isBanned);
    // From now on only the returned secret, that of a new platform account, opens the player's account.
    std::string ForgetDevices(std::string_view tag);
    void Refund(std::string_view tag, std::string_view transactionId);
    void MakeEveryoneDeveloper();  // applies to each account at its next login

    // Calls the function for an account like a handler: in a transaction, and the account is saved afterwards.
    void WithAccount(std::string_view id, const std::function<void(Call&)>& act);

private:
    struct State;
    std::unique_ptr<State> state;
};

}
