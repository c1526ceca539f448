#pragma once

#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "match/players/player_map.h"
#include "player/emotes.h"

// Emotes take no part in the match: the devices may show different ones.
namespace quintara::match {

struct MatchEmoteVO {
    QuintaraPlayer* player;
    int emoteId;
    bool display;  // on this device
};

class RequestMatchEmoteSignal : public engine::Signal<int> {};        // the local player wants this emote
class ShowMatchEmoteSignal : public engine::Signal<MatchEmoteVO> {};  // tells also of those that are not displayed
class MatchEmoteVisibilityChangedSignal : public engine::Signal<bool> {};

// A bot shows one of his hero's emotes that fit.
class ShowMatchEmoteContextSignal : public engine::Signal<QuintaraPlayer*, player::EmoteDefinition::EmoteContext> {};

// To and from the devices of the other players; without a connection nobody listens. Both name the match player id and
// the emote, the latter after the id of the player who has really sent it.
class TransmitMatchEmoteSignal : public engine::Signal<int, int> {};
class MatchEmoteReceivedSignal : public engine::Signal<int, int, int> {};

// Bound when players may show emotes in the match.
class MatchEmoteService : public core::IService {
public:
    explicit MatchEmoteService(int maxEmoteCount) : maxEmoteCount(maxEmoteCount) {}

    int GetShownEmotes(const QuintaraPlayer* player) const;
    bool CanShowMoreEmotes(const QuintaraPlayer* player) const;
    void ShowEmote(QuintaraPlayer* player, int emoteId);
    void SetEmotesVisible(bool isVisible);

    bool showEmotes = true;  // the local player has not muted them
    int maxEmoteCount;       // of each other player that are displayed

private:
    PlayerMap<int> shownEmotes;  // displayed or not
};

void BindMatchEmotes(core::ContextBinder& binder);
void BindEmoteContexts(core::ContextBinder& binder);  // the part of it that chooses what bots show

}
