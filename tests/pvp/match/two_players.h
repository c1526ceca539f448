/*
 * Sets up two devices on one server, lets both search for a match and drives them with the same
 * frames until it ends. Watch adds listeners on a person's device that write phases, hashes,
 * mismatches and results into that Person, while Frame moves the fingers and notes when a bot
 * takes over. Tests call Pass or PassUntil to move time and then ExpectSoundEnd, which plays to
 * the end and compares both records with each other and with the server's accounts. Listeners and
 * callbacks refer to the Person objects in place, so a TwoPlayers must not move.
 */
#pragma once

#include <array>
#include <cstdlib>
#include <map>

#include "backend/devices.h"
#include "backend/links.h"
#include "core/logging/log_manager.h"
#include "duel/finger.h"
#include "engine/random.h"
#include "engine/scenes.h"
#include "match/effects/player_health.h"
#include "match/engine/handshake_model.h"
#include "match/engine/match_hash_service.h"
#include "match/engine/match_input.h"
#include "match/engine/match_service.h"
#include "match/engine/match_signals.h"
#include "match/grid/grid_model.h"
#include "match/modes/participant_modules.h"
#include "match/players/match_emotes.h"
#include "match/players/player_model.h"
#include "match/view/grid/grid_input.h"
#include "player/game_database.h"
#include "pvp/match/network_modules.h"
#include "pvp/match_loader_signals.h"
#include "pvp/matchmaking/search_controller.h"
#include "server/call.h"
#include "server/match_lists.h"

namespace quintara::pvp {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// Fixes the role for the search, so that one person opens the room and the other joins it.
class SearchInRole : public AQntMatchmakingController {
public:
    explicit SearchInRole(bool opensRoom) : opensRoom(opensRoom) {}

private:
    Role ChooseMatchmakingRole() override { return opensRoom ? Role::MASTER : Role::CLIENT; }
    const bool opensRoom;
};

// The order counts, as PassUntil compares with >=: a wait for Play also ends when the person is
// already at Finish or Over.
enum class EPhase { Search, Deck, Loading, Play, Finish, Over };
enum class EOpponent { Nobody, Person, Bot, OfflineBot };  // against whom a player's match has ended

// A player's progress through a match with the real scenes, and the events on the way.
struct Person {
    Person(TestDevice& device, std::uint64_t seed) : device(device), finger(seed) {}
    sdk::LocalNetwork& Links() const { return device.network->links; }

    TestDevice& device;
    match::Finger finger;
    std::string accountId;
    std::unique_ptr<SearchInRole> search;

    EPhase phase = EPhase::Search;
    // Set when the search came back without a bot. A match that starts against a bot must not get
    // a takeOverTime.
    bool hasMetPerson = false;
    EOpponent opponent = EOpponent::Nobody;
    std::optional<match::EMatchResults> result;
    std::optional<double> takeOverTime;  // when a bot began to play for the other person
    std::map<int, std::int64_t> hashes;  // by turn, while the two played together
    std::vector<int> mismatchTurns, emotesSeen;
    int completions = 0, failures = 0;
    std::shared_ptr<ui::PopUpDialogContext> popup;  // that waits for a tap
};

// Two new accounts on one server, both searching for a ranked match. The first opens the room.
class TwoPlayers {
public:
    static constexpr double frameSeconds = 0.05;

    struct Setup {
        std::uint32_t seed = 1;
        float healthShare = 0.3f;  // of the heroes' hit points, to keep the tests short
        bool areVeterans = false;  // they play any mode with any hero and spells, and get the deck countdown
    };

