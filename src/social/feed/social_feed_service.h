#pragma once

#include "social/chat/player_channels.h"
#include "social/feed/feed.h"

namespace quintara::social {

// The news of the player and his friends. Each player publishes what he did, and reads what the others did.
class SocialFeedService : public core::IService {
public:
    SocialFeedService();

    social::Feed& Feed() { return socialFeed; }
    const FeedActivityObserver& ActivityObserver() const { return activityObserver; }  // counts news of others
    void SetReadTimestamp(engine::DateTime time);
    void SetReadtimestampToNow();

    void Dispatch(PlayerFeedEvent event);  // does nothing before the player is known
    void Post(PlayerFeedMessage message);  // in another player's name it is only shown here: his friends would drop it
    void ShareReplay(const player::MatchData& match);
    void ShareSpellDeck(const meta::SharedSpellDeck& deck);

private:
    void OnUserLoaded(const player::User& user);
    void OnMessageReceived(const ChatMessage& chatMessage);
    void OnFriendRemoved(const std::shared_ptr<Friend>& removed);

    social::Feed socialFeed;
    FeedActivityObserver activityObserver;
    PlayerChannels channels;
};

}
