/*
 * Runs a command-line tool with two jobs: playing a series of bot duels, or printing saved match
 * logs when --log is given. For the duels, main reads the options, binds a player state and lets
 * Matchmaker turn each seed into a Duel::Setup; Play then runs that duel turn by turn, prints one
 * line for it and passes the result to Summary, whose tables come last. Services, models and one
 * random generator are global state shared by the matches, so the game must be loaded and the
 * state bound before the first setup is made. Errors are exceptions that main prints before it
 * returns 1.
 */
#include <array>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <map>
#include <numeric>
#include <ranges>

#include "core/common/compression.h"
#include "core/logging/log_manager.h"
#include "duel/duel.h"
#include "engine/text.h"
#include "match/records/match_log_printer.h"
#include "match/records/match_logger.h"
#include "match/spells/spell_database_service.h"
#include "player/area_definitions.h"
#include "player/game_state.h"

// Simulates matches between bots without a screen, and prints statistics. Each match only depends on its seed, the
// other options and the game's data. To examine the match with seed 812, simulate only that one: --seed 812 --trace.

namespace quintara::match {
namespace {

using Options = std::map<std::string, std::string>;

// Doubles as an error message: ReadOptions throws it for an option it doesn't know, so even --help
// ends up on stderr with exit code 1.
constexpr char help[] = R"(Options:
  --matches N    how many (1)
  --seed S       of the first match; each one after it has the next seed (1)
  --heroes A,B   who plays: heroes, with their strongest bots, or bots such as bram_apprentice (two of all heroes)
  --decks D      "any": of all spells that the heroes may have; "varied": as bots change theirs in the last area
  --level L      of both players (any)
  --mode M       a file of assets/modes, or "all" (arena)
  --trace        print the log of each match, to compare it with that of another build or device
  --log FILE     play nothing, but print a match log that the game has saved: what both devices should have alike
  --beside FILE  the log of the other device, in a second column
  --to FILE      where to write them instead)";

Options ReadOptions(int count, char** arguments) {
    // These defaults are also the list of valid names, so a new option needs an entry here or it
    // is rejected. Later code relies on every name being present when it calls at(). If an option
    // is repeated, the last value wins.
    Options options{{"--matches", "1"},  {"--seed", "1"}, {"--heroes", ""}, {"--decks", ""},  {"--level", "0"},
                    {"--mode", "arena"}, {"--trace", ""}, {"--log", ""},    {"--beside", ""}, {"--to", ""}};
    for (int i = 1; i < count; ++i) {
        const auto option = options.find(arguments[i]);
        const bool isFlag = option != options.end() && option->first == "--trace";
        // The second condition protects arguments[++i] below: an option that needs a value can't
        // be the last argument.
        if (option == options.end() || (!isFlag && i + 1 == count)) throw engine::Error(help);
        option->second = isFlag ? "yes" : arguments[++i];
    }
    return options;
}

int ToNumber(const std::string& text) {
    const auto number = engine::ParseNumber<int>(text);
    if (!number) throw engine::Error("'" + text + "' is no number");
    return *number;
}

// The area of the local player decides which spells a bot may put into its deck.
void EnterLastArea(const player::GameDatabase& database) {
    // Follows the nextArea links until one is null, which makes it the last area; firstArea itself
    // must not be null.
    const auto* area = database.firstArea;
    while (area->nextArea) area = area->nextArea;
    const auto state = std::make_shared<player::IGameState>();
    state->User()->areaDefinitionId.SetValue(area->Id());
    core::GlobalContext::Models().Bind(state);
}

// GetBotDeck isn't given a generator, so the shared one is seeded with a number drawn from the
// match's own. That ties the shared generator's state to the match's seed instead of to the
// matches played before.
Deck MakeVariedDeck(const Duel::Player& player, engine::Random& random) {
    engine::The<engine::Random>().Seed(static_cast<std::uint64_t>(random.Int(0, 1'000'000'000)));
    const auto& categories = *player::Database().matchCategoryDatabase;
    const auto* category = categories.GetMatchCategoryByPower(static_cast<float>(player.level));
    const int elo = category ? category->minElo : 0;
    Deck deck;
    const auto spells = core::GlobalContext::GetService<SpellDatabaseService>();
    for (const auto& card : spells->GetBotDeck(*player.bot, elo, elo, 0)) deck.push_back(card->SpellDefinition());
    return deck;
}

// Chooses randomly, by the seed of the match, what the options don't specify.
class Matchmaker {
public:
    // Throws if a requested name or a hero has no arena bot, so a mistyped name ends the run
    // before the first match.
    Matchmaker(const player::GameDatabase& database, const Options& options)
        : level(ToNumber(options.at("--level"))),
          decks(options.at("--decks")) {
        // Searching in reverse makes find_if return the matching bot that stands last in
        // arenaBots.
        const auto strongestFirst = database.botDatabase->arenaBots | std::views::reverse;
        const auto add = [&](const std::string& name, const auto& isWanted) {
            const auto bot = std::ranges::find_if(strongestFirst, isWanted);
            if (bot == strongestFirst.end()) throw engine::Error("There is no bot '" + name + "'");
            bots.push_back(*bot);
        };
        for (const auto part : std::views::split(options.at("--heroes"), ',')) {
            const std::string name(part.begin(), part.end());
            // A prefix is enough: a hero's name finds the last of that hero's bots, a longer name
            // such as bram_apprentice a particular one.
            add(name, [&](const BotDefinition* bot) { return NameOf(*bot).starts_with(name); });
        }
        if (bots.empty()) {
            for (const auto* hero : database.characterDatabase.characters) {
                add(hero->Path(), [&](const BotDefinition* bot) { return bot->botCharacter == hero; });
            }
        }
        const std::string& mode = options.at("--mode");
        if (mode == "all")
            modes = database.gameModeDatabase->gameModeDefinitions;
        else
            modes = {&engine::The<engine::Assets>().Load<GameModeDefinition>("modes/" + mode)};
    }

    // The order of the draws is part of the result. A fixed --level skips one draw and so shifts
    // those after it, which is why a seed reproduces a match only together with the same options.
    Duel::Setup MakeSetup(int seed) const {
        engine::Random random;
        random.Seed(static_cast<std::uint64_t>(seed));
        const int botCount = static_cast<int>(bots.size());
        const int first = random.Int(0, botCount);
        // Picks a different entry of bots than first. With 4 bots and first = 2, the draw is 0, 1
        // or 2, giving 3, 0 or 1, but not 2 again.
        const int second = (first + 1 + random.Int(0, botCount - 1)) % botCount;
        const int levelOfBoth = level > 0 ? level : random.Int(1, BotDefintionService::MaxLevel + 1);
        const auto* mode = modes[random.Int(0, static_cast<int>(modes.size()))];
        Duel::Setup setup{mode, {{{bots[first], levelOfBoth}, {bots[second], levelOfBoth}}}, seed};
        for (auto& player : setup.players) {
            // With other values of --decks, including the empty default, player.deck stays as
            // Setup initialized it.
            if (decks == "any") player.deck = MakeAnyDeck(*player.bot->botCharacter, random);
            if (decks == "varied") player.deck = MakeVariedDeck(player, random);
        }
        return setup;
    }

private:
    const int level;
    const std::string decks;
    std::vector<const BotDefinition*> bots;
    std::vector<const GameModeDefinition*> modes;
};

class Summary {
public:
    // The duel must have ended, because matchResult is dereferenced without a check.
    void Add(const Duel::Setup& setup, const Duel& duel) {
        const MatchResultVO& result = *duel.state->matchResult;
        lengths.push_back(duel.state->currentTick * MatchTypes::TICK_TIME);
        // Sudden death is recognized by the first player's maximum of 1 hitpoint.
        suddenDeaths += duel.players[0]->MaxHitpoints() == 1;
        draws += result.isDraw;
        firstWins += result.winner == duel.players[0];
        for (int i = 0; i < 2; ++i) {
            // Each match is entered twice, once from each side. If A beats B, [A][B] gets 1 win of
            // 1 match and [B][A] 0 of 1. This also gives every opponent a row of its own, which
            // Print needs for its columns.
            auto& pairing = pairings[NameOf(*setup.players[i].bot)][NameOf(*setup.players[1 - i].bot)];
            ++pairing.matches;
            pairing.wins += result.isDraw ? 0.5 : result.winner == duel.players[i];
        }
    }

    void Print() {
        // Without matches, the indices and divisions below would be invalid.
        if (lengths.empty()) return;
        std::ranges::sort(lengths);
        const auto matches = lengths.size();
        const double time = std::accumulate(lengths.begin(), lengths.end(), 0.0);
        const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - began;
        std::printf("\n%zu matches; %.1f a second, %.0f times as fast as played\n", matches, matches / passed.count(),
                    time / passed.count());
        // The indices are rounded down and stay below matches: of 20 sorted lengths, these are
        // numbers 10 and 18, counted from 0.
        std::printf("Half of them are over after %.0f s, nine of ten after %.0f s; sudden deaths %.1f %%\n",
                    lengths[matches / 2], lengths[matches * 9 / 10], 100.0 * suddenDeaths / matches);
        std::printf("Draws %.1f %%, wins of the first player %.1f %%\n\nWins in %% against\n%18s",
                    100.0 * draws / matches, 100.0 * firstWins / matches, "");
        for (const auto& [name, opponents] : pairings) std::printf("%18s", name.c_str());
        for (const auto& [name, opponents] : pairings) {
            std::printf("\n%18s", name.c_str());
            for (const auto& [other, unused] : pairings) {
                const auto pairing = opponents.find(other);
                // Bots that haven't met get a blank cell, which keeps the columns aligned and
                // avoids dividing by zero.
                if (pairing == opponents.end())
                    std::printf("%18s", "");
                else
                    std::printf("%18.1f", 100 * pairing->second.wins / pairing->second.matches);
            }
        }
        std::printf("\n");
    }

private:
    struct Pairing {
        int matches = 0;
        double wins = 0;  // a draw counts as half a win
    };

    // Starts with the construction of Summary, so main creates it after the game has been loaded.
    const std::chrono::steady_clock::time_point began = std::chrono::steady_clock::now();
    std::vector<double> lengths;  // in seconds of a normal match
    int suddenDeaths = 0, draws = 0, firstWins = 0;
    std::map<std::string, std::map<std::string, Pairing>> pairings;
};

void Play(const Duel::Setup& setup, bool doesTrace, Summary& summary) {
    Duel duel(setup);
    std::uint64_t hash = 0;  // of all turns together
    while (!duel.HasEnded()) {
        duel.PassTurn();
        // The order of turns counts: turn hashes 5 and 7 give 5 * 31 + 7 = 162, but 7 and 5 give
        // 222. Overflow simply wraps, as the type is unsigned.
        hash = hash * 31 + static_cast<std::uint64_t>(duel.Hash());
    }
    const auto* winner = duel.state->matchResult->winner;
    const auto& [first, second] = setup.players;
    std::printf("%d  %s : %s  level %d  %s  winner %s  turns %d  time %.1f  hash %016lx\n", setup.seed,
                NameOf(*first.bot).c_str(), NameOf(*second.bot).c_str(), first.level, NameOf(*setup.mode).c_str(),
                winner ? winner->PlayerProfile().PlayerName().c_str() : "none", duel.state->currentTurn,
                duel.state->currentTick * MatchTypes::TICK_TIME, hash);
    if (doesTrace) {
        const auto log = core::GlobalContext::GetService<MatchLogger>();
        std::puts(MatchLogPrinter::PrintToString(*log->GetMatchLog(), false).c_str());
    }
    summary.Add(setup, duel);
}

MatchLog ReadSavedLog(const std::string& file) {
    std::string base64;
    // Reads one word, up to the first whitespace; a file that is missing or empty fails here.
    if (!(std::ifstream(file) >> base64)) throw engine::Error("Cannot read " + file);
    return engine::FromBytes<MatchLog>(core::CompressionUtility::Decompress(engine::FromBase64(base64)));
}

void PrintSavedLogs(const Options& options) {
    using namespace MatchLogPrinter;
    const std::string &other = options.at("--beside"), &target = options.at("--to");
    // PrintToFile wants a path, so the console is addressed as a file too.
    const std::string file = target.empty() ? "/dev/stdout" : target;
    const MatchLog log = ReadSavedLog(options.at("--log"));
    if (other.empty()) return PrintToFile(log, true, file);
    const MatchLog otherLog = ReadSavedLog(other);
    PrintToFile(file, true, std::array{&log, &otherLog});
}

}
}

int main(int count, char** arguments) {
    using namespace quintara;
    // Declared outside the try block so that the handler can name the match that failed. It is 0
    // until --seed has been read, so earlier errors are printed without a seed.
    int seed = 0;
    try {
        const auto options = match::ReadOptions(count, arguments);
        core::LogManager::SetLogLevel(core::EBrendixLogType::Warning);
        core::LogManager::SetConsoleLogEnabled(true);
        // Must outlive the matchmaker, which keeps pointers to bots and modes from its database.
        const match::AuthoredGame game;
        if (!options.at("--log").empty()) {
            match::PrintSavedLogs(options);
            return 0;
        }
        match::EnterLastArea(game.database);
        const match::Matchmaker matchmaker(game.database, options);
        match::Summary summary;
        const bool doesTrace = !options.at("--trace").empty();
        seed = match::ToNumber(options.at("--seed"));
        // The seed advances together with the count: --seed 5 --matches 3 plays 5, 6 and 7. With a
        // count of 0 or less nothing is played, and Print stays silent.
        for (int left = match::ToNumber(options.at("--matches")); left > 0; --left, ++seed) {
            match::Play(matchmaker.MakeSetup(seed), doesTrace, summary);
        }
        summary.Print();
        return 0;
    } catch (const std::exception& error) {
        if (seed != 0) std::fprintf(stderr, "The match with seed %d: ", seed);
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
