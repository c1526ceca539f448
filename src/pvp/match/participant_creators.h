#pragma once

#include "match/bots/bot_participants.h"
#include "match/modes/match_modules.h"

// Participants of the modes that don't use `match::MatchParticipantCreator`, with their levels.
namespace quintara::pvp {

using CreatorModule = match::AMatchParticipantCreatorModuleDefinition;

// Creates the player and the boss, each with the hit points of their hero.
class AreaBossParticipantCreator : public engine::WithoutFields<AreaBossParticipantCreator, CreatorModule> {
public:
    match::MatchParticipants CreateMatchParticipants(const match::GameMode& gameMode, const PlayerData& players,
                                                     std::shared_ptr<match::BotConfig> bot) const override;
};

// All heroes and cards get the level of the stronger hero.
class FriendMatchParticipantCreator : public engine::WithoutFields<FriendMatchParticipantCreator, CreatorModule> {
public:
    match::MatchParticipants CreateMatchParticipants(const match::GameMode& gameMode, const PlayerData& players,
                                                     std::shared_ptr<match::BotConfig> bot) const override;
};

// Limits the levels of heroes and cards to the lowest event level in the room. A bot plays at exactly that level.
class EventMatchParticipantCreator : public engine::WithoutFields<EventMatchParticipantCreator, CreatorModule> {
public:
    static constexpr char eventLevelKey[] = "event_level";  // a player property of type int32

    match::MatchParticipants CreateMatchParticipants(const match::GameMode& gameMode, const PlayerData& players,
                                                     std::shared_ptr<match::BotConfig> bot) const override;
};

// Creates the local player and the opponent of the current tutorial level.
class TutorialMatchParticipantCreator : public engine::WithoutFields<TutorialMatchParticipantCreator, CreatorModule> {
public:
    match::MatchParticipants CreateMatchParticipants(const match::GameMode& gameMode, const PlayerData& players,
                                                     std::shared_ptr<match::BotConfig> bot) const override;
};

// For developers: adds its own bot, whichever one matchmaking has chosen. If `bot` is null, it is the one that the
// local player would normally meet.
class CheatMatchParticipantCreator : public CreatorModule {
public:
    static void Describe(engine::Description<CheatMatchParticipantCreator>& d);
    match::MatchParticipants CreateMatchParticipants(const match::GameMode& gameMode, const PlayerData& players,
                                                     std::shared_ptr<match::BotConfig> bot) const override;

    int requiredPlayerCount = 2;
    const match::BotDefinition* bot = nullptr;
    int elo = 0;  // the bot's rating, unless its definition has one
};

}
