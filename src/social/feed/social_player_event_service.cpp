/*
 * Passes finished matches between the games of friends. A registered match goes through
 * `SendEvent` into the player's channel as a packed `SocialEventMessage`; a friend's message takes
 * the way back through `OnEventReceived` into the replay storage. The channels open once the user
 * is loaded.
 */
#include "social/feed/social_player_event_service.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/enum_names.h"
#include "player/game_state.h"
#include "replays/replay_storage_service.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

// The writer puts the type before the match, so it must be read first. After an unknown type the
// layout of the remaining bytes is not known, so reading stops with an exception instead of
// filling `match` from them.
void SocialEventMessage::Transfer(engine::ByteReader& bytes, SocialEventMessage& message) {
    const auto type = bytes.Read<ESocialEventType>();
    if (type != ESocialEventType::Match) {
        core::Logger<SocialPlayerEventService>().LogError("Serializer not available for: {0}", type);
        throw engine::DataError("Unknown social event " + engine::EnumName(type));
    }
    bytes(message.match);
}

SocialPlayerEventService::SocialPlayerEventService()
    : channels("UserEvent_", 10, Bind<&SocialPlayerEventService::OnEventReceived>(this)) {
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(Bind(this, [this](const player::User&) { channels.Open(); }));
    GetSignal<replays::PlayerMatchRegisteredSignal>().AddListener(Bind<&SocialPlayerEventService::SendEvent>(this));
}

void SocialPlayerEventService::SendEvent(const std::shared_ptr<player::MatchData>& match) {
    // A match registered before the channels open is not sent later.
    if (!channels.IsOpen()) return;
    channels.Publish(engine::The<sdk::CustomTypes>().Pack(SocialEventMessage{*match}));
    core::Logger<SocialPlayerEventService>().LogDebug("Event published: {0}", ESocialEventType::Match);
}

// After each start, the chat's history delivers old events again. `AddFriendMatch` ignores known matches.
void SocialPlayerEventService::OnEventReceived(const ChatMessage& message) {
    const auto event = engine::The<sdk::CustomTypes>().Unpack<SocialEventMessage>(message.message);
    // Whatever does not unpack as a `SocialEventMessage` is skipped without a log entry.
    if (!event) return;
    core::Logger<SocialPlayerEventService>().LogDebug("Received event {0} from {1}", ESocialEventType::Match,
                                                      message.sender);
    GetService<replays::ReplayStorageService>()->AddFriendMatch(std::make_shared<player::MatchData>(event->match));
}

}
