/*
 * Reports the player's progress: stages, areas, hero levels, spells, skins and achievements. Most
 * handlers react to signals connected by BindProgressionEvents, while BindUserProgressionEvents
 * observes the stage and area ids of a given user and receives the old and new value. Handlers
 * translate their arguments into one or more records and keep no state of their own. SendItemLevel
 * is shared with the quest events, which also unlock skins.
 */
#include "tracking/events/progression_events.h"

#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/progression/skins/skin_dialog.h"
#include "meta/progression/spell_conversion_service.h"
#include "meta/progression/spells/unlock_token_service.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "player/shared/player_stat.h"
#include "tracking/bindings.h"
#include "tracking/events/required.h"
#include "tracking/tracking_data.h"

namespace quintara::tracking {

namespace Attributes = TrackingAttributes;

void SendItemLevel(int definitionId, int level) {
    Send(TrackingData(TrackingTypes::USER_PROGRESS)
             .Attribute(Attributes::ItemId, definitionId)
             .Metric(Attributes::NewItemLevel, level));
}

namespace {

void StageChangedTrackingEvent(int before, int after) {
    // An assignment of the same value must not finish and restart a stage.
    if (before == after) return;
    const player::GameDatabase& database = player::Database();
    // The old stage is finished before the new one starts, and the general progress record comes
    // last. Each definition is looked up just before its record is sent, so a missing definition
    // of the new stage stops the event after the finish record.
    Send(TrackingData(TrackingTypes::STAGE_FINISH)
             .Attribute(Attributes::Stage, Required(database.GetStageDefinition(before)).stageName)
             .Attribute(Attributes::StageId, before));
    const auto progress = core::GlobalContext::GetService<player::MapProgressService>();
    // The new stage's number is looked up within the area that the service regards as current at
    // this moment. Both indexes therefore depend on the area already being up to date when the
    // stage changes.
    Send(TrackingData(TrackingTypes::STAGE_START)
             .Attribute(Attributes::Stage, Required(database.GetStageDefinition(after)).stageName)
             .Attribute(Attributes::StageId, after)
             .Metric(Attributes::StageAreaIndex, progress->GetStageNumber(progress->GetCurrentAreaId(), after))
             .Metric(Attributes::AreaIndex, progress->GetCurrentAreaIndex()));
    Send(TrackingData(TrackingTypes::USER_PROGRESS).Attribute(Attributes::NewStage, after));
}

void AreaChangedTrackingEvent(int before, int after) {
    if (before == after) return;
    const player::GameDatabase& database = player::Database();
    Send(TrackingData(TrackingTypes::AREA_FINISH)
             .Attribute(Attributes::Area, Required(database.GetAreaDefinition(before)).areaName)
             .Attribute(Attributes::AreaId, before));
    // The start record only names the area. The id of the new area follows in the progress record
    // below.
    Send(TrackingData(TrackingTypes::AREA_START)
             .Attribute(Attributes::Area, Required(database.GetAreaDefinition(after)).areaName));
    Send(TrackingData(TrackingTypes::USER_PROGRESS).Attribute(Attributes::NewArea, after));
}

// Ignores a result without a spell, but throws if the cost or the hero is missing. Both are
// resolved before Send, so no partial purchase is reported.
void SpellUpgradeTrackingEvent(const match::SpellUpgradeResult& result) {
    if (!result.spell) return;
    // The spell already has its new level here, so the price paid belongs to the level before. For
    // a spell that is now at level 5, this reads the cost of upgrading from level 4.
    const match::SpellUpgradeCost& cost = Required(result.spell->GetUpgradeCost(result.spell->Level() - 1));
    Send(TrackingData(TrackingTypes::PURCHASE_ITEM)
             .Attribute(Attributes::ItemId, result.spell->SpellSlotDefinitionId())
             .Attribute(Attributes::ItemCategory, "spell_upgrade")
             .Attribute(Attributes::Location, "spelltree_dialog")
             .Attribute(Attributes::HeroId, Required(result.hero).Definition().Id())
             .Metric(Attributes::NewItemLevel, result.spell->Level())
             .Metric(Attributes::Quantity, 1)
             .Metric(Attributes::GoldSpent, cost.softCurrency)
             .Metric(Attributes::SpellPointsSpent, cost.spellPoints));
}

// The unnamed parameter is not needed, because the record contains only the level that is passed
// last.
void HeroLevelUpTrackingEvent(const player::Hero& hero, int, int level) {
    SendItemLevel(hero.Definition().Id(), level);
}

// The hero is found through the owner of the spell's owner. Both steps go through Required, so a
// spell that belongs to no hero throws before anything is sent.
void SpellUnlockedWithTokenTrackingEvent(const match::SpellVO& spell, int spentTokens) {
    Send(TrackingData(TrackingTypes::PURCHASE_ITEM)
             .Attribute(Attributes::Action, "token_spell_unlock")
             .Attribute(Attributes::ItemCategory, "unlock_tokens")
             .Attribute(Attributes::SpellId, spell.SpellSlotDefinitionId())
             .Attribute(Attributes::HeroId, Required(Required(spell.owner).owner).Definition().Id())
             .Metric(Attributes::UnlockTokensSpent, spentTokens));
}

// One record covers both sides of the exchange: the points given away as spent and the tokens
// gained as earned.
void SpellPointsConvertedTrackingEvent(const meta::SpellConversionResult& result) {
    Send(TrackingData(TrackingTypes::PURCHASE_ITEM)
             .Attribute(Attributes::Action, "spell_conversion")
             .Attribute(Attributes::ItemCategory, "unlock_tokens")
             .Attribute(Attributes::RewardId, result.rewardDefinitionId)
             .Metric(Attributes::UnlockTokensEarned, result.earnedUnlockTokens)
             .Metric(Attributes::SpellPointsSpent, result.convertedPoints));
}

// A null reward or one without fragments is ignored, while a fragment entry without a skin throws.
// A purchase gives up to three records: the price, the fragments received and, if the skin is now
// unlocked, its level.
void SkinFragmentBoughtTrackingEvent(const std::shared_ptr<player::Reward>& reward) {
    if (!reward) return;
    const auto fragments = reward->GetReward<player::SkinFragmentReward>(player::ERewardType::SKIN_FRAGMENT);
    if (!fragments) return;
    const player::HeroSkin& skin = Required(fragments->skin);
    // Counts as one purchase at the price per fragment. The amount received is part of the next
    // record.
    Send(TrackingData(TrackingTypes::PURCHASE_ITEM)
             .Attribute(Attributes::ItemId, skin.Id())
             .Attribute(Attributes::ItemCategory, "skin_fragments")
             .Attribute(Attributes::Location, "skin_dialog")
             .Attribute(Attributes::SkinUnlock, skin.isUnlocked)
             .Metric(Attributes::Quantity, 1)
             .Metric(Attributes::RunesSpent, skin.Definition()->pricePerFragment));
    Send(TrackingData(TrackingTypes::CURRENCY_EARNED)
             .Attribute(Attributes::SourceId, skin.Id())
             .Attribute(Attributes::SourceCategory, "skin_dialog")
             .Object(Attributes::SkinFragmentEarned, TextList{Pair(skin.Id(), fragments->amount)}));
    // A skin has no levels of its own here, so unlocking it is reported as reaching level 1.
    if (fragments->UnlockedSkin()) SendItemLevel(skin.Id(), 1);
}

// Shared by both achievement handlers, so that "Earned" and "Claimed" records have the same fields
// and can be compared by achievement id.
void SendAchievement(std::string_view action, player::EPlayerStatTypes type) {
    Send(TrackingData(TrackingTypes::ACHIEVEMENTS)
             .Attribute(Attributes::Action, action)
             .Attribute(Attributes::AchievementId, type));
}

// Claiming gives two records: first the gems with the achievement as source, then the "Claimed"
// step. Reaching the goal is a separate signal and sends only "Earned".
void AchievementCollectedTrackingEvent(player::EPlayerStatTypes type, int hardCurrency) {
    Send(TrackingData(TrackingTypes::CURRENCY_EARNED)
             .Attribute(Attributes::SourceId, type)
             .Attribute(Attributes::SourceCategory, "achievement")
             .Metric(Attributes::GemsEarned, hardCurrency));
    SendAchievement("Claimed", type);
}

// The milestone is ignored. Two milestones of the same stat therefore give records with the same
// action and id.
void AchievementCompletedTrackingEvent(const player::PlayerStat& stat, const player::PlayerStatMilestoneDefinition&) {
    SendAchievement("Earned", stat.Type());
}

}

void BindProgressionEvents(TrackingEventBinder& events) {
    events.Bind<match::SpellUpgradedSignal>(SpellUpgradeTrackingEvent);
    events.Bind<player::HeroLeveledUpSignal>(HeroLevelUpTrackingEvent);
    events.Bind<meta::SpellUnlockedWithTokensSignal>(SpellUnlockedWithTokenTrackingEvent);
    events.Bind<meta::SpellPointsConvertedSignal>(SpellPointsConvertedTrackingEvent);
    events.Bind<meta::BoughtSkinFragmentSignal>(SkinFragmentBoughtTrackingEvent);
    events.Bind<meta::AchievementCollectedSignal>(AchievementCollectedTrackingEvent);
    events.Bind<meta::AchievementCompletedSignal>(AchievementCompletedTrackingEvent);
}

// Separate from the signals because these bindings attach to fields of one particular user object.
// That object has to exist before this is called.
void BindUserProgressionEvents(TrackingEventBinder& events, player::User& user) {
    events.Bind(user.stageDefinitionId, StageChangedTrackingEvent);
    events.Bind(user.areaDefinitionId, AreaChangedTrackingEvent);
}

}
