#pragma once

#include <string>

#include "core/messaging/game_context.h"
#include "engine/description.h"

namespace quintara::meta {
struct SharedSpellDeck;
}
namespace quintara::player {
class MatchData;
}

namespace quintara::social {

struct ShareRequest;

// Hands links to other apps. What they do when somebody opens them stands in query_handlers.h.
class SharingService : public core::IService {
public:
    void Share(const ShareRequest& request);
    bool HasCreatedSharingLink() const;  // ever, on this device

    void ShareFriendInvitation();
    void ShareClanInvite();  // nothing without a clan
    void ShareReplay(const player::MatchData& match);
    // The name is that of a player of the match who shares it, and empty for anybody else.
    void ShareReplay(const std::string& matchId, const std::string& version, const std::string& playerName);
    void ShareSpellDeck(const meta::SharedSpellDeck& deck);
};

struct SharingConfig : core::IConfigEntry {
    static void Describe(engine::Description<SharingConfig>&) {}
    void Bind(core::ContextBinder& binder) override;
};

}
