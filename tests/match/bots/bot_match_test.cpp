/*
 * Runs matches on a small made-up game and checks how bots behave while time passes: when they
 * cast, wait, talk, take over a seat and leave it. The fixture builds a match with one human seat
 * and one bot seat that share a config, and the tests steer it by dispatching signals and passing
 * ticks. Definitions may be changed after construction but before the signal or tick that should
 * feel the change. Casts and emotes are observed by listeners, which are added before the ticks
 * they count.
 */
#include <gmock/gmock.h>

#include "match/bots/bot_logic_service.h"
#include "match/bots/bot_reaction.h"
#include "match/effects/damage.h"
#include "match/grid/grid_services.h"
#include "match/players/match_emotes.h"
#include "match/players/player_signals.h"
#include "match/records/match_log_printer.h"
#include "match/small_game.h"
#include "match/spells/spell_cast.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// Two bots play against each other. The seed determines all random numbers.
class BotMatch : public TestMatch {
public:
    explicit BotMatch(int seed) {
        // The seed goes to the shared random source, the config and, raised by one, the human
        // seat, so that a second match with the same seed repeats the first.
        engine::The<engine::Random>().Seed(static_cast<std::uint64_t>(seed));
        // A pattern with nothing filled in fits any spell, so this single reaction can use
        // whatever chain the bot finds.
        reaction.spells = {&anySpell};
        game.bot.reactions = {&reaction};
        configuration->gameMode = game.Mode();
        const auto config = std::make_shared<BotConfig>();
        // The config points to the definition and holds no copy of it, which lets tests change the
        // chattiness or the reactions after the match has been set up.
        config->botDefinition = &game.bot;
        config->characterDefinitionId = game.hero.Id();
        config->characterLevel = 1;
        config->seed = seed;
        config->chattinessMultiplier = 1;
        for (const SpellDefinition* spell : game.bot.deck) config->deck.Add(1, spell);
        // Seat 0 belongs to a human and stays idle until a bot is attached to it; seat 1 has its
        // bot from the start.
        configuration->matchParticipants = {
            std::make_shared<PlayerMatchParticipant>(1, seed + 1, true, config, nullptr),
            std::make_shared<BotMatchParticipant>(config, nullptr)};
        Setup();
    }

    void Attach(QuintaraPlayer* player) { GetSignal<AttachBotToPlayerSignal>().Dispatch(player, game.bot); }
    // Gives seat 0 a bot as well and plays to the end. The loop also gives up at tick 2000, so
    // callers must check that there is a result.
    void Play() {
        Attach(players[0]);
        GetSignal<StartMatchSignal>().Dispatch();
        while (!state->matchResult && state->currentTick < 2000) PassTicks(1);
    }

    BotSpellDefinition anySpell;
    BotReactionDefinition& reaction = MakeDefinition<BotReactionDefinition>(1);
    SmallGame game;
};

TEST(BotMatch, EndsWithAWinnerAndAlikeForEqualSeeds) {
    std::vector<std::string> logs;
    // The match with seed 5 in between shows that nothing is carried over from one match to the
    // next.
    for (const int seed : {4, 5, 4}) {
        BotMatch match(seed);
        match.Play();
        ASSERT_TRUE(match.state->matchResult);
        EXPECT_TRUE(match.state->matchResult->winner);
        logs.push_back(MatchLogPrinter::PrintToString(*GetService<MatchLogger>()->GetMatchLog(), true));
    }
    EXPECT_EQ(logs[0], logs[2]);
    EXPECT_NE(logs[0], logs[1]);
}

TEST(BotMatch, ABotComesAndGoesDuringTheMatch) {
    BotMatch match(1);
    GetSignal<StartMatchSignal>().Dispatch();
    QuintaraPlayer* const player = match.players[0];
    int casts = 0;
    // The bot in seat 1 casts too, so the caster has to be checked.
    GetSignal<SpellCastStartedSignal>().AddListener([&](const SpellCastVO& cast) { casts += cast.caster == player; });
    const auto castsIn = [&](int ticks) {
        casts = 0;
        match.PassTicks(ticks);
        return casts;
    };
    EXPECT_EQ(castsIn(100), 0);
    match.Attach(player);
    // Attaching twice is deliberate: the seat must not get a second bot, so two bots remain
    // active, one for each seat.
    match.Attach(player);
    EXPECT_EQ(GetModel<MatchBotModel>()->activeBots.size(), 2u);
    EXPECT_EQ(player->reportedTurn, match.state->currentTurn);
    EXPECT_GT(castsIn(60), 0);

    GetSignal<DetachBotFromPlayerSignal>().Dispatch(player);
    EXPECT_EQ(player->playerType, EPlayerTypes::Human);
    castsIn(40);  // casts that had already been scheduled
    EXPECT_EQ(castsIn(60), 0);
}

