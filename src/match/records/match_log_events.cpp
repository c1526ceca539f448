/*
 * Builds the events of the match log, turns them into text, and writes and reads them as bytes. An
 * event is a code with a few integers, and the table `forms` says for each code what these
 * integers mean, how they are stored and which text shows them. The factory functions at the end
 * fill in the integers in the order of that table, and `ToString` and both `Transfer` functions
 * walk it in the same order. Only debug messages and hash mismatches carry `details` instead, and
 * their forms have no fields or text.
 */
#include "match/records/match_log_events.h"

#include <algorithm>
#include <iterator>

#include "engine/text.h"
#include "match/effects/damage.h"
#include "match/engine/match_types.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_signals.h"
#include "match/players/quintara_player.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_entity.h"

namespace quintara::match {

using engine::Format;
using Code = EMatchLogEventCodes;
using Group = MatchLogEventKind::Group;
using Severity = MatchLogEventKind::Severity;

namespace {

// The order matters, because `IsByte` compares positions: a kind that is moved across `Flag`
// changes its stored size.
enum class Field : std::uint8_t {
    None,
    Number,
    Cell,  // two values
    Tick,  // takes two arguments of the text: the tick and its turn
    Action,
    Trigger,
    DamageKind,
    // The fields from here on are stored as a single byte.
    Flag,  // chooses between two texts
    ActionByte,
    ActionState,
    SpawnSource,
    DestructionSource,
    Attachment,
};
constexpr bool IsByte(Field field) { return field >= Field::Flag; }

struct EventForm {
    Code code;
    MatchLogEventKind kind;
    // Unused places are value-initialised to `None`, which ends the list. Six fields may stand for
    // more than six values: `EntrySpawn` fills seven, since its cell takes two.
    std::array<Field, 6> fields;
    std::string_view text, textWithoutFlag = "";
};

using enum Field;

// The placeholders of a text count arguments, not fields or values. In `PlayerActionExecution`,
// `Number`, `Action` and `Number` give {0} to {2}, `Tick` gives the tick as {3} and its turn as
// {4}, and `Flag` gives none. Whoever changes a row's fields must also change the factory function
// that fills them, and changes the byte layout.
constexpr EventForm forms[] = {
    {Code::GridForce, {Group::GridForces, Severity::Info, true}, {Cell, Cell}, "Moved entry from {0} to {1}"},
    {Code::EntrySpawn,
     {Group::GridEntries, Severity::Info, true},
     {Cell, SpawnSource, Number, Attachment, Number, Number},
     "{1}-{2} spawn at {0}: {5} ({3}) (by {4})"},
    {Code::EntryDestroy,
     {Group::GridEntries, Severity::Info, true},
     {Number, Cell, DestructionSource},
     "Entry {0} at {1} destroyed by {2}"},
    {Code::EntryDestroyFailed, {Group::GridEntries, Severity::Warning, true}, {Cell}, "Entry destroy failed at {0}"},
    {Code::EntrySpawnFailed, {Group::GridEntries, Severity::Warning, true}, {Cell}, "Spawn failed at {0}"},
    {Code::PlayerActionExecution,
     {Group::PlayerActions, Severity::Info, true},
     {Number, Action, Number, Tick, Flag},
     "Executed: {0} ({1}) for chain {2} in tick {3} (Turn {4})",
     "Execute FAILED: {0} ({1}) for chain {2} in tick {3} (Turn {4})"},
    {Code::HashcodeMismatch, {Group::HashMismatch, Severity::Error, true}},
    {Code::AttachBot, {Group::Bots, Severity::Info, true}, {}, "Attaching bot"},
    {Code::DetachBot, {Group::Bots, Severity::Info, true}, {}, "Detaching bot"},
    {Code::NullEntryInAction,
     {Group::PlayerActions, Severity::Warning, true},
     {ActionByte, ActionState},
     "Action '{0}' in state {1} failed because of null entry"},
    {Code::ScheduleAction,
     {Group::PlayerActions, Severity::Info, false},
     {Number, Action, Number, Tick, Flag},
     "Scheduled: {0} ({1}) for chain {2} in tick {3} (Turn {4})",
     "Schedule FAILED: {0} ({1}) for chain {2} in tick {3} (Turn {4})"},
    {Code::ActiveSpellStarted, {Group::Spells, Severity::Info, true}, {Number}, "Active spell started: {0}"},
    {Code::ActiveSpellFinished,
     {Group::Spells, Severity::Info, true},
     {Trigger, Number},
     "Active spell '{1}' finished by: {0}"},
    {Code::ActiveSpell, {Group::Spells, Severity::Info, true}, {Number}, "Activating spell: {0}"},
    {Code::StartCast, {Group::Spells, Severity::Info, true}, {Number}, "Spell cast started: {0}"},
    {Code::TokenDestroy,
     {Group::Spells, Severity::Info, true},
     {DestructionSource, Cell},
     "Destroyed token at {1} by {0}"},
    {Code::Damage,
     {Group::Spells, Severity::Info, true},
     {Number, Number, Number, Number, DamageKind},
     "Received {4} damage: {0} (Original {2}, Applied {1}) by player {3})"},
    {Code::Debug, {Group::Debug, Severity::Debug, false}},
    {Code::FailedToReconnect, {Group::Connection, Severity::Warning, false}, {}, "Failed to reconnect!"},
    {Code::Reconnected, {Group::Connection, Severity::Info, false}, {}, "Reconnected!"},
    {Code::ConnectionLost, {Group::Connection, Severity::Warning, false}, {}, "Connection lost!"},
    {Code::Syncing, {Group::Connection, Severity::Warning, false}, {Flag}, "Syncing started", "Syncing stopped"},
    {Code::ActionSkipped,
     {Group::PlayerActions, Severity::Warning, true},
     {Number, Action, Number, Tick},
     "Skipped: {0} ({1}) for chain {2} in turn {4}"},
    {Code::RegisterAction,
     {Group::PlayerActions, Severity::Info, false},
     {Number, Action, Number, Tick, Flag},
     "Registered: {0} ({1}) for chain {2} in tick {3}  (Turn {4})",
     "Register FAILED: {0} ({1}) for chain {2} in tick {3}  (Turn {4})"},
    {Code::GridForceChanged,
     {Group::GridForces, Severity::Info, true},
     {Number, Number},
     "Grid force changed: ({0}, {1})"},
};

// The reading `Transfer` takes the code from the bytes unchecked, so an unknown one is found here
// and reported as a data error.
const EventForm& FormOf(Code code) {
    const auto* found = std::ranges::find(forms, code, &EventForm::code);
    if (found == std::end(forms)) throw engine::DataError(Format("A match log has no event {0}", code));
    return *found;
}

// Calls back with the index of each value, and with whether it is stored as a single byte.
void ForEachValue(const EventForm& form, auto&& call) {
    // Runs over values, not fields, so it moves twice for a cell. `EntryDestroy` gives 0 for the
    // id, 1 and 2 for the cell, and 3, as a byte, for the source.
    int place = 0;
    for (const Field field : form.fields) {
        if (field == None) return;
        call(place++, IsByte(field));
        if (field == Cell) call(place++, false);
    }
}

std::string HandshakeLine(const HandshakeEntry& entry) {
    return Format("Player {0} with hash {1} (Actions: {2}, Randomizer: {3}\n", entry.matchPlayerId, entry.hash,
                  entry.actionCount, entry.randomizerCount);
}

std::string MismatchText(const MatchLogEvent::Details& mismatch) {
    std::string text = "Hashcode Mismatch: \n" + HandshakeLine(mismatch.local) + "Others:\n";
    for (const HandshakeEntry& other : mismatch.others) text += HandshakeLine(other);
    return text;
}

}

const MatchLogEventKind& MatchLogEvent::Kind() const { return FormOf(code).kind; }

// For `NullEntryInAction`, `values[1]` is the action state, because its form lists the action
// first and the state second.
bool MatchLogEvent::IsShared() const {
    // Each device previews an action as soon as it knows it, so an entry can be missing on only one of them.
    const bool isPreview =
        code == Code::NullEntryInAction && values[1] == static_cast<std::int32_t>(EActionState::Preview);
    return Kind().isShared && !isPreview;
}

std::string MatchLogEvent::ToString() const {
    // These two kinds leave early, because their content is in `details`, which must not be null
    // for them.
    if (code == Code::Debug) return details->message;
    if (code == Code::HashcodeMismatch) return MismatchText(*details);
    const EventForm& form = FormOf(code);
    std::vector<engine::FormatArgument> arguments;
    // Stays true for forms without a `Flag`, so they use `text`.
    bool flag = true;
    // Moves on once per field and a second time for a cell, matching the places that
    // `ForEachValue` counts.
    const int* next = values.data();
    for (const Field field : form.fields) {
        if (field == None) break;
        const int value = *next++;
        switch (field) {
            case Cell:
                arguments.emplace_back(GridCoordinates{value, *next++}.ToString());
                break;
            case Flag:
                // Adds no argument, so it doesn't shift the placeholders. For `Syncing`, 1 chooses
                // "Syncing started" and 0 chooses "Syncing stopped".
                flag = value != 0;
                break;
            case Action:
            case ActionByte:
                arguments.emplace_back(static_cast<EActionTypes>(value));
                break;
            case Trigger:
                arguments.emplace_back(static_cast<ESpellEffectTriggers>(value));
                break;
            case DamageKind:
                arguments.emplace_back(static_cast<EDamageSourceTypes>(value));
                break;
            case ActionState:
                arguments.emplace_back(static_cast<EActionState>(value));
                break;
            case SpawnSource:
                arguments.emplace_back(static_cast<ESpawnSources>(value));
                break;
            case DestructionSource:
                arguments.emplace_back(static_cast<EDestructionSources>(value));
                break;
            case Attachment:
                arguments.emplace_back(static_cast<EAttachmentTypes>(value));
                break;
            default:
                arguments.emplace_back(value);
        }
        // The turn isn't stored but derived from the tick. It must follow the tick directly to get
        // the next placeholder.
        if (field == Tick) arguments.emplace_back(MatchTypes::GetTurn(value));
    }
    return Format(flag ? form.text : form.textWithoutFlag, std::span<const engine::FormatArgument>(arguments));
}

// Writes the code, then the details if the kind has them, then the values. Neither the field kinds
// nor their number are written, so the reader needs the same `forms`; after a change to a row's
// fields, events of that kind written before can no longer be read correctly.
void MatchLogEvent::Transfer(engine::ByteWriter& bytes, const MatchLogEvent& event) {
    bytes(event.code);
    if (event.code == Code::Debug) bytes(event.details->message);
    if (event.code == Code::HashcodeMismatch) bytes(event.details->local, event.details->others);
    ForEachValue(FormOf(event.code), [&](int place, bool isByte) {
        const int value = event.values[place];
        // The cast keeps the lowest 8 bits, so the values of byte fields must lie between 0 and
        // 255.
        isByte ? bytes(static_cast<std::uint8_t>(value)) : bytes(value);
    });
}

void MatchLogEvent::Transfer(engine::ByteReader& bytes, MatchLogEvent& event) {
    bytes(event.code);
    // Replaces the whole event, but with the same code, so the `FormOf` call below still finds the
    // right form.
    if (event.code == Code::Debug) event = DebugMatchLogEvent(bytes.Read<std::string>());
    if (event.code == Code::HashcodeMismatch) {
        // Read in a statement of its own, because C++ doesn't fix the order in which function
        // arguments are evaluated, and `local` was written first.
        const auto local = bytes.Read<HandshakeEntry>();
        event = HashcodeMissmatchEvent(local, bytes.Read<std::vector<HandshakeEntry>>());
    }
    ForEachValue(FormOf(event.code), [&](int place, bool isByte) {
        event.values[place] = isByte ? bytes.Read<std::uint8_t>() : bytes.Read<int>();
    });
}

// The compiler checks neither the number nor the order of the values against the form, so the
// callers have to match it. Enums and flags become integers, and values that aren't given are 0.
template<class... A> static MatchLogEvent Event(Code code, A... values) {
    return {code, {static_cast<std::int32_t>(values)...}, nullptr};
}

MatchLogEvent GridForceLogEvent(GridCoordinates previous, GridCoordinates now) {
    return Event(Code::GridForce, previous.x, previous.y, now.x, now.y);
}
MatchLogEvent GridForceChangedEvent(GridVector force) { return Event(Code::GridForceChanged, force.x, force.y); }
MatchLogEvent EntrySpawnEvent(const GridEntrySpawnVO& spawn, GridCoordinates cell) {
    // The cell is one argument of the text, so {1} is the source, {2} its id, {3} the attachment
    // type, {4} the spawner's match player id and {5} the definition id. Neither the attachment
    // nor the spawner may be null.
    return Event(Code::EntrySpawn, cell.x, cell.y, spawn.source, spawn.spawnSourceId, spawn.attachment->Type(),
                 spawn.spawner->MatchPlayerId(), spawn.attachment->DefinitionId());
}
MatchLogEvent EntrySpawnFailedEvent(GridCoordinates cell) { return Event(Code::EntrySpawnFailed, cell.x, cell.y); }
// Copies the id and the cell at once, so it must be called while the entry still has the
// coordinates to be logged.
MatchLogEvent EntryDestroyEvent(const GridEntry& entry, EDestructionSources source) {
    return Event(Code::EntryDestroy, entry.Id(), entry.Coordinates().x, entry.Coordinates().y, source);
}
MatchLogEvent EntryDestroyFailedEvent(GridCoordinates cell) { return Event(Code::EntryDestroyFailed, cell.x, cell.y); }

// Shared by four kinds of action events, which agree in their first four values. The form of
// `ActionSkipped` has no `Flag`, so there the default `success` is neither shown nor written.
static MatchLogEvent ActionEvent(Code code, const MatchAction& action, bool success = true) {
    return Event(code, action.id, action.action.type, action.actionChainId, action.executionTick, success);
}
MatchLogEvent RegisterActionEvent(const MatchAction& action, bool success) {
    return ActionEvent(Code::RegisterAction, action, success);
}
MatchLogEvent ScheduleActionEvent(const MatchAction& action, bool success) {
    return ActionEvent(Code::ScheduleAction, action, success);
}
MatchLogEvent PlayerActionExecutedEvent(const MatchAction& action, bool success) {
    return ActionEvent(Code::PlayerActionExecution, action, success);
}
MatchLogEvent PlayerActionSkippedEvent(const MatchAction& action) { return ActionEvent(Code::ActionSkipped, action); }
MatchLogEvent NullEntryInActionEvent(EActionTypes type, EActionState state) {
    return Event(Code::NullEntryInAction, type, state);
}

MatchLogEvent StartCastEvent(const SpellDefinition& spell) { return Event(Code::StartCast, spell.Id()); }
MatchLogEvent ActivateSpellEvent(const SpellDefinition& spell) { return Event(Code::ActiveSpell, spell.Id()); }
MatchLogEvent ActiveSpellStartedEvent(const SpellDefinition& spell) {
    return Event(Code::ActiveSpellStarted, spell.Id());
}
// The trigger is stored before the spell, though the text shows the spell first, as {1}.
MatchLogEvent ActiveSpellFinishedEvent(ESpellEffectTriggers trigger, const SpellDefinition& spell) {
    return Event(Code::ActiveSpellFinished, trigger, spell.Id());
}
MatchLogEvent DestroyTokenEvent(EDestructionSources source, GridCoordinates cell) {
    return Event(Code::TokenDestroy, source, cell.x, cell.y);
}
MatchLogEvent DamageEvent(const DamageResult& damage) {
    return Event(Code::Damage, damage.sourceDamage, damage.receivedDamage, damage.appliedDamage,
                 damage.damageDealer->MatchPlayerId(), damage.source.type);
}

MatchLogEvent AttachingBotEvent() { return Event(Code::AttachBot); }
MatchLogEvent DetachBotEvent() { return Event(Code::DetachBot); }
MatchLogEvent ConnectionLostEvent() { return Event(Code::ConnectionLost); }
MatchLogEvent ReconnectedEvent() { return Event(Code::Reconnected); }
MatchLogEvent ReconnectFailedEvent() { return Event(Code::FailedToReconnect); }
MatchLogEvent SyncingEvent(bool isSyncing) { return Event(Code::Syncing, isSyncing); }
// The values stay empty, and the details are behind a shared pointer, so copies of the event share
// them.
MatchLogEvent HashcodeMissmatchEvent(const HandshakeEntry& local, std::vector<HandshakeEntry> others) {
    return {Code::HashcodeMismatch, {}, std::make_shared<MatchLogEvent::Details>("", local, std::move(others))};
}
MatchLogEvent DebugMatchLogEvent(std::string message) {
    return {Code::Debug, {}, std::make_shared<MatchLogEvent::Details>(std::move(message))};
}

}
