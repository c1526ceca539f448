#pragma once

#include <memory>

#include "app/services/timer_service.h"
#include "core/messaging/binding.h"
#include "engine/disposable.h"
#include "engine/signal.h"
#include "engine/time.h"

namespace quintara::player {
struct User;
}

namespace quintara::platform {

class ISupportToolImpl;
class RequestUpdateController;

class SupportRequestUpdateSignal : public engine::Signal<> {};  // the update count has changed

// The help desk: its articles, the player's requests, and the number of requests with an unseen answer. It is
// initialized a minute after the first login, or when one of its screens is opened. Before the login no screen opens.
class SupportService : public core::IService, public engine::IDisposable {
public:
    static constexpr engine::TimeSpan initializeDelay = engine::TimeSpan::FromMinutes(1);
    static constexpr engine::TimeSpan updateInterval = engine::TimeSpan::FromMinutes(10);

    SupportService();
    ~SupportService() override;

    // Both set the update count to 0.
    void ShowHelpCenter();
    void ShowRequestList();

    int GetUpdateCount() const;
    void UpdateRequestUpdates();  // polls at once
    void ClearUpdates();

    void Dispose() override;

private:
    void OnUserLoaded(const player::User&);
    void Initialize();
    void UpdateLanguage();

    std::unique_ptr<ISupportToolImpl> impl;
    std::unique_ptr<RequestUpdateController> updateController;  // null before the initialization
    app::TimerHandle initializeHandle;
};

}
