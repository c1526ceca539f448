/*
 * Declares the one function that registers the replay classes with the engine.
 */
#pragma once

namespace quintara::replays {

void RegisterClasses();

}
