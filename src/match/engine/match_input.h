#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/messaging/binding.h"
#include "match/engine/spell_chain_rules.h"
#include "match/players/player_map.h"

namespace quintara::match {

class MatchStore;

// The chains of one player. Chains live as long as the match.
class PlayerInputState {
public:
    PlayerInputState(QuintaraPlayer* owner, MatchStore& store);

    QuintaraPlayer* Owner() const { return owner; }
    bool IsBuildingSpell() const { return currentSpellChain->ChainLength() > 0; }

    // The chain of the simulation: built by executed actions, the same on every device.
    SpellChain& CurrentSpellChain() const { return *currentSpellChain; }
    SpellChain& TakeCurrentSpellChain();  // and begins an empty one

    // What the player sees: built ahead of it, for each chain of actions. Made when it is missing.
    SpellChain& GetPreviewSpellChain(int actionChainId);
    void RemovePreviewSpellChain(int actionChainId) { previewSpellChains.erase(actionChainId); }

    bool HasEntryBeenConsumed(const GridEntry* entry) const;  // by the current or a preview chain

private:
    QuintaraPlayer* owner;
    MatchStore* store;
    SpellChain* currentSpellChain;
    std::map<int, SpellChain*> previewSpellChains;
};

class MatchPlayerInputModel : public core::IModel {
public:
    explicit MatchPlayerInputModel(std::shared_ptr<MatchStore> store) : store(std::move(store)) {}

    PlayerInputState& GetPlayerInputState(QuintaraPlayer* player);

    bool inputAllowed = true;                                    // for the local player
    bool isInputRunning = false;                                 // a finger is on the local grid
    std::shared_ptr<const SpellChainRuleSet> spellChainRuleSet;  // set by the set-up of the match

private:
    const std::shared_ptr<MatchStore> store;
    PlayerMap<std::unique_ptr<PlayerInputState>> inputStates;
};

// Judges chains by the rules of the match.
class MatchInputService : public core::IService {
public:
    explicit MatchInputService(std::shared_ptr<MatchPlayerInputModel> model) : model(std::move(model)) {}

    bool IsSpellChainValid(const SpellChain& chain, bool isCompleted) const;
    bool CanEntryBeAddedToSpellChain(const SpellChain& chain, const GridEntry& entry) const;
    bool HasEntryBeenConsumed(const GridEntry& entry) const;                // also when it has left its grid
    SpellChain& GetCurrentPreviewSpellChain(QuintaraPlayer* player) const;  // the one that is being built

    // Puts what can be reached by extending the chain into the result, in place of what was there.
    void GetCandidates(const SpellChain& chain, const GameGrid& grid, std::vector<GridEntry*>& result) const;

private:
    const std::shared_ptr<MatchPlayerInputModel> model;
};

}
