#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/draw/picture.h"
#include "ui/localization/localized_text.h"

// What a spell tells the player about itself.
namespace quintara::match {

enum class ECategoryValueTypes {
    CategoryOnly,
    Text,         // the key of a text
    Numeric,      // a number
    LeveledPower  // a number that grows with the level of the spell
};

// One kind of line.
class SpellDetailsCategoryDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<SpellDetailsCategoryDefinition>& d);

    std::string categoryName;
    engine::Sprite categoryIcon;
    std::string categoryDescription;
    int categoryPriority = 0;  // the highest comes first
    ECategoryValueTypes valueType = ECategoryValueTypes::CategoryOnly;
};

struct SpellDetailsEntry {
    static void Describe(engine::Description<SpellDetailsEntry>& d);
    friend bool operator<(const SpellDetailsEntry& a, const SpellDetailsEntry& b) {
        return a.category->categoryPriority > b.category->categoryPriority;
    }
    std::optional<int> ParseNumber() const;  // logs a value that is none

    const SpellDetailsCategoryDefinition* category = nullptr;
    std::string value;
};

// A part of a text that depends on the level of the spell.
struct SpellTextParameter {
    enum class ETypes { Text, LevelScaledNumber, LeveledNumber, LeveledMultipliedNumber };

    static void Describe(engine::Description<SpellTextParameter>& d);
    std::string Localize(int spellLevel,
                         bool upgradeAvailable) const;  // with what the next level adds, if there is one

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

// A page that a line opens.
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
    std::string LocalizeMessage(int tokenLevel) const override;  // a line for each entry

    engine::Sprite icon;
    std::vector<Entry> entries;
};

struct SpellSecondaryEffectDetailsEntry {
    static void Describe(engine::Description<SpellSecondaryEffectDetailsEntry>& d);

    const SpellDetailsCategoryDefinition* category = nullptr;
    LocalizedSpellText value;
    const ASpellDetailsDefinition* detailedInformation = nullptr;
};

// A number that an upgrade changes.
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
