#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/bytes.h"
#include "match/engine/match_action.h"
#include "match/grid/grid_entry.h"

namespace quintara::match {

enum class ESpellEffectTriggers;
class SpellDefinition;
struct DamageResult;
struct GridEntrySpawnVO;

// Stored logs contain these numbers, so they must not change.
enum class EMatchLogEventCodes : std::uint8_t {
    GridForce = 0,
    EntrySpawn = 1,
    EntryDestroy = 2,
    EntryDestroyFailed = 3,
    EntrySpawnFailed = 4,
    PlayerActionExecution = 6,
    HashcodeMismatch = 7,
    AttachBot = 8,
    DetachBot = 9,
    NullEntryInAction = 10,
    ScheduleAction = 11,
    ActiveSpellStarted = 13,
    ActiveSpellFinished = 14,
    ActiveSpell = 15,
    StartCast = 16,
    TokenDestroy = 17,
    Damage = 18,
    Debug = 19,
    FailedToReconnect = 20,
    Reconnected = 21,
    ConnectionLost = 22,
    Syncing = 23,
    ActionSkipped = 24,
    RegisterAction = 25,
    GridForceChanged = 26
};

enum class EActionState { Preview, Execute };

// What one device reported about a turn.
struct HandshakeEntry {
    int matchPlayerId = 0;
    int randomizerCount = 0;
    std::int64_t hash = 0;
    int actionCount = 0;

    static void Transfer(auto& bytes, auto& entry) {
        bytes(entry.matchPlayerId, entry.randomizerCount, entry.hash, entry.actionCount);
    }
};

// The properties of an event code.
struct MatchLogEventKind {
    enum class Severity { Info, Warning, Error, Debug };
    enum class Group { Spells = 1, GridEntries = 4, GridForces, PlayerActions, Bots, HashMismatch, Debug, Connection };

    Group group;
    Severity severity;
    bool isShared;
};

// One event of a match. It consists only of numbers, so that logging thousands of them is cheap. A table defines how
// each code is stored and printed.
struct MatchLogEvent {
    struct Details {
        std::string message;   // only for debug events
        HandshakeEntry local;  // this and the next one: only for a hash mismatch
        std::vector<HandshakeEntry> others;
    };

    const MatchLogEventKind& Kind() const;
    bool IsShared() const;         // whether all devices of a match log it equally
    std::string ToString() const;  // one line; several lines for a mismatch

    static void Transfer(engine::ByteWriter& bytes, const MatchLogEvent& event);
    static void Transfer(engine::ByteReader& bytes, MatchLogEvent& event);  // throws for an unknown code

    EMatchLogEventCodes code = EMatchLogEventCodes::Debug;
    std::array<std::int32_t, 7> values{};
    std::shared_ptr<const Details> details;
};

// The grid.
MatchLogEvent GridForceLogEvent(GridCoordinates previous, GridCoordinates now);
MatchLogEvent GridForceChangedEvent(GridVector force);
MatchLogEvent EntrySpawnEvent(const GridEntrySpawnVO& spawn, GridCoordinates cell);
MatchLogEvent EntrySpawnFailedEvent(GridCoordinates cell);
MatchLogEvent EntryDestroyEvent(const GridEntry& entry, EDestructionSources source);
MatchLogEvent EntryDestroyFailedEvent(GridCoordinates cell);

// Actions of players.
MatchLogEvent RegisterActionEvent(const MatchAction& action, bool success);
MatchLogEvent ScheduleActionEvent(const MatchAction& action, bool success);
MatchLogEvent PlayerActionExecutedEvent(const MatchAction& action, bool success);
MatchLogEvent PlayerActionSkippedEvent(const MatchAction& action);
MatchLogEvent NullEntryInActionEvent(EActionTypes type, EActionState state);

// Spells, tokens and damage.
MatchLogEvent StartCastEvent(const SpellDefinition& spell);
MatchLogEvent ActivateSpellEvent(const SpellDefinition& spell);
MatchLogEvent ActiveSpellStartedEvent(const SpellDefinition& spell);
MatchLogEvent ActiveSpellFinishedEvent(ESpellEffectTriggers trigger, const SpellDefinition& spell);
MatchLogEvent DestroyTokenEvent(EDestructionSources source, GridCoordinates cell);
MatchLogEvent DamageEvent(const DamageResult& damage);

// Bots and the connection.
MatchLogEvent AttachingBotEvent();
MatchLogEvent DetachBotEvent();
MatchLogEvent ConnectionLostEvent();
MatchLogEvent ReconnectedEvent();
MatchLogEvent ReconnectFailedEvent();
MatchLogEvent SyncingEvent(bool isSyncing);
MatchLogEvent HashcodeMissmatchEvent(const HandshakeEntry& local, std::vector<HandshakeEntry> others);
MatchLogEvent DebugMatchLogEvent(std::string message);

}
