#include "pvp/matchmaking/open_search.h"

#include "match/view/presentation_modules.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "player/shared/event_appearance.h"
#include "pvp/matchmaking/default_matchmaking_dialog.h"
#include "pvp/matchmaking/intro_factories.h"
#include "pvp/matchmaking/search_variants.h"

namespace quintara::pvp {

using match::EMatchTypes;
using match::GameModeBuilder;
using Tags = std::vector<std::string>;

static void Open(std::shared_ptr<const match::GameMode> mode, std::shared_ptr<IMatchmakingController> controller,
                 std::shared_ptr<const IMatchmakingIntroFactory> intro) {
    ui::OpenDialog(
        std::make_shared<MatchmakingDialogContext>(std::move(mode), std::move(controller), std::move(intro)));
}

static std::shared_ptr<const match::GameMode> ModeOf(const match::GameModeDefinition& definition, EMatchTypes type) {
    return GameModeBuilder(definition.Id(), type).With(definition).Build();
}

void SearchRankedMatch() { ui::OpenDialog<DefaultMatchmakingDialog>(); }

void SearchBossMatch() {
    Open(ModeOf(*player::Database().gameModeDatabase->bossGameMode, EMatchTypes::BossMatch),
         std::make_shared<AreaBossMatchmakingController>(),
         std::make_shared<DefaultMatchmakingIntroFactory>(ui::LocalizedText("label_matchmaking_header_boss")));
}

void SearchFriend(const std::string& friendTag) {
    Tags challenged{friendTag};
    if (friendTag.empty()) {
        challenged.clear();
        for (const auto& other : player::LocalUser().friends.Value()) challenged.push_back(other->Tag());
    }
    Open(ModeOf(*player::Database().gameModeDatabase->friendGameMode, EMatchTypes::FriendMatch),
         std::make_shared<FriendMatchmakingController>(std::move(challenged)),
         std::make_shared<FriendMatchmakingIntroFactory>(friendTag));
}

void SearchClanMate(std::shared_ptr<const player::Clan> clan, const std::string& memberTag) {
    Tags challenged{memberTag};
    if (memberTag.empty()) {
        challenged.clear();
        for (const auto& member : clan->memberStorage.GetMembers()) challenged.push_back(member->tag);
    }
    Open(ModeOf(*player::Database().gameModeDatabase->clanGameMode, EMatchTypes::ClanTrainingMatch),
         std::make_shared<ClanMatchmakingController>(std::move(challenged)),
         std::make_shared<ClanTrainingMatchmakingIntroFactory>(std::move(clan)));
}

void SearchEventMatch(const match::GameModeDefinition& mode, const player::EventAppearanceDefinition& appearance,
                      int eventLevel, const std::string& eventId) {
    const auto arena =
        std::make_shared<match::ArenaModule>(std::make_shared<match::DefinedAreaArenaProvider>(appearance.area));
    Open(
        GameModeBuilder(mode.Id(), EMatchTypes::EventMatch).With(mode).ReplaceModule<match::ArenaModule>(arena).Build(),
        std::make_shared<GameEventPvpMatchmakingController>(eventLevel, eventId),
        std::make_shared<GameEventMatchmakingIntroFactory>(appearance));
}

}
