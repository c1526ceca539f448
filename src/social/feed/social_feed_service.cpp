/*
 * Keeps one feed of messages from the player and his friends. Messages come in from the channels
 * through `OnMessageReceived` or are made here by `Dispatch` and `Post`, and both paths end in
 * `Add`, which fills `socialFeed`. The channels open only in `OnUserLoaded`; until then `Post`
 * drops what it gets. `activityObserver` watches the same feed against the last read time, which
 * is also kept in the user's storage.
 */
#include "social/feed/social_feed_service.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "player/shared/player_name_helper.h"
#include "player/user_storage_service.h"
#include "social/chat/chat_service.h"
#include "social/feed/feed_message_batchers.h"
#include "social/feed/feed_signals.h"
#include "social/feed/social_feed_event_observer.h"
#include "ui/dialogs/toast.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

// The saved read time is found only under this key. With another key the lookup would fall back to
// a default `DateTime`.
static constexpr std::string_view timestampOptionKey = "socialfeed_readTimestamp";

static void ShowFeedToast(std::string key) {
    GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(ui::LocalizedText(std::move(key))));
}

// `activityObserver` takes a reference to `socialFeed`, so the feed must stay declared before it
// in the class. Its filter leaves out the player's own messages.
SocialFeedService::SocialFeedService()
    : socialFeed("SocialFeed", 20,
                 {SpellUnlockFeedMessageBatcher, MatchFeedMessageBatcher, HeroRankFeedMessageBatcher,
                  HighLevelOpponentFeedMessageBatcher, ReplayFeedMessageBatcher, EmoteUnlockFeedMessageBatcher}),
      activityObserver(socialFeed,
                       [](const auto& message) { return message.senderTag != player::LocalUser().playerTag; }),
      channels("UserFeed_", 20, Bind<&SocialFeedService::OnMessageReceived>(this)) {
    activityObserver.UnreadMessagesUpdatedEvent.Add([](int) { GetSignal<SocialFeedActivitySignal>().Dispatch(); });
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(Bind<&SocialFeedService::OnUserLoaded>(this));
}

void SocialFeedService::OnUserLoaded(const player::User& user) {
    // Set before the channels are read, so that old messages are measured against the saved time
    // and do not count as unread again.
    activityObserver.SetLastReadTimestamp(
        GetService<player::UserStorageService>()->GetValue(timestampOptionKey, engine::DateTime()));
    player::LocalUser().friends.SubscribeOnRemove(Bind<&SocialFeedService::OnFriendRemoved>(this));
    channels.Read(user.playerTag);  // also reads the player's own earlier messages
    channels.Open();
    // Comes after `Open`, because `Post` discards events while the channels are closed.
    ObserveFeedEvents(*this);
}

void SocialFeedService::OnFriendRemoved(const std::shared_ptr<player::Friend>& removed) {
    socialFeed.RemoveAll([&](const auto& message) { return message.senderTag == removed->Tag(); });
}

// The tag inside the message must equal the sender named by the chat, otherwise a message could
// appear under another player's name.
void SocialFeedService::OnMessageReceived(const ChatMessage& chatMessage) {
    auto message = engine::The<sdk::CustomTypes>().Unpack<PlayerFeedMessage>(chatMessage.message);
    if (!message || message->senderTag != chatMessage.sender) {
        return core::Logger<SocialFeedService>().LogWarning("Dropped a broken message of {0}", chatMessage.sender);
    }
    // The sender's clock may be wrong. A message from the future would stay unread forever.
    message->timestamp = std::min(message->timestamp, engine::The<engine::Clock>().UtcNow());
    // A friend's new name is taken over at once. If the sender is no friend or the name is not
    // valid, the name stays, but the message still goes into the feed.
    if (const auto* const change = message->GetEvent<NameChangePlayerFeedEvent>()) {
        player::Friend* const sender = player::LocalUser().GetFriend(message->senderTag);
        if (sender && player::PlayerNameHelper::IsPlayerNameValid(change->newName)) {
            sender->score.name.SetValue(change->newName);
        }
    }
    Add(std::make_shared<PlayerFeedMessage>(*std::move(message)));
}

void SocialFeedService::Add(SharedFeedMessage message) {
    // Needs `*message`, so it must run before the pointer is moved into the feed.
    if (message->senderTag == player::LocalUser().playerTag) RemoveOpponentsReport(socialFeed, *message);
    socialFeed.AddMessage(std::move(message));
}

void SocialFeedService::Dispatch(PlayerFeedEvent event) {
    const player::User& user = player::LocalUser();
    Post({engine::The<engine::Clock>().UtcNow(), user.PlayerName(), user.playerTag, std::move(event)});
}

void SocialFeedService::Post(PlayerFeedMessage message) {
    // A message is dropped here, not queued: it is neither published nor added to the local feed.
    if (!channels.IsOpen()) return;
    const auto shared = std::make_shared<PlayerFeedMessage>(std::move(message));
    if (shared->senderTag == player::LocalUser().playerTag) {
        channels.Publish(engine::The<sdk::CustomTypes>().Pack(*shared));
    }
    Add(shared);
}

void SocialFeedService::ShareReplay(const player::MatchData& match) {
    // Without the chat nothing is shared, so the toast must not appear either.
    if (!GetService<ChatService>()->IsReachable()) return;
    Dispatch(ReplaySharePlayerFeedEvent{{match}});
    ShowFeedToast("label_replayShared_toast");
}

void SocialFeedService::ShareSpellDeck(const meta::SharedSpellDeck& deck) {
    if (!GetService<ChatService>()->IsReachable()) return;
    Dispatch(DeckSharePlayerFeedEvent{deck});
    ShowFeedToast("label_deckShared_toast");
}

// The observer needs the time now, the storage needs it for the next start. Setting only one of
// them would let the two drift apart.
void SocialFeedService::SetReadTimestamp(engine::DateTime time) {
    activityObserver.SetLastReadTimestamp(time);
    GetService<player::UserStorageService>()->SetValue(timestampOptionKey, time);
}

void SocialFeedService::SetReadtimestampToNow() { SetReadTimestamp(engine::The<engine::Clock>().UtcNow()); }

}
