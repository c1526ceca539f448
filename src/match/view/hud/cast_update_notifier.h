#pragma once

#include "engine/callback.h"
#include "match/players/quintara_player.h"

namespace quintara::match {

// Tells a view when the numbers of a chain, a cast or an active spell may be others.
class SpellCastUpdateNotifier : public virtual engine::Living {
public:
    explicit SpellCastUpdateNotifier(engine::Callback<> onUpdate);

    void SetPlayer(const QuintaraPlayer* value) { player = value; }  // chains of others don't matter then
    void Start() { isRunning = true; }
    void Stop() { isRunning = false; }

private:
    void InformListeners();

    const engine::Callback<> onUpdate;
    const QuintaraPlayer* player = nullptr;
    bool isRunning = false;
};

}
