/*
 * Tells the engine which members of the settings belong to their format, loads the settings, and
 * checks that the server can work with their values. Three short functions load one asset each by
 * a fixed path, so the engine's Assets must exist before they are called. CheckServerData reads
 * the economy and the remote config through them, compares them with the game database, and
 * gathers faults as texts instead of ending at the first one. An empty list means that it found
 * none.
 */
#include "server/settings.h"

#include <algorithm>
#include <set>

#include "app/context/find_by_id.h"
#include "engine/text.h"
#include "meta/events/game_event_definition.h"
#include "player/game_database.h"
#include "player/reward_definitions.h"
#include "player/shared/clan_icon_database.h"
#include "server/schedule.h"
#include "server/timers.h"

namespace quintara::server {

void EconomyDefinition::BannerPrize::Describe(engine::Description<BannerPrize>& d) {
    d.Fields<&BannerPrize::score, &BannerPrize::parts>();
}

// The description covers just the members named here, so a new setting needs an entry here as well
// as in the struct.
void EconomyDefinition::Describe(engine::Description<EconomyDefinition>& d) {
    using D = EconomyDefinition;
    d.Base<Asset>()
        .Fields<&D::eloStep, &D::teamBonusStep, &D::seasonTeamBonus, &D::friendBonusPerWin, &D::goldPerRune,
                &D::goldPerSkinFragment, &D::goldPerEmote, &D::goldPerKey, &D::goldPerUnlockToken, &D::goldPerCredit,
                &D::adOfferSeconds, &D::adChestSeconds, &D::questBonusSeconds, &D::freeKeysSeconds,
                &D::pointRequestSeconds, &D::pointRequestRestSeconds, &D::sharingResetSeconds, &D::bannerPrizes>();
}

void RemoteConfigDefinition::Describe(engine::Description<RemoteConfigDefinition>& d) {
    using D = RemoteConfigDefinition;
    d.Base<Asset>()
        .Fields<&D::features, &D::matchConfig, &D::photonConfig, &D::clanConfig, &D::replayConfig, &D::eventConfig,
                &D::adsConfig, &D::logConfig, &D::debugConfig, &D::translations>();
}

void ScheduleDefinition::Entry::Describe(engine::Description<Entry>& d) {
    d.Fields<&Entry::eventId, &Entry::eventType, &Entry::periodHours, &Entry::offsetHours, &Entry::lengthHours,
             &Entry::announcedHours, &Entry::finishedHours, &Entry::firstArea, &Entry::parameters,
             &Entry::areaParameters>();
}

void ScheduleDefinition::Describe(engine::Description<ScheduleDefinition>& d) {
    d.Base<Asset>().Fields<&ScheduleDefinition::entries>();
}

const EconomyDefinition& Economy() { return engine::The<engine::Assets>().Load<EconomyDefinition>("server/economy"); }

const ScheduleDefinition& Schedule() {
    return engine::The<engine::Assets>().Load<ScheduleDefinition>("server/schedule");
}

const RemoteConfigDefinition& RemoteConfig() {
    return engine::The<engine::Assets>().Load<RemoteConfigDefinition>("server/remote_config");
}

std::vector<std::string> CheckServerData() {
    using enum player::EConditionType;
    std::vector<std::string> faults;
    // Puts the asset's path in front, so that the reader knows which one to correct. Callers build
    // their text even if the condition is met.
    const auto expect = [&](bool isMet, const engine::Asset& asset, std::string_view what) {
        if (!isMet) faults.push_back(engine::Format("{0}: {1}", asset.Path(), what));
    };

    const EconomyDefinition& economy = Economy();
    // An equal opponent brings half of eloStep: with 2 that is one point, while half of 1 is no
    // whole point.
    expect(economy.eloStep >= 2 && economy.teamBonusStep > 0 && economy.friendBonusPerWin > 0, economy,
           "a win needs an eloStep, a teamBonusStep and a friendBonusPerWin");
    expect(std::min({economy.goldPerRune, economy.goldPerSkinFragment, economy.goldPerEmote, economy.goldPerKey,
                     economy.goldPerUnlockToken, economy.goldPerCredit}) >= 0,
           economy, "gold is never negative");
    // The shortest waiting time decides, and one that equals earlySeconds is already a fault.
    expect(std::min({economy.adOfferSeconds, economy.adChestSeconds, economy.questBonusSeconds, economy.freeKeysSeconds,
                     economy.pointRequestSeconds, economy.pointRequestRestSeconds, economy.sharingResetSeconds}) >
               earlySeconds,
           economy, "a waiting time this short makes the game ask without a pause");

    const auto& database = engine::The<engine::Assets>().Load<player::GameDatabase>("database");
    const player::ClanIconStorage& banner = database.clanIconDatabase->earnedIconStorage;
    for (const EconomyDefinition::BannerPrize& prize : economy.bannerPrizes) {
        for (const int id : prize.parts) {
            // The id may be of any of the four kinds. For the parts 3 and 99, of which only 3
            // exists, this adds one fault, for 99.
            expect(app::FindById(banner.gradients, id) || app::FindById(banner.emblems, id) ||
                       app::FindById(banner.icons, id) || app::FindById(banner.gems, id),
                   economy, engine::Format("no clan can earn a part with the id {0}", id));
        }
    }
    std::set<int> eventIds;
    for (const meta::GameEventDefinition* event : database.gameEventDatabase->definitions) {
        // The insertion fails if the set already has the id. With the ids 5, 7, 5, the fault is
        // reported for the third event, not for the first.
        expect(eventIds.insert(event->Id()).second, *event,
               engine::Format("a game event needs an id of its own, not {0}", event->Id()));
    }
    std::ranges::copy(CheckSchedule(database), std::back_inserter(faults));

    int lastAreaIndex = 0;
    // Follows the chain of areas, so one that no nextArea leads to isn't checked. Afterwards
    // lastAreaIndex belongs to the end of the chain, or is 0 if there is no area.
    for (const player::AreaDefinition* area = database.firstArea; area; area = area->nextArea) {
        const auto has = [&](player::EConditionType condition) {
            // A reward with weight 0 counts as missing.
            return std::ranges::any_of(area->GetRewards(condition), [](const auto* one) { return one->weight > 0; });
        };
        expect(has(MATCH_REWARD), *area, "needs a MATCH_REWARD");
        expect(has(AD_OFFER), *area, "needs an AD_OFFER, or the game keeps asking for one");
        // An area without a boss passes this check and the next one.
        expect(!area->areaBoss || has(MATCH_REWARD_AREA_BOSS), *area, "a boss needs a MATCH_REWARD_AREA_BOSS");
        expect(!area->areaBoss || area->nextArea, *area, "a boss needs a nextArea to open");
        lastAreaIndex = area->areaIndex;
    }
    const app::FeatureUnlockConfig& features = RemoteConfig().features;
    // The highest of the four unlock areas decides. If the last area has the index 9, a feature
    // set to 10 is a fault.
    expect(std::max({features.community, features.clans, features.multiDecks, features.events}) <= lastAreaIndex,
           RemoteConfig(), "a feature unlocks in an area that does not exist");
    expect(RemoteConfig().clanConfig.creationCost >= 0, RemoteConfig(), "a new clan never costs less than nothing");
    return faults;
}

}
