#pragma once

#include <memory>
#include <vector>

#include "app/services/timer_service.h"
#include "match/spells/token_match_definition.h"

namespace quintara::match {

// Shows or plays something from one event of a token to another.
class ATokenEventView : public virtual engine::Living {
public:
    void AttachTo(TokenEntryAttachment& newToken);
    void Detach();
    void HandleTokenEvent(ETokenEvents event);

protected:
    // Who plays out is not cut short by a new start, nor by the end of the token.
    ATokenEventView(ETokenEvents startEvent, const std::vector<ETokenEvents>& endEvents, float delay, bool playsOut)
        : startEvent(startEvent),
          endEvents(endEvents),
          delay(delay),
          playsOut(playsOut) {}

    const TokenEntryAttachment& Token() const { return *token; }
    virtual void Start() = 0;
    virtual void Stop() = 0;

private:
    void CancelStart();

    const ETokenEvents startEvent;
    const std::vector<ETokenEvents>& endEvents;
    const float delay;
    const bool playsOut;
    TokenEntryAttachment* token = nullptr;
    app::TimerHandle pendingStart;
};

// The pictures, then the sounds. What lies at the token itself comes below the container.
std::vector<std::unique_ptr<ATokenEventView>> MakeTokenEventViews(const TokenEventConfig& config,
                                                                  engine::SceneObject& container);

}
