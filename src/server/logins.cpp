#include "server/logins.h"

#include <algorithm>

#include "engine/application.h"
#include "engine/secrets.h"
#include "engine/unicode.h"
#include "server/clans.h"
#include "server/economy.h"
#include "server/events.h"
#include "server/friends.h"
#include "server/game_events.h"
#include "server/match_lists.h"
#include "server/matches.h"
#include "server/settings.h"
#include "server/user_messages.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;

namespace {

constexpr std::size_t maxSideTutorials = 200;

// The kinds of platform accounts, in the order of the body of user/getbyaccount.
constexpr struct Platform {
    std::string_view type;
    std::string Identity::*id;
} platforms[] = {
    {"googleId", &Identity::googleId},
    {"gcId", &Identity::gameCenterId},
    {"facebookEmail", &Identity::socialId},
};

// The key of a platform account in the table `logins`. Keys of devices contain no space, so they can't be equal.
std::string LoginKey(const Platform& platform, std::string_view secret) {
    return std::string(platform.type) + ' ' + engine::Sha256Hex(secret);
}

// Players read tags to each other, so they contain no 0, 1, I or O.
std::string NewTag(Call& call) {
    for (;;) {
        std::string tag;
        for (int i = 0; i < 8; ++i) tag += "23456789ABCDEFGHJKLMNPQRSTUVWXYZ"[call.random.Int(0, 32)];
        if (!call.FindByTag(tag)) return tag;
    }
}

void AllowDevice(Call& call, const Account& account) {
    call.store.Run("INSERT OR IGNORE INTO logins (hash, account) VALUES (?, ?)", {call.device, account.id});
}

Account& Register(Call& call) {
    Account& account = call.Add({.id = engine::RandomHex(32), .tag = NewTag(call)});
    account.identity.friendToken = NewFriendToken();
    account.identity.createdAt = call.now;
    call.SetCaller(account);
    SetUpAccount(call, account);
    AllowDevice(call, account);
    return account;
}

// An unknown id comes from another server on which the device has played meanwhile.
Account& FindOrRegister(Call& call, const std::string& id) {
    if (id.empty()) return Register(call);
    Account* account = call.FindById(id);
    if (!account) {
        account =
            call.FindById(call.store.Text("SELECT account FROM logins WHERE hash = ? AND is_last", {call.device}));
    }
    if (!account) return Register(call);
    if (call.store.Run("SELECT 1 FROM logins WHERE hash = ? AND account = ?", {call.device, account->id}).empty()) {
        throw UnknownDevice();
    }
    return *account;
}

std::optional<BackendUserModificationResult> PayModifications(Call& call, Account& account) {
    if (account.modifications.empty()) return std::nullopt;
    BackendUserModificationResult result;
    for (const Modification& change : std::exchange(account.modifications, {})) {
        const auto type = engine::EnumFromName<player::ERewardType>(change.rewardType);
        const auto* const hero = call.database.characterDatabase.GetCharacter(change.heroId);
        if (type) Grant(call, account, *type, change.amount, result.rewards, hero);
    }
    return result;
}

BackendLoginResponse Login(Call& call, const BackendLoginRequestData& body) {
    Require(body.lanugage.size() <= 30);
    Account& account = FindOrRegister(call, body.userId);
    call.SetCaller(account);
    call.store.Run("UPDATE logins SET is_last = (account = ?1) WHERE hash = ?2 AND is_last != (account = ?1)",
                   {account.id, call.device});
    const EMatchNotice notice = SettleAtLogin(call, account, body.lastMatch);
    account.identity.language = body.lanugage;
    if (account.identity.country != call.country) ChangeEventTeams(call, account, meta::ETeamType::LOCAL, call.country);
    account.identity.country = call.country;
    account.identity.version = engine::The<engine::Application>().Version();
    if (call.isEveryoneDeveloper) account.identity.level = "DEVELOPER";
    ScoreAction(call, account, {player::EGameActionType::LOGIN, 1});
    const auto modification = PayModifications(call, account);
    BackendLoginResponse answer{
        .user = ToBackendUser(call, account), .userModificationResult = modification, .clientConfigs = ClientConfigs()};
    account.clan.creationCost = RemoteConfig().clanConfig.creationCost;
    answer.dynamicLocalisations = RemoteConfig().translations;
    answer.recentMatches = RecentMatches(call);
    answer.popularMatches = PopularMatches(call);
    answer.friendMatches = FriendMatches(call, account);
    answer.user.publicProfile.matchList = MatchesOf(call, account);
    answer.eventList = RunningEvents(call);
    answer.clan = ToBackendClan(call, account);
    if (account.clan.tag.empty()) answer.clanList = JoinableClans(call);
    answer.messages = MessagesOf(call, account);
    answer.user.lastMatchState = static_cast<int>(notice);
    answer.user.processedRefunds = std::exchange(account.wallet.hasUntoldRefund, false);
    return answer;
}

// If several games are linked, returns the one with the most progress, but prefers any other to the one that this
// device plays.
const Account* FindLinkedAccount(Call& call, const std::string& loginKey) {
    return call.FindById(
        call.store.Text("SELECT id FROM logins JOIN accounts ON id = account WHERE hash = ? AND NOT is_revoked"
                        " ORDER BY id IN (SELECT account FROM logins WHERE hash = ? AND is_last),"
                        " score DESC, accounts.rowid DESC LIMIT 1",
                        {loginKey, call.device}));
}

// The secret of a linked platform account allows the calling device to log in from now on.
BackendCloudData GetByAccount(Call& call, const decltype(routes.getByAccount)::Body& body) {
    const std::string secrets[] = {body.valueOne, body.valueTwo, body.valueThree};
    for (std::size_t i = 0; i < std::size(platforms); ++i) {
        const Account* const account = FindLinkedAccount(call, LoginKey(platforms[i], secrets[i]));
        if (!account) continue;
        AllowDevice(call, *account);
        return {account->id, account->identity.name, account->identity.createdAt * 1000, account->progress.areaId,
                account->wallet.hardCurrency};
    }
    return {};
}

// An account has at most one link of each type that opens it, and a revoked one stays revoked. The links of other
// accounts remain: after a failed search, the game automatically creates and links a new account, and the player must
// not lose access to his old one.
void UpdateAccount(Call& call, const BackendStringPair& body) {
    const auto& [type, secret] = body;
    if (type == "email") {  // needs no proof, because no login uses the address
        call.Caller().identity.email = secret;
        return;
    }
    const auto platform = std::ranges::find(platforms, type, &Platform::type);
    Require(platform != std::end(platforms) && secret.size() >= minSecretLength);
    Account& account = call.Caller();
    std::string& linkedId = account.identity.*platform->id;
    const std::string key = LoginKey(*platform, secret);
    const auto revoked =
        call.store.Run("SELECT 1 FROM logins WHERE hash = ? AND account = ? AND is_revoked", {key, account.id});
    if (revoked.empty()) {
        call.store.Run("DELETE FROM logins WHERE hash = ? AND account = ? AND NOT is_revoked",
                       {type + ' ' + linkedId, account.id});
        call.store.Run("INSERT OR IGNORE INTO logins (hash, account) VALUES (?, ?)", {key, account.id});
    }
    linkedId = engine::Sha256Hex(secret);
    AddSocialFriends(call, account);
}

// The name that the game chooses for a new player is free of charge. In any case the name must follow the rules. Nobody
// can choose the default name, because the game would replace it at the next login.
decltype(routes.setName)::Answer SetName(Call& call, const decltype(routes.setName)::Body& body) {
    const auto& [wanted, isChosenByGame] = body;
    const std::string name = CheckName(wanted);
    Require(isChosenByGame || name != Identity().name);
    Account& account = call.Caller();
    const bool isFree = name == account.identity.name || (isChosenByGame && account.identity.name == Identity().name);
    if (!isFree) {
        Require(account.wallet.renamingTokens > 0, EBackendErrorCode::NoTokensLeft);
        --account.wallet.renamingTokens;
    }
    account.identity.name = name;
    return {ToBackendUser(call, account), name};
}

void UpdateTutorialProgress(Call& call, const IntPair& body) {
    const auto [progress, sideTutorial] = body;
    Identity& identity = call.Caller().identity;
    Require(progress >= -1);
    identity.tutorialProgress = progress;
    if (sideTutorial <= 0 || std::ranges::count(identity.sideTutorials, sideTutorial)) return;
    Require(identity.sideTutorials.size() < maxSideTutorials);
    identity.sideTutorials.push_back(sideTutorial);
}

}

