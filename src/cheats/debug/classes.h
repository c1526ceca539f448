/*
 * Declares the one function that registers the debug classes with the engine.
 */
#pragma once

namespace quintara::cheats {

void RegisterDebugClasses();

}