    // Delegates because a default argument Setup() would need the default values of Setup before
    // the enclosing class is complete.
    TwoPlayers() : TwoPlayers(Setup()) {}
    // The persons are built from the parameter, since the member setup is declared after them and
    // is not initialised yet. Seeds come in pairs: seed 3 gives 6 and 7, seed 4 gives 8 and 9.
    explicit TwoPlayers(Setup setup)
        : persons{Person(devices.Current(), 2 * setup.seed), Person(devices.Add(), 2 * setup.seed + 1)},
          setup(setup) {
        devices.server->Seed(setup.seed);
        for (Person& person : persons) {
            devices.Use(person.device);
            engine::The<engine::Random>().Seed(2 * setup.seed + (&person == &persons[1]));
            person.accountId = devices.Login().playerId.id;
            if (setup.areVeterans) MakeVeteran(person);
            Watch(person);
        }
        if (std::getenv("SOAK_LOG")) core::LogManager::SetConsoleLogEnabled(true);
        // A loop of its own, so that both accounts exist and are watched before the first search
        // begins.
        for (Person& person : persons) Search(person);
    }

    void Frame() {
        devices.Frames(1, frameSeconds);
        // True in every fourth frame, so with 0.05 seconds a frame a finger may move five times a
        // second.
        const bool doFingersMove = ++frames % 4 == 0;
        for (Person& person : persons) {
            // Selects the person's device for the rest of this round, as the accessors and
            // IsBotPlaying below read the selected one.
            const engine::World::Use inside(*person.device.world);
            if (person.phase != EPhase::Play) continue;
            if (doFingersMove && GetModel<match::MatchStateModel>()->isMatchRunning) person.finger.Move();
            if (person.hasMetPerson && !person.takeOverTime && IsBotPlaying()) person.takeOverTime = Now();
        }
    }
    void Pass(double seconds) {
        for (const double end = Now() + seconds; Now() < end;) Frame();
    }
    // Returns false if the condition is still false after the duration of the longest match.
    bool PassUntil(const std::function<bool()>& holds) {
        while (!holds() && Now() < 600) Frame();
        // Time counts from the construction, so successive waits share the 600 seconds. The
        // condition runs once more here and should have no side effects.
        return holds();
    }
    bool PassUntil(const Person& person, EPhase phase) {
        return PassUntil([&] { return person.phase >= phase; });
    }
    bool IsOver() const { return persons[0].phase == EPhase::Over && persons[1].phase == EPhase::Over; }
    // Derived from the frames alone, so it goes on when a test stops the clock of a device.
    double Now() const { return frames * frameSeconds; }

    // Checks what must be true after a match, whatever has happened to the links.
    void ExpectSoundEnd(bool mayDrift = false) {
        // A failure here leaves this method but not the calling test.
        ASSERT_TRUE(PassUntil([this] { return IsOver(); }))
            << "hangs in " << engine::EnumName(persons[0].phase) << " and " << engine::EnumName(persons[1].phase);
        Pass(1);  // for a second completion, should there be one
        for (Person& person : persons) ExpectSettledOnce(person);
        if (mayDrift) return;
        // Compares the turns that both have recorded: if one has 1 to 7 and the other 1 to 5,
        // turns 6 and 7 are passed over.
        for (const auto& [turn, hash] : persons[0].hashes) {
            const auto other = persons[1].hashes.find(turn);
            ASSERT_TRUE(other == persons[1].hashes.end() || other->second == hash) << "drifts in turn " << turn;
        }
        for (const Person& person : persons) EXPECT_THAT(person.mismatchTurns, testing::IsEmpty());
        // Against bots both may win, so the results have to fit together only when both ended
        // against a person. Their values then add up to 2, as 2 with 0 or 1 with 1.
        if (persons[0].opponent != EOpponent::Person || persons[1].opponent != EOpponent::Person) return;
        EXPECT_EQ(static_cast<int>(*persons[0].result), 2 - static_cast<int>(*persons[1].result));
    }

    server::Account AccountOf(const Person& person) {
        server::Account account;
        devices.server->WithAccount(person.accountId, [&](server::Call& call) { account = call.Caller(); });
        return account;
    }

