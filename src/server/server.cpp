/*
 * Answers the game's HTTP requests and opens its links to the rooms and the chat. A request passes
 * the checks of size, API key and route, then the device and usually the account are identified,
 * and the handler of the route runs inside a transaction whose answer is sealed at the end. Links
 * pass the same identification before they are accepted. The state is shared by all of this, and
 * the public methods that run game code enter its world first, because `The` looks up services
 * there. The administrative methods change one account through WithAccount, under the same rules
 * for saving and committing.
 */
#include "server/server.h"

#include <algorithm>
#include <boost/algorithm/string/join.hpp>
#include <optional>
#include <utility>

#include "backend/shared/envelope.h"
#include "core/messaging/global_context.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/secrets.h"
#include "engine/unicode.h"
#include "game_classes.h"
#include "match/spells/spell_database_service.h"
#include "player/user.h"
#include "server/call.h"
#include "server/chat/chat_server.h"
#include "server/clans.h"
#include "server/classes.h"
#include "server/key_files.h"
#include "server/logins.h"
#include "server/purchases.h"
#include "server/rooms/room_server.h"
#include "server/seasons.h"
#include "server/settings.h"

namespace quintara::server {

using backend::HttpAnswer;
using backend::HttpRequest;
using backend::RouteInfo;
using engine::The;
using engine::World;

namespace {

constexpr std::size_t maxListItems = 200, maxTextLength = 300;

// Limits the passed time, so that a change of the clock or a suspended process doesn't disconnect all players.
constexpr double longestUpdateSeconds = 1;
constexpr double accessCheckSeconds = 1;

bool IsOneOf(std::string_view path, const auto&... candidates) { return ((path == candidates.path) || ...); }

// Expects the path without its leading slash. Replays are exempt from the text limit and may use
// the larger body size.
bool CarriesReplay(std::string_view path) { return IsOneOf(path, routes.uploadReplay, routes.offlineMatchReward); }

// These handlers don't store texts of the body, or they check the lengths themselves.
bool MayHaveLongTexts(std::string_view path) {
    return CarriesReplay(path) || IsOneOf(path, routes.login, routes.updateCorvalAttributes, routes.buyIap,
                                          routes.createClan, routes.modifyClan);
}

// Visits the whole body recursively. Lengths are counted in UTF-16 units, so an emoji outside the
// basic plane counts as two. The limit for lists holds even on routes that may have long texts.
void CheckSizes(const engine::JsonValue& json, bool mayHaveLongTexts) {
    if (json.IsText()) Require(mayHaveLongTexts || engine::Utf16Length(json.Text()) <= maxTextLength);
    if (!json.IsArray() && !json.IsObject()) return;
    Require(json.Size() <= maxListItems);
    for (std::size_t i = 0; i < json.Size(); ++i) CheckSizes(json[i], mayHaveLongTexts);
}

// Reads the region of a header like "de-AT" or "de-AT,en;q=0.5".
std::string CountryOf(std::string_view acceptedLanguages) {
    const auto language = acceptedLanguages.substr(0, acceptedLanguages.find_first_of(",;"));
    // For "de-AT" this is "-AT", and the result is "AT". Without a hyphen `rfind` returns npos,
    // which is cut to the size, so the region is empty and the default country is used. The same
    // happens for "zh-Hans", whose last part is too long.
    const auto region = language.substr(std::min(language.rfind('-'), language.size()));
    const auto isCapital = [](char c) { return c >= 'A' && c <= 'Z'; };
    const bool isCountry = region.size() == 3 && isCapital(region[1]) && isCapital(region[2]);
    return isCountry ? std::string(region.substr(1)) : Identity().country;
}

void IdentifyDevice(Call& call, const HttpRequest& request) {
    const auto secret = request.Header(backend::NetworkTypes::CUSTOMHEADER_DEVICE_ID);
    if (secret.size() < minSecretLength) throw UnknownDevice();
    // Only the hash of the secret is kept, and accounts and guests are compared by it.
    call.device = engine::Sha256Hex(secret);
    call.country = CountryOf(request.Header(backend::NetworkTypes::HEADER_ACCEPT_LANGUAGE));
}

void IdentifyCaller(Call& call, const HttpRequest& request) {
    Account* const account = call.FindById(request.Header(backend::NetworkTypes::CUSTOMHEADER_USER_ID));
    // An unknown account and one of another device fail in the same way, so the answer doesn't
    // tell whether the account exists. The ban is checked afterwards, so only the account's own
    // device learns about it.
    if (!account || account->identity.device != call.device) throw UnknownDevice();
    Require(!account->identity.isBanned, EBackendErrorCode::Banned);
    call.SetCaller(*account);
}

// The key file is written after the first accounts. If only the keys exist, the accounts have been lost, and this
// throws instead of silently creating a new database.
std::filesystem::path DatabaseFile(const std::filesystem::path& folder) {
    if (folder.empty()) return {};
    create_directories(folder);
    const auto file = folder / "backend.db", keys = folder / "keys.json";
    // A database file of zero bytes counts as lost too. If both files are missing, this is a new
    // server.
    if (exists(keys) && (!exists(file) || is_empty(file))) {
        throw engine::DataError(file.string() +
                                " is missing. Replace the whole folder by a copy of your backup, or delete " +
                                keys.string() + " as well to begin without any player");
    }
    return file;
}

const player::GameDatabase& LoadDatabase(World& world, Server::EData data) {
    const World::Use inside(world);
    RegisterGameClasses();
    RegisterClasses();
    auto& database = The<engine::Assets>().Load<player::GameDatabase>("database");
    database.characterDatabase.UpdateCharacterSkinMap();
    // Needed to read replays, which refer to heroes, spells and emotes.
    core::GlobalContext::Models().Bind(std::make_shared<player::GameDatabaseModel>(database));
    core::GlobalContext::Services().Bind(std::make_shared<match::SpellDatabaseService>(database.spellDatabase));
    if (data == Server::EData::CheckedFirst) {
        // All faults are joined into one error, so a single start shows everything that has to be
        // corrected in the data.
        const auto faults = CheckServerData();
        if (!faults.empty()) throw engine::DataError(boost::join(faults, "\n"));
    }
    return database;
}

}

// The order of the members matters, because they are initialized in this order and destroyed in
// reverse. The database needs the world, the envelope needs the keys, and the services, rooms and
// chat use what stands above them and must go before it.
struct Server::State {
    State(Server& server, const std::filesystem::path& folder, EData data);

