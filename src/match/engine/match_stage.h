#pragma once

#include "core/messaging/binding.h"
#include "match/effects/effect_visuals.h"

namespace quintara::match {

class QuintaraPlayer;
struct SpellCastVO;

// What the rules of a match ask of its screen. It answers at once, and no answer changes what happens in the match.
// This one shows nothing: it serves matches without a screen.
class IMatchStage : public core::IService {
public:
    // Something that is shown or heard. It may have ended by itself; then Stop does nothing.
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
