#pragma once

#include <compare>
#include <string>
#include <string_view>

#include "engine/assets.h"

namespace quintara::app {

// The base of authored game content. Its number says what it is: it stands for the definition in stored and sent data,
// and orders definitions alike on every device, which their addresses do not.
class ADefinition : public engine::Asset {
public:
    static void Describe(engine::Description<ADefinition>& d);

    int Id() const { return id; }

    friend bool operator==(const ADefinition& a, const ADefinition& b) { return a.id == b.id; }
    friend std::strong_ordering operator<=>(const ADefinition& a, const ADefinition& b) { return a.id <=> b.id; }

protected:
    ADefinition() = default;

private:
    int id = -1;
};

// For maps and sets of definitions: std::map<const HeroDefinition*, int, ById>.
struct ById {
    bool operator()(const ADefinition* a, const ADefinition* b) const { return *a < *b; }
};

class GameDataDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<GameDataDefinition>& d);

    std::string gameVersion, buildNumber;
};

// Which versions of the game understand each other.
namespace GameVersion {

std::string ReplayVersion();
std::string RateVersion();
std::string PhotonVersion();  // of players who can meet
constexpr std::string_view TutorialVersion = "0.1";

// 1.2.3 is 123, and what has no number is 1.
int ConvertToNumeric(std::string_view version);

}

}
