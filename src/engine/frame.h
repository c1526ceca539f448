#pragma once

namespace quintara::engine {

// Runs one frame of the current world that lasts so many seconds: the game's whole order of events is in here.
void RunFrame(double seconds);

// Registers the engine's own classes; call it once, before any data is read.
void RegisterEngineClasses();

}
