/*
 * Turns signals from the whole game into feed events of the local player. ObserveFeedEvents
 * connects each signal to a small function that receives the signal's arguments and returns the
 * events to publish, and Publish dispatches them to the feed service in that order. An empty list
 * means that the occasion is not worth a message, so each function also holds the rules for what
 * the feed leaves out.
 */
#include "social/feed/social_feed_event_observer.h"

#include "core/messaging/global_context.h"
#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "match/records/match_replay.h"
#include "match/spells/owned_spell.h"
#include "meta/achievements/global_achievement_service.h"
#include "player/account_signals.h"
#include "player/area_signals.h"
#include "player/hero.h"
#include "player/shared/clan.h"
#include "player/shared/friend.h"
#include "player/shared/player_stat.h"
#include "player/shared/reward.h"
#include "social/clans/clan_signals.h"
#include "social/feed/social_feed_service.h"
#include "social/friends/friend_signals.h"

namespace quintara::social {

namespace {

using Events = std::vector<PlayerFeedEvent>;

// The arguments are passed on unchanged, so the parameters of makeEvents must fit those of the
// signal. The returned list belongs to this call alone, which is why its events can be moved out.
// The listener refers to the feed and is bound to it.
template<class Signal, class F> void Publish(SocialFeedService& feed, F makeEvents) {
    core::GlobalContext::GetSignal<Signal>().AddListener(
        engine::Bind(&feed, [&feed, makeEvents](const auto&... arguments) {
            for (PlayerFeedEvent& event : makeEvents(arguments...)) feed.Dispatch(std::move(event));
        }));
}

Events OfClanJoined(const std::shared_ptr<const player::Clan>& clan) {
    // There is one signal for joining and creating. A clan with exactly one member counts as
    // created, so the member list must already include the local player when the signal is sent.
    if (clan->memberStorage.GetMembers().size() == 1) return {ClanCreatedPlayerFeedEvent{clan->tag, clan->name}};
    return {ClanJoinedPlayerFeedEvent{clan->tag, clan->name}};
}

// A bot takes over when a player leaves or the connection breaks. Each friend may then beat the other one's bot.
bool HasBotTakenOver(const player::MatchData& match) {
    // Without a replay the participants are unknown, and the match counts as one without a bot.
    return match.replay && std::ranges::count(match.replay->participants, match::EPlayerTypes::Bot,
                                              &match::ReplayPlayerProfile::playerType) > 0;
}

// A match without replay data gives no event. Friend matches are decided first and need no reward;
// they are dropped only if a bot took part. Any other match is published only if its reward
// includes one for the opponent.
Events OfMatch(const match::MatchResultVO& result, const std::shared_ptr<player::MatchReward>& reward) {
    if (!result.replayData) return {};
    if (result.replayData->matchType == match::EMatchTypes::FriendMatch) {
        if (HasBotTakenOver(*result.replayData)) return {};
        return {MatchPlayerFeedEvent{*result.replayData}};
    }
    if (!reward || !reward->opponentReward) return {};
    return {HighLevelOpponentMatchPlayerFeedEvent{{*result.replayData}}};
}

// Returns an event for each hero who has got new spells, in the order of the reward.
Events OfReward(const std::shared_ptr<player::Reward>& reward) {
    std::vector<SpellUnlockPlayerFeedEvent> unlocks;
    for (const auto& item : reward->rewards) {
        const auto* const points = dynamic_cast<const player::SpellPointsReward*>(item.get());
        // The cast gives null for other kinds of rewards. Points that unlock nothing, or that lack
        // a hero or a spell, are skipped as well.
        if (!points || !points->unlockedSpell || !points->hero || !points->spell) continue;
        const int hero = points->hero->Definition().Id();
        auto found = std::ranges::find(unlocks, hero, &SpellUnlockPlayerFeedEvent::heroDefinitionId);
        // The result of insert must be kept, because the vector may move its elements and the old
        // iterator would then be invalid.
        if (found == unlocks.end()) found = unlocks.insert(found, {hero, {}});
        AddMissing(found->spells, {points->spell->SpellDefinition()->Id()});
    }
    // The iterator pair converts each unlock into the variant type.
    return {unlocks.begin(), unlocks.end()};
}

}

void ObserveFeedEvents(SocialFeedService& feed) {
    Publish<FriendAddedSignal>(feed, [](const auto& added) -> Events {
        return {FriendAddedPlayerFeedEvent{added->Tag(), added->Name()}};
    });
    Publish<player::AreaUnlockedSignal>(feed, [](int areaId) -> Events { return {AreaUnlockPlayerFeedEvent{areaId}}; });
    Publish<ClanJoinedSignal>(feed, OfClanJoined);
    Publish<ClanLeftSignal>(feed, [](const std::shared_ptr<const player::Clan>& clan) -> Events {
        return {ClanLeftPlayerFeedEvent{clan->tag, clan->name}};
    });
    Publish<player::PlayerNameUpdatedSignal>(
        feed, [](bool isUserRequest, const std::string& previousName, const std::string& newName) -> Events {
            // Only name changes that the player asked for are news; others give no event.
            if (!isUserRequest) return {};
            return {NameChangePlayerFeedEvent{previousName, newName}};
        });
    Publish<meta::AchievementCompletedSignal>(
        feed, [](const player::PlayerStat& stat, const player::PlayerStatMilestoneDefinition& milestone) -> Events {
            // Sends the level of the milestone instead of its definition, so the event consists of
            // plain values.
            return {AchievementPlayerFeedEvent{stat.Type(), stat.GetMilestoneLevel(milestone)}};
        });
    Publish<match::MatchCompletedSignal>(feed, OfMatch);
    Publish<player::HeroUnlockedSignal>(
        feed, [](const player::Hero& hero) -> Events { return {HeroUnlockPlayerFeedEvent{hero.Definition().Id()}}; });
    Publish<player::HeroLeveledUpSignal>(feed, [](const player::Hero& hero, int, int newLevel) -> Events {
        return {HeroLevelUpPlayerFeedEvent{hero.Definition().Id(), newLevel}};
    });
    Publish<player::SkinUnlockedSignal>(feed, [](const player::HeroSkin& skin) -> Events {
        return {SkinUnlockPlayerFeedEvent{skin.Hero()->Definition().Id(), skin.Id()}};
    });
    Publish<player::EmoteUnlockedSignal>(feed, [](const player::EmoteDefinition& emote) -> Events {
        return {EmoteUnlockPlayerFeedEvent{{emote.Id()}}};
    });
    Publish<match::SpellUpgradedSignal>(feed, [](const match::SpellUpgradeResult& upgrade) -> Events {
        // Upgrades below the highest level stay out of the feed: with a maximum of 5, reaching 4
        // gives no event and reaching 5 gives one.
        if (upgrade.newSpellLevel != upgrade.spell->GetMaxLevel()) return {};
        return {SpellLevelPlayerFeedEvent{upgrade.hero->Definition().Id(), upgrade.spell->SpellDefinition()->Id(),
                                          upgrade.newSpellLevel}};
    });
    Publish<player::NewHighestSkillRankReachedSignal>(feed, [](int heroId, int previousRank, int rank) -> Events {
        return {HeroRankPlayerFeedEvent{heroId, previousRank, rank}};
    });
    // One reward can give several events, one for each hero with new spells, or none.
    Publish<player::RewardsReceivedSignal>(feed, OfReward);
}

}
