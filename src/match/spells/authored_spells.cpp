/*
 * Connects the members of spell, token, mana and spell tree types with the names they have in
 * data. A `Describe` function receives a description and chains calls on it: `Base` names the type
 * whose description is included, and `Field` pairs a pointer to a member with its name as text.
 * The functions share no state, and they depend on each other only through `Base`. The compiler
 * checks the member but not the text, so a misspelt name still compiles. Many names equal the
 * member, but others begin with a capital letter, so look at the text and not at the member when
 * writing data.
 */
#include "engine/ui/sprites.h"
#include "match/effects/contracts/spell_effect.h"
#include "match/effects/contracts/spell_power_modifiers.h"
#include "match/players/contracts/mana_definition.h"
#include "match/spells/contracts/mana_match_definition.h"
#include "match/spells/contracts/player_modifiers.h"
#include "match/spells/contracts/spell_audio_definition.h"
#include "match/spells/contracts/spell_category_definition.h"
#include "match/spells/contracts/spell_chain_info.h"
#include "match/spells/contracts/spell_details.h"
#include "match/spells/contracts/spell_entity.h"
#include "match/spells/contracts/spell_meta_info.h"
#include "match/spells/contracts/spell_tree.h"
#include "match/spells/contracts/target_selectors.h"
#include "match/spells/contracts/token_match_definition.h"
#include "player/contracts/character_definition.h"
#include "ui/contracts/audio_definitions.h"

