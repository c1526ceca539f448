#include "match/modes/participant_modules.h"

#include "app/services/random_generator.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/bots/bot_participants.h"
#include "match/players/player_match_participant.h"
#include "player/game_state.h"
#include "player/match_data.h"
#include "pvp/photon_plugin.h"
#include "toolbox/storage/preference_store.h"
#include "tutorial/tutorial_level_definition.h"
#include "tutorial/tutorial_signals.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

static bool IsLocalPlayer(int actorNumber) {  // without a connection there is nobody else
    if (!core::GlobalContext::Services().HasBinding<pvp::PhotonPlugin>()) return true;
    const auto connection = GetService<pvp::PhotonPlugin>();
    return !connection->IsConnected() || connection->LocalActorNumber() == actorNumber;
}

MatchParticipants MatchParticipantCreator::CreateMatchParticipants(const GameMode& gameMode, const PlayerData& players,
                                                                   std::shared_ptr<BotConfig> bot) const {
    MatchParticipants participants;
    for (const auto& [actorNumber, data] : players) {
        participants.push_back(std::make_shared<PlayerMatchParticipant>(
            actorNumber, data->seed, IsLocalPlayer(actorNumber), data, playerStartHealthDefinition));
    }
    const auto* const settings = gameMode.GetGameModule<IMatchSettingsModule>();
    if (!settings) throw engine::Error("The game mode has no IMatchSettingsModule");
    while (static_cast<int>(participants.size()) < settings->RequiredPlayerCount()) {
        if (!bot) throw engine::MissingArgumentError("bot");
        participants.push_back(std::make_shared<BotMatchParticipant>(bot, playerStartHealthDefinition));
    }
    return participants;
}

void TutorialModule::Setup(const GameMode&) const {
    const auto& level = *tutorial::CurrentTutorialLevel();
    if (level.randomSeed != -1) GetService<app::RandomGenerator>()->SetSeed(level.randomSeed);
    GetSignal<tutorial::StartTutorialMatchSignal>().Dispatch(level);
}

void TutorialModule::FinishMatch(MatchResultVO& result, const std::string&) const {
    const auto& level = *tutorial::CurrentTutorialLevel();  // read before the progress changes it
    GetSignal<tutorial::FinishTutorialMatchSignal>().Dispatch(level);
    if (!result.winner || !result.winner->IsLocalPlayer()) return;
    core::Logger<TutorialModule>().LogInfo("[Tutorial GameMode] Tutorial level won!");
    GetService<toolbox::ILocalStorageWriter>()->SetInt("tutorial_level_index", level.levelIndex + 1);
}

MatchParticipants TutorialModule::CreateMatchParticipants(const GameMode&, const PlayerData&,
                                                          std::shared_ptr<BotConfig>) const {
    const auto& level = *tutorial::CurrentTutorialLevel();
    const int seed = level.randomSeed == -1 ? GetService<app::RandomGenerator>()->GenerateSeed() : level.randomSeed;
    const auto profile = std::make_shared<player::UserProfile>(*GetModel<player::IGameState>()->User());
    return {std::make_shared<PlayerMatchParticipant>(1, seed, true, profile, nullptr),
            std::make_shared<TutorialBotMatchParticipant>(*level.opponent)};
}

}
