/*
 * Turns authored spell and token texts into the strings that the player reads, and describes the
 * authored types to the asset system. Parameters are authored as strings, and those of a numeric
 * type are parsed only when a text is built, then adapted to the level. For spells, CreateText
 * localizes each parameter and hands the results to one text key. Tokens build a whole message in
 * LocalizeMessage, with one text for each entry. A value that isn't a number is logged and
 * replaced, so the rest of the text still appears.
 */
#include "match/spells/spell_details.h"

#include <algorithm>
#include <optional>

#include "core/logging/log_manager.h"
#include "engine/text.h"
#include "engine/ui/sprites.h"
#include "match/spells/spell_chain_info.h"
#include "match/spells/spell_definition.h"

// The texts of spells and tokens, and how they are authored.
namespace quintara::match {

using ui::LocalizedNumber;
using ui::LocalizedText;

// Tolerates outer spaces and one leading plus, so " +12 " gives 12. The result is empty if the
// rest can't be parsed, and nothing is logged here, so that callers can log a message of their
// own.
static std::optional<int> ParseNumber(std::string_view text) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    // The plus stays in front of a minus, so "+-3" is handed on as it is instead of turning into
    // -3.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    return engine::ParseNumber<int>(text);
}

// Logging doesn't replace the result: callers still get an empty optional and have to choose what
// to show.
static std::optional<int> ParseNumberOrLog(const std::string& text) {
    const auto number = ParseNumber(text);
    if (!number) {
        core::Logger<"SpellTexts">().LogException("ArgumentException", "Value '{0}' can not be parsed to an integer!",
                                                  text);
    }
    return number;
}

std::optional<int> SpellDetailsEntry::ParseNumber() const { return ParseNumberOrLog(value); }

// Shows a number and its increase at the next level.
static std::string WithUpgrade(int number, int nextNumber, bool upgradeAvailable) {
    // The upgrade label gets the difference, not the next value: 12 now and 15 at the next level
    // show 12, a space and the label with 3.
    if (!upgradeAvailable) return LocalizedNumber(number).Localize();
    return ui::LocalizedTextChain(" ", LocalizedNumber(number),
                                  LocalizedText("label_spellUpgradeValue", nextNumber - number))
        .Localize();
}

std::string SpellTextParameter::Localize(int spellLevel, bool upgradeAvailable) const {
    // Text is passed through as authored. It is neither parsed nor changed by the level or an
    // available upgrade.
    if (parameterType == ETypes::Text) return value;
    const auto number = ParseNumberOrLog(value);
    if (!number) return "NaN";
    if (parameterType == ETypes::LeveledNumber) {
        // Adds 1 for each level above the first: an authored 10 is 12 at level 3. Level 0 or below
        // counts as level 1 and gives 10. The increase shown is therefore 1 at each level.
        const int leveled = *number + std::max(spellLevel, 1) - 1;
        return WithUpgrade(leveled, leveled + 1, upgradeAvailable);
    }
    // The multiplier counts for LeveledMultipliedNumber only; a LevelScaledNumber ignores an
    // authored one. It is applied after the power is calculated, so the increase is multiplied
    // too: powers 20 and 23 with multiplier 3 show 60 and an increase of 9.
    const int factor = parameterType == ETypes::LeveledMultipliedNumber ? multiplier : 1;
    const auto scaled = [&](int level) { return factor * SpellDefinition::GetCalculatedPower(level, *number); };
    return WithUpgrade(scaled(spellLevel), scaled(spellLevel + 1), upgradeAvailable);
}

ui::SharedText LocalizedSpellText::CreateText(int spellLevel, bool upgradeAvailable) const {
    std::vector<ui::TextParameter> texts;
    for (const auto& parameter : parameters) {
        // Parameters are finished strings by now and keep their authored order, which is how the
        // text's arguments are matched.
        texts.emplace_back(engine::FormatArgument(parameter.Localize(spellLevel, upgradeAvailable)));
    }
    return LocalizedText(textValue, std::move(texts));
}

// Tokens have no upgrade display, so a number is just scaled to the token's level and formatted.
static engine::FormatArgument ArgumentOf(const TokenDetailsDefinition::EntryParameter& parameter, int tokenLevel) {
    if (parameter.type == TokenDetailsDefinition::EParameterTypes::Text) return parameter.value;
    const auto number = ParseNumber(parameter.value);
    if (!number) {
        core::Logger<"SpellTexts">().LogException(
            "ArgumentException", "Token Value '{0}' can not be parsed to an integer!", parameter.value);
    }
    // A value that couldn't be parsed continues as 0 here, while a spell parameter would show
    // "NaN".
    return LocalizedNumber::Format(SpellDefinition::GetCalculatedPower(tokenLevel, number.value_or(0)));
}

