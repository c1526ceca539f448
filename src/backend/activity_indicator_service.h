#pragma once

#include <vector>

#include "app/services/timer_service.h"
#include "core/common/anchored_bool.h"
#include "core/messaging/binding.h"
#include "engine/promise.h"

namespace quintara::backend {

// Keeps the player from touching anything while somebody waits for an answer. Input is blocked at once. The indicator
// shows only after half a second, and then for at least half a second, so that it never flickers.
class ActivityIndicatorService : public core::IService {
public:
    engine::Promise<> StartIndicator(const engine::Living& anchor);  // resolved already; an anchor counts once

    // Resolved at the next clean-up, when all anchors are removed and the indicator has gone. So whoever holds the
    // indicator must not wait for a request that is sent with the indicator.
    engine::Promise<> StopIndicator(const engine::Living& anchor);
    template<class T> engine::Promise<T> StopIndicator(const engine::Living& anchor, T value) {
        return StopIndicator(anchor).Then([value = std::move(value)] { return value; });
    }

private:
    enum class EStates { Inactive, DelayActive, Active, DelayInactive };

    void Show();
    void OnMinimalTimeReached();
    void Disable();
    void CleanUp();

    EStates state = EStates::Inactive;
    core::AnchoredBool isEnabled{false};
    bool minimalDurationReached = false;
    app::TimerHandle timerHandle;
    std::vector<engine::Promise<>> promises;
};

}
