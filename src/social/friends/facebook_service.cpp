/*
 * Links the player's account to Facebook and brings his friends there into the game. Once the user
 * is loaded, the network is initialized; an existing session or a finished `Login` then leads to
 * `EnterNetwork`, which announces the id and requests the friends. The service does not write to
 * the player's record itself but dispatches signals, and the commands above it update the record
 * and call the backend. `FacebookConfig::Bind` connects the signals to these commands.
 */
#include "social/friends/facebook_service.h"

#include <algorithm>
#include <utility>

#include "account/account_helper.h"
#include "backend/answers/user_parser.h"
#include "backend/network_service.h"
#include "backend/requests/account_requests.h"
#include "backend/requests/social_requests.h"
#include "core/logging/log_manager.h"
#include "core/messaging/bind_signal.h"
#include "player/game_state.h"
#include "ui/dialogs/popup.h"
#include "ui/dialogs/toast.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::Promise;
using sdk::SocialNetwork;

namespace {

core::IBrendixLogger& FacebookLog() { return core::Logger<FacebookService>(); }
SocialNetwork& Network() { return engine::The<SocialNetwork>(); }

// The Facebook label is passed as an argument of the text under `key`, so both are localized.
void ShowLoginToast(const char* key) {
    GetSignal<ui::ShowToastSignal>().Dispatch(
        ui::ToastVO(ui::LocalizedText(key, ui::SharedText(ui::LocalizedText("label_facebook")))));
}

// One signal serves both directions: logged out, it starts a login and reports the outcome in a
// toast; logged in, it only asks, and the logout happens when Ok is pressed.
void FacebookLoginCommand() {
    const auto service = GetService<FacebookService>();
    if (!service->IsLoggedIn()) {
        return service->Login().Done([] { ShowLoginToast("label_options_toast_signin"); },
                                     [](const std::exception& why) {
                                         FacebookLog().LogDebug("{0}", why.what());
                                         ShowLoginToast("label_options_toast_signin_error");
                                     });
    }
    const auto popup = std::make_shared<ui::PopUpDialogContext>("Facebook Logout");
    popup->headerText = ui::LocalizedText("label_facebook");
    popup->messageText = ui::LocalizedText("label_facebookLogout_popUpMessage");
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok, [] { GetService<FacebookService>()->Logout(); });
    popup->AddButton(ui::DefaultPopUpButtonLabels::Cancel);
    ui::OpenDialog(popup);
}

// The account must be linked by `Proof()` first: otherwise the backend refuses the id.
void UpdateFacebookIdCommand(const std::string& id) {
    FacebookLog().LogDebug("Checking Facebook ID! {0}", id);
    // Sent before the comparison below, so listeners such as the connect button hear of the id
    // even when it has not changed.
    GetSignal<FacebookIdUpdatedSignal>().Dispatch(id);
    player::Friend& own = *player::LocalUser().friendObject;
    // The same id is announced at each start with a session, and this keeps it from causing
    // backend requests each time.
    if (own.facebookId == id) return;
    FacebookLog().LogDebug("Updating Facebook ID!");
    own.facebookId = id;
    // After a logout there is no account to prove, but the profile is still sent below so that the
    // backend gets the empty id.
    if (!id.empty()) {
        const std::string proof = GetService<FacebookService>()->Proof();
        backend::UpdateUserAccountBackendRequest::SendRequest("facebookEmail", proof, false);
    }
    backend::UpdatePublicProfileBackendRequest::SendRequest(own, false);
}

void AnnounceBatch(bool isFinished) {
    GetSignal<FriendsBatchingSignal>().Dispatch(isFinished);
    GetSignal<FacebookFriendsRequestedSignal>().Dispatch(isFinished);
}

// Sets the name of each known friend anew, and to empty if his id is not in `list`. Callers must
// therefore pass the whole list, not just the new entries.
void NameFriends(const std::vector<FacebookFriend>& list) {
    for (const auto& known : player::LocalUser().friends.Value()) {
        const auto found = std::ranges::find(list, known->facebookId, &FacebookFriend::id);
        known->facebookName = found == list.end() ? "" : found->name;
    }
}

