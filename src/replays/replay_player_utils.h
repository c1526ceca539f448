#pragma once

#include "ui/localization/localized_text.h"

namespace quintara::match {
enum class EMatchTypes;
}
namespace quintara::player {
class IPlayerProfile;
}

// Texts that describe the players of a match. A strong bot is named like its hero as a boss.
namespace quintara::replays::ReplayPlayerUtils {

bool IsStrongBot(const player::IPlayerProfile& player);
ui::SharedText GetPlayerName(const player::IPlayerProfile& player);
ui::SharedText GetHeroName(const player::IPlayerProfile& player);  // empty for a strong bot
// The clan, or the type of bot.
ui::SharedText GetSubtitle(const player::IPlayerProfile& player, match::EMatchTypes matchType);
int GetRank(const player::IPlayerProfile& player);

}
