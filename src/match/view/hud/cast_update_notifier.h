#pragma once

#include "engine/callback.h"
#include "match/players/quintara_player.h"

namespace quintara::match {

// Notifies a view when the values of a cast or an active spell may have changed. Make it when the spell is shown: the
// spell's own rules have begun to listen by then, so they have applied an event before the view hears of it.
class SpellCastUpdateNotifier : public virtual engine::Living {
public:
    SpellCastUpdateNotifier(const QuintaraPlayer* player, engine::Callback<> onUpdate);

private:
    void InformListeners() { onUpdate(); }

    const QuintaraPlayer* const player;  // the chains of other players are ignored
    const engine::Callback<> onUpdate;
};

}
