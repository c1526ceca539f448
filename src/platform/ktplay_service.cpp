/*
 * Passes events between the community window's controller and the game's signals and services. The
 * constructor subscribes to both sides. From then on the controller's callbacks update the
 * remembered flags and the opening time and go out as signals, while the loaded user, a changed
 * language and a new player name travel the other way into the controller. The login waits until a
 * user is loaded; the language and the name are sent once the controller reports that login.
 */
#include "platform/ktplay_service.h"

#include <utility>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/world.h"
#include "meta/notifications/notification_service.h"
#include "player/account_signals.h"
#include "player/game_state.h"
#include "player/shared/player_status.h"
#include "ui/localization/localization_service.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::platform {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

static core::IBrendixLogger& CommunityLog() { return core::Logger<KTplayService>(); }

static void RemoveBadges() {
    for (const auto badge :
         {meta::ENotificationEvents::KTPlayActivity, meta::ENotificationEvents::KTPlayActivity_Tab}) {
        GetService<meta::NotificationService>()->RemoveNotificationsOfEvent(badge);
    }
}

// Callers add badges only after removing the old ones or when the activity flag has just turned
// true.
static void AddBadges() {
    for (const auto badge :
         {meta::ENotificationEvents::KTPlayActivity_Tab, meta::ENotificationEvents::KTPlayActivity}) {
        GetService<meta::NotificationService>()->AddNotification(badge, 0);
    }
}

KTplayService::KTplayService(std::shared_ptr<IKTplayController> newController) : controller(std::move(newController)) {
    using S = KTplayService;
    controller->OnLoginStatusChanged.Add(Bind<&S::OnLoginStatusChanged>(this));
    controller->OnAvailabilityChanged.Add(Bind<&S::OnAvailabilityChanged>(this));
    controller->OnStartSound.Add(Bind<&S::OnStartSound>(this));
    controller->OnStopSound.Add(Bind<&S::OnStopSound>(this));
    controller->OnActivityStatusChanged.Add(Bind<&S::OnActivityStatusChanged>(this));
    controller->OnViewAppeared.Add(Bind<&S::OnOpened>(this));
    controller->OnViewDisappeared.Add(Bind<&S::OnClosed>(this));
    controller->SetNotificationEnabled(false);  // the game shows badges instead
    // Heard once only, so the login below runs for the first loaded user and not again on a later
    // load.
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(Bind<&S::OnUserLoaded>(this));
    GetSignal<ui::LanguageChangedSignal>().AddListener(Bind<&S::UpdateLanguage>(this));
    GetSignal<player::PlayerNameUpdatedSignal>().AddListener(Bind<&S::OnNameUpdated>(this));
}

// The badges go, but hasNewActivity keeps its value. While it is true, another report of true
// changes nothing, so new badges need a report of false first and then one of true.
void KTplayService::Show() {
    CommunityLog().LogDebug("Opening KTplay.");
    RemoveBadges();
    controller->Show();
}

void KTplayService::Dispose() {
    using S = KTplayService;
    controller->OnStartSound.Remove(Bind<&S::OnStartSound>(this));
    controller->OnStopSound.Remove(Bind<&S::OnStopSound>(this));
    controller->OnActivityStatusChanged.Remove(Bind<&S::OnActivityStatusChanged>(this));
}

// The stored badges have only been loaded now, so those of an earlier run are removed here.
void KTplayService::OnUserLoaded(const player::User& user) {
    CommunityLog().LogDebug("Initializing KTplay");
    RemoveBadges();
    // The controller can report news before the user is loaded. Badges added at that time were
    // just removed with the old ones, so the remembered flag brings them back.
    if (hasNewActivity) AddBadges();
    controller->Login(user.playerId.id);
}

void KTplayService::OnLoginStatusChanged(bool isLoggedIn) {
    GetSignal<KTplayLoginStatusChangedSignal>().Dispatch(isLoggedIn);
    // A logout is only announced. After a login the language and name are sent again, because a
    // name set before the login had no effect.
    if (!isLoggedIn) return;
    UpdateLanguage();
    controller->SetPlayerName(player::LocalUser().PlayerName());
}

void KTplayService::UpdateLanguage() {
    if (!controller->IsEnabled()) return CommunityLog().LogDebug("KTplay disabled. Will not update language.");
    const auto* const language = GetService<ui::LocalizationService>()->GetCurrentLanguage();
    // An empty code marks a language the community has no translation for, so the controller keeps
    // the language it had. A code that is present can still be refused, which is only logged.
    if (language->ktPlayLocaCode.empty()) {
        return CommunityLog().LogDebug("Language {0} is not supported.", language->languageName);
    }
    const bool isSet = controller->SetLanguage(language->ktPlayLocaCode);
    CommunityLog().LogDebug(isSet ? "Set KTPlay language to {0}" : "Could not set KTPlay language to {0}",
                            language->languageName);
}

void KTplayService::OnAvailabilityChanged(bool value) {
    // Stores the new value and compares the old one in a single step. The flag starts as false, so
    // a first report of false ends here, while a first report of true goes on. Listeners of the
    // signal already see the new value in IsAvailable.
    if (std::exchange(isAvailable, value) == value) return;
    CommunityLog().LogDebug("KTplay availability changed to {0}", value);
    GetSignal<KTplayAvailabilityChangedSignal>().Dispatch(value);
}

void KTplayService::OnActivityStatusChanged(bool value) {
    // Only a real change passes, so repeated reports of true do not add the badges again.
    if (std::exchange(hasNewActivity, value) == value) return;
    CommunityLog().LogDebug("Activity status changed. HasNew: {0}", value);
    value ? AddBadges() : RemoveBadges();
    GetSignal<KTplayActivityStatusChangedSignal>().Dispatch(value);
}

void KTplayService::OnOpened() {
    CommunityLog().LogDebug("KTplay window opened.");
    openedAt = engine::The<engine::Clock>().SecondsSinceStart();
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(player::KTplayPlayerStatus::Instance());
    GetSignal<KTplayOpenedSignal>().Dispatch();
}

void KTplayService::OnClosed() {
    // Taking the opening time also clears it, so a second closing event, or one without an
    // opening, sends neither a status nor a signal. A window opened at 120 s and closed at 165.5 s
    // is reported as 45.5 s.
    const auto opened = std::exchange(openedAt, std::nullopt);
    if (!opened) return;
    CommunityLog().LogDebug("KTplay window closed.");
    const double seconds = engine::The<engine::Clock>().SecondsSinceStart() - *opened;
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(player::MenuPlayerStatus::Instance());
    GetSignal<KTplayClosedSignal>().Dispatch(engine::TimeSpan::FromSeconds(seconds));
}

// The game's own audio is off between the start and stop events of the community's sound. Both
// calls pass this service as the one that asks.
void KTplayService::OnStartSound() {
    CommunityLog().LogDebug("Sound started.");
    GetService<ui::AudioPlayerService>()->SetAudioEnabled(*this, false);
}
void KTplayService::OnStopSound() {
    CommunityLog().LogDebug("Sound stopped.");
    GetService<ui::AudioPlayerService>()->SetAudioEnabled(*this, true);
}

}
