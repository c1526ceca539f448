#pragma once

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/promise.h"
#include "match/modes/game_mode.h"
#include "replays/streaming_info.h"

namespace quintara::player {
struct User;
}

// Shows the replays of other players one after the other, without anybody at the screen: ./run --scene Streaming
namespace quintara::replays {

// What outlives the scene changes between two replays.
class StreamingManager {
public:
    using Match = std::shared_ptr<const player::MatchData>;

    void Initialize(const StreamingInfoController::Config& config,
                    const match::MatchResultDefinition& resultDefinition);
    bool IsInitialized() const { return infoController.has_value(); }
    bool CanPlay(const player::MatchData& match) const;  // as far as is known without its replay
    bool HasUsedMatch(const std::string& id) const { return watchedMatches.contains(id); }
    int GetWatchedMatchCount() const { return static_cast<int>(watchedMatches.size()); }

    // Rejected when the match cannot be played here. It is fetched if it comes without its replay.
    engine::Promise<> PlayReplay(const Match& match);

private:
    void StartReplay(const Match& match);

    std::optional<StreamingInfoController> infoController;
    match::MatchResultDefinition resultConfig;
    std::set<std::string> watchedMatches, refusedMatches;
};

// Starts the strongest recent match that was not shown yet. The match's end leads back to this component's scene.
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
