/*
 * Describes expected changes of a profile as objects with one common check. There are deltas for a
 * number field and for a statistic, and a group that combines several; being a delta itself, a
 * group can also contain groups. Deltas store the expected amounts, while the snapshots are handed
 * in for each check. The debugger component holds values entered by hand and turns them into such
 * a group.
 */
#pragma once

#include <memory>
#include <vector>

#include "engine/component.h"
#include "player/shared/profile_snapshot.h"

namespace quintara::cheats {

// An expected difference between two snapshots of the player.
class IPlayerProfileDelta {
public:
    using Snapshot = player::PlayerProfileSnapshot;

    // Virtual because the group destroys its deltas through this interface.
    virtual ~IPlayerProfileDelta() = default;
    virtual bool Validate(const Snapshot& previousProfile, const Snapshot& newProfile) const = 0;
};

// Requires all of its deltas.
class PlayerProfileDelta : public IPlayerProfileDelta {
public:
    // Takes ownership. The pointer must not be null, as Validate calls through it without a test.
    void AddDelta(std::unique_ptr<IPlayerProfileDelta> delta) { deltas.push_back(std::move(delta)); }
    bool Validate(const Snapshot& previousProfile, const Snapshot& newProfile) const override;

private:
    std::vector<std::unique_ptr<IPlayerProfileDelta>> deltas;
};

// The field is a template argument, so one implementation serves several currencies and each still
// gets a type of its own.
template<int player::PlayerProfileSnapshot::*value> class NumberValueDelta : public IPlayerProfileDelta {
public:
    explicit NumberValueDelta(int delta) : delta(delta) {}
    bool Validate(const Snapshot& previousProfile, const Snapshot& newProfile) const override {
        // The difference is signed: going from 100 to 70 matches -30.
        return newProfile.*value - previousProfile.*value == delta;
    }

private:
    int delta;
};
using SoftCurrencyDelta = NumberValueDelta<&player::PlayerProfileSnapshot::softCurrency>;
using HardCurrencyDelta = NumberValueDelta<&player::PlayerProfileSnapshot::hardCurrency>;
using CreditsDelta = NumberValueDelta<&player::PlayerProfileSnapshot::credits>;

// Fails if one of the snapshots doesn't have the statistic.
class PlayerStatDelta : public IPlayerProfileDelta {
public:
    static void Describe(engine::Description<PlayerStatDelta>& d);
    explicit PlayerStatDelta(player::EPlayerStatTypes type = {}, int score = 0, int level = 0)
        : type(type),
          score(score),
          level(level) {}

    bool Validate(const Snapshot& previousProfile, const Snapshot& newProfile) const override;

private:
    player::EPlayerStatTypes type;
    int score, level;
};

// A developer tool that checks manually entered changes. `Test` writes the result to the log.
class PlayerProfileDeltaDebugger : public engine::Component {
public:
    static void Describe(engine::Description<PlayerProfileDeltaDebugger>& d);
    void Test();

    player::PlayerProfileSnapshot previousProfile, newProfile;
    // A 0 is checked as well and requires the currency to be unchanged.
    int scDelta = 0, hcDelta = 0;
    std::vector<PlayerStatDelta> statDeltas;
};

}
