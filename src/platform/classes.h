/*
 * Declares the call that registers the platform's classes with the engine.
 */
#pragma once

namespace quintara::platform {

void RegisterClasses();

}
