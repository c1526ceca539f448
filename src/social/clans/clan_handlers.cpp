/*
 * Carries out what a player can do with clans: found, join, leave, fetch, search and modify. A
 * handler rejects at once what it can judge locally, such as a missing connection, and otherwise
 * sends a request and returns a promise, while its own listeners update the state, dispatch
 * signals and show errors. The chat is told before the player joins or leaves, so that it expects
 * the change. Leaving and being removed both end in `ForgetClan`, which takes the clan from the
 * local user.
 */
#include "social/clans/clan_handlers.h"

#include "app/services/error_service.h"
#include "backend/exceptions.h"
#include "backend/network_service.h"
#include "backend/requests/clan_requests.h"
#include "backend/requests/user_updates.h"
#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "player/shared/player_name_helper.h"
#include "social/clans/clan_service.h"
#include "social/clans/clan_signals.h"
#include "social/clans/clan_update_service.h"
#include "social/clans/log/clan_chat_service.h"
#include "ui/dialogs/popup.h"

namespace quintara::social {

using backend::EBackendErrorCode;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::Promise;
using player::LocalUser;
using SharedClan = std::shared_ptr<player::Clan>;

// With the default the player is told about the missing connection from here, so callers need no
// message of their own for `NoInternetException`.
static bool IsOnline(bool showPopup = true) {
    return GetService<backend::NetworkService>()->InternetReachable(showPopup, false);
}

static void ShowNotice(const char* debugName, const char* headerKey, const char* messageKey) {
    ui::ShowNotice(debugName, ui::LocalizedText(headerKey), ui::LocalizedText(messageKey));
}

bool CreateClanHandler::IsValidClanName(const std::string& name) {
    return player::PlayerNameHelper::IsPlayerNameValid(name);
}

int CreateClanHandler::GetCreationCost() const { return clanService.Config().creationCost; }

// Gives the first reason against founding, or an empty string if there is none. A balance equal to
// the cost is enough: at a cost of 20000, an amount of 20000 passes and 19999 is refused.
std::string CreateClanHandler::Refusal(const std::string& clanName) const {
    if (!clanService.IsClanFeatureUnlocked()) return "Clan feature is not unlocked.";
    if (clanService.IsClanMember()) return "Player is already in a clan.";
    if (!IsValidClanName(clanName)) return "Invalid clan name.";
    if (LocalUser().softCurrency.Amount() < GetCreationCost()) return "Not enough SC.";
    return "";
}

Promise<SharedClan> CreateClanHandler::CreateClan(const std::string& clanName,
                                                  const player::ClanModificationData& settings, bool withIndicator) {
    if (isCreating) return Promise<SharedClan>::Rejected(engine::Error("Already creating."));
    if (!IsOnline()) return Promise<SharedClan>::Rejected(backend::NoInternetException());
    if (const std::string refusal = Refusal(clanName); !refusal.empty())
        return Promise<SharedClan>::Rejected(engine::Error(refusal));

    isCreating = true;
    // Comes before the request, so the chat is prepared whenever the answer arrives.
    GetService<ClanChatService>()->ExpectToJoin();
    const auto created = backend::CreateClanRequest::SendRequest(clanName, settings, withIndicator);
    // Both outcomes clear the flag first. If the failure did not, one failed attempt would block
    // founding for as long as the handler lives.
    created.Done(Bind(this,
                      [this](const SharedClan& clan) {
                          isCreating = false;
                          core::Logger<CreateClanHandler>().LogDebug("Clan created: {0}", clan->tag);
                          GetSignal<ClanCreatedSignal>().Dispatch(clan);
                          GetSignal<ClanJoinedSignal>().Dispatch(clan);
                      }),
                 Bind(this, [this](const std::exception& exception) {
                     isCreating = false;
                     // Only logged, since the caller learns of the failure through the returned
                     // promise.
                     core::Logger<CreateClanHandler>().LogException("CreateClanHandler", exception);
                 }));
    return created;
}

// Checks only what concerns the player and the tag. Whether the clan is closed, full or asks for a
// higher score is left to the backend, whose refusals `OnJoiningFailed` puts into words.
std::string JoinClanHandler::Refusal(const std::string& clanTag) const {
    if (clanTag.empty()) return "Clan tag is invalid.";
    if (!clanService.IsClanFeatureUnlocked()) return "Clan feature not unlocked yet.";
    if (clanService.IsClanMember()) return "User is already a clan member.";
    return "";
}

Promise<SharedClan> JoinClanHandler::JoinClan(const std::string& clanTag, const std::string& token,
                                              bool withIndicator) {
    if (isJoining) return Promise<SharedClan>::Rejected(engine::Error("Already joining."));
    if (!IsOnline()) return Promise<SharedClan>::Rejected(backend::NoInternetException());
    if (const std::string refusal = Refusal(clanTag); !refusal.empty())
        return Promise<SharedClan>::Rejected(engine::Error(refusal));

    isJoining = true;
    GetService<ClanChatService>()->ExpectToJoin();
    const auto joined = backend::JoinClanRequest::SendRequest(clanTag, token, withIndicator);
    joined.Done(Bind(this,
                     [this](const SharedClan& clan) {
                         isJoining = false;
                         core::Logger<JoinClanHandler>().LogDebug("User joined clan: {0} - {1}", clan->tag, clan->name);
                         GetSignal<ClanJoinedSignal>().Dispatch(clan);
                     }),
                Bind(this, [this](const std::exception& exception) {
                    isJoining = false;
                    OnJoiningFailed(exception);
                }));
    return joined;
}

// Looks the error code up in a table: `ClanFull` matches the fourth row and shows that the clan is
// full. A code without a row gets the default text, and a failure with the code `None` goes to the
// error service.
void JoinClanHandler::OnJoiningFailed(const std::exception& exception) const {
    using enum EBackendErrorCode;
    // A code that needs its own text gets a row here. The order does not matter as long as no code
    // appears twice.
    constexpr struct {
        EBackendErrorCode code;
        const char *header, *message;
    } notices[] = {
        {NotExisting, "label_clanNotExisting_popUpHeader", "label_clanNotExisting_popUpMessage"},
        {InvalidToken, "label_invalidToken_popUpHeader", "label_invalidToken_popUpMessage"},
        {ClanClosed, "label_clanIsClosed_popUpHeader", "label_clanIsClosed_popUpMessage"},
        {ClanFull, "label_clanIsFull_popUpHeader", "label_clanIsFull_popUpMessage"},
        {ScoreTooLow, "label_notEnoughScoreForClan_popUpHeader", "label_notEnoughScoreForClan_popUpMessage"},
    };
    constexpr char popup[] = "JoinClanHandler-JoinFailed";
    const EBackendErrorCode code = backend::BackendException::GetErrorCode(exception);
    for (const auto& notice : notices) {
        if (notice.code == code) return ShowNotice(popup, notice.header, notice.message);
    }
    if (code != None) return ShowNotice(popup, app::ErrorCodes::Default.header, app::ErrorCodes::Default.description);
    GetService<app::ErrorService>()->HandleBackendError(exception);
}

// A leader must hand over the lead first, unless he is the only member.
Promise<bool> LeaveClanHandler::LeaveClan(bool withIndicator) {
    if (!IsOnline()) return Promise<bool>::Rejected(backend::NoInternetException());
    const auto clan = clanService.GetPlayerClan();
    if (!clan) return Promise<bool>::Rejected(engine::Error("User has no clan to leave."));

    // The popup's buttons resolve this later: true to leave, false to stay.
    const Promise<bool> answer;
    const auto self = clanService.GetPlayerClanMember();
    // True for a leader in a clan of 2 or more, false for one who is alone. If the player's own
    // entry is not found, he is asked like any other member and the backend has the last word.
    const bool isNeeded = clan->memberStorage.memberCount > 1 && self && self->level == backend::rules::clanLeaderLevel;
    const auto popup =
        std::make_shared<ui::PopUpDialogContext>(isNeeded ? "LeaveClanHandler-Leader" : "LeaveClanHandler-Permission");
    popup->headerText =
        ui::LocalizedText(isNeeded ? "label_leaderCantLeave_popUpHeader" : "label_leaveClan_popUpHeader");
    popup->messageText =
        ui::LocalizedText(isNeeded ? "label_leaderCantLeave_popUpMessage" : "label_leaveClan_popUpMessage");
    // Only the popup's buttons resolve `answer`, so closing it with the back button would leave
    // the caller waiting for good.
    popup->allowBackButton = false;
    // The same button has two meanings: it confirms leaving, or, for a leader who has to stay,
    // just dismisses the notice and resolves to false.
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok, [answer, isNeeded] { answer.Resolve(!isNeeded); });
    const auto onCancelled = [answer] {
        core::Logger<LeaveClanHandler>().LogDebug("Canceled by user.");
        answer.Resolve(false);
    };
    if (!isNeeded) popup->AddButton(ui::DefaultPopUpButtonLabels::Cancel, onCancelled);
    ui::OpenDialog(popup);

