#pragma once

#include <string>

#include "app/services/observable.h"
#include "player/shared/player_score.h"

namespace quintara::player {

// A friend. The local player has such an object, too, with the data that his friends see.
class Friend {
public:
    explicit Friend(const std::string& tag)
        : score("Friend-" + tag),
          friendBonusTimeLeft("Friend-" + tag + "-TimeLeft"),
          friendBonusScore("Friend-" + tag + "-Score"),
          friendBonusCollected("Friend-" + tag + "-Collected") {}

    const std::string& Tag() const { return score.tag; }
    const std::string& Name() const { return score.name.Value(); }

    std::string userVersion;  // version of the game that the player used last
    PlayerScore score;
    std::string facebookId;
    std::string facebookName;                  // empty unless he is a friend on the social network, too
    app::Observable<int> friendBonusTimeLeft;  // in seconds
    app::Observable<int> friendBonusScore;
    app::Observable<bool> friendBonusCollected;
};

}
