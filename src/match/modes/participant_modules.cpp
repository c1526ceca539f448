/*
 * Builds the participants of a match, either from the players' data with bots added, or from the
 * current tutorial level. Humans come first in the list, and bots are appended until the mode's
 * required count is reached. The tutorial ignores the players and the bot that it is given: it
 * creates one local human and one opponent, and passes the start and the finish of the match on to
 * the level.
 */
#include "match/modes/participant_modules.h"

#include "app/services/random_generator.h"
#include "backend/links.h"
#include "core/messaging/global_context.h"
#include "match/bots/bot_participants.h"
#include "match/players/player_match_participant.h"
#include "player/game_state.h"
#include "player/match_data.h"
#include "tutorial/tutorial_level_definition.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

bool IsLocalPlayer(int actorNumber, const player::MatchPlayerData& data) {
    const sdk::IRoomClient& client = backend::GetRoomClient();
    if (client.IsInRoom()) return client.LocalPlayer().actorNumber == actorNumber;
    return data.playerTag == player::UserProfile(player::LocalUser()).PlayerTag();
}

MatchParticipants CreateHumanParticipants(const IMatchParticipantCreator::PlayerData& players,
                                          const PlayerStartHealthDefinition* startHealth) {
    MatchParticipants participants;
    for (const auto& [actorNumber, data] : players) {
        const bool isLocal = players.size() == 1 || IsLocalPlayer(actorNumber, *data);
        participants.push_back(
            std::make_shared<PlayerMatchParticipant>(actorNumber, data->seed, isLocal, data, startHealth));
    }
    return participants;
}

void FillUpWithBots(MatchParticipants& participants, const GameMode& gameMode, const std::shared_ptr<BotConfig>& bot,
                    const PlayerStartHealthDefinition* startHealth) {
    const auto* const settings = gameMode.GetGameModule<IMatchSettingsModule>();
    if (!settings) throw engine::Error("The game mode has no IMatchSettingsModule");
    // Bots fill only the gap: with 2 required players and 1 human, one bot is added. With 2 humans
    // the loop never runs, so a null `bot` is accepted then. Surplus humans are kept.
    while (static_cast<int>(participants.size()) < settings->RequiredPlayerCount()) {
        if (!bot) throw engine::MissingArgumentError("bot");
        participants.push_back(std::make_shared<BotMatchParticipant>(bot, startHealth));
    }
}

MatchParticipants MatchParticipantCreator::CreateMatchParticipants(const GameMode& gameMode, const PlayerData& players,
                                                                   std::shared_ptr<BotConfig> bot) const {
    // Humans must be in the list first, since its size decides how many bots are added.
    MatchParticipants participants = CreateHumanParticipants(players, playerStartHealthDefinition);
    FillUpWithBots(participants, gameMode, bot, playerStartHealthDefinition);
    return participants;
}

void TutorialModule::Setup(const GameMode&) const {
    tutorial::CurrentTutorialLevel()->StartMatch(tutorialControllerPrefab);
}

void TutorialModule::FinishMatch(MatchResultVO& result, const std::string&) const {
    tutorial::CurrentTutorialLevel()->FinishMatch(result);
}

MatchParticipants TutorialModule::CreateMatchParticipants(const GameMode&, const PlayerData&,
                                                          std::shared_ptr<BotConfig>) const {
    const auto& level = *tutorial::CurrentTutorialLevel();
    // A seed of -1 asks for a newly generated one. Any other value, also 0, is used as it is, so
    // the level gets the same seed each time.
    const int seed = level.randomSeed == -1 ? GetService<app::RandomGenerator>()->GenerateSeed() : level.randomSeed;
    const auto profile = std::make_shared<player::UserProfile>(*GetModel<player::IGameState>()->User());
    // The human has the fixed actor number 1 and is marked as local without a look at the room. No
    // start health definition is passed.
    return {std::make_shared<PlayerMatchParticipant>(1, seed, true, profile, nullptr),
            std::make_shared<TutorialBotMatchParticipant>(*level.opponent)};
}

}
