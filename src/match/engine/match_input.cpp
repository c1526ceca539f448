/*
 * Keeps the chains that players are drawing or have previewed, and answers which grid entries can
 * still join them. Each player has an input state, created on first use, with one current chain
 * and a preview chain per action chain id. The service combines this with the rule set of the
 * model, and its search for candidates walks the grid with the same test that guards adding an
 * entry.
 */
#include "match/engine/match_input.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "core/pools/list_pool.h"
#include "match/engine/match_action_service.h"
#include "match/engine/match_store.h"
#include "match/grid/game_grid.h"

namespace quintara::match {

// Weights each id by its position, so the order counts: ids 5, 8 and 6 give 500000 + 0 + 8 + 12 =
// 500020. The products are computed unsigned, where overflow wraps in a defined way, and then read
// as signed. The chain must not be empty.
std::int64_t SpellChain::GetSimpleHash() const {
    const auto idOf = [](const GridEntry* entry) { return static_cast<std::uint32_t>(entry->Id()); };
    std::int64_t hash = static_cast<std::int32_t>(idOf(entries.front()) * 100'000);
    for (std::uint32_t i = 0; i < entries.size(); ++i) hash += static_cast<std::int32_t>(idOf(entries[i]) * i);
    return hash;
}

PlayerInputState::PlayerInputState(QuintaraPlayer* owner, MatchStore& store)
    : owner(owner),
      store(&store),
      currentSpellChain(store.Make<SpellChain>(owner)) {}

SpellChain& PlayerInputState::TakeCurrentSpellChain() {
    // A new chain takes the place of the old one at once, so the pointer stays usable and further
    // input does not touch the chain that was taken.
    return *std::exchange(currentSpellChain, store->Make<SpellChain>(owner));
}

SpellChain& PlayerInputState::GetPreviewSpellChain(int actionChainId) {
    // A reference to the slot in the map, so the assignment below stores the new chain there. An
    // unknown id gets an empty slot first.
    SpellChain*& chain = previewSpellChains[actionChainId];
    if (!chain) chain = store->Make<SpellChain>(owner);
    return *chain;
}

bool PlayerInputState::HasEntryBeenConsumed(const GridEntry* entry) const {
    return currentSpellChain->ContainsEntry(entry) ||
           std::ranges::any_of(previewSpellChains, [&](const auto& each) { return each.second->ContainsEntry(entry); });
}

PlayerInputState& MatchPlayerInputModel::GetPlayerInputState(QuintaraPlayer* player) {
    auto& state = inputStates[player];
    if (!state) state = std::make_unique<PlayerInputState>(player, *store);
    return *state;
}

bool MatchInputService::IsSpellChainValid(const SpellChain& chain, bool isCompleted) const {
    // An empty chain is invalid without asking the rule set.
    return chain.ChainLength() > 0 && model->spellChainRuleSet->IsSpellChainValid(chain, isCompleted);
}

bool MatchInputService::CanEntryBeAddedToSpellChain(const SpellChain& chain, const GridEntry& entry) const {
    return !chain.ContainsEntry(&entry) && model->spellChainRuleSet->CanEntryBeAdded(chain, entry);
}

bool MatchInputService::HasEntryBeenConsumed(const GridEntry& entry) const {
    // An entry that has left the grid counts as consumed. This test comes first because the owner
    // is found through the grid.
    return !entry.IsOnGrid() || model->GetPlayerInputState(entry.Grid()->Owner()).HasEntryBeenConsumed(&entry);
}

SpellChain& MatchInputService::GetCurrentPreviewSpellChain(QuintaraPlayer* player) const {
    const int chainId = core::GlobalContext::GetModel<MatchActionModel>()->GetCurrentActionChainId(player);
    return model->GetPlayerInputState(player).GetPreviewSpellChain(chainId);
}

namespace {

// Follows all paths from one entry of a chain. Each entry is tested only once, by the first path that reaches it.
class CandidateSearch {
public:
    CandidateSearch(const MatchInputService& input, const GameGrid& grid, std::vector<GridEntry*>& result)
        : input(input),
          grid(grid),
          result(result) {}

    // Goes depth first and leaves the path as it found it. The path must hold at least one entry.
    void Explore(SpellChain& path) {
        static constexpr GridVector directions[] = {{-1, 0}, {0, 1}, {1, 0}, {0, -1}};
        const GridCoordinates cell = path.Last()->Coordinates();
        for (const GridVector direction : directions) {
            GridEntry* entry = grid.GetEntry(cell + direction);
            if (!entry || std::ranges::find(tested, entry) != tested.end()) continue;
            // Noted before the rules are asked, so an entry refused on this path is not tried
            // again on another one. This also bounds the recursion by the number of entries.
            tested.push_back(entry);
            if (!input.CanEntryBeAddedToSpellChain(path, *entry)) continue;
            result.push_back(entry);
            path.entries.push_back(entry);
            Explore(path);
            path.entries.pop_back();
        }
    }

private:
    const MatchInputService& input;
    const GameGrid& grid;
    std::vector<GridEntry*>& result;
    core::PooledList<const GridEntry*> tested;
};

}

void MatchInputService::GetCandidates(const SpellChain& chain, const GameGrid& grid,
                                      std::vector<GridEntry*>& result) const {
    result.clear();
    // One search serves all starting entries, so the result has no duplicates.
    CandidateSearch search(*this, grid, result);
    SpellChain path(chain.owner);
    for (GridEntry* entry : chain.entries) {
        // Each path starts with a single entry of the chain, not with the chain up to there, so
        // the rules judge the candidates against this short path.
        path.entries.assign(1, entry);
        search.Explore(path);
    }
}

}
