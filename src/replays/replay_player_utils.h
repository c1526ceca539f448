#pragma once

#include "ui/localization/localized_text.h"

namespace quintara::match {
enum class EMatchTypes;
}
namespace quintara::player {
class IPlayerProfile;
}

// The texts that describe who took part in a match. A bot of boss strength goes by the name that its hero has as a
// boss.
namespace quintara::replays::ReplayPlayerUtils {

bool IsStrongBot(const player::IPlayerProfile& player);
ui::SharedText GetPlayerName(const player::IPlayerProfile& player);
ui::SharedText GetHeroName(const player::IPlayerProfile& player);  // empty for a strong bot
ui::SharedText GetSubtitle(const player::IPlayerProfile& player, match::EMatchTypes matchType);  // the clan or kind
int GetRank(const player::IPlayerProfile& player);

}
