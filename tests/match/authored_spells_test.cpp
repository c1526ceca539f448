/*
 * Plays the heroes' spells in real matches and checks that the numbers a player reads are the
 * numbers that happen. A row of the table names a spell, the state of the match and a Fact for
 * each number in its texts. SpellMatches::Play sets up that match, casts the spell and lets its
 * listeners fill a Story, from which a Fact reads the value that its number should equal. Further
 * tests repeat the first number at levels 1 to 15, compare upgrade details with the pages, and
 * look for effect classes that the heroes' data do not use.
 */
#include <gmock/gmock.h>

#include <functional>
#include <numeric>
#include <set>

#include "engine/recorded_log.h"
#include "match/authored_match.h"
#include "match/effects/effect_flow.h"
#include "match/effects/projectile_model.h"
#include "match/effects/spell_power_modifiers.h"
#include "match/players/match_randomize_model.h"
#include "match/spells/spell_chain_info.h"
#include "match/spells/target_selectors.h"
#include "match/spells/token_effect.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// The measured effects of a spell.
struct Story {
    std::vector<int> hits, heals;  // damage of the opponent, healing of the caster
    // `shield` is the strongest shield of the caster seen at the end of a tick, `mana` the
    // experience that he earned, and `levels` the net change over the cards of both players.
    int shield = 0, mana = 0, levels = 0;
    int selfDamage = 0, hitPoints = 0;                                             // of the caster, before and after
    int myMana = 0, myTokens = 0, mySpells = 0, theirTokens = 0, theirSpells = 0;  // new cards
    // Cards destroyed on the opponent's grid, whatever destroyed them.
    int theirLosses = 0;
    int bolts = 0;  // the most that were in flight at the same time
    // Random numbers taken from the opponent's generator during the ticks of the spell.
    int theirDraws = 0;
    int roll = 0;  // the caster's next random number, for spells that draw one
    // The power is that of the whole chain, calculated before the cast; the length counts its
    // cards.
    int power = 0, length = 0;
    int basePower = 0;       // sum of the cards' power without the bonuses of tokens
    std::vector<int> shown;  // the numbers beside the chain before the cast
};

// The meaning of a number in a spell's text: `read` returns the value that the number must have. It also gets the
// number itself, to look for it among several events.
struct Fact {
    int (*read)(const Story& story, int told);
    // A page often tells a number per card, so the number is multiplied by this before the
    // comparison. With a chain of 3 cards, `Hit * 3` turns a told 20 into an expected hit of 60.
    int times = 1;
    // Factors multiply, so `Hit * 3 * 4` expects 12 times the number. `Hit * 0` expects 0, which
    // Find returns when there was no hit.
    constexpr Fact operator*(int factor) const { return {read, times * factor}; }
};
int Sum(const std::vector<int>& events) { return std::accumulate(events.begin(), events.end(), 0); }
// Returns `told` if one of the events has that value, which makes the comparison succeed.
// Otherwise it returns the last event, so that the failure shows a real value, or 0 if there was
// none. Hits of 10 and 30 match a told 10 or 30, while a told 20 is compared with 30.
int Find(const std::vector<int>& events, int told) {
    if (std::ranges::count(events, told) > 0) return told;
    return events.empty() ? 0 : events.back();
}
constexpr Fact Hit{[](const Story& s, int told) { return Find(s.hits, told); }};
constexpr Fact Hits{[](const Story& s, int) { return static_cast<int>(s.hits.size()); }};
constexpr Fact AllHits{[](const Story& s, int) { return Sum(s.hits); }};
constexpr Fact LaterHits{[](const Story& s, int) { return Sum(s.hits) - s.hits.at(0); }};
// Needs two hits. With fewer, at() throws, which fails the test instead of reading past the end.
constexpr Fact Growth{[](const Story& s, int) { return s.hits.at(1) - s.hits.at(0); }};
constexpr Fact Healing{[](const Story& s, int told) { return Find(s.heals, told); }};
constexpr Fact Heals{[](const Story& s, int) { return static_cast<int>(s.heals.size()); }};
constexpr Fact AllHeals{[](const Story& s, int) { return Sum(s.heals); }};
// What the first heal has beyond the plain power of the cards, so that a token's bonus shows by
// itself. A heal of 70 with a `basePower` of 60 gives 10.
constexpr Fact HealBonus{[](const Story& s, int) { return s.heals.at(0) - s.basePower; }};
// A percentage of 1000, which is both what the caster has and what he lacks at the start of an
// AuthoredMatch. A heal of 250 gives 25; fractions are cut off.
constexpr Fact HealShare{[](const Story& s, int) { return s.heals.at(0) * 100 / 1000; }};
constexpr Fact SelfDamageShare{[](const Story& s, int) { return s.selfDamage * 100 / 1000; }};
constexpr Fact HitPoints{[](const Story& s, int) { return s.hitPoints; }};
constexpr Fact Shield{[](const Story& s, int) { return s.shield; }};
constexpr Fact Power{[](const Story& s, int) { return s.power; }};
constexpr Fact Length{[](const Story& s, int) { return s.length; }};
constexpr Fact Mana{[](const Story& s, int) { return s.mana; }};
constexpr Fact Levels{[](const Story& s, int) { return s.levels; }};
constexpr Fact MyMana{[](const Story& s, int) { return s.myMana; }};
constexpr Fact MyTokens{[](const Story& s, int) { return s.myTokens; }};
constexpr Fact MySpells{[](const Story& s, int) { return s.mySpells; }};
// Gives the length only if a token appeared, so the told length is confirmed as one that brings a
// token.
constexpr Fact LengthForToken{[](const Story& s, int) { return s.myTokens > 0 ? s.length : 0; }};
constexpr Fact TheirTokens{[](const Story& s, int) { return s.theirTokens; }};
constexpr Fact TheirSpells{[](const Story& s, int) { return s.theirSpells; }};
constexpr Fact TheirLosses{[](const Story& s, int) { return s.theirLosses; }};
constexpr Fact TheirPlaces{
    [](const Story& s, int) { return s.theirDraws / 2; }};  // each place takes two random numbers, a column and a row
