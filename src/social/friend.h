#pragma once

#include <string>

#include "app/services/observable.h"

namespace quintara::social {

// How a player stands on the leaderboards. Made with a name for its values; the player's own name comes later.
class PlayerScore {
public:
    explicit PlayerScore(const std::string& label) : name("Score-Name-" + label), score("Score-Score-" + label) {}

    std::string tag;
    app::Observable<std::string> name;
    app::Observable<int> score;
};

// A friend, and the player too as friends see him.
class Friend {
public:
    explicit Friend(const std::string& tag) : score("Friend-" + tag) {}

    const std::string& Tag() const { return score.tag; }
    const std::string& Name() const { return score.name.Value(); }

    PlayerScore score;
};

}
