/*
 * Drives spell sharing from buttons and mirrors the player's cooldowns and income into fields.
 * StartRequest, Share and Collect go through SpellSharingService, while the two resets and
 * GetSpellPoints send cheat requests to the backend. Both ways answer later, so results show up in
 * the log, in a dialog or as a toast.
 */
#include "cheats/debug/spell_sharing_debugger.h"

#include "backend/answers/response_handler.h"
#include "backend/requests/settings_requests.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "meta/progression/spell_sharing_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "ui/dialogs/toast.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;
using player::LocalUser;

// A free function, so the callbacks below can log without capturing the component, which may be
// gone by the time an answer arrives.
static auto& SharingLog() { return core::Logger<SpellSharingDebugger>(); }

void SpellSharingDebugger::Describe(engine::Description<SpellSharingDebugger>& d) {
    using D = SpellSharingDebugger;
    d.Base<Component>()
        .Fields<&D::hero, &D::spell, &D::amount, &D::cheatAmount, &D::requestCooldown, &D::resetCooldown,
                &D::receivedIncome>()
        .Call<&D::StartRequest>("StartRequest")
        .Call<&D::Share>("Share")
        .Call<&D::Collect>("Collect")
        .Call<&D::ResetSharing>("ResetSharing")
        .Call<&D::ResetRequest>("ResetRequest")
        .Call<&D::GetSpellPoints>("GetSpellPoints")
        .Call<&D::LogRequests>("LogRequests");
}

// Copies the values each frame, as the timers run on and the fields hold finished text, not a live
// view.
void SpellSharingDebugger::OnFrame() {
    const auto& storage = LocalUser().spellSharingStorage;
    requestCooldown = ui::LocalizedTimerWithUnits(storage.requestCooldown.TimeLeft()).Localize();
    resetCooldown = ui::LocalizedTimerWithUnits(storage.shareResetCooldown.TimeLeft()).Localize();
    receivedIncome = storage.receivedSoftCurrency.Value();
}

void SpellSharingDebugger::StartRequest() {
    const player::Hero* const owner = LocalUser().heroStorage.GetHero(engine::Ref(hero)->Id());
    // A missing hero gives null here as well, so the check below covers both hero and spell, and
    // owner can be used after it.
    const match::SpellVO* const own = owner ? owner->SpellTree().GetSpell(spell) : nullptr;
    if (!own) return SharingLog().LogWarning("The player has no such spell");
    // The request is made with the slot's entry, so the owned spell only serves to find the slot
    // id.
    GetService<meta::SpellSharingService>()
        ->RequestSpellPoints(owner->SpellTree().GetSpellBySlotId(own->SpellSlotDefinitionId()), true)
        .Done([] { SharingLog().LogInfo("Done!"); },
              [](const std::exception& exception) { SharingLog().LogError("{0}", exception.what()); });
}

void SpellSharingDebugger::Share() {
    if (!LocalUser().clan) return SharingLog().LogWarning("NO clan!");
    const auto& members = LocalUser().clan->memberStorage.GetMembers();
    // The local player's own request is skipped. If the local player and two others have requests,
    // the first of those two in member order is served.
    const auto asking = std::ranges::find_if(
        members, [](const auto& member) { return member->spellPointRequest && !member->IsLocalPlayer(); });
    if (asking == members.end()) return SharingLog().LogWarning("NO request!");
    const auto context = std::make_shared<meta::RewardsDialogContext>();
    // The dialog opens at once and gets the promise, not the finished reward.
    context->rewardPromise = GetService<meta::SpellSharingService>()->ShareSpellPoints((*asking)->tag, amount, true);
    ui::OpenDialog(context);
}

void SpellSharingDebugger::Collect() {
    GetService<meta::SpellSharingService>()->Collect().Done(
        [] { SharingLog().LogInfo("Collected"); },
        [](const std::exception& exception) { SharingLog().LogError("OMG FAILED: {0}", exception.what()); });
}

static void CheatSpellSharing(const std::string& cheat, const std::vector<engine::FormatArgument>& parameters = {}) {
    // The handle is taken before sending and captured by value, so it is still there when the
    // answer is handled.
    const auto handle = backend::BackendResponseHandler::RegisterUserUpdate();
    backend::CheatBackendRequest::SendRequest<backend::BackendUser>(cheat, parameters)
        .Done(
            [handle](const backend::BackendUser& record) {
                backend::BackendResponseHandler::HandleBackendUser(handle, record);
                core::GlobalContext::GetSignal<ui::ShowToastSignal>().Dispatch(
                    ui::ToastVO(ui::FixedLocalizedText("Cheat Executed")));
            },
            [](const std::exception& exception) { SharingLog().LogError("Error: {0}", exception.what()); });
}

void SpellSharingDebugger::ResetSharing() { CheatSpellSharing("resetSpellSharing"); }
void SpellSharingDebugger::ResetRequest() { CheatSpellSharing("resetSpellRequest"); }
void SpellSharingDebugger::GetSpellPoints() {
    CheatSpellSharing("getSpellPoints", {engine::Ref(hero)->Id(), cheatAmount});
}

void SpellSharingDebugger::LogRequests() {
    if (!LocalUser().clan) return SharingLog().LogWarning("NO clan!");
    for (const auto& member : LocalUser().clan->memberStorage.GetMembers()) {
        const auto& request = member->spellPointRequest;
        if (!request) continue;
        // Received points come first: 3 of 10 is logged as "3/10". The local player's request is
        // listed too, unlike in Share.
        SharingLog().LogInfo("Request for user {0} -> {1}/{2} (Ends in: {3})", member->Name(), request->receivedPoints,
                             request->requestedPoints,
                             ui::LocalizedTimerWithUnits(request->timer.TimeLeft()).Localize());
    }
}

}