// Rolls start at 0, so a chance of 20 covers the rolls 0 to 19. A roll of 19 gives 20 here, the
// told chance.
constexpr Fact LastLuckyRoll{[](const Story& s, int) { return s.roll + 1; }};
// The counterpart for the first roll outside the chance: a roll of 20 gives 20. Two rows, one for
// each of these rolls, pin the limit from both sides.
constexpr Fact FirstUnluckyRoll{[](const Story& s, int) { return s.roll; }};
// The -1 stands for a mismatch, since numbers read from a text have no sign.
constexpr Fact OneHit{
    [](const Story& s, int told) { return s.hits.size() == 1 ? told : -1; }};  // one hit with any damage
constexpr Fact Bolts{[](const Story& s, int) { return s.bolts; }};
constexpr Fact Unseen{nullptr};  // checked by another row of the table

app::RandomGenerator& RandomOf(const QuintaraPlayer* player) {
    return GetModel<MatchRandomizeModel>()->GetRandomizer(player);
}
// Draws from a copy of the generator, so looking ahead does not use up the number in the match.
int NextRollOf(const QuintaraPlayer* player) { return app::RandomGenerator(RandomOf(player)).Range(0, 100); }
auto Rolls(int roll) {
    // Skips numbers until the next draw would give the wanted roll. It serves as a row's
    // `prepare`; another draw from the caster's generator before the spell's own would spoil it.
    return [roll](AuthoredMatch& match) {
        while (NextRollOf(match.me) != roll) RandomOf(match.me).NextInt();
    };
}

struct SpellCase {
    // Path below "heroes/"; the part before the first slash also names the hero who plays.
    std::string spell;
    std::vector<Fact> page;         // the numbers on the spell's page, in reading order; those per card first
    std::vector<Fact> beside = {};  // the numbers beside the chain; by default one of the same kind as the page's first
    // Called when the usual cards lie on the grids but the chain does not yet. What it causes is
    // not measured, because the Story is cleared after the chain is locked in.
    std::function<void(AuthoredMatch&)> prepare = {};
    std::function<void(AuthoredMatch&)> meanwhile = {};  // called while the spell is active
    // Cards in the chain, the spell itself included. Chain has cells for up to 6, and the factors
    // in `page` have to fit this length.
    int length = 3;
};

