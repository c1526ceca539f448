/*
 * Turns signals of the match into sounds. `OnStarted` connects the signals, and the handlers pick
 * a provider and pass it to `Play`. The falling sound of a local card is kept in `fallingCards`
 * from its appearance until it lands or is destroyed. Spawns and destructions often come in
 * groups, so each of the two has a time until which it stays silent.
 */
#include "match/view/sound/grid_sounds.h"

#include "engine/time.h"
#include "match/engine/input_signals.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_signals.h"
#include "match/spells/active_spells.h"
#include "match/spells/mana_match_definition.h"
#include "match/spells/spell_calculation.h"
#include "match/view/hear.h"
#include "player/character_definition.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::match {

using core::GlobalContext::GetService;

// Returns an empty handle without a provider, so callers need not check for null.
static ui::AudioPlayerHandle Play(const ui::AAudioProvider* provider) {
    if (!provider) return {};
    return GetService<ui::AudioPlayerService>()->PlaySound(provider->GetAudioClip());
}
static bool IsLocal(const GridEntry& entry) { return entry.Grid()->Owner()->IsLocalPlayer(); }

void GridEntryInputAudioPlayer::Describe(engine::Description<GridEntryInputAudioPlayer>& d) {
    using D = GridEntryInputAudioPlayer;
    d.Base<Component>()
        .Fields<&D::addedToChainAudio, &D::removedFromChainAudio, &D::fallingCardAudio, &D::cardReachedGroundAudio,
                &D::finishSpellChainAudio, &D::destroyManaAudio, &D::spawnManaAudio, &D::breakSpellAudio,
                &D::playerLevelUpAudioProvider, &D::playerLevelUpAudioDelay>();
}

void GridEntryInputAudioPlayer::OnStarted() {
    using D = GridEntryInputAudioPlayer;
    Hear<AddedGridEntryVisualSignal>(this, &D::OnCardAppears);
    Hear<SpellChainUpdatedSignal>(this, &D::OnChainUpdated);
    Hear<GridEntrySpawnedSignal>(this, &D::OnEntrySpawned);
    Hear<DestroyGridEntrySignal>(this, &D::OnEntryDestroyed);
    // A card destroyed in its fall just goes silent, without the sound of landing.
    Hear<GridEntryDestroyedSignal>(this, &D::StopFalling);
    Hear<SpellHitReceivedSignal>(this, &D::OnSpellHit);
    Hear<PlayerLeveledUpSignal>(this, &D::OnPlayerLeveledUp);
    Hear<ActiveSpellEffectCanceledSignal>(this, [](D* view) { Play(view->breakSpellAudio); });
    Hear<AddSpellToCastQeueSignal>(this, [](D* view, const SpellCastVO& cast) {
        if (cast.caster->IsLocalPlayer()) Play(view->finishSpellChainAudio);
    });
}

void GridEntryInputAudioPlayer::OnCardAppears(GridEntry* entry) {
    if (!IsLocal(*entry)) return;
    // Adds an empty handle and tells in the same step whether the id was new. A second signal for
    // a card thus neither restarts its sound nor adds another listener.
    const auto [falling, isNew] = fallingCards.try_emplace(entry->Id());
    if (!isNew) {
        const auto [column, row] = entry->Coordinates();
        return engine::Log::Error("GRID ENTRY ALREADY ADDED: ({0}/{1})", column, row);
    }
    falling->second = Play(fallingCardAudio);
    entry->Attachment()->InteractionEventDispatcher.EntryReachedPositionSignal.AddListener(
        engine::Bind(this, [this, entry] { OnCardLanded(entry); }));
}

bool GridEntryInputAudioPlayer::StopFalling(const GridEntry* entry) {
    // Takes the card out of the map. A card whose handle is empty, because there is no falling
    // sound, still counts as falling, so its landing can be heard.
    const auto card = fallingCards.extract(entry->Id());
    if (card && card.mapped()) GetService<ui::AudioPlayerService>()->StopSound(card.mapped());
    return !card.empty();
}

void GridEntryInputAudioPlayer::OnCardLanded(const GridEntry* entry) {
    // The grid check must come first, because `StopFalling` forgets the card. If the signal comes
    // again after the landing, the card is no longer in the map and nothing is played.
    if (entry->IsOnGrid() && StopFalling(entry)) Play(cardReachedGroundAudio);
}

void GridEntryInputAudioPlayer::OnChainUpdated(const SpellChain& chain, EActionTypes action, int) {
    if (!chain.owner->IsLocalPlayer()) return;
    if (action == EActionTypes::Select) Play(addedToChainAudio);
    if (action == EActionTypes::Deselect) Play(removedFromChainAudio);
}

// `mutedUntil` belongs to one kind of sound. A sound at 10.0 mutes its kind until 10.2: a call at
// 10.1 is dropped and does not extend the pause, one at 10.3 plays.
void GridEntryInputAudioPlayer::PlayBurst(const ui::AAudioProvider* provider, double& mutedUntil) {
    const double now = engine::The<engine::Clock>().GameTime();
    if (!provider || now < mutedUntil) return;
    Play(provider);
    mutedUntil = now + 0.2;
}

void GridEntryInputAudioPlayer::OnEntrySpawned(QuintaraPlayer*, const GridEntry* entry) {
    // Cards of a wave make no spawn sound.
    if (entry->Source() == ESpawnSources::Wave || engine::The<engine::Clock>().GameTime() < spawnsMutedUntil) return;
    if (entry->Source() == ESpawnSources::ActiveSpell)
        StartRoutine(PlaySpawnLater());
    else
        PlayBurst(spawnManaAudio, spawnsMutedUntil);
}

// Several of these can wait at once, since the mute time is set only when a sound plays. If three
// entries spawn together, all three wake half a second later, the first one plays and `PlayBurst`
// drops the others.
engine::Routine GridEntryInputAudioPlayer::PlaySpawnLater() {
    co_await engine::Seconds(0.5f);
    PlayBurst(spawnManaAudio, spawnsMutedUntil);
}

void GridEntryInputAudioPlayer::OnEntryDestroyed(const GridEntry*, const GridEntryDestroyEventVO& event) {
    // Other causes of destruction are silent here.
    if (event.source == EDestructionSources::Effect || event.source == EDestructionSources::ActiveSpell) {
        PlayBurst(destroyManaAudio, destructionsMutedUntil);
    }
}

void GridEntryInputAudioPlayer::OnSpellHit(bool, const SpellCastVO& cast) {
    if (cast.targets.empty()) return;
    // Only the first target is heard, even if the spell hits several.
    Play(cast.targets.front().player->TheCharacterDefinition().hitAudio);
    const ManaMatchDefinition* const mana = GetService<ManaService>()->GetMatchDefinition(cast.Spell()->manaType);
    if (mana) Play(mana->impactAudioProvider);
}

void GridEntryInputAudioPlayer::OnPlayerLeveledUp(const PlayerLevelUpVO& levelUp) {
    // Only a gain of the local player is heard, after the configured delay.
    if (levelUp.player->IsLocalPlayer() && levelUp.IsGain()) StartRoutine(PlayLevelUp());
}

engine::Routine GridEntryInputAudioPlayer::PlayLevelUp() {
    co_await engine::Seconds(static_cast<float>(playerLevelUpAudioDelay));
    Play(playerLevelUpAudioProvider);
}

}
