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

// Shares links through other apps. `query_handlers.h` defines what happens when somebody opens one.
class SharingService : public core::IService {
public:
    void Share(const ShareRequest& request);
    bool HasCreatedSharingLink() const;  // whether this device has ever shared a link

    void ShareFriendInvitation();
    void ShareClanInvite();  // does nothing without a clan
    void ShareReplay(const player::MatchData& match);
    // `playerName` is the sharing player's name if he played in the match, otherwise empty.
    void ShareReplay(const std::string& matchId, const std::string& version, const std::string& playerName);
    void ShareSpellDeck(const meta::SharedSpellDeck& deck);
};

struct SharingConfig : core::IConfigEntry {
    static void Describe(engine::Description<SharingConfig>&) {}
    void Bind(core::ContextBinder& binder) override;
};

}
