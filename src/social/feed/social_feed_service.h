#pragma once

#include "social/chat/player_channels.h"
#include "social/feed/feed.h"

namespace quintara::social {

// The feed of the player and his friends. Each player's game publishes his events and reads those of his friends.
class SocialFeedService : public core::IService {
public:
    SocialFeedService();

    social::Feed& Feed() { return socialFeed; }
    // Counts only other players' messages.
    const FeedActivityObserver& ActivityObserver() const { return activityObserver; }
    void SetReadTimestamp(engine::DateTime time);
    void SetReadtimestampToNow();

    void Dispatch(PlayerFeedEvent event);  // does nothing before the user is loaded
    void Post(PlayerFeedMessage message);  // a message in another player's name is not sent, only added to this feed
    void ShareReplay(const player::MatchData& match);
    void ShareSpellDeck(const meta::SharedSpellDeck& deck);

private:
    void OnUserLoaded(const player::User& user);
    void OnMessageReceived(const ChatMessage& chatMessage);
    void OnFriendRemoved(const std::shared_ptr<player::Friend>& removed);
    void Add(SharedFeedMessage message);

    social::Feed socialFeed;
    FeedActivityObserver activityObserver;
    PlayerChannels channels;
};

}
