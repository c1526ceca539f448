/*
 * Holds the rules by which a bot definition is matched to players and areas, and the descriptions
 * that pair the members of the bot assets with field names. A spell's position in the hero's spell
 * tree determines the rating it needs, and the most demanding spell determines that of the deck.
 * The calculated values are returned and not stored; `GetDeckElo` and `IsMetIn` work with the
 * authored fields.
 */
#include "match/bots/bot_definitions.h"

#include <algorithm>
#include <cmath>

#include "app/context/find_by_id.h"
#include "core/common/randomizer.h"
#include "match/bots/bot_reaction.h"
#include "match/spells/spell_tree.h"
#include "player/area_definitions.h"
#include "player/character_definition.h"
#include "player/hero_skins.h"

namespace quintara::match {

// The manual minimum can only raise the rating. With the defaults, -1 and 0, the result is 0.
int BotDefinition::GetDeckElo() const { return std::max(deckElo, manualMinDeckElo); }

bool BotDefinition::IsMetIn(const player::AreaDefinition& area) const {
    return area.HasHeroUnlocked(botCharacter->Id()) && area.spellUnlockLevel >= deckAreaUnlockLevel;
}

// A skin set in the definition wins, without a look at `isUsedByBots`. Otherwise the default skin
// joins the draw with the hero's other skins. It is also the last resort when none of them is
// meant for bots, even if it lacks the flag itself.
const player::SkinDefinition* BotDefinition::GetRandomHeroSkin() const {
    if (skin) return skin;
    if (botCharacter->skins.empty()) return botCharacter->defaultSkin;
    core::Randomizer<const player::SkinDefinition*> skins(botCharacter->skins);
    skins.AddItem(botCharacter->defaultSkin);
    while (skins.ItemCount() > 0) {
        // Removing each drawn skin ensures that the loop ends.
        const auto* drawn = skins.GetRandomAndRemove();
        if (drawn->isUsedByBots) return drawn;
    }
    return botCharacter->defaultSkin;
}

// Positions 0 to 8 are free. Position 9 needs 30 + 100 = 130 and position 10 needs 59 + 100 = 159.
// Beyond position 500 the result is a fixed rating higher than any that the formula gives up to
// there.
int BotDefinition::GetSpellElo(const SpellDefinition& spell) const {
    constexpr int freeSpells = 9, farthestSpell = 500;  // positions in the hero's spell tree
    constexpr float eloPerSpell = 29.62963f;
    const int index = botCharacter->spellTree->GetSpellIndex(spell);
    if (index > farthestSpell) return 99999;
    if (index < freeSpells) return 0;
    return static_cast<int>(std::nearbyint(static_cast<float>(index - freeSpells + 1) * eloPerSpell)) + 100;
}

// One late spell is enough to raise the whole deck: positions 3, 9 and 10 give 0, 130 and 159, so
// the deck needs 159. An empty deck needs 0.
int BotDefinition::CalculateDeckElo() const {
    int elo = 0;
    for (const SpellDefinition* spell : deck) elo = std::max(elo, GetSpellElo(*spell));
    return elo;
}

int BotDefinition::CalculateDeckAreaUnlockLevel() const {
    int level = 0;
    for (const SpellDefinition* spell : deck) {
        level = std::max(level, botCharacter->spellTree->GetSpellUnlockLevel(*spell));
    }
    return level;
}

const BotDefinition* BotDatabase::GetArenaBot(std::int64_t id) const { return app::FindById(arenaBots, id); }

void BotHandicapDefinition::Describe(engine::Description<BotHandicapDefinition>& d) {
    using D = BotHandicapDefinition;
    d.Base<Asset>()
        .Field<&D::disableRubberbanding>("DisableRubberbanding")
        .Field<&D::actionDelayTicks>("ActionDelayTicks")
        .Field<&D::reactionDelayTicks>("ReactionDelayTicks")
        .Field<&D::actionDelayRnd>("ActionDelayRnd")
        .Field<&D::reactionTimingDelay>("ReactionTimingDelay")
        .Field<&D::activeSpellCastOverlap>("ActiveSpellCastOverlap")
        .Field<&D::gridAnalysisDelay>("GridAnalysisDelay")
        .Field<&D::elementSpawnDelayTicks>("ElementSpawnDelayTicks");
}

void BotDeckOptionsDefinition::DeckOption::Describe(engine::Description<DeckOption>& d) {
    d.Field<&DeckOption::ignoreManaTypes>("IgnoreManaTypes").Fields<&DeckOption::spells>();
}
void BotDeckOptionsDefinition::Describe(engine::Description<BotDeckOptionsDefinition>& d) {
    d.Base<ADefinition>().Fields<&BotDeckOptionsDefinition::deckOptions>();
}

// The names are strings of their own, so renaming a member in C++ doesn't change them. A new
// member has to be added here to be part of the description.
void BotDefinition::Describe(engine::Description<BotDefinition>& d) {
    using D = BotDefinition;
    d.Base<ADefinition>()
        .Field<&D::info>("Info")
        .Field<&D::botCharacter>("BotCharacter")
        .Field<&D::hitpoints>("Hitpoints")
        .Field<&D::elo>("Elo")
        .Field<&D::deckElo>("DeckElo")
        .Field<&D::manualMinDeckElo>("ManualMinDeckElo")
        .Field<&D::deckAreaUnlockLevel>("DeckAreaUnlockLevel")
        .Field<&D::isArenaBot>("IsArenaBot")
        .Field<&D::handicap>("Handicap")
        .Field<&D::deck>("Deck")
        .Field<&D::deckOptions>("DeckOptions")
        .Field<&D::reactions>("Reactions")
        .Fields<&D::chattiness, &D::skin>();
}

void BotDatabase::Describe(engine::Description<BotDatabase>& d) {
    d.Base<Asset>()
        .Field<&BotDatabase::arenaBots>("ArenaBots")
        .Field<&BotDatabase::arenaBotFallbackNames>("ArenaBotFallbackNames");
}

}
