#pragma once

#include <string>

#include "social/links/share_link.h"

namespace quintara::meta {
struct SharedSpellDeck;
}

// For each action, the request that shares its link, and what happens when another player opens it. The link may hold
// anything. It takes effect once the menu is idle.
namespace quintara::social {

class Clan;

namespace AddFriendQueryHandler {
ShareRequest CreateRequest();  // the local player's invitation
void Handle(const Query& query);
}

namespace JoinClanQueryHandler {
ShareRequest CreateRequest(const Clan& clan);
void Handle(const Query& query);
}

namespace PlayerProfileQueryHandler {
ShareRequest CreateRequest(const std::string& playerName, const std::string& playerTag);
void Handle(const Query& query);
}

namespace ShowReplayQueryHandler {
// The name is that of a player of the match who shares it, and empty for anybody else.
ShareRequest CreateRequest(const std::string& matchId, const std::string& version, const std::string& playerName);
void Handle(const Query& query);
}

// The spells are written as "id-level-id-level".
namespace SpellDeckQueryHandler {
ShareRequest CreateRequest(const meta::SharedSpellDeck& deck);
void Handle(const Query& query);
}

}