std::string TokenDetailsDefinition::LocalizeMessage(int tokenLevel) const {
    std::string message;
    for (const Entry& entry : entries) {
        std::vector<ui::TextParameter> arguments;
        for (const auto& parameter : entry.parameters) arguments.emplace_back(ArgumentOf(parameter, tokenLevel));
        // Checks the message and not the index, so no line break leads the message if the first
        // texts turn out empty.
        if (!message.empty()) message += "\n";
        message += LocalizedText(entry.locaKey, std::move(arguments)).Localize();
    }
    return message;
}

void SpellDetailsCategoryDefinition::Describe(engine::Description<SpellDetailsCategoryDefinition>& d) {
    using D = SpellDetailsCategoryDefinition;
    d.Base<Asset>()
        .Fields<&D::categoryName, &D::categoryIcon, &D::categoryDescription, &D::categoryPriority, &D::valueType>();
}

// An entry needs its category before it is sorted, because the comparison reads the category's
// priority through this pointer.
void SpellDetailsEntry::Describe(engine::Description<SpellDetailsEntry>& d) {
    d.Fields<&SpellDetailsEntry::category, &SpellDetailsEntry::value>();
}

void SpellTextParameter::Describe(engine::Description<SpellTextParameter>& d) {
    using D = SpellTextParameter;
    d.Fields<&D::parameterType, &D::value, &D::multiplier>();
}

void LocalizedSpellText::Describe(engine::Description<LocalizedSpellText>& d) {
    d.Fields<&LocalizedSpellText::textValue, &LocalizedSpellText::parameters>();
}

void ASpellDetailsDefinition::Describe(engine::Description<ASpellDetailsDefinition>& d) {
    d.Base<Asset>().Fields<&ASpellDetailsDefinition::header>();
}

// The names are given explicitly because they begin with a capital, unlike the members.
void TokenDetailsDefinition::EntryParameter::Describe(engine::Description<TokenDetailsDefinition::EntryParameter>& d) {
    d.Field<&TokenDetailsDefinition::EntryParameter::type>("Type")
        .Field<&TokenDetailsDefinition::EntryParameter::value>("Value");
}

void TokenDetailsDefinition::Entry::Describe(engine::Description<TokenDetailsDefinition::Entry>& d) {
    d.Field<&TokenDetailsDefinition::Entry::locaKey>("LocaKey").Field<&TokenDetailsDefinition::Entry::parameters>(
        "Parameters");
}

// The header comes in through the base's description, so it isn't repeated here.
void TokenDetailsDefinition::Describe(engine::Description<TokenDetailsDefinition>& d) {
    d.Base<ASpellDetailsDefinition>().Fields<&TokenDetailsDefinition::icon, &TokenDetailsDefinition::entries>();
}

void SpellSecondaryEffectDetailsEntry::Describe(engine::Description<SpellSecondaryEffectDetailsEntry>& d) {
    using D = SpellSecondaryEffectDetailsEntry;
    d.Fields<&D::category, &D::value, &D::detailedInformation>();
}

void SpellUpgradeDetailEntry::Describe(engine::Description<SpellUpgradeDetailEntry>& d) {
    using D = SpellUpgradeDetailEntry;
    d.Fields<&D::icon, &D::title, &D::basePower, &D::powerMultiplier>();
}

void SpellDescriptionDefinition::Describe(engine::Description<SpellDescriptionDefinition>& d) {
    using D = SpellDescriptionDefinition;
    d.Base<Asset>().Fields<&D::name, &D::detailEntries, &D::secondaryEffectDetailEntries, &D::upgradeDetails>();
}

void SpellChainValueDefinition::Describe(engine::Description<SpellChainValueDefinition>& d) {
    d.Base<Asset>().Fields<&SpellChainValueDefinition::icon, &SpellChainValueDefinition::color>();
}

void SpellChainInfoValue::Describe(engine::Description<SpellChainInfoValue>& d) {
    using D = SpellChainInfoValue;
    d.Fields<&D::showWhileSelecting, &D::showDuringCast, &D::valueDefinition, &D::valueProvider>();
}

void SpellChainInfoDefinition::Describe(engine::Description<SpellChainInfoDefinition>& d) {
    d.Base<Asset>().Fields<&SpellChainInfoDefinition::values>();
}

}
