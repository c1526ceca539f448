/*
 * Carries out changes to the local player: active hero, name, platform link, game state and area.
 * The commands work on the shared user from player::LocalUser and announce results through
 * signals, which also trigger the local save. Hero choices are kept in UnsavedChoices until they
 * are reported, so a timer, a move to the background or a user update can each send them. A name,
 * by contrast, is announced only after the backend has accepted it or a later query shows that it
 * has changed.
 */
#include "account/local_player_commands.h"

#include "app/context/application_signals.h"
#include "app/services/error_service.h"
#include "backend/requests/account_requests.h"
#include "backend/requests/settings_requests.h"
#include "backend/requests/unsaved_choices.h"
#include "backend/requests/user_updates.h"
#include "core/logging/log_manager.h"
#include "match/bots/bot_definition_service.h"
#include "platform/game_services_plugin.h"
#include "player/account_signals.h"
#include "player/area_signals.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/shared/player_name_helper.h"

namespace quintara::account {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

// Takes the first unlocked hero in storage order, or null if all are locked. The storage keeps
// ownership.
static player::Hero* FirstUnlockedHero(const player::HeroStorage& storage) {
    for (const auto& hero : storage.GetHeroes()) {
        if (!hero->IsLocked()) return hero.get();
    }
    return nullptr;
}

SetLocalPlayerCharacterCommand::SetLocalPlayerCharacterCommand() {
    GetSignal<app::GameToBackgroundSignal>().AddListener(Bind<&SetLocalPlayerCharacterCommand::ReportActiveHero>(this));
    // A user update shows that the backend is answering, so a choice whose request failed gets
    // another try. Without a waiting choice, ReportSoon does nothing.
    GetSignal<player::UserUpdatedSignal>().AddListener(Bind(this, [this](const player::User&) { ReportSoon(); }));
}

void SetLocalPlayerCharacterCommand::Execute(player::Hero* hero) {
    player::HeroStorage& storage = player::LocalUser().heroStorage;
    // Null asks for a default hero. If none is unlocked, or the hero is active already, the
    // command ends without a save, a signal or a request.
    if (!hero) hero = FirstUnlockedHero(storage);
    if (!hero || hero == storage.ActiveHero()) return;
    if (!storage.HasHeroUnlocked(hero->Definition().Id())) {
        return engine::Log::Warning("[SetLocalPlayerCharacterCommand] Tried to set character that is not unlocked!");
    }
    storage.SetActiveHero(hero->Definition().Id());
    GetSignal<player::SaveLocalPlayerDataSignal>().Dispatch();
    GetSignal<player::ActiveHeroChangedSignal>().Dispatch();
    // This must precede ReportSoon, which starts no timer unless it finds a stored choice.
    backend::UnsavedChoices::Store(backend::UnsavedChoices::activeHero, {hero->Definition().Id()});
    ReportSoon();
}

void SetLocalPlayerCharacterCommand::ReportSoon() {
    // A running timer is not restarted. Choices at 0, 1 and 2 seconds give one request at 3
    // seconds, and it carries the last hero because the id is read only when sending.
    if (reportTimer || !backend::UnsavedChoices::Contain(backend::UnsavedChoices::activeHero)) return;
    reportTimer = GetService<app::TimerService>()->AddTimer(
        Bind<&SetLocalPlayerCharacterCommand::ReportActiveHero>(this), SAVE_INTERVAL);
}

void SetLocalPlayerCharacterCommand::ReportActiveHero() {
    // The handle is emptied before the check below, so a later choice can start a new timer even
    // if there is nothing to send now. When the game goes to the background, this also cancels a
    // timer that is still running.
    GetService<app::TimerService>()->RemoveTimer(std::exchange(reportTimer, {}));
    if (!backend::UnsavedChoices::Contain(backend::UnsavedChoices::activeHero)) return;
    backend::SetSelectedHeroBackendRequest::SendRequest(player::LocalUser().ActiveHero().id, false);
}

// The backend's name for a player who has none yet.
static constexpr const char* defaultPlayerName = "You";

static void ShowNameFailure(const char* message, const char* header = "label_header_setPlayerName") {
    ui::ShowNotice("SetPlayerCommand-Failed", ui::LocalizedText(header), ui::LocalizedText(message));
}

static void ExplainNameFailure(const std::exception& failure) {
    using enum backend::EBackendErrorCode;
    const auto* const answer = dynamic_cast<const backend::BackendException*>(&failure);
    // An exception of another type makes the cast yield null and is left to the switch below,
    // whose default calls the name invalid.
    if (answer && !answer->HasBackendErrorCode()) {  // the error has nothing to do with the name
        const auto& code = answer->WasNeverSent() ? app::ErrorCodes::NoConnection : app::ErrorCodes::BackendTimeout;
        return ShowNameFailure(code.description, code.header);
    }
    switch (backend::BackendException::GetErrorCode(failure)) {
        case NoTokensLeft:
            return ShowNameFailure("label_noRenamingToken_popUpMessage");
        case TimedOut:
            return ShowNameFailure(app::ErrorCodes::BackendTimeout.description);
        case InvalidCharacters:
            return ShowNameFailure("label_invalidPlayerName_INVALID_CHARS");
        default:
            return ShowNameFailure("label_invalidPlayerName");
    }
}

void SetPlayerNameCommand::Execute(const std::string& newPlayerName, bool isUserRequest) {
    // Names set by the game itself skip both checks, and their failures are not shown to the
    // player.
    if (isUserRequest && !player::PlayerNameHelper::IsPlayerNameValid(newPlayerName)) {
        return ShowNameFailure("label_invalidPlayerName");
    }
    // The next login would replace this name, and the player could not change it again.
    if (isUserRequest && newPlayerName == defaultPlayerName) return ShowNameFailure("label_defaultPlayerName_chosen");
    // The old name is captured before the request, because the user may hold the new one by the
    // time the answer arrives.
    const auto onAccepted = [isUserRequest, oldName = player::LocalUser().PlayerName()](const std::string& name) {
        GetSignal<player::PlayerNameUpdatedSignal>().Dispatch(isUserRequest, oldName, name);
        GetSignal<player::SaveLocalPlayerDataSignal>().Dispatch();
    };
    // If an answer was lost, the player has his new name all the same.
    const auto onFailure = [isUserRequest, onAccepted](const std::exception& failure) {
        if (isUserRequest) ExplainNameFailure(failure);
        const std::string shownName = player::LocalUser().PlayerName();
        // Fetches the user again and compares names. If "Fox" was shown and the user is now
        // "Wolf", the change is announced and saved as if it had been accepted directly; if the
        // name is still "Fox", nothing more happens.
        backend::SendForUser(backend::routes.getUser, {}, {.onFailure = backend::EFailureHandler::Warn})
            .Done([onAccepted, shownName] {
                const std::string name = player::LocalUser().PlayerName();
                if (name != shownName) onAccepted(name);
            });
    };
    backend::SetUserNameBackendRequest::SendRequest(newPlayerName, isUserRequest, backend::EFailureHandler::Warn)
        .Done(onAccepted, onFailure);
}

// The backend would refuse an invalid name, and leave the player without one.
static void TakeNameOrFallback(const std::string& name) {
    const bool isUsable = player::PlayerNameHelper::IsPlayerNameValid(name);
    // The false marks this as no request of the player, so SetPlayerNameCommand reports no error
    // to him.
    GetSignal<player::SetPlayerNameSignal>().Dispatch(
        isUsable ? name : GetService<match::BotDefintionService>()->GetFallbackName(), false);
}

void UpdateDefaultPlayerNameCommand::Execute() {
    if (player::LocalUser().PlayerName() != defaultPlayerName) return;
    // The platform name is read only after the login has succeeded. A failed login goes through
    // the same function to reach the generated name.
    GetService<platform::IGameServices>()->LoginToGameServices(false).Done(
        [] { TakeNameOrFallback(GetService<platform::IGameServices>()->UserName()); },
        [](const std::exception&) { TakeNameOrFallback(""); });
}

// The member pointer selects which id of the account is checked and filled, so both platforms
// share this code.
static void LinkPlatformAccount(const char* platformName, const char* accountType,
                                std::string player::UserAccount::*id) {
    core::Logger<"GameServicesId">().LogDebug("Checking {0} ID!", platformName);
    if (!(player::LocalUser().account.*id).empty()) return;
    // Copies its captures, since it runs after the login, when the parameters no longer exist.
    const auto link = [=] {
        const auto services = GetService<platform::IGameServices>();
        if (services->UserId().empty()) return;
        core::Logger<"GameServicesId">().LogDebug("Updating {0} ID!", platformName);
        // The id is set before the request goes out, so another run stops at the check above while
        // this user data is in place.
        player::LocalUser().account.*id = services->UserId();
        backend::UpdateUserAccountBackendRequest::SendRequest(accountType, services->Proof(), false);
    };
    // A failed login is ignored and leaves the account unlinked, so the next run of the command
    // tries again.
    GetService<platform::IGameServices>()->LoginToGameServices(false).Done(link, [](const std::exception&) {});
}

void UpdateGooglePlayGamesIdCommand::Execute() {
    LinkPlatformAccount("PlayGames", "googleId", &player::UserAccount::googleId);
}
void UpdateGameCenterIdCommand::Execute() { LinkPlatformAccount("GameCenter", "gcId", &player::UserAccount::appleId); }

void UpdateGameStateCommand::Execute(player::EGameStates newState) {
    if (newState == gameState->State()) return;
    core::Logger<UpdateGameStateCommand>().LogInfo("Game state updated: {0}", engine::EnumName(newState));
    // The state is set before the signal, so listeners already read the new one.
    gameState->SetState(newState);
    GetSignal<player::GameStateUpdatedSignal>().Dispatch();
}

void CheckAreaUnlock(int previousAreaId, int newAreaId) {
    if (newAreaId == previousAreaId) return;
    const player::AreaDefinition* const area = player::Database().GetAreaDefinition(newAreaId);
    // An id without a definition raises no signal. The index, not the id, tells whether this is
    // the first area.
    if (area && area->areaIndex >= 1) GetSignal<player::AreaUnlockedSignal>().Dispatch(newAreaId);
}

}
