#pragma once

#include <cstdint>
#include <vector>

#include "core/messaging/global_context.h"
#include "engine/random.h"
#include "engine/scenes.h"
#include "match/engine/match_input.h"
#include "match/grid/grid_model.h"
#include "match/players/player_model.h"
#include "match/view/grid/grid_input.h"

namespace quintara::match {

// Simulates a player's finger: it touches a spell, drags over matching cards, sometimes goes back, and lets go. Unlike
// the moves of a bot, these are sent to the other device of a match.
class Finger {
public:
    explicit Finger(std::uint64_t seed) { random.Seed(seed); }

    void Move() {
        using core::GlobalContext::GetModel;
        using core::GlobalContext::GetService;
        auto& hand = *engine::The<engine::SceneSystem>().FindActive<GridSelectionManager>();
        QuintaraPlayer* const player = GetModel<PlayerModel>()->GetLocalPlayer();
        const auto input = GetService<MatchInputService>();
        const SpellChain& chain = input->GetCurrentPreviewSpellChain(player);
        std::vector<GridEntry*> cards;
        for (GridEntry* card : GetModel<GridModel>()->GetGrid(player)->GetEntries()) {
            if (input->CanEntryBeAddedToSpellChain(chain, *card)) cards.push_back(card);
        }
        if (chain.ChainLength() > 1 && random.Int(0, 10) == 0) cards = {chain.Last()};
        if (!cards.empty())
            hand.UserActionDown(cards[random.Int(0, static_cast<int>(cards.size()))]->Coordinates());
        else if (chain.ChainLength() > 0)
            hand.UserActionUp();
    }

private:
    engine::Random random;
};

}
