/*
 * Converts replays to text and back, and supplies the parts they are made of. `Serialize` turns a
 * replay into bytes, compresses them and encodes them in Base64; `Deserialize` undoes these steps
 * in reverse order. The actions inside are Base64 texts of their own, which `SetActions` writes
 * and `GetActions` reads in the same order.
 */
#include "replays/match_replay.h"

#include "core/common/compression.h"
#include "core/messaging/global_context.h"
#include "match/engine/match_action.h"
#include "match/modes/game_mode.h"
#include "match/players/match_emotes.h"
#include "match/players/player_model.h"
#include "player/game_database.h"
#include "player/match_data.h"

namespace quintara::replays {

// Other players upload replays, so a short text must not inflate to fill the memory.
constexpr std::size_t maxReplayBytes = 8 << 20;

ReplayPlayerProfile ReplayPlayerProfile::Create(const match::QuintaraPlayer& player, match::EMatchResults result) {
    ReplayPlayerProfile profile;
    // Assigning through a reference to the base replaces only the inherited part of `profile`. It
    // comes first, so that it can't overwrite a field set below.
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
    match::QuintaraPlayer* const player = core::GlobalContext::GetModel<match::PlayerModel>()->GetPlayer(matchPlayerId);
    // Both ids come from the replay, so either may be unknown here. The emote is then left out
    // without an error.
    if (!player || !player::Database().emoteDatabase.GetEmote(emoteId)) return;
    core::GlobalContext::GetSignal<match::ShowMatchEmoteSignal>().Dispatch({player, emoteId, true});
}

std::string MatchReplay::Serialize(const MatchReplay& replay) {
    return engine::ToBase64(core::CompressionUtility::Compress(engine::ToBytes(replay)));
}

MatchReplay MatchReplay::Deserialize(std::string_view text) {
    // The limit of `8 << 20`, or 8,388,608 bytes, applies to the decompressed data, not to the
    // length of the text.
    return engine::FromBytes<MatchReplay>(
        core::CompressionUtility::Decompress(engine::FromBase64(text), maxReplayBytes));
}

void MatchReplay::SetActions(const std::vector<match::MatchAction>& actions) {
    // Without this, a second call would append to the actions of the first instead of replacing
    // them.
    actionDataList.clear();
    for (const match::MatchAction& action : actions)
        actionDataList.push_back(engine::ToBase64(engine::ToBytes(action)));
}

std::vector<match::MatchAction> MatchReplay::GetActions() const {
    std::vector<match::MatchAction> actions;
    for (const std::string& text : actionDataList) {
        actions.push_back(engine::FromBytes<match::MatchAction>(engine::FromBase64(text)));
    }
    return actions;
}

std::vector<int> ReplayableModuleIds(const match::GameMode& gameMode) {
    std::vector<int> ids;
    for (const auto& module : gameMode.GetGameModules()) {
        if (module->IsReplayable()) ids.push_back(module->Id());
    }
    return ids;
}

}
