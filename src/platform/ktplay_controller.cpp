/*
 * Connects the game to a community overlay, with one controller for the real SDK and one that
 * imitates it in the editor. The real controller first routes the SDK's events into its own
 * listener lists, then starts the SDK and passes later calls straight on. The editor controller
 * keeps its own flags for the dialog, the sound and the availability, and raises the same events
 * itself, so listeners need not know which of the two is in use.
 */
#include "platform/ktplay_controller.h"

#include <utility>

#include "core/logging/log_manager.h"
#include "engine/world.h"
#include "sdk/community.h"
#include "ui/dialogs/popup.h"

namespace quintara::platform {

using Failure = std::optional<sdk::ServiceError>;

static core::IBrendixLogger& OverlayLog() { return core::Logger<IKTplayController>(); }
static sdk::Community& Community() { return engine::The<sdk::Community>(); }

KTplayController::KTplayController() {
    // Builds a forwarder for any of the lists. The generic arguments let it serve events with and
    // without a value, and the list is captured by reference, so listeners added later are called
    // too.
    const auto forward = [this](auto& list) { return engine::Bind(this, [&list](auto... value) { list(value...); }); };
    Community().onAppeared = forward(OnViewAppeared);
    Community().onDisappeared = forward(OnViewDisappeared);
    Community().onSoundStarted = forward(OnStartSound);
    Community().onSoundStopped = forward(OnStopSound);
    Community().onActivityChanged = forward(OnActivityStatusChanged);
    Community().onAvailabilityChanged = forward(OnAvailabilityChanged);
    Community().onLoginStatusChanged = forward(OnLoginStatusChanged);
    // Comes last, so that events raised during the start already reach the lists.
    Community().Start();
}

bool KTplayController::IsEnabled() const { return Community().IsEnabled(); }
bool KTplayController::IsShowing() const { return Community().IsShowing(); }
bool KTplayController::IsLoggedIn() const { return Community().IsLoggedIn(); }

// The result is only logged here. Callers learn of a change through OnLoginStatusChanged or
// IsLoggedIn.
void KTplayController::Login(const std::string& userId) {
    Community().Login(userId, [](const Failure& error) {
        // An empty optional means success.
        if (error) {
            return OverlayLog().LogError("Error occured while logging in: {0} - {1}", error->code, error->description);
        }
        OverlayLog().LogDebug("Logged in successfully.");
    });
}

void KTplayController::SetPlayerName(const std::string& playerName) {
    // A name set while logged out is dropped, not kept for later, so the caller has to set it
    // again after the login.
    if (!IsLoggedIn()) return;
    Community().SetName(playerName, [](const Failure& error) {
        if (error) {
            return OverlayLog().LogError("Error while updating KTPlay profile {0} {1}", error->code,
                                         error->description);
        }
        OverlayLog().LogDebug("Update KTplay user name: {0}!", true);
    });
}

bool KTplayController::SetLanguage(const std::string& code) { return Community().SetLanguage(code); }
void KTplayController::SetNotificationEnabled(bool isEnabled) { Community().opensForNews = isEnabled; }
void KTplayController::Show() { Community().Show(); }
void KTplayController::Hide() { Community().Dismiss(); }

void EditorKTplayController::Describe(engine::Description<EditorKTplayController>& d) {
    using D = EditorKTplayController;
    // The names given as strings are separate from the method names, so renaming a method does not
    // change them.
    d.Base<Component>()
        .Fields<&D::languageUpdateValid>()
        .Call<&D::EnableKTPlay>("EnableKTPlay")
        .Call<&D::DisableKTPlay>("DisableKTPlay")
        .Call<&D::ShowNewActivity>("ShowNewActivity")
        .Call<&D::RemoveActivity>("RemoveActivity")
        .Call<&D::StartSound>("StartSound")
        .Call<&D::StopSound>("StopSound");
}

// Only logs: no login state changes and no event is raised.
void EditorKTplayController::Login(const std::string& userId) {
    OverlayLog().LogInfo("Editor KTplay initialize for {0}", userId);
}

// Returns the configured value whatever the code is, so that both outcomes can be tried in the
// editor.
bool EditorKTplayController::SetLanguage(const std::string&) {
    OverlayLog().LogInfo("KTplay not available in editor. Faking set with return value = {0}", languageUpdateValid);
    return languageUpdateValid;
}

void EditorKTplayController::SetNotificationEnabled(bool isEnabled) {
    OverlayLog().LogInfo("KT play notifications changed. Enabled = {0}", isEnabled);
}

void EditorKTplayController::SetPlayerName(const std::string& playerName) {
    OverlayLog().LogInfo("Player name changed to {0}", playerName);
}

void EditorKTplayController::Show() {
    // Sets the flag and tests its old value in one step. A second call while the dialog is open
    // only warns, so OnViewAppeared is raised once per opening.
    if (std::exchange(isDialogOpen, true)) return OverlayLog().LogWarning("Already open.");
    OverlayLog().LogInfo("Opened KT dummy.");
    const auto popup = std::make_shared<ui::PopUpDialogContext>("KTplay-Dummy");
    popup->headerText = ui::FixedLocalizedText("KT Play Dummy");
    popup->messageText = ui::FixedLocalizedText("THis is the KT play dummy dialog");
    // The button leads to the same method as Hide, so both ways of closing reset the flag and
    // raise OnViewDisappeared.
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok, engine::Bind<&EditorKTplayController::OnDialogClosed>(this));
    ui::OpenDialog(popup);
    OnViewAppeared();
}

void EditorKTplayController::Hide() {
    // Without this check, OnViewDisappeared would be raised for a view that never appeared.
    if (!isDialogOpen) return;
    ui::CloseDialog<ui::PopupDialog>();
    OnDialogClosed();
}

void EditorKTplayController::OnDialogClosed() {
    OverlayLog().LogInfo("Dialog closed.");
    // Cleared before the event, so that a listener can call Show again at once without running
    // into the warning.
    isDialogOpen = false;
    OnViewDisappeared();
}

void EditorKTplayController::SetAvailable(bool value) {
    // The exchange returns the old value, so the event is raised only on a change: false to true
    // raises it with true, true to true does nothing. The new value is stored before the listeners
    // run.
    if (std::exchange(isAvailable, value) != value) OnAvailabilityChanged(value);
}

// Keeps no state, unlike the sound methods: repeated calls raise the event each time.
void EditorKTplayController::ShowNewActivity() {
    OverlayLog().LogInfo("Show new activity");
    OnActivityStatusChanged(true);
}

void EditorKTplayController::RemoveActivity() {
    OverlayLog().LogInfo("Remove activity");
    OnActivityStatusChanged(false);
}

void EditorKTplayController::StartSound() {
    // The flag keeps starts and stops paired: listeners never get two OnStartSound events from
    // here without a stop between them.
    if (std::exchange(isSoundRunning, true)) return OverlayLog().LogWarning("Already playing sound.");
    OverlayLog().LogInfo("Starting KTplay sound.");
    OnStartSound();
}

void EditorKTplayController::StopSound() {
    // The old value tells whether a sound was running. If not, the flag stays false and no stop
    // event is raised.
    if (!std::exchange(isSoundRunning, false)) return OverlayLog().LogWarning("No sound playing.");
    OverlayLog().LogInfo("Stopping KTplay sound.");
    OnStopSound();
}

}
