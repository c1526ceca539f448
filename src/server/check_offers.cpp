/*
 * Looks for shop packages, special offers and event levels whose prices don't fit the rest of the
 * shop. `CheckPrices` has the events checked first and then follows the chain of areas, calling
 * `CheckOffers` for each. There, `Prices` learns from the area's packages what a unit of each good
 * costs in gems, each sale is measured against that, and `Exchange` collects the rates between
 * gold and gems. Rewards are compared by their average contents, as `Amounts`. `CheckOffers`
 * returns its findings as texts, while `CheckLevelPrices` throws a `DataError` at the first one.
 */
#include <algorithm>
#include <optional>

#include "engine/text.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_definition.h"
#include "meta/events/reward_journey.h"
#include "player/game_database.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"
#include "server/game_events.h"
#include "server/offers.h"

namespace quintara::server {

using match::SpellCategoryDefinition;
using player::ERewardType;
using player::EShopPaymentType;
using player::GameDatabase;
using player::RewardDefinition;

namespace {

struct Good {
    // `std::map` needs this order for its keys. It compares the type and then the flag, so the two
    // kinds of spell points remain separate entries.
    auto operator<=>(const Good&) const = default;

    ERewardType type;
    bool isOfOneSpell = false;  // points of a chosen spell have another price than those of a book
};

// An amount of either kind of spell points is their value in gold, not their number. The amounts
// of all other goods are plain numbers of units.
constexpr Good gold{ERewardType::SOFT_CURRENCY}, gems{ERewardType::HARD_CURRENCY}, seals{ERewardType::UNLOCK_TOKENS},
    bookPoints{ERewardType::SPELL_POINTS}, pointsOfOneSpell{ERewardType::SPELL_POINTS, true};

using Amounts = std::map<Good, double>;

// The value of a book's points in gold or unlock tokens, by the value of a point in each category.
template<class T> double WorthOfBook(const GameDatabase& database, const RewardDefinition& book, double points,
                                     T SpellCategoryDefinition::*worth) {
    const auto* const details = book.spellpointRewardDetails;
    if (!details) return 0;
    const auto& categories = database.spellDatabase.spellCategories;
    double sum = 0;
    // Starts at 1 because category 0 has no count of its own here. Take 100 points, average counts
    // of 15 and 5 for categories 1 and 2, and values of 1, 5 and 20: the loop adds 75 and 100 and
    // leaves 80 points, which bring 80 more, so the book is worth 255.
    for (std::size_t i = 1; i < std::min(categories.size(), details->minCount.size()); ++i) {
        const double count = (details->minCount[i] + details->maxCount[i]) / 2.0;
        sum += count * categories[i]->*worth;
        points -= count;
    }
    return sum + points * categories.at(0)->*worth;  // the lowest category gets all remaining points
}

// The average content of a reward. Spell points also count as the gold that they pay when the inventory is full.
Amounts ContentsOf(const GameDatabase& database, const RewardDefinition& reward) {
    Amounts contents;
    for (const player::RewardPair& pair : reward.rewardList) {
        // The mean of the range, weighted by the chance: 10 to 30 units with a chance of 0.25
        // count as 5.
        const double amount = (pair.minValue + pair.maxValue) / 2 * pair.chance;
        // Null if the pair names nothing. The cast below then gives null too, and the points are
        // valued as those of a book.
        const auto* const named = pair.definedRewards.empty() ? nullptr : pair.definedRewards[0].definition;
        if (pair.rewardType != ERewardType::SPELL_POINTS)
            contents[{pair.rewardType}] += amount;
        else if (const auto* const spell = dynamic_cast<const match::SpellDefinition*>(named))
            contents[pointsOfOneSpell] += amount * spell->category->goldValue;
        else
            contents[bookPoints] += WorthOfBook(database, reward, amount, &SpellCategoryDefinition::goldValue);
    }
    return contents;
}

// A sale without a reward is wrapped in one with a single entry. Its minimum and maximum are equal
// and its chance is 1, so the average is exactly the amount sold.
Amounts ContentsOf(const GameDatabase& database, const Sale& sale) {
    if (sale.reward) return ContentsOf(database, *sale.reward);
    RewardDefinition reward;
    const auto amount = static_cast<float>(sale.amount);
    reward.rewardList = {{sale.type, amount, amount, 1, {{sale.thing, 1}}}};
    return ContentsOf(database, reward);
}

// What the contents bring to a player who has no use for them. Spell points stay what they are.
double GoldInstead(const Amounts& contents) {
    using enum ERewardType;
    // Goods without a rate in this list, such as gems, add nothing. With 100 gold per unlock
    // token, 50 gold and 2 tokens give 250.
    const EconomyDefinition& economy = Economy();
    const std::pair<Good, int> rates[] = {
        {gold, 1},
        {seals, economy.goldPerUnlockToken},
        {{CREDITS}, economy.goldPerCredit},
        {{HERO_KEYS}, economy.goldPerKey},
        {{HERO_RUNES}, economy.goldPerRune},
        {{SKIN_FRAGMENT}, economy.goldPerSkinFragment},
        {{EMOTE}, economy.goldPerEmote},
    };
    double sum = 0;
    for (const auto& [good, rate] : rates) {
        if (const auto amount = contents.find(good); amount != contents.end()) sum += amount->second * rate;
    }
    return sum;
}

template<class Test> bool AnyEmote(const RewardDefinition& reward, Test test) {
    return std::ranges::any_of(reward.rewardList, [&](const player::RewardPair& pair) {
        return pair.rewardType == ERewardType::EMOTE &&
               std::ranges::any_of(pair.definedRewards, test, &player::DefinedReward::definition);
    });
}

// An emote counts as a gift if any reward with a condition other than `SHOP` holds it. A sale
// without a reward is tested by the thing it names, and only if it sells an emote.
bool SellsGiftOfTheMap(const GameDatabase& database, const Sale& sale) {
    const auto isGift = [&](const app::ADefinition* emote) {
        return std::ranges::any_of(database.rewardDefinitions, [&](const RewardDefinition* reward) {
            return reward->conditionType != player::EConditionType::SHOP &&
                   AnyEmote(*reward, [&](const app::ADefinition* given) { return given == emote; });
        });
    };
    return sale.reward ? AnyEmote(*sale.reward, isGift) : sale.type == ERewardType::EMOTE && isGift(sale.thing);
}

// The lowest price in gems at which the packages of an area sell one unit of each good.
class Prices {
public:
    Prices(const GameDatabase& database, const player::AreaDefinition& area) {
        // Packages paid in gems must come first: they give the price of gold, which `InGems` needs
        // to convert the packages paid in gold. Other payments have no price in gems and are left
        // out.
        for (const auto payment : {EShopPaymentType::HardCurrency, EShopPaymentType::SoftCurrency}) {
            for (const player::ShopPackageDefinition* package : area.shopPackages) {
                if (package->cost.paymentType == payment && package->reward)
                    Add(database, *package->reward, InGems(package->cost));
            }
        }
    }

