/*
 * Describes the fields of authored definitions and derives the version texts from the
 * application's version. The replay version is the source of the other two, so a change to it
 * reaches them as well: "1.4" becomes "1.4_live" in PhotonVersion.
 */
#include "app/context/definition.h"

#include "app/services/game_options_service.h"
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
    // std::erase needs a string it can change, hence the copy of the view.
    std::string digits(version);
    std::erase(digits, '.');
    return ParseOptionText<int>(digits).value_or(1);
}

}

}
