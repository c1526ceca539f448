#pragma once

#include "app/services/timer_service.h"
#include "engine/disposable.h"
#include "platform/support/support_tool.h"

namespace quintara::platform {

// Polls the number of updates after each interval, and whenever the game returns from the background. The interval
// starts when the last poll has ended.
class RequestUpdateController : public virtual engine::Living, public engine::IDisposable {
public:
    RequestUpdateController(IRequestUpdateProvider& updateProvider, engine::TimeSpan updateInterval);

    int UpdateCount() const { return updateCount; }
    void Update(bool refresh);  // ignored while a poll is running
    void ClearUpdates() { SetUpdateCount(0); }
    void Dispose() override;  // also ignores the answer of a running poll

private:
    void OnGameFromBackground(engine::TimeSpan) { Update(false); }
    void OnUpdated(int count);
    void OnUpdateFailed(const std::exception& failure);
    void FinishPoll();
    void SetUpdateCount(int count);
    void RemoveTimer();

    const engine::Ref<IRequestUpdateProvider> updateProvider;
    const engine::TimeSpan updateInterval;
    int updateCount = 0;
    bool isUpdating = false;
    app::TimerHandle timerHandle;
};

}
