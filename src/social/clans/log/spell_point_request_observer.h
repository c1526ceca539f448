#pragma once

#include <map>
#include <string>

#include "social/clans/log/clan_log.h"

namespace quintara::social {

// Shows the members' open requests for spell points in the clan's log. They are no messages: each game derives them
// from its copy of the clan, and puts them where the member's anchor came in.
class SpellPointRequestObserver {
public:
    explicit SpellPointRequestObserver(ClanLog& log) : log(log) {}

    void UpdateAnchor(const std::string& tag, int messageIndex);
    void Refresh();  // after each change of the clan

private:
    ClanLog& log;
    std::map<std::string, int> requestAnchors;  // by the member's tag
};

}