// A spell has several rows if one match cannot show what all its numbers mean; what is Unseen in
// one row is then looked at in another. Factors other than the length come from the state of the
// match: with 3 cards, ember_dart must hit for 6 times the number on its page, but for 3 times
// once the caster has been hurt. Beside the chain, Hit needs no factor of 3, because that number
// is for the whole chain.
const SpellCase cases[] = {
    {"bram/spells/ember_dart", {Hit * 6}},
    {"bram/spells/ember_dart", {Hit * 3}, {}, [](auto& m) { m.Hurt(1); }},
    {"bram/spells/iron_door", {Shield * 3}},
    {"bram/spells/bellows", {Hit * 3, Mana}},
    {"bram/spells/twin_sparks", {Hit * 3, Hits}, {Hit, Hits}},
    {"bram/spells/twin_sparks", {Unseen, Unseen}, {Hit, Hits}, [](auto& m) { m.PutToken(m.me, "rage"); }},
    {"bram/spells/powder_keg", {Hit * 3}},
    {"bram/spells/meltdown", {Hit * 3, TheirLosses, Unseen}, {Hit, LaterHits}},
    {"bram/spells/meltdown",
     {Unseen, Unseen, Hit},
     {Hit, Hit},
     [](auto& m) {
         // The opponent is left with a single card, a spell, instead of the usual eight. This row
         // looks at the page's last number, which the other meltdown row leaves Unseen.
         GetSignal<ClearGridSignal>().Dispatch(m.opponent, {EDestructionSources::Clear, m.opponent});
         m.PutSpell(m.opponent, "heroes/bram/spells/ember_dart");
     }},
    {"bram/spells/war_forge", {Hit * 3, Unseen}, {Hit, Hits}},
    {"bram/spells/war_forge", {Hit * 3, Hit}, {Hit, Unseen}, {}, [](auto& m) { m.me->SetLevel(2); }},
    {"bram/spells/war_forge",
     {Hit * 3, Unseen},
     {Hit, Hits},
     [](auto& m) { m.me->SetLevel(3); },
     [](auto& m) { m.me->SetLevel(2); }},
    {"bram/spells/dragon_kiln", {Hit * 3, Unseen}, {Hit, Length}},
    {"bram/spells/dragon_kiln", {Hit * 8, Length}, {Hit * 2, Unseen}, {}, {}, 4},
    {"bram/spells/kindle", {Hit * 3}},
    {"bram/spells/whetstone", {Hit * 3}},
    {"bram/spells/fan_the_flames", {Hit * 3}},
    {"bram/spells/fan_the_flames", {Hit * 6}, {}, [](auto& m) { m.PutToken(m.opponent, "burning"); }},
    {"bram/spells/anvil_drop", {Hit * 3}},
    {"bram/spells/war_drums", {Hit * 3}},
    {"bram/spells/temper", {Hit * 3, Levels}},
    {"bram/spells/rivet_storm", {Hit}, {Hit, Hits}},
    {"bram/spells/wrecking_ball", {Hit * 3, TheirPlaces, Hit}},
    {"bram/spells/master_stroke", {Hit * 3 * 4, Unseen, Unseen}},
    {"bram/spells/master_stroke", {Unseen, Hit, Mana}, {Hit}, {}, {}, 5},
    {"bram/spells/cave_in", {Hit * 3}},
    {"bram/spells/last_ember", {Hit * 3, Unseen}, {}, [](auto& m) { m.me->SetHitpoints(361); }},
    {"bram/spells/last_ember", {Hit * 6, HitPoints}, {}, [](auto& m) { m.me->SetHitpoints(360); }},
    {"bram/spells/blaze_of_glory", {SelfDamageShare, Hit}, {Hit, Hit}},
    {"bram/spells/fire_wheel", {Hit * 3}},

    {"maren/spells/ripple", {Hit * 3}},
    {"maren/spells/mending_rain", {Healing * 3}},
    {"maren/spells/scald", {Hit * 3}},
    {"maren/spells/bottled_storm", {Shield * 3}, {Shield, Bolts}},  // nothing blocked, nothing thrown
    {"maren/spells/bottled_storm", {Unseen}, {Unseen, OneHit}, {}, [](auto& m) { m.Hurt(20); }},
    {"maren/spells/snowball", {Hit * 3, Hits, Growth}, {Hit, Hits}},
    {"maren/spells/steam_hammer", {Hit * 3, Hits}, {AllHits}},
    {"maren/spells/mirror_lake", {Healing * 4, Hit}, {}, {}, [](auto& m) { m.Hurt(100); }, 4},
    {"maren/spells/moon_tide", {Hit * 3, Hit * 2}, {Hit, Hit}},
    {"maren/spells/tide_wall", {Shield * 3, Healing}, {}, {}, [](auto& m) { m.Hurt(50); }},
    {"maren/spells/undertow", {Hit * 3}},
    {"maren/spells/pearl_dive", {Hit * 3, MyMana}},
    {"maren/spells/frost_seal", {Hit * 3}},
    {"maren/spells/lullaby", {Power * 3}},
    {"maren/spells/boilover", {Hit * 3, Hits}, {Hit, Hits}},
    {"maren/spells/undo", {Healing}, {}, [](auto& m) { m.Hurt(300); }},
    {"maren/spells/whirlpool", {Hit * 3}},
    {"maren/spells/low_ebb", {Hit * 3}},
    {"maren/spells/mirage", {Hit * 3}},
    {"maren/spells/gift_of_the_sea", {Healing * 3}, {Healing, FirstUnluckyRoll, Unseen}, Rolls(20)},
    {"maren/spells/gift_of_the_sea", {Unseen}, {Unseen, LastLuckyRoll, Healing}, Rolls(19)},
    {"maren/spells/rainmaker", {Hit * 3, Hits}},
    {"maren/spells/paper_boats", {Hit * 3}},

    {"odalys/spells/thorn_volley", {Hit * 3}, {Hit, Hits}},
    {"odalys/spells/bark_skin", {Shield * 3, Healing}},
    {"odalys/spells/overgrowth", {Hit * 3}},
    {"odalys/spells/regrowth", {Healing * 3, Heals}, {AllHeals, Heals}},
    {"odalys/spells/honey", {Healing * 3}},
    {"odalys/spells/life_bloom", {Healing * 3}},
    {"odalys/spells/wild_curse", {Hit * 3, TheirTokens}},
    {"odalys/spells/wild_hunt", {Hit * 6}},
    {"odalys/spells/green_balm", {Healing * 3}},
    {"odalys/spells/green_balm", {Healing * 6}, {}, [](auto& m) { m.me->SetHitpoints(40); }},
    {"odalys/spells/nettle", {Hit * 3}},
    {"odalys/spells/leech_vine", {Healing * 3}},
    {"odalys/spells/spirit_grove", {Healing * 3, Unseen}},
    {"odalys/spells/spirit_grove", {Unseen, HealBonus}, {Healing}, [](auto& m) { m.PutToken(m.me, "whetstone"); }},
    {"odalys/spells/compost", {Healing * 3}},
    {"odalys/spells/compost",
     {Healing * 0},
     {MyTokens * 0},
     [](auto& m) {
         // Empties the caster's grid, so that only the chain, which is placed afterwards, lies on
         // it. The factors of 0 then expect neither a heal nor a new token.
         GetSignal<ClearGridSignal>().Dispatch(m.me, {EDestructionSources::Clear, m.me});
     }},
    {"odalys/spells/pollen", {Hit * 3}},
    {"odalys/spells/wasp_nest", {Hit * 3}, {Hit, Hits}},
    {"odalys/spells/rebirth", {HealShare, Unseen}, {Healing}},
    {"odalys/spells/rebirth", {Unseen, Healing}, {Healing}, [](auto& m) { m.me->SetHitpoints(100); }},
    {"odalys/spells/harvest", {Hit * 3, Levels}},
    {"odalys/spells/spores", {Hit * 3, Hit}, {Hit, Hit}, [](auto& m) { m.PutToken(m.opponent, "puddle"); }},
    {"odalys/spells/world_tree", {Healing * 3}},
    {"odalys/spells/scales_of_nature", {Healing * 3}},
    {"odalys/spells/scales_of_nature", {Hit * 3}, {}, [](auto& m) { m.opponent->SetHitpoints(900); }},
    {"odalys/spells/maypole", {Hit * 4, LengthForToken}, {}, {}, {}, 4},

    {"quill/spells/sling_stone", {Hit * 3}},
    {"quill/spells/sling_stone", {Hit * 6}, {}, [](auto& m) { m.opponent->SetHitpoints(1000); }},
    {"quill/spells/loaded_dice", {Hit * 3}, {Hit, LastLuckyRoll}, Rolls(54)},
    {"quill/spells/loaded_dice", {Hit * 0}, {Unseen, FirstUnluckyRoll}, Rolls(55)},
    {"quill/spells/sidestep", {Shield * 3}},
    {"quill/spells/trapdoor", {Hit * 3}},
    {"quill/spells/spellcatcher", {Shield * 3}},
    {"quill/spells/sabotage", {Hit * 3}},
    {"quill/spells/switcheroo", {Hit * 3, TheirSpells}},
    {"quill/spells/grand_heist", {Hit * 3}},
    {"quill/spells/grand_heist", {Hit * 6}, {}, [](auto& m) { m.me->SetLevel(2); }},
    {"quill/spells/cut_purse", {Hit * 3}},
    {"quill/spells/boomerang", {Hit * 3}},
    {"quill/spells/spyglass", {Hit * 3}},
    {"quill/spells/light_fingers",
     {Hit * 3, MyTokens},
     {},
     [](auto& m) {
         // MyTokens counts tokens that appear on the caster's grid after the cast, so these three
         // on the opponent's grid are not counted themselves.
         for (const char* token : {"rage", "honey", "puddle"}) m.PutToken(m.opponent, token);
     }},
    {"quill/spells/hidden_pocket",
     {Hit * 3, MyMana},
     {},
     [](auto& m) {
         for (const char* token : {"ice", "ghost", "puddle", "mushroom"}) m.PutToken(m.me, token);
     }},
    {"quill/spells/fools_gold", {Hit * 3}},
    {"quill/spells/grudge", {Hit}, {}, [](auto& m) { m.Hurt(300); }},
    {"quill/spells/return_to_sender",
     {Hit * 3, TheirTokens},
     {},
     [](auto& m) {
         // These lie on the caster's grid, while TheirTokens counts tokens that appear on the
         // opponent's grid during the spell.
         for (const char* token : {"honey", "ghost", "puddle", "mushroom"}) m.PutToken(m.me, token);
     }},
    {"quill/spells/hex_doll", {Power * 3}},
    {"quill/spells/encore",
     {Healing},
     {Hits, Healing},
     [](AuthoredMatch& m) {
         // Another spell is cast first, for encore to follow. No `meanwhile` is set at this point,
         // and the events of this cast are dropped when Play clears the Story.
         GetSignal<SpellChainLockedInSignal>().Dispatch(
             m.Chain(m.Load<SpellDefinition>("heroes/bram/spells/anvil_drop"), 3));
         // The earlier spell gets 40 ticks to run out; a hit that came after the Story is cleared
         // would count for the spell of this row.
         m.PassTicks(40);
         GetSignal<ClearGridSignal>().Dispatch(m.me,
                                               {EDestructionSources::Clear, m.me});  // makes room for the next chain
     }},
    {"quill/spells/soul_swap", {HitPoints}, {}, [](auto& m) { m.me->SetHitpoints(10); }},
    {"quill/spells/even_odds", {Hit}},
    {"quill/spells/masquerade",
     {Hit * 3, MySpells},
     {},
     [](auto& m) { m.PutSpell(m.me, "heroes/quill/spells/sling_stone"); }},
    {"quill/spells/nugget", {}, {Hits}},
};

