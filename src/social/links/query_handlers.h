#pragma once

#include <string>

#include "social/links/share_link.h"

namespace quintara::meta {
struct SharedSpellDeck;
}
namespace quintara::player {
class Clan;
}

// For each kind of link, `CreateRequest` makes the request to share it, and `Handle` runs when another player opens it.
// Links may contain anything. They take effect once the menu is idle.
namespace quintara::social {

namespace AddFriendQueryHandler {
ShareRequest CreateRequest();  // the local player's invitation
void Handle(const Query& query);
}

namespace JoinClanQueryHandler {
ShareRequest CreateRequest(const player::Clan& clan);
void Handle(const Query& query);
}

namespace PlayerProfileQueryHandler {
ShareRequest CreateRequest(const std::string& playerName, const std::string& playerTag);
void Handle(const Query& query);
}

namespace ShowReplayQueryHandler {
// `playerName` is the sharing player's name if he played in the match, otherwise empty.
ShareRequest CreateRequest(const std::string& matchId, const std::string& version, const std::string& playerName);
void Handle(const Query& query);
}

// The link contains the spells as "id-level-id-level".
namespace SpellDeckQueryHandler {
ShareRequest CreateRequest(const meta::SharedSpellDeck& deck);
void Handle(const Query& query);
}

}
