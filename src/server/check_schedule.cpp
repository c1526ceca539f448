/*
 * Tests the entries of the schedule against the game database and returns what is wrong as lines
 * of text. CheckEvents walks the areas in which an entry runs and calls a check function for each.
 * The one used here, CheckEvent, compares the parameters with a table of known names, then tests
 * the offer or game event that they make up. Inside these checks a fault is a thrown DataError,
 * which CheckEvents turns into text. CheckSchedule adds the tests that need no area, such as
 * repeated ids and the lengths of the phases.
 */
#include <algorithm>
#include <set>
#include <span>

#include "engine/math.h"
#include "engine/text.h"
#include "meta/events/string_pair_storage.h"
#include "meta/progression/spellbook_definition.h"
#include "meta/shop/offers/promotion_parser.h"
#include "meta/shop/offers/special_offer.h"
#include "player/game_database.h"
#include "server/game_events.h"
#include "server/offers.h"
#include "server/schedule.h"

namespace quintara::server {

using engine::DataError;
using meta::EPromotionRewardType;
using meta::StringPairStorage;

namespace {

using Entry = ScheduleDefinition::Entry;

// The value that is read gets dropped, because only a throw matters here. The function receives
// all parameters, since the meaning of one can depend on another, as in ReadType.
struct Parameter {
    std::string_view name;
    void (*read)(const StringPairStorage& parameters, const std::string& name);  // throws if it has the wrong type
};

template<class T> void Read(const StringPairStorage& parameters, const std::string& name) { parameters.Get<T>(name); }

void ReadNumbers(const StringPairStorage& parameters, const std::string& name) { parameters.GetNumbers(name); }

// The same parameter belongs to one of two enums, chosen by rewardType. Without a rewardType it is
// read as an ERewardType, and CheckOffer reports the missing one later.
void ReadType(const StringPairStorage& parameters, const std::string& name) {
    const bool isBook =
        parameters.Get("rewardType", EPromotionRewardType::Undefined) == EPromotionRewardType::DefinedSpellbookReward;
    isBook ? Read<meta::ESpellbookType>(parameters, name) : Read<player::ERewardType>(parameters, name);
}

// The game ignores misspelt members of JSON.
template<class T> T ReadStrictly(const std::string& name, const std::string& json) {
    engine::JsonDocument document(name, json);
    // Has to be set before the codec reads, so that a misspelt member becomes an error here.
    document.isStrict = true;
    T value;
    engine::Codec<T>::Read(value, document.Root());
    return value;
}

void ReadColor(const StringPairStorage& parameters, const std::string& name) {
    // The parameter is the bare text of a colour, so it is turned into a JSON string, quotes
    // included, before it is parsed as JSON.
    ReadStrictly<engine::Color>(name, engine::ToJson(parameters.Get(name)));
}

void ReadPresenter(const StringPairStorage& parameters, const std::string& name) {
    const auto presenter = ReadStrictly<meta::OfferPresenter>(name, parameters.Get(name));
    if (presenter.type != "Popup") throw DataError("Its presenter needs the type Popup");
    // The data is a string that holds JSON of its own, hence the second parsing. It is read as a
    // PromoPopup, so the type has to be tested first.
    const auto popup = ReadStrictly<meta::PromoPopup>("data of the presenter", presenter.data);
    if (popup.headerKey.empty()) throw DataError("Its presenter needs a headerKey");
}

// What the game and the server read of a special offer.
constexpr Parameter ofOffers[] = {
    // DefinitionReward: the shop package `definitionId`, at its own price.
    // DefinedReward: an amount of this `type`.
    // DefinedSpellbookReward: what the shop package `definitionId` holds, as a book of this `type` and `theme`.
    {"rewardType", Read<EPromotionRewardType>},
    {"definitionId", Read<int>},
    {"type", ReadType},
    {"theme", Read<meta::ESpellbookTheme>},
    {"amount", Read<int>},
    {"bunchSize", Read<int>},  // which picture of a currency is shown
    {"hero", Read<int>},       // this and the next three are ids
    {"spell", Read<int>},
    {"skin", Read<int>},
    {"emote", Read<int>},
    {"duration", Read<int>},  // of an event pass, in seconds
    {"primaryColor", ReadColor},
    {"secondaryColor", ReadColor},
    // For a book, the server adds these itself.
    {"mana", Read<int>},
    {"hasUnlock", Read<bool>},
    {"softCurrency", Read<int>},
    {"minPoints", ReadNumbers},
    {"maxPoints", ReadNumbers},

    {"paymentType", Read<player::EShopPaymentType>},
    {"price", Read<int>},
    {"maxPurchases", Read<int>},      // in each round; -1 for any number
    {"maxShownLifetime", Read<int>},  // in seconds; a longer time left is not shown
    {"priority", Read<int>},          // higher ones come first
    {"placement", Read<player::EShopPlacement>},
    {"category", Read<player::EShopPackageCategory>},
    {"name", Read<std::string>},  // this and the next three are text keys
    {"desc", Read<std::string>},
    {"details", Read<std::string>},
    {"extra", Read<std::string>},
    {"offer_code", Read<std::string>},
    {"presenter", ReadPresenter},  // {"type": "Popup", "data": "{\"headerKey\": \"label_\", \"minPopupDelay\": 0}"}
};
constexpr Parameter ofGameEvents[] = {{"definitionId", Read<int>}, {"priority", Read<int>}};

// Tests only the parameters that are present: a name outside the table or a value of the wrong
// type throws. What is missing is left to CheckOffer.
void CheckParameters(std::span<const Parameter> known, const std::map<std::string, std::string>& values) {
    const StringPairStorage parameters(values);
    for (const auto& [name, value] : values) {
        const auto parameter = std::ranges::find(known, name, &Parameter::name);
        if (parameter == known.end()) throw DataError(engine::Format("There is no parameter '{0}'", name));
        parameter->read(parameters, name);
    }
}

// Finds offers that the game would leave out, or that nobody could buy or get anything by.
void CheckOffer(const player::GameDatabase& database, const std::map<std::string, std::string>& values) {
    const StringPairStorage parameters(values);
    const auto kind = parameters.Get("rewardType", EPromotionRewardType::Undefined);
    if (kind == EPromotionRewardType::Undefined) throw DataError("It needs a rewardType");
    const Sale sale = ReadSale(database, values);
    if (kind == EPromotionRewardType::DefinitionReward) {
        // Leaves early, so the tests of price, type and amount below apply to the other kinds of
        // reward only.
        if (!parameters.HasValue("price") && !parameters.HasValue("paymentType")) return;
        throw DataError("A DefinitionReward has the price of its package, and no other");
    }

    using enum player::EShopPaymentType;
    const auto& [payment, price, ignored] = sale.cost;
    const bool isPaidInGame = payment == SoftCurrency || payment == HardCurrency;
    // A payment in game currency needs a price above 0, and anything else must be Free at price 0.
    // So SoftCurrency at 500 passes, while SoftCurrency at 0, Free at 100 and any further payment
    // type fail.
    if (isPaidInGame ? price <= 0 : payment != Free || price != 0)
        throw DataError("It needs a price and the paymentType SoftCurrency or HardCurrency, or neither of them");
    if (sale.reward) return;

    using enum player::ERewardType;
    const auto isOneOf = [&](auto... types) { return ((sale.type == types) || ...); };
    if (!isOneOf(SOFT_CURRENCY, HARD_CURRENCY, CREDITS, UNLOCK_TOKENS, SPELL_POINTS, HERO_KEYS, SKIN_FRAGMENT, EMOTE,
                 EVENT_PASS))
        throw DataError("It cannot sell the type " + engine::EnumName(sale.type));
    const std::string amount = sale.type == EVENT_PASS ? "duration" : "amount";
    // The default of 0 makes a missing amount fail like a zero or negative one. An event pass is
    // measured by its duration instead, and an emote needs neither.
    if (sale.type != EMOTE && parameters.Get(amount, 0) <= 0)
        throw DataError(engine::Format("It needs its {0}", amount));
    if (sale.type == SPELL_POINTS && !sale.hero) throw DataError("It needs a hero");
}

// Any eventType but GameEvent is tested as an offer, even a misspelt one, which CheckSchedule
// reports separately. Names and types are checked first, so that the later tests can rely on them.
void CheckEvent(const player::GameDatabase& database, const player::AreaDefinition& area, const Entry& event) {
    if (event.eventType == "GameEvent") {
        CheckParameters(ofGameEvents, event.parameters);
        CheckGameEvent(database, area, event);
    } else {
        const auto parameters = ParametersIn(area, event);
        CheckParameters(ofOffers, parameters);
        CheckOffer(database, parameters);
    }
}

}

std::vector<std::string> CheckEvents(const player::GameDatabase& database, EventCheck check) {
    std::vector<std::string> faults;
    for (const Entry& event : Schedule().entries) {
        const bool isGameEvent = event.eventType == "GameEvent";
        // Game events also wait for the area that unlocks the feature: with firstArea 2 and
        // features.events 5, checking begins at area 5.
        const int firstArea = std::max(event.firstArea, isGameEvent ? RemoteConfig().features.events : 0);
        // Declared outside the try block, so that the catch can name the area where the check
        // failed. The throw also ends the loop, which leaves at most one fault for each entry.
        const player::AreaDefinition* area = database.firstArea;
        try {
            for (; area; area = area->nextArea) {
                if (area->areaIndex >= firstArea) check(database, *area, event);
            }
        } catch (const DataError& fault) {  // mostly the same one in the areas that follow
            faults.push_back(
                engine::Format("{0}: {1} in {2}: {3}", Schedule().Path(), event.eventId, area->Path(), fault.what()));
        }
    }
    return faults;
}

std::vector<std::string> CheckSchedule(const player::GameDatabase& database) {
    auto faults = CheckEvents(database, CheckEvent);
    std::set<std::string> ids;
    const int lastArea = database.Endgame().areaIndex;
    for (const Entry& event : Schedule().entries) {
        // Adds a fault without throwing, so one entry can get several.
        const auto expect = [&](bool isMet, std::string_view what) {
            if (!isMet) faults.push_back(engine::Format("{0}: {1} {2}", Schedule().Path(), event.eventId, what));
        };
        // The insertion fails from the second entry with the same id on, so the first one is not
        // reported.
        expect(ids.insert(event.eventId).second, "is the eventId of two entries");
        // All phases of a round must fit into its period: 24 hours announced, 48 running and 24
        // finished need at least 96.
        expect(event.lengthHours > 0 &&
                   event.periodHours >= event.announcedHours + event.lengthHours + event.finishedHours,
               "needs lengthHours, and periodHours >= announcedHours + lengthHours + finishedHours");
        expect(event.eventType == "SpecialOffer" || event.eventType == "GameEvent",
               "needs the eventType SpecialOffer or GameEvent");
        expect(0 <= event.firstArea && event.firstArea <= lastArea, "begins in an area that does not exist");
        expect(event.eventType == "SpecialOffer" || event.areaParameters.empty(),
               "has areaParameters, which are for special offers");
        for (const auto& [name, values] : event.areaParameters) {
            // Fewer values are allowed. With lastArea 10 and firstArea 3 there may be 8, for areas
            // 3 to 10. The signed size keeps the comparison right when firstArea lies so far
            // beyond lastArea that the limit is negative.
            expect(std::ssize(values) <= lastArea + 1 - event.firstArea,
                   "has more values of " + name + " than there are areas from firstArea on");
        }
    }
    return faults;
}

}