TEST(BotMatch, ABotPassesOverChainsWhoseCardsHaveGone) {
    constexpr int delay = 40;
    BotMatch match(1);
    // A handicap of 1 without rubberbanding applies the delay in full, which gives 40 ticks.
    match.game.matchCategory.botHandicap = 1;
    match.game.handicap.disableRubberbanding = true;
    match.game.handicap.actionDelayTicks = delay;
    match.reaction.castStrategy = EBotReactionCastStrategy::MINVALUE;
    QuintaraPlayer* const bot = match.players[1];
    int casts = 0;
    GetSignal<SpellCastStartedSignal>().AddListener([&](const SpellCastVO&) { ++casts; });
    GetSignal<StartMatchSignal>().Dispatch();
    const GameGrid& grid = *GetModel<GridModel>()->GetGrid(bot);
    while (!grid.IsFull()) match.PassTicks(1);
    // Half the delay leaves time to pick chains from the full grid but not to cast them, so
    // clearing the grid takes away cards that the bot is counting on.
    match.PassTicks(delay / 2);
    GetService<GridService>()->ClearGrid(bot->MatchPlayerId(), {EDestructionSources::Clear, bot});
    while (!GetService<GridService>()->HasMatchCount(grid, 1)) match.PassTicks(1);
    // Casts count from the moment when the new cards allow a chain again. A bot that still waited
    // for its old chains would cast nothing in the next 120 ticks.
    casts = 0;
    match.PassTicks(3 * delay);
    EXPECT_GT(casts, 0);
}

TEST(BotMatch, ABotThatTakesOverDoesNotGreet) {
    BotMatch match(1);
    // With so talkative a bot, a missing greeting cannot be put down to chance.
    match.game.bot.chattiness = 1e6f;
    BindService(std::make_shared<MatchEmoteService>(9));
    int greetings = 0;
    GetSignal<ShowMatchEmoteContextSignal>().AddListener(
        [&](auto*, auto context) { greetings += context == player::EmoteDefinition::EmoteContext::HELLO; });
    GetSignal<PauseBotsSignal>().Dispatch(true);  // a comment on a blow would replace a greeting
    GetSignal<StartMatchSignal>().Dispatch();
    match.PassTicks(100);
    // This greeting comes from the bot in seat 1. The count must stay at 1 when another bot takes
    // over seat 0 later.
    EXPECT_EQ(greetings, 1);
    match.Attach(match.players[0]);
    match.PassTicks(100);
    EXPECT_EQ(greetings, 1);
}

TEST(BotMatch, TheEndCancelsACommentOnTheLastBlow) {
    for (const bool isOver : {false, true}) {
        BotMatch match(1);
        match.game.bot.chattiness = 0.001f;  // only comments on enormous hits
        // Both rounds go on from the same random state, whatever the setup has drawn.
        engine::The<engine::Random>().Seed(1);
        BindService(std::make_shared<MatchEmoteService>(9));
        QuintaraPlayer* const bot = match.players[1];
        int emotes = 0;
        GetSignal<ShowMatchEmoteContextSignal>().AddListener([&](auto*, auto) { ++emotes; });
        GetSignal<StartMatchSignal>().Dispatch();
        match.PassTicks(1);
        DamageResult blow;
        blow.damageDealer = match.players[0];
        blow.target = bot;
        blow.appliedDamage = 1'000'000'000;
        GetSignal<PlayerReceivedDamageSignal>().Dispatch(blow);
        // The comment on the blow is still pending here, since no tick has passed. The round
        // without this signal proves that it would otherwise appear.
        if (isOver) GetSignal<MatchFinishedSignal>().Dispatch({.winner = bot});
        match.PassTicks(100);
        EXPECT_EQ(emotes, isOver ? 0 : 1);
    }
}

TEST(BotMatch, FollowUpsCastWhatTheirParentsClaim) {
    const struct {
        int followUpCount;  // of the behaviour that claims all spells and is tried first
        bool isCasting;
    } cases[] = {{1, true}, {0, false}};
    for (const auto& c : cases) {
        BotMatch match(1);
        auto& claiming = MakeDefinition<BotReactionDefinition>(2);
        // This behaviour has no spells of its own; it just keeps the others from casting what it
        // claims.
        claiming.exclusiveSpellControl = &match.anySpell;
        claiming.followUpCount = c.followUpCount;
        auto& leading = MakeDefinition<BotReactionDefinition>(3);
        // With a followUpCount of 1 the last reaction follows the claiming one and may cast what
        // its parent claims. With 0 it is an outsider and barred from all spells. The null entries
        // must be passed over.
        leading.followupReactions = {nullptr, &claiming, &match.reaction};
        match.game.bot.reactions = {nullptr, &leading};
        bool hasCast = false;
        GetSignal<SpellCastStartedSignal>().AddListener([&](const SpellCastVO&) { hasCast = true; });
        GetSignal<StartMatchSignal>().Dispatch();
        match.PassTicks(200);
        EXPECT_EQ(hasCast, c.isCasting);
    }
}

TEST(BotMatch, ALeadSlowsABotDown) {
    BotMatch match(1);
    match.game.matchCategory.botHandicap = 0.5f;
    match.game.matchCategory.botRubberbandingMultiplier = 1;
    // The handicap gives 0.5 * 10 = 5 ticks. Rubberbanding adds the lead as a share of the 200 hit
    // points, times 10: a lead of 100 adds 5 and makes 10, a full lead makes 15, and a full
    // deficit makes -5, which is not raised to 0.
    const struct {
        int botHitpoints, opponentHitpoints;
        bool isRubberbanding;
        int ticks;  // of 10
    } cases[] = {{200, 200, true, 5}, {200, 0, true, 15}, {0, 200, true, -5}, {200, 0, false, 5}, {200, 100, true, 10}};
    for (const auto& c : cases) {
        match.players[0]->SetHitpoints(c.botHitpoints);
        match.players[1]->SetHitpoints(c.opponentHitpoints);
        match.game.handicap.disableRubberbanding = !c.isRubberbanding;
        EXPECT_EQ(GetService<BotLogicService>()->GetHandicapInt(*match.players[0], match.game.handicap, 10), c.ticks);
    }
}

}
}
