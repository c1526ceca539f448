#pragma once

#include "engine/math.h"
#include "player/currency.h"

namespace quintara::player {
class IPlayerProfile;
struct OpponentRewardDetailsDefinition;
class RewardDefinition;
}

namespace quintara::meta {

struct CurrencyAnimationData;
struct Reward;
struct ShopPackage;

namespace RewardHelper {

// Currencies fly into the currency bar, everything else is presented by the rewards dialog.
bool DoesTypeRequireRewardDialog(player::ERewardType type);
bool ShouldShowRewardDialog(const player::RewardDefinition* definition);  // null: false
bool ShouldShowRewardDialog(const Reward& reward);
bool RequiresRewardDialog(const ShopPackage& package);
CurrencyAnimationData CreateRewardFlowAnimation(const Reward& reward, engine::Vector2 position);

// How much of something a reward is expected to give: the middle of its range, a half to the even number.
int GetRewardAmount(player::ERewardType type, const player::RewardDefinition& reward);

// What a victory over that opponent pays besides the reward of the match, or null.
const player::OpponentRewardDetailsDefinition* GetOpponentReward(const player::IPlayerProfile& player,
                                                                 const player::IPlayerProfile& opponent);

bool HasSpaceForFreeKeys();  // some unlocked hero has less than the most

bool HasSpellPoints(const Reward* reward);
bool HasSoftCurrency(const Reward* reward);
bool HasHardCurrency(const Reward* reward);
bool HasRunes(const Reward* reward);  // those that are a currency: credits

}

}