void UpdateFacebookFriendsCommand(const std::vector<FacebookFriend>& list) {
    NameFriends(list);  // known friends need their names after each start, since these are not stored
    std::vector<std::string> newIds;
    // Keeps only the ids that no friend in the game has yet. With "1", "2" and "3" in the list and
    // a friend who has "2", `newIds` becomes "1" and "3".
    for (const FacebookFriend& each : list) {
        const auto& friends = player::LocalUser().friends.Value();
        if (!std::ranges::count(friends, each.id, &player::Friend::facebookId)) newIds.push_back(each.id);
    }
    FacebookLog().LogDebug("Checking for facebook friends who play the same game. FB-Friends: {0}", list.size());
    // Returns before the batch is announced, so listeners never get a false without a request to
    // follow it.
    if (newIds.empty()) return FacebookLog().LogDebug("No new Facebook friends!");
    AnnounceBatch(false);
    backend::AddFacebookFriendsBackendRequest::SendRequest(newIds, false)
        .Then([](const backend::BackendFriendList& answer) {
            if (!answer.friendList.empty()) {
                backend::NetworkParser::UpdateFriendList(player::LocalUser().friends, answer);
                // Also reaches the listener set in `Init`, which gives the friends just added
                // their Facebook names.
                GetSignal<player::UserUpdatedSignal>().Dispatch(player::LocalUser());
            }
            AnnounceBatch(true);
        })
        .Catch([](const std::exception& failure) {
            FacebookLog().LogError("Failed to update facebook friends, {0}", failure.what());
            // A failed request must end the batch as well, or listeners would go on waiting for
            // the true.
            AnnounceBatch(true);
        });
}

}

void FacebookService::Init() {
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(Bind<&FacebookService::OnUserLoaded>(this));
    // Until the first friends have loaded, the list is empty and `NameFriends` would blank every
    // name, hence the check.
    GetSignal<player::UserUpdatedSignal>().AddListener(Bind(this, [this](const player::User&) {
        if (!friends.empty()) NameFriends(friends);  // one of them may have started to play just now
    }));
}

bool FacebookService::IsLoggedIn() const { return Network().IsLoggedIn(); }
std::string FacebookService::Proof() const { return Network().Secret(); }

void FacebookService::OnUserLoaded(const player::User&) {
    // The network may be initialized already; then the next step is called directly instead of
    // through the callback.
    if (Network().IsInitialized()) return OnInitialized();
    FacebookLog().LogDebug("Initializing Facebook!");
    Network().Initialize(Bind<&FacebookService::OnInitialized>(this));
}

void FacebookService::OnInitialized() {
    if (IsLoggedIn()) {
        EnterNetwork();
        return LoadEmail();
    }
    FacebookLog().LogDebug("User is not logged into FB... maybe they will decide to do it!");
    // Clears an id that the profile still holds from an earlier session. If it is empty already,
    // the command sends nothing to the backend.
    GetSignal<UpdateFacebookIdSignal>().Dispatch("");
}

void FacebookService::EnterNetwork() {
    FacebookLog().LogInfo("User is logged in into FB!");
    // The id goes first, so that the command sends the proof and the profile before friends are
    // requested.
    GetSignal<UpdateFacebookIdSignal>().Dispatch(Network().UserId());
    LoadFriends();
    GetSignal<ReloadFacebookFriendsSignal>().AddListener(Bind<&FacebookService::LoadFriends>(this));
}

// Has four outcomes: resolved at once if logged in, the pending promise if a login is running,
// rejected if offline, and otherwise a new promise that `OnLoginFinished` settles.
Promise<> FacebookService::Login() {
    FacebookLog().LogDebug("Requesting Login with FB!");
    if (IsLoggedIn()) {
        FacebookLog().LogDebug("Already logged in FB!");
        return Promise<>::Resolved();
    }
    // A second call during a login shares its promise, so the network's login is not started
    // twice.
    if (facebookLoginPromise) return *facebookLoginPromise;
    if (!GetService<backend::NetworkService>()->InternetReachable(true, false)) {
        return Promise<>::Rejected(engine::Error("No Internet"));
    }
    // Stored before `LogIn`, because `OnLoginFinished` takes it from the member. The local copy
    // stays valid even if the callback runs at once and empties the member.
    const Promise<> promise = facebookLoginPromise.emplace();
    Network().LogIn(Bind<&FacebookService::OnLoginFinished>(this));
    return promise;
}

