/*
 * Turns authored spell and token descriptions into localized text whose numbers match a level.
 * Parameters are stored as strings, so both paths first read a number from them with `ParseNumber`
 * and then scale it, mostly through `SpellDefinition::GetCalculatedPower`. Spell texts go through
 * `CreateText`, which localizes each parameter and can append the gain of the next level. Token
 * messages go through `LocalizeMessage`, which joins one line per entry and shows no upgrade. The
 * `Describe` functions tie the fields of the definitions to the names they have in the authored
 * data.
 */
#include <algorithm>
#include <charconv>
#include <optional>

#include "core/logging/log_manager.h"
#include "engine/ui/sprites.h"
#include "match/spells/contracts/spell_chain_info.h"
#include "match/spells/contracts/spell_definition.h"
#include "match/spells/contracts/spell_details.h"

// The texts of spells and tokens, and how they are authored.
namespace quintara::match {

using ui::LocalizedNumber;
using ui::LocalizedText;

static core::IBrendixLogger& LOGGER = core::LogManager::GetLogger("SpellTexts");

// Accepts a whole decimal integer with optional spaces around it, and returns nothing for all
// else: empty text, trailing characters as in "12%" or "1.5", and values that don't fit an int.
static std::optional<int> ParseNumber(std::string_view text) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    // `from_chars` takes a minus sign but no plus sign, so "+5" has to lose its plus to be read as
    // 5. "+-5" keeps it and is therefore rejected instead of being read as -5.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    int number = 0;
    const auto parsed = std::from_chars(text.data(), text.data() + text.size(), number);
    // The end pointer has to be checked too, because `from_chars` reports success as soon as a
    // prefix such as the 12 of "12a" is a number.
    if (parsed.ec == std::errc() && parsed.ptr == text.data() + text.size()) return number;
    return std::nullopt;
}

// A number, and what the next level adds to it.
static std::string WithUpgrade(int number, int nextNumber, bool upgradeAvailable) {
    if (!upgradeAvailable) return LocalizedNumber(number).Localize();
    // The label gets the difference, not the next value: 10 now and 12 at the next level pass 2 to
    // it.
    return ui::LocalizedTextChain(" ", LocalizedNumber(number),
                                  LocalizedText("label_spellUpgradeValue", nextNumber - number))
        .Localize();
}

// Text parameters are returned unchanged and never parsed. The other types need an integer; one
// that can't be read is logged and shown as "NaN", so a mistake in the data doesn't stop the rest
// of the text.
std::string SpellTextParameter::Localize(int spellLevel, bool upgradeAvailable) const {
    if (parameterType == ETypes::Text) return value;
    const auto number = ParseNumber(value);
    if (!number) {
        LOGGER.LogException("ArgumentException", "Value '{0}' can not be parsed to an integer!", value);
        return "NaN";
    }
    if (parameterType == ETypes::LeveledNumber) {
        // Grows by exactly one per level, and levels below 1 count as level 1. A value of "3"
        // gives 3 at levels 0 and 1, and 6 at level 4, where the upgrade shown is 1.
        const int leveled = *number + std::max(spellLevel, 1) - 1;
        return WithUpgrade(leveled, leveled + 1, upgradeAvailable);
    }
    // `multiplier` matters for this one type only; for the others it is ignored.
    const int factor = parameterType == ETypes::LeveledMultipliedNumber ? multiplier : 1;
    // The factor is applied after the power is calculated, for both levels, so the upgrade shown
    // is multiplied as well. With a factor of 3, powers of 10 and 12 become 30 and 36, and the
    // gain is 6.
    const auto scaled = [&](int level) { return factor * SpellDefinition::GetCalculatedPower(level, *number); };
    return WithUpgrade(scaled(spellLevel), scaled(spellLevel + 1), upgradeAvailable);
}

// The parameters become finished strings here, in their authored order, so a text for another
// level has to be created anew.
ui::SharedText LocalizedSpellText::CreateText(int spellLevel, bool upgradeAvailable) const {
    std::vector<ui::TextParameter> texts;
    for (const auto& parameter : parameters) {
        texts.emplace_back(engine::FormatArgument(parameter.Localize(spellLevel, upgradeAvailable)));
    }
    return LocalizedText(textValue, std::move(texts));
}

// Unlike a spell parameter, a number is handed over as an integer rather than as localized text,
// and one that can't be parsed is logged and counted as 0 instead of "NaN".
static engine::FormatArgument ArgumentOf(const TokenDetailsDefinition::EntryParameter& parameter, int tokenLevel) {
    if (parameter.type == TokenDetailsDefinition::EParameterTypes::Text) return parameter.value;
    const auto number = ParseNumber(parameter.value);
    if (!number) {
        LOGGER.LogException("ArgumentException", "Token Value '{0}' can not be parsed to an integer!", parameter.value);
    }
    return SpellDefinition::GetCalculatedPower(tokenLevel, number.value_or(0));
}

