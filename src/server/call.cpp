/*
 * Loads the accounts that a request touches, keeps one copy of each, and writes the changed ones
 * back. Each loaded account stays beside the text it was read from, and Save compares the two.
 */
#include "server/call.h"

#include "server/heroes.h"
#include "server/users.h"

namespace quintara::server {

// The caller keeps the original text, so whatever AdaptDecks and CatchUp change counts as a change
// in Save.
static void Read(Call& call, const std::string& document, Account& account) {
    engine::FromJson(account, document);
    AdaptDecks(call, account);
    CatchUp(call, account);
}

Account& Call::Caller() const {
    if (!caller) throw engine::NullReferenceError("caller");
    return *caller;
}

Account* Call::FindById(std::string_view id) {
    // A second copy of the same account would be saved too, and the later write would undo the
    // earlier one.
    for (Loaded& entry : loaded) {
        if (entry.account.id == id) return &entry.account;
    }
    return Load(store.Text("SELECT document FROM accounts WHERE id = ?", {id}));
}

Account* Call::FindByTag(std::string_view tag) {
    for (Loaded& entry : loaded) {
        if (entry.account.tag == tag) return &entry.account;
    }
    return Load(store.Text("SELECT document FROM accounts WHERE tag = ?", {tag}));
}

Account* Call::Load(std::string document) {
    if (document.empty()) return nullptr;
    // A list never moves its entries, so pointers handed out earlier stay valid when more accounts
    // are loaded.
    Loaded& entry = loaded.emplace_back(Account(), std::move(document));
    Read(*this, entry.document, entry.account);
    return &entry.account;
}

Account Call::Peek(const std::string& document) {
    Account account;
    Read(*this, document, account);
    return account;
}

Account& Call::Add(Account account) {
    store.Run("INSERT INTO accounts (id, tag, score, document) VALUES (?, ?, 0, '')", {account.id, account.tag});
    // The empty text never equals the JSON of an account, so Save always fills the row inserted
    // above.
    return loaded.emplace_back(std::move(account), "").account;
}

void Call::Save() {
    for (const auto& [account, stored] : loaded) {
        const std::string document = engine::ToJson(account);
        if (document == stored) continue;
        store.Run(
            "UPDATE accounts SET score = ?, hall_of_fame_score = ?, country = ?, clan = ?, is_banned = ?, area = ?,"
            " document = ? WHERE id = ?",
            {Score(*this, account), account.progress.hallOfFameScore, account.identity.country, account.clan.tag,
             account.identity.isBanned, account.progress.areaId, document, account.id});
    }
}

}
