#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/promise.h"

namespace quintara::match {
class SpellCategoryDefinition;
class SpellVO;
}
namespace quintara::social {
struct SpellPointRequest;
}

namespace quintara::meta {

struct Reward;
class SpellSharingDefinition;

// Each operation gives what it adds to an authored limit.
class ISpellSharingModifier {
public:
    virtual ~ISpellSharingModifier() = default;
    virtual int AddSoftCurrencyCap(int cap) const = 0;
    virtual int AddRequestSize(int requestSize) const = 0;
};

// Whether the player may ask the clan for points of a spell, and if not, why.
enum class ESpellSharingRequestState {
    CanBeRequested,
    NotRequestable,
    Cooldown,
    LevelDifference,      // the spell is too far ahead of its hero
    OtherRequestRunning,  // the points for another spell wait to be collected
    Collectable,
};

class ShareIncomeCapReachedException : public std::runtime_error {
public:
    ShareIncomeCapReachedException() : std::runtime_error("The income of sharing has reached its cap.") {}
};

// Members of a clan ask each other for spell points, and earn soft currency by giving theirs.
class SpellSharingService : public core::IService {
public:
    ESpellSharingRequestState GetSharingState(const match::SpellVO& spell) const;
    bool CanCollectRequest() const;
    std::shared_ptr<social::SpellPointRequest> GetPlayerRequest() const;  // or null

    // A refused operation is rejected with a text for the log. What the player must know is shown here.
    engine::Promise<> RequestSpellPoints(const std::shared_ptr<match::SpellVO>& spell, bool withIndicator);
    engine::Promise<std::shared_ptr<Reward>> ShareSpellPoints(const std::string& targetMemberTag, int amount,
                                                              bool withIndicator);
    engine::Promise<> Collect();  // until the reward was shown

    // Those of the player's area. The modifiers change the first two.
    int GetSoftCurrencyCap() const;
    int GetRequestSize(const match::SpellCategoryDefinition& category) const;
    int GetIncomePerPoint(const match::SpellCategoryDefinition& category) const;
    int GetPointsPerSpending(const match::SpellCategoryDefinition& category) const;
    bool CanCategoryBeShared(const match::SpellCategoryDefinition& category) const;

    // A modifier must stay until it is removed.
    void AddValueModifier(const ISpellSharingModifier& modifier);
    void RemoveValueModifier(const ISpellSharingModifier& modifier) { std::erase(valueModifiers, &modifier); }

private:
    const SpellSharingDefinition& GetSharingDefinition() const;
    int Modify(int authored, int (ISpellSharingModifier::*addition)(int) const) const;
    engine::Promise<> ShowCollected(const std::shared_ptr<match::SpellVO>& spell,
                                    const std::shared_ptr<Reward>& reward) const;

    std::vector<const ISpellSharingModifier*> valueModifiers;
    bool isRequesting = false;
    std::optional<engine::Promise<>> runningCollect;
};

}
