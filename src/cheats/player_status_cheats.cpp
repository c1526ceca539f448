#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "core/collections/list_tools.h"
#include "core/messaging/global_context.h"
#include "match/modes/game_mode.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "social/player_status.h"

namespace quintara::cheats {

namespace {

template<class Status, class... A> social::SharedStatus MakeStatus(A... values) {
    return std::make_shared<Status>(values...);
}

int RandomAreaId() {
    const auto* const area =
        core::SelectRandomEntry(core::GlobalContext::GetService<player::MapProgressService>()->GetAreas());
    return area ? area->Id() : -1;
}

template<match::EMatchResults result> social::SharedStatus MatchResultStatus() {
    return MakeStatus<social::MatchResultPlayerStatus>(result, "Dummy Loser");
}
template<match::EMatchResults result> social::SharedStatus BossMatchResultStatus() {
    return MakeStatus<social::BossMatchResultPlayerStatus>(RandomAreaId(), result);
}

constexpr struct {
    const char* name;
    social::SharedStatus (*make)();
} statuses[] = {
    {"Offline", social::OfflinePlayerStatus::Instance},
    {"Menu", social::MenuPlayerStatus::Instance},
    {"Deck Building", social::DeckbuildingPlayerStatus::Instance},
    {"Skins", social::SkinMenuPlayerStatus::Instance},
    {"Replay", social::ReplayPlayerStatus::Instance},
    {"KT play", social::KTplayPlayerStatus::Instance},
    {"Own profile", social::PlayerProfilePlayerStatus::OwnProfile},
    {"Foreign Profile", [] { return MakeStatus<social::PlayerProfilePlayerStatus>("someRandomTag", "Dummy Player"); }},
    {"PvP Match",
     [] { return MakeStatus<social::MatchPlayerStatus>(match::EMatchTypes::PvPMatch, "dummyTag", "Dummy Opponent"); }},
    {"Match Victory", MatchResultStatus<match::EMatchResults::Victory>},
    {"Match Draw", MatchResultStatus<match::EMatchResults::Draw>},
    {"Match Defeat", MatchResultStatus<match::EMatchResults::Defeat>},
    {"Boss match", [] { return MakeStatus<social::BossMatchPlayerStatus>(RandomAreaId()); }},
    {"Boss Victory", BossMatchResultStatus<match::EMatchResults::Victory>},
    {"Boss Draw", BossMatchResultStatus<match::EMatchResults::Draw>},
    {"Boss Defeat", BossMatchResultStatus<match::EMatchResults::Defeat>},
    {"Clan Matchmaking", [] { return MakeStatus<social::ClanMatchmakingPlayerStatus>(""); }},
    {"Friend matchmaking", [] { return MakeStatus<social::FriendMatchmakingPlayerStatus>(""); }},
    {"Challenge someone",
     [] { return MakeStatus<social::FriendMatchmakingPlayerStatus>(player::LocalUser().playerTag); }},
};

}

// Friends see this status until the player's real status changes.
void RegisterPlayerStatusCheats(GameCheater& cheater) {
    std::vector<Cheat> cheats;
    for (const auto& [name, make] : statuses) {
        cheats.push_back(DelegatedCheat(name, [make] {
            core::GlobalContext::GetSignal<social::ChangeClientOnlineStatusSignal>().Dispatch(make());
        }));
    }
    cheater.RegisterCheats(CheatCategories::PlayerStatus, player::EAccountLevels::DEVELOPER, std::move(cheats));
}

}
