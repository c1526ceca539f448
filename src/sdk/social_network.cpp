#include "sdk/social_network.h"

#include "engine/log.h"
#include "engine/secrets.h"
#include "engine/unicode.h"
#include "engine/world.h"
#include "sdk/files.h"
#include "sdk/sheet.h"

namespace quintara::sdk {

void SocialNetwork::Friend::Describe(engine::Description<Friend>& d) {
    d.Field<&Friend::id>("id").Field<&Friend::name>("name");
}

void SocialNetwork::Account::Describe(engine::Description<Account>& d) {
    using D = Account;
    d.Field<&D::id>("id")
        .Field<&D::secret>("secret")
        .Field<&D::name>("name")
        .Field<&D::email>("email")
        .Field<&D::isLoggedIn>("isLoggedIn")
        .Field<&D::friends>("friends");
}

// Throws if the file exists but cannot be read. It is not replaced, because friends know the id in it.
std::optional<SocialNetwork::Account> SocialNetwork::Read() const {
    const auto text = engine::The<Files>().Read(accountFile);
    if (!text) return std::nullopt;
    Account stored;
    engine::FromJson(stored, *text, accountFile);
    if (stored.secret.empty()) throw engine::Error("The social account has no secret");
    return stored;
}

void SocialNetwork::Initialize(engine::Callback<> onDone) {
    Later([this, onDone] {
        isInitialized = true;
        try {
            account = Read().value_or(Account());
        } catch (const std::exception& error) {
            engine::Log::Warning("{0}", error.what());
        }
        onDone();
    });
}

void SocialNetwork::LogIn(engine::Callback<const Result&> onDone) {
    if (!failure.empty()) return Later([this, onDone] { onDone({.error = failure}); });
    try {
        if (auto stored = Read()) return Later([this, stored, onDone] { Enter(*stored, onDone); });
    } catch (const std::exception& error) {
        return Later([onDone, text = std::string(error.what())] { onDone({.error = text}); });
    }
    const auto cancel = [onDone] { onDone({.isCancelled = true}); };
    Sheet::Show({
        .title = Translate("label_socialNetwork_sheet"),
        .text = Translate("label_socialNetworkText_sheet"),
        .inputHint = Translate("label_socialNetworkHint_sheet"),
        .buttons = {{Translate("button_signIn_sheet"),
                     engine::Bind(this, [this, onDone](const std::string& name) { MakeAccount(name, onDone); }), true},
                    {Translate("button_cancel_popUp"), [cancel](const std::string&) { cancel(); }}},
        .onDismissed = cancel,
    });
}

void SocialNetwork::MakeAccount(const std::string& name, const engine::Callback<const Result&>& onDone) {
    const std::string secret = engine::RandomHex(64);
    Enter({.id = engine::Sha256Hex(secret), .secret = secret, .name = engine::TidyName(name)}, onDone);
}

void SocialNetwork::Enter(Account opened, const engine::Callback<const Result&>& onDone) {
    opened.isLoggedIn = true;
    if (!engine::The<Files>().Write(accountFile, engine::ToJson(opened))) {
        return onDone({.error = "The account cannot be saved"});
    }
    account = std::move(opened);
    onDone({});
}

void SocialNetwork::LogOut() {
    account.isLoggedIn = false;
    if (!account.secret.empty()) engine::The<Files>().Write(accountFile, engine::ToJson(account));
}

std::string SocialNetwork::UserId() const { return IsLoggedIn() ? engine::Sha256Hex(account.secret) : ""; }

// Reads the file again, because friends and the email address are entered there by hand.
SocialNetwork::Result SocialNetwork::ReadAgain() {
    if (!failure.empty() || !IsLoggedIn()) return {.error = failure.empty() ? "Logged out" : failure};
    try {
        if (const auto stored = Read()) {
            account.friends = stored->friends;
            account.email = stored->email;
        }
        return {};
    } catch (const std::exception& error) {
        return {.error = error.what()};
    }
}

void SocialNetwork::RequestFriends(engine::Callback<const Result&, const std::vector<Friend>&> onDone) {
    Later([this, onDone] {
        const Result result = ReadAgain();
        onDone(result, result.error.empty() ? account.friends : std::vector<Friend>());
    });
}

void SocialNetwork::RequestEmail(engine::Callback<const Result&, const std::string&> onDone) {
    Later([this, onDone] {
        const Result result = ReadAgain();
        onDone(result, result.error.empty() ? account.email : "");
    });
}

}
