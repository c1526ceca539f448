/*
 * Checks whether two snapshots of a profile differ by exactly the expected amounts. Test collects
 * the entered values as separate deltas in one PlayerProfileDelta and logs the verdict. Values
 * without a delta aren't compared.
 */
#include "cheats/debug/profile_deltas.h"

#include <algorithm>

#include "core/logging/log_manager.h"

namespace quintara::cheats {

bool PlayerProfileDelta::Validate(const Snapshot& previousProfile, const Snapshot& newProfile) const {
    // Stops at the first delta that fails. Without deltas the result is true.
    return std::ranges::all_of(deltas, [&](const auto& delta) { return delta->Validate(previousProfile, newProfile); });
}

void PlayerStatDelta::Describe(engine::Description<PlayerStatDelta>& d) {
    d.Fields<&PlayerStatDelta::type, &PlayerStatDelta::score, &PlayerStatDelta::level>();
}

bool PlayerStatDelta::Validate(const Snapshot& previousProfile, const Snapshot& newProfile) const {
    // Searches by type, so the order of the statistics may differ between the snapshots. The
    // result points into the given snapshot, or is null if the type is missing.
    const auto find = [&](const Snapshot& profile) {
        const auto& stats = profile.publicProfile.playerStats;
        const auto found = std::ranges::find(stats, type, &player::PlayerStatSnapshot::type);
        return found == stats.end() ? nullptr : &*found;
    };
    const player::PlayerStatSnapshot *const before = find(previousProfile), *const after = find(newProfile);
    // A score going from 120 to 150 and a level from 3 to 4 match an expected 30 and 1.
    return before && after && after->score - before->score == score && after->level - before->level == level;
}

void PlayerProfileDeltaDebugger::Describe(engine::Description<PlayerProfileDeltaDebugger>& d) {
    using D = PlayerProfileDeltaDebugger;
    d.Base<Component>()
        .Field<&D::previousProfile>("Prev")
        .Field<&D::newProfile>("New")
        .Fields<&D::scDelta, &D::hcDelta, &D::statDeltas>()
        .Call<&D::Test>("Test");
}

void PlayerProfileDeltaDebugger::Test() {
    PlayerProfileDelta delta;
    delta.AddDelta(std::make_unique<SoftCurrencyDelta>(scDelta));
    delta.AddDelta(std::make_unique<HardCurrencyDelta>(hcDelta));
    for (const PlayerStatDelta& stat : statDeltas) delta.AddDelta(std::make_unique<PlayerStatDelta>(stat));
    core::Logger<PlayerProfileDeltaDebugger>().LogInfo("Valid: {0}", delta.Validate(previousProfile, newProfile));
}

}
