#pragma once

#include "app/services/timer_service.h"
#include "engine/disposable.h"
#include "platform/support/support_tool.h"

namespace quintara::platform {

// Polls the update count an interval after the last poll has ended, and at each return from the background.
class RequestUpdateController : public virtual engine::Living, public engine::IDisposable {
public:
    RequestUpdateController(IRequestUpdateProvider& updateProvider, engine::TimeSpan updateInterval);

    int UpdateCount() const { return updateCount; }
    void Update(bool refresh);  // dropped while a poll is running
    void ClearUpdates() { SetUpdateCount(0); }
    void Dispose() override;  // an answer that is under way is ignored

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
