/*
 * Listens to two player signals and turns some of them into event messages for the clan chat. Each
 * handler first drops what is not worth a message, then fills an event that carries the local
 * player's tag and name, and sends it through ClanChatService. Players without a clan send
 * nothing.
 */
#include "social/clans/user_progress_clan_service.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "player/shared/reward.h"
#include "social/clans/log/clan_chat_service.h"

namespace quintara::social {

using core::GlobalContext::GetSignal;

static EventClanLogMessage EventOfPlayer(EClanLogEvents type) {
    const player::User& user = player::LocalUser();
    return {type, user.playerTag, user.PlayerName()};
}

UserProgressClanService::UserProgressClanService() {
    GetSignal<player::RewardsReceivedSignal>().AddListener(
        engine::Bind<&UserProgressClanService::OnRewardsReceived>(this));
    GetSignal<player::NewHighestSkillRankReachedSignal>().AddListener(
        engine::Bind<&UserProgressClanService::OnNewHighestRank>(this));
}

void UserProgressClanService::OnNewHighestRank(int heroId, int, int newRank) {
    // Only the new rank is compared: reaching 10 sends a message, reaching 9 or 12 does not.
    constexpr int milestones[] = {7, 8, 10, 11, 13, 14};  // of the 14 ranks in match/ranks.json
    const player::User& user = player::LocalUser();
    if (!user.clan || !std::ranges::count(milestones, newRank)) return;
    core::Logger<UserProgressClanService>().LogDebug("Informing clan about New Skill Rank Milestone!");
    EventClanLogMessage event = EventOfPlayer(EClanLogEvents::SkillRankReached);
    event.SetInt(EventClanLogParams::HeroRank, newRank);
    event.SetInt(EventClanLogParams::HeroId, heroId);
    // Without the hero in storage the message still goes out, but has no SkinId.
    if (const player::Hero* const hero = user.heroStorage.GetHero(heroId))
        event.SetInt(EventClanLogParams::SkinId, hero->ActiveSkin().Id());
    core::GlobalContext::GetService<ClanChatService>()->SendMessage(std::move(event));
}

void UserProgressClanService::OnRewardsReceived(const std::shared_ptr<player::Reward>& reward) {
    const int areaId = reward->newProfileState.worldState.areaId;
    // Rewards of many kinds arrive here. Only one whose profile states before and after differ in
    // their area is reported.
    if (!player::LocalUser().clan || areaId == reward->previousProfileState.worldState.areaId) return;
    core::Logger<UserProgressClanService>().LogDebug("Informing clan about New area unlocked!");
    EventClanLogMessage event = EventOfPlayer(EClanLogEvents::AreaUnlocked);
    event.SetInt(EventClanLogParams::AreaId, areaId);
    core::GlobalContext::GetService<ClanChatService>()->SendMessage(std::move(event));
}

}