    return answer.Then([withIndicator](bool isLeaving) {
        if (!isLeaving) return Promise<bool>::Resolved(false);
        // A promise of its own, because the request's outcome is not passed on as it is: a failure
        // with `NoClanMember` still resolves to true, and one with `Invalid` to false.
        const Promise<bool> left;
        const auto onLeft = [left] {
            OnLeft();
            left.Resolve(true);
        };
        // Taken back with `ExpectToStay` if it turns out that the player remains in the clan.
        GetService<ClanChatService>()->ExpectToLeave();
        backend::LeaveClanRequest::SendRequest(withIndicator).Done(onLeft, [left](const std::exception& failure) {
            OnLeavingFailed(failure, left);
        });
        return left;
    });
}

// The player may have been removed, or been made the leader, while he was reading the question.
void LeaveClanHandler::OnLeavingFailed(const std::exception& failure, const Promise<bool>& left) {
    const EBackendErrorCode code = backend::BackendException::GetErrorCode(failure);
    // He is out of the clan already, which is what he asked for, so this counts as success. No
    // farewell is sent, unlike in `OnLeft`.
    if (code == EBackendErrorCode::NoClanMember) {
        ForgetClan();
        return left.Resolve(true);
    }
    // The backend refuses because he leads the clan now. The local data does not show that yet, so
    // the clan is fetched again.
    if (code == EBackendErrorCode::Invalid) {
        GetService<ClanChatService>()->ExpectToStay();
        ShowNotice("LeaveClanHandler-Leader", "label_leaderCantLeave_popUpHeader",
                   "label_leaderCantLeave_popUpMessage");
        GetService<ClanUpdateService>()->UpdatePlayerClan(true);
        return left.Resolve(false);
    }
    // A request that was never sent cannot have changed anything, so the chat goes on as before.
    // After any other failure, also one that is no `BackendException`, the backend may have
    // carried it out although the answer was lost, so the chat treats the state as unknown.
    const auto* const error = dynamic_cast<const backend::BackendException*>(&failure);
    const auto chat = GetService<ClanChatService>();
    error && error->WasNeverSent() ? chat->ExpectToStay() : chat->SendUnknownChange();
    GetService<app::ErrorService>()->HandleBackendError(failure);
    left.Reject(std::current_exception());
}