// Revoked links are not deleted, because friends are still found by them. Besides, the player's other devices know the
// same platform secret as the lost one. If they could link it again, the lost device would get back in.
std::string ForgetDevices(Call& call) {
    Account& account = call.Caller();
    call.store.Run("DELETE FROM logins WHERE account = ? AND NOT instr(hash, ' ')", {account.id});
    call.store.Run("UPDATE logins SET is_revoked = 1 WHERE account = ?", {account.id});
    account.identity.device.clear();

    const std::string secret = engine::RandomHex(64);
    account.identity.googleId = engine::Sha256Hex(secret);
    call.store.Run("INSERT INTO logins (hash, account) VALUES (?, ?)", {LoginKey(platforms[0], secret), account.id});
    return secret;
}

void BindLogins(Handlers& handlers) {
    handlers.Bind(routes.login, Login);
    handlers.Bind(routes.getUser, [](Call& call) { return ToBackendUser(call, call.Caller()); });
    handlers.Bind(routes.getByAccount, GetByAccount);
    handlers.Bind(routes.updateAccount, UpdateAccount);
    handlers.Bind(routes.setName, SetName);
    handlers.Bind(routes.updateTutorialProgress, UpdateTutorialProgress);

    // The server has no analytics, so it doesn't store advertising ids or attributes.
    handlers.Bind(routes.updateDeviceInfo, [](Call&, const BackendUserDeviceInfo&) {});
    handlers.Bind(routes.updateCorvalAttributes, [](Call&, const BackendString&) {});
}

}
