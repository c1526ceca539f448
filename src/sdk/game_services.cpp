/*
 * Signs the player in to an account that is one JSON file, and saves achievement progress in it.
 * Authenticate loads or creates the file through OpenAccount and keeps a copy in `account`, on
 * which the other methods depend. Results go out through Later, after the calling method has
 * returned. Signing out clears only the copy in memory, so the next sign-in finds the same secret
 * and progress.
 */
#include "sdk/game_services.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/secrets.h"
#include "engine/world.h"
#include "sdk/files.h"
#include "sdk/sheet.h"

namespace quintara::sdk {

void GameServices::Account::Describe(engine::Description<Account>& d) {
    d.Field<&Account::secret>("secret").Field<&Account::name>("name").Field<&Account::achievements>("achievements");
}

void GameServices::Authenticate(engine::Callback<bool> onResult) {
    if (signIn == ESignIn::NeverAnswer) return;
    Later([this, onResult] { onResult(signIn == ESignIn::Accept && OpenAccount()); });
}

// A file that cannot be read is not replaced, because it may be the only key to the player's progress.
bool GameServices::OpenAccount() {
    auto& files = engine::The<Files>();
    Account opened;
    if (const auto text = files.Read(accountFile)) {
        try {
            engine::FromJson(opened, *text, accountFile);
        } catch (const std::exception& error) {
            engine::Log::Warning("{0}", error.what());
            return false;
        }
        if (opened.secret.empty()) return false;
    } else {
        // The new secret becomes the current account only after the file is written, so a failed
        // write leaves nobody signed in.
        opened.secret = engine::RandomHex(64);
        if (!files.Write(accountFile, engine::ToJson(opened))) return false;
    }
    account = std::move(opened);
    return true;
}

std::string GameServices::Id() const { return account ? engine::Sha256Hex(account->secret) : ""; }

void GameServices::ReportProgress(const std::string& achievementId, double percent, engine::Callback<bool> onResult) {
    bool isSaved = account.has_value();
    // A report that does not exceed the stored value succeeds without a write: with 40 stored, 30
    // changes nothing. An unknown achievement starts at 0, and 150 is stored as 100.
    if (account && percent > account->achievements[achievementId]) {
        // Changes a copy, so that after a failed write the old value stays in memory and the same
        // report can be repeated.
        Account updated = *account;
        updated.achievements[achievementId] = std::min(percent, 100.0);
        isSaved = engine::The<Files>().Write(accountFile, engine::ToJson(updated));
        if (isSaved) account = std::move(updated);
    }
    Later([onResult, isSaved] { onResult(isSaved); });
}

void GameServices::ShowAchievements(const std::vector<Achievement>& achievements, engine::Callback<> onClosed) {
    SheetContent sheet{.title = Translate("label_achievements_sheet"), .onDismissed = onClosed};
    for (const auto& [id, name, description] : achievements) {
        const bool isReached = account && account->achievements.contains(id) && account->achievements.at(id) >= 100;
        sheet.rows.push_back({name, description, isReached});
    }
    const auto reached = std::ranges::count_if(sheet.rows, &SheetContent::Row::isMarked);
    sheet.text = engine::Format(Translate("label_achievementCount_sheet"), reached, sheet.rows.size());
    // Signs out first, so that `onClosed` already sees the player as signed out.
    const auto signOut = [this, onClosed](const std::string&) {
        SignOut();
        onClosed();
    };
    sheet.buttons = {{Translate("button_ok_popUp"), [onClosed](const std::string&) { onClosed(); }},
                     {Translate("button_signOut_sheet"), engine::Bind(this, signOut)}};
    Sheet::Show(std::move(sheet));
}

}
