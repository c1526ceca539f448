/*
 * Shows the news of each version in a sheet and reports activity as long as the newest version
 * differs from the stored one. Start announces the availability first and then unseen news; Show
 * stores the newest version and ends the activity. Callbacks to the game go through Later instead
 * of running within the call.
 */
#include "sdk/community.h"

#include "sdk/files.h"
#include "sdk/sheet.h"

namespace quintara::sdk {

using engine::The;

// Stores the newest version whose news the player has seen.
static constexpr const char* seenFile = "community-seen.txt";

static const CommunityNews& News() { return The<engine::Assets>().Load<CommunityNews>("sdk/community_news"); }
static std::string SeenVersion() { return The<Files>().Read(seenFile).value_or(""); }

void CommunityNews::Entry::Describe(engine::Description<Entry>& d) { d.Fields<&Entry::version, &Entry::text>(); }
void CommunityNews::Describe(engine::Description<CommunityNews>& d) {
    d.Base<Asset>().Fields<&CommunityNews::entries>();
}

void Community::Start() {
    Later([this] {
        onAvailabilityChanged(isAvailable);
        // The entries are newest first, and there must be at least one.
        if (SeenVersion() == News().entries.front().version) return;
        onActivityChanged(true);
        if (opensForNews) Show();
    });
}

void Community::Login(const std::string&, engine::Callback<const std::optional<ServiceError>&> onDone) {
    Later([this, onDone] {
        // The failure is read when the postponed call runs, so a change made after Login still
        // counts. The login state is already updated when onDone is called.
        isLoggedIn = !failure;
        onDone(failure);
        onLoginStatusChanged(isLoggedIn);
    });
}

void Community::SetName(const std::string&, engine::Callback<const std::optional<ServiceError>&> onDone) {
    Later([this, onDone] { onDone(failure); });
}

void Community::Show() {
    if (isShowing || !isAvailable) return;
    // Shared by the button and the dismissal, so that both ways of ending the sheet clear
    // isShowing.
    const engine::Callback<> close = engine::Bind(this, [this] { Close(); });
    SheetContent content{.title = Translate("label_community_sheet"),
                         .text = Translate("label_communityText_sheet"),
                         .buttons = {{Translate("button_ok_popUp"), [close](const std::string&) { close(); }}},
                         .onDismissed = close};
    for (const auto& [version, text] : News().entries) content.rows.push_back({version, Translate(text)});
    Sheet::Show(std::move(content));
    isShowing = true;
    // The news count as seen once the sheet is opened, not when it is closed.
    The<Files>().Write(seenFile, News().entries.front().version);
    Later([this] {
        onAppeared();
        onActivityChanged(false);
    });
}

void Community::Dismiss() {
    if (isShowing) Sheet::Current()->Dismiss();
}

void Community::Close() {
    isShowing = false;
    Later([this] { onDisappeared(); });
}

}