    // If 1000 gold are sold for 50 gems, one gold costs 0.05, and a price of 400 gold is 20 gems.
    // `at` throws if no gold price is known. Amounts that aren't gold are taken as gems, so
    // `CheckOffers` excludes IAP sales before it compares.
    double InGems(const player::ShopPackageCost& cost) const {
        return cost.paymentType == EShopPaymentType::SoftCurrency ? cost.amount * ofOne.at(gold) : cost.amount;
    }

    // True if the contents are no gold themselves, but bring more of it than gold packs of the same price.
    bool AreBetterThanGold(const Amounts& contents, const player::ShopPackageCost& cost) const {
        const bool isGold = contents.size() == 1 && contents.contains(gold);
        return !isGold && GoldInstead(contents) * ofOne.at(gold) > InGems(cost);
    }

    // Empty if the area doesn't sell all of these goods.
    std::optional<double> Of(const Amounts& goods) const {
        // Without any goods the result is 0, not empty. `WorthOfLevel` relies on this for levels
        // that hold nothing but gems.
        double sum = 0;
        for (const auto& [good, amount] : goods) {
            if (!ofOne.contains(good)) return std::nullopt;
            sum += amount * ofOne.at(good);
        }
        return sum;
    }

private:
    void Add(const GameDatabase& database, const RewardDefinition& reward, double price) {
        const Amounts contents = ContentsOf(database, reward);
        // The price of a mixed package can't be divided among its goods, so only packages with a
        // single good set a price.
        if (contents.size() != 1) return;
        const auto& [good, amount] = *contents.begin();
        Lower(good, price / amount);
        if (good != bookPoints) return;  // these can be converted into unlock tokens
        const double points = reward.rewardList[0].maxValue;
        // A book for 100 gems whose points convert into 20 unlock tokens prices a token at 5 gems.
        Lower(seals, price / WorthOfBook(database, reward, points, &SpellCategoryDefinition::unlockTokenValue));
    }
    void Lower(Good good, double price) {
        // `try_emplace` leaves a known price as it is and returns its entry, so the next line
        // works for new and known goods alike.
        const auto known = ofOne.try_emplace(good, price).first;
        known->second = std::min(known->second, price);
    }

