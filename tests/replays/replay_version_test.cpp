#include <gmock/gmock.h>

#include <set>

#include "duel/duel.h"
#include "match/engine/match_action_service.h"
#include "match/engine/match_input.h"
#include "match/grid/grid_model.h"

namespace quintara::replays {
namespace {

// Builds of the same version meet in rooms and play each other's replays, so they must compute the same matches. Each
// version has a row. Rows are only ever added: a row that changes hides that the players of that version would drift.
constexpr struct {
    std::string_view version;
    std::uint64_t fingerprint;
} releases[] = {
    // clang-format off
    {"1.0.0", 0xf8ffccff327a5272},
    {"1.1.0", 0xb408db8f40061039},
    {"1.2.0", 0x2b3b02b55c8d7448},
    {"1.3.0", 0x6e4a2905b9c21ecf},
    {"1.4.0", 0x844c1cd6cde37ded},
    {"1.5.0", 0xe0b337163d26dd1b},
    // clang-format on
};

// Links a whole chain at random. Bots do not play here: replays and peers bring their actions, so bots may change.
void CastAnyChain(match::QuintaraPlayer* player, engine::Random& random) {
    using namespace core::GlobalContext;
    const auto actions = GetService<match::MatchActionService>();
    match::SpellChain chain(player);
    while (true) {
        auto cards = GetModel<match::GridModel>()->GetGrid(player)->GetEntries();
        std::erase_if(cards, [&](const match::GridEntry* card) {
            return !GetService<match::MatchInputService>()->CanEntryBeAddedToSpellChain(chain, *card);
        });
        if (cards.empty()) break;
        chain.entries.push_back(cards[random.Int(0, static_cast<int>(cards.size()))]);
        const match::PlayerAction select = match::SelectEntryAction(chain.Last()->Id());
        actions->ScheduleAction(player, select);
    }
    actions->ScheduleAction(player, match::LockInSelectionAction());
}

// The hashes of every turn of some matches: all modes, all heroes at all levels, and decks from all their spells.
std::uint64_t FingerprintOfRules(const player::GameDatabase& database) {
    const auto& modes = database.gameModeDatabase->gameModeDefinitions;
    const auto& heroes = database.characterDatabase.GetCharacters();
    const auto& bots = database.botDatabase->arenaBots;
    engine::Random random;
    random.Seed(1);
    const auto makePlayer = [&](int number) -> match::Duel::Player {
        const player::CharacterDefinition* const hero = heroes[number % heroes.size()];
        const auto* const bot = *std::ranges::find(bots, hero, &match::BotDefinition::botCharacter);
        return {bot, 1 + number % 15, match::MakeAnyDeck(*hero, random), false};
    };
    std::uint64_t fingerprint = 0;
    for (int seed = 0; seed < 160; ++seed) {
        const auto first = makePlayer(seed), second = makePlayer(seed + 1 + seed / 4);
        match::Duel duel({modes[seed % modes.size()], {first, second}, seed});
        const int turnsPerChain = seed < std::ssize(modes) ? 100 : 4;  // slow players reach the end of each mode's time
        for (int turn = 1; !duel.HasEnded(); ++turn) {
            duel.PassTurn();
            fingerprint = fingerprint * 1'000'003 + static_cast<std::uint64_t>(duel.Hash());
            if (turn % turnsPerChain != 0 || duel.HasEnded()) continue;
            for (match::QuintaraPlayer* player : duel.players) CastAnyChain(player, random);
        }
    }
    return fingerprint;
}

TEST(ReplayVersion, ChangesWhenMatchesGoDifferently) {
    const match::AuthoredGame game;
    const std::string version = app::GameVersion::ReplayVersion();
    const std::uint64_t fingerprint = FingerprintOfRules(game.database);
    const auto& latest = std::end(releases)[-1];
    const auto addRow = [&](std::string_view name) {
        return (testing::Message() << "add the row {\"" << name << "\", 0x" << std::hex << fingerprint
                                   << "} at the end of `releases` in tests/replays/replay_version_test.cpp.")
            .GetString();
    };
    ASSERT_EQ(latest.version, version) << "The game has a new version: " << addRow(version);
    EXPECT_EQ(latest.fingerprint, fingerprint)
        << "Matches no longer go as they did in version " << version << ", so this build would drift apart from its "
        << "players and show their replays wrongly. If you did not mean to change a rule or a number, undo the change; "
        << "docs/desync.md tells how to find it. Otherwise raise `version` in src/engine/application.cpp and "
        << "GameVersion in assets/database.json, and " << addRow("NEW VERSION");

    std::set<std::string_view> versions;
    for (const auto& release : releases) EXPECT_TRUE(versions.insert(release.version).second) << release.version;
}

}
}
