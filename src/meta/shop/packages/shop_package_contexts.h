#pragma once

#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/math.h"
#include "engine/time.h"
#include "meta/progression/spellbook_definition.h"

namespace quintara::match {
class ManaDefinition;
class SpellDefinition;
}
namespace quintara::player {
struct AdOffer;
class CharacterDefinition;
class EmoteDefinition;
class RewardDefinition;
class SkinDefinition;
class CurrencyDefinition;
}

namespace quintara::meta {

// The contents of a shop package, as the screens show them. They are authored with the package or created for an offer.
// Screens check the class, so a booster pack also counts as a spellbook, and an area pack as a complex pack.
struct AShopPackageContext : engine::Asset {
    static void Describe(engine::Description<AShopPackageContext>& d) { d.Base<Asset>(); }
};

struct CurrencyShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<CurrencyShopPackageContext>& d);

    const player::CurrencyDefinition* currency = nullptr;
    int bunchSize = 0;  // index of the currency's picture
    int amount = 0;
};

struct KeyShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<KeyShopPackageContext>& d);

    const player::CharacterDefinition* hero = nullptr;
    int amount = 0;
};

struct SkinFragmentShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<SkinFragmentShopPackageContext>& d);

    const player::CharacterDefinition* hero = nullptr;
    const player::SkinDefinition* skin = nullptr;
    int amount = 0;
};

struct EmoteShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<EmoteShopPackageContext>& d);

    const player::CharacterDefinition* hero = nullptr;
    const player::EmoteDefinition* emote = nullptr;
};

struct EmotePackShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<EmotePackShopPackageContext>& d);

    const player::CharacterDefinition* hero = nullptr;
    std::vector<const player::EmoteDefinition*> emotes;
};

struct EventPassShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<EventPassShopPackageContext>& d);

    engine::TimeSpan Duration() const { return engine::TimeSpan::FromSeconds(durationInSeconds); }

    int durationInSeconds = 0;
    engine::Color primaryColor{1, 1, 1, 1}, secondaryColor{0, 0, 0, 1};
};

struct AdOfferShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<AdOfferShopPackageContext>& d) { d.Base<AShopPackageContext>(); }

    const player::RewardDefinition* reward = nullptr;  // null if unknown to this version of the game
    int offerIndex = 0;
};

// A package with a template of its own.
struct ComplexShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<ComplexShopPackageContext>& d);

    std::string prefabPath;
    const player::RewardDefinition* reward = nullptr;
};

struct AreaPackShopPackageContext : engine::WithoutFields<AreaPackShopPackageContext, ComplexShopPackageContext> {};

struct SpellbookShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<SpellbookShopPackageContext>& d);

    void CopyFromRewardDefinition(const player::RewardDefinition& reward, bool includeSoftCurrency);

    // Describes the spell points of any reward like those of a spellbook.
    static SpellbookShopPackageContext FromRewardDefinition(ESpellbookType type, const player::RewardDefinition& reward,
                                                            bool includeSoftCurrency);

    ESpellbookType type = ESpellbookType::Small;
    ESpellbookTheme theme = ESpellbookTheme::Default;
    const player::CharacterDefinition* hero = nullptr;  // null: any hero
    const match::ManaDefinition* mana = nullptr;        // null: any type
    bool hasUnlock = false;                             // contains at least one new spell
    int softCurrency = 0;
    int totalPoints = 0;
    std::vector<int> minimalPoints, maximalPoints;  // indexed by the level of the spell category
};

struct BoosterShopPackageContext : engine::WithoutFields<BoosterShopPackageContext, SpellbookShopPackageContext> {};

struct SpellpointShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<SpellpointShopPackageContext>& d);

    const match::SpellDefinition* spell = nullptr;
    const player::CharacterDefinition* character = nullptr;
    int spellPoints = 0;
};

// The hero whom the player must have for the contents to be useful, or null.
const player::CharacterDefinition* GetRequiredHero(const AShopPackageContext* context);

}
