/*
 * Runs the life of a token effect between `AttachTo` and `Detach`, and translates signals of the
 * token into token events. Listeners are bound to a life that is created on attaching and ended on
 * detaching.
 */
#include "match/spells/token_effect.h"

#include "match/grid/grid_signals.h"
#include "match/spells/spell_definition.h"

namespace quintara::match {

void ATokenEffect::AttachTo(TokenEntryAttachment* newToken) {
    // Sent before anything else, so whoever wants this event must listen before attaching.
    FireEvent(ETokenEvents::Spawned);
    token = newToken;
    attachment = new engine::Life(GetLife());
    OnAttached();

    auto& events = token->InteractionEventDispatcher;
    ListenTo(token->OnTimerResetSignal, [this] { FireEvent(ETokenEvents::TimerReset); });
    ListenTo(events.OnConsumedSignal, [this](SpellCastVO& cast) { OnTokenConsumed(cast); });
    ListenTo(events.UsedByEffectSignal, [this] { FireEvent(ETokenEvents::UsedByEffect); });
    ListenTo(events.AddedToSpellChainSignal, [this](const SpellChain&) { FireEvent(ETokenEvents::AddedToSpellChain); });
    ListenTo(events.RemovedFromSpellChainSignal, [this] { FireEvent(ETokenEvents::RemovedFromSpellChain); });
}

void ATokenEffect::Detach(bool isCleanupOnly) {
    // Makes a repeated call harmless, as `token` is cleared at the end.
    if (!token) return;
    if (!isCleanupOnly) FireEvent(ETokenEvents::Destroyed);
    // Must follow the `Destroyed` event, which would otherwise reach nobody.
    tokenEventSignal.ClearListeners();
    attachment->End();
    OnDetached(isCleanupOnly);
    token = nullptr;
}

int ATokenEffect::Leveled(int amount) const { return SpellDefinition::GetCalculatedPower(token->Level(), amount); }

void ATokenEffect::DestroyToken() {
    core::GlobalContext::GetSignal<DestroyGridEntrySignal>().Dispatch(
        token->Entry(), {EDestructionSources::Effect, Owner(), token->ManaType()});
}

}
