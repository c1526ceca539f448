/*
 * Plays the sounds of the crowd: a background atmosphere during the match and short reactions to
 * damage, heals, blocks, casts and the result. Each handler chooses a collection by player and
 * kind of event, and a PlayClip overload picks one clip from it, at random or by the size of the
 * event. The last overload then decides whether the clip is heard, by its chance and by the time
 * since the previous reaction. That time and the handle of the last reaction are shared by both
 * players' clips, so they compete for the same slot.
 */
#include "match/view/arena/arena_audience.h"

#include <algorithm>
#include <ranges>

#include "core/logging/log_manager.h"
#include "engine/random.h"
#include "engine/time.h"
#include "match/effects/damage.h"
#include "match/engine/match_signals.h"
#include "match/players/player_model.h"
#include "match/players/player_signals.h"
#include "match/spells/spell_cast.h"
#include "match/spells/spell_definition.h"
#include "match/view/hear.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::match {

using core::GlobalContext::GetService;
using engine::The;

void ArenaAudienceController::Clip::Describe(engine::Description<Clip>& d) {
    d.Field<&Clip::chance>("Chance")
        .Field<&Clip::requiredPercentage>("RequiredPercentage")
        .Field<&Clip::overrides>("Overrides")
        .Field<&Clip::audioProvider>("AudioProvider");
}

void ArenaAudienceController::AudioClips::Describe(engine::Description<AudioClips>& d) {
    using D = AudioClips;
    d.Field<&D::dealDamage>("DealDamage")
        .Field<&D::receiveDamage>("ReceiveDamage")
        .Field<&D::receiveHeal>("ReceiveHeal")
        .Field<&D::blockSpell>("BlockSpell")
        .Field<&D::killerCast>("KillerCast")
        .Field<&D::suicideCast>("SuicideCast")
        .Field<&D::blockKillerCast>("BlockKillerCast")
        .Field<&D::victory>("Victory");
}

void ArenaAudienceController::Describe(engine::Description<ArenaAudienceController>& d) {
    using A = ArenaAudienceController;
    d.Base<Component>()
        .Fields<&A::atmosphereProvider, &A::minDelayBetweenPlay, &A::localPlayerClips, &A::opponentClips,
                &A::drawClip>();
}

// Listens to nothing but the start of the match at first; the other handlers are added in
// OnMatchStarted, so earlier events cause no reaction.
void ArenaAudienceController::OnCreated() { Hear<MatchStartedSignal>(this, &ArenaAudienceController::OnMatchStarted); }

void ArenaAudienceController::OnDestroyed() {
    const auto player = GetService<ui::AudioPlayerService>();
    player->StopSound(audioHandle);
    player->StopSound(atmosphereAudioHandle);
}

void ArenaAudienceController::OnMatchStarted() {
    if (atmosphereProvider) {
        atmosphereAudioHandle = GetService<ui::AudioPlayerService>()->PlaySound(atmosphereProvider->GetAudioClip(),
                                                                                ui::EAudioCategory::Background, true);
    }
    Hear<PlayerReceivedDamageSignal>(this, &ArenaAudienceController::OnDamage);
    Hear<PlayerReceivedHealSignal>(this, &ArenaAudienceController::OnHeal);
    Hear<SpellBlockedSignal>(this, &ArenaAudienceController::OnSpellBlocked);
    Hear<SpellCastFinishedSignal>(this, &ArenaAudienceController::OnSpellCastFinished);
    Hear<MatchFinishedSignal>(this, &ArenaAudienceController::OnMatchFinished);
}

const ArenaAudienceController::AudioClips& ArenaAudienceController::GetAudioClipsForPlayer(
    const QuintaraPlayer& player) const {
    // Every player who isn't the local one shares the opponent's clips.
    return player.IsLocalPlayer() ? localPlayerClips : opponentClips;
}

// The clip is drawn before its chance is tested. If the one drawn has a chance of 0.5, about half
// of the calls stay silent, and no other clip steps in. An empty collection plays nothing.
void ArenaAudienceController::PlayClip(const ClipCollection& clips) {
    if (!clips.empty()) PlayClip(clips[The<engine::Random>().Int(0, static_cast<int>(clips.size()))]);
}

