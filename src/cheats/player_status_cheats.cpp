/*
 * Offers one cheat for each row of a constant table, and each of them shows the player to friends
 * in a status of choice. A row pairs the cheat's name with a function that makes the status.
 * Registration walks the table once and stores the function, not its result. Running the cheat
 * calls the function and dispatches the new status through ChangeClientOnlineStatusSignal.
 */
#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "core/collections/list_tools.h"
#include "core/messaging/global_context.h"
#include "match/modes/game_mode.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "player/shared/player_status.h"

namespace quintara::cheats {

namespace {

// Returns the common shared pointer type whatever the status class is, so that makers of different
// classes fit into one table.
template<class Status, class... A> player::SharedStatus MakeStatus(A... values) {
    return std::make_shared<Status>(values...);
}

// Draws another area on each call. When there is none to select, the id is -1, and the boss
// statuses are then built with that.
int RandomAreaId() {
    const auto* const area =
        core::SelectRandomEntry(core::GlobalContext::GetService<player::MapProgressService>()->GetAreas());
    return area ? area->Id() : -1;
}

// The result is a template parameter because the table stores plain function pointers without
// arguments. Each use, such as MatchResultStatus<Victory>, is therefore a function of its own.
template<match::EMatchResults result> player::SharedStatus MatchResultStatus() {
    return MakeStatus<player::MatchResultPlayerStatus>(result, "Dummy Loser");
}
template<match::EMatchResults result> player::SharedStatus BossMatchResultStatus() {
    return MakeStatus<player::BossMatchResultPlayerStatus>(RandomAreaId(), result);
}

// A lambda in this table must not capture anything, or it would not convert to the function
// pointer. What depends on the player, like his own tag, has to be read inside the body.
constexpr struct {
    const char* name;
    player::SharedStatus (*make)();
} statuses[] = {
    {"Offline", player::OfflinePlayerStatus::Instance},
    {"Menu", player::MenuPlayerStatus::Instance},
    {"Deck Building", player::DeckbuildingPlayerStatus::Instance},
    {"Skins", player::SkinMenuPlayerStatus::Instance},
    {"Replay", player::ReplayPlayerStatus::Instance},
    {"KT play", player::KTplayPlayerStatus::Instance},
    {"Own profile", player::PlayerProfilePlayerStatus::OwnProfile},
    {"Foreign Profile", [] { return MakeStatus<player::PlayerProfilePlayerStatus>("someRandomTag", "Dummy Player"); }},
    {"PvP Match",
     [] { return MakeStatus<player::MatchPlayerStatus>(match::EMatchTypes::PvPMatch, "dummyTag", "Dummy Opponent"); }},
    {"Match Victory", MatchResultStatus<match::EMatchResults::Victory>},
    {"Match Draw", MatchResultStatus<match::EMatchResults::Draw>},
    {"Match Defeat", MatchResultStatus<match::EMatchResults::Defeat>},
    {"Boss match", [] { return MakeStatus<player::BossMatchPlayerStatus>(RandomAreaId()); }},
    {"Boss Victory", BossMatchResultStatus<match::EMatchResults::Victory>},
    {"Boss Draw", BossMatchResultStatus<match::EMatchResults::Draw>},
    {"Boss Defeat", BossMatchResultStatus<match::EMatchResults::Defeat>},
    {"Clan Matchmaking", [] { return MakeStatus<player::ClanMatchmakingPlayerStatus>(""); }},
    {"Friend matchmaking", [] { return MakeStatus<player::FriendMatchmakingPlayerStatus>(""); }},
    {"Challenge someone",
     [] { return MakeStatus<player::FriendMatchmakingPlayerStatus>(player::LocalUser().playerTag); }},
};

}

// Friends see this status until the player's real status changes.
void RegisterPlayerStatusCheats(GameCheater& cheater) {
    std::vector<Cheat> cheats;
    for (const auto& [name, make] : statuses) {
        // The status is made when the cheat is run, so that "Boss match" can show a different area
        // each time and the player's tag is the current one.
        cheats.push_back(DelegatedCheat(name, [make] {
            core::GlobalContext::GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(make());
        }));
    }
    cheater.RegisterCheats(CheatCategories::PlayerStatus, player::EAccountLevels::DEVELOPER, std::move(cheats));
}

}
