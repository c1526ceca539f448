/*
 * Keeps a count up to date by asking a provider for it again and again. Update starts a poll and
 * blocks others until the answer or the failure arrives; both ways lead through FinishPoll, which
 * allows polls again and sets the timer for the next one. A signal goes out only when the count
 * differs from the last.
 */
#include "platform/support/request_update_controller.h"

#include <utility>

#include "app/context/application_signals.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "platform/support/support_service.h"

namespace quintara::platform {

using core::GlobalContext::GetSignal;
using engine::Bind;

RequestUpdateController::RequestUpdateController(IRequestUpdateProvider& updateProvider,
                                                 engine::TimeSpan updateInterval)
    : updateProvider(&updateProvider),
      updateInterval(updateInterval) {
    GetSignal<app::GameFromBackgroundSignal>().AddListener(Bind<&RequestUpdateController::OnGameFromBackground>(this));
}

void RequestUpdateController::Update(bool refresh) {
    if (isUpdating || !IsAlive()) return;
    isUpdating = true;
    // A poll started early replaces the waiting timer, so two chains of polls never run side by
    // side.
    RemoveTimer();
    const auto count = updateProvider->ProvideUpdateCount(refresh);
    count.Done(Bind<&RequestUpdateController::OnUpdated>(this), Bind<&RequestUpdateController::OnUpdateFailed>(this));
}

// The poll is finished first, so a listener of the signal may call Update again without being
// ignored.
void RequestUpdateController::OnUpdated(int count) {
    FinishPoll();
    SetUpdateCount(count);
}

// The old count stays, and the next poll is still scheduled.
void RequestUpdateController::OnUpdateFailed(const std::exception& failure) {
    core::Logger<RequestUpdateController>().LogWarning("Updating failed: {0}", failure.what());
    FinishPoll();
}

void RequestUpdateController::FinishPoll() {
    isUpdating = false;
    RemoveTimer();
    timerHandle = app::TimerService::Instance()->AddTimer(Bind(this, [this] { Update(true); }),
                                                          static_cast<float>(updateInterval.TotalSeconds()));
}

void RequestUpdateController::SetUpdateCount(int count) {
    // Going from 2 to 2 is silent; going from 2 to 0 dispatches.
    if (std::exchange(updateCount, count) != count) GetSignal<SupportRequestUpdateSignal>().Dispatch();
}

void RequestUpdateController::RemoveTimer() {
    app::TimerService::Instance()->RemoveTimer(std::exchange(timerHandle, {}));
}

void RequestUpdateController::Dispose() {
    RemoveTimer();
    EndLife();
}

}
