/*
 * Turns a grant of spell points into points for spells of the player's unlocked heroes, and
 * records them in the result. The constructor of SpellPointPayment collects the candidates, and
 * Pay narrows them step by step. It then gives the amount to one spell or splits it into bunches
 * for several. Each payment goes through Give, which unlocks the spell if necessary and pays gold
 * for points that don't fit. The list of candidates only shrinks after construction, so an object
 * serves for a single payment.
 */
#include "server/spell_points.h"

#include <algorithm>

#include "backend/shared/rules.h"
#include "match/spells/spell_tree.h"
#include "server/draw.h"
#include "server/economy.h"
#include "server/heroes.h"
#include "server/map.h"

namespace quintara::server {

using namespace backend;
using match::ESpellSlotState;
using match::SpellCategoryDefinition;

namespace {

// A spell of an unlocked hero.
struct Candidate {
    const SpellCategoryDefinition& Category() const { return *slot->spell->category; }
    // Looks at the hero anew at each call, so a spell that one bunch has unlocked counts as
    // unlocked for the next.
    bool IsLocked() const { return !FindSpell(*hero, slot->id); }

    // Points into the account, whose heroes must stay in place during the payment.
    BackendHero* hero;
    const match::SpellTreeSpell* slot;
};

// Points that go to one spell together. The category is a preference, which PayBunches drops if it
// has no suitable spell.
struct Bunch {
    const SpellCategoryDefinition* category;
    int points;
};

class SpellPointPayment {
public:
    SpellPointPayment(Call& call, Account& account, const SpellPointGrant& grant, BackendRewardResult& result)
        : call(call),
          account(account),
          grant(grant),
          details(grant.details ? *grant.details : noDetails),
          result(result) {
        // Spells of heroes that the player hasn't unlocked never become candidates, not even if
        // the grant names them.
        for (const player::CharacterDefinition* character : call.database.characterDatabase.characters) {
            BackendHero* const hero = FindUnlockedHero(account, character->Id());
            if (!hero) continue;
            for (const match::SpellTreeSpell& slot : character->spellTree->spells) spells.push_back({hero, &slot});
        }
    }

    void Pay() {
        const auto isNamed = [&](const Candidate& spell) { return spell.slot->spell == grant.named; };
        // A named spell gets the whole amount. This comes before the filters, so its status and
        // the player's area don't matter.
        if (const auto* spell = DrawEvenly(call.random, Where(isNamed))) return Give(*spell, grant.amount);

        // The grant can name a hero instead of a spell. If it names neither, the cast gives null
        // and the main hero is preferred.
        const bool namesHero = dynamic_cast<const player::CharacterDefinition*>(grant.named);
        const int heroId = namesHero ? grant.named->Id() : grant.mainHeroId;
        Prefer([&](const Candidate& spell) { return spell.hero->heroDefinitionId == heroId; });
        // Must come before the next step, which removes the spells of the event pool. Without such
        // a spell, the grant is paid like an ordinary one.
        if (details.pool == player::ESpellPointPool::EVENTS && PayEventSpell()) return;

        const player::AreaDefinition& area = AreaOf(call, account);
        // Unlocked spells stay whatever their level or area. Locked ones must be released, have an
        // unlock level of at least 0, and be reached in the player's area.
        std::erase_if(spells, [&](const Candidate& spell) {
            const match::SpellTreeSpell& slot = *spell.slot;
            if (slot.status == ESpellSlotState::EVENT_POOL) return true;
            const bool isToBeHad = slot.status == ESpellSlotState::RELEASED && slot.spellUnlockLevel >= 0;
            return spell.IsLocked() && !(isToBeHad && rules::IsSpellReached(slot, area));
        });
        // An empty manaFilter matches no spell, so Prefer then keeps them all.
        Prefer([&](const Candidate& spell) {
            return std::ranges::count(details.manaFilter, spell.slot->spell->manaType);
        });
        PayBunches();
    }

private:
    // The pointers lead into `spells` and are only valid until something is removed from it.
    template<class Test> std::vector<const Candidate*> Where(Test test) const {
        std::vector<const Candidate*> found;
        for (const Candidate& spell : spells) {
            if (test(spell)) found.push_back(&spell);
        }
        return found;
    }

    // Removes all spells that fail the test, unless that would remove every spell.
    template<class Test> void Prefer(Test test) {
        if (std::ranges::any_of(spells, test)) std::erase_if(spells, std::not_fn(test));
    }

    bool PayEventSpell() {
        const auto isOfEvents = [](const Candidate& spell) {
            return spell.slot->status == ESpellSlotState::EVENT_POOL;
        };
        const Candidate* const spell = DrawEvenly(call.random, Where(isOfEvents));
        if (!spell) return false;
        const float points = spell->Category().spellAmountFactor * static_cast<float>(grant.amount);
        // Rounds to whole points, but pays at least one: an amount of 30 with a factor of 0.01
        // gives 0.3, which becomes 1.
        Give(*spell, std::max(rules::Saturated(std::llrint(points)), 1));
        return true;
    }

