#include "match/bots/bot_patterns.h"

#include <algorithm>

#include "match/players/mana_definition.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/token_definition.h"

namespace quintara::match {

static bool IsOneOf(const app::ADefinition* definition, const auto& list) {
    return definition && std::ranges::any_of(list, [&](const auto* each) { return each && *each == *definition; });
}

bool BotSpellDefinition::Matches(const SpellDefinition& spell) const {
    if (IsOneOf(spell.category, excludedSpellCategories)) return false;
    if (!mana.empty() && !IsOneOf(spell.manaType, mana)) return false;
    if (!excludedMeta.empty() && spell.HasMeta(excludedMeta)) return false;
    if (implicitEffects.empty() && spellTypes.empty()) return true;
    return IsOneOf(&spell, spellTypes) || (!implicitEffects.empty() && spell.HasMeta(implicitEffects));
}

bool BotTokenDefinition::Matches(const TokenDefinition& token) const {
    if (!explicitTokenTypes.empty() && !IsOneOf(&token, explicitTokenTypes)) return false;
    if (implicitTokenManaType && !(token.manaType && *token.manaType == *implicitTokenManaType)) return false;
    return token.HasMeta(implicitTokenMetaInformation);
}

void BotSpellDefinition::Describe(engine::Description<BotSpellDefinition>& d) {
    using D = BotSpellDefinition;
    d.Base<Asset>()
        .Field<&D::implicitEffects>("ImplicitEffects")
        .Field<&D::excludedMeta>("ExcludedMeta")
        .Field<&D::mana>("Mana")
        .Field<&D::maxLength>("MaxLength")
        .Field<&D::minLength>("MinXP")
        .Field<&D::isPotentiallyDeadly>("IsPotentiallyDeadly")
        .Field<&D::spellTypes>("SpellTypes")
        .Fields<&D::excludedSpellCategories>();
}

void BotTokenDefinition::Describe(engine::Description<BotTokenDefinition>& d) {
    using D = BotTokenDefinition;
    d.Base<Asset>()
        .Fields<&D::implicitTokenMetaInformation>()
        .Field<&D::implicitTokenManaType>("ImplicitTokenManaType")
        .Field<&D::explicitTokenTypes>("ExplicitTokenTypes");
}

void BotTrickDefinition::Describe(engine::Description<BotTrickDefinition>& d) {
    d.Base<Asset>().Field<&BotTrickDefinition::spell>("Spell").Field<&BotTrickDefinition::chainLength>("ChainLength");
}

}
