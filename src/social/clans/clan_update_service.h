#pragma once

#include <string>

#include "app/services/timer_service.h"
#include "core/messaging/binding.h"
#include "engine/time.h"
#include "social/clans/clan_updates.h"

namespace quintara::social {

class Clan;
class ClanService;

// Keeps the game's copy of the player's clan true: by what other members tell, and by asking the backend, at most once
// a minute unless it is forced. A question that comes up elsewhere waits for the menu.
class ClanUpdateService : public core::IService {
public:
    explicit ClanUpdateService(ClanService& clanService);

    // What the sender has no right to tell is not applied. The backend is asked in any case.
    void ExecuteClanUpdate(const std::string& senderTag, const ClanUpdate& update);
    void UpdatePlayerClan(bool force);
    void InvalidateMemberVersion();
    engine::DateTime LastUpdate() const { return lastUpdate; }

private:
    void PerformUpdate();
    void PerformUpdateInMenu();
    void OnClanReceived(const Clan& clan);
    void OnGameFromBackground(engine::TimeSpan timeAway);

    ClanService& clanService;
    engine::DateTime lastUpdate;
    app::TimerHandle timer;
    bool isWaitingForMenu = false;
};

}
