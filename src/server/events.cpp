/*
 * Lists the live events that the caller can see and sells the special offers among them. A
 * schedule entry that is running gives a Round, its parameters for the caller's area give a Sale,
 * and both together give the BackendEvent that the game shows. IsOpen guards the list as well as
 * the purchase, so an offer that is left out can't be bought with BuyPromotion either. Purchases
 * are counted in the wallet under the uid of the round, without the mark that ToRecord appends for
 * the game.
 */
#include "server/events.h"

#include <algorithm>

#include "backend/shared/rules.h"
#include "match/players/mana_definition.h"
#include "meta/events/string_pair_storage.h"
#include "meta/shop/packages/shop_package_contexts.h"
#include "player/progress_definitions.h"
#include "server/economy.h"
#include "server/game_events.h"
#include "server/map.h"
#include "server/offers.h"
#include "server/seasons.h"
#include "server/settings.h"
#include "server/timers.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using meta::StringPairStorage;
using player::ERewardType;

namespace {

using Entry = ScheduleDefinition::Entry;

// False if the player lacks the offer's hero, or has no use for the content.
bool IsUseful(const Call& call, const Sale& sale) {
    Account& account = call.Caller();
    if (sale.hero && !IsOwned(account, sale.hero)) return false;
    const rules::Collection collection = CollectionOf(call, account);
    // Without a reward, the sale consists of a single type and thing, and only these are judged.
    return sale.reward ? !collection.IsSoldOut(*sale.reward) : collection.IsOfUse(sale.type, sale.thing);
}

// With a limit of 3 and 2 purchases, 1 is left. If the limit is lowered below the count, the
// result is 0 and not negative, because a negative number would lift the limit.
int PurchasesLeft(const Call& call, const Round& round) {  // negative: no limit
    const auto parameters = ParametersIn(AreaOf(call, call.Caller()), *round.entry);
    const int limit = StringPairStorage(parameters).Get("maxPurchases", 1);
    const auto& bought = call.Caller().wallet.boughtOffers;
    const auto count = bought.find(round.uid);
    return limit < 0 || count == bought.end() ? limit : std::max(limit - count->second, 0);
}

std::map<std::string, std::string> ParametersFor(const Call& call, const Entry& offer) {
    return ParametersIn(AreaOf(call, call.Caller()), offer);
}

bool IsOpen(const Call& call, const Round& round) {
    // The test against 0 lets both a remaining number and the negative "no limit" pass.
    return SeesEvent(call, call.Caller(), *round.entry) && PurchasesLeft(call, round) != 0 &&
           IsUseful(call, ReadSale(call.database, ParametersFor(call, *round.entry)));
}

// The end of an offer's uid. The game doesn't update the content or price of an offer that it already knows. So when
// they change, with the player's area or with the schedule, the offer gets a new uid.
std::string MarkOf(const Sale& sale) {
    // A missing definition gives an empty text, so the other values keep their places between the
    // dots.
    const auto idOf = [](const app::ADefinition* one) { return one ? std::to_string(one->Id()) : ""; };
    return engine::Format("-{0}.{1}.{2}.{3}.{4}.{5}", sale.cost.paymentType, sale.cost.amount, idOf(sale.reward),
                          sale.type, sale.amount, idOf(sale.thing));
}

// Turns 3, 5 and 8 into "3,5,8", and an empty list into an empty text.
std::string Joined(const std::vector<int>& numbers) {
    std::string text;
    for (const int number : numbers) text += (text.empty() ? "" : ",") + std::to_string(number);
    return text;
}

// Adds what a book contains to the parameters. Hero, mana and the lists of points are left out if
// the book has none, so a reader must expect missing keys.
void TellContents(const player::RewardDefinition& reward, std::map<std::string, std::string>& parameters) {
    const auto book = meta::SpellbookShopPackageContext::FromRewardDefinition({}, reward, true);
    if (book.hero) parameters["hero"] = std::to_string(book.hero->Id());
    if (book.mana) parameters["mana"] = std::to_string(book.mana->Id());
    parameters["hasUnlock"] = book.hasUnlock ? "true" : "false";
    parameters["softCurrency"] = std::to_string(book.softCurrency);
    parameters["amount"] = std::to_string(book.totalPoints);
    if (!book.minimalPoints.empty()) parameters["minPoints"] = Joined(book.minimalPoints);
    if (!book.maximalPoints.empty()) parameters["maxPoints"] = Joined(book.maximalPoints);
}

BackendEvent ToRecord(const Call& call, const Round& round) {
    const auto left = static_cast<float>(TimeLeft(call, round.endsAt));
    auto parameters = ParametersFor(call, *round.entry);
    // The game gets the remaining number instead of the limit: with a limit of 3 and 2 purchases,
    // "1". ReadSale must not depend on this value, because BuyPromotion builds its mark from the
    // unchanged parameters and compares the two.
    parameters["maxPurchases"] = std::to_string(PurchasesLeft(call, round));
    const Sale sale = ReadSale(call.database, parameters);
    BackendEvent record{.uid = round.uid + MarkOf(sale),
                        .eventId = round.entry->eventId,
                        .eventType = round.entry->eventType,
                        .leftRunningTime = left,
                        .leftFinishTime = left,
                        .hasLifetime = true};
    // Done after ReadSale, so that the added keys can't influence the sale or its mark.
    if (sale.isBook) TellContents(*sale.reward, parameters);
    for (const auto& [key, value] : parameters) record.customParams.push_back({key, value});
    return record;
}

BackendEventList GetActiveEvents(Call& call, const BackendStringList& body) {
    return {RunningEvents(call, body.value)};
}
BackendEventList GetPromotions(Call& call) { return {RunningEvents(call, {"SpecialOffer"})}; }

// Searches the caller's current list by the complete uid. An offer that is used up, or whose mark
// has changed since the game saw it, is therefore refused.
BackendEvent GetEvent(Call& call, const BackendStringPair& body) {
    if (body.valueTwo == seasonEventType) return GetSeason(call, body.valueOne);
    const auto events = RunningEvents(call, {body.valueTwo});
    const auto event = std::ranges::find(events, body.valueOne, &BackendEvent::uid);
    Require(event != events.end());
    return *event;
}

void Charge(Account& account, const player::ShopPackageCost& cost) {
    using enum player::EShopPaymentType;
    if (cost.paymentType == Free) return;
    // Other payments go through the store.
    Require(cost.paymentType == SoftCurrency || cost.paymentType == HardCurrency);
    Spend(account, cost.paymentType == SoftCurrency ? ERewardType::SOFT_CURRENCY : ERewardType::HARD_CURRENCY,
          cost.amount);
}

// Only counts for rounds that are running are kept.
void CountOffer(Call& call, const std::string& eventId) {
    const auto bought = FindRound(eventId, call.now);
    if (!bought) return;
    auto& counts = call.Caller().wallet.boughtOffers;
    // An entry of the schedule has to have a running round with this uid, or the count is dropped.
    // This keeps the wallet from growing with each past offer.
    std::erase_if(counts, [&](const auto& count) {
        return std::ranges::none_of(Schedule().entries, [&](const Entry& entry) {
            const auto round = FindRound(entry, call.now);
            return round && round->uid == count.first;
        });
    });
    // A missing count starts at 0, so the first purchase makes it 1.
    ++counts[bought->uid];
}

// Refuses an offer that is not what the game shows, so that nobody pays a price that he has not seen. The uid doesn't
// tell the shown price of a `DefinitionReward`, which the game takes from its own definitions.
BackendRewardResult BuyPromotion(Call& call, const BackendOfferPurchase& body) {
    const auto round = FindRound(body.value, call.now);
    // Has to come before CountOffer: with a limit of 1, the new count would leave 0 purchases, and
    // the offer would refuse its own sale.
    Require(round && round->entry->eventType == "SpecialOffer" && IsOpen(call, *round), EBackendErrorCode::TimedOut);
    const Sale sale = ReadSale(call.database, ParametersFor(call, *round->entry));
    // Compares only the end of the uid, as the round has been found by its event id. An empty uid
    // or price skips its check.
    Require(body.uid.empty() || body.uid.ends_with(MarkOf(sale)), EBackendErrorCode::TimedOut);
    Require(body.price.empty() || body.price == rules::ShownPrice(sale.cost), EBackendErrorCode::TimedOut);
    CountOffer(call, body.value);
    Account& account = call.Caller();
    Charge(account, sale.cost);
    if (sale.reward) return Grant(call, account, *sale.reward);
    BackendRewardResult result;
    Grant(call, account, sale.type, sale.amount, result, sale.thing);
    // The Grant for a single thing doesn't set the user, so this is done here, after the charge
    // and the payment.
    result.user = ToBackendUser(call, account);
    return result;
}

}

