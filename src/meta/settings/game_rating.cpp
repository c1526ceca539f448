/*
 * Decides whether to ask for a rating, and remembers the answer in the local storage as JSON.
 * Execute reads the last record and either stops or opens the dialog. The dialog's answer comes
 * back through a callback, which overwrites the record and tells the rest of the game.
 */
#include "meta/settings/game_rating.h"

#include <optional>

#include "core/logging/log_manager.h"
#include "engine/application.h"
#include "meta/settings/game_rating_dialog.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::meta {

using core::GlobalContext::GetService;

namespace {

// The player's last answer.
struct RateData {
    static void Describe(engine::Description<RateData>& d) {
        // These names are the keys of the stored JSON, so renaming one would lose the value in
        // existing records.
        d.Field<&RateData::lastRequestTimeStamp>("LastRequestTimeStamp")
            .Field<&RateData::hasRated>("HasRated")
            .Field<&RateData::version>("Version");
    }

    std::int64_t lastRequestTimeStamp = 0;  // in ticks
    bool hasRated = false;
    std::string version;
};

// Empty if there is no valid record.
std::optional<RateData> ReadRateData() try {
    RateData data;
    engine::FromJson(data, GetService<toolbox::ILocalStorageReader>()->GetString(RateGameCommand::playerPrefsKey, ""));
    // Sorted out here, before Execute makes a DateTime of it.
    if (data.lastRequestTimeStamp < 0) return std::nullopt;
    return data;
} catch (const engine::DataError&) {
    return std::nullopt;
}

}

void RateGameCommand::Execute() {
    auto& log = core::Logger<RateGameCommand>();
    if (isRating) return log.LogWarning("Rating in progress!");
    const auto last = ReadRateData();
    if (!last) {
        log.LogDebug("First rating.");
        return ShowRatingDialog();
    }
    // A given rating ends the requests for good, whatever version it was for.
    if (last->hasRated) return log.LogDebug("Player already rated.");

    const engine::TimeSpan elapsed =
        engine::The<engine::Clock>().UtcNow() - engine::DateTime(last->lastRequestTimeStamp);
    // After 6 days and 23 hours this still returns, after exactly 7 days the player is asked
    // again.
    if (elapsed < minimalTimeBetweenRating) {
        return log.LogDebug("Rating not requested. Time since last rating: {0} days", elapsed.TotalDays());
    }
    log.LogDebug("Requesting another rating after {0} days.", elapsed.TotalDays());
    ShowRatingDialog();
}

void RateGameCommand::ShowRatingDialog() {
    // Refuses further commands until the answer arrives.
    isRating = true;
    ui::OpenDialog(
        std::make_shared<GameRatingDialogContext>(engine::Bind<&RateGameCommand::OnGameRatingResponseReceived>(this)));
}

void RateGameCommand::OnGameRatingResponseReceived(bool rated) {
    isRating = false;
    core::Logger<RateGameCommand>().LogDebug("Rating response received: {0}", rated ? "Rated" : "No rating");
    // A refusal is stored as well, since its time starts the next waiting period. The record is
    // written before the signal, so listeners already find the new one.
    const RateData data{engine::The<engine::Clock>().UtcNow().Ticks(), rated,
                        engine::The<engine::Application>().Version()};
    GetService<toolbox::ILocalStorageWriter>()->SetString(playerPrefsKey, engine::ToJson(data));
    core::GlobalContext::GetSignal<GameRatingResponseSignal>().Dispatch(rated);
}

}
