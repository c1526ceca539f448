#pragma once

#include "match/bots/bot_participants.h"
#include "match/modes/match_modules.h"

// Who plays in the modes that differ from match::MatchParticipantCreator, and at which levels.
namespace quintara::pvp {

using CreatorModule = match::AMatchParticipantCreatorModuleDefinition;

// The player and the boss, each with the hit points of its hero.
class AreaBossParticipantCreator : public engine::WithoutFields<AreaBossParticipantCreator, CreatorModule> {
public:
    match::MatchParticipants CreateMatchParticipants(const match::GameMode& gameMode, const PlayerData& players,
                                                     std::shared_ptr<match::BotConfig> bot) const override;
};

// Heroes and cards all play at the level of the stronger hero.
class FriendMatchParticipantCreator : public engine::WithoutFields<FriendMatchParticipantCreator, CreatorModule> {
public:
    match::MatchParticipants CreateMatchParticipants(const match::GameMode& gameMode, const PlayerData& players,
                                                     std::shared_ptr<match::BotConfig> bot) const override;
};

// Heroes and cards are capped at the lowest event level in the room. A bot plays at exactly that level.
class EventMatchParticipantCreator : public engine::WithoutFields<EventMatchParticipantCreator, CreatorModule> {
public:
    static constexpr char eventLevelKey[] = "event_level";  // a player's property, an int32

    match::MatchParticipants CreateMatchParticipants(const match::GameMode& gameMode, const PlayerData& players,
                                                     std::shared_ptr<match::BotConfig> bot) const override;
};

// The local player and the opponent of the current tutorial level.
class TutorialMatchParticipantCreator : public engine::WithoutFields<TutorialMatchParticipantCreator, CreatorModule> {
public:
    match::MatchParticipants CreateMatchParticipants(const match::GameMode& gameMode, const PlayerData& players,
                                                     std::shared_ptr<match::BotConfig> bot) const override;
};

// For developers: fills up with a bot of its own, whichever one matchmaking has chosen. Without a definition it is the
// one that would meet the local player.
class CheatMatchParticipantCreator : public CreatorModule {
public:
    static void Describe(engine::Description<CheatMatchParticipantCreator>& d);
    match::MatchParticipants CreateMatchParticipants(const match::GameMode& gameMode, const PlayerData& players,
                                                     std::shared_ptr<match::BotConfig> bot) const override;

    int requiredPlayerCount = 2;
    const match::BotDefinition* bot = nullptr;
    int elo = 0;  // at which the bot plays, unless its definition has a rating
};

}
