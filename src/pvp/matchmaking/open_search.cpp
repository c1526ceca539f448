/*
 * Entry points that open the matchmaking dialog for each kind of match. Apart from the ranked
 * search, each one combines three parts: a game mode built from a definition, a controller that
 * does the searching, and a factory for the intro. The dialog receives them together in one
 * context, so a new kind of search mainly needs its own three parts.
 */
#include "pvp/matchmaking/open_search.h"

#include "match/view/presentation_modules.h"
#include "player/game_database.h"
#include "player/shared/event_appearance.h"
#include "pvp/matchmaking/default_matchmaking_dialog.h"
#include "pvp/matchmaking/intro_factories.h"
#include "pvp/matchmaking/search_variants.h"
#include "social/chat/chat_service.h"

namespace quintara::pvp {

using match::EMatchTypes;
using match::GameModeBuilder;
using Tags = std::vector<std::string>;

static void Open(std::shared_ptr<const match::GameMode> mode, std::shared_ptr<IMatchmakingController> controller,
                 std::shared_ptr<const IMatchmakingIntroFactory> intro) {
    ui::OpenDialog(
        std::make_shared<MatchmakingDialogContext>(std::move(mode), std::move(controller), std::move(intro)));
}

// The id and the modules come from the definition, while the match type is chosen by the caller.
static std::shared_ptr<const match::GameMode> ModeOf(const match::GameModeDefinition& definition, EMatchTypes type) {
    return GameModeBuilder(definition.Id(), type).With(definition).Build();
}

// Opens the dialog without a context, unlike the searches below.
void SearchRankedMatch() { ui::OpenDialog<DefaultMatchmakingDialog>(); }

void SearchBossMatch() {
    Open(ModeOf(*player::Database().gameModeDatabase->bossGameMode, EMatchTypes::BossMatch),
         std::make_shared<AreaBossMatchmakingController>(),
         std::make_shared<DefaultMatchmakingIntroFactory>(ui::LocalizedText("label_matchmaking_header_boss")));
}

// Others learn of the challenge through the chat.
static bool CanChallenge() { return core::GlobalContext::GetService<social::ChatService>()->IsReachable(); }

// An open search names nobody, so it also finds whoever becomes a friend or a member meanwhile.
static Tags Challenged(const std::string& tag) { return tag.empty() ? Tags() : Tags{tag}; }

// Does nothing if the chat cannot be reached. The tag goes to both the controller and the intro,
// so they agree on whether the search is open: an empty tag gives the controller an empty list and
// makes the intro look at all friends.
void SearchFriend(const std::string& friendTag) {
    if (!CanChallenge()) return;
    Open(ModeOf(*player::Database().gameModeDatabase->friendGameMode, EMatchTypes::FriendMatch),
         std::make_shared<FriendMatchmakingController>(Challenged(friendTag)),
         std::make_shared<FriendMatchmakingIntroFactory>(friendTag));
}

// Only the controller learns which member is challenged. The intro gets the clan and looks the
// same for an open search.
void SearchClanMate(std::shared_ptr<const player::Clan> clan, const std::string& memberTag) {
    if (!CanChallenge()) return;
    Open(ModeOf(*player::Database().gameModeDatabase->clanGameMode, EMatchTypes::ClanTrainingMatch),
         std::make_shared<ClanMatchmakingController>(Challenged(memberTag)),
         std::make_shared<ClanTrainingMatchmakingIntroFactory>(std::move(clan)));
}

void SearchEventMatch(const match::GameModeDefinition& mode, const player::EventAppearanceDefinition& appearance,
                      int eventLevel, const std::string& eventId) {
    // The arena follows the area of the event's appearance, not the one in the mode's definition.
    const auto arena =
        std::make_shared<match::ArenaModule>(std::make_shared<match::DefinedAreaArenaProvider>(appearance.area));
    // The replacement must come after With, which brings in the definition's own modules.
    Open(
        GameModeBuilder(mode.Id(), EMatchTypes::EventMatch).With(mode).ReplaceModule<match::ArenaModule>(arena).Build(),
        std::make_shared<GameEventPvpMatchmakingController>(eventLevel, eventId),
        std::make_shared<GameEventMatchmakingIntroFactory>(appearance));
}

}
