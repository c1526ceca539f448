#pragma once

#include <memory>

namespace quintara::match {
class SpellVO;
}
namespace quintara::social {
class ClanMember;
}

namespace quintara::meta {

// Spell points that the player gives to a member of the clan.
struct SpellSharingData {
    std::shared_ptr<match::SpellVO> requestedSpell;  // the player's own copy of it
    std::shared_ptr<social::ClanMember> targetMember;
    int income = 0;  // the soft currency that the player earns
    int incomePerPoint = 0;
    int amount = 0;
};

}