    // Comes before persons, which hold references to its devices and so must be destroyed first.
    Devices devices;
    std::array<Person, 2> persons;

private:
    // Asks the selected device, so callers select it first or run within one of its signals.
    static bool IsBotPlaying() {
        return GetService<match::PlayerService>()->GetOpponentOfLocalPlayer()->playerType == match::EPlayerTypes::Bot;
    }

    static void Watch(Person& person) {
        // Once, so that a later dispatch cannot set the phase back to Loading.
        GetSignal<match::ConfigureMatchSignal>().AddListenerOnce(
            [&](const auto&, const auto&) { person.phase = EPhase::Loading; });
        GetSignal<app::MatchLoadingAbortedSignal>().AddListener([&] { person.phase = EPhase::Over; });
        GetSignal<match::MatchStartedSignal>().AddListener([&] { person.phase = EPhase::Play; });
        GetSignal<match::TurnUpdatedSignal>().AddListener([&] {
            if (!core::GlobalContext::Services().HasBinding<match::MatchService>()) return;
            // Once a bot plays, the two devices go separate ways and their hashes can no longer be
            // compared.
            if (!GetService<match::MatchService>()->IsPvPMatch()) return;
            const int turn = GetModel<match::MatchStateModel>()->currentTurn;
            person.hashes[turn] = GetService<match::MatchHashService>()->GetGameHash();
        });
        GetSignal<match::HandshakeHashMismatchOccuredSignal>().AddListener(
            [&](const match::HashcodeMismatch& mismatch) { person.mismatchTurns.push_back(mismatch.turn); });
        GetSignal<match::ShowMatchEmoteSignal>().AddListener([&](const match::MatchEmoteVO& emote) {
            if (!emote.player->IsLocalPlayer() && !IsBotPlaying()) person.emotesSeen.push_back(emote.emoteId);
        });
        GetSignal<match::MatchFinishedSignal>().AddListener([&](const match::MatchResultVO& result) {
            person.phase = EPhase::Finish;
            person.result = result.GetMatchResult();
            // Checked first, since there may be no service bound that could be asked for the
            // opponent.
            const bool isOnline = core::GlobalContext::Services().HasBinding<match::MatchService>();
            person.opponent = !isOnline || IsOfflineMode(*result.gameMode)      ? EOpponent::OfflineBot
                              : GetService<match::MatchService>()->IsPvPMatch() ? EOpponent::Person
                                                                                : EOpponent::Bot;
        });
        GetSignal<match::MatchCompletedSignal>().AddListener([&](const auto&, const auto&) {
            person.phase = EPhase::Over;
            ++person.completions;
        });
        GetSignal<match::MatchQuitSignal>().AddListener([&] { person.phase = EPhase::Over; });
        GetSignal<match::MatchFailedSignal>().AddListener([&] { ++person.failures; });
        GetSignal<ui::OpenDialogSignal>().AddListener([&](const ui::OpenDialogVO& dialog) {
            if (auto popup = std::dynamic_pointer_cast<ui::PopUpDialogContext>(dialog.context)) person.popup = popup;
        });
    }

    // Needs a logged-in account with at least one hero. The account level is raised for the cheats
    // alone and set back before the match.
    void MakeVeteran(const Person& person) {
        const std::string tag = player::LocalUser().playerTag;
        devices.server->SetAccountLevel(tag, "DEVELOPER");
        for (const char* cheat : {"unlockEndgame", "unlockHeroes", "unlockSpells"}) {
            devices.Await(backend::Send(backend::routes.cheat, {cheat}));
        }
        devices.server->SetAccountLevel(tag, "DEFAULT");
        engine::Random& random = engine::The<engine::Random>();
        devices.server->WithAccount(person.accountId, [&](server::Call& call) {
            auto& heroes = call.Caller().heroes;
            // The upper bound is excluded: five heroes give an index from 0 to 4. The pointer
            // stays valid, as the loop below adds and removes no hero.
            const auto* const chosen = &heroes[random.Int(0, static_cast<int>(heroes.size()))];
            for (backend::BackendHero& hero : heroes) {
                hero.active = &hero == chosen;
                // A copy, so shuffling leaves the slots of the spell tree in their order.
                auto spells = hero.spellTree.spellSlots;
                random.Shuffle(spells);
                // The server keeps the first ones that fit.
                auto& deck = hero.spellTree.spellDecks[0].spellSlotDefinitionIds;
                deck.clear();
                for (const auto& spell : spells) deck.push_back(spell.spellSlotDefinitionId);
            }
        });
        // The heroes were changed on the server, so the device has to load the account again.
        devices.Login();
    }

