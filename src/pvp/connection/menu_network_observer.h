#pragma once

#include "engine/component.h"

namespace quintara::pvp {

// In the menu, closes an unused connection to the room server within a second. Connections of a running search, or of a
// match that is being loaded, stay open.
class MenuNetworkObserver : public engine::WithoutFields<MenuNetworkObserver, engine::Component> {
protected:
    void OnStarted() override;

private:
    engine::Routine CheckConnection();
};

}
