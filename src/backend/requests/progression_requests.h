/*
 * Declares the requests for the player's progress, each as a SendRequest in a namespace of its
 * own. Those that yield something resolve with a Reward, the others only signal completion. The
 * functions take game objects and read the ids they need while they build the request.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/promise.h"
#include "player/shared/reward.h"

namespace quintara::player {
// A forward declaration is enough for these two, since they appear here only as reference
// parameters.
class SpellConversionRequest;
class HeroSpellDeck;
}

// Spells, decks, skins and quests. Most callers change the user first; a failed request does not undo that.
namespace quintara::backend {

namespace UpgradeSpellBackendRequest {
engine::Promise<> SendRequest(const std::string& heroId, int spellSlotId, bool withIndicator);
}

namespace UnlockSpellWithTokensRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(const std::string& heroId, int spellSlotId,
                                                             bool withIndicator);
}

namespace ConvertSpellPoinsRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(const player::SpellConversionRequest& request,
                                                             bool withIndicator);
}

namespace SetSelectedSpellBackendRequest {
// The whole deck is sent each time, with -1 for a slot without a spell.
engine::Promise<> SendRequest(const player::HeroSpellDeck& deck, bool withIndicator);
}

namespace SetHeroSkinRequest {
engine::Promise<> SendRequest(const player::HeroSkin& skin, bool withIndicator);
}

namespace BuySkinFragmentRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(const player::HeroSkin& skin, int amount,
                                                             bool withIndicator);
}

// A null hero leaves the place empty.
namespace StartQuestBackendRequest {
// The order of the heroes is kept. The slot may lack an active map reward; the request is sent all
// the same.
engine::Promise<> SendRequest(const player::MapSlot& slot, const std::vector<player::Hero*>& heroes,
                              bool withIndicator);
}

namespace QuestSpeedUpBackendRequest {
// The cost is sent along with the slot, and the slot's definition must be set because its id goes
// into the reward details.
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(const player::MapSlot& slot, int hardCurrencyCost,
                                                             bool withIndicator);
}

namespace AddQuestBonusBackendRequest {
engine::Promise<> SendRequest(const player::MapSlot& slot, bool withIndicator);
}

}
