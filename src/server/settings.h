#pragma once

#include <map>
#include <string>
#include <vector>

#include "app/services/remote_config.h"
#include "backend/shared/account_records.h"
#include "engine/assets.h"
#include "player/shared/clan_config.h"
#include "replays/replay_config.h"

// Authored data that only the server uses, from assets/server/.
namespace quintara::server {

// Steps and waiting times. Amounts of rewards are in the game's own definitions.
struct EconomyDefinition : engine::Asset {
    // What a clan earns for its banner when its score, as the game shows it, first gets that high.
    struct BannerPrize {
        static void Describe(engine::Description<BannerPrize>& d);

        int score = 0;
        std::vector<int> parts;  // ids in the earnedIconStorage of the clans' icons, of any kind
    };

    static void Describe(engine::Description<EconomyDefinition>& d);

    int eloStep = 0;            // a victory against an equal opponent brings half of it
    float teamBonusStep = 0;    // subtracted after a victory
    float seasonTeamBonus = 0;  // the minimum at the start of a season, which helps players with only one hero
    int friendBonusPerWin = 0;
    // The compensation for things that the player can't use.
    int goldPerRune = 0, goldPerSkinFragment = 0, goldPerEmote = 0, goldPerKey = 0, goldPerUnlockToken = 0,
        goldPerCredit = 0;
    int adOfferSeconds = 0, adChestSeconds = 0, questBonusSeconds = 0, freeKeysSeconds = 0;
    int pointRequestSeconds = 0, pointRequestRestSeconds = 0;  // in a clan; the rest counts from the start
    int sharingResetSeconds = 0;                               // after the first share
    std::vector<BannerPrize> bannerPrizes;
};

// Settings that each login sends to the game. For missing ones, the game uses its defaults.
struct RemoteConfigDefinition : engine::Asset {
    static void Describe(engine::Description<RemoteConfigDefinition>& d);

    app::FeatureUnlockConfig features;
    app::MatchConfig matchConfig;
    app::PhotonConfig photonConfig;
    player::ClanDataConfig clanConfig;
    replays::ReplayStorageConfig replayConfig;
    app::EventConfig eventConfig;
    app::AdsConfig adsConfig;
    app::LogConfig logConfig;
    app::DebugConfig debugConfig;
    std::vector<backend::BackendDynamicLocalisation> translations;  // override or extend the game's texts
};

// Recurring events. Which rounds are running depends only on the time.
struct ScheduleDefinition : engine::Asset {
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        std::string eventId;
        std::string eventType;  // SpecialOffer or GameEvent
        // A round starts every `periodHours`, the first one `offsetHours` after Thursday, 1 January 1970, 0:00 UTC.
        float periodHours = 0, offsetHours = 0, lengthHours = 0;
        // How long the event is visible before its start and after its end.
        float announcedHours = 0, finishedHours = 0;
        int firstArea = 0;  // the index of the first area whose players see it

        // `check_schedule.cpp` lists the parameters of special offers and those of game events.
        std::map<std::string, std::string> parameters;
        // Parameters of a special offer that differ between areas. Each has one value per area, beginning with
        // `firstArea`.
        std::map<std::string, std::vector<std::string>> areaParameters;
    };
    static void Describe(engine::Description<ScheduleDefinition>& d);

    std::vector<Entry> entries;
};

const EconomyDefinition& Economy();
const ScheduleDefinition& Schedule();
const RemoteConfigDefinition& RemoteConfig();

// Checks what the server requires of these settings and the game database, beyond a correct format.
std::vector<std::string> CheckServerData();
// Finds prices that are unfair, or that give something away. A server works with them.
std::vector<std::string> CheckPrices();

}
