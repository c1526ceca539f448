#pragma once

#include "engine/assets.h"
#include "engine/signal.h"
#include "match/engine/match_store.h"
#include "match/grid/grid_entry_attachments.h"

namespace quintara::match {

// Events of a token, for its visual effects and sounds.
enum class ETokenEvents {
    Spawned = 1,
    EffectApplied,   // a single effect has happened
    EffectStarted,   // a lasting effect has begun
    EffectFinished,  // a lasting effect has ended
    Destroyed,
    TimerReset,
    Consumed,  // by a cast
    AddedToSpellChain,
    RemovedFromSpellChain,
    UsedByEffect,
    TimeOut  // sent by the card's view
};

class ITokenEffect {
public:
    virtual ~ITokenEffect() = default;
    virtual engine::ISignal<ETokenEvents>& OnEventOccured() = 0;
    virtual void AttachTo(TokenEntryAttachment* token) = 0;
    virtual void Detach(bool isCleanupOnly) = 0;  // `isCleanupOnly`: the match ends, and the token is not destroyed
};

// The base of token effects. Listeners that are added with `Listen` are called as long as the token is on its grid:
//
//     void WaterTokenEffect::OnAttached() {
//         Listen<UpdateGridsSignal>([this] { UpdateTimer(); });
//         UpdateTimer();
//     }
class ATokenEffect : public ITokenEffect, public virtual engine::Living {
public:
    engine::ISignal<ETokenEvents>& OnEventOccured() final { return tokenEventSignal; }
    void AttachTo(TokenEntryAttachment* newToken) final;
    void Detach(bool isCleanupOnly) final;

protected:
    virtual void OnAttached() = 0;
    virtual void OnDetached(bool /*isCleanupOnly*/) {}  // `Token()` is still valid, but listeners are no longer called
    virtual void OnTokenConsumed(SpellCastVO&) { FireEvent(ETokenEvents::Consumed); }

    template<class Signal, class Function> void Listen(Function listener) {
        ListenTo(core::GlobalContext::GetSignal<Signal>(), std::move(listener));
    }
    template<class Signal, class Function> void ListenTo(Signal& signal, Function listener) {
        signal.AddListener(WhileAttached(std::move(listener)));
    }
    template<class Function> auto WhileAttached(Function function) {  // for delayed callbacks
        return engine::Bind(attachment, std::move(function));
    }
    void FireEvent(ETokenEvents event) { tokenEventSignal.Dispatch(event); }

    bool IsAttached() const { return token != nullptr; }
    TokenEntryAttachment& Token() const { return *token; }
    QuintaraPlayer* Owner() const { return token->Owner(); }
    int Leveled(int amount) const;  // scales the amount to the token's level
    void DestroyToken();            // as an effect of its owner

private:
    engine::Signal<ETokenEvents> tokenEventSignal;
    TokenEntryAttachment* token = nullptr;
    engine::LifeToken attachment;  // its life ends when the token leaves its grid
};

// Creates the effects of tokens.
class ATokenEffectDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<ATokenEffectDefinition>& d) { d.Base<Asset>(); }
    virtual ITokenEffect* GetEffect(const TokenEntryAttachment& token) const = 0;  // creates it in the match store
};

}
