/*
 * Spreads one login answer over the game: the shared user object, configs, translations, events,
 * clans, replays and messages. ApplyLoginAnswer is the way in and runs the helpers in a fixed
 * order. RequireUser comes first and can refuse the answer while nothing has been written yet.
 * Then the user is filled, the profile is marked as loaded and the signals inform their listeners.
 * Reward dialogs for changes to the account, matches and messages follow after that.
 * Login::OnAnswer catches what is thrown here and reports a failed request.
 */
#include "account/login_answer.h"

#include "account/config_handler.h"
#include "account/local_player_commands.h"
#include "account/user_message_service.h"
#include "backend/answers/response_handler.h"
#include "backend/answers/reward_parser.h"
#include "backend/answers/user_parser.h"
#include "backend/requests/unsaved_choices.h"
#include "core/logging/log_manager.h"
#include "meta/events/event_service.h"
#include "meta/menu/menu_action_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/seasons/season_event_service.h"
#include "player/account_signals.h"
#include "player/game_database.h"
#include "player/user_storage_service.h"
#include "replays/replay_storage_service.h"
#include "social/clans/clan_service.h"
#include "ui/localization/localization_service.h"

namespace quintara::account {

using backend::BackendLoginResponse;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
namespace Answers = backend::BackendResponseHandler;

// Uses the name of the command that starts the login, so that both parts of the login log under
// it.
static core::IBrendixLogger& AnswerLog() { return core::Logger<"LoadLocalPlayerDataCommand">(); }

// The id and the tag must both be filled, and the area must have a definition in this game's
// database. An area that only a newer version has therefore ends the login here.
static void RequireUser(const backend::BackendUser& record) {
    if (record.id.empty() || record.tag.empty()) throw engine::Error("The login answer holds no user.");
    if (!player::Database().GetAreaDefinition(record.areaDefinitionId)) {
        throw engine::Error(engine::Format("The user stands in the unknown area {0}.", record.areaDefinitionId));
    }
}

// Takes the hero marked as active, else the first of the list: heroes 3, 7 and 9 with none active
// give 3. An empty list is logged and leaves the active hero as it was, because front() needs at
// least one entry.
static void ChooseActiveHero(const std::vector<backend::BackendHero>& heroes, player::User& user) {
    if (heroes.empty()) {
        return AnswerLog().LogException("Player Login Exception", "The user data does not contain any hero!");
    }
    const backend::BackendHero* const active = backend::NetworkParser::GetActiveHero(heroes);
    const int heroId = (active ? *active : heroes.front()).heroDefinitionId;
    // The backend's hero goes through the unsaved choices, so that a hero picked here but not yet
    // saved there isn't simply overwritten by the login.
    user.heroStorage.SetActiveHero(
        backend::UnsavedChoices::Merge(backend::UnsavedChoices::activeHero, {heroId}).front());
}

static void ApplyUser(const BackendLoginResponse& answer, player::User& user) {
    // What the player has reached before, perhaps on another device, is no news.
    user.areaDefinitionId.Unsubscribe(engine::Bind<&CheckAreaUnlock>());
    backend::NetworkParser::UpdateUser(user, answer.user);
    // Only area changes after the update reach the check. Since the handler is removed first, a
    // second login on the same user object doesn't add it twice.
    user.areaDefinitionId.Subscribe(engine::Bind<&CheckAreaUnlock>());
    backend::NetworkParser::UpdateDecks(user.heroStorage, answer.user.heroList);
    AnswerLog().LogDebug("Received user data from backend! Name: {0}, Tag: {1}, Unlocked Heroes: {2}",
                         user.PlayerName(), user.playerTag, answer.user.heroList.size());
    // Must follow UpdateUser. Before it, the user object could still carry the id of an earlier
    // login.
    GetSignal<player::SavePlayerIdSignal>().Dispatch(user.playerId);
    if (answer.clan.tag.empty())
        user.clan = nullptr;  // the user object survives a reload, so it may still have an old clan
    else
        Answers::HandleBackendClan(answer.clan, true, true);
    ChooseActiveHero(answer.user.heroList, user);
}

static void ApplyTranslations(const std::vector<backend::BackendDynamicLocalisation>& translations) {
    if (translations.empty()) return;
    AnswerLog().LogDebug("Received {0} dynamic translations", translations.size());
    // Texts for each language in the answer are passed on, not just those for the current one.
    for (const auto& entry : translations) {
        GetService<ui::LocalizationService>()->SetDynamicTranslation(entry.language, entry.key, entry.text);
    }
}

// Starts one reward process for each season result that isn't marked as generated: the flags true,
// false, false start two. It reads the score, so the user must have been updated from the answer
// first.
static void AskForSeasonRewards(const player::User& user) {
    for (const player::SeasonResult& result : user.Score()->seasonResults) {
        if (result.generated) continue;
        AnswerLog().LogDebug("Uncollected SeasonEvent found: '{0}'. Achieved score is {1}", result.seasonId,
                             result.score);
        // The event is built from the stored result alone, so the season needs no entry in the
        // current event list.
        const auto season =
            std::make_shared<meta::Event>(result.seasonId, result.seasonId, meta::EEventTypes::SeasonEvent, true,
                                          std::make_shared<meta::SeasonEventData>(result.month));
        season->state.SetData(0, 0, 0);
        GetService<meta::SeasonEventService>()->StartRewardGenerationProcess(season);
    }
}

// The signal is dispatched even if the reward list is empty. Only the dialog is left out then.
static void AnnounceModification(const backend::BackendRewardResult& result, const player::User& user) {
    const auto reward = std::make_shared<player::Reward>();
    reward->definitionId = result.definitionId;
    // The user has already been updated here, so both states get the same snapshot. Comparing them
    // shows no change; what the player has gained is only in the rewards list.
    reward->previousProfileState = reward->newProfileState = player::PlayerProfileSnapshot(user);
    backend::NetworkParser::ParseBackendRewardResult(result, user, reward->rewards);
    GetSignal<player::UserModificationReceivedSignal>().Dispatch(reward);
    if (reward->rewards.empty()) return;
    const auto dialog = std::make_shared<meta::RewardsDialogContext>();
    dialog->introFactory = std::make_shared<meta::SimpleRewardIntroFactory>(meta::ERewardIntroType::Default);
    // The reward is already known, so the promise is resolved before the dialog is scheduled.
    dialog->rewardPromise.Resolve(reward);
    GetService<meta::MenuActionService>()->ScheduleAction(
        meta::OpenDialogMenuAction::Create<meta::RewardsDialog>(dialog));
}

static void StoreMatches(const BackendLoginResponse& answer) {
    const auto replays = GetService<replays::ReplayStorageService>();
    replays->SetPopularMatches(Answers::HandleBackendMatchList(answer.popularMatches));
    replays->EnqueueRecentMatches(Answers::HandleBackendMatchList(answer.recentMatches));
    replays->AddFriendMatches(Answers::HandleBackendMatchList(answer.friendMatches));
}

void ApplyLoginAnswer(const BackendLoginResponse& answer, player::GameState& gameState) {
    RequireUser(answer.user);
    player::User& user = *gameState.User();
    ConfigHandler::HandleConfigs(answer.clientConfigs);
    user.playerTag = answer.user.tag;
    GetService<player::UserStorageService>()->Load();  // holds choices that the backend does not know yet
    ApplyUser(answer, user);
    // Without a list in the answer, the cached search result stays. An empty list does replace it.
    if (answer.clanList) {
        GetService<social::ClanService>()->SetCachedSearchResult(Answers::HandleBackendClanList(*answer.clanList));
    }
    ApplyTranslations(answer.dynamicLocalisations);
    const auto events = GetService<meta::EventService>();
    events->UpdateEventList(events->RegisterCompleteUpdate(), answer.eventList);
    AskForSeasonRewards(user);

    // Set before the signals, so that a listener that asks for IsProfileLoaded gets true. From now
    // on, Login::Start answers a different stored player id with the restart popup.
    gameState.SetProfileLoaded();
    GetSignal<player::UserLoadedSignal>().Dispatch(user);
    GetSignal<player::UserUpdatedSignal>().Dispatch(user);
    AnswerLog().LogInfo("Finished loading user (Name: {0} - Tag: {1})", user.PlayerName(), user.playerTag);

    GetSignal<player::UpdateGameServicesIdSignal>().Dispatch();
    GetSignal<player::UpdateDefaultPlayerNameSignal>().Dispatch();
    if (answer.userModificationResult) AnnounceModification(answer.userModificationResult->rewards, user);
    StoreMatches(answer);
    GetService<UserMessageService>()->OnReceivedNewMessages(answer.messages);
}

}
