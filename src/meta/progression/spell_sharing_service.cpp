/*
 * Lets clan members ask for spell points, give them and collect them. Each operation checks its
 * conditions locally, sends a backend request, and on success dispatches a signal and tells the
 * clan through the chat service. The player's running request lives on his clan member object,
 * which the state checks and collecting both read. Limits come from the current area's definition,
 * and registered modifiers raise some of them. Flags for running operations keep a second request
 * or collect from being sent before the first is answered.
 */
#include "meta/progression/spell_sharing_service.h"

#include <algorithm>

#include "backend/exceptions.h"
#include "backend/network_service.h"
#include "backend/requests/clan_requests.h"
#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "meta/notifications/notification_service.h"
#include "meta/progression/spell_sharing_signals.h"
#include "meta/rewards/rewards_dialog.h"
#include "player/area_definitions.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "player/shared/clan.h"
#include "player/shared/spell_sharing_definition.h"
#include "social/chat/chat_service.h"
#include "social/clans/clan_service.h"
#include "social/clans/log/clan_chat_service.h"
#include "ui/dialogs/popup.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::Promise;
using player::LocalUser;
using SharedReward = std::shared_ptr<player::Reward>;

namespace {

auto& SharingLog() { return core::Logger<SpellSharingService>(); }

bool IsOnline() { return GetService<backend::NetworkService>()->InternetReachable(true, false); }

// Callers must expect null and check for it.
std::shared_ptr<player::ClanMember> PlayerMember() { return GetService<social::ClanService>()->GetPlayerClanMember(); }

std::shared_ptr<ui::PopUpDialogContext> MakeSharingPopup(const char* debugName, const char* headerKey,
                                                         const char* messageKey) {
    const auto popup = std::make_shared<ui::PopUpDialogContext>(debugName);
    popup->headerText = ui::LocalizedText(headerKey);
    popup->messageText = ui::LocalizedText(messageKey);
    return popup;
}

// Two error codes get a popup of their own: the request was already fulfilled, or the call timed
// out. Everything else goes to the failure display shared with other member requests.
void ShowSharingFailure(const std::exception& exception) {
    using enum backend::EBackendErrorCode;
    const auto code = backend::BackendException::GetErrorCode(exception);
    if (code != AlreadyFullfilled && code != TimedOut) return social::ShowMemberRequestFailure(exception);
    const auto popup =
        code == TimedOut
            ? MakeSharingPopup("ShareSpellPointsHandler-TimeOut", "label_spellSharingFailed_popUpHeader",
                               "label_spellSharingFailed_popUpMessage")
            : MakeSharingPopup("ShareSpellPointsHandler-Fulfilled", "label_spellRequestFullfilled_popUpHeader",
                               "label_spellRequestFullfilled_popUpMessage");
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok);
    ui::OpenDialog(popup);
}

// If only the answer was lost, the log shows the request all the same, and needs a place for it.
void OnRequestFailed(const std::exception& exception) {
    if (backend::BackendException::GetErrorCode(exception) == backend::EBackendErrorCode::None)
        GetService<social::ClanChatService>()->SendMessage(social::SpellRequestAnchorClanLogMessage());
    social::ShowMemberRequestFailure(exception);
}

// Returns the first broken condition as a text for the log, or an empty string if sharing is
// allowed. The null checks come first because the later ones read the member and its request.
std::string RefusalToShare(const std::shared_ptr<player::ClanMember>& member, int amount) {
    if (!member) return "Clan member not found!";
    const auto& request = member->spellPointRequest;
    if (!request) return "Clan member has no running request!";
    // Only the open rest can be given: with 20 points requested and 15 received, an amount of 5
    // passes and 6 is refused.
    if (request->requestedPoints - request->receivedPoints < amount) return "Too many points for request!";
    if (!request->timer.HasCooldown()) return "Requested timed out!";
    if (request->spell->spellPoints < amount) return "Not enough spell points!";
    return "";
}

}

