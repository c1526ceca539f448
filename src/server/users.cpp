/*
 * Sets up new accounts, brings saved ones up to date, and translates an account into the records
 * that the game and other players receive. ToBackendUser puts the whole user together from the
 * smaller writers here and from those of friends, seasons, map and timers. The other functions
 * answer single questions, such as the player's score or whether a feature is unlocked. Nothing is
 * cached: each answer is worked out from the account and the definitions when it is asked for.
 */
#include "server/users.h"

#include <algorithm>

#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "engine/unicode.h"
#include "server/economy.h"
#include "server/friends.h"
#include "server/heroes.h"
#include "server/map.h"
#include "server/matches.h"
#include "server/seasons.h"
#include "server/settings.h"
#include "server/timers.h"

namespace quintara::server {

using namespace backend;
using app::EFeatures;

namespace {

// Pairs a feature with a pointer to the config field that holds the area index from which it is
// unlocked. UnlockedFeatures reads the threshold through that pointer, so a further feature needs
// only its config field and a row here.
constexpr struct AreaFeature {
    EFeatures feature;
    int app::FeatureUnlockConfig::*areaIndex;
} areaFeatures[] = {
    {EFeatures::CLANS, &app::FeatureUnlockConfig::clans},
    {EFeatures::COMMUNITY, &app::FeatureUnlockConfig::community},
    {EFeatures::MULTI_DECKS, &app::FeatureUnlockConfig::multiDecks},
    {EFeatures::EVENTS, &app::FeatureUnlockConfig::events},
};

// A feature is unlocked by the area that the player has reached, or by an id stored in his
// progress, which holds even if the config demands a later area. With clans at index 3, a player
// in area 3 has them, and a player in area 2 only if the id is stored.
std::vector<int> UnlockedFeatures(const Call& call, const Account& account) {
    std::vector<int> features;
    for (const auto& [feature, areaIndex] : areaFeatures) {
        const int id = static_cast<int>(feature);
        const bool isReached = AreaOf(call, account).areaIndex >= RemoteConfig().features.*areaIndex;
        if (isReached || std::ranges::count(account.progress.features, id)) features.push_back(id);
    }
    return features;
}

// The setup may name no start area; then the first area of the database is used.
const player::AreaDefinition& StartArea(const Call& call) {
    const player::AreaDefinition* const area = call.database.userSetup->startArea;
    return area ? *area : *call.database.firstArea;
}

void WriteIdentity(const Account& account, BackendUser& user) {
    const Identity& identity = account.identity;
    user.id = account.id;
    user.tag = account.tag;
    user.friendToken = identity.friendToken;
    user.facebookId = identity.socialId;
    user.appleId = identity.gameCenterId;
    user.googleId = identity.googleId;
    user.accountLevel = identity.level;
    user.accountStatus = identity.isBanned ? "BANNED" : "DEFAULT";
    // A negative level means that the account has none of its own, so the default applies. Level 0
    // is a real level and is kept.
    user.logLevel = identity.logLevel >= 0 ? identity.logLevel : static_cast<int>(core::LogManager::DefaultLogLevel);
    user.papertrailEnabled = identity.isRemoteLogEnabled;
    user.tutorialProgress = identity.tutorialProgress;
    user.asynchronousTutorialProgress = identity.sideTutorials;
}

void WriteWallet(const Call& call, const Wallet& wallet, BackendUser& user) {
    user.softCurrency = wallet.softCurrency;
    user.hardCurrency = wallet.hardCurrency;
    user.credits = wallet.credits;
    user.unlockTokens = wallet.unlockTokens;
    user.renamingTokens = wallet.renamingTokens;
    user.premiumScore = wallet.premiumScore;
    // The account stores the moment when the pass ends, but the game is told the time that is left
    // at this call.
    user.eventPassTimeLeft = TimeLeft(call, wallet.eventPassEndsAt);
    user.unlockedEmotes = wallet.emotes;
    user.boughtNonConsumableProducts = wallet.ownedProducts;
}

void WriteProgress(const Call& call, const Account& account, BackendUser& user) {
    const Progress& progress = account.progress;
    user.areaDefinitionId = progress.areaId;
    user.stageDefinitionId = progress.stageId;
    user.stagePoints = progress.stagePoints;
    user.teamBonus = progress.teamBonus;
    user.areaBossAttackCount = progress.bossAttacks;
    user.areaBossDamage = progress.bossDamage;
    user.mapSlotList = ToBackendMapSlots(call, account);
    user.unlockedFeatures = UnlockedFeatures(call, account);
    user.offlineMatchTickets = OfflineTicketsLeft(call, account);
    user.daysSinceLastOfflineMatch = DaysSinceOfflineMatch(call, account);
}

}

// The order matters: the wallet is replaced before emotes are added to it, and the account has its
// hero and its area before the timers start.
void SetUpAccount(Call& call, Account& account) {
    const player::UserDefinition& setup = *call.database.userSetup;
    // This replaces the whole wallet, and fields not named here fall back to their defaults.
    // Emotes added before this point would be lost.
    account.wallet = {.softCurrency = setup.startSoftCurrency,
                      .hardCurrency = setup.startHardCurrency,
                      .credits = setup.startCredits,
                      .unlockTokens = setup.startUnlockTokens,
                      .renamingTokens = setup.startRenamingTokens};
    account.identity.logLevel = static_cast<int>(setup.logLevel);
    for (const player::EmoteDefinition* emote : setup.startEmotes) account.wallet.emotes.push_back(emote->Id());
    account.playing.lastOfflineMatchAt = call.now;
    // ToBackendScore reads the active hero, so a new account needs one before it can be shown to
    // anybody.
    UnlockHero(call, account, *setup.startHero).active = true;
    // EnterArea reports what it grants in a reward result. Here no answer carries it, so it is
    // dropped.
    BackendRewardResult untold;
    EnterArea(call, account, StartArea(call), untold);
    StartTimers(call, account);
}

// The timers advance on the progress as AdaptProgress leaves it, so swapping the two calls could
// give another result.
void CatchUp(Call& call, Account& account) {
    AdaptProgress(call, account);
    AdvanceTimers(call, account);
}

// The checks apply to the tidied text, which is also what is returned, so callers must store the
// result and not what was typed.
std::string CheckName(const std::string& typed) {
    const std::string name = engine::TidyName(typed);
    // Comes before the check of the length, so that a blank name is answered with Empty and not
    // with the general error.
    Require(engine::HasVisibleCharacter(name), EBackendErrorCode::Empty);
    // The length is counted in UTF-16 units, not in bytes or visible characters. An emoji outside
    // the basic plane counts as 2, so one emoji and one letter make 3 and pass.
    Require(engine::Utf16Length(name) >= 3 && engine::Utf16Length(name) <= 30);
    // Refuses control characters. The parameter must be unsigned: the bytes of a multibyte UTF-8
    // letter are 0x80 or higher, and as a signed char they would be negative and count as less
    // than a space.
    Require(std::ranges::none_of(name, [](unsigned char c) { return c < ' ' || c == 0x7F; }),
            EBackendErrorCode::InvalidCharacters);
    return name;
}

// Adds the points within the stage to those at which the stage lies on the map: 1200 map points
// and 35 stage points give 1235.
int Score(const Call& call, const Account& account) {
    return rules::Sum(StageOf(call, account).mapPoints, account.progress.stagePoints);
}

// Only the features in areaFeatures can be found. For others the answer is false, even if their id
// is stored in the progress.
bool HasFeature(const Call& call, const Account& account, EFeatures feature) {
    return std::ranges::count(UnlockedFeatures(call, account), static_cast<int>(feature)) > 0;
}

BackendPlayerScore ToBackendScore(const Call& call, const Account& account) {
    const BackendHero& hero = ActiveHero(account);
    return {.tag = account.tag,
            .clanTag = account.clan.tag,
            .name = account.identity.name,
            .country = account.identity.country,
            .skinId = hero.skinDefinitionId,
            .heroId = hero.heroDefinitionId,
            .score = Score(call, account),
            .hallOfFameScore = account.progress.hallOfFameScore};
}

// The creation time is multiplied by 1000, which turns seconds into milliseconds: 1700000000
// becomes 1700000000000. Statistics are sent under the name of their type instead of its number.
BackendPublicProfile ToBackendProfile(const Account& account) {
    BackendPublicProfile profile{
        .tag = account.tag, .clanTag = account.clan.tag, .createdAtTimestamp = account.identity.createdAt * 1000};
    for (const auto& [type, statistic] : account.statistics) {
        profile.playerStatList.push_back({engine::EnumName(type), statistic.counter, statistic.collectedRewards});
    }
    return profile;
}

BackendUser ToBackendUser(Call& call, const Account& account) {
    BackendUser user;
    WriteIdentity(account, user);
    user.scoreObject = ToBackendScore(call, account);
    // Must follow the line above, which replaces the whole score object. ToBackendScore leaves the
    // season results out, so they are only added for the user himself.
    user.scoreObject.seasonResults = SeasonResultsOf(call, account);
    user.friendObject = ToBackendFriend(call, account);
    user.friendList = FriendsOf(call, account);
    user.publicProfile = ToBackendProfile(account);
    user.heroList = account.heroes;
    WriteWallet(call, account.wallet, user);
    WriteProgress(call, account, user);
    WriteTimers(call, account, user);
    user.spellSharingData = {TimeLeft(call, account.clan.nextRequestAt), TimeLeft(call, account.clan.sharingResetAt),
                             account.clan.sharingIncome};
    return user;
}

// Turns each section of the remote config into JSON under its own key. A new section reaches the
// game only when it is added to this list.
std::vector<BackendConfig> ClientConfigs() {
    const RemoteConfigDefinition& config = RemoteConfig();
    return {
        {"features", engine::ToJson(config.features)},          {"match_config", engine::ToJson(config.matchConfig)},
        {"photon_config", engine::ToJson(config.photonConfig)}, {"clan_config", engine::ToJson(config.clanConfig)},
        {"replay_config", engine::ToJson(config.replayConfig)}, {"event_config", engine::ToJson(config.eventConfig)},
        {"ads_config", engine::ToJson(config.adsConfig)},       {"log_config", engine::ToJson(config.logConfig)},
        {"debug_config", engine::ToJson(config.debugConfig)}};
}

}