    std::shared_ptr<const match::GameMode> ChooseMode() const {
        const match::GameModeDatabase& database = *player::Database().gameModeDatabase;
        auto modes = database.gameModeDefinitions;
        std::erase_if(modes, [&](const auto* mode) {
            return mode == database.friendGameMode || mode == database.clanGameMode || mode == database.bossGameMode;
        });
        // Depends on the seed and not on the person, so both search for the same mode. With four
        // modes, seeds 6 and 7 both give index 3.
        const auto& definition = setup.areVeterans ? *modes[setup.seed / 2 % modes.size()] : *database.pvpGameMode;
        const auto creator = std::make_shared<match::MatchParticipantCreator>();
        auto& health = engine::The<engine::Assets>().Create<match::LeveledPlayerHealthDefinition>();
        health.startMaxHealthMultiplier = setup.healthShare;
        creator->playerStartHealthDefinition = &health;
        return match::GameModeBuilder(definition.Id(), match::EMatchTypes::PvPMatch)
            .With(definition)
            .ReplaceModule<match::IMatchParticipantCreator>(creator)
            .Build();
    }

    void Search(Person& person) {
        devices.Use(person.device);
        const auto mode = ChooseMode();
        const auto load = [&person, mode](const MatchPlayers& players, std::shared_ptr<match::BotConfig> bot) {
            // Set before the dispatch, since listeners called by it may already move the phase on.
            person.phase = EPhase::Deck;
            person.hasMetPerson = !bot;
            GetSignal<LoadMatchSignal>().Dispatch({.gameMode = mode, .players = players, .botConfig = bot});
        };
        const auto end = [&person](auto...) { person.phase = EPhase::Over; };
        person.search = std::make_unique<SearchInRole>(&person == &persons[0]);
        person.search->SetGameMode(mode);
        person.search->StartMatchmaking({load, end, end});
    }

    // The accounts are new, so the counters hold just this match: a victory gives 1 played, 1 won
    // and 0 lost, and without a result all three stay 0.
    void ExpectSettledOnce(const Person& person) {
        using enum player::EPlayerStatTypes;
        server::Account account = AccountOf(person);
        const int played = person.result ? 1 : 0;
        EXPECT_EQ(person.failures, 0);
        EXPECT_EQ(person.completions, played);
        EXPECT_EQ(account.statistics[MatchPlayed].counter, played);
        EXPECT_EQ(account.statistics[MatchWon].counter, person.result == match::EMatchResults::Victory);
        EXPECT_EQ(account.statistics[MatchLost].counter, person.result == match::EMatchResults::Defeat);
        // A match that ended online must already be closed and stored on the server, without
        // another login.
        if (played && person.opponent != EOpponent::OfflineBot) {
            EXPECT_EQ(account.playing.openMatchId, "");
            EXPECT_TRUE(HasReplay(person));
            return;
        }

        // A match that never began in its room may still be open. The next login closes it, and must not count it.
        devices.Use(person.device);
        devices.Login();
        account = AccountOf(person);
        EXPECT_EQ(account.statistics[MatchPlayed].counter, played);
        EXPECT_EQ(account.playing.openMatchId, "");
    }

    bool HasReplay(const Person& person) {
        bool hasReplay = false;
        devices.server->WithAccount(
            person.accountId, [&](server::Call& call) { hasReplay = !server::MatchesOf(call, call.Caller()).empty(); });
        return hasReplay;
    }

    const Setup setup;
    int frames = 0;
};

}