// Clears `facebookLoginPromise` before settling the promise, because its callbacks may call `Login` again.
void FacebookService::OnLoginFinished(const SocialNetwork::Result& result) {
    const Promise<> promise = *std::exchange(facebookLoginPromise, std::nullopt);
    if (result.isCancelled) {
        FacebookLog().LogDebug("User cancelled login");
        return promise.Reject(engine::Error("User cancelled login"));
    }
    // The session state decides about success, not the error text, which only serves as the reason
    // for the rejection.
    if (!IsLoggedIn()) {
        FacebookLog().LogWarning("Facebook login failed! Error: {0}", result.error);
        return promise.Reject(engine::Error(result.error));
    }
    // Runs before the promise resolves, so callers waiting for the login find the new id already
    // announced.
    EnterNetwork();
    promise.Resolve();
    account::AccountHelper::ShowDefaultAccountRestore({.facebook = Proof()}, true);
}

void FacebookService::Logout() {
    FacebookLog().LogDebug("Requesting Logout from FB!");
    Network().LogOut();
    // Undoes the `AddListener` of `EnterNetwork`; both must bind the same method and object.
    GetSignal<ReloadFacebookFriendsSignal>().RemoveListener(Bind<&FacebookService::LoadFriends>(this));
    GetSignal<UpdateFacebookIdSignal>().Dispatch("");
}

void FacebookService::LoadFriends() {
    FacebookLog().LogDebug("Requesting Friend!");
    Network().RequestFriends(Bind<&FacebookService::OnFriendsLoaded>(this));
}

// Merges the loaded friends into the list by id and signals only if it grew. With 3 friends held
// and 4 loaded, 2 of them known, the list grows to 5, the log reports 2 new ones and the signal
// carries all 5.
void FacebookService::OnFriendsLoaded(const SocialNetwork::Result& result,
                                      const std::vector<SocialNetwork::Friend>& loaded) {
    if (!result.error.empty()) return FacebookLog().LogWarning("FB LoadFriends got an error, error: {0}", result.error);
    const std::size_t before = friends.size();
    for (const auto& [id, name] : loaded) {
        if (!std::ranges::count(friends, id, &FacebookFriend::id)) friends.push_back({id, name});
    }
    FacebookLog().LogDebug("Found {0} Friends!", loaded.size());
    if (friends.size() == before) {
        return FacebookLog().LogDebug("Facebook friends loaded, but no update required.");
    }
    FacebookLog().LogDebug("Facebook friends loaded, of which {0} are new.", friends.size() - before);
    GetSignal<UpdateFacebookFriendsSignal>().Dispatch(friends);
}

void FacebookService::LoadEmail() {
    FacebookLog().LogDebug("Requesting Email!");
    Network().RequestEmail([](const SocialNetwork::Result& result, const std::string& email) {
        if (!result.error.empty())
            return FacebookLog().LogWarning("FB LoadEmail got an error, error: {0}", result.error);
        // A session without an email is no error; there is just nothing to send.
        if (!email.empty()) backend::UpdateUserAccountBackendRequest::SendRequest("email", email, false);
    });
}

// The update commands are bound before the service that dispatches their signals, and the login
// command after it, because it fetches the service from the context.
void FacebookConfig::Bind(core::ContextBinder& binder) {
    core::BindSignal<UpdateFacebookIdSignal>(binder, engine::Bind<&UpdateFacebookIdCommand>());
    core::BindSignal<UpdateFacebookFriendsSignal>(binder, engine::Bind<&UpdateFacebookFriendsCommand>());
    const auto service = std::make_shared<FacebookService>();
    service->Init();
    binder.BindService(service);
    core::BindSignal<FacebookLoginSignal>(binder, engine::Bind<&FacebookLoginCommand>());
}

}
