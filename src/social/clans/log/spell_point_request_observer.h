#pragma once

#include <map>
#include <string>

#include "social/clans/log/clan_log.h"

namespace quintara::social {

// Shows the members' open requests for spell points in the clan's log. The requests are not sent as messages: each game
// takes them from its copy of the clan, and puts them at the place of the member's anchor message.
class SpellPointRequestObserver {
public:
    explicit SpellPointRequestObserver(ClanLog& log) : log(log) {}

    void UpdateAnchor(const std::string& tag, int messageIndex);
    void Refresh();  // must be called after each change of the clan

private:
    ClanLog& log;
    std::map<std::string, int> requestAnchors;  // `messageIndex` of each member's anchor, by tag
};

}