class SpellMatches : public AuthoredMatch {
public:
    SpellMatches() {
        // The listeners are added once and serve the later matches as well; Play clears the Story
        // for each of them.
        GetSignal<PlayerReceivedDamageSignal>().AddListener([this](const DamageResult& result) {
            // Hurt makes the opponent the dealer, so its damage is left out here, as is damage
            // that tokens deal.
            if (result.source.type != EDamageSourceTypes::Spell || result.damageDealer != me) return;
            if (result.target == me)
                story.selfDamage += result.appliedDamage;
            else
                story.hits.push_back(result.appliedDamage);
        });
        GetSignal<PlayerReceivedHealSignal>().AddListener([this](const PlayerHealVO& heal) {
            if (heal.player == me) story.heals.push_back(heal.actualPower);
        });
        GetSignal<PlayerReceivedXpSignal>().AddListener([this](const PlayerXpVO& xp) {
            if (xp.player == me) story.mana += xp.earnedXpAmount;
        });
        // Cards of both players count, so a level gained by one card and a level lost by another
        // cancel out.
        GetSignal<GridEntryLevelChangedSignal>().AddListener(
            [this](GridEntry*, int before, int after) { story.levels += after - before; });
        GetSignal<GridEntrySpawnedSignal>().AddListener([this](QuintaraPlayer* owner, GridEntry* entry) {
            const auto type = entry->Attachment()->Type();
            if (type == EAttachmentTypes::Mana && owner == me) ++story.myMana;
            if (type == EAttachmentTypes::Token) ++(owner == me ? story.myTokens : story.theirTokens);
            if (type == EAttachmentTypes::Spell) ++(owner == me ? story.mySpells : story.theirSpells);
        });
        // The comparison adds 1 for a card on the opponent's grid and 0 for one on the caster's.
        GetSignal<GridEntryDestroyedSignal>().AddListener(
            [this](GridEntry* entry) { story.theirLosses += entry->Grid()->Owner() == opponent; });
        // The row's `meanwhile` runs once the effect is set, so what it does, such as hurting the
        // caster, meets a spell that is already active. It runs again if the match sets another
        // effect.
        GetSignal<ActiveSpellEffectSetSignal>().AddListener([this](const ActiveSpell&) {
            if (meanwhile) meanwhile(*this);
        });
    }

