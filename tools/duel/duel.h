#pragma once

#include <array>
#include <ranges>
#include <vector>

#include "app/services/timer_service.h"
#include "core/messaging/game_context.h"
#include "engine/random.h"
#include "game_around_match.h"
#include "match/bots/bot_definitions.h"
#include "match/bots/bot_model.h"
#include "match/engine/match_context.h"
#include "match/engine/match_hash_service.h"
#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "match/modes/match_modules.h"
#include "match/players/player_match_participant.h"
#include "match/players/player_model.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_tree.h"
#include "player/character_definition.h"
#include "player/match_profiles.h"
#include "player/shared/match_categories.h"
#include "replays/replay_modules.h"

namespace quintara::match {

// Loads the authored game into its own world, ready for matches without a screen.
class AuthoredGame {
public:
    AuthoredGame() {
        core::GlobalContext::Services().Bind(app::TimerService::Instance());
        core::GlobalContext::Models().Bind(std::make_shared<MatchConfigurationModel>());
        BindGameAroundMatch(database);
    }

    engine::World world;
    engine::World::Use use{world};
    const player::GameDatabase& database = LoadAuthoredGame();
};

// The file name without folders.
inline std::string NameOf(const engine::Asset& asset) { return asset.Path().substr(asset.Path().rfind('/') + 1); }

using Deck = std::vector<const SpellDefinition*>;

// A random valid deck for this hero.
inline Deck MakeAnyDeck(const player::CharacterDefinition& hero, engine::Random& random) {
    auto spells = hero.spellTree->spells;
    random.Shuffle(spells);
    Deck deck;
    for (const SpellCategoryRule& rule : hero.spellTree->DeckRules()) {
        const auto fits = [&](const SpellTreeSpell& slot) { return slot.spell->category == rule.category; };
        for (const auto& slot : spells | std::views::filter(fits) | std::views::take(rule.count)) {
            deck.push_back(slot.spell);
        }
    }
    return deck;
}

// A match between two players. All random numbers come from the seed, so the result is reproducible, whatever has
// happened in the world before.
class Duel {
public:
    struct Player {
        const BotDefinition* bot;
        int level;
        Deck deck;  // empty: the bot's own deck
        bool isBotPlaying = true;
    };
    struct Setup {
        const GameModeDefinition* mode;
        std::array<Player, 2> players;
        int seed;
        int localPlayer = 0;
    };

    // Configures the next match, with or without a screen.
    static void Configure(const Setup& setup) {
        engine::The<engine::Random>().Seed(static_cast<std::uint64_t>(setup.seed));
        const auto configuration = core::GlobalContext::GetModel<MatchConfigurationModel>();
        configuration->gameMode = GameModeBuilder(setup.mode->Id(), EMatchTypes::BotMatch)
                                      .With(*setup.mode)
                                      .ReplaceModule<IMatchFinishModule>(std::make_shared<DefaultMatchFinishModule>())
                                      .RemoveAll<replays::ReplayRecorderModule>()
                                      .Build();  // without a backend there are no rewards and no uploads of replays
        const auto* creator = configuration->gameMode->GetGameModule<AMatchParticipantCreatorModuleDefinition>();
        configuration->matchParticipants.clear();
        for (int i = 0; i < 2; ++i) {
            configuration->matchParticipants.push_back(std::make_shared<PlayerMatchParticipant>(
                i + 1, 2 * setup.seed + i, i == setup.localPlayer, MakeProfile(setup.players[i]),
                creator ? creator->playerStartHealthDefinition : nullptr));
        }
    }

    explicit Duel(const Setup& setup) {
        Configure(setup);
        core::GlobalContext::InstallContext(context);
        core::GlobalContext::GetSignal<SetupMatchSignal>().Dispatch();
        state = core::GlobalContext::GetModel<MatchStateModel>().Get();
        players = core::GlobalContext::GetModel<PlayerModel>()->GetPlayers();
        drawTick = core::GlobalContext::GetModel<MatchTimerModel>()->matchPhaseDrawTick;
        for (int i = 0; i < 2; ++i) {
            if (!setup.players[i].isBotPlaying) continue;
            core::GlobalContext::GetSignal<AttachBotToPlayerSignal>().Dispatch(players[i], *setup.players[i].bot);
        }
        core::GlobalContext::GetSignal<StartMatchSignal>().Dispatch();
    }
    ~Duel() {
        core::GlobalContext::UninstallContext("Match");
        engine::The<engine::Leftovers>().Free();
    }

    bool HasEnded() const { return state->matchResult.has_value(); }
    void PassTurn() {
        for (int i = 0; i < MatchTypes::TICKS_PER_TURN && !HasEnded(); ++i) {
            const int tick = state->currentTick;
            PassTick();
            if (state->currentTick == tick) throw engine::Error("The match stands still");
            if (state->currentTick > drawTick) throw engine::Error("The match goes on after its last tick");
        }
    }
    std::int64_t Hash() const { return core::GlobalContext::GetService<MatchHashService>()->GetGameHash(); }

    const MatchStateModel* state;
    std::vector<QuintaraPlayer*> players;

private:
    // The profile's rating rises with the level, so that bots of higher levels also react faster.
    static std::shared_ptr<player::BotPlayerProfile> MakeProfile(const Player& player) {
        const auto& database = core::GlobalContext::GetModel<player::GameDatabaseModel>()->Database();
        const auto* category =
            database.matchCategoryDatabase->GetMatchCategoryByPower(static_cast<float>(player.level));
        const auto profile = std::make_shared<player::BotPlayerProfile>();
        profile->playerName = NameOf(*player.bot);
        profile->botDefinition = player.bot;
        profile->characterDefinitionId = player.bot->botCharacter->Id();
        profile->characterLevel = player.level;
        profile->elo = category ? category->minElo : 0;
        for (const SpellDefinition* spell : player.deck.empty() ? player.bot->deck : player.deck) {
            profile->deck.Add(player.level, spell);
        }
        return profile;
    }

    int drawTick;
    core::GameContext context{"Match", {std::make_shared<MatchConfig>()}};
};

}