// The order of the checks decides which reason is reported. A running cooldown hides everything
// after it, and a request that is ready to collect is reported before the level is looked at.
ESpellSharingRequestState SpellSharingService::GetSharingState(const match::SpellVO& spell) const {
    using enum ESpellSharingRequestState;
    const match::SpellCategoryDefinition& category = *spell.SpellDefinition()->category;
    const auto self = PlayerMember();
    if (spell.GetUnlockState() != match::ESpellUnlockStates::Unlocked || !CanCategoryBeShared(category) || !self)
        return NotRequestable;
    const player::Cooldown& cooldown = LocalUser().spellSharingStorage.requestCooldown;
    if (cooldown.IsRunning()) return Cooldown;
    // A request that isn't finished blocks every spell. Once finished, it is Collectable for its
    // own spell and OtherRequestRunning for the others, so it must be collected before a new one
    // can start.
    if (const auto& request = self->spellPointRequest) {
        if (!request->HasFinished()) return Cooldown;
        return request->spell->SpellSlotDefinitionId() == spell.SpellSlotDefinitionId() ? Collectable
                                                                                        : OtherRequestRunning;
    }
    // Depends on the spell's level and points and on the level of the hero who owns it.
    if (!backend::rules::MayAskForPoints(category, spell.Level(), spell.spellPoints, spell.owner->owner->level))
        return LevelDifference;
    // Tested last, so that a level difference is reported in preference to this cooldown.
    return cooldown.HasCooldown() ? Cooldown : CanBeRequested;
}

std::shared_ptr<player::SpellPointRequest> SpellSharingService::GetPlayerRequest() const {
    const auto self = PlayerMember();
    return self ? self->spellPointRequest : nullptr;
}

bool SpellSharingService::CanCollectRequest() const {
    const auto request = GetPlayerRequest();
    return request && request->HasFinished();
}

// Asks the clan for points for one spell. Refusals reject at once and send nothing; only a failure
// of the sent request is shown to the player.
Promise<> SpellSharingService::RequestSpellPoints(const std::shared_ptr<match::SpellVO>& spell, bool withIndicator) {
    // GetSharingState can't catch a second call while the first is still unanswered, so the flag
    // does.
    if (isRequesting) return Promise<>::Rejected(engine::Error("Already starting a request!"));
    // Chat must be reachable too, since the clan learns of the request through it.
    if (!GetService<social::ChatService>()->IsReachable()) return Promise<>::Rejected(backend::NoInternetException());
    const ESpellSharingRequestState state = GetSharingState(*spell);
    if (state != ESpellSharingRequestState::CanBeRequested)
        return Promise<>::Rejected(engine::Error("Invalid sharing state: " + engine::EnumName(state)));

    // Set before sending and cleared by both handlers below. If one of them left it set, no
    // further request could start.
    isRequesting = true;
    const auto requested = backend::RequestSpellPointsRequest::SendRequest(
        spell->owner->owner->id, spell->SpellSlotDefinitionId(), withIndicator, backend::EFailureHandler::None);
    requested.Done(Bind(this,
                        [this, spell] {
                            // Comes before the early return below, which would otherwise leave the
                            // service blocked.
                            isRequesting = false;
                            SharingLog().LogDebug("Request started");
                            const auto self = PlayerMember();
                            // The player may have left the clan meanwhile, or his member may not
                            // hold the request. There is then nothing to announce.
                            if (!self || !self->spellPointRequest) return;
                            GetSignal<SpellPointRequestStartedSignal>().Dispatch(LocalUser().clan, spell);
                            const auto chat = GetService<social::ClanChatService>();
                            // The anchor message gives the request its place in the chat log; the
                            // clan update after it carries the request itself.
                            chat->SendMessage(social::SpellRequestAnchorClanLogMessage());
                            chat->SendClanUpdateMessage(true, social::RequestStartedClanUpdate{
                                                                  self->tag, {self->spellPointRequest->ToBackend()}});
                        }),
                   Bind(this, [this](const std::exception& exception) {
                       isRequesting = false;
                       OnRequestFailed(exception);
                   }));
    return requested;
}