std::string TokenDetailsDefinition::LocalizeMessage(int tokenLevel) const {
    std::string message;
    for (const Entry& entry : entries) {
        std::vector<ui::TextParameter> arguments;
        for (const auto& parameter : entry.parameters) arguments.emplace_back(ArgumentOf(parameter, tokenLevel));
        // The break goes before an entry and only if there is text already, so the message neither
        // starts nor ends with an extra line break when its entries have text. Without entries it
        // is empty.
        if (!message.empty()) message += "\n";
        message += LocalizedText(entry.locaKey, std::move(arguments)).Localize();
    }
    return message;
}

void SpellDetailsCategoryDefinition::Describe(engine::Description<SpellDetailsCategoryDefinition>& d) {
    d.Base<Asset>()
        .Field<&SpellDetailsCategoryDefinition::categoryName>("categoryName")
        .Field<&SpellDetailsCategoryDefinition::categoryIcon>("categoryIcon")
        .Field<&SpellDetailsCategoryDefinition::categoryDescription>("categoryDescription")
        .Field<&SpellDetailsCategoryDefinition::categoryPriority>("categoryPriority")
        .Field<&SpellDetailsCategoryDefinition::valueType>("valueType");
}

void SpellDetailsEntry::Describe(engine::Description<SpellDetailsEntry>& d) {
    d.Field<&SpellDetailsEntry::category>("category").Field<&SpellDetailsEntry::value>("value");
}

void SpellTextParameter::Describe(engine::Description<SpellTextParameter>& d) {
    d.Field<&SpellTextParameter::parameterType>("parameterType")
        .Field<&SpellTextParameter::value>("value")
        .Field<&SpellTextParameter::multiplier>("multiplier");
}

void LocalizedSpellText::Describe(engine::Description<LocalizedSpellText>& d) {
    d.Field<&LocalizedSpellText::textValue>("textValue").Field<&LocalizedSpellText::parameters>("parameters");
}

void ASpellDetailsDefinition::Describe(engine::Description<ASpellDetailsDefinition>& d) {
    d.Base<Asset>().Field<&ASpellDetailsDefinition::header>("header");
}

void TokenDetailsDefinition::EntryParameter::Describe(engine::Description<TokenDetailsDefinition::EntryParameter>& d) {
    // These names are capitalised, unlike the members and unlike those of `SpellTextParameter`, so
    // they can't be derived from the member names.
    d.Field<&TokenDetailsDefinition::EntryParameter::type>("Type")
        .Field<&TokenDetailsDefinition::EntryParameter::value>("Value");
}

void TokenDetailsDefinition::Entry::Describe(engine::Description<TokenDetailsDefinition::Entry>& d) {
    d.Field<&TokenDetailsDefinition::Entry::locaKey>("LocaKey").Field<&TokenDetailsDefinition::Entry::parameters>(
        "Parameters");
}

void TokenDetailsDefinition::Describe(engine::Description<TokenDetailsDefinition>& d) {
    d.Base<ASpellDetailsDefinition>()
        .Field<&TokenDetailsDefinition::icon>("icon")
        .Field<&TokenDetailsDefinition::entries>("entries");
}

void SpellSecondaryEffectDetailsEntry::Describe(engine::Description<SpellSecondaryEffectDetailsEntry>& d) {
    d.Field<&SpellSecondaryEffectDetailsEntry::category>("category")
        .Field<&SpellSecondaryEffectDetailsEntry::value>("value")
        .Field<&SpellSecondaryEffectDetailsEntry::detailedInformation>("detailedInformation");
}

void SpellUpgradeDetailEntry::Describe(engine::Description<SpellUpgradeDetailEntry>& d) {
    d.Field<&SpellUpgradeDetailEntry::icon>("icon")
        .Field<&SpellUpgradeDetailEntry::title>("title")
        .Field<&SpellUpgradeDetailEntry::basePower>("basePower")
        .Field<&SpellUpgradeDetailEntry::powerMultiplier>("powerMultiplier");
}

void SpellDescriptionDefinition::Describe(engine::Description<SpellDescriptionDefinition>& d) {
    d.Base<Asset>()
        .Field<&SpellDescriptionDefinition::name>("name")
        .Field<&SpellDescriptionDefinition::detailEntries>("detailEntries")
        .Field<&SpellDescriptionDefinition::secondaryEffectDetailEntries>("secondaryEffectDetailEntries")
        .Field<&SpellDescriptionDefinition::upgradeDetails>("upgradeDetails");
}

void SpellChainValueDefinition::Describe(engine::Description<SpellChainValueDefinition>& d) {
    d.Base<Asset>().Field<&SpellChainValueDefinition::icon>("icon").Field<&SpellChainValueDefinition::color>("color");
}

void SpellChainInfoValue::Describe(engine::Description<SpellChainInfoValue>& d) {
    d.Field<&SpellChainInfoValue::showWhileSelecting>("showWhileSelecting")
        .Field<&SpellChainInfoValue::showDuringCast>("showDuringCast")
        .Field<&SpellChainInfoValue::valueDefinition>("valueDefinition")
        .Field<&SpellChainInfoValue::valueProvider>("valueProvider");
}

void SpellChainInfoDefinition::Describe(engine::Description<SpellChainInfoDefinition>& d) {
    d.Base<Asset>().Field<&SpellChainInfoDefinition::values>("values");
}

}
