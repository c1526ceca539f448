#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/draw/picture.h"
#include "ui/localization/localized_text.h"

// The description of a spell for the player.
namespace quintara::match {

enum class ECategoryValueTypes {
    CategoryOnly,
    Text,         // the value is a text key
    Numeric,      // the value is a number
    LeveledPower  // the value is a number that grows with the spell's level
};

// A category of lines in the description.
class SpellDetailsCategoryDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<SpellDetailsCategoryDefinition>& d);

    std::string categoryName;
    engine::Sprite categoryIcon;
    std::string categoryDescription;
    int categoryPriority = 0;  // highest first
    ECategoryValueTypes valueType = ECategoryValueTypes::CategoryOnly;
};

struct SpellDetailsEntry {
    static void Describe(engine::Description<SpellDetailsEntry>& d);
    friend bool operator<(const SpellDetailsEntry& a, const SpellDetailsEntry& b) {
        return a.category->categoryPriority > b.category->categoryPriority;
    }
    std::optional<int> ParseNumber() const;  // logs an error if the value isn't a number

    const SpellDetailsCategoryDefinition* category = nullptr;
    std::string value;
};

// A parameter of a text, which may depend on the spell's level.
struct SpellTextParameter {
    enum class ETypes { Text, LevelScaledNumber, LeveledNumber, LeveledMultipliedNumber };

    static void Describe(engine::Description<SpellTextParameter>& d);
    // `upgradeAvailable`: appends the increase at the next level.
    std::string Localize(int spellLevel, bool upgradeAvailable) const;

    ETypes parameterType = ETypes::Text;
    std::string value;
    int multiplier = 1;
};

struct LocalizedSpellText {
    static void Describe(engine::Description<LocalizedSpellText>& d);
    ui::SharedText CreateText(int spellLevel, bool upgradeAvailable) const;

    std::string textValue;
    std::vector<SpellTextParameter> parameters;
};

// Details that open when the player taps a line.
class ASpellDetailsDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<ASpellDetailsDefinition>& d);
    virtual const engine::Sprite& Icon() const = 0;
    virtual std::string LocalizeMessage(int spellLevel) const = 0;

    std::string header;
};

class TokenDetailsDefinition : public ASpellDetailsDefinition {
public:
    enum class EParameterTypes { Text, LeveledNumeric };
    struct EntryParameter {
        static void Describe(engine::Description<EntryParameter>& d);
        EParameterTypes type = EParameterTypes::Text;
        std::string value;
    };
    struct Entry {
        static void Describe(engine::Description<Entry>& d);
        std::string locaKey;
        std::vector<EntryParameter> parameters;
    };

    static void Describe(engine::Description<TokenDetailsDefinition>& d);
    const engine::Sprite& Icon() const override { return icon; }
    std::string LocalizeMessage(int tokenLevel) const override;  // one line for each entry

    engine::Sprite icon;
    std::vector<Entry> entries;
};

struct SpellSecondaryEffectDetailsEntry {
    static void Describe(engine::Description<SpellSecondaryEffectDetailsEntry>& d);

    const SpellDetailsCategoryDefinition* category = nullptr;
    LocalizedSpellText value;
    const ASpellDetailsDefinition* detailedInformation = nullptr;
};

// A value that changes with an upgrade.
struct SpellUpgradeDetailEntry {
    static void Describe(engine::Description<SpellUpgradeDetailEntry>& d);

    engine::Sprite icon;
    std::string title;
    int basePower = 0;
    int powerMultiplier = 1;
};

class SpellDescriptionDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<SpellDescriptionDefinition>& d);

    std::string name;
    std::vector<SpellDetailsEntry> detailEntries;
    std::vector<SpellSecondaryEffectDetailsEntry> secondaryEffectDetailEntries;
    std::vector<SpellUpgradeDetailEntry> upgradeDetails;
};

}
