#pragma once

#include <string>

#include "match/modes/game_module.h"

namespace quintara::match {

// Names the view that is shown while a match starts.
class MatchLoaderModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<MatchLoaderModule>& d);
    const std::string& MatchIntroPrefab() const { return matchIntroPrefab; }

private:
    std::string matchIntroPrefab;  // a MatchIntroView
};

// In a mode with this module players choose a deck before the match.
class DeckSelectionModule : public engine::WithoutFields<DeckSelectionModule, AGameModuleDefinition> {};

}
