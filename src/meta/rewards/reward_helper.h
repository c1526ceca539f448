#pragma once

#include "engine/math.h"
#include "player/currency.h"

namespace quintara::player {
class IPlayerProfile;
struct OpponentRewardDetailsDefinition;
class RewardDefinition;
struct Reward;
}

namespace quintara::meta {

struct CurrencyAnimationData;
struct ShopPackage;

namespace RewardHelper {

// False for currencies, which fly into the currency bar. All other types are shown in the rewards dialog.
bool DoesTypeRequireRewardDialog(player::ERewardType type);
bool ShouldShowRewardDialog(const player::RewardDefinition* definition);  // null: false
bool ShouldShowRewardDialog(const player::Reward& reward);
bool RequiresRewardDialog(const ShopPackage& package);
CurrencyAnimationData CreateRewardFlowAnimation(const player::Reward& reward, engine::Vector2 position);

// The expected amount of this type: the middle of its range, with halves rounded to the even number.
int GetRewardAmount(player::ERewardType type, const player::RewardDefinition& reward);

// The additional reward for a victory over this opponent, or null.
const player::OpponentRewardDetailsDefinition* GetOpponentReward(const player::IPlayerProfile& player,
                                                                 const player::IPlayerProfile& opponent);

bool HasSpaceForFreeKeys();  // whether an unlocked hero has less than the maximum

bool HasSpellPoints(const player::Reward* reward);
bool HasSoftCurrency(const player::Reward* reward);
bool HasHardCurrency(const player::Reward* reward);
bool HasRunes(const player::Reward* reward);  // only runes that count as a currency (credits)

}

}