// Picks the clip with the highest requirement that the event still meets. For 30 of 120 the ratio
// is 0.25, so among requirements of 0, 0.2 and 0.5 the one with 0.2 wins. With equal requirements
// the first in the list is kept. A whole of 0 counts as ratio 0 and avoids the division.
void ArenaAudienceController::PlayClip(const ClipCollection& clips, int value, int whole) {
    const float ratio = whole == 0 ? 0 : static_cast<float>(value) / static_cast<float>(whole);
    const Clip* best = nullptr;
    for (const Clip& clip : clips) {
        if (clip.requiredPercentage > ratio) continue;
        if (!best || clip.requiredPercentage > best->requiredPercentage) best = &clip;
    }
    if (best) PlayClip(*best);
}

void ArenaAudienceController::PlayClip(const Clip& clip) {
    if (!clip.audioProvider) return core::Logger<ArenaAudienceController>().LogWarning("Audio Provider is null!");
    // Rolled before the delay is looked at, so a clip that loses the roll neither interrupts the
    // current reaction nor restarts the delay.
    if (The<engine::Random>().Float(0, 1) > clip.chance) return;
    const auto player = GetService<ui::AudioPlayerService>();
    const double now = The<engine::Clock>().GameTime();
    // With a delay of 3 and the last start at 10, a clip at 12 is dropped unless it overrides, and
    // one at 13 plays. The timestamp begins at the lowest double, so the first reaction is never
    // held back.
    if (now < lastPlayTimestamp + minDelayBetweenPlay) {
        if (!clip.overrides) return;
        player->StopSound(audioHandle);
    }
    lastPlayTimestamp = now;
    audioHandle = player->PlaySound(clip.audioProvider->GetAudioClip());
}

void ArenaAudienceController::OnDamage(const DamageResult& damage) {
    // One hit gives one reaction. If the local player is hit, it is about receiving damage;
    // otherwise it is about the dealer, whose side selects the clips. The size is measured against
    // the hit points of the target in both cases.
    const ClipCollection& clips = damage.target->IsLocalPlayer()
                                      ? localPlayerClips.receiveDamage
                                      : GetAudioClipsForPlayer(*damage.damageDealer).dealDamage;
    PlayClip(clips, damage.sourceDamage, damage.target->MaxHitpoints());
}

void ArenaAudienceController::OnHeal(PlayerHealVO heal) {
    PlayClip(GetAudioClipsForPlayer(*heal.player).receiveHeal, heal.actualPower, heal.player->MaxHitpoints());
}

void ArenaAudienceController::OnSpellBlocked(const DamageBlockVO& block) {
    const QuintaraPlayer& target = *block.damageVo.target;
    const AudioClips& clips = GetAudioClipsForPlayer(target);
    const int left = target.Hitpoints();
    // A block that saves the target comes first. With 20 hit points left, a hit of 25 reduced to 5
    // plays blockKillerCast.
    if (block.originalDamage >= left && block.damageVo.damage < left) return PlayClip(clips.blockKillerCast);
    // Other blocks are heard only if nothing came through, and the clip depends on how large the
    // hit would have been.
    if (block.IsBlockedCompletely()) PlayClip(clips.blockSpell, block.originalDamage, target.MaxHitpoints());
}

// Uses the power of the cast, because its effects have not been executed yet.
void ArenaAudienceController::OnSpellCastFinished(const SpellCastVO& cast) {
    if (!cast.Spell()->HasMeta(EEffectMetaInformation::Attack)) return;
    const int power = cast.castPower.power;
    const AudioClips& clips = GetAudioClipsForPlayer(*cast.caster);
    if (cast.Spell()->HasMeta(EEffectMetaInformation::SelfHarming) && cast.caster->Hitpoints() < power) {
        return PlayClip(clips.suicideCast);
    }
    // Reached only if no suicide reaction was chosen, so a cast asks for one reaction at most. One
    // opponent within reach is enough: power 30 against opponents with 30 and 80 hit points plays
    // killerCast.
    const auto opponents = GetService<PlayerService>()->GetOpponents(cast.caster);
    const auto isKilled = [&](const QuintaraPlayer* player) { return player->Hitpoints() <= power; };
    if (std::ranges::any_of(opponents, isKilled)) PlayClip(clips.killerCast);
}

void ArenaAudienceController::OnMatchFinished(const MatchResultVO& result) {
    // The handle is emptied along with the stop, so OnDestroyed doesn't stop the same sound again.
    GetService<ui::AudioPlayerService>()->StopSound(std::exchange(atmosphereAudioHandle, {}));
    // The winner is dereferenced only once a draw and a missing winner are ruled out. After a
    // defeat of the local player, the victory clips of the opponent are used.
    PlayClip(result.isDraw || !result.winner ? drawClip : GetAudioClipsForPlayer(*result.winner).victory);
}

}
