#pragma once

#include <vector>

#include "engine/assets.h"

namespace quintara::match {

class QuintaraPlayer;
struct SpellCastVO;

// Chooses the targets of an effect. `targets` is empty at first.
class ASpellTargetSelectorDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<ASpellTargetSelectorDefinition>& d) { d.Base<Asset>(); }
    virtual void SelectTargets(const SpellCastVO& cast, std::vector<QuintaraPlayer*>& targets) const = 0;
};

}
