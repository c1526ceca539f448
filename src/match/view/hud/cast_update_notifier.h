#pragma once

#include "engine/callback.h"
#include "match/players/quintara_player.h"

namespace quintara::match {

// Notifies a view when the values of a chain, a cast or an active spell may have changed.
class SpellCastUpdateNotifier : public virtual engine::Living {
public:
    explicit SpellCastUpdateNotifier(engine::Callback<> onUpdate);

    void SetPlayer(const QuintaraPlayer* value) { player = value; }  // ignores the chains of other players from now on
    void Start() { isRunning = true; }
    void Stop() { isRunning = false; }

private:
    void InformListeners();

    const engine::Callback<> onUpdate;
    const QuintaraPlayer* player = nullptr;
    bool isRunning = false;
};

}
