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
}

namespace quintara::meta {

class CurrencyDefinition;

// What a shop package grants, as the screens show it. Authored with the package, or made for an offer. Screens ask for
// the class, so a booster pack is a spellbook, too, and an area pack is a complex pack.
struct AShopPackageContext : engine::Asset {
    static void Describe(engine::Description<AShopPackageContext>& d) { d.Base<Asset>(); }
};

struct CurrencyShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<CurrencyShopPackageContext>& d);

    const CurrencyDefinition* currency = nullptr;
    int bunchSize = 0;  // chooses one of the currency's pictures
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

    const player::RewardDefinition* reward = nullptr;  // null when this game does not know it
    int offerIndex = 0;
};

// Brings a template of its own.
struct ComplexShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<ComplexShopPackageContext>& d);

    std::string prefabPath;
    const player::RewardDefinition* reward = nullptr;
};

struct AreaPackShopPackageContext : engine::WithoutFields<AreaPackShopPackageContext, ComplexShopPackageContext> {};

struct SpellbookShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<SpellbookShopPackageContext>& d);

    void CopyFromRewardDefinition(const player::RewardDefinition& reward, bool includeSoftCurrency);

    // Describes what a reward holds in spell points as if it were a book.
    static SpellbookShopPackageContext FromRewardDefinition(ESpellbookType type, const player::RewardDefinition& reward,
                                                            bool includeSoftCurrency);

    ESpellbookType type = ESpellbookType::Small;
    ESpellbookTheme theme = ESpellbookTheme::Default;
    const player::CharacterDefinition* hero = nullptr;  // null: of any hero
    const match::ManaDefinition* mana = nullptr;        // null: of any type
    bool hasUnlock = false;                             // one spell at least is a new one
    int softCurrency = 0;
    int totalPoints = 0;
    std::vector<int> minimalPoints, maximalPoints;  // by the level of the spells' category
};

struct BoosterShopPackageContext : engine::WithoutFields<BoosterShopPackageContext, SpellbookShopPackageContext> {};

struct SpellpointShopPackageContext : AShopPackageContext {
    static void Describe(engine::Description<SpellpointShopPackageContext>& d);

    const match::SpellDefinition* spell = nullptr;
    const player::CharacterDefinition* character = nullptr;
    int spellPoints = 0;
};

// The hero without whom the contents are of no use, or null.
const player::CharacterDefinition* GetRequiredHero(const AShopPackageContext* context);

}
