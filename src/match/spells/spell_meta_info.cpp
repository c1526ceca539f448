/*
 * Describes the fields of a spell's summary and of the secondary effects nested in it.
 */
#include "match/spells/spell_meta_info.h"

namespace quintara::match {

void SecondaryEffectInfo::Describe(engine::Description<SecondaryEffectInfo>& d) {
    using D = SecondaryEffectInfo;
    // These names are passed explicitly because they start with a capital, unlike the members;
    // renaming a member therefore leaves the name in the description as it is.
    d.Field<&D::effect>("Effect")
        .Field<&D::condition>("Condition")
        .Field<&D::count>("Count")
        .Field<&D::targetsOpponent>("TargetsOpponent")
        .Field<&D::chance>("Chance")
        .Field<&D::casterTokenBase>("CasterTokenBase")
        .Field<&D::tokenBasedScaleCount>("TokenBasedScaleCount")
        .Field<&D::modifications>("Modifications");
}

void SpellMetaInfoDefinition::Describe(engine::Description<SpellMetaInfoDefinition>& d) {
    using D = SpellMetaInfoDefinition;
    d.Base<Asset>()
        .Fields<&D::info, &D::spellType, &D::projectileCount, &D::speed, &D::targetsAll, &D::doAcceptPowerTolerance,
                &D::secondaryEffects>();
}

}
