#pragma once

namespace quintara::drive {

class Playtest;

// Performs random taps, drags, text input and back keys on the current device. If the game quits, it is restarted.
void RunMonkey(Playtest& playtest, int steps, int seed);

}