    Story Play(const SpellCase& test) {
        // The step of the previous row must not run while this match is set up.
        meanwhile = nullptr;
        Begin(Load<player::CharacterDefinition>("heroes/" + test.spell.substr(0, test.spell.find('/')) + "/hero"));
        // The grids get the same cards for each row, so that effects which need cards find some.
        // They are filled from the top, away from the cells of the chain.
        for (const char* mana : {"nature", "nature", "fire"}) PutMana(me, mana);
        PutSpell(me, "heroes/bram/spells/ember_dart");
        for (const char* mana : {"water", "water", "water", "water", "earth", "fire"}) PutMana(opponent, mana);
        for (const char* path : {"heroes/bram/spells/ember_dart", "heroes/quill/spells/sling_stone"}) {
            PutSpell(opponent, path);
        }
        if (test.prepare) test.prepare(*this);
        // Set after `prepare`, so that a spell cast there does not trigger it.
        meanwhile = test.meanwhile;

        const auto& spell = Load<SpellDefinition>("heroes/" + test.spell);
        SpellChain& chain = Chain(spell, test.length);
        std::vector<int> shown;
        // Read before the cast, when a player would see them. The first number of each text
        // counts; a text without one makes at() throw.
        for (const SpellChainInfoValue& value : spell.spellChainInfo->values) {
            shown.push_back(NumbersIn(value.valueProvider->GetValue(chain).Localize()).at(0));
        }
        const int power = GetService<SpellCalculationService>()->GetSpellPower(chain).power;
        GetSignal<SpellChainLockedInSignal>().Dispatch(chain);
        // Drops what was recorded while the cards were placed and the chain was locked in. From
        // here on the listeners record what the spell does during the ticks below.
        story = {};
        story.shown = shown;
        story.roll = NextRollOf(me);
        const int theirDraws = RandomOf(opponent).UsageCount();
        story.power = power;
        story.length = test.length;
        // Multiplies the plain power of one card, so bonuses of tokens stay out; HealBonus needs
        // this as its reference.
        story.basePower = spell.GetCalculatedPower(level) * test.length;
        // Ticks pass one at a time, because shields and projectiles are looked at after each one:
        // their highest values are kept even if they are gone at the end. The spell has 75 ticks
        // to do its work; what comes later is not measured.
        for (int i = 0; i < 75; ++i) {
            PassTicks(1);
            const auto* shield = GetModel<ShieldModel>()->GetStrongestShield(me);
            if (shield) story.shield = std::max(story.shield, shield->GetShieldPower());
            story.bolts = std::max(story.bolts, static_cast<int>(GetModel<ProjectileModel>()->GetProjectiles().size()));
        }
        story.hitPoints = me->Hitpoints();
        story.theirDraws = RandomOf(opponent).UsageCount() - theirDraws;
        return story;
    }

private:
    Story story;
    std::function<void(AuthoredMatch&)> meanwhile;
};

