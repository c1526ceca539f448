/*
 * Turns the text parameters of a scheduled offer into a typed sale. ParametersIn picks the values
 * for one area, and its result has the form that ReadSale takes. ReadSale then either refers to a
 * whole shop package or assembles an amount of one thing with FindThing. Lookups by id go through
 * Found, so missing content ends in a DataError. The sale points to definitions obtained from the
 * database instead of copying them.
 */
#include "server/offers.h"

#include "match/spells/spell_definition.h"
#include "meta/events/string_pair_storage.h"
#include "meta/shop/offers/promotion_parser.h"
#include "meta/shop/packages/shop_package_contexts.h"
#include "player/game_database.h"
#include "player/hero_skins.h"
#include "player/progress_definitions.h"

namespace quintara::server {

using meta::EPromotionRewardType;
using meta::StringPairStorage;
using player::ERewardType;

// The key serves only for the message, so a package without a reward can be blamed on its
// "definitionId".
template<class T> static const T& Found(const T* named, const StringPairStorage& parameters, const std::string& key) {
    if (!named) throw engine::DataError(engine::Format("its {0} '{1}' does not exist", key, parameters.Get(key)));
    return *named;
}

// Reads sale.type and sale.hero, so both must be set before the call. The default case gives the
// hero, which is null if the offer names none.
static const app::ADefinition* FindThing(const player::GameDatabase& database, const Sale& sale,
                                         const StringPairStorage& parameters) {
    switch (sale.type) {
        case ERewardType::SPELL_POINTS:
            return &Found(database.spellDatabase.GetSpell(parameters.Get("spell", 0)), parameters, "spell");
        case ERewardType::SKIN_FRAGMENT:
            return &Found(Found(sale.hero, parameters, "hero").GetSkin(parameters.Get("skin", 0), false), parameters,
                          "skin");
        case ERewardType::EMOTE:
            return &Found(database.emoteDatabase.GetEmote(parameters.Get("emote", 0)), parameters, "emote");
        default:
            return sale.hero;
    }
}

std::map<std::string, std::string> ParametersIn(const player::AreaDefinition& area,
                                                const ScheduleDefinition::Entry& offer) {
    auto parameters = offer.parameters;
    for (const auto& [key, values] : offer.areaParameters) {
        // With firstArea 3, area 5 takes index 2, the third value. For an area before firstArea,
        // the negative difference becomes a huge unsigned number, so the check below refuses it
        // too.
        const std::size_t index = area.areaIndex - offer.firstArea;
        if (index >= values.size()) throw engine::DataError("It has no " + key + " for each area from firstArea on");
        parameters[key] = values[index];
    }
    return parameters;
}

Sale ReadSale(const player::GameDatabase& database, const std::map<std::string, std::string>& parameterMap) {
    const StringPairStorage parameters(parameterMap);
    const auto kind = parameters.Get("rewardType", EPromotionRewardType::Undefined);
    // This price stays for spellbooks and single things; other packages replace it with their own
    // cost.
    Sale sale{.cost = {parameters.Get("paymentType", player::EShopPaymentType::Free), parameters.Get("price", 0), ""}};
    if (kind != EPromotionRewardType::DefinedReward) {
        const auto& package =
            Found(database.GetShopPackage(parameters.Get("definitionId", -1)), parameters, "definitionId");
        sale.isBook = kind == EPromotionRewardType::DefinedSpellbookReward;
        if (!sale.isBook) sale.cost = package.cost;
        sale.reward = &Found(package.reward, parameters, "definitionId");
        sale.bonusValue = package.description.bonusValue;
        sale.hero = meta::GetRequiredHero(package.context);
        return sale;
    }
    if (parameters.HasValue("hero")) {
        sale.hero = &Found(database.characterDatabase.GetCharacter(parameters.Get("hero", 0)), parameters, "hero");
    }
    sale.type = parameters.Get("type", ERewardType::NONE);
    sale.amount = parameters.Get(sale.type == ERewardType::EVENT_PASS ? "duration" : "amount", 1);
    sale.thing = FindThing(database, sale, parameters);
    return sale;
}

}
