#include "app/context/definition.h"

#include <charconv>

#include "engine/application.h"
#include "engine/world.h"

namespace quintara::app {

void ADefinition::Describe(engine::Description<ADefinition>& d) { d.Base<Asset>().Fields<&ADefinition::id>(); }

void GameDataDefinition::Describe(engine::Description<GameDataDefinition>& d) {
    d.Base<Asset>()
        .Field<&GameDataDefinition::gameVersion>("GameVersion")
        .Field<&GameDataDefinition::buildNumber>("BuildNumber");
}

namespace GameVersion {

std::string ReplayVersion() { return engine::The<engine::Application>().Version(); }
std::string RateVersion() { return ReplayVersion(); }
std::string PhotonVersion() { return ReplayVersion() + "_live"; }

int ConvertToNumeric(std::string_view version) {
    std::string digits(version);
    std::erase(digits, '.');
    int number = 0;
    const auto parsed = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return parsed.ec == std::errc() && parsed.ptr == digits.data() + digits.size() ? number : 1;
}

}

}
