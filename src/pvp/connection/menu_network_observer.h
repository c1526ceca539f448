#pragma once

#include "engine/component.h"

namespace quintara::pvp {

// Closes a connection to the room server that is left open in the menu, within a second. It spares the connection of a
// search and of a match that is being loaded.
class MenuNetworkObserver : public engine::WithoutFields<MenuNetworkObserver, engine::Component> {
protected:
    void OnStarted() override;

private:
    engine::Routine CheckConnection();
};

}