    // Each higher category draws its count, and the lowest gets all remaining points.
    std::vector<Bunch> DrawBunches() const {
        std::vector<Bunch> bunches;
        const auto& categories = call.database.spellDatabase.spellCategories;
        int left = grant.amount;
        // Goes from the highest category down to 0. A category without an entry in bunchSize gets
        // no bunch, while minCount and maxCount need an entry for each higher category that has
        // one.
        for (std::size_t i = std::min(categories.size(), details.bunchSize.size()); i-- > 0;) {
            int points =
                i == 0 ? left : std::min(DrawBetween(call.random, details.minCount[i], details.maxCount[i]), left);
            left -= points;
            // 80 points with a size of 30 become bunches of 30, 30 and 20. A size of 0 puts all
            // points into one bunch.
            for (const int size = details.bunchSize[i] > 0 ? details.bunchSize[i] : points; points > 0;
                 points -= size) {
                bunches.push_back({categories[i], std::min(size, points)});
            }
        }
        return bunches;
    }

    void PayBunches() {
        auto bunches = DrawBunches();
        // Otherwise the higher categories, which come first, would use up the unlocks.
        call.random.Shuffle(bunches);
        const float expected = details.unlockFactor * static_cast<float>(bunches.size());
        // The fraction becomes a chance: 7 bunches with a factor of 0.2 give 1.4, so there are 2
        // unlocks in about 40% of cases and otherwise 1. As the random part stays below 1, a whole
        // number isn't raised.
        int unlocks = std::max(details.minUnlocks, static_cast<int>(expected + call.random.Float(0, 0.999f)));
        for (const Bunch& bunch : bunches) {
            const auto draw = [&](bool isLocked, const SpellCategoryDefinition* category) {
                return DrawEvenly(call.random, Where([&](const Candidate& spell) {
                                      return spell.IsLocked() == isLocked &&
                                             (!category || &spell.Category() == category);
                                  }));
            };
            // Without a match, the category is given up before the limit of unlocks. The last
            // attempt may therefore unlock a spell beyond the limit, and `unlocks` may fall below
            // 0.
            const Candidate* spell = unlocks > 0 ? draw(true, bunch.category) : nullptr;
            if (!spell) spell = draw(false, bunch.category);
            if (!spell) spell = draw(false, nullptr);
            if (!spell) spell = draw(true, nullptr);
            if (!spell) return;
            // Has to precede Give, after which the spell is no longer locked.
            if (spell->IsLocked()) --unlocks;
            Give(*spell, bunch.points);
        }
    }

    void Give(const Candidate& candidate, int points) {
        // Points for a new spell can't be converted.
        const bool isConvertible = details.conversionAllowed && !candidate.IsLocked();
        BackendSpell& spell = UnlockSpell(account, *candidate.hero, *candidate.slot);
        // With space for 100 points and 90 in stock, a gift of 25 keeps 10 and turns 15 into gold.
        // The clamp covers a stock that already exceeds the space.
        const int room = rules::InventorySize(candidate.Category(), spell.level) - spell.spellPoints;
        const int kept = std::clamp(room, 0, points);
        const int gold = rules::Saturated(std::int64_t{points - kept} * candidate.Category().goldValue);
        Grant(call, account, player::ERewardType::SOFT_CURRENCY, gold, result);
        if (kept == 0) return;
        spell.spellPoints += kept;
        auto& items = result.spellSlotRewardsList;
        auto item = std::ranges::find(items, candidate.slot->id, &BackendSpellSlotReward::spellSlotDefinitionId);
        if (item == items.end()) {
            // Later bunches for the same spell add to this entry and keep its first `convertible`.
            // A spell unlocked by this payment thus stays inconvertible, although it is no longer
            // locked at the second bunch.
            item = items.insert(item, {candidate.hero->heroDefinitionId, candidate.slot->id, 0, isConvertible});
        }
        item->spellPoints += kept;
        if (item->convertible) account.wallet.convertiblePoints[candidate.slot->id] += kept;
    }

    // Stands in for missing details. It must be declared before `details`, which may refer to it,
    // because members are initialized in the order of their declaration.
    const player::SpellpointRewardDetailsDefinition noDetails;
    Call& call;
    Account& account;
    const SpellPointGrant& grant;
    const player::SpellpointRewardDetailsDefinition& details;
    BackendRewardResult& result;
    std::vector<Candidate> spells;
};

}

void PaySpellPoints(Call& call, Account& account, const SpellPointGrant& grant, BackendRewardResult& result) {
    SpellPointPayment(call, account, grant, result).Pay();
    // Asked after the payment, which may have unlocked the last spell. Once none is locked, no
    // entry of the result is offered for conversion, including those that were there before.
    if (CollectionOf(call, account).HasLockedSpell()) return;
    for (BackendSpellSlotReward& item : result.spellSlotRewardsList) item.convertible = false;
}

}
