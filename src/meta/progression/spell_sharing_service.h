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
namespace quintara::player {
struct SpellPointRequest;
class SpellSharingDefinition;
struct Reward;
}

namespace quintara::meta {

// Raises limits of spell sharing. Each function returns the amount to add to the authored limit.
class ISpellSharingModifier {
public:
    virtual ~ISpellSharingModifier() = default;
    virtual int AddSoftCurrencyCap(int cap) const = 0;
    virtual int AddRequestSize(int requestSize) const = 0;
};

// Whether the player can request points for a spell from the clan, or the reason why not.
enum class ESpellSharingRequestState {
    CanBeRequested,
    NotRequestable,
    Cooldown,
    LevelDifference,      // the spell's level is too high for its hero
    OtherRequestRunning,  // the points for another spell must be collected first
    Collectable,
};

class ShareIncomeCapReachedException : public std::runtime_error {
public:
    ShareIncomeCapReachedException() : std::runtime_error("The income of sharing has reached its cap.") {}
};

// Clan members can request spell points from each other, and earn soft currency by sharing theirs.
class SpellSharingService : public core::IService {
public:
    ESpellSharingRequestState GetSharingState(const match::SpellVO& spell) const;
    bool CanCollectRequest() const;
    std::shared_ptr<player::SpellPointRequest> GetPlayerRequest() const;  // or null

    // If an operation is refused, its promise is rejected with a text for the log. The service itself shows the player
    // what he must know.
    engine::Promise<> RequestSpellPoints(const std::shared_ptr<match::SpellVO>& spell, bool withIndicator);
    engine::Promise<std::shared_ptr<player::Reward>> ShareSpellPoints(const std::string& targetMemberTag, int amount,
                                                                      bool withIndicator);
    engine::Promise<> Collect();  // resolves with the answer, and opens a dialog that shows the reward

    // The limits in the player's current area. Modifiers apply to the first two.
    int GetSoftCurrencyCap() const;
    int GetRequestSize(const match::SpellCategoryDefinition& category) const;
    int GetIncomePerPoint(const match::SpellCategoryDefinition& category) const;
    int GetPointsPerSpending(const match::SpellCategoryDefinition& category) const;
    bool CanCategoryBeShared(const match::SpellCategoryDefinition& category) const;

    // The modifier is not owned, and must be removed before it is destroyed.
    void AddValueModifier(const ISpellSharingModifier& modifier);
    void RemoveValueModifier(const ISpellSharingModifier& modifier) { std::erase(valueModifiers, &modifier); }

private:
    const player::SpellSharingDefinition& GetSharingDefinition() const;
    int Modify(int authored, int (ISpellSharingModifier::*addition)(int) const) const;
    void ShowCollected(const std::shared_ptr<match::SpellVO>& spell,
                       const std::shared_ptr<player::Reward>& reward) const;

    std::vector<const ISpellSharingModifier*> valueModifiers;
    bool isRequesting = false;
    std::optional<engine::Promise<>> runningCollect;
};

}
