#pragma once

#include <algorithm>
#include <exception>
#include <functional>
#include <map>
#include <memory>
#include <ranges>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/bytes.h"
#include "engine/log.h"
#include "server/guest.h"
#include "server/store.h"

namespace quintara::server {

// The state of a guest's link.
struct LinkClient : Guest {
    double lastHeardAt = 0;
    double countingSince = 0;
    int messageCount = 0;
    bool hasEnded = false;
};

// Reads the links of a service's clients. A link is closed if it sends an invalid record, more than 1,000 messages in
// ten seconds, or nothing for six seconds. If the database fails, the message is lost but the link stays open.
template<class Client> class LinkServer {
public:
    virtual ~LinkServer() = default;

    void CloseLinks(const std::function<bool(const Guest&)>& isUnwelcome) {
        for (const auto& client : clients) {
            if (!client->hasEnded && isUnwelcome(*client)) Drop(*client);
        }
    }

    bool HasSeveralAccounts() const {
        return std::ranges::any_of(clients,
                                   [&](const auto& each) { return each->accountId != clients.front()->accountId; });
    }

    void Update(double secondsPassed) {
        now += secondsPassed;
        for (const auto& client : clients) Read(*client);
        // Limits the sweeps, because a busy server calls this every two milliseconds.
        if (now - lastSweepAt < sweepSeconds) return;
        lastSweepAt = now;
        for (const auto& client : clients) {
            if (client->link->HasEnded() || now - client->lastHeardAt >= maxSilenceSeconds) Drop(*client);
        }
        std::erase_if(clients, [](const auto& client) { return client->hasEnded; });
        EndWhatIsDue();
    }

protected:
    void Add(Guest guest) {
        const auto links = LinksOf(guest.tag);
        if (std::ranges::distance(links) == maxLinksOfAccount) Drop(*links.front());
        auto client = std::make_unique<Client>();
        static_cast<Guest&>(*client) = std::move(guest);
        client->lastHeardAt = client->countingSince = now;
        byTag.emplace(client->tag, client.get());
        clients.push_back(std::move(client));
    }

    void Drop(Client& client) {
        if (std::exchange(client.hasEnded, true)) return;
        auto entry = byTag.lower_bound(client.tag);
        while (entry->second != &client) ++entry;
        byTag.erase(entry);
        client.link->Close();
        OnDropped(client);
    }

    // The player's links that have not ended, oldest first.
    auto LinksOf(std::string_view tag) const {
        const auto [first, last] = byTag.equal_range(tag);
        return std::ranges::subrange(first, last) | std::views::values;
    }

    virtual void Handle(Client& client, const engine::Bytes& message) = 0;
    virtual void OnDropped(Client& client) = 0;
    virtual void EndWhatIsDue() {}

    double now = 0;
    std::vector<std::unique_ptr<Client>> clients;  // oldest first

private:
    // Less than the ten seconds after which the opponent's game gives up.
    static constexpr double maxSilenceSeconds = 6;
    static constexpr double countingSeconds = 10, sweepSeconds = 0.01;
    static constexpr int maxCountedMessages = 1000;
    // One in use, and some that the game has abandoned without the server noticing.
    static constexpr int maxLinksOfAccount = 4;

    void Read(Client& client) {
        while (!client.hasEnded) {
            const auto message = client.link->Receive();
            if (!message) return;
            try {
                Count(client);
                Handle(client, *message);
            } catch (const StoreError& failure) {  // not the client's fault
                engine::Log::Exception(failure, "A message of " + client.tag + " is lost");
            } catch (const std::exception& fault) {
                engine::Log::Warning("The link of {0} is closed: {1}", client.tag, fault.what());
                Drop(client);
            }
        }
    }

    void Count(Client& client) const {
        client.lastHeardAt = now;
        if (now - client.countingSince >= countingSeconds) {
            client.countingSince = now;
            client.messageCount = 0;
        }
        if (++client.messageCount > maxCountedMessages) throw engine::DataError("It sends too many messages");
    }

    double lastSweepAt = 0;
    std::multimap<std::string_view, Client*> byTag;  // without ended clients
};

}
