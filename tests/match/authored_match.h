/*
 * Starts and drives matches on the game's own data, in which a test places the cards and watches
 * what comes of them. The constructor binds the services that texts and options need and describes
 * the two participants. Begin starts a fresh match from that description and stores its players in
 * `me` and `opponent`, on whom Chain, Hurt and the callers of the Put methods rely, so it has to
 * come first. NumbersIn turns the game's texts into numbers that a test can compare with what
 * happened.
 */
#pragma once

#include <string>
#include <vector>

#include "app/services/game_options_service.h"
#include "match/effects/damage.h"
#include "match/engine/input_signals.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_model.h"
#include "match/grid/grid_signals.h"
#include "match/grid/grid_waves.h"
#include "match/modes/match_modules.h"
#include "match/players/mana_definition.h"
#include "match/players/player_signals.h"
#include "match/spells/active_spells.h"
#include "match/spells/spell_calculation.h"
#include "match/spells/spell_cast.h"
#include "match/spells/spell_database_service.h"
#include "match/spells/spell_details.h"
#include "match/spells/spell_tree.h"
#include "match/spells/token_definition.h"
#include "match/test_match.h"
#include "player/game_database.h"
#include "ui/localization/languages.h"

namespace quintara::match {

// A series of matches in the authored arena. There are no waves: the test places all cards. The player has lost half of
// his 2000 hit points, the opponent none of his 5000.
class AuthoredMatch : public TestMatch {
public:
    AuthoredMatch() {
        const auto store = std::make_shared<toolbox::PreferenceStoreService>();
        BindService<toolbox::ILocalStorageReader>(store);
        BindService<toolbox::ILocalStorageWriter>(store);
        BindService(std::make_shared<app::GameOptionsService>("gameOptions"));
        BindService(std::make_shared<ui::LocalizationService>(Load<ui::LocalizationDefinition>("texts/languages")))
            ->Initialize();
        BindGameAroundMatch(database);
        configuration->gameMode = GameModeBuilder(1, EMatchTypes::BotMatch)
                                      .With(Load<GameModeDefinition>("modes/arena"))
                                      .ReplaceModule<IMatchFinishModule>(std::make_shared<DefaultMatchFinishModule>())
                                      .Build();
        // The first player lacks as many hit points as he has, which leaves 1000 points of room
        // both for healing and for damage. The spell tests take percentages of this 1000, and a
        // token test expects 1010 after a heal of 10, so a new value here changes their results.
        first->hitPoints = 1000;
        first->maxHitPoints = 2000;
        second->hitPoints = second->maxHitPoints = 5000;
    }

    template<class T> static const T& Load(const std::string& path) {
        return engine::The<engine::Assets>().Load<T>(path);
    }
    static const TokenDefinition& Token(const std::string& name) {
        return Load<TokenDefinition>("match/tokens/" + name);
    }

    void Begin(const player::CharacterDefinition& hero) {
        // The previous match is taken down first, so one object can play many matches. Listeners
        // that a derived class adds once in its constructor have to outlast this, since they are
        // not added again.
        core::GlobalContext::UninstallContext("Match");
        for (const auto& participant : {first, second}) {
            participant->hero = &hero;
            // The participants are kept from match to match, so without this the cards of earlier
            // decks would pile up.
            participant->profile.deck = {};
            for (const auto& card : hero.spellTree->GetDefaultDeck()) {
                participant->profile.deck.Add(level, card->SpellDefinition());
            }
        }
        Setup();
        core::GlobalContext::GetSignal<SetWaveAutoSpawningSignal>().Dispatch(false);
        core::GlobalContext::GetSignal<StartMatchSignal>().Dispatch();
        me = players[0];
        opponent = players[1];
    }

