/*
 * Takes emotes from the local player's request or from the network, checks them and hands them to
 * MatchEmoteService. Playing is a separate step that starts with ShowMatchEmoteSignal. The
 * instances are created at the start from the decks of the players, cached by player and emote id,
 * and hidden and replayed instead of being created anew. Each player has one current emote, so a
 * new one replaces that which is still playing.
 */
#include "match/view/hud/emote_manager.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/players/player_model.h"
#include "match/view/hear.h"
#include "player/game_database.h"
#include "player/player_profile.h"
#include "ui/sound/audio_definitions.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using player::EmoteDefinition;

// The callers treat null as an unknown id and drop the emote.
static const EmoteDefinition* FindEmote(int id) {
    return GetModel<player::GameDatabaseModel>()->Database().emoteDatabase.GetEmote(id);
}

void EmoteManager::Describe(engine::Description<EmoteManager>& d) {
    d.Base<Component>()
        .Fields<&EmoteManager::localPlayerAnchor, &EmoteManager::opponentPlayerAnchor>()
        .OptionalFields<&EmoteManager::emoteAudio>();
}

void EmoteManager::OnEnabled() {
    GetSignal<RequestMatchEmoteSignal>().AddListener(Bind<&EmoteManager::OnPlayerRequestsEmote>(this));
    GetSignal<MatchEmoteReceivedSignal>().AddListener(Bind<&EmoteManager::OnEmoteReceived>(this));
    GetSignal<ShowMatchEmoteSignal>().AddListener(Bind<&EmoteManager::StartEmoteAnimation>(this));
}

void EmoteManager::OnStarted() {
    for (const QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) PreloadEmotes(*player);
}

// The id is checked first, so an unknown emote is neither shown here nor transmitted to others.
void EmoteManager::OnPlayerRequestsEmote(int emoteId) {
    QuintaraPlayer* const player = GetModel<PlayerModel>()->GetLocalPlayer();
    if (!FindEmote(emoteId)) return;
    GetService<MatchEmoteService>()->ShowEmote(player, emoteId);
    GetSignal<TransmitMatchEmoteSignal>().Dispatch(player->MatchPlayerId(), emoteId);
}

// Players can only send their own emotes. Their number is limited, because the replay records each of them.
void EmoteManager::OnEmoteReceived(int sender, int matchPlayerId, int emoteId) {
    // Emotes above the regular maximum are still accepted up to this margin. With a maxEmoteCount
    // of 10, an emote is shown while the count is at most 59 and dropped from 60 on.
    constexpr int tolerance = 50;
    QuintaraPlayer* const player = GetModel<PlayerModel>()->GetPlayer(matchPlayerId);
    // Emotes of the local player are refused here because OnPlayerRequestsEmote has already shown
    // them.
    if (sender != matchPlayerId || !player || player->IsLocalPlayer() || !FindEmote(emoteId)) return;
    const auto emotes = GetService<MatchEmoteService>();
    if (emotes->GetShownEmotes(player) < emotes->maxEmoteCount + tolerance) emotes->ShowEmote(player, emoteId);
}

void EmoteManager::StartEmoteAnimation(const MatchEmoteVO& emote) {
    if (!emote.display || !emote.player || !FindEmote(emote.emoteId)) return;
    // The reference stays valid while entries for other players are added, because std::map does
    // not move its elements. The finish callback below relies on this.
    PlayerEmoteVO& state = playerEmotes[emote.player->MatchPlayerId()];
    const auto hide = [](EmotePlayer& shown) { shown.Hide(true); };
    // Must come before state.player is changed, or the emote that is still playing could no longer
    // be reached to hide it.
    if (state.isPlaying) state.player->Execute(hide);
    state.isPlaying = true;

    // The index operator creates an empty slot for an emote that was not preloaded, and
    // CreateInstance then fills it for later use.
    auto& instance = state.emotes[emote.emoteId];
    if (!instance) {
        core::Logger<"EmoteManager">().LogWarning(
            "Non-Preloaded emote found! All emotes should be preloaded, so this should not happen.");
        instance = CreateInstance(*FindEmote(emote.emoteId), *emote.player);
    }
    state.player = instance.get();
    const auto finish = Bind(this, [&state, hide] {
        state.isPlaying = false;
        state.player->Execute(hide);
    });
    state.player->Execute([finish](EmotePlayer& shown) { shown.Play(finish); });
    if (emoteAudio) GetService<ui::AudioPlayerService>()->PlaySound(emoteAudio->GetAudioClip());
}

engine::SceneObject* EmoteManager::AnchorOf(const QuintaraPlayer& player) const {
    return player.IsLocalPlayer() ? localPlayerAnchor.Get() : opponentPlayerAnchor.Get();
}

void EmoteManager::PreloadEmotes(const QuintaraPlayer& player) {
    const player::EmoteDeck deck = player.PlayerProfile().EmoteDeck();
    // Without a deck nothing is preloaded. Emotes of this player are then created when they are
    // first shown, with the warning in StartEmoteAnimation.
    if (deck.SlotCount() == 0) {
        return core::Logger<"EmoteManager">().LogError("{0} Player has no emote deck!",
                                                       player.IsLocalPlayer() ? "Local" : "Non-Local");
    }
    for (const EmoteDefinition* emote : deck.Emotes()) {
        if (!emote) continue;
        auto& instance = playerEmotes[player.MatchPlayerId()].emotes[emote->Id()];
        if (!instance) instance = CreateInstance(*emote, player);  // a cached instance may still be playing
    }
}

std::unique_ptr<EmoteManager::EmoteInstance> EmoteManager::CreateInstance(const EmoteDefinition& emote,
                                                                          const QuintaraPlayer& player) {
    // The name joins both ids: emote 7 of player 1 becomes "Emote-7-1".
    auto instance = std::make_unique<EmoteInstance>(engine::Format("Emote-{0}-{1}", emote.Id(), player.MatchPlayerId()),
                                                    emote.prefab);
    instance->Instantiate({.parent = AnchorOf(player)}).Execute([](EmotePlayer& loaded) {
        loaded.Init(false);
        loaded.Hide(true);
    });
    return instance;
}

}