    HttpAnswer Handle(const HttpRequest& request);
    std::string Answer(const RouteInfo& route, const HttpRequest& request);
    std::string Run(Call& call, const RouteInfo& route, const HttpRequest& request) const;
    int OpenLink(const HttpRequest& request, const LinkSource& accept);
    HttpAnswer Refused(EBackendErrorCode code) const;
    void CloseLinks(const std::function<bool(const Guest&)>& isUnwelcome);
    void CloseRevokedLinks();
    bool HasApiKey(const HttpRequest& request) const;
    Call NewCall();
    std::string IdOf(std::string_view tag) { return store.Text("SELECT id FROM accounts WHERE tag = ?", {tag}); }

    World world;
    // Loaded before the store is opened, because the version before could not use a migrated database.
    const player::GameDatabase& database;
    Store store;
    backend::Keys keys;
    backend::Base64Serializer envelope{keys.envelope};
    engine::Random random;
    Services services{store, database, keys, random};
    Handlers handlers;
    RoomServer rooms;
    ChatServer chat{store};
    engine::DateTime lastUpdate;
    double sinceAccessCheck = 0;
};

// While this runs, the server's own pointer to the state is not set yet. The rooms may therefore
// keep the reference to the server but not use it.
Server::State::State(Server& server, const std::filesystem::path& folder, EData data)
    : database(LoadDatabase(world, data)),
      store(DatabaseFile(folder),
            data == EData::Unchecked ? Store::EDamage::FoundWhenRead : Store::EDamage::FoundFirst),
      keys(LoadKeys(folder)),
      rooms(server) {
    // Each function enters the handlers of its own routes. A route that none of them binds is
    // answered with 404, even if it is listed in the routes.
    for (const auto bind : {BindLogins, BindHeroes, BindMatches, BindMatchLists, BindProfiles, BindQuests, BindRankings,
                            BindSeasons, BindShop, BindPurchases, BindEvents, BindGameEvents, BindCheats, BindFriends,
                            BindMessages, BindClans, BindClanSharing})
        bind(handlers);
}

HttpAnswer Server::State::Handle(const HttpRequest& request) {
    std::size_t headerBytes = request.path.size();
    for (const auto& [name, value] : request.headers) headerBytes += name.size() + value.size();
    // The checks before the route need neither the store nor the envelope, so oversized requests
    // and those with a wrong key end early. The key comes before the path, so that a 404 is only
    // seen by those who have the key.
    if (headerBytes > maxHeaderBytes) return {431};
    if (request.body.size() > MaxBodyBytes(request.path)) return {413};
    if (!HasApiKey(request)) return {403};
    if (!request.path.starts_with('/')) return {404};

    const std::string_view path = std::string_view(request.path).substr(1);
    // This path ends with a version, so the exact search below would not find it. It is answered
    // by the status alone: 200 if the version equals that of the server, otherwise 400. No device
    // or account is needed.
    if (const std::string prefix = std::string(routes.version.path) + '/'; path.starts_with(prefix)) {
        return {path.substr(prefix.size()) == The<engine::Application>().Version() ? 200 : 400};
    }
    const auto route = std::ranges::find(routes.all, path, &RouteInfo::path);
    // An unknown path, a wrong method and a route without a handler all look the same to the
    // sender.
    if (route == routes.all.end() || route->method != request.method || !handlers.byPath.contains(path)) return {404};

    try {
        return {200, envelope.Seal(Answer(*route, request))};
    } catch (const UnknownDevice&) {
        return {440};
    } catch (const Refusal& refusal) {
        // Only status 400 carries an error code in a sealed body. Other refusals, such as the 417
        // for the reward of a season that is still running, consist of the status alone.
        return refusal.status == 400 ? Refused(refusal.code) : HttpAnswer{refusal.status};
    }
}

int Server::State::OpenLink(const HttpRequest& request, const LinkSource& accept) try {
    if (!HasApiKey(request)) return 403;
    const bool isForRooms = request.path == backend::NetworkTypes::PATH_ROOMS;
    if (!isForRooms && request.path != backend::NetworkTypes::PATH_CHAT) return 404;
    Call call = NewCall();
    // Opening a link saves nothing, so this one is left without a commit. NewCall has already
    // committed its own transaction, so a season that it closed stays closed.
    const Store::Transaction neverCommitted(store);
    IdentifyDevice(call, request);
    IdentifyCaller(call, request);
    const std::string version(request.Header(backend::NetworkTypes::CUSTOMHEADER_GAME_VERSION));
    // The link is accepted only here, after all checks, so a refused request never becomes a
    // guest. The version is kept because a player may only rejoin a room of the same one.
    Guest guest{accept(), call.Caller().id, call.Caller().tag, call.device, version};
    isForRooms ? rooms.Admit(std::move(guest)) : chat.Admit(std::move(guest));
    return 200;
} catch (const UnknownDevice&) {
    return 440;
} catch (const Refusal&) {
    return 400;
}

void Server::State::CloseLinks(const std::function<bool(const Guest&)>& isUnwelcome) {
    rooms.CloseLinks(isUnwelcome);
    chat.CloseLinks(isUnwelcome);
}

// Disconnects players who have been banned, or whose devices have lost their access.
void Server::State::CloseRevokedLinks() {
    CloseLinks([this](const Guest& guest) {
        // A guest stays only if this finds a row. Hence a link is also closed if its account no
        // longer exists, or if the account has moved to another device.
        return store
            .Run("SELECT 1 FROM accounts WHERE id = ? AND document ->> '$.identity.device' = ? AND NOT is_banned",
                 {guest.accountId, guest.device})
            .empty();
    });
}

// Must be called before the call's own transaction. If that one is rolled back, the next call doesn't have to rank all
// players of a season again.
Call Server::State::NewCall() {
    // The time is read once, so everything in a call sees the same moment, even if the month ends
    // meanwhile.
    const auto now = static_cast<Moment>(world.Get<engine::Clock>().UtcNow().UnixSeconds());
    Store::Transaction transaction(store);
    CloseSeasons(services, now);
    transaction.Commit();
    return {services, now};
}

bool Server::State::HasApiKey(const HttpRequest& request) const {
    return engine::IsSameSecret(request.Header(backend::NetworkTypes::CUSTOMHEADER_AWS_API_KEY), keys.api);
}

// The code is sent by its name, so renaming an enumerator changes what the game receives.
HttpAnswer Server::State::Refused(EBackendErrorCode code) const {
    return {400, envelope.Seal(engine::ToJson(backend::BackendErrorResponse{engine::EnumName(code)}))};
}

std::string Server::State::Answer(const RouteInfo& route, const HttpRequest& request) {
    Call call = NewCall();
    Store::Transaction transaction(store);
    IdentifyDevice(call, request);
    // These two routes can't name a caller in advance. The login handler must set one itself,
    // because the links are compared with it below.
    const bool needsCaller = !IsOneOf(route.path, routes.login, routes.getByAccount);
    if (needsCaller) IdentifyCaller(call, request);
    if (!needsCaller || route.queue == backend::EQueue::Parallel) {
        std::string answer = Run(call, route, request);
        transaction.Commit();
        // Done after the commit, so that a failed login doesn't disconnect anybody. Links of the
        // same device stay open.
        if (IsOneOf(route.path, routes.login)) {
            CloseLinks(
                [&](const Guest& guest) { return guest.accountId == call.Caller().id && guest.device != call.device; });
        }
        return answer;
    }

    // The game repeats an ordered request if it didn't receive the answer, so the last answer of each account is
    // stored.
    const std::string& id = call.Caller().id;
    const std::string_view requestId = request.Header(backend::NetworkTypes::CUSTOMHEADER_REQUEST_ID);
    // A repeated request has the same path, id and body, and so the same hash. If a player buys
    // the same thing twice on purpose, the new id makes it a different request.
    const std::string hash = engine::Sha256Hex(request.path + std::string(requestId) + request.body);
    const auto kept = store.Run("SELECT last_answer FROM accounts WHERE id = ? AND last_request = ?", {id, hash});
    // The handler doesn't run again, so a reward or a purchase is not granted twice. Nothing has
    // changed, so no commit is needed. The kept text is not sealed, which is done anew in Handle.
    if (!kept.empty()) return kept[0].Text(0);
    std::string answer = Run(call, route, request);
    // This belongs to the same transaction as the changes of the handler. If the handler throws,
    // neither is stored, and a repeated request runs as if it were the first.
    store.Run("UPDATE accounts SET last_request = ?, last_answer = ? WHERE id = ?", {hash, answer, id});
    transaction.Commit();
    return answer;
}

std::string Server::State::Run(Call& call, const RouteInfo& route, const HttpRequest& request) const {
    std::optional<engine::JsonDocument> body;
    if (route.method == backend::EHttpMethodType::POST) {
        try {
            body.emplace("body", envelope.Open(request.body));
        } catch (const engine::DataError&) {
            Refuse();  // the answer is the same for all errors, so that it reveals nothing about the decrypted text
        }
        Require(body->Root().IsObject());
        CheckSizes(body->Root(), MayHaveLongTexts(route.path));
    }
    // Handle has already checked that the path has a handler. The body is null for methods other
    // than POST. Save writes to the store, but the changes last only if the method that called Run
    // commits.
    std::string answer = handlers.byPath.at(route.path)(call, body ? &body->Root() : nullptr);
    call.Save();
    return answer;
}

std::size_t Server::MaxBodyBytes(std::string_view path) {
    // Takes the path with its leading slash, unlike the functions above. Replays may use 1 MiB,
    // all other bodies 64 KiB.
    return path.starts_with('/') && CarriesReplay(path.substr(1)) ? 1024 * 1024 : 64 * 1024;
}

Server::Server(const std::filesystem::path& folder, EData data) : state(std::make_unique<State>(*this, folder, data)) {}
// Must be defined here, where State is complete, because the pointer deletes it.
Server::~Server() = default;

HttpAnswer Server::Handle(const HttpRequest& request) {
    const World::Use inside(state->world);
    try {
        return state->Handle(request);
    } catch (const StoreError& error) {
        engine::Log::Exception(error, "Server");
        // The text of a store error is passed on with the answer, while other exceptions only
        // appear in the log.
        return {500, "", error.what()};
    } catch (const std::exception& exception) {
        engine::Log::Exception(exception, "Server");
        return {500};
    }
}

int Server::OpenLink(const HttpRequest& request, const LinkSource& accept) {
    const World::Use inside(state->world);
    try {
        return state->OpenLink(request, accept);
    } catch (const std::exception& exception) {
        engine::Log::Exception(exception, "Server");
        return 500;
    }
}

void Server::Update() {
    const World::Use inside(state->world);
    const engine::DateTime now = The<engine::Clock>().UtcNow();
    const double passed = (now - std::exchange(state->lastUpdate, now)).TotalSeconds();
    // If the clock is set back by an hour, this is 0, and after an hour of suspension it is 1.
    const double seconds = std::clamp(passed, 0.0, longestUpdateSeconds);
    try {
        state->rooms.Update(seconds);
        state->chat.Update(seconds);
        // With updates every 0.4 seconds, the third one reaches 1.2 and checks. The sum is reset
        // before the check, so an exception delays the next attempt by a second instead of
        // repeating it in each update.
        if ((state->sinceAccessCheck += seconds) < accessCheckSeconds) return;
        state->sinceAccessCheck = 0;
        if (state->store.HasChangedElsewhere()) state->CloseRevokedLinks();
    } catch (const std::exception& exception) {
        engine::Log::Exception(exception, "Server");
    }
}

bool Server::HasSeveralPlayers() const { return state->chat.HasSeveralAccounts(); }

const backend::Keys& Server::Keys() const { return state->keys; }
bool Server::HasApiKey(const HttpRequest& request) const { return state->HasApiKey(request); }

// The envelope was built from the old key, so it must be built again. The remaining keys stay as
// they were loaded.
void Server::UseRequestKeys(const backend::Keys& keys) {
    state->keys.api = keys.api;
    state->keys.envelope = keys.envelope;
    state->envelope = backend::Base64Serializer(keys.envelope);
}

// NewCall reads this clock too, so a jump into a later month closes the season at the next call.
void Server::SetTime(engine::DateTime utc) { state->world.Get<engine::Clock>().SetUtcNow(utc); }
void Server::FollowDeviceClock() { state->world.Get<engine::Clock>().FollowDevice(); }
void Server::Seed(std::uint32_t seed) { state->random.Seed(seed); }

// SQLite counts this in pages. With pages of 4096 bytes, the log grows to about 100 MB before an
// automatic checkpoint. It holds for this connection only.
void Server::PostponeCheckpoints() { state->store.Run("PRAGMA wal_autocheckpoint = 25000"); }

void Server::SetAccountLevel(std::string_view tag, std::string_view level) {
    // The level is stored as text, so an unknown name must be rejected before the account is
    // touched.
    if (!engine::EnumFromName<player::EAccountLevels>(level)) {
        throw engine::Error("The level must be DEFAULT, TESTER or DEVELOPER.");
    }
    WithAccount(state->IdOf(tag), [&](Call& call) { call.Caller().identity.level = level; });
}

void Server::SetBanned(std::string_view tag, bool isBanned) {
    WithAccount(state->IdOf(tag), [&](Call& call) {
        call.Caller().identity.isBanned = isBanned;
        CountMemberChange(call, call.Caller().clan.tag);
    });
}

std::string Server::ForgetDevices(std::string_view tag) {
    std::string secret;
    // The secret is returned only after the commit. If anything throws, the caller gets none, and
    // the old devices keep their access.
    WithAccount(state->IdOf(tag), [&](Call& call) { secret = server::ForgetDevices(call); });
    return secret;
}

void Server::Refund(std::string_view tag, std::string_view transactionId) {
    WithAccount(state->IdOf(tag), [&](Call& call) { RefundPurchase(call, transactionId); });
}

// Kept in memory only, so no account is changed and a restart ends it.
void Server::MakeEveryoneDeveloper() { state->services.isEveryoneDeveloper = true; }

// Runs the action with the account as the caller, then saves and commits. An id without an account
// throws before the action runs, and an exception in the action leaves the stored account as it
// was.
void Server::WithAccount(std::string_view id, const std::function<void(Call&)>& act) {
    const World::Use inside(state->world);
    Call call = state->NewCall();
    Store::Transaction transaction(state->store);
    Account* const account = call.FindById(id);
    if (!account) throw engine::Error("There is no such account.");
    call.SetCaller(*account);
    act(call);
    call.Save();
    transaction.Commit();
}

}
