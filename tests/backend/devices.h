#pragma once

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <functional>
#include <list>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/scenes/game_load_parameters.h"
#include "backend/embedded_transport.h"
#include "backend/request.h"
#include "core/messaging/game_context.h"
#include "core/messaging/scene_context.h"
#include "engine/application.h"
#include "engine/assets.h"
#include "engine/frame.h"
#include "engine/preferences.h"
#include "engine/scenes.h"
#include "game_classes.h"
#include "player/account_signals.h"
#include "player/game_state.h"
#include "scratch_folder.h"
#include "server/server.h"
#include "ui/dialogs/popup.h"

namespace quintara {

// A game with the real core context but without a scene. Its files survive a restart.
struct TestDevice {
    ScratchFolder folder;
    backend::EmbeddedTransport* network = nullptr;  // loses, delays or spoils answers; null for a remote server
    std::vector<std::string> popups;                // debug names of the popups that the game has shown
    std::unique_ptr<engine::World> world;
};

// A server in memory and the devices that play on it. All their clocks run together. GlobalContext and engine::The
// belong to the current device, which is the one that was added or chosen last.
//
//     Devices devices;
//     devices.Login();
//     devices.Current().network->answersToLose = 1;
//     devices.Current().network->links.Cut();  // of this device to the rooms
//     const auto reward = devices.Await(backend::Send(backend::routes.collectMapReward, {id}));
class Devices {
public:
    Devices() : server(std::make_shared<server::Server>()) {
        server->Seed(1);
        Add();
    }
    explicit Devices(std::filesystem::path clientJson) : clientJson(std::move(clientJson)) { Add(); }

    TestDevice& Add() {
        Start(all.emplace_back());
        return Current();
    }
    void Use(TestDevice& device) {
        current = &device;
        inside.emplace(*device.world);
    }
    TestDevice& Current() const { return *current; }
    void Restart() { Start(Current()); }  // keeps the stored files of the current device

    // Logs the current device in as the loading screen does. The first time this makes an account.
    player::User& Login() {
        const engine::Promise<> loaded;
        core::GlobalContext::GetSignal<player::UserLoadedSignal>().AddListenerOnce(
            [loaded](const player::User&) { loaded.Resolve(); });
        core::GlobalContext::GetSignal<player::LoadLocalPlayerDataSignal>().Dispatch();
        Await(loaded);
        Settle();
        return player::LocalUser();
    }

    void OpenMenu() {
        engine::The<app::TutorialSkipping>().SkipAll();
        engine::The<engine::SceneSystem>().Load("Menu");
        Frames(60, 0.05);
    }

    void Frames(int count, double seconds = 1.0 / 60) {
        for (int i = 0; i < count; ++i) {
            for (TestDevice& device : all) {
                const engine::World::Use insideDevice(*device.world);
                engine::RunFrame(seconds);
            }
            now = now + engine::TimeSpan::FromSeconds(seconds);
            if (server) server->SetTime(now);
            if (!server) usleep(2000);  // a server in another process needs real time to answer
        }
    }
    void Pass(engine::TimeSpan time) { Frames(1, time.TotalSeconds()); }  // as a single long frame

    // Runs frames until the condition is true. Throws after two minutes of game time.
    void RunUntil(const std::function<bool()>& isDone) {
        for (int frame = 0; !isDone(); ++frame) {
            if (frame == 120 * 60)
                throw engine::Error("The test waited in vain; " + testing::PrintToString(Current().popups));
            Frames(1);
        }
    }
    void Settle() { Await(core::GlobalContext::GetService<backend::IBackendConnetion>()->WhenNoOpenRequests()); }

    // Runs frames until the promise is settled. Returns its value or throws its failure.
    template<class T> T Await(const engine::Promise<T>& promise) {
        RunUntil([&] { return !promise.IsPending(); });
        std::exception_ptr failure;
        promise.Catch([&](const std::exception&) { failure = std::current_exception(); });
        if (failure) std::rethrow_exception(failure);
        if constexpr (!std::is_void_v<T>) {
            std::optional<T> result;
            promise.Done([&](const T& value) { result.emplace(value); });
            return *result;
        }
    }

    // Returns the failure of the promise. Throws if it resolves.
    template<class T> backend::BackendException AwaitFailure(const engine::Promise<T>& promise) {
        try {
            Await(promise);
        } catch (const backend::BackendException& failure) {
            return failure;
        }
        throw engine::Error("The request did not fail");
    }

    // Null if the devices use a separate server program. A device that is restarted plays on the one that stands here.
    std::shared_ptr<server::Server> server;

private:
    void Start(TestDevice& device) {
        inside.reset();
        device.world.reset();
        device.world = std::make_unique<engine::World>();
        Use(device);
        RegisterGameClasses();
        engine::The<engine::Clock>().SetUtcNow(now);
        engine::The<engine::Preferences>().Open(device.folder.path / "preferences.db");
        engine::The<engine::Application>().SetDataFolder(device.folder.path);
        if (server)
            device.network = &backend::UseServer(server);
        else
            backend::UseRemoteServer(clientJson);
        core::GlobalContext::GetSignal<ui::OpenDialogSignal>().AddListener([&device](const ui::OpenDialogVO& dialog) {
            if (const auto* const popup = dynamic_cast<const ui::PopUpDialogContext*>(dialog.context.get())) {
                device.popups.push_back(popup->debugName);
            }
        });
        auto context = engine::The<engine::Assets>().Load<core::GameContextDefinition>("contexts/core").CreateContext();
        core::GlobalContext::InstallContext(context);
    }

    std::filesystem::path clientJson;
    engine::DateTime now = engine::Clock().UtcNow();
    std::list<TestDevice> all;
    TestDevice* current = nullptr;
    std::optional<engine::World::Use> inside;
};

}