// Gives points to a clan member. Local refusals reject immediately, a reached income cap rejects
// after the player confirms a popup, and otherwise the backend decides.
Promise<SharedReward> SpellSharingService::ShareSpellPoints(const std::string& targetMemberTag, int amount,
                                                            bool withIndicator) {
    using Shared = Promise<SharedReward>;
    if (!IsOnline()) return Shared::Rejected(backend::NoInternetException());
    const auto member = GetService<social::ClanService>()->GetMemberOfPlayerClan(targetMemberTag);
    // Past this check the member, its request and enough points are certain, so the code below
    // reads them without further tests.
    if (const std::string refusal = RefusalToShare(member, amount); !refusal.empty())
        return Shared::Rejected(engine::Error(refusal));

    player::SpellSharingData data{
        .requestedSpell = member->spellPointRequest->spell, .targetMember = member, .amount = amount};
    data.incomePerPoint = GetIncomePerPoint(*data.requestedSpell->SpellDefinition()->category);
    // With 5 currency per point, sharing 4 points earns 20.
    data.income = data.incomePerPoint * amount;
    const int received = LocalUser().spellSharingStorage.receivedSoftCurrency.Value();
    // The rule gets the currency already received, the income of this gift and the cap with its
    // modifiers.
    if (backend::rules::ReachesSharingCap(received, data.income, GetSoftCurrencyCap())) {
        // Stays pending until the player presses Ok, so the caller learns of the refusal only
        // after the popup is confirmed.
        const Shared refused;
        const auto popup = std::make_shared<ui::PopUpDialogContext>("ShareSpellPointsHandler-IncomeReached");
        popup->headerText = ui::LocalizedText("label_totalShareIncomeReached_popUpHeader");
        popup->messageText =
            ui::LocalizedText("label_totalShareIncomeReached_popUpMessage", ui::LocalizedNumber(GetSoftCurrencyCap()));
        // Ok is what rejects the promise. If the back button could close the popup, the caller
        // would be left waiting.
        popup->allowBackButton = false;
        popup->AddButton(ui::DefaultPopUpButtonLabels::Ok,
                         [refused] { refused.Reject(ShareIncomeCapReachedException()); });
        ui::OpenDialog(popup);
        return refused;
    }
    return backend::ShareSpellPointsRequest::SendRequest(data, withIndicator, backend::EFailureHandler::None)
        .Then([data](const SharedReward& reward) {
            SharingLog().LogDebug("Spellpoints shared");
            const match::SpellVO& spell = *data.requestedSpell;
            // After giving points away, the player's copy may lack what an upgrade needs, and its
            // notification would then be out of date.
            if (!spell.HasUpgradeAvailable()) {
                GetService<NotificationService>()->RemoveNotification(ENotificationEvents::SpellUpgrade,
                                                                      spell.SpellSlotDefinitionId());
            }
            // Read again rather than taken from before the call, because the request may have gone
            // in the meantime. The update then reports 0 received points.
            const auto& request = data.targetMember->spellPointRequest;
            GetService<social::ClanChatService>()->SendClanUpdateMessage(
                true, social::SpellSharedClanUpdate{data.targetMember->tag, request ? request->receivedPoints : 0});
            GetSignal<SpellPointsSharedSignal>().Dispatch(data, reward);
            return reward;
        })
        .Catch([](const std::exception& exception) { ShowSharingFailure(exception); });
}

// Collects the points of the player's finished request. Unlike a second RequestSpellPoints, a
// second call while one is running isn't rejected but gets the same promise.
Promise<> SpellSharingService::Collect() {
    if (runningCollect) return *runningCollect;
    if (!IsOnline()) return Promise<>::Rejected(backend::NoInternetException());
    const auto request = GetPlayerRequest();
    // The first condition that fails gives the text. The null test must stay before HasFinished,
    // which reads the request.
    const char* const refusal = !LocalUser().clan        ? "Player is not in a clan!"
                                : !request               ? "No request running!"
                                : request->HasFinished() ? nullptr
                                                         : "Request is not fulfilled yet!";
    if (refusal) {
        SharingLog().LogWarning("Collect rejected: {0}", refusal);
        return Promise<>::Rejected(engine::Error(refusal));
    }
    // Failures are shown to the player here; ShowCollected handles only an answer with a reward.
    const auto answered = backend::CollectSharedSpellPointsRequest::SendRequest(true, backend::EFailureHandler::None)
                              .Catch(&social::ShowMemberRequestFailure);
    // The spell is captured now because ShowCollected clears the request that holds it.
    const auto collected = answered.Then(
        Bind(this, [this, spell = request->spell](const SharedReward& reward) { ShowCollected(spell, reward); }));
    // Stored before the handlers are attached. If the promise were already settled and they ran at
    // once, storing it afterwards would leave a finished collect in place for good.
    runningCollect = collected;
    // Runs after failure as well as success, so that the player can try again.
    const auto end = [this] { runningCollect.reset(); };
    collected.Done(Bind(this, end), Bind(this, [end](const std::exception&) { end(); }));
    return collected;
}