    // Places the card in `cell`. By default, in the first free cell from the top.
    GridEntry* Put(QuintaraPlayer* owner, AGridEntryAttachment* card,
                   GridCoordinates cell = GridCoordinates::Undefined) {
        const GameGrid& grid = *core::GlobalContext::GetModel<GridModel>()->GetGrid(owner);
        // Counts through the cells row by row; the top row has the highest y. On a grid 5 wide and
        // 7 high, i = 7 gives x = 2 and y = 6 - 1 = 5. A cell from the caller ends the loop before
        // its first step, so whether it is free is not checked.
        for (int i = 0; !cell.IsValid() && i < grid.Size(); ++i) {
            const GridCoordinates next{i % grid.Width(), grid.Height() - 1 - i / grid.Width()};
            if (!grid.GetEntry(next)) cell = next;
        }
        core::GlobalContext::GetSignal<SpawnGridEntrySignal>().Dispatch(
            {ESpawnSources::Effect, -1, owner, owner, card, false, cell.x, cell.y});
        return grid.GetEntry(cell);
    }
    GridEntry* PutMana(QuintaraPlayer* owner, const std::string& mana,
                       GridCoordinates cell = GridCoordinates::Undefined) {
        const auto& definition = Load<ManaDefinition>("match/mana/" + mana);
        return Put(owner, MakeInMatch<ManaEntryAttachment>(&definition, 1, false), cell);
    }
    GridEntry* PutSpell(QuintaraPlayer* owner, const std::string& path) {
        return Put(owner, MakeInMatch<SpellEntryAttachment>(&Load<SpellDefinition>(path), 1, false));
    }
    GridEntry* PutToken(QuintaraPlayer* owner, const std::string& name,
                        GridCoordinates cell = GridCoordinates::Undefined) {
        QuintaraPlayer* const creator = owner == me ? opponent : me;
        return Put(owner, MakeInMatch<TokenEntryAttachment>(creator, &Token(name), level, false), cell);
    }

    // Builds a chain of the spell and mana cards of its type, in a line that winds upwards.
    SpellChain& Chain(const SpellDefinition& spell, int length) {
        // Each cell touches the one before it, and row 0 is the bottom row, while Put starts to
        // fill at the top. Six cells allow a length of up to 6; a length of 3 stays in the bottom
        // row. The cells must be free, because Put takes them as given.
        constexpr GridCoordinates cells[] = {{0, 0}, {1, 0}, {2, 0}, {2, 1}, {1, 1}, {0, 1}};
        auto& chain = *MakeInMatch<SpellChain>(me);
        chain.entries = {Put(me, MakeInMatch<SpellEntryAttachment>(&spell, level, false), cells[0])};
        for (int i = 1; i < length; ++i) {
            chain.entries.push_back(Put(me, MakeInMatch<ManaEntryAttachment>(spell.manaType, 1, false), cells[i]));
        }
        return chain;
    }

    // Damages the player with a spell of the opponent that shields can block.
    void Hurt(int damage) {
        // Static, so a damage source that is kept after the call still refers to a living card.
        static const SimpleSpellCard card(1, nullptr);
        core::GlobalContext::GetService<MatchDamageService>()->DealDamage(
            {opponent, me, damage, DamageSource::OfSpell(card, true)});
    }

    const player::GameDatabase& database = LoadAuthoredGame();
    // Begin uses it for the decks, Chain for its spell card and PutToken for tokens, so set it
    // before Begin. PutMana and PutSpell pass 1 instead.
    int level = 3;  // level of the spells and cards
    QuintaraPlayer *me = nullptr, *opponent = nullptr;
};

// The numbers in a text for players. "1,234" counts as one number; tags are ignored.
inline std::vector<int> NumbersIn(const std::string& text) {
    std::vector<int> numbers;
    bool isInNumber = false, isInTag = false;
    for (const char c : text) {
        isInTag = c == '<' || (isInTag && c != '>');
        const bool isDigit = !isInTag && c >= '0' && c <= '9';
        if (isDigit && !isInNumber) numbers.push_back(0);
        if (isDigit) numbers.back() = numbers.back() * 10 + (c - '0');
        // A comma continues a number but cannot begin one: in "3, 4" the space ends the 3, and the
        // 4 is a new number. Decimal points are not understood, so "2.5" gives 2 and 5.
        isInNumber = isDigit || (isInNumber && c == ',');
    }
    return numbers;
}

}
