#pragma once

namespace quintara::drive {

class Playtest;

// Random taps, drags, texts and back keys on the current device. When the game quits, it is started again.
void RunMonkey(Playtest& playtest, int steps, int seed);

}
