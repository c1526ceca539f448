/*
 * Builds a shared spell deck from a hero and a list of spells and dispatches it with a signal, so
 * that the dialog needs no real player. The deck is made anew for each call, so later edits to the
 * fields don't change one already sent.
 */
#include "cheats/debug/spell_deck_dialog_tester.h"

#include "core/messaging/global_context.h"
#include "match/spells/spell_tree.h"
#include "meta/progression/decks/shared_spell_deck.h"
#include "meta/progression/spell_deck_signals.h"
#include "player/character_definition.h"

namespace quintara::cheats {

void SpellDeckDialogTester::Describe(engine::Description<SpellDeckDialogTester>& d) {
    using D = SpellDeckDialogTester;
    d.Base<Component>()
        .Fields<&D::hero, &D::heroLevel, &D::spellLevel, &D::isBossBot, &D::spells>()
        .Call<&D::TestIt>("TestIt")
        .Call<&D::TestWithDefaultDeck>("TestWithDefaultDeck")
        .Call<&D::CopyDeck>("CopyDeck")
        .Call<&D::TestInvalidDeck>("TestInvalidDeck");
}

// The hero must be set, as its spell tree supplies the cards. Only their definitions are kept, not
// their levels.
SpellDeckDialogTester::Spells SpellDeckDialogTester::DefaultSpells() const {
    Spells defaults;
    for (const auto& card : hero->spellTree->GetDefaultDeck()) defaults.push_back(card->SpellDefinition());
    return defaults;
}

void SpellDeckDialogTester::Show(const Spells& shown, int level) const {
    const auto deck = std::make_shared<meta::SharedSpellDeck>();
    deck->playerName = "Tester";
    deck->heroDefinitionId = hero->Id();
    deck->heroLevel = heroLevel;
    deck->isBossBot = isBossBot;
    // Every card gets the same level, while the hero's level comes from its own field.
    for (const match::SpellDefinition* spell : shown) deck->cards.Add(level, spell);
    core::GlobalContext::GetSignal<meta::ShowSpellDeckSignal>().Dispatch(deck);
}

void SpellDeckDialogTester::TestInvalidDeck() {
    core::GlobalContext::GetSignal<meta::ShowSpellDeckSignal>().Dispatch(std::make_shared<meta::SharedSpellDeck>());
}

}
