/*
 * Sets up a match whose grid tests can write and read as lines of letters. The constructor binds
 * the models and services a grid needs, loads the token's match definition from a file it has just
 * written, starts the match and keeps the first player with its input and grid at hand. A letter
 * stands for one definition, made on first use and kept in a map, and the letter is also its id.
 * So Fill can turn lines into cards through the spawn signal, and Shown and LettersOf can turn
 * cards back into letters.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/messaging/global_context.h"
#include "engine/test_assets.h"
#include "match/engine/match_input.h"
#include "match/grid/grid_bindings.h"
#include "match/grid/grid_services.h"
#include "match/grid/grid_signals.h"
#include "match/players/mana_definition.h"
#include "match/players/match_randomize_model.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/token_match_definition.h"
#include "match/spells/token_model.h"
#include "match/test_match.h"

namespace quintara::match {

// The effect of a token that does nothing.
struct GridTestTokenEffect : ATokenEffectDefinition {
    struct Effect : ATokenEffect {
        // Reporting the start is all it does, so that a test can see when the effect was attached.
        void OnAttached() override { FireEvent(ETokenEvents::EffectStarted); }
    };
    static void Describe(engine::Description<GridTestTokenEffect>& d) { d.Base<ATokenEffectDefinition>(); }
    ITokenEffect* GetEffect(const TokenEntryAttachment&) const override { return MakeInMatch<Effect>(); }
};

// A match whose grids are written as their rows, from the top: 'a' to 'z' are mana cards of 26 types, 'A' to 'Z' spell
// cards of the same, '#' is a token and '.' an empty cell.
class GridMatch : public TestMatch {
public:
    using Rows = std::vector<std::string>;

    using Binding = std::function<void(core::ContextBinder&)>;

    // bindMore runs last, after the bindings it may build on. A test that needs more of the spell
    // system passes its own bindSpells in place of the small default.
    explicit GridMatch(
        GridVector size = {4, 4}, Binding bindMore = [](core::ContextBinder&) {}, Binding bindSpells = BindTokensOnly)
        : TestMatch([size, bindMore, bindSpells](core::ContextBinder& binder) {
              bindSpells(binder);
              BindGrid(binder, size);
              BindGridForces(binder);
              BindMatchInput(binder);
              bindMore(binder);
          }) {
        // The classes are registered and the file is written before Load, which has to find both
        // types by the names in the file.
        engine::Classes::Register<TokenMatchDefinition, GridTestTokenEffect>();
        files.Write("token.json",
                    R"({"type": "TokenMatchDefinition", "effectDefinition": {"type": "GridTestTokenEffect"}})");
        token.matchDefinition = &engine::The<engine::Assets>().Load<TokenMatchDefinition>("token");
        Start();
        input = core::GlobalContext::GetModel<MatchPlayerInputModel>().Get();
        // Starts without rules; a test that needs some puts its own set here.
        input->spellChainRuleSet = std::make_shared<SpellChainRuleSet>();
        player = players[0];
        grid = core::GlobalContext::GetModel<GridModel>()->GetGrid(player);
    }

    // Enough of the spell system for a grid.
    static void BindTokensOnly(core::ContextBinder& binder) {
        // The service gets the same model that is bound, so both work on the same tokens.
        const auto tokens = std::make_shared<TokenModel>();
        binder.BindModel(tokens);
        binder.BindService(std::make_shared<TokenService>(tokens));
        binder.BindService(
            std::make_shared<SpellDurationService>(engine::The<engine::Assets>().Create<SpellDurationDefinitions>()));
    }

    // Upper and lower case lead to the same definition, so the spell 'A' has the mana of the card
    // 'a'.
    const ManaDefinition* Mana(char letter) { return Get(manas, static_cast<char>(std::tolower(letter))); }
    // Sets the mana again on each call but leaves the other fields alone, so a category set by a
    // test stays for later cards.
    SpellDefinition* Spell(char letter) {
        SpellDefinition* const spell = Get(spells, letter);
        spell->manaType = Mana(letter);
        return spell;
    }

    AGridEntryAttachment* Card(char letter) {
        // '#' has to be caught here: it is no upper case letter and would otherwise become a mana
        // card.
        if (letter == '#') return MakeInMatch<TokenEntryAttachment>(player, &token, 1, false);
        if (std::isupper(letter)) return MakeInMatch<SpellEntryAttachment>(Spell(letter), 1, false);
        return MakeInMatch<ManaEntryAttachment>(Mana(letter), 1, false);
    }
    // Relies on the spawn being done when Dispatch returns, as the entry is read from the grid
    // right after it.
    GridEntry* Put(char letter, GridCoordinates cell) {
        core::GlobalContext::GetSignal<SpawnGridEntrySignal>().Dispatch(
            {ESpawnSources::Effect, -1, player, player, Card(letter), false, cell.x, cell.y});
        return grid->GetEntry(cell);
    }
    void Fill(const Rows& rows) {  // column by column from below
        // Clearing first lets a test fill the same grid several times.
        core::GlobalContext::GetSignal<ClearGridSignal>().Dispatch(player, {EDestructionSources::Clear, player});
        for (int x = 0; x < grid->Width(); ++x) {
            for (int y = 0; y < grid->Height(); ++y) {
                // The first row is the top one, but y counts from below: with a height of 4, y = 0
                // reads rows[3]. The rows must cover the whole grid, since the index is not
                // checked.
                const char letter = rows[grid->Height() - 1 - y][x];
                if (letter != '.') Put(letter, {x, y});
            }
        }
    }

    static char LetterOf(const GridEntry* entry) {
        return entry ? static_cast<char>(entry->Attachment()->DefinitionId()) : '.';
    }
    static std::string LettersOf(const std::vector<GridEntry*>& entries) {
        std::string letters;
        for (const GridEntry* entry : entries) letters += LetterOf(entry);
        return letters;
    }
    // The reverse of Fill: it starts at the highest y, so the result can be compared with rows as
    // they are written in a test.
    Rows Shown() const {
        Rows rows;
        for (int y = grid->Height() - 1; y >= 0; --y) {
            auto& row = rows.emplace_back();
            for (int x = 0; x < grid->Width(); ++x) row += LetterOf(grid->GetEntry({x, y}));
        }
        return rows;
    }
    int Draws() const {
        return core::GlobalContext::GetModel<MatchRandomizeModel>()->GetRandomizer(player).UsageCount();
    }

    MatchPlayerInputModel* input;
    QuintaraPlayer* player;
    GameGrid* grid;
    // The '#' cards point to this one definition, so a test that changes a field here changes it
    // for all of them.
    TokenDefinition& token = MakeDefinition<TokenDefinition>('#');
    TestAssets files;

private:
    template<class T> static T* Get(std::map<char, T*>& definitions, char letter) {
        // A reference into the map, so the new definition is stored in its slot. Asking twice for
        // a letter gives the same pointer, which is what comparisons of mana rest on.
        T*& definition = definitions[letter];
        if (!definition) definition = &MakeDefinition<T>(letter);
        return definition;
    }

    std::map<char, ManaDefinition*> manas;
    std::map<char, SpellDefinition*> spells;
};

}