    Amounts ofOne;
};

// Finds the best rates between gold and gems, in both directions.
class Exchange {
public:
    // `contents` is a copy because `[]` adds missing goods with 0. In the caller's map these would
    // spoil the test of `AreBetterThanGold` for a single good. Spell points count as gold here,
    // since a player can turn them into it.
    void Add(const player::ShopPackageCost& cost, Amounts contents) {
        const double soldGold = contents[gold] + contents[bookPoints] + contents[pointsOfOneSpell];
        if (cost.paymentType == EShopPaymentType::HardCurrency)
            goldPerGem = std::max(goldPerGem, soldGold / cost.amount);
        if (cost.paymentType != EShopPaymentType::SoftCurrency) return;
        goldPerGold = std::max(goldPerGold, soldGold / cost.amount);
        gemsPerGold = std::max(gemsPerGold, contents[gems] / cost.amount);
    }
    // If a gem buys 20 gold and one gold buys 0.06 gems, a round trip makes 1.2 gems out of one. A
    // product of exactly 1 is no gain.
    bool HasGain() const { return goldPerGold > 1 || goldPerGem * gemsPerGold > 1; }

private:
    double goldPerGem = 0, goldPerGold = 0, gemsPerGold = 0;
};

}

std::vector<std::string> CheckOffers(const GameDatabase& database, const player::AreaDefinition& area,
                                     const std::vector<ScheduleDefinition::Entry>& schedule) {
    std::vector<std::string> faults;
    const Prices prices(database, area);
    Exchange exchange;
    // Used for packages and offers alike, so `exchange` sees both, and a gain can also come from a
    // package combined with an offer. It can therefore be judged only after both loops.
    const auto check = [&](const Sale& sale, const std::string& name) {
        const Amounts contents = ContentsOf(database, sale);
        exchange.Add(sale.cost, contents);
        if (SellsGiftOfTheMap(database, sale))
            faults.push_back(engine::Format("{0} sells an emote that a chest of the map holds", name));
        const bool isPaidInGame = sale.cost.paymentType == EShopPaymentType::SoftCurrency ||
                                  sale.cost.paymentType == EShopPaymentType::HardCurrency;
        if (isPaidInGame && prices.AreBetterThanGold(contents, sale.cost))
            faults.push_back(
                engine::Format("{0} brings more gold than the gold packs to players who can't use it", name));
    };
    for (const auto* package : area.shopPackages) {
        if (package->reward)
            check({.cost = package->cost, .reward = package->reward},
                  engine::Format("{0}: the package {1}", area.Path(), package->Id()));
    }
    for (const ScheduleDefinition::Entry& offer : schedule) {
        if (offer.eventType != "SpecialOffer" || area.areaIndex < offer.firstArea) continue;
        const std::string anywhere = "server/schedule: the offer " + offer.eventId;
        // Without parameters for single areas, the name leaves out the area. The same fault then
        // has the same text in each area, and `CheckPrices` reports it once.
        const std::string name = offer.areaParameters.empty() ? anywhere : anywhere + " in " + area.Path();
        try {
            const Sale sale = ReadSale(database, ParametersIn(area, offer));
            check(sale, name);
            if (sale.cost.paymentType == EShopPaymentType::IAP) continue;
            // The bonus is the advantage that the offer promises: goods worth 150 gems with a
            // bonus of 50 may cost at most 100. If the shop doesn't sell all the goods, the huge
            // value keeps the offer from being reported.
            const double worth = prices.Of(ContentsOf(database, sale)).value_or(1e9) / (1 + sale.bonusValue / 100.0);
            if (prices.InGems(sale.cost) > worth)
                faults.push_back(engine::Format("{0} is no bargain above {1} gems", name, static_cast<int>(worth)));
        } catch (const engine::DataError&) {  // reported by `CheckSchedule`
        }
    }
    if (exchange.HasGain()) faults.push_back(area.Path() + ": gold can be changed into gems and back with a gain");
    return faults;
}

// Empty if the area's shop doesn't sell all of it. The shop never sells the spells of events.
static std::optional<double> WorthOfLevel(const GameDatabase& database, const Prices& prices,
                                          const meta::RewardJourneyLevel& level) {
    double worth = 0;
    for (const meta::EventReward& reward : level.rewards) {
        // Only what a player without the pass gets counts towards the worth of a level.
        if (reward.requiresPass) continue;
        const auto* const book = reward.reward->spellpointRewardDetails;
        if (book && book->pool == player::ESpellPointPool::EVENTS) return std::nullopt;
        Amounts contents = ContentsOf(database, *reward.reward);
        // Gems are their own price. They are taken out first, because `Of` would give nothing if
        // the area has no package that sells gems.
        if (const auto own = contents.extract(gems)) worth += own.mapped();
        const auto price = prices.Of(contents);
        if (!price) return std::nullopt;
        worth += *price;
    }
    return worth;
}

void CheckLevelPrices(const GameDatabase& database, const player::AreaDefinition& area,
                      const meta::RewardJourney& journey) {
    // Levels that can't be bought at any time need no check of their price.
    if (!journey.purchasableWhileRunning && !journey.purchasableWhileFinished) return;
    const Prices prices(database, area);
    for (const meta::RewardJourneyLevel& level : journey.levels) {
        double soldGems = 0;
        // Unlike in `WorthOfLevel`, rewards of the pass count here, because its owners get these
        // gems too. Even equality is refused, since a level for 50 gems that returns 50 would cost
        // nothing.
        for (const meta::EventReward& reward : level.rewards) soldGems += ContentsOf(database, *reward.reward)[gems];
        if (soldGems >= level.purchasePrice)
            throw engine::DataError(engine::Format("level {0} brings as many gems as it costs", level.index + 1));
        const auto worth = WorthOfLevel(database, prices, level);
        // If the worth is unknown, there is nothing to compare with, and the level passes.
        if (worth && level.purchasePrice > *worth)
            throw engine::DataError(engine::Format("the shop sells the content of level {0} for {1} gems",
                                                   level.index + 1, static_cast<int>(*worth)));
    }
}

// Has the form that `CheckEvents` calls for an event in an area. Other types of events have no
// levels to check here.
static void CheckLevelPricesOf(const GameDatabase& database, const player::AreaDefinition& area,
                               const ScheduleDefinition::Entry& event) {
    if (event.eventType == "GameEvent") CheckLevelPrices(database, area, *CheckGameEvent(database, area, event));
}

std::vector<std::string> CheckPrices() {
    const auto& database = engine::The<engine::Assets>().Load<GameDatabase>("database");
    auto faults = CheckEvents(database, CheckLevelPricesOf);
    for (const player::AreaDefinition* area = database.firstArea; area; area = area->nextArea) {
        for (const std::string& fault : CheckOffers(database, *area, Schedule().entries)) {
            // An offer is checked once in each area where it runs, so equal texts are kept only
            // once.
            if (std::ranges::count(faults, fault) == 0) faults.push_back(fault);
        }
    }
    return faults;
}

}
