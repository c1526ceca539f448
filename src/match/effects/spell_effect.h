#pragma once

#include "engine/assets.h"
#include "engine/callback.h"
#include "match/engine/match_store.h"

namespace quintara::match {

struct SpellCastVO;

// What a spell does: an effect at work on a cast. It is made for one run and lives as long as the match. Some finish
// before Execute returns, others in a later tick, and some never. Then what waits for them never goes on.
class ASpellEffect : public virtual engine::Living {
public:
    using Finished = engine::Callback<bool>;  // whether it was successful

    void Execute(SpellCastVO& cast, Finished newWhenFinished = {});

protected:
    virtual void OnExecute(SpellCastVO& cast) = 0;
    void FinishExecution(bool wasSuccessful = true);  // counts once

private:
    Finished whenFinished;
    bool isFinished = false;
};

// Runs another effect, and finishes with it. Derived classes may do more before that.
class ASpellEffectDecorator : public ASpellEffect {
protected:
    explicit ASpellEffectDecorator(ASpellEffect* source) : source(source) {}

    void OnExecute(SpellCastVO& cast) override {
        source->Execute(cast, engine::Bind<&ASpellEffectDecorator::OnSourceExecutionFinished>(this));
    }
    virtual void OnSourceExecutionFinished(bool wasSuccessful) { FinishExecution(wasSuccessful); }

private:
    ASpellEffect* const source;
};

// An effect as it is authored. It makes a new one for each run, so an effect that repeats another asks the definition
// again: nothing that runs is ever copied, and what belongs together, as a sound and the effect that ends it, stays so.
class ASpellEffectDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<ASpellEffectDefinition>& d) { d.Base<Asset>(); }
    virtual ASpellEffect* GetEffect() const = 0;
};

// An effect that does its work at once is a function. It may return whether it was successful.
//
//     return Do([=](SpellCastVO& cast) { SpawnToken(...); });
template<class Function> class InstantSpellEffect final : public ASpellEffect {
public:
    explicit InstantSpellEffect(Function work) : work(std::move(work)) {}

protected:
    void OnExecute(SpellCastVO& cast) override {
        if constexpr (std::is_void_v<std::invoke_result_t<Function&, SpellCastVO&>>) {
            work(cast);
            FinishExecution();
        } else {
            FinishExecution(work(cast));
        }
    }

private:
    Function work;
};
template<class Function> ASpellEffect* Do(Function work) {
    return MakeInMatch<InstantSpellEffect<Function>>(std::move(work));
}

// Most effects work at once. Their definition does it:
//
//     bool ChargeSpellEffectDefinition::Execute(SpellCastVO& cast) const {
//         for (const auto& target : cast.targets) manaService->ModifyMana(target.player, chargeAmount);
//         return true;
//     }
class AInstantSpellEffectDefinition : public ASpellEffectDefinition {
public:
    static void Describe(engine::Description<AInstantSpellEffectDefinition>& d) { d.Base<ASpellEffectDefinition>(); }

    ASpellEffect* GetEffect() const override {
        return Do([this](SpellCastVO& cast) { return Execute(cast); });
    }
    virtual bool Execute(SpellCastVO& cast) const = 0;  // whether it was successful
};

template<class Definition> using FieldlessSpellEffect =
    engine::WithoutFields<Definition, AInstantSpellEffectDefinition>;

}
