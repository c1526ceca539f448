/*
 * Lets a bot comment on the match with emotes. `Start` listens for damage, blocks and the match's
 * end and draws how talkative the bot is; each handler then turns an event into a mood and a
 * chance. If the draw in `ShowEmote` succeeds, a routine waits for a quiet moment and dispatches
 * the emote. `lastRequest` links these routines: a newer one makes the older ones give up.
 */
#include "match/bots/bot_emotes.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "engine/random.h"
#include "engine/time.h"
#include "match/bots/bot_definitions.h"
#include "match/effects/damage.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_state_model.h"
#include "match/players/player_model.h"
#include "match/players/player_signals.h"
#include "match/spells/cast_queue.h"
#include "player/match_profiles.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::The;

// The binding is tested first, so the service is only requested where it exists.
static bool AreEmotesShown() {
    return core::GlobalContext::Services().HasBinding<MatchEmoteService>() &&
           GetService<MatchEmoteService>()->showEmotes;
}

static float ShareOfMaximum(int hitPoints, const QuintaraPlayer& player) {
    return static_cast<float>(hitPoints) / static_cast<float>(std::max(player.MaxHitpoints(), 1));
}

void BotEmotes::Start() {
    GetSignal<MatchFinishedSignal>().AddListener(engine::Bind<&BotEmotes::OnMatchFinished>(this));
    GetSignal<SpellBlockedSignal>().AddListener(engine::Bind<&BotEmotes::OnSpellBlocked>(this));
    GetSignal<PlayerReceivedDamageSignal>().AddListener(engine::Bind<&BotEmotes::OnDamageTaken>(this));

    const auto* profile = dynamic_cast<const player::BotPlayerProfile*>(&player->PlayerProfile());
    const QuintaraPlayer* const opponent = GetService<PlayerService>()->GetOpponent(player);
    // Drawn once per start, so a bot keeps its temper until it is started again. A bot with 1500
    // hit points against an opponent with 750 gets a factor of 0.5. A multiplier of 0, as strong
    // bots have, silences it completely.
    chattiness = (opponent ? ShareOfMaximum(opponent->MaxHitpoints(), *player) : 1) *
                 (profile ? profile->chattinessMultiplier : 1) * definition.chattiness *
                 The<engine::Random>().Float(0, 1);
    // A bot that starts in a later turn doesn't greet.
    const bool isFromTheStart = GetModel<MatchStateModel>()->currentTurn == 0;
    if (isFromTheStart) ShowEmote(EmoteContext::HELLO, 0.33f);
}

// Each listener added in `Start` needs its counterpart here. An emote that is already waiting is
// not cancelled, because `lastRequest` stays the same.
void BotEmotes::Stop() {
    GetSignal<MatchFinishedSignal>().RemoveListener(engine::Bind<&BotEmotes::OnMatchFinished>(this));
    GetSignal<SpellBlockedSignal>().RemoveListener(engine::Bind<&BotEmotes::OnSpellBlocked>(this));
    GetSignal<PlayerReceivedDamageSignal>().RemoveListener(engine::Bind<&BotEmotes::OnDamageTaken>(this));
}

// Heavier hits are more likely to get a comment: 150 damage to a target with 750 hit points gives
// a chance of 0.2, which `ShowEmote` multiplies by the chattiness.
void BotEmotes::OnDamageTaken(const DamageResult& damage) {
    ShowEmote(damage.damageDealer == player ? EmoteContext::POSITIVE : EmoteContext::NEGATIVE,
              ShareOfMaximum(damage.appliedDamage, *damage.target));
}

// The moods are the reverse of those for damage, as a block is bad news for the attacker. Partial
// blocks are ignored.
void BotEmotes::OnSpellBlocked(const DamageBlockVO& block) {
    if (!block.IsBlockedCompletely()) return;
    ShowEmote(block.damageVo.damageDealer == player ? EmoteContext::NEGATIVE : EmoteContext::POSITIVE,
              ShareOfMaximum(block.originalDamage, *block.damageVo.target));
}

void BotEmotes::OnMatchFinished(const MatchResultVO& result) {
    ++lastRequest;  // cancels a comment on the last blows, which may not fit the result
    ShowEmote(result.winner == player ? EmoteContext::POSITIVE : EmoteContext::NEGATIVE, 0.33f);
}

void BotEmotes::ShowEmote(EmoteContext context, float chance) {
    if (!AreEmotesShown() || The<engine::Random>().Float(0, 1) >= chattiness * chance) return;
    The<engine::RoutineRunner>().Start(*this, RunShowEmote(context, The<engine::Random>().Float(1, 3)));
}

// Waits until the bot has stopped casting for a moment, and gives up after 7 seconds.
engine::Routine BotEmotes::RunShowEmote(EmoteContext context, float delay) {
    const int request = ++lastRequest;
    float timeLeft = 7;
    while (delay > 0 && timeLeft > 0 && request == lastRequest) {
        const float passed = The<engine::Clock>().DeltaTime();
        // A cast halts the countdown and lifts a shorter rest to 0.75 seconds. If a cast begins
        // with 0.5 seconds left, the emote follows 0.75 seconds after its end. The time limit goes
        // on running meanwhile.
        delay = GetModel<MatchCastModel>()->IsCastingSpell(player) ? std::max(delay, 0.75f) : delay - passed;
        timeLeft -= passed;
        co_await engine::NextFrame();
    }
    // Tested again, because emotes may have been switched off during the wait.
    if (!AreEmotesShown() || request != lastRequest || timeLeft <= 0) co_return;
    GetSignal<ShowMatchEmoteContextSignal>().Dispatch(player, context);
}

}
