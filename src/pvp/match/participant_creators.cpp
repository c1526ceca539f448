/*
 * Builds the participant lists for the match modes and settles the levels they are played at. The
 * friend and event creators change the levels in the players' records first, then build the human
 * participants from those records, sort them by id and add bots last. The area boss and cheat
 * creators leave the levels alone and append their bots behind the humans. The tutorial creator
 * passes the whole job on to its module.
 */
#include "pvp/match/participant_creators.h"

#include <algorithm>

#include "backend/links.h"
#include "core/messaging/global_context.h"
#include "match/bots/bot_definition_service.h"
#include "match/bots/bot_definitions.h"
#include "match/modes/participant_modules.h"
#include "player/game_state.h"
#include "player/match_data.h"
#include "player/player_profile.h"

namespace quintara::pvp {

using match::BotConfig;
using match::GameMode;
using match::MatchParticipants;

// Creates new cards, because a record that was made on this device shares its cards with the user's own deck.
static void ChangeLevels(player::PlayerProfileRecord& profile, const auto& newLevel) {
    profile.characterLevel = newLevel(profile.characterLevel);
    match::SpellCardDeck deck;
    for (const auto& card : profile.deck) {
        // Null entries of the old deck are left out of the new one.
        if (card) deck.Add(newLevel(card->Level()), card->SpellDefinition());
    }
    // The old deck is replaced after the loop, because the loop still reads from it.
    profile.deck = std::move(deck);
}

// Makes the order of the humans depend on their ids and not on the iteration order of `players`,
// so two devices that see the same ids get the same list.
static MatchParticipants SortedById(MatchParticipants participants) {
    std::ranges::sort(participants, {}, &match::IMatchParticipant::MatchPlayerId);
    return participants;
}

MatchParticipants AreaBossParticipantCreator::CreateMatchParticipants(const GameMode&, const PlayerData& players,
                                                                      std::shared_ptr<BotConfig> bot) const {
    // The bot is the boss itself, so its absence is an error here, while the friend and event
    // modes simply go without one.
    if (!bot) throw engine::MissingArgumentError("bot");
    MatchParticipants participants = match::CreateHumanParticipants(players, nullptr);
    participants.push_back(std::make_shared<match::BotMatchParticipant>(bot, nullptr));
    return participants;
}

MatchParticipants FriendMatchParticipantCreator::CreateMatchParticipants(const GameMode& gameMode,
                                                                         const PlayerData& players,
                                                                         std::shared_ptr<BotConfig> bot) const {
    // The highest level has to be known before the first record changes. Heroes at 12 and 9 both
    // end up at 12, together with their cards.
    int highest = 0;
    for (const auto& [actorNumber, data] : players) highest = std::max(highest, data->characterLevel);
    for (const auto& [actorNumber, data] : players) ChangeLevels(*data, [highest](int) { return highest; });
    MatchParticipants participants = SortedById(match::CreateHumanParticipants(players, nullptr));
    // Only after the search has fallen back to offline play.
    if (bot) match::FillUpWithBots(participants, gameMode, bot, nullptr);
    return participants;
}

// The value comes from the peer, so it is clamped to the existing levels.
static int EventLevelOf(const sdk::RoomPlayer& player) {
    // A player without the property counts as level 1, which then limits the whole room. Values
    // such as 0 or -5 become 1 as well.
    const int* const level = sdk::FindProperty<int>(player.properties, EventMatchParticipantCreator::eventLevelKey);
    return level ? std::clamp(*level, 1, match::BotDefintionService::MaxLevel) : 1;
}

MatchParticipants EventMatchParticipantCreator::CreateMatchParticipants(const GameMode& gameMode,
                                                                        const PlayerData& players,
                                                                        std::shared_ptr<BotConfig> bot) const {
    const sdk::IRoomClient& client = backend::GetRoomClient();
    int level = EventLevelOf(client.LocalPlayer());
    // With a single record or outside a room, the local event level counts alone. Otherwise the
    // lowest wins: 7 here and 4 on the peer give 4.
    if (players.size() > 1 && client.IsInRoom()) {
        for (const auto& member : client.CurrentRoom()->players) level = std::min(level, EventLevelOf(member));
    }
    // This is a cap, not an assignment: at event level 5, a hero at 8 drops to 5, but one at 3
    // stays at 3.
    for (const auto& [actorNumber, data] : players)
        ChangeLevels(*data, [level](int own) { return std::min(own, level); });
    MatchParticipants participants = SortedById(match::CreateHumanParticipants(players, playerStartHealthDefinition));
    if (!bot) return participants;
    // Changes the caller's own configuration, not a copy, and has to happen before the bot is
    // added.
    ChangeLevels(*bot, [level](int) { return level; });
    match::FillUpWithBots(participants, gameMode, bot, playerStartHealthDefinition);
    return participants;
}

MatchParticipants TutorialMatchParticipantCreator::CreateMatchParticipants(const GameMode& gameMode,
                                                                           const PlayerData& players,
                                                                           std::shared_ptr<BotConfig> bot) const {
    return match::TutorialModule().CreateMatchParticipants(gameMode, players, std::move(bot));
}

void CheatMatchParticipantCreator::Describe(engine::Description<CheatMatchParticipantCreator>& d) {
    using D = CheatMatchParticipantCreator;
    d.Base<CreatorModule>().Fields<&D::requiredPlayerCount, &D::bot, &D::elo>();
}

MatchParticipants CheatMatchParticipantCreator::CreateMatchParticipants(const GameMode&, const PlayerData& players,
                                                                        std::shared_ptr<BotConfig>) const {
    const auto bots = core::GlobalContext::GetService<match::BotDefintionService>();
    const player::UserProfile opponent(player::LocalUser());
    MatchParticipants participants = match::CreateHumanParticipants(players, nullptr);
    // Humans count too: with 2 required and one human present, one bot is added. If there are
    // enough humans, the loop doesn't run.
    while (std::ssize(participants) < requiredPlayerCount) {
        participants.push_back(
            std::make_shared<match::BotMatchParticipant>(bots->CreateBotConfig(opponent, bot, elo, 0), nullptr));
    }
    return participants;
}

}
