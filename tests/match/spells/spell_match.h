/*
 * Sets up a match in which spells and tokens run through the real spell system, for tests to
 * derive from. Tests describe effects as JSON, which is stored as an asset file and loaded back,
 * so the effects take the same way as authored ones. Chains and tokens enter the match through
 * signals. TestSpellEffect reports each run to one shared listener, which a test replaces to
 * record what happened.
 */
#pragma once

#include "match/effects/spell_effect.h"
#include "match/grid/grid_match.h"
#include "match/grid/grid_waves.h"
#include "match/spells/cast_queue.h"
#include "match/spells/classes.h"
#include "match/spells/player_modifiers.h"
#include "match/spells/spell_calculation.h"
#include "match/spells/spell_entity.h"
#include "match/spells/spell_system.h"

namespace quintara::match {

// An effect that tells its test when it runs, and on which cast.
struct TestSpellEffect : AInstantSpellEffectDefinition {
    using Listener = std::function<void(const std::string& name, SpellCastVO& cast)>;

    // Makes the name readable from JSON, which is how Entry passes it on.
    static void Describe(engine::Description<TestSpellEffect>& d) {
        d.Base<AInstantSpellEffectDefinition>().Field<&TestSpellEffect::name>("name");
    }
    // Effects are loaded from JSON and cannot be handed a callback, so the listener is looked up
    // globally. It must be set, as calling an empty std::function throws. The result is success,
    // so the test effect does not itself report a failure.
    bool Execute(SpellCastVO& cast) const override {
        engine::The<Listener>()(name, cast);
        return true;
    }
    std::string name;
};

// A match with the whole spell system. Players have 100 hit points, and a token lives 20 ticks.
class SpellMatch : public GridMatch {
public:
    // The binders run while the base class is being built, before the members here exist. That is
    // why they are static or capture nothing.
    SpellMatch() : GridMatch({4, 4}, BindMore, [](core::ContextBinder& binder) { BindSpells(binder); }) {
        // Has to happen before the first Spell or Token call, whose JSON names these classes by
        // type.
        RegisterSpellClasses();
        engine::Classes::Register<TestSpellEffect>();
        opponent = players[1];
        // Does nothing, but makes it possible to cast without a listener of one's own. A test sets
        // its listener after this constructor.
        engine::The<TestSpellEffect::Listener>() = [](const std::string&, const SpellCastVO&) {};
    }

    // The effects of a spell, as they are authored. Each letter is a spell that needs some.
    SpellDefinition* Spell(char letter, const std::string& effectEntries = "") {
        SpellDefinition* const spell = GridMatch::Spell(letter);
        spell->basePower = 10;
        // A new number for each call gives it a file of its own, so a later call for the same
        // letter gets its new effects. GridMatch::Spell is the way to reach a spell without
        // replacing its sequence.
        const std::string path = "spell " + std::to_string(++fileCount);
        files.Write(path + ".json", R"({"type": "SpellSequenceDefinition", "effectEntries": [)" + effectEntries + "]}");
        spell->sequence = &engine::The<engine::Assets>().Load<SpellSequenceDefinition>(path);
        return spell;
    }
    // The selector is given without the ending TargetSelectorDefinition. To use several entries,
    // the caller joins them with commas, as Spell puts the text between brackets unchanged.
    static std::string Entry(const std::string& trigger, const std::string& selector, const std::string& name) {
        return R"({"trigger": ")" + trigger + R"(", "targetSelector": {"type": ")" + selector +
               R"(TargetSelectorDefinition"}, "effectDefinition": {"type": "TestSpellEffect", "name": ")" + name +
               "\"}}";
    }

    // The order of the cells becomes the order of the chain, and they are not checked for being
    // neighbours.
    SpellChain& Chain(const std::vector<GridCoordinates>& cells) {
        auto& chain = *MakeInMatch<SpellChain>(player);
        for (const GridCoordinates cell : cells) chain.entries.push_back(grid->GetEntry(cell));
        return chain;
    }
    void Cast(const std::vector<GridCoordinates>& cells) {
        core::GlobalContext::GetSignal<CreateSpellSignal>().Dispatch(Chain(cells));
    }

    // A kind of token, by the JSON of its effect.
    TokenDefinition* Token(const std::string& effect, int id = 500) {
        // Tokens share the id 500 unless told otherwise, so a test that tells tokens apart by id
        // has to pass its own.
        auto& definition = MakeDefinition<TokenDefinition>(id);
        const std::string path = "token " + std::to_string(++fileCount);
        definition.manaType = Mana('t');
        files.Write(path + ".json", R"({"type": "TokenMatchDefinition", "effectDefinition": )" + effect + "}");
        definition.matchDefinition = &engine::The<engine::Assets>().Load<TokenMatchDefinition>(path);
        return &definition;
    }
    TokenEntryAttachment* PutToken(const TokenDefinition* definition, GridCoordinates cell, int level = 1) {
        // The token is the opponent's work but lands in the player's grid. Tests keep the returned
        // pointer and see from its Entry whether it is still there.
        auto* const token = MakeInMatch<TokenEntryAttachment>(opponent, definition, level, false);
        core::GlobalContext::GetSignal<SpawnGridEntrySignal>().Dispatch(
            {ESpawnSources::Effect, -1, player, opponent, token, false, cell.x, cell.y});
        return token;
    }

    QuintaraPlayer* opponent;

private:
    static void BindMore(core::ContextBinder& binder) {
        binder.BindModel(std::make_shared<GridWaveModel>(8));
        binder.BindService(std::make_shared<SpellCalculationService>());
    }
    static void BindSpells(core::ContextBinder& binder) {
        // Tests count on these ticks, above all the 20 of a token and the 30 of an active effect,
        // so changing a number here shifts their expectations.
        auto& durations = engine::The<engine::Assets>().Create<SpellDurationDefinitions>();
        durations.castSpeeds = {{ECastSpeeds::Instant, 1}, {ECastSpeeds::Normal, 3}};
        durations.tokenLifeTimes = {{ETokenLifeTimes::Normal, 20}};
        durations.executionSpeeds = {{ESpellExecutionSpeeds::Normal, 5}};
        durations.statusEffectDurations = {{EActiveSpellEffectDurations::Active, 30}};
        BindSpellSystem(binder, durations, 2);
    }

    // Counts the files of spells and tokens together.
    int fileCount = 0;
};

}
