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

    // The chain of the simulation. Only executed actions change it, so it is the same on every device.
    SpellChain& CurrentSpellChain() const { return *currentSpellChain; }
    SpellChain& TakeCurrentSpellChain();  // returns it and begins an empty one

    // The chain that the player sees, which is ahead of the simulation. There is one for each `actionChainId`; a
    // missing one is created.
    SpellChain& GetPreviewSpellChain(int actionChainId);
    void RemovePreviewSpellChain(int actionChainId) { previewSpellChains.erase(actionChainId); }

    bool HasEntryBeenConsumed(const GridEntry* entry) const;  // is in the current or a preview chain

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
    std::shared_ptr<const SpellChainRuleSet> spellChainRuleSet;  // set when the match is set up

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
    bool HasEntryBeenConsumed(const GridEntry& entry) const;  // true also for entries that have left the grid
    SpellChain& GetCurrentPreviewSpellChain(QuintaraPlayer* player) const;  // the one being built

    // Replaces `result` by the entries that can be reached by extending the chain.
    void GetCandidates(const SpellChain& chain, const GameGrid& grid, std::vector<GridEntry*>& result) const;

private:
    const std::shared_ptr<MatchPlayerInputModel> model;
};

}