// Sends the farewell messages before `ForgetClan` closes the clan's channels.
void LeaveClanHandler::OnLeft() {
    core::Logger<LeaveClanHandler>().LogDebug("User left clan.");
    const player::User& user = LocalUser();
    // The clan can be gone already, for example through `OnRemoved` while the request was running.
    // Then there is nobody to say farewell to.
    if (!user.clan) return;
    const auto chat = GetService<ClanChatService>();
    // The first message is an entry for the clan's log, the second an update of the clan's data.
    chat->SendMessage(EventClanLogMessage{EClanLogEvents::Leave, user.playerTag, user.PlayerName()});
    chat->SendClanUpdateMessage(false, MemberLeftClanUpdate{user.playerTag});
    ForgetClan();
}

// Fetches the user, whom the backend has paid the spell points that the clan had given him.
void LeaveClanHandler::ForgetClan() {
    player::User& user = LocalUser();
    // The user loses the clan before the signal goes out, so listeners already find him without
    // one, while this pointer keeps the clan alive for them. A second call finds null and does
    // nothing.
    const SharedClan clan = std::exchange(user.clan, nullptr);
    if (!clan) return;
    if (user.Score()) user.Score()->clanTag.clear();
    GetSignal<ClanLeftSignal>().Dispatch(clan);
    // A closed dialog may still hold the clan. Without this, the timers of its requests would finish hours later.
    for (const auto& member : clan->memberStorage.GetMembers()) member->UpdateRequest({});
    backend::SendForUser(backend::routes.getUser, {}, {.onFailure = backend::EFailureHandler::Warn});
}

void LeaveClanHandler::OnRemoved() {
    if (!LocalUser().clan) return;  // he has been told already
    ForgetClan();
    ShowNotice("KickedFromClan", "label_kickedFromClan_popUpHeader", "label_kickedFromClan_popUpMessage");
}

// For requests that any member may make. `NoClanMember` means that he has been removed. The code
// `None` leaves open whether the request was carried out, so the chat is told of an unknown change
// before the error is handled.
void ShowMemberRequestFailure(const std::exception& failure) {
    const EBackendErrorCode code = backend::BackendException::GetErrorCode(failure);
    if (code == EBackendErrorCode::NoClanMember) return LeaveClanHandler::OnRemoved();
    if (code == EBackendErrorCode::None) GetService<ClanChatService>()->SendUnknownChange();
    GetService<app::ErrorService>()->HandleBackendError(failure);
}

// For requests that need a higher level in the clan. `Invalid` is taken as a demotion, so the clan
// is fetched again to show the current level. Other failures are treated as for any member.
void ShowOfficerRequestFailure(const std::exception& failure) {
    if (backend::BackendException::GetErrorCode(failure) != EBackendErrorCode::Invalid)
        return ShowMemberRequestFailure(failure);
    ShowNotice("ClanHandler-Demoted", "label_demotedInClan_popUpHeader", "label_demotedInClan_popUpMessage");
    GetService<ClanUpdateService>()->UpdatePlayerClan(true);
}

