#pragma once

#include "engine/assets.h"
#include "engine/signal.h"
#include "match/engine/match_store.h"
#include "match/grid/grid_entry_attachments.h"

namespace quintara::match {

// What a token goes through, for who shows it.
enum class ETokenEvents {
    Spawned = 1,
    EffectApplied,   // it did its work once
    EffectStarted,   // a lasting state began
    EffectFinished,  // and ended
    Destroyed,
    TimerReset,
    Consumed,  // by a cast
    AddedToSpellChain,
    RemovedFromSpellChain,
    UsedByEffect,
    TimeOut  // told by the view of the card
};

class ITokenEffect {
public:
    virtual ~ITokenEffect() = default;
    virtual engine::ISignal<ETokenEvents>& OnEventOccured() = 0;
    virtual void AttachTo(TokenEntryAttachment* token) = 0;
    virtual void Detach(bool isCleanupOnly) = 0;  // true at the end of the match: then the token is not destroyed
};

// The effect of one token. Derived classes say what it means to be attached. What they listen to with Listen, they hear
// as long as the token lies on its grid:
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
    virtual void OnDetached(bool /*isCleanupOnly*/) {}  // the token is still known, and nothing is heard any more
    virtual void OnTokenConsumed(SpellCastVO&) { FireEvent(ETokenEvents::Consumed); }

    template<class Signal, class Function> void Listen(Function listener) {
        ListenTo(core::GlobalContext::GetSignal<Signal>(), std::move(listener));
    }
    template<class Signal, class Function> void ListenTo(Signal& signal, Function listener) {
        signal.AddListener(WhileAttached(std::move(listener)));
    }
    template<class Function> auto WhileAttached(Function function) {  // for calls that come later
        return engine::Bind(attachment, std::move(function));
    }
    void FireEvent(ETokenEvents event) { tokenEventSignal.Dispatch(event); }

    bool IsAttached() const { return token != nullptr; }
    TokenEntryAttachment& Token() const { return *token; }
    QuintaraPlayer* Owner() const { return token->Owner(); }
    int Leveled(int amount) const;  // as it is at the token's level
    void DestroyToken();            // through its own effect, in the name of its owner

private:
    engine::Signal<ETokenEvents> tokenEventSignal;
    TokenEntryAttachment* token = nullptr;
    engine::LifeToken attachment;  // ends when the token leaves its grid
};

// Makes the effect of each token of its kind.
class ATokenEffectDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<ATokenEffectDefinition>& d) { d.Base<Asset>(); }
    virtual ITokenEffect* GetEffect(const TokenEntryAttachment& token) const = 0;  // in the match store
};

}
