#pragma once

#include "engine/assets.h"
#include "engine/callback.h"
#include "match/engine/match_store.h"

namespace quintara::match {

struct SpellCastVO;

// A running effect of a cast. It is created for one execution and lives as long as the match. Some effects finish
// before `Execute` returns, some in a later tick, and some never; effects that wait for the latter never run.
class ASpellEffect : public virtual engine::Living {
public:
    using Finished = engine::Callback<bool>;  // the argument says whether the effect succeeded

    void Execute(SpellCastVO& cast, Finished newWhenFinished = {});

protected:
    virtual void OnExecute(SpellCastVO& cast) = 0;
    void FinishExecution(bool wasSuccessful = true);  // only the first call counts

private:
    Finished whenFinished;
    bool isFinished = false;
};

// Runs another effect and finishes with it. Derived classes may do more in between.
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

// An authored effect. It creates a new instance for each execution. To repeat an effect, call `GetEffect` again:
// running effects are never copied.
class ASpellEffectDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<ASpellEffectDefinition>& d) { d.Base<Asset>(); }
    virtual ASpellEffect* GetEffect() const = 0;
};

// Creates an effect from a function that does all its work at once. The function may return whether it succeeded.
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
