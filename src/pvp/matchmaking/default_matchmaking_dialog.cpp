/*
 * Runs the search for an opponent while the dialog is open and hands the result to the match
 * loader. A matchmaking controller does the searching; the dialog subscribes to its state, shows
 * that in the intro, and receives exactly the outcomes finished, aborted or failed. An abort can
 * lead to a second search for a strong bot, and a failure to an offline match. The pointer to the
 * current controller marks a search in progress: each outcome clears it first, and closing the
 * dialog abandons the search only if it is still set.
 */
#include "pvp/matchmaking/default_matchmaking_dialog.h"

#include "app/services/error_service.h"
#include "backend/requests/match_requests.h"
#include "core/logging/log_manager.h"
#include "engine/leftovers.h"
#include "match/bots/bot_definition_service.h"
#include "player/game_state.h"
#include "player/shared/player_status.h"
#include "pvp/match/network_modules.h"
#include "pvp/matchmaking/local_controllers.h"
#include "pvp/matchmaking/matchmaking_intro_controller.h"
#include "pvp/matchmaking/search_controller.h"
#include "ui/dialogs/notification_signals.h"
#include "ui/sound/sound_access.h"

namespace quintara::pvp {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using match::EMatchTypes;
using match::GameModeBuilder;
using Dialog = DefaultMatchmakingDialog;
using EAbort = EMatchmakingAbortedReason;

namespace {

constexpr float circleSoundInterval = 1.5f;  // in seconds; the same as the pulse of the rings in the intros
// In seconds. It is both the pause before the strong bot's search and the interval at which
// StartStrongBotMatch tries again.
constexpr float strongBotDelay = 0.5f;

// The type is PvPMatch for the strong bot's mode as well; there, only the controller is created
// with BotMatch.
std::shared_ptr<const match::GameMode> BuildRankedMode(const match::GameModeDefinition& definition) {
    return GameModeBuilder(definition.Id(), EMatchTypes::PvPMatch).With(definition).Build();
}

std::shared_ptr<IMatchmakingController> CreatePlayButtonController() {
    const player::Hero* const hero = player::LocalUser().heroStorage.ActiveHero();
    // Without an active hero, or with one of rank 1, the player meets a bot; from rank 2 on, a
    // person is searched for.
    const bool isBeginner = !hero || hero->Rank() == 1;
    return std::make_shared<AQntMatchmakingController>(isBeginner ? EMatchTypes::BotMatch : EMatchTypes::PvPMatch);
}

// The player has chosen particular opponents, so these matches never begin against a bot. A bot may only take over
// later.
bool NeedsPerson(const match::GameMode& mode) {
    using enum EMatchTypes;
    return mode.MatchType() == FriendMatch || mode.MatchType() == ClanTrainingMatch || mode.MatchType() == EventMatch;
}

}

void Dialog::Describe(engine::Description<Dialog>& d) {
    // The audio providers may be absent, so OnOpen tests them before playing.
    d.Base<ADialog>()
        .Fields<&Dialog::defaultGameMode, &Dialog::strongBotGameMode, &Dialog::introController,
                &Dialog::slowConnectionContainer>()
        .OptionalFields<&Dialog::startAudioProvider, &Dialog::circleAudioProvider>();
}

void Dialog::InitializeView() {
    introController->SetCancelCallback(Bind<&Dialog::OnCanceled>(this));
    slowConnectionController = std::make_unique<SlowConnectionController>(*slowConnectionContainer);
}

void Dialog::OnOpen() {
    const player::User& user = player::LocalUser();
    // A negative balance prevents the search. No controller has been set yet, so closing has
    // nothing to abandon.
    if (user.hardCurrency.Amount() < 0 || user.softCurrency.Amount() < 0) {
        GetService<app::ErrorService>()->ShowError(app::ErrorCodes::NegativeCurrencies, false);
        return RequestClose();
    }
    for (const auto type : {ui::ENotificationType::EventPass, ui::ENotificationType::Challenge}) {
        GetSignal<ui::HideIngameNotificationsSignal>().Dispatch(type, false);
    }
    if (startAudioProvider) ui::PlayAny(startAudioProvider);
    if (circleAudioProvider) {
        ui::PlayAny(circleAudioProvider);
        // Repeats the sound played just above, so it is heard at about 0, 1.5 and 3 seconds.
        circleTimer.Repeat(circleSoundInterval, [this] { ui::PlayAny(circleAudioProvider); });
    }
    BeginSearch();
}

void Dialog::BeginSearch() {
    // Without a context, the dialog falls back to its own default mode and a controller chosen by
    // the hero's rank.
    const auto* const shown = GetContext<MatchmakingDialogContext>();
    const auto controller = shown ? shown->matchmakingController : CreatePlayButtonController();
    const auto baseMode = shown ? shown->gameMode : BuildRankedMode(*defaultGameMode);
    // Rebuilds the mode with the same id and type, but with settings that refer to the controller
    // used here. The context's own mode stays unchanged.
    gameMode = GameModeBuilder(baseMode->Id(), baseMode->MatchType())
                   .With(*baseMode)
                   .ReplaceModule<MatchMakingSettingsModule>(std::make_shared<MatchMakingSettingsModule>(controller))
                   .Build();
    introController->SetupIntro(shown ? shown->introFactory.get() : nullptr);
    introController->SetBotMatchAvailable(controller->IsStrongBotMatchAvailable().Value());
    slowConnectionController->Hide(true);
    // Set before Run, because OnAbortableChanged acts only when the new value differs from this
    // one.
    isCancelingEnabled = true;
    Run(controller);
}

void Dialog::Run(std::shared_ptr<IMatchmakingController> newController) {
    // Stored before subscribing and starting, since the callbacks read this member.
    currentMatchmakingController = newController;
    newController->SetGameMode(gameMode);
    newController->IsMatchAbortable().Subscribe(Bind<&Dialog::OnAbortableChanged>(this));
    newController->HasSlowConnection().Subscribe(Bind<&Dialog::OnSlowConnectionChanged>(this));
    newController->IsStrongBotMatchAvailable().Subscribe(Bind<&Dialog::OnStrongBotAvailableChanged>(this));
    newController->StartMatchmaking({.onFinished = Bind<&Dialog::OnMatchmakingFinished>(this),
                                     .onAborted = Bind<&Dialog::OnMatchmakingAborted>(this),
                                     .onFailed = Bind<&Dialog::OnMatchmakingFailed>(this)});
}

// Keeps the controller alive, because this is usually called from its callbacks.
void Dialog::Unsubscribe() {
    // Clearing the member first marks the search as over, and makes a second call do nothing.
    const auto controller = std::exchange(currentMatchmakingController, nullptr);
    if (!controller) return;
    // These bindings must match the ones made in Run, or the controller would go on notifying the
    // dialog.
    controller->IsMatchAbortable().Unsubscribe(Bind<&Dialog::OnAbortableChanged>(this));
    controller->HasSlowConnection().Unsubscribe(Bind<&Dialog::OnSlowConnectionChanged>(this));
    controller->IsStrongBotMatchAvailable().Unsubscribe(Bind<&Dialog::OnStrongBotAvailableChanged>(this));
    engine::The<engine::Leftovers>().Keep(controller);
}

void Dialog::SetCancelingEnabled(bool isEnabled) {
    isCancelingEnabled = isEnabled;
    introController->SetCancelable(isEnabled);
    // The order of the condition matters: StartGame passes false after Unsubscribe, when there is
    // no controller to ask.
    introController->SetBotMatchAvailable(isEnabled &&
                                          currentMatchmakingController->IsStrongBotMatchAvailable() == true);
}

void Dialog::OnAbortableChanged(bool, bool isAbortable) {
    if (isAbortable != isCancelingEnabled) SetCancelingEnabled(isAbortable);
}

void Dialog::OnSlowConnectionChanged(bool, bool isSlow) {
    isSlow ? slowConnectionController->Show() : slowConnectionController->Hide(false);
}

void Dialog::OnStrongBotAvailableChanged(bool wasAvailable, bool isAvailable) {
    // Only the change from unavailable to available is handled; SetCancelingEnabled and OnCanceled
    // hide the offer.
    if (isAvailable && !wasAvailable) introController->SetBotMatchAvailable(true);
}

void Dialog::OnBackButtonPressed() {
    if (InteractionController().IsInteractable()) OnCanceled(EAbort::UserCancelRequested);
}

void Dialog::OnCanceled(EAbort reason) {
    if (!isCancelingEnabled) return;
    introController->SetCancelable(false);
    introController->SetBotMatchAvailable(false);
    // Between the aborted search and the strong bot's search there is no controller that could
    // report an abort, so the dialog gives up directly.
    if (strongBotTimer.IsRunning()) return GiveUp();
    // Only requests the abort. The dialog reacts in OnMatchmakingAborted, with the reason the
    // controller passes.
    if (currentMatchmakingController) currentMatchmakingController->AbortMatchmaking(reason);
}

void Dialog::OnMatchmakingAborted(EAbort reason) {
    Unsubscribe();
    // Every reason except the wish for a strong bot ends the search for good.
    if (reason != EAbort::StrongBotMatchRequested) return GiveUp();
    strongBotTimer.Start(strongBotDelay, Bind<&Dialog::StartStrongBotMatch>(this));
}

void Dialog::StartStrongBotMatch() {
    // While the dialog isn't interactable, the start is put off by another half second, as often
    // as needed.
    if (!InteractionController().IsInteractable()) {
        return strongBotTimer.Start(strongBotDelay, Bind<&Dialog::StartStrongBotMatch>(this));
    }
    gameMode = BuildRankedMode(*strongBotGameMode);
    isCancelingEnabled = true;
    Run(std::make_shared<AQntMatchmakingController>(EMatchTypes::BotMatch));
}

// With a context, its original mode is loaded and not the copy made in BeginSearch.
std::shared_ptr<const match::GameMode> Dialog::GameModeToLoad() const {
    const auto* const shown = GetContext<MatchmakingDialogContext>();
    return shown ? shown->gameMode : gameMode;
}

void Dialog::OnMatchmakingFinished(const MatchPlayers& players, std::shared_ptr<match::BotConfig> botConfig) {
    // Unsubscribing first keeps OnClose from abandoning a search that has already succeeded.
    Unsubscribe();
    StartGame({.gameMode = GameModeToLoad(), .players = players, .botConfig = std::move(botConfig)});
}

void Dialog::OnMatchmakingFailed() {
    Unsubscribe();
    const auto mode = GameModeToLoad();
    const bool neededPerson = NeedsPerson(*mode);
    // An offline match replaces the failed search only if the mode doesn't need a person, can be
    // played offline, and the user may play one. Otherwise the dialog closes with an error.
    if (neededPerson || !CanPlayOffline(*mode) || !player::LocalUser().CanPerformOfflineMatch()) {
        GiveUp();
        using namespace app::ErrorCodes;
        return GetService<app::ErrorService>()->ShowError(neededPerson ? SearchEnded : NoMatchServerConnection, false);
    }
    const auto bots = GetService<match::BotDefintionService>();
    const bool isBoss = mode->MatchType() == EMatchTypes::BossMatch;
    // The bot is passed as the opponent, with the local player as the only other side.
    StartGame({.gameMode = BuildOfflineGameMode(mode),
               .players = LocalPlayerAlone(),
               .botConfig = isBoss ? bots->CreateBossBotConfig()
                                   : bots->CreateBotConfig(player::UserProfile(player::LocalUser()), 0)});
}

// The dialog stays open until the match loader unloads its scene.
void Dialog::StartGame(MatchLoadParameters parameters) {
    core::Logger<Dialog>().LogDebug("Starting game.");
    SetCancelingEnabled(false);
    circleTimer.Stop();
    // The callback owns the parameters, because the intro may call it after this method has
    // returned.
    introController->StartMatch([parameters = std::move(parameters)] {
        core::Logger<Dialog>().LogDebug("Loading game.");
        GetSignal<LoadMatchSignal>().Dispatch(parameters);
    });
}

// Resets the online status and tells the backend that the search is over. OnClose calls this too,
// hence the check before closing.
void Dialog::GiveUp() {
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(player::MenuPlayerStatus::Instance());
    backend::AbortMatchRequest::SendRequest();
    if (IsOpen()) RequestClose();
}

// If something else closes the dialog, the search must end, or else it could lead another player into a match without
// an opponent.
void Dialog::OnClose() {
    introController->DisposeIntro();
    circleTimer.Stop();
    strongBotTimer.Stop();
    slowConnectionController->Hide(true);
    isCancelingEnabled = false;
    // Null if the search has finished, failed or been aborted, so its end isn't reported a second
    // time.
    if (!currentMatchmakingController) return;
    // Must come before Unsubscribe, which clears the pointer.
    currentMatchmakingController->Abandon();
    Unsubscribe();
    GiveUp();
}

}
