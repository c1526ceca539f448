/*
 * Provides matches against a bot without looking for an opponent: the controllers store a bot
 * configuration in matchBotInfo and pass it with the local player to onFinished. The bot
 * controller is given its configuration, while the tutorial controller creates one from the
 * current level. LoadTutorialMatch uses the latter and sends the result straight to the signal
 * that loads a match.
 */
#include "pvp/matchmaking/local_controllers.h"

#include "backend/answers/match_parser.h"
#include "core/messaging/global_context.h"
#include "match/bots/bot_definition_service.h"
#include "match/bots/bot_definitions.h"
#include "player/character_definition.h"
#include "player/game_state.h"
#include "pvp/match_loader_signals.h"
#include "tutorial/tutorial_level_definition.h"
#include "ui/localization/localization_service.h"

namespace quintara::pvp {

MatchPlayers LocalPlayerAlone() {
    return {{1, std::make_shared<player::MatchPlayerData>(
                    backend::NetworkParser::PlayerProfileToMatchPlayerProfile(player::LocalUser()))}};
}

BotMatchmakingController::BotMatchmakingController(std::shared_ptr<match::BotConfig> botConfig)
    : IMatchmakingController("Bot-MMC-Abortable", "Bot-MMC-SlowConnection", "Bot-MMC-StrongBot"),
      botConfig(std::move(botConfig)) {}

void BotMatchmakingController::StartMatchmaking(Callbacks callbacks) {
    // Set before the callback, so that matchBotInfo is already in place when the callback runs.
    matchBotInfo = botConfig;
    callbacks.onFinished(LocalPlayerAlone(), matchBotInfo);
}

TutorialMatchmakingController::TutorialMatchmakingController()
    : IMatchmakingController("Tut-MMC-Abortable", "Tut.MMC-SlowConnection", "Tut-MMC-StrongBot") {}

void TutorialMatchmakingController::StartMatchmaking(Callbacks callbacks) {
    const tutorial::TutorialLevelDefinition* const level = tutorial::CurrentTutorialLevel();
    // Without a current tutorial level there is no opponent, and the search fails.
    if (!level) return callbacks.onFailed();
    matchBotInfo = core::GlobalContext::GetService<match::BotDefintionService>()->CreateBotConfig(
        player::UserProfile(player::LocalUser()), level->opponent, 0, 0);
    matchBotInfo->playerName = core::GlobalContext::GetService<ui::LocalizationService>()->GetText(
        level->opponent->botCharacter->details.characterName);
    callbacks.onFinished(LocalPlayerAlone(), matchBotInfo);
}

void LoadTutorialMatch(const std::shared_ptr<const match::GameMode>& gameMode) {
    const auto load = [gameMode](const MatchPlayers& players, std::shared_ptr<match::BotConfig> bot) {
        core::GlobalContext::GetSignal<LoadMatchSignal>().Dispatch(
            {.gameMode = gameMode, .players = players, .botConfig = std::move(bot)});
    };
    // A temporary controller is enough because the callback runs before StartMatchmaking returns;
    // one that finishes later would have to be kept alive.
    TutorialMatchmakingController().StartMatchmaking({.onFinished = load});
}

}
