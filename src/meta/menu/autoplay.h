#pragma once

namespace quintara::meta {

// Lets a bot play in the player's place: it presses the play button, fights, and clicks through what follows.
struct Autoplay {
    int matchesLeft = 0;  // at 0 the game returns to the map and quits
};

// The game also quits when it asks the player something or cannot load a match, because nobody could go on.
void StartAutoplay(int matches);

}
