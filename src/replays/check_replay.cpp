/*
 * Decides whether a recorded match can be played back, by testing its data against the game's own
 * database and fixed limits. CheckReplay runs the checks in turn, and the first one that fails
 * throws a DataError through Demand. HasSoundReplay turns that error into a log entry and the
 * answer false.
 */
#include "replays/check_replay.h"

#include <algorithm>

#include "core/common/is_within.h"
#include "core/logging/log_manager.h"
#include "engine/text.h"
#include "match/engine/match_action.h"
#include "match/modes/game_mode.h"
#include "match/players/arena_definition.h"
#include "match/records/match_replay.h"
#include "player/game_database.h"
#include "player/match_data.h"

namespace quintara::replays {

namespace {

// No real match comes near these limits. Far above them, the match's numbers would overflow, or frames would take
// seconds.
constexpr int maxLevel = 50, maxHitPoints = 1'000'000, maxDeckSize = 64, maxNameBytes = 256;
constexpr int maxActions = 64'000, maxEmotes = 4'000;

// The fault completes the sentence, so it starts with a verb: "is too long" gives "The replay is
// too long".
void Demand(bool isMet, std::string_view fault) {
    if (!isMet) throw engine::DataError(engine::Format("The replay {0}", fault));
}

// The modules must be those of a game mode, in the same order. With others, the match might fail or never end.
void CheckModules(std::vector<int> ids) {
    const match::GameModeDatabase& database = *player::Database().gameModeDatabase;
    // Ids unknown to the database are dropped before the comparison: if 99 is unknown, the list 3,
    // 99, 7 is compared as 3, 7.
    std::erase_if(ids, [&](int id) { return !database.GetModule(id); });
    const auto hasTheseModules = [&](const match::GameModeDefinition* definition) {
        match::GameModeBuilder builder(definition->Id(), match::EMatchTypes::Replay);
        return match::ReplayableModuleIds(*builder.With(*definition).Build()) == ids;
    };
    Demand(std::ranges::any_of(database.gameModeDefinitions, hasTheseModules), "has the modules of no game mode");
}

// The path must be in the list of assets, so that it can't refer to any other file.
void CheckArena(const std::string& path) {
    auto& assets = engine::The<engine::Assets>();
    // The binary search relies on a sorted list.
    const bool isAsset = std::ranges::binary_search(assets.List(), path + ".json");
    // The asset is loaded only if its path was found. The cast gives null for an asset of another
    // kind.
    Demand(isAsset && dynamic_cast<const match::ArenaDefinition*>(&assets.LoadAny(path)), "names no arena");
}

void CheckPlayer(const match::ReplayPlayerProfile& profile) {
    using enum match::EPlayerTypes;
    Demand(profile.playerType == Human || profile.playerType == Bot, "has a player of an unknown type");
    Demand(player::Database().characterDatabase.GetCharacter(profile.characterDefinitionId), "has an unknown hero");
    Demand(!profile.deck.HasUnknownSpells(), "has an unknown spell");
    Demand(core::IsWithin(profile.deck.Count(), 1, maxDeckSize, true) && profile.emoteDeck.SlotCount() <= maxDeckSize,
           "has a deck of an impossible size");
    const auto hasPossibleLevel = [](const auto& card) { return core::IsWithin(card->Level(), 0, maxLevel, true); };
    Demand(core::IsWithin(profile.characterLevel, 0, maxLevel, true) &&
               std::ranges::all_of(profile.deck, hasPossibleLevel),
           "has an impossible level");
    // The start value may be 0, but the maximum must be at least 1.
    Demand(core::IsWithin(profile.startHitPoints, 0, maxHitPoints, true) &&
               core::IsWithin(profile.startMaxHitPoints, 1, maxHitPoints, true),
           "has impossible hit points");
    // Counts bytes, not characters, so a letter that UTF-8 stores in two bytes counts twice.
    Demand(std::max(std::ssize(profile.playerName), std::ssize(profile.clanInfo.name)) <= maxNameBytes,
           "has a name that is too long");
}

}

void CheckReplay(const match::MatchReplay& replay) {
    CheckModules(replay.gameModules);
    CheckArena(replay.arenaAssetPath);
    const auto& players = replay.participants;
    // The size is tested first, so the two elements are read only if they exist.
    Demand(players.size() == 2 && players[0].matchPlayerId != players[1].matchPlayerId, "needs two different players");
    std::ranges::for_each(players, CheckPlayer);
    // Comes before GetActions, so that an overlong list is refused before its actions are read.
    Demand(std::ssize(replay.actionDataList) <= maxActions && std::ssize(replay.emotes) <= maxEmotes, "is too long");
    try {
        // Called only for the exception it may throw; the result isn't used.
        replay.GetActions();
    } catch (const std::exception& failure) {
        // Turns any standard exception into the DataError that HasSoundReplay catches.
        Demand(false, engine::Format("has an action that cannot be read: {0}", failure.what()));
    }
}

bool HasSoundReplay(const player::MatchData& match) {
    if (!match.HasPlayableReplay()) return false;
    // Only a DataError counts as a refusal; other exceptions pass through to the caller.
    try {
        CheckReplay(*match.replay);
        return true;
    } catch (const engine::DataError& fault) {
        core::Logger<"CheckReplay">().LogWarning("Refused match '{0}': {1}", match.id, fault.what());
        return false;
    }
}

}
