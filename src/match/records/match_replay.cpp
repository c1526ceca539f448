/*
 * Converts a recorded match to text and back, and gathers what a replay stores about players,
 * actions and modules. `Serialize` goes from bytes through compression to Base64, and
 * `Deserialize` takes the same steps backwards with a limit on the size. The actions are encoded
 * before that, each as a Base64 text of its own, so `SetActions` has to run before `Serialize` and
 * `GetActions` after `Deserialize`.
 */
#include "match/records/match_replay.h"

#include "core/common/compression.h"
#include "core/messaging/global_context.h"
#include "match/engine/match_action.h"
#include "match/modes/game_mode.h"
#include "match/players/match_emotes.h"
#include "match/players/player_model.h"
#include "player/game_database.h"
#include "player/match_data.h"

namespace quintara::match {

// Other players upload replays, so a short text must not inflate to fill the memory.
constexpr std::size_t maxReplayBytes = 8 << 20;

ReplayPlayerProfile ReplayPlayerProfile::Create(const QuintaraPlayer& player, EMatchResults result) {
    ReplayPlayerProfile profile;
    // Assigns just the base part of the profile. `playerType` belongs to that part too, so it must
    // be set after this line, which would otherwise overwrite it.
    static_cast<PlayerProfileRecord&>(profile) = player::MatchPlayerData(player.PlayerProfile(), player.Seed(), result);
    profile.playerType = player.playerType;
    profile.seed = player.Seed();
    profile.result = result;
    profile.matchPlayerId = player.MatchPlayerId();
    profile.startHitPoints = player.StartHitPoints();
    profile.startMaxHitPoints = player.StartMaxHitPoints();
    return profile;
}

void ReplayEmote::ShowEmote() const {
    QuintaraPlayer* const player = core::GlobalContext::GetModel<PlayerModel>()->GetPlayer(matchPlayerId);
    // Both lookups come before the signal, so it goes out with an existing player and an emote
    // that the database knows.
    if (!player || !player::Database().emoteDatabase.GetEmote(emoteId)) return;
    core::GlobalContext::GetSignal<ShowMatchEmoteSignal>().Dispatch({player, emoteId, true});
}

std::string MatchReplay::Serialize(const MatchReplay& replay) {
    return engine::ToBase64(core::CompressionUtility::Compress(engine::ToBytes(replay)));
}

MatchReplay MatchReplay::Deserialize(std::string_view text) {
    // The limit of 8 << 20, which is 8,388,608 bytes, applies to the decompressed data and not to
    // the length of the text.
    return engine::FromBytes<MatchReplay>(
        core::CompressionUtility::Decompress(engine::FromBase64(text), maxReplayBytes));
}

void MatchReplay::SetActions(const std::vector<MatchAction>& actions) {
    // A second call replaces the actions instead of adding to them.
    actionDataList.clear();
    for (const MatchAction& action : actions) actionDataList.push_back(engine::ToBase64(engine::ToBytes(action)));
}

std::vector<MatchAction> MatchReplay::GetActions() const {
    std::vector<MatchAction> actions;
    for (const std::string& text : actionDataList) {
        // Keeps the stored order. One unreadable action ends the whole call with an exception, so
        // no partial list is returned.
        actions.push_back(engine::FromBytes<MatchAction>(engine::FromBase64(text)));
    }
    return actions;
}

std::vector<int> ReplayableModuleIds(const GameMode& gameMode) {
    std::vector<int> ids;
    for (const auto& module : gameMode.GetGameModules()) {
        if (module->IsReplayable()) ids.push_back(module->Id());
    }
    return ids;
}

}
