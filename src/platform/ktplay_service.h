#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/messaging/binding.h"
#include "engine/disposable.h"
#include "engine/signal.h"
#include "engine/time.h"
#include "platform/ktplay_controller.h"

namespace quintara::player {
struct User;
}

namespace quintara::platform {

// Connects the game with the players' community: logs the player in, sets the name and language, and shows badges for
// news.
class KTplayService : public core::IService, public engine::IDisposable {
public:
    explicit KTplayService(std::shared_ptr<IKTplayController> controller);

    bool IsReadyToUse() const { return controller->IsLoggedIn() && controller->IsEnabled(); }
    bool IsEnabled() const { return controller->IsEnabled(); }
    bool IsShowing() const { return controller->IsShowing(); }
    bool IsAvailable() const { return isAvailable; }
    bool HasNewActivity() const { return hasNewActivity; }

    void Show();  // also removes the badges
    void Hide() { controller->Hide(); }
    void Dispose() override;

private:
    void OnUserLoaded(const player::User& user);
    void OnLoginStatusChanged(bool isLoggedIn);
    void OnAvailabilityChanged(bool value);
    void OnActivityStatusChanged(bool value);
    void OnOpened();
    void OnClosed();
    void OnStartSound();
    void OnStopSound();
    void OnNameUpdated(bool, const std::string&, const std::string& newName) { controller->SetPlayerName(newName); }
    void UpdateLanguage();

    const std::shared_ptr<IKTplayController> controller;
    bool hasNewActivity = false, isAvailable = false;
    std::optional<double> openedAt;  // seconds since the start of the program
};

class KTplayAvailabilityChangedSignal : public engine::Signal<bool> {};
class KTplayLoginStatusChangedSignal : public engine::Signal<bool> {};
class KTplayActivityStatusChangedSignal : public engine::Signal<bool> {};
class KTplayOpenedSignal : public engine::Signal<> {};
// With the time for which the community was open.
class KTplayClosedSignal : public engine::Signal<engine::TimeSpan> {};

}
