/*
 * Lists the authored fields of a token and of its description for the asset system; a token adds
 * its look, match behaviour, mana type, lifetime and meta information to those of `ADefinition`.
 */
#include "match/spells/token_definition.h"

#include "engine/ui/sprites.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_details.h"
#include "match/spells/token_match_definition.h"

namespace quintara::match {

void TokenDescription::Describe(engine::Description<TokenDescription>& d) { d.Fields<&TokenDescription::details>(); }

void TokenDefinition::Describe(engine::Description<TokenDefinition>& d) {
    using D = TokenDefinition;
    d.Base<ADefinition>()
        .Fields<&D::icon, &D::description, &D::matchDefinition, &D::manaType, &D::lifeTime, &D::isConsumable,
                &D::canBeClearedByBoard, &D::metaInformation>();
}

}
