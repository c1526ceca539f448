/*
 * Runs five participant creators on the same sample players and compares who takes part, in which
 * order and at which levels, with an expected string. For each case the levels are set afresh on a
 * local player, an opponent and a bot, the event level goes into the room properties, and the
 * creator gets either the opponent or the bot.
 */
#include "pvp/match/participant_creators.h"

#include "backend/answers/match_parser.h"
#include "backend/devices.h"
#include "backend/links.h"
#include "match/bots/bot_definition_service.h"
#include "match/engine/match_store.h"
#include "match/modes/participant_modules.h"

namespace quintara::pvp {
namespace {

TEST(ParticipantCreators, ChooseWhoPlaysAndAtWhichLevels) {
    const match::MatchParticipantCreator usual;
    const AreaBossParticipantCreator boss;
    const FriendMatchParticipantCreator friendly;
    const EventMatchParticipantCreator event;
    const CheatMatchParticipantCreator cheat;
    // An event level of 6 lowers what is above it: 5/9 becomes 5/6, and 8/2 becomes 6/2. The bot
    // is set to the level itself, here 6/6, though 99 gives it 15/15.
    const struct {
        const match::IMatchParticipantCreator& creator;
        bool hasOpponent;
        int eventLevel;       // 0: none
        std::string players;  // the id, a star for the local one, the hero's level and that of the first card
    } cases[] = {
        {usual, true, 0, "2*:5/9 1:8/2 "},    {usual, false, 0, "2*:5/9 777:3/3 "},
        {boss, false, 0, "2*:5/9 777:3/3 "},  {friendly, true, 0, "1:8/8 2*:8/8 "},
        {event, true, 6, "1:6/2 2*:5/6 "},    {event, false, 6, "2*:5/6 777:6/6 "},
        {event, false, 0, "2*:1/1 777:1/1 "}, {event, false, 99, "2*:5/9 777:15/15 "},
        {cheat, false, 0, "2*:5/9 777:1/1 "},
    };
    Devices devices;
    const player::User& user = devices.Login();
    const auto withLevels = [&](player::PlayerProfileRecord& record, int hero, int cards) {
        record = backend::NetworkParser::PlayerProfileToMatchPlayerProfile(user);
        // Read before the deck is cleared, since the new single card reuses this spell.
        const auto* const spell = record.deck.GetCard(0)->SpellDefinition();
        record.characterLevel = hero;
        record.deck.Clear();
        record.deck.Add(cards, spell);
    };
    const auto mode = match::GameModeBuilder(1, match::EMatchTypes::PvPMatch)
                          .With(std::make_shared<match::QntMatchSettingsModule>())
                          .Build();
    for (const auto& c : cases) {
        const auto own = std::make_shared<player::MatchPlayerData>(),
                   other = std::make_shared<player::MatchPlayerData>();
        const auto bot = std::make_shared<match::BotConfig>();
        withLevels(*own, 5, 9);
        withLevels(*other, 8, 2);
        withLevels(*bot, 3, 3);
        // Both records copy the local user's profile, so the tag has to be changed after
        // withLevels.
        other->playerTag = "another";
        const auto sharedCard = own->deck.GetCard(0);
        match::IMatchParticipantCreator::PlayerData players{{2, own}};
        if (c.hasOpponent) players.emplace_back(1, other);
        // A case without a level sends an empty value, so that the 6 of an earlier case does not
        // stay in the properties.
        backend::GetRoomClient().SetPlayerProperties(
            {{EventMatchParticipantCreator::eventLevelKey, c.eventLevel ? c.eventLevel : sdk::AnyValue()}});

        match::MatchStore store;
        std::string found;
        for (const auto& participant :
             c.creator.CreateMatchParticipants(*mode, players, c.hasOpponent ? nullptr : bot)) {
            const player::IPlayerProfile& profile = participant->PlayerProfile();
            found += engine::Format("{0}{1}:{2}/{3} ", participant->MatchPlayerId(),
                                    participant->Create(store)->IsLocalPlayer() ? "*" : "", profile.CharacterLevel(),
                                    profile.Deck().GetCard(0)->Level());
        }
        EXPECT_EQ(found, c.players);
        // The creators must not write to the cards they are given, even where the result shows
        // level 6 for this one.
        EXPECT_EQ(sharedCard->Level(), 9);
    }
}

}
}
