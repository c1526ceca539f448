#pragma once

#include <exception>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "core/messaging/global_context.h"
#include "ui/dialogs/popup.h"

namespace quintara::backend {
class BackendException;
}

namespace quintara::app {

// An error that is shown to players. They also see its number, which they can tell the support.
struct GameErrorCode {
    int numericValue;
    const char *header, *description;  // keys of the texts

    std::string Code() const { return "#" + std::to_string(numericValue); }
};

namespace ErrorCodes {

inline constexpr GameErrorCode Default{255, "label_ex_general_header", "label_ex_general_description"},
    NoConnection{256, "label_ex_no_internet_header", "label_ex_no_internet_description"},
    BackendTimeout{257, "label_ex_backend_timeout_header", "label_ex_backend_timeout_description"},
    OutOfSync{258, "label_ex_general_header", "label_ex_general_description"},
    MultipleDevices{259, "label_ex_multipleDevices_header", "label_ex_multipleDevices_description"},
    NoMatchServerConnection{260, "label_ex_general_header", "label_ex_no_matchserver_connection"},
    SearchEnded{260, "label_ex_searchEnded_header", "label_ex_searchEnded_description"},
    UpdateRequired{261, "label_ex_update_header", "label_ex_update_description"},
    ServerNotReachable{262, "label_ex_no_internet_header", "label_ex_no_internet_description"},
    InvalidIpAdress{263, "label_ex_no_internet_header", "label_ex_no_internet_description"},
    FriendmatchTimeout{267, "label_ex_general_header", "label_ex_friendmatch_timeout_description"},
    NoBillingaccount{268, "label_ex_general_header", "label_ex_no_billing_account_description"},
    NegativeCurrencies{269, "label_ex_negative_currencies_header", "label_ex_negative_currencies_description"},
    ShopNotInitialized{270, "label_ex_no_internet_header", "label_ex_shop_not_initialized_description"},
    BackendError{271, "label_ex_general_header", "label_ex_general_description"},
    Exception{272, "label_ex_general_header", "label_ex_general_description"},
    UnknownBackendError{273, "label_ex_general_header", "label_ex_general_description"},
    Banned{274, "label_header_bannedPopUp", "label_message_bannedPopUp"},
    Forbidden{275, "label_ex_general_header", "label_ex_general_description"},
    NotYetReady{276, "label_ex_general_header", "label_ex_general_description"},
    NotFound{277, "label_ex_general_header", "label_ex_general_description"},
    UnusableData{278, "label_ex_unusableData_header", "label_ex_unusableData_description"};

}

// A failure that leads to a reload has come during a match. Its handler is called in the menu.
class FailureInMatchSignal : public engine::Signal<engine::Callback<>> {};

// Shows failures to the player in popups.
class ErrorService : public core::IService {
public:
    ErrorService();

    // Handles the failure of a request. After some failures the game just restarts, after most the player has to reload
    // it. If the request never reached the server, he can go on from the menu, unless `needsReload` is set.
    void HandleBackendError(const std::exception& exception, bool needsReload = false);

    // Also logs the exception: as an exception, which is reported, or as a warning.
    void ShowError(const GameErrorCode& code, const std::exception& exception, bool logException = false,
                   bool requiresReload = true);
    // With `requiresReload` the player can only restart the game, otherwise only continue.
    void ShowError(const GameErrorCode& code, bool requiresReload);
    void ShowError(const GameErrorCode& code, std::vector<ui::PopUpDialogButtonVO> buttons);  // without buttons: OK

    void ShowUpdateRequiredPopup(const std::exception& exception);
    void ShowBannedPopup();

private:
    void HandleRefusal(const backend::BackendException& exception);
    void HandleFailure(const backend::BackendException& exception);
    void ShowUnusableDataPopup(const backend::BackendException& exception);
    void ReloadOnce(const GameErrorCode& code);

    bool hasReloaded = false;  // since the last login
};

// The failure handler of most promises. It shows the error, except for the exception classes in `ToldBefore`, about
// which the player has already been told.
//
//     clanService->searchHandler.SearchClans(filter, true)
//         .Done(onFound, app::ShowErrorUnless<backend::NoInternetException>(app::ErrorCodes::Default));
template<class... ToldBefore> auto ShowErrorUnless(const GameErrorCode& code, bool requiresReload = false) {
    return [code, requiresReload](const std::exception& failure) {
        if ((dynamic_cast<const ToldBefore*>(&failure) || ...)) return;
        core::GlobalContext::GetService<ErrorService>()->ShowError(code, failure, true, requiresReload);
    };
}

}
