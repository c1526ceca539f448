#include "server/seasons.h"

#include <algorithm>
#include <chrono>

#include "backend/shared/rules.h"
#include "engine/text.h"
#include "server/economy.h"
#include "server/map.h"
#include "server/settings.h"
#include "server/timers.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using player::AreaDefinition;
using player::RewardDefinition;

namespace {

constexpr std::string_view idPrefix = "season-";  // followed by the month, as in "season-2026-03"
constexpr int maxResults = 12;                    // the number of results that are sent to the game

std::chrono::year_month MonthAt(Moment moment) {
    const std::chrono::sys_seconds time{std::chrono::seconds(moment)};
    const std::chrono::year_month_day day{std::chrono::floor<std::chrono::days>(time)};
    return day.year() / day.month();
}

std::string IdOf(std::chrono::year_month month) {
    const auto number = static_cast<unsigned>(month.month());
    return engine::Format("{0}{1}-{2}{3}", idPrefix, static_cast<int>(month.year()), number < 10 ? "0" : "", number);
}

int MonthOf(std::string_view id) { return engine::ParseNumber<int>(id.substr(id.size() - 2)).value_or(0); }

// Skips players who haven't collected the reward of an earlier season, because they have not started again since.
// Banned players come last, so that they can start the next season like everybody else once they are unbanned. Places
// that exist already come from a clock that was ahead.
void RankPlayers(const Services& services, const std::string& season) {
    std::vector<int> earlierAreas;  // all others are the endgame, also one that has been replaced since the last login
    for (const AreaDefinition* area = services.database.firstArea; area->nextArea; area = area->nextArea) {
        earlierAreas.push_back(area->Id());
    }
    services.store.Run(
        "INSERT OR REPLACE INTO season_places (account, season, place, players, score) "
        "SELECT id, ?, ROW_NUMBER() OVER (ORDER BY is_banned, score DESC, rowid), COUNT(*) OVER (), score "
        "FROM accounts WHERE score >= ? AND area NOT IN (SELECT value FROM json_each(?)) "
        "AND id NOT IN (SELECT account FROM season_places WHERE is_rewarded = 0)",
        {season, services.database.SeasonResetScore(), engine::ToJson(earlierAreas)});
}

BackendEvent ToRecord(const Call& call, const std::string& id) {
    BackendEvent record{.uid = id, .eventId = id, .eventType = std::string(seasonEventType), .hasLifetime = true};
    record.customParams.push_back({"month", std::to_string(MonthOf(id))});
    const auto winner = call.store.Run(
        "SELECT json_extract(document, '$.identity.name'), season_places.score FROM season_places "
        "JOIN accounts ON accounts.id = account WHERE season = ? AND place = 1",
        {id});
    if (winner.empty()) return record;
    const BackendEventResult result{winner[0].Text(0), rules::Saturated(winner[0].Number(1))};
    record.customParams.push_back({"result", engine::ToJson(result)});
    return record;
}

// The best chest for this position.
const RewardDefinition& ChestFor(const AreaDefinition& area, int place) {
    auto chests = area.GetRewards(player::EConditionType::SEASON_END_REWARD);
    std::erase_if(chests, [&](const RewardDefinition* chest) {
        return chest->seasonEndRewardDetails->minPlayerPosition > static_cast<float>(place);
    });
    Require(!chests.empty(), EBackendErrorCode::NotExisting);
    return **std::ranges::max_element(
        chests, {}, [](const RewardDefinition* chest) { return chest->seasonEndRewardDetails->minPlayerPosition; });
}

// If there is still an old chest on the slot, its reward is paid.
void PlaceChest(Call& call, Account& account, const AreaDefinition& area, const RewardDefinition& chest,
                const std::string& season) {
    const auto& slots = area.stages.at(0)->mapSlots;
    const auto slot = std::ranges::find_if(slots, &player::MapSlotDefinition::IsForSeasonChest);
    Require(slot != slots.end(), EBackendErrorCode::NotExisting);
    std::optional<SlotReward>& placed = account.progress.slots[(*slot)->Id()];
    const RewardDefinition* const older = placed ? call.database.GetRewardDefinition(placed->rewardId) : nullptr;
    placed = {.rewardId = chest.Id(), .areaId = area.Id(), .seasonId = season};
    BackendRewardResult untold;
    if (older) Grant(call, account, *older, untold);
}

BackendUser GenerateReward(Call& call, const BackendString& body) {
    const std::string& season = body.value;
    Account& account = call.Caller();
    const auto result =
        call.store.Run("SELECT place, score FROM season_places WHERE account = ? AND season = ? AND is_rewarded = 0",
                       {account.id, season});
    if (result.empty()) {
        const bool isRunning = season == IdOf(MonthAt(call.now));
        throw Refusal{EBackendErrorCode::NotExisting, isRunning ? 417 : 404};
    }
    call.store.Run("UPDATE season_places SET is_rewarded = 1 WHERE account = ? AND season = ?", {account.id, season});

    const AreaDefinition& area = call.database.Endgame();
    const int place = rules::Saturated(result[0].Number(0)), score = rules::Saturated(result[0].Number(1));
    const int newPoints = std::max(Score(call, account) - score, 0);  // points since the end of the season
    int& hallOfFameScore = account.progress.hallOfFameScore;
    hallOfFameScore = rules::Sum(hallOfFameScore, std::max(score - call.database.SeasonResetScore(), 0));
    BackendRewardResult untold;
    EnterArea(call, account, area, untold);
    AddStagePoints(call, account, newPoints, untold);
    account.progress.teamBonus = std::max(account.progress.teamBonus, Economy().seasonTeamBonus);
    PlaceChest(call, account, area, ChestFor(area, place), season);
    return ToBackendUser(call, account);
}

}

