/*
 * Turns names, codes and actions into Cheat objects. The backend cheats built here meet in
 * SendCheatRequest, which applies the returned user, shows a toast and then calls the finish
 * callback; a failure goes to OnCheatFailed instead. The lambdas hold copies of their arguments,
 * since they run after the function that made them has returned.
 */
#include "cheats/cheat_kinds.h"

#include "app/scenes/game_scenes.h"
#include "backend/answers/response_handler.h"
#include "backend/requests/settings_requests.h"
#include "core/logging/log_manager.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "ui/dialogs/popup.h"
#include "ui/dialogs/toast.h"

namespace quintara::cheats {

using backend::BackendResponseHandler::HandleBackendUser;
using core::GlobalContext::GetSignal;

void ShowCheatToast(const std::string& text) {
    GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(ui::FixedLocalizedText(text)));
}

void ReloadMenu() { GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu, .showCurtain = true}); }

void OnCheatFailed(const std::exception& failure) {
    core::Logger<"BackendCheat">().LogError("{0}", failure.what());
    ShowCheatToast("Cheat Failed");
}

// The handle is taken before the request is sent and travels in the callback to HandleBackendUser.
void SendCheatRequest(const std::string& code, const CheatParameters& parameters, std::function<void()> onFinished) {
    const auto handle = backend::BackendResponseHandler::RegisterUserUpdate();
    const auto apply = [handle, onFinished = std::move(onFinished)](const backend::BackendUser& user) {
        HandleBackendUser(handle, user);
        ShowCheatToast("Cheat Executed");
        // Comes last so that ReloadMenu, for example, runs after the user has been handled. The
        // callback may be empty, as its default is nullptr.
        if (onFinished) onFinished();
    };
    backend::CheatBackendRequest::SendRequest<backend::BackendUser>(code, parameters).Done(apply, &OnCheatFailed);
}

// Shows no toast and handles no failure itself, which leaves both to the caller through the
// returned promise.
engine::Promise<std::shared_ptr<player::Reward>> RequestReward(int definitionId, player::EConditionType condition) {
    const auto handle = backend::BackendResponseHandler::RegisterUserUpdate();
    return backend::CheatBackendRequest::SendRequest<backend::BackendRewardResult>("getReward", {definitionId})
        .Then([=](const backend::BackendRewardResult& result) {
            return backend::BackendResponseHandler::HandleBackendReward(handle, condition, result);
        });
}

std::shared_ptr<ui::PopUpDialogContext> CheatPopup(std::string debugName, std::string header, std::string message) {
    auto popup = std::make_shared<ui::PopUpDialogContext>(std::move(debugName));
    popup->headerText = ui::FixedLocalizedText(std::move(header));
    popup->messageText = ui::FixedLocalizedText(std::move(message));
    return popup;
}

// The toast appears as soon as the action returns. If the action only starts a request, that is
// before the answer.
Cheat DelegatedCheat(std::string name, std::function<void()> action) {
    return {std::move(name), [action = std::move(action)] {
                action();
                ShowCheatToast("Cheat Executed");
            }};
}

Cheat SimpleBackendCheat(std::string name, std::string code, CheatParameters parameters,
                         std::function<void()> finishCallback) {
    return {std::move(name), [=] { SendCheatRequest(code, parameters, finishCallback); }};
}

Cheat SimpleBackendWithReloadCheat(std::string name, std::string code) {
    return SimpleBackendCheat(std::move(name), std::move(code), {}, &ReloadMenu);
}

Cheat ActiveHeroCheat(std::string name, std::string code, CheatParameters additionalParameters) {
    return {std::move(name), [=] {
                // The hero is looked up on each run, so the cheat follows a change of hero. The id
                // comes first: hero 12 with {5} sends {12, 5}.
                CheatParameters parameters{player::LocalUser().ActiveHero().id};
                parameters.insert(parameters.end(), additionalParameters.begin(), additionalParameters.end());
                SendCheatRequest(code, parameters);
            }};
}

// The name is both the cheat's name and the title of the list. The sub-cheats are copied into
// entries here, so the vector passed in needn't outlive the call.
Cheat CheatSelectionWrapper(std::string name, SelectionDelegate selectionDelegate,
                            const std::vector<Cheat>& subCheats) {
    std::vector<CheatSelectionData> entries;
    for (const Cheat& cheat : subCheats) entries.push_back({cheat.name, cheat.execute});
    return {name, [=] { selectionDelegate(name, entries); }};
}

}