// How spells and tokens are written in data.
namespace quintara::match {

// The template argument selects the member and the text names it in data. The two are independent:
// the member can be renamed in code, but with another text, data written with the old name no
// longer fits.
void SpellVisualsDefinition::Describe(engine::Description<SpellVisualsDefinition>& d) {
    d.Field<&SpellVisualsDefinition::icon>("icon").Field<&SpellVisualsDefinition::iconMaterial>("iconMaterial");
}

// The fields of `ADefinition` come in through `Base` and are not repeated here. A new member of
// `SpellDefinition` is not part of the data until it gets a line in this chain. Mind the similar
// names: `metaInformation` and `spellMetaInfo` are two separate fields, and the two that begin
// with `metaInfo` belong directly to the spell.
void SpellDefinition::Describe(engine::Description<SpellDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&SpellDefinition::theme>("theme")
        .Field<&SpellDefinition::basePower>("basePower")
        .Field<&SpellDefinition::castSpeed>("castSpeed")
        .Field<&SpellDefinition::category>("category")
        .Field<&SpellDefinition::description>("description")
        .Field<&SpellDefinition::sequence>("sequence")
        .Field<&SpellDefinition::manaType>("manaType")
        .Field<&SpellDefinition::startLevel>("startLevel")
        .Field<&SpellDefinition::spellPowerModifiers>("spellPowerModifiers")
        .Field<&SpellDefinition::spellChargeCalculation>("spellChargeCalculation")
        .Field<&SpellDefinition::metaInformation>("metaInformation")
        .Field<&SpellDefinition::metaInfoSecondaryValue>("metaInfoSecondaryValue")
        .Field<&SpellDefinition::metaInfoProjectileCount>("metaInfoProjectileCount")
        .Field<&SpellDefinition::visuals>("visuals")
        .Field<&SpellDefinition::spellMetaInfo>("spellMetaInfo")
        .Field<&SpellDefinition::spellChainInfo>("spellChainInfo");
}

// All three names begin with a capital letter, unlike their members. Data has to say
// "SpellPoints", not "spellPoints".
void SpellUpgradeCost::Describe(engine::Description<SpellUpgradeCost>& d) {
    d.Field<&SpellUpgradeCost::spellPoints>("SpellPoints")
        .Field<&SpellUpgradeCost::softCurrency>("SoftCurrency")
        .Field<&SpellUpgradeCost::xpForHero>("XpForHero");
}

// The names equal the members except for the last two, "UpgradeCosts" and "ExpectedSpellUnlocks".
// In "spellofferBunchSizeFactor" the "o" of "offer" is small in the member and in the text, so
// correcting the spelling of the text would change the name in data.
void SpellCategoryDefinition::Describe(engine::Description<SpellCategoryDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&SpellCategoryDefinition::categoryName>("categoryName")
        .Field<&SpellCategoryDefinition::spellUnlockCosts>("spellUnlockCosts")
        .Field<&SpellCategoryDefinition::cardIcon>("cardIcon")
        .Field<&SpellCategoryDefinition::spellCardRaritySocket>("spellCardRaritySocket")
        .Field<&SpellCategoryDefinition::uiRaritySocket>("uiRaritySocket")
        .Field<&SpellCategoryDefinition::uiIcon>("uiIcon")
        .Field<&SpellCategoryDefinition::entryVisualizerPrefab>("entryVisualizerPrefab")
        .Field<&SpellCategoryDefinition::level>("level")
        .Field<&SpellCategoryDefinition::backupInventorySize>("backupInventorySize")
        .Field<&SpellCategoryDefinition::goldValue>("goldValue")
        .Field<&SpellCategoryDefinition::spellofferBunchSizeFactor>("spellofferBunchSizeFactor")
        .Field<&SpellCategoryDefinition::unlockTokenValue>("unlockTokenValue")
        .Field<&SpellCategoryDefinition::metaInfoBasePower>("metaInfoBasePower")
        .Field<&SpellCategoryDefinition::metaInfoSpellLength>("metaInfoSpellLength")
        .Field<&SpellCategoryDefinition::cardWaves>("cardWaves")
        .Field<&SpellCategoryDefinition::cardWavePickRandomness>("cardWavePickRandomness")
        .Field<&SpellCategoryDefinition::deckCardCount>("deckCardCount")
        .Field<&SpellCategoryDefinition::spellAmountFactor>("spellAmountFactor")
        .Field<&SpellCategoryDefinition::color>("color")
        .Field<&SpellCategoryDefinition::upgradeCosts>("UpgradeCosts")
        .Field<&SpellCategoryDefinition::expectedSpellUnlocks>("ExpectedSpellUnlocks");
}

// The two names differ in style: "category" is written like its member, "Count" is not.
void SpellCategoryRule::Describe(engine::Description<SpellCategoryRule>& d) {
    d.Field<&SpellCategoryRule::category>("category").Field<&SpellCategoryRule::count>("Count");
}

// Builds on `Asset` and not on `ADefinition`, so this description does not bring in the fields
// that spells and tokens get from there. The plural "castSpeeds" is a different field from the
// "castSpeed" of a single spell.
void SpellDurationDefinitions::Describe(engine::Description<SpellDurationDefinitions>& d) {
    d.Base<Asset>()
        .Field<&SpellDurationDefinitions::castSpeeds>("castSpeeds")
        .Field<&SpellDurationDefinitions::statusEffectDurations>("statusEffectDurations")
        .Field<&SpellDurationDefinitions::executionSpeeds>("executionSpeeds")
        .Field<&SpellDurationDefinitions::tokenLifeTimes>("tokenLifeTimes");
}

// Here the name is "AudioProvider", while `TokenEventAudioConfig` has "audioProvider" for a member
// that is spelt the same. A block of data cannot be moved from one to the other without changing
// the names.
void SpellAudioDefinition::Describe(engine::Description<SpellAudioDefinition>& d) {
    d.Field<&SpellAudioDefinition::repeat>("Repeat").Field<&SpellAudioDefinition::audioProvider>("AudioProvider");
}

// All names equal their members. Card, mini grid, selection and trail have separate fields, so
// changing the icon of one does not change that of another.
void ManaMatchDefinition::Describe(engine::Description<ManaMatchDefinition>& d) {
    d.Base<Asset>()
        .Field<&ManaMatchDefinition::spawnTrail>("spawnTrail")
        .Field<&ManaMatchDefinition::trailColor>("trailColor")
        .Field<&ManaMatchDefinition::miniGridIcon>("miniGridIcon")
        .Field<&ManaMatchDefinition::manaCardBackground>("manaCardBackground")
        .Field<&ManaMatchDefinition::manaCardIcon>("manaCardIcon")
        .Field<&ManaMatchDefinition::selectionBorderFrames>("selectionBorderFrames")
        .Field<&ManaMatchDefinition::selectionBackgroundColor>("selectionBackgroundColor")
        .Field<&ManaMatchDefinition::entryCandidateVisuals>("entryCandidateVisuals")
        .Field<&ManaMatchDefinition::impactAudioProvider>("impactAudioProvider");
}

// All eight names begin with a capital letter, although `SpellMetaInfoDefinition`, described next,
// has only small ones. Take care when both styles meet in the same data.
void SecondaryEffectInfo::Describe(engine::Description<SecondaryEffectInfo>& d) {
    d.Field<&SecondaryEffectInfo::effect>("Effect")
        .Field<&SecondaryEffectInfo::condition>("Condition")
        .Field<&SecondaryEffectInfo::count>("Count")
        .Field<&SecondaryEffectInfo::targetsOpponent>("TargetsOpponent")
        .Field<&SecondaryEffectInfo::chance>("Chance")
        .Field<&SecondaryEffectInfo::casterTokenBase>("CasterTokenBase")
        .Field<&SecondaryEffectInfo::tokenBasedScaleCount>("TokenBasedScaleCount")
        .Field<&SecondaryEffectInfo::modifications>("Modifications");
}

// `projectileCount` is separate from `metaInfoProjectileCount` in `SpellDefinition`. Nothing here
// links the two, so a change to one leaves the other as it is.
void SpellMetaInfoDefinition::Describe(engine::Description<SpellMetaInfoDefinition>& d) {
    d.Base<Asset>()
        .Field<&SpellMetaInfoDefinition::info>("info")
        .Field<&SpellMetaInfoDefinition::spellType>("spellType")
        .Field<&SpellMetaInfoDefinition::projectileCount>("projectileCount")
        .Field<&SpellMetaInfoDefinition::speed>("speed")
        .Field<&SpellMetaInfoDefinition::targetsAll>("targetsAll")
        .Field<&SpellMetaInfoDefinition::doAcceptPowerTolerance>("doAcceptPowerTolerance")
        .Field<&SpellMetaInfoDefinition::secondaryEffects>("secondaryEffects");
}

// No `Base` here, so an entry consists of exactly these three fields: when, what and on whom.
void SpellEffectEntry::Describe(engine::Description<SpellEffectEntry>& d) {
    d.Field<&SpellEffectEntry::trigger>("trigger")
        .Field<&SpellEffectEntry::effectDefinition>("effectDefinition")
        .Field<&SpellEffectEntry::targetSelector>("targetSelector");
}

// Both names begin with a capital letter, whereas the field "preloads" of
// `SpellSequenceDefinition` does not.
void PreloadEntry::Describe(engine::Description<PreloadEntry>& d) {
    d.Field<&PreloadEntry::prefab>("Prefab").Field<&PreloadEntry::preloadAmount>("PreloadAmount");
}

// The visuals of a cast have two independent fields, `castVisuals` and `nonLocalCastVisuals`.
// Setting one in data does not fill the other through this description.
void SpellSequenceDefinition::Describe(engine::Description<SpellSequenceDefinition>& d) {
    d.Base<Asset>()
        .Field<&SpellSequenceDefinition::effectEntries>("effectEntries")
        .Field<&SpellSequenceDefinition::castVisuals>("castVisuals")
        .Field<&SpellSequenceDefinition::nonLocalCastVisuals>("nonLocalCastVisuals")
        .Field<&SpellSequenceDefinition::preloads>("preloads");
}

// Holds what the kinds of charge calculation have in common. They include it by naming this type
// as their `Base`. "Notes" begins with a capital letter, but "customProjector" does not.
void ASpellChargeCalculationDefinition::Describe(engine::Description<ASpellChargeCalculationDefinition>& d) {
    d.Base<Asset>()
        .Field<&ASpellChargeCalculationDefinition::notes>("Notes")
        .Field<&ASpellChargeCalculationDefinition::customProjector>("customProjector");
}

// The base is the common calculation type and not `Asset`. Naming `Asset` directly would drop
// "Notes" and "customProjector" from the data of this type, while now all three levels are
// included.
void SpellLengthSpellChargeCalculationDefinition::Describe(
    engine::Description<SpellLengthSpellChargeCalculationDefinition>& d) {
    d.Base<ASpellChargeCalculationDefinition>()
        .Field<&SpellLengthSpellChargeCalculationDefinition::multiplier>("multiplier")
        .Field<&SpellLengthSpellChargeCalculationDefinition::additive>("additive");
}

// Has its own `id` besides the reference to the `spell`, so the two are set separately in data.
void SpellTreeSpell::Describe(engine::Description<SpellTreeSpell>& d) {
    d.Field<&SpellTreeSpell::id>("id")
        .Field<&SpellTreeSpell::spell>("spell")
        .Field<&SpellTreeSpell::spellUnlockLevel>("spellUnlockLevel")
        .Field<&SpellTreeSpell::defaultSlotIndex>("defaultSlotIndex")
        .Field<&SpellTreeSpell::status>("status");
}

// `SpellTreeDefinition` has a field of the same name. This description covers just the rules
// asset, so renaming "deckRules" here does not rename it there.
void SpellTreeRulesDefinition::Describe(engine::Description<SpellTreeRulesDefinition>& d) {
    d.Base<Asset>().Field<&SpellTreeRulesDefinition::deckRules>("deckRules");
}

// The name "spells" is also used by `SpellTreeDefinition`, so it depends on the enclosing type
// which field is meant.
void SpellTreeContentDraftDefinition::Describe(engine::Description<SpellTreeContentDraftDefinition>& d) {
    d.Base<Asset>()
        .Field<&SpellTreeContentDraftDefinition::content>("content")
        .Field<&SpellTreeContentDraftDefinition::spells>("spells");
}

// "Info" is the one name here with a capital letter. `SpellMetaInfoDefinition` writes its field of
// that name as "info", so the two are easily mixed up.
void SpellTreeDefinition::Describe(engine::Description<SpellTreeDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&SpellTreeDefinition::info>("Info")
        .Field<&SpellTreeDefinition::spells>("spells")
        .Field<&SpellTreeDefinition::deckRules>("deckRules")
        .Field<&SpellTreeDefinition::draft>("draft")
        .Field<&SpellTreeDefinition::manaDropCycle>("manaDropCycle");
}

void SpellTreeDatabase::Describe(engine::Description<SpellTreeDatabase>& d) {
    d.Base<Asset>().Field<&SpellTreeDatabase::spellTrees>("spellTrees");
}

void TokenDescription::Describe(engine::Description<TokenDescription>& d) {
    d.Field<&TokenDescription::details>("details");
}

// Like a spell, a token includes `ADefinition`, and "manaType" and "metaInformation" occur in
// both. They are listed separately in each, so a new name has to be entered in both places to stay
// the same.
void TokenDefinition::Describe(engine::Description<TokenDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&TokenDefinition::icon>("icon")
        .Field<&TokenDefinition::description>("description")
        .Field<&TokenDefinition::matchDefinition>("matchDefinition")
        .Field<&TokenDefinition::manaType>("manaType")
        .Field<&TokenDefinition::lifeTime>("lifeTime")
        .Field<&TokenDefinition::isConsumable>("isConsumable")
        .Field<&TokenDefinition::canBeClearedByBoard>("canBeClearedByBoard")
        .Field<&TokenDefinition::metaInformation>("metaInformation");
}

// There is one `startEvent` but a plural `endEvents`, and the same pair returns in the audio
// configuration below. The delay is called "spawnDelay" here and "playDelay" there.
void TokenEventVisualizerConfig::Describe(engine::Description<TokenEventVisualizerConfig>& d) {
    d.Field<&TokenEventVisualizerConfig::startEvent>("startEvent")
        .Field<&TokenEventVisualizerConfig::endEvents>("endEvents")
        .Field<&TokenEventVisualizerConfig::oneShot>("oneShot")
        .Field<&TokenEventVisualizerConfig::spawnDelay>("spawnDelay")
        .Field<&TokenEventVisualizerConfig::visualEffect>("visualEffect")
        .Field<&TokenEventVisualizerConfig::anchor>("anchor")
        .Field<&TokenEventVisualizerConfig::heroAnchor>("heroAnchor")
        .Field<&TokenEventVisualizerConfig::attachToAnchor>("attachToAnchor");
}

// Repetition is called "loop" here but "Repeat" in `SpellAudioDefinition`.
void TokenEventAudioConfig::Describe(engine::Description<TokenEventAudioConfig>& d) {
    d.Field<&TokenEventAudioConfig::audioProvider>("audioProvider")
        .Field<&TokenEventAudioConfig::startEvent>("startEvent")
        .Field<&TokenEventAudioConfig::endEvents>("endEvents")
        .Field<&TokenEventAudioConfig::playDelay>("playDelay")
        .Field<&TokenEventAudioConfig::loop>("loop");
}

void TokenEventConfig::Describe(engine::Description<TokenEventConfig>& d) {
    d.Base<Asset>().Field<&TokenEventConfig::visuals>("visuals").Field<&TokenEventConfig::audio>("audio");
}

// The local player and the opponent have separate event configurations, so one token can look and
// sound different on the two sides. Both have to be considered when the events of a token change.
void TokenMatchDefinition::Describe(engine::Description<TokenMatchDefinition>& d) {
    d.Base<Asset>()
        .Field<&TokenMatchDefinition::localPlayerEventConfig>("localPlayerEventConfig")
        .Field<&TokenMatchDefinition::opponentEventConfig>("opponentEventConfig")
        .Field<&TokenMatchDefinition::effectDefinition>("effectDefinition")
        .Field<&TokenMatchDefinition::candidateVisuals>("candidateVisuals");
}

}
