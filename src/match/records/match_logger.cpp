/*
 * Collects the events of a match in memory and exports them. The first call of `Log` creates the
 * log through `CreateMatchLog`, which also looks up the models that later calls read the tick and
 * the random usage from. The exports build on each other: `SerializeLog` compresses the bytes,
 * `GetSerializedLogAsString` turns them into Base64, and that text is printed or saved. `PrintLog`
 * instead goes through the printer and shows all events in readable form.
 */
#include "match/records/match_logger.h"

#include "app/context/definition.h"
#include "core/common/compression.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/log.h"
#include "engine/time.h"
#include "match/engine/match_state_model.h"
#include "match/modes/match_configuration_model.h"
#include "match/players/match_randomize_model.h"
#include "match/players/player_model.h"
#include "match/records/match_log_printer.h"
#include "match/records/saved_files.h"
#include "player/player_profile.h"

namespace quintara::match {

using core::GlobalContext::GetModel;

void MatchLogger::Log(const MatchLogEvent& event, const QuintaraPlayer* player) {
    if (!matchLog) CreateMatchLog();
    // Logs of two devices can be compared by this count to find the event after which their random
    // numbers went apart. Without a player it is 0.
    const int usage = player ? randomizers->GetRandomizer(player).UsageCount() : 0;
    matchLog->events.push_back({state->currentTick, player ? player->MatchPlayerId() : -1, usage, event});
}

void MatchLogger::CreateMatchLog() {
    // Looked up again for each new log, so the first event after `Clear` does not use the models
    // of an earlier match.
    state = GetModel<MatchStateModel>();
    randomizers = GetModel<MatchRandomizeModel>();
    matchLog = std::make_unique<MatchLog>();
    matchLog->events.reserve(2048);
    matchLog->matchId = GetModel<MatchConfigurationModel>()->matchId.value_or("");
    matchLog->version = app::GameVersion::ReplayVersion();
    // The players are copied just once, so they must be in the model before the first event is
    // logged.
    for (const QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        matchLog->players.push_back({player->MatchPlayerId(), player->Seed(), player->PlayerProfile().PlayerName()});
    }
}

engine::Bytes MatchLogger::SerializeLog() const {
    return matchLog ? core::CompressionUtility::Compress(engine::ToBytes(*matchLog)) : engine::Bytes();
}
std::string MatchLogger::GetSerializedLogAsString() const { return engine::ToBase64(SerializeLog()); }

void MatchLogger::PrintLog() const {
    if (matchLog) MatchLogPrinter::PrintMatchLog(*matchLog, false);
}

void MatchLogger::PrintSerializedLog() const {
    if (!matchLog) return;
    engine::Log::Message("--- Serialized Match Log ---");
    engine::Log::Message("{0}", GetSerializedLogAsString());
}

void MatchLogger::SaveLogFile() const {
    if (!matchLog) return;
    const auto now = engine::The<engine::Clock>().LocalNow().GetParts();
    // The name is exact to the second. A second save within the same second has the same name and
    // replaces the first file.
    const std::string name = engine::Format("Log_Match_{0}-{1}-{2}_{3}-{4}-{5}.txt", now.year, now.month, now.day,
                                            now.hour, now.minute, now.second);
    const std::string path = SaveFile("Logs", name, GetSerializedLogAsString());
    // An empty path means that the folder was not available, which `PathToSave` has already
    // logged. A failed write throws instead.
    if (!path.empty()) core::Logger<MatchLogger>().LogDebug("Log saved: {0}", path);
}

}
