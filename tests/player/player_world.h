/*
 * Builds a small game in memory for tests to derive from, with its databases, one player and the
 * services that work on them. The constructor binds these to the global context, which is where
 * the code under test looks for them. The databases, definitions and the user are public members,
 * so a test can change them after the services are in place. Heroes come from MakeHero or AddHero,
 * and time goes on only when a test calls Pass.
 */
#pragma once

#include "app/context/application_signals.h"
#include "app/core_services.h"
#include "app/services/timer_service.h"
#include "app/test_definitions.h"
#include "match/spells/owned_spell.h"
#include "match/spells/spell_database_service.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/user_storage_service.h"

namespace quintara::player {

// A game with the heroes 7 and 8, each with two skins: 70 and 71, 80 and 81. They need 100 and 200 experience for their
// levels and share the spell tree 9. Its decks have two places for common spells and one for a rare one.
class PlayerWorld : public StoringWorld {
public:
    PlayerWorld() {
        // The database is bound while it is still empty. The spells and heroes are added below,
        // and tests add more later, so nothing may rely on its content at this point.
        BindModel(std::make_shared<GameDatabaseModel>(database));
        core::GlobalContext::Models().Bind<IGameState>(state);
        BindService(std::make_shared<match::SpellDatabaseService>(database.spellDatabase));
        BindService(std::make_shared<match::SpellTreeDatabaseService>(trees));
        BindService(app::TimerService::Instance());
        BindService(std::make_shared<app::RealtimeTimerService>());
        BindService(std::make_shared<UserStorageService>());
        common.level = 1;
        rare.level = 2;
        // The rule for the rare spell is listed first, but the default slots below put the common
        // spells into 0 and 1 and the rare one into 2.
        rules.deckRules = {{&rare, 1}, {&common, 2}};
        tree.deckRules = &rules;
        AddSpell(101, common, 0);
        AddSpell(102, common, 1);
        AddSpell(103, rare, 2);
        // The slot index -1 keeps this spell out of the default deck, which leaves a common spell
        // to spare.
        AddSpell(104, common, -1);
        trees.spellTrees = {&tree};
        // 100 leads from level 1 to 2 and 200 from 2 to 3, so 3 is the highest level.
        levels.requiredLevelXpAmount = {100, 200};
        for (const int id : {7, 8}) {
            auto& character = MakeDefinition<CharacterDefinition>(id);
            character.spellTree = &tree;
            character.levelDefinition = &levels;
            character.defaultSkin = &MakeDefinition<SkinDefinition>(id * 10);
            character.skins = {&MakeDefinition<SkinDefinition>(id * 10 + 1)};
            database.characterDatabase.characters.push_back(&character);
        }
    }

    // The hero has an empty id and is not in the user's storage. Each call makes a separate
    // object, even for the same character.
    std::shared_ptr<Hero> MakeHero(int characterId = 7) {
        return std::make_shared<Hero>("", database.characterDatabase.GetCharacter(characterId));
    }
    // With all spells at level 1.
    std::shared_ptr<Hero> AddHero(int characterId = 7) {
        // The first hero added to the storage is also the active one, until another is chosen.
        const auto hero = MakeHero(characterId);
        for (const auto& spell : hero->SpellTree().SpellList()) spell->SetLevel(1);
        user.heroStorage.AddHero(hero);
        return hero;
    }
    void Pass(double seconds) {
        // The clock moves before the signal, so a listener that reads it during the update sees
        // the new time. The whole span arrives as a single update.
        engine::The<engine::Clock>().Advance(seconds);
        core::GlobalContext::GetSignal<app::UnityUpdateSignal>().Dispatch(static_cast<float>(seconds));
    }

    GameDatabase database;
    std::shared_ptr<GameState> state = std::make_shared<GameState>();
    // Members are initialised in the order of their declaration, so state has to stay above this
    // reference into it.
    User& user = *state->User();
    match::SpellTreeDatabase trees;
    match::SpellTreeDefinition& tree = MakeDefinition<match::SpellTreeDefinition>(9);
    match::SpellCategoryDefinition& common = MakeDefinition<match::SpellCategoryDefinition>(1);
    match::SpellCategoryDefinition& rare = MakeDefinition<match::SpellCategoryDefinition>(2);
    CharacterLevelDefinition& levels = MakeDefinition<CharacterLevelDefinition>(1);

private:
    // A spell has the id of its place in the tree.
    void AddSpell(int id, const match::SpellCategoryDefinition& category, int defaultSlotIndex) {
        auto& spell = MakeDefinition<match::SpellDefinition>(id);
        spell.category = &category;
        database.spellDatabase.spells.push_back(&spell);
        tree.spells.push_back({id, &spell, 0, defaultSlotIndex});
    }

    // The tree keeps a pointer to the rules, which is why they are a member and not a local
    // variable of the constructor.
    match::SpellTreeRulesDefinition rules;
};

}
