/*
 * Drives the full game in tests: it loads the loading screen, waits for scenes, presses dialog
 * buttons and alters what the server answers. StartGame chains OpenLoadingScreen and AwaitScene
 * and hands out the local user, while tests that expect the start to fail call OpenLoadingScreen
 * alone and pass frames themselves. The dialog helpers go through the controller of the current
 * dialog service, which may be absent.
 */
#pragma once

#include "app/scenes/game_load_parameters.h"
#include "backend/answers/response_handler.h"
#include "backend/devices.h"
#include "backend/requests/settings_requests.h"
#include "backend/shared/envelope.h"
#include "engine/scenes.h"
#include "engine/ui/input/button.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara {

// Devices that run the whole game with its scenes, starting with the loading screen.
class StartedDevices : public Devices {
public:
    void OpenLoadingScreen() {
        // Comes before the load, so that the tutorials are already skipped when the loading screen
        // starts.
        engine::The<app::TutorialSkipping>().SkipAll();
        engine::The<engine::SceneSystem>().Load("LoadingScreen");
    }
    void AwaitScene(const std::string& name) {
        // Compares the whole list, so the scene must be the only one loaded. While a second scene
        // is still open beside it, the wait goes on.
        RunUntil([&] { return Scenes() == std::vector{name}; });
        Frames(5);
        Settle();
    }
    player::User& StartGame() {
        OpenLoadingScreen();
        AwaitScene("Menu");
        return player::LocalUser();
    }

    static std::vector<std::string> Scenes() {
        std::vector<std::string> names;
        for (const auto* scene : engine::The<engine::SceneSystem>().LoadedScenes()) names.push_back(scene->Name());
        return names;
    }
    // Gives false while there is no controller, so it can be asked at any stage of the start.
    template<class D> static bool IsOpen() { return Dialogs() && Dialogs()->IsDialogOpen<D>(); }

    // Presses the button with this name in the foreground dialog. By default, its first button.
    static void Press(const std::string& name = "Button") {
        // Needs an open dialog, since neither the controller nor the foreground dialog is checked.
        // Names are compared by their beginning, so "Button" also finds a "ButtonClose". The loop
        // is left with the click, which may close the dialog that owns the list.
        for (auto* button : Dialogs()->GetForegroundDialog()->Object().GetAllBelow<engine::Button>(false)) {
            if (button->Object().name.starts_with(name)) return button->OnClick();
        }
        throw engine::Error("There is no button " + name);
    }

    // Changes the answers of a route before the current device receives them.
    template<class Body, class Answer> void EditAnswers(const backend::Route<Body, Answer>& route,
                                                        std::type_identity_t<std::function<void(Answer&)>> edit) {
        // The body is opened with the server's envelope key, edited as an object and sealed again,
        // so the device can read it like an unchanged one. The Answer type is deduced from the
        // route alone, which lets callers pass a plain lambda. The route is held by reference and
        // must outlive the network's use of it. Setting this replaces an earlier intercept, so a
        // second call drops the first edit.
        Current().network->intercept = [&route, edit, envelope = backend::Base64Serializer(server->Keys().envelope)](
                                           const backend::HttpRequest& request, backend::TransferResult& result) {
            if (!request.path.ends_with(route.path)) return;
            Answer answer;
            engine::FromJson(answer, envelope.Open(result.answer.body));
            edit(answer);
            result.answer.body = envelope.Seal(engine::ToJson(answer));
        };
    }

    // Runs a cheat on the current account, and then loads the changed user.
    void Cheat(const std::string& name, const std::vector<engine::FormatArgument>& parameters = {}) {
        // The level is raised before the cheat is sent, and the user is fetched only after the
        // cheat has been answered.
        server->SetAccountLevel(player::LocalUser().playerTag, "DEVELOPER");
        Await(backend::CheatBackendRequest::SendRequest<backend::BackendRewardResult>(name, parameters));
        FetchUser();
    }
    void FetchUser() {
        // The handle is taken before the request goes out and is passed on with its answer.
        const auto handle = backend::BackendResponseHandler::RegisterUserUpdate();
        backend::BackendResponseHandler::HandleBackendUser(handle, Await(backend::Send(backend::routes.getUser)));
    }

private:
    static ui::DialogController* Dialogs() {
        return core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
    }
};

}
