#pragma once

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/component.h"
#include "engine/promise.h"
#include "match/modes/game_mode.h"
#include "replays/streaming_info.h"

namespace quintara::player {
struct User;
}

// Shows the replays of other players one after the other, without user input: ./run --scene Streaming
namespace quintara::replays {

// The state that is kept when the scene changes between two replays.
class StreamingManager {
public:
    using Match = std::shared_ptr<const player::MatchData>;

    void Initialize(const StreamingInfoController::Config& config,
                    const match::MatchResultDefinition& resultDefinition);
    bool IsInitialized() const { return infoController.has_value(); }
    bool CanPlay(const player::MatchData& match) const;  // checks everything except the replay itself
    bool HasUsedMatch(const std::string& id) const { return watchedMatches.contains(id); }
    int GetWatchedMatchCount() const { return static_cast<int>(watchedMatches.size()); }

    // Downloads the match if it has no replay yet. The promise is rejected if the match can't be played.
    engine::Promise<> PlayReplay(const Match& match);

private:
    void StartReplay(const Match& match);

    std::optional<StreamingInfoController> infoController;
    match::MatchResultDefinition resultConfig;
    std::set<std::string> watchedMatches, refusedMatches;
};

// Starts the strongest recent match that has not been shown yet. Afterwards, the match returns to this component's
// scene.
class StreamingComponent : public engine::Component {
public:
    static void Describe(engine::Description<StreamingComponent>& d);

protected:
    void OnStarted() override;

private:
    using Matches = std::vector<std::shared_ptr<player::MatchData>>;

    void RequestMatches();
    engine::Routine TryAgain();
    void OnMatchReceived(Matches matches);
    void StartReplay(const std::shared_ptr<player::MatchData>& match);

    StreamingInfoController::Config config;
    match::MatchResultDefinition matchResultConfig;
};

}
