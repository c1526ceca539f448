#pragma once

#include <compare>
#include <string>
#include <string_view>

#include "engine/assets.h"

namespace quintara::app {

// The base of authored game content. The id stands for the definition in stored and sent data. It also gives
// definitions the same order on every device, which their addresses would not.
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

// These versions decide which game versions are compatible.
namespace GameVersion {

std::string ReplayVersion();
std::string RateVersion();
std::string PhotonVersion();  // only players with the same version are matched
constexpr std::string_view TutorialVersion = "0.1";

// Removes the dots: "1.2.3" gives 123. Other texts give 1.
int ConvertToNumeric(std::string_view version);

}

}