// Collects the numbers in reading order, first from the main entries and then from the secondary
// ones. The facts of a row are matched by position, so a change of this order needs a change of
// the table.
std::vector<int> NumbersOfPage(const SpellDefinition& spell, int level) {
    std::vector<int> numbers;
    const auto add = [&](const std::string& text) { std::ranges::copy(NumbersIn(text), std::back_inserter(numbers)); };
    for (const SpellDetailsEntry& line : spell.description->detailEntries) {
        // Leveled entries are scaled to the level before their digits are read; the others are
        // read as they stand.
        const bool isLeveled = line.category->valueType == ECategoryValueTypes::LeveledPower;
        const auto type = isLeveled ? SpellTextParameter::ETypes::LevelScaledNumber : SpellTextParameter::ETypes::Text;
        add(SpellTextParameter{type, line.value}.Localize(level, false));
    }
    for (const auto& line : spell.description->secondaryEffectDetailEntries) {
        add(line.value.CreateText(level, false).Localize());
    }
    return numbers;
}

// What the trees of the heroes lead to, from file to file.
struct ReachedData {
    explicit ReachedData(const player::GameDatabase& database) {
        for (const auto* hero : database.characterDatabase.characters) Follow(hero->spellTree->Path());
    }
    // Takes any text, because paths are not marked as such in the JSON; what is not the name of an
    // unread file ends here. The name is erased before the file is read, so files that refer to
    // each other do not cause an endless loop.
    void Follow(const std::string& path) {
        if (!unread.erase(path + ".json")) return;
        const engine::JsonDocument document(path, engine::The<engine::Assets>().ReadFile(path + ".json"));
        const auto type = document.Root().Find("type");
        if (type && type->Text() == "SpellDefinition") spells.insert(path);
        Read(document.Root());
    }
    void Read(const engine::JsonValue& json) {
        if (json.IsText()) {
            // Class names are kept for the comparison with the registered classes. The text is
            // then still tried as a path, like the others.
            if (json.Key() == "type") types.emplace(json.Text());
            return Follow(std::string(json.Text()));
        }
        for (std::size_t i = 0; (json.IsObject() || json.IsArray()) && i < json.Size(); ++i) Read(json[i]);
    }

