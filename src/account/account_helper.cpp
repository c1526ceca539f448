/*
 * Finds the game that belongs to the given platform proofs, offers it to the player and moves the
 * device to it. ShowAccountRestore asks the backend and passes the answer to Offer, whose promise
 * stays open until the dialog is answered. ShowDefaultAccountRestore continues from there with
 * SwitchAccount and, on request, the restart popup, while a rejection only leaves a log line.
 */
#include "account/account_helper.h"

#include "account/login.h"
#include "account/progression_save_dialog.h"
#include "backend/requests/account_requests.h"
#include "core/logging/log_manager.h"
#include "engine/application.h"
#include "player/account_signals.h"
#include "toolbox/storage/preference_store.h"
#include "tutorial/tutorial_level_definition.h"
#include "ui/dialogs/popup.h"

namespace quintara::account::AccountHelper {

// Preferences that belong to the current account, and are deleted when the device switches to another one.
static constexpr const char* accountKeys[] = {tutorial::TUTORIAL_LEVEL_INDEX, "HasCreatedSharingLink",
                                              "tutorial_can_pickup_rewards", "qnt-notifications",
                                              "eventPass_expirationDate"};

static engine::Promise<player::CloudData> Offer(const player::CloudData& found, ECloudServices service) {
    // This runs inside the Then of ShowAccountRestore, so both errors reach its caller as a
    // rejected promise, and no dialog opens.
    if (found.userId.empty()) throw engine::Error("No user found in cloud");
    if (found.userId == player::LocalUser().playerId.id) throw engine::Error("Found only current player!");
    core::Logger<"AccountHelper">().LogDebug("Found user in cloud!");
    const engine::Promise<player::CloudData> choice;
    // The callback keeps its own copies of the promise and the found data, since the answer can
    // come after this function has returned.
    ui::OpenDialog(std::make_shared<ProgressionSaveDialogContext>(found, service, [choice, found](bool isAccepted) {
        isAccepted ? choice.Resolve(found) : choice.Reject(engine::Error("User declined!"));
    }));
    return choice;
}

ECloudServices GetCloudService(const PlatformProofs& proofs) {
    // The first proof in this order wins: with Google and Facebook both present, the result is
    // GooglePlay. Without any proof it is GooglePlay too.
    if (!proofs.google.empty()) return ECloudServices::GooglePlay;
    if (!proofs.apple.empty()) return ECloudServices::GameCenter;
    return proofs.facebook.empty() ? ECloudServices::GooglePlay : ECloudServices::Facebook;
}

engine::Promise<player::CloudData> ShowAccountRestore(const PlatformProofs& proofs) {
    // The service is worked out now and captured by value, because the proofs are only a reference
    // that may be gone when the answer arrives.
    return backend::GetUserByAccountBackendRequest::SendRequest(proofs.google, proofs.apple, proofs.facebook, true,
                                                                backend::EFailureHandler::Default)
        .Then([service = GetCloudService(proofs)](const player::CloudData& found) { return Offer(found, service); });
}

void ShowDefaultAccountRestore(const PlatformProofs& proofs, bool forceQuit) {
    const auto restore = [forceQuit](const player::CloudData& found) {
        // The switch has to come before the popup, whose button quits the application.
        SwitchAccount(found.userId);
        if (forceQuit) ShowRestartPopup();
    };
    ShowAccountRestore(proofs).Done(
        restore, [](const std::exception& reason) { core::Logger<"AccountHelper">().LogInfo("{0}", reason.what()); });
}

void SwitchAccount(const std::string& userId) {
    for (const char* key : accountKeys) core::GlobalContext::GetService<toolbox::ILocalStorageWriter>()->Delete(key);
    core::GlobalContext::GetSignal<player::SavePlayerIdSignal>().Dispatch({userId});  // also saves the deletions
}

void ShowRestartPopup(const char* header, const char* message) {
    const auto popup = std::make_shared<ui::PopUpDialogContext>("AccountHelper-Restart");
    popup->headerText = ui::LocalizedText(header);
    popup->messageText = ui::LocalizedText(message);
    // The running game still uses the old account, so the back button must not lead the player
    // into it again.
    popup->allowBackButton = false;
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok, [] { engine::The<engine::Application>().Quit(); });
    ui::OpenDialog(popup);
}

}
