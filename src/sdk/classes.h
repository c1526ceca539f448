/*
 * Declares the function that registers this folder's classes with the engine.
 */
#pragma once

namespace quintara::sdk {

void RegisterClasses();

}
