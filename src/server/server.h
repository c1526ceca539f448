#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string_view>

#include "backend/shared/http.h"
#include "backend/shared/keys.h"
#include "engine/time.h"
#include "sdk/rooms/link.h"

namespace quintara::server {

class Call;

// The backend: it turns a request into an answer. It has no thread and never waits. It has a World of its own, with its
// own clock and game database, which it enters for the length of each call.
class Server {
public:
    static constexpr std::size_t maxHeaderBytes = 8 * 1024;
    static std::size_t MaxBodyBytes(std::string_view path);  // a replay may be larger than other bodies

    // Keeps backend.db and keys.json in the folder, or everything in memory when the path is empty. Throws when one of
    // them is missing beside the other, damaged, or newer than this program.
    explicit Server(const std::filesystem::path& folder = {});
    ~Server();

    backend::HttpAnswer Handle(const backend::HttpRequest& request);  // never throws
    const backend::Keys& Keys() const;
    // From now on requests come under these keys. The other two keys stay, because stored receipts rely on one.
    void UseRequestKeys(const backend::Keys& keys);

    // Checks a request for a link as any other, and gives its status. Only with 200 does it take the link from accept.
    using LinkSource = std::function<std::unique_ptr<sdk::ILink>()>;
    int OpenLink(const backend::HttpRequest& request, const LinkSource& accept);  // never throws

    // Reads the links, and ends what is due in the rooms. Call it when a message has come, and at least every 50 ms.
    void Update();  // never throws

    // The server's time stands still until it is set, or told to follow the machine's clock.
    void SetTime(engine::DateTime utc);
    void FollowDeviceClock();
    void Seed(std::uint32_t seed);  // for the draws of rewards; ids and secrets stay unpredictable

    // A checkpoint of the database waits for the disk, which can take longer than a frame. After this call it is made
    // only when the server ends, or when the write-ahead log has grown to 100 MB.
    void PostponeCheckpoints();

    // What the owner of a server does to a player, also while another process serves the same folder. That one then
    // closes the links of a player who may not play on. These throw when there is no such player, level or purchase.
    void SetAccountLevel(std::string_view tag, std::string_view level);  // "DEFAULT", "TESTER" or "DEVELOPER"
    void SetBanned(std::string_view tag, bool isBanned);
    void ForgetDevices(std::string_view tag);  // throws when no linked platform account would let the player in again
    void Refund(std::string_view tag, std::string_view transactionId);
    void MakeEveryoneDeveloper();  // each account becomes one when it logs in

    // Runs the function for an account as if it were a handler: in one transaction, with the account saved afterwards.
    void WithAccount(std::string_view id, const std::function<void(Call&)>& act);

private:
    struct State;
    std::unique_ptr<State> state;
};

}
