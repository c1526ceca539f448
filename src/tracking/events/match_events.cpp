/*
 * Reports finished matches and lost connections. For a finished match, MatchCompletedTrackingEvent
 * filters out everything that is not a battle, fetches both players, and lets four Add functions
 * fill one shared record with match, reward, participant and deck data. Only after that record is
 * sent does SendFollowUps report the reward, the spent key and a received quest on their own. A
 * lost connection has no result yet, so its handler reads the mode from the match configuration
 * and the rest from the player profiles.
 */
#include "core/messaging/global_context.h"
#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "match/modes/match_configuration_model.h"
#include "match/players/player_model.h"
#include "match/records/replay_source.h"
#include "match/spells/spell_card.h"
#include "meta/progression/win_count_reward.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/player_profile.h"
#include "player/reward_definitions.h"
#include "player/shared/match_categories.h"
#include "pvp/match/room_match_service.h"
#include "tracking/bindings.h"
#include "tracking/events/currency_events.h"
#include "tracking/events/quest_events.h"
#include "tracking/events/required.h"
#include "tracking/tracking_data.h"

namespace quintara::tracking {

namespace {

namespace Attributes = TrackingAttributes;
using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using match::EMatchTypes;
using match::MatchResultVO;
using match::QuintaraPlayer;
using player::ERewardType;
using player::MatchReward;

bool IsHuman(const QuintaraPlayer& player) { return player.playerType == match::EPlayerTypes::Human; }

// A match without an id is reported with an empty one, so tracking does not fail because of it.
std::string ConfiguredMatchId() { return GetModel<match::MatchConfigurationModel>()->matchId.value_or(""); }

void AddBaseMatchInfo(TrackingData& record, const MatchResultVO& result, const std::string& matchId,
                      const QuintaraPlayer& opponent) {
    // Indexed by the numeric value of the match result, so the order must follow that enum: 0 is
    // "Win", 1 is "Draw" and 2 is "Lose". Reordering or extending the enum requires the same
    // change here.
    constexpr std::string_view names[] = {"Win", "Draw", "Lose"};
    const EMatchTypes type = result.gameMode->MatchType();
    const auto state = GetModel<match::MatchStateModel>();
    // A PvP match whose opponent is not human is reported as BotMatch. Other modes keep their own
    // type, even against a bot. The battle time is the difference of two stored times, so the
    // match state must still hold those of this match.
    record.Attribute(Attributes::BattleId, matchId)
        .Attribute(Attributes::BattleType,
                   type == EMatchTypes::PvPMatch && !IsHuman(opponent) ? EMatchTypes::BotMatch : type)
        .Attribute(Attributes::BattleResult, names[static_cast<int>(result.GetMatchResult())])
        .Metric(Attributes::BattleTime, state->matchFinishTime - state->matchStartTime);
}

// Works without a match reward and without a reward inside it. The team bonus is then 0 or taken
// from the match reward, and the earnings are left out.
void AddRewardInfo(TrackingData& record, const MatchResultVO& result, const MatchReward* matchReward,
                   const player::User& user) {
    const auto chest = meta::WinCountRewardHelper::GetState(user.WinCountSecondsPassed(), 0);
    record.Object(Attributes::SkillRankBonusApplied, matchReward ? matchReward->consumedTeamBonus : 0.0f)
        .Object(Attributes::DailySummoningCooldown, chest == meta::EWinCountRewardStates::Cooldown);
    if (result.gameMode->MatchType() == EMatchTypes::PvPMatch) {
        if (matchReward) {
            // The consumed key is added back to get the balance before the match, which relies on
            // it already being deducted. With 3 keys left and one consumed, the record says 4. The
            // same flag tells whether the chest was opened.
            record.Metric(Attributes::HeroKeyBalanceStart, user.ActiveHero().keys + matchReward->consumedKey)
                .Object(Attributes::ChestOpened, matchReward->consumedKey);
        }
        record.Object(Attributes::HasKeys, user.heroStorage.HasHeroKeys());
    }
    if (!matchReward || !matchReward->reward) return;
    constexpr std::pair<std::string_view, ERewardType> earnings[] = {
        {Attributes::RunesEarned, ERewardType::HERO_RUNES},
        {Attributes::VpEarned, ERewardType::STAGE_POINTS},
        {Attributes::GoldEarned, ERewardType::SOFT_CURRENCY},
        {Attributes::GemsEarned, ERewardType::HARD_CURRENCY},
    };
    for (const auto& [key, type] : earnings) {
        const auto item = matchReward->reward->GetReward<player::IReward>(type);
        // Earnings the reward lacks are sent as 0, unlike in CurrencyEarnedTrackingEvent, which
        // omits them. The four metrics are therefore either all present or, without a reward, all
        // absent.
        record.Metric(key, item ? item->Amount() : 0);
    }
}

// Maps the Elo value of a profile to the ranking of its match category. Both players go through
// this function, so their ranks can be compared.
int SkillRank(const player::IPlayerProfile& profile) {
    return player::Database().matchCategoryDatabase->GetMatchCategory(profile.Elo()).ranking;
}

// The own hero, skin and level come from the user's data, the own skill rank from the match
// profile. The opponent is described by the profile, except for the hero definition and the
// hitpoints, which come from the player in the match.
void AddParticipantInfo(TrackingData& record, const player::User& user, const QuintaraPlayer& localPlayer,
                        const QuintaraPlayer& opponent) {
    const player::Hero& hero = user.ActiveHero();
    const player::IPlayerProfile& enemy = opponent.PlayerProfile();
    const int skillRank = SkillRank(localPlayer.PlayerProfile());
    // Both differences are opponent minus own, so a positive value means that the opponent is
    // ahead. A level 10 hero against level 12 gives a HeroLevelDiff of 2.
    record.Attribute(Attributes::PlayerArea, user.areaDefinitionId.Value())
        .Attribute(Attributes::PlayerStage, user.stageDefinitionId.Value())
        .Attribute(Attributes::HeroId, hero.Definition().Id())
        .Attribute(Attributes::SkinId, hero.ActiveSkin().Id())
        .Metric(Attributes::HeroSkillRank, skillRank)
        .Metric(Attributes::NewSkillRank, hero.Rank())
        .Metric(Attributes::HeroLevel, hero.level)
        .Attribute(Attributes::EnemeyId, IsHuman(opponent) ? enemy.PlayerTag() : "Bot")
        .Attribute(Attributes::EnemyHeroId, opponent.TheCharacterDefinition().Id())
        .Attribute(Attributes::EnemyHeroSkinId, enemy.SkinId())
        .Metric(Attributes::EnemyHeroLevel, enemy.CharacterLevel())
        .Metric(Attributes::EnemyHeroSkillRank, SkillRank(enemy))
        .Metric(Attributes::EnemyHpStart, opponent.MaxHitpoints())
        .Metric(Attributes::HeroLevelDiff, enemy.CharacterLevel() - hero.level)
        .Metric(Attributes::HeroRankDiff, SkillRank(enemy) - skillRank);
    // The player in the match is no longer human, but the profile still says so: a bot has taken
    // over for a person. EnemeyId is "Bot" in this case, so the person's tag goes into a separate
    // field, provided it is not empty.
    const bool hasReplacedHuman = !IsHuman(opponent) && enemy.PlayerType() == match::EPlayerTypes::Human;
    if (hasReplacedHuman && !enemy.PlayerTag().empty()) {
        record.Attribute(Attributes::OriginalEnemyId, enemy.PlayerTag());
    }
}

// Lists the definition id and level of each card. Empty slots and cards without a definition are
// skipped, so positions in the list are not slot numbers.
TextList DeckOf(const QuintaraPlayer& player) {
    TextList deck;
    for (const auto& card : player.PlayerProfile().Deck()) {
        if (card && card->SpellDefinition()) deck.push_back(Pair(card->SpellDefinition()->Id(), card->Level()));
    }
    return deck;
}

void AddSpellbookInfo(TrackingData& record, const QuintaraPlayer& localPlayer, const QuintaraPlayer& opponent) {
    record.Object(Attributes::HeroSpelldeck, DeckOf(localPlayer)).Object(Attributes::EnemySpelldeck, DeckOf(opponent));
}

// Requires matchReward.reward to be set, which the caller checks. The match id serves as source id
// and item id, so these records can be matched with the battle record.
void SendFollowUps(const std::string& matchId, const MatchReward& matchReward) {
    const player::Reward& reward = *matchReward.reward;
    CurrencyEarnedTrackingEvent(matchId, "battle", &reward);
    if (matchReward.consumedKey) {
        Send(TrackingData(TrackingTypes::PURCHASE_ITEM)
                 .Attribute(Attributes::ItemId, matchId)
                 .Attribute(Attributes::ItemCategory, "battle")
                 .Metric(Attributes::KeysSpent, 1)
                 .Metric(Attributes::Quantity, 1));
    }
    const auto slot = reward.GetReward<player::MapSlotReward>(ERewardType::MAP_REWARD);
    if (!slot || !slot->mapReward) return;
    // The full duration is passed as the time, as the "received" action expects. TrackQuestEvent
    // itself drops rewards without a duration, so no check is needed here.
    TrackQuestEvent(*slot->mapReward, false, "received", Required(slot->mapReward->rewardDefinition).durationInSeconds);
}

// False for the tutorial, which has its own events, for replays, and for results without a mode, which are only
// previews.
bool IsBattle(const match::GameMode* mode) {
    // The null check must come first. The replay module is tested in addition to the type, so a
    // mode that replays a match under another type is excluded too.
    return mode && mode->MatchType() != EMatchTypes::TutorialMatch && mode->MatchType() != EMatchTypes::Replay &&
           !mode->GetGameModule<match::IReplaySource>();
}

void MatchCompletedTrackingEvent(const MatchResultVO& result, const std::shared_ptr<MatchReward>& matchReward) {
    // Has to stay ahead of everything else, since the Add functions use the game mode without
    // checking it for null.
    if (!IsBattle(result.gameMode.get())) return;
    if (!core::GlobalContext::Services().HasBinding<match::PlayerService>()) {
        return core::Logger<"ABaseTrackingEvent">().LogError("PlayerService not bound!");
    }
    const player::User& user = player::LocalUser();
    const std::string matchId = ConfiguredMatchId();
    const auto players = GetService<match::PlayerService>();
    const QuintaraPlayer& localPlayer = Required(players->GetLocalPlayer());
    const QuintaraPlayer& opponent = Required(players->GetOpponentOfLocalPlayer());

    // The record is sent only when complete. If a Required call above or within the Add functions
    // throws, there is no battle record and no follow-up.
    TrackingData record(TrackingTypes::BATTLE);
    AddBaseMatchInfo(record, result, matchId, opponent);
    AddRewardInfo(record, result, matchReward.get(), user);
    AddParticipantInfo(record, user, localPlayer, opponent);
    AddSpellbookInfo(record, localPlayer, opponent);
    Send(record);
    // Comes after Send, so an exception in a follow-up cannot prevent the battle record.
    if (matchReward && matchReward->reward) SendFollowUps(matchId, *matchReward);
}

void LostConnectionTrackingEvent() {
    const auto players = GetService<match::PlayerService>();
    const QuintaraPlayer& opponent = Required(players->GetOpponentOfLocalPlayer());
    const player::IPlayerProfile& own = Required(players->GetLocalPlayer()).PlayerProfile();
    const player::IPlayerProfile& enemy = opponent.PlayerProfile();
    const EMatchTypes type = Required(GetModel<match::MatchConfigurationModel>()->gameMode).MatchType();
    // Here every opponent that is not human gives BotMatch, whatever the mode; AddBaseMatchInfo
    // does this for PvP matches only. Area and hero come from the match profile instead of the
    // local user.
    Send(TrackingData(TrackingTypes::LOST_CONNECTION)
             .Attribute(Attributes::BattleId, ConfiguredMatchId())
             .Attribute(Attributes::PlayerArea, own.AreaId())
             .Attribute(Attributes::HeroId, own.CharacterDefinitionId())
             .Attribute(Attributes::EnemyHeroId, enemy.CharacterDefinitionId())
             .Attribute(Attributes::EnemeyId, IsHuman(opponent) ? enemy.PlayerTag() : "Bot")
             .Attribute(Attributes::BattleType, IsHuman(opponent) ? type : EMatchTypes::BotMatch));
}

}

void BindMatchEvents(TrackingEventBinder& events) {
    events.Bind<match::MatchCompletedSignal>(MatchCompletedTrackingEvent);
    events.Bind<pvp::MatchConnectionLostSignal>(LostConnectionTrackingEvent);
}

}
