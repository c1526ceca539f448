/*
 * Builds a match whose mana types, spells, token and effects come from JSON that Write puts into
 * the match's files and the asset loader reads back. The class registration has to come first,
 * since the JSON names its classes by type. A test makes a cast with NewCast, hands it to
 * RunEffect together with the JSON of an effect, lets ticks pass and reads with TakeNotes what
 * happened and when.
 */
#pragma once

#include "match/effects/classes.h"
#include "match/effects/effect_components.h"
#include "match/players/classes.h"
#include "match/spells/spell_match.h"

namespace quintara::match {

// A match that runs authored effects. Their JSON has single quotes. 'a' stands for a mana type, 'A' for a spell and '#'
// for a token, as on the grids.
class EffectMatch : public SpellMatch {
public:
    EffectMatch() {
        RegisterEffectClasses();
        RegisterPlayerClasses();
        for (const char letter : {'a', 'b', 'c'}) {
            // std::to_string takes the char as an int, so the id is the character code: 'a' gets
            // 97 and 'A' gets 65, just as '#' has 35 below.
            Write({letter}, "{'type': 'ManaDefinition', 'id': " + std::to_string(letter) + "}");
            const char spell = static_cast<char>(std::toupper(letter));
            Write({spell}, "{'type': 'SpellDefinition', 'basePower': 10, 'manaType': '" + std::string{letter} +
                               "', 'category': {'type': 'SpellCategoryDefinition'}, 'id': " + std::to_string(spell) +
                               "}");
            Spell(spell);
        }
        Write("#", "{'type': 'TokenDefinition', 'id': 35, 'matchDefinition': 'token', 'manaType': 'c'}");
        engine::The<TestSpellEffect::Listener>() = [this](const std::string& name, SpellCastVO&) { Note(name); };
    }

    // The counter gives each call a path of its own, "asset 1", then "asset 2", so no call meets
    // the JSON of an earlier one.
    template<class T> const T& Load(const std::string& json) {
        const std::string path = "asset " + std::to_string(++assetCount);
        Write(path, json);
        return engine::The<engine::Assets>().Load<T>(path);
    }

    // A spell of level 1 and two cards, on its way.
    SpellCastVO& NewCast(const std::vector<QuintaraPlayer*>& targets, int power = 10, QuintaraPlayer* caster = nullptr,
                         char letter = 'A') {
        const auto* spell = GridMatch::Spell(letter);
        auto& cast = *MakeInMatch<SpellCastVO>(MakeInMatch<SimpleSpellCard>(1, spell), caster ? caster : player, 0, 0,
                                               SpellPower{power}, 2, false);
        cast.spellEntity = MakeInMatch<SpellEntity>(&cast, spell->sequence->effectEntries);
        cast.SetTargets(targets);
        return cast;
    }

    void RunEffect(const std::string& effect, SpellCastVO& cast) {
        Load<ASpellEffectDefinition>(effect).GetEffect()->Execute(cast,
                                                                  [this](bool ok) { Note(ok ? "ok" : "failed"); });
    }

    // What was noted since the last time, each with its tick counted from then.
    void Note(const std::string& what) {
        // An effect that ends three ticks after the last TakeNotes adds "ok3". Further notes
        // follow after a space, as in "ok0 ok3".
        notes += (notes.empty() ? "" : " ") + what + std::to_string(state->currentTick - startTick);
    }
    std::string TakeNotes() {
        startTick = state->currentTick;
        return std::exchange(notes, "");
    }

    static std::string Quoted(std::string json) {
        // Replaces each single quote, so no text value in the JSON can hold an apostrophe.
        std::ranges::replace(json, '\'', '"');
        return json;
    }

private:
    void Write(const std::string& path, const std::string& json) { files.Write(path + ".json", Quoted(json)); }

    int assetCount = 0;
    int startTick = 0;
    std::string notes;
};

}
