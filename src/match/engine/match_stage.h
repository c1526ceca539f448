#pragma once

#include "core/messaging/binding.h"
#include "match/effects/effect_visuals.h"

namespace quintara::match {

class QuintaraPlayer;
struct SpellCastVO;

// How the rules of a match show and play things. Calls return at once and never change the outcome of the match. This
// default implementation shows nothing; it is used for matches without a screen.
class IMatchStage : public core::IService {
public:
    // A running effect or sound. `Stop` ignores one that has already ended.
    enum class Handle : int { None };

    virtual Handle Show(const PrefabVisualizer&, const SpellCastVO&) { return Handle::None; }
    virtual Handle Fire(const ProjectileVisualizer&, const QuintaraPlayer* /*from*/, const QuintaraPlayer* /*to*/,
                        int /*flyTicks*/) {
        return Handle::None;
    }
    virtual Handle Play(const SpellAudioDefinition&) { return Handle::None; }
    virtual void Stop(Handle) {}
};

}
