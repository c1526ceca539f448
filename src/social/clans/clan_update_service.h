#pragma once

#include <string>

#include "app/services/timer_service.h"
#include "core/messaging/binding.h"
#include "engine/time.h"
#include "social/clans/clan_updates.h"

namespace quintara::player {
class Clan;
}

namespace quintara::social {

class ClanService;

// Keeps the local copy of the player's clan up to date. It applies the updates that other members send, and fetches the
// clan from the backend, at most once a minute unless forced. Outside of the menu, fetching waits for the menu.
class ClanUpdateService : public core::IService {
public:
    explicit ClanUpdateService(ClanService& clanService);

    // Applies the update if its sender has the right to make it. Then the clan is fetched, except after updates of its
    // settings or of a name.
    void ExecuteClanUpdate(const std::string& senderTag, const ClanUpdate& update);
    void UpdatePlayerClan(bool force);
    void InvalidateMemberVersion();
    engine::DateTime LastUpdate() const { return lastUpdate; }

private:
    void PerformUpdate();
    void PerformUpdateInMenu();
    void OnClanReceived(const player::Clan& clan);
    void OnClanFailed(const std::string& clanTag, const std::exception& failure);
    void OnRemoved();
    void OnGameFromBackground(engine::TimeSpan timeAway);

    ClanService& clanService;
    engine::DateTime lastUpdate;
    app::TimerHandle timer;
    bool isWaitingForMenu = false;
};

}