    // Must be declared before `unread`, which is filled from it, since members are initialized in
    // the order of their declaration.
    const std::vector<std::string> files = engine::The<engine::Assets>().List();
    std::set<std::string> unread{files.begin(), files.end()};
    std::set<std::string> spells, types;
};

TEST(AuthoredSpells, DoWhatThePlayerReads) {
    SpellMatches match;
    // Rows of the same spell share an entry, so that together they can cover its numbers.
    std::map<std::string, std::vector<bool>> isSeen;  // each number of each spell
    for (const SpellCase& test : cases) {
        SCOPED_TRACE(test.spell);
        RecordedLog log;
        const Story story = match.Play(test);
        // A cast that writes to the log fails the row, even if its numbers are right.
        EXPECT_EQ(log.Take(), "");

        std::vector<int> numbers = NumbersOfPage(match.Load<SpellDefinition>("heroes/" + test.spell), match.level);
        // A mismatch ends the whole test, since numbers and facts are paired by index from here
        // on.
        ASSERT_EQ(numbers.size(), test.page.size()) << testing::PrintToString(numbers);
        std::vector<Fact> facts = test.page;
        std::ranges::copy(story.shown, std::back_inserter(numbers));
        std::ranges::copy(test.beside, std::back_inserter(facts));
        // The page tells the number per card and the chain shows the total, so the same reader is
        // used with a factor of 1: `{Shield * 3}` on the page gives `{Shield}` beside the chain. A
        // row with an empty page has to fill `beside` itself, because at() would throw here.
        if (test.beside.empty()) facts.push_back({test.page.at(0).read});
        ASSERT_EQ(numbers.size(), facts.size()) << testing::PrintToString(story.shown) << " is beside the chain";

        std::vector<bool>& seen = isSeen["heroes/" + test.spell];
        // Keeps the marks of earlier rows of this spell; new places start unmarked.
        seen.resize(numbers.size());
        for (std::size_t i = 0; i < numbers.size(); ++i) {
            if (!facts[i].read) continue;
            seen[i] = true;
            const int told = numbers[i] * facts[i].times;
            EXPECT_EQ(facts[i].read(story, told), told)
                << "number " << i + 1 << " of " << testing::PrintToString(numbers) << "\nhits "
                << testing::PrintToString(story.hits) << "\nheals " << testing::PrintToString(story.heals);
        }
    }

    // Joins the spells that the heroes' trees lead to with those that the database lists, so a
    // spell found in just one of the two still needs a row.
    std::set<std::string> spells = ReachedData(match.database).spells;
    for (const SpellDefinition* spell : match.database.spellDatabase.spells) spells.insert(spell->Path());
    for (const std::string& spell : spells) {
        EXPECT_TRUE(isSeen.contains(spell)) << spell << " is not in the table";
        // For a spell without a row, the brackets add an empty list, which Each accepts; the line
        // above has then reported it already.
        EXPECT_THAT(isSeen[spell], testing::Each(true)) << "no line looks at a number of " << spell;
    }
}

