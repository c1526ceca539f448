/*
 * Gives a share popup its header and one callback for each of the three services that can post a
 * deck.
 */
#include "meta/progression/decks/spell_deck_sharing.h"

#include "core/messaging/global_context.h"
#include "meta/profile/share_widget.h"
#include "social/clans/log/clan_chat_service.h"
#include "social/feed/social_feed_service.h"
#include "social/links/sharing_service.h"

namespace quintara::meta {

// The callback holds its own copy of `getDeck`, so it may outlive the caller's. The service is
// looked up at the tap, not during setup.
template<class Service> static engine::Callback<> ShareThrough(const std::function<SharedSpellDeck()>& getDeck) {
    return [getDeck] { core::GlobalContext::GetService<Service>()->ShareSpellDeck(getDeck()); };
}

void ShareDecksWith(ShareWidget& popup, std::function<SharedSpellDeck()> getDeck) {
    popup.SetHeaderText(ui::LocalizedText("label_shareDeck_shareWidget"));
    popup.SetClanShareCallback(ShareThrough<social::ClanChatService>(getDeck));
    popup.SetSocialFeedShareCallback(ShareThrough<social::SocialFeedService>(getDeck));
    popup.SetLinkShareCallback(ShareThrough<social::SharingService>(getDeck));
}

}
