/*
 * Sends links to other apps through the system's share sheet. The specific methods let a query
 * handler build the request and hand it to Share, which adds the host from the settings, opens the
 * sheet and remembers on the device that a link was created. The configuration also starts the
 * receiving side, so sharing and opening links are set up together.
 */
#include "social/links/sharing_service.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "platform/sdk_settings.h"
#include "player/game_state.h"
#include "player/match_data.h"
#include "player/shared/clan.h"
#include "sdk/share_sheet.h"
#include "social/clans/clan_service.h"
#include "social/links/query_handlers.h"
#include "social/links/url_manager.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::social {

using core::GlobalContext::GetService;

static constexpr const char* HasCreatedSharingLinkKey = "HasCreatedSharingLink";

void SharingService::Share(const ShareRequest& request) {
    core::Logger<SharingService>().LogDebug("Sharing {0}", request.requestKey);
    const std::string link = request.WebLink(platform::SdkSettings::Read().socialPageHost);
    sdk::ShowShareSheet(request.subject.Localize(), request.message.Localize() + "\n" + link);
    // Set without asking the sheet for a result, so it records that sharing was started, not that
    // a link was sent.
    GetService<toolbox::ILocalStorageWriter>()->SetBool(HasCreatedSharingLinkKey, true);
}

bool SharingService::HasCreatedSharingLink() const {
    return GetService<toolbox::ILocalStorageReader>()->GetBool(HasCreatedSharingLinkKey, false);
}

void SharingService::ShareFriendInvitation() { Share(AddFriendQueryHandler::CreateRequest()); }

void SharingService::ShareClanInvite() {
    const auto clan = player::LocalUser().clan;
    if (!clan) {
        // Without a clan there is no token to share, so this ends before the fetch.
        return core::Logger<SharingService>().LogWarning(
            "Can not share clan invite because User is not a clan member!");
    }
    // The clan gets a new token whenever a member is removed, so the clan is fetched before its token is shared.
    const auto share = [this, clan] { Share(JoinClanQueryHandler::CreateRequest(*clan)); };
    // Success and failure both run `share`, so a failed fetch still opens the share sheet.
    GetService<ClanService>()
        ->getHandler.GetClan(clan->tag, clan->memberVersion, true, false, false)
        .Done(engine::Bind(this, share), engine::Bind(this, [share](const std::exception&) { share(); }));
}

void SharingService::ShareReplay(const player::MatchData& match) {
    const player::User& user = player::LocalUser();
    // The local player is looked up by tag. In a replay between other players the count is 0 and
    // the name stays empty.
    const bool hasPlayed = std::ranges::count(match.players, user.playerTag, &player::MatchPlayerData::playerTag) > 0;
    ShareReplay(match.id, match.version, hasPlayed ? user.PlayerName() : "");
}

void SharingService::ShareReplay(const std::string& matchId, const std::string& version,
                                 const std::string& playerName) {
    Share(ShowReplayQueryHandler::CreateRequest(matchId, version, playerName));
}

void SharingService::ShareSpellDeck(const meta::SharedSpellDeck& deck) {
    Share(SpellDeckQueryHandler::CreateRequest(deck));
}

void SharingConfig::Bind(core::ContextBinder& binder) {
    binder.BindService(std::make_shared<SharingService>());
    UrlManager::Instance();  // creates the instance, which listens for opened links
}

}