// The first number is what the spell deals, heals or blocks for each card.
TEST(AuthoredSpells, GrowAsThePlayerReads) {
    SpellMatches match;
    // Ten times the usual hit points, with the caster still at half, leave room for the greater
    // numbers of high levels. They are set before Play, whose Begin sets up the match.
    match.first->hitPoints = 10'000;
    match.first->maxHitPoints = 20'000;
    match.second->hitPoints = match.second->maxHitPoints = 50'000;
    // Counts with the match's own level, so that decks, chains and pages follow it.
    for (match.level = 1; match.level <= 15; ++match.level) {
        for (const SpellCase& test : cases) {
            const auto& spell = match.Load<SpellDefinition>("heroes/" + test.spell);
            // Rows that change the match are left out, because their factors hold for a special
            // state. So are spells without main entries, whose first number would be a secondary
            // one.
            const bool isPlain = !test.prepare && !test.meanwhile && !spell.description->detailEntries.empty();
            if (!isPlain || !test.page[0].read) continue;
            const int told = NumbersOfPage(spell, match.level).at(0) * test.page[0].times;
            EXPECT_EQ(test.page[0].read(match.Play(test), told), told) << test.spell << " at level " << match.level;
        }
    }
}

// What the celebration of an upgrade shows beside the first numbers.
TEST(AuthoredSpells, ShowAtAnUpgradeWhatTheirPagesTell) {
    // No match is begun here; the constructor already binds what the texts need.
    const AuthoredMatch match;
    for (const SpellDefinition* spell : match.database.spellDatabase.spells) {
        // The upgrade entries hold base powers, so they are compared with the page at level 1.
        const std::vector<int> page = NumbersOfPage(*spell, 1);
        for (const SpellUpgradeDetailEntry& entry : spell->description->upgradeDetails) {
            EXPECT_THAT(page, testing::Contains(entry.basePower)) << spell->Path();
        }
    }
}

TEST(AuthoredSpells, OfHeroesUseEveryKindOfEffect) {
    // Excused from the check below. The test does not notice when a hero's spell starts to use one
    // of them, so the name has to be removed by hand.
    const std::set<std::string_view> waitForTheirSpell{"DebugLogSpellEffectDefinition",
                                                       "TargetSelectorSpellEffectDefinition"};
    const AuthoredMatch match;
    const ReachedData reached(match.database);
    const engine::TypeKey kinds[] = {engine::TypeKey::Of<ASpellEffectDefinition>(),
                                     engine::TypeKey::Of<ATokenEffectDefinition>(),
                                     engine::TypeKey::Of<ASpellTargetSelectorDefinition>(),
                                     engine::TypeKey::Of<ASpellPowerModifierDefinition>(),
                                     engine::TypeKey::Of<ADynamicRepeatCountDefinition>(),
                                     engine::TypeKey::Of<SpellChainValueProviderDefinition>()};
    // Goes through the registered classes, so a new kind of effect fails here until the data of a
    // hero name it.
    for (const engine::Class* type : engine::Classes::All()) {
        const bool isOfTests = type->name.find("Test") != std::string_view::npos;
        const bool isOfSpells = std::ranges::any_of(kinds, [&](auto kind) { return type->IsA(kind); });
        if (!type->make || isOfTests || !isOfSpells || waitForTheirSpell.contains(type->name)) continue;
        EXPECT_TRUE(reached.types.contains(std::string(type->name))) << type->name;
    }
}

}
}
