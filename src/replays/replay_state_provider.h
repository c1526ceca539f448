#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/callback.h"

namespace quintara::player {
class MatchData;
}

namespace quintara::replays {

// Says whether a list may show the result of a match, or whether that would spoil the replay.
class IReplayStateProvider {
public:
    virtual ~IReplayStateProvider() = default;
    virtual void MarkResultAsShown(const std::string& matchId) = 0;
    virtual bool HasResultBeenShown(const player::MatchData& match) const = 0;
};

// Allows results that the player has already seen, and those of his own matches.
class ReplayStateProvider : public IReplayStateProvider {
public:
    explicit ReplayStateProvider(engine::Callback<const std::string&> onMatchShownCallback)
        : onMatchShownCallback(std::move(onMatchShownCallback)) {}

    void MarkResultAsShown(const std::string& matchId) override;  // calls back if the id is new
    bool HasResultBeenShown(const player::MatchData& match) const override;

    void AddShownResults(const std::vector<std::string>& ids) { shownMatchResults.insert(ids.begin(), ids.end()); }
    std::vector<std::string> GetShownMatchResults() const {
        return {shownMatchResults.begin(), shownMatchResults.end()};
    }
    void SetUserTag(std::string tag) { userTag = std::move(tag); }

private:
    engine::Callback<const std::string&> onMatchShownCallback;
    std::set<std::string> shownMatchResults;
    std::string userTag;
};

// Returns the same answer for all matches.
class SimpleReplayStateProvider : public IReplayStateProvider {
public:
    static const SimpleReplayStateProvider& Show() {
        static const SimpleReplayStateProvider provider{true};
        return provider;
    }
    static const SimpleReplayStateProvider& Hide() {
        static const SimpleReplayStateProvider provider{false};
        return provider;
    }

    void MarkResultAsShown(const std::string&) override {}
    bool HasResultBeenShown(const player::MatchData&) const override { return showResult; }

private:
    explicit SimpleReplayStateProvider(bool showResult) : showResult(showResult) {}

    bool showResult;
};

}