std::vector<BackendEvent> RunningEvents(Call& call, const std::vector<std::string>& types) {
    std::vector<BackendEvent> events;
    for (const Entry& entry : Schedule().entries) {
        if (!types.empty() && !std::ranges::count(types, entry.eventType)) continue;
        const auto round = FindRound(entry, call.now);
        if (!round) continue;
        // A GameEvent sells nothing, so only its visibility matters. All other types are treated
        // as offers.
        if (entry.eventType == "GameEvent") {
            if (SeesEvent(call, call.Caller(), entry)) events.push_back(ToGameEvent(call, call.Caller(), *round));
        } else if (IsOpen(call, *round)) {
            events.push_back(ToRecord(call, *round));
        }
    }
    // The season is not taken from the schedule. It comes last, and only for players whose area is
    // the endgame.
    const bool wantsSeason = types.empty() || std::ranges::count(types, seasonEventType);
    if (wantsSeason && AreaOf(call, call.Caller()).isEndgame) events.push_back(GetCurrentSeason(call));
    return events;
}

void CountOffer(Call& call, const player::InAppPurchaseDefinition& product) {
    for (const Entry& entry : Schedule().entries) {
        // Tests SeesEvent and not IsOpen, because the money is already paid: the purchase has to
        // count even if the limit is reached or the content is no longer of use.
        if (entry.eventType != "SpecialOffer" || !SeesEvent(call, call.Caller(), entry)) continue;
        const Sale sale = ReadSale(call.database, ParametersFor(call, entry));
        // Without a running round, the called overload returns and counts nothing.
        if (sale.reward == product.reward) CountOffer(call, entry.eventId);
    }
}

void BindEvents(Handlers& handlers) {
    handlers.Bind(routes.getActiveEvents, GetActiveEvents);
    handlers.Bind(routes.getPromotions, GetPromotions);
    handlers.Bind(routes.getEvent, GetEvent);
    handlers.Bind(routes.buyPromotion, BuyPromotion);
}

}
