#pragma once

#include <memory>

namespace quintara::match {
class SpellVO;
}

namespace quintara::player {

class ClanMember;

// Spell points that the player gives to a member of the clan.
struct SpellSharingData {
    std::shared_ptr<match::SpellVO> requestedSpell;  // the player's own spell, which loses the points
    std::shared_ptr<ClanMember> targetMember;
    int income = 0;  // in soft currency
    int incomePerPoint = 0;
    int amount = 0;
};

}