// Refuses without a request but in the backend's manner: the exception carries `Invalid`, so the
// player sees the same notice, the clan is updated, and the caller gets the kind of failure that a
// request would give.
Promise<> RefuseOfficerRequest(const std::string& reason) {
    const backend::BackendException refusal(reason, backend::EHttpErrorCode::Error, EBackendErrorCode::Invalid);
    ShowOfficerRequestFailure(refusal);
    return Promise<>::Rejected(refusal);
}

Promise<SharedClan> GetClanHandler::GetClan(const std::string& clanTag, int memberVersion, bool withIndicator,
                                            bool showNoInternetPopup, bool showError) {
    // A second call for the same tag shares the running request. Its other arguments have no
    // effect then: the first call decides about the indicator and the error messages.
    if (const auto running = runningPromises.find(clanTag); running != runningPromises.end()) return running->second;
    if (!IsOnline(showNoInternetPopup)) return Promise<SharedClan>::Rejected(backend::NoInternetException());

    const auto fetched =
        backend::GetClanRequest::SendRequest(clanTag, clanService.IsPlayerClan(clanTag), memberVersion, withIndicator);
    // Entered before the listeners are added. If one ran at once, `forget` would come too early
    // and the entry would stay, giving every later call the old answer.
    runningPromises.emplace(clanTag, fetched);
    const auto forget = [this, clanTag] { runningPromises.erase(clanTag); };
    fetched.Done(Bind(this, forget), Bind(this, [=, this](const std::exception& exception) {
                     forget();
                     core::Logger<GetClanHandler>().LogException("GetClanHandler::OnFailed", exception);
                     // Comes before the clan is dropped as well as before the messages, so a quiet
                     // call only logs the failure.
                     if (!showError) return;
                     if (backend::BackendException::GetErrorCode(exception) != EBackendErrorCode::NotExisting) {
                         return GetService<app::ErrorService>()->ShowError(app::ErrorCodes::Default, exception, false,
                                                                           false);
                     }
                     clanService.DropDissolvedClan(clanTag);
                     ShowNotice("GetClanHandler-NotExisting", "label_clanNotExisting_popUpHeader",
                                "label_clanNotExisting_popUpMessage");
                 }));
    return fetched;
}

// Keeps no state, so two searches can run side by side, and a caller has to ignore an answer that
// it no longer wants.
Promise<std::vector<SharedClan>> ClanSearchHandler::SearchClans(const player::ClanFilter& filter, bool withIndicator) {
    if (!IsOnline()) return Promise<std::vector<SharedClan>>::Rejected(backend::NoInternetException());
    return backend::FindClansRequest::SendRequest(filter, withIndicator, backend::EFailureHandler::Log);
}

Promise<> ModifyClanHandler::Modify(const player::ClanModificationData& settings, bool withIndicator) {
    if (isRunning) return Promise<>::Rejected(engine::Error("Already modifying!"));
    if (!IsOnline()) return Promise<>::Rejected(backend::NoInternetException());
    // Membership is checked before the right to modify, so that someone who was removed is not
    // told that he was demoted.
    if (!clanService.GetPlayerClanMember()) {
        GetService<ClanUpdateService>()->UpdatePlayerClan(true);  // if he was removed just now, this tells him
        return Promise<>::Rejected(backend::BackendException(
            "User is not a clan member!", backend::EHttpErrorCode::Error, EBackendErrorCode::NoClanMember));
    }
    if (!clanService.CanModifyClan()) return RefuseOfficerRequest("User is not authorized to modify the clan!");

    isRunning = true;
    const auto modified = backend::ModifyClanRequest::SendRequest(settings, withIndicator);
    // The record is made now and kept in the lambda, because `settings` is only a reference and
    // may be gone when the answer comes.
    modified.Done(Bind(this,
                       [this, record = settings.ToBackend()] {
                           isRunning = false;
                           core::Logger<ModifyClanHandler>().LogDebug("Clan modified.");
                           const SharedClan clan = clanService.GetPlayerClan();
                           // The player can have left the clan while the request was running.
                           if (!clan) return;
                           // The change is applied here without fetching the clan again, and the
                           // same record goes out in the message, so the others can apply exactly
                           // what was applied here.
                           clan->ApplyModification(record);
                           GetService<ClanChatService>()->SendClanUpdateMessage(false, ModifiedClanUpdate{{record}});
                       }),
                  Bind(this, [this](const std::exception& exception) {
                      isRunning = false;
                      core::Logger<ModifyClanHandler>().LogException("ModifyClanHandler", exception);
                      ShowOfficerRequestFailure(exception);
                  }));
    return modified;
}

}
