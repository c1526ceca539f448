/*
 * Implements the ways an effect can choose its targets: everyone, the caster, the others, the
 * cast's current targets, the players who aren't among them, or a random player. Each selector
 * fills the list it is given from the cast and, where needed, from the players in `PlayerModel`.
 * None keeps state, so a definition can serve many casts.
 */
#include "match/spells/target_selectors.h"

#include "core/messaging/global_context.h"
#include "match/players/match_randomize_model.h"
#include "match/players/player_model.h"
#include "match/spells/classes.h"
#include "match/spells/spell_cast.h"

namespace quintara::match {

using core::GlobalContext::GetModel;

namespace {

using Players = std::vector<QuintaraPlayer*>;
template<class Definition> using TargetSelector = engine::WithoutFields<Definition, ASpellTargetSelectorDefinition>;

void SelectAllPlayers(Players& targets) {
    const Players& players = GetModel<PlayerModel>()->GetPlayers();
    // Copies the list, because callers then erase players from it and the model's own list must
    // stay whole.
    targets.assign(players.begin(), players.end());
}

class AllPlayersTargetSelectorDefinition : public TargetSelector<AllPlayersTargetSelectorDefinition> {
public:
    void SelectTargets(const SpellCastVO&, Players& targets) const override { SelectAllPlayers(targets); }
};

class CasterTargetSelectorDefinition : public TargetSelector<CasterTargetSelectorDefinition> {
public:
    void SelectTargets(const SpellCastVO& cast, Players& targets) const override { targets.push_back(cast.caster); }
};

class OpponentTargetSelectorDefinition : public TargetSelector<OpponentTargetSelectorDefinition> {
public:
    void SelectTargets(const SpellCastVO& cast, Players& targets) const override {
        SelectAllPlayers(targets);
        // Removes only the caster, so all other players remain, however many there are.
        std::erase(targets, cast.caster);
    }
};

// Keeps the cast's current targets, for instance the targets of the damage that triggered the effect.
class ExistingTargetsTargetSelectorDefinition : public TargetSelector<ExistingTargetsTargetSelectorDefinition> {
public:
    void SelectTargets(const SpellCastVO& cast, Players& targets) const override {
        for (const auto& target : cast.targets) targets.push_back(target.player);
    }
};

class InvertingTargetSelectorDefinition : public TargetSelector<InvertingTargetSelectorDefinition> {
public:
    void SelectTargets(const SpellCastVO& cast, Players& targets) const override {
        SelectAllPlayers(targets);
        // Starts from all players and takes out the current targets. A cast without targets
        // therefore selects everyone.
        for (const auto& target : cast.targets) std::erase(targets, target.player);
    }
};

class RandomTargetSelectorDefinition : public TargetSelector<RandomTargetSelectorDefinition> {
public:
    void SelectTargets(const SpellCastVO& cast, Players& targets) const override {
        // Draws from the randomizer that belongs to the caster. The caster is among the candidates
        // too.
        auto& randomizer = GetModel<MatchRandomizeModel>()->GetRandomizer(cast.caster);
        targets.push_back(randomizer.GetRandom(GetModel<PlayerModel>()->GetPlayers()));
    }
};

}

// The selector classes are local to this source, so a new one has to be added to this list to be
// registered with the others.
void RegisterTargetSelectors() {
    engine::Classes::Register<AllPlayersTargetSelectorDefinition, CasterTargetSelectorDefinition,
                              OpponentTargetSelectorDefinition, ExistingTargetsTargetSelectorDefinition,
                              InvertingTargetSelectorDefinition, RandomTargetSelectorDefinition>();
}

}
