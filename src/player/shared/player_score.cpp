/*
 * Translates leaderboard scores and settings between the game's objects and the backend's records.
 * Parse and ToBackend are counterparts and must cover the same fields, or data is lost on the way
 * back. Name and scores are observables, while the rest are plain members. Boards travel as text,
 * which LeaderboardType maps to and from the enum.
 */
#include "player/shared/player_score.h"

#include <algorithm>
#include <array>

#include "backend/shared/friend_records.h"

namespace quintara::player {

// The position in this list is the enum's value, so the order must match ELeaderboardType. A name
// inserted in the middle would shift all later boards.
constexpr std::array<std::string_view, 5> boardNames{"local", "global", "hallOfFame", "clan", "friends"};

std::string LeaderboardType::NameOf(ELeaderboardType type) {
    // A negative value becomes a huge index in this cast, so the single comparison below catches
    // both ends.
    const auto index = static_cast<std::size_t>(type);
    return index < boardNames.size() ? std::string(boardNames[index]) : "";
}

ELeaderboardType LeaderboardType::EnumOf(std::string_view name) {
    const auto found = std::ranges::find(boardNames, name);
    if (found == boardNames.end()) return ELeaderboardType::None;
    return static_cast<ELeaderboardType>(found - boardNames.begin());
}

backend::BackendLeaderboardSettings LeaderboardSettings::ToBackend() const {
    return {limit, std::to_string(rangeMin), std::to_string(rangeMax), LeaderboardType::NameOf(board)};
}

PlayerScore::PlayerScore(const std::string& label)
    : hallOfFameScore("Score-HOF-Score-" + label),
      score("Score-Score-" + label),
      name("Score-Name-" + label) {}

// The tag only labels the observables here. A later Parse with another tag changes `tag` but not
// these labels.
PlayerScore::PlayerScore(const backend::BackendPlayerScore& record) : PlayerScore(record.tag) { Parse(record); }

std::vector<std::shared_ptr<PlayerScore>> PlayerScore::ParseList(
    const std::vector<backend::BackendPlayerScore>& records, ELeaderboardType board) {
    std::vector<std::shared_ptr<PlayerScore>> scores;
    for (const auto& record : records) {
        // The requested board decides which score counts, not the record's own `board`. A player
        // with score 500 and hallOfFameScore 0 is left out of the hall of fame but kept on other
        // boards. The order of the records is preserved.
        const int score = board == ELeaderboardType::HallOfFame ? record.hallOfFameScore : record.score;
        if (score > 0) scores.push_back(std::make_shared<PlayerScore>(record));
    }
    return scores;
}

void PlayerScore::Parse(const backend::BackendPlayerScore& record) {
    tag = record.tag;
    clanTag = record.clanTag;
    board = LeaderboardType::EnumOf(record.board);
    country = record.country;
    skinDefinitionId = record.skinId;
    heroDefinitionId = record.heroId;
    // Parse can run again on the same object; without this, the old seasons would be listed twice.
    seasonResults.clear();
    for (const auto& season : record.seasonResults) {
        seasonResults.push_back(
            {season.seasonId, season.rank, season.score, season.topXPercent, season.rewardGenerated, season.month});
    }
    // The observables are set last, so code that reacts to a new value finds the plain members and
    // seasons already updated. A reaction to the name can still see the old scores.
    name.SetValue(record.name);
    score.SetValue(record.score);
    hallOfFameScore.SetValue(record.hallOfFameScore);
}

backend::BackendPlayerScore PlayerScore::ToBackend() const {
    backend::BackendPlayerScore record{.tag = tag,
                                       .clanTag = clanTag,
                                       .name = name.Value(),
                                       .board = LeaderboardType::NameOf(board),
                                       .country = country,
                                       .skinId = skinDefinitionId,
                                       .heroId = heroDefinitionId,
                                       .score = score.Value(),
                                       .hallOfFameScore = hallOfFameScore.Value()};
    for (const SeasonResult& season : seasonResults) {
        record.seasonResults.push_back(
            {season.seasonId, season.rank, season.score, season.topXPercent, season.generated, season.month});
    }
    return record;
}

}