void CloseSeasons(const Services& services, Moment now) {
    const std::string current = IdOf(MonthAt(now));
    Store& store = services.store;
    // A season that has ended and is not over yet was closed by a clock that was ahead, or this one is behind. Until it
    // is past again it is marked by a 2, and if it becomes the current one it begins anew.
    store.Run("UPDATE seasons SET is_over = 2 WHERE id > ? AND is_over = 1", {current});
    store.Run("UPDATE seasons SET is_over = 1 WHERE id < ? AND is_over = 2", {current});
    store.Run("DELETE FROM seasons WHERE id = ? AND is_over = 2", {current});
    const bool isNew = store.Text("SELECT id FROM seasons WHERE id = ?", {current}).empty();
    const std::string last =
        store.Text("SELECT id FROM seasons WHERE id < ? AND is_over = 0 ORDER BY id DESC LIMIT 1", {current});
    if (!isNew && last.empty()) return;

    // A clock that was behind has opened a season that lies before one that has ended, or before the first one, for
    // instance in 1970. Nobody has played it.
    const std::string ended =
        store.Text("SELECT id FROM seasons WHERE id < ? AND is_over = 1 ORDER BY id DESC LIMIT 1", {current});
    const bool wasPlayed = ended.empty() ? isNew : ended < last;
    if (!last.empty() && wasPlayed) {
        RankPlayers(services, last);
        store.Run("UPDATE seasons SET is_over = 1 WHERE id = ?", {last});
    }
    store.Run("DELETE FROM seasons WHERE id < ? AND is_over = 0", {current});
    store.Run("INSERT OR IGNORE INTO seasons (id) VALUES (?)", {current});
}

// For a day after its end, the game still shows the season, unless it is told about the next one.
BackendEvent GetCurrentSeason(const Call& call) {
    const std::chrono::year_month month = MonthAt(call.now);
    const std::chrono::sys_seconds end = std::chrono::sys_days((month + std::chrono::months(1)) / 1);
    BackendEvent record = ToRecord(call, IdOf(month));
    record.leftRunningTime = static_cast<float>(end.time_since_epoch().count() - call.now);
    record.leftFinishTime = record.leftRunningTime + daySeconds;
    return record;
}

BackendEvent GetSeason(const Call& call, const std::string& id) {
    if (id == IdOf(MonthAt(call.now))) return GetCurrentSeason(call);
    const auto known = call.store.Run(
        "SELECT 1 FROM seasons WHERE id = ?1 AND is_over = 1 "
        "UNION SELECT 1 FROM season_places WHERE season = ?1 AND place = 1",
        {id});
    Require(!known.empty());
    return ToRecord(call, id);
}

std::vector<BackendSeasonResult> SeasonResultsOf(const Call& call, const Account& account) {
    std::vector<BackendSeasonResult> results;
    for (const auto& row : call.store.Run("SELECT season, place, players, score, is_rewarded FROM season_places "
                                          "WHERE account = ? ORDER BY season DESC LIMIT ?",
                                          {account.id, maxResults})) {
        const auto place = static_cast<float>(row.Number(1)), players = static_cast<float>(row.Number(2));
        results.push_back({.seasonId = row.Text(0),
                           .rank = rules::Saturated(row.Number(1)),
                           .score = rules::Saturated(row.Number(3)),
                           .topXPercent = place / players,
                           .rewardGenerated = row.Number(4) != 0,
                           .month = MonthOf(row.Text(0))});
    }
    return results;
}

void BindSeasons(Handlers& handlers) { handlers.Bind(routes.generateEndgameReward, GenerateReward); }

}
