#pragma once

#include <memory>
#include <vector>

#include "app/services/timer_service.h"
#include "match/spells/token_match_definition.h"

namespace quintara::match {

// A visual effect or sound that lasts from one event of a token to another.
class ATokenEventView : public virtual engine::Living {
public:
    void AttachTo(TokenEntryAttachment& newToken);
    void Detach();
    void HandleTokenEvent(ETokenEvents event);

protected:
    // If `playsOut` is true, neither a new start nor the end of the token interrupts it.
    ATokenEventView(ETokenEvents startEvent, const std::vector<ETokenEvents>& endEvents, float delay, bool playsOut)
        : startEvent(startEvent),
          endEvents(endEvents),
          delay(delay),
          playsOut(playsOut) {}

    const TokenEntryAttachment& Token() const { return *token; }
    virtual void Start() = 0;
    virtual void Stop() = 0;
    // Called when the start event comes and a delay begins. Unless this stops it, what an earlier start event has begun
    // goes on until the delay is over.
    virtual void OnDelayed() {}

private:
    void Restart();
    void CancelStart();

    const ETokenEvents startEvent;
    const std::vector<ETokenEvents>& endEvents;
    const float delay;
    const bool playsOut;
    TokenEntryAttachment* token = nullptr;
    app::TimerHandle pendingStart;
};

// Creates the views of all visual effects and sounds. Effects that are anchored at the token are placed below
// `container`.
std::vector<std::unique_ptr<ATokenEventView>> MakeTokenEventViews(const TokenEventConfig& config,
                                                                  engine::SceneObject& container);

}
