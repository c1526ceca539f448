#pragma once

#include <functional>
#include <list>
#include <map>
#include <string>
#include <string_view>

#include "backend/exceptions.h"
#include "backend/shared/keys.h"
#include "backend/shared/routes.h"
#include "engine/random.h"
#include "player/game_database.h"
#include "server/account.h"
#include "server/store.h"

namespace quintara::server {

using backend::EBackendErrorCode;
using backend::routes;

// Ends the request with this status. With status 400, the answer also contains the code. All changes of the request are
// rolled back.
struct Refusal : std::exception {
    explicit Refusal(EBackendErrorCode code, int status = 400) : code(code), status(status) {}
    const char* what() const noexcept override { return "The request is refused"; }

    EBackendErrorCode code;
    int status;
};
[[noreturn]] inline void Refuse(EBackendErrorCode code = EBackendErrorCode::Invalid) { throw Refusal{code}; }
inline void Require(bool condition, EBackendErrorCode code = EBackendErrorCode::Invalid) {
    if (!condition) Refuse(code);
}

// Ends the request with status 440: the device has no access to this account, or has lost it.
struct UnknownDevice {};

constexpr std::size_t minSecretLength = 32;  // for devices and platform accounts

// The objects of a server that requests share.
struct Services {
    Store& store;
    const player::GameDatabase& database;
    const backend::Keys& keys;
    engine::Random& random;
    bool isEveryoneDeveloper = false;
};

// A request as its handler sees it. Accounts are brought up to `now` when they are loaded, and saved if the request
// succeeds.
class Call : public Services {
public:
    Call(const Services& services, Moment now) : Services(services), now(now) {}

    Account& Caller() const;  // throws if nobody is logged in
    void SetCaller(Account& account) { caller = &account; }

    Account* FindById(std::string_view id);  // this and the next one return null if there is none
    Account* FindByTag(std::string_view tag);
    Account Peek(const std::string& document);  // for reading many accounts: returns a copy that is never saved
    Account& Add(Account account);
    void Save();

    const Moment now;
    std::string device;   // the hash of the calling device's secret
    std::string country;  // the calling device's region, or the default one; only known at the login

private:
    struct Loaded {
        Account account;
        std::string document;  // as it is in the database
    };

    Account* Load(std::string document);

    std::list<Loaded> loaded;
    Account* caller = nullptr;
};

// The handlers of all routes. A handler has the form `Answer Name(Call& call, const Body& body)`, with the types of its
// route. Handlers of GET requests have no body; those without an answer return void.
class Handlers {
public:
    // Returns the answer as JSON.
    using Handler = std::function<std::string(Call& call, const engine::JsonValue* body)>;

    template<class Body, class Answer, class F> void Bind(const backend::Route<Body, Answer>& route, F handle) {
        byPath[route.path] = [handle](Call& call, const engine::JsonValue* json) {
            if constexpr (std::is_same_v<Body, backend::Nothing>)
                return Write<Answer>([&] { return handle(call); });
            else
                return Write<Answer>([&] { return handle(call, Read<Body>(*json)); });
        };
    }

    std::map<std::string_view, Handler> byPath;

private:
    template<class Body> static Body Read(const engine::JsonValue& json) try {
        Body body;
        engine::Codec<Body>::Read(body, json);
        return body;
    } catch (const engine::DataError&) {
        Refuse();
    }

    template<class Answer, class F> static std::string Write(F answer) {
        if constexpr (std::is_same_v<Answer, backend::Nothing>)
            return answer(), "{}";
        else if constexpr (std::is_same_v<Answer, backend::AnyRecord>)
            return answer().json;
        else
            return engine::ToJson<Answer>(answer());
    }
};

// Each topic has one source file and one function that binds its handlers.
void BindLogins(Handlers& handlers);
void BindClans(Handlers& handlers);
void BindClanSharing(Handlers& handlers);
void BindHeroes(Handlers& handlers);
void BindMatches(Handlers& handlers);
void BindMatchLists(Handlers& handlers);
void BindProfiles(Handlers& handlers);
void BindQuests(Handlers& handlers);
void BindRankings(Handlers& handlers);
void BindShop(Handlers& handlers);
void BindPurchases(Handlers& handlers);
void BindSeasons(Handlers& handlers);
void BindEvents(Handlers& handlers);
void BindGameEvents(Handlers& handlers);
void BindCheats(Handlers& handlers);
void BindFriends(Handlers& handlers);
void BindMessages(Handlers& handlers);

}
