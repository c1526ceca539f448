#pragma once

#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "match/players/player_map.h"
#include "player/emotes.h"

// Emotes are not part of the simulation: the devices of a match may show different ones.
namespace quintara::match {

struct MatchEmoteVO {
    QuintaraPlayer* player;
    int emoteId;
    bool display;  // whether this device shows it
};

class RequestMatchEmoteSignal : public engine::Signal<int> {};  // the local player wants this emote
// Also sent for emotes that this device does not show.
class ShowMatchEmoteSignal : public engine::Signal<MatchEmoteVO> {};
class MatchEmoteVisibilityChangedSignal : public engine::Signal<bool> {};

// Asks a bot to show a fitting emote of its hero.
class ShowMatchEmoteContextSignal : public engine::Signal<QuintaraPlayer*, player::EmoteDefinition::EmoteContext> {};

// Send an emote to the devices of the other players, and receive theirs. Both have the match player id and the emote
// id. The received one begins with the id of its real sender.
class TransmitMatchEmoteSignal : public engine::Signal<int, int> {};
class MatchEmoteReceivedSignal : public engine::Signal<int, int, int> {};

// Only bound if players may show emotes in the match.
class MatchEmoteService : public core::IService {
public:
    explicit MatchEmoteService(int maxEmoteCount) : maxEmoteCount(maxEmoteCount) {}

    int GetShownEmotes(const QuintaraPlayer* player) const;
    bool CanShowMoreEmotes(const QuintaraPlayer* player) const;
    void ShowEmote(QuintaraPlayer* player, int emoteId);
    void SetEmotesVisible(bool isVisible);

    bool showEmotes = true;  // false when the local player has muted them
    int maxEmoteCount;       // the limit of shown emotes for each other player

private:
    PlayerMap<int> shownEmotes;  // counts hidden ones, too
};

void BindMatchEmotes(core::ContextBinder& binder);
void BindEmoteContexts(core::ContextBinder& binder);  // only the part that chooses emotes for bots

}