void SpellSharingService::ShowCollected(const std::shared_ptr<match::SpellVO>& spell,
                                        const SharedReward& reward) const {
    SharingLog().LogDebug("Request Reward collected");
    // Dispatched before the request is cleared, so listeners can still find it through
    // GetPlayerRequest.
    GetSignal<SpellPointRequestCollectedSignal>().Dispatch(spell, reward);
    if (const auto self = PlayerMember()) {
        // Without this, GetSharingState would go on reporting the collected request as
        // Collectable.
        self->UpdateRequest(std::nullopt);
        GetService<social::ClanChatService>()->SendClanUpdateMessage(true,
                                                                     social::RequestCollectedClanUpdate{self->tag});
    }
    // An answer without rewards is a valid result. It gets a plain popup in place of an empty
    // rewards dialog.
    if (reward->rewards.empty()) {
        const auto popup =
            MakeSharingPopup("CollectSpellPointsHandler-NoRewards", "label_noSpellPointsReceived_popUpHeader",
                             "label_noSpellPointsReceived_popUpMessage");
        popup->AddButton(ui::DefaultPopUpButtonLabels::Ok);
        return ui::OpenDialog(popup);
    }
    const auto context = std::make_shared<RewardsDialogContext>();
    // The dialog takes a promise, so the reward that is already here is wrapped in a resolved one.
    context->rewardPromise = Promise<SharedReward>::Resolved(reward);
    ui::OpenDialog(context);
}

const player::SpellSharingDefinition& SpellSharingService::GetSharingDefinition() const {
    const player::AreaDefinition* const area = GetService<player::MapProgressService>()->GetCurrentArea();
    // Static because a reference to it is returned. Without an area, or in an area without a
    // definition, the limits are those of a default-constructed definition.
    static const player::SpellSharingDefinition none;
    return area && area->spellSharingDefinition ? *area->spellSharingDefinition : none;
}

// Adds up what each modifier contributes to a limit. The member pointer selects which of the
// modifier functions is asked.
int SpellSharingService::Modify(int authored, int (ISpellSharingModifier::*addition)(int) const) const {
    int limit = authored;
    // Each modifier gets the authored value, not the running sum, so their order doesn't matter
    // and they don't compound. With 100 authored and two modifiers that add a tenth, the limit is
    // 120, not 121.
    for (const ISpellSharingModifier* modifier : valueModifiers) limit += (modifier->*addition)(authored);
    return limit;
}

int SpellSharingService::GetSoftCurrencyCap() const {
    return Modify(GetSharingDefinition().softCurrencyCap, &ISpellSharingModifier::AddSoftCurrencyCap);
}
int SpellSharingService::GetRequestSize(const match::SpellCategoryDefinition& category) const {
    return Modify(GetSharingDefinition().GetRequestSize(category), &ISpellSharingModifier::AddRequestSize);
}
int SpellSharingService::GetIncomePerPoint(const match::SpellCategoryDefinition& category) const {
    return GetSharingDefinition().GetIncomePerPoint(category);
}
int SpellSharingService::GetPointsPerSpending(const match::SpellCategoryDefinition& category) const {
    return GetSharingDefinition().GetPointsPerSpending(category);
}
// Uses the authored size without modifiers, so a modifier can't make a category shareable whose
// authored request size is 0.
bool SpellSharingService::CanCategoryBeShared(const match::SpellCategoryDefinition& category) const {
    return GetSharingDefinition().GetRequestSize(category) > 0;
}

void SpellSharingService::AddValueModifier(const ISpellSharingModifier& modifier) {
    // Adding the same modifier twice has no effect. Otherwise it would count twice in each limit.
    if (std::ranges::count(valueModifiers, &modifier) == 0) valueModifiers.push_back(&modifier);
}

}
