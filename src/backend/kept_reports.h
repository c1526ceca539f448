#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "app/services/timer_service.h"
#include "backend/exceptions.h"
#include "backend/network_service.h"
#include "core/messaging/global_context.h"
#include "engine/description.h"
#include "engine/promise.h"
#include "player/user_storage_service.h"

namespace quintara::backend {

// Reports that the server must get although nobody waits for its answer. Each one stays on the device until the server
// has accepted or refused it. After a failure it is sent again from the menu, and after the next login, so the server
// may get it more than once. `Report` is a record with a `Describe`.
template<class Report> class KeptReports {
public:
    using Sender = engine::Promise<> (*)(const Report& report);

    constexpr KeptReports(const char* storageKey, Sender send) : storageKey(storageKey), send(send) {}

    void Send(const Report& report) const {
        auto reports = Stored();
        reports.push_back(report);
        Store(reports);
        Try(report);
    }
    std::vector<Report> Stored() const {
        return core::GlobalContext::GetService<player::UserStorageService>()->GetValueList<Report>(storageKey);
    }
    void SendStored() const {  // after a login
        for (const Report& report : Stored()) Try(report);
    }

private:
    static constexpr float secondsBetweenTries = 15;

    void Store(const std::vector<Report>& reports) const {
        core::GlobalContext::GetService<player::UserStorageService>()->SetValueList(storageKey, reports);
    }
    static auto IsEqualTo(const Report& report) {
        return [json = engine::ToJson(report)](const Report& other) { return engine::ToJson(other) == json; };
    }
    void Remove(const Report& report) const {
        auto reports = Stored();
        if (std::erase_if(reports, IsEqualTo(report)) > 0) Store(reports);
    }

    void Try(const Report& report) const {
        const auto onFailed = [*this, report](const std::exception& failure) {
            if (BackendException::IsFinalRefusal(failure)) return Remove(report);
            const auto* const error = dynamic_cast<const BackendException*>(&failure);
            const bool isAnswered = error && error->httpStatusCode > 0;
            if (!isAnswered) TryLater(report);  // after any other answer, the next login sends it again
        };
        send(report).Done([*this, report] { Remove(report); }, onFailed);
    }
    void TryLater(const Report& report) const {
        const auto tryAgain = [*this, report] {
            if (std::ranges::none_of(Stored(), IsEqualTo(report))) return;  // a login has sent it meanwhile
            const bool isInMenu = core::GlobalContext::GetService<NetworkService>()->CanSendMenuRequests();
            isInMenu ? Try(report) : TryLater(report);
        };
        core::GlobalContext::GetService<app::TimerService>()->AddTimer(tryAgain, secondsBetweenTries);
    }

    const char* const storageKey;
    const Sender send;
};

}
