#pragma once

#include <memory>

#include "engine/component.h"
#include "match/engine/match_result.h"

namespace quintara::meta {

// Lets a bot play in the player's place, one match after the other.
struct Autoplay {
    int matchesLeft = 0;  // then the game quits
};

// The game also quits when it asks the player something or cannot load a match, because nobody could go on.
void StartAutoplay(int matches);

// Stands in for the menu: the player chooses a hero, fights a bot that is about as strong, and may fight again. It lies
// in the scenes of the menu and of the match.
class DuelMenu : public engine::WithoutFields<DuelMenu, engine::Component> {
protected:
    void OnStarted() override;

private:
    engine::Routine Begin();
    void ChooseHero();
    void StartDuel();
    engine::Routine ShowResult(match::EMatchResults result);
    void OnMatchFailed();

    std::weak_ptr<void> heroChoice;  // the context of its popup
};

}
