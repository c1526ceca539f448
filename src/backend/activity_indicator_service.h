#pragma once

#include <vector>

#include "app/services/timer_service.h"
#include "core/common/anchored_bool.h"
#include "core/messaging/binding.h"
#include "engine/promise.h"

namespace quintara::backend {

// Blocks all touches while the game waits for an answer. The indicator appears only after half a second, and then stays
// for at least half a second, so that it never flickers.
class ActivityIndicatorService : public core::IService {
public:
    // Already resolved; starting twice with one anchor has no further effect.
    engine::Promise<> StartIndicator(const engine::Living& anchor);

    // Resolved when all anchors have stopped the indicator and it has disappeared. Therefore, code that keeps the
    // indicator running must not wait for a request that uses the indicator itself.
    engine::Promise<> StopIndicator(const engine::Living& anchor);
    template<class T> engine::Promise<T> StopIndicator(const engine::Living& anchor, T value) {
        return StopIndicator(anchor).Then([value = std::move(value)] { return value; });
    }

    bool IsActive() const { return state != EStates::Inactive; }  // touches are blocked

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
